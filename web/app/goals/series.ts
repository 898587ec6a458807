// What hangs off the week as it goes on: further days of a rhythm, reminders to leave, and work around each occurrence.
// Their ids say what they are for, so two devices make one row, and one that was removed stays away.

import type { Rule } from '../../../server/engine/types.ts';
import { addDayStr, dayDiffStr as daysBetween, todayStr, weekdayOf } from '../base/days.ts';
import { grouped } from '../base/records.ts';
import type { Day } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { dropStale, stale } from '../tasks/around-fixed.ts';
import { isOpen } from '../tasks/measures.ts';
import { intentCtx } from '../tasks/planning.ts';
import { travelName } from '../tell/commit.ts';

/** The timetable is touched about once a month. */
const EXTEND_BY = 28;
const LEAVE_AHEAD = 14;
const FOLLOW_AHEAD = 21;

/** How most of its days are: a single one may have been put at another hour, or named anew. */
function patternOf(entries: readonly TimetableEntry[]): TimetableEntry | undefined {
  const alike = grouped(entries, ({ name, start, end, past }) => JSON.stringify([name, start, end, past]));
  const [most] = [...alike.values()].sort((a, b) => b.length - a.length);
  const { calKey: _, ...pattern } = most?.at(-1) ?? {};
  return most && (pattern as TimetableEntry);
}

/** Writes further days of one series. Says how many. */
function extend(entries: readonly TimetableEntry[]): number {
  const planner = globalThis.TOLVEK_PLANNER;
  const pattern = patternOf(entries);
  const thru = entries
    .flatMap((e) => e.thru ?? [])
    .sort()
    .at(-1);
  if (!planner || !pattern || !thru) return 0;
  const rule = pattern.rule as Rule;
  const wanted = planner.seriesThrough(rule, todayStr());
  if (!wanted || daysBetween(thru, wanted) < EXTEND_BY) return 0;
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

/** The tasks that the coming weeks ask for. */
function around(today: Day): TaskRecord[] {
  const planner = globalThis.TOLVEK_PLANNER;
  if (!planner) return [];
  const context = intentCtx();
  const ahead = addDayStr(today, FOLLOW_AHEAD);
  return [
    ...planner.travelFor(S.timetable, today, addDayStr(today, LEAVE_AHEAD), context),
    ...planner.followFor(S.timetable, today, ahead, context),
    ...S.goals
      .filter((goal) => goal.status === 'active' && goal.follow?.length)
      .flatMap((goal) => planner.followGoal(goal, today, ahead, context)),
  ] as unknown as TaskRecord[];
}

/** Those that neither stand nor were removed by somebody. */
function missing(asked: readonly TaskRecord[]): TaskRecord[] {
  const removed = S.tasksGone.filter(({ cleared }) => cleared === undefined);
  const known = new Set([...S.tasks, ...removed].map((each) => String(each.id)));
  return asked
    .filter((task) => !known.has(String(task.id)))
    .map((task) => (task.kind === 'travel' ? { ...task, name: task.name || travelName(task) } : task));
}

/** Whoever begins an hour later leaves an hour later. What somebody put at an hour of their own stays until then. */
function retime(asked: readonly TaskRecord[]): number {
  const fresh = new Map(asked.filter(({ kind }) => kind === 'travel').map((task) => [String(task.id), task]));
  let changes = 0;
  for (const trip of fresh.size ? S.tasks : []) {
    const now = fresh.get(String(trip.id));
    if (!now || !isOpen(trip) || !trip.intent?.at || trip.intent.at === now.intent?.at) continue;
    const { day, at, snoozeUntil, intent, arriveBy } = now;
    Object.assign(trip, { day, at, snoozeUntil, intent }, arriveBy && { arriveBy });
    changes++;
  }
  return changes;
}

function rollSeriesNow(): number {
  const today = todayStr();
  const series = grouped(
    S.timetable.filter((e) => e.series && e.rule),
    (e) => e.series as string,
  );
  let changes = 0;
  for (const entries of series.values()) changes += extend(entries);
  const asked = around(today);
  // The planner knows no days off.
  const isStale = stale();
  const added = missing(asked).filter((task) => !isStale(task));
  S.tasks.push(...added);
  changes += added.length + retime(asked) + dropStale().length;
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
