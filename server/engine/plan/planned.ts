// From a reading to complete records. Nothing is refused and nothing cut: what does not fit is planned all the same,
// and said.

import type { Ready } from '../context.ts';
import { dayNumber, dayText } from '../days.ts';
import type { GoalOut, Intent, Kind, Plan, TaskOut } from '../types.ts';
import { max, min, sumOf } from '../values.ts';
import { travelFor } from './around.ts';
import { entriesOf } from './calendar.ts';
import { topUp } from './commitment.ts';
import { weeklyCost } from './cost.ts';
import { dealtOver, MOST_PARTS, workingDays } from './deal.ts';
import { goalOf, type Made, preparation, stepped } from './goal.ts';
import { readIntent } from './intent.ts';
import { namesIn } from './names.ts';
import { saidDay, sittingsOf, startOf, taskOf, todayOf, tripsOf, without } from './task.ts';

const REMINDERS_AHEAD = 14;
const MOST_PLANS = 40;
const WAITING_MIN = 5;
const ASK_AGAIN_DAYS = 3;

/** Work with a deadline: one task for each day of it, early enough that a bad day costs nothing. */
const dividedWork = (intent: Intent, context: Ready): TaskOut[] => {
  const today = todayOf(context);
  const deadline = dayNumber(intent.deadline);
  const sitting = context.sessionLen;
  const sittings = sittingsOf(intent.estimateMin ?? sitting, sitting);
  if (deadline === null || sittings === 1 || intent.at || intent.onDay) return [taskOf(intent, context)];
  const start = startOf(intent, context);
  const last = workingDays(context, start, deadline - 1).length >= 5 ? deadline - 2 : deadline - 1;
  const days = workingDays(context, max(start, last - max(14, 2 * sittings) + 1), last);
  const dealtOut = dealtOver(days, sittings, MOST_PARTS);
  if (dealtOut.length <= 1) {
    const only = days[0] ?? start;
    return [taskOf(intent, context, { day: only > today ? only : null })];
  }
  const work = without(intent, 'dueAt');
  const names = namesIn(context.locale);
  return dealtOut.map((part, i) => {
    const name = names.ofMany(intent.title, i + 1, dealtOut.length);
    return taskOf(work, context, { ...part, name, said: intent });
  });
};

/** Something attended once, with the reminder to leave and the way back. */
const attended = (intent: Intent, context: Ready): TaskOut[] => {
  const event = taskOf(intent, context, { kind: 'event' });
  const { id, estMin: minutes } = event;
  const day = dayNumber(event.day);
  if (!intent.at || day === null) return [event];
  const trip = { id, owner: id, to: intent.title, day, start: intent.at, minutes };
  return [event, ...tripsOf(trip, intent, context)];
};

const event = (intent: Intent, context: Ready): Made => {
  if (!intent.recurrence && !intent.protect) return { tasks: attended(intent, context) };
  const timetable = entriesOf(intent, context);
  const until = dayText(todayOf(context) + REMINDERS_AHEAD);
  return { timetable, tasks: travelFor(timetable, context.today, until, context) };
};

/** An exam and the preparation for it, which are two separate things. */
const examAndPreparation = (intent: Intent, context: Ready): Made => {
  const exam = dayNumber(intent.deadline) ?? saidDay(intent, todayOf(context));
  if (exam === null) return { tasks: dividedWork(intent, context) };
  const date = dayText(exam);
  const itself = without(intent, 'estimateMin', 'steps');
  const tasks = attended({ ...itself, kind: 'event', startDate: date, onDay: true, deadline: date }, context);
  if (exam <= todayOf(context)) return { tasks };
  const work = { ...without(intent, 'at', 'endAt', 'travel', 'link', 'meeting'), deadline: date };
  const made = intent.steps ? stepped(work, context) : preparation(work, exam, intent, context);
  const notes = [{ code: 'eventAndPrepAreSeparate' }, ...(made.notes ?? [])];
  return { ...made, tasks: [...tasks, ...made.tasks], notes };
};

/** A commitment and its first fortnight. */
const commitment = (intent: Intent, context: Ready, more?: Partial<GoalOut>): Made => {
  const goal = goalOf(intent, context, more);
  return { goal, tasks: topUp(goal, [], context) };
};
/** Learning is never done by a list running out: three sittings a week. */
const LEARNING: Partial<GoalOut> = {
  kind: 'recurring_frequency',
  requirement: { shape: 'frequency', period: 'week', occurrencesPerPeriod: 3 },
};

const waitingRow = (intent: Intent, context: Ready, name: string): TaskOut => {
  const soon = todayOf(context) + ASK_AGAIN_DAYS;
  const day = min(soon, dayNumber(intent.deadline) ?? soon);
  const plain = without(intent, 'at', 'dependsOn', 'travel');
  return taskOf(plain, context, { name, kind: 'waiting', minutes: WAITING_MIN, day });
};

