// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { coerce } from '../core/coerce.ts';
import { mergeState } from '../core/merge.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { openAgain } from '../session/not-done.ts';
import { removeWithUndo } from '../tasks/remove.ts';
import { runUndo } from '../tasks/undo.ts';
import { logLimitUse } from './counting.ts';
import { goalBehind } from './pace.ts';
import { dropGoal, dropMilestone, pauseGoal, resumeGoal } from './remove.ts';
import { replanGoals, spreadGoalSessions } from './spread.ts';
import { syncMilestones } from './sync.ts';
import { amountOf } from './words.ts';
import { msShare } from './worth.ts';

/**
 * One open sitting of 50 minutes for goal `g`. `more` comes last and overrides any of it.
 */
const work = (id: string, milestoneId: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  name: id,
  status: 'queued',
  created: 1,
  goalId: 'g',
  milestoneId,
  len: 50,
  sessionsLeft: 1,
  origMin: 50,
  ...more,
});
/**
 * The 100 minutes planned are the two tasks of 50 that each step gets in beforeEach.
 */
const step = (id: string, more = {}) => ({ id, name: id, plannedMin: 100, ...more });
/**
 * Its 200 minutes are the two steps of 100 together; the shares paid out below rest on these
 * numbers.
 */
const goal = (more: Partial<GoalRecord> = {}): GoalRecord => ({
  id: 'g',
  name: 'Pass',
  status: 'active',
  hoursPerWeek: 5,
  pot: 100,
  origPlanned: 200,
  milestones: [step('one'), step('two')],
  ...more,
});
/**
 * Just the day of the month, so '2026-10-20' reads '20'; undefined for a task without a day.
 */
const days = () => S.tasks.map((t) => t.day?.slice(8));

// Every test starts on Tuesday 20 October 2026 at nine. The defaults are cloned because the tests
// write straight into S, and would otherwise change them for the next one.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-10-20T09:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
  S.goals = [goal()];
  S.tasks = [work('a', 'one'), work('b', 'one'), work('c', 'two'), work('d', 'two')];
});
afterEach(() => vi.useRealTimers());

describe('steps follow their work', () => {
  // Marks the tasks done directly and then syncs, so the steps are derived from their work and not
  // set by hand.
  const finish = (...ids: string[]) => {
    for (const t of S.tasks) if (ids.includes(t.id)) t.status = 'done';
    syncMilestones('g');
  };

  test('a finished step pays once, the goal when the last is done', () => {
    finish('a', 'b');
    const once = S.earned;
    expect([S.goals[0]?.milestones[0]?.done, once > 0]).toEqual([true, true]);
    S.tasks[0]!.status = 'queued';
    syncMilestones();
    expect(S.goals[0]?.milestones[0]?.done).toBe(false);
    finish('a');
    // The step was opened and finished a second time, and what is earned hasn't moved.
    expect(S.earned).toBe(once);
    finish('c', 'd');
    expect(S.goals[0]?.status).toBe('done');
    // Both at once: a page that closes before they are shown has lost nothing.
    expect(S.pays?.map(({ id }) => id)).toEqual(['step one', 'step two', 'goal g']);
    const { earned } = S;
    // A further sync finds nothing to change, and letting the timers run pays nothing more.
    expect(syncMilestones()).toBe(false);
    vi.advanceTimersByTime(1500);
    expect(S.earned).toBe(earned);
  });

  test('a goal goes on when its last work is open again, and ends with it once more, unpaid', () => {
    finish('a', 'b', 'c', 'd');
    const { earned } = S;
    const showReward = vi.fn();
    Object.assign(board, { showReward });
    openAgain(S.tasks[3]!, 0, { ...S.tasks[3]!, status: 'queued' });
    syncMilestones();
    expect([S.goals[0]?.status, S.goals[0]?.milestones[1]?.done]).toEqual(['active', false]);
    vi.advanceTimersByTime(1500);
    // Forgets the rewards shown for the first finish, so that the empty list below speaks of the
    // second one alone.
    showReward.mockClear();
    finish('d');
    vi.advanceTimersByTime(1500);
    expect([S.goals[0]?.status, S.earned, showReward.mock.calls]).toEqual(['done', earned, []]);
    delete board.showReward;
  });

  test('work that was removed under a step pays nothing', () => {
    const share = () => msShare(S.goals[0]!, S.goals[0]!.milestones[0]!);
    expect(share()).toBe(33);
    S.tasks = S.tasks.slice(1);
    // One of the step's two tasks is gone, so 50 of its 100 planned minutes are left and the share
    // falls to about half.
    expect(share()).toBe(16);
  });

  test('a step is open again with the work that an undo brings back', () => {
    // Removing and undoing reach the sync through the board. It is hooked up here because the test
    // doesn't call it again after the first finish.
    board.syncMilestones = syncMilestones;
    finish('a');
    // With b gone, the finished a is all the work the step has, so the step counts as done until b
    // returns.
    removeWithUndo('b', (name) => name);
    const done = () => S.goals[0]?.milestones[0]?.done;
    expect(done()).toBe(true);
    runUndo();
    expect(done()).toBe(false);
    delete board.syncMilestones;
  });

  test('a goal that loses its last step rests, and an undo brings both back', () => {
    syncMilestones();
    dropMilestone('g', 'one');
    dropMilestone('g', 'two');
    expect([S.goals[0]?.status, S.tasks.length]).toEqual(['archived', 0]);
    runUndo();
    // One undo takes back the last drop alone: c and d return with step two and wake the goal,
    // while step one and its work stay away.
    expect([S.goals[0]?.status, S.tasks.map((t) => t.id)]).toEqual(['active', ['c', 'd']]);
  });
});

