// Days are "YYYY-MM-DD" texts of the application's clock. A step of days is one of the calendar, taken at
// noon: the nights on which clocks change are 23 or 25 hours long.

export const DAY_MS = 86_400_000;

/** English in every language: the planner's request is written with them. 0 is Sunday. */
export const WEEKDAYS = [
  'Sunday',
  'Monday',
  'Tuesday',
  'Wednesday',
  'Thursday',
  'Friday',
  'Saturday',
] as const;
export const WD_SHORT = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] as const;

const two = (n: number) => (n < 10 ? `0${n}` : String(n));

function named(d: Date): string {
  return `${String(d.getFullYear()).padStart(4, '0')}-${two(d.getMonth() + 1)}-${two(d.getDate())}`;
}

/** The day of an instant; of now when none is given. */
export function dayStr(time?: number | string | Date | null): string {
  return named(time == null ? new Date() : new Date(time));
}

export const todayStr = (): string => named(new Date());

const MONTH_DAYS = [31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31] as const;

/** A real day of the calendar, written as "YYYY-MM-DD". */
export function validDay(d: unknown): d is string {
  if (typeof d !== 'string' || !/^\d{4}-\d{2}-\d{2}$/.test(d)) return false;
  const [y, m, day] = [+d.slice(0, 4), +d.slice(5, 7), +d.slice(8)];
  const leap = m === 2 && y % 4 === 0 && (y % 100 !== 0 || y % 400 === 0) ? 1 : 0;
  return m >= 1 && m <= 12 && day >= 1 && day <= (MONTH_DAYS[m - 1] as number) + leap;
}

/** The local start of a day, or a given hour of it. */
export function dayAt(day: string, hour = 0, minute = 0): Date {
  const d = new Date(+day.slice(0, 4), +day.slice(5, 7) - 1, +day.slice(8, 10), hour, minute);
  return d;
}

/** The day n days after `day`, by the calendar. */
export function addDayStr(day: string, n: number): string {
  const by = Number.isFinite(n) ? n : 0;
  if (!validDay(day)) return dayStr(new Date(`${day}T00:00`).getTime() + by * DAY_MS);
  return named(new Date(+day.slice(0, 4), +day.slice(5, 7) - 1, +day.slice(8) + by, 12));
}

/** Whole days from a to b: positive when b is later. */
export function dayDiffStr(a: string, b: string): number {
  return Math.round((dayAt(b).getTime() - dayAt(a).getTime()) / DAY_MS);
}

/** 0 is Sunday. */
export const weekdayOf = (day: string): number => dayAt(day, 12).getDay();

/** The Monday of the week a day lies in. */
export const mondayOf = (day: string): string => addDayStr(day, -((weekdayOf(day) + 6) % 7));

/** The first day from today on that falls on a weekday. */
export function nextWeekday(weekday: number): string {
  const today = todayStr();
  return addDayStr(today, (weekday - weekdayOf(today) + 7) % 7);
}
