// What the pieces of a message want: something new, something done, moved, cancelled, asked or only told. Nobody could write
// down all the ways to say each, so this is learned from thousands of messages in which people marked the pieces
// (`learned/heard`): every word speaks for some wishes and against others, with its neighbours and with what stands in the
// plan, and the likeliest way to divide the whole message wins. `npm run learn` learns the weights anew. Each language
// has messages and weights of its own.

import { WEIGHTS as DE } from '../../../learned/heard/weights.de.ts';
import { WEIGHTS as EN } from '../../../learned/heard/weights.en.ts';
import { WEIGHTS as ES } from '../../../learned/heard/weights.es.ts';
import { WEIGHTS as FR } from '../../../learned/heard/weights.fr.ts';
import { WEIGHTS as IT } from '../../../learned/heard/weights.it.ts';
import { WEIGHTS as NL } from '../../../learned/heard/weights.nl.ts';
import { WEIGHTS as PL } from '../../../learned/heard/weights.pl.ts';
import { placeOf, Weights } from '../../../learned/packing.ts';
import type { Moment } from '../intent/interpret.ts';
import { type Line, Place } from '../intent/line.ts';
import { remembered, type Token } from '../intent/tokens.ts';
import { dayAt, length, time } from '../intent/values.ts';
import type { Named } from '../message/known-names.ts';
import type { Known } from '../types.ts';
import { max, min } from '../values.ts';

/** What a piece of a message wants. */
export const WISHES = [
  'new',
  'done',
  'some', // done in part, or begun
  'put', // at another time
  'notnow', // off its day, and no new one said
  'gone',
  'due',
  'size',
  'next',
  'got', // off a shopping list
  'away', // nobody is there for work
  'less', // of the whole day
  'ask',
  'idea', // what to do now
  'talk', // only told, and nothing to be done about it
  'keep', // as it is
  'other',
] as const;
/** How what is only told sounds, where it isn't plain news. */
export const MOODS = ['low', 'glad'] as const;
export type Wish = (typeof WISHES)[number] | (typeof MOODS)[number];
/** Beside what they say for each wish, parts say whether a piece begins, and then for the moods. */
export const BEGINS = WISHES.length;
export const COLUMNS = BEGINS + 1 + MOODS.length;

/** How likely what is heard has to be: to be taken up at all, and to take something away. */
export const [LIKELY, SURE] = [0.45, 0.8];

export interface Piece {
  from: number;
  to: number;
  wish: Wish;
  /** How likely it is, up to 1. */
  sure: number;
}

/** The words as they are learned from: what is known, a day, an hour and a length each stand for all of their sort. */
export function wordsHeard(
  line: Line,
  names: readonly Named[],
  known: readonly Known[],
  m: Moment,
): string[] {
  const { t } = line;
  const said: string[] = [];
  for (const { from, to, of } of names)
    for (let i = from; i < to; i++)
      said[i] = `${i > from ? '<' : '<<'}${known[of[0]!]!.sort[0]}${of.length > 1 ? '+' : ''}`;
  for (let i = 0; i < t.length; ) {
    const read = (what: (p: Place) => unknown): number => {
      const p = new Place(line, i);
      return !said[i] && what(p) && p.i > i ? p.i : 0;
    };
    const size = read(length);
    const day = size || read((p) => dayAt(p, m));
    const hour = day || read(time);
    const to = hour || i + 1;
    const { w } = t[i]!;
    const mark = size ? '>l' : day ? '>d' : hour ? '>h' : /^\d/.test(w) ? '>n' : w.toLowerCase();
    for (; i < to; i++) said[i] ??= mark;
  }
  return said;
}

/** As it is typed on a phone, with its accents or without. */
export const plainly = remembered((word) =>
  word
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/ł/g, 'l')
    .replace(/ß/g, 'ss')
    .replace(/’/g, "'"),
);

