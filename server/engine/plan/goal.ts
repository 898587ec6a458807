// A goal, and work towards its day in dated steps.

import type { Ready } from '../context.ts';
import { dayNumber, dayText } from '../days.ts';
import type { GoalOut, Intent, Plan, TaskOut } from '../types.ts';
import { ceil, floor, max, min, round, sumOf, within } from '../values.ts';
import { weeklyCost } from './cost.ts';
import { dealt, dealtOver, MOST_PARTS, spaced, workingDays } from './deal.ts';
import { namesIn } from './names.ts';
import { instantOf, startOf, taskOf, todayOf, without } from './task.ts';

/**
 * Bounds how early preparing can begin: for an exam 60 days off the first possible day is 39 days
 * from now, for one 10 days off it is today.
 */
const PREPARING_DAYS = 21;
const MOST_LAID = 24;

/**
 * Only the tasks are there on every path; short preparation comes back without a goal, so callers
 * must cope with its absence.
 */
export type Made = Partial<Pick<Plan, 'goal' | 'timetable' | 'notes'>> & { tasks: TaskOut[] };

/**
 * The fields in `more` are spread last and replace the defaults above them. Weekly minutes are
 * rounded to half hours: 99 minutes are 3.3 of them, rounded to 3, which gives 1.5 hours.
 */
export const goalOf = (intent: Intent, context: Ready, more: Partial<GoalOut> = {}): GoalOut => {
  const created = instantOf(context);
  return {
    id: context.uid(),
    name: intent.title,
    why: '',
    hoursPerWeek: round((weeklyCost(intent, context) ?? 0) / 30) / 2,
    targetDate: intent.deadline ?? null,
    status: 'active',
    created,
    at: created,
    milestones: [],
    kind: intent.kind,
    intent,
    requirement: intent.requirement ?? null,
    endDate: intent.endDate ?? null,
    doneMinutes: 0,
    doneQuantity: 0,
    skipDays: [],
    ...more,
  };
};

/** A goal whose steps hold their work, so many minutes over so many days. */
const goalOfSteps = (
  intent: Intent,
  context: Ready,
  { minutes, days, target }: { minutes: number; days: number; target: number | null },
  steps: { name: string; due: string | null; tasks: TaskOut[] }[],
): Made => {
  // A span shorter than a week counts as seven days, so that two busy days are not scaled up to a
  // week of such days. 720 minutes over 28 days are 180 a week, or 3 hours.
  const goal = goalOf(intent, context, {
    targetDate: target === null ? null : dayText(target),
    hoursPerWeek: within(round((minutes * 7) / max(7, days) / 30) / 2, 0.5, 40),
  });
  // Filling the milestones is a side effect of this mapping, so it must run before the goal is
  // returned. The tasks are copied with both ids, which ties each to its step.
  const tasks = steps.flatMap(({ name, due, tasks: own }) => {
    const id = context.uid();
    const plannedMin = sumOf(own, 'estMin');
    goal.milestones.push({ id, name, due, done: false, plannedMin, paid: false });
    return own.map((task) => ({ ...task, goalId: goal.id, milestoneId: id }));
  });
  return { goal, tasks };
};

