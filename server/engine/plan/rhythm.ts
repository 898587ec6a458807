// The days on which something falls that comes again.

import { countOf, dayNumber, dayParts, daysFrom, dayText, monthLength, weekday } from '../days.ts';
import type { Day, Recurrence } from '../types.ts';
import { ceil, max, min, record } from '../values.ts';
import { readRecurrence } from './intent.ts';

/** How far ahead the days of a series are written. */
export const SERIES_DAYS = 120;
const MOST_DAYS = 800;

/** Whether the rhythm itself says on which days it falls, rather than only how often. */
export const namesDays = (r: Recurrence): boolean => {
  if (r.freq !== 'weekly' && r.freq !== 'monthly' && r.freq !== 'yearly') return true;
  return r.days !== undefined || r.monthDay !== undefined || (r.interval ?? 1) > 1 || r.freq === 'yearly';
};

/** The weekdays it falls on; null where the date decides. */
export const weekdaysOf = (r: Recurrence, begun: number): number[] | null => {
  if (r.freq === 'weekdays') return [1, 2, 3, 4, 5];
  if (r.freq === 'daily') return r.days ?? [1, 2, 3, 4, 5, 6, 0];
  return r.freq === 'weekly' ? (r.days ?? [weekday(begun)]) : null;
};

/** Whether the rhythm's pattern allows a day, its interval aside. */
const patternOf = (r: Recurrence, begun: number): ((day: number) => boolean) => {
  const weekdays = weekdaysOf(r, begun);
  if (weekdays) return (day) => weekdays.includes(weekday(day));
  if (r.freq === 'interval') return () => true;
  const start = dayParts(begun);
  const { days, nth = 1, monthDay = start.date } = r;
  return (day) => {
    const { year, month, date } = dayParts(day);
    const length = monthLength(year, month);
    if (r.freq === 'monthly' && days)
      return days.includes(weekday(day)) && (nth < 0 ? date + 7 > length : ceil(date / 7) === nth);
    // The 31st of a short month is its last day.
    const sameDate = date === (monthDay < 0 ? length : min(monthDay, length));
    return sameDate && (r.freq === 'monthly' || month === start.month);
  };
};

/** The first day on which a rhythm falls, from the day it began. */
export const firstDay = (r: Recurrence, begun: number): number => {
  const allowed = patternOf(r, begun);
  let first = begun;
  while (!allowed(first) && first < begun + MOST_DAYS) first++;
  return first;
};

/** What an interval counts: every other week, month and so on. */
const COUNTED = {
  weekly: 'week',
  monthly: 'month',
  yearly: 'year',
  daily: 'day',
  weekdays: 'day',
  interval: 'day',
} as const;

/** The days of a rhythm from the first to the last asked, both included, none before it began. */
export const daysOf = (r: Recurrence, begun: number, from: number, to: number): number[] => {
  const allowed = patternOf(r, begun);
  const first = firstDay(r, begun);
  const counted = COUNTED[r.freq];
  const begins = countOf(counted, first);
  return daysFrom(max(from, first), to).filter(
    (day) =>
      allowed(day) &&
      // Counted from the first day on which the rhythm falls.
      (countOf(counted, day) - begins) % (r.interval ?? 1) === 0 &&
      !r.except?.includes(dayText(day)),
  );
};

export const seriesThrough = (rule: unknown, today: unknown): Day | '' => {
  const now = dayNumber(today);
  if (now === null) return '';
  const until = dayNumber(record(rule)?.until);
  const ahead = now + SERIES_DAYS;
  return dayText(!until ? ahead : min(until, ahead));
};

export const seriesDates = (rule: unknown, from: unknown, to: unknown): Day[] => {
  const r = readRecurrence(rule);
  const first = dayNumber(from);
  const last = dayNumber(to);
  if (!r || first === null || last === null) return [];
  const begun = dayNumber(record(rule)?.from) ?? first;
  const until = dayNumber(record(rule)?.until) ?? last;
  return daysOf(r, begun, first, min(last, until)).map(dayText);
};
