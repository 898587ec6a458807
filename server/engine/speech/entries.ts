// Where a table's entries stand in what is said.

import { distance } from '../intent/tokens.ts';
import { fits, NUMBERS } from './numbers.ts';
import type { Entry, Table } from './table.ts';

export const SIGN = /^[,;.!?:\n]$/;
/** What a thought ends with. */
export const ENDS = /^(?:[,;.!?:\n+&/–-]|and|or|then|but|and then)$/;
/** What goes on about the same thing behind its verb. */
export const GOES_ON =
  /^(?:with|for|at|to|in|on|from|out|because|otherwise|about|before|after|until|by|of|if|so|is|are|please|too|again)\b/;
/** "Bevor der Laden um 18 Uhr schließt": a thought under another. */
export const CLAUSE = /^(?:before|because|if)(?: he)?$/;

const isFirst = (words: readonly string[], at: number): boolean => !at || SIGN.test(words[at - 1]!);
/** How many words an entry takes at a place; none, if it doesn't stand there. */
function lengthAt(
  { said, begins }: Entry,
  words: readonly string[],
  at: number,
  { idle, whole }: Table,
): number {
  if (begins && !isFirst(words, at)) return 0;
  let i = at;
  for (const word of said) {
    if (word === '$') {
      if (words[i] !== undefined && !SIGN.test(words[i]!)) return 0;
      continue;
    }
    // No hour in "in piazza alle 8", but a house in "via Mazzini 8"
    if (word === '{a}') {
      if (!/^\p{L}/u.test(words[i] ?? '') || whole.get(words[i++]!)?.some(({ part }) => part === 'when'))
        return 0;
      continue;
    }
    while (i > at && !fits(words[i], word) && idle.has(words[i] ?? '')) i++;
    if (!fits(words[i], word)) return 0;
    i++;
  }
  return i - at;
}
/** The longest entry whose words stand at a place, and how many words it takes. */
export function entryAt(table: Table, words: readonly string[], at: number): [Entry, number] | undefined {
  const first = words[at]!;
  const ends = table.ends.get(first.slice(-3)) ?? [];
  const stems = table.stems.get(first.slice(0, 3)) ?? [];
  const isVague = ends.some(({ means }) => means === 'appointment'); // a "Zahnarzttermin" is the dentist's
  const rows = [
    table.whole.get(first),
    ...(/^\d/.test(first) ? Object.keys(NUMBERS).map((word) => table.whole.get(word)) : []),
    // The end of a long word says what it is: a "Zahnarztrechnung" is paid.
    ...(isVague ? [stems, ends] : [ends, stems]),
  ];
  let best: [Entry, number] | undefined;
  for (const row of rows)
    for (const entry of row ?? []) {
      if (entry.said.length <= (best?.[0].said.length ?? 0)) continue;
      const length = lengthAt(entry, words, at, table);
      if (!length) continue;
      best = [entry, length];
      break;
    }
  return best;
}

/** "Iść na" ends before "na 18", and "llamar a" before "a las 5": the hour keeps its own words. */
export function freeAt(table: Table, words: readonly string[], at: number): [Entry, number] | undefined {
  const found = entryAt(table, words, at);
  // "In piazza Dante 9 novembre"
  const isHouse = found?.[0].said.includes('{a}');
  if (!found || !(isHouse || /^(?:verbs|lead)$/.test(found[0].part)) || found[1] < 2) return found;
  const last = at + found[1] - 1;
  const next = isHouse || /^\p{L}/u.test(words[last]!) ? entryAt(table, words, last) : undefined;
  return next?.[0].part === 'when' && next[1] > 1 ? entryAt(table, words.slice(0, last), at) : found;
}

/** Whether the end of the thought stands at a place, or what says when or why. */
export function closes(table: Table, words: readonly string[], at: number): boolean {
  if (/^(?:undefined|[^\p{L}\d]|\d.*)$/u.test(`${words[at]}`)) return true;
  const next = entryAt(table, words, at)?.[0];
  return (
    !!next &&
    (next.part === 'when' || next.part === 'verbs' || ENDS.test(next.means) || GOES_ON.test(next.means))
  );
}

/** A verb in two parts, and where the second stands. */
export function halfAt(table: Table, words: readonly string[], at: number): [Entry, number] | undefined {
  const halves = table.halves.get(words[at]!);
  if (!halves) return;
  for (let i = at + 1; i < words.length && i < at + 12 && !SIGN.test(words[i]!); i++) {
    const entry = halves.find(({ said, begins }) => said[2] === words[i] && (!begins || isFirst(words, at)));
    if (!entry) continue;
    // "Um Geld zu sparen", but "macht um 14 Uhr zu"
    const next = words[i + 1] === undefined ? undefined : entryAt(table, words, i + 1)?.[0];
    if (CLAUSE.test(entry.means) ? next?.part === 'verbs' : closes(table, words, i + 1)) return [entry, i];
  }
}

/** What a word is a slip of the pen for. */
export const slipOf = (table: Table, word: string): string | undefined =>
  word.length < 5
    ? undefined
    : table.near.find(
        (known) =>
          known[0] === word[0] && Math.abs(known.length - word.length) < 2 && distance(known, word) < 2,
      );
