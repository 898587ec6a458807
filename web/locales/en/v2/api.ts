// What a request to the server failed with, when the server itself said nothing.
export default {
  maintenance: 'Tolvek is being worked on. It comes back on its own.',
  unreachable: 'Tolvek could not do that just now ({status}). Nothing of yours is lost.',
} as const;
