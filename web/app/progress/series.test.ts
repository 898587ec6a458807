/*
 * Checks the figures by day and by week, and the line drawn under them, against work written
 * straight into S. Each test starts from a clone of DEFAULTS with the clock held at 10:00 on
 * Tuesday 16 June 2026, and the expected days follow from that moment unless a test moves it. The
 * flag on globalThis turns the line into a running total, so it is taken off after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { paceMinPerWeek } from './room.ts';
import { daysShownUp, doneByDay, focusByDay, lastDays, weekPair } from './series.ts';
import { sparklineSVG } from './sparkline.ts';

/**
 * Months count from 0, so 5 is June.
 */
const at = (day: number, hour = 12, minute = 0) => new Date(2026, 5, day, hour, minute).getTime();

beforeEach(() => {
  vi.useFakeTimers({ now: at(16, 10) });
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
  globalThis.TOLVEK_FLAG = undefined;
});

test('a sitting counts on the day it ended, and nonsense adds no minutes', () => {
  const entries = [
    { at: at(15, 0, 10), mins: 50 },
    { at: at(16, 9), mins: 25 },
    { at: at(14), mins: -5 },
    { at: at(13), mins: 'x' },
    { at: 0, mins: 90 },
    null,
  ];
  S.log = entries as never;
  // The four days are the 13th to the 16th. The sitting that ended at 00:10 lands whole on the
  // 15th, though most of it was on the 14th.
  expect(focusByDay(4)).toEqual([0, 0, 50, 25]);
  // Rows with unusable minutes still make their day count; only the row at 0 and the null are
  // dropped.
  expect(daysShownUp()).toBe(4);
  S.tasks = [
    { status: 'done', doneAt: at(16, 8) },
    { status: 'done', doneAt: 0 },
    { status: 'queued', doneAt: at(16, 8) },
  ] as never;
  expect(doneByDay(2)).toEqual([0, 1]);
});

test('the last days are distinct when the clocks change', () => {
  // Where the clocks go back on 25 October 2026 that day has 25 hours, and steps of a fixed 24
  // hours could name one date twice.
  vi.setSystemTime(new Date(2026, 9, 26, 0, 30));
  const days = lastDays(14);
  expect([new Set(days).size, days[0], days[13]]).toEqual([14, '2026-10-13', '2026-10-26']);
});

test('this week is compared with the same stretch of the last', () => {
  S.log = [
    { at: at(8, 9), mins: 10 },
    { at: at(9, 11), mins: 20 },
    { at: at(15, 9), mins: 40 },
  ];
  // 34 hours of this week have passed, so last week is counted up to Tuesday 10:00 and the 20
  // minutes at 11:00 stay out.
  expect(weekPair()).toEqual({ now: 40, before: 10, ready: true });
  vi.setSystemTime(at(15, 23, 59));
  expect(weekPair().ready).toBe(false);
});

test('a week is the mean of this one and those before it that had any', () => {
  S.log = [
    { at: at(8, 9), mins: 300 },
    { at: at(16, 9), mins: 100 },
  ];
  expect(paceMinPerWeek()).toBe(200);
});

test('the line runs along the floor without work, and holds or rises where it is a running total', () => {
  const ys = (values: number[]) => {
    const trace = /trace" d="M([^"]*)"/.exec(sparklineSVG(values, 1))?.[1] ?? '';
    return trace.split(' L').map((p) => p.split(',')[1]);
  };
  // The scale never tops out below 1, so all zeros don't divide by zero.
  expect(ys([0, 0, 0])).toEqual(['35.0', '35.0', '35.0']);
  expect(ys([2, 0, 3])).toEqual(['13.0', '35.0', '2.0']);
  globalThis.TOLVEK_FLAG = () => true;
  // The totals are 2, 2 and 5, and 2 of 5 stands at 35 - 0.4 × 33 = 21.8.
  expect(ys([2, 0, 3])).toEqual(['21.8', '21.8', '2.0']);
  // A single value has no span to run along and is put in the middle: 2 + 83 / 2.
  expect(sparklineSVG([4], 2)).toContain('M43.5,2.0');
});
