// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { initCloud } from '../account/cloud.ts';
import { board } from '../base/board.ts';
import { openState } from '../core/disk.ts';
import { forgetOnDevice } from '../core/once-was.ts';
import { sendReports } from './report.ts';

// Storage is emptied as well, since the test signs in and keeps its reports there.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
});

test('a report that an earlier version kept for a connection goes with the next start that has one, once', async () => {
  // Has to be on before the first start, so that timers set during it are under the test's
  // control.
  vi.useFakeTimers();
  localStorage.setItem('tolvek.token', 't');
  localStorage.setItem('tolvek.user', '{"id":1}');
  const kept = [{ username: 'bo', reason: 'rude', surface: 'chat' }];
  localStorage.setItem('tolvek.reports', JSON.stringify(kept));
  // The test never calls the function itself: it has to be reached by way of the board during a
  // start.
  board.sendReports = sendReports;
  let down = true;
  const sent: unknown[] = [];
  vi.stubGlobal('fetch', async (path: string, { body }: RequestInit = {}) => {
    if (path !== '/api/report') return Response.json({ rev: 1 });
    // This is how `fetch` fails without a connection: it rejects and gives no status.
    if (down) throw new TypeError('Failed to fetch');
    sent.push(JSON.parse(String(body)));
    return Response.json({});
  });
  // Time is moved on twice: once so that the opening can finish, and again for what it leaves
  // running.
  const start = async () => {
    forgetOnDevice();
    openState();
    const opened = initCloud();
    await vi.advanceTimersByTimeAsync(2000);
    await opened;
    await vi.advanceTimersByTimeAsync(2000);
  };
  await start();
  expect(JSON.parse(localStorage.getItem('tolvek.reports')!)).toEqual(kept);
  down = false;
  // The second start with a connection must send nothing more, so `sent` still equals the one
  // report.
  await start();
  await start();
  expect(sent).toEqual(kept);
  expect(localStorage.getItem('tolvek.reports')).toBeNull();
});
