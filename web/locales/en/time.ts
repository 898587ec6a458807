// Ways to say when.
export default {
  atATime: 'at a time',
} as const;
