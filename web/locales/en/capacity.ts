// The daily capacity modes.
export default {
  dynamic: 'Dynamic',
  fixed: 'Fixed',
  manual: 'Manual',
  workItOut: 'Work it out',
} as const;
