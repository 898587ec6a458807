// Deadlines that hold and deadlines that can give.
export default {
  flexible: 'Flexible',
  flexibleNote: 'It can move when the day is too full.',
  hard: 'Hard',
  hardNote: 'It holds. Everything else moves around it.',
} as const;
