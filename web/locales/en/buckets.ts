// The three task buckets and their one-line notes.
export default {
  later: 'Later',
  laterSub: 'Real, planned, not yet',
  now: 'Now',
  nowSub: 'What matters at the moment',
  oneDay: 'One day',
  oneDaySub: 'Might do. Nothing here is late.',
} as const;
