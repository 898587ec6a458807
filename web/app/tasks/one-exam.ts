// An exam that stands in the timetable of a university and was told as well is one exam.
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { fixedLen } from '../day/attended.ts';
import { removeFixedDay } from '../day/fixed.ts';
import { classesOnDay } from '../day/timetable.ts';
import { isOpen, isTimed } from './measures.ts';
import { changeDuration } from './resize.ts';

const EXAM =
  /exam|klausur|prüfung|esame|tentam|egzamin|kolokwium|midterm|(?<!\p{L})(?:tests?|toets|parcial|partiel)(?!\p{L})/iu;

/**
 * Nobody sits two at the same hour: the one that was told keeps what was prepared for it, and takes over how long it lasts and
 * where it is. Gives the name that went. The caller saves.
 */
export function joinExam(task: TaskRecord): string | null {
  const { day, at, name } = task;
  if (task.kind !== 'event' || !day || !isTimed(task) || !EXAM.test(name)) return null;
  const entry = classesOnDay(day).find((one) => one.start === at && EXAM.test(one.name));
  if (!entry) return null;
  changeDuration(task, fixedLen(entry));
  if (entry.location) task.location ||= entry.location;
  removeFixedDay(entry, day);
  return entry.name;
}

export function joinExams(): void {
  for (const task of S.tasks) if (isOpen(task)) joinExam(task);
}
