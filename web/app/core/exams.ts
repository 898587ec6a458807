// Which work prepares for which exam.
import { hhmmToMin } from '../base/clock.ts';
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

/** The exam itself, where it is among the tasks: "Maths exam" of "Maths exam: problem sets". */
const examOf = ({ name }: TaskRecord, day: Day): TaskRecord | undefined =>
  S.tasks.find((x) => x.kind === 'event' && (x.day || x.deadline) === day && name.startsWith(x.name));

/** What prepares for this appointment. */
export const preparing = (exam: TaskRecord): TaskRecord[] =>
  exam.kind === 'event'
    ? S.tasks.filter((x) => x.name.startsWith(exam.name) && examDay(x) === (exam.day || exam.deadline))
    : [];

/** Whether somebody prepared for it. */
export const isExam = (task: TaskRecord): boolean => preparing(task).length > 0;

/** The minute of its day at which the exam begins that this prepares for: 0 where nobody said. */
export function examMinute(task: TaskRecord): number {
  const day = examDay(task);
  return (day && hhmmToMin(examOf(task, day)?.at)) || 0;
}
