// The person's own order of their work.
export default {
  cleared: 'The suggested order is back.',
  dragHint: 'Drag these into your own order. The arrow keys move them too.',
  handle: 'Move {name}',
  open: 'Change the order',
  reset: 'Use the suggested order again',
  sub: 'What you put first is offered first. Things with a set time stay where they are.',
  title: 'Your order',
} as const;
