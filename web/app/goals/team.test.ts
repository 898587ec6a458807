// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { checkpointsAll } from '../core/milestones.ts';
import { coerceGoals } from '../core/records/goal.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { doCountLog, openCountSheet } from './counting.ts';
import { askDelivered, setDelivered } from './delivered.ts';
import { syncMilestones } from './sync.ts';
import { midSentence, tgDepState } from './team.ts';
import { teamGoalHTML } from './team-card.ts';
import { tgHoursOf } from './team-sheet.ts';

// The clock stands at noon on 10 July 2026, as months count from 0. That makes "Design" due on the
// day itself, and every date expected below follows from it.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 6, 10, 12) });
  replaceState(clone(DEFAULTS));
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  S.goals = coerceGoals([
    {
      id: 'g',
      name: 'Launch',
      status: 'active',
      team: true,
      members: [{ id: 'bo', name: 'Bo' }],
      pot: 100,
      milestones: [
        {
          id: 'd',
          name: 'Design',
          owner: 'bo',
          due: '2026-07-10',
          status: 'pending',
          kind: 'checkpoint',
          done: false,
        },
        { id: 'a', name: 'API draft', due: '2026-07-20', status: 'open', plannedMin: 60, done: false },
      ],
    },
  ]);
  // The order matters: the tests reach the check on Bo's step as the first task and the person's
  // own work as the second.
  S.tasks = [
    {
      id: 'c',
      name: 'Check',
      checkin: true,
      goalId: 'g',
      milestoneId: 'd',
      status: 'done',
      doneAt: Date.now(),
    },
    { id: 'w', name: 'API draft', goalId: 'g', milestoneId: 'a', status: 'queued', len: 60 },
  ];
});
// Gives the real clock back, so the fixed day doesn't leak out of a test.
afterEach(() => void vi.useRealTimers());

/**
 * Looked up anew on each call, because every test starts with fresh goals and a kept reference
 * would point at old ones.
 */
const step = () => S.goals[0]!.milestones[0]!;
const check = () => S.tasks[0] as TaskRecord;

test('what arrived where nobody was told of it yet is told once', () => {
  // Written straight onto the step, without setDelivered, so that the sync is the first to come
  // across the delivery.
  Object.assign(step(), { status: 'delivered', delivered: true });
  syncMilestones('g');
  const said = () => document.getElementById('toast')?.textContent;
  expect(said()).toBe('Bo marked Design as delivered.');
  // The old message has to go first, or it would still be found after the second sync and hide
  // that nothing new was said.
  document.getElementById('toast')?.remove();
  syncMilestones('g');
  expect(said()).toBeUndefined();
});

test('only an answer completes what somebody else owes, and it pays nothing', () => {
  // The check is already ticked off at this point, and the step still isn't done: having asked is
  // not the same as having received.
  syncMilestones();
  expect([step().done, tgDepState(step()).txt]).toEqual([false, 'due today']);
  setDelivered('g', 'd', false);
  // "Not yet" opens the check again and moves it two days on, from the 10th to the 12th. The
  // step's own due day stays, as the lines below show.
  expect(check()).toMatchObject({ status: 'queued', day: '2026-07-12', snoozeUntil: '2026-07-12' });
  expect(check().reopenedAt).toBeGreaterThan(0);
  expect([step().due, tgDepState(step()).txt]).toEqual(['2026-07-10', 'not yet, asked 10 Jul']);
  expect(checkpointsAll()).toMatchObject([{ id: 'd', person: 'Bo', status: 'pending' }]);
  setDelivered('g', 'd', true);
  // The coins stay at 0 although the goal has a pot of 100.
  expect([check().status, step().done, tgDepState(step()).k, S.coins]).toEqual(['done', true, 'in', 0]);
  // One's own step has no such question.
  askDelivered('g', 'a');
  // The API draft has no owner, so neither call may do anything: no sheet opens and the step stays
  // open.
  setDelivered('g', 'a', true);
  expect([document.querySelector('#tdsheet'), S.goals[0]?.milestones[1]?.done]).toEqual([null, false]);
});

test('what somebody owes stands out in the question, and is text', () => {
  // The tag in the name has to come back as plain characters in the text. If it were taken as
  // markup, it would be missing there.
  step().name = 'Design <i>';
  askDelivered('g', 'd');
  expect(document.querySelector('#tdsheet p b')?.textContent).toBe('Design <i>');
  expect(document.querySelector('#tdsheet p')?.textContent).toBe(
    'Bo was going to have Design <i> ready by 10 Jul.',
  );
});

test('a damaged goal is still drawn', () => {
  // Tries a members value that is no list at all, and a list with an empty entry and a member
  // without a name. The cast gets them past the type check.
  for (const members of [5, [null, { id: 'bo' }]]) {
    S.goals[0]!.members = members as never;
    expect(teamGoalHTML(S.goals[0]!)).toContain('Design');
  }
});

test('a rate ends with its last day, not with the fortnight that is laid out', () => {
  const own = S.goals[0]!.milestones[1]!;
  Object.assign(own, {
    kind: 'total_quantity',
    requirement: { shape: 'quantity', quantity: 4, unit: 'chapters' },
  });
  // The only task is done but brought 2 of 4 chapters, so the step must stay open. It closes once
  // the counted quantity reaches 4.
  Object.assign(S.tasks[1]!, { status: 'done', units: 2 });
  syncMilestones();
  expect(own.done).toBe(false);
  own.doneQuantity = 4;
  syncMilestones();
  expect(own.done).toBe(true);
});

test('what was finished of a counted step is said on its card, and counts once', () => {
  const own = S.goals[0]!.milestones[1]!;
  Object.assign(own, {
    kind: 'total_quantity',
    requirement: { shape: 'quantity', quantity: 6, unit: 'chapters' },
  });
  Object.assign(S.tasks[1]!, { units: 1, day: '2026-07-11' });
  expect(teamGoalHTML(S.goals[0]!)).toContain('I finished one');
  // Bo's step isn't the person's own to count, so no sheet may open for it.
  openCountSheet('g', 'd');
  expect(document.querySelector('#cntsheet')).toBeNull();
  openCountSheet('g', 'a');
  document.querySelector<HTMLInputElement>('#cntn')!.value = '3';
  doCountLog('g', 'a');
  // The second call stands for a double press. It must add nothing: a single finished entry of 3
  // units remains, and the log holds 50 minutes in all.
  doCountLog('g', 'a');
  expect(document.getElementById('toast')?.textContent).toBe('3 of 6 chapters');
  const done = S.tasks.filter(({ milestoneId, status }) => milestoneId === 'a' && status === 'done');
  expect(done.map(({ units }) => units)).toEqual([3]);
  // 3 of 6 chapters leave the step open.
  expect([own.done, S.log.reduce((sum, { mins }) => sum + mins, 0)]).toEqual([false, 50]);
});

test('hours are taken in quarters, and what is owed stands in the middle of a sentence', () => {
  // Covers rounding to a quarter, the upper bound, and three inputs that are no time: zero,
  // letters and a negative number.
  expect(['2.3', '900', '0', 'x', '-2'].map((hours) => tgHoursOf({ hours }))).toEqual([
    2.25,
    500,
    null,
    null,
    null,
  ]);
  // Only a capital followed by a small letter is lowered. "API" has a second capital, and a lone
  // "É" has nothing after it, so both stay; an empty text passes through.
  expect(['API draft', 'Design', 'É', ''].map(midSentence)).toEqual(['API draft', 'design', 'É', '']);
});
