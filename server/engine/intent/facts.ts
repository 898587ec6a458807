// What a clause says besides the thing itself. Rules go over the words in order: each looks for one sort of fact,
// writes it down and takes its words out. What is left is the title.

import type { Cue, Period, Recurrence } from '../types.ts';
import { max, min } from '../values.ts';
import { type Line, Place, pattern } from './line.ts';
import { headIn, is, phraseAt, piece, verbAt } from './phrases.ts';
import type { Token } from './tokens.ts';
import type { Calendar, Day, Time } from './values.ts';
import { ALSO_NOUNS, ATTENDED, CHORES, DOING, NOT_THERE } from './vocabulary.en.ts';

export type Clue = Pick<Time, 'min' | 'sure' | 'exact'>;
export interface Facts extends Calendar {
  said: string[]; // the whole clause, slips mended
  now: number | null; // the minute of the day
  attended: boolean; // something one attends is named
  acts: boolean; // it begins with a verb of doing
  // when
  day?: Day;
  week?: Day; // it said "next week" first: the days it names lie there
  moreDays: Day[]; // "Monday and Wednesday", without a rhythm
  moreTimes: Clue[]; // "at 8 and 20"
  dayWord?: string; // a short name that may be a word: "for sun"
  starts?: number;
  due?: { day: number; said?: number | undefined };
  cutoff?: { day: number | null; clue: Clue };
  until?: number;
  at?: Clue;
  end?: Clue;
  ahead?: number; // "in 20 minutes"
  part?: Cue;
  window?: { from?: Clue; to?: Clue }; // "after 3", "between 2 and 4"
  partDay?: 'today' | 'next';
  // how often, how much
  rhythm?: Recurrence;
  per?: { period: Period; every: number; at: number }; // at: where it was said
  times?: number;
  apart?: number; // minutes from one of them to the next: "every 6 hours"
  run?: number;
  copies?: number;
  length?: number;
  each?: boolean;
  counted?: { n: number; unit: string };
  ceiling?: { most: number; unit: string };
  // and the rest
  weight?: 1 | 3;
  someday?: boolean;
  protect?: boolean;
  journey?: number;
  link?: string;
  meeting?: string;
  waits?: string;
  condition?: string;
  afterFixed?: string;
}

/** Whether the words from `p.start` to `p.i` say something: they are taken out, or "keep" their place in the title. */
export type Read = (p: Place, f: Facts) => unknown;
/** `needs`: words without which nothing of the sort can be there. */
export type Rule = [opens: string, read: Read, needs?: RegExp];

export const run = (rules: readonly Rule[], line: Line, f: Facts): void => {
  for (const [opens, read, needs] of rules) {
    if (needs && !needs.test(line.s)) continue;
    for (let p = line.find(opens); p && p.start < line.t.length; ) {
      const from = p.start;
      const found = read(p, f);
      if (found) line.hide(p.start, p.i, found !== 'keep');
      p = line.find(opens, min(max(from + 1, found ? p.i : 0), line.t.length));
    }
  }
};

// What may stand behind a finished time: an end, a sign, a small word. A new verb or a day does as well.
const SMALL =
  "($|[^\\w\\s'~].*|_+|am|pm|\\d{1,2}:\\d\\d|{day}|{month}|{part}|{held}|noon|midday|midnight|eod|because|even|around|due|it'?s|maybe|every|next|near|free|lunchtime|eve|early|late|later|slot|latest|online|sharp|tbc|though?|tho|off|instead)";
export const closes = (p: Place): boolean => {
  if (p.i >= p.line.t.length || p.sees(SMALL)) return true;
  if (p.sees('\\d[\\d.]*'))
    return p.sees('\\d[\\d.]* (am|pm|{month}|-|:|€|£|\\$|euros?|pounds?|h|hours?|minutes?|$|[,.;!?)])');
  const ahead = wordsFrom(p.line.t, p.i, 4);
  return verbAt(DOING, ahead, 0) > 0 && phraseAt(ALSO_NOUNS, ahead, 0) === 0;
};
export const wordsFrom = (t: readonly Token[], i: number, n = 7): string[] =>
  t.slice(i, i + n).map((x) => x.w);
export const thingAt = (p: Place): number => phraseAt(ATTENDED, wordsFrom(p.line.t, p.i), 0);
export const actsAt = (p: Place): boolean => isDoing(wordsFrom(p.line.t, p.i));
export const mentions = (f: Facts, ways: string): boolean => f.said.some((w) => is(w, ways));
/** Nothing but small words and what was taken stands before it. */
export const first = (p: Place, i = p.start): boolean =>
  !/[\p{L}\p{N}~]/u.test(p.line.s.slice(0, p.line.at[i]).replace(pattern('{lead}|{some}', 'g'), ''));

