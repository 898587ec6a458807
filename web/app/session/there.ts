// The account's session, which runs on another device, is taken up here: to go on with it, or to end it where that device
// can't, because it has no power left or lies in another room.
import { t } from '../base/words.ts';
import { elapsedSec, sess, setSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { syncNow } from '../core/sync/exchange.ts';
import { type TaskRecord, VOYAGE_NAME } from '../core/task.ts';
import { toast } from '../frame/toast.ts';
import { findTask } from '../tasks/measures.ts';
import { saidLength } from './awake.ts';
import { askEnded } from './how-long.ts';
import { countSitting } from './morning.ts';
import { endsTask } from './rest.ts';
import { asRunning, type LiveSession, live, liveTitle } from './shared.ts';

/** The session's task, for a device that hasn't got it yet. The task itself arrives with the next exchange. */
const mirrorTask = ({ taskId, taskName, plannedSec }: LiveSession): TaskRecord => ({
  id: String(taskId),
  name: taskName,
  cat: 'Study',
  priority: 2,
  status: 'queued',
  sessionsLeft: 1,
  len: Math.round(plannedSec / 60),
  created: Date.now(),
  ...(taskName === VOYAGE_NAME && { voyage: true }),
});

/** From here on it runs on this device. Gives the task that had to be made for it. */
export function takeUpThere(there: LiveSession): TaskRecord | null {
  const mirror = findTask(String(there.taskId)) ? null : mirrorTask(there);
  if (mirror) S.tasks.push(mirror);
  setSess(asRunning(there));
  return mirror;
}

/** Nobody here can know how long that device was at work: past its planned end it may have been off for hours. */
export function endThere(): void {
  if (!live || sess) return;
  const { startTs, plannedSec } = live;
  // What it works on may have been made there.
  void syncNow();
  askEnded({
    name: liveTitle(),
    minutes: Math.max(1, Math.round(Math.min(plannedSec, elapsedSec(Date.now(), asRunning(live))) / 60)),
    ends: endsTask(true, asRunning(live)),
    answered: (minutes, done) => {
      if (sess) return;
      if (live?.startTs !== startTs) {
        toast(t('v2.session.endedElsewhere'));
        return;
      }
      takeUpThere(live);
      saidLength(minutes);
      countSitting(done);
    },
  });
}
