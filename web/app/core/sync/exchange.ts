// The account state between this device and the server. A push sends this copy, a pull brings the server's and takes it
// in. A refused push is never work lost: every refusal is a newer copy arriving, which is joined before the next try.
// What cannot be sent stays on this device, pending.

import { board } from '../../base/board.ts';
import { isRecord, type Plain } from '../../base/records.ts';
import { arrived } from '../arrived.ts';
import { demoOn } from '../demo.ts';
import { me, token } from '../device.ts';
import { deviceId, deviceLabel, SOME_DEVICE } from '../device-kind.ts';
import { catchUp, persistLocal, stillMine } from '../disk.ts';
import { known, markSent, sawRev, unsent } from '../known.ts';
import { setLockedBy } from '../lease.ts';
import { forCloud, type Met, meetServer } from '../meet.ts';
import { cancelPush, pushIn } from '../push.ts';
import { S } from '../state.ts';
import { pushSoon, save } from '../store.ts';
import { API, type ApiOptions, api, failure } from './api.ts';
import { heldBack, setHeld } from './network.ts';
import { once } from './queue.ts';

/** How long one push goes on joining and trying. */
const PUSH_FOR_MS = 60_000;
const RETRY_MS = 4000;
/** So many misses in a row take some minutes. Then the person is told. */
const HELD_AFTER = 20;

interface StateAnswer {
  data?: unknown;
  rev?: unknown;
  chosenLocale?: { locale?: unknown; at?: unknown };
  lease?: { device?: unknown; label?: unknown };
}

const quietly = (step: () => unknown): void => {
  try {
    step();
  } catch (error) {
    console.debug(error);
  }
};

const holds = (data: unknown): data is Plain => isRecord(data) && Object.keys(data).length > 0;

/**
 * This page may still speak for its account. Where the record of who signed in is lost, the copy could be anybody's. The
 * demonstration runs in browsers that are signed in, too.
 */
const mine = (): boolean => !!token() && !!me()?.id && stillMine() && !demoOn();

export const pause = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));

/** Only an answer that names a revision is the server's: nothing counts as sent, or as missing there, without one. */
async function askState(options?: ApiOptions): Promise<StateAnswer> {
  const answer = await api<StateAnswer>('/api/state', options);
  if (!Number.isFinite(answer.rev)) throw new Error('The answer names no revision');
  return answer;
}

/** What has arrived is shown, and reminds. */
function show(): void {
  arrived();
  quietly(() => board.remindAll?.());
}

/** Joins the server's copy with this one, and says what is owed to the server then. */
function takeIn(data: unknown, rev: unknown): Met {
  const met = holds(data) ? meetServer(data, rev) : { push: true, plan: false };
  persistLocal();
  sawRev(rev);
  return met;
}

interface PushOptions {
  /** The page may be about to end. */
  leaving?: boolean;
  /** This device takes charge of the account. */
  force?: boolean;
}

/** A push on its way through its tries. */
interface Run extends Required<PushOptions> {
  /** The server's copy was joined on the way. */
  merged: boolean;
  /** Refusals because the save would have emptied the account. */
  emptied: number;
}

/** One try. Gives the wait before the next one, or how the push ended. */
async function tryPush(run: Run, n: number): Promise<number | 'in' | 'out'> {
  const data = forCloud();
  const body = JSON.stringify({
    data,
    rev: data.rev,
    base: known.seen,
    deviceId: deviceId(),
    deviceLabel: deviceLabel(),
    tzMin: -new Date().getTimezoneOffset(),
    ...(run.force && { force: true }),
    // A session that runs on keeps this device in charge.
    ...(run.leaving && !S.activeSess && { leaving: true }),
  });
  try {
    const keepalive = run.leaving && n === 0;
    const { rev } = await askState({ method: 'PUT', body, ...(keepalive && { keepalive }) });
    if (!mine()) return 'out';
    // An edit made meanwhile has a later revision and stays pending.
    markSent(data.rev);
    sawRev(rev);
    return 'in';
  } catch (error) {
    if (!mine()) return 'out';
    const { status, body: said = {} } = failure(error);
    const { server } = said;
    let owed: Met;
    if (status === 409 && isRecord(server)) {
      owed = takeIn(server.data, server.rev);
      // The account is in this copy now. Fetching it again and again would bring no more.
      if (said.code === 'would_empty' && ++run.emptied === 2) return 'out';
    } else if (status === 423) {
      // Work is never held back: the next try takes charge, with what the other device did.
      setLockedBy(typeof said.holder === 'string' && said.holder ? said.holder : SOME_DEVICE);
      try {
        const answer = await askState();
        if (!mine()) return 'out';
        owed = takeIn(answer.data, answer.rev);
      } catch {
        return 'out';
      }
      run.force = owed.push;
    } else if (status === 429) {
      const secs = Number(said.retryAfterSec);
      return Math.min(30_000, 1000 * (secs > 0 ? secs : 5));
    } else {
      if (status === 426) quietly(() => board.stateAhead?.());
      if (status === 413) quietly(() => setHeld('tooLarge'));
      return 'out';
    }
    run.merged = true;
    // The server holds all of it: an earlier try had got in unheard, or nothing but its copy was missing here.
    if (!owed.push && !owed.plan && !run.force) return 'in';
    // Devices refused together must not try together again.
    return Math.min(4000, 80 * 2 ** Math.min(n, 6)) * (0.5 + Math.random());
  }
}

