// Time to move, water through the day, and the notices of wellbeing.

import { board } from '../base/board.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Day, Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { MOVE_MINS, moveCfg, WATER_EVERY, waterCfg, wb, wbAnswer, wbAsk, wbOn } from '../core/wellbeing.ts';
import { mealHad, mealRoutines, moved, routineLabel } from '../day/meals.ts';
import { bedMin, planWakeMin } from '../day/sleep-plan.ts';
import { choiceField, seg } from '../frame/choice.ts';
import { render } from '../frame/render.ts';
import { wbBtn, wbCard } from './card.ts';
import { lowText, medLow } from './doses.ts';
import { wbLogNote } from './log.ts';
import { mealRemindAt } from './meals.ts';

/** So long after its time it is offered. */
const SHOWN_MIN = 180;
const LATER_MS = 15 * 60_000;
const BED_SOON_MIN = 30;

/* Now */

function moveDue(): boolean {
  const { on: is, at } = moveCfg();
  const { moveSkip: skipped, moveLater: later = 0 } = wbAsk();
  if (!wbOn() || !is || moved() || skipped === todayStr() || later > Date.now()) return false;
  const since = nowMin() - at;
  return since >= 0 && since <= SHOWN_MIN;
}

export const moveBannerHTML = (): Markup =>
  moveDue()
    ? wbCard('move', t('v2.move.now', { time: fmtHm(moveCfg().mins) }), NONE, [
        wbBtn(t('v2.move.done'), press('moveMark')),
        wbBtn(t('v2.care.in15'), press('moveLater')),
        wbBtn(t('v2.care.skipToday'), press('moveSkip')),
      ])
    : NONE;

function answered(): void {
  save();
  render();
}

export function moveMark(): void {
  S.moveDone = { [todayStr()]: true };
  wbLogNote({ moved: true });
  answered();
}

export function moveLater(): void {
  wbAnswer({ moveLater: Date.now() + LATER_MS });
  answered();
}

export function moveSkip(): void {
  wbAnswer({ moveSkip: todayStr() });
  answered();
}

/* Settings */

function change(settings: typeof S.wellbeing): void {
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

export function wbMorePaneHTML(): Markup {
  const move = moveCfg();
  const water = waterCfg();
  return html`${switchHTML(t('v2.move.label'), move.on, (is) => press('setMove', 'on', is), t('v2.move.note'))}${
    move.on &&
    html`<div class="fieldrow"><input class="input input--time" type="time" aria-label="${esc(t('v2.move.at'))}" value="${esc(S.wellbeing?.move?.at ?? '17:30')}" ${on('change', 'setMove', 'at', VALUE)}>${seg(
      MOVE_MINS.map((n) => [n, fmtHm(n)] as const),
      move.mins,
      (n) => press('setMove', 'mins', n),
      t('v2.move.label'),
    )}</div>`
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

/* Notices */

const careNotifyOn = (): boolean => wbOn() && S.wellbeing?.notify !== false;

interface CareItem {
  at: Instant;
  title: string;
  body: string;
  tag: string;
}

const at = (day: Day, minute: number): Instant => dayAt(day, Math.floor(minute / 60), minute % 60).getTime();

export function careItems(day: Day): CareItem[] {
  const today = day === todayStr();
  const out: CareItem[] = [];
  const add = (key: string, minute: number, title: string, body = '') =>
    out.push({ at: at(day, minute), title, body, tag: `care|${key}|${day}` });
  const bed = bedMin();
  if (wb().meals)
    for (const r of mealRoutines()) {
      // One with a reminder of its own is told of by that.
      if (r.remind || (today && mealHad(r))) continue;
      const meal = routineLabel(r);
      add(`meal|${r.id}`, mealRemindAt(r, day), t('v2.care.mealNudge', { meal }), t('v2.care.mealNudgeBody'));
    }
  if (bed !== null && wb().askBed && bed >= BED_SOON_MIN)
    add('bed', bed - BED_SOON_MIN, t('v2.care.bedSoon'), t('v2.care.bedSoonBody'));
  const move = moveCfg();
  if (move.on && !(today && moved())) add('move', move.at, t('v2.move.now', { time: fmtHm(move.mins) }));
  const water = waterCfg();
  const every = water.every * 60;
  const until = bed !== null && bed > 720 ? bed : 22 * 60;
  for (let m = (planWakeMin() ?? 480) + every; water.on && m < until; m += every)
    add(`water|${m}`, m, t('v2.water.now'));
  return out;
}

const REFILL_AT = 10 * 60;

/** Tablets that run low are told of once, on the next morning. */
export function refillItem(): CareItem[] {
  const m = medLow();
  if (!m) return [];
  const today = at(todayStr(), REFILL_AT);
  return [
    {
      at: today > Date.now() - 60_000 ? today : at(addDayStr(todayStr(), 1), REFILL_AT),
      title: t('v2.refill.lowNote'),
      body: S.medShowName === true ? lowText(m) : '',
      tag: `care|refill|${m.id}`,
    },
  ];
}

export function scheduleCare(): void {
  const days = careNotifyOn() ? [0, 1, 2].map((n) => addDayStr(todayStr(), n)) : [];
  board.remindDeliver?.('care', careNotifyOn() ? [...days.flatMap(careItems), ...refillItem()] : []);
}
