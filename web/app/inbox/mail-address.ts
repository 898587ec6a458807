// The address that mail for the account is sent to. It is shown whenever somebody looks, for nobody can forward to an
// address they can't see; a new one is a press away.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { api } from '../core/sync/api.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { copyOut } from './capture-key.ts';

interface Address {
  address: string;
  createdAt: string;
}

/** `on`: this Tolvek takes mail at all. Null while the server hasn't said. */
let emailInfo: { on: boolean; address: Address | null } | null = null;

/**
 * Asks nothing without a token or in the demo. A failed request throws to the caller before
 * anything is assigned, so the field goes on showing the last known answer.
 */
export async function lookForAddress(): Promise<void> {
  if (!token() || demoOn()) return;
  const { on, address } = await api<{ on?: boolean; address?: Address | null }>('/api/inbox/address');
  // Anything but a plain true counts as off. A missing address becomes null inside the object,
  // which keeps "has no address" apart from "not asked yet", where the whole object is null.
  emailInfo = { on: on === true, address: address ?? null };
  // The field was drawn from the old value and has to be drawn again.
  refreshSettings();
}

/**
 * Both buttons end here: the state is taken from the server's reply, not worked out beforehand.
 * When the request fails, emailInfo stays untouched and the old address stays on show.
 */
async function change(method: 'POST' | 'DELETE'): Promise<void> {
  try {
    const { address } = await api<{ address?: Address | null }>('/api/inbox/address', { method });
    emailInfo = { on: true, address: address ?? null };
  } catch {
    toast(t('errors.couldNotChange'));
    return;
  }
  refreshSettings();
}
/**
 * Serves the first address and its replacement alike. The markup below names these functions as
 * strings, so a rename has to be made there too.
 */
export const mintEmailAddress = (): Promise<void> => change('POST');
export const removeEmailAddress = (): Promise<void> => change('DELETE');

export async function copyEmailAddress(): Promise<void> {
  if (emailInfo?.address) await copyOut(emailInfo.address.address);
}

export function emailFieldHTML(): Markup {
  // The demo has no server to ask and shows the field anyway, with the button that makes an
  // address.
  if (!demoOn() && (!token() || !emailInfo?.on)) return NONE;
  const address = demoOn() ? undefined : emailInfo?.address?.address;
  const make = html`<button type="button" class="btn btn--secondary btn--full" ${press('mintEmailAddress')}>${esc(t('v2.inbox.emailMake'))}</button>`;
  const own =
    address &&
    html`<code class="keytext" id="mailaddr">${esc(address)}</code>
      <button type="button" class="btn btn--secondary btn--full" ${press('copyEmailAddress')}>${esc(t('v2.inbox.emailCopy'))}</button>
      <div class="btns"><button type="button" class="btn btn--tertiary" ${press('mintEmailAddress')}>${esc(t('v2.inbox.emailRemake'))}</button>
      <button type="button" class="btn btn--tertiary" ${press('removeEmailAddress')}>${esc(t('v2.inbox.emailRemove'))}</button></div>`;
  return html`<h3 class="section-h">${esc(t('v2.inbox.emailTitle'))}</h3><p class="fnote">${esc(t('v2.inbox.emailNote2'))}</p>${own || make}`;
}
