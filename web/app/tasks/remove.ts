// The one remover of tasks. A row taken out by hand alone would come back with the next device.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { among, INTENT_ROLLING } from '../core/records/kinds.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { goalRestore, goalSnapshot } from './goal-links.ts';
import { offerUndo } from './undo.ts';

/** A removed task and the place it held. */
export interface Removed {
  t: TaskRecord;
  at: number;
}

const SKIPS_KEPT = 60;

/** The goal or step that would lay a removed occurrence anew. Ordinary work has none. */
export function rollingOwner(task: TaskRecord): GoalRecord | MilestoneRecord | null {
  const goal = task.goalId ? S.goals.find((g) => g.id === task.goalId) : undefined;
  if (!goal) return null;
  const owner = task.milestoneId ? goal.milestones.find((m) => m.id === task.milestoneId) : goal;
  return owner && among(INTENT_ROLLING, owner.kind) ? owner : null;
}

const stillToCome = (task: TaskRecord): boolean =>
  !!task.day && task.day >= todayStr() && task.status !== 'done';

/** An occurrence removed by hand can't be done on that day. Unsaid, the next roll would fill the day again. */
export function skipOccurrences(tasks: readonly TaskRecord[]): number {
  const today = todayStr();
  let written = 0;
  for (const task of tasks) {
    const owner = stillToCome(task) ? rollingOwner(task) : null;
    if (!owner) continue;
    owner.skipDays = [...(owner.skipDays ?? []).filter((d) => d >= today), task.day as string].slice(
      -SKIPS_KEPT,
    );
    written++;
  }
  return written;
}

export function unskipOccurrences(tasks: readonly TaskRecord[]): void {
  for (const task of tasks) {
    const days = stillToCome(task) ? rollingOwner(task)?.skipDays : undefined;
    const at = days?.lastIndexOf(task.day as string) ?? -1;
    if (days && at >= 0) days.splice(at, 1);
  }
}

function takeOut(pred: (task: TaskRecord) => boolean, byHand: boolean): Removed[] {
  const running = sess?.taskId;
  const gone: Removed[] = [];
  S.tasks.forEach((task, at) => {
    if (task.id !== running && pred(task)) gone.push({ t: task, at });
  });
  if (!gone.length) return gone;
  const ids = new Set(gone.map((g) => g.t.id));
  // Nobody sets out for what was called off.
  S.tasks.forEach((task, at) => {
    if (!task.travelFor || !ids.has(task.travelFor) || ids.has(task.id) || task.id === running) return;
    gone.push({ t: task, at });
    ids.add(task.id);
  });
  S.tasks = S.tasks.filter((task) => !ids.has(task.id));
  if (S.block?.taskId && ids.has(S.block.taskId)) S.block = null;
  const now = Date.now();
  for (const { t: task } of gone) {
    // Later than anything said of the task, or a device whose clock runs ahead would keep it.
    S.tasksGone.push({ id: task.id, at: Math.max(now, (task.backAt ?? 0) + 1) });
  }
  if (byHand) skipOccurrences(gone.map((g) => g.t));
  for (const goal of new Set(gone.map((g) => g.t.goalId).filter((id) => !!id))) {
    board.syncMilestones?.(goal as string);
  }
  return gone;
}

/** Takes out every task for which `pred` holds, but never the one a session runs on. The caller saves and draws. */
export const removeTasks = (pred: (task: TaskRecord) => boolean): Removed[] => takeOut(pred, true);

/** The same, by the application itself: nobody removed them, so what brought them may bring them again. */
export function clearTasks(pred: (task: TaskRecord) => boolean): Removed[] {
  const gone = takeOut(pred, false);
  const edited = new Map(gone.map(({ t: task }) => [task.id, task.editedAt ?? 0]));
  for (const mark of gone.length ? S.tasksGone : []) {
    const cleared = edited.get(mark.id);
    if (cleared !== undefined) mark.cleared = cleared;
  }
  return gone;
}

/** Puts removed tasks back where they were. */
export function restoreTasks(gone: readonly Removed[]): void {
  if (!Array.isArray(gone)) return;
  unskipOccurrences(gone.map((g) => g.t));
  for (const { t: task, at } of [...gone].sort((a, b) => a.at - b.at)) {
    if (!S.tasks.some((x) => x.id === task.id)) S.tasks.splice(Math.min(at, S.tasks.length), 0, task);
  }
}

/** Removes one task with what hangs on it, and offers it back. */
export function removeWithUndo(id: string, say: (name: string) => string): boolean {
  const task = S.tasks.find((x) => String(x.id) === String(id));
  const goal = goalSnapshot(task?.goalId);
  const gone = removeTasks((x) => String(x.id) === String(id));
  if (!gone.length) return false;
  save();
  render();
  offerUndo(say(task?.name || t('v2.tasks.nameless')), () => {
    restoreTasks(gone);
    goalRestore(goal);
  });
  return true;
}

export function delTask(id: string): void {
  if (!guard()) return;
  const task = S.tasks.find((x) => String(x.id) === String(id));
  board.track?.('task_removed', {
    cat: task?.cat,
    status: task?.status,
    ageDays: task?.created ? Math.round((Date.now() - task.created) / 86_400_000) : null,
  });
  removeWithUndo(id, (name) => t('v2.tasks.removed', { name }));
}
