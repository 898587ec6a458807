// Meals on Now: asked about, offered another time when something sits on them, and, when they come first, holding
// the screen until they are answered.

import { board } from '../base/board.ts';
import { hhmmToMin, isHhmm, nowMin, zhm, zhmHeld } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { labelled, plural, t } from '../base/words.ts';
import { calmOn } from '../core/calm.ts';
import { demoOn } from '../core/demo.ts';
import type { Day } from '../core/plain.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { wb, wbAnswer, wbAsk, wbOn, wbPriority } from '../core/wellbeing.ts';
import { windowFor } from '../day/day-window.ts';
import {
  isCore,
  MEAL_WINS,
  MEALS,
  type MealName,
  mealAt,
  mealFor,
  mealHad,
  mealKeyOf,
  mealRoutines,
  mealWin,
  routineLabel,
} from '../day/meals.ts';
import { seg } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { oneTapOnly } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { mealsBackHTML } from '../routines/meals.ts';
import { findRoutine } from '../routines/records.ts';
import { type Commitment, commitmentsOn } from '../tasks/edges.ts';
import { offerUndo } from '../tasks/undo.ts';
import { wbBlock, wbBtn, wbCard, wbNote } from './card.ts';
import { medDue } from './doses.ts';
import { doseHereHTML, medHoldHTML } from './med-cards.ts';

/** Later than this nobody is asked about a meal any more. */
const ASK_MIN = 240;
/** Until then it is a reminder, after that a question. */
const EARLY_MIN = 45;
const MEAL_MIN = 30;
const LATER_MIN = 45;
const SOON_MIN = 15;

/** The ids noted for today; those of another day say nothing. */
const todays = (noted: { day: Day; ids: string[] } | undefined): string[] =>
  noted?.day === todayStr() && Array.isArray(noted.ids) ? noted.ids : [];

const noted = (was: { day: Day; ids: string[] } | undefined, id: string) => ({
  day: todayStr(),
  ids: [...new Set([...todays(was), id])],
});

/** The first free stretch of that length today. */
function freeSlot(from: number, length: number): number | null {
  const { start, end } = windowFor(todayStr());
  const taken = commitmentsOn()
    .filter((c) => c.kind !== 'meal')
    .sort((a, b) => a.from - b.from);
  let at = Math.max(from, end ? start : 0);
  for (const c of taken) {
    if (c.to <= at) continue;
    if (c.from - at >= length) break;
    at = Math.max(at, c.to);
  }
  return at + length <= (end || 1440) ? at : null;
}

/** When a meal is reminded of. One that falls into something with a time of its own waits until that ends, if it can. */
export function mealRemindAt(r: RoutineRecord, day: Day): number {
  const last = mealAt(r, day) + mealWin(r);
  return commitmentsOn(day)
    .filter((c) => c.kind === 'commitment')
    .sort((a, b) => a.from - b.from)
    .reduce((at, { from, to }) => (from <= at && at < to && to <= last ? to : at), mealAt(r, day));
}

/** The meal whose time has come and that nobody said anything about yet. */
function mealDue(): RoutineRecord | null {
  const { meals, askMeal } = wb();
  if (!wbOn() || !meals || !askMeal) return null;
  const settled = todays(wbAsk().meals);
  const later = wbAsk().mealSnooze ?? {};
  const now = nowMin();
  const due = (r: RoutineRecord) => now >= mealAt(r) && now <= mealAt(r) + ASK_MIN;
  return (
    mealRoutines().find(
      (r) => !mealHad(r) && !settled.includes(r.id) && !((later[r.id] ?? 0) > Date.now()) && due(r),
    ) ?? null
  );
}

function mealCardHTML(): Markup {
  const r = mealDue();
  if (!r) return NONE;
  const meal = routineLabel(r);
  const early = nowMin() < mealAt(r) + EARLY_MIN;
  return wbCard(
    'meal',
    early ? t('v2.care.mealNudge', { meal }) : t('v2.wb.mealAsk', { meal }),
    early ? wbNote(t('v2.care.mealNudgeBody')) : NONE,
    [
      wbBtn(t('v2.wb.yes'), press('mealEaten', r.id)),
      wbBtn(t('buttons.notYet'), press('mealLater', r.id)),
      wbBtn(t('buttons.skip'), press('mealSkip', r.id)),
    ],
    NONE,
    r.id,
  );
}

