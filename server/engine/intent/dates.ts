// Days, wherever they stand: "tomorrow", "Friday the 20th", "3/12", "the end of next week", "in two weeks".

import { addMonths, dayNumber, dayOf, dayParts, mondayOf, monthLength, weekday } from '../days.ts';
import type { Token } from './tokens.ts';
import { at, type Found, numberAt, ordinalAt, skip, spanAt, unitOf } from './values.ts';
import { DAYS, FEASTS, MONTHS, WORDLIKE } from './words.en.ts';

export interface Calendar {
  today: number;
  monthFirst: boolean;
}
export interface Found1 extends Found {
  from: number;
  until?: number; // the last day of a stretch
  /** How plainly it is a day: a name may belong to the thing ("Monday motivation"), a short one be a word. */
  form: 'plain' | 'name' | 'short' | 'date' | 'month' | 'feast';
  said?: number; // the weekday said with a date that falls on another
}
export type DayFound = Found1;

/** The next time a date comes; `year` when it was said. */
function dateOn(today: number, month: number, date: number, year?: number): number | null {
  if (year !== undefined) return dayOf(year < 100 ? 2000 + year : year, month, date);
  const now = dayParts(today).year;
  for (let y = now; y <= now + 8; y++) {
    const day = dayOf(y, month, date);
    if (day !== null && day >= today) return day;
  }
  return null;
}

export const nextWeekday = (today: number, name: number): number =>
  today + ((name - weekday(today) + 6) % 7) + 1;
const inWeek = (monday: number, name: number): number => monday + ((name + 6) % 7);

function nextDate(today: number, date: number): number | null {
  for (let ahead = 0; ahead < 3; ahead++) {
    const { year, month } = dayParts(addMonths(today - dayParts(today).date + 1, ahead));
    const day = dayOf(year, month, date);
    if (day !== null && day >= today) return day;
  }
  return null;
}

const lastOfMonth = (day: number): number => {
  const { year, month, date } = dayParts(day);
  return day - date + monthLength(year, month);
};

const YEAR = /^(?:19|20|21)\d\d$/;
function yearAt(t: readonly Token[], i: number): { year?: number; to: number } {
  const next = at(t, i) === ',' || at(t, i) === 'in' ? i + 1 : i;
  return YEAR.test(at(t, next)) && t[next]!.kind === 'number'
    ? { year: t[next]!.n, to: next + 1 }
    : { to: i };
}

function monthAt(t: readonly Token[], i: number): number | undefined {
  return MONTHS.get(at(t, i));
}

