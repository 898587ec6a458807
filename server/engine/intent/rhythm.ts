// How often: "every other Tuesday", "three times a week", "2 hours a day", "daily", "Mondays", "for 30 days", and
// how much at most.

import type { Period, Recurrence } from '../types.ts';
import { closes, type Facts, type Finder, isWord, tail, take } from './facts.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt, numberAt, ordinalAt, skip, spanAt } from './values.ts';
import { DAYS } from './words.en.ts';

const PERIODS: Record<string, Period> = {
  day: 'day',
  night: 'day',
  week: 'week',
  wk: 'week',
  month: 'month',
  year: 'year',
};
const PARTS = /^(?:morning|afternoon|evening|night|lunchtime)s?$/;
const plural = (word: string): number | undefined =>
  word.endsWith('s') && word.length > 4 && word !== 'tues' && word !== 'thurs'
    ? DAYS.get(word.slice(0, -1))
    : undefined;
export const dayName = (t: readonly Token[], i: number): number | undefined =>
  DAYS.get(at(t, i)) ?? plural(at(t, i));

/** "Monday, Wednesday and Friday": the names and where they end. */
export function namesAt(t: readonly Token[], i: number): { days: number[]; to: number } | null {
  const days: number[] = [];
  let to = i;
  for (let k = i; ; ) {
    const day = dayName(t, k);
    if (day === undefined) break;
    if (!days.includes(day)) days.push(day);
    to = ++k;
    if (at(t, k) === '-' || at(t, k) === 'to' || at(t, k) === 'through') {
      const last = dayName(t, k + 1);
      if (last !== undefined && days.length === 1) {
        for (let d = (day + 1) % 7; d !== last && days.length < 7; d = (d + 1) % 7) days.push(d);
        if (last !== day) days.push(last);
        to = k + 2;
        break;
      }
    }
    while (/^(?:,|and|&|\+|\/|plus)$/.test(at(t, k))) k++;
    if (/^(?:on|every)$/.test(at(t, k)) && dayName(t, k + 1) !== undefined) k++;
  }
  return days.length ? { days: days.sort((a, b) => a - b), to } : null;
}

const weekly = (days: number[], interval?: number): Recurrence =>
  days.length === 5 && !days.includes(0) && !days.includes(6)
    ? { freq: 'weekdays' }
    : days.length === 7
      ? { freq: 'daily' }
      : { freq: 'weekly', ...(interval && interval > 1 ? { interval } : {}), days };

const note = (f: Facts, rhythm: Recurrence): void => {
  f.rhythm = { ...f.rhythm, ...rhythm };
};
/** A part of the day behind it stays for its own finder. */
const end = (t: Token[], i: number, to: number): number => take(t, i, to);

const every: Finder = (t, i, f) => {
  const word = at(t, i);
  if (word !== 'every' && word !== 'each') return 0;
  let from = i > 0 && at(t, i - 1) === 'on' ? i - 1 : i;
  let k = i + 1;
  while (/^(?:single|damn|bloody)$/.test(at(t, k))) k++;
  if (at(t, k) === 'of' || at(t, k) === 'one') return 0;
  let interval = 1;
  if (at(t, k) === 'other' || at(t, k) === 'second') {
    const named = dayName(t, k + 1) !== undefined;
    if (at(t, k) === 'second' && named && /^(?:of|in)$/.test(at(t, k + 2))) interval = 1;
    else {
      interval = 2;
      k++;
    }
  }
  const nth = interval === 1 ? nthAt(t, k) : null;
  if (nth) {
    note(f, { freq: 'monthly', days: [nth.day], nth: nth.nth });
    return end(t, from, nth.to);
  }
  const names = namesAt(t, k);
  if (names) {
    note(f, weekly(names.days, interval));
    return end(t, from, names.to);
  }
  const ordinal = interval === 1 ? ordinalAt(t, k) : null;
  if (ordinal && closes(t, ordinal.to) && ordinal.n <= 31) {
    const to = monthBehind(t, ordinal.to) ?? ordinal.to;
    note(f, { freq: 'monthly', monthDay: ordinal.n });
    return end(t, from, to);
  }
  const amount = interval === 1 ? (ordinal ?? numberAt(t, k)) : null;
  if (amount && amount.n >= 1 && amount.n <= 60) {
    interval = amount.n;
    k = amount.to;
  }
  const unit = at(t, k).replace(/s$/, '');
  const to = k + 1;
  if (from > 0 && /^(?:on|in)$/.test(at(t, from - 1))) from--;
  if (unit === 'day' || unit === 'night' || (PARTS.test(unit) && interval <= 1)) {
    note(f, interval > 1 ? { freq: 'interval', interval } : { freq: 'daily' });
    return end(t, from, PARTS.test(unit) ? k : to);
  }
  if (unit === 'weekday' || unit === 'workday' || unit === 'weeknight') note(f, { freq: 'weekdays' });
  else if (unit === 'work' && at(t, k + 1) === 'day') {
    note(f, { freq: 'weekdays' });
    return end(t, from, k + 2);
  } else if (unit === 'weekend') note(f, { freq: 'weekly', days: [0, 6] });
  else if (unit === 'week' || unit === 'fortnight') {
    const weeks = unit === 'week' ? interval : 2;
    note(f, weeks > 1 ? { freq: 'weekly', interval: weeks } : { freq: 'weekly' });
  } else if (unit === 'month') note(f, interval > 1 ? { freq: 'monthly', interval } : { freq: 'monthly' });
  else if (unit === 'year') note(f, { freq: 'yearly' });
  else return 0;
  if (f.times || f.length || /\d/.test(at(t, i - 1))) f.per ??= { period: PERIODS[unit] ?? 'week', every: 1 };
  return end(t, from, to);
};

