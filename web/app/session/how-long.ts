// The device slept on past the planned end: before anything is counted, how long it really was.
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { MAX_SESSION_MIN } from '../progress/book.ts';
import { endedAfter, likelyMin, sleptLong } from './awake.ts';
import { minutesTyped } from './minutes-typed.ts';
import { sessTitle } from './naming.ts';

/** What the person was about to do. */
let then: () => void = () => undefined;

/** True when there is something to ask first. `act` follows the answer. */
export function askHowLong(act: () => void): boolean {
  if (!sess || !sleptLong()) return false;
  then = act;
  if (openPanel('howlong')) return true;
  mountSheet(
    'howlong',
    () => html`<section class="sheet deep ask" id="howlongsheet" aria-labelledby="howlongt"><span class="grab"></span>
    <h2 id="howlongt">${esc(t('errors.howLongDidItTake'))}</h2><p><b>${esc(sessTitle())}</b></p><p>${esc(t('v2.session.slept'))}</p>
    <form class="field" ${on('submit', 'sayHowLong')}><label for="howlongmin">${esc(t('forms.howLongInMinutes'))}</label><input class="input" id="howlongmin" type="number" inputmode="numeric" min="1" max="${MAX_SESSION_MIN}" value="${likelyMin()}"></form>
    <button type="button" class="btn btn--primary btn--full" ${press('sayHowLong')}>${esc(t('buttons.countIt'))}</button></section>`,
  );
  return true;
}

export function sayHowLong(): void {
  const sheet = openPanel('howlong');
  if (!sheet) return;
  const typed = minutesTyped(sheet.querySelector<HTMLInputElement>('#howlongmin'), 1);
  if (typed === null) return;
  closeOverlay('howlong');
  endedAfter(Math.min(MAX_SESSION_MIN, typed));
  then();
}
