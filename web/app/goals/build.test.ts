// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { buildGoal } from './build.ts';

beforeEach(() => {
  // Due dates and the first days of work count from this fixed morning, 20 October 2026.
  vi.useFakeTimers({ now: new Date('2026-10-20T09:00') });
  replaceState(clone(DEFAULTS));
});
afterEach(() => vi.useRealTimers());

const named = (...names: string[]) => names.map((name) => ({ name }));

test('steps are dated up to the goal, and each gets its first work', () => {
  const { goal, added } = buildGoal({
    goal: {
      name: 'Spanish',
      targetDate: '2026-11-19',
      hoursPerWeek: 14,
      milestones: named('Sounds', 'Verbs', 'Talk'),
    },
    firstTasks: [
      { name: 'Ten verbs', milestone: ' verbs ', sessions: 2, cat: 'Study' },
      { name: '' },
      { name: 'A tandem', cat: 'Nonsense', priority: 9, len: 7 },
      { name: 'Three hours with Ana', milestone: 'Talk', hours: 3, bucket: 'oneday' },
      { name: 'One too many' },
    ],
  });
  // The target lies 30 days ahead, so three steps fall after 10, 20 and 30 days, the last on the
  // target itself.
  expect(goal.milestones.map((step) => step.due)).toEqual(['2026-10-30', '2026-11-09', '2026-11-19']);
  // The nameless task goes before the list is cut to one task for each step, so "One too many" is
  // the one left out. Tasks are counted here, not the rows they are split into: three tasks make
  // four rows.
  expect(added).toBe(3);
  const steps = new Map(goal.milestones.map(({ id, name }) => [id, name]));
  // " verbs " finds its step once trimmed and in lower case. "A tandem" names none and takes the
  // step at its own place, the second, as the nameless one no longer counts.
  expect(
    S.tasks.map((task) => [task.name, steps.get(task.milestoneId ?? ''), task.cat, task.day?.slice(8)]),
  ).toEqual([
    ['Ten verbs (1 of 2)', 'Verbs', 'Study', '20'],
    ['Ten verbs (2 of 2)', 'Verbs', 'Study', '20'],
    ['A tandem', 'Verbs', 'Other', '21'],
    ['Three hours with Ana', 'Talk', 'Other', '22'],
  ]);
  // 100, 50 and 180 minutes, at 14 coins an hour.
  expect([goal.origPlanned, goal.pot]).toEqual([330, 77]);
});

test('what a model makes up is held to what a goal can be', () => {
  const nonsense = {
    goal: {
      name: 'x'.repeat(500),
      hoursPerWeek: 'lots',
      targetDate: 'soon',
      milestones: [...named('', ...'abcdefghij'), null, 7],
    },
    firstTasks: Array.from({ length: 4000 }, () => ({ name: { toString: 1 }, deadline: 'soon' })),
  };
  const { goal, added } = buildGoal(nonsense as never);
  expect([goal.name.length, goal.hoursPerWeek, goal.targetDate, added]).toEqual([90, 3, null, 0]);
  // The list is cut to eight before nameless steps go, so the empty one uses up a place and seven
  // remain, a to g. Without a target they lie three days apart.
  expect(goal.milestones.map(({ name, due }) => `${name} ${due?.slice(5)}`)).toEqual(
    '10-23 10-26 10-29 11-01 11-04 11-07 11-10'.split(' ').map((day, i) => `${'abcdefgh'[i]} ${day}`),
  );
});

test('a goal that the week has no room for is set all the same, and says so', () => {
  S.capacityMode = 'manual';
  S.manualCapacityMin = 240;
  const { goal } = buildGoal({ goal: { name: 'Thesis', hoursPerWeek: 100 } });
  // 100 hours are held to 40 first, and those 2400 minutes are what is compared with the week's
  // room.
  expect([goal.hoursPerWeek, goal.overCapacity]).toEqual([40, true]);
  expect(goal.capNote).toContain('40h a week');
});
