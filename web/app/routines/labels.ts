// The three meals and the names that routines are shown under.

import type { ClockTime } from '../core/plain.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import type { AnchorId } from '../core/task.ts';
import { anchorLabel } from '../tasks/cues.ts';

/** The stored names are English: by them the meals are found again. */
export const MEALS = [
  { name: 'Breakfast', anchor: 'breakfast', at: '08:00' },
  { name: 'Lunch', anchor: 'midday', at: '13:00' },
  { name: 'Dinner', anchor: 'dinner', at: '19:00' },
] as const satisfies readonly { name: string; anchor: AnchorId; at: ClockTime }[];

/** A seeded meal, or a routine of a meal's name. */
export const isCore = (r: Pick<RoutineRecord, 'name' | 'core'>): boolean =>
  r.core === true || MEALS.some((meal) => meal.name === r.name);

/** A meal in the reader's word; any other routine as the person named it. */
export function routineLabel(r: Pick<RoutineRecord, 'name' | 'core'> | null | undefined): string {
  const meal = r?.core && MEALS.find(({ name }) => name === r.name);
  return meal ? anchorLabel(meal.anchor) : (r?.name ?? '');
}
