// What a whole message amounts to that names nothing of the plan: how somebody is, when there is time, what is wished for a
// day. It is learned from messages that people sorted (`whole.en.txt` and its neighbours), and `npm run learn-whole` learns
// it anew. All languages learn together from what their words mean in English, and each from its own words beside that.

import { type Line, Place } from '../intent/line.ts';
import { type Calendar, dayAt, days, length, time } from '../intent/values.ts';
import { max } from '../values.ts';
import { placeOf, unpack, type Weights } from './heard.ts';
import { WHOLE } from './weights.whole.ts';

/** The same in a few plain words that the rules read, where a day, an hour or a length takes its place. */
export const SENSES = {
  '-': '',
  tired: 'i am so exhausted',
  glad: 'that went really well today',
  hello: 'i see',
  start: 'i can only start at {h} {d}',
  until: 'i can only work until {h} {d}',
  enough: "i'm done for today",
  off: "i'm off {d}",
  nowork: "i don't have to work {d}",
  ill: "i'm off sick {d}",
  shiftfrom: 'my shift starts at {h} {d}',
  shifttill: 'my shift is until {h} {d}',
  shift: 'my shift {d} is {h} till {h} instead',
  undo: 'undo',
  postpone: 'move everything to {d}',
  later: 'everything {l} later',
  twice: 'i took a dose twice by mistake',
  easier: 'make {d} easier',
  rest: 'is it ok to do nothing tonight',
  wait: 'what can wait',
  anew: 'plan my day again',
  free: 'when am i free {d}',
  now: 'what should i do now',
  small: 'give me something small',
  few: 'only {n} things {d}',
  room: 'i only have {l} {d}',
  day: 'what do i have {d}',
} as const;
export type Sense = keyof typeof SENSES;
export const NAMES = Object.keys(SENSES) as Sense[];

/** What it is learned from, as numbers: its words in English with a sign for each day, hour and length, and its own. */
export function partsOfWhole(line: Line, m: Calendar, own: readonly string[], language: string): number[] {
  const english: string[] = [];
  for (let i = 0; i < line.t.length; ) {
    const read = (what: (p: Place) => unknown): number => {
      const p = new Place(line, i);
      return what(p) && p.i > i ? p.i : 0;
    };
    const [size, day, hour] = [read(length), read((p) => dayAt(p, m)), read(time)];
    const to = size || day || hour || i + 1;
    english.push(size ? '>l' : day ? '>d' : hour ? '>h' : line.t[i]!.w.toLowerCase());
    i = to;
  }
  const parts = new Set<number>([placeOf('?', `${Math.min(9, english.length)}`)]);
  const add = (of: string, words: readonly string[]): void => {
    for (let i = 0; i <= words.length; i++) {
      const [a, b, c] = [words[i - 2] ?? '^', words[i - 1] ?? '^', words[i] ?? '$'];
      parts.add(placeOf(of, c));
      parts.add(placeOf(`${of}2`, b, c));
      parts.add(placeOf(`${of}3`, a, b, c));
      parts.add(placeOf(`${of}_`, a, c));
      if (c.length > 5) parts.add(placeOf(`${of}p`, c.slice(0, 5)));
    }
  };
  add('en', english);
  if (language !== 'en') add(language, own);
  return [...parts];
}

let weights: Weights | undefined;
/** Its likeliest sense, and how likely it is, up to 1. */
export function senseOf(parts: readonly number[]): [Sense, sure: number] {
  weights ??= unpack(WHOLE, NAMES.length);
  const sums = new Float64Array(NAMES.length);
  for (const part of parts) {
    const row = weights.get(part);
    if (row) for (let i = 0; i < sums.length; i++) sums[i]! += row[i]!;
  }
  const most = sums.reduce((a, b) => max(a, b));
  const all = sums.reduce((sum, one) => sum + Math.exp(one - most), 0);
  return [NAMES[sums.indexOf(most)]!, 1 / all];
}

/** How sure it has to be to be taken at its word. */
export const SURE = 0.8;
/** A number of things, said in any way. */
const COUNT = /^(?:one|two|three|four|five|[1-5])$/;
/** "Ill until Friday": the day ends it. */
const UP_TO = /^(?:until|till?|by|through)$/;

/** A sense with the day, the hours and the length that were said beside it; nothing where one is missing. */
export function inPlainWords(sense: Sense, line: Line, m: Calendar): string | undefined {
  const said: Record<'d' | 'h' | 'l' | 'n', string[]> = { d: [], h: [], l: [], n: [] };
  for (let i = 0; i < line.t.length; ) {
    const read = (what: (p: Place) => unknown): number => {
      const p = new Place(line, i);
      return what(p) && p.i > i ? p.i : 0;
    };
    const [size, day, hour] = [read(length), read((p) => days(p, m)), read(time)];
    const to = size || day || hour || i + 1;
    const words = line.t
      .slice(i, to)
      .map(({ w }) => w)
      .join(' ');
    if (size) said.l.push(words);
    else if (day) said.d.push(UP_TO.test(line.t[i - 1]?.w ?? '') ? `until ${words}` : words);
    else {
      if (hour) said.h.push(words);
      if (COUNT.test(words)) said.n.push(words);
    }
    i = to;
  }
  const isLong = sense === 'off' || sense === 'ill';
  const [first, last] = said.d;
  // "From Friday by Sunday", "away 20 to 25"
  if (isLong && first && last?.startsWith('until ')) said.d = [`from ${first} to ${last.slice(6)}`];
  else if (isLong && !first && said.h.length > 1) said.d = [`from the ${said.h[0]}th to the ${said.h[1]}th`];
  else if (!isLong && first) said.d = [first.replace('until ', '')];
  if (sense === 'small' && said.l[0]) return `i have ${said.l[0]}`;
  const of: Record<string, string | undefined> = { d: 'today', n: 'one' };
  const plain = SENSES[sense].replace(
    /\{(\w)\}/g,
    (_, what: keyof typeof said) => said[what].shift() ?? of[what] ?? '?',
  );
  return plain.includes('?') ? undefined : plain;
}
