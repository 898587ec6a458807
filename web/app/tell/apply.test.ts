// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { runUndo } from '../tasks/undo.ts';
import { applyPlan, expandUnderPlanned } from './apply.ts';

/**
 * Queued unless told otherwise, since `applyEdits` skips a task of any other status.
 */
const task = (id: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  name: `Task ${id}`,
  status: 'queued',
  created: 1,
  ...more,
});

beforeEach(() => {
  // Today is held at 2026-11-17, 09:00 local time, and every date expected below counts from it.
  // The fake timers also hold the delayed verdict that `applyPlan` starts.
  vi.useFakeTimers({ now: new Date('2026-11-17T09:00') });
  document.body.innerHTML =
    '<main id="main"></main><textarea id="planText"></textarea><div id="planMsg"></div>';
  localStorage.clear();
  replaceState(clone(DEFAULTS));
});
afterEach(() => vi.useRealTimers());

/**
 * Each list but the routines mixes a usable row with ones to be refused: a blank name, a row that
 * is no record, an id nobody has, a task already done, an entry that ends before it starts.
 */
const FULL = {
  tasks: [{ name: 'New' }, { name: '  ' }, 'nonsense'],
  edits: [
    { id: 'a', action: 'drop' },
    { id: 'b', action: 'move', day: '2026-11-20' },
    { id: 'gone', action: 'drop' },
    { id: 'done', action: 'rename', name: 'Never' },
  ],
  timetable: [
    { name: 'Lecture', day: 1, start: '10:00', end: '12:00' },
    { name: 'Backwards', day: 1, start: '12:00', end: '10:00' },
  ],
  routines: [{ name: 'Stretch' }],
  context: 'Studies at night.',
  reply: 'Done.',
};
/**
 * What a plan can touch, in a form that compares before with after. Task b is found by id because
 * its place in the list may shift.
 */
const told = () => [
  S.tasks.map((one) => one.name),
  S.tasks.find((one) => one.id === 'b')?.snoozeUntil ?? null,
  S.timetable.map((one) => one.name),
  S.routines.length,
  S.aiContext,
];

test('a plan is applied whole, said, and taken back whole', () => {
  S.tasks = [task('a'), task('b'), task('done', { status: 'done' })];
  const before = told();
  applyPlan(FULL, { bucket: 'now' });
  expect(told()).toEqual([['Task b', 'Task done', 'New'], '2026-11-20', ['Lecture'], 1, 'Studies at night.']);
  expect(document.getElementById('planMsg')?.textContent).toBe(
    'Done.\n\nadded 1 task, changed 1, dropped 1, added 1 routine, added 1 to your week.',
  );
  // Work added after the plan must survive the undo, so the way back cannot simply put the old
  // task list in place.
  S.tasks.push(task('mine'));
  runUndo();
  expect(S.tasks.map((one) => one.id).sort()).toEqual(['a', 'b', 'done', 'mine']);
  // Sorted by id, because only the content after an undo is tested here, not the order.
  S.tasks = S.tasks.filter((one) => one.id !== 'mine').sort((x, y) => (x.id < y.id ? -1 : 1));
  expect(told()).toEqual(before);
});

test('words from outside the account add work and do nothing else', () => {
  S.tasks = [task('a'), task('b')];
  applyPlan(FULL, { bucket: 'later', untrusted: true, quiet: true, via: 'email' });
  expect(told()).toEqual([['Task a', 'Task b', 'New'], null, [], 0, '']);
  // `taskOf` sets no `remindOn`, so this also covers what happens to a task after it is built: a
  // reminder seven days from today.
  expect(S.tasks[2]).toMatchObject({ bucket: 'later', via: 'email', remindOn: '2026-11-24' });
});

// Pairs of what the model gives and what the task must hold. With 40 sessions of 25 minutes, the
// count is held at 12 and the estimate is 12 × 25 = 300. A clock time beats both hours and
// sessions.
test.each<[object, object]>([
  [
    { at: '9:05', hours: 3, sessions: 4 },
    { at: '09:05', blockMin: null, sessionsLeft: 1 },
  ],
  [{ sessions: 0 }, { sessionsLeft: 1 }],
  [{ sessions: 'abc' }, { sessionsLeft: 1 }],
  [
    { sessions: 40, len: 25 },
    { sessionsLeft: 12, len: 25, estMin: 300 },
  ],
  [
    { hours: 99, priority: 7, cat: 'Spam' },
    { blockMin: 720, priority: 2, cat: 'Other' },
  ],
  [
    { day: '2026-11-16', deadline: '2026-02-30' },
    { snoozeUntil: null, deadline: null },
  ],
])('a field that makes no sense is held or dropped: %j', (given, is) => {
  applyPlan({ tasks: [{ name: 'x', ...given }] }, { bucket: 'now' });
  expect(S.tasks[0]).toMatchObject(is);
});

test('one small sitting for an exam becomes a block a day', () => {
  const exam = (deadline: string, more = {}) => [{ name: 'Maths', cat: 'Study', len: 50, deadline, ...more }];
  const days = (tasks: object[]) =>
    expandUnderPlanned(tasks as never).map((one) => [one['day'], one['hours']]);
  // Two days are left, so there are two blocks of six hours, and the day of the deadline itself
  // stays empty.
  expect(days(exam('2026-11-19'))).toEqual([
    ['2026-11-17', 6],
    ['2026-11-18', 6],
  ]);
  // Ten days are left, but no more than seven blocks are made.
  expect(days(exam('2026-11-27'))).toHaveLength(7);
  // Each breaks one condition: 20 days is too far off, three hours is already 180 minutes, and
  // Admin is not a category that gets spread.
  for (const stays of [
    exam('2026-12-07'),
    exam('2026-11-19', { hours: 3 }),
    exam('2026-11-19', { cat: 'Admin' }),
  ])
    expect(expandUnderPlanned(stays)).toEqual(stays);
});

test('what to buy joins the open list', () => {
  S.tasks = [task('shop', { items: [{ id: 'milk', name: 'Milk', done: true, at: 1 }] })];
  const { added } = applyPlan({ tasks: [{ name: 'Shopping', items: ['milk', 'Eggs'] }] }, { bucket: 'now' });
  // `added` counts new tasks only, so it stays 0 although Eggs went onto the list. The given milk
  // matches Milk despite its case.
  expect([added, S.tasks.length, S.tasks[0]?.items?.map((item) => item.name)]).toEqual([
    0,
    1,
    ['Milk', 'Eggs'],
  ]);
});

test('nothing is put off past its deadline, unless that is flexible', () => {
  const deadline = '2026-11-23';
  // One task with a hard deadline, one with a soft deadline and one with none; only the first is
  // held back to the 23rd.
  S.tasks = [task('a', { deadline }), task('b', { deadline, deadlineSoft: true }), task('c')];
  const day = '2026-11-30';
  applyPlan({ edits: S.tasks.map(({ id }) => ({ id, action: 'move', day })) }, { bucket: 'now' });
  expect(S.tasks.map((one) => one.snoozeUntil)).toEqual([deadline, day, day]);
});
