// Taking everything along as one file, and deleting the account for good.
import { todayStr } from '../base/days.ts';
import { $ } from '../base/dom.ts';
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { api, failure } from '../core/sync/api.ts';
import { settingsField } from '../frame/choice.ts';
import { downloadFile } from '../frame/share.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { goneFromServer } from './sign-out.ts';

/**
 * The demo has no such section at all. Both buttons name their handlers as strings, so renaming
 * downloadEverything or confirmDelete means changing them here too.
 */
export function dataFieldHTML(): Markup {
  if (demoOn()) return NONE;
  const take = html`<button type="button" class="btn btn--secondary" ${press('downloadEverything')}>${esc(t('buttons.downloadEverything'))}</button>`;
  return html`<h3 class="section-h">${esc(t('settings.data'))}</h3>${settingsField(t('forms.yourData'), take, t('help.downloadDataNote'))}
    <button type="button" class="btn btn--tertiary btn--danger btn--full" ${press('confirmDelete')}>${esc(t('buttons.deleteAccount'))}</button>`;
}

/**
 * Held by the module and not by the button, so it still stops a second export when the settings
 * are redrawn while the first is on its way.
 */
let fetching = false;

export async function downloadEverything(): Promise<void> {
  if (fetching) return;
  fetching = true;
  try {
    const all = await api('/api/auth/export');
    const name = `tolvek-everything-${todayStr()}.json`;
    const went = await downloadFile(name, JSON.stringify(all, null, 2), 'application/json');
    // Any outcome other than 'saved' or an empty one ends without a message.
    if (went === 'saved') toast(t('success.downloaded'));
    else if (!went) toast(t('errors.sharingNotAvailable'));
  } catch {
    toast(t('errors.couldNotFetch'));
  } finally {
    fetching = false;
  }
}

/** Nothing can be brought back, so it asks for the password and not for a tap. */
export function confirmDelete(): void {
  // The name 'del' ties the sheet to the keep button and to the closeOverlay call in reallyDelete,
  // which also finds the field, the message line and the submit button by their ids. Keeping the
  // account is a plain button, so it doesn't submit the form.
  mountSheet(
    'del',
    () => html`<section class="sheet" id="delsheet" aria-labelledby="delt"><span class="grab"></span><form ${on('submit', 'reallyDelete')}>
    <h2 id="delt">${esc(t('dialogs.deleteAccount.title'))}</h2><p>${esc(t('dialogs.deleteAccount.body'))}</p>
    <input class="input" id="delpw" type="password" aria-label="${esc(t('placeholders.yourPassword'))}" placeholder="${esc(t('placeholders.yourPassword'))}" autocomplete="current-password"><p class="msg msg--error" id="delmsg" role="alert"></p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'del')}>${esc(t('buttons.keepAccount'))}</button>
    <button type="submit" class="btn btn--tertiary btn--danger btn--full" id="delgo">${esc(t('buttons.deletePermanently'))}</button></div></form></section>`,
  );
}

/** Nothing is removed here before the server has confirmed. */
export async function reallyDelete(): Promise<void> {
  const button = $<HTMLButtonElement>('#delgo');
  const password = $<HTMLInputElement>('#delpw')?.value ?? '';
  // The line is looked up at each call, because the sheet may be gone by the time the server
  // answers.
  const say = (text: string) => {
    const line = $('#delmsg');
    if (line) line.textContent = text;
  };
  if (!password) return say(t('errors.enterPassword'));
  // The disabled button is the mark of a request under way, so a second submit stops here. It is
  // enabled again only after a failure.
  if (!button || button.disabled) return;
  button.disabled = true;
  say(t('status.deleting'));
  try {
    await api('/api/auth/delete', { method: 'POST', body: { password } });
  } catch (error) {
    button.disabled = false;
    // The server's own words are shown only when the failure carries both a status and a message;
    // otherwise the general text stands in.
    return say((failure(error).status && failure(error).message) || t('errors.couldNotDelete'));
  }
  closeOverlay('del');
  await goneFromServer();
}