/** "3 December", "3rd of Dec 2026", "December 3", "3/12", "28.11.", "2026-11-25". */
function dateAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const token = t[i]!;
  if (token.kind === 'date') {
    const parts = token.w.split(/[-/.]/).filter(Boolean).map(Number);
    const [a = 0, b = 0, y] = parts;
    if (/^\d{4}/.test(token.w)) {
      const day = dayNumber(token.w) ?? dayOf(a, b, y ?? 0);
      return day === null ? null : { from: day, to: i + 1, form: 'date' };
    }
    const monthFirst = token.w.includes('.') ? false : a > 12 ? false : b > 12 ? true : c.monthFirst;
    const day = monthFirst ? dateOn(c.today, a, b, y) : dateOn(c.today, b, a, y);
    return day === null ? null : { from: day, to: i + 1, form: 'date' };
  }
  const month = monthAt(t, i);
  if (month !== undefined) {
    let next = at(t, i + 1) === '.' ? i + 2 : i + 1;
    if (at(t, next) === 'the') next++;
    const date = ordinalAt(t, next) ?? numberAt(t, next);
    if (!date || !(date.n >= 1 && date.n <= 31) || /^([ap]m|:|%)$/.test(at(t, date.to))) return null;
    if (t[next]!.kind === 'word' && ordinalAt(t, next) === null && token.w.length < 4) return null;
    const { year, to } = yearAt(t, date.to);
    const day = dateOn(c.today, month, date.n, year);
    return day === null ? null : { from: day, to, form: 'date' };
  }
  const start = token.w === 'the' ? i + 1 : i;
  const ordinal = ordinalAt(t, start);
  const date = ordinal ?? (start === i ? numberAt(t, start) : null);
  if (!date || !(date.n >= 1 && date.n <= 31)) return null;
  let next = skip(t, date.to);
  if (at(t, next) === '.' && t[next]!.tight) next++;
  if (at(t, next) === 'of') next++;
  const named = monthAt(t, next);
  if (named !== undefined) {
    const { year, to } = yearAt(t, at(t, skip(t, next + 1)) === '.' ? next + 2 : skip(t, next + 1));
    const day = dateOn(c.today, named, date.n, year);
    return day === null ? null : { from: day, to, form: 'date' };
  }
  if (ordinal && at(t, next - 1) === 'of') {
    const which = at(t, next);
    const word = at(t, next + 1);
    if ((which === 'next' || which === 'this' || which === 'the') && word === 'month') {
      const first = c.today - dayParts(c.today).date + 1;
      const day = (which === 'next' ? addMonths(first, 1) : first) + date.n - 1;
      const sound = date.n <= dayParts(lastOfMonth(day - date.n + 1)).date;
      return sound && day >= c.today ? { from: day, to: next + 2, form: 'date' } : null;
    }
    return null;
  }
  const day = ordinal ? nextDate(c.today, date.n) : null;
  if (day === null || (t[start]!.kind !== 'ordinal' && start === i)) return null;
  return { from: day, to: date.to, form: start > i ? 'date' : 'short' };
}

/** A weekday with whatever is said about it: "Friday week", "Friday 3 December", "Mon next week". */
function weekdayAt(t: readonly Token[], i: number, c: Calendar, which: string): DayFound | null {
  const name = DAYS.get(at(t, i));
  if (name === undefined) return null;
  const monday = mondayOf(c.today);
  const form = WORDLIKE.has(at(t, i)) ? 'short' : 'name';
  let to = at(t, i + 1) === '.' && t[i]!.w.length < 6 && t[i + 2] ? i + 2 : i + 1;
  if (which === 'next') return { from: inWeek(monday + 7, name), to, form: 'plain' };
  if (which === 'this') {
    const day = inWeek(monday, name);
    return { from: day < c.today ? day + 7 : day, to, form: 'plain' };
  }
  if (at(t, to) === 'week' && at(t, to + 1) !== 'of')
    return { from: nextWeekday(c.today, name) + 7, to: to + 1, form: 'plain' };
  if (at(t, to) === 'next' && at(t, to + 1) === 'week')
    return { from: inWeek(monday + 7, name), to: to + 2, form: 'plain' };
  if (at(t, to) === 'this' && at(t, to + 1) === 'week') {
    const day = inWeek(monday, name);
    return { from: day < c.today ? day + 7 : day, to: to + 2, form: 'plain' };
  }
  if (at(t, to) === 'in' || at(t, to) === 'after') {
    const ahead = at(t, to) === 'in' ? spanAt(t, to + 1) : null;
    if (ahead && ahead.unit === 7)
      return { from: inWeek(monday + 7 * ahead.n, name), to: ahead.to, form: 'plain' };
    if (at(t, to) === 'after' && at(t, to + 1) === 'next')
      return { from: inWeek(monday + 14, name), to: to + 2, form: 'plain' };
  }
  // A date behind the name settles the day; the name is checked against it.
  let next = to;
  while (at(t, next) === ',' || at(t, next) === '(' || at(t, next) === 'the') next++;
  const date =
    next < t.length && next - to < 3 ? dateAt(t, at(t, next - 1) === 'the' ? next - 1 : next, c) : null;
  if (date && date.form !== 'month') {
    to = at(t, date.to) === ')' ? date.to + 1 : date.to;
    return weekday(date.from) === name
      ? { ...date, to, form: 'date' }
      : { ...date, to, form: 'date', said: name };
  }
  return { from: nextWeekday(c.today, name), to, form };
}

const stretch = (from: number, until: number, to: number): DayFound => ({ from, until, to, form: 'plain' });