export const mealHTML = (): Markup => (wbPriority() ? NONE : mealCardHTML());

/** While wellbeing comes first, a meal that is due takes the place of the next task. */
function mealHoldHTML(): Markup {
  const r = mealDue();
  if (!r) return NONE;
  const at = mealAt(r);
  const times = { meal: routineLabel(r), from: zhm(at), to: zhmHeld(at + mealWin(r)) };
  return html`<section class="region card nowpick nowsug" data-hold="meal" data-id="${esc(r.id)}" aria-label="${esc(t('v2.care.mealNow', times))}"><h2 class="section-h">${esc(t('v2.wb.meals'))}</h2><p class="row-name">${esc(t('v2.care.mealNow', times))}</p><p>${esc(t('v2.care.mealNowBody'))}</p>
    <button type="button" class="btn btn--primary btn--full" ${press('mealEaten', r.id)}>${esc(t('v2.care.hadIt'))}</button>
    <div class="pair"><button type="button" class="btn btn--tertiary" ${press('mealSoon', r.id)}>${esc(t('v2.care.in15'))}</button><button type="button" class="btn btn--tertiary" ${press('mealSkip', r.id)}>${esc(t('v2.care.skipToday'))}</button></div></section>`;
}

/** What holds Now. A dose comes first: it is timed. While everything is too much it holds Now in any case. */
export function wbHoldHTML(): Markup {
  if (demoOn()) return NONE;
  if (wbPriority()) return medHoldHTML() || mealHoldHTML();
  return calmOn() ? medHoldHTML() : NONE;
}

/** Something is due for the body: what can wait for an answer does. */
export const wbDue = (): boolean => !demoOn() && (!!medDue() || (wbPriority() && !!mealDue()));

/** The same as a card, for a screen that has no next task to hold back. A dose that is due is asked about in any case. */
export const wbDueHTML = (): Markup =>
  demoOn() ? NONE : doseHereHTML() || (wbPriority() ? mealCardHTML() : NONE);

/** A wrong tap must not stand: nobody would ask about that meal again today. */
function settle(r: RoutineRecord, said: string, answered: boolean): void {
  const { id, lastDone, count } = r;
  oneTapOnly(true);
  if (answered && !mealHad(r)) {
    r.lastDone = todayStr();
    r.count = (count ?? 0) + 1;
  }
  wbAnswer({ meals: noted(wbAsk().meals, id) });
  board.track?.('wellbeing_checkin', { kind: 'meal', answered });
  save();
  render();
  offerUndo(labelled(routineLabel(r), said), () => {
    const now = findRoutine(id);
    if (now && answered) Object.assign(now, { lastDone, count });
    wbAnswer({ meals: { day: todayStr(), ids: todays(wbAsk().meals).filter((x) => x !== id) } });
  });
}

/** A meal had pays nothing: there is never a reason to tick one that wasn't. */
export function mealEaten(id: string): void {
  const r = findRoutine(id);
  if (r) settle(r, t('v2.care.hadIt'), true);
}

export function mealSkip(id: string): void {
  const r = findRoutine(id);
  if (r) settle(r, t('v2.care.skipToday'), false);
}

function putOff(id: string, minutes: number): void {
  oneTapOnly(true);
  wbAnswer({ mealSnooze: { ...wbAsk().mealSnooze, [id]: Date.now() + minutes * 60_000 } });
  save();
  render();
}

export const mealSoon = (id: string): void => putOff(id, SOON_MIN);

export function mealLater(id: string): void {
  putOff(id, LATER_MIN);
  const slot = freeSlot(nowMin(), MEAL_MIN);
  toast(slot === null ? t('v2.wb.mealNoSlot') : t('v2.wb.mealSlot', { time: zhm(slot) }));
}

/* Something sits on a meal */

interface Clash {
  r: RoutineRecord;
  with: Commitment;
  slot: number | null;
}

export function mealClash(): Clash | null {
  if (!wbPriority() || !wb().meals) return null;
  const now = nowMin();
  const settled = todays(wbAsk().clash);
  const fixed = commitmentsOn().filter((c) => c.kind === 'commitment');
  for (const r of mealRoutines()) {
    const at = mealAt(r);
    if (mealHad(r) || settled.includes(r.id) || at + MEAL_MIN <= now) continue;
    const over = fixed.find((c) => c.from < at + MEAL_MIN && c.to > at);
    if (!over) continue;
    const slot = freeSlot(Math.max(now, over.to), MEAL_MIN);
    return { r, with: over, slot: slot !== null && slot - at <= ASK_MIN ? slot : null };
  }
  return null;
}

