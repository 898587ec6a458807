// How much work a task still is, and on which day it stands.
import { hhmmToMin } from '../base/clock.ts';
import { todayStr, validDay } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { AnchorId, TaskRecord } from '../core/task.ts';
import { anchorFor, isAnchor } from '../day/cues.ts';

export const findTask = (id: string | null | undefined): TaskRecord | undefined =>
  id == null ? undefined : S.tasks.find((t) => String(t.id) === String(id));

export const isOpen = (t: TaskRecord): boolean => t.status === 'queued';

/** Minutes of one sitting. */
export const sittingMin = (t?: Pick<TaskRecord, 'len'> | null): number => t?.len || S.prefLen || 50;

/** Minutes of work left in all. */
export function taskMin(t: TaskRecord | null | undefined): number {
  if (!t) return 0;
  if (t.blockMin) return t.blockMin;
  if (t.remainMin != null) return t.remainMin;
  if (t.estMode === 'hours' && (t.estMin ?? 0) > 0) {
    return Math.max(sittingMin(t), (t.estMin as number) - (t.spentMin ?? 0));
  }
  return (t.sessionsLeft ?? 1) * sittingMin(t);
}

export interface BlockProgress {
  done: number;
  target: number;
  left: number;
  pct: number;
}

/** Today's standing of a task that is worked on for a number of minutes each day. */
export function blockProgress(t: TaskRecord | null | undefined): BlockProgress | null {
  if (!t?.blockMin) return null;
  const done = t.todayDay === todayStr() ? (t.todayMin ?? 0) : 0;
  return {
    done,
    target: t.blockMin,
    left: Math.max(0, t.blockMin - done),
    pct: Math.min(100, Math.round((done / t.blockMin) * 100)),
  };
}

/** Counts minutes towards today's block. */
export function creditBlock(t: TaskRecord, minutes: number): void {
  if (!t.blockMin) return;
  const today = todayStr();
  t.todayMin = (t.todayDay === today ? (t.todayMin ?? 0) : 0) + minutes;
  t.todayDay = today;
}

/** What a task asks of today: the rest of its block, else the sittings left. */
export function owedMinutes(t: TaskRecord): number {
  if (!isOpen(t)) return 0;
  const block = blockProgress(t);
  return block ? block.left : Math.max(0, (t.sessionsLeft || 1) * sittingMin(t));
}

/** The minutes the person said, less those already spent. */
export function typedMinutes(t: TaskRecord): number {
  if (t.estMode === 'hours' && (t.estMin ?? 0) > 0) {
    return Math.max(0, Math.round((t.estMin as number) - (t.spentMin ?? 0)));
  }
  return owedMinutes(t);
}

/** The day of something attended. Work that was only put at an hour is still to be done when that has passed. */
const attendedOn = (t: TaskRecord): Day | null => {
  const day = t.kind === 'event' && !t.dragPinned && !t.recur && isTimed(t) ? t.day || t.deadline : null;
  return validDay(day) ? day : null;
};

/** It takes place at its hour, and nothing is owed for it. */
export const isAppointment = (t: TaskRecord): boolean => attendedOn(t) !== null;

/** An appointment whose day has gone. It waits to be ticked off, and is on no later day. */
export const isOver = (t: TaskRecord): boolean => (attendedOn(t) ?? '9') < todayStr();

/** The day a task is planned on: a later one it was put on, else today. An appointment that is over keeps its own. */
export function planDay(t: TaskRecord): Day {
  const today = todayStr();
  if (t.snoozeUntil && t.snoozeUntil > today) return t.snoozeUntil;
  return isOver(t) ? (attendedOn(t) ?? today) : today;
}

/** A clock time makes a task an appointment. On every other task `at` is the instant of its last edit. */
export const timedMin = (t: TaskRecord | null | undefined): number | null => hhmmToMin(t?.at);
export const isTimed = (t: TaskRecord | null | undefined): boolean => timedMin(t) !== null;

/** The part of the day a task is tied to, by choice or by its clock time. Nothing is guessed from the hour. */
export function taskCue(task: TaskRecord | null | undefined): AnchorId | null {
  if (isAnchor(task?.anchor)) return task.anchor;
  return isTimed(task) ? anchorFor(task?.at) : null;
}
