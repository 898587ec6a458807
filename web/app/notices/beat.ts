// The clock that everything laid in this page is said by. A timer set for an hour stands still while the computer
// sleeps, so the page looks at the clock every few seconds instead.
import { quietly } from '../frame/quietly.ts';
import { answerWorker } from './away.ts';
import { layReminders, sayReminders, startReminders } from './lay.ts';
import { cameBack, openHour } from './open-hour.ts';
import { sayPings } from './pings.ts';
import { pushPlanSoon } from './push-plan.ts';
import { followNotices } from './show.ts';

const BEAT_MS = 5000;
/** A page in the background beats once a minute. Longer than this, it was asleep. */
const SLEPT_MS = 150_000;
/** What was done on other devices meanwhile arrives first. */
const WAKING_MS = 15_000;

let last = 0;
let wokeAt = 0;

export function beat(): void {
  const now = Date.now();
  if (now - last > SLEPT_MS) {
    wokeAt = now;
    cameBack(now);
  }
  last = now;
  if (now >= wokeAt && now - wokeAt < WAKING_MS) return;
  if (wokeAt) quietly(layReminders);
  wokeAt = 0;
  for (const step of [sayPings, sayReminders, openHour]) quietly(() => step(now));
}

/** Once, when the page has opened. */
export function startNotices(): void {
  last = Date.now();
  startReminders(last);
  cameBack(last);
  followNotices();
  answerWorker(() => Date.now() - last > SLEPT_MS);
  addEventListener('online', pushPlanSoon);
  setInterval(beat, BEAT_MS);
}
