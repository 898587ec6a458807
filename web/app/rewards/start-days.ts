// The days on which something was begun: how long since the last one, and how steady the fortnight was.
import { addDayStr, dayDiffStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { S } from '../core/state.ts';

/** Newest first. */
const startedDays = (): string[] => (Array.isArray(S.startDays) ? S.startDays : []);

/** Whole days since the newest of them; null when there is none. */
export function daysSinceStart(): number | null {
  const last = startedDays()[0];
  return validDay(last) ? dayDiffStr(last, todayStr()) : null;
}

/** How many of today and the thirteen days before it had a start. */
export function rhythmRate(): number {
  const from = addDayStr(todayStr(), -13);
  return startedDays().filter((d) => validDay(d) && d >= from).length;
}

const TWO_DAYS_MS = 2 * 86_400_000;

/**
 * Sittings begun and work logged today. The count may be that of a device in another zone: what was paid says which of
 * it was on this one's day.
 */
export function sessionsToday(): number {
  const today = todayStr();
  const { date = '', n = 0 } = S.dayCount ?? {};
  let count = date === today ? n : 0;
  for (const { at, day } of S.pays ?? []) {
    if (!day || Math.abs(Date.now() - at) > TWO_DAYS_MS) continue;
    count += Number(dayStr(at) === today) - Number(day === today && date === today);
  }
  return Math.max(0, count);
}
