// The plan before a change, and the way back: an undo reverses that change alone. What was ticked, moved or removed
// since stays as the person left it.
import type { ClockTime } from '../core/plain.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import type { TaskRecord } from '../core/records/task.ts';
import { canonJSON } from '../core/stamps.ts';
import { S, type State } from '../core/state.ts';
import { removeTasks } from '../tasks/remove.ts';

const LISTS = ['tasks', 'goals', 'timetable', 'routines'] as const;
const WHOLE = ['fixedEdits', 'dayPlan'] as const;
const DAYS = ['dayEnds', 'dayStarts'] as const;
type Part = (typeof LISTS)[number] | (typeof WHOLE)[number] | (typeof DAYS)[number];

export type PlanSnapshot = Pick<State, Part>;

/** Taken right before the change. */
export function snapshotPlan(): PlanSnapshot {
  const { tasks, goals, timetable, routines, fixedEdits, dayPlan, dayEnds, dayStarts } = S;
  return structuredClone({ tasks, goals, timetable, routines, fixedEdits, dayPlan, dayEnds, dayStarts });
}

interface Row {
  id?: string | undefined;
}

interface Difference<R extends Row> {
  added: Set<string>;
  /** With the place each one held. */
  removed: { row: R; at: number }[];
  /** By id: the row before, and what the change made of it. */
  edited: Map<string, { before: R; after: string }>;
}

function difference<R extends Row>(before: readonly R[], after: readonly R[]): Difference<R> {
  const old = new Map(before.filter((row) => row.id).map((row) => [String(row.id), row]));
  const now = new Map(after.filter((row) => row.id).map((row) => [String(row.id), canonJSON(row)]));
  const edited: Difference<R>['edited'] = new Map();
  for (const [id, row] of old) {
    const is = now.get(id);
    if (is !== undefined && is !== canonJSON(row)) edited.set(id, { before: row, after: is });
  }
  return {
    added: new Set([...now.keys()].filter((id) => !old.has(id))),
    removed: before.flatMap((row, at) => (row.id && !now.has(String(row.id)) ? [{ row, at }] : [])),
    edited,
  };
}

function setBack<R extends Row>(rows: readonly R[], { added, removed, edited }: Difference<R>): R[] {
  const back = rows
    .filter((row) => !added.has(String(row.id)))
    .map((row) => {
      const edit = edited.get(String(row.id));
      return edit && canonJSON(row) === edit.after ? structuredClone(edit.before) : row;
    });
  const here = new Set(back.map((row) => String(row.id)));
  for (const { row, at } of removed) {
    if (!here.has(String(row.id))) back.splice(Math.min(at, back.length), 0, structuredClone(row));
  }
  return back;
}

type DayTimes = Record<string, ClockTime>;

function setDaysBack(now: DayTimes, before: DayTimes, after: DayTimes): DayTimes {
  const back = { ...now };
  for (const day of new Set([...Object.keys(before), ...Object.keys(after)])) {
    if (before[day] === after[day] || now[day] !== after[day]) continue;
    if (before[day] === undefined) delete back[day];
    else back[day] = before[day];
  }
  return back;
}

/** Called right after the change: what differs then is what the undo takes back. */
export function planUndo(before: PlanSnapshot): () => void {
  const after = snapshotPlan();
  const tasks = difference<TaskRecord>(before.tasks, after.tasks);
  const goals = difference<GoalRecord>(before.goals, after.goals);
  const timetable = difference(before.timetable, after.timetable);
  const routines = difference(before.routines, after.routines);
  return () => {
    // Worked out first: a goal changes when its tasks leave, and would no longer be as the change left it.
    const goalsBack = setBack(S.goals, goals);
    removeTasks((task) => tasks.added.has(String(task.id)));
    // Only the task that a session runs on is still there, and stays.
    S.tasks = setBack(S.tasks, { ...tasks, added: new Set() });
    const now = Date.now();
    for (const goal of S.goals)
      if (goals.added.has(String(goal.id))) S.goalsGone.push({ id: goal.id, at: now });
    S.goals = goalsBack;
    S.timetable = setBack(S.timetable, timetable);
    S.routines = setBack(S.routines, routines);
    for (const part of WHOLE) {
      if (canonJSON(S[part] ?? null) !== canonJSON(after[part] ?? null)) continue;
      Object.assign(S, { [part]: structuredClone(before[part]) });
    }
    for (const part of DAYS) {
      if (!S[part] && !before[part]) continue;
      const back = setDaysBack(S[part] ?? {}, before[part] ?? {}, after[part] ?? {});
      if (before[part] || Object.keys(back).length) S[part] = back;
      else delete S[part];
    }
  };
}
