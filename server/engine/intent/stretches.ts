// Stretches of days: "this weekend", "next week", "in December", "the end of the month", and feasts of the year.

import { addMonths, dayOf, dayParts, mondayOf, monthLength, weekday } from '../days.ts';
import type { Token } from './tokens.ts';
import { at, type Found, skip } from './values.ts';
import { FEASTS, MONTHS } from './words.en.ts';

export interface Calendar {
  /**
   * A running count of days, so plain arithmetic works on it: adding 7 gives the same weekday a
   * week later.
   */
  today: number;
  monthFirst: boolean;
  given?: boolean; // written by a program, which means the days it names
}
/**
 * A single day has only `from`; a stretch also has `until`, and both ends belong to it. `to` is
 * the index of the first token behind the words that were read, where the caller can go on.
 */
export interface DayFound extends Found {
  from: number;
  until?: number; // the last day of a stretch
  /** How plainly it is a day: a name may belong to the thing ("Monday motivation"), a short one be a word. */
  form: 'plain' | 'name' | 'short' | 'date' | 'month' | 'feast';
  said?: number; // the weekday said with a date that falls on another
}

/** The next time a date comes; `year` when it was said. */
export function dateOn(today: number, month: number, date: number, year?: number): number | null {
  // A year that was said is taken as it is, even when the date has passed; two digits count from
  // 2000, so 27 is 2027.
  if (year !== undefined) return dayOf(year < 100 ? 2000 + year : year, month, date);
  const now = dayParts(today).year;
  // A date that a year lacks gives null and the search goes on. 29 February needs up to eight
  // years, since a century year such as 2100 has none.
  for (let y = now; y <= now + 8; y++) {
    const day = dayOf(y, month, date);
    if (day !== null && day >= today) return day;
  }
  return null;
}

export const lastOfMonth = (day: number): number => {
  // Taking the date off gives the last day of the month before: from the 10th of a 31-day month,
  // 10 back and 31 on.
  const { year, month, date } = dayParts(day);
  return day - date + monthLength(year, month);
};

const YEAR = /^(?:19|20|21)\d\d$/;
/**
 * Reads an optional year from 1900 to 2199, also behind a comma, "in" or "of". Without a year,
 * `to` stays at `i`, so that the joining word is left for whoever reads next.
 */
export function yearAt(t: readonly Token[], i: number): { year?: number; to: number } {
  const next = /^(?:,|in|of)$/.test(at(t, i)) ? i + 1 : i;
  return YEAR.test(at(t, next)) && t[next]!.kind === 'number'
    ? { year: t[next]!.n, to: next + 1 }
    : { to: i };
}

const monthAt = (t: readonly Token[], i: number): number | undefined => MONTHS.get(at(t, i));

const stretch = (from: number, until: number, to: number): DayFound => ({ from, until, to, form: 'plain' });

