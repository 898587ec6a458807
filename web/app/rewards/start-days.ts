// The days on which something was begun: how long since the last one, and how steady the fortnight was.
import { addDayStr, dayDiffStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { S } from '../core/state.ts';

/** Newest first. What a device in another zone began on its next day may have been on this evening. */
function startedDays(): string[] {
  const days = Array.isArray(S.startDays) ? S.startDays : [];
  const begun = (S.pays ?? []).flatMap(({ at, day }) => (day ? { day, here: dayStr(at) } : []));
  const elsewhere = begun.filter(({ day, here }) => day !== here);
  if (!elsewhere.length) return days;
  const own = new Set(begun.map(({ here }) => here));
  const others = new Set(elsewhere.map(({ day }) => day));
  const here = days.filter((d) => own.has(d) || !others.has(d));
  return [...new Set([...here, ...elsewhere.map((one) => one.here)])].sort().reverse();
}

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