/** Verbs that name the sort of a thing as often: "sign language class", "paint party". */
export const SORTS =
  /^(bake|hand|open|paint|pitch|plant|play|practice|present|return|run|show|sign|study|swim|talk|test|walk|water|work)$/;

/** Behind these, a verb begins nothing new. */
piece(
  'held',
  "{to}|{i}|{some}|{it}|or|not|how|they|he|she|who|which|(do|does|did)n'?t|can'?t|won't|help|make|ask|tell|see|watch|go|come|get|is|any|new|when|if|via|re|too|than|thinks?|says?|said",
);
const NO_VERB = `(?!let )${SMALL}|all|both|half|what|such|was|\\w+ly|{ord}|{n}`;
const OBJECT = 'the|an?|my|our|his|her|their|it|them|him|everything';
/** "oil the gate", "top it up": of all words, only a verb stands right before an article or such a pronoun. */
const unknownVerb = (said: readonly string[], from: number): boolean => {
  // "price up the stall", "jet wash the drive"
  const far = is(said[from + 1], 'up|out|down|away') ? 1 : verbAt(DOING, said, from + 1);
  const [word = ''] = said.slice(from);
  const [object = '', next = ''] = said.slice(from + far + 1);
  const ends = is(said[from + 1], 'up|out|away') && !object && !/s$/.test(said[from]!); // "cash up", but "stitches out"
  if (!(is(object, OBJECT) || ends) || !is(word, '(?!lost|broke)[a-z]{3,}')) return false;
  if (is(next, 'day|night|week|morning|evening|next|same|bit|\\d.*')) return false;
  const small = pattern(NO_VERB);
  small.lastIndex = 0;
  return !small.test(`${word} `) && !phraseAt(ATTENDED, said, from);
};

/** Whether words begin with a verb of doing rather than with the name of a thing ("train to Leeds"). */
export const isDoing = (said: readonly string[], from = 0): boolean => {
  const verb = verbAt(DOING, said, from);
  if (!verb) return is(said[from], "don'?t|never") ? isDoing(said, from + 1) : unknownVerb(said, from);
  if (is(said[from + verb], 'is|are|was|were|has|needs|got|had|went|broke|sent|done')) return false; // "phone is dead"
  const attended = phraseAt(ATTENDED, said, from);
  const next = said[from + verb];
  const thing = max(attended, phraseAt(ALSO_NOUNS, said, from), phraseAt(CHORES, said, from));
  if (thing > verb) return false;
  // "work party", "roast dinner", "return flight"
  if (SORTS.test(said[from]!) && phraseAt(ATTENDED, said, from + 1)) return false;
  if (!attended) return true;
  return next !== undefined && !/^(with|to|at|on|for|in|from|home|and|\w+day|[^\p{L}\d].*)$/u.test(next);
};

/** What is named is attended or used at its own hour: "take the 8:15 bus", but not "fix the 7 o'clock alarm". */
export const joins = (f: Facts): boolean =>
  !f.acts || is(f.said[0]!, 'take|catch|get|watch|see|join|attend|make|be|go|head|have|do');

/** The first word of the thing itself, behind "please", "I need to", signs and articles. */
export const headOf = (line: Line): number => {
  const p = new Place(line);
  while (p.eat('{lead}|{some}|[^\\w\\s"\'].*?'));
  return p.i;
};

export const factsOf = (line: Line, calendar: Calendar, now: number | null): Facts => {
  const { t } = line;
  const said = t.filter((x) => x.w !== '-').map((x) => x.w);
  const { today, monthFirst, given = false, isNight = false } = calendar;
  return {
    today,
    monthFirst,
    given,
    isNight,
    now,
    said,
    moreDays: [],
    moreTimes: [],
    attended: !!headIn(ATTENDED, NOT_THERE, said, true),
    acts: isDoing(wordsFrom(t, headOf(line))),
  };
};

/** Whether a clause has a day of its own. */
export const isDated = (f: Facts): boolean =>
  !!(f.day || f.due || f.rhythm || f.per || f.partDay || (f.cutoff && f.cutoff.day !== null));
/** Whether it says when. */
export const says = (f: Facts): boolean =>
  isDated(f) || !!(f.ahead || f.cutoff || f.at || f.part || f.afterFixed);
