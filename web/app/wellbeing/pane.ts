// The Settings pane "Planning and wellbeing": how much the planner looks after the body, and what it may ask.

import { board } from '../base/board.ts';
import { hhmmToMin } from '../base/clock.ts';
import { icon } from '../base/icons.ts';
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
import { sleepClock, sleepPlanPaneHTML, sleepSpanHTML } from './sleep.ts';

export const WB_LABEL = {
  standard: 'v2.wb.modeOff',
  balanced: 'v2.wb.modeBalance',
  priority: 'v2.wb.modePriority',
} as const satisfies Record<CareMode, string>;

export const WB_NOTE = {
  standard: 'v2.care.offNote',
  balanced: 'v2.care.balanceNote',
  priority: 'v2.care.priorityNote',
} as const satisfies Record<CareMode, string>;

type Switch = 'irregular' | 'meals' | 'askWake' | 'askMeal' | 'askEnergy' | 'askBed';

/** Kept as it is given: it is checked wherever it is read. */
function change(key: keyof WellbeingSettings, value: string | number | boolean | null): void {
  S.wellbeing = { ...S.wellbeing, [key]: value };
  save();
  refreshSettings();
  render();
}

/** Balance and Priority keep answers about the body, so they are agreed to first. */
export function setWb(key: 'mode' | 'sleepH' | Switch, value: string | number | boolean): void {
  if (!guard()) return;
  if (key === 'mode') {
    if (value !== 'standard' && !healthAsk(() => setWb(key, value))) return;
    board.track?.('wellbeing_mode', { mode: value });
  }
  change(key, value);
}

/** A time as it is typed: one that is half there says nothing yet. */
export function setWbTime(key: 'bedtime' | 'wake', field: HTMLElement): void {
  const { value, validity } = field as HTMLInputElement;
  if (!validity?.badInput) change(key, hhmmToMin(value) === null ? null : value);
}

export const wbNoBedtime = (): void => change('bedtime', null);

/** Puts a time typed for the wrong half of the day right. */
export function wbSpanFix(key: 'bedtime' | 'wake', time: string): void {
  if (hhmmToMin(time) !== null) change(key, time);
}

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

const timeHTML = (key: 'bedtime' | 'wake', label: string): Markup =>
  html`<label><span>${esc(label)}</span><input class="input input--time" type="time" value="${esc(wb()[key] ?? '')}" ${on('change', 'setWbTime', key, ELEMENT)}></label>`;

/** A pane this long is a list of its parts. What somebody unfolds stays so. */
const fold = (id: string, title: string, body: Markup, open = false): Markup =>
  html`<details class="wbfold" data-id="${esc(id)}"${open && (' open' as Markup)}><summary class="fold-h"><span class="section-h">${esc(title)}</span>${icon('caret-down', { size: 18 })}</summary><div class="setlist">${body}</div></details>`;

/** Hours that change take nothing back that was set: it says so, and can go with one press. */
function irregularHTML(): Markup {
  const { irregular, bedtime } = wb();
  const toggle = wbToggle('irregular', t('v2.wb.irregular'), t('v2.wb.irregularNote'));
  if (!irregular || !bedtime) return toggle;
  const time = sleepClock(hhmmToMin(bedtime) ?? 0);
  return html`${toggle}<div class="field">${wbNote(t('v2.wb.irregularBed', { time }))}<button type="button" class="btn btn--secondary" ${press('wbNoBedtime')}>${esc(t('v2.wb.noBedtime'))}</button></div>`;
}

function sleepHTML(): Markup {
  const set = wb();
  return html`<div class="field"><div class="fieldrow">${timeHTML('bedtime', t('v2.wb.bedtime'))}${timeHTML('wake', t('v2.wb.wake'))}</div>${!set.bedtime && !set.wake && wbNote(t('v2.wb.setupIntro'))}${sleepSpanHTML()}</div>
    ${choiceField(
      t('v2.wb.sleepTarget'),
      SLEEP_GOALS.map((hours) => [hours, hoursText(hours)] as const),
      set.sleepH,
      (hours) => press('setWb', 'sleepH', hours),
      t('v2.wb.sleepNote'),
    )}${sleepPlanPaneHTML()}${irregularHTML()}${wbToggle('askWake', t('v2.sleep2.askLabel'), t('v2.sleep2.askNote'))}${wbToggle('askBed', t('v2.wb.askBed'))}`;
}

function mealsHTML(): Markup {
  const { meals } = wb();
  return html`${wbToggle('meals', t('v2.wb.meals'), t('v2.wb.mealsNote'))}${meals && html`${mealsPaneHTML()}${wbToggle('askMeal', t('v2.wb.askMeal'))}`}`;
}

const careHTML = (): Markup =>
  html`${fold('sleep', t('v2.wb.sleepTimes'), sleepHTML(), !wb().bedtime && !wb().wake)}${fold('meals', t('v2.wb.meals'), mealsHTML())}${fold('more', t('v2.wb.more'), html`${wbToggle('askEnergy', t('v2.wb.askEnergy'))}${wbMorePaneHTML()}`)}`;

export function wellbeingPaneHTML(): Markup {
  const { mode } = wb();
  return html`${choiceField(
    t('v2.wb.modeLabel'),
    WB_MODES.map((m) => [m, t(WB_LABEL[m])] as const),
    mode,
    (m) => press('setWb', 'mode', m),
    t(WB_NOTE[mode]),
  )}${board.weekPlanFieldHTML?.()}<div>${wbOn() && careHTML()}${fold('med', t('v2.med.title'), medPaneHTML())}${fold('cycle', t('v2.cycle.title'), cyclePaneHTML())}${fold('log', t('v2.wblog.title'), wbLogHTML())}</div>${wbNote(t('v2.wb.privacyNote'))}`;
}
