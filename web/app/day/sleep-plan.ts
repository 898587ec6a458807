// When somebody has been sleeping, and the bedtime to plan tonight with.

import { hhmmToMin, nowMin } from '../base/clock.ts';
import { DAY_MS } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { wb, wbOn } from '../core/wellbeing.ts';
import { todayDay } from './waking-day.ts';

/** Bedtime moves no further than this from where sleep has been starting: nobody sleeps two hours earlier at will. */
const BED_STEP_MIN = 30;
const NIGHTS = 7;
/** So many nights say more than a setting. */
const ENOUGH = 3;
const DAYS_BACK = 10;
export const SHORT_BY_MIN = 90;
const HOUR_MS = 3_600_000;

export interface Night {
  sleptAt: Instant;
  wokeAt: Instant;
  mins: number;
}

export const tsMin = (at: Instant): number => {
  const time = new Date(at);
  return time.getHours() * 60 + time.getMinutes();
};

/** Minutes from one time of day to the next occurrence of another. */
export const untilMin = (from: number, to: number): number => (((to - from) % 1440) + 1440) % 1440;

/** The shorter way round the clock: -720 to 719. */
const signedMin = (minutes: number): number => untilMin(-720, minutes) - 720;

const round5 = (minute: number): number => (Math.round(untilMin(0, minute) / 5) * 5) % 1440;

function midOf(list: readonly number[]): number | null {
  const sorted = [...list].sort((a, b) => a - b);
  const half = sorted.length >> 1;
  const high = sorted[half];
  if (high === undefined) return null;
  return sorted.length % 2 ? high : Math.round(((sorted[half - 1] as number) + high) / 2);
}

/** The latest nights, the oldest first: from a sleep to the next wake-up. */
export function recentNights(count = NIGHTS): Night[] {
  const days = [...(S.days ?? []), ...(S.day ? [S.day] : [])]
    .filter((d) => d.wokeAt || d.sleptAt)
    .sort((a, b) => (a.wokeAt || a.sleptAt || 0) - (b.wokeAt || b.sleptAt || 0));
  const since = Date.now() - DAYS_BACK * DAY_MS;
  const nights: Night[] = [];
  for (const [i, next] of days.entries()) {
    const sleptAt = days[i - 1]?.sleptAt;
    const { wokeAt } = next;
    if (!sleptAt || !wokeAt || wokeAt < since) continue;
    const mins = Math.round((wokeAt - sleptAt) / 60_000);
    if (mins >= 60 && mins <= 960) nights.push({ sleptAt, wokeAt, mins });
  }
  return nights.slice(-count);
}

/** A time typed twelve hours off, and what it should be. */
interface Flip {
  key: 'wake' | 'bedtime';
  val: number;
}

const FLIP_WITHIN = 180;

/** Found when the night between the two is `least` minutes away from the goal, and half a day's turn puts it right. */
export function spanFlip(bed: number | null, wake: number | null, goal: number, least: number): Flip | null {
  if (bed === null || wake === null) return null;
  const off = (b: number, w: number) => Math.abs(untilMin(b, w) - goal);
  if (off(bed, wake) < least) return null;
  const flips = [
    { key: 'wake' as const, val: (wake + 720) % 1440, off: off(bed, wake + 720) },
    { key: 'bedtime' as const, val: (bed + 720) % 1440, off: off(bed + 720, wake) },
  ].sort((a, b) => a.off - b.off);
  const [best] = flips;
  return best && best.off < FLIP_WITHIN ? { key: best.key, val: best.val } : null;
}

export interface SleepPlan {
  /** Tonight's bedtime, in minutes of the day. */
  bed: number;
  /** Where it is heading: the wake-up less the sleep to have. */
  ideal: number;
  wake: number | null;
  /** Where sleep has been starting. */
  typical: number;
  /** The usual length of a night. */
  avg: number | null;
  nights: number;
  /** Tonight is earlier (-1) or later (1) than sleep has been starting. */
  move: -1 | 0 | 1;
}

/** Set so far from the goal, a wake-up was typed for the wrong half of the day. */
const TYPED_WRONG = 300;

/** Tonight, as far as it can be known. For hours that change there is no bedtime. */
export const sleepPlan = oncePerPaint((): SleepPlan | null => {
  const set = wb();
  if (set.irregular) return null;
  const usual = hhmmToMin(set.bedtime);
  const goal = set.sleepH * 60;
  const recent = recentNights();
  const nights = recent.length;
  const avg = nights ? Math.round(recent.reduce((sum, n) => sum + n.mins, 0) / nights) : null;
  let wake = hhmmToMin(set.wake);
  if (usual !== null && spanFlip(usual, wake, goal, TYPED_WRONG)) wake = (usual + goal) % 1440;
  let typical = usual;
  if (nights >= ENOUGH) {
    wake ??= midOf(recent.map((n) => tsMin(n.wokeAt)));
    // Past midnight is later, not earlier.
    const starts = recent.map((n) => tsMin(n.sleptAt)).map((m) => (m < 720 ? m + 1440 : m));
    typical = (midOf(starts) as number) % 1440;
  }
  if (wake === null)
    return usual === null ? null : { bed: usual, ideal: usual, wake, typical: usual, avg, nights, move: 0 };
  const ideal = untilMin(goal, wake);
  typical ??= ideal;
  const known = { ideal, wake, typical, avg, nights };
  const off = signedMin(typical - ideal);
  if (off > BED_STEP_MIN) return { ...known, bed: round5(typical - BED_STEP_MIN), move: -1 };
  if (off >= -BED_STEP_MIN) return { ...known, bed: ideal, move: 0 };
  const later = round5(typical + BED_STEP_MIN);
  // Never past the bedtime that was asked for.
  return usual !== null && signedMin(later - usual) > 0
    ? { ...known, bed: usual, move: 0 }
    : { ...known, bed: later, move: 1 };
});

/** Tonight's bedtime in minutes of the day: the one time that planning, winding down and rewards go by. */
export const bedMin = (): number | null => sleepPlan()?.bed ?? null;

export const planWakeMin = (): number | null => sleepPlan()?.wake ?? hhmmToMin(wb().wake);

/** The bedtime in the settings, by which past nights are read. */
export const usualBedMin = (): number | null => (wb().irregular ? null : hhmmToMin(wb().bedtime));

/** After bedtime nothing pays extra: working late is never worth more. */
const LATE_MIN = 360;

export function pastBedtime(): boolean {
  const bed = wbOn() ? bedMin() : null;
  if (bed === null) return false;
  const since = untilMin(bed, nowMin());
  return since > 0 && since <= LATE_MIN;
}

/** The morning after too little sleep: shorter work is offered first. */
export function shortNight(): boolean {
  const woke = wbOn() && todayDay()?.wokeAt;
  if (!woke || Date.now() - woke >= 4 * HOUR_MS) return false;
  const [night] = recentNights(1);
  return night?.wokeAt === woke && night.mins < wb().sleepH * 60 - SHORT_BY_MIN;
}
