// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { sendAgeSignal } from './reports.ts';

test('the age band of a store that takes its time is passed on, and nothing else of its answer', async () => {
  vi.useFakeTimers();
  const sent: unknown[] = [];
  vi.stubGlobal('fetch', async (path: string, init: RequestInit) => {
    sent.push([path, JSON.parse(String(init.body))]);
    return new Response('{}');
  });
  // Only a consent of exactly true counts, so 'yes' goes out as false, and the name is dropped.
  const signal = { source: 'play', band: '13-15', parentConsent: 'yes', name: 'Ana' };
  vi.stubGlobal('TolvekNative', {
    ageSignal: () => new Promise((done) => setTimeout(done, 20_000, signal)),
  });
  const done = sendAgeSignal();
  // The clock has to move before the wait on done: the store answers after 20 seconds of fake
  // time, which would otherwise never pass.
  await vi.advanceTimersByTimeAsync(20_000);
  await done;
  expect(sent).toEqual([['/api/age/signal', { source: 'play', band: '13-15', parentConsent: false }]]);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
