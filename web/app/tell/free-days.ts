// Days without work: they are kept free, and what stood there finds others.
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { uid } from '../core/ids.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { planOfToday } from '../tasks/day-plan.ts';
import { daysOf } from '../tasks/days.ts';
import { isOpen, isTimed, mustBy } from '../tasks/measures.ts';
import { daysWithRoom } from '../tasks/room.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { isOn } from './known.ts';

/** Takes work off a day, onto another or the next ones that have room. */
export function takeOff(tasks: readonly TaskRecord[], day: Day, date?: Day): Day[] {
  const inTime = (task: TaskRecord, on: Day) => on <= (mustBy(task) ?? addDayStr(day, 7));
  const days = date ? null : daysWithRoom(tasks, addDayStr(day, 1), inTime);
  return tasks.map((task) => {
    const to = date ?? days?.get(task) ?? day;
    moveTaskTo(task, to);
    // What takes several days begins on that one, and isn't all done on it.
    if (!task.day && daysOf(task).size < 2) task.day = to;
    return to;
  });
}

export const DAYS_OFF_MAX = 31;

/** True when there was work that has other days now. The caller saves. */
export function keepFree(name: string, from: Day, last: Day): boolean {
  let stood = false;
  for (let day = from, n = 0; day <= last && n < DAYS_OFF_MAX; day = addDayStr(day, 1), n++) {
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
    takeOff(there, last);
    stood ||= there.length > 0;
  }
  return stood;
}
