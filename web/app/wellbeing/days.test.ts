// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addDayStr, todayStr } from '../base/days.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { windowFor } from '../day/day-window.ts';
import { energyHigh, energyLow } from '../day/energy.ts';
import { pastBedtime, recentNights, sleepPlan, spanFlip } from '../day/sleep-plan.ts';
import { edgeList } from '../tasks/edges.ts';
import { bedDue } from './evening.ts';
import { overloadNow, overMove } from './overload.ts';
import { heavyWeek, lateNights, noteHeavyDay, recoveryDue, recoveryYes, toggleLightDay } from './recovery.ts';

/**
 * Checks the rules for light days, recovery, overload, sleep and energy against a faked clock in
 * July 2026. Each test writes its settings into the shared state S, moves the clock where the hour
 * matters, then compares what the modules answer. Clock times come back as minutes after midnight,
 * so 1380 is 23:00. State and clock are set afresh before each test, but within one the steps
 * build on each other and their order counts.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2026, 6, day, hour, minute).getTime();
const now = (day: number, hour: number, minute = 0) => vi.setSystemTime(at(day, hour, minute));

/** Nights that end at 07:00, given by when they began: "23:30" is the evening before. */
function slept(...starts: [hour: number, minute: number][]): void {
  S.days = [];
  starts.forEach(([hour, minute], i) => {
    // Three starts become the records of the 7th, 8th and 9th, and S.day is the 10th. A start
    // before noon falls on the next date, so [0, 30] in the record of the 8th is half past
    // midnight on the 9th. The date string has room for one digit, which holds for one to nine
    // nights.
    const day = 10 - starts.length + i;
    S.days?.push({
      date: `2026-07-0${day}`,
      wokeAt: at(day, 7),
      sleptAt: at(hour < 12 ? day + 1 : day, hour, minute),
    });
  });
  S.day = { date: '2026-07-10', wokeAt: at(10, 7), sleptAt: null };
}

beforeEach(() => {
  vi.useFakeTimers({ now: at(6, 10) }); // a Monday
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => true;
});
afterEach(() => vi.useRealTimers());

test('a light day ends earlier, and marks of the past go', () => {
  S.hours = { start: '08:30', end: '18:15' };
  S.lightDays = { '2026-07-01': true };
  toggleLightDay('2026-07-07');
  expect(S.lightDays).toEqual({ '2026-07-07': true });
  // 08:30 to 18:15 is 585 minutes; the light day keeps 351 of them, six tenths, and 510 + 351 =
  // 861. The day after keeps its full end.
  expect([windowFor('2026-07-07').end, windowFor('2026-07-08').end]).toEqual([861, 1095]);
  toggleLightDay('2026-07-05');
  toggleLightDay('2026-07-07');
  expect(S.lightDays).toEqual({});
});

test('three full days, or three late nights, bring one offer a week', () => {
  // With today the 6th these are 28 and 29 June and 2 July. The 28th is already out of reach, so
  // only two count until today is noted; the 29th, seven days back, still does. Noting today twice
  // leaves one entry.
  for (const ago of [8, 7, 4]) noteHeavyDay(addDayStr(todayStr(), -ago));
  expect(heavyWeek()).toBe(false);
  noteHeavyDay(todayStr());
  noteHeavyDay(todayStr());
  expect([S.wbAsk?.['heavy'], recoveryDue()]).toEqual([
    ['2026-06-28', '2026-06-29', '2026-07-02', '2026-07-06'],
    '2026-07-07',
  ]);
  recoveryYes();
  expect([S.lightDays, recoveryDue()]).toEqual([{ '2026-07-07': true }, null]);
  // Seven days after the answer of the 6th the next offer may come.
  now(13, 10);
  S.wbAsk = { ...S.wbAsk, heavy: ['2026-07-10', '2026-07-11', '2026-07-12'] };
  expect(recoveryDue()).toBe('2026-07-14');
});

test('a night is late when a session ends after bedtime, and counts once', () => {
  S.wellbeing = { bedtime: '23:00' };
  now(9, 12);
  // Two nights count: 23:30 and 23:50 belong to the same one, and 00:40 on the 8th to the night
  // before it. 04:01 is too late to belong to a night, and 23:00 sharp is not yet after bedtime.
  for (const when of [at(6, 23, 30), at(6, 23, 50), at(8, 0, 40), at(9, 4, 1), at(8, 23, 0)])
    S.log.push({ at: when, mins: 25 } as never);
  expect(lateNights()).toBe(2);
  S.wellbeing = { bedtime: '23:00', irregular: true };
  expect(lateNights()).toBe(0);
});

