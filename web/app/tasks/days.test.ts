// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import { mergeTasks } from '../core/records/task.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { daysOf, minutesOn } from './days.ts';
import { placeMinutes, taskDay } from './measures.ts';
import { rebalanceIfNeeded, spreadNew } from './rebalance.ts';
import { resizeTask } from './resize.ts';
import { moveTaskTo } from './timed.ts';

const at = (text: string) => vi.setSystemTime(new Date(text));
const task = (more: Partial<TaskRecord> = {}): TaskRecord => ({
  id: 'essay',
  name: 'Essay',
  status: 'queued',
  created: 1,
  len: 50,
  ...more,
});
const hours = (n: number, more: Partial<TaskRecord> = {}) =>
  task({ estMode: 'hours', estMin: n * 60, ...more });
/**
 * Looked up anew on each call, so it still finds the right record after a test replaces S.tasks.
 */
const essay = () => S.tasks[0] as TaskRecord;
/**
 * Day of the month and minutes, in the order the days were laid, so a comparison checks the order
 * as well.
 */
const laid = (of = essay()) => [...daysOf(of)].map(([day, min]) => `${day.slice(-2)}: ${min}`);

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-11-16T09:00') }); // a Monday
  replaceState(clone(DEFAULTS));
  install(globalThis, { zone: 'UTC', uid: () => 'id' });
  vi.stubGlobal('TOLVEK_FLAG', () => true);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('long work is dealt over the days before it is due, and anew for what is left the next morning', () => {
  S.tasks = [hours(8, { deadline: '2026-11-20' })];
  // An account whose day was spread before there was any dealing.
  S.flags.lastRebalance = '2026-11-16';
  // Not dealt yet, so the first day shows only the fixed share of 120 out of 480 minutes.
  expect(laid()).toEqual(['16: 120']);
  rebalanceIfNeeded();
  // The four days add up to the full 480, and the deadline day itself gets none.
  expect(laid()).toEqual(['16: 150', '17: 150', '18: 100', '19: 80']);
  // What is worked goes off today's, and beyond that off the last.
  const work = (mins: number) => {
    // The worked entries carry the time, from which doneOn tells what was done today. Both fields
    // are set to the same amount so that they agree.
    essay().worked = [{ at: Date.now(), mins }];
    essay().spentMin = mins;
  };
  work(50);
  // 430 are left and the later days hold 330, so today keeps 100.
  expect(laid()).toEqual(['16: 100', '17: 150', '18: 100', '19: 80']);
  work(200);
  // 280 are left, less than the 330 laid ahead. Today drops out, the 17th and 18th take 250, and
  // the 19th gets the last 30 instead of 80.
  expect(laid()).toEqual(['17: 150', '18: 100', '19: 30']);
  expect(minutesOn(essay())).toBe(0);
  // Spread once more that day, today asks for no more of it.
  S.flags.lastRebalance = null;
  rebalanceIfNeeded();
  expect(minutesOn(essay())).toBe(0);
  work(0);
  at('2026-11-17T08:00');
  rebalanceIfNeeded();
  // All 480 are owed again, now over three days instead of four.
  expect(laid()).toEqual(['17: 200', '18: 150', '19: 130']);
});

test('another length, deadline or day asks anew', async () => {
  S.tasks = [hours(8, { deadline: '2026-11-20' })];
  await spreadNew(S.tasks);
  const first = laid();
  at('2026-11-16T09:01');
  resizeTask(essay(), 600);
  await spreadNew(S.tasks);
  expect(laid()).not.toEqual(first);
  essay().deadline = '2026-11-18';
  await spreadNew(S.tasks);
  // Only two days remain before the deadline, so each takes 300, although more than 240 counts as
  // too long for one day.
  expect(laid()).toEqual(['16: 300', '17: 300']);
  essay().deadline = '2026-11-20';
  moveTaskTo(essay(), '2026-11-18');
  // The old dealing begins on the 16th and the task now on the 18th, so dealtDays rejects it and
  // the work is dealt again.
  rebalanceIfNeeded();
  expect(laid()).toEqual(['18: 300', '19: 300']);
});

