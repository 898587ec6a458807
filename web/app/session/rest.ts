// What is left of a task when a sitting on it ends before its time.
import { sess } from '../core/running.ts';
import { isVoyage, type TaskRecord } from '../core/task.ts';
import { findTask, sittingMin } from '../tasks/measures.ts';

/** No sitting is shorter, and no rest smaller. */
const SHORTEST_MIN = 5;

const atLeast = (minutes: number): number => Math.max(SHORTEST_MIN, Math.round(minutes));

/** Work from the plan has something to come back to; a voyage that nobody named hasn't. */
export function laterOffered(): boolean {
  const task = findTask(sess?.taskId);
  if (!sess || !task) return false;
  return !!task.fixedKey || !(isVoyage(task) || task.voyage || sess.openEnded);
}

/** Rewrites a task after `done` minutes of a sitting that still had `left`. */
export function laterRest(task: TaskRecord, done: number, left: number): void {
  if (task.blockMin) return;
  const len = atLeast(sittingMin(task));
  if ((task.sessionsLeft ?? 1) <= 1) {
    task.len = left > 0 ? atLeast(left) : len;
    task.sessionsLeft = 1;
    if (task.remainMin != null) task.remainMin = task.len;
    return;
  }
  task.remainMin = atLeast((task.remainMin ?? (task.sessionsLeft as number) * len) - done);
  task.sessionsLeft = Math.max(1, Math.ceil(task.remainMin / len));
}

/** What it still asks for, in minutes. */
export function restOf(task: TaskRecord): number {
  if (task.blockMin) return 0;
  return (task.sessionsLeft ?? 1) > 1 ? (task.remainMin ?? 0) : sittingMin(task);
}
