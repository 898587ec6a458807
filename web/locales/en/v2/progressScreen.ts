// The Progress screen.
export default {
  harbour: 'Your harbour',
} as const;