/** "this weekend", "next week", "next month", "this year": a stretch of days. */
export function periodAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  // "in the new year" is 1 to 31 January of the coming year.
  if (at(t, i) === 'the' && at(t, i + 1) === 'new' && at(t, i + 2) === 'year' && at(t, i - 1) === 'in') {
    const first = dayOf(dayParts(c.today).year + 1, 1, 1);
    return first === null ? null : stretch(first, first + 30, i + 3);
  }
  const which = /^(?:this|next|the|coming|following|current)$/.test(at(t, i)) ? at(t, i) : '';
  let to = which ? i + 1 : i;
  if (which && /^(?:coming|following|whole|upcoming)$/.test(at(t, to))) to++;
  const word = at(t, to);
  // This must come before the plain readings, or "the week after next" would end at its first
  // words. A week ahead runs Monday to Friday, so the one after next is Monday plus 14 to plus 18,
  // and its weekend plus 19 and 20.
  if (/^(?:week|weekend)$/.test(word) && at(t, to + 1) === 'after' && at(t, to + 2) === 'next') {
    const monday = mondayOf(c.today) + 14;
    return word === 'week' ? stretch(monday, monday + 4, to + 3) : stretch(monday + 5, monday + 6, to + 3);
  }
  // In "the following weekend" `which` holds only "the", so the word right before the noun is
  // looked at as well.
  const next = which === 'next' || which === 'following' || at(t, to - 1) === 'following';
  const monday = mondayOf(c.today);
  const { year, month } = dayParts(c.today);
  if (word === 'weekend' && at(t, to + 1) === 'of') return null;
  // A bare "weekend" counts only behind "at" or when no word follows it; in "weekend trip" it
  // belongs to the thing.
  if (word === 'weekend' && (which || !/^\p{L}/u.test(at(t, to + 1)) || at(t, i - 1) === 'at')) {
    const from = monday + 5 + (next ? 7 : 0);
    // Said on a Sunday, "this weekend" is that Sunday alone, as a stretch under way begins today.
    return stretch(Math.max(from, c.today), from + 1, to + 1);
  }
  // "the weekend" has been answered above, but "the week" or "the month" names no stretch.
  if (!which || which === 'the') return null;
  if (word === 'week')
    return next ? stretch(monday + 7, monday + 11, to + 1) : stretch(c.today, monday + 6, to + 1);
  if (word === 'month') {
    // Steps from the first of the month, a date that the next month is sure to have, unlike the
    // 31st.
    const first = next ? addMonths(c.today - dayParts(c.today).date + 1, 1) : c.today;
    return stretch(first, lastOfMonth(first), to + 1);
  }
  if (word === 'year') {
    const y = next ? year + 1 : year;
    const last = dayOf(y, 12, 31);
    return last === null ? null : stretch(next ? last - 364 : c.today, last, to + 1);
  }
  const named = monthAt(t, to);
  // "this may take longer"
  const verb = /^(?:may|march)$/.test(t[to]?.raw ?? '') && /^\p{L}/u.test(at(t, to + 1));
  if (named !== undefined && !verb && (which === 'next' || which === 'this')) {
    // "next" moves to another year only when the named month is the current one: in March, "next
    // December" is this year's, "next March" the following year's.
    const first = dayOf(named < month || (next && named === month) ? year + 1 : year, named, 1);
    return first === null ? null : stretch(Math.max(first, c.today), lastOfMonth(first), to + 1);
  }
  return null;
}

/** "the end of next week", "EOW", "early next week". */
export function edgeAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const short = at(t, i);
  // Once Friday has passed, the end of this week is its Sunday.
  const friday = (monday: number): number => (monday + 4 >= c.today ? monday + 4 : monday + 6);
  if (short === 'eod') return { from: c.today, to: i + 1, form: 'plain' };
  if (short === 'eow') return { from: friday(mondayOf(c.today)), to: i + 1, form: 'plain' };
  if (short === 'eom') return { from: lastOfMonth(c.today), to: i + 1, form: 'plain' };
  let next = short === 'the' ? i + 1 : i;
  // "the last day of" is read as "the end of"; the step forward leaves `next` on "day", where a
  // side word would stand.
  const lastDay = at(t, next) === 'last' && at(t, next + 1) === 'day';
  if (lastDay) next++;
  const side = lastDay ? 'end' : at(t, next);
  if (!/^(?:end|start|beginning|middle|mid|early|late|later)$/.test(side)) return null;
  next = skip(t, next + 1);
  // "start", "beginning" and "middle" need the "of"; "end", "mid", "early", "late" and "later" do
  // without.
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
    // February is looked up by its 28th, which every year has; `lastOfMonth` then makes it the
    // 29th in a leap year.
    const month = MONTHS.get(word);
    const day =
      month === undefined ? null : dateOn(c.today, month, month === 2 ? 28 : monthLength(2026, month));
    return day === null ? null : { from: lastOfMonth(day), to, form: 'plain' };
  }
  const named = periodAt(t, next, c) ?? monthStretch(t, next, c);
  const whole: DayFound | null = named && { ...named, form: 'plain' };
  if (!whole || whole.until === undefined)
    return side === 'later' && at(t, next) === 'today'
      ? { from: c.today, to: next + 1, form: 'plain' }
      : null;
  // For next week, Monday to Friday, the span is 4 and a third is 1: early is Monday and Tuesday,
  // mid Tuesday to Thursday, late Thursday and Friday.
  const third = Math.floor((whole.until - whole.from) / 3);
  if (side === 'later') return whole;
  if (side === 'late') return { ...whole, from: whole.until - third };
  if (side === 'mid' || side === 'middle')
    return { ...whole, from: whole.from + third, until: whole.until - third };
  return { ...whole, until: whole.from + third };
}

