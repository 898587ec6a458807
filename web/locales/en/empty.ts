// One-line empty states.
export default {
  alreadyRunning: 'Something is already running.',
  linkSomeoneFirst: 'Link with someone first, in Settings.',
  nobodyLinkedYet: 'Nobody linked yet.',
  nothingElseToTry: 'Nothing else to try.',
  pickWhoWith: 'Pick who it is with.',
  turnedInToday: 'Turned in for today.',
} as const;
