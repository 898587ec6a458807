// Too much right now: for two hours Now is the one thing to do, this device keeps still and its nudges wait.

import { board } from '../base/board.ts';
import { zhm } from '../base/clock.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import type { Instant } from '../core/plain.ts';
import { applyAccess, motionPref } from '../frame/appearance.ts';
import { quietly } from '../frame/quietly.ts';
import { render, requestRender } from '../frame/render.ts';

const CALM_MS = 2 * 3_600_000;

/** The demonstration writes nothing on the device. */
let calmMem: { until: Instant } | null = null;

const calmEnds = (): Instant => {
  const until = (demoOn() ? calmMem : dev().calm)?.until;
  // A clock that was set back since must not hold the screen for days.
  return typeof until === 'number' && until - Date.now() <= CALM_MS ? until : 0;
};

/** Asked by everything that shows a reward, sounds or moves. */
export const calmOn = oncePerPaint((): boolean => calmEnds() > Date.now());

function keep(calm: { until: Instant } | null): void {
  if (demoOn()) calmMem = calm;
  else setDev({ calm });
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
