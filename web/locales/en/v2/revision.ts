// Revising a finished book or goal some days later.
export default {
  goalName: 'Revision {n}: {name}',
  step: 'Review {name}',
  taskName: 'Revision {n}: review {name}',
} as const;
