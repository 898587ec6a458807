// The reading list: books one means to read, and the way from a book to a few pages a day.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import type { BookRecord } from '../core/records/book.ts';
import { REVISION_DAYS, revisionAfter } from '../core/records/revision.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { haptic } from '../frame/haptic.ts';
import { part } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import {
  bookPace,
  bookProgress,
  clearSittings,
  findBook,
  layOutBook,
  paceLine,
  pickUp,
  putDown,
  resizeSittings,
} from './books.ts';
import { restoreTasks } from './remove.ts';
import { offerUndo } from './undo.ts';

/**
 * Used twice: as the maxlength of the name input, and by addBook, which cuts the trimmed name
 * again before storing it.
 */
const NAME_MAX = 120;

/**
 * Looks only inside the open books sheet, so a caller gets null when that sheet is closed and has
 * to use `?.`. The id is escaped because some fields carry a book's id in their own, such as
 * `bkby-` plus the id.
 */
const field = (id: string): HTMLInputElement | null =>
  openPanel('books')?.querySelector<HTMLInputElement>(`#${CSS.escape(id)}`) ?? null;

/** A typed number from 1 to the most allowed; null is anything else. */
const within = (text: string, most: number): number | null => {
  // Number('') is 0 and NaN fails both comparisons, so blank text and words end up as null.
  // Fractions are cut and not rounded: '12.9' gives 12, and '0.5' gives 0 and is refused.
  const n = Math.trunc(Number(text));
  return n >= 1 && n <= most ? n : null;
};

function share(pct: number): string {
  try {
    // The percent style multiplies by a hundred, so the whole number from bookProgress is divided
    // first: 40 becomes 0.4 and is shown as 40 percent. A locale tag that Intl can't read throws,
    // and the plain form below stands in.
    return (pct / 100).toLocaleString(uiLocale(), { style: 'percent' });
  } catch {
    return `${pct}%`;
  }
}

function progressHTML(book: BookRecord): Markup {
  const at = bookProgress(book);
  if (at.kind === 'sessions')
    return html`<p class="fnote">${esc(plural('v2.books.sessionsDone', at.done))}</p>`;
  const { id, pace } = book;
  // The value holds only a pace set on the book itself. When there is none the field stays empty,
  // and the placeholder shows the learned or default pace that the sittings are sized by. The
  // limit of 500 is also checked in setBookPace and bookPace, so the three belong together.
  return html`<p class="today fnote"><span>${esc(t('v2.books.progress', { read: at.read, pages: at.total }))}</span><span>${esc(share(at.pct))}</span></p><span class="bar" aria-hidden="true"><span style="inline-size: ${at.pct}%"></span></span>
    <details><summary class="fold-h"><span class="fnote">${esc(paceLine(book))}</span>${icon('caret-down', { size: 18 })}</summary><div class="field"><label for="bkpace-${esc(id)}">${esc(t('v2.books.pace'))}</label><input class="input" id="bkpace-${esc(id)}" type="number" inputmode="numeric" min="1" max="500" value="${esc(pace ?? '')}" placeholder="${bookPace(book).pace}" ${on('change', 'setBookPace', id, VALUE)}><p class="fnote">${esc(t('v2.books.paceNote'))}</p></div></details>`;
}

/** After how many days something comes back to be revised. */
export const revisionChoices = (chosen?: number): Markup =>
  html`<option value="">${esc(t('v2.revision.no'))}</option>${REVISION_DAYS.map((days) => html`<option value="${days}"${days === chosen && (' selected' as Markup)}>${esc(plural('v2.revision.afterDays', days))}</option>`)}`;

/**
 * The order of these cases matters, because the flags overlap: a finished book can still be marked
 * as planned, and a paused one keeps its planned flag. At most one action is offered for a book.
 */
