// Work with a deadline, spread over the days before it: a plan that holds is left alone, the rest is dealt out
// at an even pace, and what has no room is said rather than dropped.

import { dayNumber, dayText } from '../days.ts';
import type { Day, Spread } from '../types.ts';
import { finite, idText, type Loose, record, records } from '../values.ts';

const MOST_DAYS = 400;
const USUAL_ROOM = 240;
const PACE = 1.25; // how far a day may go beyond its even share

interface Task {
  id: string;
  deadline: number;
  owed: number;
  held: number | null; // the day it is held back to
  planned: number;
  created: number;
}

function readTasks(value: unknown, today: number): Task[] {
  const tasks = new Map<string, Task>();
  for (const t of records(value)) {
    const id = idText(t.id);
    const deadline = dayNumber(t.dl);
    if (id === '' || deadline === null || tasks.has(id)) continue;
    const held = dayNumber(t.snoozeUntil);
    tasks.set(id, {
      id,
      deadline: Math.max(deadline, today),
      owed: Math.max(1, Math.ceil(finite(t.owed) ?? 0)),
      held,
      planned: held ?? dayNumber(t.planDay) ?? today,
      created: finite(t.created) ?? 0,
    });
  }
  return [...tasks.values()].sort(
    (a, b) => a.deadline - b.deadline || a.created - b.created || (a.id < b.id ? -1 : a.id > b.id ? 1 : 0),
  );
}

function readRoom(caps: Loose | null, today: number, days: number): number[] {
  return Array.from({ length: days }, (_, i) => {
    if (!caps) return USUAL_ROOM;
    const day = dayText(today + i);
    return Math.max(0, (Object.hasOwn(caps, day) ? finite(caps[day]) : null) ?? 0);
  });
}

export function spread(request: Loose): Spread | null {
  const today = dayNumber(request.today);
  if (today === null) return null;
  const tasks = readTasks(request.tasks, today);
  if (tasks.length === 0) return null;
  const latest = tasks.at(-1)!.deadline;
  const room = readRoom(record(request.caps), today, Math.min(MOST_DAYS, latest - today + 1));

  const days = new Map<string, number>(); // task to days from today
  const risks: Spread['risks'] = [];
  for (let from = 0; from < tasks.length; ) {
    let to = from;
    while (to < tasks.length && tasks[to]!.deadline === tasks[from]!.deadline) to++;
    const risk = spreadOne(tasks.slice(from, to), today, room, days);
    if (risk) risks.push(risk);
    from = to;
  }

  const assign = new Map<string, Day | null>();
  for (const task of tasks) {
    const day = days.get(task.id)!;
    const next = day === 0 ? null : today + day;
    const now = task.held === today ? null : task.held;
    if (next !== now) assign.set(task.id, next === null ? null : dayText(next));
  }
  return {
    assign: Object.fromEntries(assign),
    placed: tasks.map((t) => t.id),
    risks,
    moved: assign.size,
  };
}

/** The work of one deadline. Takes its room, writes its days, and gives what did not fit. */
function spreadOne(
  tasks: Task[],
  today: number,
  room: number[],
  days: Map<string, number>,
): Spread['risks'][number] | null {
  const last = tasks[0]!.deadline - today;
  const left = Math.min(room.length, Math.max(1, last));
  const used = new Array<number>(left + 1).fill(0);
  const working = room.slice(0, left).filter((r) => r > 0).length;
  const even = tasks.reduce((sum, t) => sum + t.owed, 0) / Math.max(1, working);
  const take = (task: Task, day: number, minutes: number): void => {
    room[day]! -= minutes;
    used[day]! += minutes;
    if (!days.has(task.id)) days.set(task.id, day);
  };

  const rest: Task[] = [];
  for (const task of tasks) {
    const day = task.planned - today;
    // Somebody may have left it to the day it is due.
    if (day > 0 && day <= last && room[day]! >= task.owed) take(task, day, task.owed);
    else rest.push(task);
  }

  const short: Task[] = [];
  let missing = 0;
  for (const task of rest) {
    const holds = (day: number): boolean => room[day]! >= task.owed;
    let day = 0;
    while (day < left && !(holds(day) && (used[day] === 0 || used[day]! + task.owed <= even * PACE))) day++;
    if (day === left) for (day = 0; day < left && !holds(day); ) day++;
    if (day < left) {
      take(task, day, task.owed);
      continue;
    }
    // Longer than any day's room: it begins on the first day with any and runs on.
    let owed = task.owed;
    for (day = 0; day < left && owed > 0; day++) {
      const minutes = Math.min(owed, room[day]!);
      if (minutes > 0) take(task, day, minutes);
      owed -= minutes;
    }
    if (owed > 0) {
      short.push(task);
      missing += owed;
      // Without any room it stays where it is.
      if (!days.has(task.id)) days.set(task.id, Math.min(left - 1, Math.max(0, task.planned - today)));
    }
  }
  if (short.length === 0) return null;
  return {
    deadline: dayText(tasks[0]!.deadline),
    shortfallMin: missing,
    days: left,
    ids: short.map((t) => t.id),
  };
}
