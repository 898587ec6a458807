// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { challengeLoadHTML } from './on-now.ts';
import { challengesFrom, windowsFrom } from './records.ts';
import { myScoreFor } from './score.ts';
import { challenges, chSessions, startLoad, takeChallenges } from './state.ts';
import { chLen, layWindow, syncChallengeTasks } from './windows.ts';

const at = (day: number, hour = 12) => new Date(2026, 6, day, hour).getTime();
const iso = (day: number, time: string) => `2026-07-${String(day).padStart(2, '0')}T${time}:00+02:00`;

beforeEach(() => {
  vi.useFakeTimers({ now: at(8) });
  replaceState(clone(DEFAULTS));
  chSessions.clear();
});
afterEach(() => void vi.useRealTimers());

const one = { id: 7, title: 'Small things', joined: true, pace: 'daily', taskNames: ['A', 'B', 'C'] };
const windows = (...statuses: string[]) =>
  windowsFrom({
    sessions: statuses.map((status, i) => ({
      ord: i + 1,
      status,
      unlockAt: iso(i + 7, '00:00'),
      expiresAt: iso(i + 7, '23:59'),
    })),
  })!;
const shown = () => S.tasks.map(({ id, status }) => `${id} ${status}`);

test('what cannot be read leaves the last good list', () => {
  expect(takeChallenges([one, one, null])).toBe(true);
  for (const bad of [{}, 'x', null, [null, { id: {} }]]) expect(takeChallenges(bad)).toBe(false);
  expect(challenges().map(({ id }) => id)).toEqual(['7']);
  expect(takeChallenges([])).toBe(true);
  expect(challenges()).toEqual([]);
  expect(challengesFrom([{ id: '3', startsAt: 'soon', tasks: 5, quota: 'x', pace: 'hourly' }])).toMatchObject(
    [{ id: '3', startsAt: null, tasks: 0, quota: 0, pace: null }],
  );
  expect(
    windowsFrom({ sessions: [{ ord: 1, status: 'AVAILABLE', expiresAt: 'soon' }, 4] })?.sessions,
  ).toEqual([]);
  // The answer of the first load comes last.
  const [first, second] = [startLoad(), startLoad()];
  expect([second(), first()]).toEqual([true, false]);
});

test('each open day has one task, and the rest of another holds nothing up', () => {
  takeChallenges([one]);
  chSessions.set('7', windows('AVAILABLE', 'LOCKED', 'LOCKED'));
  expect([syncChallengeTasks(), syncChallengeTasks()]).toEqual([true, false]);
  expect(S.tasks[0]).toMatchObject({ name: 'A', day: '2026-07-07', deadline: '2026-07-07', pinned: true });
  (S.tasks[0] as TaskRecord).spentMin = 10;
  chSessions.set('7', windows('MISSED', 'AVAILABLE', 'LOCKED'));
  syncChallengeTasks();
  expect(shown()).toEqual(['ch-7-1 queued', 'ch-7-2 queued']);
  // Now offers today's, not what is left of yesterday.
  expect(challengeLoadHTML().match(/ch-7-\d/g)).toEqual(['ch-7-2']);
  // Nobody began the second, and the third was thrown out.
  chSessions.set('7', windows('MISSED', 'MISSED', 'AVAILABLE'));
  syncChallengeTasks();
  expect(shown()).toEqual(['ch-7-1 queued', 'ch-7-3 queued']);
  // Left after ten minutes of the third, and joined again: no second task, and the first one counts.
  delete S.tasks[1]?.chId;
  expect([layWindow(challenges()[0]!, true), S.tasks[1]?.chId]).toEqual([false, '7']);
  S.tasks.pop();
  S.tasksGone.push({ id: 'ch-7-3', at: Date.now() });
  expect(syncChallengeTasks()).toBe(false);
});

test('a day counts by its own tasks, a counter by all work within its time', () => {
  S.log = [
    { at: at(6), mins: 50 },
    { at: at(7), mins: 25 },
    { at: at(8, 9), mins: 10, unfinished: true },
  ];
  S.tasks = [{ id: 'a', name: 'A', chId: '7', spentMin: 12, sessionsDone: 1 }];
  const score = (more: object) => {
    takeChallenges([{ ...one, startsAt: iso(7, '00:00'), ...more }]);
    return myScoreFor(challenges()[0]);
  };
  expect([
    score({}),
    score({ joined: false }),
    score({ pace: 'target' }),
    score({ pace: 'pool', metric: 'sessions' }),
    score({ pace: 'pool', metric: 'days_started' }),
  ]).toEqual([12, null, 35, 2, 2]);
  expect([chLen('30'), chLen(5), chLen(300), chLen('x')]).toEqual([30, 10, 120, 25]);
});
