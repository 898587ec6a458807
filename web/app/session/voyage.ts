// Sail now: a session without a decision first. It hangs off a task made for it, a voyage, which no list shows and
// which leaves with its session unless the person gives it a name.
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { type TaskRecord, VOYAGE_NAME } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { go } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { startSession } from './start.ts';

const SAIL_MIN = 25;

/** A new voyage; the caller adds it to the tasks. */
export const voyageTask = (minutes: number, openEnded: boolean): TaskRecord => ({
  id: uid(),
  name: VOYAGE_NAME,
  cat: 'Life',
  priority: 2,
  status: 'queued',
  len: minutes,
  sessionsLeft: 1,
  bucket: 'now',
  openEnded,
  voyage: true,
  created: Date.now(),
});

export function sailNow(): void {
  if (!guard()) return;
  if (sess) {
    go('now');
    toast(t('errors.sessionAlreadyRunning'));
    return;
  }
  const task = voyageTask(SAIL_MIN, true);
  S.tasks.push(task);
  startSession(task, SAIL_MIN);
  toast(t('success.sessionStarted'));
}
