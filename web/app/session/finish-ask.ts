// Finish, pressed early: a question first. The session runs on meanwhile.
import { board } from '../base/board.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { saidNone } from './awake.ts';
import { abandon, completeSession } from './finish.ts';
import { askHowLong } from './how-long.ts';
import { continueLater } from './later.ts';
import { togglePause } from './pause.ts';
import { endsTask, laterOffered } from './rest.ts';

/** In the last minute of a countdown nobody is asked. */
const EARLY_GRACE_SEC = 60;

export function finishEarly(): boolean {
  if (!sess || sess.openEnded || sess.overtime || sess.plannedSec <= 0) return false;
  return sess.plannedSec - elapsedSec() > EARLY_GRACE_SEC;
}

function askFinishEarly(whole: boolean): void {
  if (!sess || openPanel('finish')) return;
  const done = Math.floor(elapsedSec() / 60);
  const planned = Math.round(sess.plannedSec / 60);
  const { paused } = sess;
  const body = () =>
    t('v2.finishAsk.body', {
      done: fmtHm(done),
      planned: fmtHm(planned),
      left: fmtHm(Math.max(1, planned - done)),
    });
  mountSheet(
    'finish',
    () => html`<section class="sheet deep ask" id="finishcard" aria-labelledby="finisht"><span class="grab"></span><h2 id="finisht">${esc(t('v2.finishAsk.title'))}</h2>
    <p>${esc(body())}</p><p>${esc(t('v2.finishAsk.nudge'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" id="finishkeep" ${press('keepAtIt')}>${esc(t(paused ? 'buttons.resumeTask' : 'buttons.keepGoing'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" id="finishsure" ${press('finishConfirm', true, whole)}>${esc(t('v2.finishAsk.sure'))}</button></div></section>`,
    { onDismiss: () => undefined },
  );
}

function answered(outcome: 'finished' | 'kept_going'): void {
  if (!openPanel('finish')) return;
  closeOverlay('finish');
  quietly(() => board.track?.('finish_early_prompt', { outcome }));
}

/** `whole`: the task itself is done, however many sittings it still had. Else what the button says is done. */
export function finishConfirm(sure = false, whole = false): void {
  if (!sess || askHowLong(() => finishConfirm(true, whole))) return;
  if (!whole && saidNone()) {
    abandon();
    return;
  }
  if (!sure && finishEarly()) {
    askFinishEarly(whole);
    return;
  }
  // Who says that it is done leaves nothing of it, also where the sitting had been cut to fit.
  if (openPanel('finish')) sess.fitLen = null;
  answered('finished');
  completeSession(whole || endsTask());
}

export function keepAtIt(): void {
  answered('kept_going');
  if (sess?.paused) togglePause();
}

/** Ended without a word about the work: what was worked counts, and the rest goes back into the plan. */
export function countSitting(): void {
  if (!sess) return;
  if (saidNone()) abandon();
  else if (laterOffered() && elapsedSec() < sess.plannedSec) continueLater();
  else completeSession();
}
