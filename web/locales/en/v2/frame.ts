// What a tab says when its screen cannot be shown.
export default {
  notYet: 'This screen is not built yet.',
  failed: 'This screen could not be drawn. Everything you saved is still here, and the other tabs work.',
} as const;
