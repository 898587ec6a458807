// What a finished sitting takes off its task.
import { board } from '../base/board.ts';
import { dayStr } from '../base/days.ts';
import { WORKED_MAX } from '../core/records/task.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { isVoyage, type TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { recordTaskDone } from '../progress/research.ts';
import { blockProgress, creditBlock, sittingMin } from '../tasks/measures.ts';
import { endRound } from '../tasks/rounds.ts';
import { awayMin } from './awake.ts';
import { laterRest, spendHour } from './rest.ts';

/** Minutes worked on a task, whether or not the sitting was finished. */
export function creditTask(task: TaskRecord, mins: number, part = false): void {
  const at = sess?.startTs;
  const away = awayMin();
  const one = { mins, ...(part && { part }), ...(away && { away }) };
  if (at) task.worked = [...(task.worked ?? []), { at, ...one }].slice(-WORKED_MAX);
  task.spentMin = (task.spentMin ?? 0) + mins;
  task.spentSec = (task.spentSec ?? 0) + mins * 60;
  const day = dayStr(sess?.until ?? Date.now());
  if (mins > 0 && !task.startedOn?.includes(day)) task.startedOn = [...(task.startedOn ?? []), day];
  creditBlock(task, mins, day);
}

/** A sitting that is booked already went on for so many minutes. */
export function creditOn(task: TaskRecord, began: number, more: number, until: number): void {
  const one = task.worked?.find(({ at }) => at === began);
  if (!one) return;
  const { away, ...rest } = one;
  task.worked = task.worked?.map((x) => (x === one ? { ...rest, mins: one.mins + more } : x)) ?? [];
  task.spentMin = (task.spentMin ?? 0) + more;
  task.spentSec = (task.spentSec ?? 0) + more * 60;
  creditBlock(task, more, dayStr(until));
}

function finishTask(task: TaskRecord, how: 'block' | 'session'): void {
  const at = sess?.until ?? Date.now();
  task.status = 'done';
  task.doneAt = at;
  // A voyage that nobody named leaves the list with its session: it was no task, and no day has it among those done.
  if (!isVoyage(task)) S.memory.done += 1;
  S.lastTaskDone = at;
  const { goalId } = task;
  if (goalId) quietly(() => board.syncMilestones?.(goalId));
  quietly(() => recordTaskDone(task, how));
}

/** The last of a task is done. */
function spent(task: TaskRecord): void {
  if (!endRound(task)) finishTask(task, 'session');
}

/** The whole task is done, whatever was still planned for it. */
export function spendAll(task: TaskRecord): void {
  if (task.blockMin) S.block = null;
  task.sessionsLeft = 0;
  delete task.remainMin;
  spent(task);
}

/** Takes one sitting off what is left of a task. `shortened`: only what ran is spent. */
function takeOff(task: TaskRecord, mins: number, shortened: boolean): void {
  const len = sittingMin(task);
  if (shortened && !task.recur && mins < len) {
    laterRest(task, mins, len - mins);
    return;
  }
  task.sessionsLeft = Math.max(0, (task.sessionsLeft ?? 1) - 1);
  if (task.remainMin != null) {
    task.remainMin = Math.max(0, task.remainMin - len);
    if (!task.remainMin) delete task.remainMin;
  }
  if (task.sessionsLeft) spendHour(task);
}

/** Takes one sitting off a task and finishes it when none is left. */
export function spendSitting(task: TaskRecord, mins: number, shortened: boolean): void {
  if (task.blockMin) {
    if (blockProgress(task)?.left) return;
    S.block = null;
    finishTask(task, 'block');
    return;
  }
  takeOff(task, mins, shortened);
  if (!task.sessionsLeft) spent(task);
}
