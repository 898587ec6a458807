// A voyage gets its name and its kind while it runs, if at all.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { CATS, catLabel, SAIL_TITLE, shownName, type TaskRecord, VOYAGE_NAME } from '../core/task.ts';
import { enterField } from '../frame/focus.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { refreshLockCard } from '../sound/lock-card.ts';
import { findTask } from '../tasks/measures.ts';

const NAME_MAX = 80;

/** Nobody has said yet what it is. */
export const unnamed = (task: TaskRecord): boolean => task.name === VOYAGE_NAME || task.name === SAIL_TITLE;

/** What the running session is called on screen. */
export function sessTitle(): string {
  const task = findTask(sess?.taskId);
  if (!task) return sess ? shownName(S.activeSess?.name ?? '') : '';
  return task.voyage && unnamed(task) ? t('v2.session.unnamed') : task.name;
}

/** "Which kind of thing": one of the categories. */
export const kindField = (id: string, chosen: string | undefined, act: (cat: string) => Markup): Markup =>
  html`<div class="field"><span class="label" id="${esc(id)}">${esc(t('forms.whichKindOfThing'))}</span><div class="chips" role="radiogroup" aria-labelledby="${esc(id)}">${CATS.map(
    (cat) =>
      html`<button type="button" class="chip" role="radio" aria-checked="${esc(String(cat === chosen))}" ${act(cat)}>${esc(catLabel(cat))}</button>`,
  )}</div></div>`;

const sheetHTML = (task: TaskRecord): Markup => html`<span class="grab"></span>
  <div class="sheet-head sheet-head--in"><h2 id="vnt">${esc(t('forms.whatIsThis'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'vn')}>${icon('x')}</button></div>
  <form class="field" ${on('submit', 'saveVoyageName')}><label for="vnname">${esc(t('forms.callItSomething'))}</label><input class="input" id="vnname" maxlength="${NAME_MAX}" autocomplete="off" aria-describedby="vnall" placeholder="${esc(t('placeholders.voyageNameExample'))}" value="${esc(unnamed(task) ? '' : task.name)}">${task.planId && html`<p class="fnote" id="vnall">${esc(t('v2.session.nameForAll'))}</p>`}</form>
  ${kindField('vncat', task.cat, (cat) => press('setVoyageCat', cat))}
  <button type="button" class="btn btn--primary btn--full" ${press('saveVoyageName')}>${esc(t('buttons.save'))}</button>
  <p class="fnote">${esc(t('help.categoryOptional'))}</p>`;

export function nameVoyage(): void {
  const task = findTask(sess?.taskId);
  if (!task) return;
  mountSheet(
    'vn',
    () => html`<section class="sheet ask" id="vnsheet" aria-labelledby="vnt">${sheetHTML(task)}</section>`,
  );
  enterField('vnname');
}

/** The session's own screen isn't drawn by a repaint of the frame. */
export const paintSessionName = (): void => board.renderSession?.();

export function setVoyageCat(cat: string): void {
  const task = findTask(sess?.taskId);
  if (!task || !CATS.some((c) => c === cat)) return;
  task.cat = cat;
  save();
  repaintSheet('vn', () => sheetHTML(task));
  paintSessionName();
}

export function saveVoyageName(): void {
  const task = findTask(sess?.taskId);
  const typed = openPanel('vn')?.querySelector<HTMLInputElement>('#vnname')?.value.trim().slice(0, NAME_MAX);
  closeOverlay('vn');
  if (!task || typed === undefined) return;
  if (typed) task.name = typed;
  save();
  const { planId, name, cat } = task;
  if (planId) quietly(() => board.tellBuddiesNamed?.(planId, name, cat ?? ''));
  render();
  paintSessionName();
  quietly(refreshLockCard);
  toast(t('success.saved'));
}
