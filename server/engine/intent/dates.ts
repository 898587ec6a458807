// Days, wherever they stand: "tomorrow", "Friday the 20th", "3/12", "in two weeks", "a week on Friday".

import { addMonths, dayNumber, dayOf, dayParts, mondayOf, weekday } from '../days.ts';
import {
  type Calendar,
  type DayFound,
  dateOn,
  edgeAt,
  feastAt,
  lastOfMonth,
  monthStretch,
  nthOf,
  periodAt,
  yearAt,
} from './stretches.ts';
import type { Token } from './tokens.ts';
import { at, numberAt, ordinalAt, skip, spanAt } from './values.ts';
import { DAYS, MONTHS, WORDLIKE } from './words.en.ts';

export type { Calendar, DayFound } from './stretches.ts';

const nextWeekday = (today: number, name: number): number => today + ((name - weekday(today) + 6) % 7) + 1;
const inWeek = (monday: number, name: number): number => monday + ((name + 6) % 7);

function nextDate(today: number, date: number): number | null {
  for (let ahead = 0; ahead < 3; ahead++) {
    const { year, month } = dayParts(addMonths(today - dayParts(today).date + 1, ahead));
    const day = dayOf(year, month, date);
    if (day !== null && day >= today) return day;
  }
  return null;
}

const monthAt = (t: readonly Token[], i: number): number | undefined => MONTHS.get(at(t, i));

/** "January exams start 11th": a month named before says which. */
function inMonthNamed(t: readonly Token[], i: number, date: number, c: Calendar): number | null {
  for (let k = i - 1; k >= 0 && k > i - 6; k--) {
    const month = t[k]!.taken ? undefined : MONTHS.get(t[k]!.raw.toLowerCase());
    if (month !== undefined && t[k]!.raw.length > 3 && month !== 5 && month !== 3) {
      // "invoice for November by the 5th", said on the 17th, means the next 5th.
      const day = dateOn(c.today, month, date);
      return day !== null && day > c.today + 330 ? null : day;
    }
  }
  return null;
}

/** "3 December", "3rd of Dec 2026", "December 3", "3/12", "28.11.", "2026-11-25". */
function dateAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const token = t[i];
  if (!token) return null;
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
  const dotted = token.kind === 'number' ? /^(\d{1,2})\.(\d{1,2})$/.exec(token.w) : null;
  if (dotted) {
    // "on 28.11": only where the words in front say it is a day.
    const head = i === 0 && (+dotted[1]! > 23 || t[i + 1]?.kind === 'time'); // "24.11 10:30 dentist"
    const day =
      head || /^(?:on|by|due|before|until)$/.test(at(t, i - 1))
        ? dateOn(c.today, +dotted[2]!, +dotted[1]!)
        : null;
    return day === null ? null : { from: day, to: i + 1, form: 'date' };
  }
  const first = ordinalAt(t, i) ?? (token.kind === 'number' ? numberAt(t, i) : null);
  if (first && /^(?:-|to|until|and)$/.test(at(t, first.to)) && t[first.to + 1]?.kind !== 'word') {
    // "14-16 May"
    const last = dateAt(t, first.to + 1, c);
    const from = last && last.until === undefined ? last.from - (dayParts(last.from).date - first.n) : 0;
    if (
      last &&
      last.form === 'date' &&
      first.n >= 1 &&
      from >= c.today &&
      from < last.from &&
      monthAt(t, last.to - 1) !== undefined
    )
      return { from, until: last.from, to: last.to, form: 'date' };
  }
  const month = monthAt(t, i);
  if (month !== undefined) {
    let next = /^[.,]$/.test(at(t, i + 1)) && t[i + 1]!.tight ? i + 2 : i + 1;
    if (at(t, next) === 'the') next++;
    if (at(t, i + 1) === ',' && t[next]?.kind !== 'ordinal') return null;
    const date = ordinalAt(t, next) ?? numberAt(t, next);
    if (!date || !(date.n >= 1 && date.n <= 31) || date.n % 1 || /^([ap]m|:|%)$/.test(at(t, date.to)))
      return null;
    // "I may two ..." is no date; "on may two" is.
    if (
      t[next]!.kind === 'word' &&
      !ordinalAt(t, next) &&
      /^(?:may|march)$/.test(token.w) &&
      !/^(?:on|by|for|until|due)$/.test(at(t, i - 1))
    )
      return null;
    const { year, to } = yearAt(t, date.to);
    const day = dateOn(c.today, month, date.n, year);
    if (day === null) return null;
    // "Dec 14-18"
    const last = /^(?:-|to)$/.test(at(t, to)) ? (ordinalAt(t, to + 1) ?? numberAt(t, to + 1)) : null;
    const days =
      last && last.n % 1 === 0 && last.n <= 31 && !/^[ap]m$/.test(at(t, last.to)) ? last.n - date.n : 0;
    return days > 0
      ? { from: day, until: day + days, to: last!.to, form: 'date' }
      : { from: day, to, form: 'date' };
  }
  const start = token.w === 'the' ? i + 1 : i;
  const ordinal = ordinalAt(t, start);
  const date = ordinal ?? (start === i ? numberAt(t, start) : null);
  if (!date || !(date.n >= 1 && date.n <= 31) || date.n % 1) return null;
  let next = skip(t, date.to);
  if (at(t, next) === '.' && t[next]!.tight) next++;
  if (ordinal && at(t, next) === 'day') next++;
  if (at(t, next) === 'of') next++;
  const named = monthAt(t, next);
  if (named !== undefined) {
    const { year, to } = yearAt(t, at(t, skip(t, next + 1)) === '.' ? next + 2 : skip(t, next + 1));
    const day = dateOn(c.today, named, date.n, year);
    return day === null ? null : { from: day, to, form: 'date' };
  }
  if (at(t, next - 1) === 'of') {
    const bare = at(t, next) === 'month';
    const which = bare ? 'the' : at(t, next);
    const word = at(t, bare ? next : next + 1);
    if ((which === 'next' || which === 'this' || which === 'the') && word === 'month') {
      const to = bare ? next + 1 : next + 2;
      if (which === 'the') {
        const day = nextDate(c.today, date.n);
        return day === null ? null : { from: day, to, form: 'date' };
      }
      const first = c.today - dayParts(c.today).date + 1;
      const day = (which === 'next' ? addMonths(first, 1) : first) + date.n - 1;
      const sound = date.n <= dayParts(lastOfMonth(day - date.n + 1)).date;
      return sound && day >= c.today ? { from: day, to, form: 'date' } : null;
    }
    return null;
  }
  const day = ordinal ? (inMonthNamed(t, start, date.n, c) ?? nextDate(c.today, date.n)) : null;
  if (day === null || (t[start]!.kind !== 'ordinal' && start === i)) return null;
  return { from: day, to: date.to, form: start > i ? 'date' : 'short' };
}

