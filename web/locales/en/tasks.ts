// The Tasks screen's headings, counts and empty state.
export default {
  dailyRoutines: 'Daily routines',
  history: 'Task history',
  moreInHistory: '{count} more',
  moreInNow: '{count} more in Now',
  nothingHereBody: 'Tell Tolvek what is coming, or add something yourself.',
  nothingHereYet: 'Nothing here yet',
  putAside: 'Put aside',
  routines: 'Routines',
} as const;
