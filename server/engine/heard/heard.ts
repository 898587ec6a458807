// What the pieces of a message want: something new, something done, moved, cancelled, asked or only told. Nobody could write
// down all the ways to say each, so this is learned from thousands of messages in which people marked the pieces
// (`said.en.txt`): every word speaks for some wishes and against others, with its neighbours and with what stands in the
// plan, and the likeliest way to divide the whole message wins. `npm run learn-heard` learns the weights anew. Each language
// has messages and weights of its own.

import type { Moment } from '../intent/interpret.ts';
import { type Line, Place } from '../intent/line.ts';
import type { Token } from '../intent/tokens.ts';
import { dayAt, length, time } from '../intent/values.ts';
import type { Named } from '../message/known-names.ts';
import type { Known } from '../types.ts';
import { max, min } from '../values.ts';
import { HEARD as DE } from './weights.de.ts';
import { HEARD as EN } from './weights.en.ts';
import { HEARD as ES } from './weights.es.ts';
import { HEARD as FR } from './weights.fr.ts';
import { HEARD as IT } from './weights.it.ts';
import { HEARD as NL } from './weights.nl.ts';
import { HEARD as PL } from './weights.pl.ts';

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
    const to = day || read(time) || i + 1;
    const { w } = t[i]!;
    const mark = size
      ? '>l'
      : day
        ? '>d'
        : to > i + 1 || read(time)
          ? '>h'
          : /^\d/.test(w)
            ? '>n'
            : w.toLowerCase();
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
    (plainly(name).match(/[\p{L}\p{N}']{4,}/gu) ?? []).map((word) => ({ word, sort })),
  );
  return t.map(({ raw }) => {
    const word = plainly(raw);
    if (/^\d+(?:[:.h]\d\d|h|u\d\d)$/.test(word)) return '>h';
    if (/^\d/.test(word)) return '>n';
    // Words change their ends: "dentystę" is the dentysta
    const stem = word.slice(0, max(4, word.length - 2));
    const named = word.length > 3 && names.find((one) => one.word.startsWith(stem));
    return named ? `<<${named.sort[0]}` : word;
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
  const [a, b, c, d, e] = [at(-2), at(-1), at(0), at(1), at(2)];
  const word = words[i]!;
  const named = (from: number, to?: number): boolean => said.slice(from, to).some((one) => one[1] === '<');
  return [
    [
      placeOf('0', c),
      placeOf('1', b),
      placeOf('2', d),
      placeOf('3', b, c),
      placeOf('4', c, d),
      placeOf('5', b, d),
      placeOf('6', a, c),
      placeOf('7', a, b, c),
      placeOf('8', c, d, e),
      placeOf('9', at(-3), c),
      ALWAYS,
      ...(c === word ? [placeOf('p', c.slice(0, 4)), placeOf('s', c.slice(-3))] : [placeOf('w', word)]),
    ],
    [
      placeOf('A', c),
      placeOf('B', b),
      placeOf('C', b, c),
      placeOf('D', c, d),
      placeOf('E', a, b),
      placeOf('F', b, c, d),
      placeOf('G', a, c),
      placeOf(`H${Math.min(i, 4)}`),
      placeOf(`I${named(0, i)}${named(i)}`),
      BEGINNING,
    ],
  ];
}

const lettersOf = (text: string, place: number): number => {
  let all = place;
  for (let i = 0; i < text.length; i++) all = Math.imul(all ^ text.charCodeAt(i), 16777619);
  return all;
};
/** The number of a part, from its letters and those of its words, with a space between them. */
export function placeOf(part: string, word = '', next?: string, last?: string): number {
  let place = lettersOf(word, lettersOf(part, 2166136261));
  if (next !== undefined) place = lettersOf(next, lettersOf(' ', place));
  if (last !== undefined) place = lettersOf(last, lettersOf(' ', place));
  return (place ^ (place >>> 15)) >>> 8;
}
const ALWAYS = placeOf('*');
const BEGINNING = placeOf('+');
/** What follows a wish; the last is for what a message begins with. */
export const AFTER = [...WISHES, '^'].map((wish) => placeOf(`${wish} >`));

/** Weights are kept as letters: for each part how far its number is away from the last, then its wishes and their weights. */
const LETTERS = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i))
  .filter((letter) => !/['\\`$]/.test(letter))
  .join('');
const MIDDLE = Math.floor(LETTERS.length / 2);
const END = LETTERS.at(-1)!;
/** What one letter more or less of a weight is. */
const STEP = 0.05;

/** `rows`: for each part what it says for all wishes. */
export function pack(rows: ReadonlyMap<number, ArrayLike<number>>): string {
  let [kept, last] = ['', 0];
  for (const [place, row] of [...rows].sort(([a], [b]) => a - b)) {
    const off = place - last;
    const far = [3, 2, 1, 0].map((i) => Math.floor(off / LETTERS.length ** i) % LETTERS.length);
    const said = Array.from(row, (weight, wish) => {
      const steps = max(1 - MIDDLE, min(MIDDLE - 1, Math.round(weight / STEP)));
      return steps ? LETTERS[wish]! + LETTERS[MIDDLE + steps]! : '';
    }).join('');
    if (!said) continue;
    kept += far.map((i) => LETTERS[i]).join('') + said + END;
    last = place;
  }
  return kept;
}

/** There are hundreds of thousands of them: they lie side by side, and are found by their part's number. */
export class Weights {
  /** Where what a part says begins, behind its number; the next free place is taken where two would share one. */
  private readonly found: Int32Array;
  /** Wish after wish with its steps, up to the end of each part. */
  private readonly said: Uint8Array;

  constructor(kept: string) {
    const places = new Uint8Array(128);
    [...LETTERS].forEach((letter, i) => {
      places[letter.charCodeAt(0)] = i;
    });
    const end = places[END.charCodeAt(0)]!;
    this.said = Uint8Array.from(kept, (letter) => places[letter.charCodeAt(0)]!);
    const starts: number[] = [];
    for (let i = 0, place = 0; i < kept.length; i++) {
      let off = 0;
      for (const last = i + 4; i < last; i++) off = off * LETTERS.length + this.said[i]!;
      place += off;
      starts.push(place, i);
      while (this.said[i] !== end) i += 2;
    }
    this.found = new Int32Array(2 ** Math.ceil(Math.log2(starts.length + 2)) * 2).fill(-1);
    for (let i = 0; i < starts.length; i += 2) {
      const at = this.placeOf(starts[i]!);
      this.found[at] = starts[i]!;
      this.found[at + 1] = starts[i + 1]!;
    }
  }

  private placeOf(part: number): number {
    const { found } = this;
    let at = (part * 2) % found.length;
    while (found[at]! >= 0 && found[at] !== part) at = (at + 2) % found.length;
    return at;
  }

  /** Adds what a part says for each wish. */
  add(part: number, sums: Float64Array): void {
    const { said } = this;
    const at = this.placeOf(part);
    if (this.found[at]! < 0) return;
    for (let i = this.found[at + 1]!; said[i] !== LETTERS.length - 1; i += 2)
      if (said[i]! < sums.length) sums[said[i]!]! += (said[i + 1]! - MIDDLE) * STEP;
  }
}

const LEARNED: Record<string, string> = { de: DE, en: EN, es: ES, fr: FR, it: IT, nl: NL, pl: PL };
interface Learned {
  weights: Weights;
  after: readonly ArrayLike<number>[];
  onward: readonly (readonly number[])[];
  backward: readonly (readonly number[])[];
}
const learned = new Map<string, Learned>();
/** From here on a remark sounds like a bad day. */
const KIND = -0.4;
const sumOf = (values: ArrayLike<number>): number => {
  let most = values[0]!;
  for (let i = 1; i < values.length; i++) most = max(most, values[i]!);
  let sum = 0;
  for (let i = 0; i < values.length; i++) sum += Math.exp(values[i]! - most);
  return most + Math.log(sum);
};

/** What was learned of a language, with what leads from each wish to the next and back again. */
const learnedIn = (language: string): Learned => {
  let found = learned.get(language);
  if (!found) {
    const weights = new Weights(LEARNED[language] ?? '');
    const after = AFTER.map((part) => {
      const sums = new Float64Array(COLUMNS);
      weights.add(part, sums);
      return sums;
    });
    const by = (leads: (a: number, b: number) => number): number[][] =>
      WISHES.map((_, b) => WISHES.map((_, a) => Math.exp(leads(a, b))));
    found = {
      weights,
      after,
      onward: by((a, b) => after[b]![a]!),
      backward: by((a, b) => after[a]![b]!),
    };
    learned.set(language, found);
  }
  return found;
};

/** The same for two. */
const either = (one: number, other: number): number =>
  max(one, other) + Math.log1p(Math.exp(-Math.abs(one - other)));

/** For each wish what comes to it from all others, where `by` holds what leads from one to another. */
const through = (values: ArrayLike<number>, by: readonly (readonly number[])[]): Float64Array => {
  let most = values[0]!;
  for (let i = 1; i < BEGINS; i++) most = max(most, values[i]!);
  const sums = new Float64Array(BEGINS);
  for (let b = 0; b < BEGINS; b++) {
    const one = Math.exp(values[b]! - most);
    const row = by[b]!;
    for (let a = 0; a < BEGINS; a++) sums[a]! += one * row[a]!;
  }
  for (let a = 0; a < BEGINS; a++) sums[a] = most + Math.log(sums[a]!);
  return sums;
};

/** The pieces of a message, each with the wish that is likeliest for it beside the others. */
export function piecesOf(said: readonly string[], words: readonly string[], language = 'en'): Piece[] {
  const { weights, after, onward, backward } = learnedIn(language);
  const n = words.length;
  if (!n) return [];
  const parts = words.map((_, i) => partsAt(said, words, i));
  const speaks: Float64Array[] = [];
  const begins: number[] = [];
  const moods: Float64Array[] = [];
  for (let i = 0; i < n; i++) {
    const [wishes, cuts] = parts[i]!;
    const sum = new Float64Array(COLUMNS);
    for (const part of wishes) weights.add(part, sum);
    speaks.push(sum.subarray(0, BEGINS));
    moods.push(sum.subarray(BEGINS + 1));
    const cut = new Float64Array(BEGINS + 1);
    for (const part of cuts) weights.add(part, cut);
    begins.push(cut[BEGINS]!);
  }
  // How well all before each word goes with each wish there, the best way and all ways together, and the same from behind.
  const best: Float64Array[] = [speaks[0]!.map((one, a) => one + after[BEGINS]![a]!)];
  /** Where the best way to each wish came from, and whether a piece begins there. */
  const from = [new Uint8Array(BEGINS)];
  const isBegun = [new Uint8Array(BEGINS)];
  const before = [best[0]!];
  /** What comes to each wish where a piece begins. */
  const ways = [best[0]!];
  for (let i = 1; i < n; i++) {
    const others = through(before[i - 1]!, onward).map((one) => one + begins[i]!);
    ways.push(others);
    const [way, all] = [new Float64Array(BEGINS), new Float64Array(BEGINS)];
    const [came, begun] = [new Uint8Array(BEGINS), new Uint8Array(BEGINS)];
    for (let a = 0; a < BEGINS; a++) {
      let most = best[i - 1]![a]!;
      came[a] = a;
      for (let b = 0; b < BEGINS; b++) {
        const value = best[i - 1]![b]! + after[b]![a]! + begins[i]!;
        if (value <= most) continue;
        most = value;
        came[a] = b;
        begun[a] = 1;
      }
      way[a] = most + speaks[i]![a]!;
      all[a] = speaks[i]![a]! + either(before[i - 1]![a]!, others[a]!);
    }
    best.push(way);
    from.push(came);
    isBegun.push(begun);
    before.push(all);
  }
  const behind: Float64Array[] = Array.from({ length: n }, () => new Float64Array(BEGINS));
  for (let i = n - 2; i >= 0; i--) {
    const next = behind[i + 1]!.map((one, a) => one + speaks[i + 1]![a]!);
    const others = through(next, backward);
    for (let a = 0; a < BEGINS; a++) behind[i]![a] = either(next[a]!, others[a]! + begins[i + 1]!);
  }
  const whole = sumOf(before[n - 1]!);
  /** How likely a piece begins at a word, whichever it is: two of one sort follow each other as well. */
  const isSeam = (i: number): boolean => {
    let likely = 0;
    for (let a = 0; a < BEGINS; a++)
      likely += Math.exp(ways[i]![a]! + speaks[i]![a]! + behind[i]![a]! - whole);
    return likely > 0.5;
  };
  const moodOf = (from: number, to: number): Wish => {
    const sums = MOODS.map((_, mood) => moods.slice(from, to).reduce((all, said) => all + said[mood]!, 0));
    // A kind word too many hurts nobody, and one too few may
    const [low = 0, glad = 0] = sums;
    return glad > max(low, 0) ? 'glad' : low > KIND ? 'low' : 'talk';
  };
  const pieces: Piece[] = [];
  let wish = best[n - 1]!.indexOf(max(...best[n - 1]!));
  for (let i = n - 1, to = n, sum = 0; i >= 0; i--) {
    sum += Math.exp(before[i]![wish]! + behind[i]![wish]! - whole);
    if (i && !isBegun[i]![wish] && !isSeam(i)) continue;
    const said = WISHES[wish]!;
    pieces.unshift({ from: i, to, wish: said === 'talk' ? moodOf(i, to) : said, sure: sum / (to - i) });
    wish = from[i]![wish]!;
    [to, sum] = [i, 0];
  }
  return pieces;
}
