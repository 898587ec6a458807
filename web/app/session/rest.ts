// What is left of a task when a sitting on it ends before its time.

import { nowMin } from '../base/clock.ts';
import { sess } from '../core/running.ts';
import { isVoyage, type TaskRecord } from '../core/task.ts';
import {
  blockProgress,
  findTask,
  isAppointment,
  sittingMin,
  timedMin,
  typedMinutes,
  whatIs,
} from '../tasks/measures.ts';
import { giveBack } from '../tasks/timed.ts';
import { satElsewhere } from './awake.ts';

/** No sitting is shorter, and no rest smaller. */
const SHORTEST_MIN = 5;

const atLeast = (minutes: number): number => Math.max(SHORTEST_MIN, Math.round(minutes));

/** Work from the plan has something to come back to; a voyage that nobody named hasn't. */
export function laterOffered(): boolean {
  const task = findTask(sess?.taskId);
  if (!sess || !task) return false;
  return !!task.fixedKey || !(isVoyage(task) || task.voyage || sess.openEnded);
}

/**
 * Whether the task ends with its session. One that was cut to fit leaves the rest of its sitting, and one that another
 * device has recorded ends none.
 */
export function endsTask(): boolean {
  const task = findTask(sess?.taskId);
  if (!sess || !task || task.voyage || satElsewhere(task)) return false;
  const planned = Math.round(sess.plannedSec / 60);
  const share = blockProgress(task);
  if (share) return share.left <= planned;
  if (sess.fitLen && !task.recur && planned < sittingMin(task)) return false;
  return (task.sessionsLeft ?? 1) <= 1 && (Number(task.remainMin) || 0) <= planned + 1;
}

/** The hour that work was put at was that of the sitting which is over. What is left of it is planned anew. */
export function spendHour(task: TaskRecord): void {
  if (task.recur || whatIs(task) !== 'byHand' || (timedMin(task) ?? 0) > nowMin()) return;
  giveBack(task);
}

/** Rewrites a task after `done` minutes, credited already, of a sitting that still had `left`. */
export function laterRest(task: TaskRecord, done: number, left: number): void {
  // An appointment ends when it ends, whoever leaves it early.
  if (task.blockMin || isAppointment(task)) return;
  spendHour(task);
  const len = atLeast(sittingMin(task));
  if ((task.sessionsLeft ?? 1) <= 1) {
    task.len = left > 0 ? atLeast(left) : len;
    task.sessionsLeft = 1;
    if (task.remainMin != null) task.remainMin = task.len;
    return;
  }
  // What was said of its length holds, not its sittings: 90 minutes are two of 50.
  const before = task.remainMin ?? typedMinutes({ ...task, spentMin: (task.spentMin ?? 0) - done });
  task.remainMin = atLeast(before - done);
  task.sessionsLeft = Math.max(1, Math.ceil(task.remainMin / len));
}

/** What it still asks for, in minutes, after a sitting that still had `left`. */
export function restOf(task: TaskRecord, left: number): number {
  if (task.blockMin) return 0;
  if (isAppointment(task)) return left;
  return typedMinutes(task);
}
