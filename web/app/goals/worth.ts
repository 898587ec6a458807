// What a goal and each of its steps come to: how far they are, and the coins that wait at the end. A step is finished
// when its work is, never by a tap.

import { todayStr } from '../base/days.ts';
import { isCommitment } from '../core/intent.ts';
import { miles } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { among } from '../core/records/kinds.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { placeMinutes } from '../tasks/measures.ts';
import { type Owner, requirementOf } from './counted.ts';

/** The part of a goal's coins that waits for its last step. */
const GOAL_BONUS_SHARE = 0.35;

/** What ends a step that somebody else owes. */
const SETTLED = ['delivered', 'cancelled', 'not_needed'] as const;

const isDone = (task: TaskRecord): boolean => task.status === 'done';

export const tasksOfStep = (step: MilestoneRecord): TaskRecord[] =>
  S.tasks.filter((task) => task.milestoneId === step.id);

export const tasksOfGoal = (goal: GoalRecord): TaskRecord[] =>
  S.tasks.filter((task) => task.goalId === goal.id);

interface GoalProgress {
  done: number;
  total: number;
  pct: number;
}

/** Counted in work; of a goal whose work doesn't exist yet, in steps. */
export function goalProgress(goal: GoalRecord): GoalProgress {
  const steps = miles(goal);
  const ids = new Set(steps.map((step) => step.id));
  const work = tasksOfGoal(goal).filter((task) => task.milestoneId && ids.has(task.milestoneId));
  const total = work.length || steps.length;
  const done = work.length ? work.filter(isDone).length : steps.filter((step) => step.done).length;
  return { done, total, pct: total ? Math.round((done / total) * 100) : 0 };
}

export const goalPot = (goal: GoalRecord): number => goal.pot ?? 0;

const msPlanned = (step: MilestoneRecord): number => step.plannedMin ?? 0;

/** Never 0: it is only divided by. */
export const goalPlanned = (goal: GoalRecord): number =>
  miles(goal).reduce((sum, step) => sum + msPlanned(step), 0) || 1;

/** What finishing a step pays. Work that was removed under it pays nothing. */
export function msShare(goal: GoalRecord, step: MilestoneRecord): number {
  const minutes = msPlanned(step);
  if (step.owner || !minutes) return 0;
  const slice = (goalPot(goal) * (1 - GOAL_BONUS_SHARE) * minutes) / goalPlanned(goal);
  const left = tasksOfStep(step).reduce((sum, task) => sum + (task.origMin || placeMinutes(task)), 0);
  return Math.max(1, Math.round(slice * Math.min(1, left / minutes)));
}

/** What finishing the whole goal pays. Steps that were removed take their part along. */
export function goalBonus(goal: GoalRecord): number {
  const alive = goalPlanned(goal);
  const share = Math.min(1, alive / (goal.origPlanned || alive));
  return Math.max(1, Math.round(goalPot(goal) * GOAL_BONUS_SHARE * share));
}

/** What a total still lacks, in minutes or things; null where none was said. What was finished and went has kept its count. */
export function missingOf(of: Owner, work: readonly TaskRecord[]): number | null {
  const { quantity = 0, totalMinutes = 0 } = requirementOf(of) ?? {};
  const sum = (what: 'units' | 'spentMin') =>
    work.filter(isDone).reduce((all, task) => all + (task[what] ?? 0), 0);
  if (totalMinutes) return totalMinutes - Math.max(of.doneMinutes ?? 0, sum('spentMin'));
  return quantity ? quantity - Math.max(of.doneQuantity ?? 0, sum('units')) : null;
}

/** What is laid out of a rate or a total is a fortnight of it: it ends with its last day, or its count. */
function runIsOver(step: MilestoneRecord, work: readonly TaskRecord[]): boolean {
  const end = step.endDate ?? step.due;
  if (end && end < todayStr()) return true;
  const missing = missingOf(step, work);
  if (missing !== null) return missing <= 0;
  const { targetOccurrences = 0 } = requirementOf(step) ?? {};
  return targetOccurrences > 0 && work.filter(isDone).length >= targetOccurrences;
}

export function msDone(step: MilestoneRecord): boolean {
  if (step.owner) return among(SETTLED, step.status);
  const work = tasksOfStep(step);
  if (isCommitment(step)) return runIsOver(step, work);
  return work.length > 0 && work.every(isDone);
}
