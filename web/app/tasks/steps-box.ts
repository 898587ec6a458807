// The steps of a task on its sheet: ticking, adding and removing them, and asking for suggestions.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { STEP_LEN, STEPS_MAX, type TaskStep } from '../core/records/task.ts';
import type { TaskRecord } from '../core/task.ts';
import { stepsLeft, stepsOn, taskSteps } from './steps.ts';
import { suggesting } from './steps-suggest.ts';

/**
 * Builds the steps part of a task's sheet as markup, and changes nothing itself: its controls only
 * name an action together with the ids it needs. stepsHTML is the way in. It chooses between
 * nothing, an offer to turn steps on, and the full list, and puts the last two together from the
 * smaller builders here. What it shows comes from the task and from whether a suggestion is under
 * way for it, so it has to be drawn again after either changes.
 */
function suggestHTML({ id }: TaskRecord): Markup {
  if (aiOff() || !modelThere()) return NONE;
  const busy = suggesting(id);
  return html`<button type="button" class="btn btn--tertiary btn--small"${busy && (' disabled' as Markup)} ${press('stepsSuggest', id)}>${esc(t(busy ? 'v2.steps.suggesting' : 'v2.steps.suggest'))}</button>`;
}

/**
 * Both buttons carry the step's id beside the task's, so that an action still finds its step after
 * the list has changed.
 */
const stepHTML = (id: string, step: TaskStep): Markup =>
  html`<li><button type="button" class="listitem" aria-pressed="${esc(String(step.done))}" ${press('stepToggle', id, step.id)}><span class="tick" aria-hidden="true">${step.done && icon('check-circle', { fill: true })}</span>${esc(step.text)}</button><button type="button" class="btn-icon" aria-label="${esc(t('v2.steps.remove', { step: step.text }))}" ${press('stepRemove', id, step.id)}>${icon('x', { size: 16 })}</button></li>`;

/**
 * stepAdd reads the field by the id stepIn, and stepsRepaint puts the focus there: the id has to
 * stay the same in all three places.
 */
const fieldHTML = (id: string, first: boolean): Markup =>
  html`<form class="stepadd" ${on('submit', 'stepAdd', id)}><input class="input" id="stepIn" autocomplete="off" enterkeyhint="done" maxlength="${STEP_LEN}" aria-label="${esc(t('v2.steps.newLabel'))}" placeholder="${esc(t(first ? 'v2.steps.firstPh' : 'v2.steps.nextPh'))}"><button type="submit" class="btn btn--secondary">${esc(t('buttons.add'))}</button></form>`;

export function stepsHTML(task: TaskRecord): Markup {
  if (task.status === 'done' || task.kind === 'travel') return NONE;
  const { id } = task;
  // Steps that are there count as on even without the flag, so this offer appears only where the
  // list is empty.
  if (!stepsOn(task)) {
    return html`<div class="field"><div class="btns"><button type="button" class="btn btn--tertiary btn--small" ${press('stepsTurnOn', id)}>${icon('list-checks')}${esc(t('v2.steps.add'))}</button>${suggestHTML(task)}</div><p class="fnote">${esc(t('v2.steps.addNote'))}</p></div>`;
  }
  const steps = taskSteps(task);
  const left = stepsLeft(task);
  // The count is of ticked steps: with five steps and two left it says 3 of 5.
  const count =
    steps.length > 0 &&
    html` <span class="opt">${esc(t('v2.list.progress', { done: steps.length - left, total: steps.length }))}</span>`;
  // Nothing is left in an empty list either, so the note that all is done also asks for at least
  // one step.
  const notes = [
    steps.some((step) => step.by) && t(task.stepsCheck ? 'v2.steps.suggestCheck' : 'v2.steps.suggestedNote'),
    steps.length > 0 && !left && t('v2.steps.allDone'),
  ];
  // The suggestion button goes once there are steps, but stays, disabled, while a request runs: a
  // step typed in the meantime doesn't hide that one is under way.
  return html`<section class="field" id="steps-${esc(id)}" aria-label="${esc(t('v2.steps.heading'))}"><span class="label">${esc(t('v2.steps.heading'))}${count}</span>
    ${steps.length > 0 && html`<ul class="listitems steps">${steps.map((step) => stepHTML(id, step))}</ul>`}
    ${steps.length < STEPS_MAX && fieldHTML(id, !steps.length)}
    ${notes.map((note) => note && html`<p class="fnote">${esc(note)}</p>`)}
    <div class="btns">${(!steps.length || suggesting(id)) && suggestHTML(task)}<button type="button" class="btn btn--tertiary btn--small" ${press('stepsTurnOff', id)}>${esc(t('v2.steps.off'))}</button></div></section>`;
}
