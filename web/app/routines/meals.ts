// The meals that every account begins with, and the way to put them back.

import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { mealKey, type RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { MEALS } from '../day/meals.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { addRoutine } from './records.ts';

/** Settings then offers to put the meals back. */
export const mealsMissing = (): boolean =>
  MEALS.some((meal) => !S.routines.some((r) => r.name === meal.name));

/** Puts back the meals that are missing. Quietly once for each account, and whenever somebody asks for them. */
export function restoreMeals(quiet = false): number {
  const keys = MEALS.map((meal) => mealKey(meal.name));
  S.routinesGone = S.routinesGone.filter((gone) => !keys.includes(gone.id));
  let added = 0;
  for (const [order, { name, anchor, at }] of MEALS.entries()) {
    const held = S.routines.find((r) => r.name === name);
    if (held) held.core = true;
    else {
      addRoutine(name, 'Nutrition', anchor, order, true, at);
      added++;
    }
  }
  S.mealsSeeded = true;
  save({ edit: !quiet });
  if (!quiet) {
    render();
    board.refreshSettings?.();
    toast(t(added ? 'success.mealsBack' : 'success.mealsStillThere'));
  }
  return added;
}

/** Meals are a default, not a rule: they come once, and one that was removed stays away. */
export function seedMeals(): void {
  if (!S.mealsSeeded) restoreMeals(true);
}

/** The way back, for as long as a meal is missing. */
export const mealsBackHTML = (): Markup =>
  mealsMissing()
    ? html`<button type="button" class="btn btn--secondary" ${press('restoreMeals')}>${esc(t('buttons.putTheMealsBack'))}</button>`
    : NONE;

/** Folds the meals of an account that has one breakfast from each device, and says how many were too many. */
export function dedupeCoreRoutines(): number {
  const held = new Map<string, RoutineRecord>();
  const doubles = new Set<RoutineRecord>();
  for (const r of S.routines) {
    if (r.core !== true) continue;
    const key = mealKey(r.name);
    const first = held.get(key);
    const [stays, goes] = first && (r.lastDone ?? '') <= (first.lastDone ?? '') ? [first, r] : [r, first];
    held.set(key, stays);
    if (!goes) continue;
    stays.count = Math.max(stays.count ?? 0, goes.count ?? 0);
    stays.remind = !!stays.remind || !!goes.remind;
    doubles.add(goes);
  }
  if (doubles.size) {
    S.routines = S.routines.filter((r) => !doubles.has(r));
    save({ edit: false });
  }
  return doubles.size;
}
