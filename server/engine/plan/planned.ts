// From a reading to complete records. Nothing is refused and nothing cut: what does not fit is planned all the same,
// and said.

import type { Ready } from '../context.ts';
import { dayNumber, dayText } from '../days.ts';
import type { EntryOut, GoalOut, Intent, Plan, Requirement, TaskOut } from '../types.ts';
import { within } from '../values.ts';
import { followFor, followGoal, followRule, followTask, travelFor } from './around.ts';
import { entriesOf } from './calendar.ts';
import { dealt, topUp } from './commitment.ts';
import { readIntent } from './intent.ts';
import { names } from './names.ts';
import { weeklyCost } from './progress.ts';
import { between, instantOf, saidDay, sittingsOf, taskOf, todayOf, tripsOf } from './task.ts';

const REMINDERS_AHEAD = 14;
const FOLLOW_AHEAD = 21;
const MOST_DAYS = 14; // that one piece of work is divided over
const MOST_PREPARING = 14;
const MOST_LAID = 24;
const WAITING_MIN = 5;
const ASK_AGAIN_DAYS = 3;

type Made = Partial<Pick<Plan, 'tasks' | 'goal' | 'timetable' | 'notes'>>;
type Milestone = GoalOut['milestones'][number];

/** So many of the days, from the first to the last. */
const spreadOver = (days: number[], count: number): number[] =>
  count >= days.length
    ? days
    : Array.from({ length: count }, (_, i) => days[Math.floor((i * days.length) / count)]!);

/** Days on which somebody works, from the first to the last; all of them when every one is a day off. */
export function workingDays(context: Ready, from: number, to: number): number[] {
  const days = Array.from({ length: within(to - from + 1, 0, 400) }, (_, i) => from + i);
  const working = days.filter((day) => context.dailyCapacityMin(dayText(day)) !== 0);
  return working.length > 0 ? working : days;
}