/** Preparing for an exam: each part says what to do, and the last are never left out. */
export const preparation = (work: Intent, exam: number, said: Intent, context: Ready): Made => {
  const today = todayOf(context);
  const sitting = context.sessionLen;
  const left = workingDays(context, max(today, exam - PREPARING_DAYS), exam - 1);
  // The fewer days are left, the more sittings each one takes. This counts only without an
  // estimate: one day left gives 3 sittings, eleven days give 11.
  const perDay = left.length <= 2 ? 3 : left.length <= 5 ? 2 : 1;
  const sittings = work.estimateMin
    ? ceil(work.estimateMin / sitting)
    : min(MOST_PARTS, left.length) * perDay;
  // What is read over once is read the day before.
  const days = dealtOver(sittings === 1 ? left.slice(-1) : left, sittings, MOST_PARTS, 0.5);
  const names = namesIn(context.locale);
  // With fewer days than phases the first phases fall away; a single day keeps just the last one.
  const phases = names.phases.slice(-days.length);
  // Spreads the phases evenly by position: 11 days over 4 phases fall into groups of 3, 3, 3 and
  // 2. There are at most as many phases as days, so each phase gets a day and `own.at(-1)` below
  // finds one.
  const phaseOf = (i: number): string => phases[floor((i * phases.length) / days.length)]!;
  const tasks = days.map((part, i) => {
    return taskOf(work, context, { ...part, name: names.preparing(work.title, phaseOf(i)), said });
  });
  // Up to four sittings stay plain tasks, with no goal or milestones around them.
  if (sittings <= names.phases.length) return { tasks };
  const steps = phases.map((name) => {
    const own = tasks.filter((_, i) => phaseOf(i) === name);
    return { name, due: own.at(-1)!.day, tasks: own };
  });
  const over = { minutes: sittings * sitting, days: exam - today, target: exam };
  return goalOfSteps(said, context, over, steps);
};

/** A goal with dated steps, its work laid evenly over them. */
export const stepped = (intent: Intent, context: Ready): Made => {
  const said = startOf(intent, context);
  // "Run a marathon in April", "learn Spanish for the trip in May": the work comes before.
  const start = intent.onDay || intent.deadline ? todayOf(context) : said;
  const target = dayNumber(intent.deadline) ?? dayNumber(intent.endDate) ?? (intent.onDay ? said : null);
  // Work ends the day before the target, or after 28 days without one, but `last` is not allowed
  // to fall before the start.
  const last = max(start, (target ?? start + 28) - 1);
  const days = last - start + 1;
  const sitting = context.sessionLen;
  const weeks = target === null ? 4 : min(days / 7, 12);
  // Without a stated total, 180 minutes a week are assumed, for at most 12 weeks: 28 days give 720
  // minutes, which is 15 sittings of 50.
  const minutes = intent.requirement?.totalMinutes ?? intent.estimateMin ?? round(weeks * 180);
  const given = intent.steps;
  const wanted = max(given?.length ?? 1, ceil(minutes / sitting));
  const laid = min(MOST_LAID, wanted);
  const names = namesIn(context.locale);
  const wholes =
    given ?? Array.from({ length: min(4, laid) }, (_, i) => ({ name: names.stage(i + 1), due: null }));
  const counts = dealt(laid, wholes.length);
  const work = without(intent, 'dueAt', 'at');
  let n = 0;
  let from = start;
  const steps = wholes.map(({ name, due }, i) => {
    const even = start + round((days * (i + 1)) / wholes.length) - 1;
    // A given due date is clamped so that steps stay in order: none begins before the one ahead of
    // it has ended.
    const to = within(dayNumber(due) ?? even, from, last);
    const tasks = spaced(workingDays(context, from, to), counts[i]!).map((day, k, { length }) => {
      n++;
      const part = given ? names.ofMany(name, k + 1, length) : names.ofMany(intent.title, n, laid);
      // Spread last, this replaces the name and length of the very first sitting when no steps
      // were given; otherwise it is false and adds nothing.
      const small = n === 1 && !given && { name: names.firstSteps(intent.title), minutes: 15 };
      return taskOf(work, context, { name: part, minutes: sitting, day, said: intent, ...small });
    });
    from = min(last, to + 1);
    // The last step is due on the target itself, though its work stops a day earlier.
    const end = i === wholes.length - 1 && target !== null ? target : to;
    return { name, due: due ?? dayText(end), tasks };
  });
  const notes = wanted > laid ? [{ code: 'cappedAtMaxOccurrences' }] : [];
  return { ...goalOfSteps(intent, context, { minutes, days, target }, steps), notes };
};
