// Things with a time of their own.
export default {
  changeEvery: 'Change every one of them',
  date: 'Day',
  dateNote: 'A new day moves this one. Any others stay where they are.',
  dateNoteCal: 'A new day or time moves it here. The calendar it came from keeps its own.',
  join: 'Join',
  joinHint: 'Tap twice to join',
  movedTo: 'Moved to {when}.',
  name: 'Name',
  note: 'Work is planned around it. It only moves when you move it.',
  overlaps: 'At the same time as {name}.',
  place: 'Place',
  removed: 'Removed {name}',
  removeEvery: 'Remove every one',
  removeName: 'Remove {name}',
  removeOne: 'Remove this one',
  when: 'Day and time',
} as const;
