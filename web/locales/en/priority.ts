// Task priorities.
export default {
  high: 'High',
  low: 'Low',
  normal: 'Normal',
} as const;
