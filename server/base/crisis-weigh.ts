// How dangerous words sound, learned from thousands of sentences that people write on a bad day and on any other
// (`learned/danger`). Words, their neighbours, their letters and their meanings have weights, and the sum says on which
// side a text stands. So a slip, another order or a wording that nobody thought of is understood, and what is learned in
// one language helps in the others. `npm run learn` learns the weights anew.

import { numberOf, unpack } from '../../learned/packing.ts';
import { meaningOf } from './crisis-meanings.ts';
import { flattenForCrisis } from './crisis-text.ts';
import { saysOf } from './crisis-words.ts';

declare global {
  /** The weights as they are kept (`learned/danger/ear.ts`). A page has them last. */
  var TOLVEK_EAR: string | undefined;
}

/** So many weights there are. Parts that meet in one share it, which does little harm: most of them say next to nothing. */
export const WEIGHED = 1 << 19;

/** The weight that a part has. */
const placeOf = (part: string): number => numberOf(part) & (WEIGHED - 1);

/** Words that stand further apart than this say nothing together. */
const AT_ONCE = 40;
/** Letters that are looked at together. */
const SPELT = [3, 4, 5];
/** Meanings act on one another over so many others. */
const APART = 6;

function partsOf(words: readonly string[]): number[] {
  const parts = new Set<number>();
  const add = (part: string): unknown => parts.add(placeOf(part));
  const row = ['^', ...words, '$'];
  row.forEach((word, i) => {
    add(`=${word}`);
    if (i > 0) add(`${row[i - 1]} ${word}`);
    if (i > 1) add(`${row[i - 2]} * ${word}`);
  });
  // What the words say about danger: "want", "die". Those that say nothing are passed over as well.
  const says = row.map((word) => saysOf(word)).filter((kind) => kind !== '_');
  for (const kinds of [says, says.filter((kind) => kind !== '.')]) {
    const mark = kinds === says ? '$' : '%';
    for (let i = 1; i < kinds.length; i++) {
      add(`${mark}${kinds[i - 1]}${kinds[i]}`);
      if (i > 1) add(`${mark}${kinds[i - 2]}${kinds[i - 1]}${kinds[i]}`);
      if (i > 1) add(`${mark}${kinds[i - 2]}*${kinds[i]}`);
    }
  }
  // What they mean, word by word and then without those whose meaning isn't known.
  const means = row.map((word) => (/\w/.test(word) ? meaningOf(word) : word));
  for (let i = 1; i < means.length; i++) add(`&${means[i - 1]} ${means[i]}`);
  const known = means.filter((meaning) => meaning !== 0);
  known.forEach((meaning, i) => {
    add(`@${meaning}`);
    if (i > 1) add(`@${known[i - 2]} ${known[i - 1]} ${meaning}`);
    for (let back = 1; back <= Math.min(i, APART); back++)
      add(`@${known[i - back]} ${back < 3 ? back : '*'} ${meaning}`);
  });
  for (const word of words) {
    const spelt = ` ${word} `;
    for (const letters of SPELT)
      for (let at = 0; at + letters <= spelt.length; at++) add(`~${spelt.slice(at, at + letters)}`);
  }
  return [...parts];
}

/** The parts of a text, in stretches that overlap by half: a cry within a long message is heard like one that stands alone. */
export function stretches(text: string): number[][] {
  const words = flattenForCrisis(text).split(' ').filter(Boolean);
  const found: number[][] = [];
  for (let from = 0; from === 0 || from + AT_ONCE / 2 < words.length; from += AT_ONCE / 2)
    found.push(partsOf(words.slice(from, from + AT_ONCE)));
  return found;
}

/** A long text has more parts, and is not more dangerous for it. */
export function sum(parts: ArrayLike<number>, weights: ArrayLike<number>): number {
  let all = 0;
  for (let i = 0; i < parts.length; i++) all += weights[parts[i]!]!;
  return all / Math.sqrt(parts.length);
}

/** They are kept in few steps: which way a part points matters, and hardly how far. */
export function weightsFrom(kept: string): Int8Array {
  const weights = new Int8Array(WEIGHED);
  unpack(kept, (place, steps) => (weights[place] = steps));
  return weights;
}

/** From here on it sounds like danger. Below it are stories of an ordinary bad day. */
export const HEARD = 0.4;
/** What sounds almost like it is heard as well: a sheet that can be closed costs less than a life. */
export const DOUBT = 0.65;

let weights: Int8Array | undefined;

/** What is said at once, beside other things. */
export const clauses = (text: string): string[] =>
  text
    .split(/[,;.!?\n]+|\b(?:but|and|und|aber|et|mais|y|pero|e|ma|en|maar|i|ale)\b/i)
    .map((clause) => clause.trim())
    .filter((clause) => clause.length > 5);

/** A cry among many ordinary words is drowned by them. By itself it has to be plain. */
const PLAIN = 4;

const heaviest = (text: string): number =>
  Math.max(...stretches(text).map((parts) => sum(parts, weights!))) - HEARD + DOUBT;

/** Above zero it sounds like danger. Where the weights can't be had, only what people say outright is heard. */
export function weigh(text: string): number {
  if (!globalThis.TOLVEK_EAR) return -1;
  weights ??= weightsFrom(globalThis.TOLVEK_EAR);
  return Math.max(heaviest(text), ...clauses(text).map((clause) => heaviest(clause) - PLAIN));
}