/** "this weekend", "next week", "next month", "this year": a stretch of days. */
function periodAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const which = /^(?:this|next|the|coming|following|current)$/.test(at(t, i)) ? at(t, i) : '';
  let to = which ? i + 1 : i;
  if (which && /^(?:coming|following|whole|upcoming)$/.test(at(t, to))) to++;
  const word = at(t, to);
  const next = which === 'next' || which === 'following' || at(t, to - 1) === 'following';
  const monday = mondayOf(c.today);
  const { year, month } = dayParts(c.today);
  if (word === 'weekend' && (which || at(t, i - 1) === 'at')) {
    const from = monday + 5 + (next ? 7 : 0);
    return stretch(Math.max(from, c.today), from + 1, to + 1);
  }
  if (!which || which === 'the') return null;
  if (word === 'week')
    return next ? stretch(monday + 7, monday + 11, to + 1) : stretch(c.today, monday + 6, to + 1);
  if (word === 'month') {
    const first = next ? addMonths(c.today - dayParts(c.today).date + 1, 1) : c.today;
    return stretch(first, lastOfMonth(first), to + 1);
  }
  if (word === 'year') {
    const y = next ? year + 1 : year;
    const last = dayOf(y, 12, 31);
    return last === null ? null : stretch(next ? last - 364 : c.today, last, to + 1);
  }
  const named = monthAt(t, to);
  if (named !== undefined && (which === 'next' || which === 'this')) {
    const first = dayOf(named < month || (next && named === month) ? year + 1 : year, named, 1);
    return first === null ? null : stretch(Math.max(first, c.today), lastOfMonth(first), to + 1);
  }
  return null;
}

/** "the end of next week", "EOW", "early next week". */
function edgeAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const short = at(t, i);
  const friday = (monday: number): number => (monday + 4 >= c.today ? monday + 4 : monday + 6);
  if (short === 'eod') return { from: c.today, to: i + 1, form: 'plain' };
  if (short === 'eow') return { from: friday(mondayOf(c.today)), to: i + 1, form: 'plain' };
  if (short === 'eom') return { from: lastOfMonth(c.today), to: i + 1, form: 'plain' };
  let next = short === 'the' ? i + 1 : i;
  const side = at(t, next);
  if (!/^(?:end|start|beginning|middle|mid|early|late|later)$/.test(side)) return null;
  next = skip(t, next + 1);
  if (at(t, next) === 'of') next++;
  else if (side === 'start' || side === 'beginning' || side === 'middle') return null;
  if (side === 'end') {
    if (at(t, next) === 'day' || (at(t, next) === 'the' && at(t, next + 1) === 'day'))
      return { from: c.today, to: at(t, next) === 'day' ? next + 1 : next + 2, form: 'plain' };
    if (at(t, next) === 'today' || at(t, next) === 'tomorrow')
      return { from: c.today + (at(t, next) === 'today' ? 0 : 1), to: next + 1, form: 'plain' };
    const which = /^(?:the|this|next)$/.test(at(t, next)) ? at(t, next) : '';
    const word = at(t, which ? next + 1 : next);
    const to = which ? next + 2 : next + 1;
    if (word === 'week') {
      const monday = mondayOf(c.today);
      return { from: which === 'next' ? monday + 11 : friday(monday), to, form: 'plain' };
    }
    const first = c.today - dayParts(c.today).date + 1;
    if (word === 'month')
      return { from: lastOfMonth(which === 'next' ? addMonths(first, 1) : first), to, form: 'plain' };
    if (word === 'year') {
      const day = dayOf(dayParts(c.today).year + (which === 'next' ? 1 : 0), 12, 31);
      return day === null ? null : { from: day, to, form: 'plain' };
    }
    const month = MONTHS.get(word);
    const day =
      month === undefined ? null : dateOn(c.today, month, month === 2 ? 28 : monthLength(2026, month));
    return day === null ? null : { from: lastOfMonth(day), to, form: 'plain' };
  }
  const whole = periodAt(t, next, c) ?? monthStretch(t, next, c);
  if (!whole || whole.until === undefined)
    return side === 'later' && at(t, next) === 'today' ? dayAt(t, next, c) : null;
  const third = Math.floor((whole.until - whole.from) / 3);
  if (side === 'later') return whole;
  if (side === 'late') return { ...whole, from: whole.until - third };
  if (side === 'mid' || side === 'middle')
    return { ...whole, from: whole.from + third, until: whole.until - third };
  return { ...whole, until: whole.from + third };
}

