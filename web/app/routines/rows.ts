// Routines on the screens: chips to tick on Now, rows to set on Tasks.

import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { clockText, plural, t } from '../base/words.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { anchorLabel } from '../day/cues.ts';
import { routineLabel } from '../day/meals.ts';
import { region } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { routineDone } from './records.ts';
import { guided, routineSteps } from './steps.ts';
import { routinesToday } from './today.ts';

/** One routine to press: ticked in one go, or opened at its next step. */
function routineChip(r: RoutineRecord): Markup {
  const name = routineLabel(r);
  // A plain span without a press: once done, it can't be ticked or opened again until the day
  // changes.
  if (routineDone(r))
    return html`<span class="chip on">${icon('check', { size: 16 })}${esc(name)}<span class="vh">${esc(t('buttons.done'))}</span></span>`;
  // Counted as they will be run, with the tidying step where routineSteps adds one, so two written
  // steps may read as three. None at all means the chip ticks directly, as openRoutine would do
  // too.
  const steps = routineSteps(r).length;
  return steps
    ? html`<button type="button" class="chip" aria-haspopup="dialog" aria-label="${esc(`${name}, ${plural('routines.stepsCount', steps)}`)}" ${press('openRoutine', r.id)}>${esc(name)}</button>`
    : html`<button type="button" class="chip" role="checkbox" aria-checked="false" ${press('tickRoutine', r.id)}>${esc(name)}</button>`;
}

/** Today's routines in one row. */
export function routinesStrip(): Markup {
  const today = routinesToday();
  return today.length ? html`<div class="chips">${today.map((r) => part(r.id, routineChip(r)))}</div>` : NONE;
}

function bellHTML(r: RoutineRecord, cue: string): Markup {
  // The label says when the reminder would come: at the clock time if there is one, otherwise at
  // the part of the day.
  const name = r.at ? t('v2.cue.remindAt', { time: r.at }) : t('v2.cue.remindOn', { cue });
  // `remind` may be absent on a record. Without the double negation aria-pressed would read
  // "undefined".
  return html`<button type="button" class="btn btn--tertiary btn--small" aria-pressed="${esc(String(!!r.remind))}" aria-label="${esc(name)}" ${press('toggleRoutineRemind', r.id)}>${icon('bell', { size: 18, fill: !!r.remind })}${esc(t(r.remind ? 'v2.cue.reminding' : 'routines.remindMe'))}</button>`;
}

function routineRowHTML(r: RoutineRecord): Markup {
  const name = routineLabel(r);
  const cue = anchorLabel(r.anchor) || t('v2.cue.anytime');
  // A clock time takes the place of the part of the day in the text. A record without a count
  // shows as 0.
  const text = html`<span class="row-name">${esc(name)}</span><span class="row-meta">${esc(`${clockText(r.at || cue)} · ${plural('v2.cue.logged', r.count ?? 0)}`)}</span>`;
  // On Tasks a guided routine opens its steps for editing; running it belongs to the chip on Now.
  // A plain one has no steps to edit and gets no button.
  const main = guided(r)
    ? html`<button type="button" class="row-main" aria-haspopup="dialog" ${press('openRoutineSteps', r.id)}>${text}</button>`
    : html`<span class="row-main">${text}</span>`;
  // Two events serve the time field. A change waits, as more may follow; leaving the field keeps
  // the value at once and cancels that wait. With only the first, a half-turned wheel would be
  // saved or a quick exit delayed.
  return html`<div class="rt-row">${main}
    <span class="rt-acts"><input class="input input--time" type="time" value="${esc(r.at ?? '')}" aria-label="${esc(t('v2.cue.timeFor', { name }))}" ${on('change', 'routineTimeTyped', r.id, ELEMENT)} ${on('focusout', 'routineTimeDone', r.id, ELEMENT)}>${bellHTML(r, cue)}<button type="button" class="btn-icon" aria-label="${esc(t('v2.redesign.ob.remove', { name }))}" ${press('delRoutine', r.id)}>${icon('x', { size: 18 })}</button></span></div>`;
}

/** Beside the tasks, also while there are none: it is the way to add one. */
export function routinesRegionHTML(): Markup {
  // routinesToday leaves the core meals out, so they get no row here either.
  const rows = routinesToday().map((r) => part(r.id, routineRowHTML(r)));
  return region(t('tasks.dailyRoutines'), html`<div>${rows}</div>`, {
    act: html`<button type="button" class="btn btn--tertiary btn--small" ${press('openRoutineSheet')}>${esc(t('buttons.addARoutine'))}</button>`,
  });
}
