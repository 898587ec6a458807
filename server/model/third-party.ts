/** Doors that bring other people's words, by the names that pages give them. */
export const THIRD_PARTY_DOORS: readonly string[] = ['email', 'mail', 'capture', 'shortcut', 'inbox'];
