// Work put aside until a day of its own.
export default {
  about: 'What is it about? (optional)',
  custom: 'Or in how many days',
  deadlineQ: 'Does it have to be done by a day?',
  dueBody: 'You asked to be reminded of this today.',
  free: 'No deadline',
  hasDeadline: 'By that day',
  inDays: 'In {time}',
  inNow: '{name} is in Now.',
  label: 'Remind me later',
  move: 'Remind me later',
  noteBody: 'You asked to be reminded of this today.',
  on: 'Comes back {date}',
  push: 'Another day',
  sub: 'Out of sight until its day comes',
  toNow: 'Bring it into Now',
  when: 'When should it come back?',
} as const;
