// How big a task is, said anew. What was done already counts towards it.
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isTimed } from './measures.ts';

const SITTING = { least: 5, most: 240 };
const WHOLE_MOST = 30_000;
const BLOCK_MOST = 720;

/** The whole amount of work, and how long one sitting is. The caller saves. */
export function resizeTask(
  task: TaskRecord,
  minutes: number,
  inSittings?: number | null,
): { total: number; sitting: number } {
  // Less than one sitting is one shorter sitting.
  const wanted = Math.round(inSittings || Math.min(minutes, task.len || S.prefLen || 50));
  const sitting = Math.min(SITTING.most, Math.max(SITTING.least, wanted));
  const total = Math.max(sitting, Math.round(minutes));
  const done = Math.max(0, task.spentMin || (task.sessionsDone ?? 0) * (task.len || sitting));
  const left = Math.max(sitting, total - done);
  const sittings = Math.ceil(total / sitting);
  const sittingsLeft = Math.ceil(left / sitting);
  Object.assign(task, {
    len: sitting,
    blockMin: null,
    estMode: 'hours',
    estMin: total,
    estSessions: sittings,
    estAt: Date.now(),
    estOwn: true,
    remainMin: left,
    sessionsLeft: sittingsLeft,
    sessionsTotal: Math.max(sittings, (task.sessionsDone ?? 0) + sittingsLeft),
  } satisfies Partial<TaskRecord>);
  return { total, sitting };
}

/** "Make it 30 minutes": an appointment takes that long, other work is that much in all. The caller saves. */
export function changeDuration(task: TaskRecord, minutes: number): void {
  if (!isTimed(task) && !task.fixed) {
    resizeTask(task, Math.min(WHOLE_MOST, minutes));
    return;
  }
  task.blockMin = Math.min(BLOCK_MOST, Math.round(minutes));
  // The end of what somebody attends is drawn from here.
  if (task.fixedEnd || task.kind === 'event') task.len = task.blockMin;
  task.sessionsLeft = 1;
  task.sessionsTotal = 1;
}