/** What goes on and on, or up to a total, has a goal that lays its work by itself. */
const COMMITMENTS: Kind[] = ['recurring_time', 'recurring_frequency', 'habit', 'total_quantity', 'limit'];

const make = (intent: Intent, context: Ready): Made => {
  const { kind, steps, deadline, endDate } = intent;
  if (kind === 'event') return event(intent, context);
  if (kind === 'event_prep') return examAndPreparation(intent, context);
  if (kind === 'waiting') return { tasks: [waitingRow(intent, context, intent.title)] };
  if (COMMITMENTS.includes(kind)) return commitment(intent, context);
  if (kind === 'learning' && !steps && !deadline && !endDate) return commitment(intent, context, LEARNING);
  if (steps || kind === 'learning' || kind === 'outcome') return stepped(intent, context);
  if (kind !== 'backlog') return { tasks: dividedWork(intent, context) };
  return { tasks: [taskOf({ ...intent, priority: 1 }, context, { said: intent })] };
};

const isWork = (task: TaskOut): boolean =>
  task.kind !== 'event' && task.kind !== 'travel' && task.kind !== 'waiting';

/** What waits for something said in words gets a row to tick: no work is ever hidden without one. */
const withWaiting = (tasks: TaskOut[], intent: Intent, context: Ready): TaskOut[] => {
  if (intent.kind === 'waiting') return tasks;
  const rows: TaskOut[] = [];
  const dependsOn = intent.dependsOn?.map((wait) => {
    if (wait.ref) return wait;
    const row = waitingRow(intent, context, namesIn(context.locale).waiting(wait.label));
    rows.push(row);
    return { ref: row.id, label: wait.label, kind: 'task' };
  });
  return [...tasks.map((t) => (isWork(t) ? { ...t, dependsOn } : t)), ...rows];
};

/** Takes of the focus a day holds. What has its own clock time stands beside it, as everything fixed does. */
const takesFocus = (task: TaskOut): boolean => isWork(task) && !task.at;

/** The days that get more than they hold, and whether all of them together do. */
const overload = (tasks: TaskOut[], context: Ready): Pick<Plan, 'conflicts' | 'notes'> => {
  const load = new Map<string, number>();
  for (const task of tasks.filter(takesFocus)) {
    const day = task.day ?? (task.deadline && task.estSessions > 1 ? context.today : null);
    if (day) load.set(day, (load.get(day) ?? 0) + task.estMin);
  }
  const over = [...load].map(([day, minutes]) => {
    const room = max(0, context.dailyCapacityMin(day) - context.committedMin / 7);
    return { day, minutes: minutes - room };
  });
  return {
    conflicts: over.filter((o) => o.minutes > 0).map(({ day }) => ({ code: 'dayOverloaded', day })),
    notes: sumOf(over, 'minutes') > 0 ? [{ code: 'moreThanTheDaysHold' }] : [],
  };
};

const capacityOf = (goal: GoalOut, intent: Intent, context: Ready): Plan['capacity'] => {
  const cost = goal.milestones.length
    ? goal.hoursPerWeek * 60
    : weeklyCost({ ...intent, requirement: goal.requirement ?? undefined }, context);
  const wouldBeMin = (cost ?? 0) + context.committedMin;
  return {
    unknown: cost === null,
    conflict: !!cost && wouldBeMin > context.weeklyCapacityMin,
    wouldBeMin,
    requiredPerWeekMin: cost ?? 0,
    sustainablePerWeekMin: context.weeklyCapacityMin,
  };
};

/** Null only without a title, and for what somebody else owes. */
export const planned = (value: unknown, context: Ready): Plan | null => {
  const intent = readIntent(value);
  if (!intent || intent.kind === 'checkpoint') return null;
  // An end that has passed would leave nothing to plan.
  if (intent.endDate && intent.endDate < context.today) delete intent.endDate;
  const { goal = null, timetable = [], notes = [], ...made } = make(intent, context);
  const tasks = withWaiting(made.tasks, intent, context);
  const over = overload(tasks, context);
  const capacity = goal && capacityOf(goal, intent, context);
  return { intent, tasks, goal, timetable, capacity, ...over, notes: [...notes, ...over.notes] };
};

/** Several readings in turn, each knowing what the ones before it take. */
export const plan = (intents: unknown[], context: Ready): Plan[] => {
  const taken = new Map<string, number>();
  const left: Ready = {
    ...context,
    dailyCapacityMin: (day) => {
      const room = context.dailyCapacityMin(day);
      // A full day is not a day off.
      return room === 0 ? 0 : max(1, room - (taken.get(day) ?? 0));
    },
  };
  return intents.slice(0, MOST_PLANS).flatMap((intent) => {
    const one = planned(intent, left);
    left.committedMin += one?.capacity?.requiredPerWeekMin ?? 0;
    for (const { day, estMin } of one && !one.goal ? one.tasks.filter(takesFocus) : [])
      if (day) taken.set(day, (taken.get(day) ?? 0) + estMin);
    return one ?? [];
  });
};
