// Work with a deadline, spread over the days before it: a plan that holds is left alone, the rest is dealt out
// at an even pace, long work to several days, and what has no room is said rather than dropped.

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
  round,
  sumOf,
  tableOf,
  within,
} from '../values.ts';

const MOST_DAYS = 400;
const USUAL_ROOM = 240;
const PACE = 1.25; // how far a day may go beyond its even share
const MOST_A_DAY = 240; // what is longer takes several days
const SHARE = 120; // about so much of it each
const CRUMB = 15; // less is never left over for another day

/** Days are counted from today. */
type Task = ReturnType<typeof readTask>[number];
const readTask = (t: Loose, today: number) => {
  const id = idText(t.id);
  const deadline = dayNumber(t.dl);
  if (id === '' || deadline === null) return [];
  const held = dayNumber(t.snoozeUntil);
  const planned = held ?? dayNumber(t.planDay) ?? today;
  const owed = max(1, ceil(finite(t.owed) ?? 0));
  return [
    {
      id,
      deadline: max(0, deadline - today),
      owed,
      isLong: owed > MOST_A_DAY,
      sitting: positive(t.sitting) ?? 50,
      held: held === null ? 0 : held - today,
      planned: planned - today,
      created: finite(t.created) ?? 0,
      // The answer: its first day, and the minutes of each.
      day: null as number | null,
      minutes: new Map<number, number>(),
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
  const byDay = ({ minutes }: Task) =>
    Object.fromEntries([...minutes].map(([day, mins]) => [dayText(today + day), mins]));
  return {
    assign: Object.fromEntries(moved.map((t) => [t.id, t.day ? dayText(today + t.day) : null])),
    minutes: Object.fromEntries(tasks.filter((t) => t.isLong).map((t) => [t.id, byDay(t)])),
    placed: tasks.map((t) => t.id),
    risks,
    moved: moved.length,
  };
};

/**
 * The minutes of long work on each of its days, in whole sittings: as much as a day is used to take, or what its part of
 * the room asks for. What is over falls on the earlier days.
 */
const deal = ({ owed, sitting }: Task, room: number[], usual: number): number[] => {
  let left = owed;
  let free = room.reduce((sum, minutes) => sum + minutes, 0);
  return room.map((here) => {
    const asked = ceil((left * here) / free / sitting) * sitting;
    const taken = min(left, here, max(usual, asked));
    const minutes = left - taken < CRUMB && here >= left ? left : taken;
    left -= minutes;
    free -= here;
    return minutes;
  });
};

/** The work of one deadline. Takes its room, writes its days, and gives what did not fit. `load`: what is on each day. */
const spreadOne = (
  tasks: Task[],
  last: number,
  days: number,
  room: number[],
  load: number[],
): { shortfallMin: number; ids: string[] } => {
  const used = room.map(() => 0);
  const withRoom = (from = 0, to = days): number[] => daysFrom(from, to - 1).filter((day) => room[day]! > 0);
  const working = withRoom();
  const total = sumOf(tasks, 'owed');
  const pace = (PACE * total) / max(1, working.length);

  const put = (task: Task, day: number, minutes: number): void => {
    const taken = min(minutes, room[day]!);
    room[day]! -= taken;
    used[day]! += taken;
    load[day]! += minutes;
    task.day ??= day;
    task.minutes.set(day, minutes);
  };
  const putOver = (task: Task, on: number[], rooms: number[], usual: number): void => {
    for (const [i, minutes] of deal(task, rooms, usual).entries())
      if (minutes > 0) put(task, on[i]!, minutes);
  };
  /** All of it, from a day on when it is long. */
  const fits = (task: Task, from: number): boolean => {
    if (!task.isLong) {
      const isRoom = room[from]! >= task.owed;
      if (isRoom) put(task, from, task.owed);
      return isRoom;
    }
    const on = withRoom(from, max(days, from + 1));
    const rooms = on.map((day) => room[day]!);
    const isRoom = rooms.reduce((sum, free) => sum + free, 0) >= task.owed;
    if (isRoom) putOver(task, on, rooms, max(1, round(SHARE / task.sitting)) * task.sitting);
    return isRoom;
  };

  // What somebody left to the day it is due stays there too.
  for (const t of tasks) if (t.planned > 0 && t.planned <= last) fits(t, t.planned);
  const short = { shortfallMin: 0, ids: [] as string[] };
  let sooner = 0; // minutes of what comes before it
  for (const task of tasks) {
    // Its place in the row: the first days aren't filled while the later ones stay empty.
    const from = working[floor((sooner * working.length) / total)] ?? 0;
    sooner += task.owed;
    if (task.day !== null) continue;
    const isCalm = (day: number): boolean => used[day] === 0 || used[day]! + task.owed <= pace;
    const open = withRoom();
    const isLaid = task.isLong
      ? fits(task, 0)
      : open.some((day) => day >= from && isCalm(day) && fits(task, day)) ||
        open.some((day) => isCalm(day) && fits(task, day)) ||
        open.some((day) => fits(task, day));
    if (isLaid) continue;
    // Longer than any day has room for: it takes what there is.
    let left = task.owed;
    for (const day of open) {
      const taken = min(left, room[day]!);
      room[day]! -= taken;
      used[day]! += taken;
      left -= taken;
    }
    if (left > 0) {
      short.ids.push(task.id);
      short.shortfallMin += left;
    }
    // It has its days all the same: long work all of them evenly, a sitting its own or the one with the least.
    const own = within(task.planned, 0, days - 1);
    const on = working.length > 0 ? working : [own];
    if (task.isLong)
      putOver(
        task,
        on,
        on.map(() => task.owed),
        0,
      );
    else if (left === 0) put(task, open[0]!, task.owed);
    else {
      const [least] = on.toSorted((a, b) => load[a]! - load[b]! || Number(b === own) - Number(a === own));
      put(task, least!, task.owed);
    }
  }
  return short;
};
