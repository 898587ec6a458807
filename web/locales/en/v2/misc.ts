// Small questions and offers on tasks.
export default {
  easeIt: 'make it easier',
  hasItArrived: 'Has it arrived?',
} as const;
