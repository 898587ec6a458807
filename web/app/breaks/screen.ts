// A break on screen: the whole of it, or a strip above the tabs while other screens are used.

import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { BreakRecord } from '../core/records/break.ts';
import { S } from '../core/state.ts';
import { shownName, type TaskRecord } from '../core/task.ts';
import { paint, part } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeTakeover, paintTakeover } from '../frame/sheets.ts';
import { shareHTML } from '../session/classic.ts';
import { countText } from '../session/clock.ts';
import { doseHTML } from '../session/dose.ts';
import { screenLine } from '../session/said.ts';
import { paintSessMini } from '../session/strip.ts';
import { blockProgress, findTask } from '../tasks/measures.ts';
import { nameHTML } from '../tasks/piece-name.ts';
import { nextTask } from '../tasks/queue.ts';
import { breakIdeasHTML } from './ideas.ts';

/** Shown as a strip. On this device only, and until the page is loaded again. */
let brkMin = false;

/** The time left. */
export const breakClock = (b: Pick<BreakRecord, 'endTs'>): string => countText((b.endTs - Date.now()) / 1000);

/** What would be started next, never the task that was just worked on. */
export function nextAfter(taskId: string | null | undefined): TaskRecord | null {
  // If the queue gives nothing, the answer is null and the labels fall back to their general
  // wording.
  const next = quietly(nextTask) ?? null;
  // Ids are compared as text, so 7 and "7" are the same task. It doesn't look further down the
  // queue: if the first task is the one just worked on, the answer is null even when others wait
  // behind it.
  return next && String(next.id) !== String(taskId) ? next : null;
}

/**
 * From 1 to 60 whole minutes: 90 becomes 60, -3 becomes 1, and a missing, unreadable or zero
 * setting becomes 5. The button's label and extendBreak both take it from here, so what is
 * promised is what is added.
 */
export const breakExtendMin = (): number =>
  Math.min(60, Math.max(1, Math.round(Number(S.breakCfg.extend)) || 5));

/**
 * A task that can't be found is treated as one with an empty name, and callers have another text
 * ready for an empty result.
 */
const nameOf = (task: TaskRecord | undefined): string => shownName(task?.name ?? '');

/**
 * Decides both the wording and where the main button leads: back to a paused session, or on to new
 * work.
 */
const midTask = (b: BreakRecord): boolean => b.origin === 'during_active_task';

const kindOf = (b: BreakRecord): string => t(b.long ? 'v2.brk.long' : 'v2.brk.break');

function breakEndActions(b: BreakRecord, task: TaskRecord | undefined): Markup {
  // In a chain the same work goes on, whatever else is waiting.
  const next = S.block && blockProgress(task)?.left ? task : quietly(nextTask);
  // In the middle of a task the session is still there, so ending the break is enough. After a
  // finished one endBreakAndNext also begins the next piece of work.
  const [label, act] = midTask(b)
    ? [
        nameOf(task) ? t('v2.brk.backTo', { name: nameOf(task) }) : t('v2.brk.startNext'),
        press('endBreakNow'),
      ]
    : [
        next ? t('v2.brk.startNextNamed', { name: next.name }) : t('v2.brk.startNext'),
        press('endBreakAndNext'),
      ];
  return html`<button type="button" class="btn btn--primary btn--full" id="brkdone" ${act}>${esc(label)}</button>
    <button type="button" class="btn btn--secondary" id="brkmore" ${press('extendBreak')}>${esc(t('v2.brk.moreTime', { minutes: breakExtendMin() }))}</button>
    <button type="button" class="btn btn--tertiary" id="brkstop" ${press('stopBreakAndWork')}>${esc(t('buttons.stopForNow'))}</button>`;
}

/**
 * Draws the break in two states. While it runs there are ideas and a way to skip; once it has
 * ended these give way to the main button and the one for more time.
 */
