// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../../base/board.ts';
import { dev } from '../device.ts';
import { openState } from '../disk.ts';
import { openKnown, unsent } from '../known.ts';
import { lockedBy } from '../lease.ts';
import { S } from '../state.ts';
import { save } from '../store.ts';
import { FakeStore } from '../testing/world.ts';
import { pushCloud, pushOnce, syncNow } from './exchange.ts';
import { heldBack } from './network.ts';

interface Asked {
  at: number;
  method: string;
  keepalive: boolean;
  body: Record<string, unknown>;
}
const asked: Asked[] = [];
/** Status and body, one for each request; the last one is given from then on. */
let answers: [status: number, body: object][] = [];

beforeEach(() => {
  vi.useFakeTimers();
  // Fixes the random parts: the first wait after a join is 80 ms × (0.5 + 0.5) = 80 ms, and a
  // failed push is tried again after 4000 + 0.5 × 4000 = 6000 ms.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  localStorage.clear();
  localStorage.setItem('tolvek.token', 't');
  // Without both a token and a user with an id, `mine` in exchange.ts is false and nothing would
  // be sent.
  localStorage.setItem('tolvek.user', '{"id":1}');
  asked.length = 0;
  const from = Date.now();
  vi.stubGlobal('fetch', async (_: string, init: RequestInit) => {
    const body = JSON.parse(String(init.body ?? '{}')) as Record<string, unknown>;
    asked.push({ at: Date.now() - from, method: init.method ?? 'GET', keepalive: !!init.keepalive, body });
    const [status, said] = (answers.length > 1 ? answers.shift() : answers[0]) as [number, object];
    return new Response(JSON.stringify(said), { status });
  });
  openState();
  openKnown();
  S.tasks.push({ id: 'a', name: 'Call the bank', status: 'queued', sessionsDone: 0, spentMin: 0 } as never);
  save();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // `board` is shared by the tests: a handler left on it could be called in the next one.
  for (const key of Object.keys(board)) delete board[key as keyof typeof board];
});

const newer = { rev: 5, data: { rev: 5, tasks: [{ id: 'b', name: 'Water the plants', status: 'queued' }] } };

// 60 s is cut to the 30 s limit; undefined becomes NaN, which isn't above 0, so 5 s are taken.
test.each([
  [2, 2000],
  [60, 30_000],
  [undefined, 5000],
])('told to wait %s seconds, the next try comes after %s ms', async (retryAfterSec, ms) => {
  answers = [
    [429, { retryAfterSec }],
    [200, { rev: 1 }],
  ];
  const done = pushOnce();
  await vi.advanceTimersByTimeAsync(ms);
  expect(await done).toBe(true);
  expect(asked.map((a) => a.at)).toEqual([0, ms]);
});

test('a newer copy is joined and sent; one that would be emptied is not fetched for ever', async () => {
  answers = [
    [409, { server: newer }],
    [200, { rev: 9 }],
  ];
  const done = pushOnce();
  await vi.advanceTimersByTimeAsync(100);
  expect(await done).toBe(true);
  // The first try knew of no server copy; joining revision 5 made that the base of the second.
  expect([asked[0]?.body['base'], asked[1]?.body['base']]).toEqual([null, 5]);
  expect(S.tasks.map((task) => task.id).sort()).toEqual(['a', 'b']);
  expect([dev().serverRev, dev().lastPushedRev]).toEqual([9, S.rev]);

  asked.length = 0;
  // This single answer is given to each try. The first refusal is joined and tried again after 80
  // ms, the second ends the push; the later retry, 6 s away, falls outside the 1000 ms.
  answers = [[409, { code: 'would_empty', server: newer }]];
  const refused = pushOnce();
  await vi.advanceTimersByTimeAsync(1000);
  expect(await refused).toBe(false);
  expect(asked).toHaveLength(2);
});

test('work is not held back by another device in charge: it is joined, and this one takes over', async () => {
  answers = [
    [423, { holder: 'iPhone' }],
    [200, newer],
    [200, { rev: 9 }],
  ];
  const done = pushOnce();
  await vi.advanceTimersByTimeAsync(100);
  expect(await done).toBe(true);
  // The refusal is followed by fetching the account's copy. Only after that is joined does the
  // second PUT carry `force`, so taking charge doesn't overwrite what the other device did.
  expect(asked.map((a) => [a.method, a.body['force']])).toEqual([
    ['PUT', undefined],
    ['GET', undefined],
    ['PUT', true],
  ]);
  expect(lockedBy()).toBeNull();
});

/** Another device's work came in, and then its plan of the day, which kept the revision. */
const saved = (rev: number) => ({ rev: rev + 9, data: { ...newer.data, rev: rev + 5 } });

test('a device that only worked out today’s plan takes the account from nobody', async () => {
  answers = [[200, { rev: 1 }]];
  await pushOnce();
  answers = [[409, { server: saved(S.rev) }]];
  // Taken now, as joining may change `S.rev`. If that is 3, the server's copy comes as revision 12
  // with data of revision 8, and 8 is what the third request must carry: working out the plan
  // counts as no edit.
  const edited = S.rev + 5;
  expect(await pushOnce()).toBe(true);
  expect(S.tasks.map((task) => task.id)).toEqual(['b']);
  expect(asked).toHaveLength(2);
  await pushOnce();
  expect(asked[2]?.body['rev']).toBe(edited);
});

