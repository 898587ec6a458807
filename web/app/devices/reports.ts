// What the server hears of this device: what Tolvek is opened with, once a day, and the age band that a phone's store
// gives, which is kept nowhere here.
import { dev, setDev } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { desktopApp, linuxDesktop, macDesktop, nativeApp } from '../core/host.ts';
import { api } from '../core/sync/api.ts';

function platformKinds(): string[] {
  const kind = deviceKind();
  if (kind === 'android') return [nativeApp() ? 'android_app' : 'android_web'];
  if (kind !== 'desktop') return [nativeApp() ? 'ios_app' : kind];
  const shell = macDesktop() ? 'mac_app' : linuxDesktop() ? 'linux_app' : 'windows_app';
  return [desktopApp() ? shell : 'desktop_web', ...(dev().extLinked ? ['extension'] : [])];
}

export async function reportPlatform(): Promise<void> {
  const kinds = platformKinds();
  const sent = `${new Date().toISOString().slice(0, 10)}|${kinds.join()}`;
  if (dev().platformSent === sent) return;
  try {
    await api('/api/platforms/seen', { method: 'POST', body: { kinds } });
    setDev({ platformSent: sent });
  } catch {
    // The next opening tells it.
  }
}

let asked = false;

export async function sendAgeSignal(): Promise<void> {
  if (asked) return;
  asked = true;
  try {
    const signal = await globalThis.TolvekNative?.ageSignal?.();
    if (!signal?.source || !signal.band) return;
    const { source, band, parentConsent } = signal;
    const body = { source: String(source), band: String(band), parentConsent: parentConsent === true };
    await api('/api/age/signal', { method: 'POST', body });
  } catch {
    // It is asked for again with the next opening.
  }
}
