// The screen of a running session: the task, the clock, and the few things that can be done with either.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { namesWithin, t } from '../base/words.ts';
import { redesignOn } from '../core/flags.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { part } from '../frame/paint.ts';
import { paintTakeover, sessHold } from '../frame/sheets.ts';
import { lockBackHTML } from '../sound/lock-card.ts';
import { envStrip } from '../sound/strip.ts';
import { sessListHTML } from '../tasks/lists.ts';
import { findTask } from '../tasks/measures.ts';
import { nameHTML } from '../tasks/piece-name.ts';
import { sessStepHTML } from '../tasks/steps.ts';
import { classicCalmHTML, classicKindHTML, classicTimeHTML, shareHTML } from './classic.ts';
import { miniTime, sessClockOf, sessTimeVisHTML } from './clock.ts';
import { doseHTML } from './dose.ts';
import { sessTitle, unnamed } from './naming.ts';
import { onTopButtonHTML } from './on-top.ts';
import { endsTask, laterOffered } from './rest.ts';
import { screenLine } from './said.ts';
import { canUnlockHere } from './shared.ts';
import { shareStartHTML } from './tell-start.ts';

/** "Finish task" only on the sitting that finishes it. */
export const sessFinishWord = (): string => t(endsTask() ? 'buttons.finishTask' : 'v2.android.endSession');

const small = (id: string, act: Markup, text: string, name?: string): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" id="${esc(id)}"${
    name && html` aria-label="${esc(name)}"`
  } ${act}>${esc(text)}</button>`;

const topHTML = (): Markup => html`<div class="sess-top"><div>
  <button type="button" class="btn btn--tertiary btn--small" id="sessminbtn" aria-label="${esc(t('v2.session.minimiseNote'))}" ${press('minimiseSession')}>${icon('caret-down', { size: 18 })}${esc(t('v2.session.minimise'))}</button>
  ${onTopButtonHTML()}</div>
  ${part('sound', envStrip())}</div>${part('taken', lockBackHTML())}`;

function timeHTML(task: TaskRecord | undefined): Markup {
  if (!sess) return NONE;
  if (!redesignOn()) return classicTimeHTML(task);
  const total = !sess.openEnded && t('v2.session.ofTotal', { total: sessClockOf(sess.plannedSec) });
  const time = miniTime();
  return html`<p class="clock num num--ticking" id="timer" role="timer" style="--signs: ${time.length}">${esc(time)}</p>
    ${total && html`<p class="of num">${esc(total)}</p>`}${part('time', sessTimeVisHTML())}`;
}

/** Who else is in this session. */
const othersHTML = (task: TaskRecord | undefined): Markup =>
  html`${task?.planWith && html`<p class="fnote">${esc(t('v2.session.with', { names: namesWithin(task.planWith) }))}</p>`}`;

function stateHTML(): Markup {
  if (!sess) return NONE;
  const banked = Math.floor(elapsedSec() / 60);
  const line = !redesignOn()
    ? classicCalmHTML()
    : sess.paused
      ? esc(banked ? t('v2.redesign.pausedBanked', { time: fmtHm(banked) }) : t('v2.redesign.pausedShort'))
      : sess.overtime && esc(t('v2.session.overtimeRunning'));
  const later =
    sess.paused &&
    laterOffered() &&
    html`<div class="sess-later"><button type="button" class="btn btn--secondary" id="laterbtn" ${press('continueLater')}>${esc(t('v2.later.btn'))}</button><p class="fnote">${esc(t('v2.later.note'))}</p></div>`;
  // That the time is up has been said by then.
  const said = !sess.overtime || sess.paused;
  return html`${line && html`<p id="calm"${said && (' role="status"' as Markup)}>${line}</p>`}${later}`;
}

function actsHTML(): Markup {
  const finish = (look: Markup) =>
    html`<button type="button" class="btn ${look}" id="finishbtn" ${press('finishConfirm')}>${icon('check')}${esc(sessFinishWord())}</button>`;
  const acts = sess?.paused
    ? html`${finish('btn--secondary' as Markup)}<button type="button" class="btn btn--primary" id="resumebtn" ${press('resumeTask')}>${icon('play', { fill: true })}${esc(t('buttons.resumeTask'))}</button>`
    : html`${
        !sess?.overtime &&
        html`<button type="button" class="btn btn--secondary" id="pausebtn" ${press('askPause')}>${icon('piggy-bank')}${esc(t('buttons.pause'))}</button>`
      }${finish('btn--primary' as Markup)}`;
  return html`<div class="sess-acts">${acts}</div>`;
}

/** What the session says on its way. It stands there from the start: a reader says only what changes in it. */
function lineHTML(): Markup {
  const line = screenLine('focus');
  // That time is up, or an appointment on, can be seen elsewhere; here it is only heard.
  const heard = sess?.overtime && line?.ends;
  return html`<p class="${heard ? ('vh' as Markup) : ('fnote' as Markup)}" id="sessnudge" role="status"${!line && (' hidden' as Markup)}>${esc(line?.text ?? '')}${
    line?.left && html`<span class="vh"> ${esc(t('v2.window.minLeft', { count: line.left }))}</span>`
  }</p>`;
}

const sessionHTML = (task: TaskRecord | undefined): Markup => html`${topHTML()}
  <div class="sess-mid">${doseHTML()}${!redesignOn() && classicKindHTML(task)}<h1 id="sessname">${nameHTML(sessTitle())}</h1>
  ${timeHTML(task)}${part('shut', html`${board.sessShutHTML?.()}`)}
  ${lineHTML()}
  ${task && sessStepHTML(task)}${part('list', sessListHTML(task))}${!redesignOn() && shareHTML(task)}
  <p class="fnote" id="sessot"${(!sess?.overtime || sess.paused) && (' hidden' as Markup)}>${esc(t('session.overtimeStillCounting'))}</p>
  ${part('owed', html`${board.owedBreakHTML?.()}`)}${part('state', stateHTML())}
  ${shareStartHTML()}${board.sessCheckHTML?.()}
  ${othersHTML(task)}
  ${task?.voyage && small('renamebtn', press('nameVoyage'), t(unnamed(task) ? 'v2.session.nameVoyage' : 'v2.session.renameVoyage'))}
  ${part('five', html`${board.fiveNoteHTML?.()}`)}</div>
  ${actsHTML()}${
    canUnlockHere() &&
    html`<div class="sess-alone">${small('unlockherebtn', press('unlockHere'), t('buttons.unlockHere'))}</div>`
  }`;

/** Paints the session where it shows: over the whole page, or in its strip. A break lies over it. */
export function renderSession(): void {
  if (!sess) return;
  if (sess.min || S.activeBreak) {
    board.paintSessMini?.();
    return;
  }
  const layer = paintTakeover('sessroot', 'deep', sessionHTML(findTask(sess.taskId)));
  layer?.setAttribute('role', 'dialog');
  layer?.setAttribute('aria-modal', 'true');
  layer?.setAttribute('aria-labelledby', 'sessname');
  sessHold(true);
}
