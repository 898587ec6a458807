// The Settings pane "Planning and wellbeing": how much the planner looks after the body, and what it may ask.

import { board } from '../base/board.ts';
import { hhmmToMin } from '../base/clock.ts';
import { hoursText } from '../base/lengths.ts';
import { ELEMENT, esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { WellbeingSettings } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { type CareMode, SLEEP_GOALS, WB_MODES, wb, wbOn } from '../core/wellbeing.ts';
import { choiceField } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { refreshSettings } from '../frame/settings.ts';
import { wbNote } from './card.ts';
import { healthAsk } from './consent.ts';
import { cyclePaneHTML } from './cycle-pane.ts';
import { wbLogHTML } from './log.ts';
import { mealsPaneHTML } from './meals.ts';
import { medPaneHTML } from './med-sheet.ts';
import { wbMorePaneHTML } from './move.ts';
import { sleepPlanPaneHTML, sleepSpanHTML } from './sleep.ts';

/**
 * `satisfies` makes a mode without a label a type error, while the keys keep their literal types
 * for `t`.
 */
export const WB_LABEL = {
  standard: 'v2.wb.modeOff',
  balanced: 'v2.wb.modeBalance',
  priority: 'v2.wb.modePriority',
} as const satisfies Record<CareMode, string>;

/**
 * Only the chosen mode shows its note, whereas the labels of all modes are on screen together.
 */
export const WB_NOTE = {
  standard: 'v2.care.offNote',
  balanced: 'v2.care.balanceNote',
  priority: 'v2.care.priorityNote',
} as const satisfies Record<CareMode, string>;

/**
 * The settings that are plainly on or off. `wbToggle` draws them and `setWb` stores them, so a new
 * one has to be added here first.
 */
type Switch = 'irregular' | 'meals' | 'askWake' | 'askMeal' | 'askEnergy' | 'askBed';

/** Kept as it is given: it is checked wherever it is read. */
function change(key: keyof WellbeingSettings, value: string | number | boolean | null): void {
  // Spreading works as well when nothing has been set yet. The state is written before the save
  // and both redraws, as they go by what it holds.
  S.wellbeing = { ...S.wellbeing, [key]: value };
  save();
  refreshSettings();
  render();
}

/** Balance and Priority keep answers about the body, so they are agreed to first. */
export function setWb(key: 'mode' | 'sleepH' | Switch, value: string | number | boolean): void {
  if (!guard()) return;
  if (key === 'mode') {
    // A false answer stops here with nothing stored. The callback starts `setWb` over, so the lock
    // is checked again too. Going back to standard needs no agreement.
    if (value !== 'standard' && !healthAsk(() => setWb(key, value))) return;
    // Comes after the agreement, so a choice that was stopped there isn't counted.
    board.track?.('wellbeing_mode', { mode: value });
  }
  change(key, value);
}

/** A time as it is typed: one that is half there says nothing yet. */
export function setWbTime(key: 'bedtime' | 'wake', field: HTMLElement): void {
  // A time input gives an empty value both when it is cleared and when it is half filled, and only
  // `badInput` tells them apart. Half filled leaves the old time alone, while cleared stores null.
  const { value, validity } = field as HTMLInputElement;
  if (!validity?.badInput) change(key, hhmmToMin(value) === null ? null : value);
}

/** Puts a time typed for the wrong half of the day right. */
export function wbSpanFix(key: 'bedtime' | 'wake', time: string): void {
  // Unlike in `setWbTime`, an unreadable time changes nothing here, so this can't clear a setting.
  if (hhmmToMin(time) !== null) change(key, time);
}

/**
 * Shows the value as `wb()` reads it, not the raw setting, and hands `setWb` a boolean made from
 * the word chosen.
 */
const wbToggle = (key: Switch, label: string, ...notes: string[]): Markup =>
  choiceField(
    label,
    [
      ['on', t('buttons.on')],
      ['off', t('buttons.off')],
    ],
    wb()[key] ? 'on' : 'off',
    (v) => press('setWb', key, v === 'on'),
    ...notes,
  );

/**
 * Passes the field itself and not just its value, because `setWbTime` has to look at its validity.
 */
const timeHTML = (key: 'bedtime' | 'wake', label: string): Markup =>
  html`<label><span>${esc(label)}</span><input class="input input--time" type="time" value="${esc(wb()[key] ?? '')}" ${on('change', 'setWbTime', key, ELEMENT)}></label>`;

function sleepHTML(): Markup {
  const set = wb();
  // The introduction goes away as soon as either of the two times is set.
  return html`<div class="field">${!set.bedtime && !set.wake && wbNote(t('v2.wb.setupIntro'))}<div class="fieldrow">${timeHTML('bedtime', t('v2.wb.bedtime'))}${timeHTML('wake', t('v2.wb.wake'))}</div>${sleepSpanHTML()}</div>
    ${choiceField(
      t('v2.wb.sleepTarget'),
      SLEEP_GOALS.map((hours) => [hours, hoursText(hours)] as const),
      set.sleepH,
      (hours) => press('setWb', 'sleepH', hours),
      t('v2.wb.sleepNote'),
    )}${sleepPlanPaneHTML()}${wbToggle('irregular', t('v2.wb.irregular'), t('v2.wb.irregularNote'))}`;
}

/**
 * The meal settings appear only while meals are looked after. The other switches stand by
 * themselves.
 */
const careHTML = (): Markup =>
  html`${sleepHTML()}${wbToggle('meals', t('v2.wb.meals'), t('v2.wb.mealsNote'))}${wb().meals && mealsPaneHTML()}
    ${wbToggle('askWake', t('v2.sleep2.askLabel'), t('v2.sleep2.askNote'))}${wbToggle('askMeal', t('v2.wb.askMeal'))}${wbToggle('askEnergy', t('v2.wb.askEnergy'))}${wbToggle('askBed', t('v2.wb.askBed'))}${wbMorePaneHTML()}`;

export function wellbeingPaneHTML(): Markup {
  const { mode } = wb();
  // Only the care settings depend on the mode. Medicines, cycle and log are drawn in standard as
  // well, so what was noted there stays within reach. The week plan field comes through the board
  // and is left out where nothing provides it.
  return html`${choiceField(
    t('v2.wb.modeLabel'),
    WB_MODES.map((m) => [m, t(WB_LABEL[m])] as const),
    mode,
    (m) => press('setWb', 'mode', m),
    t(WB_NOTE[mode]),
  )}${wbOn() && careHTML()}${medPaneHTML()}${cyclePaneHTML()}${wbLogHTML()}${board.weekPlanFieldHTML?.()}${wbNote(t('v2.wb.privacyNote'))}`;
}
