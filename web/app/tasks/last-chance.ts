// Work that no later day can take any more: it is due before one comes, or those until then are days off.
import { addDayStr } from '../base/days.ts';
import { examDay } from '../core/exams.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { workDay } from '../day/day-window.ts';
import { dueHour, lastDay, movesFreely } from './measures.ts';

/** An exam may be in the morning: what prepares for it is done the day before. */
function lastWhole(task: TaskRecord): Day | null {
  const exam = examDay(task);
  return exam ? addDayStr(exam, -1) : lastDay(task);
}

/** Of what has an hour that day, the hour says so. What is overdue has nothing left to miss. */
export function isLastChance(task: TaskRecord, day: Day): boolean {
  const last = task.deadlineSoft || dueHour(task) || !movesFreely(task) ? null : lastWhole(task);
  if (!last || last < day) return !!last && examDay(task) === day;
  let next = addDayStr(day, 1);
  while (next <= last && !workDay(next)) next = addDayStr(next, 1);
  return next > last;
}

/** The evening before an exam belongs to it. */
export const isForExamNext = (task: TaskRecord, day: Day): boolean => {
  const exam = examDay(task);
  return !!exam && (exam === day || exam === addDayStr(day, 1));
};