export function monthStretch(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  // A bare number is a year only behind a word such as "in" or "by". The current year starts
  // today, and a past one gives null.
  const now = dayParts(c.today);
  if (
    t[i]?.kind === 'number' &&
    YEAR.test(at(t, i)) &&
    /^(?:in|during|by|before|until)$/.test(at(t, i - 1))
  ) {
    const first = t[i]!.n >= now.year ? dayOf(t[i]!.n, 1, 1) : null;
    const last = dayOf(t[i]!.n, 12, 31);
    return first === null || last === null
      ? null
      : { from: Math.max(first, c.today), until: last, to: i + 1, form: 'month' };
  }
  const month = monthAt(t, i);
  if (month === undefined) return null;
  const { year, to } = yearAt(t, i + 1);
  // Without a year, a month already over means next year's; with a year that puts it in the past,
  // the result is null.
  const first = dayOf(year ?? (month < now.month ? now.year + 1 : now.year), month, 1);
  if (first === null || lastOfMonth(first) < c.today) return null;
  return { from: Math.max(first, c.today), until: lastOfMonth(first), to, form: 'month' };
}

/** Easter Sunday of a year. */
function easter(year: number): number {
  // The Gregorian reckoning: `a` is the place in the 19-year moon cycle, `moon` the days from 21
  // March to the full moon, `days` the way on to the Sunday.
  const a = year % 19;
  const century = Math.floor(year / 100);
  const b = year % 100;
  const moon =
    (19 * a +
      century -
      Math.floor(century / 4) -
      Math.floor((century - Math.floor((century + 8) / 25) + 1) / 3) +
      15) %
    30;
  const days = (32 + 2 * (century % 4) + 2 * Math.floor(b / 4) - moon - (b % 4)) % 7;
  const late = Math.floor((a + 11 * moon + 22 * days) / 451);
  // Packs month and date into one number. For 2025, `moon` is 23, `days` 6 and `late` 0, so n is
  // 143: 143 / 31 gives month 4, and the remainder 19 plus 1 gives 20 April.
  const n = moon + days - 7 * late + 114;
  return dayOf(year, Math.floor(n / 31), (n % 31) + 1) ?? 0;
}
/** Days around Easter and the fourth Thursday of November. */
const MOVING: Record<string, (year: number) => number> = {
  easter,
  'easter sunday': easter,
  'easter monday': (y) => easter(y) + 1,
  'good friday': (y) => easter(y) - 2,
  'pancake day': (y) => easter(y) - 47,
  thanksgiving: (y) => nthOf(y, 11, 4, 4) ?? 0,
  'black friday': (y) => (nthOf(y, 11, 4, 4) ?? 0) + 1,
};

/** The nth (or last: -1) of a weekday in a month. */
export function nthOf(year: number, month: number, name: number, nth: number): number | null {
  const first = dayOf(year, month, 1);
  if (first === null) return null;
  // The first such weekday, 0 to 6 days in. When 1 November is a Saturday (6), Thursday (4) is 5
  // days on, the 6th, and the fourth one is the 27th.
  const day = first + ((name - weekday(first) + 7) % 7);
  const last = first + monthLength(year, month) - 1;
  if (nth < 0) return last - ((weekday(last) - name + 7) % 7);
  // Null when the month has no fifth one, rather than a day of the next month.
  return day + 7 * (nth - 1) <= last ? day + 7 * (nth - 1) : null;
}

/**
 * First words of the feast names, so that most tokens are turned away before any longer name is
 * built.
 */
const OPENING = new Set([...FEASTS.keys(), ...Object.keys(MOVING)].map((name) => name.split(' ')[0]));

export function feastAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  if (!OPENING.has(at(t, i).replace("'", ''))) return null;
  let said = '';
  let found: DayFound | null = null;
  // Goes on after a match, so the longest name wins: "easter monday" replaces "easter".
  for (let length = 1; length <= 4 && i + length <= t.length; length++) {
    said += (length > 1 ? ' ' : '') + at(t, i + length - 1).replace("'", '');
    const { year, to } = yearAt(t, i + length);
    // Fixed feasts are stored as month times 100 plus date: 1225 is 25 December.
    const date = FEASTS.get(said);
    const moving = Object.hasOwn(MOVING, said) ? MOVING[said] : undefined;
    const now = dayParts(c.today).year;
    const day = date
      ? dateOn(c.today, Math.floor(date / 100), date % 100, year)
      : moving
        ? year || moving(now) >= c.today
          ? moving(year ?? now)
          : moving(now + 1)
        : null;
    // A feast with a year that puts it before today is not taken; a shorter name found earlier
    // stays.
    if (day !== null && day >= c.today) found = { from: day, to, form: 'feast' };
  }
  return found;
}
