// Tables of words and phrases, looked up by their first word. Maps, never plain records: "constructor" is a
// word like any other.

/** Pieces that patterns are put together from, written {n}, {day}, ... */
const PIECES: Record<string, string> = {};
/** "{not a|b}": none of these words follows. What stands in brackets without a name is never asked for. */
export const filled = (source: string): string =>
  source
    .replace(/\\.|\[.*?\]|\((?!\?)/g, (sign) => (sign === '(' ? '(?:' : sign))
    .replace(/\{([a-z]+)\}/g, (_, name: string) => PIECES[name]!)
    .replace(/\{not ([^{}]*)\}/g, '(?! ($1) )');
export const piece = (name: string, source: string): void => {
  PIECES[name] = `(?:${filled(source)})`;
};

/** Each set of ways to say something is built once. */
const tester = (before: string, behind: string) => {
  const built = new Map<string, RegExp>();
  return (said: string | undefined, ways: string): boolean => {
    let way = built.get(ways);
    if (!way) built.set(ways, (way = new RegExp(`${before}(${filled(ways)})${behind}`)));
    return way.test(said ?? '');
  };
};
/** Whether a word is one of these: "at|on|by". */
export const is = tester('^', '$');
/** Whether a text holds one of these words. */
export const holds = tester('\\b', '\\b');

export type Phrases = Map<string, string[][]>;

/** Every word of a table: right as it stands, and what letters typed in the wrong order may have meant. */
export const KNOWN = new Set<string>();

/** "call|pick up|e mail": phrases are written without hyphens, in the singular. */
export const phrases = (text: string): Phrases => {
  const table: Phrases = new Map();
  for (const phrase of text.split('|')) {
    const words = phrase.trim().split(' ');
    const first = words[0]!;
    for (const word of words) KNOWN.add(word);
    const known = table.get(first);
    if (known) known.push(words);
    else table.set(first, [words]);
  }
  for (const known of table.values()) known.sort((a, b) => b.length - a.length);
  return table;
};

export const valued = (text: string): Map<string, number> => {
  const table = new Map<string, number>();
  for (const line of text.split('|')) {
    const cut = line.lastIndexOf(' ');
    table.set(line.slice(0, cut).trim(), +line.slice(cut + 1));
  }
  return table;
};

/** "laundry: washing clothes|football: footie": the word that each of the others stands for. */
export const standFor = (text: string): Map<string, string> =>
  new Map(
    text.split('|').flatMap((line) => {
      const [word = '', others = ''] = line.split(': ');
      return others.split(' ').map((other): [string, string] => [other, word]);
    }),
  );

export const words = (text: string): Set<string> => new Set(text.split('|'));

export const singular = (word: string): string => {
  if (word.length < 4 || !word.endsWith('s') || word.endsWith('ss')) return word;
  if (word.endsWith('ies')) return `${word.slice(0, -3)}y`;
  return /(ss|x|ch|sh|zz)es$/.test(word) ? word.slice(0, -2) : word.slice(0, -1);
};

const same = (said: string | undefined, word: string): boolean =>
  said !== undefined && (said === word || singular(said) === word);

/** How many words of the table's longest phrase stand at `at`; 0 for none. */
export const phraseAt = (table: Phrases, said: readonly string[], at: number): number => {
  const first = said[at];
  if (first === undefined) return 0;
  const one = singular(first);
  for (const known of one === first ? [table.get(first)] : [table.get(first), table.get(one)]) {
    for (const phrase of known ?? []) {
      let n = 1;
      while (n < phrase.length && same(said[at + n], phrase[n]!)) n++;
      if (n === phrase.length) return n;
    }
  }
  return 0;
};

/** The same for verbs, where "brushes" is no "brush". */
export const verbAt = (table: Phrases, said: readonly string[], at: number): number => {
  const first = said[at] ?? '';
  // "rebook" is to book
  for (const phrase of table.get(first) ?? table.get(first.replace(/^re/, '')) ?? [])
    if (phrase.every((word, i) => !i || said[at + i] === word)) return phrase.length;
  return 0;
};

/** Ways to begin a text, put together into one pattern. */
export const opening = (...ways: string[]): RegExp => new RegExp(`^(${ways.join('|')})`);

export const BEHIND = '{to}';
/** The first phrase that names the thing itself: behind "wedding", "gift" says that it is no wedding. */
export const headIn = (
  table: Phrases,
  turned: Phrases,
  said: readonly string[],
  anywhere = false,
): { at: number; length: number } | null => {
  for (let at = 0; at < said.length; at++) {
    // "notes from the meeting" are notes.
    if (!anywhere && at && is(said[at]!, BEHIND)) return null;
    const length = phraseAt(table, said, at);
    if (length && !phraseAt(turned, said, at + length)) return { at, length };
    if (length) at += length;
  }
  return null;
};

/** The first phrase of the table anywhere among the words. */
export const phraseIn = (table: Phrases, said: readonly string[]): { at: number; length: number } | null =>
  headIn(table, new Map(), said, true);
