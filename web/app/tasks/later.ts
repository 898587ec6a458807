// Remind me later: work that is out of sight until its day, and the card that brings it back.

import { board } from '../base/board.ts';
import { addDayStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { icsDateLabel, t, uiLocale } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { paint } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { findTask, isOpen } from './measures.ts';

/** The counts of days on offer. */
const LATER_DAYS = [1, 3, 7, 14, 30] as const;
export const LATER_DEFAULT = 7;

export const laterOpen = (): TaskRecord[] =>
  S.tasks.filter((x) => isOpen(x) && !x.voyage && bucketOf(x) === 'later');

/** The day a task comes back: a chosen one, else a week after it was put aside. */
export function remindDayOf(task: TaskRecord): Day {
  if (validDay(task.remindOn)) return task.remindOn;
  const since = task.bucketAt || task.laterAskedAt || task.onedayAskedAt || task.created || Date.now();
  return addDayStr(dayStr(since), LATER_DEFAULT);
}

export function laterDue(): TaskRecord[] {
  const today = todayStr();
  return laterOpen()
    .map((task) => ({ task, day: remindDayOf(task) }))
    .filter((x) => x.day <= today)
    .sort((a, b) => (a.day < b.day ? -1 : a.day > b.day ? 1 : 0))
    .map((x) => x.task);
}

function laterDays(n: number): string {
  try {
    return new Intl.NumberFormat(uiLocale(), { style: 'unit', unit: 'day', unitDisplay: 'long' }).format(n);
  } catch {
    return String(n);
  }
}

export const laterDaysRowHTML = (act: (n: number) => Markup, current: number | null = null): Markup =>
  html`<div class="chips" role="group" aria-label="${esc(t('v2.remindLater.when'))}">${LATER_DAYS.map(
    (n) =>
      html`<button type="button" class="chip${n === current ? (' on' as Markup) : ''}" aria-pressed="${esc(String(n === current))}" data-days="${n}" ${act(n)}>${esc(t('v2.remindLater.inDays', { time: laterDays(n) }))}</button>`,
  )}</div>`;

export function setRemindIn(id: string, days: number): void {
  const task = findTask(id);
  const n = Math.round(days);
  if (!task || !(n >= 1 && n <= 365)) return;
  if (bucketOf(task) !== 'later') {
    task.bucket = 'later';
    task.bucketAt = Date.now();
  }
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

type Step = 'choose' | 'deadline' | 'push';
let laterAsk: { id: string; step: Step } | null = null;

/** The card on Now: one task whose day has come, and two ways on. */
export function laterAskHTML(): Markup {
  const due = laterDue();
  const task = due.find((x) => String(x.id) === laterAsk?.id) ?? due[0];
  if (!task) {
    laterAsk = null;
    return NONE;
  }
  const id = String(task.id);
  const step = laterAsk?.id === id ? laterAsk.step : 'choose';
  const btn = (cls: string, act: Markup, text: string) =>
    html`<button type="button" class="btn btn--${cls as Markup}" ${act}>${esc(text)}</button>`;
  const body = {
    choose: () =>
      html`<p>${esc(t('v2.remindLater.dueBody'))}</p><div class="acts">${btn('tertiary', press('laterStep', id, 'deadline'), t('v2.remindLater.toNow'))}${btn('tertiary', press('laterStep', id, 'push'), t('v2.remindLater.push'))}</div>`,
    deadline: () =>
      html`<p>${esc(t('v2.remindLater.deadlineQ'))}</p><div class="acts"><input class="input" type="date" id="rldate" min="${esc(todayStr())}" aria-label="${esc(t('forms.deadline'))}">${btn('tertiary', press('laterToNow', id, true), t('v2.remindLater.hasDeadline'))}${btn('tertiary', press('laterToNow', id, false), t('v2.remindLater.free'))}</div>`,
    push: () =>
      html`<p>${esc(t('v2.remindLater.when'))}</p>${laterDaysRowHTML((n) => press('laterPushPick', n))}`,
  }[step]();
  return html`<section class="notice laterdue" aria-label="${esc(t('v2.remindLater.label'))}"><p><b>${esc(task.name)}</b></p>${task.note && html`<p class="fnote">${esc(task.note)}</p>`}${body}</section>`;
}

export function laterStep(id: string, step: string): void {
  laterAsk = { id, step: step as Step };
  render();
}

export function laterPushPick(days: number): void {
  const id = laterAsk?.id;
  laterAsk = null;
  if (id) setRemindIn(id, days);
}

export function laterToNow(id: string, withDeadline: boolean): void {
  const date = field<HTMLInputElement>('rldate');
  const task = findTask(id);
  if (!task) return;
  if (withDeadline && !validDay(date?.value)) {
    date?.focus();
    return;
  }
  task.bucket = 'now';
  task.bucketAt = Date.now();
  delete task.remindOn;
  if (withDeadline) task.deadline = date?.value as Day;
  else {
    task.deadline = null;
    delete task.deadlineSoft;
  }
  if (task.snoozeUntil && task.snoozeUntil > todayStr()) task.snoozeUntil = null;
  save();
  laterAsk = null;
  toast(t('v2.remindLater.inNow', { name: task.name }));
  render();
}

const isLaterDays = (n: unknown): n is number => LATER_DAYS.some((days) => days === n);
const aiRemindDays = (): number => (isLaterDays(S.aiRemindDays) ? S.aiRemindDays : LATER_DEFAULT);

/** Work that was told, not typed, comes back after the days chosen where it was told. The caller saves. */
export function laterOnAdd(task: TaskRecord): void {
  if (bucketOf(task) !== 'later' || validDay(task.remindOn)) return;
  task.remindOn = addDayStr(todayStr(), aiRemindDays());
}

export const planLaterDaysInner = (): Markup =>
  html`<span class="label">${esc(t('v2.remindLater.when'))}</span>${laterDaysRowHTML((n) => press('setAiRemindDays', n), aiRemindDays())}`;

/** Beside the choice of where told work goes. */
export const planLaterDaysHTML = (): Markup =>
  html`<div class="field" id="planLaterDays"${bucketOf({ bucket: S.aiBucket }) !== 'later' && (' hidden' as Markup)}>${planLaterDaysInner()}</div>`;

export function setAiRemindDays(days: number): void {
  if (!isLaterDays(days)) return;
  S.aiRemindDays = days;
  save();
  const shown = field('planLaterDays');
  if (shown) paint(shown, planLaterDaysInner());
}
