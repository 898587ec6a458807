// The routine list's add controls and step count.
export default {
  remindMe: 'Remind me',
  stepsCount: '{count} steps',
} as const;
