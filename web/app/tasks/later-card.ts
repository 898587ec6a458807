// Work that was put aside until a day: which it is, and the card that brings it back. What its presses do is in later.ts.
import { addDayStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { daysWord } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { isOpen } from './measures.ts';

/** The counts of days on offer. */
export const LATER_DAYS = [1, 3, 7, 14, 30] as const;
/**
 * Also the day count that the sheet starts with, and the fallback for told work whose stored
 * choice is not on offer.
 */
export const LATER_DEFAULT = 7;

/**
 * Both the card on Now and the scheduled notices start from this list, so a condition changed here
 * changes both.
 */
export const laterOpen = (): TaskRecord[] =>
  S.tasks.filter((x) => isOpen(x) && !x.voyage && bucketOf(x) === 'later');

/** The day a task comes back: a chosen one, else a week after it was put aside. */
export function remindDayOf(task: TaskRecord): Day {
  // A valid chosen day wins over every timestamp.
  if (validDay(task.remindOn)) return task.remindOn;
  // The first timestamp that is set counts, in this order. Put aside on 3 May with no day chosen,
  // a task comes back on 10 May.
  const since = task.bucketAt || task.laterAskedAt || task.onedayAskedAt || task.created || Date.now();
  return addDayStr(dayStr(since), LATER_DEFAULT);
}

/**
 * Days that have passed stay in, the longest overdue first. Days compare correctly as strings
 * because the year comes first, and tasks of the same day keep their order from S.tasks.
 */
export function laterDue(): TaskRecord[] {
  const today = todayStr();
  return laterOpen()
    .map((task) => ({ task, day: remindDayOf(task) }))
    .filter((x) => x.day <= today)
    .sort((a, b) => (a.day < b.day ? -1 : a.day > b.day ? 1 : 0))
    .map((x) => x.task);
}

/**
 * The caller's act decides what a press does, so one row serves the card, both sheets and the
 * planner. With current left null no chip is lit. The data-days attribute is what laterPick finds
 * the chips by.
 */
export const laterDaysRowHTML = (act: (n: number) => Markup, current: number | null = null): Markup =>
  html`<div class="chips" role="group" aria-label="${esc(t('v2.remindLater.when'))}">${LATER_DAYS.map(
    (n) =>
      html`<button type="button" class="chip${n === current ? (' on' as Markup) : ''}" aria-pressed="${esc(String(n === current))}" data-days="${n}" ${act(n)}>${esc(t('v2.remindLater.inDays', { time: daysWord(n) }))}</button>`,
  )}</div>`;

type Step = 'choose' | 'deadline' | 'push';
/**
 * Which task the card is asking about and how far the answer has got. It lives outside the markup
 * so that a repaint of the screen does not throw the person back to the first question.
 */
let laterAsk: { id: string; step: Step } | null = null;

/** The card on Now: one task whose day has come, and two ways on. */
export function laterAskHTML(): Markup {
  const due = laterDue();
  // The task being answered keeps the card even when another one sorts before it. If it is no
  // longer due, the first in line takes over.
  const task = due.find((x) => String(x.id) === laterAsk?.id) ?? due[0];
  if (!task) {
    laterAsk = null;
    return NONE;
  }
  const id = String(task.id);
  // A step belongs to its task: when the card passes to another, that one begins at the first
  // question.
  const step = laterAsk?.id === id ? laterAsk.step : 'choose';
  const btn = (cls: string, act: Markup, text: string) =>
    html`<button type="button" class="btn btn--${cls as Markup}" ${act}>${esc(text)}</button>`;
  // Functions, so that only the markup of the current step is built.
  const body = {
    choose: () =>
      html`<p>${esc(t('v2.remindLater.dueBody'))}</p><div class="acts">${btn('tertiary', press('laterStep', id, 'deadline'), t('v2.remindLater.toNow'))}${btn('tertiary', press('laterStep', id, 'push'), t('v2.remindLater.push'))}</div>`,
    deadline: () =>
      html`<p>${esc(t('v2.remindLater.deadlineQ'))}</p><div class="acts"><input class="input" type="date" id="rldate" min="${esc(todayStr())}" aria-label="${esc(t('forms.deadline'))}">${btn('tertiary', press('laterToNow', id, true), t('v2.remindLater.hasDeadline'))}${btn('tertiary', press('laterToNow', id, false), t('v2.remindLater.free'))}</div>`,
    // The press carries only the number of days. The task is known from laterAsk, which laterStep
    // has set by the time this step is drawn.
    push: () =>
      html`<p>${esc(t('v2.remindLater.when'))}</p>${laterDaysRowHTML((n) => press('laterPushPick', n))}`,
  }[step]();
  return html`<section class="notice laterdue" data-id="${esc(id)}" aria-label="${esc(t('v2.remindLater.label'))}"><p><b>${esc(task.name)}</b></p>${task.note && html`<p class="fnote">${esc(task.note)}</p>`}${body}</section>`;
}

/**
 * The step comes out of a press as plain text and the cast checks nothing. It has to be a key of
 * the body table in laterAskHTML, or drawing the card throws.
 */
export function laterStep(id: string, step: string): void {
  laterAsk = { id, step: step as Step };
  render();
}

/** It has its answer. */
export function laterAnswered(): string | undefined {
  // Read before it is cleared, since laterPushPick still needs to know which task was answered.
  const id = laterAsk?.id;
  laterAsk = null;
  return id;
}
