// What a whole message amounts to that names nothing of the plan: how somebody is, when there is time, what is wished for a
// day. It is learned from messages that people sorted (`learned/whole`), and `npm run learn` learns
// it anew. All languages learn together from what their words mean in English, and each from its own words beside that.

import { placeOf, Weights } from '../../../learned/packing.ts';
import { WEIGHTS } from '../../../learned/whole/weights.ts';
import { type Line, Place } from '../intent/line.ts';
import { type Calendar, type Day, days, length, type Time, time } from '../intent/values.ts';
import { max, min } from '../values.ts';

export const NAMES = [
  '-', // something else, or several things
  'tired',
  'glad',
  'hello',
  'thanks',
  'heard', // "ok", "maybe later"
  'news', // how things are, and what others do
  'start', // there is time from an hour on
  'until', // up to an hour
  'enough',
  'off', // days without plans
  'nowork',
  'ill',
  'shiftfrom', // their work begins at another hour
  'shifttill',
  'shift',
  'undo',
  'postpone',
  'later',
  'twice', // a dose too many
  'easier',
  'rest', // may I do nothing
  'wait', // what can
  'anew', // plan the day again
  'free', // when am I
  'now', // what should I do
  'small',
  'few', // so many things and no more
  'room', // so much time and no more
  'day', // what is on it
  'due',
  'fits', // can all still be done in time
] as const;
export type Sense = (typeof NAMES)[number];
/** Those that say what becomes of work, in plain words that the rules read, with a day and hours in their places. */
const OF_WORK: { readonly [sense in Sense]?: string } = {
  off: "i'm off {d}",
  nowork: "i don't have to work {d}",
  ill: "i'm off sick {d}",
  shiftfrom: 'my shift starts at {h} {d}',
  shifttill: 'my shift is until {h} {d}',
  shift: 'my shift {d} is {h} till {h} instead',
};

/** A word as it was said, or what says a day, an hour or a length. */
export interface Word {
  said: string;
  day?: Day;
  hour?: Time;
  minutes?: number;
}
export function wordsOfWhole(line: Line, m: Calendar): Word[] {
  const words: Word[] = [];
  for (let i = 0; i < line.t.length; ) {
    let to = i + 1;
    const read = <T>(what: (p: Place) => T | null): T | undefined => {
      const p = new Place(line, i);
      const found = what(p);
      if (found === null || p.i <= i) return undefined;
      to = p.i;
      return found;
    };
    const minutes = read(length);
    const day = minutes ? undefined : read((p) => days(p, m));
    const hour = minutes || day ? undefined : read(time);
    const said = line.t.slice(i, to).map(({ w }) => w.toLowerCase());
    words.push({ said: said.join(' '), minutes, day, hour });
    i = to;
  }
  return words;
}

/** "Until half past 3", "not before 9" */
const UP_TO = /^(until|till?|by|before|to|through)$/;
/**
 * "Free until 3" and "busy from 3" end a day, "busy until 3" and "free from 3" begin it. What is learned is free and busy;
 * what the hour does then turns the one into the other, and back again.
 */
export function turned(sense: Sense, words: readonly Word[], language: string): Sense {
  if (sense !== 'start' && sense !== 'until') return sense;
  const hour = words.findIndex((word) => word.hour);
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
  const parts = new Set<number>([placeOf(`?${min(9, words.length)}`)]);
  const add = (of: string, words: readonly string[]): void => {
    for (let i = 0; i <= words.length; i++) {
      const [a, b, c] = [words[i - 2] ?? '^', words[i - 1] ?? '^', words[i] ?? '$'];
      parts.add(placeOf(of + c));
      parts.add(placeOf(`${of}2${b} ${c}`));
      parts.add(placeOf(`${of}3${a} ${b} ${c}`));
      parts.add(placeOf(`${of}_${a} ${c}`));
      if (c.length > 5) parts.add(placeOf(`${of}p${c.slice(0, 5)}`));
    }
  };
  add(
    '',
    words.map(({ said, minutes, day, hour }) => (minutes ? '>l' : day ? '>d' : hour ? '>h' : said)),
  );
  // Whichever sort of thing is named
  add(
    language,
    own.map((word) => (word[1] === '<' ? '<' : word)),
  );
  return [...parts];
}

let learned: Weights | undefined;
/** Its likeliest sense, and how likely it is, up to 1. */
export function senseOf(
  parts: readonly number[],
  weights = (learned ??=
    new Weights(WEIGHTS, NAMES.length)),
): [Sense, sure: number] {
  const sums = weights.of(parts);
  const most = sums.reduce((a, b) => max(a, b));
  const all = sums.reduce((sum, one) => sum + Math.exp(one - most), 0);
  return [NAMES[sums.indexOf(most)]!, 1 / all];
}

const isWithin = ({ from, until = from }: Day, { from: first, until: last = first }: Day): boolean =>
  from >= first && until <= last;

/** The same in plain words, with the day and the hours that were said; nothing for other senses, or where an hour is missing. */
export function inPlainWords(sense: Sense, words: readonly Word[]): string | undefined {
  const whole = words.find(({ day, said }) => day?.until && /^(this|next) /.test(said))?.day;
  const said = words.flatMap(({ day, said }, i) =>
    !day ||
    // "Next week, Monday to Wednesday": as long as was said last
    (day === whole && words.some((other, j) => j > i && other.day && isWithin(other.day, day)))
      ? []
      : UP_TO.test(words[i - 1]?.said ?? '')
        ? [`until ${said}`]
        : [said],
  );
  const hours = words.flatMap(({ hour, said }) => (hour ? [said] : []));
  const dates = words.flatMap(({ said }) => /^\d\d?$/.exec(said) ?? []);
  const [first, last] = said;
  // "Not before noon" gives no whole day away
  if ((sense === 'off' || sense === 'ill') && hours.length && dates.length < 2) return undefined;
  const day =
    sense !== 'off' && sense !== 'ill'
      ? first?.replace('until ', '')
      : // "From Friday by Sunday", "away 20 to 25"
        first && last?.startsWith('until ')
        ? `from ${first} to ${last.slice(6)}`
        : !first && dates.length > 1
          ? `from the ${dates[0]}th to the ${dates[1]}th`
          : first && /\d (to|-) \d/.test(first)
            ? `from ${first}`
            : first;
  const plain = OF_WORK[sense]?.replace('{d}', day ?? 'today').replace(/\{h\}/g, () => hours.shift() ?? '?');
  return plain?.includes('?') ? undefined : plain;
}
