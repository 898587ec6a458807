// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { mergeState } from '../core/merge.ts';
import type { BookRecord } from '../core/records/book.ts';
import { markClean } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { dropGoal } from './remove.ts';
import { revisionTick, revisionWhen, setRevision } from './revision.ts';

const at = (day: string) => vi.setSystemTime(new Date(`${day}T09:00`));
const book = (more: Partial<BookRecord> = {}): BookRecord => ({
  id: 'b',
  name: 'Tides',
  pages: 40,
  added: 1,
  planned: false,
  paused: false,
  finishBy: null,
  revision: { after: 7 },
  ...more,
});

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
  at('2026-05-03');
  S.books = [book()];
  S.tasks = [{ id: 'read', name: 'Tides', status: 'done', book: 'b', pages: 40, doneAt: Date.now() }];
  markClean();
});
afterEach(() => vi.useRealTimers());

test('a finished book comes back once, and then as often as it is asked for', () => {
  at('2026-05-09');
  expect([revisionTick(), revisionWhen(S.books[0] as never)]).toEqual([0, 'Revision 1 on Sun 10 May']);
  at('2026-05-10');
  expect([revisionTick(), revisionTick(), S.books[0]?.doneOn]).toEqual([1, 0, '2026-05-03']);
  const [goal] = S.goals;
  expect(goal).toMatchObject({
    id: 'rev-book-b-1',
    name: 'Revision 1: Tides',
    milestones: [{ id: 'rev-book-b-1-m0', due: '2026-05-12' }],
  });
  expect(S.tasks.at(-1)).toMatchObject({
    id: 'rev-book-b-1-t0',
    cat: 'Reading',
    priority: 2,
    len: 50,
    day: '2026-05-10',
  });

  // Chosen on the revision, the next one is of the book again. By now the first is done.
  setRevision('goal', 'rev-book-b-1', '3');
  at('2026-05-12');
  Object.assign(goal as object, { status: 'done', doneAt: Date.now() });
  at('2026-05-20');
  expect(revisionTick()).toBe(1);
  expect(S.goals[1]).toMatchObject({
    id: 'rev-book-b-2',
    revisionN: 2,
    revisionOf: { kind: 'book', id: 'b' },
  });
});

test('two devices that open on the same morning make one revision, and one that was removed stays away', () => {
  at('2026-05-10');
  const before = clone(S);
  revisionTick();
  const phone = clone(S);
  replaceState(before);
  markClean();
  revisionTick();
  replaceState(mergeState(S, phone));
  const made = S.tasks.filter((task) => task.goalId);
  expect([S.goals.length, S.goals[0]?.milestones.length, made.length]).toEqual([1, 1, 1]);

  dropGoal('rev-book-b-1');
  setRevision('book', 'b', '');
  setRevision('book', 'b', '1');
  expect(S.goals).toEqual([]);
});

test.each<[string, Partial<BookRecord>, number]>([
  ['one of unknown length', { pages: null }, 0],
  ['one with pages to go', { pages: 41 }, 0],
  ['one that has come back', { revision: { after: 7, made: true } }, 0],
  ['one that was put off', { revision: { after: 14 } }, 0],
  ['one whose day was missed', { revision: { after: 1 } }, 1],
])('%s', (_, more, made) => {
  S.books = [book(more)];
  at('2026-05-12');
  expect(revisionTick()).toBe(made);
});
