// The nearest deadline and what is still owed for it.
import { dayDiffStr, todayStr, validDay } from '../base/days.ts';
import type { TaskRecord } from '../core/task.ts';
import { owedMinutes } from './measures.ts';
import { queued } from './queue.ts';

export interface Readiness {
  /** All that is due on the nearest day something is due. */
  group: TaskRecord[];
  /** Minutes. */
  owed: number;
  daysLeft: number;
  name: string;
}

export function nearestDeadline(): Readiness | null {
  const today = todayStr();
  const due = queued().flatMap((task) => {
    const { deadline } = task;
    return validDay(deadline) && deadline >= today ? [{ task, deadline }] : [];
  });
  const day = due.map((x) => x.deadline).sort()[0];
  if (!day) return null;
  const group = due.filter((x) => x.deadline === day).map((x) => x.task);
  // What stands before a colon or a hyphen names the exam; what follows, the piece of work for it.
  const whole = group[0]?.name ?? '';
  return {
    group,
    owed: group.reduce((sum, task) => sum + owedMinutes(task), 0),
    daysLeft: dayDiffStr(today, day),
    name: whole.split(/[:-]/)[0]?.trim() || whole,
  };
}
