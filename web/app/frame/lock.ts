// The one gate before every change: while another device of the account is in charge, it offers to take over.

import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { canRun, deviceKind, deviceLabel, deviceNamed, iosDevice, SOME_DEVICE } from '../core/device-kind.ts';
import { lockedBy } from '../core/lease.ts';
import { mountSheet } from './sheets.ts';

/** True when this device may change the account; else it says why not. */
export function guard(): boolean {
  if (!lockedBy()) return true;
  showLocked();
  return false;
}

function showLocked(): void {
  mountSheet(
    'lock',
    () => html`<section class="sheet" id="locksheet" aria-labelledby="lockt"><span class="grab"></span>${icon('lock-simple', { size: 28 })}
    <h2 id="lockt">${esc(t('v2.lock.title', { device: deviceNamed(lockedBy() ?? SOME_DEVICE) }))}</h2><p>${esc(t('help.twoDevicesNote'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('takeOver')}>${esc(t('buttons.workHereInstead'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'lock')}>${esc(t('buttons.justBrowsing'))}</button></div></section>`,
  );
}

/** The same before a session, which not every kind of device may run. */
export function guardRun(): boolean {
  if (!guard()) return false;
  if (canRun()) return true;
  showNoRun();
  return false;
}

function showNoRun(): void {
  const android = deviceKind() === 'android';
  mountSheet(
    'norun',
    () => html`<section class="sheet" id="norunsheet" aria-labelledby="norunt"><span class="grab"></span>
    <h2 id="norunt">${esc(t(android ? 'v2.norun.androidT' : 'v2.norun.desktopT'))}</h2><p>${esc(t(android ? 'v2.norun.androidB' : 'v2.norun.desktopB'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'norun')}>${esc(t('buttons.gotIt'))}</button></div></section>`,
  );
}

/** The strip at the top of the screens. An iPhone that holds the account twice has one of its own. */
export function modeBanner(): Markup {
  const other = lockedBy();
  const alike = other === deviceLabel();
  if (!other || (alike && iosDevice())) return NONE;
  const line = t(alike ? 'v2.live.twin' : 'v2.lock.strip', { device: deviceNamed(other) });
  return html`<div class="notice mode-lock"><p>${esc(line)}</p><div class="acts"><button type="button" class="btn btn--tertiary" ${press('takeOver')}>${esc(t('buttons.workHereInstead'))}</button></div></div>`;
}