test('what is too much for today says what stays and moves the rest to a working day', () => {
  S.hours = { start: '08:00', end: '15:00' };
  S.workDays = [1, 2, 3, 4, 5];
  globalThis.TOLVEK_PLACE = {} as never;
  now(10, 11, 40); // a Friday: 200 minutes left, 160 of them for work
  const task = (id: string, len: number, more: object) =>
    S.tasks.push({ id, name: id, status: 'queued', len, created: 1, deadline: '2026-07-15', ...more });
  task('big', 120, { priority: 3 });
  task('mid', 90, { deadline: '2026-07-14' });
  task('small', 30, {});
  task('sunday', 60, { deadline: '2026-07-12' });
  task('due', 90, { deadline: '2026-07-10' });
  task('someday', 300, { deadline: null });
  // Until the work has been spread over the days, today seems to hold all of it.
  expect(overloadNow()).toBeNull();
  S.flags.lastRebalance = '2026-07-10';
  const over = overloadNow();
  // 300 is big, mid, small and sunday; due and someday are not in the sum. Big and small take 150
  // of the 160 minutes, while mid beside big would need 210. Sunday can't wait for Monday the
  // 13th, as its deadline is the 12th.
  expect(over).toMatchObject({ planned: 300, free: 160, to: '2026-07-13' });
  expect([over?.keep.map((x) => x.id), over?.move.map((x) => x.id)]).toEqual([
    ['big', 'sunday', 'small'],
    ['mid'],
  ]);
  // What is due by then stays, and is named with what does.
  Object.assign(S.tasks.find(({ id }) => id === 'mid') as TaskRecord, { deadline: '2026-07-13' });
  // Nothing is left that may move, so there is no offer, however full the day is.
  expect(overloadNow()).toBeNull();
  task('more', 100, { deadline: '2026-07-15' });
  expect(overloadNow()?.keep.map((x) => x.id)).toContain('mid');
  // A bedtime after midnight doesn't end the day before it has begun.
  Object.assign(S, { window: 'free', wellbeing: { mode: 'balanced', bedtime: '00:30' } });
  expect(overloadNow()).toBeNull();
  Object.assign(S, { window: 'hours', wellbeing: {} });
  overMove('2026-07-13', 'more');
  expect(S.tasks.filter((x) => x.snoozeUntil).map((x) => [x.id, x.snoozeUntil])).toEqual([
    ['more', '2026-07-13'],
  ]);
  expect(overloadNow()).toBeNull();
  // The setup before each test doesn't reset this global, so it would reach the tests that follow.
  delete (globalThis as { TOLVEK_PLACE?: unknown }).TOLVEK_PLACE;
});

test('tonight heads for enough sleep from where sleep has been starting', () => {
  now(10, 12);
  S.wellbeing = { mode: 'balanced', wake: '07:00' };
  const plan = () => [sleepPlan()?.bed, sleepPlan()?.move];
  // 23:00 is eight hours before 07:00.
  expect(plan()).toEqual([1380, 0]);
  slept([23, 0], [23, 10], [23, 20]);
  expect([recentNights().length, ...plan()]).toEqual([3, 1380, 0]);
  slept([23, 30], [0, 30], [1, 0]);
  // The middle start is 00:30, and tonight's bed lies half an hour nearer to 23:00, at midnight.
  // Below, 21:30 moves the other way, to 22:00.
  expect(plan()).toEqual([0, -1]);
  slept([21, 20], [21, 30], [21, 40]);
  expect(plan()).toEqual([1320, 1]);
  S.wellbeing = { mode: 'balanced', wake: '07:00', bedtime: '21:45' };
  expect(plan()).toEqual([1305, 0]);
  // With hours that change there is no bedtime, whatever was set before.
  S.wellbeing = { mode: 'priority', irregular: true, wake: '09:00', bedtime: '21:00' };
  // Half an hour before the stored bedtime of 21:00, when one that still counted would be close.
  now(10, 20, 30);
  expect([sleepPlan(), windowFor('2026-07-13'), edgeList(), bedDue()]).toEqual([
    null,
    { start: 480, end: 1320 },
    [],
    false,
  ]);
});

test('a time typed for the wrong half of the day is seen, a long night is not', () => {
  expect(spanFlip(1410, 1230, 480, 180)).toEqual({ key: 'wake', val: 510 });
  // Ten hours is 600 minutes, exactly 180 over the 420 wanted, and that still passes. Above, 23:30
  // to 20:30 would be 21 hours, and turning the waking time to 08:30 makes it nine.
  expect(spanFlip(1380, 540, 420, 180)).toBeNull();
  expect(spanFlip(null, 540, 420, 180)).toBeNull();
});

test('under Priority the day stands between waking and bed, and bedtime is an edge', () => {
  S.hours = { start: '06:00', end: '23:30' };
  S.wellbeing = { mode: 'priority', wake: '07:30', bedtime: '23:00', sleepH: 8 };
  // The end is eight hours before 07:30, not the stored 23:00. Without sleepH, below, it is 23:00.
  expect(windowFor('2026-07-08')).toEqual({ start: 450, end: 1410 });
  S.wellbeing = { mode: 'priority', wake: '07:00', bedtime: '23:00' };
  expect(windowFor('2026-07-08')).toEqual({ start: 420, end: 1380 });
  now(6, 20);
  expect(edgeList().map((e) => [e.kind, e.mins])).toEqual([['bed', 180]]);
  S.wellbeing = { mode: 'balanced', wake: '07:00', bedtime: '23:00' };
  expect([windowFor('2026-07-08').start, edgeList()]).toEqual([360, []]);
});

test.each([
  [23, 0, false],
  [23, 1, true],
  [5, 0, true],
  [5, 1, false],
])('working late pays nothing extra: %i:%i', (hour, minute, past) => {
  S.wellbeing = { mode: 'balanced', wake: '07:00', bedtime: '23:00' };
  now(6, hour, minute);
  // Past bedtime runs from one minute after 23:00 up to 360 minutes after it, which is 05:00.
  expect(pastBedtime()).toBe(past);
});

test('what was said of energy holds for a while, and contradicts a short night', () => {
  S.wellbeing = { mode: 'balanced' };
  now(10, 9);
  slept([2, 0]);
  expect(energyLow()).toBe(true);
  S.energy = { level: 'okay', at: at(10, 8) };
  expect(energyLow()).toBe(false);
  S.energy = { level: 'high', at: at(10, 6, 30) };
  // Said at 06:30, before the waking at 07:00, it still counts as high but no longer outweighs the
  // short night. Both can be true at once, so neither is the opposite of the other.
  expect([energyLow(), energyHigh()]).toEqual([true, true]);
  S.wellbeing = {};
  expect([energyLow(), energyHigh()]).toEqual([false, false]);
});
