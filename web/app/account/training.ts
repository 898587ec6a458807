// Whether the words that a language model was sent may be kept to make it better. They carry no name, and this is only
// asked where the server keeps any.
import { THIRD_PARTY_DOORS } from '../../../server/model/third-party.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { isMinor, token } from '../core/device.ts';
import { api } from '../core/sync/api.ts';
import { allowField } from '../frame/choice.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { loadAccount } from './load.ts';
import { acct } from './record.ts';

/** Where there is nothing to decide, nothing is asked. */
const isAsked = (): boolean => modelThere() && globalThis.TOLVEK_TRAINING === true && !!token() && !isMinor();

/** Whether the words of a message that came by this door may be kept: the server's own answer. */
export const trainingAllowed = (door: string): boolean =>
  isAsked() && acct?.training_optout !== true && !THIRD_PARTY_DOORS.includes(door);

/** Who reads what is written in a box. */
export function readerHTML(door: string): Markup {
  const byModel = modelThere() && !aiOff();
  const kept = byModel && trainingAllowed(door) && t('v2.message.processedKept');
  const reader = t(byModel ? 'v2.message.processed' : 'v2.message.readByRules');
  return html`<p class="fnote">${esc([reader, kept].filter(Boolean).join(' '))}</p>`;
}

export const trainingFieldHTML = (): Markup =>
  isAsked()
    ? allowField(
        t('v2.training.label'),
        !acct?.training_optout,
        (on) => press('setTraining', on),
        t('v2.training.optout'),
      )
    : NONE;

/** One change at a time. */
let settingTraining = false;

export async function setTraining(on: boolean): Promise<void> {
  if (settingTraining) return;
  settingTraining = true;
  try {
    await api('/api/consent', { method: 'POST', body: { kind: 'training', granted: on } });
    await loadAccount();
    refreshSettings();
    toast(t(on ? 'v2.training.onAnon' : 'v2.training.offAnon'));
  } catch {
    toast(t('errors.couldNotChange'));
  } finally {
    settingTraining = false;
  }
}
