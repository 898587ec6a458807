// How often: "every other Tuesday", "three times a week", "2 hours a day", "daily", "Mondays", "for 30 days", and
// how much at most.

import type { Recurrence } from '../types.ts';
import { closes, type Facts, type Finder, isWord, tail, take } from './facts.ts';
import { PER, PERIODS, RUN, TIMES } from './rates.ts';
import type { Token } from './tokens.ts';
import { at, numberAt, ordinalAt } from './values.ts';
import { DAYS } from './words.en.ts';

const PARTS = /^(?:morning|afternoon|evening|night|lunchtime)s?$/;
const plural = (word: string): number | undefined =>
  word.endsWith('s') && word.length > 4 && word !== 'tues' && word !== 'thurs'
    ? DAYS.get(word.slice(0, -1))
    : undefined;
const dayName = (t: readonly Token[], i: number): number | undefined =>
  DAYS.get(at(t, i)) ?? plural(at(t, i));

/** "Monday, Wednesday and Friday": the names and where they end. */
function namesAt(t: readonly Token[], i: number): { days: number[]; to: number } | null {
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
  if (unit === 'hour' && interval <= 24 && amount) {
    f.times = Math.max(1, Math.round(24 / interval));
    f.per = { period: 'day', every: 1 };
    return take(t, from, k + 1);
  }
  const to = k + 1;
  if (from > 0 && /^(?:on|in)$/.test(at(t, from - 1))) from--;
  if (
    unit === 'day' &&
    /(?:at )?the end of$/.test(tail(t, Math.max(0, from - 4), Math.min(4, from)).join(' '))
  ) {
    // "at the end of every day"
    f.part ??= 'evening';
    from -= at(t, from - 4) === 'at' ? 4 : 3;
  }
  if (unit === 'day' || unit === 'night' || (PARTS.test(unit) && interval <= 1)) {
    note(f, interval > 1 ? { freq: 'interval', interval } : { freq: 'daily' });
    return end(t, from, PARTS.test(unit) ? k : to);
  }
  if (unit === 'weekday' || unit === 'workday' || unit === 'weeknight') note(f, { freq: 'weekdays' });
  else if (/^(?:work|school|working)$/.test(unit) && /^(?:days?|nights?)$/.test(at(t, k + 1))) {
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
  return /^(?:every|each|a)$/.test(said[0] ?? '') && said[1] === 'month' ? i + 2 : null;
}

/** "on the 1st of every month", "the first Monday of each month". */
const monthly: Finder = (t, i, f) => {
  const lastDay = /^(?:at )?(?:the )?(?:every )?(?:end|last day) of (?:(?:every|each|the) )?month\b/.exec(
    tail(t, i, 7).join(' '),
  )?.[0];
  if (lastDay && /every|each/.test(lastDay)) {
    note(f, { freq: 'monthly', monthDay: -1 });
    return take(t, i, i + lastDay.split(' ').length);
  }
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
/** "every morning except Sunday" */
const except: Finder = (t, i, f) => {
  if (at(t, i) !== 'except' || !f.rhythm || !/^(?:daily|weekdays)$/.test(f.rhythm.freq)) return 0;
  const names = namesAt(t, /^(?:on|for)$/.test(at(t, i + 1)) ? i + 2 : i + 1);
  if (!names) return 0;
  const all = f.rhythm.freq === 'daily' ? [0, 1, 2, 3, 4, 5, 6] : [1, 2, 3, 4, 5];
  f.rhythm = weekly(all.filter((day) => !names.days.includes(day)));
  return take(t, i, names.to);
};

const adverb: Finder = (t, i, f) => {
  const part = /^(morning|afternoon|evening)s$/.exec(at(t, i))?.[1] as 'morning' | undefined;
  if (part && !f.rhythm && dayName(t, i - 1) === undefined && closes(t, i + 1) && !f.part) {
    f.part = part;
    if (!f.times) note(f, { freq: 'daily' }); // but "3 times a week in the mornings"
    return take(t, /^(?:on|in|the)$/.test(at(t, i - 1)) ? i - 1 : i, i + 1);
  }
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

const CODES: Record<string, number[]> = {
  mwf: [1, 3, 5],
  mw: [1, 3],
  wf: [3, 5],
  tth: [2, 4],
  tuth: [2, 4],
  tr: [2, 4],
};
/** "MWF 10am", "M/W/F", "TTh 2-3:15": how a timetable writes days. */
const codes: Finder = (t, i, f) => {
  let to = i + 1;
  let code = t[i]!.raw;
  while (at(t, to) === '/' && /^[a-z]{1,2}$/i.test(t[to + 1]?.raw ?? '')) {
    code += t[to + 1]!.raw;
    to += 2;
  }
  const days = Object.hasOwn(CODES, code.toLowerCase()) ? CODES[code.toLowerCase()]! : null;
  if (!days || f.rhythm || !(/^\d/.test(at(t, to)) || /^\d|^[ap]m$/.test(at(t, i - 1)))) return 0;
  note(f, weekly(days));
  return take(t, i, to);
};

/** "Tuesday" beside "every other week", "weekly on Friday and Sunday". */
const onDays: Finder = (t, i, f) => {
  if (f.rhythm?.freq !== 'weekly' || f.rhythm.days) return 0;
  const names = namesAt(t, at(t, i) === 'on' ? i + 1 : i);
  if (!names || /^(?:next|this|last|due|by|until|before)$/.test(at(t, i - 1))) return 0;
  f.rhythm = { ...f.rhythm, days: names.days };
  return take(t, i, names.to);
};

export const RHYTHMS: readonly Finder[] = [
  ...TIMES,
  monthly,
  every,
  monthly,
  ...PER,
  except,
  adverb,
  plurals,
  codes,
  onDays,
  ...RUN,
];
