// Days and clock times. Inside the engine a day is a whole number (days since 1970-01-01) and a clock time a
// minute of the day; both are texts only at its edge. No local time: the zone is used in `localNow` alone.

import type { Clock, Day, Period } from './types.ts';
import { floor, max, min, round, text } from './values.ts';

export const DAY_MIN = 1440;
export const DAY_MS = 86_400_000;
const FIRST = -719162; // 0001-01-01
const LAST = 2932896; // 9999-12-31

export interface DayParts {
  year: number;
  month: number; // 1 to 12
  date: number;
}

/** A round of the calendar later, because the platform takes the year 26 for 1926. */
const ROUND = 400;
const ROUND_DAYS = 146_097;

export const monthLength = (year: number, month: number): number =>
  new Date(Date.UTC(year + ROUND, month, 0)).getUTCDate();

/** The day of a calendar date, null when there is no such date. */
export const dayOf = (year: number, month: number, date: number): number | null => {
  if (!(year >= 1 && year <= 9999 && month >= 1 && month <= 12 && date >= 1)) return null;
  if (date > 28 && date > monthLength(year, month)) return null;
  return Date.UTC(year + ROUND, month - 1, date) / DAY_MS - ROUND_DAYS;
};

const dateOf = (day: number): Date => new Date(min(LAST, max(FIRST, floor(day))) * DAY_MS);

export const dayParts = (day: number): DayParts => {
  const at = dateOf(day);
  return { year: at.getUTCFullYear(), month: at.getUTCMonth() + 1, date: at.getUTCDate() };
};

/** The number of "YYYY-MM-DD", null for anything that is not a real calendar day. */
export const dayNumber = (value: unknown): number | null => {
  if (typeof value !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(value)) return null;
  return dayOf(+value.slice(0, 4), +value.slice(5, 7), +value.slice(8));
};

export const dayText = (day: number): Day => dateOf(day).toISOString().slice(0, 10);

/** 0 for Sunday to 6 for Saturday. */
export const weekday = (day: number): number => (((day + 4) % 7) + 7) % 7;

const MOST_DAYS = 800;

/** Every day from the first to the last. */
export const daysFrom = (from: number, to: number): number[] =>
  Array.from({ length: min(MOST_DAYS, max(0, to - from + 1)) }, (_, i) => from + i);

/** The Monday of the day's week. */
export const mondayOf = (day: number): number => day - ((weekday(day) + 6) % 7);

/** Which day, week, month or year it is, counted through. */
export const countOf = (period: Period, day: number): number => {
  const { year, month } = dayParts(day);
  if (period === 'week') return floor((day + 3) / 7);
  return period === 'month' ? year * 12 + month : period === 'year' ? year : day;
};

/** The same date some months on; the month's last day where it has no such date. */
export const addMonths = (day: number, months: number): number => {
  const { year, month, date } = dayParts(day);
  const index = year * 12 + month - 1 + months;
  const y = floor(index / 12);
  const m = index - y * 12 + 1;
  return dayOf(y, m, min(date, monthLength(y, m))) ?? (months < 0 ? FIRST : LAST);
};

/** The minute of "HH:MM", null for anything else. "24:00" is read as the end of the day. */
export const clockMinute = (value: unknown): number | null => {
  if (typeof value !== 'string' || !/^([01]\d|2[0-3]):[0-5]\d$|^24:00$/.test(value)) return null;
  return +value.slice(0, 2) * 60 + +value.slice(3);
};

/** The clock time of a minute; minutes past midnight go round. */
export const clockText = (minute: number): Clock => {
  const m = ((round(minute) % DAY_MIN) + DAY_MIN) % DAY_MIN;
  return `${String(floor(m / 60)).padStart(2, '0')}:${String(m % 60).padStart(2, '0')}`;
};

/** The clock time of an end. Midnight is told as the last minute of its day, and nothing ends a minute before it. */
export const endText = (minute: number): Clock => clockText(minute === DAY_MIN - 1 ? DAY_MIN : minute);

/** The minutes between a start and an end, past midnight too. */
export const between = (from: Clock, to: Clock): number => {
  const minutes = (clockMinute(to) ?? 0) - (clockMinute(from) ?? 0);
  return minutes > 0 ? minutes : minutes + DAY_MIN;
};

/** Minutes since 1970 of "YYYY-MM-DD", "T" or a blank, "HH:MM", whatever follows; null for anything else. */
export const cutoffMinute = (value: unknown): number | null => {
  const [, date, clock] = /^(.{10})[T ](.{5})/.exec(text(value)) ?? [];
  const [day, minute] = [dayNumber(date), clockMinute(clock)];
  return day === null || minute === null ? null : day * DAY_MIN + minute;
};

const formats = new Map<string, Intl.DateTimeFormat>();

const formatOf = (zone: string): Intl.DateTimeFormat => {
  const known = formats.get(zone);
  if (known) return known;
  const part = 'numeric';
  const options = { year: part, month: part, day: part, hour: part, minute: part, hourCycle: 'h23' } as const;
  let format: Intl.DateTimeFormat;
  try {
    format = new Intl.DateTimeFormat('en-u-ca-gregory-nu-latn', { ...options, timeZone: zone });
  } catch {
    format = formatOf('UTC');
  }
  // Zones are chosen by whoever asks: the memory must not grow with them.
  if (formats.size >= 100) formats.clear();
  formats.set(zone, format);
  return format;
};

interface Local {
  day: number;
  minute: number;
}

/** Day and minute of the day at a moment in a zone; null when it is no moment. An unknown zone reads as UTC. */
export const localNow = (ms: unknown, zone: string): Local | null => {
  if (typeof ms !== 'number' || !(Math.abs(ms) <= 8.64e15)) return null;
  const part: Record<string, number> = {};
  for (const { type, value } of formatOf(zone).formatToParts(ms)) part[type] = +value;
  const { year = 0, month = 0, day = 0, hour = 0, minute = 0 } = part;
  const on = dayOf(year, month, day);
  return on === null ? null : { day: on, minute: hour * 60 + minute };
};

/** The zone as it was named, "UTC" when there is none of that name. */
export const knownZone = (zone: unknown): string => {
  if (typeof zone !== 'string' || zone === '' || zone.length > 60) return 'UTC';
  return formatOf(zone).resolvedOptions().timeZone === 'UTC' ? 'UTC' : zone;
};
