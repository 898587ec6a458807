// The Settings pane "Add from anywhere": every way into the plan that doesn't begin in Tolvek, one heading for each kind
// of device.
import { esc, html, type Markup } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { captureFieldHTML, lookForKey } from './capture-key.ts';
import { emailFieldHTML, lookForAddress } from './mail-address.ts';

/** The pane has been opened. What the server doesn't say now is asked for the next time. */
export function lookAnywhere(): void {
  for (const look of [lookForKey, lookForAddress]) look().catch(() => undefined);
}

const group = (title: string, ...body: Markup[]): Markup =>
  html`<section class="anywhere"><h3 class="section-h">${esc(title)}</h3>${body}</section>`;
const note = (text: string): Markup => html`<p class="fnote">${esc(text)}</p>`;

export function anywherePaneHTML(): Markup {
  // The guide's own words: the two cannot come to disagree.
  const steps = [t('v2.guide.openKeyS1'), t('v2.guide.openKeyS2'), t('v2.guide.openKeyS3')];
  const mail = emailFieldHTML();
  return html`${note(t('v2.inbox.ways'))}
    ${group(t('v2.anywhere.ios'), captureFieldHTML())}
    ${group(t('v2.anywhere.computer'), note(t('v2.guide.openKeyA')), html`<ol class="recipe">${steps.map((step) => html`<li><span>${esc(step)}</span></li>`)}</ol>`)}
    ${group(t('v2.anywhere.android'), note(t('v2.anywhere.androidNote')))}
    ${mail && html`<section class="anywhere">${mail}</section>`}`;
}
