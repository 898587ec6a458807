// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../../base/board.ts';
import { dev } from '../device.ts';
import { openState } from '../disk.ts';
import { lockedBy } from '../lease.ts';
import { S } from '../state.ts';
import { save } from '../store.ts';
import { openExchange, pushCloud, pushOnce, syncNow } from './exchange.ts';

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
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  localStorage.clear();
  localStorage.setItem('tolvek.token', 't');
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
  openExchange();
  S.tasks.push({ id: 'a', name: 'Call the bank', status: 'queued' } as never);
  save();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  for (const key of Object.keys(board)) delete board[key as keyof typeof board];
});

const newer = { rev: 5, data: { rev: 5, tasks: [{ id: 'b', name: 'Water the plants', status: 'queued' }] } };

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
  expect([asked[0]?.body['base'], asked[1]?.body['base']]).toEqual([null, 5]);
  expect(S.tasks.map((task) => task.id).sort()).toEqual(['a', 'b']);
  expect([dev().serverRev, dev().lastPushedRev]).toEqual([9, S.rev]);

  asked.length = 0;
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
  expect(asked.map((a) => [a.method, a.body['force']])).toEqual([
    ['PUT', undefined],
    ['GET', undefined],
    ['PUT', true],
  ]);
  expect(lockedBy()).toBeNull();
});

test('newer code has saved the account: nothing is written over it, and the page is renewed', async () => {
  answers = [[426, {}]];
  board.stateAhead = vi.fn();
  expect(await pushOnce()).toBe(false);
  expect(board.stateAhead).toHaveBeenCalledOnce();
  expect(asked).toHaveLength(1);
});

test('the push of a leaving page says so, outlives it, and goes once', async () => {
  answers = [[200, { rev: 1 }]];
  await Promise.all([pushCloud({ leaving: true }), pushCloud({ leaving: true })]);
  expect(asked.map((a) => [a.keepalive, a.body['leaving']])).toEqual([[true, true]]);
  S.reflections.push({ at: 1, day: '2026-07-06', note: 'x'.repeat(60_000) } as never);
  save();
  await pushCloud({ leaving: true });
  expect(asked[1]?.keepalive).toBe(false);
});

test('pushes asked for while one waits share it; a failure tries again more and more rarely', async () => {
  answers = [[200, {}]];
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
  expect(gaps).toEqual([1, 6, 12, 24, 48]);
});
