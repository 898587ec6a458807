// The next thing on a locked phone: a quiet line that whoever stands beside can read.
import type { Markup } from '../base/markup.ts';
import { NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { setDev } from '../core/device.ts';
import { choiceField } from '../frame/choice.ts';
import { refreshSettings } from '../frame/settings.ts';
import { lockNextCan, lockNextOn, sendNextUp } from './next-up.ts';

/**
 * Only the Android app gets this row. A device that never chose shows it as on, since lockNextOn
 * only looks for a stored false.
 */
export const lockNextFieldHTML = (): Markup =>
  lockNextCan()
    ? choiceField(
        t('v2.lock.setting'),
        [
          ['on', t('buttons.on')],
          ['off', t('buttons.off')],
        ],
        lockNextOn() ? 'on' : 'off',
        (value) => press('setLockNext', value === 'on'),
        t('v2.lock.settingNote'),
      )
    : NONE;

export function setLockNext(on: boolean): void {
  // Stored before sendNextUp, which reads it back; its true sends the line even when nothing in it
  // changed.
  setDev({ lockNext: on === true });
  sendNextUp(true);
  refreshSettings();
}
