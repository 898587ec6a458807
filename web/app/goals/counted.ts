// Totals that are counted in things rather than minutes: twenty books this year, five hundred kilometres.

import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import type { Requirement } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import { isMissed, type TaskRecord } from '../core/task.ts';
import { isOpen, placeMinutes } from '../tasks/measures.ts';
import { clearTasks } from '../tasks/remove.ts';
import { changeDuration } from '../tasks/resize.ts';

/** A goal, or a step that is a commitment of its own. */
export type Owner = GoalRecord | MilestoneRecord;

export const requirementOf = (of: Owner): Requirement | undefined =>
  (of.requirement ?? of.intent?.['requirement']) as Requirement | undefined;

export function countReq(of: Owner): Requirement | null {
  const r = requirementOf(of);
  return r?.shape === 'quantity' && !r.totalMinutes && (r.quantity ?? 0) > 0 ? r : null;
}

export const isCounted = (goal: GoalRecord): boolean => goal.status === 'active' && !!countReq(goal);

export const countUnit = (goal: GoalRecord): string => countReq(goal)?.unit ?? '';
export const stepCountUnit = (step: MilestoneRecord): string => countReq(step)?.unit ?? '';

const day = (task: TaskRecord): string => task.day ?? '';

/** What is planned of it, the earliest first. */
export const plannedOf = (holds: (task: TaskRecord) => boolean): TaskRecord[] =>
  S.tasks
    .filter((task) => isOpen(task) && !isMissed(task) && holds(task))
    .sort((a, b) => (day(a) < day(b) ? -1 : day(a) > day(b) ? 1 : 0));

/**
 * So many planned ones leave, the earliest first: they were done beside the plan. Sittings that only lead up to one leave
 * with it, and of a row that stands for more the rest stays. Says how many rows changed. The caller saves.
 */
export function clearPlanned(holds: (task: TaskRecord) => boolean, count: number): number {
  const gone = new Set<TaskRecord>();
  let left = count;
  for (const task of plannedOf(holds)) {
    if (left <= 0) break;
    const units = task.units ?? 0;
    if (units > left) {
      changeDuration(task, (placeMinutes(task) * (units - left)) / units);
      task.units = units - left;
      return clearTasks((each) => gone.has(each)).length + 1;
    }
    gone.add(task);
    left -= units;
  }
  return clearTasks((task) => gone.has(task)).length;
}
