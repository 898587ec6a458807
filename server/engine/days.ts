// Days and clock times. Inside the engine a day is a whole number (days since 1970-01-01) and a clock time a
// minute of the day; both are texts only at its edge. No local time: the zone is used in `localNow` alone.

import type { Clock, Day } from './types.ts';

const FIRST = -719162; // 0001-01-01
const LAST = 2932896; // 9999-12-31

export interface DayParts {
  year: number;
  month: number; // 1 to 12
  date: number;
}

export function monthLength(year: number, month: number): number {
  if (month !== 2) return month === 4 || month === 6 || month === 9 || month === 11 ? 30 : 31;
  return (year % 4 === 0 && year % 100 !== 0) || year % 400 === 0 ? 29 : 28;
}

/** The day of a calendar date, null when there is no such date. */
export function dayOf(year: number, month: number, date: number): number | null {
  if (!(year >= 1 && year <= 9999 && month >= 1 && month <= 12 && date >= 1)) return null;
  if (date > monthLength(year, month)) return null;
  // Years begin in March here, so that the leap day is a year's last.
  const y = month <= 2 ? year - 1 : year;
  const m = (month + 9) % 12;
  const century = Math.floor(y / 400);
  const inCentury = y - century * 400;
  const ofYear = Math.floor((153 * m + 2) / 5) + date - 1;
  return (
    century * 146097 +
    inCentury * 365 +
    Math.floor(inCentury / 4) -
    Math.floor(inCentury / 100) +
    ofYear -
    719468
  );
}

export function dayParts(day: number): DayParts {
  const z = Math.min(LAST, Math.max(FIRST, Math.floor(day))) + 719468;
  const century = Math.floor(z / 146097);
  const rest = z - century * 146097;
  const inCentury = Math.floor(
    (rest - Math.floor(rest / 1460) + Math.floor(rest / 36524) - Math.floor(rest / 146096)) / 365,
  );
  const ofYear = rest - (365 * inCentury + Math.floor(inCentury / 4) - Math.floor(inCentury / 100));
  const m = Math.floor((5 * ofYear + 2) / 153);
  const month = m < 10 ? m + 3 : m - 9;
  return {
    year: inCentury + century * 400 + (month <= 2 ? 1 : 0),
    month,
    date: ofYear - Math.floor((153 * m + 2) / 5) + 1,
  };
}

/** The number of "YYYY-MM-DD", null for anything that is not a real calendar day. */
export function dayNumber(text: unknown): number | null {
  if (typeof text !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(text)) return null;
  return dayOf(+text.slice(0, 4), +text.slice(5, 7), +text.slice(8));
}

export function dayText(day: number): Day {
  const { year, month, date } = dayParts(day);
  return `${String(year).padStart(4, '0')}-${two(month)}-${two(date)}`;
}

/** 0 for Sunday to 6 for Saturday. */
export function weekday(day: number): number {
  return (((day + 4) % 7) + 7) % 7;
}

/** The Monday of the day's week. */
export function mondayOf(day: number): number {
  return day - ((weekday(day) + 6) % 7);
}

/** The same date some months on; the month's last day where it has no such date. */
export function addMonths(day: number, months: number): number {
  const { year, month, date } = dayParts(day);
  const index = year * 12 + month - 1 + months;
  const y = Math.floor(index / 12);
  const m = index - y * 12 + 1;
  return dayOf(y, m, Math.min(date, monthLength(y, m))) ?? (months < 0 ? FIRST : LAST);
}

/** The minute of "HH:MM", null for anything else. "24:00" is read as the end of the day. */
export function clockMinute(text: unknown): number | null {
  if (typeof text !== 'string' || !/^([01]\d|2[0-3]):[0-5]\d$|^24:00$/.test(text)) return null;
  return +text.slice(0, 2) * 60 + +text.slice(3);
}

/** The clock time of a minute; minutes past midnight go round. */
export function clockText(minute: number): Clock {
  const m = ((Math.round(minute) % 1440) + 1440) % 1440;
  return `${two(Math.floor(m / 60))}:${two(m % 60)}`;
}

const two = (n: number): string => (n < 10 ? `0${n}` : String(n));

const formats = new Map<string, Intl.DateTimeFormat>();

function formatOf(zone: string): Intl.DateTimeFormat {
  let format = formats.get(zone);
  if (!format) {
    const options = {
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      hourCycle: 'h23',
      calendar: 'gregory',
      numberingSystem: 'latn',
    } as const;
    try {
      format = new Intl.DateTimeFormat('en', { ...options, timeZone: zone });
    } catch {
      format = new Intl.DateTimeFormat('en', { ...options, timeZone: 'UTC' });
    }
    // Zones are chosen by whoever asks: the memory must not grow with them.
    if (formats.size >= 100) formats.clear();
    formats.set(zone, format);
  }
  return format;
}

interface Local {
  day: number;
  minute: number;
}

/** A screen asks dozens of questions about one moment. */
let last: { ms: number; zone: string; local: Local | null } | undefined;

/** Day and minute of the day at a moment in a zone; null when it is no moment. An unknown zone reads as UTC. */
export function localNow(ms: unknown, zone: string): Local | null {
  if (typeof ms !== 'number' || !(Math.abs(ms) <= 8.64e15)) return null;
  if (last?.ms !== ms || last.zone !== zone) last = { ms, zone, local: readLocal(ms, zone) };
  return last.local;
}

function readLocal(ms: number, zone: string): Local | null {
  const part = { year: 0, month: 0, day: 0, hour: 0, minute: 0 };
  for (const { type, value } of formatOf(zone).formatToParts(ms)) {
    if (type in part) part[type as keyof typeof part] = +value;
  }
  const day = dayOf(part.year, part.month, part.day);
  return day === null ? null : { day, minute: part.hour * 60 + part.minute };
}

/** The zone as it was named, "UTC" when there is none of that name. */
export function knownZone(zone: unknown): string {
  if (typeof zone !== 'string' || zone === '' || zone.length > 60) return 'UTC';
  return formatOf(zone).resolvedOptions().timeZone === 'UTC' ? 'UTC' : zone;
}
