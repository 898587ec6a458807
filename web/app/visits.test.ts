// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from './base/board.ts';
import { openState } from './core/disk.ts';
import { clone, DEFAULTS, S } from './core/state.ts';
import { setState } from './core/store.ts';
import { checkReturn, minutePassed } from './visits.ts';

/**
 * Names in the order they were called, from the board's steps and the mocked carryCheck alike.
 */
const asked: string[] = [];
vi.mock('./goals/carry.ts', async (real) => ({
  ...(await real<object>()),
  // The push returns the new length, which is truthy, so checkReturn takes it that there is
  // something to carry and sets the timer for askCarry.
  carryCheck: () => asked.push('carryCheck'),
}));

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 9) });
  localStorage.clear();
  openState();
  // Emptied in place, because the mock and the board's functions hold on to this very array.
  asked.length = 0;
  const names = ['rebalanceIfNeeded', 'replanGoals', 'askCarry', 'revisionTick'] as const;
  for (const name of names) board[name] = () => asked.push(name);
  board.rolloverDay = () => asked.push('rolloverDay');
});
afterEach(() => vi.useRealTimers());

// Each row gives the last open day, the number of starts, the steps expected only on a new day,
// and whether a lapse is left pending. Without a last day there is nothing to roll over, but today
// is still noted and saved.
test.each([
  ['the first day ever', null, 3, [], false],
  ['another look on the same day', '2026-07-06', 3, [], false],
  ['a new day', '2026-07-05', 3, ['rolloverDay', 'carryCheck', 'rebalanceIfNeeded'], true],
  [
    'a new day of somebody who never started',
    '2026-07-05',
    0,
    ['rolloverDay', 'carryCheck', 'rebalanceIfNeeded'],
    false,
  ],
])('%s', (_, last, starts, steps, lapsed) => {
  const state = clone(DEFAULTS);
  state.flags.lastOpenDay = last;
  state.memory.starts = starts;
  setState(state);
  const { rev } = S;
  checkReturn();
  expect(asked).toEqual([...steps, 'replanGoals', 'revisionTick']);
  expect([S.flags.lastOpenDay, S.flags.lapsePending]).toEqual(['2026-07-06', lapsed]);
  // A save takes the lease from the device in somebody's hand.
  expect(S.rev > rev).toBe(last !== '2026-07-06');
  // askCarry hangs on a timer of 1500 ms, so it is missing from the exact list above.
  vi.advanceTimersByTime(1500);
  expect(asked.includes('askCarry')).toBe(steps.length > 0);
});

test('who is still there at midnight begins a new day, but not in the middle of a session', () => {
  const state = clone(DEFAULTS);
  state.flags.lastOpenDay = '2026-07-06';
  setState(state);
  vi.setSystemTime(new Date(2026, 6, 6, 23, 59));
  // Still the day that was last opened, so nothing begins.
  minutePassed(true);
  vi.setSystemTime(new Date(2026, 6, 7, 0, 0));
  S.activeSess = {} as never;
  minutePassed(true);
  expect(asked).toEqual([]);
  S.activeSess = null;
  // The session is over, but nobody has touched the page lately, so the day waits.
  minutePassed(false);
  expect(asked).toEqual([]);
  // The first call moves lastOpenDay to 7 July, and the second then finds no new day.
  minutePassed(true);
  minutePassed(true);
  expect(asked.filter((name) => name === 'rolloverDay')).toHaveLength(1);
});
