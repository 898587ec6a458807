// The routine list's add controls and step count.
export default {
  addRoutine: 'Add routine',
  orStartFromThese: 'Or start from these',
  remindMe: 'Remind me',
  stepsCount: '{count} steps',
  writeYourOwn: 'Write your own',
} as const;
