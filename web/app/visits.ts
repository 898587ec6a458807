// Coming and going: the first look at the application on a new day, the page put away, the page shown again.

import { board } from './base/board.ts';
import { todayStr } from './base/days.ts';
import { demoOn } from './core/demo.ts';
import { lockedBy } from './core/lease.ts';
import { persistSess, sess } from './core/running.ts';
import { S } from './core/state.ts';
import { flushPending, save } from './core/store.ts';
import { focusBusy } from './frame/busy.ts';
import { liveWebHidden } from './frame/newer.ts';
import { quietly } from './frame/quietly.ts';
import { render, requestRender } from './frame/render.ts';
import { TAB } from './frame/tab.ts';
import { carryCheck } from './goals/carry.ts';
import { skyTick } from './harbour/moving.ts';
import { catchUpSession } from './session/restore.ts';

/** Carries work over onto a new day. An unchanged day saves nothing: a save takes the lease from other devices. */
export function checkReturn(): void {
  const today = todayStr();
  const last = S.flags.lastOpenDay;
  // Where another device's clock is a day ahead, the day has begun there already.
  if (!last || last < today) {
    if (last) {
      quietly(() => board.rolloverDay?.(last));
      // Asked once the screen stands.
      if (quietly(carryCheck) && !demoOn()) setTimeout(() => quietly(() => board.askCarry?.()), 1500);
      quietly(() => board.rebalanceIfNeeded?.());
      if (S.memory.starts > 0) S.flags.lapsePending = true;
    }
    S.flags.lastOpenDay = today;
    save({ edit: false });
  }
  // Also where the page was never closed: else all that was missed would stand on this one day.
  quietly(() => board.replanGoals?.());
  quietly(() => board.revisionTick?.());
}

/**
 * What the application works out by itself. It waits until this copy has met the server's, or has heard that it can't:
 * what was decided on another device an hour ago must not be worked out anew from an older copy.
 */
const BY_ITSELF: (() => unknown)[] = [
  () => board.seedMeals?.(),
  () => board.dedupeCoreRoutines?.(),
  () => board.countLoggedBefore?.(),
  () => board.syncMilestones?.(),
  checkReturn,
  () => board.floodCollect?.(),
  () => board.rebalanceIfNeeded?.(),
  () => board.sweepVoyages?.(),
];

export function bringUpToDate(): void {
  for (const step of BY_ITSELF) quietly(step);
  quietly(() => board.remindAll?.());
  requestRender();
}

/** What was edited goes out before this device lets go of the account. */
function putAway(): void {
  // With when it was last seen awake.
  if (sess) quietly(persistSess);
  quietly(() => board.noticesAway?.());
  quietly(flushPending);
  if (!S.activeSess) quietly(() => board.releaseLease?.());
  quietly(() => board.liveVisibility?.());
  quietly(() => board.whereaboutsVisible?.(true));
  quietly(liveWebHidden);
}

/** The new day comes once the server has been asked, and before anything plans it. */
async function meetAgain(): Promise<void> {
  await board.syncOnOpen?.();
  await board.metServer?.();
  if (!document.hidden) quietly(checkReturn);
  quietly(() => board.floodCollect?.());
  quietly(() => board.remindAll?.());
  if (TAB === 'now') requestRender();
  // Nobody told this page what came in while it was away.
  await board.loadInbox?.();
}

function shownAgain(): void {
  quietly(() => board.noticesBack?.());
  quietly(() => board.dropReflection?.());
  quietly(() => board.dropAttendance?.());
  quietly(() => board.followDayView?.());
  quietly(() => board.ensurePush?.());
  quietly(() => board.refreshWeather?.());
  quietly(skyTick);
  quietly(() => board.whereaboutsVisible?.(false));
  quietly(() => board.liveVisibility?.());
  void meetAgain().catch(() => undefined);
  quietly(() => board.pollLive?.());
  quietly(() => board.followRunning?.());
  const running = quietly(catchUpSession);
  if (!running && TAB === 'now') render();
}

const MINUTE_MS = 60_000;
const HERE_MS = 5 * MINUTE_MS;
let touchedAt = 0;

/** What Now and Plan say depends on the time: what fits before the next thing, what is due, where the day stands. */
export function minutePassed(here = Date.now() - touchedAt < HERE_MS): void {
  if (document.hidden) return;
  // For whoever is still here at midnight the day begins as well, once no session runs anywhere. A page that was only
  // left open waits: beginning the day saves, and would take the account from the device in somebody's hand.
  quietly(() => board.dropReflection?.());
  quietly(() => board.dropAttendance?.());
  quietly(() => board.followDayView?.());
  const newDay = (S.flags.lastOpenDay ?? '') < todayStr();
  if (newDay && here && !focusBusy() && !lockedBy()) {
    quietly(checkReturn);
    quietly(() => board.remindAll?.());
  }
  if (newDay || TAB === 'now' || TAB === 'plan') requestRender();
}

export function watchVisits(): void {
  setInterval(minutePassed, MINUTE_MS);
  for (const touch of ['pointerdown', 'keydown'])
    document.addEventListener(
      touch,
      () => {
        touchedAt = Date.now();
      },
      { capture: true, passive: true },
    );
  document.addEventListener('visibilitychange', () => (document.hidden ? putAway() : shownAgain()));
  // In the desktop program a page counts as visible even in the tray, or its timers would stop.
  document.addEventListener('tolvek.shown', shownAgain);
}
