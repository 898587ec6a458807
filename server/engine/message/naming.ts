// The words that name a thing in the plan, the day and time said with it, and where a change takes it.

import { dayText } from '../days.ts';
import { minuteOf } from '../intent/clock.ts';
import { dayAt } from '../intent/dates.ts';
import { factsOf, isDoing, isWord } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { sayings } from '../intent/patterns.ts';
import { phraseIn, phrases } from '../intent/phrases.ts';
import { type Time, timeAt } from '../intent/times.ts';
import type { Token } from '../intent/tokens.ts';
import { at, lengthAt } from '../intent/values.ts';
import { ATTENDED, BIG } from '../intent/vocabulary.en.ts';
import type { Op } from '../types.ts';

export interface Change {
  op?: Op;
  title: string;
  /** It changes something, but the words do not say all of it: a language model may read it. */
  unclear?: 'edit' | 'reference';
}
/** A clause as a change sees it: its words behind "please" and "can you". */
export interface Clause {
  t: Token[];
  said: string[];
  m: Moment;
  text: string;
}
export interface Named {
  name: string;
  day?: number;
  time?: Time;
  all: boolean;
}

const SMALL =
  /^(?:calendar|diary|schedule|about|called|named|the|my|our|an?|all|every|each|tasks?|of|on|at|from|for|that|this|today|both|any|upcoming|whole|entire|with)$/;