/** "first Monday", "last Friday of the month". */
function nthAt(t: readonly Token[], i: number): { nth: number; day: number; to: number } | null {
  const k = at(t, i) === 'the' ? i + 1 : i;
  const ordinal = at(t, k) === 'last' ? { n: -1, to: k + 1 } : ordinalAt(t, k);
  if (!ordinal || ordinal.n > 4) return null;
  const day = dayName(t, ordinal.to);
  return day === undefined
    ? null
    : { nth: ordinal.n, day, to: monthBehind(t, ordinal.to + 1) ?? ordinal.to + 1 };
}
function monthBehind(t: readonly Token[], i: number): number | null {
  const said = tail(t, i, 3);
  if (
    /^(?:of|in)$/.test(said[0] ?? '') &&
    /^(?:every|each|the|a)$/.test(said[1] ?? '') &&
    said[2] === 'month'
  )
    return i + 3;
  return /^(?:of|every|each|a)$/.test(said[0] ?? '') && said[1] === 'month' ? i + 2 : null;
}

/** "on the 1st of every month", "the first Monday of each month". */
const monthly: Finder = (t, i, f) => {
  const start = at(t, i) === 'on' ? i + 1 : i;
  const nth = nthAt(t, start);
  if (nth && at(t, nth.to - 1) === 'month' && /^(?:every|each|the|a|of)$/.test(at(t, nth.to - 2))) {
    if (at(t, nth.to - 2) === 'the' && !f.rhythm) return 0;
    note(f, { freq: 'monthly', days: [nth.day], nth: nth.nth });
    return take(t, i, nth.to);
  }
  const date = ordinalAt(t, at(t, start) === 'the' ? start + 1 : start);
  if (!date || date.n > 31) return 0;
  const to = monthBehind(t, date.to);
  if (to !== null && /^(?:every|each|a|of)$/.test(at(t, to - 2))) {
    note(f, { freq: 'monthly', monthDay: date.n });
    return take(t, i, to);
  }
  if (f.rhythm?.freq !== 'monthly' || f.rhythm.monthDay || f.rhythm.nth || !closes(t, date.to)) return 0;
  note(f, { freq: 'monthly', monthDay: date.n });
  return take(t, i, date.to);
};

const ADVERBS: Record<string, Recurrence> = {
  daily: { freq: 'daily' },
  nightly: { freq: 'daily' },
  everyday: { freq: 'daily' },
  weekly: { freq: 'weekly' },
  fortnightly: { freq: 'weekly', interval: 2 },
  biweekly: { freq: 'weekly', interval: 2 },
  monthly: { freq: 'monthly' },
  yearly: { freq: 'yearly' },
  annually: { freq: 'yearly' },
  weekdays: { freq: 'weekdays' },
  weeknights: { freq: 'weekdays' },
  weekends: { freq: 'weekly', days: [0, 6] },
};
const adverb: Finder = (t, i, f) => {
  const rhythm = Object.hasOwn(ADVERBS, at(t, i)) ? ADVERBS[at(t, i)] : undefined;
  if (!rhythm || (f.rhythm && f.rhythm.freq !== 'weekly')) return 0;
  const before = at(t, i - 1);
  // "the weekly report" and "weekly report due Friday" are one report.
  if (/^(?:the|my|this|our|a|his|her)$/.test(before)) return 0;
  if (!closes(t, i + 1) && !f.attended && f.said.some((w) => w === 'due' || w === 'by' || w === 'deadline'))
    return 0;
  if (!closes(t, i + 1) && f.acts && at(t, i) !== 'daily') return 0;
  note(f, rhythm);
  return take(t, /^(?:on|at)$/.test(before) ? i - 1 : i, i + 1);
};

