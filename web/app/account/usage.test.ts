// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { setToken, setUser } from '../core/device.ts';
import { flushTrack, setTracking, track } from './usage.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('the newest 40 wait, 20 go at a time, and a no drops them all', () => {
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 23, 59, 40) });
  const asked = vi.fn(async (_: string, __: RequestInit) => new Response('{}'));
  vi.stubGlobal('fetch', asked);
  const events = () =>
    asked.mock.calls.flatMap(
      ([, { body }]) => JSON.parse(String(body)).events as { props: { n: number }; h: number }[],
    );
  // Without a token noting() is false, so this event is neither queued nor starts the timer. Nine
  // seconds is past the wait of eight.
  track('task_added', { n: 0 });
  vi.advanceTimersByTime(9000);
  expect(asked).not.toHaveBeenCalled();

  setToken('t');
  setUser({ id: 1 });
  // Of 45 events the queue keeps the last 40, n = 6 to 45. The timer fires once and takes 20 of
  // them, 6 to 25; no new event starts it again, so 26 to 45 stay behind.
  for (let n = 1; n <= 45; n++) track('task_added', { n });
  vi.advanceTimersByTime(20_000);
  expect(events().map(({ props }) => props.n)).toEqual(Array.from({ length: 20 }, (_, i) => i + 6));
  // The hour in which it happened, not the one in which it was sent.
  expect(events()[0]?.h).toBe(23);

  setTracking(false);
  // Switched on again, so that only the emptied queue can be what keeps the next flush from
  // sending.
  setTracking(true);
  flushTrack(true);
  expect(asked).toHaveBeenCalledTimes(1);
  track('task_completed');
  flushTrack(true);
  expect(asked.mock.calls[1]?.[1].keepalive).toBe(true);
  // For a minor the event isn't even queued, so the count stays at two.
  setUser({ id: 1, isMinor: true });
  track('task_completed');
  flushTrack();
  expect(asked).toHaveBeenCalledTimes(2);
});
