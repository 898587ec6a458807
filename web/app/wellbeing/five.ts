// Five minutes are enough to begin with: for work that is large or keeps being put off.

import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isTimed, sittingMin } from '../tasks/measures.ts';
import { nextStep, taskSteps } from '../tasks/steps.ts';

const LARGE_MIN = 45;
const PUT_OFF = 2;
const SITTING_MIN = 25;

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

/** Their sittings are short, so no length says it: to who finds things too big, all that fills a sitting is. */
const feelsBig = (task: TaskRecord): boolean =>
  (S.autoSplit || !!S.profile?.struggle.includes('big')) && sittingMin(task) >= SITTING_MIN;

const button = (label: TextKey, does: Markup): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${does}>${esc(t(label))}</button>`;

/** Beside the suggestion's other ways: a small beginning, or smaller work. */
export function fiveHTML(task: TaskRecord): Markup {
  if (isTimed(task)) return NONE;
  const hard = large(task) || putOff(task);
  const whole = !taskSteps(task).length && !board.calmOn?.();
  const five = hard && button('v2.wb.five', press('startFive'));
  const parts = whole && (hard || feelsBig(task)) && button('v2.steps.add', press('stepsFromNow', task.id));
  return five || parts ? html`${five}${parts}` : NONE;
}

/** What keeps being put off is told how it begins. The person's own next step stands there already. */
export const firstStepHTML = (task: TaskRecord): Markup =>
  !isTimed(task) && putOff(task) && !nextStep(task)
    ? html`<p class="fnote">${esc(`${t('v2.wb.fiveAsk')} ${t('v2.wb.firstStep', { step: firstStep(task) })}`)}</p>`
    : NONE;