/** "Mondays and Thursdays", "friday nights"; "Mon-Fri 9-5". */
const plurals: Finder = (t, i, f) => {
  const names = namesAt(t, i);
  if (!names) return 0;
  const many = /s$/.test(at(t, i)) && plural(at(t, i)) !== undefined;
  const last = plural(at(t, names.to - 1)) !== undefined;
  const nights = /^(?:morning|afternoon|evening|night)s$/.test(at(t, names.to));
  const stretch =
    names.days.length === 5 &&
    names.to - i === 3 &&
    /\d/.test(at(t, names.to) + at(t, names.to + 1) + at(t, i - 1));
  if (!many && !last && !nights && !stretch) return 0;
  if (many && i > 0 && isWord(t, i - 1) && !closes(t, names.to) && !/^(?:on|every)$/.test(at(t, i - 1)))
    return 0;
  note(f, {
    ...weekly(names.days, f.rhythm?.interval),
    ...(f.rhythm?.interval ? { interval: f.rhythm.interval } : {}),
  });
  return take(t, at(t, i - 1) === 'on' ? i - 1 : i, names.to);
};

/** "Tuesday" beside "every other week", "weekly on Friday and Sunday". */
const onDays: Finder = (t, i, f) => {
  if (f.rhythm?.freq !== 'weekly' || f.rhythm.days) return 0;
  const names = namesAt(t, at(t, i) === 'on' ? i + 1 : i);
  if (!names || /^(?:next|this|last|due|by|until|before)$/.test(at(t, i - 1))) return 0;
  f.rhythm = { ...f.rhythm, days: names.days };
  return take(t, i, names.to);
};

const COUNTS: Record<string, number> = { once: 1, twice: 2, thrice: 3 };
/** "3 times a week", "3x", "twice a day", "4 days a week". */
const times: Finder = (t, i, f) => {
  const word = at(t, i);
  let n = Object.hasOwn(COUNTS, word) ? COUNTS[word]! : 0;
  let to = i + 1;
  if (!n) {
    const amount = numberAt(t, i);
    if (!amount || !Number.isInteger(amount.n) || amount.n < 1 || amount.n > 50) return 0;
    to = amount.to;
    if (at(t, to) === '-' || at(t, to) === 'to' || at(t, to) === 'or') to = numberAt(t, to + 1)?.to ?? to;
    const unit = at(t, to);
    const days = /^(?:days|nights|mornings|evenings|afternoons|sessions)$/.test(unit);
    if (!/^(?:times?|x)$/.test(unit) && !days) return 0;
    const period = periodAt(t, to + 1);
    if (days && !period) return 0;
    n = amount.n;
    to++;
  }
  const period = periodAt(t, to);
  if (period) {
    f.times = n;
    f.per = period;
    return take(t, i, period.to);
  }
  if (/^(?:this|next)$/.test(at(t, to)) && at(t, to + 1) === 'week' && n > 1 && n < 15) {
    f.copies = n;
    return take(t, i, to);
  }
  // "gym 3x, weekly"
  if (n > 1 && closes(t, to) && f.said.some((w) => w === 'weekly' || w === 'daily' || w === 'week')) {
    f.times = n;
    return take(t, i, to);
  }
  return 0;
};

/** "a week", "per day", "/wk", "each month", "weekly". */
function periodAt(t: readonly Token[], i: number): { period: Period; every: number; to: number } | null {
  const word = at(t, i);
  if (word === 'pw' || word === 'weekly') return { period: 'week', every: 1, to: i + 1 };
  if (/^(?:week|wk)$/.test(word) && /^(?:x|times)$/.test(at(t, i - 1)))
    return { period: 'week', every: 1, to: i + 1 };
  if (word === 'pd' || word === 'daily') return { period: 'day', every: 1, to: i + 1 };
  if (word === 'monthly') return { period: 'month', every: 1, to: i + 1 };
  if (!/^(?:a|an|per|every|each|\/|in a)$/.test(word)) return null;
  const every = at(t, i + 1) === 'single' || at(t, i + 1) === 'other' ? i + 2 : i + 1;
  const unit = at(t, every);
  const period = Object.hasOwn(PERIODS, unit)
    ? PERIODS[unit]
    : /^(?:weekday|workday)$/.test(unit)
      ? 'day'
      : undefined;
  return period ? { period, every: at(t, i + 1) === 'other' ? 2 : 1, to: every + 1 } : null;
}

