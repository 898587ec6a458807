// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { addDayStr, dayAt } from '../base/days.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import {
  noteWeekProgress,
  setWeekTarget,
  weekDaysSeries,
  weekHistory,
  weekKeyOf,
  weekNow,
  weeksMetSince,
  weekTargetFor,
  weekToFloor,
  weekWindows,
} from './week.ts';

/**
 * The Monday of the week the clock is held in; the tests run on its Thursday.
 */
const MONDAY = '2026-06-15';

/** Days with a sitting in each week, the last one being this week. */
function weeks(...days: number[]): void {
  // weeks(3, 1, 3) fills the weeks of 1, 8 and 15 June, each from its Monday on. A count above 4
  // for the last week would reach past today.
  S.log = days.flatMap((n, i) => {
    const monday = addDayStr(MONDAY, -7 * (days.length - 1 - i));
    return Array.from({ length: n }, (_, d) => ({ at: dayAt(addDayStr(monday, d), 10).getTime(), mins: 25 }));
  });
}

beforeEach(() => {
  vi.useFakeTimers({ now: dayAt('2026-06-18', 12) });
  localStorage.clear();
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => true;
});
afterEach(() => {
  vi.useRealTimers();
  globalThis.TOLVEK_FLAG = undefined;
  // The board is shared by the tests, so a spy left here would hear the next one.
  delete board.track;
});

test.each([
  ['nothing yet', [0], 'unmet', 0],
  ['misses covered by shelter days', [3, 4, 1, 2, 0], 'met met met2 unmet unmet', 0],
  ['the bank holds three', [3, 3, 3, 3, 2], 'met met met met unmet', 3],
  ['a week without a sitting', [3, 3, 3, 0, 4], 'met met met met3 met', 0],
  ['this week is never covered', [3, 3, 3, 2], 'met met met unmet', 3],
])('%s', (_, days, expected, bank) => {
  weeks(...days);
  const history = weekHistory();
  // The number after "met" is the shelter days spent. For 3, 4, 1, 2, 0 the bank goes to 1, then
  // 2; the third week lacks two days and empties it, so the fourth, lacking one, stays unmet.
  const told = history.weeks.map((w) => `${w.met ? 'met' : 'unmet'}${w.sheltered || ''}`);
  expect([told.join(' '), history.bank]).toEqual([expected, bank]);
});

test('a clock that was ahead and an entry of long ago leave this week right', () => {
  weeks(3);
  S.log.push({ at: dayAt('1999-01-01', 12).getTime(), mins: 1 });
  expect(weekNow()).toMatchObject({ days: 3, met: true });
  // 599 weeks back and this one. Without that limit the walk would begin in 1999.
  expect(weekHistory().weeks).toHaveLength(600);
  S.log = [{ at: dayAt('2026-07-20', 12).getTime(), mins: 1 }];
  // The only sitting lies in a week still to come, so the walk has no week to visit and weekNow
  // falls back to an empty one.
  expect([weekHistory().weeks, weekNow()]).toEqual([[], { days: 0, target: 3, met: false, bank: 0 }]);
});

test('a week runs from Monday to Sunday', () => {
  expect(weekKeyOf(dayAt('2026-06-21', 23, 30).getTime())).toBe(MONDAY);
  expect(weekKeyOf(dayAt('2026-06-22', 0, 10).getTime())).toBe('2026-06-22');
  expect(weekKeyOf(dayAt('2026-10-25', 3).getTime())).toBe('2026-10-19');
  // Last week is full, and none of it may light a window of this one.
  weeks(7, 2);
  expect(weekWindows().map((w) => `${w.lit ? 'lit' : '-'}${w.today ? ' today' : ''}`)).toEqual([
    'lit',
    'lit',
    '-',
    '- today',
    '-',
    '-',
    '-',
  ]);
});

test('a target holds from its week on', () => {
  weeks(4, 4);
  // Number('') is 0, so the empty string is turned away on its own account.
  for (const odd of [6, 2, '', 'x']) setWeekTarget(odd);
  expect(S.weekTargets).toEqual([]);
  setWeekTarget(5);
  setWeekTarget('4');
  // Text is taken as a number, and the second choice of a week replaces the first.
  expect(S.weekTargets).toEqual([{ from: MONDAY, n: 4 }]);
  // The week before keeps the target it had; four days meet the new one of this week.
  expect([weekTargetFor(addDayStr(MONDAY, -7)), weekNow().met]).toEqual([3, true]);
  setWeekTarget(5);
  expect(weekNow().met).toBe(false);
  weekToFloor();
  expect(weekNow().target).toBe(3);
  S.weekTargets = Array.from({ length: 40 }, (_, i) => ({ from: addDayStr(MONDAY, -7 * (40 - i)), n: 5 }));
  setWeekTarget(4);
  // The list was full, so the new choice pushes out the oldest. The week that one began, 280 days
  // back, has no choice left and falls to the floor of 3.
  expect([S.weekTargets.length, weekTargetFor(addDayStr(MONDAY, -280))]).toEqual([40, 3]);
});

test('readers for other screens, and the target told once', () => {
  weeks(3, 1, 3);
  // Weeks before the first sitting are filled with 0. The middle week lacks two days with only one
  // in the bank, so it isn't met.
  expect([weekDaysSeries(5), weeksMetSince(addDayStr(MONDAY, -7))]).toEqual([[0, 0, 3, 1, 3], 1]);
  const told = vi.fn();
  board.track = told;
  noteWeekProgress(2);
  // Three days were there before, so the target isn't crossed again.
  noteWeekProgress(3);
  expect(told.mock.calls).toEqual([['week_target_met', { target: 3, days: 3 }]]);
});
