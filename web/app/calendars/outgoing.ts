// What the calendar that Tolvek writes should hold: work at its own time, the plan of today and tomorrow piece by piece,
// deadlines, and what was typed into the week. Whatever came from a calendar is somebody else's already.
import { hhmmToMin } from '../base/clock.ts';
import { addDayStr, dayAt, dayStr, todayStr, validDay } from '../base/days.ts';
import { t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { calSourceOf } from '../core/records/calendar.ts';
import type { CalEvent } from '../core/records/connected.ts';
import { cut } from '../core/records/hold.ts';
import { S } from '../core/state.ts';
import { bucketOf, carriesSession, standsAside, type TaskRecord } from '../core/task.ts';
import { fixedLink, fixedWhole, undashed } from '../day/fixed.ts';
import { beginningOn, classesOnDay, keptFree } from '../day/timetable.ts';
import { quietly } from '../frame/quietly.ts';
import { planFor } from '../plan/placed.ts';
import { taskLink } from '../tasks/links.ts';
import { howLong, isAppointment, isOpen, isTimed, whenIs } from '../tasks/measures.ts';

/** Further out, plans change so often that they would rewrite the calendar all day. */
const CALSYNC_AHEAD = 60;
const CALSYNC_FIXED_DAYS = 14;
const CALSYNC_MAX = 400;
const TITLE_MAX = 120;
const PLACE_MAX = 80;

/** An id as keys carry it. Two ids may look the same in it, so it is compared with its like only. */
export const calSafe = (id: unknown): string =>
  String(id ?? '')
    .replace(/[^\w-]/g, '_')
    .slice(0, 64);

/** A minute of a day here as an instant. */
function calInstant(day: unknown, minute: unknown): string | null {
  if (!validDay(day) || typeof minute !== 'number' || !Number.isFinite(minute)) return null;
  const at = dayAt(day, 0, minute);
  return Number.isNaN(at.getTime()) ? null : at.toISOString();
}

/** One piece of the plan, by the key that its event has. */
export interface PlanPiece {
  key: string;
  task: TaskRecord;
  day: Day;
  from: number;
  to: number;
  /** It runs, or was done at that time. */
  is: boolean;
}

/**
 * The plan of today and tomorrow. The pieces of a task are numbered through: each has an event of its own. `guessed`: the
 * planning engine hasn't answered yet.
 */
export function calPlan(): { pieces: PlanPiece[]; guessed: boolean } {
  const pieces: PlanPiece[] = [];
  let guessed = false;
  if (!scheduleOn()) return { pieces, guessed };
  const tasks = new Map(S.tasks.map((task) => [String(task.id), task]));
  const counts = new Map<string, number>();
  const today = todayStr();
  for (const day of [today, addDayStr(today, 1)]) {
    const plan = quietly(() => planFor(day));
    guessed ||= !!plan?.guessed;
    for (const { id, from, to, is } of [...(plan?.blocks ?? [])].sort((a, b) => a.from - b.from)) {
      const task = tasks.get(String(id));
      if (!task || carriesSession(task) || isTimed(task)) continue;
      const n = (counts.get(task.id) ?? 0) + 1;
      counts.set(task.id, n);
      const key = `t.${calSafe(task.id)}${n > 1 ? `.${n}` : ''}`;
      pieces.push({ key, task, day, from, to, is: !!is || task.status === 'done' });
    }
  }
  return { pieces, guessed };
}

const doneToday = (task: TaskRecord): boolean =>
  task.status === 'done' && !!task.doneAt && dayStr(task.doneAt) === todayStr();

/** Work of one name that is due on one day has one event for that. */
export const sameDue = ({ name, deadline }: TaskRecord): string => `${deadline} ${name}`;

/** What the calendar should hold now. Nothing may be sent while it is `guessed`. */
export function calOutSet(): { events: CalEvent[]; guessed: boolean } {
  const events = new Map<string, CalEvent>();
  const add = (event: CalEvent) => {
    if (event.title && !events.has(event.key) && events.size < CALSYNC_MAX) events.set(event.key, event);
  };
  const timed = (key: string, name: string, day: Day, from: number, to: number, more: Partial<CalEvent>) => {
    const [start, end] = [calInstant(day, from), calInstant(day, to)];
    if (start && end && end > start) add({ key, title: cut(name.trim(), TITLE_MAX), start, end, ...more });
  };
  const linked = (link: string | null) => (link ? { link } : {});
  const today = todayStr();
  const horizon = addDayStr(today, CALSYNC_AHEAD);
  // An appointment that has ended is open until it is ticked off: it stays where it was.
  const open = S.tasks.filter((task) => isOpen(task) && !standsAside(task) && bucketOf(task) === 'now');

  // Done today, it stays: the calendar shows the day as it happened. Unless somebody took it out there.
  for (const task of scheduleOn() ? [...open, ...S.tasks.filter(doneToday)] : []) {
    const { day, at } = whenIs(task);
    if (at === null || carriesSession(task) || day > horizon || (task.calOff && task.status === 'done'))
      continue;
    timed(`t.${calSafe(task.id)}`, task.name, day, at, at + howLong(task).left, linked(taskLink(task)));
  }

  const { pieces, guessed } = calPlan();
  for (const { key, task, day, from, to, is } of pieces)
    if (!(is && task.calOff)) timed(key, task.name, day, from, to, linked(taskLink(task)));

  const told = new Set<string>();
  for (const task of open) {
    const { deadline } = task;
    // Nothing is owed for an appointment: it is there already.
    if (isAppointment(task) || !validDay(deadline) || deadline < today || deadline > horizon) continue;
    // A sitting that was put at a time of its own is a task, and due with the rest of its work.
    if (told.has(sameDue(task))) continue;
    told.add(sameDue(task));
    const title = cut(t('v2.calsync.due', { name: task.name.trim() }), TITLE_MAX);
    add({ key: `d.${calSafe(task.id)}`, title, day: deadline });
  }

  // A night shift stands until its day is over, not until midnight.
  const since = classesOnDay(today).flatMap((e) => (e.since ? (fixedWhole(e.id, today) ?? []) : []));
  const ahead = Array.from({ length: CALSYNC_FIXED_DAYS }, (_, n) => beginningOn(addDayStr(today, n)));
  for (const e of [...since, ...ahead.flat()]) {
    const from = hhmmToMin(e.start);
    if (from === null || keptFree(e) || calSourceOf(e).kind !== 'typed') continue;
    const key = e.calKey ?? `c.${calSafe(e.id)}.${undashed(e.zoneDate)}`;
    const location = e.location && { location: cut(e.location, PLACE_MAX) };
    timed(key, e.name, e.on, from, e.to, { ...location, ...linked(fixedLink(e)) });
  }
  return { events: [...events.values()], guessed };
}
