// Pause reasons.
export default {
  break: 'Need a real break',
  urgent: 'Something urgent',
  drifted: 'Drifted off it',
  dontWant: "Just don't want to",
} as const;
