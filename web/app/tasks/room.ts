// Where there is room for work that leaves its day.
import { addDayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { focusLeft, workDay } from '../day/day-window.ts';
import { minutesOn } from './days.ts';
import { mustBy, placeMinutes } from './measures.ts';
import { workOn } from './queue.ts';
import { sharesFrom } from './shares.ts';

/** A weekday then says which one is meant. */
const DAYS_AHEAD = 6;
/** Of what leaves a day together, another one takes about so much while others have room, too. */
const TAKES_MIN = 100;

const takenOn = (day: Day, without: readonly TaskRecord[]): number =>
  workOn(day).reduce((sum, x) => sum + (without.includes(x) ? 0 : minutesOn(x, day)), 0);

/** Minutes of focus that a day still has for more work. */
export const roomOn = (day: Day, without: readonly TaskRecord[] = []): number =>
  focusLeft(day) - takenOn(day, without);

/** Whether the days from one on, until it is due, still have room for all of it. */
export function holdsFrom(task: TaskRecord, first: Day): boolean {
  const last = mustBy(task);
  let left = placeMinutes(task);
  for (let day = first; last && left > 0; day = addDayStr(day, 1)) {
    if (day >= last) return false;
    left -= Math.max(0, roomOn(day, [task]));
  }
  return true;
}

/**
 * The day each piece of work goes to: the first from `first` on that has room for it, else the one with the most. What
 * made one day too much isn't put on the next one whole. What `may` go nowhere has none.
 */
export function daysWithRoom(
  tasks: readonly TaskRecord[],
  first: Day,
  may: (task: TaskRecord, day: Day) => boolean,
): Map<TaskRecord, Day> {
  const days = Array.from({ length: DAYS_AHEAD }, (_, i) => addDayStr(first, i));
  const room = new Map(days.filter(workDay).map((day) => [day, roomOn(day, tasks)]));
  if (!room.size) room.set(first, 0);
  const out = new Map<TaskRecord, Day>();
  const given = new Map<Day, number>();
  for (const task of tasks) {
    const allowed = [...room.keys()].filter((day) => may(task, day));
    // The day it is due on is for what went wrong.
    const last = mustBy(task);
    const early = allowed.filter((day) => !last || day < last);
    const open = early.length ? early : allowed;
    const shares = (day: Day) => [...sharesFrom(task, day)];
    const holds = (day: Day) => shares(day).every(([on, minutes]) => (room.get(on) ?? minutes) >= minutes);
    const takes = (day: Day) => {
      const already = given.get(day) ?? 0;
      return holds(day) && (!already || already + placeMinutes(task) <= TAKES_MIN);
    };
    const most = () => [...open].sort((a, b) => (room.get(b) ?? 0) - (room.get(a) ?? 0))[0];
    // What takes several days goes on with the next one: it doesn't wait for a day that holds a large part of it.
    const goesOn = open[0] && sharesFrom(task, open[0]).size > 1 ? open[0] : undefined;
    const day = goesOn ?? open.find(takes) ?? open.find(holds) ?? most();
    if (!day) continue;
    out.set(task, day);
    for (const [on, minutes] of shares(day)) {
      room.set(on, (room.get(on) ?? 0) - minutes);
      given.set(on, (given.get(on) ?? 0) + minutes);
    }
  }
  return out;
}
