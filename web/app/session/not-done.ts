// The way back from "done": work that was ticked off too early, or by mistake, is open again. What was only told of it
// counts no more; minutes that a session timed were worked all the same.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { uncount } from '../progress/bank.ts';
import { findTask } from '../tasks/measures.ts';
import { nameHTML } from '../tasks/piece-name.ts';

/** So soon after the tick its minutes are entered. */
const BREATH_MS = 1000;

/** The list of an errand was put away with it. */
function listBack(task: TaskRecord): void {
  const trip = S.shopTrips?.find(({ id }) => id === `${task.id}@${task.shopped}`);
  delete task.shopped;
  if (!trip) return;
  S.shopTrips = S.shopTrips?.filter((one) => one !== trip) ?? [];
  // Later than their removal, or another device would take them off again.
  const at = present() + 1;
  task.items = trip.items.map(({ name, done }) => ({ id: name.toLowerCase(), name, done, at }));
}

/** A goal that was over with this work goes on. */
function goalBack(goal: GoalRecord | undefined): void {
  if (goal?.status !== 'done') return;
  goal.status = 'active';
  delete goal.doneAt;
  goal.at = present();
}

const isAhead = ({ snoozeUntil }: TaskRecord): boolean => !!snoozeUntil && snoozeUntil > todayStr();

/** `told`: the entry of its minutes, where no session timed them. `was`: the task as it stood, if that is known. */
export function openAgain(task: TaskRecord, told?: Instant, was?: TaskRecord): void {
  const entry = S.log.find(({ late, at }) => late && at === told);
  listBack(task);
  const { items } = task;
  if (was) {
    for (const key of Object.keys(task)) if (!(key in was)) Reflect.deleteProperty(task, key);
    Object.assign(task, was, items && { items });
  } else {
    const rest = (task.sessionsTotal ?? 1) - (task.sessionsDone ?? 0);
    Object.assign(task, { status: 'queued', sessionsLeft: Math.max(1, rest) });
    // Ticked before its day it waits for that day again.
    if (!isAhead(task)) task.snoozeUntil = null;
    task.bucket = 'now';
    delete task.remindOn;
    if (task.day && task.day < todayStr()) task.day = null;
    task.spentMin = Math.max(0, (task.spentMin ?? 0) - (entry?.mins ?? 0));
    delete task.doneAt;
    // A voyage with a name is work like any other by now.
    delete task.voyage;
    delete task.openEnded;
    if (!entry) S.memory.done = Math.max(0, S.memory.done - 1);
  }
  if (entry) uncount([entry.at]);
  const { goalId } = task;
  goalBack(S.goals.find(({ id }) => id === goalId));
  if (goalId) quietly(() => board.syncMilestones?.(goalId));
}

/** Pressing the check of finished work asks the same as pressing an empty one. */
export function askStillDone(id: string): void {
  const task = findTask(id);
  if (task?.status !== 'done') return;
  mountSheet(
    'md',
    () => html`<section class="sheet ask" id="mdsheet" aria-labelledby="mdt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="mdt">${esc(t('forms.didYouDoThis'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'md')}>${icon('x')}</button></div>
    <p>${nameHTML(task.name)}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'md')}>${esc(t('buttons.yesItIsDone'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('notDone', task.id)}>${esc(t('buttons.notYet'))}</button></div></section>`,
  );
}

/** The entry of the minutes that were told with its tick. Several things may have been ticked in one breath. */
function toldWith({ name, doneAt = 0 }: TaskRecord): Instant | undefined {
  const told = S.log.filter(({ late, at }) => late && at >= doneAt && at < doneAt + BREATH_MS);
  const own = told.find((entry) => S.feed.some(({ at, nm }) => at === entry.at && nm === name));
  return (own ?? told[0])?.at;
}

export function notDone(id: string): void {
  const task = findTask(id);
  if (!openPanel('md') || !guard()) return;
  closeOverlay('md');
  if (task?.status !== 'done') return;
  openAgain(task, toldWith(task));
  save();
  render();
  toast(t(isAhead(task) ? 'messages.backInPlan' : 'messages.backInNow'));
}