/** "Friday 20": a date where it is one, too great for a clock time or falling on that very day. */
function bareDate(t: readonly Token[], i: number, name: number, c: Calendar): DayFound | null {
  if (
    t[i]?.kind !== 'number' ||
    t[i]!.tight ||
    /^(?:[ap]m|[:/%-]|h|hours?|mins?|minutes?)$/.test(at(t, i + 1))
  )
    return null;
  const day = Number.isInteger(t[i]!.n) ? nextDate(c.today, t[i]!.n) : null;
  return day !== null && (t[i]!.n > 23 || (t[i]!.n > 12 && weekday(day) === name))
    ? { from: day, to: i + 1, form: 'date' }
    : null;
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
  const of = at(t, to) === 'of' ? to + 1 : to;
  if (at(t, of) === 'next' && at(t, of + 1) === 'week')
    return { from: inWeek(monday + 7, name), to: of + 2, form: 'plain' };
  if (at(t, of) === 'this' && at(t, of + 1) === 'week') {
    const day = inWeek(monday, name);
    return { from: day < c.today ? day + 7 : day, to: of + 2, form: 'plain' };
  }
  const weeks = spanAt(t, to);
  if (weeks?.unit === 7 && at(t, weeks.to) === 'from' && /^(?:now|today)$/.test(at(t, weeks.to + 1)))
    return { from: inWeek(monday + 7 * weeks.n, name), to: weeks.to + 2, form: 'plain' };
  if (at(t, to) === 'in' || at(t, to) === 'after') {
    const ahead = at(t, to) === 'in' ? spanAt(t, to + 1) : null;
    if (ahead && ahead.unit === 7)
      return { from: inWeek(monday + 7 * ahead.n, name), to: ahead.to, form: 'plain' };
    if (at(t, to) === 'after' && at(t, to + 1) === 'next')
      return { from: nextWeekday(c.today, name) + 7, to: to + 2, form: 'plain' };
  }
  // A date behind the name settles the day; the name is checked against it.
  let next = to;
  while (at(t, next) === ',' || at(t, next) === '(' || at(t, next) === 'the') next++;
  const date =
    next < t.length && next - to < 3
      ? (dateAt(t, at(t, next - 1) === 'the' ? next - 1 : next, c) ?? bareDate(t, next, name, c))
      : null;
  if (date && date.form !== 'month') {
    to = at(t, date.to) === ')' ? date.to + 1 : date.to;
    return weekday(date.from) === name
      ? { ...date, to, form: 'date' }
      : { ...date, to, form: 'date', said: name };
  }
  return { from: nextWeekday(c.today, name), to, form };
}

