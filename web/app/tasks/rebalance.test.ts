// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { rebalance, rebalanceIfNeeded } from './rebalance.ts';
import { openRisks } from './risks.ts';

/**
 * Queued and due three days after the clock these tests set. Fields left out stay absent, so code
 * that reads them falls back on its own defaults.
 */
const task = (more: Partial<TaskRecord>): TaskRecord => ({
  id: 'essay',
  name: 'Essay',
  status: 'queued',
  created: 1,
  deadline: '2026-11-20',
  ...more,
});
/**
 * An answer that changes nothing is still an answer: `rebalance` takes only a missing one, such as
 * null, as pending.
 */
const nothing = { assign: {}, minutes: {}, placed: [], moved: 0, risks: [] };
const spread = vi.fn();
/**
 * Keeps the callback it is handed without calling it, so no second try runs by itself.
 */
const again = vi.fn();

// State is a fresh clone, so no test writes into `DEFAULTS`. The faked timers also hold back the
// delayed toast.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-11-17T09:00') });
  replaceState(clone(DEFAULTS));
  spread.mockReset().mockReturnValue(nothing);
  again.mockReset();
  vi.stubGlobal('TOLVEK_FLAG', (flag: string) => flag === 'schedule');
  vi.stubGlobal('TOLVEK_PLACE', {});
  vi.stubGlobal('TOLVEK_RANK', { spread });
  vi.stubGlobal('TOLVEK_ENGINE', { mark: () => 3, again, forgetDays() {} });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('what is asked: open work with a deadline and no time of its own, and the room of each day until the last', () => {
  S.tasks = [
    task({ sessionsLeft: 2, len: 50 }),
    task({ id: 'late', deadline: '2026-11-01' }),
    task({ id: 'late, and put on a later day', deadline: '2026-11-01', snoozeUntil: '2026-11-19' }),
    task({ id: 'far', deadline: '2028-05-01' }),
    task({ id: 'timed', at: '14:00' }),
    task({ id: 'exam', fixed: true }),
    task({ id: 'daily', recur: 'daily' }),
    task({ id: 'a chapter a day', occurrence: true }),
    task({ id: 'done', status: 'done' }),
    task({ id: 'free', deadline: null }),
  ];
  rebalance();
  const [{ tasks, caps }] = spread.mock.calls[0]!;
  // Two sittings of 50 make 100. The late task is asked for as due today, while the one put on the
  // 19th waits for that day and is left out.
  expect(tasks.map((x: { id: string; dl: string; owed: number }) => [x.id, x.dl, x.owed])).toEqual([
    ['essay', '2026-11-20', 100],
    ['late', '2026-11-17', 50],
    ['far', '2028-05-01', 50],
  ]);
  // The last deadline is 531 days off, so the walk over the days stops at its cap of 400.
  expect(Object.keys(caps)).toHaveLength(400);
  vi.stubGlobal('TOLVEK_FLAG', () => false);
  rebalance();
  // Without the day's plan the late task drops out too, which leaves `essay` and `far`.
  expect(spread.mock.calls[1]![0].tasks).toHaveLength(2);
});

test('the answer puts work on its day, and names what there is no room for', () => {
  S.tasks = [task({}), task({ id: 'talk', name: 'Talk', snoozeUntil: '2026-11-18' })];
  const risk = { deadline: '2026-11-20', shortfallMin: 90, days: 3 };
  // A null day takes the old one away and counts as moved. The id `gone` has no task, so its name
  // comes back empty.
  spread.mockReturnValue({
    assign: { essay: '2026-11-19', talk: null, gone: '2026-11-18' },
    minutes: {},
    placed: ['essay', 'talk'],
    moved: 2,
    risks: [{ ...risk, ids: ['essay', 'gone'] }],
  });
  expect(rebalance().moved).toBe(2);
  expect(S.tasks.map((x) => x.snoozeUntil ?? null)).toEqual(['2026-11-19', null]);
  expect(S.risks).toEqual([{ ...risk, names: ['Essay', ''] }]);
});

test('no deadline that has gone is short of days', () => {
  S.tasks = [task({ id: 'late', name: 'Light bulbs', deadline: '2026-11-01' })];
  S.risks = [{ deadline: '2026-11-17', shortfallMin: 150, names: ['Light bulbs'] }] as typeof S.risks;
  // The task's own deadline has passed, so nothing counts as owed: the smaller of 150 and 0 is 0,
  // and the risk is dropped.
  expect(openRisks()).toEqual([]);
});

test('once a day, again when something slipped, and again when the engine has answered', () => {
  S.tasks = [task({})];
  rebalanceIfNeeded();
  rebalanceIfNeeded();
  expect(spread).toHaveBeenCalledTimes(1);
  S.tasks[0]!.snoozeUntil = '2026-11-16';
  spread.mockReturnValue(null);
  S.flags.lastRebalance = '2026-11-16';
  rebalanceIfNeeded();
  expect(again).toHaveBeenCalledWith(3, rebalanceIfNeeded);
  // An unanswered try must not mark the day as done, or the repeat could return early.
  expect(S.flags.lastRebalance).toBe('2026-11-16');
});

test('what was put off yesterday is not pushed behind all the other pieces', async () => {
  const { spread: real } = await import('../../../server/engine/rank/spread.ts');
  spread.mockImplementation((question) => real(question));
  const days = ['2026-11-16', '2026-11-17', '2026-11-18', '2026-11-19'];
  const putOff = new Date('2026-11-16T20:30').getTime();
  S.tasks = days.map((day, i) => task({ id: `p${i + 1}`, deadline: '2026-11-21', snoozeUntil: day }));
  // With `created` equal to `deferAt`, the question sends 0 in its place.
  Object.assign(S.tasks[0]!, { created: putOff, deferAt: putOff, deferMin: 120 });
  rebalance();
  // No day set counts as today here.
  expect(S.tasks[0]!.snoozeUntil ?? '2026-11-17').toBe('2026-11-17');
});
