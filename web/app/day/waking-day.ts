// The waking day: from a wake-up to the sleep that ends it.
import { hhmmToMin } from '../base/clock.ts';
import { addDayStr, dayAt, dayStr, todayStr } from '../base/days.ts';
import type { Day, Instant } from '../core/plain.ts';
import type { WakingDay } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';

/** Today's waking day, once it has begun. */
export const todayDay = (): WakingDay | null => (S.day?.date === todayStr() ? S.day : null);

const HOUR_MS = 3_600_000;
/** Waking days kept beside the current one. */
const DAYS_KEPT = 60;

/** The last moment at that o'clock which isn't after another. */
export function lastAt(hhmm: string | null | undefined, by: Instant): Instant | null {
  const min = hhmmToMin(hhmm);
  if (min === null) return null;
  const on = (day: Day) => dayAt(day, Math.floor(min / 60), min % 60).getTime();
  const last = on(dayStr(by));
  return last <= by ? last : on(addDayStr(dayStr(by), -1));
}

/** Who says at 07:56 that they woke at eight means now, and at 00:10 that it was 23:40 means last night. */
const AHEAD_MS = 30 * 60_000;

export const atBefore = (hhmm: string | null | undefined): Instant =>
  Math.min(Date.now(), lastAt(hhmm, Date.now() + AHEAD_MS) ?? Date.now());

/** A night belongs to the date of its evening. */
export const nightOf = (at: Instant): Day => {
  const day = dayStr(at);
  return new Date(at).getHours() < 12 ? addDayStr(day, -1) : day;
};

function keepDay(day: WakingDay | null | undefined): void {
  if (day?.date) S.days = [...(S.days ?? []), day].slice(-DAYS_KEPT);
}

/** A second wake-up on the same open day replaces the first. */
export function writeWake(wokeAt: Instant): void {
  const today = todayStr();
  if (S.day && (S.day.date !== today || S.day.sleptAt)) keepDay(S.day);
  S.day = { date: today, wokeAt, sleptAt: null };
}

/** Writes a sleep onto the waking day it ends. */
export function recordSleep(at: Instant): void {
  const day = S.day;
  const woke = day?.wokeAt;
  const slept = day?.sleptAt;
  const ends = woke && !slept && at > woke && at - woke < 24 * HOUR_MS;
  const corrects = slept && at > slept && at - slept < 8 * HOUR_MS;
  if (day && (ends || corrects)) {
    day.sleptAt = at;
    return;
  }
  const own = { date: nightOf(at), wokeAt: null, sleptAt: at };
  if (woke && at <= woke) {
    // Last night's, said after waking.
    const before = S.days?.at(-1);
    if (before && !before.sleptAt && (!before.wokeAt || before.wokeAt < at)) before.sleptAt = at;
    else keepDay(own);
    return;
  }
  keepDay(day);
  S.day = own;
}

/** A time later in the day than the wake-up of the day that is still open is that evening. */
export function asleepAt(hhmm: string | null | undefined): Instant {
  const at = atBefore(hhmm);
  const day = S.day;
  if (!day?.wokeAt || day.sleptAt || at > day.wokeAt) return at;
  const evening = new Date(at);
  evening.setDate(evening.getDate() + 1);
  return evening.getTime() - day.wokeAt < 24 * HOUR_MS ? evening.getTime() : at;
}
