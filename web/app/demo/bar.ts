// The bar on every screen of the demonstration: that nothing here is kept, and the way to a Tolvek of one's own.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn, walkOn } from '../core/demo.ts';
import { keepStrip, underHarbour } from '../frame/render.ts';
import { TAB } from '../frame/tab.ts';

/** Until the page is loaded again. */
let demoBarGone = false;
let lastDemoHTML: string | null = null;

function demoBarHTML(): Markup {
  if (!demoOn() || demoBarGone || walkOn()) return NONE;
  const full = TAB === 'now';
  // The page may stand in a frame the size of a phone: who signs up leaves that, too.
  const link = html`<a${full && (' class="btn btn--tertiary"' as Markup)} href="/login.html#register" target="_top" ${press('demoToSignup')}>${esc(t('v2.demo.makeMine'))}</a>`;
  return html`<div class="notice notice--line demobar" role="status"><p>${esc(t('v2.demo.notSaved'))}${!full && html` ${link}`}</p>${full && link}<button type="button" class="btn-icon" aria-label="${esc(t('buttons.close'))}" ${press('demoBarClose')}>${icon('x')}</button></div>`;
}

export function paintDemoBar(): void {
  lastDemoHTML = keepStrip('demobar', demoBarHTML(), lastDemoHTML, underHarbour);
}

export function demoBarClose(): void {
  demoBarGone = true;
  paintDemoBar();
}
