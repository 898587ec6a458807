// Putting work in one's own order: by dragging, by the arrow keys, and on a sheet of its own.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { bucketOf, standsAside, type TaskRecord } from '../core/task.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { sayAloud } from '../frame/toast.ts';
import { freeDayPlan } from './day-plan.ts';
import { growing } from './grow.ts';
import { isOpen, placeMinutes, taskDay } from './measures.ts';
import { nameHTML } from './piece-name.ts';
import { rankedQueue } from './queue.ts';
import { orderHandleHTML } from './row.ts';
import { offerUndo } from './undo.ts';
import { dayWord } from './when.ts';

/** The open Now tasks: those on offer first, then the ones that wait or are put on a later day. */
export function orderList(): TaskRecord[] {
  const ranked = rankedQueue();
  // Compared by object, so the queue has to hold the very records of `S.tasks`; copies would be
  // listed twice.
  const there = new Set(ranked);
  const rest = S.tasks.filter((x) => isOpen(x) && !standsAside(x) && bucketOf(x) === 'now' && !there.has(x));
  return [...ranked, ...rest];
}

/**
 * The common end of each change of order, undo included. The new places have to be on the tasks
 * before it is called, since it saves and repaints from them.
 */
function keep(): void {
  freeDayPlan();
  save();
  board.haptic?.(8);
  render();
  orderSheetRepaint();
}

export function orderSheetRepaint(): void {
  // Rows are moved in lists outside the sheet too, so it may well not be open.
  if (openPanel('order')) repaintSheet('order', () => orderSheetHTML());
}

/** Takes the ids of the rows shown, in their new order. What isn't drawn yet follows them as it stood. */
export function reorderTasks(ids: readonly string[]): void {
  // With A, B, C and D open and only C and A shown in that order, C gets 0, A 1, B 2 and D 3.
  const shown = new Set(ids);
  const tasks = new Map(S.tasks.map((x) => [String(x.id), x]));
  const rest = orderList().filter((x) => !shown.has(String(x.id)));
  let next = 0;
  for (const task of [...ids.map((id) => tasks.get(id)), ...rest]) {
    // An id whose task is gone or no longer open is passed over without using up a number, so the
    // places run from 0 without gaps.
    if (!task || !isOpen(task)) continue;
    if (task.myOrder !== next) {
      task.myOrder = next;
    }
    next++;
  }
  keep();
}

export function clearMyOrder(): void {
  const was = new Map<string, number>();
  for (const task of S.tasks) {
    if (!Number.isFinite(task.myOrder)) continue;
    was.set(task.id, task.myOrder as number);
    delete task.myOrder;
  }
  keep();
  offerUndo(t('v2.order.cleared'), () => {
    // Goes through the tasks as they are at the moment of undoing, so one removed since then
    // doesn't come back, and one that had no place before keeps whatever it has now.
    for (const task of S.tasks) {
      const place = was.get(task.id);
      if (place === undefined) continue;
      task.myOrder = place;
    }
    keep();
  });
}

const rowOf = (el: EventTarget | null): HTMLElement | null =>
  el instanceof Element ? el.closest<HTMLElement>('[data-orow]') : null;

/**
 * Direct children only, read afresh from the page on each call, so the result follows a row while
 * it is being dragged.
 */
const rowsIn = (list: Element): HTMLElement[] => [
  ...list.querySelectorAll<HTMLElement>(':scope > [data-orow]'),
];
const idsIn = (list: Element): string[] => rowsIn(list).map((r) => r.dataset['orow'] as string);

/**
 * The row itself is moved in the page during the drag, and the tasks are renumbered once, from the
 * order of the rows, when the pointer is let go.
 */
