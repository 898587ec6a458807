// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { setWorkDay } from '../day/day-pane.ts';
import { asleepAt, atBefore, recordSleep, writeWake } from '../day/waking-day.ts';
import { capacityState, weeklyCapacityMin } from '../day/week-capacity.ts';
import { commitmentsOn } from './edges.ts';
import { cognitiveLoad } from './load.ts';
import { queued } from './queue.ts';

/**
 * The text names no zone, so it is read as local time. The clock and the expected values go
 * through the same reading and agree in whatever zone the tests run.
 */
const instant = (text: string) => new Date(text).getTime();

beforeEach(() => {
  vi.useFakeTimers({ now: instant('2026-11-17T09:00') });
  // Tests write straight into S, so each starts from a fresh copy and DEFAULTS itself stays
  // unchanged.
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
});

test('a sleep is written onto the waking day it ends', () => {
  const woke = (text: string) => ({ date: text.slice(0, 10), wokeAt: instant(text), sleptAt: null });
  S.day = woke('2026-11-16T07:00');
  // The second call replaces the first bedtime, and 01:00 on the 17th still belongs to the 16th.
  // Nothing is filed in S.days until somebody wakes.
  recordSleep(instant('2026-11-16T23:30'));
  // Not asleep yet after all.
  recordSleep(instant('2026-11-17T01:00'));
  expect([S.day.sleptAt, S.days]).toEqual([instant('2026-11-17T01:00'), undefined]);

  // Waking closes the open day: the 16th moves into S.days and the 17th becomes S.day.
  writeWake(instant('2026-11-17T07:30'));
  expect([S.day.date, S.days?.length]).toEqual(['2026-11-17', 1]);

  // Last night's, said after waking, when no day is open for it.
  replaceState(clone(DEFAULTS));
  S.day = woke('2026-11-17T07:30');
  // 23:00 on the 16th lies before this day's waking at 07:30, so it can't end the 17th. It is
  // filed under the 16th, with no waking time, and the open day keeps its null.
  recordSleep(instant('2026-11-16T23:00'));
  expect(S.days).toEqual([{ date: '2026-11-16', wokeAt: null, sleptAt: instant('2026-11-16T23:00') }]);
  expect(S.day.sleptAt).toBeNull();

  // Nobody said they were up: the night has a record of its own.
  replaceState(clone(DEFAULTS));
  // Forty minutes past midnight still counts as the night of the 16th, so the record takes that
  // date and not the calendar's.
  recordSleep(instant('2026-11-17T00:40'));
  expect(S.day).toEqual({ date: '2026-11-16', wokeAt: null, sleptAt: instant('2026-11-17T00:40') });
});

test('a typed time is the last time it was that late, or this evening', () => {
  vi.setSystemTime(instant('2026-11-17T00:10'));
  expect(atBefore('23:40')).toBe(instant('2026-11-16T23:40'));
  // Text that is no time of day falls back to the present moment.
  expect(atBefore('soon')).toBe(Date.now());
  // Minutes ahead of the clock it is now, and never a night ago.
  vi.setSystemTime(instant('2026-11-17T07:56'));
  // 08:00 is four minutes ahead and becomes now. 08:27 is 31 minutes ahead, too far for a clock
  // that is a little off, so it means yesterday.
  expect([atBefore('08:00'), atBefore('08:27')]).toEqual([
    instant('2026-11-17T07:56'),
    instant('2026-11-16T08:27'),
  ]);
  vi.setSystemTime(instant('2026-11-17T22:50'));
  S.day = { date: '2026-11-17', wokeAt: instant('2026-11-17T07:00'), sleptAt: null };
  // Bedtime may still lie ahead: 23:30 is forty minutes off and stays this evening, where going
  // back a day would put it before the waking at 07:00.
  expect(asleepAt('23:30')).toBe(instant('2026-11-17T23:30'));
});

test('the last working day stays, and all seven are none chosen', () => {
  // Each call toggles one day. Six of the seven go and leave 1, which the next toggle can't
  // remove.
  for (const day of [0, 6, 2, 3, 4, 5]) setWorkDay(day);
  expect(S.workDays).toEqual([1]);
  setWorkDay(1);
  expect(S.workDays).toEqual([1]);
  // Putting the six back makes the week whole, which is stored as null and not as a list of seven.
  for (const day of [0, 6, 2, 3, 4, 5]) setWorkDay(day);
  expect(S.workDays).toBeNull();
});

