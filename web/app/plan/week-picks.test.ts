/*
 * Tests when the week plan is offered, how picks are limited and turned into priorities, and how
 * the open time of a day is measured.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { openTime } from './day-field.ts';
import { pickForWeek, weekApplyFocus, weekFocusIds, weekPlanDue, weekPlanMark } from './week-picks.ts';

beforeEach(() => {
  // A Sunday, the weekday of the offer when none is set. The week ahead therefore begins on Monday
  // the 19th.
  vi.useFakeTimers({ now: new Date('2026-10-18T12:00') });
  replaceState(clone(DEFAULTS));
  S.tasks = ['a', 'b', 'c', 'd'].map((id) => ({
    id,
    name: id,
    status: 'queued',
    priority: id === 'd' ? 3 : 2,
  }));
});
afterEach(() => vi.useRealTimers());

test('the offer comes on its day, once for each week, and not before the first questions', () => {
  S.obqDone = true;
  expect(weekPlanDue()).toBe(true);
  weekPlanMark();
  expect([weekPlanDue(), S.weekPlan?.last]).toEqual([false, '2026-10-19']);
  // One Sunday later the week ahead begins on the 26th, so the mark for the 19th no longer holds
  // the offer back.
  vi.setSystemTime(new Date('2026-10-25T12:00'));
  expect(weekPlanDue()).toBe(true);
  S.obqDone = false;
  expect(weekPlanDue()).toBe(false);
  S.obqDone = true;
  S.weekPlan = { ...S.weekPlan, day: 3 };
  expect(weekPlanDue()).toBe(false);
});

test('three picks at most, and they count most', () => {
  expect(weekFocusIds()).toEqual(['d']);
  // The picks start from "d", which already matters most. "a" and "b" make three, and "c" is
  // turned away.
  for (const id of ['a', 'b', 'c']) pickForWeek(id);
  expect(weekFocusIds()).toEqual(['d', 'a', 'b']);
  // A second pick lets go of "d", yet its priority stays 3 below: applying the picks raises
  // priorities and lowers none.
  pickForWeek('d');
  for (const task of S.tasks) task.prioBy = 'tolvek';
  weekApplyFocus();
  expect(S.tasks.map((t) => t.priority)).toEqual([3, 3, 2, 3]);
  // It was somebody's own choice.
  expect(S.tasks.map(({ prioBy }) => prioBy)).toEqual([undefined, undefined, 'tolvek', 'tolvek']);
});

// In the first case the gaps are 60 minutes each, 180 together, and the earliest wins. In the
// last, the block from 560 to 600 lies within the other, so 160 of the 300 minutes are taken and
// 140 are clear.
test.each([
  [
    'the earlier of two equal gaps',
    [
      [600, 660],
      [720, 780],
    ],
    { clear: 180, open: [540, 600] },
  ],
  [
    '44 minutes are no stretch',
    [
      [540, 616],
      [660, 840],
    ],
    { clear: 44, open: null },
  ],
  [
    'blocks over one another',
    [
      [540, 700],
      [560, 600],
    ],
    { clear: 140, open: [700, 840] },
  ],
] as const)('open time: %s', (_, blocks, { clear, open }) => {
  const spans = blocks.map(([from, to]) => ({ from, to }));
  expect(openTime(spans, { from: 540, to: 840 })).toEqual({
    clear,
    open: open && { from: open[0], to: open[1] },
  });
});
