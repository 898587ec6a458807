// A plan becomes a goal: dated steps, the first work towards each laid over the days, and the coins at its end.
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { wholeHours } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { attachIntent } from '../core/intent.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { cut, held, records } from '../core/records/hold.ts';
import { S } from '../core/state.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { capacityState } from '../day/week-capacity.ts';
import { quietly } from '../frame/quietly.ts';
import { taskOf } from '../tell/apply.ts';
import { potFor } from '../tell/commit.ts';
import { spreadGoalSessions } from './spread.ts';

/** What a goal is built from. It may come from outside: whatever doesn't fit takes its usual value. */
interface GoalPlan {
  goal: {
    name: string;
    why?: string | null;
    hoursPerWeek?: number | null;
    targetDate?: string | null;
    milestones?: readonly { name: string; due?: string | null }[] | null;
  };
  firstTasks?:
    | readonly {
        name: string;
        /** The name of the step that it works towards. */
        milestone?: string | null;
        sessions?: number | null;
        len?: number | null;
        hours?: number | null;
        cat?: string | null;
        priority?: number | null;
        deadline?: string | null;
        bucket?: string | null;
      }[]
    | null;
}

export interface BuildOptions {
  /** For what two devices may build apart: the same ids make it one goal. */
  ids?: { goal: string; mile: (at: number) => string; task: (at: number) => string };
  /** Written onto the goal as well. */
  extra?: Partial<GoalRecord>;
  fromAI?: boolean;
}

const STEPS_MOST = 8;
const TASKS_READ = 24;
const GIVEN_HOURS = 3;
/** Between steps of a goal without a day. */
const STEP_DAYS = 3;

const clean = (value: unknown, max: number): string =>
  typeof value === 'string' ? cut(value.trim(), max).trimEnd() : '';
const dayOr = <T>(value: unknown, other: T) => (validDay(value) ? value : other);

function stepsOf(goal: GoalPlan['goal'], ids: BuildOptions['ids']): MilestoneRecord[] {
  const given = records(goal.milestones).slice(0, STEPS_MOST);
  const steps = given.filter((step) => clean(step.name, 90));
  const today = todayStr();
  const span = validDay(goal.targetDate) ? Math.max(1, dayDiffStr(today, goal.targetDate)) : null;
  return steps.map(({ name, due }, i) => {
    const after = span ? Math.round((span * (i + 1)) / steps.length) : (i + 1) * STEP_DAYS;
    return {
      id: ids?.mile(i) ?? uid(),
      name: clean(name, 90),
      due: dayOr(due, addDayStr(today, after)),
      done: false,
      paid: false,
    };
  });
}

function tasksOf(plan: GoalPlan, goal: GoalRecord, { ids, fromAI = true }: BuildOptions): TaskRecord[] {
  const steps = goal.milestones;
  const given = records(plan.firstTasks)
    .slice(0, TASKS_READ)
    .filter(({ name }) => clean(name, 1));
  return given.slice(0, steps.length || STEPS_MOST).map((one, i) => {
    const named = clean(one.milestone, 90).toLowerCase();
    const step = steps.find(({ name }) => name?.toLowerCase() === named) ?? steps[i];
    const { name, sessions, len, hours, cat, priority } = one;
    const task = taskOf({ name, sessions, len, hours, cat, priority }, { bucket: bucketOf(one as never) });
    return {
      ...task,
      ...(ids && { id: ids.task(i) }),
      origMin: task.estMin ?? 0,
      deadline: dayOr(one.deadline, step?.due ?? null),
      goalId: goal.id,
      milestoneId: step?.id ?? null,
      fromAI,
    };
  });
}

/**
 * Goal, steps and tasks enter the account together; the caller saves. `said` is the reading of the sentence that was
 * planned.
 */
export function buildGoal(
  plan: GoalPlan,
  said?: Record<string, unknown> | null,
  options: BuildOptions = {},
): { goal: GoalRecord; added: number } {
  const { goal: given } = plan;
  const hours = held(Number(given.hoursPerWeek) || GIVEN_HOURS, 0.5, 40);
  const goal: GoalRecord = {
    id: options.ids?.goal ?? uid(),
    name: clean(given.name, 90),
    why: clean(given.why, 240),
    hoursPerWeek: hours,
    targetDate: dayOr(given.targetDate, null),
    status: 'active',
    created: Date.now(),
    milestones: stepsOf(given, options.ids),
    ...options.extra,
  };
  const { cap, used } = capacityState();
  const needed = used + Math.round(hours * 60);
  if (cap && needed > cap) {
    goal.overCapacity = true;
    goal.capNote = t('v2.goal.capNote', { need: wholeHours(needed), have: wholeHours(cap) });
  }
  const tasks = tasksOf(plan, goal, options);
  if (said) {
    quietly(() => attachIntent(goal, said, 'goal'));
    for (const task of tasks) quietly(() => attachIntent(task, said, 'task'));
  }
  for (const step of goal.milestones) {
    const work = tasks.filter(({ milestoneId }) => milestoneId === step.id);
    step.plannedMin = work.reduce((sum, task) => sum + (task.origMin ?? 0), 0);
    if (work.length) step.everHadTasks = true;
  }
  goal.origPlanned = goal.milestones.reduce((sum, { plannedMin = 0 }) => sum + plannedMin, 0);
  goal.pot = potFor(goal.origPlanned);
  S.goals.push(goal);
  S.tasks.push(...tasks);
  quietly(() => spreadGoalSessions(goal));
  return { goal, added: tasks.length };
}