// Eight set hours are 480 minutes, and 0.65 of them is the cap of 312. One task of 156 and three
// of 52 add up to the same half, so the rise from 35 to 47 comes from the areas and the rise to 59
// from the deadlines, not from more minutes.
test.each<[string, number, Partial<TaskRecord>[], number, string]>([
  ['no work at all', 312, [], 0, 'light'],
  ['half of what the day holds', 312, [{ len: 156 }], 35, 'steady'],
  ['the same in three areas', 312, [{}, { cat: 'Work' }, { cat: 'Admin' }], 47, 'steady'],
  [
    'two of them due tomorrow',
    312,
    [{ deadline: '2026-11-18' }, { cat: 'Work', deadline: '2026-11-18' }, { cat: 'Admin' }],
    59,
    'steady',
  ],
  ['twice what fits', 312, Array(4).fill({ len: 156 }), 100, 'over'],
])('the load of a day: %s', (_, cap, tasks, load, band) => {
  // A day of set hours holds 0.65 of them.
  S.hours = { start: '09:00', end: '17:00' };
  S.tasks = tasks.map((more, i) => ({
    id: `${i}`,
    name: 'x',
    cat: 'Study',
    status: 'queued',
    len: 52,
    ...more,
  }));
  expect(cognitiveLoad()).toMatchObject({ cap, load, band });
});

// Only active goals count: 10 and 4.5 hours are 870 minutes, 97% of 900, and the paused 8 are left
// out. 15.5 hours are 930, which is over and therefore no longer tight. A negative capacity
// becomes 0, and its percentage stays 0 instead of dividing by it.
test.each<[string, number, [number, string][], object]>([
  [
    'nearly full',
    900,
    [
      [10, 'active'],
      [4.5, 'active'],
      [8, 'paused'],
    ],
    { used: 870, pct: 97, tight: true, over: false },
  ],
  [
    'too full',
    900,
    [
      [10, 'active'],
      [5.5, 'active'],
    ],
    { used: 930, tight: false, over: true },
  ],
  ['no room at all', -30, [[1, 'active']], { cap: 0, pct: 0, over: true }],
])('a week of goals: %s', (_, manual, goals, is) => {
  S.capacityMode = 'manual';
  S.manualCapacityMin = manual;
  S.goals = goals.map(([hoursPerWeek, status]) => ({ hoursPerWeek, status, milestones: [] })) as never;
  expect(capacityState()).toMatchObject(is);
});

test('the week is learned from the last one, within bounds', () => {
  const before = { at: instant('2026-11-02T10:00'), mins: 300, cat: 'Study' };
  // Each call replaces the whole log. Zero minutes empties it, and the default day, the 11th, lies
  // in the week before the current one.
  const after = (mins: number, day = '2026-11-11', log = [before]) => {
    S.log = mins ? [...log, { at: instant(`${day}T10:00`), mins, cat: 'Study' }] : [];
    return weeklyCapacityMin();
  };
  // An empty log gives 1200. Otherwise a fifth is added: 1000 becomes 1200, while 60 would be 72
  // and is raised to 240, and 3000 would be 3600 and is held at 1800.
  expect([after(0), after(1000), after(60), after(3000)]).toEqual([1200, 1200, 240, 1800]);
  // Without a last week this one says it, however little it has seen.
  expect([after(21, '2026-11-16', []), after(100, '2026-11-14', [])]).toEqual([240, 240]);
  expect(after(1400, '2026-11-16')).toBe(1680);
  S.semester = {
    start: '2026-10-01',
    end: '2027-02-01',
    examStart: '2026-11-01',
    examEnd: '2026-11-30',
    breaks: [],
  };
  // Today now lies within the exam dates, and the same 1000 minutes give 1500 instead of 1200.
  expect(after(1000)).toBe(1500);
});

test('an appointment that has been is offered no more, and keeps no hour of a later day', () => {
  const dentist = { kind: 'event', at: '10:00', len: 60, day: '2026-11-17', deadline: '2026-11-17' } as const;
  S.tasks = [{ id: 'a', name: 'Dentist', status: 'queued', ...dentist }];
  const seen = (time: string) => {
    vi.setSystemTime(instant(time));
    return [queued().length, commitmentsOn().length];
  };
  expect(seen('2026-11-17T10:59')).toEqual([1, 1]);
  // The hour ends at 11:00 sharp, so it leaves the queue at that minute. It still counts among the
  // day's commitments until the date changes.
  expect(seen('2026-11-17T11:00')).toEqual([0, 1]);
  expect(seen('2026-11-18T09:00')).toEqual([0, 0]);
});

// With no time given there is no minute at which it ends, so it stays in the queue for the whole
// of its deadline day.
test('an exam whose hour nobody said is over with its day', () => {
  S.tasks = [{ id: 'a', name: 'Exam', status: 'queued', kind: 'event', deadline: '2026-11-17' }];
  expect(queued()).toHaveLength(1);
  vi.setSystemTime(instant('2026-11-18T09:00'));
  expect(queued()).toHaveLength(0);
});
