// What the page says when something of it cannot be shown.
export default {
  notYet: 'This screen is not built yet.',
  failed: 'This screen could not be drawn. Everything you saved is still here, and the other tabs work.',
  restLate: 'Part of Tolvek has not loaded yet. It keeps trying, and what you pressed waits for it.',
} as const;
