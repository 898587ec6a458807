/*
 * Draws the two places where an account answers about analytics, a notice and a field in Settings,
 * and sends what was answered. Both stand only while `offered` holds, and both press
 * `setGaConsent`, whose second argument tells it which of the two was used. The answer isn't kept
 * here: it goes to the server, the account's record is loaded again, and the next drawing reads
 * `acct`.
 */
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { isMinor, token } from '../core/device.ts';
import { needsDeviceSetup } from '../core/device-setup.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { allowField } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { gaId } from './analytics.ts';
import { loadAccount } from './load.ts';
import { acct } from './record.ts';
import { trackingOn } from './visit.ts';

/**
 * Until the record has loaded, `acct?.is_minor !== true` holds, so up to then only the device's
 * own mark rules a minor out.
 */
const offered = (): boolean => !!gaId() && !!token() && !isMinor() && !demoOn() && acct?.is_minor !== true;

/** After the first session, once this device is set up, and never again after an answer. */
function gaAskDue(): boolean {
  const begun = S.acctSetup && S.obqDone;
  // A no is told apart from no answer by `ga_at` alone, since `ga_consent` is falsy in both. A
  // record that hasn't loaded doesn't count as unanswered.
  const unanswered = !!acct && !acct.ga_consent && !acct.ga_at;
  return offered() && trackingOn() && begun && S.memory.sessions > 0 && !needsDeviceSetup() && unanswered;
}

export function gaAskHTML(): Markup {
  if (!gaAskDue()) return NONE;
  const button = (on: boolean, label: string) =>
    html`<button type="button" class="btn btn--tertiary" ${press('setGaConsent', on, true)}>${esc(label)}</button>`;
  return html`<section class="notice" aria-label="${esc(t('v2.ga.label'))}"><p><b>${esc(t('v2.ga.askTitle'))}</b></p><p class="fnote">${esc(t('v2.ga.note2'))}</p>
    <div class="acts">${button(true, t('buttons.allow'))}${button(false, t('buttons.noThanks'))}</div></section>`;
}

export const gaFieldHTML = (): Markup =>
  offered()
    ? allowField(
        t('v2.ga.label'),
        !!acct?.ga_consent,
        (on) => press('setGaConsent', on, false),
        t('v2.ga.note2'),
      )
    : NONE;

let settingGa = false;

export async function setGaConsent(on: boolean, fromAsk: boolean): Promise<void> {
  if (settingGa) return;
  settingGa = true;
  try {
    await api('/api/consent', { method: 'POST', body: { kind: 'analytics', granted: on } });
    // Has to come before the drawing: the notice and the field read `acct` and would otherwise
    // still show the old state.
    await loadAccount();
    refreshSettings();
    render();
    toast(t(on ? 'v2.ga.onToast' : fromAsk ? 'v2.ga.declined' : 'v2.ga.offToast'));
  } catch {
    toast(t('errors.couldNotChange'));
  } finally {
    settingGa = false;
  }
}
