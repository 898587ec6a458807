// What a usage event says of the visit it belongs to. None of it is stored, and none of it says who somebody is.
import { deviceKind, installedApp } from '../core/device-kind.ts';
import { uid } from '../core/ids.ts';
import { TRACK_OFF_KEY } from '../core/keys.ts';
import { quietly } from '../frame/quietly.ts';

/** This device's switch. A store that cannot be read counts as a no. */
export function trackingOn(): boolean {
  try {
    return localStorage.getItem(TRACK_OFF_KEY) !== '1';
  } catch {
    return false;
  }
}

let trackSession = '';
/** Of one opening of the page, not of a person. */
const sessionTag = (): string => (trackSession ||= uid());

export const trackPlatform = (): 'android' | 'web' =>
  quietly(() => installedApp() && deviceKind() === 'android') ? 'android' : 'web';

/** The build that this page was served with. */
const trackVersion = (): string | null =>
  document.querySelector<HTMLMetaElement>('meta[name="tolvek-build"]')?.content || null;

const trackLocale = (): string | null => quietly(() => globalThis.I18N?.getLanguage()) || null;

export const trackContext = () => ({
  session: sessionTag(),
  tz: quietly(() => globalThis.TOLVEK_CLOCK?.zone) || null,
  locale: trackLocale(),
  platform: trackPlatform(),
  version: quietly(trackVersion) ?? null,
});
