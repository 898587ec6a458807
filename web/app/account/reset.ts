// Clearing this device: everything of the person goes from this browser, and the account stays as the server has it.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t, tHtml } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { unsent } from '../core/known.ts';
import { part } from '../frame/paint.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { clearDevice } from './sign-out.ts';

const LOOK_MS = 500;

/** The last row of the menu. In the demonstration it would end a sign-in that may be a real one. */
export const resetRowHTML = (): Markup =>
  demoOn()
    ? NONE
    : html`<button type="button" class="btn btn--tertiary btn--danger btn--full" ${press('confirmReset')}>${tHtml('buttons.logoutClearData')}</button>`;

/** Signing in again brings back only what was sent. */
const bodyHTML = (): Markup =>
  html`<span class="grab"></span><h2 id="rt">${esc(t('dialogs.reset.title'))}</h2>
    ${part('what', html`<p role="status">${esc(t(unsent() ? 'v2.signout.resetLoses' : 'dialogs.reset.body'))}</p>`)}
    <div class="stack"><button type="button" class="btn btn--secondary btn--danger btn--full" ${press('doReset')}>${esc(t('v2.settings.logOut'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'r')}>${esc(t('buttons.cancel'))}</button></div>`;

export function confirmReset(): void {
  mountSheet(
    'r',
    () => html`<section class="sheet" id="rsheet" aria-labelledby="rt">${bodyHTML()}</section>`,
  );
  // Work may get through, or be done in another tab, while somebody reads.
  const look = setInterval(() => {
    if (openPanel('r')) repaintSheet('r', () => bodyHTML());
    else clearInterval(look);
  }, LOOK_MS);
}

let leaving = false;

export function doReset(): void {
  if (leaving) return;
  leaving = true;
  void clearDevice();
}
