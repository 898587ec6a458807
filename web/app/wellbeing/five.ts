// Five minutes are enough to begin with: for work that is large or keeps being put off.

import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { isTimed, sittingMin } from '../tasks/measures.ts';
import { nextStep, taskSteps } from '../tasks/steps.ts';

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

/** Large, or put off more than once. What has its hour begins by itself. */
const isHard = (task: TaskRecord): boolean =>
  !isTimed(task) && (sittingMin(task) >= LARGE_MIN || (task.deferrals ?? 0) >= PUT_OFF);

const button = (label: TextKey, does: Markup): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${does}>${esc(t(label))}</button>`;

/** Under the suggestion: how it begins, five minutes of it, and smaller work. */
export const fiveHTML = (task: TaskRecord): Markup =>
  isHard(task)
    ? html`<p class="fnote">${esc(`${t('v2.wb.fiveAsk')} ${t('v2.wb.firstStep', { step: firstStep(task) })}`)}</p><div class="pickmore">${button('v2.wb.five', press('startFive'))}${!taskSteps(task).length && button('v2.steps.add', press('stepsFromNow', task.id))}</div>`
    : NONE;
