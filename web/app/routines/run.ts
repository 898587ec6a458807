// A guided routine: one step at a time with a button for the next, in the manner of a session.

import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Day, Instant } from '../core/plain.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { save } from '../core/store.ts';
import { routineLabel } from '../day/meals.ts';
import { closeOverlay, mountSheet, oneTapOnly, openPanel, repaintSheet } from '../frame/sheets.ts';
import { findRoutine, routineDone } from './records.ts';
import { guided, routineAt, routineSteps } from './steps.ts';
import { tickRoutine } from './today.ts';

/** The words change under the finger: a doubled tap would skip a step, or land on what stands where Next stood. */
const NEXT_MS = 500;
const STOP_MS = 700;
const LONG_STEP = 48;

let roLastTap: Instant = 0;
/** The day the open routine was begun on. One that runs past midnight is still that evening's. */
let begun: Day = '';

function stepHTML(r: RoutineRecord, steps: readonly string[], i: number): Markup {
  const text = steps[i] as string;
  const of = t('setup.stepOf', { n: i + 1, total: steps.length });
  const long = text.length > LONG_STEP && (' ro-step--long' as Markup);
  return html`<span class="grab"></span><p class="region-aside">${esc(`${routineLabel(r)} · ${of}`)}</p>
    <div class="ro-step${long}${i % 2 ? (' ro-step--odd' as Markup) : ''}" aria-live="polite"><h2 id="rot">${esc(text)}</h2></div>
    <span class="bar"><span style="inline-size: ${Math.round((i / steps.length) * 100)}%"></span></span>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('nextRoutineStep', r.id, i)}>${esc(t(i + 1 < steps.length ? 'buttons.next' : 'buttons.done'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('roStop')}>${esc(t('buttons.stopHere'))}</button></div>
    <p class="fnote">${esc(t('help.stoppingKeepsIt'))}</p>`;
}

/** Shows the step it stands at. Past the last one it is done. */
function drawRoutineStep(r: RoutineRecord): void {
  const steps = routineSteps(r);
  const i = routineAt(r, begun);
  if (i >= steps.length) {
    closeOverlay('ro');
    tickRoutine(r.id, begun);
    return;
  }
  const step = () => stepHTML(r, steps, i);
  if (openPanel('ro')) {
    repaintSheet('ro', step);
    return;
  }
  // A tap that lands beside the panel was aimed at Next.
  mountSheet(
    'ro',
    () => html`<section class="sheet ro" id="rosheet" aria-labelledby="rot">${step()}</section>`,
    {
      onDismiss: () => undefined,
    },
  );
  // Enter goes on from the first step as it does from the others; the press that opened it doesn't.
  oneTapOnly(true);
  openPanel('ro')?.querySelector<HTMLElement>('.btn--primary')?.focus({ preventScroll: true });
}

/** What a routine's chip does: a plain one is ticked, a guided one goes on where it stands today. */
export function openRoutine(id: string): void {
  const r = findRoutine(id);
  if (!r) return;
  begun = todayStr();
  if (!guided(r)) tickRoutine(id);
  else if (!routineDone(r)) drawRoutineStep(r);
}

/** `shown`: the step that the pressed button stood under. */
export function nextRoutineStep(id: string, shown: number): void {
  const r = findRoutine(id);
  if (!r) {
    // Removed on another device.
    closeOverlay('ro');
    return;
  }
  const now = Date.now();
  if (now - roLastTap < NEXT_MS) return;
  roLastTap = now;
  const i = routineAt(r, begun);
  if (i === shown) {
    r.stepAt = i + 1;
    r.stepDay = begun;
    save();
  }
  // Gone further on another device: what stands now is shown.
  drawRoutineStep(r);
}

export function roStop(): void {
  if (Date.now() - roLastTap > STOP_MS) closeOverlay('ro');
}