/** The same of another language. No rules know its grammar: only names of what is known and numbers are told apart. */
export function wordsSpoken(t: readonly Token[], known: readonly Known[]): string[] {
  const names = known.flatMap(({ name, sort }) =>
    (plainly(name).match(/[\p{L}\p{N}']{4,}/gu) ?? []).map((word) => [word, sort] as const),
  );
  return t.map(({ raw }) => {
    const word = plainly(raw);
    if (/^\d+(h|[:.hu]\d\d)$/.test(word)) return '>h';
    if (/^\d/.test(word)) return '>n';
    // Words change their ends: "dentystę" is the dentysta
    const stem = word.slice(0, max(4, word.length - 2));
    const named = word.length > 3 && names.find(([name]) => name.startsWith(stem));
    return named ? `<<${named[1][0]}` : word;
  });
}

/**
 * The parts of a message at a word, as numbers: those that speak for wishes, and those for a piece that begins there.
 * `words` are the same without their marks.
 */
export function partsAt(
  said: readonly string[],
  words: readonly string[],
  i: number,
): [wishes: number[], begins: number[]] {
  const at = (by: number): string => (i + by < 0 ? '^' : (said[i + by] ?? '$'));
  const [a, b, c, one, d, e] = [-3, -2, -1, 0, 1, 2].map(at);
  const word = words[i]!;
  const isNamed = (before: boolean): boolean => said.some((x, j) => j < i === before && x[1] === '<');
  const wishes = [
    `0${one}`,
    `1${c}`,
    `2${d}`,
    `3${c} ${one}`,
    `4${one} ${d}`,
    `5${c} ${d}`,
    `6${b} ${one}`,
    `7${b} ${c} ${one}`,
    `8${one} ${d} ${e}`,
    `9${a} ${one}`,
    '*',
    ...(one === word ? [`p${word.slice(0, 4)}`, `s${word.slice(-3)}`] : [`w${word}`]),
  ];
  const begins = [
    `A${one}`,
    `B${c}`,
    `C${c} ${one}`,
    `D${one} ${d}`,
    `E${b} ${c}`,
    `F${c} ${one} ${d}`,
    `G${b} ${one}`,
    `H${min(i, 4)}`,
    `I${isNamed(true)}${isNamed(false)}`,
    '+',
  ];
  return [wishes.map(placeOf), begins.map(placeOf)];
}

/** What follows a wish; the last is for what a message begins with. */
export const AFTER = [...WISHES, '^'].map((wish) => placeOf(`${wish} >`));

/** A number for each wish, and one for what a message begins with. */
const ROW = AFTER.length;

const LEARNED: Record<string, string> = { de: DE, en: EN, es: ES, fr: FR, it: IT, nl: NL, pl: PL };
export interface Learned {
  weights: Weights;
  /** How likely each wish leads to each other one, and then what a message begins with. */
  leads: Float64Array;
}
export const learnedFrom = (kept: string): Learned => {
  const weights = new Weights(kept, COLUMNS);
  const leads = AFTER.flatMap((part) => weights.of([part]).slice(0, ROW));
  return { weights, leads: Float64Array.from(leads, Math.exp) };
};
const learnedIn = remembered((language) => learnedFrom(LEARNED[language] ?? ''));

/** From here on a remark sounds like a bad day. */
const KIND = -0.4;
const moodOf = (said: readonly number[][]): Wish => {
  // A kind word too many hurts nobody, and one too few may
  const [low, glad] = MOODS.map((_, mood) => said.reduce((sum, one) => sum + one[BEGINS + 1 + mood]!, 0));
  return glad! > max(low!, 0) ? 'glad' : low! > KIND ? 'low' : 'talk';
};

/** How likely each is beside the likeliest: what counts over a long message would grow or fade without end. */
const beside = (all: Float64Array, from: number): void => {
  let most = 0;
  for (let a = from; a < from + ROW; a++) most = max(most, all[a]!);
  for (let a = from; a < from + ROW; a++) all[a]! /= most;
};
/** What the wishes at a word lead to, all together; `step` is from the one to the next among the leads. */
const sumOf = (row: Float64Array, from: number, leads: Float64Array, at: number, step: number): number => {
  let sum = 0;
  for (let a = 0; a < ROW; a++) sum += row[from + a]! * leads[at + a * step]!;
  return sum;
};
/** Which of the wishes at a word most likely leads to another. */
const likeliest = (row: Float64Array, from: number, leads: Float64Array, to: number): number => {
  let most = 0;
  let best = 0;
  for (let a = 0; a < ROW; a++) {
    const one = row[from + a]! * leads[to + a * ROW]!;
    if (one <= most) continue;
    most = one;
    best = a;
  }
  return best;
};

/** The pieces of a message, each with the wish that is likeliest for it beside the others. */
export function piecesOf(
  said: readonly string[],
  words: readonly string[],
  language = 'en',
  { weights, leads }: Learned = learnedIn(language),
): Piece[] {
  const n = words.length;
  const heard = words.map((_, i) => partsAt(said, words, i).map((parts) => weights.of(parts)));
  /** How much each word speaks for a piece that begins. */
  const begins = heard.map(([, cuts], i) => Math.exp(i && cuts![BEGINS]!));
  // What follows has a row for each word, behind one for what the message begins with
  const rows = (): Float64Array => new Float64Array(ROW * (n + 1)).fill(1, BEGINS, ROW);
  /** How much each word speaks for a wish, and how likely the best way leads to each. */
  const [speaks, best] = [rows(), rows()];
  /** How likely all ways together lead to each wish, and how many of them begin a piece there. */
  const [ways, begun] = [rows(), rows()];
  /** The wish before it on the best way, where a piece begins; -1 where one goes on. */
  const before = new Int8Array(ways.length).fill(-1);
  for (let i = 0; i < n; i++) {
    const last = i * ROW;
    for (let a = 0; a < BEGINS; a++) {
      const at = last + ROW + a;
      const anew = begins[i]! * sumOf(ways, last, leads, a, ROW);
      const all = ways[last + a]! + anew;
      const from = likeliest(best, last, leads, a);
      const way = begins[i]! * best[last + from]! * leads[from * ROW + a]!;
      if (way > best[last + a]!) before[at] = from;
      speaks[at] = Math.exp(heard[i]![0]![a]!);
      best[at] = max(way, best[last + a]!) * speaks[at]!;
      ways[at] = all * speaks[at]!;
      begun[at] = anew / all;
    }
    beside(best, last + ROW);
    beside(ways, last + ROW);
  }

  const pieces: Piece[] = [];
  let wish = best.indexOf(1, -ROW) % ROW;
  /** How likely each wish leads to all that follows. */
  const behind = new Float64Array(ROW).fill(1);
  for (let i = n - 1, to = n, sure = 0; i >= 0; i--) {
    const here = (i + 1) * ROW;
    let all = 0;
    let anew = 0;
    for (let a = 0; a < BEGINS; a++) {
      const one = ways[here + a]! * behind[a]!;
      all += one;
      anew += one * begun[here + a]!;
      speaks[here + a]! *= behind[a]!;
    }
    sure += (ways[here + wish]! * behind[wish]!) / all;
    const last = before[here + wish]!;
    // A piece may begin whichever it is: two of one sort follow each other as well
    if (last >= 0 || anew > all / 2) {
      const heardAs = WISHES[wish]!;
      pieces.unshift({
        from: i,
        to,
        wish: heardAs === 'talk' ? moodOf(heard.slice(i, to).map(([wishes]) => wishes!)) : heardAs,
        sure: sure / (to - i),
      });
      if (last >= 0) wish = last;
      [to, sure] = [i, 0];
    }
    for (let a = 0; a < BEGINS; a++)
      behind[a] = speaks[here + a]! + begins[i]! * sumOf(speaks, here, leads, a * ROW, 1);
    beside(behind, 0);
  }
  return pieces;
}
