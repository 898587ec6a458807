// What hangs off the week as it goes on: further days of a rhythm, reminders to leave, and work around each occurrence.
// Their ids say what they are for, so two devices make one row, and one that was removed stays away.

import type { Rule } from '../../../server/engine/types.ts';
import { addDayStr, dayDiffStr, todayStr, weekdayOf } from '../base/days.ts';
import { grouped } from '../base/records.ts';
import type { Day } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { isOpen } from '../tasks/measures.ts';
import { intentCtx } from '../tasks/planning.ts';
import { removeTasks } from '../tasks/remove.ts';
import { travelName } from '../tell/commit.ts';

/** The timetable is touched about once a month. */
const EXTEND_BY = 28;
const LEAVE_AHEAD = 14;
const FOLLOW_AHEAD = 21;

/** Writes further days of one series. Says how many. */
function extend(entries: readonly TimetableEntry[]): number {
  const planner = globalThis.TOLVEK_PLANNER;
  const pattern = entries.at(-1);
  const thru = entries
    .flatMap((e) => e.thru ?? [])
    .sort()
    .at(-1);
  if (!planner || !pattern || !thru) return 0;
  const rule = pattern.rule as Rule;
  const wanted = planner.seriesThrough(rule, todayStr());
  if (!wanted || dayDiffStr(thru, wanted) < EXTEND_BY) return 0;
  const since = globalThis.TOLVEK_ENGINE?.mark() ?? 0;
  const dates = planner.seriesDates(rule, addDayStr(thru, 1), wanted);
  // Until the days are known, the series isn't written through.
  if (globalThis.TOLVEK_ENGINE?.missed(since)) return 0;
  const there = new Set(S.timetable.map((e) => e.id));
  const fresh = dates
    .map((date) => ({ ...pattern, id: `${pattern.series}-${date}`, date, day: weekdayOf(date) }))
    .filter((e) => !there.has(e.id));
  S.timetable.push(...fresh);
  for (const e of S.timetable) if (e.series === pattern.series) e.thru = wanted;
  return fresh.length + 1;
}

/** The tasks that the coming weeks ask for and that neither stand nor were removed. */
function around(today: Day): TaskRecord[] {
  const planner = globalThis.TOLVEK_PLANNER;
  if (!planner) return [];
  const context = intentCtx();
  const known = new Set([...S.tasks, ...S.tasksGone].map((each) => String(each.id)));
  const ahead = addDayStr(today, FOLLOW_AHEAD);
  const asked = [
    ...planner.travelFor(S.timetable, today, addDayStr(today, LEAVE_AHEAD), context),
    ...planner.followFor(S.timetable, today, ahead, context),
    ...S.goals
      .filter((goal) => goal.status === 'active' && goal.follow?.length)
      .flatMap((goal) => planner.followGoal(goal, today, ahead, context)),
  ] as unknown as TaskRecord[];
  return asked
    .filter((task) => !known.has(String(task.id)))
    .map((task) => (task.kind === 'travel' ? { ...task, name: task.name || travelName(task) } : task));
}

/** What was for something that is gone, or for a day that is. */
function stale(today: Day): (task: TaskRecord) => boolean {
  const live = new Set(
    [...S.timetable, ...S.goals, ...S.tasks.filter((task) => task.kind !== 'travel' && !task.followOf)].map(
      (each) => String(each.id),
    ),
  );
  return (task) => {
    if (!isOpen(task)) return false;
    if (task.kind === 'travel')
      return (!!task.day && task.day < today) || (!!task.travelFor && !live.has(String(task.travelFor)));
    return !!task.followOf && !live.has(String(task.followOf));
  };
}

function rollSeriesNow(): number {
  const today = todayStr();
  const series = grouped(
    S.timetable.filter((e) => e.series && e.rule),
    (e) => e.series as string,
  );
  let changes = 0;
  for (const entries of series.values()) changes += extend(entries);
  const added = around(today);
  S.tasks.push(...added);
  changes += added.length + removeTasks(stale(today)).length;
  if (changes) save({ edit: false });
  return changes;
}

/** Runs once more when the engine has answered what had to be guessed. */
export function rollSeries(): number {
  if (!globalThis.TOLVEK_PLANNER) return 0;
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  try {
    return rollSeriesNow();
  } finally {
    engine?.again(since, rollSeries);
  }
}
