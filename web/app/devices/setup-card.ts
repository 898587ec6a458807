// Where this device stands, on the front page of Settings, with the way through its setup again.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { deviceName } from '../core/device-kind.ts';
import { deviceSetupState } from '../core/device-setup.ts';
import { canHave, computerBrowser } from './offers.ts';

export function deviceSetupCardHTML(): Markup {
  const { status, extensionConnected } = deviceSetupState();
  const device = deviceName();
  // The extension counts as lost only where it could be had: in a computer's browser, with its
  // file there. A phone without one is still complete.
  const lost = computerBrowser() && canHave('ext') && !extensionConnected;
  // The status picks one of three lines, and a lost extension changes only the completed one.
  const line = {
    not_started: t('settings.deviceSetup.notStarted', { device }),
    skipped: t('settings.deviceSetup.skipped', { device }),
    completed: lost
      ? t('settings.deviceSetup.extensionDisconnected')
      : t('settings.deviceSetup.complete', { device }),
  }[status];
  // It brings its own leading space, so a first run leaves no gap in the button's label.
  const again = status === 'not_started' ? '' : ` ${t('settings.deviceSetup.again')}`;
  // The button stands out while something is left to do: completed with the extension connected
  // gives the secondary one, skipped or lost the primary.
  const kind = (status !== 'completed' || lost ? 'btn--primary' : 'btn--secondary') as Markup;
  return html`<div class="field setcard"><p class="label">${esc(t('settings.deviceSetup.title'))} <span class="opt">${esc(device)}</span></p><p>${esc(line)}</p>
    <button type="button" class="btn ${kind} btn--full" ${press('leaveSettingsFor', 'openSetup')}>${esc(t('settings.deviceSetup.runSetup', { device, again }))}</button></div>`;
}
