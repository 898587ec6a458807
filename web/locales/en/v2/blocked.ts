// Waiting on somebody or something.
export default {
  something: 'something else',
  waiting: 'waiting on {what}',
  waitingPerson: 'waiting on {who} for {what}',
} as const;
