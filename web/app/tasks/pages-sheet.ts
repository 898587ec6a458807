// After a reading sitting: which page was reached. The session is recorded and paid for already, whatever is answered.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { learnReading } from '../core/learned.ts';
import type { BookRecord } from '../core/records/book.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { bookPagesRead, findBook, replanBook } from './books.ts';
import { paintBooks } from './books-sheet.ts';
import { findTask } from './measures.ts';

/** Pages read before this sitting. */
const before = (book: BookRecord, sitting: TaskRecord): number =>
  Math.max(0, Math.min(book.pages ?? 0, bookPagesRead(book)) - (sitting.pages ?? 0));

export function askPages(sittingId: string, bookId: string, minutes: number): void {
  const [sitting, book] = [findTask(sittingId), findBook(bookId)];
  if (!sitting || !book?.pages) return;
  const from = before(book, sitting);
  const reached = Math.min(book.pages, Math.max(0, bookPagesRead(book)));
  const answer = [sittingId, bookId, Math.max(0, Math.round(minutes) || 0)] as const;
  mountSheet(
    'pgs',
    () => html`<section class="sheet" id="pgssheet" aria-labelledby="pgst"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="pgst">${esc(t('v2.pages.title', { name: book.name }))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <form class="field" ${on('submit', 'savePages', ...answer)}><label for="pgsat">${esc(t('v2.pages.reachedLabel', { from: from + 1 }))}</label><input class="input" id="pgsat" type="number" inputmode="numeric" min="${from}" max="${book.pages}" value="${reached}"></form>${reached === book.pages && !book.revision && board.revisionFieldHTML?.(book)}
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('savePages', ...answer)}>${esc(t('v2.pages.right'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'pgs')}>${esc(t('v2.pages.skip'))}</button></div></section>`,
  );
}

export function savePages(sittingId: string, bookId: string, minutes: number): void {
  const typed = (document.getElementById('pgsat') as HTMLInputElement | null)?.value ?? '';
  closeOverlay('pgs');
  const [sitting, book] = [findTask(sittingId), findBook(bookId)];
  const page = Number.parseInt(typed, 10);
  if (!sitting || !book?.pages) return;
  if (!Number.isNaN(page)) {
    const from = before(book, sitting);
    sitting.pages = Math.min(book.pages, Math.max(from, page)) - from;
    learnReading(sitting.pages, minutes);
    replanBook(book);
    save();
  }
  quietly(() => board.revisionTick?.());
  paintBooks();
  render();
}
