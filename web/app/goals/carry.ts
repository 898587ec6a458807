// Sittings of a rhythm whose day has gone are asked about once, so that none slides onto today unseen: today as well, or
// let go. What is open is said, never what was not done.

import { metServer } from '../account/sync-lock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { icsDateLabel, plural, t } from '../base/words.ts';
import { lockedBy } from '../core/lease.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isMissed, type TaskRecord } from '../core/task.ts';
import { askCalmly } from '../frame/calmly.ts';
import { haptic } from '../frame/haptic.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { isOpen, isTimed, placeMinutes } from '../tasks/measures.ts';
import { removeTasks, restoreTasks, rollingOwner } from '../tasks/remove.ts';
import { offerUndo } from '../tasks/undo.ts';
import { requirementOf } from './counted.ts';

const ASKED_MOST = 30;
const ROWS = 8;

/** A sitting that its rhythm doesn't lay on another day by itself: of every day, or of a certain one. */
function staysMissed(task: TaskRecord): boolean {
  const owner = rollingOwner(task);
  if (owner?.kind !== 'recurring_time' && owner?.kind !== 'recurring_frequency') return false;
  const { shape, period } = requirementOf(owner) ?? {};
  // What has its own hour every day comes again today: yesterday's can't be made up for.
  if (shape === 'quantity' || (period === 'day' && isTimed(task))) return false;
  const said = owner.intent?.['recurrence'];
  const anyDay =
    !isRecord(said) || (said['freq'] === 'weekly' && !said['days'] && Number(said['interval'] ?? 1) < 2);
  return period !== 'week' || !anyDay;
}

/** The caller saves. */
export function carryCheck(): number {
  const today = todayStr();
  const missed = S.tasks.filter(
    (task) =>
      isOpen(task) &&
      task.occurrence &&
      !task.carryAsked &&
      !!task.day &&
      task.day < today &&
      staysMissed(task),
  );
  if (missed.length) S.flags.carryAsk = missed.slice(-ASKED_MOST).map(({ id }) => id);
  else delete S.flags.carryAsk;
  return missed.length;
}

export const carryList = (): TaskRecord[] => S.tasks.filter((task) => isOpen(task) && isMissed(task));

function answered(): void {
  delete S.flags.carryAsk;
  save();
  closeOverlay('carry');
  haptic(10);
}

const rowHTML = (task: TaskRecord): Markup =>
  html`<li class="row"><span class="row-main"><span class="row-name">${esc(task.name)}</span><span class="row-meta">${esc(icsDateLabel(task.day ?? ''))}</span></span><span class="row-end num">${esc(fmtHm(placeMinutes(task)))}</span></li>`;

function sheetHTML(list: readonly TaskRecord[]): Markup {
  const n = list.length;
  return html`<span class="grab"></span><h2 id="carryt">${esc(plural('v2.carry.title', n))}</h2>
    <ul>${list.slice(0, ROWS).map(rowHTML)}</ul><p>${esc(plural('v2.carry.body', n))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('carryKeep')}>${esc(plural('v2.carry.keep', n))}</button><button type="button" class="btn btn--secondary btn--full" ${press('carryDrop')}>${esc(plural('v2.carry.drop', n))}</button></div>`;
}

let askedOn = '';

function show(): void {
  const list = carryList();
  if (!list.length) return;
  askedOn = todayStr();
  mountSheet(
    'carry',
    () => html`<section class="sheet" id="carrysheet" aria-labelledby="carryt">${sheetHTML(list)}</section>`,
  );
}

/** Answered on another device, the question goes here as well. */
export function followCarry(): void {
  if (!openPanel('carry')) return;
  const list = carryList();
  if (list.length) repaintSheet('carry', () => sheetHTML(list));
  else closeOverlay('carry');
}

/** Left without an answer, it comes again at the next start. */
export function askCarry(): void {
  if (!S.flags.carryAsk || askedOn === todayStr()) return;
  // What was done on the phone an hour ago is not asked about here.
  void metServer().then(() => {
    if (carryList().length) askCalmly('carry', show, { may: () => !lockedBy() });
    else if (S.flags.carryAsk && !lockedBy()) {
      delete S.flags.carryAsk;
      save({ edit: false });
    }
  });
}

export function carryKeep(): void {
  const list = carryList();
  if (!guard()) return;
  for (const task of list) Object.assign(task, { carryAsked: true, day: todayStr(), snoozeUntil: null });
  answered();
  if (list.length) toast(plural('v2.carry.kept', list.length));
  render();
}

export function carryDrop(): void {
  if (!guard()) return;
  const asked = S.flags.carryAsk;
  const ids = new Set(carryList().map(({ id }) => id));
  const gone = removeTasks(({ id }) => ids.has(id));
  answered();
  if (gone.length)
    offerUndo(t('v2.carry.dropped'), () => {
      restoreTasks(gone);
      if (asked) S.flags.carryAsk = asked;
    });
  render();
}
