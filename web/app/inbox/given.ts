// Tasks that come in from outside as they are: a name, and perhaps its time. Nothing in the name is read.
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, dayStr, todayStr } from '../base/days.ts';
import { uid } from '../core/ids.ts';
import type { Day, Instant } from '../core/plain.ts';
import { TASK_NAME_MAX, type TaskRecord } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { spreadNew } from '../tasks/rebalance.ts';

/** The door: a mail, or a shortcut, a program or an assistant. */
export type Via = 'email' | 'shortcut';

const PLAIN_MAX = 120;
const MOST_SITTINGS = 60;
/** How far one sitting may stretch before the work is divided. */
const STRETCH = 1.2;
const EVENT_MIN = 60;

export interface Given {
  name: string;
  /** Attended at this clock time. */
  at?: string;
  day?: Day;
  deadline?: Day;
  dueAt?: string;
  minutes?: number;
  note?: string;
  link?: string;
}

const oneLine = (text: string, most: number) => text.replace(/\s+/g, ' ').trim().slice(0, most).trimEnd();

const plainTask = (name: string, via: Via): TaskRecord => ({
  id: uid(),
  name,
  cat: 'Other',
  priority: 2,
  deadline: null,
  len: S.prefLen || 50,
  status: 'queued',
  sessionsLeft: 1,
  sessionsTotal: 1,
  sessionsDone: 0,
  anchor: null,
  recur: null,
  created: Date.now(),
  via,
});

/** How long it takes, in sittings of the usual length. */
function sized(minutes: number, len: number): Partial<TaskRecord> {
  const sittings = minutes <= len * STRETCH ? 1 : Math.min(MOST_SITTINGS, Math.ceil(minutes / len));
  return {
    len: sittings === 1 ? minutes : len,
    sessionsLeft: sittings,
    sessionsTotal: sittings,
    estMode: sittings === 1 ? 'sessions' : 'hours',
    estSessions: sittings,
    estMin: minutes,
    estAt: Date.now(),
  };
}

const daysOn = (day: Day): Partial<TaskRecord> => ({ day, snoozeUntil: day > todayStr() ? day : null });

const attended = (day: Day, at: string, minutes = EVENT_MIN): Partial<TaskRecord> => ({
  ...sized(minutes, minutes),
  ...daysOn(day),
  at,
  blockMin: null,
  estMode: 'hours',
  kind: 'event',
  fixed: true,
  pinned: true,
});

/** Its hour has gone by: it may still matter, and can't be attended any more. */
const isPast = (day: Day, at: string): boolean =>
  day < todayStr() || (day === todayStr() && (hhmmToMin(at) ?? 0) + EVENT_MIN < nowMin());

/** Adds one task. False when it has no name. */
export function addGiven(given: Given, via: Via): boolean {
  const { at, day, deadline, dueAt, minutes, note, link } = given;
  const name = oneLine(given.name, TASK_NAME_MAX);
  if (!name) return false;
  const task = plainTask(name, via);
  if (at && day && !isPast(day, at)) Object.assign(task, attended(day, at, minutes));
  else {
    if (minutes) Object.assign(task, sized(minutes, task.len as number));
    if (day && !at && day >= todayStr()) Object.assign(task, daysOn(day));
    if (deadline) task.deadline = deadline;
    if (dueAt) task.dueAt = dueAt;
  }
  if (note) task.note = note;
  if (link) task.link = link;
  S.tasks.push(task);
  save({ edit: false });
  void spreadNew([task]).catch(() => undefined);
  return true;
}

/** As a program gives it: `due` is the day it is due on, or the day of its hour. An hour alone is the next one. */
export function addRecord(
  task: { name: string; due?: string; at?: string; minutes?: number },
  via: Via,
  sentAt: Instant,
): boolean {
  const { name, due, at, minutes } = task;
  const size = minutes ? { minutes } : {};
  if (!at) return addGiven({ name, ...size, ...(due && { deadline: due }) }, via);
  const sent = new Date(sentAt);
  const on = dayStr(sent);
  const next = (hhmmToMin(at) ?? 0) > sent.getHours() * 60 + sent.getMinutes() ? on : addDayStr(on, 1);
  return addGiven({ name, at, day: due ?? next, ...size }, via);
}

/** Words that nothing was read in are a task by themselves. False when there are none. */
export function inboxPlainTask(text: string, via: Via): boolean {
  const name = oneLine(text, PLAIN_MAX);
  return !!name && addGiven({ name }, via);
}
