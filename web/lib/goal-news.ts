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

/** Of a goal whose hours a week nobody gave. */
export const USUAL_HOURS = 2;
const NEAR_DAYS = 3;

/** What somebody can do in so many days at the hours a week that a goal was given, in minutes. */
export const canDo = (hoursPerWeek: unknown, days: number): number =>
  Math.round(((Number(hoursPerWeek) || USUAL_HOURS) * 60 * days) / 7);

/** `daysTo`: calendar days from today, null for what is no day. `left`: of today, in days. */
export function goalNews<W extends Work>(
  goals: readonly Goal[],
  tasks: readonly W[],
  minutesOf: (task: W) => number,
  daysTo: (day: unknown) => number | null,
  left: number,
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
    if (work.minutes > canDo(goal.hoursPerWeek, Math.round(days + left)))
      return { goal: String(goal.name), days, ...work };
  }
  return null;
}
