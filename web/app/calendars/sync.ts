// Writing into the connected calendars: the server is sent all that the calendar of Tolvek's own should hold, and says
// what somebody changed there.
import { gaCalendarSynced } from '../account/analytics.ts';
import { painting } from '../base/once.ts';
import { calAccounts } from '../core/calendar-info.ts';
import { dev, setDev } from '../core/device.ts';
import { calSyncOn } from '../core/flags.ts';
import { known, unsent } from '../core/known.ts';
import { lockedBy } from '../core/lease.ts';
import type { CalPush } from '../core/records/connected.ts';
import { api } from '../core/sync/api.ts';
import { calAcks, dropAcks } from './acks.ts';
import { applyCalChanges, changesOwed } from './changes.ts';
import { calOutSet } from './outgoing.ts';

const WAIT_MS = 2000;
const MORE_MS = 5000;
const OWED_MS = 60_000;
/** The planning engine may not answer at all. */
const GUESSED_MS = 15_000;

let timer: ReturnType<typeof setTimeout> | undefined;
let calSyncBusy = false;
/** Asked for while one was under way. */
let calSyncAgain = false;
/** The server has further changes to tell. */
let calSyncMore = false;

/** The connections that Tolvek writes into. */
const calWritable = (): string[] =>
  calAccounts()
    .filter(({ writes }) => writes)
    .map(({ id }) => id);

/** A burst of changes gives one push. */
export function calSyncSoon(wait = WAIT_MS): void {
  if (!calSyncOn()) return;
  clearTimeout(timer);
  timer = setTimeout(() => void calSyncNow().catch(() => undefined), wait);
}

/** Another device may have written since this one last did: what was sent from here then says nothing any more. */
export function othersWrote(): void {
  if (dev().calSyncSig && dev().calSyncRev !== known.seen) setDev({ calSyncSig: '' });
}

/** Sends what the calendars should hold, when that is news. True when the server has answered. */
export async function calSyncNow(): Promise<boolean> {
  const writable = calSyncOn() ? calWritable() : [];
  // Turned on again, it is written anew.
  if (!writable.length && dev().calSyncSig) setDev({ calSyncSig: '' });
  // Two devices in two zones would rewrite each other's hours for ever: the one in charge writes.
  if (!writable.length || lockedBy()) return false;
  if (calSyncBusy) {
    calSyncAgain = true;
    return false;
  }
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  const { events, guessed } = painting(calOutSet);
  if (guessed) {
    // What has no place yet would be taken out of the calendar, and put back a moment later.
    calSyncSoon(GUESSED_MS);
    engine?.again(since, () => calSyncSoon());
    return false;
  }
  // Until the server holds the copy in which a change was made, this browser may still lose it.
  const ack = unsent() ? [] : calAcks();
  const sig = JSON.stringify([writable, events]);
  if (sig === dev().calSyncSig && !ack.length && !calSyncMore) {
    if (dev().calSyncRev !== known.seen) setDev({ calSyncRev: known.seen });
    return false;
  }
  calSyncBusy = true;
  try {
    const body: CalPush = { events, ack: [...ack] };
    const { changes, more } = await api('/api/calendar/push', { method: 'POST', body });
    dropAcks(ack);
    setDev({ calSyncSig: sig, calSyncRev: known.seen });
    applyCalChanges(changes);
    calSyncMore = more === true || changesOwed;
    if (calSyncMore) calSyncSoon(changesOwed ? OWED_MS : MORE_MS);
    gaCalendarSynced();
    return true;
  } catch {
    // It all goes again at the next occasion.
    return false;
  } finally {
    calSyncBusy = false;
    if (calSyncAgain) calSyncSoon();
    calSyncAgain = false;
  }
}
