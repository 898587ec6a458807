// Deadlines that ask for more than there is.
import { todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { examDay } from '../core/exams.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { focusFor, focusLeft, windowFor } from '../day/day-window.ts';
import { dueHour, isOpen, lastDay, movesFreely, owedMinutes } from './measures.ts';

/** Work that can be done on any day before it is due. An exam has its day, also while its hour isn't known. */
export const spreadable = (task: TaskRecord): boolean =>
  isOpen(task) && movesFreely(task) && lastDay(task) !== null;

/** There are days before its deadline that can be short. For what is late there are none. */
export const isDue = (task: TaskRecord, today: Day): boolean => (lastDay(task) ?? '') >= today;

/**
 * Minutes that a deadline's own day gives in place of those that have gone of today: in the evening nothing is missing that
 * tomorrow holds. Until an hour there are fewer, and before an exam none.
 */
export function roomOnTheDay(day: Day): number {
  const today = todayStr();
  const due = S.tasks.filter((task) => isOpen(task) && lastDay(task) === day);
  if (day <= today || due.some((task) => examDay(task) === day)) return 0;
  const { start } = windowFor(day);
  const hours = due.flatMap((task) => dueHour(task) ?? []).filter((hour) => hour.day === day);
  const gone = focusFor(today) - focusLeft(today);
  return Math.max(0, Math.min(gone, focusFor(day), ...hours.map(({ min }) => min - start)));
}

/** They are worked out once a day, and what is done since asks for nothing. */
export const openRisks = oncePerPaint((): typeof S.risks => {
  if (!S.risks.length) return S.risks;
  const today = todayStr();
  const due = S.tasks.filter((task) => spreadable(task) && isDue(task, today));
  return S.risks.flatMap((risk) => {
    const sum = (tasks: readonly TaskRecord[]) =>
      tasks.reduce((all, x) => all + ((lastDay(x) ?? '') <= risk.deadline ? owedMinutes(x) : 0), 0);
    const shortfallMin = Math.min(Number(risk.shortfallMin) || 0, sum(due));
    return shortfallMin > 0 ? { ...risk, shortfallMin } : [];
  });
});
