// The sheet for adding a task by hand.
export default {
  fixedNote: 'It stays at this time. Without an end it takes an hour.',
  fixedTime: 'A set time',
} as const;
