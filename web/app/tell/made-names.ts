// What a message made, as its reply names it: with the day and time that were understood, so that a misreading shows at once.
import type { Intent } from '../../../server/engine/types.ts';
import { hhmmToMin } from '../base/clock.ts';
import { t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { thingOf } from '../tasks/told-priorities.ts';
import { dayWord } from '../tasks/when.ts';
import { clockWords } from './when-words.ts';

function whenOf(task: TaskRecord, pieces: number): string {
  const min = hhmmToMin(task.at);
  const once = pieces === 1 || task.kind === 'event';
  const day = task.day && once ? dayWord(task.day) : '';
  if (min !== null && once) return `${day} ${clockWords(min)}`.trim();
  // "Some time in January" has a first day too, and its last is the one that counts.
  if (day && !(task.deadline && task.deadline !== task.day)) return day;
  return task.deadline ? t('v2.message.due', { day: dayWord(task.deadline) }) : '';
}

/** Each thing once, however many sittings it is. What comes again and again is told by its name alone. */
export function madeNames(tasks: readonly TaskRecord[], intent: Intent): string[] {
  const things = new Map<string, TaskRecord[]>();
  for (const task of tasks) {
    const name = thingOf(task);
    things.set(name, [...(things.get(name) ?? []), task]);
  }
  return [...things].map(([name, [first, ...more]]) => {
    const when = first && !intent.recurrence && whenOf(first, more.length + 1);
    return when ? `${name} (${when})` : name;
  });
}
