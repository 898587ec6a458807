// The device wakes, or starts again, long after the work should have been over: the question comes first, not a clock that
// went on all night.
import { elapsedSec, sess } from '../core/running.ts';
import { findTask } from '../tasks/measures.ts';
import { leftOfIt } from '../tasks/timed.ts';
import { saidNone, sayStillAtIt } from './awake.ts';
import { abandon, completeSession } from './finish.ts';
import { askHowLong } from './how-long.ts';
import { continueLater } from './later.ts';
import { endsTask, laterOffered } from './rest.ts';
import { acquireWake, releaseWake } from './wake.ts';

/** The task would be done with this sitting, and neither its day's share nor the end of an appointment says so. */
function wouldBeDone(): boolean {
  const task = findTask(sess?.taskId);
  return !!task && !task.blockMin && leftOfIt(task) === null && endsTask(true);
}

/** Who says how long it was has not said that the task is done: unless they do, it goes back into the plan. */
export function countSitting(done = false): void {
  if (!sess) return;
  if (done) completeSession(true);
  else if (saidNone()) abandon();
  else if (laterOffered() && (elapsedSec() < sess.plannedSec || wouldBeDone())) continueLater();
  else completeSession();
}

function goOn(): void {
  sayStillAtIt();
  void acquireWake();
}

/** On the device that began it: whether another one was in use, this one can't know. */
export function askAfterSleep(): void {
  if (!sess || sess.joined || !askHowLong(countSitting, laterOffered() && wouldBeDone(), goOn)) return;
  // Nobody is there: the screen may go dark.
  releaseWake();
}
