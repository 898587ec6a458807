/*
 * Starts real servers with their data in memory, on whatever port is free, and breaks requests off
 * or stops the server while one is under way. What counts is what the sender gets, how soon the
 * stop is done and what reaches console.error.
 */
import { request } from 'node:http';
import { setTimeout as pause } from 'node:timers/promises';
import { afterEach, expect, test, vi } from 'vitest';
import { readSettings } from './base/settings.ts';
import { Thread } from './base/thread.ts';
import { startServer } from './main.ts';

// The spies sit on console and Thread.prototype, which the tests share.
afterEach(() => vi.restoreAllMocks());

test.each(['waits', 'has left'])('a stop lets a request finish whose sender %s', async (sender) => {
  const complaints = vi.spyOn(console, 'error');
  const settings = readSettings(['--port=0', '--data=:memory:', '--test', '--weather=off'], {});
  const { url, stop } = await startServer(settings);
  const post = (path: string, token: string, signal: AbortSignal | null = null) =>
    fetch(url + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
      body: '{"zone":"UTC","calls":[{"fn":"intent.split","args":["call mum"]}]}',
      signal,
    });
  const { token } = (await (await post('/test/account', '')).json()) as { token: string };
  const { answer: work } = Thread.prototype;
  // Fulfilled once the work reaches a thread, so that the stop below surely comes in the middle of
  // it.
  const underWay = new Promise<void>((begun) => {
    vi.spyOn(Thread.prototype, 'answer').mockImplementation(function (this: Thread, body) {
      begun();
      return work.call(this, body);
    });
  });
  const leaving = new AbortController();
  const answer = post('/api/engine', token, leaving.signal).then(
    ({ status }) => status,
    () => 'none',
  );
  await underWay;
  if (sender === 'has left') leaving.abort();
  // Not awaited yet, as the answer must come while the server is stopping. The time is noted the
  // moment the stop is done.
  const stopped = stop().then(() => performance.now());
  expect(await answer).toBe(sender === 'waits' ? 200 : 'none');
  const answered = performance.now();
  // The connection that the answer came by is kept open for seconds.
  expect((await stopped) - answered).toBeLessThan(2000);
  // A complaint could still come after the stop, so it gets half a second to show up.
  await pause(500);
  expect(complaints).not.toHaveBeenCalled();
});

test('a request that breaks off leaves one line in the log', async () => {
  const complaints = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const { url, stop } = await startServer(readSettings(['--port=0', '--data=:memory:', '--test'], {}));
  // 500 bytes are promised and 12 sent, so the server is still waiting for the rest when the
  // connection goes.
  const headers = { 'Content-Type': 'application/json', 'Content-Length': '500' };
  const sent = request(`${url}/api/auth/login`, { method: 'POST', headers }).on('error', () => undefined);
  sent.write('{"username":', () => setTimeout(() => sent.destroy(), 50));
  await vi.waitFor(() => expect(complaints).toHaveBeenCalled());
  await stop();
  expect(complaints.mock.calls).toEqual([[expect.stringMatching(/POST \/api\/auth\/login broke off$/)]]);
});
