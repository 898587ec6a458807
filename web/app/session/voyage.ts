// Sail now: a session without a decision first. It hangs off a task made for it, a voyage, which no list shows and
// which leaves with its session unless the person gives it a name.
import { t } from '../base/words.ts';
import { deviceId } from '../core/device-kind.ts';
import { uid } from '../core/ids.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isVoyage, type TaskRecord, VOYAGE_NAME } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { afterMoments } from '../frame/moments.ts';
import { toast } from '../frame/toast.ts';
import { alreadyRunning, startSession } from './start.ts';
import { forgetHere } from './unmarked.ts';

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
  device: deviceId(),
  created: Date.now(),
});

/** Into a session on a voyage of its own. The caller makes sure that none runs. */
export function sail(minutes: number, openEnded: boolean): void {
  const task = voyageTask(minutes, openEnded);
  S.tasks.push(task);
  startSession(task, minutes);
  afterMoments(() => toast(t('success.sessionStarted')));
}

export function sailNow(): void {
  if (guard() && !alreadyRunning()) sail(SAIL_MIN, true);
}

/** Past this nobody is sailing it any more on this device, which would know. */
const ABANDONED_MS = 14 * 3_600_000;
/** Another device may hold it paused over a night, or a weekend. */
const LOST_MS = 14 * 86_400_000;

function abandoned({ voyage, status, created = 0, device }: TaskRecord): boolean {
  const mine = !device || device === deviceId();
  return !!voyage && status === 'queued' && Date.now() - created > (mine ? ABANDONED_MS : LOST_MS);
}

/** Clears away voyages whose page was closed in the middle. One with a name or with work on it stays, as any task. */
export function sweepVoyages(): number {
  if (sess) return 0;
  const old = S.tasks.filter(abandoned);
  if (!old.length) return 0;
  const real = old.filter(
    (task) => (!isVoyage(task) && !task.fixedKey) || (task.spentMin ?? 0) > 0 || (task.sessionsDone ?? 0) > 0,
  );
  for (const task of real) delete task.voyage;
  const idle = new Set(old.filter((task) => task.voyage).map((task) => task.id));
  if (real.length) save({ edit: false });
  return idle.size ? forgetHere((task) => idle.has(task.id)) : 0;
}
