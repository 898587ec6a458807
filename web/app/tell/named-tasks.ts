// The task that a change means: the one chosen, else those that the words fit best.
import type { TaskRecord } from '../core/task.ts';
import { findTask, isTimed } from '../tasks/measures.ts';
import { findTargets, type Naming, standsOn } from './named.ts';
import { type OpResult, pending } from './pending.ts';
import { whenWords } from './when-words.ts';

const OFFERED = 4;

export function namedTasks(ref: string, op: Naming): TaskRecord[] {
  const chosen = findTask(pending?.targets.get(ref));
  return chosen ? [chosen] : findTargets(op);
}

export function askWhichTask(ref: string, tasks: readonly TaskRecord[]): OpResult {
  const offered = tasks.slice(0, OFFERED);
  const options = offered.map((task) => {
    const twin = offered.some((other) => other !== task && other.name === task.name);
    const day = task.day || task.snoozeUntil || (twin ? standsOn(task) : null);
    const when = day && whenWords(day, isTimed(task) ? (task.at as string) : null);
    return { id: String(task.id), name: when ? `${task.name} (${when})` : task.name };
  });
  return { ask: { code: 'targetAmbiguous', ref, field: 'target', severity: 'ask', options } };
}
