// The task that a change means: the one chosen, else those that the words fit best.
import type { TaskRecord } from '../core/task.ts';
import { findTask } from '../tasks/measures.ts';
import { findTargets, type Naming } from './named.ts';
import { type OpResult, pending } from './pending.ts';
import { whenWords } from './when-words.ts';

const OFFERED = 4;

export function namedTasks(ref: string, op: Naming): TaskRecord[] {
  const chosen = findTask(pending?.targets.get(ref));
  return chosen ? [chosen] : findTargets(op);
}

export const askWhichTask = (ref: string, tasks: readonly TaskRecord[]): OpResult => ({
  ask: {
    code: 'targetAmbiguous',
    ref,
    field: 'target',
    severity: 'ask',
    options: tasks.slice(0, OFFERED).map((task) => {
      const day = task.day || task.snoozeUntil;
      return { id: String(task.id), name: day ? `${task.name} (${whenWords(day)})` : task.name };
    }),
  },
});
