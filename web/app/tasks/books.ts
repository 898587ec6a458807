// Books and their reading sittings. How far a book has got is the sum of what its sittings covered, so the list and
// the work done always agree.
import { addDayStr, dayDiffStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { plural, t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { learnedReadingPace } from '../core/learned.ts';
import type { Day } from '../core/plain.ts';
import type { BookRecord } from '../core/records/book.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { type Removed, removeTasks } from './remove.ts';

/** Planned without a date to finish by. */
const BOOK_PAGES_A_DAY = 20;
/** Pages an hour, until a pace is known. */
const BOOK_PACE = 30;

export const findBook = (id: string): BookRecord | undefined =>
  S.books.find((b) => String(b.id) === String(id));

const sittingsOf = (book: BookRecord): TaskRecord[] =>
  S.tasks.filter((task) => task.book != null && String(task.book) === String(book.id));

const doneOf = (book: BookRecord): TaskRecord[] => sittingsOf(book).filter((task) => task.status === 'done');

const toCome = (task: TaskRecord): boolean => task.status === 'queued' || task.status === 'paused';

interface BookPace {
  pace: number;
  from: 'own' | 'learned' | 'default';
  /** The sittings that a learned pace rests on. */
  n?: number;
}

/** Books are read at different speeds, so a pace set on the book itself comes first. */
export function bookPace({ pace }: BookRecord): BookPace {
  if (pace && pace >= 1 && pace <= 500) return { pace, from: 'own' };
  const learned = learnedReadingPace();
  return learned ? { ...learned, from: 'learned' } : { pace: BOOK_PACE, from: 'default' };
}

/** Minutes for so many pages. */
export const sittingLen = (book: BookRecord, pages: number): number =>
  Math.min(90, Math.max(10, Math.round(((Number(pages) || 0) * 60) / bookPace(book).pace)));

export function paceLine(book: BookRecord): string {
  const { pace, from, n = 0 } = bookPace(book);
  if (from === 'learned') return plural('v2.books.paceLearned', n, { pace });
  return t(from === 'own' ? 'v2.books.paceOwn' : 'v2.books.paceDefault', { pace });
}

export const bookPagesRead = (book: BookRecord): number =>
  doneOf(book).reduce((sum, task) => sum + (Number(task.pages) || 0), 0);

/** The day of its last finished sitting. */
export function lastReadOn(book: BookRecord): Day | null {
  const last = Math.max(0, ...doneOf(book).map((task) => task.doneAt ?? 0));
  return last ? dayStr(last) : null;
}

type BookProgress =
  { kind: 'pages'; read: number; total: number; pct: number } | { kind: 'sessions'; done: number };

/** A book of unknown length is told in sittings: no length is made up for it. */
export function bookProgress(book: BookRecord): BookProgress {
  const total = book.pages;
  if (!total) return { kind: 'sessions', done: doneOf(book).length };
  const read = Math.min(total, Math.max(0, bookPagesRead(book)));
  return { kind: 'pages', read, total, pct: Math.round((read / total) * 100) };
}

function newSitting(book: BookRecord, from: number, to: number, day: Day): TaskRecord {
  const pages = to - from + 1;
  return {
    id: uid(),
    name: t('v2.books.taskName', { name: book.name, from, to }),
    cat: 'Reading',
    priority: 1,
    status: book.paused ? 'paused' : 'queued',
    bucket: 'now',
    len: sittingLen(book, pages),
    sessionsLeft: 1,
    created: Date.now(),
    snoozeUntil: day > todayStr() ? day : null,
    book: book.id,
    pages,
    from,
    to,
  };
}

/** Lays the unread pages out, a sitting a day from `first` on, up to a day when one is given. Returns their number. */
export function layOutBook(book: BookRecord, first: Day, by: unknown): number {
  const [read, total] = [bookPagesRead(book), book.pages ?? 0];
  const left = total - read;
  if (left <= 0) return 0;
  const days = validDay(by) && by >= first ? dayDiffStr(first, by) + 1 : Math.ceil(left / BOOK_PAGES_A_DAY);
  const aDay = Math.ceil(left / days);
  let n = 0;
  for (let from = read + 1; from <= total; from += aDay, n++)
    S.tasks.push(newSitting(book, from, Math.min(total, from + aDay - 1), addDayStr(first, n)));
  book.planned = true;
  book.finishBy = addDayStr(first, n - 1);
  return n;
}

/** Takes a book's unread sittings out of the plan, but never the one a session runs on. */
export const clearSittings = (book: BookRecord): Removed[] =>
  removeTasks((task) => String(task.book) === String(book.id) && toCome(task));

/** From where the book really is. Today has had its reading. */
export function replanBook(book: BookRecord): void {
  clearSittings(book);
  book.planned = layOutBook(book, addDayStr(todayStr(), 1), book.finishBy) > 0;
}

/** The days of the sittings stay as they are. */
export function resizeSittings(book: BookRecord): void {
  for (const task of sittingsOf(book)) {
    if (!toCome(task) || !task.pages) continue;
    task.len = sittingLen(book, task.pages);
  }
}

/** Puts a book down, and its sittings with it. Returns how many left the plan. */
export function putDown(book: BookRecord): number {
  book.paused = true;
  const coming = sittingsOf(book).filter((task) => task.status === 'queued');
  for (const task of coming) {
    task.status = 'paused';
  }
  return coming.length;
}

/** However long it lay there, reading goes on today and none is left on a past day. */
export function pickUp(book: BookRecord): void {
  book.paused = false;
  const today = todayStr();
  const waiting = sittingsOf(book)
    .filter((task) => task.status === 'paused')
    .sort((a, b) => (a.from && b.from ? a.from - b.from : 0));
  waiting.forEach((task, i) => {
    task.status = 'queued';
    task.snoozeUntil = i ? addDayStr(today, i) : null;
  });
  if (waiting.length) book.finishBy = addDayStr(today, waiting.length - 1);
}
