// Late joining, broken runs and empty boards of challenges.
export default {
  allDone: 'All done',
  brokenRunBody:
    'Everything you have already done still counts. You keep the coins, the sessions stay on your record, and the rest of the challenge carries on exactly as it was. The only thing gone is the clean run.',
  canTakePartNotWin: 'You can still take part, but not win this one.',
  emptyBoard: 'Nobody has anything on the board yet. Start something.',
  getAhead: 'Get ahead',
  joinedLate: 'You joined after this started.',
  noLongerCleanRun: 'No longer a clean run.',
  noneRunning: 'No challenge is running',
  secondHalfNote: 'Plenty of people get more out of the second half than the first.',
  yours: 'Your challenges',
} as const;