function monthStretch(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const month = monthAt(t, i);
  if (month === undefined) return null;
  const { year, to } = yearAt(t, i + 1);
  const now = dayParts(c.today);
  const first = dayOf(year ?? (month < now.month ? now.year + 1 : now.year), month, 1);
  if (first === null || lastOfMonth(first) < c.today) return null;
  return { from: Math.max(first, c.today), until: lastOfMonth(first), to, form: 'month' };
}

function feastAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  for (let length = 4; length > 0; length--) {
    let said = '';
    for (let k = 0; k < length; k++) said += (k ? ' ' : '') + at(t, i + k).replace("'", '');
    const date = FEASTS.get(said);
    const day = date === undefined ? null : dateOn(c.today, Math.floor(date / 100), date % 100);
    if (day !== null) return { from: day, to: i + length, form: 'feast' };
  }
  return null;
}

export function dayAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const token = t[i];
  if (!token || token.taken) return null;
  const word = token.w;
  const plain = (from: number, to: number): DayFound => ({ from, to, form: 'plain' });
  if (word === 'today') return plain(c.today, i + 1);
  if (word === 'tomorrow')
    return at(t, i + 1) === 'week' ? plain(c.today + 8, i + 2) : plain(c.today + 1, i + 1);
  const after = word === 'the' ? i + 1 : i;
  if (at(t, after) === 'day' && at(t, after + 1) === 'after' && at(t, after + 2) === 'tomorrow')
    return plain(c.today + 2, after + 3);
  if (word === 'overmorrow') return plain(c.today + 2, i + 1);
  if (/^(?:this|next|coming|upcoming)$/.test(word)) {
    const first = /^(?:coming|upcoming)$/.test(at(t, i + 1)) ? i + 2 : i + 1;
    const day = weekdayAt(t, first, c, first > i + 1 || word === 'coming' || word === 'upcoming' ? '' : word);
    if (day) return { ...day, form: 'plain' };
  }
  const edge = edgeAt(t, i, c) ?? periodAt(t, i, c);
  if (edge) return edge;
  const span = word === 'in' ? spanAt(t, i + 1) : (spanAt(t, i) ?? null);
  if (span) {
    const ahead = (base: number): number =>
      span.unit === 30
        ? addMonths(base, span.n)
        : span.unit === 365
          ? addMonths(base, span.n * 12)
          : base + span.n * span.unit;
    let to = span.to;
    if (at(t, to) === 'from' || at(t, to) === 'after') {
      const now = at(t, to + 1) === 'now' ? { from: c.today, to: to + 2 } : dayAt(t, to + 1, c);
      if (now) return plain(ahead(now.from), now.to);
    }
    if (at(t, to) === 'on' || at(t, to) === 'today') {
      const day = span.unit === 7 ? weekdayAt(t, at(t, to) === 'on' ? to + 1 : to, c, '') : null;
      if (day) return plain(day.from + 7 * span.n, day.to);
    }
    if (word === 'in') {
      if (at(t, to) === 'time' || at(t, to) === "'") to++;
      return plain(ahead(c.today), to);
    }
  }
  if (word === 'week') {
    const day =
      weekdayAt(t, at(t, i + 1) === 'on' ? i + 2 : i + 1, c, '') ??
      (at(t, i + 1) === 'tomorrow' ? dayAt(t, i + 1, c) : null);
    if (day) return plain(day.from + 7, day.to);
  }
  return weekdayAt(t, i, c, '') ?? dateAt(t, i, c) ?? feastAt(t, i, c) ?? monthStretch(t, i, c);
}

export { unitOf };
