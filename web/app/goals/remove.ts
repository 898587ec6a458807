// Letting a step or a goal go, or putting a goal down for a while. What was earned stays earned, and what was removed
// can be had back.
import { board } from '../base/board.ts';
import { plural, t } from '../base/words.ts';
import { forgetMile, liftMileTombstones, miles } from '../core/milestones.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { isOpen } from '../tasks/measures.ts';
import { type Removed, removeTasks, restoreTasks } from '../tasks/remove.ts';
import { offerUndo } from '../tasks/undo.ts';
import { goalPace } from './pace.ts';
import { spreadGoalSessions } from './spread.ts';
import { restWithoutSteps, syncMilestones } from './sync.ts';
import { tasksOfGoal } from './worth.ts';

export const goalById = (id: string): GoalRecord | undefined =>
  S.goals.find((goal) => String(goal.id) === String(id));

const putBack = <T>(list: T[], item: T, at: number): void => {
  list.splice(Math.min(at, list.length), 0, item);
};

/** A step goes with its work. */
export function dropMilestone(goalId: string, stepId: string): void {
  if (!guard()) return;
  const goal = goalById(goalId);
  const at = miles(goal).findIndex((step) => step.id === stepId);
  const step = miles(goal)[at];
  if (!goal || !step) return;
  const { status } = goal;
  goal.milestones = miles(goal).filter((each) => each !== step);
  forgetMile(step.id);
  const gone = removeTasks((task) => task.milestoneId === step.id);
  // A step without work gives the remover nothing to follow.
  syncMilestones(goal.id);
  restWithoutSteps(goal);
  goal.at = present();
  save();
  render();
  board.track?.('milestone_removed', { withTasks: gone.length });
  const name = step.name || t('v2.goals.step');
  offerUndo(
    gone.length ? plural('v2.goals.removedWith', gone.length, { name }) : t('v2.tasks.removed', { name }),
    () => {
      putBack(goal.milestones, step, at);
      restoreTasks(gone);
      goal.status = status;
      goal.at = Math.max(Date.now(), (goal.at ?? 0) + 1);
      liftMileTombstones(goal);
    },
  );
}

/** What went, sittings and checks on others told apart. */
function removedLine(gone: readonly Removed[]): string {
  const checks = gone.filter(({ t: task }) => task.checkin).length;
  const work = gone.length - checks;
  const said = {
    sessions: plural('v2.insights.sessionsN', work),
    checks: plural('v2.unit.checks', checks),
  };
  if (work && checks) return t('v2.goal.removedBoth', said);
  if (checks) return t('v2.goal.removedChecks', said);
  return work ? t('v2.goal.removedWork', said) : t('v2.goal.removed');
}

/** A goal goes with its open work. What was finished stays as history, and so does what a challenge counts. */
export function dropGoal(id: string): void {
  if (!guard()) return;
  const goal = goalById(id);
  if (!goal) return;
  const at = S.goals.indexOf(goal);
  const links = tasksOfGoal(goal).map(({ id: task, goalId, milestoneId }) => ({ task, goalId, milestoneId }));
  board.track?.('goal_removed', { milestones: miles(goal).length, madeTasks: links.length });
  S.goals = S.goals.filter((each) => each !== goal);
  S.goalsGone.push({ id: goal.id, at: present() });
  for (const step of miles(goal)) forgetMile(step.id);
  const gone = removeTasks((task) => task.goalId === goal.id && task.status !== 'done' && !task.chId);
  for (const task of tasksOfGoal(goal)) {
    task.goalId = null;
    task.milestoneId = null;
  }
  const usage = S.usage.filter((entry) => entry.id === goal.id);
  if (usage.length) {
    S.usage = S.usage.filter((entry) => entry.id !== goal.id);
    S.usageGone.push({ id: goal.id, at: present() });
  }
  save();
  render();
  toast(removedLine(gone));
  offerUndo(t('v2.tasks.removed', { name: goal.name }), () => {
    putBack(S.goals, goal, at);
    goal.at = Math.max(Date.now(), (goal.at ?? 0) + 1);
    restoreTasks(gone);
    // Noted anew: their removal may be known elsewhere by now, and drops what was noted before it.
    const now = present();
    S.usage.push(...usage.map((entry, i) => ({ ...entry, at: now + i })));
    for (const { task: taskId, goalId, milestoneId } of links) {
      const task = S.tasks.find((each) => each.id === taskId);
      if (task) Object.assign(task, { goalId, milestoneId });
    }
    liftMileTombstones(goal);
  });
}

/** Nothing of it is lost; it only leaves every list. */
export function pauseGoal(id: string): void {
  const goal = goalById(id);
  if (!guard() || goal?.status !== 'active') return;
  goal.status = 'paused';
  goal.pausedAt = present();
  goal.at = goal.pausedAt;
  const work = tasksOfGoal(goal).filter(isOpen);
  for (const task of work) {
    task.status = 'paused';
  }
  save();
  render();
  board.track?.('goal_paused', { tasks: work.length });
  toast(plural('v2.pause.goalPaused', work.length, { name: goal.name }));
}

export function resumeGoal(id: string): void {
  const goal = goalById(id);
  if (!guard() || goal?.status !== 'paused') return;
  goal.status = 'active';
  delete goal.pausedAt;
  goal.at = present();
  for (const task of tasksOfGoal(goal)) {
    if (task.status !== 'paused') continue;
    task.status = 'queued';
    task.snoozeUntil = null;
  }
  quietly(() => spreadGoalSessions(goal));
  save();
  render();
  board.track?.('goal_resumed', {});
  const pace = goalPace(goal);
  const tight = !!pace && !pace.ok && pace.days > 0;
  toast(t(tight ? 'v2.pause.goalTight' : 'v2.pause.goalResumed', { name: goal.name }));
}
