// Deadlines that ask for more than there is.
import { todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isOpen, lastDay, movesFreely, owedMinutes } from './measures.ts';

/** Work that can be done on any day before it is due. */
export const spreadable = (task: TaskRecord): boolean =>
  isOpen(task) && movesFreely(task) && lastDay(task) !== null;

/** There are days before its deadline that can be short. For what is late there are none. */
export const isDue = (task: TaskRecord, today: Day): boolean => (lastDay(task) ?? '') >= today;

/** They are worked out once a day, and what is done since asks for nothing. */
export const openRisks = oncePerPaint((): typeof S.risks => {
  const today = todayStr();
  const due = S.risks.length ? S.tasks.filter((task) => spreadable(task) && isDue(task, today)) : [];
  return S.risks.flatMap((risk) => {
    const owed = due.reduce((all, x) => all + ((lastDay(x) as Day) <= risk.deadline ? owedMinutes(x) : 0), 0);
    const shortfallMin = Math.min(Number(risk.shortfallMin) || 0, owed);
    return shortfallMin > 0 ? { ...risk, shortfallMin } : [];
  });
});
