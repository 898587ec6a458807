// Figures by day, counted from the work log and the task list whenever they are drawn. None of them is stored, so
// none can come to disagree with the work it tells of.
import { addDayStr, DAY_MS, dayAt, dayStr, mondayOf, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';

/** Days under the figures for focus and finished tasks. */
export const SPARK_DAYS = 14;

/** The n days that end today, oldest first. */
export function lastDays(n: number): string[] {
  const today = todayStr();
  return Array.from({ length: n }, (_, i) => addDayStr(today, i + 1 - n));
}

/** The rows of the work log. A sitting counts on the day it ended. */
function sittings(): { at: Instant; mins: number }[] {
  const rows: { at: Instant; mins: number }[] = [];
  for (const e of Array.isArray(S.log) ? S.log : [])
    if (typeof e?.at === 'number' && e.at > 0)
      rows.push({ at: e.at, mins: Math.max(0, Number(e.mins) || 0) });
  return rows;
}

function byDay(n: number, entries: Iterable<{ at: number; mins: number }>): number[] {
  const sums = new Map(lastDays(n).map((day) => [day, 0]));
  for (const { at, mins } of entries) {
    const day = dayStr(at);
    const sum = sums.get(day);
    if (sum != null) sums.set(day, sum + mins);
  }
  return [...sums.values()];
}

/** Minutes of focus on each of the last n days. */
export const focusByDay = (n: number): number[] => byDay(n, sittings());

interface Completion {
  name: string;
  at: Instant;
}

/** The tasks that were finished, oldest first. Those of before their moment was noted have no place in time. */
export const completions = oncePerPaint((): readonly Completion[] =>
  S.tasks
    .flatMap(({ status, doneAt, name }) =>
      status === 'done' && Number(doneAt) > 0 ? [{ name, at: Number(doneAt) }] : [],
    )
    .sort((a, b) => a.at - b.at),
);

/** What was finished on each of the last n days. */
export const doneByDay = (n: number): number[] =>
  byDay(
    n,
    completions().map(({ at }) => ({ at, mins: 1 })),
  );

/** The days with a sitting. */
export const activeDays = oncePerPaint(
  (): ReadonlySet<string> => new Set(sittings().map((e) => dayStr(e.at))),
);

/** How many there were: what the harbour's plots open on. */
export const daysShownUp = (): number => activeDays().size;

/** The start of this week's Monday, or of that so many weeks back. */
export const weekStartTs = (weeksBack: number): number =>
  dayAt(addDayStr(mondayOf(todayStr()), -7 * weeksBack)).getTime();

/** The sittings of this week, or of that so many weeks back. */
export function weekStats(weeksBack: number): { min: number; sessions: number } {
  const [from, to] = [weekStartTs(weeksBack), weekStartTs(weeksBack - 1)];
  const week = sittings().filter(({ at }) => at >= from && at < to);
  return { min: week.reduce((sum, { mins }) => sum + mins, 0), sessions: week.length };
}

/** Minutes this week, and over the same stretch of last week. One morning against another is no comparison. */
export function weekPair(): { now: number; before: number; ready: boolean } {
  const [week, last] = [weekStartTs(0), weekStartTs(1)];
  const soFar = Math.max(0, Date.now() - week);
  let [now, before] = [0, 0];
  for (const { at, mins } of sittings()) {
    if (at >= week) now += mins;
    else if (at >= last && at < last + soFar) before += mins;
  }
  return { now, before, ready: soFar >= DAY_MS };
}
