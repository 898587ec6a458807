// A screen's first line where the longer one is too much.
export default {
  plan: 'Your next two weeks. What has a time stays there, and the rest goes around it.',
} as const;
