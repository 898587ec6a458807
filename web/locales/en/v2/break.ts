// Breaks that are owed.
export default {
  waiting: 'A break of {minutes} is yours whenever you want it.',
} as const;
