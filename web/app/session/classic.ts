// The session's earlier look: a ring around the clock, the share of the day inside it, and a calm line.
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { catLabel, type TaskRecord } from '../core/task.ts';
import { blockProgress } from '../tasks/measures.ts';
import { miniTime, shareLeft } from './clock.ts';

/**
 * Radii in the units of the 270 by 270 view box, around its middle at 135: the outer line keeps 15
 * units from the edge, and the two lines lie 17 apart.
 */
const OUTER = 120;
const INNER = 103;

/**
 * With a path length of 1 the offset is a share at either radius, and it is the part not drawn:
 * 0.75 left draws a quarter, from the top because of the rotation. The ring fills as time goes,
 * and is full at 0, as without a planned end.
 */
const ring = (id: string, radius: number, left: number): Markup =>
  html`<circle class="track" cx="135" cy="135" r="${radius}"/><circle id="${esc(id)}" cx="135" cy="135" r="${radius}" pathLength="1" stroke-dasharray="1" stroke-dashoffset="${left}" transform="rotate(-90 135 135)"/>`;

export function classicTimeHTML(task: TaskRecord | undefined): Markup {
  const today = blockProgress(task);
  const under = today
    ? t('v2.session.todayOf', { done: fmtHm(today.done), target: fmtHm(today.target) })
    : t('v2.session.focus');
  // `tick` finds `ringfg` and `timer` by these ids and repaints them at each beat; `ringday` moves
  // only when this is drawn anew. 30 percent done gives it an offset of 0.7.
  return html`<div class="sess-ring${sess?.overtime && (' is-over' as Markup)}"><svg viewBox="0 0 270 270" aria-hidden="true" focusable="false">${ring('ringfg', OUTER, shareLeft())}${today && ring('ringday', INNER, 1 - today.pct / 100)}</svg>
    <p class="clock num num--ticking" id="timer" role="timer">${esc(miniTime())}</p><p class="of">${esc(under)}</p></div>`;
}

export const classicKindHTML = (task: TaskRecord | undefined): Markup =>
  html`${task?.cat && html`<p class="fnote" id="sesscat">${esc(catLabel(task.cat))}</p>`}`;

/** How far today's share is. */
export function shareHTML(task: TaskRecord | undefined): Markup {
  const share = blockProgress(task);
  return share
    ? html`<div class="brkblock"><p class="num"><span>${esc(t('v2.brk.banked', { time: fmtHm(share.done) }))}</span><span>${esc(t('v2.brk.toGo', { time: fmtHm(share.left) }))}</span></p><span class="bar"><span style="inline-size: ${share.pct}%"></span></span></div>`
    : NONE;
}

const CALM_LINES = [
  'v2.session.calm.1',
  'v2.session.calm.2',
  'v2.session.calm.3',
  'v2.session.calm.4',
] as const;

/**
 * Drawn afresh at each call, so another rendering may change the line. The index stays within 0 to
 * 3.
 */
const calmLine = (): string => t(CALM_LINES[Math.floor(Math.random() * CALM_LINES.length)]!);

/**
 * A pause goes before overtime: a session paused past its planned end says that it is paused.
 */
export const classicCalmHTML = (): Markup =>
  html`${esc(sess?.paused ? t('v2.session.paused') : sess?.overtime ? t('v2.session.overtimeRunning') : calmLine())}<br><small>${esc(t('help.sessionKeepsRunning'))}</small>`;
