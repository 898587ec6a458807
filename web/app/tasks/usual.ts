// How long something takes when nobody said. The words that tell a small thing come with the second script: until then a task
// is as long as it was written down.
import { board } from '../base/board.ts';
import type { TaskRecord } from '../core/task.ts';
import { errandOf } from './errands.ts';

/** Minutes that an errand or a small thing usually takes, the way not counted; null for everything else. */
export const usualMin = (t: TaskRecord): number | null =>
  t.kind === 'event' || t.kind === 'travel'
    ? null
    : (errandOf(t)?.min ?? board.choreOf?.(t.name ?? '').minutes ?? null);

/** A small thing is as long in the list as on the day it is put on: as said, else what such a thing takes. */
export function asUsual(task: TaskRecord, said: boolean): TaskRecord {
  const min = (task.sessionsTotal ?? 1) > 1 ? null : usualMin(task);
  if (!min) return task;
  return said ? { ...task, estOwn: true } : { ...task, len: min, estMin: min };
}

/** The kind that was read in a name. Whoever takes the children to school isn't studying. */
export const catRead = (t: TaskRecord, cat = 'Other'): string =>
  (cat === 'Study' || cat === 'Reading') && usualMin(t) ? 'Admin' : cat;

/** Somebody said how long it takes, or what was read says so. */
const isStated = (t: TaskRecord): boolean =>
  !!(t.estOwn || t.blockMin || t.intent?.estimateMin) || t.estMode === 'hours' || (t.sessionsTotal ?? 1) > 1;

/** Twenty minutes of shopping and five for the bins, not a sitting of fifty: what nobody gave a length takes its own. */
export const usualOr = (t: TaskRecord, owed: number): number => (isStated(t) ? owed : (usualMin(t) ?? owed));
