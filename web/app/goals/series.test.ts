// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { delTask } from '../tasks/remove.ts';
import { rollCommitments } from './roll.ts';
import { rollSeries } from './series.ts';

let made = 0;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-10-20T09:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  install(globalThis, { zone: 'UTC', uid: () => `made${made++}` });
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const days = (name: string) => S.tasks.filter((t) => t.name.startsWith(name)).map((t) => t.day);

test('a class some way off has its reminders to leave: one that was removed stays away, and all go with the class', () => {
  const travel = { minutes: 20, buffer: 5 };
  const entry = { id: 'k', name: 'Choir', day: 2, start: '18:00', end: '19:00', kind: 'class' as const };
  S.timetable = [{ ...entry, travel } as typeof entry];
  expect(rollSeries()).toBeGreaterThan(0);
  const all = S.tasks.length;
  expect([rollSeries(), S.tasks.every((t) => t.kind === 'travel')]).toEqual([0, true]);
  delTask(S.tasks[0]!.id);
  expect([rollSeries(), S.tasks.length]).toEqual([0, all - 1]);
  S.timetable = [];
  rollSeries();
  expect(S.tasks).toEqual([]);
});

test('a rhythm of dated entries is written on before it runs out', () => {
  const rule = { freq: 'weekly', interval: 2, days: [2], from: '2026-08-25' };
  S.timetable = ['2026-10-06', '2026-10-20'].map((date) => ({
    id: `s-${date}`,
    name: 'Lab',
    day: 2,
    date,
    start: '10:00',
    end: '12:00',
    series: 's',
    rule,
    thru: '2026-10-20',
  }));
  rollSeries();
  expect(S.timetable.slice(2, 5).map((e) => e.date)).toEqual(['2026-11-03', '2026-11-17', '2026-12-01']);
  expect(rollSeries()).toBe(0);
});

test('a commitment lays out its days; a missed one is let go, a removed one is not laid again', () => {
  const requirement = { shape: 'frequency', period: 'day', occurrencesPerPeriod: 1 } as const;
  const goal = { id: 'g', name: 'Piano', kind: 'habit', status: 'active', requirement, milestones: [] };
  S.goals = [{ ...goal, intent: { kind: 'habit', title: 'Piano', requirement } } as unknown as GoalRecord];
  rollCommitments();
  expect(days('Piano').slice(0, 2)).toEqual(['2026-10-20', '2026-10-21']);
  delTask(S.tasks.find((t) => t.day === '2026-10-22')!.id);
  vi.setSystemTime(new Date('2026-10-21T09:00'));
  rollCommitments();
  expect(days('Piano').sort().slice(0, 2)).toEqual(['2026-10-21', '2026-10-23']);
  expect(new Set(days('Piano')).size).toBe(days('Piano').length);
});

test.each([
  ['words', { shape: 'quantity', quantity: 1200, unit: 'words' }],
  ['time', { shape: 'quantity', totalMinutes: 600 }],
] as const)('days missed on the way to a deadline take none of the %s off what is owed', (_, requirement) => {
  const goal = {
    id: 'g',
    name: 'Essay',
    kind: 'total_quantity',
    status: 'active',
    requirement,
    milestones: [],
  };
  const intent = { kind: 'total_quantity', title: 'Essay', requirement, endDate: '2026-10-27' };
  S.goals = [{ ...goal, endDate: '2026-10-27', intent } as unknown as GoalRecord];
  rollCommitments();
  const laid = S.tasks.map(({ id }) => id);
  expect(laid).toHaveLength(8);
  vi.setSystemTime(new Date('2026-10-24T09:00'));
  rollCommitments();
  expect(S.tasks.map(({ id }) => id)).toEqual(laid);
  expect(days('Essay').map((day) => Number(day?.slice(8)))).toEqual([24, 24, 25, 25, 26, 26, 27, 27]);
  expect(rollCommitments()).toBe(0);
});
