// Work dealt evenly over days.

import type { Ready } from '../context.ts';
import { dayNumber, daysFrom, dayText } from '../days.ts';
import { positive, record } from '../values.ts';

/** A whole number dealt evenly, the earlier ones taking what is over. */
export const dealt = (total: number, over: number): number[] =>
  Array.from({ length: over }, (_, i) => Math.floor(total / over) + (i < total % over ? 1 : 0));

/** Sittings dealt over so many of the days at most, the first and the last among them. */
export function dealtOver(
  days: number[],
  sittings: number,
  most = days.length,
): { day: number; sittings: number }[] {
  const n = Math.min(days.length, sittings, most);
  const apart = (days.length - 1) / Math.max(1, n - 1);
  return dealt(sittings, n).map((count, i) => ({ day: days[Math.round(i * apart)]!, sittings: count }));
}

/** Days on which somebody works, from the first to the last; all of them when every one is a day off. */
export function workingDays(context: Ready, from: number, to: number): number[] {
  const days = daysFrom(from, Math.min(to, from + 400));
  const working = days.filter((day) => context.dailyCapacityMin(dayText(day)) !== 0);
  return working.length > 0 ? working : days;
}

/** Minutes of work as sittings over the working days of a stretch. */
export function schedule(request: unknown, context: Ready): { day: string; minutes: number }[] {
  const r = record(request) ?? {};
  const from = dayNumber(r.from) ?? dayNumber(context.today)!;
  const days = workingDays(context, from, Math.max(from, dayNumber(r.to) ?? from));
  const sitting = Math.max(5, Math.round(positive(r.sitting) ?? context.sessionLen));
  let left = Math.min(100_000, Math.round(positive(r.minutes) ?? 0));
  return dealtOver(days, Math.ceil(left / sitting)).map(({ day, sittings }) => {
    const minutes = Math.min(left, sittings * sitting);
    left -= minutes;
    return { day: dayText(day), minutes };
  });
}
