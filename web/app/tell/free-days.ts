// Days without work: they are kept free, and what stood there finds others.
import type { Item } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, dayDiffStr, todayStr, weekdayOf } from '../base/days.ts';
import { uid } from '../core/ids.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { nextWorkDay } from '../day/day-window.ts';
import { beginningOn, keptFree } from '../day/timetable.ts';
import { planOfToday } from '../tasks/day-plan.ts';
import { isOpen, isTimed, mustBy, taskDay } from '../tasks/measures.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { isOn, type Thing, thingsOfPlan } from './known.ts';

/** What comes again and again never comes twice on one day: a day with a piece of its own takes no other's. */
const hasItsOwn = (day: Day, task: TaskRecord): boolean =>
  !!task.occurrence &&
  S.tasks.some(
    (other) =>
      other.goalId === task.goalId && other.milestoneId === task.milestoneId && taskDay(other) === day,
  );

/**
 * Where work goes that leaves a day: to the one said, or the next with work. What is due by that stays; what is moved
 * together stops the day before it is due.
 */
export function otherDay(task: TaskRecord, day: Day, said?: Day): Day {
  const by = mustBy(task) ?? '9';
  const next = said ?? nextWorkDay(day);
  const to = by > next ? next : said ? addDayStr(by, -1) : taskDay(task);
  return hasItsOwn(to, task) ? taskDay(task) : to;
}

/** Takes work off a day. True when some of it has another one now. */
export function takeOff(tasks: readonly TaskRecord[], day: Day, said?: Day): boolean {
  let moved = false;
  for (const task of tasks) {
    const to = otherDay(task, day, said);
    if (to === taskDay(task)) continue;
    moveTaskTo(task, to);
    moved = true;
  }
  return moved;
}

const DAYS_OFF_MAX = 31;

export const daysFrom = (from: Day, last: Day): Day[] =>
  Array.from({ length: Math.min(DAYS_OFF_MAX, dayDiffStr(from, last) + 1) }, (_, i) => addDayStr(from, i));

/** The days off that a message tells. */
export function offIn(items: readonly Item[]): Day[] | undefined {
  const op = items.map((item) => item.op).find((one) => one?.action === 'dayOff');
  return op?.action === 'dayOff' ? daysFrom(op.day as Day, op.last as Day) : undefined;
}

/** What all the same takes place, or has to be done, on days without work. */
export function stillOn(days: readonly Day[]): Pick<Thing, 'key' | 'name'>[] {
  const isOver = (end: ClockTime, day: Day) => day === todayStr() && (hhmmToMin(end) ?? 1440) <= nowMin();
  const fixed = days.flatMap((day) =>
    beginningOn(day)
      .filter((entry) => !keptFree(entry) && !isOver(entry.end, day))
      .map(({ name }) => ({ key: `f:${name}`, name })),
  );
  return [
    ...fixed,
    ...thingsOfPlan().filter(({ tasks }) => tasks.some((task) => days.some((day) => isOn(task, day)))),
  ];
}

/** True when there was work that has other days now. The caller saves. */
export function keepFree(name: string, from: Day, last: Day): boolean {
  let stood = false;
  for (const day of daysFrom(from, last)) {
    const kept = { name, date: day, day: weekdayOf(day), start: '00:00', end: '24:00' } as const;
    S.timetable.push({ ...kept, id: uid(), kind: 'protected' });
    // Work without a day is there, too, where today's plan has laid it.
    const laid = day === todayStr() ? (planOfToday()?.blocks ?? []).filter((b) => !b.is) : [];
    const there = S.tasks.filter(
      (task) =>
        isOpen(task) &&
        (isOn(task, day) || laid.some((b) => b.id === String(task.id))) &&
        !isTimed(task) &&
        !(task.deadline && task.deadline >= day && task.deadline <= last),
    );
    if (takeOff(there, last)) stood = true;
  }
  return stood;
}
