/*
 * Runs one table of cases through `goalNews`. Each row gives a single goal, its tasks and the
 * expected answer as step or goal name, days, count and minutes, or null when there is nothing to
 * say. The three builders fill in a valid step, task and goal, so a row spells out only what
 * decides its case.
 */
import { expect, test } from 'vitest';
import { goalNews } from './goal-news.ts';

const step = (id: string, due: number | null, more = {}) => ({ id, name: id, due, ...more });
const work = (milestoneId: string, more = {}) => ({ milestoneId, status: 'queued', min: 50, ...more });
const goal = (milestones: unknown, more = {}) => ({ name: 'Thesis', status: 'active', milestones, ...more });

test.each<[string, object, object[], unknown]>([
  ['a step of today with its work', goal([step('a', 0)]), [work('a'), work('a')], ['a', 0, 2, 100]],
  ['not one whose work is done', goal([step('a', 0)]), [work('a', { status: 'done' })], null],
  ['not what somebody else owes', goal([step('a', 0, { owner: 'x' })]), [work('a', { checkin: true })], null],
  [
    'a near day that is too soon',
    goal([step('a', 2)], { targetDate: 2 }),
    [work('a', { min: 300 })],
    ['Thesis', 2, 1, 300],
  ],
  [
    'not one that is on its way',
    goal([step('a', 2)], { targetDate: 2, hoursPerWeek: 20 }),
    [work('a', { min: 300 })],
    null,
  ],
  ['nor one that is far off', goal([step('a', 9)], { targetDate: 9 }), [work('a', { min: 3000 })], null],
  ['nor one that rests', goal([step('a', 0)], { status: 'paused' }), [work('a')], null],
  ['and nothing of a damaged one', goal('no list', { targetDate: 1 }), [work('a')], null],
])('the day names %s', (_, each, tasks, said) => {
  const days = (day: unknown) => (typeof day === 'number' ? day : null);
  // With half a day left, two days round up to three: the usual two hours a week allow 51 minutes,
  // twenty allow 514. The 300 minutes of the table lie between.
  const news = goalNews([each], tasks as ReturnType<typeof work>[], (task) => task.min, days, 0.5);
  expect(news && [news.step ?? news.goal, news.days, news.count, news.minutes]).toEqual(said);
});
