// Wellbeing in one short step, for who has just begun: how much Tolvek looks after them, and what else it may do.
import { ELEMENT, esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { WB_MODES, wb } from '../core/wellbeing.ts';
import { choiceField } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { wbNote } from './card.ts';
import { cycleConsent } from './cycle-pane.ts';
import { openMed } from './med-sheet.ts';
import { WB_LABEL, WB_NOTE } from './pane.ts';
import type { Wish } from './start-card.ts';

/** Nothing of it is kept about the body: a wish only brings a card back to Now. */
export function careAlso(wish: Wish): void {
  // The first press finds no entry, so `!undefined` sets the wish to true; the next one sets it to
  // false and keeps the key. Spreading a missing `wbStart` gives an empty object.
  S.wbStart = { ...S.wbStart, [wish]: !S.wbStart?.[wish] };
  save();
  refreshSettings();
}

/**
 * The two time fields come only with a mode other than standard.
 */
export function careStepHTML(): Markup {
  const { mode, bedtime, wake } = wb();
  // A time that isn't set is null and shown as an empty field.
  const time = (key: 'bedtime' | 'wake', value: string | null) =>
    html`<label><span>${esc(t(`v2.wb.${key}`))}</span><input class="input input--time" id="care${key as Markup}" type="time" value="${esc(value ?? '')}" ${on('change', 'setWbTime', key, ELEMENT)}></label>`;
  const wish = (key: Wish, label: string) =>
    html`<button type="button" class="chip" aria-pressed="${esc(String(!!S.wbStart?.[key]))}" ${press('careAlso', key)}>${esc(label)}</button>`;
  return html`${choiceField(
    t('v2.wb.modeLabel'),
    WB_MODES.map((m) => [m, t(WB_LABEL[m])] as const),
    mode,
    (m) => press('setWb', 'mode', m),
    t(WB_NOTE[mode]),
  )}${mode !== 'standard' && html`<div class="fieldrow">${time('bedtime', bedtime)}${time('wake', wake)}</div>`}
    <div class="field"><span class="label">${esc(t('v2.care.alsoT'))}</span><div class="chips">${wish('meds', t('v2.care.alsoMeds'))}${wish('cycle', t('v2.care.alsoCycle'))}</div>${wbNote(t('v2.care.later'))}</div>`;
}

export function wbStartDrop(wish: Wish): void {
  // Takes the key out altogether instead of setting it to false, and leaves the other wish as it
  // was.
  const { [wish]: _, ...rest } = S.wbStart ?? {};
  S.wbStart = rest;
  save();
  render();
}

export function wbStartMeds(): void {
  // The wish goes before the sheet opens, so its entry is gone even if nothing is filled in there.
  wbStartDrop('meds');
  openMed('');
}

export function wbStartCycle(): void {
  // Dropped first here too: `cycleConsent` can return early, at its guard or to ask for the
  // agreement, and the wish is gone by then.
  wbStartDrop('cycle');
  cycleConsent();
}
