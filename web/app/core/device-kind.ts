// What this device is, and how it names itself to the account's other devices.
import { t } from '../base/words.ts';
import { dev, setDev } from './device.ts';
import { desktopApp, nativeApp } from './host.ts';

export type DeviceKind = 'iphone' | 'ipad' | 'android' | 'desktop';

/** An iPad may say that it is a Mac: then only its fingers and its size tell. */
export function deviceKind(): DeviceKind {
  const agent = navigator.userAgent ?? '';
  const touchMac = navigator.platform === 'MacIntel' && navigator.maxTouchPoints > 1;
  const shorter = touchMac ? Math.min(screen.width, screen.height) : 0;
  if (agent.includes('iPad') || shorter >= 700) return 'ipad';
  if (/iPhone|iPod/.test(agent) || touchMac) return 'iphone';
  return /android/i.test(agent) ? 'android' : 'desktop';
}

export const iosDevice = (): boolean => ['iphone', 'ipad'].includes(deviceKind());

/** The application runs by itself, without the browser's own bars: as an app, or from the home screen. */
export const installedApp = (): boolean =>
  nativeApp() ||
  (navigator as { standalone?: boolean }).standalone === true ||
  matchMedia('(display-mode: standalone)').matches;

/** Never translated: it is sent, and comes back as the name of the device in charge. */
const LABELS: Record<DeviceKind, string> = {
  iphone: 'iPhone',
  ipad: 'iPad',
  android: 'Android phone',
  desktop: 'computer',
};

export const deviceLabel = (): string => LABELS[deviceKind()];

/** Of one that the server doesn't name. */
export const SOME_DEVICE = 'other device';

/** A label inside a sentence, in the language of who reads it. */
export function deviceNamed(label: string): string {
  if (label === SOME_DEVICE) return t('v2.lock.other');
  const kind = (Object.keys(LABELS) as DeviceKind[]).find((each) => LABELS[each] === label);
  return kind ? t(`v2.device.${kind}`) : label;
}

let own = '';

/** Made once, and kept until this browser's storage is cleared. What the store says is what all tabs go by. */
export function deviceId(): string {
  const known: unknown = dev().deviceId;
  if (known && typeof known === 'string') {
    own = known;
    return known;
  }
  // Another new tab may have written the record without having read of it.
  own ||= `${deviceKind()}-${Math.random().toString(36).slice(2, 10)}`;
  setDev({ deviceId: own });
  return own;
}

/** So long after a write other tabs have it. */
const HEARD_MS = 100;
const heard = () => new Promise<void>((done) => setTimeout(done, HEARD_MS));

/** Tabs that open a new browser together are one device: the first names it, and the server hears of none before. */
export const nameDevice = (): Promise<void> =>
  new Promise((named) => {
    const name = () => {
      deviceId();
      named();
      return heard();
    };
    if (dev().deviceId) named();
    else if (navigator.locks) navigator.locks.request('tolvek.device', name).catch(() => named());
    else {
      // A page without a secure line has no locks: there the last write holds.
      deviceId();
      void heard().then(named);
    }
  });

/** What the reader calls it. */
export const deviceName = (): string => t(`v2.device.${deviceKind()}`);

/** Where a focus session may run. */
const RUNS: Record<DeviceKind, boolean> = { iphone: true, ipad: true, android: true, desktop: true };
export const canRun = (): boolean => RUNS[deviceKind()];

/** Everything but a computer that is linked with its extension has something to set up. */
export const needsSetup = (): boolean => deviceKind() !== 'desktop' || !dev().extLinked;

/** Whether focus mode and blocking can be driven from here. */
export const canAutomate = (): boolean => deviceKind() !== 'desktop' || !!dev().extLinked || desktopApp();

export const focusVia = (): 'native' | 'shortcuts' =>
  deviceKind() === 'android' || desktopApp() ? 'native' : 'shortcuts';
