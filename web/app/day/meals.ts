// The three meals that a day is planned around: which routines they are, when, and for how long.

import { hhmmToMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { own } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import type { AnchorId } from '../core/task.ts';
import { moveCfg, wb, wbOn, wbPriority } from '../core/wellbeing.ts';
import { anchorLabel } from './cues.ts';
import type { Span } from './timetable.ts';

/** The stored names are English: by them the meals are found again. */
export const MEALS = [
  { name: 'Breakfast', anchor: 'breakfast', at: '08:00' },
  { name: 'Lunch', anchor: 'midday', at: '13:00' },
  { name: 'Dinner', anchor: 'dinner', at: '19:00' },
] as const satisfies readonly { name: string; anchor: AnchorId; at: ClockTime }[];

export type MealName = (typeof MEALS)[number]['name'];

/** Minutes that a meal may take. */
export const MEAL_WINS = [15, 30, 45, 60] as const;

/** A seeded meal, or a routine of a meal's name. */
export const isCore = (r: Pick<RoutineRecord, 'name' | 'core'>): boolean =>
  r.core === true || MEALS.some((meal) => meal.name === r.name);

/** A meal in the reader's word; any other routine as the person named it. */
export function routineLabel(r: Pick<RoutineRecord, 'name' | 'core'> | null | undefined): string {
  const meal = r?.core && MEALS.find(({ name }) => name === r.name);
  if (!meal) return r?.name ?? '';
  // Midday is a part of the day; what is eaten then has a name of its own.
  return meal.name === 'Lunch' ? t('v2.routine.lunch') : anchorLabel(meal.anchor);
}

/** The routine that stands for a meal: one of the person's own, or the seeded one. Without a time there is no such meal. */
export function mealFor(name: MealName): RoutineRecord | undefined {
  const link = own(wb().mealLink, name);
  const meal =
    (link ? S.routines.find((r) => String(r.id) === String(link)) : undefined) ??
    S.routines.find((r) => r.core === true && r.name === name);
  return hhmmToMin(meal?.at) === null ? undefined : meal;
}

export const mealRoutines = (): RoutineRecord[] =>
  MEALS.map(({ name }) => mealFor(name)).filter((r) => r !== undefined);

/** It stands for a meal that is looked after. */
export const wbMealRoutine = (r: RoutineRecord): boolean =>
  wbOn() && wb().meals && mealRoutines().includes(r);

/**
 * Meals are no routines to tick: wellbeing shows them as meals, and without it they are shown nowhere. A routine that
 * somebody added is one, whatever its name.
 */
export const isMealRoutine = (r: RoutineRecord): boolean => r.core === true || wbMealRoutine(r);

/** What a meal's length is kept under. */
export const mealKeyOf = (r: RoutineRecord): string => (r.core ? r.name : r.id);

export function mealWin(r: RoutineRecord): number {
  const { mealWin: set } = wb();
  const minutes = own(set, mealKeyOf(r));
  return MEAL_WINS.find((win) => win === minutes) ?? 30;
}

/** The meal's minute on a day: where it was moved to, else its own. */
export const mealAt = (r: RoutineRecord, day: Day = todayStr()): number =>
  hhmmToMin(own(own(S.wbMeals, day), String(r.id))) ?? hhmmToMin(r.at) ?? 0;

export const mealHad = (r: RoutineRecord): boolean => r.lastDone === todayStr();

export const hasMoved = (): boolean => S.moveDone?.[todayStr()] === true;

/** The time that a day keeps for moving. */
function moveSpan(day: Day): (Span & { name: string })[] {
  const { on, at, mins } = moveCfg();
  return on && !(day === todayStr() && hasMoved())
    ? [{ from: at, to: Math.min(1440, at + mins), name: t('v2.move.name') }]
    : [];
}

/** The time that a day keeps for its meals and for moving. What was had or done keeps none. */
export function mealSpans(day: Day): (Span & { name: string })[] {
  if (!wbPriority()) return [];
  const today = day === todayStr();
  const meals = wb().meals ? mealRoutines() : [];
  const spans = meals
    .filter((r) => !(today && mealHad(r)))
    .map((r) => {
      const from = mealAt(r, day);
      return { from, to: Math.min(1440, from + mealWin(r)), name: routineLabel(r) };
    });
  return [...moveSpan(day), ...spans];
}
