// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { todayStr } from '../base/days.ts';
import { markClean } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { dedupeCoreRoutines, mealsMissing, restoreMeals, routineAt, seedMeals } from './routines.ts';

beforeEach(() => {
  replaceState(clone(DEFAULTS));
  markClean();
});

// seedMeals acts only while S.mealsSeeded is unset, so the second call adds nothing. restoreMeals
// drops just the meal keys from routinesGone: 'core:lunch' goes, the entry with the removed
// lunch's own id stays. Lunch must therefore come back under a new id, or that entry would still
// name it.
test('meals come once, a removed one stays away, and asking brings it back', () => {
  seedMeals();
  expect(S.routines.map((r) => [r.name, r.anchor, r.order, r.at, r.remind])).toEqual([
    ['Breakfast', 'breakfast', 0, '08:00', false],
    ['Lunch', 'midday', 1, '13:00', false],
    ['Dinner', 'dinner', 2, '19:00', false],
  ]);
  const [lunch] = S.routines.splice(1, 1);
  S.routinesGone.push({ id: lunch!.id, at: 1 }, { id: 'core:lunch', at: 1 });
  seedMeals();
  expect([S.routines.length, mealsMissing()]).toEqual([2, true]);

  expect(restoreMeals(true)).toBe(1);
  expect(restoreMeals(true)).toBe(0);
  expect(S.routinesGone.map((gone) => gone.id)).toEqual([lunch!.id]);
  const back = S.routines.find((r) => r.name === 'Lunch');
  expect(back?.id).not.toBe(lunch!.id);
});

// The match is by name alone. The routine keeps its id and its 12:10 and only gains core: true.
test('a routine of a meal’s name is that meal', () => {
  S.routines.push({ id: 'mine', name: 'Lunch', at: '12:10' });
  restoreMeals(true);
  expect(S.routines.filter((r) => r.name === 'Lunch')).toEqual([
    { id: 'mine', name: 'Lunch', at: '12:10', core: true },
  ]);
});

// Traced: '1' has no lastDone and folds into '0', which takes the higher count, 9. Then '2', done
// on 2026-05-03, replaces '0' and inherits count 9 and the reminder. Two are dropped.
test('the breakfasts of three devices become the one that was had last', () => {
  const days = ['2026-05-01', null, '2026-05-03'];
  for (const [i, lastDone] of days.entries())
    S.routines.push({
      id: `${i}`,
      name: 'Breakfast',
      core: true,
      lastDone,
      count: [4, 9, 2][i],
      remind: i === 0,
    });
  expect(dedupeCoreRoutines()).toBe(2);
  expect(S.routines).toMatchObject([{ id: '2', count: 9, remind: true }]);
  expect(dedupeCoreRoutines()).toBe(0);
});

// stepAt counts only while stepDay is today.
test('a routine left halfway yesterday begins anew', () => {
  expect([
    routineAt({ stepDay: todayStr(), stepAt: 3 }),
    routineAt({ stepDay: '2020-01-01', stepAt: 3 }),
  ]).toEqual([3, 0]);
});
