// The one gate before health information: asked before anything of it is kept, and withdrawn as easily.

import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { healthOk } from '../core/health.ts';
import { S } from '../core/state.ts';
import { wbOn } from '../core/wellbeing.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { wbBtn, wbCard, wbNote } from './card.ts';

/** What goes on once the person agrees. */
let healthNext: (() => void) | null = null;

function openSheet(review: boolean): void {
  const other = () =>
    review
      ? html`<button type="button" class="btn btn--tertiary btn--full" ${press('healthWithdrawAsk')}>${esc(t('v2.health.turnOff'))}</button>`
      : html`<button type="button" class="btn btn--tertiary btn--full" ${press('healthNo')}>${esc(t('buttons.notNow'))}</button>`;
  mountSheet(
    'health',
    () => html`<section class="sheet" id="healthsheet" aria-labelledby="healtht"><span class="grab"></span><h2 id="healtht">${esc(t('v2.health.title'))}</h2>${review && html`<p>${esc(t('v2.health.alreadyLead'))}</p>`}<p>${esc(t('v2.health.consentText'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('healthAgree')}>${esc(t('v2.health.agree'))}</button>${other()}</div></section>`,
    { unanswered: healthNo },
  );
}

/** Whoever runs it takes it: it happens once. */
export function takeNext(): typeof healthNext {
  const next = healthNext;
  healthNext = null;
  return next;
}

/** True when health information may be kept. Otherwise asks, and `next` runs if the person agrees. */
export function healthAsk(next: () => void): boolean {
  if (healthOk()) return true;
  healthNext = next;
  openSheet(false);
  return false;
}

export function healthReview(): void {
  healthNext = null;
  openSheet(true);
}

export function healthNo(): void {
  healthNext = null;
  closeOverlay('health');
}

/** Something of it is kept already, from before the wording or the question existed. */
export const healthUsed = (): boolean => !!S.meds?.length || S.cycle?.on === true || wbOn();

export const healthAskHTML = (): Markup =>
  healthOk() || !healthUsed()
    ? NONE
    : wbCard('health', t('v2.health.askTitle'), wbNote(t('v2.health.alreadyLead')), [
        wbBtn(t('v2.health.read'), press('healthReview')),
      ]);
