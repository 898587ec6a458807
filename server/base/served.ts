// Entries of linked calendars are handed out anew at every load. What somebody changed about one stands beside them,
// under this key.

export const servedKey = (kind: string, id: string | null, name: string): string => `${kind}:${id}:${name}`;
