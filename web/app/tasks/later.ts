// Remind me later: work that is out of sight until its day.

import { board } from '../base/board.ts';
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { icsDateLabel, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { paint } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { LATER_DAYS, LATER_DEFAULT, laterAnswered, laterDaysRowHTML, remindDayOf } from './later-card.ts';
import { findTask } from './measures.ts';
import { setDeadline } from './timed.ts';

export function setRemindIn(id: string, days: number): void {
  const task = findTask(id);
  const n = Math.round(days);
  // Written as a negation so that NaN is turned away too, as every comparison with it is false.
  if (!task || !(n >= 1 && n <= 365)) return;
  // bucketAt marks the move into later, so choosing another day for a task already there leaves it
  // alone.
  if (bucketOf(task) !== 'later') {
    task.bucket = 'later';
    task.bucketAt = Date.now();
  }
  // Counted from today, not from the day it had before: 3 chosen on 10 May gives 13 May, however
  // long the task was overdue.
  task.remindOn = addDayStr(todayStr(), n);
  save();
  board.repaintTaskSheet?.(id);
  toast(t('v2.remindLater.on', { date: icsDateLabel(task.remindOn) }));
  render();
}

const field = <E extends HTMLElement>(id: string) => document.getElementById(id) as E | null;

/** On the task's sheet: when it comes back, and the way to change that. */
export const taskLaterHTML = (task: TaskRecord): Markup =>
  bucketOf(task) !== 'later' || task.status === 'done'
    ? NONE
    : html`<div class="field"><span class="label">${esc(t('v2.remindLater.on', { date: icsDateLabel(remindDayOf(task)) }))}</span>${laterDaysRowHTML((n) => press('setRemindIn', task.id, n))}</div>`;

/**
 * The question is closed before setRemindIn renders, so the card is then drawn without the old
 * step. With no question open, nothing happens.
 */
export function laterPushPick(days: number): void {
  const id = laterAnswered();
  if (id) setRemindIn(id, days);
}

export function laterToNow(id: string, withDeadline: boolean): void {
  const date = field<HTMLInputElement>('rldate');
  const task = findTask(id);
  if (!task) return;
  // A deadline was asked for but no valid date given: the cursor goes to the field, and the task
  // and the card stay as they are.
  if (withDeadline && !validDay(date?.value)) {
    date?.focus();
    return;
  }
  task.bucket = 'now';
  task.bucketAt = Date.now();
  // A day left behind would win in remindDayOf, and stop laterOnAdd from setting a new one, if the
  // task were put aside again.
  delete task.remindOn;
  // Answering that there is no deadline passes null, whatever stands in the date field.
  setDeadline(task, withDeadline ? (date?.value as Day) : null);
  // Only a snooze that reaches beyond today is lifted.
  if (task.snoozeUntil && task.snoozeUntil > todayStr()) task.snoozeUntil = null;
  save();
  // Cleared before the render below, so that the next due task starts at its first question.
  laterAnswered();
  toast(t('v2.remindLater.inNow', { name: task.name }));
  render();
}

/**
 * Holds only for the counts in LATER_DAYS: 14 passes, 5 and the string "14" do not.
 */
const isLaterDays = (n: unknown): n is number => LATER_DAYS.some((days) => days === n);
const aiRemindDays = (): number => (isLaterDays(S.aiRemindDays) ? S.aiRemindDays : LATER_DEFAULT);

/** Work that was told, not typed, comes back after the days chosen where it was told. The caller saves. */
export function laterOnAdd(task: TaskRecord): void {
  // A day that is already set and valid is kept. Work in any other bucket gets none.
  if (bucketOf(task) !== 'later' || validDay(task.remindOn)) return;
  task.remindOn = addDayStr(todayStr(), aiRemindDays());
}

/**
 * Kept apart from its wrapper so that setAiRemindDays can repaint the chips inside the element
 * that is already on the page.
 */
export const planLaterDaysInner = (): Markup =>
  html`<span class="label">${esc(t('v2.remindLater.when'))}</span>${laterDaysRowHTML((n) => press('setAiRemindDays', n), aiRemindDays())}`;

/** Beside the choice of where told work goes. */
export const planLaterDaysHTML = (): Markup =>
  html`<div class="field" id="planLaterDays"${bucketOf({ bucket: S.aiBucket }) !== 'later' && (' hidden' as Markup)}>${planLaterDaysInner()}</div>`;

export function setAiRemindDays(days: number): void {
  if (!isLaterDays(days)) return;
  S.aiRemindDays = days;
  save();
  // The choice is stored either way. The row is repainted only where it is on the page.
  const shown = field('planLaterDays');
  if (shown) paint(shown, planLaterDaysInner());
}
