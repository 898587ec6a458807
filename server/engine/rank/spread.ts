// Work with a deadline, spread over the days before it: a plan that holds is left alone, the rest is dealt out
// at an even pace, and what has no room is said rather than dropped.

import { dayNumber, dayText } from '../days.ts';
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

export const spread = (request: Loose): Spread | null => {
  const today = dayNumber(request.today);
  if (today === null) return null;
  const tasks = [
    ...new Map(
      records(request.tasks)
        .flatMap((t) => readTask(t, today))
        .map((t) => [t.id, t]),
    ).values(),
  ];
  if (tasks.length === 0) return null;
  tasks.sort((a, b) => a.deadline - b.deadline || a.created - b.created || (a.id < b.id ? -1 : 1));
  const caps = request.caps ? tableOf(request.caps) : null;
  const room = Array.from({ length: min(MOST_DAYS, tasks.at(-1)!.deadline + 1) }, (_, day) =>
    caps ? max(0, finite(caps.get(dayText(today + day))) ?? 0) : USUAL_ROOM,
  );

  const load = room.map(() => 0);
  const risks: Spread['risks'] = [];
  const byDeadline = new Map<number, Task[]>(tasks.map((t) => [t.deadline, []]));
  for (const task of tasks) byDeadline.get(task.deadline)!.push(task);
  for (const [last, same] of byDeadline) {
    const days = min(room.length, max(1, last));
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
  const working = room.flatMap((r, day) => (day < days && r > 0 ? [day] : []));
  const total = tasks.reduce((sum, t) => sum + t.owed, 0);
  const pace = (PACE * total) / max(1, working.length);
  const take = (task: Task, day: number, minutes: number): void => {
    room[day]! -= minutes;
    used[day]! += minutes;
    task.day ??= day;
  };

  /** What the days from one on take of a task, at most `share` each, and what is left of it then. */
  const dealt = (task: Task, from: number, share: number, to = from + 1) => {
    let left = task.owed;
    const parts = room.slice(from, to).map((free) => {
      const minutes = min(left, share, free);
      left -= minutes;
      return minutes;
    });
    const lay = (): void => {
      for (const [i, minutes] of parts.entries()) if (minutes > 0) take(task, from + i, minutes);
    };
    return { left, lay };
  };
  /** All of a task from a day on. Only long work is parted. */
  const whole = (task: Task, from: number) => {
    const some = min(task.share, task.owed);
    if (some === task.owed && room[from]! < some) return null;
    const { left, lay } = dealt(task, from, some, some < task.owed ? days : undefined);
    return left > 0 ? null : lay;
  };

  // What somebody left to the day it is due stays there too.
  for (const t of tasks) if (t.planned > 0 && t.planned <= last) whole(t, t.planned)?.();
  const short = { shortfallMin: 0, ids: [] as string[] };
  const before = Array.from({ length: days }, (_, day) => day);
  let sooner = 0; // minutes of what comes before it
  for (const task of tasks) {
    const some = min(task.share, task.owed);
    const parted = some < task.owed;
    // Its place in the row: the first days aren't filled while the later ones stay empty.
    const from = parted ? 0 : (working[floor((sooner * working.length) / total)] ?? 0);
    sooner += task.owed;
    if (task.day === null) {
      const holds = (day: number): boolean => room[day]! > 0 && whole(task, day) !== null;
      const calm = (day: number): boolean => (used[day] === 0 || used[day]! + some <= pace) && holds(day);
      const day = before.find((d) => d >= from && calm(d)) ?? before.find(calm) ?? before.find(holds);
      if (day !== undefined) whole(task, day)!();
      else {
        // Longer than there is room for: it begins on the first day with any and runs on.
        const { left, lay } = dealt(task, 0, task.owed, days);
        lay();
        if (left > 0) {
          short.ids.push(task.id);
          short.shortfallMin += left;
        }
        // One sitting has a day all the same: its own, or the one with the least. Without any room it stays where it is.
        const own = within(task.planned, 0, days - 1);
        const least = min(...working.map((d) => load[d]!));
        if (!working.length) task.day = own;
        else if (!parted)
          task.day =
            working.find((d) => d === own && load[d] === least) ?? working.find((d) => load[d] === least)!;
      }
    }
    load[task.day!]! += some;
  }
  return short;
};