const LAST = /^(?:tasks?|on|at|to|from|for|the|until|is|are|back|forward|down|out|off|by|of|and|instead)$/;
export function tidy(t: readonly Token[]): string {
  let [a, b] = [0, t.length];
  while (a < b && (SMALL.test(at(t, a)) || !isWord(t, a))) a++;
  while (b > a && (LAST.test(at(t, b - 1)) || !isWord(t, b - 1))) b--;
  return written(t.slice(a, b)).replace(/'s$/i, '');
}
export const written = (t: readonly Token[]): string =>
  t.map((x, i) => (i && !x.tight ? ' ' : '') + x.raw).join('');

/** "tomorrow's lecture", "all lectures on Friday": a name, and the day and time said with it. */
export function namedIn(c: Clause, from: number, to: number): Named {
  const keep: Token[] = [];
  const thing: Named = { name: '', all: false };
  for (let i = from; i < to; i++) {
    if (/^(?:all|every|everything)$/.test(at(c.t, i))) thing.all = true;
    const on = /^(?:on|from|for|at|in)$/.test(at(c.t, i)) ? i + 1 : i;
    const day =
      at(c.t, i) === 'tonight' ? { from: c.m.today, to: i + 1, until: undefined } : dayAt(c.t, on, c.m);
    const time = timeAt(c.t, on);
    if (day && day.to <= to && day.until === undefined && thing.day === undefined) {
      thing.day = day.from;
      i = day.to - 1;
      while (/^(?:morning|afternoon|evening|night)$/.test(at(c.t, i + 1)) && i + 1 < to) i++;
    } else if (time && time.to <= to && (!time.bare || at(c.t, i) === 'at')) {
      thing.time = time;
      i = time.to - 1;
    } else keep.push(c.t[i]!);
  }
  thing.name = to === from + 1 && PRONOUN.test(at(c.t, from)) ? 'it' : tidy(keep);
  return thing;
}

export const minuteIn = (c: Clause, time: Time, isToday: boolean): number =>
  minuteOf(time, factsOf(c.t, c.m, c.m.now), isToday);

export const PRONOUN = /^(?:it|that|this|them|those|these)$/;
const PLANNED = phrases(
  'call|study block|block|session|study session|revision|workout|laundry|cleaning|shopping|groceries|' +
    'errand|reading|plan|plans|practice|run|walk|task|everything|event|all',
);
/** How surely words name something in a plan: by what it is, or by saying so ("the laundry task"). */
export const isAttended = (said: readonly string[]): boolean => phraseIn(ATTENDED, said) !== null;
export const isBig = (said: readonly string[]): boolean => BIG.some(([table]) => phraseIn(table, said));
export const isPlanned = (said: readonly string[]): boolean => phraseIn(PLANNED, said) !== null;

export const when = (thing: Named): { targetDate?: string } =>
  thing.day === undefined ? {} : { targetDate: dayText(thing.day) };

const GENERAL = /^(?:everything|all|plans|events?)?$/i;
/** One operation for each thing joined by "and" or a comma. */
export function each(c: Clause, from: number, to: number, make: (thing: Named) => Op): Change[] {
  const whole = namedIn(c, from, to);
  const names: Named[] = [];
  for (let i = from, start = from; i <= to; i++) {
    if (i < to && !/^(?:and|,|&|\+)$/.test(at(c.t, i))) continue;
    const one = namedIn(c, start, i);
    if (one.name || one.all) names.push(one);
    start = i + 1;
  }
  return (names.length ? names : [whole]).slice(0, 8).map((one) => {
    const name = GENERAL.test(one.name) ? 'events' : one.name;
    const day = one.day ?? whole.day;
    return { op: make({ ...one, name, ...(day === undefined ? {} : { day }) }), title: name };
  });
}

/** Taking something away needs its name and nothing else: "all meetings after 3" would take too many. */
const VAGUE =
  /\b(?:after|before|for|until|during|except|but|that|which|i|we|you|rest|next|this|last|when|if|and|me)\b/i;
export const isSound = ({ title }: Change): boolean =>
  /^["'].*["']$/.test(title) ||
  (!VAGUE.test(title) &&
    title.split(' ').length < 7 &&
    !(
      title.includes(' ') &&
      isDoing(title.toLowerCase().split(' ')) &&
      !isAttended(title.toLowerCase().split(' '))
    ));

export interface Destination {
  day?: number;
  time?: Time;
}
/** A day, a time or both, in any order: "Thursday at 2". "Next week" leaves the day open. */
export function destinationAt(
  t: readonly Token[],
  from: number,
  m: Moment,
): (Destination & { to: number }) | null {
  const found: Destination & { to: number } = { to: from };
  for (let k = from, turn = 0; turn < 3; turn++) {
    if (/^(?:at|on|,|around|the)$/.test(at(t, k)) && !dayAt(t, k, m)) k++;
    const time = found.time ? null : timeAt(t, k);
    const day = found.day === undefined ? dayAt(t, k, m) : null;
    if (day && (!time || day.to >= time.to)) {
      if (day.until === undefined) found.day = day.from;
      k = day.to;
    } else if (time) [found.time, k] = [time, time.to];
    else break;
    found.to = k;
  }
  if (found.to === from) return null;
  while (/^(?:morning|afternoon|evening|night)$/.test(at(t, found.to))) found.to++;
  return found;
}

/** Ways to say a change; a "{thing}" may hold commas and "and". */
export const { rule, finder } = sayings<Clause>(
  /^$/,
  40,
)({
  when: (t, i, c) => {
    const value = destinationAt(t, i, c.m);
    return value && { value, to: value.to };
  },
  time: (t, i) => {
    const value = timeAt(t, i);
    return value && { value, to: value.to };
  },
  day: (t, i, c) => {
    const day = t[i]?.w === 'tonight' ? { from: c.m.today, to: i + 1, until: undefined } : dayAt(t, i, c.m);
    return day && { value: day.until ?? day.from, to: day.to };
  },
  date: (t, i, c) => {
    const day = dayAt(t, i, c.m);
    return day && day.until === undefined ? { value: day.from, to: day.to } : null;
  },
  length: (t, i) => {
    const said = lengthAt(t, i);
    return said && { value: said.minutes, to: said.to };
  },
  /** "I can only", "I'm going to have to" */
  'i can': (t, i) => {
    let to = i;
    while (I_CAN.test(at(t, to))) to++;
    return to > i ? { value: null, to } : null;
  },
  /** Whatever stands behind a sign is a reason. */
  rest: (t, i) => (isWord(t, i) ? null : { value: null, to: t.length }),
  last: (t, i) => (!t.slice(i).some((_, k) => isWord(t, i + k)) ? { value: null, to: t.length } : null),
});
const I_CAN =
  /^(?:i|i'm|im|i'll|am|can|can't|cannot|don't|won't|could|will|only|have|to|need|must|got|gotta|want|wanna|just|going|be|my)$/;
