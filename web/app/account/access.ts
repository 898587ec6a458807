// Somebody who helps asks to look at the account. They are answered here and never by a link in a mail, and a yes ends
// after a day or with one press.

import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { persistLocal } from '../core/disk.ts';
import { same } from '../core/stamps.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { askCalmly } from '../frame/calmly.ts';
import { refreshSettings } from '../frame/settings.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';

interface Access {
  id: number;
  admin_email: string;
  reason: string;
}

const isAccess = (value: unknown): value is Access =>
  isRecord(value) && typeof value['id'] === 'number' && typeof value['admin_email'] === 'string';
const list = (value: unknown): Access[] => (Array.isArray(value) ? value.filter(isAccess) : []);

/** The one shown last on this page: each is asked once a visit. */
let accessAsked: number | null = null;
/** What the server last said waits for an answer. */
let pending: number | null = null;

export async function checkAccessRequests(): Promise<void> {
  if (!token() || demoOn() || offline()) return;
  try {
    const answer = await api('/api/access-requests');
    const granted = list(answer['granted']);
    // The server's own list, which each device asks for: a save would take the account from whoever is writing.
    if (!same(S.accessGrants, granted)) {
      S.accessGrants = granted;
      persistLocal();
      refreshSettings();
    }
    const [first] = list(answer['pending']);
    pending = first?.id ?? null;
    // Answered on another device.
    if (first?.id !== accessAsked) closeOverlay('access');
    if (first && first.id !== accessAsked)
      askCalmly('access', () => showAccessAsk(first), { may: () => pending === first.id });
  } catch {
    // The next look asks again.
  }
}

function showAccessAsk({ id, admin_email, reason }: Access): void {
  accessAsked = id;
  mountSheet(
    'access',
    () => html`<section class="sheet" id="accesssheet" aria-labelledby="accesst"><span class="grab"></span>
    <p class="fnote">${esc(t('access.requestTitle'))}</p><h2 id="accesst">${esc(t('access.requestBody'))}</h2>
    <p class="accesswho">${esc(t('v2.access.wants', { who: admin_email }))}</p>
    <p class="notice accesswhy"><b>${esc(t('access.theirReason'))}</b><span>${esc(reason)}</span></p><p class="fnote">${esc(t('access.requestNote'))}</p>
    <div class="pair"><button type="button" class="btn btn--secondary" ${press('answerAccess', id, false)}>${esc(t('v2.access.no'))}</button>
    <button type="button" class="btn btn--secondary" ${press('answerAccess', id, true)}>${esc(t('buttons.yesFor24Hours'))}</button></div></section>`,
  );
}

const tell = (path: string, body: object) => api(`/api/access-requests/${path}`, { method: 'POST', body });

export async function answerAccess(id: number, approve: boolean): Promise<void> {
  closeOverlay('access');
  try {
    await tell('answer', { id, approve });
    toast(t(approve ? 'messages.accountAccessGranted' : 'messages.accountAccessDenied'), 4000);
    if (approve) await checkAccessRequests();
  } catch {
    toast(t('errors.requestNotSent'));
  }
}

export async function revokeAccess(id: number): Promise<void> {
  try {
    await tell('revoke', { id });
    toast(t('success.accessClosed'));
    await checkAccessRequests();
  } catch {
    toast(t('errors.couldNotCloseAccess'));
  }
}

/** Who can see the account now, each with the button that ends it. */
export function accessGrantsHTML(): Markup {
  const open = demoOn() ? [] : list(S.accessGrants);
  if (!open.length) return NONE;
  const rows = open.map(
    ({ id, admin_email, reason }) =>
      html`<li class="row"><span class="row-main"><span class="row-name">${esc(admin_email)}</span><span class="row-meta">${esc(reason)}</span></span><button type="button" class="btn btn--secondary btn--small" ${press('revokeAccess', id)}>${esc(t('buttons.stop'))}</button></li>`,
  );
  return html`<section class="field"><h3 class="section-h">${esc(t('settings.whoCanSee'))}</h3><ul>${rows}</ul><p class="fnote">${esc(t('help.accessGrantsNote'))}</p></section>`;
}
