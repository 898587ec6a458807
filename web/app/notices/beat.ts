// The clock that everything laid in this page is said by. A timer set for an hour stands still while the computer
// sleeps, so the page looks at the clock every few seconds instead.
import { desktopApp } from '../core/host.ts';
import { quietly } from '../frame/quietly.ts';
import { goalNudge } from './day.ts';
import { layNow, layReminders, sayReminders, startReminders } from './lay.ts';
import { openHour } from './open-hour.ts';
import { linesAway, sayPings } from './pings.ts';
import { pushPlanLeave, pushPlanSoon } from './push-plan.ts';
import { followNotices } from './show.ts';

const BEAT_MS = 5000;
/** A page in the background beats once a minute. Longer than this, it was asleep. */
const SLEPT_MS = 150_000;
/** What was done on other devices meanwhile arrives first. */
const WAKING_MS = 15_000;

const OFF_MS = 24 * 3_600_000;

let last = 0;
let wokeAt = 0;
let waking = false;

export function beat(): void {
  const now = Date.now();
  if (now - last > SLEPT_MS) {
    wokeAt = now;
    waking = true;
  }
  last = now;
  if (waking && now >= wokeAt && now - wokeAt < WAKING_MS) return;
  if (waking) quietly(layReminders);
  waking = false;
  quietly(() => sayPings(now));
  quietly(() => sayReminders(now, wokeAt));
  quietly(() => goalNudge(now));
  quietly(() => openHour(now));
}

/** Once, when the page has opened. */
export function startNotices(): void {
  last = Date.now();
  // The desktop program starts with the computer: what was due while that was off is looked at as after a sleep.
  waking = desktopApp();
  wokeAt = waking ? last : 0;
  startReminders(waking ? last - OFF_MS : last);
  followNotices();
  addEventListener('online', pushPlanSoon);
  setInterval(beat, BEAT_MS);
}

/** The page is put away. Ahead of the work itself: a phone suspends it moments after it leaves the screen. */
export function noticesAway(): void {
  layNow();
  linesAway();
  pushPlanLeave();
}
