// The way back from "done", right after it was said: the work is open again, and what was told of it counts no more.
import { board } from '../base/board.ts';
import type { Instant } from '../core/plain.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { present, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { uncount } from '../progress/bank.ts';

/** The list of an errand was put away with it. */
function listBack(task: TaskRecord): void {
  const trip = S.shopTrips?.find(({ id }) => id === `${task.id}@${task.shopped}`);
  delete task.shopped;
  if (!trip) return;
  S.shopTrips = S.shopTrips?.filter((one) => one !== trip) ?? [];
  // Later than their removal, or another device would take them off again.
  const at = present() + 1;
  task.items = trip.items.map(({ name, done }) => ({ id: name.toLowerCase(), name, done, at }));
}

/** A goal that was over with this work goes on. */
function goalBack(goal: GoalRecord | undefined): void {
  if (goal?.status !== 'done') return;
  goal.status = 'active';
  delete goal.doneAt;
  goal.at = present();
}

/** `told`: the entry of its minutes. `was`: the task as it stood. */
export function openAgain(task: TaskRecord, told: Instant, was: TaskRecord): void {
  listBack(task);
  const { items } = task;
  for (const key of Object.keys(task)) if (!(key in was)) Reflect.deleteProperty(task, key);
  Object.assign(task, was, items && { items });
  uncount([told]);
  const { goalId } = task;
  goalBack(S.goals.find(({ id }) => id === goalId));
  if (goalId) quietly(() => board.syncMilestones?.(goalId));
}
