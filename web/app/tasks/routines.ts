// The meals that every account begins with, and how a routine is made.

import { hhmmToMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import type { ClockTime } from '../core/plain.ts';
import { mealKey, type RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { AnchorId } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';

/** The stored names are English: by them the meals are found again. */
export const MEALS = [
  { name: 'Breakfast', anchor: 'breakfast', at: '08:00' },
  { name: 'Lunch', anchor: 'midday', at: '13:00' },
  { name: 'Dinner', anchor: 'dinner', at: '19:00' },
] as const satisfies readonly { name: string; anchor: AnchorId; at: ClockTime }[];

/** A seeded meal, or a routine of a meal's name. */
export const isCore = (r: Pick<RoutineRecord, 'name' | 'core'>): boolean =>
  r.core === true || MEALS.some((meal) => meal.name === r.name);

/** Settings then offers to put the meals back. */
export const mealsMissing = (): boolean =>
  MEALS.some((meal) => !S.routines.some((r) => r.name === meal.name));

/** Minutes since midnight of its clock time; null for one that only has its part of the day. */
export const rtMinutes = (r: Pick<RoutineRecord, 'at'>): number | null => hhmmToMin(r.at);

export const routineDone = (r: Pick<RoutineRecord, 'lastDone'>): boolean => r.lastDone === todayStr();

/** The step a guided routine stands at. One that was left yesterday begins anew. */
export const routineAt = (r: Pick<RoutineRecord, 'stepAt' | 'stepDay'>): number =>
  r.stepDay === todayStr() ? (r.stepAt ?? 0) : 0;

/** Adds a routine and gives its id. The caller saves. */
export function addRoutine(
  name: string,
  cat = 'Nutrition',
  anchor: AnchorId = 'midday',
  order = 0,
  core = false,
  at: ClockTime | null = null,
): string {
  const id = uid();
  S.routines.push({ id, name, cat, anchor, order, lastDone: null, count: 0, core, at, remind: false });
  return id;
}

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
  save();
  if (!quiet) {
    render();
    toast(t(added ? 'success.mealsBack' : 'success.mealsStillThere'));
  }
  return added;
}

/** Meals are a default, not a rule: they come once, and one that was removed stays away. */
export function seedMeals(): void {
  if (!S.mealsSeeded) restoreMeals(true);
}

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
