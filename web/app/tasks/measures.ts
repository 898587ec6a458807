import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { isPainting, oncePerPaint } from '../base/once.ts';
import { scheduleOn } from '../core/flags.ts';
import { learnedEstimate } from '../core/learned.ts';
import type { Day } from '../core/plain.ts';
import { dealtBy } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import { type AnchorId, standsAside, type TaskRecord } from '../core/task.ts';
import { anchorFor, isAnchor } from '../day/cues.ts';
import { windowFor, workDay } from '../day/day-window.ts';
import { classSpans, unionMinutes } from '../day/timetable.ts';
import { errandMinutes, errandTravel } from './errands.ts';
import { dueHour, type Hour, hourOf, isTimed, timedMin, whatIs } from './what.ts';

export { dueHour, isTimed, movesFreely, timedMin, whatIs } from './what.ts';

/** A screen asks for many of them. */
const byId = oncePerPaint(() => new Map(S.tasks.map((t) => [String(t.id), t])));

export function findTask(id: string | null | undefined): TaskRecord | undefined {
  if (id == null) return undefined;
  return isPainting() ? byId().get(String(id)) : S.tasks.find((t) => String(t.id) === String(id));
}

export const isOpen = (t: TaskRecord): boolean => t.status === 'queued';

/** Every task is asked for its day on every repaint. */
const today = oncePerPaint(todayStr);

/** The day of an appointment, or of an exam whose hour nobody said. What comes round again has none of its own. */
const attendedOn = (t: TaskRecord): Day | null => {
  const day = (t.kind === 'event' || whatIs(t) === 'appointment') && !t.recur ? t.day || t.deadline : null;
  return validDay(day) ? day : null;
};

/** It takes place at its hour, and nothing is owed for it. */
export const isAppointment = (t: TaskRecord): boolean => whatIs(t) === 'appointment';

/** An appointment whose day has gone. It waits to be ticked off, and is on no later day. */
export const isOver = (t: TaskRecord): boolean => (attendedOn(t) ?? '9') < today();

/** Minutes of a day before one of its hours that nothing fixed takes. */
function freeBefore({ day, min }: Hour): number {
  const { start, end } = windowFor(day);
  const timed = S.tasks.flatMap((t) => {
    const from = isOpen(t) && !standsAside(t) ? timedMin(t) : null;
    return from !== null && taskDay(t) === day ? [{ from, to: from + placeMinutes(t) }] : [];
  });
  const until = Math.min(min, end);
  const taken = [...classSpans(day), ...timed].map(({ from, to }) => ({
    from: Math.max(start, from),
    to: Math.min(until, to),
  }));
  return Math.max(0, until - start) - unionMinutes(taken);
}

/** Long work has its days, up to the one before it is due. */
const isDealt = (t: TaskRecord): boolean => t.dealt?.of === dealtBy(t);

/**
 * Work due by an hour is done before it, or where that day has no room left for it on the working day before. What is due
 * there earlier takes its room first.
 */
function dayBefore(hour: Hour): Day {
  const due = S.tasks.filter((t) => {
    const other = isOpen(t) && !standsAside(t) && !isDealt(t) ? dueHour(t) : null;
    return other?.day === hour.day && other.min <= hour.min && !(t.snoozeUntil && t.snoozeUntil > today());
  });
  const needs = due.reduce((sum, t) => sum + placeMinutes(t), 0);
  if (needs <= freeBefore(hour)) return hour.day;
  let day = addDayStr(hour.day, -1);
  while (day > today() && !workDay(day)) day = addDayStr(day, -1);
  return day;
}

/** By the hour, for all that is due by one: each day is looked at once for a screen. */
const daysBefore = oncePerPaint(() => new Map<string, Day>());

/**
 * The day a task is on: a later one that it was put on, that of an appointment, for what is due by an hour its own, else
 * today.
 */
export function taskDay(t: TaskRecord): Day {
  if (t.snoozeUntil && t.snoozeUntil > today()) return t.snoozeUntil;
  const own = attendedOn(t);
  const hour = dueHour(t);
  if (own || !hour || hour.day <= today() || isDealt(t)) return own ?? today();
  const known = daysBefore();
  const key = `${hour.day} ${hour.min}`;
  let day = known.get(key);
  if (!day) known.set(key, (day = dayBefore(hour)));
  return day;
}

export interface When {
  /** The day it is planned on. */
  day: Day;
  /** Its own minute of that day. Null where the plan chooses. */
  at: number | null;
  /** The hour before which it is to be done. */
  due: Hour | null;
}

export const whenIs = (t: TaskRecord): When => ({ day: taskDay(t), at: timedMin(t), due: dueHour(t) });

/**
 * The hour before which it is to be done, also for work that was put at an hour of its own: the bank closes at four, whenever
 * the call was planned. None once that hour is a later one: somebody moved it there, or its day went by.
 */
