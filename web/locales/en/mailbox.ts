// The empty mailbox.
export default {
  empty: 'Nothing here. Anything Tolvek needs to tell you will arrive in this box.',
} as const;
