// The shop: items, backgrounds, tabs, the rotation count, wearing and using.
export default {
  inUse: 'In use',
  owned: 'Owned',
  tex: {
    note: 'A texture behind every screen. Bought once, worn or taken off.',
    title: 'Backgrounds',
  },
  use: 'Use',
} as const;
