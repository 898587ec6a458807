// What the screens say at their top about the person's other devices.

import { minutesWord } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { nameList, t, tHtml } from '../base/words.ts';
import { deviceLabel, deviceNamed, installedApp, iosDevice } from '../core/device-kind.ts';
import { lockedBy } from '../core/lease.ts';
import { live, othersOn } from '../core/live-session.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { asRunning, liveTitle } from './shared.ts';

/** A session that runs on another device, and the way to take part in it here. */
export function liveBanner(): Markup {
  const others = othersOn();
  if (!live || sess || !others.length) return NONE;
  const { plannedSec, openEnded, paused } = live;
  const [name, devices] = [liveTitle(), nameList(others.map(deviceNamed))];
  const left = Math.max(0, Math.round((plannedSec - elapsedSec(Date.now(), asRunning(live))) / 60));
  const line =
    openEnded || paused || !left
      ? tHtml(paused ? 'v2.live.paused' : 'v2.live.on', { name, devices })
      : tHtml('v2.live.running', { name, devices, left: minutesWord(left) });
  return html`<section class="notice" id="livestrip"><p>${line}</p><div class="acts"><button type="button" class="btn btn--tertiary" ${press('joinLive')}>${esc(t('buttons.lockThisDeviceToo'))}</button></div></section>`;
}

/**
 * An iPhone or iPad holds the account twice: the app on the home screen and the browser keep their storage apart, and
 * would quietly drift apart too.
 */
export function twinBanner(): Markup {
  const label = lockedBy();
  if (!label || label !== deviceLabel() || !iosDevice()) return NONE;
  const line = t(installedApp() ? 'v2.live.twinBrowser' : 'v2.live.twinApp', { device: deviceNamed(label) });
  return html`<div class="notice notice--line mode-lock"><p>${esc(line)}</p></div>`;
}