/** "2 hours a day", "500 words a day": the period behind an amount. */
const per: Finder = (t, i, f) => {
  const word = at(t, i);
  if (!/^(?:a|per|every|each|\/|pw|pd)$/.test(word) || f.per) return 0;
  const period = periodAt(t, i);
  if (
    !period ||
    /^(?:off|out|trip|planner|ahead|or|at|ago|later|away|from|before|after)$/.test(at(t, period.to))
  )
    return 0;
  let amount = f.length !== undefined || word === 'per' || word === 'pw' || word === 'pd';
  for (let k = Math.max(0, i - 7); k < i && !amount; k++)
    amount = numberAt(t, k) !== null || lengthAt(t, k) !== null || /^(?:a|an|one)$/.test(at(t, k));
  if (!amount) return 0;
  const weekdays = /^(?:weekday|workday)$/.test(at(t, period.to - 1));
  if (weekdays) note(f, { freq: 'weekdays' });
  f.per = period;
  return take(t, i, period.to);
};

/** "for 30 days", "for the next 2 weeks" beside a rhythm: how long it runs. */
const run: Finder = (t, i, f) => {
  if (!f.rhythm && !f.per) return 0;
  if (at(t, i) !== 'for') return 0;
  let k = i + 1;
  while (/^(?:the|next|a whole|whole)$/.test(at(t, k))) k++;
  const span = spanAt(t, k);
  if (!span || span.n * span.unit > 1100) return 0;
  f.run = span.n * span.unit;
  return take(t, i, span.to);
};

const MOST =
  /^(?:at most|no more than|not more than|max|maximum|limit|only|under|up to|less than|tops|max of|cap)$/;
function mostAt(t: readonly Token[], i: number): number {
  const said = tail(t, i, 3);
  for (let length = 3; length > 0; length--)
    if (said.length >= length && MOST.test(said.slice(0, length).join(' '))) return length;
  return 0;
}
/** "at most 2 hours of games a day", "limit YouTube to 30 minutes a day": a ceiling, which needs a period. */
const ceiling: Finder = (t, i, f) => {
  const word = at(t, i);
  const verb = /^(?:limit|cap|cut|reduce|keep|restrict|stick)$/.test(word);
  let length = verb ? 1 : mostAt(t, i);
  if (!length) return 0;
  let k = i + length;
  if (verb) {
    // The amount stands behind "to", "at" or "under".
    let to = k;
    while (to < t.length && to < k + 8 && !/^(?:to|at|under|below)$/.test(at(t, to))) to++;
    if (!/^(?:to|at|under|below)$/.test(at(t, to))) return 0;
    k = to + 1;
    const more = mostAt(t, k);
    k += more;
  }
  const behind = /^(?:max|maximum|tops|at|limit)$/.test(word) && !verb;
  let minutes = lengthAt(t, k);
  let number = minutes ? null : numberAt(t, k);
  if (!minutes && !number && behind) {
    for (let back = Math.max(0, i - 8); back < i && !minutes && !number; back++) {
      minutes = lengthAt(t, back);
      number = minutes ? null : numberAt(t, back);
      k = back;
    }
  }
  const amount = minutes ?? number;
  if (!amount) return 0;
  let period: ReturnType<typeof periodAt> = null;
  let from = amount.to;
  for (; from < t.length && from < amount.to + 9 && !period; from++) period = periodAt(t, from);
  if (!period) return 0;
  f.per = period;
  const unit = number ? at(t, amount.to) : 'minutes';
  f.ceiling = { most: minutes ? minutes.minutes : number!.n, unit: unit || 'times' };
  take(t, from - 1, period.to);
  take(t, k, at(t, amount.to) === 'of' && minutes ? amount.to + 1 : amount.to);
  if (verb) {
    take(t, i, i + 1);
    if (number) take(t, amount.to, amount.to + 1);
    let to = k - 1;
    while (to > i && !/^(?:to|at|under|below)$/.test(at(t, to))) to--;
    take(t, to, k);
    return i + 1;
  }
  if (length && at(t, i + length) === 'of') length++;
  return take(t, i, i + length);
};

export const RHYTHMS: readonly Finder[] = [
  ceiling,
  times,
  monthly,
  every,
  monthly,
  per,
  adverb,
  plurals,
  onDays,
  run,
];
export { skip };
