// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../../base/board.ts';
import { setDev } from '../device.ts';
import { deviceId } from '../device-kind.ts';
import { openState } from '../disk.ts';
import { openKnown } from '../known.ts';
import { S } from '../state.ts';
import { closeLive, connectLive, liveOn, liveVisibility } from './live.ts';

/**
 * Steps the live stream by hand, with a fake EventSource, a fake fetch and fake timers. Stream.all
 * holds the streams in the order they were opened, and say() delivers a named event to the
 * listeners that live.ts attached. Ticket requests, state pulls and three stubbed board loaders
 * all write to asked, so one list shows what was fetched and in which order. The state of live.ts
 * sits in its module and outlives a test.
 */
class Stream extends EventTarget {
  static all: Stream[] = [];
  closed = false;
  constructor(readonly url: string) {
    super();
    Stream.all.push(this);
  }
  close() {
    this.closed = true;
  }
  say(event: string, data = '{}') {
    this.dispatchEvent(new MessageEvent(event, { data }));
  }
}

const asked: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  // Takes the random part out of the retry delay, which leaves 2, 4, 8 and 16 seconds, then 30.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  localStorage.setItem('tolvek.token', 't');
  localStorage.setItem('tolvek.user', '{"id":1}');
  openState();
  Stream.all = [];
  asked.length = 0;
  vi.stubGlobal('EventSource', Stream);
  vi.stubGlobal('fetch', async (path: string) => {
    asked.push(path);
    return new Response('{"ticket":"a b"}');
  });
  const kinds = { loadPlans: 'plans', loadBuddies: 'buddies', loadAccount: 'account' } as const;
  for (const [name, kind] of Object.entries(kinds))
    board[name as keyof typeof kinds] = async () => void asked.push(kind);
});
afterEach(() => {
  closeLive();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('hints of one moment are fetched together, in one order, and its own are not', async () => {
  // The first call sets its asking flag before it awaits anything, so the second returns at once
  // and only one stream opens.
  await Promise.all([connectLive(), connectLive()]);
  const [stream] = Stream.all as [Stream];
  expect([Stream.all.length, stream.url]).toEqual([1, '/api/live/stream?t=a%20b']);
  stream.say('ready');
  expect(liveOn).toBe(true);
  asked.length = 0;
  stream.say('rewards');
  stream.say('buddies');
  stream.say('state', JSON.stringify({ deviceId: deviceId() }));
  stream.say('plans');
  await vi.advanceTimersByTimeAsync(150);
  // Heard as rewards, buddies, plans, but fetched in the order of KINDS; rewards counts as
  // account.
  expect(asked).toEqual(['plans', 'buddies', 'account']);
  // Data that can't be parsed can't be shown to be this device's own, so the hint counts.
  stream.say('state', 'broken');
  await vi.advanceTimersByTimeAsync(150);
  expect(asked.at(-1)).toBe('/api/state');
});

test('what another device saved before the stream stood is fetched', async () => {
  S.rev = 4;
  setDev({ serverRev: 5 });
  openKnown();
  vi.stubGlobal('fetch', async (path: string) => {
    asked.push(path);
    return new Response('{"ticket":"a","rev":6}');
  });
  await connectLive();
  // No retry came before, so ready asks for the state only if serverMoved says yes.
  Stream.all[0]?.say('ready');
  await vi.advanceTimersByTimeAsync(400);
  expect(asked).toContain('/api/state');
});

test('a stream that keeps failing is given up, and tried anew when the tab is shown again', async () => {
  await connectLive();
  for (let i = 0; i < 12; i++) {
    Stream.all.at(-1)?.say('error');
    // Longer than the longest delay of 30 seconds, so each round reaches the next attempt while
    // there is one.
    await vi.advanceTimersByTimeAsync(40_000);
  }
  // Seven errors each bring a new stream and the eighth gives up; the last four come from a stream
  // already let go and are ignored.
  expect(Stream.all).toHaveLength(8);
  expect(Stream.all.every((stream) => stream.closed)).toBe(true);
  liveVisibility();
  await vi.advanceTimersByTimeAsync(0);
  expect(Stream.all).toHaveLength(9);
});
