// Flow: work that runs past its target without a pause is not interrupted by a break's screen.
import { elapsedSec, sess } from '../core/running.ts';

const FLOW_SEC = 25 * 60;

function inFlow(): boolean {
  if (!sess || sess.paused || sess.pausedMs > 0) return false;
  const worked = elapsedSec();
  return worked >= sess.plannedSec && worked >= FLOW_SEC;
}

let wasFlow = false;

/** Judged while the session still runs. */
export function noteWhetherInFlow(): void {
  wasFlow = inFlow();
}

/** Whether the last sitting ended in flow. Said once. */
export function takeFlow(): boolean {
  const was = wasFlow;
  wasFlow = false;
  return was;
}
