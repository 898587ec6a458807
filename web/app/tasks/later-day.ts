// The day of what was written down without one.
import { todayStr } from '../base/days.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { daysOf } from './days.ts';
import { dayWord } from './when.ts';

/**
 * On a day off it goes to the next one with work, and what somebody has to answer for to the next on which they do. Who meant
 * today then sees it at once.
 */
export function notToday(task: TaskRecord): string {
  const [first] = bucketOf(task) === 'now' ? daysOf(task).keys() : [];
  return first && first > todayStr() ? dayWord(first) : '';
}