export function clashHTML(): Markup {
  const clash = mealClash();
  if (!clash) return NONE;
  const { r, slot } = clash;
  const meal = routineLabel(r);
  const time = zhm(slot ?? mealAt(r));
  const room =
    slot !== null &&
    html`${wbNote(t('v2.wb.clashBody', { time }))}<div class="acts">${wbBtn(t('v2.wb.clashMove', { time }), press('mealMove', r.id, time))}</div>`;
  return wbCard(
    'clash',
    t('v2.wb.clashTitle', { event: clash.with.label || clash.with.name, meal }),
    html`${room}<div class="fieldrow"><input class="input input--time" name="clash-${esc(r.id)}" type="time" value="${esc(time)}" aria-label="${esc(meal)}"><button type="button" class="btn btn--secondary" ${press('mealMoveTyped', r.id, ELEMENT)}>${esc(t('buttons.useThat'))}</button></div>`,
    [wbBtn(t('v2.wb.keepPlanned'), press('mealKeep', r.id))],
    NONE,
    `clash-${r.id}`,
  );
}

/** For today alone: tomorrow it is back at its own time. */
export function mealMove(id: string, time: string): void {
  if (hhmmToMin(time) === null) return;
  const today = todayStr();
  S.wbMeals = { [today]: { ...S.wbMeals?.[today], [id]: time } };
  mealKeep(id);
}

/** To the time in the field beside the button. */
export function mealMoveTyped(id: string, button: HTMLElement): void {
  mealMove(id, button.parentElement?.querySelector('input')?.value ?? '');
}

export function mealKeep(id: string): void {
  wbAnswer({ clash: noted(wbAsk().clash, id) });
  save();
  render();
}

/* Settings */

function mealRowHTML(name: MealName): Markup {
  const r = mealFor(name);
  if (!r) return NONE;
  const label = routineLabel(r);
  const own = S.routines.filter((x) => !isCore(x) && isHhmm(x.at));
  const link =
    own.length > 0 &&
    html`<label><span>${esc(t('v2.wb.mealLink'))}</span><select class="input" ${on('change', 'setMealLink', name, VALUE)}><option value="">${esc(t('v2.wb.mealOwn'))}</option>${own.map((x) => html`<option value="${esc(x.id)}"${x === r && (' selected' as Markup)}>${esc(x.name)}</option>`)}</select></label>`;
  return html`<div class="field"><label for="meal-${esc(name)}">${esc(label)}</label><div class="fieldrow"><input class="input input--time" id="meal-${esc(name)}" type="time" value="${esc(r.at ?? '')}" ${on('change', 'setMealAt', r.id, VALUE)}>${seg(
    MEAL_WINS.map((n) => [n, plural('v2.med.minutes', n)] as const),
    mealWin(r),
    (n) => press('setMealWin', mealKeyOf(r), n),
    labelled(label, t('v2.wb.mealWindow')),
  )}</div>${link}</div>`;
}

export const mealsPaneHTML = (): Markup =>
  html`${wbBlock(html`<span class="label">${esc(t('v2.wb.mealsTitle'))}</span>`, t('v2.wb.mealsWb'))}${MEALS.map(({ name }) => mealRowHTML(name))}${mealsBackHTML()}`;

/** Half typed times change nothing, and what is being typed in is never drawn again. */
export function setMealAt(id: string, at: string): void {
  const r = findRoutine(id);
  if (!r || !isHhmm(at) || !guard()) return;
  r.at = at;
  save();
}

function setWellbeing(change: typeof S.wellbeing): void {
  S.wellbeing = { ...S.wellbeing, ...change };
  save();
  board.refreshSettings?.();
}

export function setMealWin(key: string, minutes: number): void {
  if (MEAL_WINS.some((n) => n === minutes) && guard())
    setWellbeing({ mealWin: { ...wb().mealWin, [key]: minutes } });
}

export function setMealLink(name: MealName, id: string): void {
  if (!guard()) return;
  const { [name]: _, ...links } = wb().mealLink;
  setWellbeing({ mealLink: id ? { ...links, [name]: id } : links });
}
