/*
 * Checks what work leaves behind: coins, levels and streaks on one side, the learning record, the
 * planner's profile and the reported events on the other. The functions read and write the shared
 * state S, so the order of calls inside a test matters, and a result often depends on what the
 * call before it stored. Before each test the state is replaced by a fresh clone and the clock is
 * stopped at 09:30 on a local day; tests that need another day move the clock themselves.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { earn, levelFor, rollStreak } from '../rewards/earn.ts';
import {
  activeMultipliers,
  noteSessionToday,
  noteStartDay,
  startPay,
  taperRate,
  workPay,
} from '../rewards/pay.ts';
import { bookWork, todayFocusMin } from './book.ts';
import { learnEstimate, learnSession, profileCard } from './learn.ts';
import { plannedMinutes, recordTaskDone, taskTiming } from './research.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date('2026-11-17T09:30'));
  replaceState(clone(DEFAULTS));
});

/**
 * Counts back inside one month, so the numbers must stay below 17. days(2) is the 15th.
 */
const days = (...ago: number[]) => ago.map((n) => `2026-11-${String(17 - n).padStart(2, '0')}`);

// Apart from the last, the rows test one cause at a time, on both sides of its edge: 49 and 50
// minutes, 13 and 14 days back. The last row joins a gap, a long sitting, seven days and a near
// due time, and is held at 2.
test.each<[string, string[], number, Partial<TaskRecord> | null, number]>([
  ['a first session ever', [], 25, null, 1],
  ['yesterday is no gap', days(1), 25, null, 1],
  ['two days are', days(2), 25, null, 1.5],
  ['49 minutes are not long', days(0), 49, null, 1],
  ['50 are', days(0), 50, null, 1.25],
  ['seven days in the fortnight', days(0, 1, 2, 3, 4, 5, 13), 25, null, 1.25],
  ['a day further back does not count', days(0, 1, 2, 3, 4, 5, 14), 25, null, 1],
  ['all four have their limit', days(2, 3, 4, 5, 6, 7, 8), 50, { dueAt: '2026-11-17T12:00' }, 2],
])('multipliers: %s', (_, startDays, mins, task, mul) => {
  S.startDays = startDays;
  expect(activeMultipliers(mins, task).mul).toBe(mul);
});

test('the day tapers coins and never to nothing', () => {
  const paid = [];
  for (let n = 0; n < 10; n++) {
    // Paid first and counted afterwards, so the first pay of the day sees no sessions. Four are
    // paid in full, the fifth is the first to drop, and the tenth still gives 1.
    paid.push(startPay(25, null, false).coins);
    noteSessionToday();
  }
  expect(paid).toEqual([5, 5, 5, 5, 4, 3, 2, 2, 1, 1]);
  // One minute past midnight is a new day, and the full rate is back.
  vi.setSystemTime(new Date('2026-11-18T00:01'));
  expect(taperRate()).toBe(1);
});

test('work told afterwards pays by sittings', () => {
  expect(workPay(120, { len: 50 })).toEqual({ coins: 137, xp: 150 });
  expect(workPay(0)).toEqual({ coins: 26, xp: 36 });
  // Beyond 600 minutes nothing more is paid, and a length that is no number is paid as one minute.
  expect(workPay(900)).toEqual(workPay(600));
  expect(workPay(Number.NaN)).toEqual(workPay(1));
});

test('start days: each once, thirty at most', () => {
  // Thirty days with the newest first, from the 30th down to the 1st. The new day goes in front
  // once, although it is noted twice, and pushes out the oldest, so the list ends on the 2nd.
  S.startDays = Array.from({ length: 30 }, (_, i) => `2026-10-${String(30 - i).padStart(2, '0')}`);
  noteStartDay();
  noteStartDay();
  expect([S.startDays.length, S.startDays[0], S.startDays.at(-1)]).toEqual([30, '2026-11-17', '2026-10-02']);
});

test('the balance is what was earned less what is owned', () => {
  // The item is owned before anything was earned. After 100 coins the balance stands at 0 and not
  // below; after 150 it is 30, so the item accounts for 120.
  S.owned = ['th_coral'];
  earn({ coins: 100, xp: 5 });
  expect([S.coins, S.earned, S.xp]).toEqual([0, 100, 5]);
  earn({ coins: 50 });
  expect(S.coins).toBe(30);
});

test('levels begin where they are said to', () => {
  // 99 and 100 show that a level begins exactly on its threshold.
  expect([0, 99, 100, 235, 3968].map((xp) => levelFor(xp).lv)).toEqual([1, 1, 2, 3, 10]);
});

test('a streak follows the calendar on a night of 25 hours', () => {
  const zone = process.env.TZ;
  process.env.TZ = 'Europe/Berlin';
  vi.setSystemTime(new Date('2026-10-25T23:30'));
  S.streak = { count: 3, last: '2026-10-24' };
  // Rolled twice on the same day, the streak grows by one. The day before was the last one, so 3
  // becomes 4 even though the clocks went back in between.
  rollStreak();
  rollStreak();
  expect(S.streak).toEqual({ count: 4, last: '2026-10-25' });
  process.env.TZ = zone;
});

