// The question before something with others ends for good.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { mountSheet } from '../frame/sheets.ts';

interface Question {
  title: string;
  body: Markup;
  label: string;
}

/** The words are worked out anew with each language. */
export function askBefore(words: () => Question, does: Markup): void {
  const inside = ({ title, body, label }: Question) =>
    html`<section class="sheet ask" id="rmpsheet" aria-labelledby="rmpt"><span class="grab"></span><h2 id="rmpt">${esc(title)}</h2>
    ${body}
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'rmp')}>${esc(t('buttons.leaveItBe'))}</button>
    <button type="button" class="btn btn--tertiary btn--danger btn--full" ${does}>${esc(label)}</button></div></section>`;
  mountSheet('rmp', () => inside(words()));
}
