// When work may happen on a day, and how much focus the day can hold. Everything that plans reads these two.

import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { wb, wbPriority } from '../core/wellbeing.ts';
import { type DayWindow, lightClamp } from './light-days.ts';
import { bedMin, planWakeMin } from './sleep-plan.ts';
import { classSpans, freeDay, keptFree, phaseFactor, unionMinutes } from './timetable.ts';
import { todayDay } from './waking-day.ts';

export type { DayWindow } from './light-days.ts';

export const WINDOW_MODES = ['hours', 'free', 'awake'] as const;

/** The rest of a day is never focus. */
const FOCUS_SHARE = 0.65;
/** A lecture costs its length and getting there. */
const CLASS_COST = 1.15;
const AWAKE_DEFAULT = 960;
const AWAKE_OPEN_MS = 22 * 3_600_000;

export function wokeMin(): number | null {
  const woke = todayDay()?.wokeAt;
  if (!woke) return null;
  const at = new Date(woke);
  return at.getHours() * 60 + at.getMinutes();
}

/** A waking day stays open across midnight. */
export function isAwake(): boolean {
  const d = S.day;
  if (!d?.wokeAt || d.sleptAt) return false;
  return d.date === todayStr() || Date.now() - d.wokeAt < AWAKE_OPEN_MS;
}

/** How long this person is usually awake. */
export function awakeSpanMin(): number {
  const spans = (S.days ?? [])
    .filter((d) => d.wokeAt && d.sleptAt)
    .slice(-14)
    .map((d) => Math.round(((d.sleptAt as number) - (d.wokeAt as number)) / 60_000))
    .filter((m) => m > 240 && m < 1320);
  return spans.length ? Math.round(spans.reduce((a, b) => a + b, 0) / spans.length) : AWAKE_DEFAULT;
}

const chosenDays = (): number[] | null =>
  Array.isArray(S.workDays) && S.workDays.length ? S.workDays.map(Number) : null;

export const workDayOn = (weekday: number): boolean => chosenDays()?.includes(weekday) ?? true;

/** Not on the weekdays without work, and not on a day that is kept free. */
export const workDay = (day?: Day | null): boolean =>
  !day || !scheduleOn() || (workDayOn(weekdayOf(day)) && !freeDay(day));

/** The first working day after a day. */
export function nextWorkDay(day: Day): Day {
  const week = Array.from({ length: 7 }, (_, i) => addDayStr(day, i + 1));
  return week.find(workDay) ?? (week[0] as Day);
}

function windowBase(day: Day): DayWindow {
  if (!workDay(day)) return { start: 0, end: 0 };
  if (S.window === 'free') return { start: 0, end: 1440 };
  const woke = S.window === 'awake' && day === todayStr() ? wokeMin() : null;
  if (woke !== null) {
    // The evening belongs to the day it began on: a wake-up before midnight counts from today's midnight.
    const early = (todayDay()?.wokeAt as number) < new Date().setHours(0, 0, 0, 0);
    const start = early ? 0 : woke;
    return { start, end: Math.min(1440, start + awakeSpanMin()) };
  }
  const start = hhmmToMin(S.hours?.start) ?? 480;
  const end = hhmmToMin(S.hours?.end) ?? 1320;
  // Hours that run past midnight: the day has the part before it.
  return { start, end: end > start ? end : 1440 };
}

const NOON = 720;

/** "Until 1 am" is past midnight: it ends the evening before. */
export const isNight = (minute: number): boolean => minute < 360;

/** Where bedtime ends a day. One after midnight leaves the evening whole, and one in the morning, after a night at work, the day. */
export function endByBed({ start, end }: DayWindow): number {
  const bed = bedMin();
  return bed !== null && bed > Math.max(start, NOON) ? Math.min(end, bed) : end;
}

/** While wellbeing comes first, work stands between waking and bedtime. */
function wbClampWindow(w: DayWindow, day: Day): DayWindow {
  if (!wbPriority() || !w.end) return w;
  const woke = wb().irregular ? null : ((day === todayStr() ? wokeMin() : null) ?? planWakeMin());
  const start = woke !== null && woke > w.start && woke < w.end ? woke : w.start;
  return { start, end: endByBed({ start, end: w.end }) };
}

function windowOf(day: Day): DayWindow {
  const w = wbClampWindow(windowBase(day), day);
  if (!w.end) return w;
  const said = hhmmToMin(S.dayEnds?.[day]);
  if (said !== null) {
    const end = isNight(said) ? 1440 : said;
    w.start = Math.min(w.start, end);
    w.end = end;
  }
  const start = hhmmToMin(S.dayStarts?.[day]);
  if (start !== null && start < w.end) w.start = start;
  return lightClamp(w, day);
}

const todaysWindow = oncePerPaint(() => windowOf(todayStr()));

export const windowFor = (day: Day): DayWindow => ({
  ...(day === todayStr() ? todaysWindow() : windowOf(day)),
});

/** Minutes that are spoken for. What is kept free takes no more than it does of the day's window. */
function takenOn(day: Day, { start, end }: DayWindow): number {
  const kept = classSpans(day, keptFree).map((c) => ({
    from: Math.max(start, c.from),
    to: Math.min(end, c.to),
  }));
  return unionMinutes([...classSpans(day, (e) => !keptFree(e)), ...kept]);
}

/** Minutes of focus a day can hold. Only a day off holds none. */
export function dailyCapacityFor(day: Day): number {
  if (!workDay(day)) return 0;
  const w = windowFor(day);
  const ahead = S.window === 'awake' && day === todayStr() && isAwake();
  const span = Math.max(60, w.end - (ahead ? Math.max(w.start, nowMin()) : w.start));
  const cap =
    S.capMode === 'fixed' ? Math.max(30, Math.min(16, Number(S.capHours) || 10) * 60) : span * FOCUS_SHARE;
  return Math.max(30, Math.round((cap - takenOn(day, w) * CLASS_COST) * phaseFactor(day)));
}

export const dailyCapacity = (): number => dailyCapacityFor(todayStr());

/** The same, of today no more than the minutes until its window ends. */
export const capacityLeft = (day: Day): number =>
  day === todayStr()
    ? Math.min(dailyCapacity(), Math.max(0, windowFor(day).end - nowMin()))
    : dailyCapacityFor(day);
