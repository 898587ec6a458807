// The person's own order of their work.
export default {
  cleared: 'The suggested order is back.',
  dragHint: 'Drag to change the order. Arrow keys work too.',
  dragTouch: 'Drag to change the order.',
  handle: 'Move {name}',
  open: 'Change the order',
  reset: 'Use the suggested order again',
  sub: 'What you put first is offered first. Things with a set time stay where they are.',
  title: 'Your order',
} as const;
