// The account's box in Settings.
export default {
  you: 'you',
} as const;
