// Pause reasons.
export default {
  break: 'Need a real break',
  urgent: 'Something urgent',
} as const;
