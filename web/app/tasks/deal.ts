// Pieces of one amount ("1-167 of 2000 words"), dealt over days in their order.
import { addDayStr, dayDiffStr, todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { workDay } from '../day/day-window.ts';

const MOST_DAYS = 60;

/** The days with work from one to another, both included. */
export const workDaysTo = (first: Day, last: Day): Day[] =>
  Array.from({ length: Math.min(MOST_DAYS, dayDiffStr(first, last) + 1) }, (_, i) =>
    addDayStr(first, i),
  ).filter(workDay);

/** Evenly. Says how many changed their day. */
export function dealOver(pieces: readonly TaskRecord[], days: readonly Day[]): number {
  const today = todayStr();
  const inOrder = [...pieces].sort((a, b) => `${a.day}`.localeCompare(`${b.day}`));
  let moved = 0;
  for (const [i, task] of inOrder.entries()) {
    const day = days[Math.floor((i * days.length) / inOrder.length)];
    if (!day || task.day === day) continue;
    Object.assign(task, {
      day,
      snoozeUntil: day > today ? day : null,
      ...(task.unitDue && { unitDue: day }),
    });
    moved++;
  }
  return moved;
}
