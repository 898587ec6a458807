// The session screen: paused, overtime, naming a shared voyage, the minimised view, four calm lines.
export default {
  endedElsewhere: 'Ended on your other device',
  focus: 'focus',
  miniLabel: 'Session running',
  minimise: 'Minimise',
  minimiseNote: 'Minimise the session. It keeps running, and the strip above the tabs brings it back.',
  nameVoyage: 'Name this voyage',
  ofTotal: 'of {total}',
  openFull: 'Open the session',
  overtimeRunning: 'Time is up but the clock is still running. Press Finish when you actually stop.',
  paused: 'Paused. Everything so far is banked. Come back whenever.',
  renameVoyage: 'Rename this voyage',
  todayOf: '{done} of {target} today',
  voyageEndedBy: '{name} finished the voyage, so it ended for both of you.',
  voyageOver: 'The voyage is over.',
  waitingOnSomeone: 'Waiting on someone',
  with: 'With {names}',
} as const;
