// Work with a deadline, spread over the days before it: a plan that holds is left alone, the rest is dealt out
// at an even pace, and what has no room is said rather than dropped.

import { dayNumber, daysFrom, dayText } from '../days.ts';
import type { Spread } from '../types.ts';
import {
  ceil,
  finite,
  floor,
  idText,
  type Loose,
  max,
  min,
  positive,
  records,
  sumOf,
  tableOf,
  within,
} from '../values.ts';

const MOST_DAYS = 400;
const USUAL_ROOM = 240;
const PACE = 1.25; // how far a day may go beyond its even share

/** Days are counted from today. */
type Task = ReturnType<typeof readTask>[number];
const readTask = (t: Loose, today: number) => {
  const id = idText(t.id);
  const deadline = dayNumber(t.dl);
  if (id === '' || deadline === null) return [];
  const held = dayNumber(t.snoozeUntil);
  const planned = held ?? dayNumber(t.planDay) ?? today;
  return [
    {
      id,
      deadline: max(0, deadline - today),
      owed: max(1, ceil(finite(t.owed) ?? 0)),
      share: positive(t.share) ?? Infinity,
      held: held === null ? 0 : held - today,
      planned: planned - today,
      created: finite(t.created) ?? 0,
      day: null as number | null, // the answer
    },
  ];
};

/** What is on today's list comes before what already has a later day: it is the first that is to be done. */
const row = (a: Task, b: Task): number => a.deadline - b.deadline || max(0, a.planned) - max(0, b.planned);

export const spread = (request: Loose): Spread | null => {
  const today = dayNumber(request.today);
  if (today === null) return null;
  const tasks = records(request.tasks)
    .flatMap((t) => readTask(t, today))
    .sort((a, b) => row(a, b) || a.created - b.created || (a.id < b.id ? -1 : 1));
  if (tasks.length === 0) return null;
  const caps = tableOf(request.caps);
  const room = Array.from({ length: min(MOST_DAYS, tasks.at(-1)!.deadline + 1) }, (_, day) =>
    max(0, finite(caps.get(dayText(today + day))) ?? USUAL_ROOM),
  );

  const load = room.map(() => 0);
  const risks: Spread['risks'] = [];
  for (const last of new Set(tasks.map((t) => t.deadline))) {
    const days = min(room.length, max(1, last));
    const same = tasks.filter((t) => t.deadline === last);
    const short = spreadOne(same, last, days, room, load);
    if (short.ids.length > 0) risks.push({ deadline: dayText(today + last), days, ...short });
  }
  const moved = tasks.filter((t) => t.day !== t.held);
  return {
    assign: Object.fromEntries(moved.map((t) => [t.id, t.day ? dayText(today + t.day) : null])),
    placed: tasks.map((t) => t.id),
    risks,
    moved: moved.length,
  };
};

/** The work of one deadline. Takes its room, writes its days, and gives what did not fit. `load`: what begins on each day. */
const spreadOne = (
  tasks: Task[],
  last: number,
  days: number,
  room: number[],
  load: number[],
): { shortfallMin: number; ids: string[] } => {
  const used = room.map(() => 0);
  const daysWithRoom = (): number[] => daysFrom(0, days - 1).filter((day) => room[day]! > 0);
  const working = daysWithRoom();
  const total = sumOf(tasks, 'owed');
  const pace = (PACE * total) / max(1, working.length);

  /** Lays a task over some days, so much on each. Gives what found no room; where it may not `lack` any, nothing is laid then. */
  const lay = (task: Task, from: number, to: number, most: number, lack = false): number => {
    let left = task.owed;
    const parts = room.slice(from, to).map((free) => {
      const minutes = min(left, most, free);
      left -= minutes;
      return minutes;
    });
    if (left > 0 && !lack) return left;
    for (const [i, minutes] of parts.entries()) {
      room[from + i]! -= minutes;
      used[from + i]! += minutes;
      if (minutes > 0) task.day ??= from + i;
    }
    return left;
  };
  /** All of a task from a day on. Only long work is parted. */
  const fits = (task: Task, from: number): boolean =>
    lay(task, from, task.share < task.owed ? days : from + 1, task.share) === 0;

  // What somebody left to the day it is due stays there too.
  for (const t of tasks) if (t.planned > 0 && t.planned <= last) fits(t, t.planned);
  const short = { shortfallMin: 0, ids: [] as string[] };
  let sooner = 0; // minutes of what comes before it
  for (const task of tasks) {
    const some = min(task.share, task.owed);
    // Its place in the row: the first days aren't filled while the later ones stay empty.
    const from = some < task.owed ? 0 : (working[floor((sooner * working.length) / total)] ?? 0);
    sooner += task.owed;
    const isCalm = (day: number): boolean => used[day] === 0 || used[day]! + some <= pace;
    const open = daysWithRoom();
    const isLaid =
      task.day !== null ||
      open.some((day) => day >= from && isCalm(day) && fits(task, day)) ||
      open.some((day) => isCalm(day) && fits(task, day)) ||
      open.some((day) => fits(task, day));
    if (!isLaid) {
      // Longer than there is room for: it begins on the first day with any and runs on.
      const left = lay(task, 0, days, task.owed, true);
      if (left > 0) {
        short.ids.push(task.id);
        short.shortfallMin += left;
      }
      // One sitting has a day all the same: its own, or the one with the least. Without any room it stays where it is.
      const own = within(task.planned, 0, days - 1);
      const [least = own] = working.toSorted(
        (a, b) => load[a]! - load[b]! || Number(b === own) - Number(a === own),
      );
      if (some === task.owed || task.day === null) task.day = least;
    }
    load[task.day!]! += some;
  }
  return short;
};
