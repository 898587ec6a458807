/**
 * Gives two day words in lower case, ready for mid-sentence use.
 */
export default {
  today: 'today',
  tomorrow: 'tomorrow',
} as const;
