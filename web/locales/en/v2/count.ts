// Logging a count.
export default {
  howMany: 'How many {unit}',
  log: 'I finished one',
  logged: '{done} of {total} {unit}',
  minsNote: 'Roughly is fine. It is what Tolvek uses to work out how long one of these takes you.',
  title: 'How many did you finish?',
} as const;
