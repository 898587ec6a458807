// What the server knows of the account itself: its name, its address, its consents and whether it is protected. The last
// answer is kept for a start without a network, and is read back only for the same person.
import { isRecord } from '../base/records.ts';
import { demoOn } from '../core/demo.ts';
import { me } from '../core/device.ts';
import { ACCT_KEY } from '../core/keys.ts';

export interface AccountRecord {
  username?: string;
  email?: string | null;
  email_verified?: boolean;
  /** Updates come by mail. */
  marketing?: boolean;
  /** They were asked for, and wait for the link in the mail. */
  marketing_pending?: boolean;
  is_minor?: boolean;
  minor_by_age?: boolean;
  adult_since?: string;
  adult_on?: string;
  ga_consent?: boolean;
  /** Analytics was answered, either way. */
  ga_at?: string;
  /** Nothing that the language model was sent may be kept. */
  training_optout?: boolean;
}

/** Nothing until the server, or the last answer, has told. */
export let acct: AccountRecord | null = null;
/** The server has told this page: what is agreed to may have changed since the last answer. */
export let heard = false;

export function setAcct(account: AccountRecord): void {
  acct = account;
  heard = true;
}

export function cacheAcct(account: AccountRecord | null): void {
  const id = me()?.id;
  if (!account || id === undefined) return;
  try {
    localStorage.setItem(ACCT_KEY, JSON.stringify({ id: String(id), a: account }));
  } catch {
    // It is asked for at the next start.
  }
}

function cachedAcct(): AccountRecord | null {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(ACCT_KEY) ?? 'null');
    return isRecord(kept) && kept['id'] === String(me()?.id) && isRecord(kept['a']) ? kept['a'] : null;
  } catch {
    return null;
  }
}

/** What stands on the first screen is there at once, and doesn't push things down a moment later. */
export function recallAcct(): void {
  if (!demoOn()) acct ??= cachedAcct();
}
