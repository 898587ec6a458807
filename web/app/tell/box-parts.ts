// The box, its answer and its button, as both sheets that have them draw them.

import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { micButton } from '../frame/dictation.ts';

/** `kept`: what is typed outlives the sheet. */
export const boxHTML = (text: string, kept = false): Markup =>
  html`<div class="field"><div class="plantext-wrap"><textarea class="input" id="planText" rows="3" aria-label="${esc(t('buttons.tellTolvek'))}" placeholder="${esc(t('placeholders.tellTolvekExample'))}" ${kept && on('input', 'keepTellDraft', VALUE)}>${esc(text)}</textarea>${micButton('planText')}</div>
    <div class="msg" id="planMsg" role="status"></div></div>`;

export const footHTML = (): Markup =>
  html`<div class="sheet-foot"><button class="btn btn--primary btn--full" id="planGo" type="button" ${press('runPlanner')}>${esc(t('buttons.buildMyPlan'))}</button></div>`;
