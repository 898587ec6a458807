// The days on which something was begun: how long since the last one, and how steady the fortnight was.
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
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

/** Sittings begun and work logged today. */
export function sessionsToday(): number {
  return S.dayCount?.date === todayStr() ? S.dayCount.n : 0;
}
