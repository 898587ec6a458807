// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { addDayStr, dayAt } from '../base/days.ts';
import { learnedReadingPace, learnReading } from '../core/learned.ts';
import type { BookRecord } from '../core/records/book.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { bookPace, bookProgress, layOutBook, paceLine, sittingLen } from './books.ts';
import { addBook, delBook, openBooks, pauseBook, readNow, resumeBook, setBookPace } from './books-sheet.ts';
import { askPages, savePages } from './pages-sheet.ts';
import { runUndo } from './undo.ts';

/**
 * Three days before the last Sunday of October, when clocks change in much of Europe, so that
 * plans of a few days cross that night.
 */
const TODAY = '2026-10-22';
const day = (n: number) => addDayStr(TODAY, n);
const shown = (id: string) => document.getElementById(id) as HTMLInputElement;

/**
 * Replaces the whole list, so a test has one book with the id 'b'. It has no pace of its own
 * unless `more` gives one.
 */
function book(pages: number | null, more: Partial<BookRecord> = {}): BookRecord {
  const added: BookRecord = {
    id: 'b',
    name: 'Signals',
    pages,
    added: 1,
    planned: false,
    paused: false,
    finishBy: null,
    ...more,
  };
  S.books = [added];
  return added;
}
/**
 * Paused sittings are left out, which is how the pausing test can expect none while they are still
 * among the tasks.
 */
const coming = () => S.tasks.filter((task) => task.status === 'queued');
/**
 * A sitting for today carries no snoozeUntil, so TODAY is filled in to make the days comparable.
 */
const laid = () => coming().map((task) => [task.from, task.to, task.len, task.snoozeUntil ?? TODAY]);

test('a book read to its end is in no plan', () => {
  book(40, { planned: true });
  // One finished sitting covers all 40 pages while the book still says it is planned. Progress has
  // to win over that flag.
  S.tasks = [{ id: 's', name: 'S', status: 'done', created: 1, book: 'b', pages: 40 }];
  openBooks();
  const said = document.getElementById('overlays')?.textContent;
  expect([said?.includes('40 of 40 pages read'), said?.includes('In your plan')]).toEqual([true, false]);
});

