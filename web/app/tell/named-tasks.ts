// The task that a change means: the one chosen, else those that the words fit best.
import type { TaskRecord } from '../core/task.ts';
import { findTask, isTimed } from '../tasks/measures.ts';
import { findTargets, type Naming, standsOn } from './named.ts';
import { type OpResult, pending } from './pending.ts';
import { allPiecesOf, thingKey, thingName } from './pieces.ts';
import { whenWords } from './when-words.ts';

const OFFERED = 4;

export function namedTasks(ref: string, op: Naming): TaskRecord[] {
  const chosen = findTask(pending?.targets.get(ref));
  return chosen ? allPiecesOf(chosen) : findTargets(op);
}

/** Whether they are the pieces of one thing. */
export const isOneThing = (tasks: readonly TaskRecord[]): boolean => new Set(tasks.map(thingKey)).size === 1;

/** Of several pieces the first stands for all. */
export function askWhichTask(ref: string, tasks: readonly TaskRecord[]): OpResult {
  const firsts = tasks.filter((task, i) => tasks.findIndex((one) => thingKey(one) === thingKey(task)) === i);
  const offered = firsts.slice(0, OFFERED);
  const options = offered.map((task) => {
    const name = thingName(task);
    if (name !== task.name) return { id: String(task.id), name };
    const twin = offered.some((other) => other !== task && other.name === task.name);
    const day = task.day || task.snoozeUntil || (twin ? standsOn(task) : null);
    const when = day && whenWords(day, isTimed(task) ? (task.at as string) : null);
    return { id: String(task.id), name: when ? `${name} (${when})` : name };
  });
  return { ask: { code: 'targetAmbiguous', ref, field: 'target', severity: 'ask', options } };
}