function nextHTML(book: BookRecord): Markup | false {
  const { id, paused, planned } = book;
  const state = (text: string, act: Markup, does: string) =>
    html`<p class="today"><span class="fnote">${esc(text)}</span><button type="button" class="btn btn--tertiary btn--small" ${act}>${esc(does)}</button></p>`;
  const at = bookProgress(book);
  if (at.kind === 'pages' && at.read >= at.total) return false;
  // Asked before `planned`, since putDown sets `paused` and leaves `planned` as it was. The other
  // way round, a paused book would offer to be paused again.
  if (paused) return state(t('v2.pause.pausedLabel'), press('resumeBook', id), t('v2.pause.resume'));
  if (planned) return state(t('v2.books.planned'), press('pauseBook', id), t('v2.pause.pause'));
  // Without a page count layOutBook has nothing to divide, so no date to finish by is asked for.
  if (at.kind === 'sessions') return false;
  return html`<div class="field"><label for="bkby-${esc(id)}">${esc(t('v2.books.finishBy'))}</label><div class="fieldrow"><input class="input" id="bkby-${esc(id)}" type="date" min="${esc(todayStr())}"><button type="button" class="btn btn--secondary" ${press('readNow', id)}>${esc(t('v2.books.readNow'))}</button></div></div>`;
}

/**
 * Coming back for revision is offered only where the length is known, the same condition under
 * which addBook stores it.
 */
const bookRowHTML = (book: BookRecord): Markup =>
  part(
    book.id,
    html`<li class="book"><div class="book-head"><p><b>${esc(book.name)}</b>${book.kind === 'coursebook' && html` <span class="region-aside">${esc(t('v2.books.coursebook'))}</span>`}</p><button type="button" class="btn-icon" aria-label="${esc(t('v2.redesign.ob.remove', { name: book.name }))}" ${press('delBook', book.id)}>${icon('x', { size: 18 })}</button></div>${progressHTML(book)}${book.pages && board.revisionFieldHTML?.(book)}${nextHTML(book)}</li>`,
  );

function booksBodyHTML(): Markup {
  const list = S.books.length
    ? html`<ul class="books">${S.books.map(bookRowHTML)}</ul>`
    : html`<p>${esc(t('v2.books.empty'))}</p>`;
  // The limit of 5000 pages is written here for the browser and again in addBook, which does the
  // check that counts. Change both together.
  return html`${part('books', list)}<form class="bookform" ${on('submit', 'addBook')}>
    <div class="field"><label for="bkname">${esc(t('v2.books.name'))}</label><input class="input" id="bkname" maxlength="${NAME_MAX}" autocomplete="off" enterkeyhint="done"></div>
    <div class="field"><label for="bkpages">${esc(t('v2.books.pagesOptional'))}</label><input class="input" id="bkpages" type="number" inputmode="numeric" min="1" max="5000"></div>
    <div class="field"><label for="bkkind">${esc(t('v2.books.kind'))}</label><select class="input" id="bkkind"><option value="book">${esc(t('v2.books.kindBook'))}</option><option value="coursebook">${esc(t('v2.books.kindCourse'))}</option></select></div>
    <div class="field"><label for="bkrev">${esc(t('v2.revision.ask'))}</label><select class="input" id="bkrev" aria-describedby="bkrevn">${revisionChoices()}</select><p class="fnote" id="bkrevn">${esc(t('v2.revision.bookNote'))}</p></div>
    <button type="submit" class="btn btn--primary btn--full">${esc(t('v2.books.add'))}</button></form>`;
}

const sheetHTML = (): Markup =>
  html`<span class="grab"></span><div class="sheet-head"><h2 id="bookst">${esc(t('v2.books.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div><div class="sheet-body" id="booksbody">${booksBodyHTML()}</div>`;

export function openBooks(): void {
  quietly(() => board.noteFeature?.('books'));
  mountSheet(
    'books',
    () =>
      html`<section class="sheet sheet--framed" id="bookssheet" aria-labelledby="bookst">${sheetHTML()}</section>`,
  );
}

/**
 * Builds the inside of the sheet from the same function as openBooks, so that opening and
 * repainting can't drift apart.
 */
export const paintBooks = (): void => repaintSheet('books', () => sheetHTML());

/**
 * Call it once the books and sittings have their new values: it stores them first, then draws the
 * sheet and the page behind it. addBook goes its own way, as a new book brings no sittings with
 * it.
 */
function changed(): void {
  save();
  paintBooks();
  render();
}

