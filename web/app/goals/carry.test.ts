// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { allOpen } from '../tasks/queue.ts';
import { runUndo } from '../tasks/undo.ts';
import { carryCheck, carryDrop, carryKeep, carryList } from './carry.ts';

/**
 * Without an `at`, a sitting has no hour of its own. `more` is spread last, so it can replace any
 * of these values.
 */
const sitting = (day: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id: `s-${day}`,
  name: 'Study',
  status: 'queued',
  goalId: 'g',
  occurrence: true,
  day: `2026-10-${day}`,
  blockMin: 120,
  ...more,
});
/**
 * Replaces the one goal that the sittings belong to through `goalId`. The requirement stands on
 * the goal itself, so `requirementOf` doesn't turn to the intent.
 */
const rhythm = (kind: string, requirement: object, recurrence?: object) => {
  S.goals = [
    { id: 'g', name: 'Study', status: 'active', milestones: [], kind, requirement, intent: { recurrence } },
  ] as never;
};
const ids = () => S.tasks.map(({ id }) => id);

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-10-20T09:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  // The state is replaced first, since the goal and sittings set below would otherwise be lost
  // with the old one.
  replaceState(clone(DEFAULTS));
  rhythm('recurring_time', { shape: 'time', period: 'day' }, { freq: 'daily' });
  // Two are past on the 20th. Today's and tomorrow's are never missed, because `carryCheck` wants
  // a day before today.
  S.tasks = [sitting('18'), sitting('19'), sitting('20'), sitting('21')];
});
afterEach(() => vi.useRealTimers());

// The last value is how many are asked about. Mondays name a day, so both past sittings stay
// missed; a weekly rhythm without days may use any day and asks nothing. A habit and a total are
// ruled out by their kind.
test.each([
  ['two hours every day', 'recurring_time', { shape: 'time', period: 'day' }, { freq: 'daily' }, 2],
  [
    'gym on Mondays',
    'recurring_frequency',
    { shape: 'frequency', period: 'week' },
    { freq: 'weekly', days: [1] },
    2,
  ],
  [
    'three times a week',
    'recurring_frequency',
    { shape: 'frequency', period: 'week' },
    { freq: 'weekly' },
    0,
  ],
  ['a habit', 'habit', { shape: 'frequency', period: 'day' }, { freq: 'daily' }, 0],
  ['twenty books this year', 'total_quantity', { shape: 'quantity' }, undefined, 0],
])('%s', (_, kind, requirement, recurrence, asked) => {
  rhythm(kind, requirement, recurrence);
  expect(carryCheck()).toBe(asked);
});

test('a pill of yesterday at eight is not asked about', () => {
  rhythm('recurring_frequency', { shape: 'frequency', period: 'day' }, { freq: 'daily' });
  for (const task of S.tasks) task.at = '08:00';
  expect(carryCheck()).toBe(0);
});

test('until they are answered about, missed sittings are on no day; kept, they are on today and never asked about again', () => {
  carryCheck();
  expect([carryList().length, allOpen().map(({ id }) => id)]).toEqual([2, ['s-20', 's-21']]);
  carryKeep();
  expect(S.tasks.map(({ day }) => day?.slice(8))).toEqual(['20', '20', '20', '21']);
  vi.setSystemTime(new Date('2026-10-21T09:00'));
  carryCheck();
  // The two kept ones now lie on the 20th, which has passed as well, but `carryAsked` leaves them
  // out. Only the sitting first laid on that day is new.
  expect(carryList().map(({ id }) => id)).toEqual(['s-20']);
});

test('let go, only they are gone, and an undo asks again', () => {
  carryCheck();
  carryDrop();
  expect([ids(), S.goals.length, S.flags.carryAsk]).toEqual([['s-20', 's-21'], 1, undefined]);
  // The undo puts back the rows and also the list of ids in `carryAsk`, which answering had
  // deleted.
  runUndo();
  expect([ids().length, carryList().length]).toEqual([4, 2]);
});