export function lastHour(t: TaskRecord): Hour | null {
  const due = isAppointment(t) ? null : hourOf(t.dueAt);
  const { day, at } = whenIs(t);
  const isPutLater = due && at !== null && (day > due.day || (day === due.day && at > due.min));
  return isPutLater ? null : due;
}

/** The last day on which it can be done in time: that of its deadline, or of its hour. */
export function lastDay(t: TaskRecord): Day | null {
  const due = dueHour(t)?.day;
  const day = validDay(t.deadline) ? t.deadline : null;
  return due && (!day || due < day) ? due : day;
}

/** The last day on which it has to be done. What is late already is no later for waiting another day. */
export function mustBy(t: TaskRecord): Day | null {
  const last = t.deadlineSoft && !dueHour(t) ? null : lastDay(t);
  return last && last >= today() ? last : null;
}

/** What it is set to: minutes of one sitting. */
export const sittingMin = (t?: Pick<TaskRecord, 'len'> | null): number => t?.len || S.prefLen || 50;

export interface BlockProgress {
  done: number;
  target: number;
  left: number;
  pct: number;
}

/** Today's standing of a task that is worked on for a number of minutes each day. */
export function blockProgress(t: TaskRecord | null | undefined): BlockProgress | null {
  if (!t?.blockMin) return null;
  const done = t.todayDay === today() ? (t.todayMin ?? 0) : 0;
  return {
    done,
    target: t.blockMin,
    left: Math.max(0, t.blockMin - done),
    pct: Math.min(100, Math.round((done / t.blockMin) * 100)),
  };
}

/** Counts minutes towards a day's block. */
export function creditBlock(t: TaskRecord, minutes: number, day = todayStr()): void {
  if (!t.blockMin || (t.todayDay ?? '') > day) return;
  t.todayMin = (t.todayDay === day ? (t.todayMin ?? 0) : 0) + minutes;
  t.todayDay = day;
}

/** The minutes that were said, less what was done of them. Open work of which none are left has one more sitting. */
export function typedMinutes(t: TaskRecord): number {
  const sitting = sittingMin(t);
  if (isTimed(t)) return sitting;
  const block = blockProgress(t);
  if (block) return block.left;
  const sittings = (t.sessionsLeft ?? 1) * sitting;
  const said = t.estMode === 'hours' ? t.estMin : null;
  // What comes round again is as long each time.
  const rest = t.recur ? Math.min(said || sittings, sittings) : Math.round((said || 0) - (t.spentMin ?? 0));
  const left = t.remainMin || (said ? rest : sittings);
  return left > 0 ? left : isOpen(t) ? sitting : 0;
}

/** Asked for every task of a screen, and the answer turns on the kind of work and its length alone. */
const learnt = oncePerPaint(() => new Map<string, number | null>());

function learnedMinutes(t: TaskRecord, typed: number): number | null {
  const known = learnt();
  const key = `${typed} ${t.cat}`;
  let minutes = known.get(key);
  if (minutes === undefined) known.set(key, (minutes = learnedEstimate(t.cat, typed)?.minutes ?? null));
  return minutes;
}

/** Less than this is never left over for a sitting of its own. */
const CRUMB = 15;

export interface Length {
  /** Minutes of work left, as it is planned: by this person's own history where there is any. */
  left: number;
  /** Of these, the next sitting's. */
  sitting: number;
  /** Minutes each way, for what is done elsewhere. */
  trip: number;
}

/** Plan, lists and strips of one screen all ask it of every task. */
const lengths = oncePerPaint(() => new Map<TaskRecord, Length>());

export function howLong(t: TaskRecord): Length {
  const known = lengths();
  let length = known.get(t);
  if (!length) known.set(t, (length = lengthOf(t)));
  return length;
}

function lengthOf(t: TaskRecord): Length {
  const typed = typedMinutes(t);
  // A reading sitting is sized by the reading pace already.
  const stated = t.estOwn || t.book || t.blockMin || isTimed(t) || !scheduleOn();
  const left = stated ? typed : errandMinutes(t, learnedMinutes(t, typed) ?? typed);
  const sitting = sittingMin(t);
  return { left, sitting: left - sitting < CRUMB ? left : sitting, trip: errandTravel(t) };
}

/** Minutes of work left in all. */
export const placeMinutes = (t: TaskRecord | null | undefined): number => (t ? howLong(t).left : 0);

/** The same for open work, with the sittings that follow the one at its hour. Nothing is owed for what is done. */
export const owedMinutes = (t: TaskRecord): number =>
  isOpen(t) ? placeMinutes(t) + (isTimed(t) ? ((t.sessionsLeft || 1) - 1) * sittingMin(t) : 0) : 0;

/** The part of the day a task is tied to, by choice or by its clock time. Nothing is guessed from the hour. */
export function taskCue(task: TaskRecord | null | undefined): AnchorId | null {
  if (isAnchor(task?.anchor)) return task.anchor;
  return isTimed(task) ? anchorFor(task?.at) : null;
}
