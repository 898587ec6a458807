// Into a session: with the task that Now suggests, or with one picked by hand.
import { board } from '../base/board.ts';
import type { Instant } from '../core/plain.ts';
import { keepSess, sess, setSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { closeTop } from '../frame/sheets.ts';
import { isAnchor } from '../tasks/cues.ts';
import { findTask, sittingMin } from '../tasks/measures.ts';
import { nextTask } from '../tasks/queue.ts';
import { armTimer } from './clock.ts';
import { sessionMinutes } from './length.ts';
import { renderSession } from './screen.ts';

/** Starts a session on a task. The caller makes sure that none runs. `since`: it really began earlier. */
export function startSession(
  task: TaskRecord,
  minutes: number,
  { fitLen = null, since }: { fitLen?: number | null; since?: Instant } = {},
): void {
  const returning = S.flags.lapsePending;
  S.memory.starts += 1;
  if (returning) {
    S.flags.lapsePending = false;
    S.memory.returns += 1;
  }
  setSess({
    taskId: task.id,
    plannedSec: Math.round(minutes * 60),
    startTs: since ?? Date.now(),
    pausedMs: 0,
    paused: false,
    pauseStart: null,
    openEnded: !!task.openEnded,
    cue: isAnchor(task.anchor) ? task.anchor : null,
    fitLen,
  });
  renderSession();
  keepSess();
  save();
  armTimer();
}

/** A check of a goal that several share is a question, not work with a length. */
function askedInstead(task: TaskRecord): boolean {
  const { checkin, goalId, milestoneId } = task;
  if (!checkin || !goalId || !milestoneId) return false;
  board.askDelivered?.(goalId, milestoneId);
  return true;
}

function startOn(task: TaskRecord): void {
  const minutes = sessionMinutes(task);
  startSession(task, minutes, { fitLen: !task.blockMin && minutes < sittingMin(task) ? minutes : null });
}

/** Starts what Now suggests. */
export function beginNow(): void {
  if (!guard() || sess) return;
  const task = nextTask();
  if (!task || askedInstead(task)) return;
  if (task.blockMin) S.block = { taskId: task.id, sinceLong: 0 };
  startOn(task);
}

/** Starts a task picked by hand, from its sheet. */
export function startThis(id: string): void {
  if (!guard() || sess) return;
  const task = findTask(id);
  if (!task || task.status === 'done' || task.status === 'paused' || askedInstead(task)) return;
  quietly(closeTop);
  startOn(task);
}
