// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { sess, setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { nowEdgeHTML } from '../session/edge.ts';
import { wbDueHTML } from '../wellbeing/meals.ts';
import { medTaken } from '../wellbeing/med-cards.ts';
import { comebackDue, comebackHTML } from './comeback.ts';
import { comebackStart } from './comeback-start.ts';

// Months count from 0, so this is 16 June 2026, ten in the morning. Every date and hour in these
// tests is reckoned from it. The flag answers yes to whatever is asked.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 5, 16, 10) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => true;
});
// A test that starts a voyage leaves a session running, which would send the next comebackStart()
// down its other path.
afterEach(() => {
  setSess(null);
  vi.useRealTimers();
});

test('due after three whole days without a start, also for who looked in yesterday, and never before the first', () => {
  S.flags.lastOpenDay = '2026-06-15';
  const after = (...days: string[]) => {
    S.startDays = days;
    return comebackDue();
  };
  // From the 16th, the 14th is two days back and too recent; the 13th is three, and due. Only the
  // latest start counts, so the 12th beside it changes nothing.
  expect([after(), after('2026-06-14'), after('2026-06-13', '2026-06-12'), after('2025-01-01')]).toEqual([
    false,
    false,
    true,
    true,
  ]);
  globalThis.TOLVEK_FLAG = () => false;
  expect(comebackDue()).toBe(false);
});

test('ten easy minutes: one voyage that counts down, and this week asks the least', () => {
  S.startDays = ['2026-06-10'];
  S.weekTargets = [{ from: '2026-06-15', n: 5 }];
  const page = document.createElement('div');
  page.innerHTML = comebackHTML();
  expect(page.querySelector('h1')?.textContent).toContain('6 days');
  expect(page.querySelectorAll('.btn--primary')).toHaveLength(1);
  S.rewardsHidden = true;
  page.innerHTML = comebackHTML();
  expect([page.querySelector('.harbour'), page.querySelectorAll('button').length]).toEqual([null, 2]);
  comebackStart();
  expect(S.tasks).toMatchObject([{ voyage: true, len: 10, openEnded: false }]);
  // Ten minutes are 600 seconds, and the target of the week that began on the 15th falls from 5 to
  // 3.
  expect([sess?.taskId, sess?.plannedSec, S.weekTargets[0]?.n]).toEqual([S.tasks[0]?.id, 600, 3]);
});

test('a dose that is due stands on the welcome back', () => {
  // The board is shared by all tests here, so what is hung on it is taken off again at the end.
  Object.assign(board, { wbDueHTML });
  S.startDays = ['2026-06-10'];
  S.meds = [{ id: 'm', name: 'Iron', times: ['09:30'], freq: 'daily', from: '2026-06-01' }];
  expect(comebackHTML()).toContain('Iron is due');
  medTaken('m', '2026-06-16', '09:30');
  expect(comebackHTML()).not.toContain('Iron');
  delete board.wbDueHTML;
});

// At ten o'clock the first is still ahead. The second began half an hour ago and, at 120 minutes,
// runs until 11:30.
test.each(['11:30', '09:30'])('what has its hour at %s stands on the welcome back', (at) => {
  Object.assign(board, { nowEdgeHTML });
  S.startDays = ['2026-06-10'];
  S.tasks = [{ id: 'f', name: 'Flight', status: 'queued', kind: 'event', day: '2026-06-16', at, len: 120 }];
  expect(comebackHTML()).toContain('Flight');
  delete board.nowEdgeHTML;
});

test('with a session running the offer only steps past, for as long as the page lasts', () => {
  S.startDays = ['2026-06-10'];
  expect(comebackDue()).toBe(true);
  // A bare object will do: comebackStart() only asks whether there is a session, and returns
  // before it would sail, so no task is made.
  setSess({ taskId: 'a' } as never);
  comebackStart();
  expect([S.tasks, comebackDue(), comebackHTML()]).toEqual([[], false, '']);
});
