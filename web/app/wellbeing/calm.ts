// Too much right now: for two hours Now is the one thing to do, this device keeps still and its nudges wait.

import { board } from '../base/board.ts';
import { zhm } from '../base/clock.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { CALM_MS, calmEnds, calmOn, setCalm } from '../core/calm.ts';
import { applyAccess, motionPref } from '../frame/appearance.ts';
import { quietly } from '../frame/quietly.ts';
import { render, requestRender } from '../frame/render.ts';

function keep(calm: Parameters<typeof setCalm>[0]): void {
  setCalm(calm);
  quietly(() => board.remindAll?.());
  paintCalm();
  render();
  window.scrollTo(0, 0);
}

export function calmStart(): void {
  quietly(() => board.clearFocusNudges?.());
  keep({ until: Date.now() + CALM_MS });
}

export const calmEnd = (): void => keep(null);

/** When it ends, as a clock time. */
export function calmUntil(): string {
  const end = new Date(calmEnds());
  return zhm(end.getHours() * 60 + end.getMinutes());
}

/** Now's first line meanwhile, with the way back. */
export const calmLineHTML = (): Markup =>
  calmOn()
    ? html`<div class="calmline"><p role="status">${esc(t('v2.calm.on', { time: calmUntil() }))}</p><button type="button" class="btn btn--tertiary btn--small" ${press('calmEnd')}>${esc(t('v2.calm.end'))}</button></div>`
    : NONE;

export const calmButtonHTML = (): Markup =>
  calmOn()
    ? NONE
    : html`<button type="button" class="btn btn--tertiary btn--full nowcalm" ${press('calmStart')}>${esc(t('v2.calm.start'))}</button>`;

let endT: ReturnType<typeof setTimeout> | undefined;

/** Its marks on the page, which the stylesheets go by. */
export function paintCalm(): void {
  const { dataset } = document.documentElement;
  const on = calmOn();
  clearTimeout(endT);
  // Somebody who rests in front of the screen sees it end.
  if (on) endT = setTimeout(requestRender, calmEnds() - Date.now() + 50);
  if (on === (dataset['calm'] === 'on')) return;
  if (on) dataset['calm'] = 'on';
  else delete dataset['calm'];
  if (on && motionPref() !== 'still') dataset['calmMotion'] = '1';
  else delete dataset['calmMotion'];
  applyAccess();
}
