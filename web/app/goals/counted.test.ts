// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import { board } from '../base/board.ts';
import { coerce } from '../core/coerce.ts';
import { mergeState } from '../core/merge.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { markClean } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { bankMinutes } from '../progress/bank.ts';
import { logCountDone } from './counting.ts';
import { rollCommitments } from './roll.ts';
import { syncMilestones } from './sync.ts';
import { typedProgress } from './words.ts';

/**
 * Counts on through all tests and isn't reset, so no two rows made here share an id.
 */
let made = 0;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-10-20T09:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  install(globalThis, { zone: 'UTC', uid: () => `made${made++}` });
  // The hook is put on the shared `board` by hand, so `afterEach` has to take it off again.
  Object.assign(board, { syncMilestones });
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  delete board.syncMilestones;
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The requirement goes onto the goal and into its intent, and `more`, such as an end date, into
 * both as well. `rollCommitments` then lays the planned rows that the tests start from.
 */
const total = (requirement: object, more: object = {}) => {
  const intent = { kind: 'total_quantity', title: 'Read', requirement, ...more };
  const goal = { id: 'g', name: 'Read', kind: 'total_quantity', status: 'active', milestones: [] };
  S.goals = [{ ...goal, requirement, intent, ...more } as unknown as GoalRecord];
  rollCommitments();
  markClean();
};
const open = () => S.tasks.filter(({ status }) => status === 'queued');
/**
 * Rows that only lead up to a unit have no `units` and add nothing to the sum.
 */
const units = (tasks = open()) => tasks.reduce((sum, task) => sum + (task.units ?? 0), 0);

// Three books make more than ten rows, because most are sittings that lead up to one. That is why
// rows and units are checked apart.
test('three books, two finished on a phone without a network and one on a computer: three, each paid, none left to read', () => {
  total({ shape: 'quantity', quantity: 3, unit: 'books' }, { endDate: '2026-12-31' });
  expect(open().length).toBeGreaterThan(10);
  const before = clone(S);
  logCountDone('g', 1, 60);
  vi.advanceTimersByTime(1000);
  logCountDone('g', 1, 60);
  expect(open().length).toBeGreaterThan(10);
  const phone = clone(S);

  // The computer starts from the copy taken before the phone logged anything, so neither knows of
  // the other's books.
  replaceState(before);
  markClean();
  vi.advanceTimersByTime(1000);
  logCountDone('g', 1, 60);
  // Both orders of merging must end the same. The two copies of the computer's state are taken
  // while this list is built, before the first round replaces `S`.
  for (const [older, newer] of [
    [phone, clone(S)],
    [clone(S), phone],
  ] as const) {
    replaceState(coerce(mergeState(older, newer)));
    markClean();
    syncMilestones();
    rollCommitments();
    expect([typedProgress(S.goals[0]!)?.done, S.pays?.length, open().length]).toEqual([3, 3, 0]);
    expect(S.goals[0]?.skipDays ?? []).toEqual([]);
  }
});

test('a planned one that was ticked elsewhere meanwhile has counted, too', () => {
  total({ shape: 'quantity', quantity: 28, unit: 'chapters' }, { endDate: '2026-11-02' });
  const before = clone(S);
  logCountDone('g', 2, 60);
  const phone = clone(S);
  replaceState(before);
  markClean();
  vi.advanceTimersByTime(1000);
  const [first] = open();
  // Here a planned row of two chapters is ticked itself, while the phone logged its two as a row
  // of its own. Together that is 4 done and paid twice, and 28 - 4 = 24 left.
  bankMinutes('Read', 'Reading', 60, first);
  replaceState(coerce(mergeState(phone, clone(S))));
  markClean();
  syncMilestones();
  rollCommitments();
  expect([typedProgress(S.goals[0]!)?.done, S.pays?.length, units()]).toEqual([4, 2, 24]);
});

test('as many planned ones leave as were finished, the next first, and of a row that stands for more the rest stays', () => {
  total({ shape: 'quantity', quantity: 28, unit: 'chapters' }, { endDate: '2026-11-02' });
  expect([open().length, units()]).toEqual([14, 28]);
  // The first row of 2 leaves whole and 1 is still to clear, so the second row shrinks from 2 to
  // 1: 28 - 3 = 25.
  logCountDone('g', 3, 90);
  expect([
    open()
      .map((task) => task.units)
      .slice(0, 2),
    units(),
  ]).toEqual([[1, 2], 25]);
  expect(S.tasks.filter(({ status }) => status === 'done')).toMatchObject([{ units: 3, spentMin: 90 }]);
  // A day that it left isn't laid again at once.
  expect([rollCommitments(), units()]).toEqual([0, 25]);
  // More than what is left clears the whole plan, yet the count isn't cut at the total: 3 + 999 =
  // 1002.
  logCountDone('g', 999, 5);
  expect([open().length, S.goals[0]?.doneQuantity]).toEqual([0, 1002]);
  // An unknown goal and an unknown step are both refused.
  expect([logCountDone('x', 1, 1), logCountDone('g', 1, 1, 'x')]).toEqual([false, false]);
});