/** Sends this copy until it is in. False when it is not: then the change stays here, pending. */
export async function pushOnce({ leaving = false, force = false }: PushOptions = {}): Promise<boolean> {
  if (mine()) catchUp();
  const run: Run = { leaving, force, merged: false, emptied: 0 };
  const until = Date.now() + PUSH_FOR_MS;
  for (let n = 0; mine() && Date.now() < until; n++) {
    const wait = await tryPush(run, n);
    if (wait === 'in') {
      gotIn();
      known.settled = true;
      if (run.force && setLockedBy(null) && !run.merged) quietly(() => board.render?.());
      board.paintSync?.('saved');
      if (run.merged) show();
      // Connected calendars follow what the server holds.
      quietly(() => board.calSyncSoon?.());
      return true;
    }
    if (wait === 'out') break;
    await pause(wait);
  }
  if (!mine()) return false;
  known.settled = false;
  board.paintSync?.('offline');
  if (run.merged) quietly(() => board.render?.());
  tryLater();
  return false;
}

/** Both sides are equal: nothing is held up any more. */
function gotIn(): void {
  known.missed = 0;
  quietly(() => setHeld(null));
}

/** What is pending here goes with a later pull. */
function tryLater(): void {
  if (known.missed >= HELD_AFTER && !heldBack) quietly(() => setHeld('refused'));
  known.missed++;
  pushIn(RETRY_MS + Math.random() * RETRY_MS, () => {
    setLockedBy(null);
    void syncNow();
  });
}

const queuedPush = once(() => (known.pulled ? pushOnce() : syncOnce()));

export function pushCloud({ leaving = false }: { leaving?: boolean } = {}): Promise<boolean> {
  if (!mine()) return Promise.resolve(false);
  if (!leaving) return queuedPush();
  // Being hidden and going away are told one after the other.
  if (known.leaving === S.rev) return Promise.resolve(false);
  known.leaving = S.rev;
  // Not in the queue: the page may not live to reach the front of it.
  return pushOnce({ leaving }).finally(() => {
    known.leaving = 0;
  });
}

/** The account's language and this device's meet. It only changes which words are drawn, so nothing waits for it. */
async function reconcileLocale(chosen: StateAnswer['chosenLocale']): Promise<void> {
  try {
    const library = globalThis.I18N;
    if ((await library?.reconcileAccount(chosen)) !== 'adopted' || !mine()) return;
    const locale = library?.getLocale() ?? null;
    if (locale === S.locale) return;
    // The next start opens in it before it has asked anybody.
    S.locale = locale;
    save();
  } catch {
    // The words stay as they are.
  }
}

/** Takes the server's copy in. False when this device's own work is owed and could not be sent. */
async function meet({ data, rev }: { data: Plain; rev?: unknown }): Promise<boolean> {
  if (known.settled && rev === known.seen && !unsent()) return true;
  const met = takeIn(data, rev);
  // Whatever waited to be sent has been weighed against the server's copy now.
  cancelPush();
  quietly(() => board.applyTheme?.(S.equipped.theme));
  quietly(() => board.applyTex?.(S.equipped.tex));
  show();
  if (met.push) return pushOnce();
  known.settled = true;
  if (met.plan) pushSoon();
  return true;
}

/** A device that is new to the account can be shown, with what it has. */
function heard(): void {
  if (!known.awaited) return;
  known.awaited = false;
  quietly(() => board.render?.());
}

/** One pull, and the push that it asks for. True when both sides are equal then. */
async function syncOnce(): Promise<boolean> {
  if (!mine()) return false;
  catchUp();
  board.paintSync?.('syncing');
  try {
    let answer: StateAnswer;
    let before: number | null;
    do {
      before = known.seen;
      answer = await askState();
      if (!mine()) return false;
      // A page that was being hidden pushes at any moment. What was on its way by then is the older copy.
    } while (before !== known.seen);
    const { data, lease } = answer;
    const other = lease?.device && lease.device !== deviceId() ? String(lease.label ?? '') : '';
    if (setLockedBy(other || null)) quietly(() => board.render?.());
    void reconcileLocale(answer.chosenLocale);
    known.pulled = true;
    if (!holds(data)) heard();
    const equal = holds(data) ? await meet({ data, rev: answer.rev }) : await pushOnce();
    quietly(() => board.healthSendLater?.());
    if (equal) {
      gotIn();
      board.paintSync?.('saved');
    }
    return equal;
  } catch (error) {
    console.debug(error);
    if (!mine()) return false;
    board.paintSync?.('offline');
    // Who else is in charge can't be known now, so nobody is kept from working.
    if (setLockedBy(null)) quietly(() => board.render?.());
    if (unsent()) tryLater();
    return false;
  }
}

/** A pull, after those that are under way. It ends when the pull has. */
export const syncNow = once(() => syncOnce().finally(heard));

/** Whether the server holds something this device has not seen. */
export async function serverMoved(): Promise<boolean> {
  const { rev } = await api('/api/state/rev', { signal: AbortSignal.timeout(RETRY_MS) });
  return Number.isFinite(rev) && known.seen !== null && rev !== known.seen;
}

/** Gives the account back as the page goes away, by a request that survives it. */
export function releaseLease(): void {
  if (!mine()) return;
  const body = JSON.stringify({ deviceId: deviceId() });
  if (navigator.sendBeacon)
    navigator.sendBeacon(`${API()}/api/state/release`, new Blob([body], { type: 'application/json' }));
  else void api('/api/state/release', { method: 'POST', body }).catch(() => undefined);
}
