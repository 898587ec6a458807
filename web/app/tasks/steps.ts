// Work broken into steps in the person's own words: which there are, which comes next, and changing them.
import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { STEP_LEN, type TaskStep } from '../core/records/task.ts';
import { sess } from '../core/running.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { findTask } from './measures.ts';
import { offerUndo } from './undo.ts';

type Maybe = TaskRecord | null | undefined;

export const taskSteps = (task: Maybe): TaskStep[] =>
  Array.isArray(task?.steps) ? task.steps.filter((step) => step?.id && step.text?.trim()) : [];

/** Steps are on for the task, maybe with none yet. */
export const stepsOn = (task: Maybe): boolean =>
  !!task && (task.stepsOn === true || !!taskSteps(task).length);
export const nextStep = (task: Maybe): TaskStep | null => taskSteps(task).find((step) => !step.done) ?? null;
export const stepsLeft = (task: Maybe): number => taskSteps(task).filter((step) => !step.done).length;

export const newStep = (text: string): TaskStep => ({
  id: `s${uid()}`,
  text: text.trim().slice(0, STEP_LEN).trimEnd(),
  done: false,
});

/** On the session's screen: the step being done now. An empty place when none is left, so that it can be replaced. */
export function sessStepHTML(task: TaskRecord): Markup {
  const step = nextStep(task);
  return step
    ? html`<div id="sessstep" class="sesslist sessstep"><p id="sessnow"><span class="label">${esc(t('v2.steps.now'))}</span> ${esc(step.text)}</p><button type="button" class="btn btn--secondary btn--small" aria-describedby="sessnow" ${press('stepToggle', task.id, step.id)}>${esc(t('v2.steps.done'))}</button></div>`
    : html`<div id="sessstep" hidden></div>`;
}

/** The task's sheet, and a running session's screen, which a repaint of the page doesn't reach. */
export function stepsRepaint(task: TaskRecord, focus = false): void {
  board.repaintTaskSheet?.(task.id);
  if (sess?.taskId === task.id && document.getElementById('sessstep')) board.renderSession?.();
  const field = focus && document.getElementById('stepIn');
  if (!field) return;
  field.focus({ preventScroll: true });
  // The new step has pushed it down. At the edge it would lie under the sheet's foot.
  field.scrollIntoView({ block: 'center' });
}

/** The end of every edit. `focus`: the next step is typed right away. */
export function stepsChanged(task: TaskRecord, focus = false): void {
  save();
  board.haptic?.(6);
  stepsRepaint(task, focus);
  render();
}

export function stepsTurnOn(id: string): void {
  const task = findTask(id);
  if (!task) return;
  task.stepsOn = true;
  task.steps = taskSteps(task);
  stepsChanged(task, true);
}

/** Takes steps away, and offers them back. */
function takeAway(task: TaskRecord, name: string, change: () => void): void {
  const { steps, stepsOn: on, stepsCheck: check } = task;
  change();
  stepsChanged(task);
  if (!steps?.length) return;
  offerUndo(t('v2.tasks.removed', { name }), () => {
    const now = findTask(task.id);
    if (!now) return;
    Object.assign(now, {
      steps,
      ...(on !== undefined && { stepsOn: on }),
      ...(check && { stepsCheck: check }),
    });
    stepsChanged(now);
  });
}

export function stepsTurnOff(id: string): void {
  const task = findTask(id);
  if (!task) return;
  takeAway(task, t('v2.steps.heading'), () => {
    task.stepsOn = false;
    task.steps = [];
    delete task.stepsCheck;
  });
}

export function stepToggle(id: string, stepId: string): void {
  const task = findTask(id);
  if (!task) return;
  task.steps = taskSteps(task).map((step) => (step.id === stepId ? { ...step, done: !step.done } : step));
  stepsChanged(task);
}

export function stepRemove(id: string, stepId: string): void {
  const task = findTask(id);
  const gone = taskSteps(task).find((step) => step.id === stepId);
  if (!task || !gone) return;
  takeAway(task, gone.text, () => {
    task.steps = taskSteps(task).filter((step) => step !== gone);
  });
}

/** Under the suggested task: where it goes on. */
export function stepLineHTML(task: TaskRecord): Markup {
  const step = nextStep(task);
  return step ? html`<p class="fnote">${esc(t('v2.steps.next', { step: step.text }))}</p>` : NONE;
}
