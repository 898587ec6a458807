// Fetches the account's record, and does what follows from it.
import { isRecord } from '../base/records.ts';
import { demoOn } from '../core/demo.ts';
import { me, setUser, token } from '../core/device.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { quietly } from '../frame/quietly.ts';
import { syncAgeFlags } from './age.ts';
import { gaSync } from './analytics.ts';
import { claimRewards } from './claim.ts';
import { type AccountRecord, cacheAcct, setAcct } from './record.ts';
import { loadRewards } from './worth.ts';

/** Of two answers the one that was asked for later holds. */
let turn = 0;

/** Never fails: without an answer the last one stands. */
export async function loadAccount(): Promise<void> {
  if (!token() || demoOn() || offline()) return;
  const mine = ++turn;
  try {
    const { account } = await api<{ account?: unknown }>('/api/auth/export?only=account');
    if (isRecord(account) && mine === turn) {
      setAcct(account);
      cacheAcct(account);
      // Changed on another device.
      const user = me();
      const { username } = account as AccountRecord;
      if (user && username && username !== user.username) setUser({ ...user, username });
      quietly(() => syncAgeFlags(account));
    }
  } catch {
    // The last answer stands.
  }
  quietly(gaSync);
  await loadRewards();
  await claimRewards();
}
