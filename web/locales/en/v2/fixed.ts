// Things with a time of their own.
export default {
  changeEvery: 'Rename every one of them',
  date: 'Day',
  join: 'Join',
  name: 'Name',
  overlaps: 'At the same time as {name}.',
  when: 'Day and time',
} as const;
