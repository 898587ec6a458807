// The guide's later topics: per topic a question (key ending in Q: anywhereQ), an answer (ending in A) and steps.
export default {
  screens: 'Each screen',
} as const;
