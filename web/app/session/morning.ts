// The device wakes, or starts again, long after the work should have been over: the question comes first, not a clock that
// went on all night.
import { elapsedSec, sess } from '../core/running.ts';
import { saidNone } from './awake.ts';
import { abandon, completeSession } from './finish.ts';
import { askHowLong } from './how-long.ts';
import { continueLater } from './later.ts';
import { laterOffered } from './rest.ts';
import { releaseWake } from './wake.ts';

/** Who says how long it was has not said that the task is done: what the sitting still had goes back into the plan. */
export function countSitting(): void {
  if (!sess) return;
  if (saidNone()) abandon();
  else if (laterOffered() && elapsedSec() < sess.plannedSec) continueLater();
  else completeSession();
}

/** On the device that began it: whether another one was in use, this one can't know. */
export function askAfterSleep(): void {
  if (!sess || sess.joined || !askHowLong(countSitting)) return;
  // Nobody is there: the screen may go dark.
  releaseWake();
}