// Runs before the test above as well, since hooks are registered before the first test starts. A
// fresh copy of the defaults keeps a learned pace from reaching the next test.
beforeEach(() => {
  vi.useFakeTimers({ now: dayAt(TODAY, 20) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
});

test('a pace is learned from what can be true, once there are three', () => {
  // This is 900 pages an hour, followed by a sitting without pages and one of 601 an hour. None of
  // them may count.
  learnReading(60, 4);
  learnReading(0, 30);
  learnReading(601, 60);
  expect(S.learn.reading?.n ?? 0).toBe(0);
  for (const minutes of [30, 30]) learnReading(20, minutes);
  expect(learnedReadingPace()).toBeNull();
  learnReading(20, 60);
  // All pages over all minutes: 60 pages in 120 minutes make 30 an hour. The mean of the three
  // single paces would be about 33.
  expect(learnedReadingPace()).toEqual({ pace: 30, n: 3 });
});

test("a book's own pace comes first, then what was learned", () => {
  // At 500 pages an hour, 20 pages take 2.4 minutes, which is raised to the least length of 10.
  const own = book(300, { pace: 500 });
  expect([sittingLen(own, 20), paceLine(own)]).toEqual([
    10,
    'Sittings sized at 500 pages an hour, the pace you set',
  ]);
  const plain = book(300);
  // At the default 30 an hour, 40 pages take 80 minutes. 60 pages would take 120 and are held at
  // 90.
  expect([sittingLen(plain, 40), sittingLen(plain, 60)]).toEqual([80, 90]);
  for (let n = 0; n < 3; n++) learnReading(20, 20);
  expect(bookPace(plain)).toEqual({ pace: 60, from: 'learned', n: 3 });
});

// In the third row today to day(3) is four days, and 5 pages over four days round up to 2 a day.
// That fills only three sittings, so the book ends on day(2), before the date asked for. In the
// last row the date is past, and 20 pages a day apply instead.
test.each([
  ['twenty pages a day', 320, null, 16, [1, 20, 40, TODAY], day(15)],
  ['all of it today', 50, TODAY, 1, [1, 50, 90, TODAY], TODAY],
  // Over the night that clocks change.
  ['up to a day', 5, day(3), 3, [1, 2, 10, TODAY], day(2)],
  ['a day that has passed', 40, day(-1), 2, [1, 20, 40, TODAY], day(1)],
])('read now: %s', (_, pages, by, sittings, first, finishBy) => {
  const it = book(pages);
  expect(layOutBook(it, TODAY, by)).toBe(sittings);
  expect([laid()[0], it.finishBy, coming().length]).toEqual([first, finishBy, sittings]);
  expect(coming().at(-1)).toMatchObject({ to: pages });
});

test('the page that was reached corrects the sitting, teaches the pace and lays out the rest', () => {
  const it = book(100, { finishBy: null });
  openBooks();
  readNow('b');
  // Pressed twice on purpose: there must still be five sittings and not ten.
  readNow('b');
  expect(laid()).toHaveLength(5);
  const sitting = S.tasks[0]!;
  sitting.status = 'done';
  askPages(sitting.id, 'b', 25);
  expect(document.getElementById('pgssheet')?.textContent).toContain('from page 1.');
  expect(shown('pgsat').value).toBe('20');
  shown('pgsat').value = '12';
  savePages(sitting.id, 'b', 25);
  expect([sitting.pages, S.learn.reading]).toEqual([12, { n: 1, pages: 12, min: 25 }]);
  // 88 pages are left for the four days from tomorrow to day(4), so 22 a day: pages 13 to 34. They
  // take 44 minutes at the default pace, as one learned sitting isn't enough to replace it.
  expect(laid()[0]).toEqual([13, 34, 44, day(1)]);
  expect([coming().at(-1)?.to, it.finishBy]).toEqual([100, day(4)]);
  vi.runAllTimers();

  const last = coming()[0]!;
  last.status = 'done';
  askPages(last.id, 'b', 25);
  // Far beyond the last page. The book must stop at 100, with nothing more laid out.
  shown('pgsat').value = '4000';
  savePages(last.id, 'b', 25);
  expect([bookProgress(it), it.planned, coming()]).toEqual([
    { kind: 'pages', read: 100, total: 100, pct: 100 },
    false,
    [],
  ]);
});

test('a book is put down and picked up again, from today', () => {
  book(60);
  readNow('b');
  pauseBook('b');
  expect(coming()).toHaveLength(0);
  vi.setSystemTime(dayAt(day(14), 9));
  resumeBook('b');
  // Two weeks later the three sittings keep their page order. The first is for the day of
  // resuming, and the others follow a day apart.
  expect(coming().map((task) => [task.from, task.snoozeUntil])).toEqual([
    [1, null],
    [21, day(15)],
    [41, day(16)],
  ]);
});

test('a removed book leaves what was read, and comes back whole', () => {
  book(60);
  readNow('b');
  S.tasks[0]!.status = 'done';
  delBook('b');
  // The finished sitting stays and the two unread ones go; undoing brings those two back, which
  // makes three again.
  expect([S.books, S.tasks.length, S.booksGone.map((g) => g.id)]).toEqual([[], 1, ['b']]);
  runUndo();
  expect([S.books.length, S.tasks.length, S.booksGone]).toEqual([1, 3, []]);
  expect(S.books[0]?.backAt).toBeGreaterThan(0);
});

test('what is typed is checked, and kept while it is wrong', () => {
  openBooks();
  const put = (name: string, pages: string) => {
    shown('bkname').value = name;
    shown('bkpages').value = pages;
    addBook();
  };
  put('  ', '20');
  put('Tides', '0');
  put('Tides', '5001');
  // None of the three refused tries adds a book, and the last name is still in its field.
  expect([S.books, shown('bkname').value]).toEqual([[], 'Tides']);
  put('<i>Tides</i>', '');
  put('Waves', '40');
  expect(S.books.map((b) => b.pages)).toEqual([null, 40]);
  // The tags are found as text, which shows that the name was escaped and not drawn as markup.
  expect(shown('booksbody').textContent).toContain('<i>Tides</i>');
  const waves = S.books[1]!;
  readNow(waves.id);
  setBookPace(waves.id, '501');
  // 501 is over the limit, so neither the pace nor the 40 minutes of the first sitting may change.
  expect([waves.pace, coming()[0]?.len]).toEqual([undefined, 40]);
  setBookPace(waves.id, '60');
  expect([waves.pace, coming()[0]?.len]).toEqual([60, 20]);
});