test('a goal goes with its open work; what was finished stays, and an undo links it again', () => {
  S.tasks[0]!.status = 'done';
  dropGoal('g');
  // The finished task stays but loses its link to the goal; the three open ones go.
  expect(S.tasks.map(({ id, goalId }) => [id, goalId])).toEqual([['a', null]]);
  expect(S.goalsGone.map((g) => g.id)).toEqual(['g']);
  runUndo();
  // Id, goal and step run together, so 'agone' is task a, goal g, step one. This shows that a has
  // its links back as well.
  expect(S.tasks.map((t) => `${t.id}${t.goalId}${t.milestoneId}`)).toEqual([
    'agone',
    'bgone',
    'cgtwo',
    'dgtwo',
  ]);
  // The marks of what was removed must be cleared too, or a later merge could take the goal away
  // again.
  expect([S.goals.length, S.goalsGone, S.milesGone]).toEqual([1, [], []]);
});

test('readings against a limit come back with it, also where its removal was heard of', () => {
  S.goals = [goal({ kind: 'limit' })];
  logLimitUse('g', 20);
  logLimitUse('g', 5);
  dropGoal('g');
  // Stands for another copy of the account that knows of the removal but not of the undo.
  const heard = clone(S);
  runUndo();
  const amounts = (state: typeof S) => state.usage.map((entry) => entry.amount);
  // The second list is the restored state merged with that copy: the readings 20 and 5 have to
  // survive there as well.
  expect([amounts(S), amounts(coerce(mergeState(S, heard)))]).toEqual([
    [20, 5],
    [20, 5],
  ]);
});

test('a paused goal leaves every list and comes back laid out from today', () => {
  pauseGoal('g');
  expect(new Set(S.tasks.map((t) => t.status))).toEqual(new Set(['paused']));
  // Five days pass during the pause, so the first sitting must land on the 25th and not on the
  // 20th.
  vi.setSystemTime(new Date('2026-10-25T09:00'));
  resumeGoal('g');
  expect(S.tasks.map((t) => t.status)).toEqual(Array(4).fill('queued'));
  expect(days()[0]).toBe('25');
});

