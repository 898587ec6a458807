// The harbour on the Progress tab: a wide picture that leads to Now, with what belongs to it underneath.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { momentumOn, placementOn } from '../core/flags.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { region } from '../frame/page.ts';
import { discoveryLine, ghostLineText, momentumLine, nowHeadline, seasonLine } from './lines.ts';
import { harbourScene } from './scene.ts';

export function progressHarbourHTML(inner: Markup): Markup {
  if (rewardsHidden()) return NONE;
  const scene = harbourScene({ crop: 'thumb' });
  if (!scene) return region(t('story.room'), inner);
  // The picture is hidden from readers: its state is said here.
  const lines = [
    nowHeadline(),
    momentumOn() && momentumLine(),
    seasonLine(),
    esc(ghostLineText()),
    esc(discoveryLine()),
  ].filter(Boolean);
  return html`<section class="region card pgharbregion"><button type="button" class="harbgo" ${press('go', 'now')}><span class="harbgo-head"><span><b class="section-h">${esc(t('v2.progressScreen.harbour'))}</b><span class="fnote">${lines.map((line) => html`${line} `)}</span></span>${icon('caret-down', { size: 18, cls: 'ic--right' })}</span>${scene}</button>${placementOn() && html`<button type="button" class="btn btn--tertiary btn--small" ${press('openArrange')}>${esc(t('v2.arrange.open'))}</button>`}${inner}</section>`;
}
