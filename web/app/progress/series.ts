// Figures by day, counted from the work log and the task list whenever they are drawn. None of them is stored, so
// none can come to disagree with the work it tells of.
import { addDayStr, DAY_MS, dayAt, dayStr, mondayOf, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { isVoyage, VOYAGE_NAME } from '../core/task.ts';

/** Days under the figures for focus and finished tasks. */
export const SPARK_DAYS = 14;

/** The n days that end today, oldest first. */
export function lastDays(n: number): string[] {
  const today = todayStr();
  return Array.from({ length: n }, (_, i) => addDayStr(today, i + 1 - n));
}

interface Counted {
  at: number;
  mins: number;
  /** A session that was seen through, or continued later. */
  whole: boolean;
}

/** A sitting counts on the day it ended. */
function sittings(): Counted[] {
  const counted: Counted[] = [];
  for (const e of Array.isArray(S.log) ? S.log : [])
    if (typeof e?.at === 'number' && e.at > 0)
      counted.push({ at: e.at, mins: Math.max(0, Number(e.mins) || 0), whole: !e.unfinished });
  return counted;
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

interface Finished {
  name: string;
  at: number;
}

/** The tasks that were finished. Those of before their moment was noted have no place in time. */
const finishedTasks = (): Finished[] =>
  S.tasks.flatMap((task) =>
    task.status === 'done' && Number(task.doneAt) > 0 && !isVoyage(task)
      ? [{ name: task.name, at: Number(task.doneAt) }]
      : [],
  );

const inTime = (all: Finished[]): Finished[] => all.sort((a, b) => a.at - b.at);

/**
 * All that was finished, oldest first. With the voyages that nobody named: they leave the list at their end, and the feed
 * knows when.
 */
export const finishedThings = oncePerPaint((): readonly Finished[] =>
  inTime([
    ...finishedTasks(),
    ...S.feed.flatMap(({ nm, partial, at }) => (nm === VOYAGE_NAME && !partial ? [{ name: nm, at }] : [])),
  ]),
);

export const completions = oncePerPaint((): number[] => inTime(finishedTasks()).map(({ at }) => at));
export const finishes = oncePerPaint((): number[] => finishedThings().map(({ at }) => at));

/** What was finished on each of the last n days. */
export const doneByDay = (n: number): number[] =>
  byDay(
    n,
    finishes().map((at) => ({ at, mins: 1 })),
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
  return { min: week.reduce((sum, { mins }) => sum + mins, 0), sessions: finished(week) };
}

/** Sessions as the account counts them, so that no screen has another number. */
const finished = (of: readonly Counted[]): number => of.filter(({ whole }) => whole).length;

/** Those since a moment. */
export const finishedSince = (from: Instant): number => finished(sittings().filter(({ at }) => at >= from));

/** Entries of today: some of them were begun before midnight. */
export function endedToday(): number {
  const today = todayStr();
  return sittings().filter(({ at }) => dayStr(at) === today).length;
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
