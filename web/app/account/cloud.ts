// Connects this device to its account when the page starts, and then, spread over the first seconds, what is due.

import { board } from '../base/board.ts';
import { demoOn } from '../core/demo.ts';
import { me, setUser, token, type User } from '../core/device.ts';
import { nameDevice } from '../core/device-kind.ts';
import { stillMine } from '../core/disk.ts';
import { TOKEN_KEY, USER_KEY } from '../core/keys.ts';
import { S } from '../core/state.ts';
import { flushPending, save } from '../core/store.ts';
import { api, leave } from '../core/sync/api.ts';
import { releaseLease, syncNow } from '../core/sync/exchange.ts';
import { closeLive, connectLive, liveAsk } from '../core/sync/live.ts';
import { startSyncLoop } from '../core/sync/loop.ts';
import { setNet } from '../core/sync/network.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { rankCheck } from '../rewards/ranks.ts';
import { syncAgeFlags } from './age.ts';
import { metServer, syncOnOpen } from './sync-lock.ts';
import { flushTrack } from './usage.ts';

/** The sign-in may have ended, or become somebody else's, in another tab or while this page slept. */
function lookWho(): void {
  if (demoOn()) return;
  if (!token()) leave();
  else if (!stillMine()) location.reload();
}

/** What the page hears of the network, of other tabs and of its own end. */
export function wireAccount(): void {
  addEventListener('online', () => {
    setNet(false);
    // The pull sends what is pending, and brings what was missed.
    quietly(() => void syncNow());
    quietly(() => void connectLive());
    // A session that ended meanwhile ends for the other devices as well.
    liveAsk('session');
  });
  addEventListener('offline', () => setNet(true));
  addEventListener('pagehide', () => {
    quietly(flushPending);
    quietly(() => flushTrack(true));
    quietly(releaseLease);
    quietly(closeLive);
  });
  // Both of the sign-in's records are written before anybody hears of the first.
  addEventListener('storage', ({ key }) => {
    if (key === null || key === TOKEN_KEY || key === USER_KEY) lookWho();
  });
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted) lookWho();
  });
}

/** What the server has learned of the person since they signed in here. */
async function refreshUser(): Promise<void> {
  const { user, adult_since } = await api<{ user?: User; adult_since?: string }>('/api/auth/me');
  if (!user?.id) return;
  const before = me();
  const known = before?.id;
  const { isMinor, minorByAge } = user;
  // What protects somebody is taken over where its end is also told.
  if (before && String(known) === String(user.id)) {
    setUser({ ...user, isMinor: before.isMinor === true, minorByAge: before.minorByAge === true });
    syncAgeFlags({ is_minor: isMinor, minor_by_age: minorByAge, adult_since });
  } else setUser(user);
  // A sign-in whose record was lost, or another's: the page begins anew as theirs, where the store has taken it.
  if (String(known) !== String(user.id) && me()?.id === user.id) location.reload();
}

export async function initCloud(): Promise<void> {
  if (demoOn()) {
    quietly(() => board.bringUpToDate?.());
    return;
  }
  if (!token()) {
    leave();
    return;
  }
  refreshUser().catch(() => undefined);
  quietly(() => board.sendAgeSignal?.());
  board.paintSync?.('syncing');
  await nameDevice();
  await syncOnOpen();
  // After the pull: a name given on another device is the better one.
  const username = me()?.username;
  if (username && !S.name) {
    S.name = username;
    save({ edit: false });
  }
  void metServer().then(() => quietly(() => board.bringUpToDate?.()));
  quietly(() => board.paintWidgets?.());
  try {
    await board.pollLive?.();
  } catch {
    // The loop asks again.
  }
  quietly(() => board.startLiveLoop?.());
  startSyncLoop();
  void connectLive();
  afterSignedIn();
}

/** One after another, so that no slow answer races another; then the screen is drawn once with all of it. */
async function loadTogether(): Promise<void> {
  const loads = [
    board.sendReports,
    board.loadBuddies,
    board.loadPlans,
    board.loadChallenges,
    board.loadAccount,
    board.loadFeeds,
    board.loadInbox,
    board.loadCalendars,
  ];
  for (const load of loads) {
    try {
      await load?.();
    } catch {
      // The next ones are asked for all the same.
    }
  }
  quietly(() => board.requestRender?.());
  quietly(() => board.watchTogether?.());
  quietly(() => board.notifyTogether?.());
  quietly(() => board.maybeEmailOffer?.());
}

/** In the order in which a person meets them: no launch hands out two sheets at once. */
const LATER: readonly (readonly [ms: number, step: () => unknown])[] = [
  [900, loadTogether],
  [1200, () => board.offerAttendance?.()],
  [1800, () => board.maybeOfferPiece?.()],
  [2100, () => board.askCarry?.()],
  [
    2500,
    () => {
      board.remindAll?.();
    },
  ],
  [3000, () => board.checkAppUpdate?.()],
  [4000, () => board.reportPlatform?.()],
];

function afterSignedIn(): void {
  quietly(render);
  // Who was never told of a rank isn't told now of one that was passed long ago.
  if (!S.rankSeen) quietly(rankCheck);
  for (const [ms, step] of LATER)
    setTimeout(() => {
      if (token()) quietly(step);
    }, ms);
  void metServer().then(() => quietly(() => board.maybeOnboard?.()));
}
