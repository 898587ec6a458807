// One line for one piece of work: a check, its name and its length. Everything else is behind the row.

import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { EVENT, esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { part } from '../frame/paint.ts';
import { taskLink } from './links.ts';
import { listArrowHTML, listUnderHTML } from './lists.ts';
import { placeMinutes } from './measures.ts';
import { nameHTML } from './piece-name.ts';

/** A check draws itself once, on the row of what was finished just now. */
const JUST_DONE_MS = 1500;

export const orderHandleHTML = (task: TaskRecord, day = ''): Markup =>
  html`<button type="button" class="handle" data-oid="${esc(task.id)}" aria-label="${esc([t('v2.order.handle', { name: task.name }), day].filter(Boolean).join(', '))}" ${on('pointerdown', 'orderDragStart', EVENT)} ${on('keydown', 'orderKey', EVENT)}>${icon('dots-six-vertical')}</button>`;

/** The round check before a name. An open one can be pressed. */
export const tickHTML = (task: TaskRecord): Markup => {
  const check = icon('check-circle', { fill: true, size: 24 });
  if (task.status === 'done')
    return html`<span class="tick" role="img" aria-label="${esc(t('buttons.done'))}">${check}</span>`;
  return html`<button type="button" class="tick" aria-label="${esc(t('v2.now.markDone', { name: task.name }))}" ${press('askMarkDone', task.id)}></button>`;
};

/** What is left to do of open work; of finished work what it took, as far as that is known. */
function lengthHTML(task: TaskRecord): Markup | false {
  const minutes = task.status === 'done' ? (task.spentMin ?? 0) : placeMinutes(task);
  return minutes > 0 && html`<span class="row-end num">${esc(fmtHm(minutes))}</span>`;
}

/** `open`: what a press on the text does, as `press(…)` gives it. `handle`: the row can be put in an own order. */
export function planRowHTML(task: TaskRecord, open?: Markup, handle = false): Markup {
  const done = task.status === 'done';
  const fresh = done && Date.now() - (task.doneAt ?? 0) < JUST_DONE_MS;
  const name = html`<span class="row-name">${nameHTML(task.name)}</span>`;
  const cls = ['row', done && 'is-done', fresh && 'is-fresh', handle && 'row--own'].filter(Boolean).join(' ');
  const text = open
    ? html`<button type="button" class="row-main${taskLink(task) ? (' has-link' as Markup) : ''}" aria-haspopup="dialog" ${open}>${name}</button>`
    : html`<span class="row-main">${name}</span>`;
  const row = html`<div class="${esc(cls)}">${handle && orderHandleHTML(task)}${tickHTML(task)}${text}${lengthHTML(task)}${listArrowHTML(task)}</div>${listUnderHTML(task)}`;
  return part(`t${task.id}`, handle ? html`<div data-orow="${esc(task.id)}">${row}</div>` : row);
}
