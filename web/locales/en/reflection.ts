// The evening reflection's question.
export default {
  whatMovedForward: 'What moved forward today?',
} as const;
