// When somebody answers. An office, a practice or an authority is reached on a weekday, by day; whoever is called at home, at
// any time.
import type { Span } from '../../../server/engine/types.ts';
import { board } from '../base/board.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, dayAt, todayStr, weekdayOf } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { anchorFrom, isAnchor } from '../day/cues.ts';
import { workDay } from '../day/day-window.ts';
import { classSpans } from '../day/timetable.ts';
import { errandOf } from './errands.ts';
import { lastDay } from './measures.ts';
import { isTimed, movesFreely } from './what.ts';

/** From when to when one begins with it: at five it is over. */
const OPEN: Span = { from: 9 * 60, to: 16 * 60 + 45 };
/** Whoever is at work all that time reaches those who begin early or stay longer. */
const WIDE: Span = { from: 8 * 60, to: 17 * 60 + 45 };
/** A call, and getting to it. */
const ROOM_MIN = 25;
const COUNTERS = ['bank', 'post', 'hair'];

/** From when on somebody wants to do it: "tonight", "after 3". */
export function wantedFrom({ anchor, win }: TaskRecord): number | null {
  return hhmmToMin(win?.from) ?? (isAnchor(anchor) ? anchorFrom(anchor) : null);
}

const needs = (task: TaskRecord): boolean =>
  !isTimed(task) &&
  task.kind !== 'event' &&
  task.kind !== 'travel' &&
  (board.choreOf?.(task.name ?? '').office || COUNTERS.includes(errandOf(task)?.kind ?? '')) &&
  (wantedFrom(task) ?? 0) < OPEN.to;

function hoursOf(day: Day): Span {
  let free = OPEN.from;
  for (const { from, to } of classSpans(day).sort((a, b) => a.from - b.from)) {
    if (from - free >= ROOM_MIN) return OPEN;
    free = Math.max(free, to);
  }
  return OPEN.to - free >= 0 ? OPEN : WIDE;
}

const known = oncePerPaint(() => new Map<Day, Span>());
function hoursOn(day: Day): Span {
  let hours = known().get(day);
  if (!hours) known().set(day, (hours = hoursOf(day)));
  return hours;
}

const isClosed = (day: Day): boolean => day === todayStr() && nowMin() > hoursOn(day).to;

/** The minutes of a day between which it can be begun. Null where that doesn't matter, or can't be helped any more. */
export const openHours = (task: TaskRecord, day: Day = todayStr()): Span | null =>
  needs(task) && !isClosed(day) ? hoursOn(day) : null;

/** Somebody gave it this day, and still meant it once the offices were closed. */
function wasPut(task: TaskRecord, day: Day): boolean {
  const { to } = hoursOn(day);
  const touched = Math.max(task.created ?? 0, task.editedAt ?? 0);
  return task.day === day && (!isClosed(day) || touched >= dayAt(day, 0, to).getTime());
}

/** The first day from one on that somebody is reached on, if it can still be done in time then. */
export function openDay(task: TaskRecord, day: Day): Day {
  const isWeekday = (on: Day) => weekdayOf(on) % 6 !== 0;
  if (!needs(task) || !movesFreely(task) || (isWeekday(day) && !isClosed(day)) || wasPut(task, day))
    return day;
  const week = Array.from({ length: 7 }, (_, i) => addDayStr(day, i + 1));
  const next = week.find((on) => isWeekday(on) && workDay(on));
  const last = lastDay(task);
  return next && (!last || next <= last || last < day) ? next : day;
}

/** It can be begun now: somebody answers, or it can't wait until they do. */
export function isOpenNow(task: TaskRecord): boolean {
  const today = todayStr();
  return (
    !needs(task) || (openDay(task, today) === today && (isClosed(today) || nowMin() >= hoursOn(today).from))
  );
}
