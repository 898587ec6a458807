// This browser's way to hear from the server with no page open. It asks the person nothing: notices are allowed by then.
import { todayStr } from '../base/days.ts';
import { type TextKey, t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev, token } from '../core/device.ts';
import { desktopApp, plug } from '../core/host.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { nextWorkDay, windowFor, workDay } from '../day/day-window.ts';
import { toast } from '../frame/toast.ts';
import { registerSW, swReg } from '../frame/worker.ts';
import { needsInstallFirst, notifState } from './show.ts';

/** A browser that can't reach its maker's push service may wait for it for ever. */
const PATIENCE_MS = 15_000;

const pushSupported = (): boolean =>
  'serviceWorker' in navigator && 'PushManager' in globalThis && 'Notification' in globalThis;

/** Whether this device hears of things through its browser: a phone app and the desktop program speak themselves. */
export const byBrowser = (): boolean =>
  !demoOn() &&
  !!token() &&
  !desktopApp() &&
  !plug('LocalNotifications') &&
  pushSupported() &&
  !needsInstallFirst();

const b64url = (bytes: ArrayBuffer): string =>
  btoa(String.fromCharCode(...new Uint8Array(bytes)))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replace(/=+$/, '');

function inTime<T>(work: Promise<T>): Promise<T> {
  const late = new Promise<never>((_, failed) => setTimeout(() => failed(new Error('late')), PATIENCE_MS));
  return Promise.race([work, late]);
}

/** Why it didn't come about, in words for who pressed a button. */
class Unsubscribed extends Error {
  constructor(readonly why: TextKey) {
    super(why);
  }
}

async function subscribe(force: boolean): Promise<string> {
  const worker = swReg ?? (await registerSW());
  if (!worker?.pushManager) throw new Unsubscribed('errors.browserCannotDoPush');
  const { pushManager } = worker;
  let held = await inTime(pushManager.getSubscription());
  const { pushOn, pushEp, pushToldOn } = dev();
  if (held && !force && pushOn && pushEp === held.endpoint && pushToldOn === todayStr()) return held.endpoint;
  const { key, enabled } = await api<{ key?: string; enabled?: boolean }>('/api/push/key');
  if (!key || !enabled) throw new Unsubscribed('v2.notify.pushOff');
  const made = held?.options.applicationServerKey;
  // One that was made for an earlier key reaches nobody.
  if (made && b64url(made) !== key.replace(/=+$/, '')) {
    await held?.unsubscribe().catch(() => false);
    held = null;
  }
  held ??= await inTime(pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: key }));
  const who = token();
  await api('/api/push/subscribe', { method: 'POST', body: { subscription: held.toJSON() } });
  if (who !== token()) throw new Unsubscribed('v2.notify.onlyOpen');
  setDev({ pushOn: true, pushEp: held.endpoint, pushToldOn: todayStr() });
  tellNudges();
  return held.endpoint;
}

let running: Promise<string> | null = null;

/** One at a time: two would give this browser two addresses. */
function subscribed(force: boolean): Promise<string> {
  running ??= subscribe(force).finally(() => {
    running = null;
  });
  return running;
}

/**
 * Keeps the subscription alive: browsers drop or replace one now and then. Gives this browser's address, or null when
 * it has none.
 */
export async function ensurePush(force = false): Promise<string | null> {
  if (!byBrowser() || Notification.permission !== 'granted') return null;
  return subscribed(force).catch(() => null);
}

/** After a yes. Who pressed a button hears when nothing will arrive with Tolvek closed. */
export async function enablePush(): Promise<void> {
  if (!byBrowser() || Notification.permission !== 'granted') return;
  try {
    await subscribed(true);
  } catch (fault) {
    toast(t(fault instanceof Unsubscribed ? fault.why : 'v2.notify.onlyOpen'), 6000);
  }
}

/* What the server says of a day by itself */

const tell = (path: string, body: object): void => {
  if (token() && !demoOn()) void api(path, { method: 'POST', body }).catch(() => undefined);
};

/** When the day's notice is due next, on this clock. */
function nextNudgeAt(): number | null {
  if (!S.nudge.on || !S.notifOn) return null;
  const at = new Date();
  at.setHours(S.nudge.hour, 0, 0, 0);
  if (at.getTime() <= Date.now()) at.setDate(at.getDate() + 1);
  return at.getTime();
}

export const scheduleNudge = (): void => tell('/api/nudge/schedule', { at: nextNudgeAt() });

export const IDLE_EVERY = [0, 120, 60, 30, 15] as const;
export const idleEvery = (): number => IDLE_EVERY.find((minutes) => minutes === S.idleEvery) ?? 60;

/** Within the hours that the person gave the planner. A day off has none, so the next one with some tells. */
function workHours(): { from: number; to: number } {
  const day = workDay(todayStr()) ? todayStr() : nextWorkDay(todayStr());
  const { start, end } = windowFor(day);
  if (end <= start) return { from: 9, to: 21 };
  return { from: Math.min(23, Math.floor(start / 60)), to: Math.min(24, Math.max(1, Math.ceil(end / 60))) };
}

export const scheduleIdle = (): void =>
  tell('/api/nudge/idle', { on: S.idleNudge !== false, hours: workHours(), every: idleEvery() });

/** With each day's subscription, too: the settings may have changed on a device that has no push. */
function tellNudges(): void {
  scheduleNudge();
  scheduleIdle();
}

/** Whether the server speaks for this browser once its pages are closed. */
export const pushPlanOn = (): boolean => byBrowser() && dev().pushOn === true && notifState() === 'on';

/** Sent by the server a moment later, so that Tolvek can be closed first. */
export async function testClosedNote(button?: HTMLElement): Promise<void> {
  const endpoint = await ensurePush(true);
  if (!endpoint) {
    toast(t(needsInstallFirst() ? 'errors.addToHomeThenEnable' : 'v2.notify.closedNoPush'), 6000);
    return;
  }
  if (button instanceof HTMLButtonElement) button.disabled = true;
  try {
    await api('/api/push/test', { method: 'POST', body: { endpoint, delaySec: 10 } });
    toast(t('v2.notify.closedSoon'), 6000);
  } catch {
    toast(t('v2.notify.closedFailed'), 6000);
  }
  if (button instanceof HTMLButtonElement) button.disabled = false;
}
