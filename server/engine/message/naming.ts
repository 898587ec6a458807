// The words that name a thing in the plan, the day and time said with it, and where a change takes it.

import { dayText } from '../days.ts';
import { minuteOf } from '../intent/clock.ts';
import { type DayFound, dayAt } from '../intent/dates.ts';
import { factsOf, isDoing, isWord } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { phraseIn, words } from '../intent/phrases.ts';
import { type Time, timeAt } from '../intent/times.ts';
import { type Token, tokens } from '../intent/tokens.ts';
import { at } from '../intent/values.ts';
import { ATTENDED } from '../intent/vocabulary.en.ts';
import type { Op } from '../types.ts';

export interface Change {
  op?: Op;
  title: string;
  /** It changes something, but the words do not say all of it: a language model may read it. */
  unclear?: 'edit' | 'reference';
}

export const PRONOUN = /^(?:it|that|this|them|those|these)$/;

/** A clause as a change sees it: its words behind "please" and "can you". */
export interface Clause {
  t: Token[];
  said: string[];
  m: Moment;
  text: string;
}

export type Reader = (c: Clause) => Change[] | null;
export const minute = (c: Clause, time: Time, isToday: boolean): number =>
  minuteOf(time, factsOf(c.t, c.m, c.m.now), isToday);

const NOT_NAME = words(
  'calendar|diary|schedule|about|called|named|the|my|our|a|an|all|every|each|task|of|on|at|from|for|' +
    'that|this|today|both|any|upcoming|whole|entire|with',
);
export const tidy = (t: readonly Token[], from: number, to: number): string => {
  let [a, b] = [from, to];
  while (a < b && (NOT_NAME.has(at(t, a)) || !isWord(t, a))) a++;
  while (
    b > a &&
    (/^(?:task|tasks|on|at|to|from|for|the|until|is|back|forward|down|out|off|by|of|and)$/.test(
      at(t, b - 1),
    ) ||
      !isWord(t, b - 1))
  )
    b--;
  let text = '';
  for (let i = a; i < b; i++) text += (i > a && !t[i]!.tight ? ' ' : '') + t[i]!.raw;
  return text.replace(/'s$/i, '');
};

export interface Named {
  name: string;
  day?: number;
  time?: Time;
  all: boolean;
}
/** The words that name a thing, and the day and time said with it: "tomorrow's lecture", "all lectures on Friday". */
export function namedIn(c: Clause, from: number, to: number): Named {
  const keep: Token[] = [];
  let day: number | undefined;
  let time: Time | undefined;
  let all = false;
  for (let i = from; i < to; i++) {
    if (/^(?:all|every|everything)$/.test(at(c.t, i))) all = true;
    const on = /^(?:on|from|for|at|in)$/.test(at(c.t, i)) ? i + 1 : i;
    const found = at(c.t, i) === 'tonight' ? { from: c.m.today, to: i + 1 } : dayAt(c.t, on, c.m);
    if (found && found.to <= to && (found as DayFound).until === undefined && day === undefined) {
      day = found.from;
      i = found.to - 1;
      while (/^(?:morning|afternoon|evening|night)$/.test(at(c.t, i + 1)) && i + 1 < to) i++;
      continue;
    }
    const clock = timeAt(c.t, on);
    if (clock && clock.to <= to && (!clock.bare || at(c.t, i) === 'at')) {
      time = clock;
      i = clock.to - 1;
      continue;
    }
    keep.push(c.t[i]!);
  }
  return {
    name: tidy(keep, 0, keep.length),
    all,
    ...(day !== undefined ? { day } : {}),
    ...(time ? { time } : {}),
  };
}

const GENERAL = /^(?:everything|all|plans|events?)?$/i;
/** One operation for each thing joined by "and" or a comma. */
export function each(c: Clause, from: number, to: number, make: (thing: Named) => Op): Change[] {
  const whole = namedIn(c, from, to);
  const names: Named[] = [];
  let start = from;
  for (let i = from; i <= to; i++) {
    if (i < to && !/^(?:and|,|&|\+)$/.test(at(c.t, i))) continue;
    const one = namedIn(c, start, i);
    if (one.name || (one.all && GENERAL.test(one.name))) names.push(one);
    start = i + 1;
  }
  return (names.length ? names : [whole]).slice(0, 8).map((one) => {
    const thing: Named = {
      ...one,
      ...(whole.day !== undefined && one.day === undefined ? { day: whole.day } : {}),
    };
    if (GENERAL.test(thing.name)) thing.name = 'events';
    return { op: make(thing), title: thing.name };
  });
}

/** Taking something away needs its name and nothing else: "all meetings after 3" would take too many. */
const VAGUE =
  /\b(?:after|before|for|until|during|except|but|that|which|i|we|you|rest|next|this|last|when|if|and|with me|me)\b/i;
export const sound = (found: readonly Change[]): Change[] =>
  found.every(
    (x) =>
      /^["'].*["']$/.test(x.title) ||
      (!VAGUE.test(x.title) && x.title.split(' ').length < 7 && !plainVerb(x.title)),
  )
    ? [...found]
    : [{ title: found[0]?.title ?? '', unclear: 'edit' }];
const plainVerb = (name: string): boolean => {
  const said = tokens(name).map((x) => x.w);
  return said.length > 1 && isDoing(said) && phraseIn(ATTENDED, said) === null;
};

export const when = (thing: Named): { targetDate?: string } =>
  thing.day !== undefined ? { targetDate: dayText(thing.day) } : {};

export interface Destination {
  at: number;
  day?: number;
  time?: Time;
}
/** The last "to", "for" or "until" with a day or a time behind it, up to the clause's end. */
export function destination(c: Clause, from: number): Destination | null {
  for (let i = from; i < c.t.length; i++) {
    if (!/^(?:to|for|until|till|onto|on)$/.test(at(c.t, i))) continue;
    let k = i + 1;
    let open = false;
    let day: number | undefined;
    let time: Time | undefined;
    for (let turn = 0; turn < 3 && k < c.t.length; turn++) {
      if (/^(?:at|on|,|around|the)$/.test(at(c.t, k)) && !dayAt(c.t, k, c.m)) k++;
      const clock = time ? null : timeAt(c.t, k);
      const date = day === undefined ? dayAt(c.t, k, c.m) : null;
      if (date && (!clock || date.to >= clock.to)) {
        day = date.from;
        // "to next week" leaves the day open.
        open = date.until !== undefined;
        k = date.to;
      } else if (clock) {
        time = clock;
        k = clock.to;
      } else break;
    }
    if (k < c.t.length && /^(?:morning|afternoon|evening|night|instead|please|now)$/.test(at(c.t, k))) k++;
    if ((day !== undefined || time) && (k >= c.t.length || !isWord(c.t, k)))
      return { at: i, ...(day !== undefined && !open ? { day } : {}), ...(time ? { time } : {}) };
  }
  return null;
}