function breakHTML(b: BreakRecord): Markup {
  const task = findTask(b.taskId);
  const { ended } = b;
  const line = screenLine('break');
  // That the break is over can be seen around it; here it is only heard.
  const heard = ended && line?.ends;
  // `ended` is tested first, so a break within a task stops saying that the task is paused as soon
  // as its time is up. The calmer line at the foot follows the same order.
  const under = ended ? 'v2.brk.whenReady' : midTask(b) ? 'v2.brk.taskPaused' : 'v2.brk.noRush';
  const calm = !ended ? 'v2.brk.makesPossible' : midTask(b) ? 'v2.brk.taskWaiting' : 'v2.brk.nothingStarts';
  const acts = ended
    ? breakEndActions(b, task)
    : html`<button type="button" class="btn btn--secondary" id="brkstop" ${press('stopBreakAndWork')}>${esc(t('buttons.stopForNow'))}</button><button type="button" class="btn btn--primary" id="brkskip" ${press('skipToNext')}>${esc(t('buttons.skipBreak'))}</button>`;
  // The beat in clock.ts finds brktimer and brkideas by id and refreshes them between full paints.
  // It skips an id it can't find, so a renamed one would stand still without an error.
  return html`<div class="sess-top"><div><button type="button" class="btn btn--tertiary btn--small" id="brkminbtn" aria-label="${esc(t('v2.brk.minimiseNote'))}" ${press('minimiseBreak')}>${icon('caret-down', { size: 18 })}${esc(t('v2.session.minimise'))}</button></div></div>
    <div class="sess-mid" role="group" aria-labelledby="brkname" tabindex="0">${doseHTML()}<p class="of" id="brkkind"${heard && (' aria-hidden="true"' as Markup)}>${esc(ended ? t('v2.brk.over') : kindOf(b))}</p>
    <h1 id="brkname">${nameHTML(ended ? t('v2.brk.whatNow') : nameOf(task) || t('v2.brk.rest'))}</h1>
    <p class="clock num num--ticking" id="brktimer" role="timer">${esc(breakClock(b))}</p>
    <p class="of">${esc(t(under))}</p>
    <p class="${(heard ? 'vh' : 'fnote') as Markup}" id="brknudge" role="status"${!line && (' hidden' as Markup)}>${esc((heard ? t('v2.brk.over') : line?.text) ?? '')}</p>
    ${shareHTML(task)}
    ${part('ideas', html`${!ended && html`<ul class="ideas" id="brkideas">${part('now', breakIdeasHTML(b))}</ul>`}`)}
    <p class="fnote">${esc(t(calm))}</p></div>
    <div class="sess-acts">${acts}</div>`;
}

/** Paints the break where it shows. */
export function paintBreak(): void {
  // Draws from S.activeBreak, so whoever starts, extends or ends the time of a break changes the
  // record first and paints afterwards.
  const b = S.activeBreak;
  if (!b) return;
  // While the break is a strip the full screen must not come up by itself, for instance when the
  // time runs out and the beat paints again.
  if (brkMin) {
    paintSessMini();
    return;
  }
  // A session that waits is not seen beneath its break.
  if (document.getElementById('sessroot')) closeTakeover('sessroot');
  // The layer may be absent, hence the optional calls below. They make it a modal dialog named by
  // the line that tells the kind of break or that it is over.
  const layer = paintTakeover('brkroot', 'ashore', breakHTML(b));
  layer?.setAttribute('role', 'dialog');
  layer?.setAttribute('aria-modal', 'true');
  layer?.setAttribute('aria-labelledby', 'brkkind');
  paintSessMini();
}

export function paintBreakMini(): void {
  const b = S.activeBreak;
  // Without a break the choice of a strip is forgotten, so the next break opens in full.
  if (!b) brkMin = false;
  let strip = document.getElementById('brkmini');
  if (!b || !brkMin) {
    strip?.remove();
    return;
  }
  // The element is made once and then painted again in place, until there is no break or it is
  // expanded.
  if (!strip) {
    strip = document.createElement('section');
    strip.id = 'brkmini';
    strip.className = 'strip ashore';
    document.body.append(strip);
  }
  strip.ariaLabel = t('v2.brk.miniLabel');
  // Both handlers end a running break in the same way, through endBreakNow; what differs is the
  // wording and the weight of the button.
  const act = b.ended
    ? html`<button type="button" class="btn btn--primary btn--small" ${press('endBreakNow')}>${esc(t('buttons.doneBackToWork'))}</button>`
    : html`<button type="button" class="btn btn--secondary btn--small" ${press('skipToNext')}>${esc(t('buttons.skipBreak'))}</button>`;
  // The beat writes the time into brkminitime. The label and the button change with a repaint,
  // which it asks for when the break reaches zero.
  paint(
    strip,
    html`<button type="button" class="strip-main" ${press('expandBreak')}><span class="vh">${esc(t('v2.brk.openFull'))} </span><b>${esc(b.ended ? t('v2.brk.complete') : kindOf(b))}</b><span class="num num--ticking" id="brkminitime">${esc(breakClock(b))}</span></button>${act}`,
  );
}

export function minimiseBreak(): void {
  if (!S.activeBreak) return;
  // Set before anything is painted, because the paint functions read it to choose between strip
  // and full screen. The break itself and its timer go on untouched.
  brkMin = true;
  closeTakeover('brkroot');
  render();
  paintSessMini();
}

export function expandBreak(): void {
  if (!S.activeBreak) return;
  // Has to come before paintBreak, which would otherwise paint the strip again and return.
  brkMin = false;
  paintBreak();
}

/** Takes away whatever shows the break. */
export function dropBreakScreen(): void {
  // Callers that end a break clear S.activeBreak before they come here. Resetting this as well
  // means the strip is removed at its next paint and the following break starts in full.
  brkMin = false;
  if (document.getElementById('brkroot')) closeTakeover('brkroot');
  paintSessMini();
}

/** On the session's screen, while a break is owed. */
export function owedBreakHTML(): Markup {
  // Such a record is left by keepGoingOwed when the person goes on working. With none there is no
  // button.
  const owed = S.pendingBreak;
  return html`${
    owed &&
    html`<button type="button" class="btn btn--secondary" id="owedbtn" ${press('takeOwedBreak')}>${icon('coffee')}${esc(t('v2.redesign.takeOwedBreak', { minutes: owed.mins || 10 }))}</button>`
  }`;
}
