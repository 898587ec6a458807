// The poll beneath the live stream.

import { board } from '../../base/board.ts';
import { token } from '../device.ts';
import { sess } from '../running.ts';
import { syncNow } from './exchange.ts';
import { liveOn, sweepReady } from './live.ts';

/**
 * Pulls the state and checks for access requests on timers, as long as the page is visible, no
 * session runs and there is a token. Starting twice has no effect until stopSyncLoop has emptied
 * the list of timers.
 */
const PULL_MS = 90_000;
const HEARTBEAT_MS = 120_000;
const ACCESS_MS = 300_000;

let timers: ReturnType<typeof setInterval>[] = [];

const quietly = (step: () => unknown): void => {
  try {
    step();
  } catch (error) {
    console.debug(error);
  }
};

/** Never under a running session, nor for a page that nobody looks at. */
const free = (): boolean => !document.hidden && !sess && !!token();

export function startSyncLoop(): void {
  if (timers.length) return;
  const access = () => {
    if (free()) quietly(() => board.checkAccessRequests?.());
  };
  timers = [
    setInterval(() => {
      // With the stream up, a tick passes only if 120 seconds have gone since the last that did:
      // at 90 seconds yes, at 180 no, at 270 yes.
      if (free() && (!liveOn || sweepReady('state', HEARTBEAT_MS))) void syncNow();
    }, PULL_MS),
    setTimeout(access, 4000),
    setInterval(access, ACCESS_MS),
  ];
}

export function stopSyncLoop(): void {
  for (const timer of timers) clearInterval(timer);
  timers = [];
}
