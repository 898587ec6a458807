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

/** Somebody said how long it takes, or what was read says so. */
const isStated = (t: TaskRecord): boolean =>
  !!(t.estOwn || t.blockMin || t.intent?.estimateMin) || t.estMode === 'hours' || (t.sessionsTotal ?? 1) > 1;

/** Twenty minutes of shopping and five for the bins, not a sitting of fifty: what nobody gave a length takes its own. */
export const usualOr = (t: TaskRecord, owed: number): number => (isStated(t) ? owed : (usualMin(t) ?? owed));
