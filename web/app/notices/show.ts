// One notice shown by the browser, and the gates that it passes: the person's switch and the quiet hours.

import { demoOn } from '../core/demo.ts';
import { isMinor } from '../core/device.ts';
import { deviceKind, installedApp } from '../core/device-kind.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { go } from '../frame/render.ts';
import { swReg } from '../frame/worker.ts';

const QUIET_FROM = 22;
const QUIET_TO = 7;

/** At night nothing speaks to somebody under age but what they wait for. */
export function quietAt(at: Instant): boolean {
  const hour = new Date(at).getHours();
  return isMinor() && (hour >= QUIET_FROM || hour < QUIET_TO);
}

/** On a phone of Apple's only what is on the home screen may show notices. */
export const needsInstallFirst = (): boolean => {
  const kind = deviceKind();
  return (kind === 'iphone' || kind === 'ipad') && !installedApp();
};

export type NotifState = 'unsupported' | 'needs-install' | 'blocked' | 'unasked' | 'quiet' | 'on';

/** What the browser allows and the person wants. "quiet": it may, and they want none. */
export function notifState(): NotifState {
  if (needsInstallFirst()) return 'needs-install';
  if (typeof Notification !== 'function') return 'unsupported';
  if (Notification.permission === 'denied') return 'blocked';
  if (Notification.permission !== 'granted') return 'unasked';
  return S.notifOn ? 'on' : 'quiet';
}

export const canNotify = (): boolean => !demoOn() && notifState() === 'on';

const away = (): boolean => document.hidden || !document.hasFocus();
export const inView = (): boolean => !away();

export interface HowShown {
  /** It stands until it is answered. */
  stays?: boolean;
  silent?: boolean;
}

/**
 * Shows a notice now, whatever the switch says: callers have asked. One with the same tag takes the place of an earlier
 * one. True: it was handed over, not that it was seen.
 */
export function note(
  title: string,
  body: string,
  tag: string,
  data?: { tab: string },
  { stays = false, silent = false }: HowShown = {},
): boolean {
  const how = { body, tag, icon: '/icon.png', badge: '/icon.png', silent, requireInteraction: stays, data };
  const shown = quietly(() => {
    // A phone takes notices from the worker only. A worker that is still being set up takes none.
    if (swReg?.active) {
      void swReg.showNotification(title, how).catch(() => undefined);
      return true;
    }
    const notice = new Notification(title, how);
    notice.onclick = () => {
      notice.close();
      window.focus();
      if (data) go(data.tab);
    };
    return true;
  });
  return shown ?? false;
}

/** For whatever has something to say now. `awaited`: somebody waits for it, so it comes at night, too. */
export function localNote(title: string, body: string, tag: string, how?: { awaited: boolean }): void {
  if (canNotify() && (how?.awaited || !quietAt(Date.now()))) note(title, body, tag, { tab: 'now' });
}

/** The worker brings the page forward when its notice is pressed, and says where to. */
export function followNotices(): void {
  navigator.serviceWorker?.addEventListener('message', ({ data }: MessageEvent<{ tab?: unknown } | null>) => {
    if (typeof data?.tab === 'string') go(data.tab);
  });
}

/** Takes away what was shown and still stands. */
export function clearShown(): void {
  void swReg?.getNotifications().then(
    (shown) => {
      for (const notice of shown) notice.close();
    },
    () => undefined,
  );
}
