// After a heavy week: the offer of a lighter day.
export default {
  isLight: 'Light day',
  makeLight: 'Make it lighter',
  title: 'These were full days',
  body: '{day} could be a light one. It then ends earlier for everything that plans.',
  yes: 'Make it a light day',
  done: '{day} is a light day.',
} as const;
