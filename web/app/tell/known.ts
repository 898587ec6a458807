// What stands in the plan, as the reader of messages is told it: names, days, and what sort of thing each is.
import type { Known } from '../../../server/engine/types.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { bucketOf, standsAside, type TaskRecord } from '../core/task.ts';
import { isMealRoutine } from '../day/meals.ts';
import type { ShownEntry } from '../day/shown.ts';
import { classesOnDay, keptFree } from '../day/timetable.ts';
import { isOpen, isOver, isTimed, taskDay } from '../tasks/measures.ts';
import { type Dose, medDoses, medStatus } from '../wellbeing/doses.ts';
import { thingKey, thingName } from './pieces.ts';

/** One thing of the plan, with every record it is made of. */
export interface Thing extends Known {
  day?: Day;
  at?: ClockTime;
  due?: Day;
  tasks: TaskRecord[];
  /** The next time it takes place. */
  entry?: ShownEntry;
  routine?: RoutineRecord;
  goal?: GoalRecord;
  /** Today's doses of all medication. */
  doses?: Dose[];
}

/** All medication, as one thing. */
const MEDS = 'm:';

/** How far ahead the next time of something weekly is looked for. */
const AHEAD = 14;
const MOST = 400;

const byDay = (a: TaskRecord, b: TaskRecord): number => (taskDay(a) < taskDay(b) ? -1 : 1);

/** Work that was put on a day, or is due there. */
export const isOn = (task: TaskRecord, day: Day): boolean => {
  const on = task.day || task.snoozeUntil || task.deadline;
  const today = todayStr();
  return !!on && bucketOf(task) !== 'later' && (on === day || (day === today && on < today));
};

export function thingsOfPlan(): Thing[] {
  const things = new Map<string, Thing>();
  for (const task of S.tasks) {
    if (!isOpen(task) || task.kind === 'travel' || standsAside(task) || isOver(task) || !task.name) continue;
    const goal = task.occurrence
      ? S.goals.find((one) => one.id === task.goalId && one.kind !== 'total_quantity')
      : undefined;
    const key = goal ? `g:${goal.id}` : `t:${thingKey(task)}`;
    const made = things.get(key) ?? {
      key,
      name: goal?.name || thingName(task),
      sort: goal ? 'goal' : task.kind === 'event' && isTimed(task) ? 'event' : 'task',
      tasks: [],
      ...(goal && { goal }),
    };
    made.tasks.push(task);
    things.set(key, made);
  }
  for (const thing of things.values()) {
    const [first] = thing.tasks.sort(byDay) as [TaskRecord];
    // Work without a day, or put aside, is on none.
    if (first.day || first.snoozeUntil || first.deadline || isTimed(first))
      if (bucketOf(first) !== 'later') thing.day = taskDay(first);
    if (first.deadline && thing.sort === 'task') thing.due = first.deadline;
    if (isTimed(first)) thing.at = first.at as ClockTime;
    const items = thing.tasks.flatMap((task) => task.items ?? []);
    if (items.length) thing.items = items.filter((item) => !item.done).map((item) => item.name);
  }
  const today = todayStr();
  const doses = medDoses(today, 1);
  if (doses.length) {
    const next = doses.find((dose) => /due|later|snoozed/.test(medStatus(dose))) ?? doses[0];
    things.set(MEDS, {
      key: MEDS,
      name: t('v2.med.title'),
      sort: 'routine',
      tasks: [],
      ...(next && { at: next.time }),
      doses,
    });
    for (const { m } of doses) {
      const key = `${MEDS}${m.id}`;
      const own = doses.filter((dose) => dose.m === m);
      things.set(key, { key, name: m.name, sort: 'routine', tasks: [], doses: own });
    }
  }
  for (let i = 0; i <= AHEAD; i++) {
    const day = addDayStr(today, i);
    for (const entry of classesOnDay(day)) {
      const key = `f:${entry.name}`;
      if (!entry.name || entry.since || keptFree(entry) || things.has(key)) continue;
      things.set(key, { key, name: entry.name, sort: 'week', tasks: [], entry, day, at: entry.start });
    }
  }
  for (const routine of S.routines) {
    if (isMealRoutine(routine)) continue;
    const key = `r:${routine.id}`;
    things.set(key, {
      key,
      name: routine.name,
      sort: 'routine',
      tasks: [],
      routine,
      ...(routine.at && { at: routine.at }),
    });
  }
  for (const goal of S.goals) {
    const key = `g:${goal.id}`;
    // An amount of work is known by its pieces, and what prepares for an exam by that.
    if (goal.status !== 'active' || goal.kind === 'total_quantity') continue;
    const exam = goal.kind === 'event_prep' && [...things.values()].some(({ name }) => name === goal.name);
    if (!exam && !things.has(key)) things.set(key, { key, name: goal.name, sort: 'goal', tasks: [], goal });
  }
  return [...things.values()].slice(0, MOST);
}

/** What the last message was about, by the ids of its work and the keys of what it named. */
let lately: ReadonlySet<string> = new Set();
let latelyAt = 0;
let gone: string[] = [];
let off: readonly Day[] | undefined;
/** Whoever corrects themselves does it soon. */
const SOON = 15 * 60_000;
const isSoon = (): boolean => Date.now() - latelyAt < SOON;

/** `before`: what stood in the plan when it was told. `daysOff`: the days off that it told. */
export function toldLately(
  about: Iterable<string>,
  before: readonly Known[] = [],
  daysOff?: readonly Day[],
): void {
  off = daysOff;
  lately = new Set(about);
  latelyAt = Date.now();
  const now = new Map(thingsOfPlan().map((thing) => [thing.key, thing]));
  gone = before
    .filter(({ key, day, at }) => now.get(key)?.day !== day || now.get(key)?.at !== at || !now.has(key))
    .map(({ name }) => name);
}

export const offLately = (): readonly Day[] | undefined => (isSoon() ? off : undefined);

/** What that message took away, ticked off or put elsewhere. */
export const goneLately = (): string[] => (isSoon() ? gone : []);

/** `said`: what a medication is called leaves the account only with words that name it. */
export const knownThings = (said = ''): Known[] =>
  thingsOfPlan()
    .filter(
      ({ key, name }) =>
        !key.startsWith(MEDS) || key === MEDS || said.toLowerCase().includes(name.toLowerCase()),
    )
    .map(({ key, name, sort, day, at, due, items, tasks }) => ({
      key,
      name,
      sort,
      ...(day && { day }),
      ...(at && { at }),
      ...(due && { due }),
      ...(items && { items }),
      ...(isSoon() &&
        (lately.has(key) || tasks.some(({ id }) => lately.has(id))) && { lately: true as const }),
    }));