test('work is entered once, everywhere', () => {
  // The clock stands still between the two bookings, so the different moments checked at the end
  // have to come from bookWork. The later entry is first in the feed, and work without a category
  // is summed under "Other".
  bookWork({ name: 'Essay', cat: 'Study', mins: 40 });
  bookWork({ name: 'Tidy', mins: 10, late: true });
  expect([S.feed[0]?.nm, S.log.length, S.memory.focusMin, S.memory.byCat, todayFocusMin()]).toEqual([
    'Tidy',
    2,
    50,
    { Study: 40, Other: 10 },
    50,
  ]);
  // Copies of the account join entries by their moment.
  expect(new Set(S.log.map((entry) => entry.at)).size).toBe(2);
});

const task = (more: Partial<TaskRecord>): TaskRecord => ({ id: 'a', name: 'a', ...more });

test('an estimate teaches once, and only when there is something to learn', () => {
  const done = task({ estMin: 60, spentMin: 90, cat: 'Study' });
  // 90 minutes on an estimate of 60. The second call finds the mark on the same task and gives
  // null; the task estimated in sessions has no minutes to learn from.
  expect(learnEstimate(done)?.ratio).toBe(1.5);
  expect([learnEstimate(done), learnEstimate(task({ estSessions: 2, spentMin: 50 }))]).toEqual([null, null]);
  expect(S.learn.est.byCat).toEqual({ Study: { n: 1, est: 60, act: 90 } });
  // Nobody guessed fifty minutes: the plan held twenty.
  expect(learnEstimate(task({ id: 'b', name: 'Buy milk', estMin: 50, spentMin: 20 }))?.estMin).toBe(20);
});

test('the profile says only what enough sittings show', () => {
  expect(profileCard()).toBeNull();
  // Four sittings a minute apart fall in one hour of one day. That is enough for the mean and the
  // cue, but there is no second hour to compare, and the day has entered just one first hour.
  for (let n = 0; n < 4; n++)
    learnSession(25, 30, true, Date.now() + n * 60_000, { cue: 'morning', natural: true });
  expect(profileCard()).toBe(
    'A sitting of theirs actually runs about 30 minutes, over 4 of them.\nWhich cues they actually start on: morning 4 of 4. Put work on the ones they start on.',
  );
  expect(S.learn.firstHour).toEqual({ 9: 1 });
  // All of the work is meant, not the kind that is called "Other".
  S.learn.est.all = { n: 12, est: 600, act: 600 };
  S.learn.est.byCat = { Other: { n: 3, est: 60, act: 120 } };
  expect(profileCard()).not.toMatch('estimates');
});

test('a finished task is told in figures, never in words', () => {
  const sent: [string, Record<string, unknown>][] = [];
  // Both hooks write into one list, which makes the order of the two events visible.
  const told = (event: string, values: Record<string, unknown> = {}) => void sent.push([event, values]);
  Object.assign(board, { track: told, trackProduct: told });
  const secret = 'Letter to Anna';
  const done = task({
    name: secret,
    cat: 'Admin',
    deadline: '2026-11-15',
    estMin: 30,
    spentMin: 45,
    created: 1,
  });
  recordTaskDone(done, 'marked');
  expect(sent.map(([event]) => event)).toEqual(['task_completed', 'task_resolved']);
  // Due on the 15th and done on the 17th gives 2 days; 45 minutes on a plan of 30 give 150 per
  // cent.
  expect(sent[1]?.[1]).toMatchObject({ timing: 'late', lateDays: 2, ratioPct: 150, plannedMin: 30 });
  // Searches the whole of what was sent as one text, so the name would be found at any depth.
  expect(JSON.stringify(sent)).not.toContain(secret);
  // beforeEach renews the state but not `board`, so the hooks have to be taken off here or later
  // tests would keep calling them.
  delete board.track;
  delete board.trackProduct;
});

test('what a task was planned to cost, and when it was due', () => {
  // Three sittings of 25 give 75. Three of 2 minutes give 15 and not 6, so very short plans are
  // raised. A block counts as it stands, and a task that says nothing is taken as 50.
  const cost = [{ sessionsTotal: 3, len: 25 }, { sessionsTotal: 3, len: 2 }, { blockMin: 90 }, {}].map((x) =>
    plannedMinutes(task(x)),
  );
  expect(cost).toEqual([75, 15, 90, 50]);
  expect(taskTiming(task({ dueAt: '2026-11-17T17:00' }))).toEqual({ timing: 'onTime', lateDays: 0 });
  expect(taskTiming(task({}))).toEqual({ timing: 'none', lateDays: 0 });
});
