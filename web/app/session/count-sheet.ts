// "What did you do?": something that was never in the list goes into the hours. No task is made of it.

import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { CATS } from '../core/task.ts';
import { enterField } from '../frame/focus.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { bankMinutes } from '../progress/bank.ts';
import { kindField } from './naming.ts';

const NAME_MAX = 80;

/**
 * Lives outside the form because every painting of the sheet builds the kind field from it, and
 * doForgotIt takes the kind from here, not from the page.
 */
let picked = 'Other';

/**
 * Both fields are forms of their own with the same submit as the button, so Enter in either one
 * counts the thing.
 */
const sheetHTML = (): Markup => html`<span class="grab"></span>
  <div class="sheet-head sheet-head--in"><h2 id="fgt">${esc(t('forms.whatDidYouDo'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'fg')}>${icon('x')}</button></div>
  <form class="field" ${on('submit', 'doForgotIt')}><label for="fgname">${esc(t('forms.theThing'))}</label><input class="input" id="fgname" maxlength="${NAME_MAX}" autocomplete="off" placeholder="${esc(t('placeholders.readChapterFour'))}"></form>
  <form class="field" ${on('submit', 'doForgotIt')}><label for="fgmin">${esc(t('forms.howLongInMinutes'))}</label><input class="input" id="fgmin" type="number" inputmode="numeric" min="1" max="600" value="30"></form>
  ${kindField('fgcat', picked, (cat) => press('fgCat', cat))}
  <button type="button" class="btn btn--primary btn--full" ${press('doForgotIt')}>${esc(t('buttons.countIt'))}</button>
  <p class="fnote">${esc(t('help.countItNote'))}</p>`;

export function askForgotIt(): void {
  // Set before mounting, or the sheet would open with the kind chosen the last time.
  picked = 'Other';
  mountSheet(
    'fg',
    () => html`<section class="sheet ask" id="fgsheet" aria-labelledby="fgt">${sheetHTML()}</section>`,
  );
  enterField('fgname');
}

export function fgCat(cat: string): void {
  // A kind that isn't in CATS changes nothing, so picked always holds one of them or 'Other'.
  if (!CATS.some((c) => c === cat)) return;
  picked = cat;
  repaintSheet('fg', () => sheetHTML());
}

export function doForgotIt(): void {
  const field = (id: string) => openPanel('fg')?.querySelector<HTMLInputElement>(id)?.value ?? '';
  // Without a sheet both fields read as '', and a late press would be told that the name is
  // missing.
  if (!openPanel('fg')) return;
  const name = field('#fgname').trim().slice(0, NAME_MAX);
  // Empty or unreadable text becomes 0 and is refused below, as is 0.5.
  const mins = Number(field('#fgmin')) || 0;
  if (!name || mins < 1) {
    toast(t(name ? 'errors.howLongDidItTake' : 'errors.whatWasIt'));
    return;
  }
  // Name and minutes have been read by now; a refused entry returns earlier and leaves the sheet
  // open.
  closeOverlay('fg');
  bankMinutes(name, picked, mins);
}
