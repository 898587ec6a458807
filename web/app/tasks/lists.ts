// An errand that carries a list: ticking its items, folding it, and drawing it where the errand stands.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { own } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import type { ListItem } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { offerUndo } from './undo.ts';

/** Unfolded lists. For the page only: each load starts with all of them shut. */
const listsOpen = new Set<string>();

export const isListTask = (task: TaskRecord | null | undefined): boolean => !!task?.items?.length;
export const listItems = (task: TaskRecord | null | undefined): ListItem[] => task?.items ?? [];
export const listLeft = (task: TaskRecord | null | undefined): number =>
  listItems(task).filter((i) => !i.done).length;

const listTask = (id: string) => S.tasks.find((x) => String(x.id) === String(id));

/** The open errand that a new item joins: the one whose day comes first. */
export function openListTask(): TaskRecord | null {
  const when = (x: TaskRecord) => x.day || x.deadline || '9999-99-99';
  const open = S.tasks.filter((x) => isListTask(x) && x.status !== 'done' && x.status !== 'paused');
  return open.sort((a, b) => (when(a) < when(b) ? -1 : when(a) > when(b) ? 1 : 0))[0] ?? null;
}

/** The screen, and what a repaint of it doesn't reach: the list in the task's sheet and on a running session. */
function listRepaint(id: string): void {
  render();
  board.repaintTaskSheet?.(id);
  if (document.getElementById('sesslist')) board.renderSession?.();
}

const ITEMS_MAX = 60;
const ITEM_MAX = 80;

/** Now, but later than the item's own removal, whatever the clock says. */
const laterThanGone = (task: TaskRecord, itemId: string): Instant =>
  Math.max(Date.now(), (own(task.itemsGone, itemId) ?? 0) + 1);

/** Puts names on an errand's list, each once; what is there stays as it is. The caller saves. */
export function addListItems(
  task: TaskRecord | null | undefined,
  names: string | readonly string[],
): { added: string[]; already: string[] } {
  const added: string[] = [];
  const already: string[] = [];
  if (!task) return { added, already };
  const items = [...listItems(task)];
  for (const given of [names].flat()) {
    const name = given.trim().slice(0, ITEM_MAX).trimEnd();
    const id = name.toLowerCase();
    if (!name) continue;
    const there = items.find((i) => i.id === id);
    if (there) {
      already.push(there.name);
      continue;
    }
    if (items.length >= ITEMS_MAX) continue;
    items.push({ id, name, done: false, at: laterThanGone(task, id) });
    added.push(name);
  }
  if (added.length) {
    task.items = items;
    listsOpen.add(String(task.id));
  }
  return { added, already };
}

/** Ticking every item never finishes the errand. */
export function toggleListItem(id: string, itemId: string): void {
  const item = listItems(listTask(id)).find((i) => i.id === itemId);
  if (!item) return;
  item.done = !item.done;
  save();
  listRepaint(id);
}

export function removeListItem(id: string, itemId: string): void {
  const task = listTask(id);
  const item = listItems(task).find((i) => i.id === itemId);
  if (!task || !item) return;
  const at = listItems(task).indexOf(item);
  task.itemsGone = { ...task.itemsGone, [itemId]: Math.max(Date.now(), item.at) };
  task.items = listItems(task).filter((i) => i !== item);
  if (!task.items.length) delete task.items;
  save();
  listRepaint(id);
  offerUndo(t('v2.tasks.removed', { name: item.name }), () => {
    const now = listTask(id);
    if (!now || listItems(now).some((i) => i.id === itemId)) return;
    now.items = [...listItems(now)];
    now.items.splice(at, 0, { ...item, at: laterThanGone(now, itemId) });
    listRepaint(id);
  });
}

export function toggleListFold(id: string): void {
  if (!listsOpen.delete(String(id))) listsOpen.add(String(id));
  render();
}

/** How far a list is: "3 of 5". */
export const listLine = (task: TaskRecord | null | undefined): string =>
  isListTask(task)
    ? t('v2.list.progress', { done: listItems(task).length - listLeft(task), total: listItems(task).length })
    : '';

const listItemsHTML = (task: TaskRecord): Markup =>
  html`<ul class="listitems">${listItems(task).map(
    (i) =>
      html`<li><button type="button" class="listitem" aria-pressed="${esc(String(i.done))}" ${press('toggleListItem', task.id, i.id)}><span class="tick" aria-hidden="true">${i.done && icon('check-circle', { fill: true })}</span>${esc(i.name)}</button><button type="button" class="btn-icon" aria-label="${esc(t('v2.list.remove', { name: i.name }))}" ${press('removeListItem', task.id, i.id)}>${icon('x', { size: 16 })}</button></li>`,
  )}</ul>`;

/** Beside an errand's row: how far its list is, and the way to unfold it. */
export function listArrowHTML(task: TaskRecord): Markup {
  if (!isListTask(task)) return NONE;
  const open = listsOpen.has(String(task.id));
  const label = t(open ? 'v2.list.hide' : 'v2.list.show', { name: task.name });
  return html`<button type="button" class="btn btn--tertiary btn--small listarrow" aria-expanded="${esc(String(open))}" aria-label="${esc(`${listLine(task)}. ${label}`)}" ${press('toggleListFold', task.id)}>${esc(listLine(task))}${icon('caret-down', { size: 16 })}</button>`;
}

/** More gets onto a list by telling Tolvek. */
const tellMoreHTML = (): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${press('openPlanner')}>${esc(t('v2.list.tellMore'))}</button>`;

/** Under an errand's row, while unfolded. */
export const listUnderHTML = (task: TaskRecord): Markup =>
  isListTask(task) && listsOpen.has(String(task.id)) ? html`${listItemsHTML(task)}${tellMoreHTML()}` : NONE;

/** In the task's sheet. */
export const listHTML = (task: TaskRecord): Markup =>
  isListTask(task)
    ? html`<div class="field"><span class="label">${esc(t('v2.list.heading'))} <span class="opt">${esc(listLine(task))}</span></span>${listItemsHTML(task)}${tellMoreHTML()}</div>`
    : NONE;

/** On the session's screen. An empty place for every other task, so that it can be replaced. */
export const sessListHTML = (task: TaskRecord | null | undefined): Markup =>
  task && isListTask(task)
    ? html`<div id="sesslist" class="sesslist"><p class="label">${esc(t('v2.list.heading'))} <span class="opt">${esc(listLine(task))}</span></p>${listItemsHTML(task)}</div>`
    : html`<div id="sesslist" hidden></div>`;
