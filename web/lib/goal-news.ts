// What there is to say of somebody's goals: a step that is to be finished today, else a goal whose day is near and whose
// work doesn't fit before it.

/** As both keep them: what comes from outside may lack anything. */
interface Step {
  id?: unknown;
  name?: unknown;
  due?: unknown;
  done?: unknown;
  owner?: unknown;
}
interface Goal {
  name?: unknown;
  created?: unknown;
  status?: unknown;
  targetDate?: unknown;
  hoursPerWeek?: unknown;
  revisionOf?: unknown;
  milestones?: unknown;
}
interface Work {
  milestoneId?: unknown;
  status?: unknown;
  checkin?: unknown;
}

export interface GoalNews {
  goal: string;
  /** The one of today; else the goal's own day is near. */
  step?: string;
  /** Until the goal's day. */
  days: number;
  /** Of the work that is left. */
  count: number;
  minutes: number;
}

const USUAL_HOURS = 2;
/** Hours a week are kept in halves: what was rounded off is nobody's lateness. */
const ROUNDED = 0.25;
const NEAR_DAYS = 3;

/** The days that a goal has for its hours a week: one that was set five days before its day has them in these five. */
export function weekOf({ created }: Pick<Goal, 'created'>, days: number, now: number): number {
  const run = days + (now - (Number(created) || 0)) / 86_400_000;
  return Math.min(7, Math.max(1, run));
}

/** The hours a week beyond which a goal asks for more than it was given. */
export const heldHours = (hoursPerWeek: unknown): number => (Number(hoursPerWeek) || USUAL_HOURS) + ROUNDED;

/** Whether so much work fits into the days that are left, at the goal's pace. */
export const fitsPace = (goal: Goal, minutes: number, days: number, now: number): boolean =>
  minutes <= Math.round((heldHours(goal.hoursPerWeek) * 60 * days) / weekOf(goal, days, now));

/** `daysTo`: calendar days from today, null for what is no day. `left`: of today, in days. */
export function goalNews<W extends Work>(
  goals: readonly Goal[],
  tasks: readonly W[],
  minutesOf: (task: W) => number,
  daysTo: (day: unknown) => number | null,
  left: number,
  now: number,
): GoalNews | null {
  const active = goals.filter(({ status }) => status === 'active');
  const stepsOf = ({ milestones }: Goal) => (Array.isArray(milestones) ? (milestones as Step[]) : []);
  const workOf = (steps: readonly Step[]) => {
    const ids = new Set(steps.filter((step) => !step.owner).map((step) => step.id));
    const work = tasks.filter(
      (x) => x.status !== 'done' && !x.checkin && x.milestoneId && ids.has(x.milestoneId),
    );
    return { count: work.length, minutes: work.reduce((sum, task) => sum + minutesOf(task), 0) };
  };
  for (const goal of active) {
    const step = stepsOf(goal).find(({ done, due, owner }) => !done && !owner && daysTo(due) === 0);
    const work = step && workOf([step]);
    if (step?.name && work?.count)
      return { goal: String(goal.name), step: String(step.name), days: 0, ...work };
  }
  for (const goal of active) {
    const days = goal.revisionOf ? null : daysTo(goal.targetDate);
    if (days === null || days < 1 || days > NEAR_DAYS) continue;
    const work = workOf(stepsOf(goal));
    if (!fitsPace(goal, work.minutes, Math.round(days + left), now))
      return { goal: String(goal.name), days, ...work };
  }
  return null;
}
