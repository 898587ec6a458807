// Which work prepares for which exam.
import { validDay } from '../base/days.ts';
import type { Day } from './plain.ts';
import { S } from './state.ts';
import type { TaskRecord } from './task.ts';

/** The day of the exam that a piece of work prepares for. */
export function examDay(task: TaskRecord): Day | null {
  if (task.kind !== 'event_prep') return null;
  const goal = task.goalId ? S.goals.find(({ id }) => id === task.goalId) : undefined;
  const day = goal?.targetDate || task.deadline;
  return validDay(day) ? day : null;
}

/** What prepares for this appointment. */
export const preparing = (exam: TaskRecord): TaskRecord[] =>
  exam.kind === 'event'
    ? S.tasks.filter((x) => x.name.startsWith(exam.name) && examDay(x) === (exam.day || exam.deadline))
    : [];

/** Whether somebody prepared for it. */
export const isExam = (task: TaskRecord): boolean => preparing(task).length > 0;
