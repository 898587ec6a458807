// One notice shown by the device or the browser, and the gates that it passes: the person's switch and the quiet hours.

import type { NoticePermission } from '../../lib/plugins.d.ts';
import { isRecord, own } from '../base/records.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, isMinor, setDev } from '../core/device.ts';
import { deviceKind, installedApp } from '../core/device-kind.ts';
import { ask, inTime, plug } from '../core/host.ts';
import { noteId } from '../core/ids.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { go } from '../frame/render.ts';
import { PROGRESS_SEGS } from '../frame/tab.ts';
import { toast } from '../frame/toast.ts';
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

let nativePerm: NoticePermission | null = null;
/** The plugin can't say whether it may speak: the browser's own answer counts. */
let mute = false;

/** Null where no plugin answers for notices. */
export function nativeNotifyState(): 'on' | 'blocked' | 'unasked' | null {
  if (mute || !plug('LocalNotifications')) return null;
  return nativePerm === 'granted' ? 'on' : nativePerm === 'denied' ? 'blocked' : 'unasked';
}

/** False until the device has said whether it may speak. */
export const notifKnown = (): boolean => mute || !!nativePerm || !plug('LocalNotifications');

export async function refreshNativeNotify(): Promise<void> {
  if (!plug('LocalNotifications')) return;
  const answer = await inTime(ask('LocalNotifications', 'checkPermissions'));
  nativePerm = answer?.display ?? nativePerm;
  mute = !nativePerm;
}

/** Raises the device's own question. */
export async function askNativeNotify(): Promise<NoticePermission | null> {
  const answer = await ask('LocalNotifications', 'requestPermissions');
  nativePerm = answer?.display ?? nativePerm;
  return nativePerm;
}

type NotifState = 'unsupported' | 'needs-install' | 'blocked' | 'unasked' | 'quiet' | 'on';

/** What the device or the browser allows and the person wants. "quiet": it may, and they want none. */
export function notifState(): NotifState {
  const native = nativeNotifyState();
  if (native) return native !== 'on' ? native : S.notifOn ? 'on' : 'quiet';
  if (needsInstallFirst()) return 'needs-install';
  if (typeof Notification !== 'function') return 'unsupported';
  if (Notification.permission === 'denied') return 'blocked';
  if (Notification.permission !== 'granted') return 'unasked';
  return S.notifOn ? 'on' : 'quiet';
}

export const canNotify = (): boolean => !demoOn() && notifState() === 'on';

/** Somebody has just asked to be reminded of something. A bell that can't ring is a promise nobody keeps. */
export function wantNotices(): void {
  if (notifState() !== 'on') toast(t('v2.notify.stillOff'), 5000);
}

/** The server's clock and this device's differ a little. */
const SKEW_MS = 20_000;
const DAY_MS = 24 * 3_600_000;

/** A page or the worker of this browser has shown what has that tag: the others keep still. */
export function noteTold(tag: string): void {
  const now = Date.now();
  const lately = Object.entries(dev().noticesTold ?? {}).filter(([, at]) => now - at < DAY_MS);
  setDev({ noticesTold: { ...Object.fromEntries(lately), [tag]: now } });
}

/** Whether it was told of since it fell due. The same tag may stand for a later moment, too. */
export function wasTold(tag: string, due: Instant): boolean {
  const at = own(dev().noticesTold, tag) ?? 0;
  // A clock that was set back must not silence the page.
  return at >= due - SKEW_MS && at <= Date.now();
}

const away = (): boolean => document.hidden || !document.hasFocus();
export const inView = (): boolean => !away();

/** A device is asked to show something now by laying it for the next moment. */
const NOW_MS = 250;

interface HowShown {
  /** It stands until it is answered. */
  stays?: boolean;
  silent?: boolean;
}

/** A notice as one line, where nothing else can show it: many are a title alone, and some of these a question. */
export const inOneLine = (title: string, body: string): string =>
  body ? `${title}${/[.!?…]$/.test(title) ? '' : '.'} ${body}` : title;

/**
 * Shows a notice now, whatever the switch says: callers have asked. One with the same tag takes the place of an earlier
 * one. True: it was handed over, not that it was seen.
 */
export function note(
  title: string,
  body: string,
  tag: string,
  data?: { tab: string },
  how: HowShown = {},
): boolean {
  if (!plug('LocalNotifications')) return noteHere(title, body, tag, data, how);
  const now = { id: noteId(tag), title, body, schedule: { at: new Date(Date.now() + NOW_MS) } };
  void inTime(ask('LocalNotifications', 'schedule', { notifications: [now] })).then((answer) => {
    if (answer === null && !noteHere(title, body, tag, data, how)) toast(inOneLine(title, body));
  });
  return true;
}

/** The browser's own way. */
function noteHere(
  title: string,
  body: string,
  tag: string,
  data: { tab: string } | undefined,
  { stays = false, silent = false }: HowShown,
): boolean {
  const how = {
    body,
    tag,
    icon: '/icon.png',
    badge: '/icon.png',
    silent,
    requireInteraction: stays,
    // The worker leaves it as it stands when the same comes by push.
    data: { ...data, at: Date.now() },
    // As the alarm itself does, also where the page isn't seen.
    ...(stays && { vibrate: [300, 150, 300] }),
  };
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

/** The worker brings the page forward when its notice is pressed, and says where to; and it tells of each push it shows. */
export function followNotices(): void {
  navigator.serviceWorker?.addEventListener('message', ({ data }: MessageEvent<unknown>) => {
    if (!isRecord(data)) return;
    if (typeof data['tab'] === 'string') go(data['tab']);
    if (typeof data['told'] === 'string') noteTold(data['told']);
  });
  // No page was open: the one that opens for it is told by its address.
  const asked = location.hash.slice(1);
  if (!PROGRESS_SEGS.includes(asked)) return;
  history.replaceState(history.state, '', location.pathname + location.search);
  go(asked);
}
