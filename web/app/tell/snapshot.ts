// The plan before a change, and the way back: an undo reverses that change alone. What was ticked, moved or removed
// since stays as the person left it. The way back is plain data: it outlives the page.
import type { ClockTime, Instant } from '../core/plain.ts';
import { coerceTimetable } from '../core/records/calendar.ts';
import type { DayPlanRecord } from '../core/records/dayplan.ts';
import { coerceGoals } from '../core/records/goal.ts';
import { coerceRoutines } from '../core/records/routine.ts';
import { coerceTasks } from '../core/records/task.ts';
import { canonJSON } from '../core/stamps.ts';
import { S, type State } from '../core/state.ts';
import { planOfToday } from '../tasks/day-plan.ts';
import { removeTasks } from '../tasks/remove.ts';
import { type Places, placesBack } from './places.ts';

const LISTS = ['tasks', 'goals', 'timetable', 'routines'] as const;
const WHOLE = ['fixedEdits', 'meds', 'medLog', 'wbAsk'] as const;
const DAYS = ['dayEnds', 'dayStarts', 'lightDays'] as const;
type Part = (typeof LISTS)[number] | (typeof WHOLE)[number] | (typeof DAYS)[number];

export interface PlanSnapshot extends Pick<State, Part | 'attendance'> {
  dayPlan: DayPlanRecord | null;
}

/** Taken right before the change. */
export function snapshotPlan(): PlanSnapshot {
  const { tasks, goals, timetable, routines, attendance, fixedEdits, meds, medLog, wbAsk, ...days } = S;
  const { dayEnds, dayStarts, lightDays } = days;
  const whole = { fixedEdits, meds, medLog, wbAsk, dayEnds, dayStarts, lightDays };
  const dayPlan = planOfToday();
  return structuredClone({ tasks, goals, timetable, routines, attendance, dayPlan, ...whole });
}

interface Row {
  id?: string | undefined;
}

const isEmpty = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length);

/** A row in writing. Meeting another device's copy gives it members that say nothing, such as no minutes. */
const written = (row: Row): string =>
  canonJSON(Object.fromEntries(Object.entries(row).filter(([, value]) => !isEmpty(value))));

interface Difference<R extends Row> {
  added: string[];
  /** With the place each one held. */
  removed: { row: R; at: number }[];
  /** The row before, and what the change made of it. */
  edited: { row: R; after: string }[];
}

function difference<R extends Row>(before: readonly R[], after: readonly R[]): Difference<R> {
  const old = new Set(before.map((row) => String(row.id)));
  const now = new Map(after.filter((row) => row.id).map((row) => [String(row.id), written(row)]));
  const out: Difference<R> = { added: [...now.keys()].filter((id) => !old.has(id)), removed: [], edited: [] };
  before.forEach((row, at) => {
    if (!row.id) return;
    const is = now.get(String(row.id));
    if (is === undefined) out.removed.push({ row, at });
    else if (is !== written(row)) out.edited.push({ row, after: is });
  });
  return out;
}

/** `hold`: an older page may have written what goes back. */
function setBack<R extends Row>(
  rows: readonly R[],
  { added, removed, edited }: Difference<R>,
  hold: (rows: unknown) => R[],
): R[] {
  const again = (row: R) => hold([structuredClone(row)]);
  const gone = new Set(added);
  const edits = new Map(edited.map((edit) => [String(edit.row.id), edit]));
  const back = rows
    .filter((row) => !gone.has(String(row.id)))
    .flatMap((row) => {
      const edit = edits.get(String(row.id));
      return edit && written(row) === edit.after ? again(edit.row) : row;
    });
  const here = new Set(back.map((row) => String(row.id)));
  for (const { row, at } of removed) {
    if (!here.has(String(row.id))) back.splice(Math.min(at, back.length), 0, ...again(row));
  }
  return back;
}

type DayTimes = Record<string, ClockTime | boolean>;

function setDaysBack(now: DayTimes, before: DayTimes, after: DayTimes): DayTimes {
  const back = { ...now };
  for (const day of new Set([...Object.keys(before), ...Object.keys(after)])) {
    if (before[day] === after[day] || now[day] !== after[day]) continue;
    if (before[day] === undefined) delete back[day];
    else back[day] = before[day];
  }
  return back;
}

type Rows = { [L in (typeof LISTS)[number]]: Difference<State[L][number]> };

export interface WayBack extends Rows {
  /** Days of something fixed that were said done. */
  attended: Instant[];
  /** These parts before the change, and what it made of them. */
  whole: { part: (typeof WHOLE)[number]; was?: unknown; after: string }[];
  days: { part: (typeof DAYS)[number]; was?: DayTimes | undefined; after: DayTimes }[];
  places: Places;
}

/** Called right after the change: what differs then is what goes back. */
export function planUndo(before: PlanSnapshot): WayBack {
  const known = new Set(before.attendance.map(({ at }) => at));
  return {
    tasks: difference(before.tasks, S.tasks),
    goals: difference(before.goals, S.goals),
    timetable: difference(before.timetable, S.timetable),
    routines: difference(before.routines, S.routines),
    attended: S.attendance.flatMap(({ at }) => (known.has(at) ? [] : at)),
    whole: WHOLE.flatMap((part) => {
      const [was, after] = [before[part], canonJSON(S[part] ?? null)];
      return canonJSON(was ?? null) === after ? [] : { part, was, after };
    }),
    days: DAYS.flatMap((part) => {
      const [was, after] = [before[part], { ...S[part] }];
      return canonJSON(was ?? {}) === canonJSON(after) ? [] : { part, was, after };
    }),
    places: { was: before.dayPlan, after: planOfToday() },
  };
}

/** Goes it. */
export function undoPlan(way: WayBack): void {
  const { tasks, goals, timetable, routines, attended, whole, days, places } = way;
  // Worked out first: a goal changes when its tasks leave, and would no longer be as the change left it.
  const goalsBack = setBack(S.goals, goals, coerceGoals);
  removeTasks((task) => tasks.added.includes(String(task.id)));
  // Only the task that a session runs on is still there, and stays.
  const here = new Set(S.tasks);
  S.tasks = setBack(S.tasks, { ...tasks, added: [] }, coerceTasks);
  const back = new Set(S.tasks.flatMap((task) => (here.has(task) ? [] : String(task.id))));
  const now = Date.now();
  for (const goal of S.goals)
    if (goals.added.includes(String(goal.id))) S.goalsGone.push({ id: goal.id, at: now });
  S.goals = goalsBack;
  S.timetable = setBack(S.timetable, timetable, coerceTimetable);
  S.routines = setBack(S.routines, routines, coerceRoutines);
  S.attendance = S.attendance.filter(({ at }) => !attended.includes(at));
  for (const { part, was, after } of whole)
    if (canonJSON(S[part] ?? null) === after) Object.assign(S, { [part]: structuredClone(was) });
  for (const { part, was, after } of days) {
    const before = setDaysBack(S[part] ?? {}, was ?? {}, after);
    if (was || Object.keys(before).length) Object.assign(S, { [part]: before });
    else delete S[part];
  }
  placesBack(places, back);
}
