// This device's position, as its owner lets Tolvek have it: once, or for as long as the application is open. What
// follows from it (the region, the nearest places, when to leave) is asked for from here.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import { isPoint, kmBetween, locHere } from '../core/where.ts';
import { quietly } from '../frame/quietly.ts';
import { requestRender } from '../frame/render.ts';
import { repaintAfterAsk } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { leaveCandidates } from './leave.ts';
import { ensureNear } from './near.ts';
import { nameRegion } from './region.ts';

type LocMode = 'once' | 'live';

/** Shorter moves count as staying put. */
const MOVED_KM = 0.25;
/** Beyond this somebody may be in another region. */
const REGION_KM = 20;
const FIX_MS = 12_000;
const SAY_MS = 6000;
const LEAVE_FRESH_MS = 20 * 60_000;
const LEAVE_SOON_MS = 6 * 3_600_000;

/** What is being asked for. */
let locAsking: LocMode | null = null;
let watchId: number | null = null;
/** Rises with every "Off": whatever was under way then is dropped when it arrives. */
let offs = 0;

export const askingFor = (): LocMode | null => locAsking;

export function locMode(): LocMode | 'off' {
  const mode = dev().loc?.mode;
  return mode === 'live' || mode === 'once' ? mode : 'off';
}

const problemLines = () => document.querySelectorAll<HTMLElement>('[data-place-problem]');

/** On every surface that asks for a place; where there is none, for a moment over the screen. */
function placeProblem(message: string): void {
  const lines = problemLines();
  for (const line of lines) {
    line.textContent = message;
    line.hidden = !message;
  }
  if (!lines.length && message) toast(message, SAY_MS);
}

/** `maximumAge`: how old a position may be that the device knows already. */
const getPos = (maximumAge = 0): Promise<GeolocationCoordinates> =>
  new Promise((done, failed) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => done(coords), failed, {
      enableHighAccuracy: false,
      timeout: FIX_MS,
      maximumAge,
    }),
  );

export async function permission(): Promise<PermissionState> {
  try {
    return (await navigator.permissions.query({ name: 'geolocation' })).state;
  } catch {
    return 'prompt';
  }
}

const WHY: Record<number, 'denied' | 'unavailable' | 'timeout'> = {
  1: 'denied',
  2: 'unavailable',
  3: 'timeout',
};

/** The demonstration stands in a browser that may be signed in, whose position this would be. */
function onlyShown(): boolean {
  if (demoOn()) toast(t('v2.demo.notHere'));
  return demoOn();
}

/** Asks for the position and says so when it can't be had. A button from elsewhere tells that it is under way. */
export async function useLocation(mode: LocMode, button?: HTMLElement): Promise<void> {
  if (locAsking) return;
  if (onlyShown()) return;
  if (!navigator.geolocation) {
    placeProblem(t('errors.place.unsupported'));
    return;
  }
  const off = offs;
  const label = button?.textContent;
  placeProblem('');
  locAsking = mode;
  if (button) button.textContent = t('common.locating');
  repaintAfterAsk();
  let problem = '';
  try {
    if ((await permission()) === 'denied') problem = t('errors.place.blocked');
    else {
      const coords = await getPos();
      if (off === offs) setLoc(coords, mode);
    }
  } catch (fault) {
    const why = WHY[Number((fault as GeolocationPositionError | null)?.code)] ?? 'noAnswer';
    if (off === offs) problem = t(`errors.place.${why}`);
  }
  // After "Off" somebody may have asked anew.
  if (off === offs) locAsking = null;
  if (button?.isConnected && label) button.textContent = label;
  repaintAfterAsk();
  if (problem) placeProblem(problem);
}

/** "Use my location", where a place is asked for. */
export const askPrecisePlace = (button: HTMLElement): Promise<void> =>
  useLocation(locMode() === 'live' ? 'live' : 'once', button);

function follow(mode: LocMode | 'off'): void {
  if (mode === 'live') startLive();
  else stopLive();
}

/** What depends on where somebody is. */
function arrivedAt(region: boolean, force: boolean): void {
  const here = locHere();
  const off = offs;
  if (region && here)
    void nameRegion(here, () => off === offs && locMode() !== 'off').then(repaintAfterAsk, () => undefined);
  void ensureNear(force);
  quietly(() => board.remindAll?.());
}

function setLoc({ latitude: lat, longitude: lon }: GeolocationCoordinates, mode: LocMode): void {
  if (!isPoint({ lat, lon })) return;
  setDev({ loc: { lat, lon, at: Date.now(), mode } });
  follow(mode);
  arrivedAt(true, true);
}

function locOff(): void {
  offs++;
  locAsking = null;
  stopLive();
  placeProblem('');
  setDev({ loc: null, near: null, locCc: '' });
  quietly(() => board.remindAll?.());
  repaintAfterAsk();
  requestRender();
}

export function setLocMode(mode: LocMode | 'off'): void {
  if (onlyShown()) return;
  const { loc } = dev();
  if (mode === 'off') {
    locOff();
    return;
  }
  // Pressed again, "once" means here and now.
  if (!locHere() || !loc || (mode === 'once' && loc.mode === 'once')) {
    void useLocation(mode);
    return;
  }
  setDev({ loc: { ...loc, mode } });
  follow(mode);
  repaintAfterAsk();
}

/** Another tab may have switched it off. */
export function moved({ latitude: lat, longitude: lon }: GeolocationCoordinates): void {
  if (locMode() !== 'live') {
    stopLive();
    return;
  }
  if (!isPoint({ lat, lon })) return;
  const here = locHere();
  const km = here ? kmBetween(here, { lat, lon }) : 99;
  if (km < MOVED_KM) return;
  setDev({ loc: { lat, lon, at: Date.now(), mode: 'live' } });
  arrivedAt(km > REGION_KM, false);
}

function startLive(): void {
  if (watchId !== null || !navigator.geolocation) return;
  watchId = navigator.geolocation.watchPosition(
    ({ coords }) => moved(coords),
    () => undefined,
    {
      enableHighAccuracy: false,
      maximumAge: 60_000,
      timeout: 30_000,
    },
  );
}

function stopLive(): void {
  if (watchId !== null) navigator.geolocation.clearWatch(watchId);
  watchId = null;
}

let leaveAsking = false;

/** Who has to leave soon may be elsewhere by now. Never raises the browser's question. */
async function leaveRefresh(): Promise<void> {
  const { loc } = dev();
  const now = Date.now();
  if (leaveAsking || !loc || locMode() === 'off' || !navigator.geolocation) return;
  if (now - (loc.at || 0) < LEAVE_FRESH_MS || !leaveCandidates().some(({ at }) => at - now <= LEAVE_SOON_MS))
    return;
  const off = offs;
  leaveAsking = true;
  try {
    if ((await permission()) !== 'granted') return;
    const { latitude: lat, longitude: lon } = await getPos(5 * 60_000);
    const mode = locMode();
    if (off !== offs || mode === 'off' || !isPoint({ lat, lon })) return;
    setDev({ loc: { lat, lon, at: Date.now(), mode } });
    board.remindAll?.();
  } catch {
    // The last position still serves.
  } finally {
    leaveAsking = false;
  }
}

/** When the application starts, and whenever its page is put away or shown again. */
export function whereaboutsVisible(hidden: boolean): void {
  if (hidden || demoOn()) {
    stopLive();
    return;
  }
  if (locMode() === 'live') startLive();
  void ensureNear();
  void leaveRefresh();
}

export const startWhereabouts = (): void => whereaboutsVisible(document.hidden);
