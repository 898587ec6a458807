// Why a setting was recommended.
export default {
  autoPick: 'Tolvek picks what is next',
  autoSplit: 'Tolvek offers to break big things down',
  blockPulled: 'because you get pulled away',
  peak: 'from when you said your head works',
  short: 'short on purpose',
} as const;
