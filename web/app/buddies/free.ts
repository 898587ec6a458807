// When this person and everybody they are linked with have time at once. Of the others only that they are busy is known,
// and never with what.
import { hhmmToMin } from '../base/clock.ts';
import { addDayStr, dayAt, todayStr, weekdayOf } from '../base/days.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { instantOf } from '../core/others.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { list, records } from '../core/records/hold.ts';
import { S } from '../core/state.ts';
import { classOnDate } from '../day/shown.ts';
import { classSpans } from '../day/timetable.ts';

/** Minutes after midnight here. */
type Span = readonly [from: number, to: number];

const DAY_MIN = 1440;
const MIN_MS = 60_000;
/** Shorter than this nobody meets. */
const SHORTEST = 45;
const USUAL = { start: 480, end: 1320 };

/** One for each linked buddy, as the server told last. */
export let buddyFree: readonly Plain[] = [];

export function setBuddyFree(told: unknown): void {
  buddyFree = records(told);
}

const without = (free: readonly Span[], from: number, to: number): Span[] =>
  free.flatMap(([start, end]): Span[] => {
    if (to <= start || from >= end) return [[start, end]];
    return [...(from > start ? [[start, from] as const] : []), ...(to < end ? [[to, end] as const] : [])];
  });

/** Their busy stretches on a day that begins at `midnight` here. */
function busyOn({ spans, busy }: Plain, day: string, midnight: number): Span[] {
  if (!Array.isArray(spans))
    return (records(busy) as unknown as TimetableEntry[])
      .filter((entry) => classOnDate(entry, day))
      .map(({ start, end }) => [hhmmToMin(start) ?? DAY_MIN, hhmmToMin(end) ?? 0] as const)
      .filter(([from, to]) => to > from);
  const minute = (at: unknown) => Math.round(((instantOf(at) ?? Number.NaN) - midnight) / MIN_MS);
  return spans
    .map((pair) => list(pair))
    .map(([start, end]) => [minute(start), minute(end)] as const)
    .filter(([from, to]) => to > 0 && from < DAY_MIN)
    .map(([from, to]) => [Math.max(0, from), Math.min(DAY_MIN, to)] as const);
}

/** What all of them have free on a weekday of the coming seven days. */
export function sharedFree(weekday: number): Span[] {
  const today = todayStr();
  const day = addDayStr(today, (weekday - weekdayOf(today) + 7) % 7);
  const midnight = dayAt(day, 0);
  const { start, end } = S.hours;
  let free: Span[] =
    S.window === 'free' ? [[0, DAY_MIN]] : [[hhmmToMin(start) ?? USUAL.start, hhmmToMin(end) ?? USUAL.end]];
  for (const { from, to } of classSpans(day)) free = without(free, from, to);
  for (const buddy of buddyFree) {
    for (const [from, to] of busyOn(buddy, day, midnight.getTime())) free = without(free, from, to);
    const { window, tzMin } = buddy;
    if (!isRecord(window)) continue;
    const shift = Number.isFinite(tzMin) ? -midnight.getTimezoneOffset() - Number(tzMin) : 0;
    const [opens, closes] = [Number(window['start']) + shift, Number(window['end']) + shift];
    free = free.map(([from, to]) => [Math.max(from, opens), Math.min(to, closes)] as const);
  }
  return free.filter(([from, to]) => to - from >= SHORTEST);
}
