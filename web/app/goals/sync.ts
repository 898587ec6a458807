// Goals follow their work: steps are done when it is, an emptied one goes, and each pays once.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { isCommitment } from '../core/intent.ts';
import { checkpointStatus, forgetMile, miles } from '../core/milestones.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { toast } from '../frame/toast.ts';
import { payNow, reward, showPaid } from '../rewards/reward.ts';
import { clearSurplus } from './roll.ts';
import { tgOwner } from './team.ts';
import { goalBonus, goalPlanned, goalPot, msDone, msShare } from './worth.ts';

/** The goal's own reward comes after that of its last step, not over it. */
const BONUS_MS = 1400;

/** Work whose goal or step is gone stays, as plain work. */
function mendLinks(): boolean {
  const goals = new Set(S.goals.map((goal) => goal.id));
  const steps = new Set(S.goals.flatMap((goal) => miles(goal).map((step) => step.id)));
  let changed = false;
  for (const task of S.tasks) {
    const lostStep = !!task.milestoneId && !steps.has(task.milestoneId);
    const lostGoal = !!task.goalId && !goals.has(task.goalId);
    if (!lostStep && !lostGoal) continue;
    if (lostStep) task.milestoneId = null;
    if (lostGoal) task.goalId = null;
    changed = true;
  }
  return changed;
}

/** For a goal that had steps: one made of nothing is not finished, it rests. */
export function restWithoutSteps(goal: GoalRecord): void {
  if (miles(goal).length || goal.status !== 'active') return;
  goal.status = 'archived';
  goal.archivedAt = Date.now();
}

/** Steps that have lost their work go, and a goal rests when none is left. A rate lays its work anew. */
function emptied(goal: GoalRecord, worked: ReadonlySet<string>): boolean {
  const before = miles(goal);
  const kept = before.filter((step) => worked.has(step.id) || !step.everHadTasks || isCommitment(step));
  if (kept.length === before.length) return false;
  for (const step of before) if (!kept.includes(step)) forgetMile(step.id);
  goal.milestones = kept;
  goal.at = Date.now();
  restWithoutSteps(goal);
  return true;
}

function payStep(goal: GoalRecord, step: GoalRecord['milestones'][number]): void {
  step.paid = true;
  const name = step.name ?? '';
  const coins = msShare(goal, step);
  if (coins > 0) {
    reward({
      coins,
      xp: Math.round(coins * 1.4),
      kind: 'deep',
      what: `step ${step.id}`,
      msg: t('v2.goals.stepDone'),
      sub: name,
    });
  } else if (step.owner && checkpointStatus(step) === 'delivered')
    toast(t('success.milestoneDelivered', { who: tgOwner(goal, step), name }));
}

function finish(goal: GoalRecord): void {
  const before = goal.paid;
  goal.paid = true;
  goal.status = 'done';
  goal.doneAt = Date.now();
  // Its last work had been opened again.
  if (before) return;
  const bonus = goalBonus(goal);
  const paid = payNow({
    coins: bonus,
    xp: bonus * 2,
    kind: 'deep',
    what: `goal ${goal.id}`,
    msg: t('v2.goals.finished'),
    sub: goal.name,
  });
  const trimmed = Math.round((1 - goalPlanned(goal) / (goal.origPlanned || goalPlanned(goal))) * 100);
  board.track?.('goal_done', { pot: goalPot(goal), bonus, trimmed });
  setTimeout(() => showPaid(paid), BONUS_MS);
}

/** Works on one goal, or on all. Says whether anything changed. */
export function syncMilestones(goalId?: string): boolean {
  let changed = mendLinks();
  const worked = new Set(S.tasks.flatMap((task) => task.milestoneId ?? []));
  for (const goal of S.goals.filter((g) => !goalId || g.id === goalId)) {
    if (emptied(goal, worked)) changed = true;
    if (clearSurplus(goal)) changed = true;
    for (const step of miles(goal)) {
      if (worked.has(step.id) && !step.everHadTasks) {
        step.everHadTasks = true;
        changed = true;
      }
      const done = msDone(step);
      if (done !== !!step.done) {
        step.done = done;
        changed = true;
      }
      if (!done || step.paid) continue;
      payStep(goal, step);
      changed = true;
    }
    if (!miles(goal).length || !miles(goal).every((step) => step.done)) continue;
    if (goal.paid && goal.status !== 'active') continue;
    finish(goal);
    changed = true;
  }
  if (changed) save();
  return changed;
}
