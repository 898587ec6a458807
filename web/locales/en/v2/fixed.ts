// Things with a time of their own.
export default {
  changeEvery: 'Rename every one of them',
  date: 'Day',
  join: 'Join',
  name: 'Name',
} as const;
