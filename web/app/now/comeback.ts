// Welcome back: after three whole days without a start, Now is the harbour as it was left and ten easy minutes.
// Nothing here counts what was missed.
import { board } from '../base/board.ts';
import { nowMin } from '../base/clock.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { comebackOn, momentumOn } from '../core/flags.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { render } from '../frame/render.ts';
import { momentumLine, nowHeadline } from '../harbour/lines.ts';
import { harbourScene } from '../harbour/scene.ts';
import { daysSinceStart } from '../rewards/start-days.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { voice } from './voice.ts';

export const COMEBACK_DAYS = 3;
export const COMEBACK_MIN = 10;

/** The person went past it. Lasts as long as the page. */
let comebackStepped = false;

export const comebackDue = (): boolean =>
  comebackOn() && !comebackStepped && (daysSinceStart() ?? 0) >= COMEBACK_DAYS;

/** What has its hour: the thing that is on, else the next. Somebody may be waiting there. */
function hourHTML(): Markup | undefined {
  const now = nowMin();
  const on = commitmentsOn().find((c) => c.kind === 'commitment' && !c.over && c.from <= now && c.to > now);
  return on
    ? html`<p class="fnote nowedge">${icon('hourglass-medium', { size: 16 })}${esc(t('v2.remind.onNow', { name: on.label || on.name }))}</p>`
    : board.nowEdgeHTML?.();
}

/** The whole of Now while it is due, else nothing. A dose that is due and what has its hour wait for no welcome. */
export function comebackHTML(): Markup {
  if (!comebackDue()) return NONE;
  const picture = !rewardsHidden() && harbourScene({ crop: 'hero', force: true });
  return html`${picture}${board.offlineBanner?.()}
    <section class="comeback" data-alone><h1 class="screen-title">${esc(plural('v2.comeback.away', daysSinceStart() ?? 0))}</h1><p>${esc(voice('returnLine'))}</p>
    <p class="vh">${nowHeadline()}</p>${momentumOn() && html`<p class="vh">${momentumLine()}</p>`}</section>
    ${hourHTML()}${board.wbDueHTML?.()}
    <section class="nowacts"><button type="button" class="btn btn--primary btn--full" ${press('comebackStart')}>${icon('play', { fill: true })}${esc(t('v2.comeback.ten'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('comebackStep')}>${esc(t('v2.comeback.rest'))}</button></section>`;
}

/** The way past, to the ordinary Now. */
export function comebackStep(): void {
  comebackStepped = true;
  render();
}
