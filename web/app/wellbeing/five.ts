// Five minutes are enough to begin with: for work that is large or keeps being put off.

import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { persistSess, sess } from '../core/running.ts';
import type { TaskRecord } from '../core/task.ts';
import { renderSession } from '../session/screen.ts';
import { beginNow } from '../session/start.ts';
import { isTimed, sittingMin } from '../tasks/measures.ts';
import { nextTask } from '../tasks/queue.ts';
import { nextStep } from '../tasks/steps.ts';

const FIVE_MS = 5 * 60_000;
const LARGE_MIN = 45;
const PUT_OFF = 2;

/** What a name or a category says of how one begins. Names in other languages get the first step of everything. */
const BEGINNINGS = [
  [/\b(write|essay|report|thesis|draft|paper|assignment|letter|article|blog)\b/, '', 'v2.wb.stepWrite'],
  [/\b(study|revise|revision|exam|learn|lecture|chapter|video|course|notes)\b/, 'Study', 'v2.wb.stepStudy'],
  [/\b(email|form|tax|bank|call|apply|application|invoice)\b/, 'Admin', 'v2.wb.stepAdmin'],
] as const;

/** The person's own next step, else one that fits the kind of work. */
export function firstStep(task: TaskRecord): string {
  const own = nextStep(task);
  if (own) return own.text;
  const name = task.name.toLowerCase();
  const kind = BEGINNINGS.find(([words, cat]) => words.test(name) || (cat && task.cat === cat));
  return t(kind?.[2] ?? 'v2.wb.stepGeneric');
}

const large = (task: TaskRecord): boolean => sittingMin(task) >= LARGE_MIN;
const putOff = (task: TaskRecord): boolean => (task.deferrals ?? 0) >= PUT_OFF;

/** Beside the suggestion's other ways. */
export const fiveHTML = (task: TaskRecord): Markup =>
  !isTimed(task) && (large(task) || putOff(task))
    ? html`<button type="button" class="btn btn--tertiary btn--small" ${press('startFive')}>${esc(t('v2.wb.five'))}</button>`
    : NONE;

/** What keeps being put off is told how it begins. The person's own next step stands there already. */
export const firstStepHTML = (task: TaskRecord): Markup =>
  !isTimed(task) && putOff(task) && !nextStep(task)
    ? html`<p class="fnote">${esc(`${t('v2.wb.fiveAsk')} ${t('v2.wb.firstStep', { step: firstStep(task) })}`)}</p>`
    : NONE;

let fiveTimer: ReturnType<typeof setTimeout> | undefined;

/** An ordinary session. After five minutes its screen offers to stop there. */
export function startFive(): void {
  const task = nextTask();
  const before = sess;
  if (!task) return;
  beginNow();
  const begun = sess;
  if (!begun || begun === before || begun.taskId !== task.id) return;
  begun.five = Date.now() + FIVE_MS;
  persistSess();
  board.track?.('five_minute_start');
  clearTimeout(fiveTimer);
  fiveTimer = setTimeout(() => {
    if (sess === begun && !sess.min) renderSession();
  }, FIVE_MS + 500);
}

export const fiveNoteHTML = (): Markup =>
  sess?.five && sess.five <= Date.now() && !sess.paused
    ? html`<div class="five"><p class="fnote" role="status">${esc(t('v2.wb.fiveDone'))}</p><button type="button" class="btn btn--secondary btn--small" ${press('continueLater')}>${esc(t('v2.wb.fiveStop'))}</button></div>`
    : NONE;
