// Recent focus can be put right: a clock knows when somebody left a session, not when they stopped working.
import { esc, html, on, press } from '../base/markup.ts';
import { relTime, t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import type { FeedEntry } from '../core/records/history.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { shownName } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { MAX_SESSION_MIN, rebook } from './book.ts';

/**
 * The feed row the open sheet is about. askWorked sets it and sayWorked reads it. It is not
 * cleared on closing, which is why sayWorked also looks for the open panel.
 */
let asked: FeedEntry | undefined;

export function askWorked(at: Instant): void {
  if (!guard()) return;
  // Rows are found by their exact instant. When the row has gone, no sheet opens and the row asked
  // about before stays in place.
  const entry = S.feed.find((one) => one.at === at);
  if (!entry) return;
  asked = entry;
  const { nm, mins } = entry;
  mountSheet(
    'worked',
    () => html`<section class="sheet" id="workedsheet" aria-labelledby="workedt"><span class="grab"></span>
    <h2 id="workedt">${esc(t('errors.howLongDidItTake'))}</h2><p><b>${esc(shownName(nm))}</b> · ${esc(relTime(at))}</p>
    <form class="field" ${on('submit', 'sayWorked')}><label for="workedmin">${esc(t('forms.howLongInMinutes'))}</label><input class="input" id="workedmin" type="number" inputmode="numeric" min="0" max="${MAX_SESSION_MIN}" value="${Math.round(mins)}"><p class="fnote">${esc(t('v2.story.noWork'))}</p></form>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('sayWorked')}>${esc(t('buttons.saveIt'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeTop')}>${esc(t('buttons.leaveItBe'))}</button></div></section>`,
  );
}

export function sayWorked(): void {
  const field = openPanel('worked')?.querySelector<HTMLInputElement>('#workedmin');
  if (!field || !asked) return;
  const mins = Math.round(Number(field.value));
  // An empty field has to be caught by its text, because Number('') is 0 and 0 is a valid answer.
  // The negated comparison also turns away NaN, which a plain mins < 0 would let through. So 12.6
  // is taken as 13, while -5 leaves the sheet open with the field selected.
  if (!field.value.trim() || !(mins >= 0)) {
    toast(t('errors.howLongDidItTake'));
    field.select();
    return;
  }
  const { at, start } = asked;
  closeOverlay('worked');
  // Another device may have said something since.
  const entry = S.log.find((one) => (start ? one.start === start : one.at === at));
  // Capped here whatever the input's own max let through. An entry that has gone, or already has
  // this length, ends quietly: nothing is written and no message says it was.
  const most = Math.min(MAX_SESSION_MIN, mins);
  if (!entry || entry.mins === most) return;
  // The change comes before the save and the redraw, so that both follow the new length.
  rebook(entry, most);
  save();
  render();
  toast(t('success.saved'));
}
