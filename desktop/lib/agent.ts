/** A page sees an ordinary browser: sign-in pages refuse one that names itself as part of a program. */
export const plainAgent = (agent: string, ...names: string[]): string =>
  agent.replace(new RegExp(` (?:${[...names, 'tolvek-desktop', 'Tolvek'].join('|')})/[^ ]*`, 'gi'), '');
