// What the server knows of the account itself: its name and address. The last answer is kept for a start without a
// network, and is read back only for the same person.
import { isRecord } from '../base/records.ts';
import { me, token } from '../core/device.ts';
import { ACCT_KEY } from '../core/keys.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';

export interface AccountRecord {
  username?: string;
  email?: string | null;
  email_verified?: boolean;
  marketing?: boolean;
  marketing_pending?: boolean;
}

export let acct: AccountRecord | null = null;

export function cacheAcct(account: AccountRecord | null): void {
  const id = me()?.id;
  if (!account || id === undefined) return;
  try {
    localStorage.setItem(ACCT_KEY, JSON.stringify({ id: String(id), a: account }));
  } catch {
    // It is asked for at the next start.
  }
}

export function cachedAcct(): AccountRecord | null {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(ACCT_KEY) ?? 'null');
    return isRecord(kept) && kept['id'] === String(me()?.id) && isRecord(kept['a']) ? kept['a'] : null;
  } catch {
    return null;
  }
}

/** Never fails: without an answer the last one stands. */
export async function loadAccount(): Promise<void> {
  if (!token()) return;
  try {
    if (offline()) throw new Error('offline');
    const { account } = await api<{ account?: unknown }>('/api/auth/export');
    if (isRecord(account)) cacheAcct((acct = account));
  } catch {
    acct ??= cachedAcct();
  }
}
