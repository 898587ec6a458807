/**
 * Two reasons for pausing, worded as a person would say them.
 */
export default {
  drifted: 'Drifted off it',
  dontWant: "Just don't want to",
} as const;
