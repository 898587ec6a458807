// The setting that puts coins and rewards out of sight.
export default {
  label: 'Rewards',
  shown: 'Shown',
  hidden: 'Hidden',
  note: 'Coins are still counted while they are hidden.',
} as const;
