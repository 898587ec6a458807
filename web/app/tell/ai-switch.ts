// Whether a language model may read what the person writes. It belongs to the account, so one answer holds on every device.
import { type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { allowField } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';

export function setAiOff(off: boolean): void {
  if (off === aiOff()) return;
  S.aiOff = off;
  save();
  refreshSettings();
  render();
  toast(t(off ? 'v2.ai.offToast' : 'v2.ai.onToast'));
}

export const aiOffFieldHTML = (): Markup =>
  modelThere()
    ? allowField(t('v2.ai.label'), !aiOff(), (on) => press('setAiOff', !on), t('v2.ai.note'))
    : NONE;
