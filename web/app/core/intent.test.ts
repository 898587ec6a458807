// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { attachIntent, intentOwns, isCommitment } from './intent.ts';

/**
 * The windows are split on purpose: the first has only an anchor, and the next two both have a
 * start, so the order decides which becomes `win`.
 */
const reading = {
  kind: 'event',
  at: '18:00',
  condition: { if: 'it rains' },
  endDate: '2026-12-01',
  requirement: { shape: 'time', minutesPerOccurrence: 30 },
  windows: [{ anchor: 'evening' }, { from: '17:00', hard: true }, { from: '08:00' }],
  dependsOn: [{ label: 'the form' }],
};

test('a reading fills what a task lacks and leaves what it has', () => {
  // `win` comes from the 17:00 window, the first with a start or an end; 08:00 is passed over. The
  // condition becomes `optional: true`.
  expect(attachIntent({ id: 'a', name: 'Gym' }, reading, 'task')).toEqual({
    id: 'a',
    name: 'Gym',
    intent: reading,
    kind: 'event',
    at: '18:00',
    anchor: 'evening',
    optional: true,
    win: { from: '17:00', to: null, hard: true },
    dependsOn: [{ ref: null, label: 'the form', kind: 'task' }],
  });
  // `false` and an empty list count as present, because `??=` fills only null or undefined.
  const own = {
    kind: 'task',
    at: '07:00',
    anchor: 'morning',
    optional: false,
    win: { from: '06:00', to: null, hard: false },
    dependsOn: [],
  } as const;
  expect(attachIntent({ id: 'a', name: 'Gym', ...own, dependsOn: [] }, reading, 'task')).toMatchObject(own);
});

test('a goal takes what it requires and its end', () => {
  // The same reading goes through the goal branch here, which copies no time, window or
  // dependency.
  const goal = attachIntent({ id: 'g', name: 'Read', milestones: [] }, reading, 'goal');
  expect([goal.requirement, goal.endDate]).toEqual([reading.requirement, '2026-12-01']);
  expect(goal).not.toHaveProperty('at');
});

test('a ceiling is planned for, and lays out no work', () => {
  expect([intentOwns({ kind: 'limit' }), isCommitment({ kind: 'limit' })]).toEqual([true, false]);
});
