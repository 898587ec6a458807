// Deadlines that ask for more than there is.
import { validDay } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isOpen, isTimed, owedMinutes } from './measures.ts';

type Due = TaskRecord & { deadline: Day };

/** Work that can be done on any day before its deadline. An exam has its day, also while its hour isn't known. */
export const spreadable = (task: TaskRecord): task is Due =>
  isOpen(task) &&
  validDay(task.deadline) &&
  !(task.dueAt || task.recur || task.occurrence || task.fixed || isTimed(task));

/** They are worked out once a day, and what is done since asks for nothing. */
export const openRisks = oncePerPaint((): typeof S.risks => {
  if (!S.risks.length) return S.risks;
  const due = S.tasks.filter(spreadable);
  return S.risks.flatMap((risk) => {
    const owed = due.reduce((sum, task) => sum + (task.deadline <= risk.deadline ? owedMinutes(task) : 0), 0);
    const shortfallMin = Math.min(Number(risk.shortfallMin) || 0, owed);
    return shortfallMin > 0 ? { ...risk, shortfallMin } : [];
  });
});
