// One long-lived stream says that something moved, never what: the page then asks as usual. Where it can't be had, the
// polls beneath it carry everything at their full rate.

import { board } from '../../base/board.ts';
import { isRecord } from '../../base/records.ts';
import { demoOn } from '../demo.ts';
import { token } from '../device.ts';
import { deviceId } from '../device-kind.ts';
import { sess } from '../running.ts';
import { API, api } from './api.ts';
import { serverMoved, syncNow } from './exchange.ts';
import { offline } from './network.ts';

const LIVE_GIVE_UP_AFTER = 8;
const GATHER_MS = 150;

/** In the order in which they are asked for. */
const KINDS = ['state', 'session', 'plans', 'buddies', 'challenges', 'account', 'mail'] as const;
type Kind = (typeof KINDS)[number];

let liveES: EventSource | null = null;
/** The stream has said "ready" and has not been closed since. */
export let liveOn = false;
let liveTries = 0;
let liveFails = 0;
let liveRetryT: ReturnType<typeof setTimeout> | undefined;
/** Until the tab is shown again. */
let liveGaveUp = false;

const liveWant = new Set<Kind>();
let liveT: ReturnType<typeof setTimeout> | undefined;
const sweepAt = new Map<string, number>();

const guarded = async (step: (() => unknown) | undefined): Promise<void> => {
  try {
    await step?.();
  } catch {
    // What is kept stays on screen.
  }
};

const liveSupported = (): boolean => typeof EventSource === 'function';

/** Lets a poll through while the stream is up: rarely, for a stream that died without a word looks like a quiet one. */
export function sweepReady(key: string, ms: number): boolean {
  const last = sweepAt.get(key);
  if (last !== undefined && Date.now() - last < ms) return false;
  sweepAt.set(key, Date.now());
  return true;
}

/** The account's other devices and people, each by what moved. A failure that escapes ends the pass. */
const FETCH: Record<Kind, () => Promise<void>> = {
  state: async () => {
    await syncNow();
    await guarded(board.loadInbox);
    await guarded(board.loadCalendars);
  },
  session: async () => {
    await board.pollLive?.();
  },
  plans: async () => {
    await board.loadPlans?.();
    await guarded(board.startAgreedSailNow);
    // The last one ends the session.
    await guarded(async () => {
      if (sess) await board.followSharedPause?.();
      if (sess) await board.followSharedName?.();
      if (sess) await board.stopEndedSailNow?.();
    });
    await guarded(board.notifyTogether);
  },
  buddies: async () => {
    await board.loadBuddies?.();
  },
  challenges: async () => {
    await board.loadChallenges?.();
  },
  account: async () => {
    await board.loadAccount?.();
    await guarded(board.repaintEmailOffer);
    await guarded(board.checkAccessRequests);
    await guarded(board.refreshSettings);
  },
  mail: async () => {
    await board.loadMail?.();
  },
};

async function runLiveRefresh(): Promise<void> {
  if (!token() || offline()) return;
  const wanted = KINDS.filter((kind) => liveWant.has(kind));
  liveWant.clear();
  try {
    for (const kind of wanted) await FETCH[kind]();
  } catch (error) {
    console.debug(error);
  }
  // The pull of the state has drawn for itself.
  const others = wanted.some((kind) => kind !== 'state');
  if (others) board.drawOthers?.();
}

/** Hints of one moment are fetched together. */
export function liveAsk(kind: Kind): void {
  liveWant.add(kind);
  clearTimeout(liveT);
  liveT = setTimeout(() => void runLiveRefresh(), GATHER_MS);
}

function fromHere(event: MessageEvent): boolean {
  try {
    const data: unknown = JSON.parse(String(event.data));
    return isRecord(data) && String(data.deviceId) === deviceId();
  } catch {
    return false;
  }
}

function hear(stream: EventSource): void {
  stream.addEventListener('ready', () => {
    liveOn = true;
    // Nobody repeats what was said while there was no stream, were it only since the page's first pull.
    liveAsk('session');
    if (liveTries) liveAsk('state');
    else void guarded(async () => (await serverMoved()) && liveAsk('state'));
    liveTries = 0;
    liveFails = 0;
  });
  for (const kind of KINDS) {
    const told = kind === 'state' || kind === 'session';
    stream.addEventListener(kind, (event) => {
      if (!told || !fromHere(event)) liveAsk(kind);
    });
  }
  stream.addEventListener('rewards', () => liveAsk('account'));
  // Its own way of coming back would use the spent ticket again.
  stream.addEventListener('error', () => {
    if (stream !== liveES) return;
    closeLive();
    scheduleLiveRetry();
  });
}

let asking = false;

export async function connectLive(): Promise<void> {
  if (!token() || demoOn() || !liveSupported() || liveES || asking || liveGaveUp) return;
  stopRetry();
  asking = true;
  try {
    const { ticket } = await api('/api/live/ticket', { method: 'POST', body: {} });
    if (typeof ticket !== 'string' || !ticket || !wanted()) return;
    liveES = new EventSource(`${API()}/api/live/stream?t=${encodeURIComponent(ticket)}`);
    hear(liveES);
  } catch {
    scheduleLiveRetry();
  } finally {
    asking = false;
  }
}

/** A page that was put away while it asked doesn't connect any more. */
const wanted = (): boolean => !!token() && (!document.hidden || !!sess);

function stopRetry(): void {
  clearTimeout(liveRetryT);
  liveRetryT = undefined;
}

function scheduleLiveRetry(): void {
  if (liveRetryT !== undefined || !token() || liveGaveUp) return;
  if (++liveFails >= LIVE_GIVE_UP_AFTER) {
    liveGaveUp = true;
    return;
  }
  liveTries = Math.min(liveTries + 1, 6);
  const ms = Math.min(30_000, 2000 * 2 ** (liveTries - 1)) + Math.floor(Math.random() * 800);
  liveRetryT = setTimeout(() => {
    liveRetryT = undefined;
    void connectLive();
  }, ms);
}

export function closeLive(): void {
  liveOn = false;
  liveES?.close();
  liveES = null;
}

/** A running session keeps the stream while the tab is hidden: a pause on another device holds here too. */
export function liveVisibility(): void {
  if (!token() || demoOn()) return;
  if (document.hidden) {
    if (sess) return;
    closeLive();
    stopRetry();
    return;
  }
  liveGaveUp = false;
  liveFails = 0;
  void connectLive();
  liveAsk('plans');
  liveAsk('session');
}