test('what had got in although no answer came is not sent again', async () => {
  answers = [[500, {}]];
  await pushOnce();
  // The server holds just what the failed try had sent. Joining it leaves nothing owed, so the
  // push ends as in without a third request.
  answers = [[409, { server: { rev: S.rev, data: asked[0]?.body['data'] } }]];
  expect(await pushOnce()).toBe(true);
  expect([asked.length, unsent()]).toEqual([2, false]);
});

test('a copy that was on its way while a newer one got in is not taken for the newest', async () => {
  answers = [[200, { rev: 1 }]];
  await pushOnce();
  const older = { ...saved(S.rev), data: structuredClone(S) };
  let arrive: () => void = () => undefined;
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', async (path: string, init: RequestInit) => {
    const answer = await fetch(path, init);
    // Only pulls are held, since they pass no method; the push below goes through at once.
    if (!init.method) await new Promise<void>((done) => (arrive = done));
    return answer;
  });
  answers = [[200, older]];
  const pull = syncNow();
  await vi.advanceTimersByTimeAsync(0);
  S.tasks.push(newer.data.tasks[0] as never);
  save();
  answers = [[200, { rev: older.rev + 1 }]];
  // Leaving pushes skip the queue, so this one gets in while the pull still hangs, and moves
  // `known.seen`.
  await pushCloud({ leaving: true });
  answers = [[200, { rev: older.rev + 1, data: structuredClone(S) }]];
  // Frees the first pull's answer, which lacks task b. `syncOnce` sees that `known.seen` has
  // changed and asks again; `arrive` then belongs to that second request.
  arrive();
  await vi.advanceTimersByTimeAsync(0);
  expect(S.tasks.map((task) => task.id)).toEqual(['a', 'b']);
  arrive();
  expect(await pull).toBe(true);
});

test('a full store keeps nothing from being sent, nor the device from knowing it', async () => {
  const store = new FakeStore();
  for (const key of Object.keys(localStorage)) store.items.set(key, localStorage.getItem(key) as string);
  store.full = true;
  vi.stubGlobal('localStorage', store);
  S.name = 'Ada';
  save();
  answers = [[200, { rev: 1 }]];
  expect([await pushOnce(), unsent()]).toEqual([true, false]);
});

test('a copy goes to nobody’s account while it isn’t known whose it is', async () => {
  localStorage.removeItem('tolvek.user');
  openState();
  answers = [[200, newer]];
  await Promise.all([pushOnce(), syncNow()]);
  expect(asked).toEqual([]);
});

test('an account in which nothing was ever saved can be sent', async () => {
  localStorage.removeItem('tolvek.v1');
  openState();
  answers = [[200, { rev: 1 }]];
  await pushOnce();
  expect(asked[0]?.body['rev']).toBeGreaterThan(0);
});

test('newer code has saved the account: nothing is written over it, and the page is renewed', async () => {
  answers = [[426, {}]];
  board.stateAhead = vi.fn();
  expect(await pushOnce()).toBe(false);
  expect(board.stateAhead).toHaveBeenCalledOnce();
  expect(asked).toHaveLength(1);
});

test('a copy that the server calls too large stays here, and the screen says so until one gets in', async () => {
  answers = [
    [413, { code: 'tooBig' }],
    [200, { rev: 1 }],
  ];
  // The order in the array matters: `heldBack` is a live import, read only after the awaited push
  // has set it.
  expect([await pushOnce(), heldBack, unsent()]).toEqual([false, 'tooLarge', true]);
  expect([await pushOnce(), heldBack, unsent()]).toEqual([true, null, false]);
});

test('the push of a leaving page says so, outlives it, and goes once', async () => {
  answers = [[200, { rev: 1 }]];
  await Promise.all([pushCloud({ leaving: true }), pushCloud({ leaving: true })]);
  expect(asked.map((a) => [a.keepalive, a.body['leaving']])).toEqual([[true, true]]);
  // Counted as it is sent: browsers refuse a larger one altogether.
  S.reflections.push({ at: 1, day: '2026-07-06', note: 'я'.repeat(35_000) } as never);
  save();
  // The note's 35,000 letters take two bytes each in UTF-8. That makes 70,000 bytes, over the
  // 60,000 that api.ts lets outlive a page, though a count of characters would stay below it. So
  // the request goes without `keepalive`.
  await pushCloud({ leaving: true });
  expect(asked[1]?.keepalive).toBe(false);
});

test('pushes asked for while one waits share it; a failure tries again every few seconds, and after minutes the screen says so', async () => {
  answers = [[200, { rev: 1 }]];
  // Until a pull has succeeded, a queued push pulls first. This gets it over with, so the three
  // pushes below cost one request.
  await syncNow();
  asked.length = 0;
  await Promise.all([pushCloud(), pushCloud(), pushCloud()]);
  expect(asked).toHaveLength(1);
  board.pushCloud = pushCloud;
  answers = [[500, {}]];
  S.name = 'Ada';
  save();
  await vi.advanceTimersByTimeAsync(100_000);
  const gaps = asked.slice(1).map((a, i) => Math.round((a.at - (asked[i]?.at ?? 0)) / 1000));
  // The first gap runs from the earlier success to the first failure, so it isn't a retry and is
  // left out.
  expect(gaps.slice(1).every((gap) => gap === 6)).toBe(true);
  expect(heldBack).toBe(null);
  await vi.advanceTimersByTimeAsync(100_000);
  // The 21st miss in a row is the first to find 20 counted, 20 × 6 s = 120 s after the first one:
  // too late for the check at 100 s, and well before this one.
  expect(heldBack).toBe('refused');
  answers = [[200, { rev: 2 }]];
  await vi.advanceTimersByTimeAsync(200_000);
  expect([heldBack, unsent()]).toEqual([null, false]);
});