function goalOf(intent: Intent, context: Ready, more: Partial<GoalOut> = {}): GoalOut {
  const created = instantOf(context);
  const cost = weeklyCost(intent, context) ?? 0;
  return {
    id: context.uid(),
    name: intent.title,
    why: '',
    hoursPerWeek: Math.round(cost / 30) / 2,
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
}

/** Work with a deadline: one task for each day of it, early enough that a bad day costs nothing. */
function dividedWork(intent: Intent, context: Ready): TaskOut[] {
  const today = todayOf(context);
  const deadline = dayNumber(intent.deadline);
  const sitting = context.sessionLen;
  const sittings = sittingsOf(intent.estimateMin ?? sitting, sitting);
  if (deadline === null || sittings === 1 || intent.at || intent.onDay) return [taskOf(intent, context)];
  const start = Math.max(today, dayNumber(intent.startDate) ?? today);
  const before = deadline > start ? workingDays(context, start, deadline - 1) : [];
  const last = before.length >= 5 ? deadline - 2 : deadline - 1;
  const first = last - Math.max(14, 2 * sittings) + 1;
  const open = before.filter((day) => first <= day && day <= last);
  // Work for months isn't crowded into its first fortnight.
  const days = sittings > MOST_DAYS ? spreadOver(open, MOST_DAYS) : open.slice(0, sittings);
  if (days.length <= 1) {
    const only = days[0] ?? start;
    return [taskOf(intent, context, { day: only > today ? only : null })];
  }
  const { dueAt: _cutoff, ...plain } = intent;
  return dealt(sittings, days.length).map((n, i) => ({
    ...taskOf(plain, context, {
      name: names.ofMany(intent.title, i + 1, days.length),
      minutes: n * sitting,
      sittings: n,
      day: days[i]!,
    }),
    intent,
  }));
}

/** Something attended once, with the reminder to leave and the way back. */
function attended(intent: Intent, context: Ready): TaskOut[] {
  const minutes = intent.at && intent.endAt ? between(intent.at, intent.endAt) : (intent.estimateMin ?? 60);
  const event = taskOf(intent, context, { kind: 'event', minutes });
  if (!intent.travel || !intent.at || event.day === null) return [event];
  const day = dayNumber(event.day)!;
  const trip = { id: event.id, owner: event.id, to: intent.title, day, start: intent.at, minutes };
  return [event, ...tripsOf(trip, intent.travel, intent, context)];
}

function event(intent: Intent, context: Ready): Made {
  if (!intent.recurrence && !intent.protect) return { tasks: attended(intent, context) };
  const timetable = entriesOf(intent, context);
  const today = todayOf(context);
  const tasks = travelFor(timetable, context.today, dayText(today + REMINDERS_AHEAD), context);
  return { timetable, tasks };
}

/** An exam and the preparation for it, which are two separate things. */
function examAndPreparation(intent: Intent, context: Ready): Made {
  const today = todayOf(context);
  const exam = dayNumber(intent.deadline) ?? saidDay(intent, today);
  const { estimateMin, steps, ...plain } = intent;
  if (exam === null) return { tasks: dividedWork(intent, context) };
  const date = dayText(exam);
  const tasks = attended({ ...plain, kind: 'event', startDate: date, onDay: true, deadline: date }, context);
  const notes = [{ code: 'eventAndPrepAreSeparate' }];
  if (exam <= today) return { tasks };
  const { at: _at, endAt: _end, travel: _travel, link: _link, meeting: _meeting, ...work } = plain;
  const preparing: Intent = { ...work, deadline: date };
  if (steps) {
    const made = stepped({ ...preparing, steps, ...(estimateMin && { estimateMin }) }, context);
    return { ...made, tasks: [...tasks, ...made.tasks!], notes: [...notes, ...(made.notes ?? [])] };
  }

  const left = workingDays(context, Math.max(today, exam - 21), exam - 1);
  const rows = Math.min(MOST_PREPARING, left.length);
  const perDay = left.length <= 2 ? 3 : left.length <= 5 ? 2 : 1;
  const sitting = context.sessionLen;
  const sittings = estimateMin ? Math.ceil(estimateMin / sitting) : rows * perDay;
  const counts = dealt(sittings, Math.min(rows, sittings));
  const phases = names.phases;
  const phaseOf = (i: number): number =>
    counts.length < phases.length
      ? phases.length - counts.length + i
      : Math.floor((i * phases.length) / counts.length);
  const prepared = counts.map((n, i) => {
    // Evenly over the days that are left, from the first to the last.
    const at =
      counts.length > 1 ? Math.round((i * (left.length - 1)) / (counts.length - 1)) : left.length - 1;
    const name = names.preparing(intent.title, phases[phaseOf(i)]!);
    const facts = { name, minutes: n * sitting, sittings: n, day: left[at]! };
    return { task: { ...taskOf(preparing, context, facts), intent }, phase: phaseOf(i) };
  });
  const made = prepared.map(({ task }) => task);
  if (sittings <= phases.length) return { tasks: [...tasks, ...made], notes };

  const used = [...new Set(prepared.map(({ phase }) => phase))];
  const milestones = used.map((phase): Milestone => {
    const own = prepared.filter((p) => p.phase === phase).map(({ task }) => task);
    return milestone(phases[phase]!, own, own.at(-1)!.day, context);
  });
  const weeks = Math.max(1, exam - today) / 7;
  const goal = goalOf(intent, context, {
    targetDate: date,
    milestones,
    hoursPerWeek: hoursOver(sittings * sitting, weeks),
  });
  for (const task of made) task.goalId = goal.id;
  return { tasks: [...tasks, ...made], goal, notes };
}

/** Hours a week in halves, for work over some weeks. */
const hoursOver = (minutes: number, weeks: number): number =>
  within(Math.round(minutes / Math.max(1 / 7, weeks) / 30) / 2, 0.5, 40);

function milestone(name: string, tasks: TaskOut[], due: string | null, context: Ready): Milestone {
  const id = context.uid();
  for (const task of tasks) task.milestoneId = id;
  const plannedMin = tasks.reduce((sum, t) => sum + t.estMin, 0);
  return { id, name, due, done: false, plannedMin, paid: false };
}

/** A goal with dated steps, its work laid evenly over them. */
function stepped(intent: Intent, context: Ready): Made {
  const today = todayOf(context);
  // "Run a marathon on 11 April": the work comes before that day.
  const begins = dayNumber(intent.startDate) ?? today;
  const start = Math.max(today, intent.onDay ? today : begins);
  const target =
    dayNumber(intent.deadline) ??
    dayNumber(intent.endDate) ??
    (intent.onDay ? Math.max(begins, today) : null);
  const last = Math.max(start, (target ?? start + 28) - 1);
  const weeks = target === null ? 4 : within((last - start + 1) / 7, 1 / 7, 12);
  const sitting = context.sessionLen;
  const minutes = intent.requirement?.totalMinutes ?? intent.estimateMin ?? Math.round(weeks * 180);
  const wanted = Math.max(intent.steps?.length ?? 1, Math.ceil(minutes / sitting));
  const laid = Math.min(MOST_LAID, wanted);
  const given = intent.steps;
  const steps =
    given ?? Array.from({ length: Math.min(4, laid) }, (_, i) => ({ name: names.stage(i + 1), due: null }));

  const goal = goalOf(intent, context, {
    targetDate: target === null ? null : dayText(target),
    endDate: intent.endDate ?? null,
    hoursPerWeek: hoursOver(minutes, Math.max(1, (last - start + 1) / 7)),
  });
  const tasks: TaskOut[] = [];
  const perStep = dealt(laid, steps.length);
  const { dueAt: _cutoff, at: _at, ...work } = intent;
  let from = start;
  steps.forEach((step, i) => {
    const even = start + Math.round(((last - start + 1) * (i + 1)) / steps.length) - 1;
    const to = within(dayNumber(step.due) ?? even, from, Math.max(from, last));
    const days = workingDays(context, from, to);
    const count = perStep[i]!;
    const own = Array.from({ length: count }, (_, n) => {
      const day = days[Math.floor((n * days.length) / count)]!;
      const first = !given && tasks.length + n === 0;
      const name = given
        ? count > 1
          ? names.ofMany(step.name, n + 1, count)
          : step.name
        : names.ofMany(intent.title, tasks.length + n + 1, laid);
      const facts = first
        ? { name: names.firstSteps(intent.title), minutes: 15 }
        : { name, minutes: sitting };
      return { ...taskOf(work, context, { ...facts, day }), intent, goalId: goal.id };
    });
    const due = step.due ?? (i === steps.length - 1 && target !== null ? dayText(target) : dayText(to));
    goal.milestones.push(milestone(step.name, own, due, context));
    tasks.push(...own);
    from = Math.min(last, to + 1);
  });
  const notes = wanted > laid ? [{ code: 'cappedAtMaxOccurrences' }] : [];
  return { goal, tasks, notes };
}

/** A commitment and its first fortnight. */
function commitment(intent: Intent, context: Ready, more: Partial<GoalOut> = {}): Made {
  const goal = goalOf(intent, context, more);
  return { goal, tasks: topUp(goal, [], context) };
}

/** Learning is never done by a list running out: three sittings a week. */
function learning(intent: Intent, context: Ready): Made {
  const requirement: Requirement = { shape: 'frequency', period: 'week', occurrencesPerPeriod: 3 };
  return commitment(intent, context, { kind: 'recurring_frequency', requirement });
}

function waitingRow(intent: Intent, context: Ready, name: string): TaskOut {
  const soon = todayOf(context) + ASK_AGAIN_DAYS;
  const day = Math.min(soon, dayNumber(intent.deadline) ?? soon);
  const { at: _at, dependsOn: _waits, travel: _travel, ...plain } = intent;
  return taskOf(plain, context, { name, kind: 'waiting', minutes: WAITING_MIN, day });
}

function make(intent: Intent, context: Ready): Made {
  const endless = !intent.deadline && !intent.endDate;
  switch (intent.kind) {
    case 'event':
      return event(intent, context);
    case 'event_prep':
      return examAndPreparation(intent, context);
    case 'recurring_time':
    case 'recurring_frequency':
    case 'habit':
    case 'total_quantity':
      return commitment(intent, context);
    case 'limit':
      return { goal: goalOf(intent, context, { hoursPerWeek: 0 }) };
    case 'waiting':
      return { tasks: [waitingRow(intent, context, intent.title)] };
    case 'learning':
      return endless && !intent.steps ? learning(intent, context) : stepped(intent, context);
    case 'outcome':
      return stepped(intent, context);
    case 'backlog':
      if (intent.steps) return stepped(intent, context);
      return { tasks: [{ ...taskOf(intent, context), priority: 1 }] };
    default:
      return intent.steps ? stepped(intent, context) : { tasks: dividedWork(intent, context) };
  }
}

const isWork = (task: TaskOut): boolean =>
  task.kind !== 'event' && task.kind !== 'travel' && task.kind !== 'waiting';

/** What waits for something said in words gets a row to tick: no work is ever hidden without one. */
function withWaiting(tasks: TaskOut[], intent: Intent, context: Ready): TaskOut[] {
  const waits = (intent.dependsOn ?? []).filter((d) => d.ref === '');
  if (waits.length === 0 || intent.kind === 'waiting') return tasks;
  const rows = waits.map((d) => waitingRow(intent, context, names.waiting(d.label)));
  const dependsOn = [
    ...(intent.dependsOn ?? []).filter((d) => d.ref !== ''),
    ...rows.map((row, i) => ({ ref: row.id, label: waits[i]!.label, kind: 'task' })),
  ];
  return [...tasks.map((t) => (isWork(t) ? { ...t, dependsOn } : t)), ...rows];
}

/** Hangs "the day before each one" off what the thing became, and lays its work for the next three weeks. */
function withFollowing(made: Made, intent: Intent, context: Ready): void {
  const until = dayText(todayOf(context) + FOLLOW_AHEAD);
  const rules = (intent.follow ?? []).flatMap((f, n) => followRule(f.rel, f.intent, n) ?? []);
  if (rules.length === 0) return;
  const tasks = made.tasks ?? [];
  if (made.timetable?.length) {
    made.timetable = made.timetable.map((entry): EntryOut => ({ ...entry, follow: rules }));
    made.tasks = [...tasks, ...followFor(made.timetable, context.today, until, context)];
  } else if (made.goal && intent.recurrence) {
    const goal = { ...made.goal, follow: rules };
    made.goal = goal;
    made.tasks = [...tasks, ...followGoal(goal, context.today, until, context)];
  } else {
    const events = tasks.filter((t) => t.kind === 'event');
    const work = events.flatMap((t) => rules.flatMap((r) => followTask(t.id, t.day, r, context) ?? []));
    made.tasks = [...tasks, ...work];
  }
}

/** Takes of the focus a day holds. What has its own clock time stands beside it, as everything fixed does. */
const takesFocus = (task: TaskOut): boolean => isWork(task) && !task.at;

/** The days that get more than they hold, and whether all of them together do. */
function overload(tasks: TaskOut[], context: Ready): Pick<Plan, 'conflicts' | 'notes'> {
  const load = new Map<string, number>();
  for (const task of tasks.filter(takesFocus)) {
    const day = task.day ?? (task.deadline && task.estSessions > 1 ? context.today : null);
    if (day) load.set(day, (load.get(day) ?? 0) + task.estMin);
  }
  const promised = context.committedMin / 7;
  const room = (day: string): number => Math.max(0, (context.dailyCapacityMin(day) ?? 0) - promised);
  const days = [...load].sort(([a], [b]) => (a < b ? -1 : 1));
  const conflicts = days
    .filter(([day, minutes]) => minutes > room(day))
    .map(([day]) => ({ code: 'dayOverloaded' as const, day }));
  const work = days.reduce((sum, [, minutes]) => sum + minutes, 0);
  const held = days.reduce((sum, [day]) => sum + room(day), 0);
  return { conflicts, notes: work > held ? [{ code: 'moreThanTheDaysHold' }] : [] };
}

function capacityOf(goal: GoalOut, intent: Intent, context: Ready): Plan['capacity'] {
  const counted = goal.requirement ? { ...intent, requirement: goal.requirement } : intent;
  const cost = goal.milestones.length > 0 ? goal.hoursPerWeek * 60 : weeklyCost(counted, context);
  const total = (cost ?? 0) + context.committedMin;
  return {
    unknown: cost === null,
    conflict: cost !== null && cost > 0 && total > context.weeklyCapacityMin,
    wouldBeMin: total,
    requiredPerWeekMin: cost ?? 0,
    sustainablePerWeekMin: context.weeklyCapacityMin,
  };
}

/** Null only without a title, and for what somebody else owes. */
export function planned(value: unknown, context: Ready): Plan | null {
  const intent = readIntent(value);
  if (!intent || intent.kind === 'checkpoint') return null;
  // An end that has passed would leave nothing to plan.
  if (intent.endDate && intent.endDate < context.today) delete intent.endDate;
  const made = make(intent, context);
  withFollowing(made, intent, context);
  const tasks = withWaiting(made.tasks ?? [], intent, context);
  const { conflicts, notes } = overload(tasks, context);
  const goal = made.goal ?? null;
  return {
    intent,
    tasks,
    goal,
    timetable: made.timetable ?? [],
    capacity: goal && capacityOf(goal, intent, context),
    notes: [...(made.notes ?? []), ...notes],
    conflicts,
  };
}

/** Several readings in turn, each knowing what the ones before it take. */
export function plan(intents: unknown[], context: Ready): Plan[] {
  const taken = new Map<string, number>();
  let committedMin = context.committedMin;
  return intents.slice(0, 40).flatMap((intent) => {
    const now: Ready = {
      ...context,
      committedMin,
      dailyCapacityMin: (day) => {
        const room = context.dailyCapacityMin(day) ?? 0;
        // A full day is not a day off.
        return room === 0 ? 0 : Math.max(1, room - (taken.get(day) ?? 0));
      },
    };
    const one = planned(intent, now);
    if (!one) return [];
    committedMin += one.capacity?.requiredPerWeekMin ?? 0;
    if (!one.goal) {
      for (const t of one.tasks.filter(takesFocus))
        if (t.day) taken.set(t.day, (taken.get(t.day) ?? 0) + t.estMin);
    }
    return [one];
  });
}
