// What somebody says to the question about health information, in its sheet and later in Settings.
import { board } from '../base/board.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t, uiLocale } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { setDev, token } from '../core/device.ts';
import { HEALTH_V, healthOk, healthRec } from '../core/health.ts';
import { LOG_KEY } from '../core/keys.ts';
import { lockedBy } from '../core/lease.ts';
import { deleteHealth, withdrawnAt } from '../core/records/consent.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { pushOnce } from '../core/sync/exchange.ts';
import { standing } from '../frame/choice.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { dropUndo } from '../tasks/undo.ts';
import { wbNote } from './card.ts';
import { healthUsed, takeNext } from './consent.ts';

function answer(granted: boolean): void {
  const withdrawn = withdrawnAt(healthRec());
  S.healthConsent = { granted, v: HEALTH_V, at: present(), sent: false };
  if (withdrawn) S.healthConsent.withdrawnAt = withdrawn;
}

export function healthAgree(): void {
  answer(true);
  save();
  closeOverlay('health');
  healthSendLater();
  const next = takeNext();
  board.refreshSettings?.();
  if (next) next();
  else render();
}

/** Tells the server, once for each answer. One given offline is told after the next pull. */
async function healthSend(): Promise<void> {
  const record = healthRec();
  if (!record || record.sent || demoOn() || !token()) return;
  await api('/api/consent', { method: 'POST', body: { kind: 'health', granted: record.granted === true } });
  const now = healthRec();
  // Answered anew meanwhile: that answer is told by itself.
  if (now?.at !== record.at) return;
  S.healthConsent = { ...now, sent: true };
  save({ edit: false });
}

export const healthSendLater = (): void => void healthSend().catch(() => undefined);

export function healthFieldHTML(): Markup {
  const given = healthOk() && !demoOn();
  if (!given && healthUsed() && !demoOn())
    return html`<div class="field"><span class="label">${esc(t('v2.health.label'))}</span>${wbNote(t('v2.health.alreadyLead'))}<button type="button" class="btn btn--secondary" ${press('healthReview')}>${esc(t('v2.health.read'))}</button></div>`;
  const at = healthRec()?.at;
  const date = at
    ? new Date(at).toLocaleDateString(uiLocale(), { day: 'numeric', month: 'long', year: 'numeric' })
    : '';
  return html`<div class="field">${standing(t('v2.health.label'), given)}${
    given &&
    html`<button type="button" class="btn btn--secondary" ${press('healthWithdrawAsk')}>${esc(t('v2.health.withdraw'))}</button>`
  }${wbNote(given ? t('v2.health.agreedOn', { date }) : t(S.window === 'awake' ? 'v2.health.onlyWaking' : 'v2.health.notGiven'))}</div>`;
}

export function healthWithdrawAsk(): void {
  mountSheet(
    'healthoff',
    () => html`<section class="sheet" id="healthoffsheet" aria-labelledby="healthofft"><span class="grab"></span><h2 id="healthofft">${esc(t('v2.health.withdrawTitle'))}</h2><p>${esc(t('v2.health.withdrawBody'))}</p>
    <div class="stack"><button type="button" class="btn btn--secondary btn--danger btn--full" ${press('healthWithdraw')}>${esc(t('v2.health.withdrawDo'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'healthoff')}>${esc(t('buttons.cancel'))}</button></div></section>`,
  );
}

/** Turns every health feature off and deletes what they kept, here and on the other devices. */
export function healthWithdraw(): void {
  answer(false);
  dropUndo();
  deleteHealth(S);
  save();
  // The save has noted what was removed, which tells that it was there.
  deleteHealth(S);
  save({ edit: false });
  // It holds for every device at once, also while another one is in charge of the account.
  if (lockedBy()) void pushOnce({ force: true });
  quietly(() => localStorage.removeItem(LOG_KEY));
  setDev({ wbLog: undefined });
  // Its last answers were worked out with all that.
  quietly(() => globalThis.TOLVEK_ENGINE?.forget());
  board.remindAll?.();
  healthSendLater();
  closeOverlay('healthoff');
  closeOverlay('health');
  board.refreshSettings?.();
  render();
  toast(t('v2.health.withdrawn'));
}
