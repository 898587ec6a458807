// The screen of a running session: the task, the clock, and the few things that can be done with either.
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { part } from '../frame/paint.ts';
import { paintTakeover } from '../frame/sheets.ts';
import { sessListHTML } from '../tasks/lists.ts';
import { findTask } from '../tasks/measures.ts';
import { miniTime, sessClockOf, sessTimeVisHTML } from './clock.ts';

/** "Finish task" only on the sitting that finishes it. */
export function sessFinishWord(): string {
  const task = findTask(sess?.taskId);
  const last =
    sess &&
    task &&
    !task.voyage &&
    (task.sessionsLeft ?? 1) <= 1 &&
    (Number(task.remainMin) || 0) <= Math.round(sess.plannedSec / 60) + 1;
  return t(last ? 'buttons.finishTask' : 'v2.android.endSession');
}

export function renderSession(): void {
  if (!sess) return;
  const task = findTask(sess.taskId);
  const layer = paintTakeover(
    'sessroot',
    'deep',
    html`<div class="sess-mid"><h1 id="sessname">${esc(task?.name ?? '')}</h1>
    <p class="clock num num--ticking" id="timer">${esc(miniTime())}</p>
    ${!sess.openEnded && html`<p class="of num">${esc(t('v2.session.ofTotal', { total: sessClockOf(sess.plannedSec) }))}</p>`}
    ${part('time', sessTimeVisHTML())}${part('list', sessListHTML(task))}</div>
    <div class="sess-acts"><button class="btn btn--primary" type="button" id="finishbtn" ${press('finishConfirm')}>${icon('check')}${esc(sessFinishWord())}</button></div>`,
  );
  layer?.setAttribute('role', 'dialog');
  layer?.setAttribute('aria-modal', 'true');
  layer?.setAttribute('aria-labelledby', 'sessname');
}
