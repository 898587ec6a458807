// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { setTaskPriority } from './buckets.ts';
import { laterOnAdd } from './later.ts';
import { scheduleRemindLater } from './later-notes.ts';
import { paintTellPriorities, showTellPriorities } from './told-priorities.ts';

const task = (id: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  name: `Task ${id}`,
  status: 'queued',
  created: 1,
  ...more,
});

beforeEach(() => {
  // The expected dates below count from this frozen day: 14 days after 17 November is 1 December.
  vi.useFakeTimers({ now: new Date('2026-11-17T09:00') });
  document.body.innerHTML = '<main id="main"></main><p id="planMsg"></p>';
  localStorage.clear();
  replaceState(clone(DEFAULTS));
  // The board is emptied after each test, so the painter has to be put on it again before the next
  // one.
  Object.assign(board, { paintTellPriorities });
});
afterEach(() => {
  // Modules share this one object, so its keys are deleted one by one; otherwise a mock set in one
  // test would still be there in the next.
  for (const name of Object.keys(board)) delete board[name as keyof typeof board];
  vi.useRealTimers();
});

// Each row gives the days set, the task's fields and the day expected. A count of 5 ends up a week
// ahead, on 24 November, and a day the task already has wins over the count.
test.each<[string, number | undefined, Partial<TaskRecord>, string | undefined]>([
  ['the days chosen', 14, { bucket: 'later' }, '2026-12-01'],
  ['a count that is not on offer', 5, { bucket: 'later' }, '2026-11-24'],
  ['a day of its own', 14, { bucket: 'later', remindOn: '2026-11-20' }, '2026-11-20'],
  ['work for now', 14, { bucket: 'now' }, undefined],
])('told into later, it comes back after %s', (_, days, more, day) => {
  if (days) S.aiRemindDays = days;
  const told = task('a', more);
  laterOnAdd(told);
  expect(told.remindOn).toBe(day);
});

const later = (id: string, remindOn: string) => task(id, { bucket: 'later', remindOn });

test('what comes back is told of on its day, at the hour of the day’s notice', () => {
  S.tasks = [later('next', '2026-11-18')];
  board.remindDeliver = vi.fn();
  scheduleRemindLater();
  const next = {
    title: 'Task next',
    tag: 'later|next|2026-11-18',
    at: new Date('2026-11-18T14:00').getTime(),
  };
  expect(vi.mocked(board.remindDeliver)).toHaveBeenLastCalledWith('later', [expect.objectContaining(next)]);
});

test('a reply asks how much each new task matters, and a choice shows at once', () => {
  // Only "a" may be asked about: "b" is fixed, "c" is done and "gone" matches no task.
  S.tasks = [task('a', { prioBy: 'tolvek' }), task('b', { fixed: true }), task('c', { status: 'done' })];
  showTellPriorities(['a', 'b', 'c', 'gone']);
  const asked = () => document.getElementById('tellPrio');
  expect(asked()?.textContent).toBe('How much do these matter?Task aLowNormalHigh');
  // Nothing here paints again by hand, so the pressed button shows that setting the priority did
  // it.
  setTaskPriority('a', 3);
  expect(asked()?.querySelector('[aria-pressed="true"]')?.textContent).toBe('High');
  // An empty list must take the block off the page, not leave its heading behind.
  showTellPriorities([]);
  expect(asked()).toBeNull();
});
