// Notes how the application is used, for whoever allows it: names from one list, with counts and flags beside them. The
// switch is asked before anything is kept, so a no really ends it.
import type { NotedEvent, ProductEvent, UsageEvent } from '../../lib/usage-events.ts';
import { isUsageEvent } from '../../lib/usage-events.ts';
import { demoOn } from '../core/demo.ts';
import { isMinor, token } from '../core/device.ts';
import { TRACK_OFF_KEY } from '../core/keys.ts';
import { API } from '../core/sync/api.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { gaFromTrack, gaSync } from './analytics.ts';
import { trackContext, trackingOn } from './visit.ts';

const KEPT = 40;
const BATCH = 20;
const WAIT_MS = 8000;

interface Noted {
  name: NotedEvent;
  props: Record<string, unknown>;
  /** The hour and weekday it happened in: a batch may wait until the tab closes. */
  h: number;
  d: number;
}

let trackQueue: Noted[] = [];
let trackTimer: ReturnType<typeof setTimeout> | undefined;

/** Nothing of the demonstration, which runs in signed-in browsers too, nor of whoever is protected. */
const noting = (): boolean => !!token() && trackingOn() && !demoOn() && !isMinor();

function note(name: NotedEvent, props: Record<string, unknown> = {}): void {
  if (!noting() || !isUsageEvent(name)) return;
  quietly(() => gaFromTrack(name, props));
  const now = new Date();
  trackQueue = [...trackQueue, { name, props, h: now.getHours(), d: now.getDay() }].slice(-KEPT);
  trackTimer ??= setTimeout(() => flushTrack(), WAIT_MS);
}

// One queue; a server tells the two families apart by their names.
export const track = (name: UsageEvent, props?: Record<string, unknown>): void => note(name, props);
export const trackProduct = (name: ProductEvent, props?: Record<string, unknown>): void => note(name, props);

/** Lost when it fails: nobody's battery is spent on this twice. */
export function flushTrack(leaving = false): void {
  clearTimeout(trackTimer);
  trackTimer = undefined;
  if (!trackQueue.length || !noting()) return;
  const events = trackQueue.splice(0, BATCH);
  fetch(`${API()}/api/events`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token()}` },
    body: JSON.stringify({ events, ctx: trackContext() }),
    // Else the browser drops it together with the page.
    keepalive: leaving,
  }).catch(() => undefined);
}

export function setTracking(on: boolean): void {
  quietly(() => (on ? localStorage.removeItem(TRACK_OFF_KEY) : localStorage.setItem(TRACK_OFF_KEY, '1')));
  if (!on) trackQueue = [];
  quietly(gaSync);
  render();
  refreshSettings();
}
