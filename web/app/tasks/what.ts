// What sort of thing a task is. Whatever plans, ranks or draws one asks here, never its fields.
import { hhmmToMin } from '../base/clock.ts';
import { dayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';

type Maybe = TaskRecord | null | undefined;

/**
 * An appointment takes place at its hour, and nothing is owed for it. What was put at an hour by hand is still to be
 * done when that has passed. Due work is to be done before an hour. The plan chooses the time of the last two.
 */
export type What = 'appointment' | 'byHand' | 'due' | 'free';

/** A clock time gives a task its hour. On every other task `at` is the instant of its last edit. */
export const timedMin = (t: Maybe): number | null => hhmmToMin(t?.at);
export const isTimed = (t: Maybe): boolean => timedMin(t) !== null;

/** A minute of a day. */
export interface Hour {
  day: Day;
  min: number;
}

/** The local hour: late in the evening it must not fall off its day. */
export function hourOf(dueAt: string | null | undefined): Hour | null {
  const at = dueAt ? new Date(dueAt.replace(' ', 'T')) : null;
  if (!at || Number.isNaN(at.getTime())) return null;
  return { day: dayStr(at), min: at.getHours() * 60 + at.getMinutes() };
}

/** The hour before which it is to be done, where the plan chooses when. */
export const dueHour = (t: Maybe): Hour | null => (isTimed(t) ? null : hourOf(t?.dueAt));

/** It stands here because of a time agreed with others. */
const isAgreed = (t: TaskRecord): boolean => !!t.planId && !!t.dueAt;

const isAttended = (t: TaskRecord): boolean => t.kind === 'event' || t.kind === 'travel' || isAgreed(t);

export function whatIs(t: TaskRecord): What {
  if (isTimed(t)) return isAttended(t) ? 'appointment' : 'byHand';
  return dueHour(t) ? 'due' : 'free';
}

/** The plan may put it on any day until it is due: it has no hour of its own, and nothing hangs on its day. */
export const movesFreely = (t: TaskRecord): boolean =>
  !isTimed(t) &&
  !(t.fixed || t.pinned || t.recur || t.occurrence || t.kind === 'event' || t.kind === 'travel');
