// How far the work for the nearest deadline has come.
export default {
  doneOf: '{done} of {total} done',
  dueToday: 'due today',
  fits: '{time} to go, and it fits into {days}.',
  inDays: 'in {days}',
  onTrack: 'Well on the way. {time} to go in {days}.',
  short: '{time} more than fits into {days}. A smaller version or a later date would help.',
  thisDeadline: 'This deadline',
  today: 'It is due today, and today holds it.',
} as const;
