// What repeats is never finished: its round is, and it comes back on its next day.
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';

/** The next day after one on which it comes. */
export function nextRound(recur: TaskRecord['recur'], after = todayStr()): Day {
  let day = addDayStr(after, 1);
  while (recur === 'weekdays' && weekdayOf(day) % 6 === 0) day = addDayStr(day, 1);
  return day;
}

/** Ends today's round of a task. False for one that doesn't repeat. */
export function endRound(task: TaskRecord): boolean {
  if (!task.recur) return false;
  task.sessionsLeft = task.sessionsTotal || 1;
  task.snoozeUntil = nextRound(task.recur);
  // The next round has all of them before it.
  if (task.steps) task.steps = task.steps.map((step) => ({ ...step, done: false }));
  return true;
}
