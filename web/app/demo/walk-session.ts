// The sessions that the walkthrough starts, and ends again before its next step.
import { persistSess, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { isVoyage } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { abandon } from '../session/finish.ts';
import { renderSession } from '../session/screen.ts';
import { beginNow } from '../session/start.ts';
import { expandSession, minimiseSession, paintSessMini } from '../session/strip.ts';
import { sailNow } from '../session/voyage.ts';
import { stepsOn, stepsTurnOn } from '../tasks/steps.ts';
import { openTaskActions } from '../tasks/task-sheet.ts';

/** The running session is the walkthrough's own. */
let walkSess = false;

export function walkSession(): void {
  if (sess) return;
  beginNow();
  // Late in the day nothing may be left to begin.
  if (!sess) sailNow();
  walkSess = Boolean(sess);
}

export function walkMini(): void {
  walkSession();
  if (sess && !sess.min) minimiseSession();
}

/** As it looks when the first five minutes have just passed. */
export function walkFive(): void {
  walkSession();
  if (!sess) return;
  sess.five = Date.now() - 1000;
  persistSess();
  if (sess.min) expandSession();
  else renderSession();
}

export function walkEndSession(): void {
  if (!walkSess) return;
  walkSess = false;
  if (!sess) return;
  sess.min = false;
  abandon();
  document.getElementById('sessroot')?.remove();
  paintSessMini();
  render();
}

export function walkSteps(): void {
  const task = S.tasks.find((x) => x.status === 'queued' && !isVoyage(x));
  if (!task) return;
  openTaskActions(task.id);
  if (!stepsOn(task)) stepsTurnOn(task.id);
}
