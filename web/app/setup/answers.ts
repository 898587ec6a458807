// The answers to a question as they are tapped, and the line they get.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { holdsSites } from '../devices/offers.ts';
import { chosenOf, obqReply, type QuestionId, questionOf } from './questions.ts';

/** The answers to a question, to be tapped. */
export function answersHTML(id: QuestionId): Markup {
  const chosen = chosenOf(id);
  const one = id === 'span';
  // What nothing here can do isn't offered. Chosen on another device, it can be taken back.
  const offered = Object.entries(questionOf(id).opts).filter(
    ([value]) => value !== 'quiet' || chosen.includes(value) || holdsSites(),
  );
  const chips = offered.map(
    ([value, label]) =>
      html`<button type="button" class="chip" role="${esc(one ? 'radio' : 'checkbox')}" aria-checked="${esc(String(chosen.includes(value)))}" ${press('obqToggle', id, value)}>${esc(t(label))}</button>`,
  );
  return html`<div class="answers" role="${esc(one ? 'radiogroup' : 'group')}" aria-label="${esc(t(questionOf(id).t))}">${chips}</div><p class="asked-reply" role="status">${esc(obqReply(id))}</p>`;
}
