/**
 * Supplies a single label, the word for progress, under its own key.
 */
export default {
  progress: 'Progress',
} as const;