describe('sittings over the days', () => {
  test('one a day at five hours a week, two when both fit, the rest on the last day before a step is due', () => {
    spreadGoalSessions(S.goals[0]!);
    // Five hours a week are about 43 minutes a day, so each day gets one sitting of 50. Fourteen
    // hours are 120 a day, which holds two of them but not a third.
    expect(days()).toEqual(['20', '21', '22', '23']);
    S.goals[0]!.hoursPerWeek = 14;
    spreadGoalSessions(S.goals[0]!);
    expect(days()).toEqual(['20', '20', '21', '21']);
    S.goals = [goal({ milestones: [step('one', { due: '2026-10-21' })] })];
    S.tasks = ['a', 'b', 'c', 'd'].map((id) => work(id, 'one'));
    spreadGoalSessions(S.goals[0]!);
    // The step is due on the 21st, which leaves two days for four sittings. The first takes the
    // 20th, and the rest are piled on the 21st and not laid past it.
    expect(days()).toEqual(['20', '21', '21', '21']);
  });

  test('a task of several sittings becomes one for each', () => {
    // The 150 minutes are split into three of 50, and the count in the old name gives way to the
    // place of each sitting.
    S.tasks = [work('a', 'one', { name: 'Papers (3 sessions)', sessionsLeft: 3, origMin: 150 })];
    spreadGoalSessions(S.goals[0]!);
    expect(S.tasks.map((t) => [t.name, t.origMin])).toEqual([
      ['Papers (1 of 3)', 50],
      ['Papers (2 of 3)', 50],
      ['Papers (3 of 3)', 50],
    ]);
  });

  test('and what was done of it still counts for the coins of its step', () => {
    S.tasks = [work('a', 'one', { sessionsDone: 2, sessionsLeft: 2, spentMin: 100, origMin: 200 })];
    S.goals = [goal({ milestones: [step('one', { plannedMin: 200 })] })];
    spreadGoalSessions(S.goals[0]!);
    // Two sittings are left, yet the share covers all 200 minutes: 65, about twice the 33 of a
    // step of 100. If the 100 minutes already spent were lost in the split, it would be about
    // half.
    expect([S.tasks.length, msShare(S.goals[0]!, S.goals[0]!.milestones[0]!)]).toEqual([2, 65]);
  });

  test('what was laid on several days under one name is counted as one thing', () => {
    const papers = { name: 'Papers', sessionsLeft: 2, origMin: 100 };
    // Two tasks of two sittings share a name and are numbered through to 4. Recall is a single
    // sitting and keeps its name bare.
    S.tasks = [work('a', 'one', papers), work('b', 'one', papers), work('c', 'one', { name: 'Recall' })];
    spreadGoalSessions(S.goals[0]!);
    expect(S.tasks.map((t) => t.name)).toEqual([
      'Papers (1 of 4)',
      'Papers (2 of 4)',
      'Papers (3 of 4)',
      'Papers (4 of 4)',
      'Recall',
    ]);
  });

  test('learning that is left over is shared out before the exam, around days off, and stays after it', () => {
    const prep = { kind: 'event_prep', targetDate: '2026-10-25' } as const;
    S.goals = [goal({ ...prep, milestones: [step('one', { due: '2026-10-19' }), step('two')] })];
    for (const task of S.tasks) Object.assign(task, { kind: 'event_prep', day: '2026-10-19' });
    vi.stubGlobal('TOLVEK_FLAG', () => true);
    vi.stubGlobal('TOLVEK_PLACE', {});
    // Day 3, Wednesday, is off. The 21st is one, so the sittings go from the 20th to the 22nd and
    // end on the 24th, the day before the exam.
    S.workDays = [0, 1, 2, 4, 5, 6];
    replanGoals();
    expect(days()).toEqual(['20', '22', '23', '24']);
    vi.setSystemTime(new Date('2026-10-24T18:00'));
    replanGoals();
    // On the evening before the exam one day is left, so all four lie on it, with the exam as
    // their deadline. The goal still doesn't count as behind.
    expect(S.tasks.map((t) => [t.day, t.deadline])).toEqual(Array(4).fill(['2026-10-24', '2026-10-25']));
    expect(goalBehind(S.goals[0]!)).toBeNull();
    vi.setSystemTime(new Date('2026-10-26T08:00'));
    replanGoals();
    // The exam is over, and replanning leaves the unfinished work queued.
    expect(S.tasks.map((t) => t.status)).toEqual(Array(4).fill('queued'));
    vi.unstubAllGlobals();
  });

  test('what lies on a day gone by is laid out from today', () => {
    S.tasks[0]!.day = '2026-10-18';
    // The second run gives 0 because the first left nothing on a day gone by, so replanning twice
    // moves nothing twice.
    expect([replanGoals(), replanGoals()]).toEqual([1, 0]);
    expect(days()).toEqual(['20', '21', '22', '23']);
  });
});

test.each([
  ['five hours needed, three and a half agreed', 3.5, '2026-11-03', true],
  ['a quarter over is within reach', 4, '2026-11-03', false],
  ['its day has gone', 4, '2026-10-20', true],
  ['no day, no pace', 1, null, false],
] as const)('%s', (_, hoursPerWeek, targetDate, behind) => {
  S.goals = [goal({ hoursPerWeek, targetDate })];
  // 600 minutes up to 3 November, two weeks away, need 5 hours a week. A quarter over 3.5 is
  // 4.375, so that goal is behind; a quarter over 4 is exactly 5 and still passes.
  S.tasks = [work('a', 'one', { blockMin: 600 })];
  expect(!!goalBehind(S.goals[0]!)).toBe(behind);
});

test('what is counted agrees with its number, and a rare thing stands as it was said', () => {
  // The unit follows the number where it is known, as 'pages' turns into '1 page'. Thousands get a
  // comma, and 'scones' stays as it was written.
  const said = [amountOf(1, 'pages'), amountOf(2500, 'words'), amountOf(1, 'book'), amountOf(3, 'scones')];
  expect(said).toEqual(['1 page', '2,500 words', '1 book', '3 scones']);
});
