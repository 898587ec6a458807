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
import { placeOf as placed, Weights } from '../../../learned/packing.ts';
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
export const plainly = (word: string): string =>
  word
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/ł/g, 'l')
    .replace(/ß/g, 'ss')
    .replace(/’/g, "'");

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

/** Which words together speak for a wish, and which for a piece that begins: how far each is from the one in question. */
const SPEAK = Object.entries<number[]>({
  '*': [],
  0: [0],
  1: [-1],
  2: [1],
  3: [-1, 0],
  4: [0, 1],
  5: [-1, 1],
  6: [-2, 0],
  7: [-2, -1, 0],
  8: [0, 1, 2],
  9: [-3, 0],
});
const BEGIN = Object.entries({
  A: [0],
  B: [-1],
  C: [-1, 0],
  D: [0, 1],
  E: [-2, -1],
  F: [-1, 0, 1],
  G: [-2, 0],
});

/**
 * The parts of a message at a word, as numbers: those that speak for wishes, and those for a piece that begins there.
 * `words` are the same without their marks.
 */
export function partsAt(
  said: readonly string[],
  words: readonly string[],
  i: number,
): [wishes: number[], begins: number[]] {
  const [wishes, begins] = [SPEAK, BEGIN].map((parts) =>
    parts.map(([part, all]) => placeOf(part, ...all.map((by) => (i + by < 0 ? '^' : (said[i + by] ?? '$'))))),
  ) as [number[], number[]];
  const word = words[i]!;
  const named = (from: number, to?: number): boolean => said.slice(from, to).some((one) => one[1] === '<');
  wishes.push(
    ...(said[i] === word
      ? [placeOf('p', word.slice(0, 4)), placeOf('s', word.slice(-3))]
      : [placeOf('w', word)]),
  );
  begins.push(placeOf(`H${min(i, 4)}`), placeOf(`I${named(0, i)}${named(i)}`), placeOf('+'));
  return [wishes, begins];
}

/** The number of a part, from its letters and those of its words. */
export const placeOf = (part: string, ...words: readonly string[]): number => placed(part + words.join(' '));
/** What follows a wish; the last is for what a message begins with. */
export const AFTER = [...WISHES, '^'].map((wish) => placeOf(`${wish} >`));

/** Short ones are made by the thousand, which typed arrays are slow at. */
export const row = (length: number, of = 0): number[] => Array<number>(length).fill(of);

const LEARNED: Record<string, string> = { de: DE, en: EN, es: ES, fr: FR, it: IT, nl: NL, pl: PL };
export interface Learned {
  weights: Weights;
  /** How likely each wish leads to each other one; the last row is for what a message begins with. */
  leads: readonly number[][];
}
export const learnedFrom = (kept: string): Learned => {
  const weights = new Weights(kept, COLUMNS);
  return { weights, leads: AFTER.map((part) => weights.of([part]).map(Math.exp)) };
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
const beside = (all: readonly number[]): number[] => {
  const most = max(...all);
  return all.map((one) => one / most);
};

/** The pieces of a message, each with the wish that is likeliest for it beside the others. */
export function piecesOf(
  said: readonly string[],
  words: readonly string[],
  language = 'en',
  { weights, leads }: Learned = learnedIn(language),
): Piece[] {
  const n = words.length;
  if (!n) return [];
  const heard = words.map((_, i) => partsAt(said, words, i).map((parts) => weights.of(parts)));
  /** How much each word speaks for a wish, and for a piece that begins there. */
  const speaks = heard.map(([wishes]) => wishes!.slice(0, BEGINS).map(Math.exp));
  const begins = heard.map(([, cuts]) => Math.exp(cuts![BEGINS]!));

  let best = beside(speaks[0]!.map((one, a) => one * leads[BEGINS]![a]!));
  /** How likely all ways together lead to each wish at a word, and how many of them begin a piece there. */
  const ways = [best];
  const begun = [row(BEGINS, 1)];
  /** The wish before it on the best way, where a piece begins; -1 where one goes on. */
  const before = [new Int8Array(BEGINS)];
  for (let i = 1; i < n; i++) {
    const [way, all, anew] = [best.slice(), ways[i - 1]!.slice(), row(BEGINS)];
    const last = new Int8Array(BEGINS).fill(-1);
    for (let b = 0; b < BEGINS; b++) {
      const lead = leads[b]!;
      const from = ways[i - 1]![b]! * begins[i]!;
      const most = best[b]! * begins[i]!;
      for (let a = 0; a < BEGINS; a++) {
        anew[a]! += from * lead[a]!;
        if (most * lead[a]! <= way[a]!) continue;
        way[a] = most * lead[a]!;
        last[a] = b;
      }
    }
    for (let a = 0; a < BEGINS; a++) {
      all[a]! += anew[a]!;
      anew[a]! /= all[a]!;
      way[a]! *= speaks[i]![a]!;
      all[a]! *= speaks[i]![a]!;
    }
    best = beside(way);
    ways.push(beside(all));
    begun.push(anew);
    before.push(last);
  }

  const pieces: Piece[] = [];
  let wish = best.indexOf(1);
  /** How likely each wish leads to all that follows. */
  let behind = row(BEGINS, 1);
  for (let i = n - 1, to = n, sure = 0; i >= 0; i--) {
    const likely = ways[i]!.map((one, a) => one * behind[a]!);
    const whole = likely.reduce((sum, one) => sum + one);
    sure += likely[wish]! / whole;
    const last = before[i]![wish]!;
    // A piece may begin whichever it is: two of one sort follow each other as well
    if (last >= 0 || likely.reduce((sum, one, a) => sum + one * begun[i]![a]!, 0) > whole / 2) {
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
    const next = behind.map((one, a) => one * speaks[i]![a]!);
    behind = beside(
      next.map((one, a) => {
        let sum = 0;
        for (let b = 0; b < BEGINS; b++) sum += next[b]! * leads[a]![b]!;
        return one + begins[i]! * sum;
      }),
    );
  }
  return pieces;
}
