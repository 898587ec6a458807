// What a whole message amounts to that names nothing of the plan: how somebody is, when there is time, what is wished for a
// day. It is learned from messages that people sorted (`whole.en.txt` and its neighbours), and `npm run learn-whole` learns
// it anew. All languages learn together from what their words mean in English, and each from its own words beside that.

import { type Line, Place } from '../intent/line.ts';
import { type Calendar, days, length, time } from '../intent/values.ts';
import { max, min } from '../values.ts';
import { placeOf, unpack, type Weights } from './heard.ts';
import { WHOLE } from './weights.whole.ts';

/** The same in a few plain words that the rules read, where a day, an hour or a length takes its place. */
export const SENSES = {
  '-': '',
  tired: 'i am so exhausted',
  glad: 'that went really well today',
  hello: 'hello',
  thanks: 'thanks',
  heard: 'i see',
  news: 'the bus was late',
  start: "i'm only free from {h} {d}",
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
  due: 'what is due {d}',
} as const;
export type Sense = keyof typeof SENSES;
export const NAMES = Object.keys(SENSES) as Sense[];

/** A word as it was said, or what says a day, an hour or a length. */
export interface Word {
  said: string;
  is?: 'd' | 'h' | 'l';
}
export function wordsOfWhole(line: Line, m: Calendar): Word[] {
  const words: Word[] = [];
  for (let i = 0; i < line.t.length; ) {
    const read = (what: (p: Place) => unknown): number => {
      const p = new Place(line, i);
      return what(p) && p.i > i ? p.i : 0;
    };
    const [l, d, h] = [read(length), read((p) => days(p, m)), read(time)];
    const to = l || d || h || i + 1;
    const said = line.t.slice(i, to).map(({ w }) => w.toLowerCase());
    words.push({ said: said.join(' '), ...((l || d || h) && { is: l ? 'l' : d ? 'd' : 'h' }) });
    i = to;
  }
  return words;
}

/** "Until half past 3", "not before 9" */
const UP_TO = /^(?:until|till?|by|before|to|through)$/;
const PART = /\b(?:morning|afternoon|noon|midday|evening|tonight)\b/;
/**
 * "Free until 3" and "busy from 3" end a day, "busy until 3" and "free from 3" begin it. What is learned is free and busy;
 * what the hour does then turns the one into the other, and back again.
 */
export function turned(sense: Sense, words: readonly Word[], language: string): Sense {
  if (sense !== 'start' && sense !== 'until') return sense;
  const hour = words.findIndex((word) => word.is === 'h');
  const before = words.slice(max(0, hour - 2), max(0, hour)).map(({ said }) => said);
  // "I have to leave by 4" ends nothing in English
  const ends =
    hour < 0
      ? words.some(({ said }) => said.includes('morning'))
      : before.some((word) => UP_TO.test(word) && !(word === 'by' && language === 'en'));
  return ends ? (sense === 'start' ? 'until' : 'start') : sense;
}

/** What it is learned from, as numbers: its words in English with a sign for each day, hour and length, and its own. */
export function partsOfWhole(words: readonly Word[], own: readonly string[], language: string): number[] {
  const parts = new Set<number>([placeOf('?', `${min(9, words.length)}`)]);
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
  add(
    '',
    words.map(({ is, said }) => (is ? `>${is}` : said)),
  );
  add(language, own);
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
export const SURE = 0.6;
/** A number of things, said in any way. */
const COUNT = /^(?:one|two|three|four|five|[1-5])$/;

/** A sense with the day, the hours and the length that were said beside it; nothing where one is missing. */
export function inPlainWords(sense: Sense, words: readonly Word[]): string | undefined {
  const of = (is: Word['is']): string[] =>
    words.flatMap((word, i) =>
      word.is !== is
        ? []
        : is === 'd' && UP_TO.test(words[i - 1]?.said ?? '')
          ? [`until ${word.said}`]
          : [word.said],
    );
  let [d, h] = [of('d'), of('h')];
  const [l, n] = [of('l'), words.flatMap(({ said }) => (COUNT.test(said) ? [said] : []))];
  const isLong = sense === 'off' || sense === 'ill';
  const [first, last] = d;
  const dates = words.flatMap(({ said }) => /^\d\d?$/.exec(said) ?? []);
  // "From Friday by Sunday", "away 20 to 25"
  if (isLong && first && last?.startsWith('until ')) d = [`from ${first} to ${last.slice(6)}`];
  else if (isLong && !first && dates.length > 1) d = [`from the ${dates[0]}th to the ${dates[1]}th`];
  else if (isLong && first && /\d (?:to|-) \d/.test(first)) d = [`from ${first}`];
  else if (!isLong && first) d = [first.replace('until ', '')];
  // "Move half of it to tomorrow": today is the full one
  if (sense === 'easier' && words.some(({ is }, i) => is === 'd' && words[i - 1]?.said === 'to')) d = [];
  // "Maar 2 uur" is as long as it is late
  if (sense === 'room' && !l[0] && h[0])
    return `i only have ${Number.parseInt(h[0], 10)} hours ${d[0] ?? 'today'}`;
  if (sense === 'small' && l[0]) return `i have ${l[0]}`;
  // "Only the morning", "away in the afternoon"
  if ((sense === 'start' || sense === 'until') && !h[0]) {
    const part = words.flatMap(({ said }) => PART.exec(said) ?? [])[0];
    if (part)
      h = [
        /^(?:evening|tonight)$/.test(part)
          ? '18:00'
          : part === 'afternoon' && sense === 'start'
            ? '13:00'
            : '12:00',
      ];
    else h = dates.slice(0, 1);
    d = d.map((day) => day.replace(PART, '').replace(/^(?:this|in the)? *$/, 'today'));
  }
  // "Up at 6" is no evening
  const isUp = sense === 'start' && words.some(({ said }) => /^(?:wake|woke|up)$/.test(said));
  const said: Record<string, string[]> = { d, h, l, n };
  const usual: Record<string, string | undefined> = { d: 'today', n: 'one' };
  const plain = (isUp ? 'i get up at {h} {d}' : SENSES[sense]).replace(
    /\{(\w)\}/g,
    (_, what: string) => said[what]!.shift() ?? usual[what] ?? '?',
  );
  return plain.includes('?') ? undefined : plain;
}