test('without a deadline today has two hours of it, and what fits into a day has one day', () => {
  S.tasks = [hours(8)];
  rebalanceIfNeeded();
  expect(laid()).toEqual(['16: 120']);
  Object.assign(essay(), { spentMin: 50, worked: [{ at: Date.now(), mins: 50 }] });
  // Today's share is 120 less the 50 already done. The other 360 of the 430 stand on no day, as no
  // deadline says when they must be done.
  expect([laid(), placeMinutes(essay())]).toEqual([['16: 70'], 430]);
  // Exactly 240 is not over the limit, so it stays whole on one day.
  expect(laid(hours(4))).toEqual(['16: 240']);
});

test('what is due by an hour stands there, or on the working day before where that has no room for it', () => {
  S.hours = { start: '09:00', end: '17:00' };
  const due = (hour: string, minutes: number) => task({ dueAt: `2026-11-23T${hour}`, len: minutes });
  S.tasks = [due('12:00', 90)];
  expect(taskDay(essay())).toBe('2026-11-23');
  S.timetable = [{ id: 'l', name: 'Lecture', day: 1, start: '10:00', end: '12:00' }];
  S.workDays = [1, 2, 3, 4, 5];
  // The lecture leaves only 09:00 to 10:00 free before noon, too little for 90 minutes. The 23rd
  // is a Monday, so the working day before is Friday the 20th.
  expect(taskDay(essay())).toBe('2026-11-20');
  S.tasks = [due('14:00', 150), { ...due('13:00', 60), id: 'sooner' }];
  // Around the lecture, 09:00 to 14:00 has 180 free minutes, and the two tasks need 210. The one
  // due sooner keeps the day and the other moves back.
  expect(S.tasks.map(taskDay)).toEqual(['2026-11-20', '2026-11-23']);
  // Never before today, and once its hour has gone it is today's.
  at('2026-11-22T09:00');
  expect(taskDay(essay())).toBe('2026-11-22');
  at('2026-11-24T09:00');
  expect(taskDay(essay())).toBe('2026-11-24');
});

test('neither a day off nor a long list changes the day, and an appointment keeps its own', () => {
  S.workDays = [2];
  S.tasks = Array.from({ length: 9 }, (_, i) => task({ id: `${i}`, name: 'Call the bank' }));
  // Today is a Monday and only Tuesday is a working day, yet all nine tasks stay on today.
  expect(new Set(S.tasks.map(taskDay))).toEqual(new Set(['2026-11-16']));
  const dentist = task({ kind: 'event', at: '10:00', day: '2026-11-13', deadline: '2026-11-13' });
  // Its date has passed, but unlike other open work it isn't carried on to today.
  expect(taskDay(dentist)).toBe('2026-11-13');
});

test('two devices keep the days that were dealt last for what has come of the task', () => {
  S.tasks = [hours(8, { deadline: '2026-11-20' })];
  rebalanceIfNeeded();
  // A copy, because the next morning's dealing changes the record in S.
  const old = clone(essay());
  at('2026-11-17T09:00');
  rebalanceIfNeeded();
  const dealt = clone(essay());
  const renamed = { ...old, name: 'The essay', editedAt: Date.now() };
  const joined = (a: TaskRecord, b: TaskRecord) => mergeTasks([a], [b], new Map(), [])[0];
  // Joined both ways round, since the result mustn't depend on which device's copy comes first.
  // The name comes from the later edit and the days from the later dealing.
  for (const one of [joined(renamed, dealt), joined(dealt, renamed)])
    expect(one).toMatchObject({ name: 'The essay', dealt: dealt.dealt });
  const due = { ...old, deadline: '2026-11-19', editedAt: Date.now() };
  // The days were dealt for the 20th. With the deadline now on the 19th they no longer hold, so
  // the joined task carries none and can be dealt afresh.
  expect(joined(dealt, due)?.dealt).toBeUndefined();
});
