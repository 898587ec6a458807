// Medication on Now: the dose that is due, and what runs low.

import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { ELEMENT, esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { labelled, plural, t } from '../base/words.ts';
import type { DoseAnswer } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { wbPriority } from '../core/wellbeing.ts';
import { render } from '../frame/render.ts';
import { oneTapOnly } from '../frame/sheets.ts';
import { offerUndo } from '../tasks/undo.ts';
import { wbBtn, wbCard, wbNote } from './card.ts';
import {
  countsTablets,
  type Dose,
  doseAmount,
  findMed,
  medDaysLeft,
  medDue,
  medKey,
  medLogSet,
  medLow,
  medSnoozeMin,
  takeDose,
} from './doses.ts';

/**
 * Empty parts are dropped before joining, so no stray separator is left: without an amount or a
 * note, a dose at 08:00 reads just "08:00".
 */
const factsOf = ({ m, time }: Dose): string => [doseAmount(m), time, m.note].filter(Boolean).join(' · ');

/**
 * The order is that of the parameters of medTaken, medSnooze and medSkip, which are called with
 * these by position.
 */
const args = ({ m, day, time }: Dose) => [m.id, day, time] as const;

const answers = (dose: Dose): Markup[] => [
  wbBtn(t('v2.med.taken'), press('medTaken', ...args(dose))),
  wbBtn(t('v2.med.snoozeFor', { minutes: medSnoozeMin(dose.m) }), press('medSnooze', ...args(dose))),
  wbBtn(t('buttons.skip'), press('medSkip', ...args(dose))),
];

/** The dose that is due, as a card. */
export function doseHereHTML(): Markup {
  const dose = medDue();
  return dose
    ? wbCard(
        'med',
        t('v2.med.dueNamed', { name: dose.m.name }),
        wbNote(factsOf(dose)),
        answers(dose),
        NONE,
        medKey(dose),
      )
    : NONE;
}

/**
 * NONE while wellbeing comes first, because wbHoldHTML then shows the same dose through
 * medHoldHTML and it would stand there twice.
 */
export const medBannerHTML = (): Markup => (wbPriority() ? NONE : doseHereHTML());

/** While wellbeing comes first, a dose takes the place of the next task. */
export function medHoldHTML(): Markup {
  const dose = medDue();
  if (!dose) return NONE;
  // The order counts: the first becomes the large button, others[0] is the snooze and others[1]
  // the skip.
  const [taken, ...others] = [
    press('medTaken', ...args(dose)),
    press('medSnooze', ...args(dose)),
    press('medSkip', ...args(dose)),
  ] as const;
  return html`<section class="region card nowpick nowsug" data-hold="med" data-id="${esc(medKey(dose))}" aria-label="${esc(t('v2.med.title'))}"><h2 class="section-h">${esc(t('v2.med.title'))}</h2><p class="row-name">${esc(t('v2.med.dueNamed', { name: dose.m.name }))}</p>${wbNote(factsOf(dose))}<p>${esc(t('v2.care.medHold'))}</p>
    <button type="button" class="btn btn--primary btn--full" ${taken}>${esc(t('v2.med.taken'))}</button>
    <div class="pair"><button type="button" class="btn btn--tertiary" ${others[0]}>${esc(t('v2.med.snoozeFor', { minutes: medSnoozeMin(dose.m) }))}</button><button type="button" class="btn btn--tertiary" ${others[1]}>${esc(t('buttons.skip'))}</button></div></section>`;
}

/**
 * Shared by taken, skipped and snoozed. The key is put together by hand here, while settled looks
 * up and restores under medKey: both have to give the same string, or an undo would miss the
 * entry.
 */
function answer(id: string, day: string, time: string, said: Omit<DoseAnswer, 'at'>): void {
  // The next dose stands where this one stood: nobody has answered that yet.
  oneTapOnly(true);
  medLogSet(`${id}|${day}|${time}`, said);
  drawn();
}

/**
 * Saves before anything is drawn. The board entries are optional, and one that isn't there is
 * passed over.
 */
function drawn(): void {
  save();
  board.refreshSettings?.();
  render();
  // The function is picked first and then called on its own, without board as its `this`.
  (S.activeBreak ? board.paintBreak : board.renderSession)?.();
}

/** A wrong tap on a dose must not stand: it would be taken twice, or not at all. */
function settled(id: string, day: string, time: string, s: 'taken' | 'skipped'): void {
  const m = findMed(id);
  if (!m) return;
  const key = medKey({ m, day, time });
  // Read before answer writes over it: the undo needs what stood there, such as a snooze.
  const was = S.medLog?.[key];
  const off = s === 'taken' ? takeDose({ m, day, time }) : 0;
  answer(id, day, time, { s });
  offerUndo(labelled(m.name, t(`v2.med.st.${s}`)), () => {
    // Gone meanwhile, with all that was kept of it.
    const now = findMed(id);
    if (!now) return;
    // Added to the count as it is now, not set back to an old one, so a count changed meanwhile
    // isn't lost. With 2 taken off and 8 left, it is 10 again.
    if (countsTablets(now)) now.count += off;
    const { [key]: _, ...others } = S.medLog ?? {};
    S.medLog = was ? { ...others, [key]: was } : others;
    drawn();
  });
}

/** A dose taken pays nothing, and is counted off once. */
export const medTaken = (id: string, day: string, time: string): void => settled(id, day, time, 'taken');
/**
 * Nothing is taken off the count for a skipped dose, so its undo gives 0 back.
 */
export const medSkip = (id: string, day: string, time: string): void => settled(id, day, time, 'skipped');

export function medSnooze(id: string, day: string, time: string): void {
  const m = findMed(id);
  if (!m) return;
  // A point in time in milliseconds: with a snooze of 10 minutes, 600,000 after the tap.
  answer(id, day, time, { s: 'snoozed', until: Date.now() + medSnoozeMin(m) * 60_000 });
}

/* Running low */

export function medRefillBannerHTML(): Markup {
  const m = medLow();
  if (!m) return NONE;
  return wbCard(
    'refill',
    plural('v2.refill.low', medDaysLeft(m) ?? 0, { name: m.name }),
    html`<div class="fieldrow"><input class="input" name="left-${esc(m.id)}" type="number" inputmode="numeric" min="0" max="9999" placeholder="${esc(t('v2.refill.newCount'))}" aria-label="${esc(t('v2.refill.newCount'))}"><button type="button" class="btn btn--secondary" ${press('medRefilled', m.id, ELEMENT)}>${esc(t('v2.refill.refilled'))}</button></div>`,
    [wbBtn(t('buttons.notNow'), press('medRefillLater', m.id))],
    NONE,
    `refill-${m.id}`,
  );
}

export function medRefilled(id: string, button: HTMLElement): void {
  const field = button.parentElement?.querySelector('input');
  const m = findMed(id);
  // An empty field has to become -1, since Number('') is 0 and would be stored as no tablets left.
  const count = field?.value.trim() ? Number(field.value) : -1;
  // Written as a negation so that NaN is turned away too; `count < 0` would let it through.
  if (!m || !(count >= 0)) {
    field?.focus();
    return;
  }
  // What is typed replaces the old count and isn't added to it. 12.6 becomes 13, and 12000 becomes
  // 9999.
  m.count = Math.min(9999, Math.round(count));
  save();
  render();
}

export function medRefillLater(id: string): void {
  S.medRefillSeen = { ...S.medRefillSeen, [id]: todayStr() };
  save();
  render();
}
