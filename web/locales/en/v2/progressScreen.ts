export default {
  harbour: 'Your harbour',
} as const;
