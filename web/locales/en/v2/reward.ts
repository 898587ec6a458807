// The moment in which coins arrive.
export default {
  backMsg: 'Back again',
  backSub: 'Coming back is the hard part.',
  banked: '{time} banked',
  newTitle: 'A new title',
  sessionDone: 'Session done',
  startedMsg: 'Started',
  startedSub: 'Starting is the hard part.',
  surpriseMsg: 'Something washed ashore',
  surpriseSub: 'A little extra, because you began.',
  taskComplete: 'Task finished',
} as const;
