// Work dealt evenly over days.

import type { Ready } from '../context.ts';
import { dayNumber, daysFrom, dayText } from '../days.ts';
import { ceil, floor, max, min, positive, record, round } from '../values.ts';

/** Into so many parts one piece of work is divided at most. */
export const MOST_PARTS = 14;

/** A whole number dealt evenly, the earlier ones taking what is over. */
export const dealt = (total: number, over: number): number[] =>
  Array.from({ length: over }, (_, i) => floor(total / over) + (i < total % over ? 1 : 0));

/** So many of the days, evenly: from the first on, or with half a step before them. */
export const spaced = (days: number[], count: number, before = 0): number[] =>
  Array.from({ length: days.length && count }, (_, i) => days[floor(((i + before) * days.length) / count)]!);

/** Sittings dealt over the days, none of which is named twice. */
export const dealtOver = (days: number[], sittings: number, most = days.length, before = 0) => {
  const n = min(days.length, sittings, most);
  const counts = dealt(sittings, n);
  return spaced(days, n, before).map((day, i) => ({ day, sittings: counts[i]! }));
};

/** Days on which somebody works, from the first to the last; all of them when every one is a day off. */
export const workingDays = (context: Ready, from: number, to: number): number[] => {
  const days = daysFrom(from, min(to, from + 400));
  const working = days.filter((day) => context.dailyCapacityMin(dayText(day)) !== 0);
  return working.length > 0 ? working : days;
};

/** Minutes of work as sittings dealt over the days; the last one has what is left. */
export const minutesOver = (
  days: number[],
  minutes: number,
  sitting: number,
): { day: number; minutes: number }[] => {
  let left = minutes;
  return dealtOver(days, ceil(minutes / sitting)).map(({ day, sittings }) => {
    const part = min(left, sittings * sitting);
    left -= part;
    return { day, minutes: part };
  });
};

export const schedule = (request: unknown, context: Ready): { day: string; minutes: number }[] => {
  const r = record(request) ?? {};
  const from = dayNumber(r.from) ?? dayNumber(context.today)!;
  const days = workingDays(context, from, max(from, dayNumber(r.to) ?? from));
  const sitting = max(5, round(positive(r.sitting) ?? context.sessionLen));
  const minutes = min(100_000, round(positive(r.minutes) ?? 0));
  return minutesOver(days, minutes, sitting).map((part) => ({ ...part, day: dayText(part.day) }));
};
