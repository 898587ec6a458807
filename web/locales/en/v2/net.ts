// The state of the connection, as a reader says the header's dot.
export default {
  idle: 'idle',
  notSynced: 'Not synced',
} as const;
