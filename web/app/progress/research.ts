// The same moments as counts without a person: only words the application chose itself, and numbers held within
// bounds. Whether they are sent at all is asked in one place, the account's.
import type { ProductEvent, UsageEvent } from '../../lib/usage-events.ts';
import { board } from '../base/board.ts';
import { DAY_MS, dayStr, todayStr, validDay } from '../base/days.ts';
import { own } from '../base/records.ts';
import { learn } from '../core/learned.ts';
import type { Day } from '../core/plain.ts';
import { shelveList } from '../core/records/trip.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';

const held = (n: unknown, most: number, least = 0): number =>
  Math.min(most, Math.max(least, Math.round(Number(n)) || 0));

const send = (event: UsageEvent, values: Record<string, unknown>): void =>
  void quietly(() => board.track?.(event, values));
const sendProduct = (event: ProductEvent, values: Record<string, unknown>): void =>
  void quietly(() => board.trackProduct?.(event, values));

function dueDayOf(task: TaskRecord): Day | null {
  if (validDay(task.deadline)) return task.deadline;
  const day = task.dueAt?.slice(0, 10);
  return validDay(day) && /[T ]/.test(task.dueAt?.[10] ?? '') ? day : null;
}

/** Between named days, not instants: exact on every night that clocks change. */
const daysApart = (from: unknown, to: unknown): number | null =>
  validDay(from) && validDay(to) ? Math.round((Date.parse(to) - Date.parse(from)) / DAY_MS) : null;

type Timing = 'early' | 'onTime' | 'late' | 'none';

export function taskTiming(
  task: TaskRecord,
  doneDay: Day = todayStr(),
): { timing: Timing; lateDays: number } {
  const late = daysApart(dueDayOf(task), doneDay);
  if (late === null) return { timing: 'none', lateDays: 0 };
  return { timing: late > 0 ? 'late' : late < 0 ? 'early' : 'onTime', lateDays: held(late, 365) };
}

/** What a task was planned to cost, in the order of how much was decided. */
export function plannedMinutes(task: TaskRecord | null | undefined): number {
  if (!task) return 0;
  if ((task.estMin ?? 0) > 0) return held(task.estMin, 6000);
  if ((task.blockMin ?? 0) > 0) return held(task.blockMin, 6000);
  return held(task.sessionsTotal ?? 1, 60, 1) * held(task.len || S.prefLen || 50, 240, 5);
}

/** A task has just become done, in any of the three ways there are. */
export function recordTaskDone(
  task: TaskRecord | null | undefined,
  how: 'session' | 'block' | 'marked',
): void {
  // Its list first, and by itself: a lost shopping trip is worse than a lost figure.
  if (task) quietly(() => shelveList(task, S, task.doneAt));
  if (!task) return;
  const cat = task.cat || 'Other';
  const { timing, lateDays } = taskTiming(task);
  send('task_completed', { cat, how, timing, goal: !!task.goalId });
  const plannedMin = plannedMinutes(task);
  const actualMin = held(task.spentMin, 6000);
  const set = task.created ? daysApart(dayStr(task.created), dueDayOf(task)) : null;
  sendProduct('task_resolved', {
    cat,
    how,
    plannedMin,
    actualMin,
    ...(plannedMin > 0 && { ratioPct: held((actualMin / plannedMin) * 100, 2000) }),
    sessions: held(task.sessionsDone, 200),
    timing,
    lateDays,
    hourOfDay: new Date().getHours(),
    ...(set !== null && set >= 0 && set <= 365 && { dueSetDays: set }),
  });
}

export function noteFlow(flow: string, done: boolean, step: number, seconds: number): void {
  const at = held(step, 99);
  sendProduct('flow_outcome', { flow, done, step: at, seconds: held(seconds, 86_400) });
  if (!done) send('flow_abandoned', { flow, step: at });
}

export function noteBreakdown(
  mode: 'auto' | 'manual' | 'none',
  parts: number,
  accepted: boolean,
  edited: number,
): void {
  sendProduct('breakdown_chosen', { mode, parts: held(parts, 99), accepted, edited: held(edited, 99) });
}

export function noteSuggestionEdit(
  surface: string,
  o: { kept: number; dropped: number; retimed: number; added: number },
): void {
  const [kept, dropped, retimed, added] = [o.kept, o.dropped, o.retimed, o.added].map((n) => held(n, 999));
  if (dropped || retimed || added)
    sendProduct('suggestion_edited', { surface, kept, dropped, retimed, added });
}

export function notePlanShape(
  source: 'model' | 'person',
  o: { tasks: number; mins: number; spare: number; fits?: boolean; horizonDays: number },
): void {
  sendProduct('plan_shape', {
    source,
    tasks: held(o.tasks, 999),
    mins: held(o.mins, 20_000),
    spare: held(o.spare, 20_000),
    fits: o.fits !== false,
    horizonDays: held(o.horizonDays, 400),
  });
}

export function noteRevision(round: number | undefined, lastAt: number | undefined, parts: number): void {
  const gapDays = lastAt ? held((Date.now() - lastAt) / DAY_MS, 365) : 0;
  sendProduct('revision_round', { round: held(round ?? 1, 99, 1), gapDays, parts: held(parts, 99) });
}

/** A feature was used. The account remembers the day it first was, so two devices are one person. */
export function noteFeature(feature: string): void {
  const { feats } = learn();
  const first = own(feats, feature) === undefined;
  if (first) {
    feats[feature] = Date.now();
    save();
  }
  send('feature_used', { feature, first });
}

/** `reason` is a bucket of our own, never an error's message: that can carry what somebody typed. */
export function noteFailure(flow: string, reason = 'unknown'): void {
  send('workflow_failed', { flow, reason, offline: navigator.onLine === false });
}
