// The three working-window modes, a name and a description each.
export default {
  awake: 'While awake',
  awakeDesc: 'Your day starts when you say you are up and ends when you say you are going to bed.',
  free: 'Anytime',
  freeDesc: 'No window at all. Tolvek only asks whether a task is doable now.',
  hours: 'Set hours',
  hoursDesc: 'Work only between the times you set.',
} as const;