export function addBook(): void {
  const [name, pages, kind] = [field('bkname'), field('bkpages'), field('bkkind')];
  const after = revisionAfter(Number(field('bkrev')?.value));
  // Trimmed before it is cut, so leading spaces don't use up the length. A name of nothing but
  // spaces becomes empty and is refused below.
  const called = name?.value.trim().slice(0, NAME_MAX) ?? '';
  if (!called) {
    toast(t('v2.books.needName'));
    return;
  }
  // A number field gives no text for something that is no number.
  const typed = pages?.value.trim() || (pages?.validity.badInput ? '?' : '');
  // Null has two meanings here, told apart by `typed`. A blank field means a book of unknown
  // length and is accepted, while '0', '5001' or the '?' for unreadable input gives null with
  // something typed, and is refused.
  const count = typed ? within(typed, 5000) : null;
  if (typed && !count) {
    toast(t('v2.books.needPages'));
    return;
  }
  S.books.push({
    id: uid(),
    name: called,
    pages: count,
    added: Date.now(),
    planned: false,
    paused: false,
    finishBy: null,
    ...(kind?.value === 'coursebook' && { kind: 'coursebook' as const }),
    // Of unknown length it would never be known to be finished.
    ...(count && after && { revision: { after } }),
  });
  save();
  // Reached only after the book was stored. Each refusal above returns earlier, so what was typed
  // stays there to be corrected.
  field('bkname')?.form?.reset();
  paintBooks();
  haptic(8);
}

export function readNow(id: string): void {
  const book = findBook(id);
  // A second press must not lay the same pages out twice; layOutBook itself doesn't look at
  // `planned`.
  if (!book || book.planned) return;
  // With the date left empty, 100 pages become five sittings of 20. A result of 0 means that no
  // unread page is left, and then nothing is saved or announced.
  const made = layOutBook(book, todayStr(), field(`bkby-${id}`)?.value);
  if (!made) return;
  changed();
  toast(plural('v2.books.plannedOver', made));
}

/** An empty field goes back to the learned pace. */
export function setBookPace(id: string, value: string): void {
  const book = findBook(id);
  const typed = value.trim();
  const pace = within(typed, 500);
  if (!book) return;
  // The browser gives an empty value for text that is no number. Without the look at badInput that
  // would pass for a cleared field and delete the pace that was set.
  if ((typed && !pace) || field(`bkpace-${id}`)?.validity.badInput) {
    toast(t('v2.books.needPace'));
    return;
  }
  if (pace) book.pace = pace;
  else delete book.pace;
  // Has to follow the change of pace, because the new lengths are worked out from it. At 60 pages
  // an hour a sitting of 20 pages goes from the default 40 minutes to 20.
  resizeSittings(book);
  changed();
}

export function pauseBook(id: string): void {
  const book = findBook(id);
  if (!book || book.paused) return;
  // Counts the queued sittings that were set to paused, which is the number the message tells.
  const n = putDown(book);
  changed();
  toast(plural('v2.pause.bookPaused', n, { name: book.name }));
}

export function resumeBook(id: string): void {
  const book = findBook(id);
  if (!book?.paused) return;
  pickUp(book);
  changed();
  toast(t('v2.pause.bookResumed', { name: book.name }));
}

/** What was read stays in the person's history. */
export function delBook(id: string): void {
  const book = findBook(id);
  if (!book) return;
  // The place is kept so that undoing puts the book back where it stood in the list.
  const at = S.books.indexOf(book);
  S.books.splice(at, 1);
  // The time is at least one more than `backAt`, so a removal counts as later than the last return
  // even when the clock hasn't moved on. With `backAt` and the clock both at 500, it is 501.
  S.booksGone.push({ id: String(book.id), at: Math.max(Date.now(), (book.backAt ?? 0) + 1) });
  // Takes out sittings that are queued or paused; finished ones stay in the tasks. What was taken
  // is held for the undo below, which also puts back the same book object with its pace and flags.
  const gone = clearSittings(book);
  changed();
  offerUndo(t('v2.books.removed', { name: book.name }), () => {
    S.books.splice(at, 0, book);
    restoreTasks(gone);
    paintBooks();
  });
}