export function orderDragStart(event: Event): void {
  const press = event as PointerEvent;
  const handle = press.target instanceof Element ? press.target.closest<HTMLElement>('.handle') : null;
  const row = rowOf(handle);
  const list = row?.parentElement;
  if (!handle || !row || !list || press.button > 0) return;
  press.preventDefault();
  handle.focus({ preventScroll: true });
  // From here on the pointer's events go to the handle even when it leaves it, which is why
  // listeners on the handle are enough.
  handle.setPointerCapture(press.pointerId);
  row.dataset['drag'] = '1';
  // A mere press on the handle must not give every task a place of its own.
  let moved = false;

  const move = (e: PointerEvent) => {
    const others = rowsIn(list).filter((r) => r !== row);
    // The first other row whose middle is below the pointer. For a row from 100 to 140 the middle
    // is 120: at 110 the dragged row goes before it, at 130 the next row is tried.
    const next = others.find((r) => {
      const box = r.getBoundingClientRect();
      return box.top + box.height / 2 > e.clientY;
    });
    // Below all middles it goes behind the last other row. Null makes `insertBefore` append.
    const before = next ?? others.at(-1)?.nextSibling ?? null;
    // The row stands there already; without this each small movement would insert it again and
    // count as a move.
    if (before === row || before === row.nextSibling) return;
    moved = true;
    list.insertBefore(row, before);
  };
  // A cancelled drag ends the same way as a finished one: the rows stay as they lie and that order
  // is kept.
  const end = () => {
    handle.removeEventListener('pointermove', move);
    handle.removeEventListener('pointerup', end);
    handle.removeEventListener('pointercancel', end);
    delete row.dataset['drag'];
    if (moved) reorderTasks(idsIn(list));
  };
  handle.addEventListener('pointermove', move);
  handle.addEventListener('pointerup', end);
  handle.addEventListener('pointercancel', end);
}

/** The arrow keys move a row by one place. */
export function orderKey(event: Event): void {
  const key = event as KeyboardEvent;
  const by = key.key === 'ArrowUp' ? -1 : key.key === 'ArrowDown' ? 1 : 0;
  const row = rowOf(key.target);
  const list = row?.parentElement;
  // Other keys leave before `preventDefault` and keep their usual effect.
  if (!by || !row || !list) return;
  key.preventDefault();
  const ids = idsIn(list);
  const id = row.dataset['orow'] as string;
  const at = ids.indexOf(id);
  if (at + by < 0 || at + by >= ids.length) return;
  ids.splice(at, 1);
  // The place is counted after the row was taken out: B moved down in A, B, C leaves A, C and goes
  // in at 2, giving A, C, B.
  ids.splice(at + by, 0, id);
  // Looked up before the repaint in `reorderTasks`, after which this list may no longer be in the
  // page.
  const sheet = list.closest('.sheet');
  reorderTasks(ids);
  const scope = sheet ?? document;
  // The row may have been drawn anew, so its handle is found by id and focused again; the next
  // arrow key then moves the same row.
  scope.querySelector<HTMLElement>(`.handle[data-oid="${CSS.escape(id)}"]`)?.focus();
  // Where it stands now: things with a set time stay where they are, so it may not have gone anywhere.
  const now = rowOf(scope.querySelector(`[data-orow="${CSS.escape(id)}"]`))?.parentElement;
  if (now) sayAloud(t('setup.stepOf', { n: idsIn(now).indexOf(id) + 1, total: idsIn(now).length }));
}

function orderSheetBody(list: readonly TaskRecord[]): Markup {
  const row = (x: TaskRecord) => {
    // Shares of the same work are told apart by their days.
    const day = list.some((y) => y !== x && y.name === x.name) ? dayWord(taskDay(x)) : '';
    return part(
      x.id,
      html`<div class="row row--own" data-orow="${esc(x.id)}">${orderHandleHTML(x, day)}<span class="row-main"><span class="row-name">${nameHTML(x.name)}</span>${day && html`<small>${esc(day)}</small>`}</span><span class="row-end num">${esc(fmtHm(placeMinutes(x)))}</span></div>`,
    );
  };
  return html`${growing('order', list, row)}${!list.length && html`<p class="empty">${esc(t('tasks.nothingHereYet'))}</p>`}`;
}

function orderSheetHTML(): Markup {
  const list = orderList();
  // The button depends on the tasks listed here, but `clearMyOrder` takes the places off all
  // tasks.
  const own = list.some((x) => Number.isFinite(x.myOrder));
  return html`<span class="grab"></span>
    <div class="sheet-head"><h2 id="ordert">${esc(t('v2.order.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'order')}>${icon('x')}</button></div>
    <div class="sheet-body"><p class="fnote">${esc(t('v2.order.sub'))}</p>${orderSheetBody(list)}</div>
    ${own && html`<div class="sheet-foot"><button type="button" class="btn btn--tertiary btn--full" ${press('clearMyOrder')}>${esc(t('v2.order.reset'))}</button></div>`}`;
}

export function openOrderSheet(): void {
  // The section is written only on opening; `orderSheetRepaint` hands over just what is inside it.
  mountSheet(
    'order',
    () =>
      html`<section class="sheet sheet--framed" id="ordersheet" aria-labelledby="ordert">${orderSheetHTML()}</section>`,
  );
}
