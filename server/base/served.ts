// Entries of linked calendars are handed out anew at every load. What somebody changed about one stands beside them,
// under this key.

/**
 * Of a connected calendar `same` stands for the name: it is there where names are off, too, and tells nobody what they
 * are.
 */
export const servedKey = (kind: string, id: string | null, name: string, same?: unknown): string =>
  `${kind}:${id}:${(kind === 'calendar' && same) || name}`;
