// Putting one's own work at a time of one's own, by hand here or in a connected calendar.
import { zhm } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { keepDayPlan, planOfToday } from '../tasks/day-plan.ts';
import { howLong, isAppointment } from '../tasks/measures.ts';
import { partSitting } from '../tasks/resize.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { dvBlocks } from './day-blocks.ts';

/** Where a piece of work stood in the plan. */
export interface Stood {
  day: Day;
  from: number;
}

/**
 * The one sitting that stood there, where the task has several: the others keep their places. It is a task of its own from
 * then on, with `id` if one is given.
 */
export function sittingAt(task: TaskRecord, was: Stood, id?: string): TaskRecord {
  const is = String(task.id);
  const block = dvBlocks(was.day).find(
    (b) => b.taskId === is && b.from === was.from && b.kind === 'planned' && !b.done,
  );
  if (!block || task.blockMin || howLong(task).left <= block.to - block.from) return task;
  const plan = was.day === todayStr() ? planOfToday() : null;
  const blocks = plan?.blocks?.filter((b) => b.id !== is || b.from !== was.from);
  if (plan && blocks) keepDayPlan({ ...plan, blocks });
  return partSitting(task, block.to - block.from, id, was.day);
}

/**
 * Puts a task at a time. An appointment then takes place at that time; work stays there until it is given back to the
 * plan. The caller saves.
 */
export function putAt(task: TaskRecord, day: Day, start: number): void {
  moveTaskTo(task, day, zhm(start));
  if (isAppointment(task)) return;
  task.day = day;
  task.dragPinned = true;
}
