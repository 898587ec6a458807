// How much of a day is spoken for.

import type { Span } from '../../../server/engine/types.ts';
import { nowMin } from '../base/clock.ts';
import { dayDiffStr, dayStr, todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import { elapsedSec, sess } from '../core/running.ts';
import type { TaskRecord } from '../core/task.ts';
import { classSpans, keptFree, unionMinutes } from '../day/timetable.ts';
import { agreedPlansOn } from '../tasks/agreed.ts';
import { minutesOn } from '../tasks/days.ts';
import { commitmentsOn, restOn, SHORTEST_MIN } from '../tasks/edges.ts';
import { placeMinutes, taskDay, timedMin } from '../tasks/measures.ts';

const DAY_MIN = 1440;
const LONG_PAUSE_MS = 3_600_000;

/** The minutes planned on a day that holds this work. What has hours of its own counts once however it overlaps. */
export function dayBusyMin(day: Day, work: readonly TaskRecord[]): number {
  const spans: Span[] = classSpans(day, (e) => !keptFree(e));
  let loose = 0;
  for (const task of work) {
    if (task.status === 'done') continue;
    const from = timedMin(task);
    if (from === null) loose += minutesOn(task, day);
    // Of what began the day before, only the rest.
    else if (taskDay(task) === day)
      spans.push({ from, to: Math.min(DAY_MIN, from + Math.max(SHORTEST_MIN, placeMinutes(task))) });
  }
  for (const plan of agreedPlansOn(day)) spans.push({ from: plan.from, to: Math.min(DAY_MIN, plan.to) });
  spans.push(...restOn(day));
  return unionMinutes(spans) + loose;
}

/** The running session, where it really began: of one that goes on past midnight, today's part. */
export function liveBlock(): Span | null {
  if (!sess?.startTs) return null;
  const { paused: stands, pauseStart } = sess;
  // Left in a pause the day before, nothing of it is today's; gone on with after a night, only what was worked is.
  if (stands && pauseStart && dayStr(pauseStart) < todayStr()) return null;
  const slept = dayStr(sess.startTs) < todayStr() && sess.pausedMs > LONG_PAUSE_MS ? sess.pausedMs : 0;
  const began = new Date(sess.startTs + slept);
  const days = dayDiffStr(dayStr(began), todayStr());
  const from = began.getHours() * 60 + began.getMinutes() - days * DAY_MIN;
  const runs = nowMin() - from;
  // What a pause took comes on at the end, a quarter of an hour at a time.
  const paused = Math.max(0, runs - Math.ceil(elapsedSec() / 60));
  const planned =
    Math.max(SHORTEST_MIN, Math.round((sess.plannedSec || 1500) / 60)) +
    Math.floor(paused / SHORTEST_MIN) * SHORTEST_MIN;
  // Past its end it takes a quarter of an hour more at a time, so that the rest of the day isn't moved every minute.
  const to = from + (runs > planned ? Math.ceil(runs / SHORTEST_MIN) * SHORTEST_MIN : planned);
  return to > 0 ? { from: Math.max(0, from), to } : null;
}

/** What work is placed around. */
export function busyOn(day: Day): Span[] {
  const spans: Span[] = commitmentsOn(day)
    .filter((c) => !c.over)
    .map(({ from, to }) => ({ from, to }));
  const live = day === todayStr() ? liveBlock() : null;
  return live ? [...spans, live] : spans;
}
