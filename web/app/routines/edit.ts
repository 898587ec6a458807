// The steps of a guided routine, put right by hand: a line for each.
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { save } from '../core/store.ts';
import { routineLabel } from '../day/meals.ts';
import { helpInstead } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { findRoutine } from './records.ts';
import { STEP_MAX, worth } from './sheet.ts';
import { ROUTINE_STEPS_MAX } from './split.ts';
import { guided, putAway } from './steps.ts';

export function openRoutineSteps(id: string): void {
  const r = findRoutine(id);
  if (!guard() || !r || !guided(r)) return;
  mountSheet(
    'rt',
    () => html`<section class="sheet ask" id="rtsheet" aria-labelledby="rtt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="rtt">${esc(routineLabel(r))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="field"><label for="rtsteps">${esc(t('v2.steps.heading'))}</label><textarea class="input" id="rtsteps" rows="7">${esc((r.steps ?? []).join('\n'))}</textarea></div>
    <button type="button" class="btn btn--primary btn--full" ${press('saveRoutineSteps', r.id)}>${esc(t('buttons.save'))}</button></section>`,
  );
}

export function saveRoutineSteps(id: string): void {
  const box = openPanel('rt')?.querySelector<HTMLTextAreaElement>('#rtsteps');
  const r = findRoutine(id);
  if (!box || !r) return;
  const lines = box.value.split('\n').map((line) => line.trim().slice(0, STEP_MAX).trimEnd());
  // The one that puts things away comes on top.
  const steps = lines.filter(Boolean).slice(0, ROUTINE_STEPS_MAX + 1);
  if (!steps.length) {
    box.focus();
    return;
  }
  // Each step is a thing by itself, and what stood there was written down before.
  if (steps.some((step) => !r.steps?.includes(step) && helpInstead(box, step))) return;
  r.steps = steps;
  // Who takes the last one out doesn't want it back.
  r.custom = true;
  if (r.coins) r.coins = worth(steps.filter((step) => step !== putAway()).length);
  // Where somebody stands today is still a step, and not its end.
  if (r.stepAt) r.stepAt = Math.min(r.stepAt, steps.length - 1);
  save();
  closeOverlay('rt');
  toast(t('success.saved'));
  render();
}
