// How much a task matters, and how hard it is to begin.
import { t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { rankItem, rankNow } from './queue.ts';

export const prioOf = (task: TaskRecord): 1 | 2 | 3 =>
  task.priority === 1 || task.priority === 3 ? task.priority : 2;

/** How hard a task is to begin, 0 to 100: observed, never asked. */
export function frictionScore(task: TaskRecord | null | undefined): number {
  if (task?.status !== 'queued') return 0;
  // The day's first instant: whether work grows sticky is no matter of minutes.
  const nowMs = new Date(rankNow()).setHours(0, 0, 0, 0);
  const score = globalThis.TOLVEK_RANK?.friction(rankItem(task), { nowMs });
  return typeof score === 'number' && Number.isFinite(score) ? score : 0;
}

export function frictionLabel(score: number): string {
  if (score >= 60) return t('v2.tasks.friction.hard');
  return score >= 35 ? t('v2.tasks.friction.sticky') : '';
}
