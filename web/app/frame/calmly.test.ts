// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { setCalm } from '../core/calm.ts';
import { buddyPlanFrom, type PlanRecord, setPlans } from '../core/plans.ts';
import { setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { askCalmly } from './calmly.ts';

const over = () => document.getElementById('overlays') as HTMLElement;
const open = () => over().replaceChildren(document.createElement('div'));
const close = () => over().replaceChildren();

let asked: string[];
/**
 * The question opens a layer, as a real one would: until close() is called, that layer holds back
 * whatever else waits.
 */
const ask = (name: string) =>
  askCalmly(name, () => {
    asked.push(name);
    open();
  });

beforeEach(() => {
  // The clock has to be faked before the first question, because askCalmly takes both its interval
  // and its times from it.
  vi.useFakeTimers({ now: new Date('2026-11-17T20:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  localStorage.clear();
  replaceState(clone(DEFAULTS));
  // Without this, and with no starts counted, only questions marked `first` would be asked.
  S.onboarded = true;
  asked = [];
});
// The queue and its interval outlive a test. Closing the layer and letting time run empties them,
// and the interval clears itself while its clock is still the fake one.
afterEach(() => {
  close();
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
});

test.each<[string, (is: boolean) => void]>([
  ['something lies over the screen', (is) => (is ? open() : close())],
  [
    'a sitting has just ended',
    (is) => {
      // The hold after a sitting lasts 30 seconds, so it still stands after the 25 that the test
      // waits.
      S.lastSessionEnd = is ? Date.now() : 0;
    },
  ],
  ['it is too much', (is) => setCalm(is ? { until: Date.now() + 3_600_000 } : null)],
  [
    'somebody else is waited for to sail',
    (is) => setPlans(is ? [buddyPlanFrom({ id: 1, state: 'open', sailNow: true }) as PlanRecord] : []),
  ],
])('nothing is asked while %s', (_, set) => {
  set(true);
  ask('one');
  vi.advanceTimersByTime(25_000);
  expect(asked).toEqual([]);
  set(false);
  // Two seconds are four looks. These obstacles don't move `askedAt`, so no pause of 20 seconds
  // follows them.
  vi.advanceTimersByTime(2000);
  expect(asked).toEqual(['one']);
});

test('whoever has just answered for their body gets to what comes next, before anything else asks', () => {
  Object.assign(board, { wbDue: () => true });
  ask('one');
  vi.advanceTimersByTime(25_000);
  Object.assign(board, { wbDue: () => false });
  // While something is due, each look moves `askedAt` on, here to second 25. The pause of 20
  // seconds ends at 45: nothing at 40, the question by 50.
  vi.advanceTimersByTime(15_000);
  expect(asked).toEqual([]);
  vi.advanceTimersByTime(10_000);
  expect(asked).toEqual(['one']);
});

test('what a friend asks comes once the session is put away, and nothing else does', () => {
  setSess({ min: false } as never);
  S.activeSess = {} as never;
  open();
  ask('one');
  askCalmly('friend', () => asked.push('friend'), { working: true });
  vi.advanceTimersByTime(25_000);
  expect(asked).toEqual([]);
  // Put away, the session leaves the hands free, which is enough for `working`. The other question
  // needs quiet(), which fails as long as `sess` or `activeSess` is set.
  setSess({ min: true } as never);
  close();
  vi.advanceTimersByTime(25_000);
  expect(asked).toEqual(['friend']);
  setSess(null);
  S.activeSess = null;
  vi.advanceTimersByTime(25_000);
  expect(asked).toEqual(['friend', 'one']);
});

test('one thing is asked at a time, with a while between two', () => {
  ask('one');
  ask('two');
  // The pause counts from the last look that found the layer open, not from the asking: closed at
  // 60 seconds, the second question comes at 80.
  vi.advanceTimersByTime(60_000);
  close();
  vi.advanceTimersByTime(15_000);
  expect(asked).toEqual(['one']);
  vi.advanceTimersByTime(10_000);
  expect(asked).toEqual(['one', 'two']);
});
