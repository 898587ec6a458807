// Which days a piece of work is done on, and its minutes on each. Most of it is done on one day; what is long for one was
// dealt over several.
import { addDayStr, dayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import { dealtBy } from '../core/records/task.ts';
import type { TaskRecord } from '../core/task.ts';
import { isOpen, lastDay, movesFreely, placeMinutes, taskDay, timedMin } from './measures.ts';

/** Nobody does more of one thing in a day. */
const LONG_MIN = 240;
/** Of long work that isn't dealt, a day has so much. */
const SHARE_MIN = 120;
const DAY_MIN = 1440;

const mayPart = (task: TaskRecord): boolean => movesFreely(task) && !task.blockMin && !task.whole;

const doneOn = (task: TaskRecord, day: Day): number =>
  (task.worked ?? []).reduce((sum, { at, mins }) => sum + (dayStr(at) === day ? mins : 0), 0);

/** How it was dealt, as long as it still begins on that day. */
function dealtDays(task: TaskRecord, first: Day): [Day, number][] | null {
  const { dealt } = task;
  if (!dealt || dealt.of !== dealtBy(task) || !mayPart(task)) return null;
  const days = Object.entries(dealt.days).sort(([a], [b]) => (a < b ? -1 : 1));
  const [begins] = days[0] as [Day, number];
  return begins === first || (begins < first && first === todayStr()) ? days : null;
}

/** Too long for one day, what was done of it today included. */
export const takesDays = (task: TaskRecord): boolean =>
  mayPart(task) && placeMinutes(task) + doneOn(task, todayStr()) > LONG_MIN;

/** Long work with a deadline ahead, of which nobody has said yet how much each day has. */
export const isToDeal = (task: TaskRecord): boolean =>
  isOpen(task) && (lastDay(task) ?? '') >= todayStr() && takesDays(task) && !dealtDays(task, taskDay(task));

function daysFor(task: TaskRecord): Map<Day, number> {
  const first = taskDay(task);
  const left = placeMinutes(task);
  // What goes on past midnight from its hour has its minutes on both days.
  const past = (timedMin(task) ?? 0) + left - DAY_MIN;
  if (timedMin(task) !== null && past > 0 && past < left)
    return new Map([
      [first, left - past],
      [addDayStr(first, 1), past],
    ]);
  const dealt = dealtDays(task, first);
  if (!dealt && !takesDays(task)) return new Map([[first, left]]);
  const ahead = (dealt ?? []).filter(([day]) => day > first);
  const laid = ahead.reduce((sum, [, minutes]) => sum + minutes, 0);
  const done = first === todayStr() ? doneOn(task, first) : 0;
  // What was worked goes off the first day; what goes beyond that, off the last.
  let rest = dealt ? left : Math.min(left, SHARE_MIN - done);
  const out = new Map<Day, number>();
  for (const [day, minutes] of [[first, rest - laid] as const, ...ahead]) {
    const here = Math.min(rest, minutes);
    if (here > 0) out.set(day, here);
    rest -= Math.max(0, here);
  }
  return out;
}

const known = oncePerPaint(() => new Map<TaskRecord, Map<Day, number>>());

/** The days a task is worked on, each with its minutes. */
export function daysOf(task: TaskRecord): ReadonlyMap<Day, number> {
  const kept = known();
  let days = kept.get(task);
  if (!days) kept.set(task, (days = daysFor(task)));
  return days;
}

/** Minutes of work that a day has of a task. Nothing is owed for what is done. */
export const minutesOn = (task: TaskRecord, day: Day = todayStr()): number =>
  isOpen(task) ? (daysOf(task).get(day) ?? 0) : 0;
