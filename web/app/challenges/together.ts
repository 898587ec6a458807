// A slow look at everything that others change, for when the server's live word doesn't come.

import { acct } from '../account/record.ts';
import { board } from '../base/board.ts';
import { loadPlans } from '../buddies/load.ts';
import { buddies, loadBuddies } from '../buddies/people.ts';
import { loadMail } from '../chat/mail.ts';
import { token } from '../core/device.ts';
import { plans } from '../core/plans.ts';
import { S } from '../core/state.ts';
import { liveOn, sweepReady } from '../core/sync/live.ts';
import { offline } from '../core/sync/network.ts';
import { loadWhere } from '../frame/help-lines.ts';
import { quietly } from '../frame/quietly.ts';
import { requestRender } from '../frame/render.ts';
import { loadChallenges } from './load.ts';
import { challengeSig } from './state.ts';

/** One text for all that the screen shows of others: unchanged, nothing is painted. Nothing in it changes by itself. */
function screenSig(): string {
  const tasks = S.tasks.map((x) =>
    [
      x.id,
      x.status,
      x.name,
      x.cat,
      x.bucket,
      x.snoozeUntil,
      x.sessionsLeft,
      x.spentMin,
      x.chWin,
      x.deferrals,
    ].join(':'),
  );
  return JSON.stringify([tasks, plans, buddies, S.coins, acct, challengeSig()]);
}

let drawn: string | undefined;

/** Whether others have changed something since this was last asked. */
function moved(): boolean {
  const before = drawn;
  drawn = screenSig();
  return before !== drawn;
}

/** For whoever has fetched some of it. */
export function drawOthers(): void {
  if (moved()) requestRender();
}

const LOOK_MS = 120_000;
/** While the server tells of changes by itself: a stream that died without a word looks like a quiet one. */
const LOOK_LIVE_MS = 600_000;

async function look(): Promise<void> {
  if (document.hidden || !token() || offline()) return;
  if (liveOn && !sweepReady('together', LOOK_LIVE_MS)) return;
  for (const load of [loadBuddies, loadPlans, loadMail, loadChallenges]) {
    try {
      await load();
    } catch {
      // The next ones are asked for all the same.
    }
  }
  quietly(loadWhere);
  if (!moved()) return;
  requestRender();
  quietly(() => board.notifyTogether?.());
}

let watching = false;

export function watchTogether(): void {
  if (watching) return;
  watching = true;
  setInterval(() => void look(), LOOK_MS);
  document.addEventListener('visibilitychange', () => void look());
  addEventListener('online', () => void look());
  void loadMail().catch(() => undefined);
}
