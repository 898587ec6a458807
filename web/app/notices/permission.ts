// The browser's permission, asked for only by a button that has said what for, and the person's own switch.
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { deviceKind, installedApp } from '../core/device-kind.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { refreshSettings, repaintAfterAsk } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { remindAll } from './lay.ts';
import { layPingsAgain } from './pings.ts';
import { askNativeNotify, nativeNotifyState, needsInstallFirst, note, notifState } from './show.ts';
import { enablePush, scheduleNudge } from './subscribe.ts';

async function asked(): Promise<NotificationPermission> {
  if (nativeNotifyState()) {
    const answer = await askNativeNotify();
    return answer === 'granted' || answer === 'denied' ? answer : 'default';
  }
  if (Notification.permission === 'granted') return 'granted';
  try {
    return await Notification.requestPermission();
  } catch {
    return Notification.permission;
  }
}

const ANSWER = {
  granted: 'success.notificationsOn',
  denied: 'notifications.blocked',
  default: 'success.nothingChanged',
} as const satisfies Record<NotificationPermission, string>;

/** Raises the browser's question. Nothing else does. */
export async function askNotifications(button?: HTMLElement): Promise<void> {
  if (demoOn() || needsInstallFirst() || notifState() === 'unsupported') {
    toast(
      t(
        demoOn()
          ? 'v2.demo.notHere'
          : needsInstallFirst()
            ? 'errors.addToHomeFirst'
            : 'errors.browserCannotNotify',
      ),
    );
    return;
  }
  const before = notifState();
  const pressed = button instanceof HTMLButtonElement ? button : null;
  const label = pressed?.textContent ?? '';
  const say = (text: string, disabled: boolean) =>
    pressed && Object.assign(pressed, { textContent: text, disabled });
  const focused = pressed === document.activeElement;
  say(t('common.asking'), true);
  const answer = await asked();
  // The same answer as before paints nothing anew.
  say(label, false);
  // A button that rests loses the focus.
  if (focused && document.activeElement === document.body) pressed?.focus({ preventScroll: true });
  if (answer === 'granted') {
    S.notifOn = true;
    save();
    armFromSettings();
  }
  const remembered = answer === 'denied' && before === 'blocked';
  toast(t(remembered ? 'errors.browserRefusedWithoutAsking' : ANSWER[answer]));
  repaintAfterAsk();
  // What comes with Tolvek closed may take a while to set up, and nobody waits for it.
  if (answer === 'granted') void enablePush().then(refreshSettings);
}

/** What holds by now is laid. */
export function armFromSettings(): void {
  scheduleNudge();
  remindAll();
  layPingsAgain();
}

/** Off, nothing speaks on any device of the person. The browser's permission stays, so it can be turned on again. */
export function setNotifOn(on: boolean): void {
  S.notifOn = on === true;
  save();
  armFromSettings();
  refreshSettings();
}

export function testLocalNote(): void {
  const allowed = notifState() === 'on' || notifState() === 'quiet';
  const name = globalThis.TOLVEK_BRAND?.get().name ?? '';
  const sent = allowed && note(name, t('v2.notify.testBody'), 'tolvek-test');
  toast(t(sent ? 'success.testSent' : allowed ? 'errors.couldNotSendNotification' : 'errors.notAllowedYet'));
}

/** Where a refusal is taken back, on this platform. */
export function notifPathHere(): string {
  const kind = deviceKind();
  if (kind === 'iphone' || kind === 'ipad') return t('v2.notify.ios');
  if (kind === 'android') return t(installedApp() ? 'v2.notify.androidApp' : 'v2.notify.androidWeb');
  return t(navigator.userAgent.includes('Mac') ? 'v2.notify.mac' : 'v2.notify.other');
}
