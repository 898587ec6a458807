// What this device knows of the server's copy. One record with one reset: a part of it that outlived the others would
// speak of a copy that is gone.
import { demoOn } from './demo.ts';
import { dev, setDev } from './device.ts';
import { isKept } from './disk.ts';
import type { Instant } from './plain.ts';
import { S } from './state.ts';

const NOTHING = {
  /** The server's revision that this page's copy holds. Another tab's copy may be further. */
  seen: null as number | null,
  /** The revision of this page's copy that the server holds: a full store cannot keep that mark. */
  sent: 0 as Instant,
  /** The server's copy has arrived in this page. Before that a push could only be refused. */
  pulled: false,
  /** The last exchange ended with both sides equal. */
  settled: false,
  /** Pushes that did not get in, one after another. */
  missed: 0,
  /** The copy that a leaving page is sending. */
  leaving: 0 as Instant,
  /** This device is new to the account and hasn't heard from the server yet. */
  awaited: false,
};

export const known = { ...NOTHING };

/** Right after the state was loaded. What an earlier page noted holds only for the copy that it noted it of. */
export function openKnown(): void {
  const { lastPushedRev, serverRev } = dev();
  // A store that was lost has nothing to say against the account: the next pull takes the server's copy.
  if (!S.rev && (lastPushedRev || serverRev)) setDev({ lastPushedRev: null, serverRev: null });
  // An older copy than the one that was sent has to be joined with what the server holds.
  else if ((lastPushedRev ?? 0) > S.rev) setDev({ lastPushedRev: 0, serverRev: null });
  const seen = dev().serverRev;
  Object.assign(known, NOTHING, Number.isFinite(seen) ? { seen } : { awaited: !S.rev });
}

/** Nothing can be said of the account yet: neither that its day is free nor that it has no coins. */
export const accountAwaited = (): boolean => known.awaited && !S.rev && !demoOn();

/**
 * Only once the copy is in the store may the device say that it has seen the server's: a page that dies in between
 * would otherwise save its older copy over the newer one.
 */
export function sawRev(rev: unknown): void {
  if (!Number.isFinite(rev)) return;
  known.seen = rev as number;
  if (isKept()) setDev({ serverRev: known.seen });
}

/** The server holds the copy of this revision. It is remembered as `sawRev` does, and for the same reason. */
export function markSent(rev: Instant): void {
  known.sent = rev;
  if (isKept()) setDev({ lastPushedRev: rev });
}

/** Something here is not on the server yet. */
export const unsent = (): boolean => S.rev !== known.sent && S.rev !== dev().lastPushedRev;
