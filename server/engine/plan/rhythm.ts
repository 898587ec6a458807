// The days on which something falls that comes again.

import { dayNumber, dayParts, daysFrom, dayText, mondayOf, monthLength, weekday } from '../days.ts';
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

/** The nth of these weekdays in the day's month; -1 is the last. */
const isNth = (day: number, nth: number): boolean => {
  const { year, month, date } = dayParts(day);
  return nth === -1 ? date + 7 > monthLength(year, month) : ceil(date / 7) === nth;
};

type OnDay = (day: number) => boolean;

/** Whether the rhythm's pattern allows a day, its interval aside. */
const patternOf = (r: Recurrence, begun: number): OnDay => {
  const days = r.days;
  if (r.freq === 'weekdays') return (day) => weekday(day) % 6 !== 0;
  if (r.freq === 'interval') return () => true;
  if (r.freq === 'daily') return (day) => !days || days.includes(weekday(day));
  if (r.freq === 'weekly') return (day) => (days ?? [weekday(begun)]).includes(weekday(day));
  if (r.freq === 'monthly' && days) return (day) => days.includes(weekday(day)) && isNth(day, r.nth ?? 1);
  const start = dayParts(begun);
  const wanted = r.monthDay ?? start.date;
  return (day) => {
    const { year, month, date } = dayParts(day);
    const length = monthLength(year, month);
    // The 31st of a short month is its last day.
    const sameDate = date === (wanted < 0 ? length : min(wanted, length));
    return sameDate && (r.freq === 'monthly' || month === start.month);
  };
};

const monthOf = (day: number): number => {
  const { year, month } = dayParts(day);
  return year * 12 + month;
};

/** Every other week, month and so on is counted from the first day on which the rhythm falls. */
const intervalOf = (r: Recurrence, first: number): OnDay => {
  const every = r.interval ?? 1;
  if (every === 1) return () => true;
  if (r.freq === 'weekly') return (day) => (mondayOf(day) - mondayOf(first)) % (7 * every) === 0;
  if (r.freq === 'monthly') return (day) => (monthOf(day) - monthOf(first)) % every === 0;
  if (r.freq === 'yearly') return (day) => (monthOf(day) - monthOf(first)) % (12 * every) === 0;
  return (day) => (day - first) % every === 0;
};

/** The first day on which a rhythm falls, from the day it began. */
export const firstDay = (r: Recurrence, begun: number): number => {
  const allowed = patternOf(r, begun);
  let first = begun;
  while (!allowed(first) && first < begun + MOST_DAYS) first++;
  return first;
};

/** The days of a rhythm from the first to the last asked, both included, none before it began. */
export const daysOf = (r: Recurrence, begun: number, from: number, to: number): number[] => {
  const allowed = patternOf(r, begun);
  const first = firstDay(r, begun);
  const onInterval = intervalOf(r, first);
  return daysFrom(max(from, first), to).filter(
    (day) => allowed(day) && onInterval(day) && !r.except?.includes(dayText(day)),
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
