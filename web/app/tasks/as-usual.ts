// What was just written down: its length and its kind, where nobody said them.
import type { TaskRecord } from '../core/task.ts';
import { usualMin } from './usual.ts';

/** A small thing is as long in the list as on the day it is put on: as said, else what such a thing takes. */
export function asUsual(task: TaskRecord, said: boolean): TaskRecord {
  const min = (task.sessionsTotal ?? 1) > 1 ? null : usualMin(task);
  if (!min) return task;
  return said ? { ...task, estOwn: true } : { ...task, len: min, estMin: min };
}

/** The kind that was read in a name. Whoever takes the children to school isn't studying. */
export const catRead = (t: TaskRecord, cat = 'Other'): string =>
  (cat === 'Study' || cat === 'Reading') && usualMin(t) ? 'Admin' : cat;
