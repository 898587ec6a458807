// What was said in a clause besides the thing itself. Small finders go over the words one after the other; each
// looks for one sort of fact, writes it down and takes its words out. What is left is the title.

import type { Cue, Period, Recurrence } from '../types.ts';
import { type Calendar, type DayFound, dayAt } from './dates.ts';
import { leadAt } from './leads.ts';
import { type Slot, sayings } from './patterns.ts';
import { headIn, type Phrases, phraseAt, singular, verbAt, words } from './phrases.ts';
import { timeAt } from './times.ts';
import { TAKEN, type Token } from './tokens.ts';
import { lengthAt, numberAt, ordinalAt, spanAt } from './values.ts';
import { ALSO_NOUNS, ATTENDED, DOING, NOT_THERE } from './vocabulary.en.ts';
import { DAYS, MONTHS } from './words.en.ts';

export interface Clue {
  min: number;
  sure: boolean;
  exact: boolean;
}
export interface Facts extends Calendar {
  said: string[]; // the whole clause, slips mended
  head: number; // where the thing itself begins
  now: number | null; // the minute of the day
  attended: boolean; // something one attends is named
  acts: boolean; // it begins with a verb of doing
  // when
  day?: DayFound;
  week?: DayFound; // it began with "next week": the days it names lie there
  moreDays: DayFound[]; // "Monday and Wednesday", without a rhythm
  moreTimes: Clue[]; // "at 8 and 20"
  dayWord?: string; // a short name that may be a word: "for sun"
  starts?: number;
  due?: { day: number; from?: number; said?: number };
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
  per?: { period: Period; every: number; at?: number }; // at: where it was said
  times?: number;
  run?: number;
  copies?: number;
  length?: number;
  each?: boolean;
  counted?: { n: number; unit: string; at: number };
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

export type Finder = (t: Token[], i: number, f: Facts) => number;

/** Takes words out of the title and out of the sight of later finders. */
export function take(t: Token[], from: number, to: number): number {
  for (let i = Math.max(0, from); i < to && i < t.length; i++) {
    t[i]!.taken = true;
    t[i]!.w = TAKEN;
    t[i]!.kind = 'sign';
  }
  return to;
}

/** Leaves words in the title, out of the sight of later finders. */
export function keep(t: Token[], from: number, to: number): number {
  for (let i = Math.max(0, from); i < to && i < t.length; i++) {
    t[i]!.w = '\u0001';
    t[i]!.kind = 'word';
  }
  return to;
}

/** Runs the finders in order. Each says where what it took ends; 0 when it found nothing. */
export function find(t: Token[], f: Facts, finders: readonly Finder[]): void {
  for (const finder of finders) {
    for (let i = 0; i < t.length; i++) {
      if (t[i]!.w < '\u0002') continue;
      const to = finder(t, i, f);
      if (to > i) i = to - 1;
    }
  }
}

const FOLLOWS = words(
  "on|at|by|for|with|in|from|to|until|and|then|or|but|i|i'm|im|we|please|thanks|because|so|if|when|" +
    "not|around|about|after|before|due|is|its|it's|also|plus|maybe|as|via|over|during|every|this|next|" +
    'the|need|where|near|he|she|they|can|should|must|will|w|no|too|which|that|re|regarding|incl|' +
    'including|without|free|today|tomorrow|tonight|morning|afternoon|evening|eve|night|early|late|later|am|' +
    'pm|now|noon|midday|midnight|latest|eod|onwards|except|slot|each|daily|weekly|online|sharp|tbc|last|' +
    "dont|don't|it's|they|they're|she's|shes|he's|hes|off",
);
export const isWord = (t: readonly Token[], i: number): boolean => {
  const kind = t[i]?.kind;
  return (kind === 'word' || kind === 'number') && t[i]!.w !== TAKEN;
};

/** Whether a finished time can stand before this place: an end, a sign, a joining word, a new verb. */
export function closes(t: readonly Token[], i: number): boolean {
  const token = t[i];
  if (!token || !isWord(t, i)) return true;
  if (token.w === '\u0001') return false;
  if (token.kind === 'time' || timeAt(t, i)?.bare === false) return true;
  if (token.kind === 'number')
    return (
      /^(?:[ap]m|-|:|€|£|\$|euros?|pounds?|quid|h|hours?|minutes?)$/.test(t[i + 1]?.w ?? '') ||
      !isWord(t, i + 1)
    );
  if (FOLLOWS.has(token.w) || DAYS.has(token.w) || MONTHS.has(token.w)) return true;
  const ahead = t.slice(i, i + 4).map((x) => x.w);
  if (leadAt(ahead, 0) > 1) return true;
  return verbAt(DOING, ahead, 0) > 0 && phraseAt(ALSO_NOUNS, ahead, 0) === 0;
}

const ARTICLE = /^(?:a|an|the|my|our)$/;
/** The first word of the thing itself, behind "please", "I need to", signs and what is taken. */
export function headOf(t: readonly Token[]): number {
  let i = 0;
  const said = t.map((x) => x.w);
  for (;;) {
    const length = leadAt(said, i) || (ARTICLE.test(said[i] ?? '') ? 1 : 0);
    if (length) i += length;
    else if (i < t.length && !isWord(t, i)) i++;
    else return i;
  }
}

/** Whether nothing before a place names the thing. */
export function heads(t: readonly Token[], i: number, f: Facts): boolean {
  for (let k = f.head; k < i; k++)
    if (k > f.head + 15 || (isWord(t, k) && !ARTICLE.test(t[k]!.w))) return false;
  return true;
}

/** Whether words begin with a verb of doing rather than with the name of a thing ("train to Leeds"). */
export function isDoing(said: readonly string[], from = 0): boolean {
  const verb = verbAt(DOING, said, from);
  if (!verb) return false;
  const thing = Math.max(phraseAt(ATTENDED, said, from), phraseAt(ALSO_NOUNS, said, from));
  const next = said[from + verb];
  if (thing > verb) return false;
  if (!thing) return true;
  if (next === undefined) return phraseAt(ATTENDED, said, from) === 0;
  return (
    !/^(?:with|to|at|on|for|in|from|and|is|was|\u0000|[^\p{L}\d].*)$/u.test(next) ||
    phraseAt(ATTENDED, said, from) === 0
  );
}

export function factsOf(t: readonly Token[], calendar: Calendar, now: number | null): Facts {
  const said = t.filter((x) => x.w !== '-').map((x) => x.w);
  const head = headOf(t);
  const lead = t.slice(head).map((x) => x.w);
  return {
    ...calendar,
    now,
    said,
    head,
    moreDays: [],
    moreTimes: [],
    attended: headIn(ATTENDED, NOT_THERE, said, true) !== null,
    acts: isDoing(lead),
  };
}

/** The same as `phraseAt`, on tokens: most places are passed over at their first word. */
export function phraseOn(table: Phrases, t: readonly Token[], i: number): number {
  const first = t[i]?.w ?? '';
  if (first < '\u0002' || !(table.has(first) || (first.endsWith('s') && table.has(singular(first)))))
    return 0;
  return phraseAt(table, tail(t, i), 0);
}

export const tail = (t: readonly Token[], i: number, length = 7): string[] => {
  const list: string[] = [];
  for (let k = i; k < t.length && k < i + length; k++) list.push(t[k]!.w);
  return list;
};

// ---- facts as they are said

const found = <V extends { to: number }>(value: V | null): { value: V; to: number } | null =>
  value && { value, to: value.to };
/** "Monday", "Mondays", "Monday, Wednesday and Friday", "Mon to Fri"; `many`: it is said of every week. */
export interface Weekdays {
  days: number[];
  many: boolean;
}
const weekdays: Slot<Weekdays, Facts> = (t, i) => {
  const name = (k: number): number | undefined =>
    DAYS.get(t[k]?.w ?? '') ?? DAYS.get(manyDays(t[k]?.w ?? ''));
  const days = new Set<number>();
  let many = false;
  let to = i;
  for (let k = i, last = -1; name(k) !== undefined; ) {
    const day = name(k)!;
    for (let d = last; last >= 0 && d !== day; d = (d + 1) % 7) days.add(d);
    days.add(day);
    many ||= !DAYS.has(t[k]!.w);
    to = ++k;
    last = /^(?:-|to|through)$/.test(t[k]?.w ?? '') ? day : -1;
    while (/^(?:,|and|&|\+|\/|plus|-|to|through|on|every)$/.test(t[k]?.w ?? '')) k++;
  }
  return to > i ? { value: { days: [...days].sort((a, b) => a - b), many }, to } : null;
};
const manyDays = (word: string): string => (/^\p{L}{3,}days$/u.test(word) ? word.slice(0, -1) : '');

const PERIODS = new Map<string, Period>([
  ['day', 'day'],
  ['night', 'day'],
  ['weekday', 'day'],
  ['workday', 'day'],
  ['week', 'week'],
  ['wk', 'week'],
  ['month', 'month'],
  ['year', 'year'],
]);
export interface Rate {
  period: Period;
  every: number;
}
const rates = sayings<null>()({
  period: (t, i) => {
    const value = PERIODS.get(t[i]?.w ?? '');
    return value ? { value, to: i + 1 } : null;
  },
});
export const rateAt = rates.finder<Rate>([
  rates.rule('a|an|per|every|each|/|(in a) single? {period}', (_, period) => ({ period, every: 1 })),
  rates.rule('every other {period}', (_, period) => ({ period, every: 2 })),
  rates.rule('pw|weekly', () => ({ period: 'week', every: 1 })),
  rates.rule('pd|daily|weeknights|weekdays', () => ({ period: 'day', every: 1 })),
  rates.rule('monthly', () => ({ period: 'month', every: 1 })),
  rates.rule('<times|x {period}', (_, period) => ({ period, every: 1 })),
]);

const ending = sayings<null>()({});
/** "due", "by", "before", "deadline is": how the last day is led to. */
const byAt = ending.finder<{ how: string }>([
  ending.rule('(they are)|theyre|it|which|is|are? is|are? due back? on|by|at|for|this?', () => ({
    how: 'due',
  })),
  ending.rule('by|(no later than)|(not later than)', () => ({ how: 'by' })),
  ending.rule('before', () => ({ how: 'before' })),
  ending.rule('before >(the end)|end|(the last day)', () => ({ how: 'due' })),
  ending.rule('latest by?', () => ({ how: 'due' })),
  ending.rule('deadline|(due date)|cutoff|(cut off)|(last day) is|of? on?', () => ({ how: 'due' })),
  ending.rule('needed|(valid until) by|for?', () => ({ how: 'due' })),
  ending.rule('to? be? hand|handed in on|by?', () => ({ how: 'due' })),
  ending.rule('has|have|needs|need|must to? be done|in|finished by', () => ({ how: 'due' })),
  ending.rule('it? expires|expiring|ends|closes|(runs out) on?', () => ({ how: 'due' })),
]);

const SIZES =
  /^(?:%|£|€|\$|°|percent|quid|pounds?|euros?|dollars?|bucks|degrees|kg|grams?|people|persons?|ppl|kids|guests|nights?)$/;
const RUN_UP =
  /^(?:for|about|around|roughly|approx|approximately|~|takes?|taking|should|will|would|might|could|be|it|it'll|it's|its|needs?|least|max|maximum|only|just|lasting|lasts|like|circa|ca|an?|say|even|probably|prob|total|estimated?|est|\u0000)$/;
const HOURLY = /^(?:[ap]m|:|h|hrs?|hours?|min|mins|minutes?|days?|weeks?|times|x)$/;
const clue = ({ min, sure, exact }: Clue): Clue => ({ min, sure, exact });
const facts = sayings<Facts>()({
  by: (t, i, f) => {
    const said = byAt(t, i, null);
    // "5 days before Christmas" is a day of its own, "hand in the essay" a task.
    const counted = said?.how === 'before' && [1, 2, 3, 4].some((back) => spanAt(t, i - back)?.to === i);
    if (!said || counted || (/^hand/.test(t[i]!.w) && heads(t, i, f))) return null;
    const vague = /^(?:[:,(]|about|around|like)$/.test(t[said.to]?.w ?? '');
    return { value: said.how, to: vague ? said.to + 1 : said.to };
  },
  day: (t, i, f) => found(dayAt(t, i, f)),
  /** A day that is plainly one. */
  date: (t, i, f) => {
    const day = dayAt(t, i, f);
    const open =
      day && !closes(t, day.to) && (day.form === 'short' || (day.form === 'name' && !isWord(t, day.to)));
    return open || /'s$/i.test(t[(day?.to ?? 0) - 1]?.raw ?? '') ? null : found(day);
  },
  whose: (t, i, f) => {
    const day = dayAt(t, i, f);
    return day && day.until === undefined && /'s$/i.test(t[day.to - 1]!.raw) ? found(day) : null;
  },
  /** A clock time that is plainly one. */
  clock: (t, i) => {
    const time = timeAt(t, i);
    return time && (!time.bare || closes(t, time.to)) ? { value: clue(time), to: time.to } : null;
  },
  attended: (t, i) => {
    const length = phraseOn(ATTENDED, t, i);
    return length ? { value: null, to: i + length } : null;
  },
  time: (t, i) => found(timeAt(t, i)),
  length: (t, i) => found(lengthAt(t, i)),
  n: (t, i) => found(numberAt(t, i)),
  ordinal: (t, i) => found(ordinalAt(t, i)),
  span: (t, i) => found(spanAt(t, i)),
  weekdays,
  rate: (t, i) => found(rateAt(t, i, null)),
  /** What was said stands aside: it closes, or what follows begins the thing. */
  aside: (t, i) => (closes(t, i) || isDoing(tail(t, i)) ? { value: null, to: i } : null),
  /** The thing itself was not named yet. */
  start: (t, i, f) => (isWord(t, i + 1) && heads(t, i, f) ? { value: null, to: i } : null),
  /** Everything up to the next sign. */
  rest: (t, i) => {
    let to = i;
    while (to < t.length && !/^[,.;:!?\n(]$/.test(t[to]!.w)) to++;
    return { value: null, to };
  },
  /** "it should take about": what leads to a length. */
  'run-up': (t, i) => {
    let to = i;
    while (RUN_UP.test(t[to]?.w ?? '') || (t[to]?.w === 'at' && t[to + 1]?.w === 'least')) to++;
    return to > i ? { value: null, to } : null;
  },
  head: (t, i, f) => (heads(t, i, f) ? { value: null, to: i } : null),
  word: (t, i) => (isWord(t, i) ? { value: null, to: i + 1 } : null),
  all: (t) => ({ value: null, to: t.length }),
  /** Something was said already. */
  more: (t, i, f) => (!heads(t, i, f) ? { value: null, to: i } : null),
  figure: (t, i) => (t[i]?.kind === 'number' ? { value: t[i]!.n, to: i + 1 } : null),
  size: (t, i) => (SIZES.test(t[i]?.w ?? '') ? { value: null, to: i + 1 } : null),
  /** "3", "3, 4 and 5", "4-6"; whether it is more than one. */
  numbers: (t, i) => {
    const number = (k: number): boolean => t[k]?.kind === 'number' && !HOURLY.test(t[k + 1]?.w ?? '');
    let to = number(i) ? i + 1 : i;
    while (to > i && /^(?:,|and|to|-|&|or|\+)$/.test(t[to]?.w ?? '') && number(to + 1)) to += 2;
    return to > i && !MONTHS.has(t[to]?.w ?? '') ? { value: to > i + 1, to } : null;
  },
  'named day': (t, i) => {
    const word = t[i]?.w ?? '';
    const named = DAYS.has(word) || MONTHS.has(word) || /^(?:today|tomorrow|tonight)$/.test(word);
    return named ? { value: null, to: i + 1 } : null;
  },
  /** Nothing is said any more. */
  last: (t, i) => (t.slice(i).some((_, k) => isWord(t, i + k)) ? null : { value: null, to: i }),
  /** A finished time can stand before this place. */
  end: (t, i) => (closes(t, i) ? { value: null, to: i } : null),
});
export const fact = facts.rule;
type Rules = Parameters<typeof facts.finder<Partial<Facts>>>[0];
function saying(rules: Rules, use: (t: Token[], from: number, to: number) => number): Finder {
  const find = facts.finder<Partial<Facts>>(rules);
  return (t, i, f) => {
    const said = find(t, i, f);
    if (!said) return 0;
    const { to, left, ...more } = said;
    Object.assign(f, more);
    for (let k = i; k < to; k++) if (!left.some((words) => words.from <= k && k < words.to)) use(t, k, k + 1);
    return to;
  };
}
/** A finder that writes down what the rules say and takes the words out, but for a "{thing}". */
export const noting = (rules: Rules): Finder => saying(rules, take);
/** A finder that leaves the words to the title, out of the sight of all that follow. */
export const keeping = (rules: Rules): Finder => saying(rules, keep);