/** "the first Monday of December", "last Friday of next month". */
function nthAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const start = at(t, i) === 'the' ? i + 1 : i;
  const nth = at(t, start) === 'last' ? { n: -1, to: start + 1 } : ordinalAt(t, start);
  const name = nth && DAYS.get(at(t, nth.to));
  if (!nth || name === undefined || name === null || !/^(?:of|in)$/.test(at(t, nth.to + 1))) return null;
  const next = nth.to + 2;
  const now = dayParts(c.today);
  const month = monthAt(t, next);
  if (month !== undefined) {
    const { year, to } = yearAt(t, next + 1);
    const day = nthOf(year ?? now.year, month, name, nth.n);
    const ahead = day !== null && day < c.today && !year ? nthOf(now.year + 1, month, name, nth.n) : day;
    return ahead === null ? null : { from: ahead, to, form: 'date' };
  }
  if (!/^(?:next|this|the)$/.test(at(t, next)) || at(t, next + 1) !== 'month') return null;
  const first = dayParts(addMonths(c.today - now.date + 1, at(t, next) === 'next' ? 1 : 0));
  const day = nthOf(first.year, first.month, name, nth.n);
  return day === null || day < c.today ? null : { from: day, to: next + 2, form: 'date' };
}

/** A day said without counting from another. */
function plainDayAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  if (i >= t.length || t[i]!.taken) return null;
  const word = at(t, i);
  const plain = (from: number, to: number): DayFound => ({ from, to, form: 'plain' });
  if (word === 'today') return plain(c.today, i + 1);
  if (word === 'tomorrow')
    return at(t, i + 1) === 'week' ? plain(c.today + 8, i + 2) : plain(c.today + 1, i + 1);
  const after = word === 'the' ? i + 1 : i;
  if (at(t, after) === 'day' && at(t, after + 1) === 'after' && at(t, after + 2) === 'tomorrow')
    return plain(c.today + 2, after + 3);
  if (word === 'overmorrow') return plain(c.today + 2, i + 1);
  if (/^(?:this|next|following|coming|upcoming)$/.test(word)) {
    const coming = /^(?:coming|upcoming)$/;
    const first = coming.test(at(t, i + 1)) ? i + 2 : i + 1;
    const day = weekdayAt(
      t,
      first,
      c,
      first > i + 1 || coming.test(word) ? '' : word === 'this' ? 'this' : 'next',
    );
    if (day) return { ...day, form: 'plain' };
  }
  return (
    edgeAt(t, i, c) ??
    periodAt(t, i, c) ??
    nthAt(t, i, c) ??
    feastAt(t, i, c) ??
    weekdayAt(t, i, c, '') ??
    dateAt(t, i, c) ??
    monthStretch(t, i, c)
  );
}

/** The day at a place in the words, and where it ends. */
export function dayAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const token = t[i];
  if (!token || token.taken) return null;
  const word = token.w;
  if (word === 'the' && at(t, i + 1) === 'weekend' && at(t, i + 2) === 'of') {
    const day = plainDayAt(t, i + 3, c);
    return day && { from: mondayOf(day.from) + 5, until: mondayOf(day.from) + 6, to: day.to, form: 'plain' };
  }
  const week =
    word === 'week' && !/^(?:the|this|next|per|every|each)$/.test(at(t, i - 1))
      ? plainDayAt(t, at(t, i + 1) === 'on' ? i + 2 : i + 1, c)
      : null;
  if (week && week.until === undefined && week.form !== 'date')
    return { from: week.from + 7, to: week.to, form: 'plain' };
  const span = spanAt(t, word === 'in' ? i + 1 : i);
  if (!span) return plainDayAt(t, i, c);
  const ahead = (base: number, way = 1): number =>
    span.unit === 30
      ? addMonths(base, way * span.n)
      : span.unit === 365
        ? addMonths(base, way * span.n * 12)
        : base + way * span.n * span.unit;
  const join = at(t, span.to);
  if (/^(?:from|after|before)$/.test(join)) {
    // "two weeks from Friday", "5 days before Christmas"
    const now = at(t, span.to + 1) === 'now';
    let base = now ? { from: c.today, to: span.to + 2, until: undefined } : plainDayAt(t, span.to + 1, c);
    // "3 days before the conference on 9 December"
    for (let k = span.to + 2; !base && k < span.to + 6; k++)
      if (at(t, k) === 'on') base = plainDayAt(t, k + 1, c);
    const day = base && base.until === undefined ? ahead(base.from, join === 'before' ? -1 : 1) : null;
    if (base && day !== null && day >= c.today) return { from: day, to: base.to, form: 'plain' };
  }
  if (span.unit === 7 && (join === 'on' || join === 'today')) {
    const day = plainDayAt(t, join === 'on' ? span.to + 1 : span.to, c);
    if (day && day.until === undefined) return { from: day.from + 7 * span.n, to: day.to, form: 'plain' };
  }
  if (word === 'in')
    return { from: ahead(c.today), to: /^(?:time|')$/.test(join) ? span.to + 1 : span.to, form: 'plain' };
  return plainDayAt(t, i, c);
}
