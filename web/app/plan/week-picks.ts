// The week ahead in rules: when planning it is offered, and which work was said to matter in it.

import { addDayStr, mondayOf, todayStr, weekdayOf } from '../base/days.ts';
import { demoOn } from '../core/demo.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { standsAside, type TaskRecord } from '../core/task.ts';
import { findTask, isOpen } from '../tasks/measures.ts';
import { hasBeen } from '../tasks/timed.ts';

export const WEEK_FOCUS_MAX = 3;
const CANDIDATES = 14;

export interface WeekPlanPrefs {
  on: boolean;
  /** The weekday on which it is offered, 0 being Sunday. */
  day: number;
  /** The Monday of the week last planned or let go. */
  last: Day | '';
}

export function weekPlanPrefs(): WeekPlanPrefs {
  const { on, day, last } = S.weekPlan ?? {};
  return {
    on: on !== false,
    day: [0, 1, 2, 3, 4, 5, 6].includes(day as number) ? (day as number) : 0,
    last: last ?? '',
  };
}

/** The week that tomorrow lies in: on a Sunday the coming one. */
export const weekAhead = (): Day => mondayOf(addDayStr(todayStr(), 1));

export function weekPlanDue(): boolean {
  const { on, day, last } = weekPlanPrefs();
  // Who is new has first questions to answer.
  return S.obqDone && !demoOn() && on && weekdayOf(todayStr()) === day && last !== weekAhead();
}

/** The caller saves. */
export function weekPlanMark(): void {
  S.weekPlan = { ...S.weekPlan, last: weekAhead() };
}

/** Open work by how much it matters, then by deadline. */
export function weekCandidates(): TaskRecord[] {
  const weight = (task: TaskRecord) => task.priority || 2;
  const due = (task: TaskRecord) => task.deadline || '9999';
  return S.tasks
    .filter(
      (task) =>
        isOpen(task) &&
        !standsAside(task) &&
        !task.voyage &&
        !hasBeen(task) &&
        task.kind !== 'travel' &&
        !task.checkin,
    )
    .sort((a, b) => weight(b) - weight(a) || (due(a) < due(b) ? -1 : due(a) > due(b) ? 1 : 0))
    .slice(0, CANDIDATES);
}

/** What was picked for that week; before that, what matters most already. */
export function weekFocusIds(): string[] {
  if (S.weekFocus?.week === weekAhead()) return S.weekFocus.ids.map(String);
  return weekCandidates()
    .filter((task) => task.priority === 3)
    .slice(0, WEEK_FOCUS_MAX)
    .map((task) => String(task.id));
}

/** Picks a task or lets go of it. A fourth pick changes nothing. */
export function pickForWeek(id: string): void {
  const ids = weekFocusIds();
  const next = ids.includes(id) ? ids.filter((x) => x !== id) : [...ids, id];
  if (next.length > WEEK_FOCUS_MAX) return;
  S.weekFocus = { week: weekAhead(), ids: next };
  save();
}

/** What was picked matters most from now on. Nothing else changes. The caller saves. */
export function weekApplyFocus(): void {
  for (const task of weekFocusIds().flatMap((id) => findTask(id) ?? [])) {
    task.priority = 3;
    delete task.prioBy;
  }
}
