// Moving work between Now and later, easing it, and saying how much it matters.
import { board } from '../base/board.ts';
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { save } from '../core/store.ts';
import { bucketOf, isBucket, type TaskRecord } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { prioOf } from './friction.ts';
import { openRemindLater } from './later-sheet.ts';
import { findTask } from './measures.ts';
import { resizeSitting } from './resize.ts';

/** Also for the bucket a task is in already: choosing later again answers whether it still belongs there. */
export function setBucket(id: string, to: string): void {
  const task = findTask(id);
  const bucket = to === 'oneday' ? 'later' : to;
  if (!task || !isBucket(bucket)) return;
  const now = Date.now();
  task.bucket = bucket;
  task.bucketAt = Math.max(now, (task.bucketAt ?? 0) + 1);
  task.laterAskedAt = bucket === 'later' ? now : null;
  task.onedayAskedAt = null;
  if (bucket === 'now') {
    if (task.snoozeUntil && task.snoozeUntil > todayStr()) task.snoozeUntil = null;
    delete task.remindOn;
  }
  save();
  render();
  if (bucket === 'later') openRemindLater(id);
  else toast(t('messages.backInNow'));
}

/** Makes a task easier. Its tally of moves goes too: a count of avoidance is a reason to avoid it again. */
export function easeTask(id: string): void {
  const task = findTask(id);
  if (!task) return;
  resizeSitting(task, 15);
  task.deferrals = 0;
  save();
  render();
  toast(t('messages.cutToFifteen'));
}

const PRIO_LEVELS = [
  [1, 'priority.low'],
  [2, 'priority.normal'],
  [3, 'priority.high'],
] as const;

export const prioRowHTML = (task: TaskRecord): Markup =>
  html`<div class="seg" role="group" aria-label="${esc(t('forms.priority'))}">${PRIO_LEVELS.map(
    ([value, key]) => {
      const on = prioOf(task) === value;
      return html`<button type="button" class="${on && ('on' as Markup)}" aria-pressed="${esc(String(on))}" ${press('setTaskPriority', task.id, value)}>${esc(t(key))}</button>`;
    },
  )}</div>`;

export const taskPriorityHTML = (task: TaskRecord): Markup =>
  task.status === 'done'
    ? NONE
    : html`<div class="field"><span class="label">${esc(t('forms.priority'))}</span>${prioRowHTML(task)}${
        task.prioBy === 'tolvek' && html`<p class="fnote">${esc(t('v2.priority.byTolvek'))}</p>`
      }</div>`;

export function setTaskPriority(id: string, value: number): void {
  const task = findTask(id);
  if (!task || !PRIO_LEVELS.some(([level]) => level === value)) return;
  task.priority = value;
  delete task.prioBy;
  save();
  board.haptic?.(8);
  board.repaintTaskSheet?.(id);
  board.paintTellPriorities?.();
  render();
}

/** What a told task gets when nobody said how much it matters. */
export function autoPriority(task: TaskRecord, stated: boolean): void {
  if (stated || task.fixed || task.kind === 'travel' || task.kind === 'event') return;
  const soon = validDay(task.deadline) && task.deadline <= addDayStr(todayStr(), 2);
  task.priority = soon ? 3 : bucketOf(task) === 'later' ? 1 : 2;
  task.prioBy = 'tolvek';
}
