// Time to move, and water through the day.

import { board } from '../base/board.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import {
  careNotifyOn,
  MOVE_MINS,
  moveCfg,
  WATER_EVERY,
  waterCfg,
  wbAnswer,
  wbAsk,
  wbOn,
} from '../core/wellbeing.ts';
import { hasMoved } from '../day/meals.ts';
import { choiceField, seg } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { wbBtn, wbCard, wbNote } from './card.ts';
import { wbLogNote } from './log.ts';

/** So long after its time it is offered. */
const SHOWN_MIN = 180;
/**
 * The button that uses this is labelled by `v2.care.in15`, so the two have to change together.
 */
const LATER_MS = 15 * 60_000;

/* Now */

function moveDue(): boolean {
  // `on` is renamed because the markup helper of that name is imported here. Without a stored
  // delay `later` is 0, which holds nothing back.
  const { on: is, at } = moveCfg();
  const { moveSkip: skipped, moveLater: later = 0 } = wbAsk();
  if (!wbOn() || !is || hasMoved() || skipped === todayStr() || later > Date.now()) return false;
  // Negative before the set time. With 17:30 set, the card shows from 17:30 up to and including
  // 20:30.
  const since = nowMin() - at;
  return since >= 0 && since <= SHOWN_MIN;
}

/**
 * The buttons name their actions as strings, so renaming one of the functions below means changing
 * it here too.
 */
export const moveBannerHTML = (): Markup =>
  moveDue()
    ? wbCard('move', t('v2.move.now', { time: fmtHm(moveCfg().mins) }), NONE, [
        wbBtn(t('v2.move.done'), press('moveMark')),
        wbBtn(t('v2.care.in15'), press('moveLater')),
        wbBtn(t('v2.care.skipToday'), press('moveSkip')),
      ])
    : NONE;

/**
 * Called last by each answer: the state has to be changed before it is saved and drawn.
 */
function answered(): void {
  save();
  render();
}

export function moveMark(): void {
  // Replaces the whole record, so marks of earlier days drop out and only today's is kept.
  S.moveDone = { [todayStr()]: true };
  wbLogNote({ moved: true });
  answered();
}

export function moveLater(): void {
  // A point in time, not a length: pressed at 17:40, it holds the card back until 17:55. The three
  // hours still count from the set time, so a delay doesn't extend them.
  wbAnswer({ moveLater: Date.now() + LATER_MS });
  answered();
}

export function moveSkip(): void {
  // Stores the date, so the skip wears off by itself when the day changes.
  wbAnswer({ moveSkip: todayStr() });
  answered();
}

/* Settings */

function change(settings: typeof S.wellbeing): void {
  // Merges only the top level. `move` and `water` are replaced whole, which is why the callers
  // spread the old group into the new one first.
  S.wellbeing = { ...S.wellbeing, ...settings };
  save();
  board.refreshSettings?.();
  render();
}

export function setMove(key: 'on' | 'at' | 'mins', value: boolean | string | number): void {
  // A time that is half typed is none.
  if (key !== 'at' || hhmmToMin(value) !== null) change({ move: { ...S.wellbeing?.move, [key]: value } });
}

export const setWater = (key: 'on' | 'every', value: boolean | number): void =>
  change({ water: { ...S.wellbeing?.water, [key]: value } });

export const setCareNotify = (is: boolean): void => change({ notify: is });

/**
 * The choice works with the words on and off, so the boolean is turned into a word for display and
 * back again before it reaches `act`.
 */
const switchHTML = (label: string, is: boolean, act: (on: boolean) => Markup, ...notes: string[]): Markup =>
  choiceField(
    label,
    [
      ['on', t('buttons.on')],
      ['off', t('buttons.off')],
    ],
    is ? 'on' : 'off',
    (v) => act(v === 'on'),
    ...notes,
  );

/**
 * The note on moving appears once either way: under the switch while it is off, below the time and
 * length while it is on. The water steps are in hours, and `fmtHm` takes minutes, hence the factor
 * of 60.
 */
export function wbMorePaneHTML(): Markup {
  const move = moveCfg();
  const water = waterCfg();
  const note = t('v2.move.note');
  return html`${switchHTML(t('v2.move.label'), move.on, (is) => press('setMove', 'on', is), ...(move.on ? [] : [note]))}${
    move.on &&
    html`<div class="field"><div class="fieldrow"><input class="input input--time" type="time" aria-label="${esc(t('v2.move.at'))}" value="${esc(S.wellbeing?.move?.at ?? '17:30')}" ${on('change', 'setMove', 'at', VALUE)}>${seg(
      MOVE_MINS.map((n) => [n, fmtHm(n)] as const),
      move.mins,
      (n) => press('setMove', 'mins', n),
      t('v2.move.label'),
    )}</div>${wbNote(note)}</div>`
  }${switchHTML(t('v2.water.label'), water.on, (is) => press('setWater', 'on', is))}${
    water.on &&
    seg(
      WATER_EVERY.map((n) => [n, t('v2.water.every', { time: fmtHm(n * 60) })] as const),
      water.every,
      (n) => press('setWater', 'every', n),
      t('v2.water.label'),
    )
  }${switchHTML(t('v2.care.notifyLabel'), careNotifyOn(), (is) => press('setCareNotify', is), t('v2.care.notifyNote'))}`;
}
