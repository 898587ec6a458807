// Short captions of figures and controls.
export default {
  doneToday: 'done today',
  earnedByFinishing: 'earned by finishing sessions',
  lightRange: 'Light range',
  minSession: 'min session',
  notStudied: 'not studied',
  studied: 'studied',
  oneMessage: 'one message',
  open: 'Open',
  optional: 'optional',
  outOf100: 'out of 100',
  sessionsFinished: 'sessions finished',
  soundVolume: 'Sound volume',
  tasksCompleted: 'tasks completed',
  timesCameBack: 'times you came back after stopping, the number that matters most',
  todaysLoad: "Today's load",
  yourLight: 'Your light',
} as const;
