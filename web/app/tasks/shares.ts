// Which days a piece of work is done on, and how much of it on each. Most of it is done on one day; what is long for one
// is dealt over the days before it is due.
import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { dailyCapacityFor, focusFor, nextWorkDay, workDay } from '../day/day-window.ts';
import { classMinutesOn } from '../day/timetable.ts';
import { doneToday } from './day-plan.ts';
import { isLastChance } from './last-chance.ts';
import { dueHour, howLong, isOpen, lastDay, movesFreely, taskDay, timedMin } from './measures.ts';

/** Nobody does more of one thing on a day that it doesn't have to be done on. */
const LONG_MIN = 240;
/** Of what is long, a day takes about so much, or what its deadline asks for and the day holds. */
const SHARE_MIN = 120;
const MOST_DAYS = 60;
const DAY_MIN = 1440;

/** So many fixed hours are a day of work. */
const WORK_MIN = 390;

/** Beside a day of work, or between two nights of it, there are a few hours: they are no day for what is long. */
const isTight = (day: Day): boolean =>
  workDay(day) && (dailyCapacityFor(day) < SHARE_MIN || classMinutesOn(day) >= WORK_MIN);

/** What somebody gave a day stays on it whole, if any day can hold so much. Else it begins there. */
const isLong = (task: TaskRecord, left: number, first: Day): boolean =>
  (left > LONG_MIN || (left > SHARE_MIN && isTight(first) && !!lastDay(task))) &&
  movesFreely(task) &&
  !task.blockMin &&
  !task.whole &&
  (!task.day || left > (dailyCapacityFor(first) || left));

/** The days from one on that can hold work before it is due. The day it is due on is for what went wrong. */
function daysFrom(first: Day, last: Day | null): Day[] {
  const end = last && last > first ? addDayStr(last, -1) : (last ?? addDayStr(first, MOST_DAYS));
  const days: Day[] = [];
  for (let day = first; day <= end && days.length < MOST_DAYS; day = addDayStr(day, 1))
    if (workDay(day)) days.push(day);
  return days.length ? days : [first];
}

/** So much of each day that all of it is done: evenly, but no day is given more than it holds while others still can. */
function evenly(minutes: number, room: readonly number[], usual: number): number[] {
  const all = room.reduce((sum, r) => sum + r, 0);
  if (all <= minutes) return room.map((r) => (all ? (r * minutes) / all : minutes / room.length));
  let [level, left, days] = [0, minutes, room.length];
  for (const least of [...room].sort((a, b) => a - b)) {
    level = left / days;
    if (least >= level) break;
    left -= least;
    days--;
  }
  const share = Math.max(usual, level);
  return room.map((r) => Math.min(r, share));
}

/** How a task's minutes fall on days when it begins on one. */
function dealt(task: TaskRecord, first: Day): Map<Day, number> {
  const { left, sitting } = howLong(task);
  // What goes on past midnight from its hour has its minutes on both days.
  const at = timedMin(task);
  const past = at === null ? 0 : at + left - DAY_MIN;
  if (past > 0 && past < left)
    return new Map([
      [first, left - past],
      [addDayStr(first, 1), past],
    ]);
  if (!isLong(task, left, first)) return new Map([[first, left]]);
  // What is late has no day left to be done by: one day isn't given all of it.
  const last = lastDay(task);
  const days = daysFrom(first, last && last < first ? null : last);
  // What was done this morning was part of today's share.
  const done = first === todayStr() ? doneToday(task.id) : 0;
  const free = Math.min(SHARE_MIN, dailyCapacityFor(first));
  const evening = Math.max(1, Math.floor(free / sitting)) * sitting;
  const parts = evenly(left + done, days.map(focusFor), isTight(first) ? evening : SHARE_MIN);
  const out = new Map<Day, number>();
  let rest = left;
  for (const [i, day] of days.entries()) {
    const share = Math.ceil((parts[i] as number) / sitting) * sitting;
    const minutes = Math.min(rest, day === first ? Math.max(0, share - done) : share);
    if (minutes > 0) out.set(day, minutes);
    rest -= minutes;
    if (rest <= 0) break;
  }
  return out;
}

const dayOff = oncePerPaint(() => !workDay(todayStr()));

/** It waits for a free hour, on whatever day there is one. */
const isBacklog = (task: TaskRecord): boolean =>
  movesFreely(task) &&
  !lastDay(task) &&
  !task.day &&
  !task.snoozeUntil &&
  !task.goalId &&
  task.priority !== 3;

/** The backlog in its order. */
const backlog = oncePerPaint(
  () =>
    new Map(
      S.tasks
        .filter((task) => isOpen(task) && bucketOf(task) === 'now' && isBacklog(task))
        .map((task, i) => [task, i]),
    ),
);

/** So much of it goes on from a day off to each day after it: all of it would fill the next one. */
const WAITING_A_DAY = 3;

/**
 * On a day off stands what somebody put there and what can't wait. The rest begins on the next days with work. On a day
 * that work was moved off, the backlog doesn't take its place: it is on no day then.
 */
function ownFirst(task: TaskRecord): Day | null {
  const day = taskDay(task);
  if (day !== todayStr() || !movesFreely(task)) return day;
  const waits = backlog().get(task);
  if (!dayOff()) return day;
  const put = !task.goalId && (task.day === day || task.snoozeUntil === day);
  if (put || dueHour(task)?.day === day || isLastChance(task, day)) return day;
  let next = nextWorkDay(day);
  for (let n = WAITING_A_DAY; n <= (waits ?? 0); n += WAITING_A_DAY) next = nextWorkDay(next);
  return next;
}

/** The same, where somebody has to answer. */
function firstDay(task: TaskRecord): Day | null {
  const day = ownFirst(task);
  return day && (board.openDay?.(task, day) ?? day);
}

const known = oncePerPaint(() => new Map<TaskRecord, Map<Day, number>>());

/** The days a task is worked on, each with its minutes. */
export function sharesOf(task: TaskRecord): ReadonlyMap<Day, number> {
  const kept = known();
  let shares = kept.get(task);
  if (!shares) {
    const first = firstDay(task);
    kept.set(task, (shares = first ? dealt(task, first) : new Map()));
  }
  return shares;
}

/** The same if it began on another day. */
export const sharesFrom = (task: TaskRecord, first: Day): ReadonlyMap<Day, number> => dealt(task, first);

/** Minutes of work that a day has of a task. Nothing is owed for what is done. */
export const minutesOn = (task: TaskRecord, day: Day = todayStr()): number =>
  isOpen(task) ? (sharesOf(task).get(day) ?? 0) : 0;
