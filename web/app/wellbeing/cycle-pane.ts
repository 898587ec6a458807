// The cycle calendar in Settings: turned on after the agreement, and off with or without what was noted.

import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { cyc, cycleConfidence, cycleOn, cyclePredict, startsOf, usualDur, usualLen } from '../core/cycle.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { choiceField } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { wbBlock } from './card.ts';
import { healthAsk } from './consent.ts';
import { setCycle } from './cycle.ts';
import { openCycleSetup } from './cycle-setup.ts';
import { cyclePlanFieldHTML, cycleRedraw, cycleSummary } from './cycle-sheet.ts';

/** What was kept from before comes back. Without any start, earlier ones are asked for. */
export function cycleConsent(): void {
  // Hands itself over as the next step: after the agreement it runs again from the top, including
  // the guard, and then gets past this line. On a no, nothing has been changed.
  if (!guard() || !healthAsk(cycleConsent)) return;
  setCycle({ on: true, consentAt: Date.now() });
  refreshSettings();
  render();
  // Comes last, so the calendar is already on and drawn when the setup opens over it.
  if (!startsOf(cyc()).length) openCycleSetup();
}

/**
 * Both buttons turn the calendar off; they differ only in whether the notes go with it.
 */
export function cycleOff(): void {
  mountSheet(
    'cycoff',
    () => html`<section class="sheet" id="cycoffsheet" aria-labelledby="cycofft"><span class="grab"></span><h2 id="cycofft">${esc(t('v2.cycle.offTitle'))}</h2><p>${esc(t('v2.cycle.offBody'))}</p>
    <div class="stack"><button type="button" class="btn btn--secondary btn--danger btn--full" ${press('cycleOffDo', true)}>${esc(t('v2.cycle.offDelete'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('cycleOffDo', false)}>${esc(t('v2.cycle.offKeep'))}</button></div></section>`,
  );
}

export function cycleOffDo(wipe: boolean): void {
  // Wiping replaces the whole record, starts and usual lengths included. Otherwise only `on`
  // changes, and `cycleConsent` finds the rest again later.
  S.cycle = wipe ? { on: false } : { ...cyc(), on: false };
  if (wipe) {
    // These two lie outside the cycle record, so they have to be cleared separately.
    S.cycleSeen = '';
    S.cycleSeenE = '';
  }
  save();
  closeOverlay('cycoff');
  refreshSettings();
  render();
}

/**
 * The number fields send text, which goes through `usualLen` or `usualDur` before it is stored.
 * For the two switches anything but a real true counts as off.
 */
export function cycleSet(key: 'remind' | 'plan' | 'len' | 'dur', value: boolean | string): void {
  if (key === 'len') setCycle({ len: usualLen(value) });
  else if (key === 'dur') setCycle({ dur: usualDur(value) });
  else setCycle({ [key]: value === true });
  cycleRedraw();
  refreshSettings();
  render();
}

/**
 * The choice works with the words on and off, while a boolean is stored. A setting never made
 * shows as off.
 */
const remindHTML = (): Markup =>
  choiceField(
    t('v2.cycle.remind'),
    [
      ['off', t('buttons.off')],
      ['on', t('buttons.on')],
    ],
    cyc().remind === true ? 'on' : 'off',
    (v) => press('cycleSet', 'remind', v === 'on'),
  );

/**
 * `min` and `max` don't stop somebody from typing another number, so the limits can't be left to
 * the field.
 */
function numberHTML(key: 'len' | 'dur', label: string, value: number, min: number, max: number): Markup {
  return html`<label><span>${esc(label)}</span><input class="input" type="number" inputmode="numeric" min="${min}" max="${max}" value="${value}" ${on('change', 'cycleSet', key, VALUE)}></label>`;
}

export function cyclePaneHTML(): Markup {
  const title = html`<h3 class="section-h">${esc(t('v2.cycle.title'))}</h3>`;
  // While it is off, only the button and the text on consent are shown, even if notes were kept.
  if (!cycleOn())
    return html`${title}${wbBlock(
      html`<button type="button" class="btn btn--secondary" ${press('cycleConsent')}>${esc(t('v2.cycle.turnOn'))}</button>`,
      t('v2.cycle.consent'),
    )}`;
  const { len, dur } = cyc();
  const p = cyclePredict(cyc(), todayStr());
  // Without a prediction there is no confidence to name. The leading space parts it from the
  // summary, and both are escaped together.
  const sure = p ? ` ${t('v2.cycle2.conf', { pct: cycleConfidence(p) })}` : '';
  // The values pass through the same two functions as on saving, so the fields show what would be
  // stored.
  return html`${title}${wbBlock(html`<p>${esc(cycleSummary(p) + sure)}</p><div class="pair"><button type="button" class="btn btn--secondary" ${press('openCycle')}>${esc(t('v2.cycle.open'))}</button><button type="button" class="btn btn--tertiary" ${press('cycleOff')}>${esc(t('v2.cycle.turnOff'))}</button></div>`)}${remindHTML()}${cyclePlanFieldHTML()}
    <div class="fieldrow">${numberHTML('len', t('v2.cycle.usualLen'), usualLen(len), 18, 60)}${numberHTML('dur', t('v2.cycle.usualDur'), usualDur(dur), 1, 14)}</div>`;
}
