// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { board } from '../base/board.ts';
import { setLive } from '../core/live-session.ts';
import { setPlans } from '../core/plans.ts';
import { elapsedSec, sess, snapSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { abandon, completeSession } from '../session/finish.ts';
import { togglePause } from '../session/pause.ts';
import { restoreSession } from '../session/restore.ts';
import { loadPlans } from './load.ts';
import { sailStarted, tellBuddiesFinished, tellBuddiesPaused } from './voyage.ts';

/**
 * Runs the real session and voyage code against a pretend server on a fake clock. A test changes
 * `plan` as another person would, calls `loadPlans` to let the page hear of it, then reads `sess`,
 * `S` and `told`. Module state outlives a single test, so the setup and cleanup hooks matter as
 * much as the tests do. The start is 09:00 local time, so the expected days and clock times don't
 * depend on the time zone.
 */
const NOW = new Date(2026, 6, 3, 9);
const MIN = 60_000;
const iso = (minutes: number) => new Date(NOW.getTime() + minutes * MIN).toISOString();
/**
 * Moves the clock without running timers, as if the page had slept. Where the page should be awake
 * meanwhile, tests use `vi.advanceTimersByTimeAsync` instead.
 */
const pass = (minutes: number) => vi.setSystemTime(Date.now() + minutes * MIN);
const worked = () => Math.round(elapsedSec() / 60);

/** The voyage as the server holds it, what it was told, and whether it can be reached. */
let plan: Record<string, unknown>;
let told: string[];
let online: boolean;
/**
 * Never reset: `sailStarted` remembers ids across tests, and a voyage with a used id would not
 * begin.
 */
let ids = 0;

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.setItem('tolvek.token', 'x');
  localStorage.setItem('tolvek.user', JSON.stringify({ id: 1, username: 'ana' }));
  setState({ envMode: 'off' });
  // Pauses and endings in the session code reach the outbox through these hooks; `told` would stay
  // empty without them.
  Object.assign(board, { tellBuddiesPaused, tellBuddiesFinished });
  plan = {
    id: ++ids,
    state: 'sailing',
    sailing: true,
    sailNow: true,
    title: 'Sail now',
    mins: 25,
    people: [{ name: 'bo' }],
    startedAt: iso(0),
    pausedMs: 0,
  };
  told = [];
  online = true;
  vi.stubGlobal('fetch', async (path: string, { method, body }: RequestInit) => {
    // Thrown before anything is recorded, so a failed attempt leaves no trace in `told`.
    if (!online) throw new TypeError('Failed to fetch');
    if (path.endsWith('/api/plans')) return Response.json({ plans: [plan] });
    if (path.includes('/api/plans/') && method === 'POST') {
      const { paused } = JSON.parse(String(body));
      // Keeps the last part of the path and the pause flag, if there is one: "pause true" or
      // "finish".
      told.push(path.replace(/.*\//, '') + (paused === undefined ? '' : ` ${paused}`));
      // An undefined field drops out of the JSON, so the page sees a plan without a pause.
      if (paused === false) Object.assign(plan, { pausedAt: undefined });
      if (paused === true) Object.assign(plan, { pausedAt: new Date().toISOString(), pausedBy: 'ana' });
    }
    return Response.json({ live: null });
  });
});
afterEach(async () => {
  abandon();
  // The others are told of it.
  await vi.advanceTimersByTimeAsync(500);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  localStorage.clear();
  // The list of plans is module state too, and would carry over into the next test.
  setPlans([]);
});

describe('a voyage with others', () => {
  it('begins once, at the instant at which it began for all', async () => {
    pass(1);
    await loadPlans();
    expect([sess?.startTs, worked()]).toEqual([NOW.getTime(), 1]);
    expect(S.tasks).toMatchObject([{ name: 'Unnamed Voyage', planWith: 'bo', len: 25, voyage: true }]);
    abandon();
    await loadPlans();
    expect(sess).toBeNull();
  });

  it('begins on every device that is there, and on none that comes later or is at other work', async () => {
    for (const [taskId, after, begins] of [
      ['sail-', 1, true],
      ['sail-', 10, false],
      ['essay', 1, false],
    ] as const) {
      // A fresh id each round, or `sailStarted` would hold back the later rounds whatever the live
      // session says.
      plan['id'] = ++ids;
      // Counted from `NOW`, not from the round before. One minute is within `LATE_MS`, ten are
      // beyond it.
      vi.setSystemTime(NOW.getTime() + after * MIN);
      const devices = [{ id: 'phone', label: 'phone' }];
      setLive({ taskId: taskId === 'sail-' ? `sail-${ids}` : taskId, startTs: NOW.getTime(), devices });
      await loadPlans();
      expect(!!sess, `${taskId} after ${after} minutes`).toBe(begins);
      abandon();
    }
    setLive(null);
  });

  it.each([-3, 3])('is one session on a device whose clock is %i minutes off', async (off) => {
    // Keeps the stub from `beforeEach`, so that the wrapper calls it and not itself.
    const right = fetch;
    vi.stubGlobal('fetch', async (path: string, init: RequestInit) => {
      const answer = await right(path, init);
      // The device's clock less its error is the server's time. With `off` at 3 the page reads
      // 09:03 while the header says 09:00.
      answer.headers.set('Date', new Date(Date.now() - off * MIN).toUTCString());
      return answer;
    });
    pass(off);
    await loadPlans();
    expect([sess?.startTs, worked()]).toEqual([NOW.getTime(), 0]);
    pass(10);
    Object.assign(plan, { pausedAt: iso(10), pausedBy: 'bo' });
    await loadPlans();
    pass(5);
    expect([sess?.paused, worked()]).toEqual([true, 10]);
    Object.assign(plan, { pausedAt: undefined, pausedMs: 5 * MIN });
    await loadPlans();
    pass(10);
    // 25 minutes since the start less the 5 paused.
    expect([sess?.paused, worked()]).toEqual([false, 20]);
  });

  it('credits nobody with the time before they came', async () => {
    pass(40);
    await loadPlans();
    // 40 minutes is more than `LATE_MS`, so `cameLate` books all of it as paused time.
    expect(worked()).toBe(0);
    pass(10);
    Object.assign(plan, { pausedAt: iso(50), pausedBy: 'bo' });
    await loadPlans();
    pass(5);
    Object.assign(plan, { pausedAt: undefined, pausedMs: 5 * MIN });
    await loadPlans();
    pass(10);
    // The page's own pauses are 40 + 5 minutes against the server's 5. That gap is far above
    // `NEAR_MS`, so its own sum stands: 65 - 45 = 20.
    expect([sess?.paused, worked()]).toEqual([false, 20]);
  });

  it('counts a pause that this page slept through', async () => {
    await loadPlans();
    pass(30);
    plan['pausedMs'] = 12 * MIN;
    await loadPlans();
    // Nothing turned here, yet the server's 12 minutes replace the page's 0: 30 - 12 = 18.
    expect(worked()).toBe(18);
  });

  it('holds a pause made here until the others have heard of it', async () => {
    await loadPlans();
    pass(10);
    online = false;
    togglePause();
    // Lets the attempt to tell fail while there is still no network.
    await vi.advanceTimersByTimeAsync(10);
    online = true;
    // Still the old word: it is told again instead of followed.
    await loadPlans();
    expect(sess?.paused).toBe(true);
    await vi.advanceTimersByTimeAsync(10);
    await loadPlans();
    expect([sess?.paused, told]).toEqual([true, ['pause true']]);
  });

  it('that ended while the page was closed counts up to its end', async () => {
    await loadPlans();
    const kept = snapSess();
    setState({ ...S, activeSess: kept });
    pass(300);
    restoreSession();
    Object.assign(plan, { sailing: false, endedAt: iso(25), endedBy: 'bo' });
    await loadPlans();
    // The page slept, so `stopEndedSailNow` sets the pause back to the end at 25 minutes instead
    // of counting 300. Nothing is told, as the plan already has its end.
    expect([sess, S.log.map(({ mins }) => mins)]).toEqual([null, [25]]);
    expect(told).toEqual([]);
  });

  it('that somebody finished while this page had no network counts what was worked on', async () => {
    await loadPlans();
    await vi.advanceTimersByTimeAsync(2 * MIN);
    online = false;
    Object.assign(plan, { sailing: false, endedAt: iso(2), endedBy: 'bo' });
    // Timers run here, so the page counts as awake and keeps its 2 + 15 minutes, although the
    // voyage ended after 2.
    await vi.advanceTimersByTimeAsync(15 * MIN);
    online = true;
    await loadPlans();
    expect([sess, S.log.map(({ mins }) => mins)]).toEqual([null, [17]]);
  });

  it('names nobody who was taken off it', async () => {
    await loadPlans();
    expect(S.tasks).toMatchObject([{ planWith: 'bo' }]);
    plan['people'] = [];
    await loadPlans();
    expect(S.tasks).toMatchObject([{ planWith: '' }]);
  });

  it('that was finished here without a network is ended by the next page', async () => {
    await loadPlans();
    pass(25);
    online = false;
    completeSession();
    // Another page: it knows what is in the record.
    sailStarted.clear();
    online = true;
    await vi.advanceTimersByTimeAsync(500);
    await loadPlans();
    await vi.advanceTimersByTimeAsync(500);
    // The stub still says `sailing` and `sailStarted` is empty: only the start found by `isBooked`
    // keeps it from beginning again.
    expect(sess).toBeNull();
    expect(told).toContain('finish');
  });

  it('takes the name that somebody gives it, and only a kind there is', async () => {
    await loadPlans();
    Object.assign(plan, { title: '  Tax\u202e\nreturn ', cat: 'Gambling' });
    await loadPlans();
    // A category that isn't in `CATS` leaves the task's own in place.
    expect(S.tasks).toMatchObject([{ name: 'Tax return', cat: 'Life' }]);
  });
});

describe('a plan that all agreed to', () => {
  it('is one task at its time, follows it, and goes with it', async () => {
    const dinner = { id: ++ids, state: 'agreed', title: 'Dinner', at: iso(600), mins: 5, people: null };
    // The same object, so later changes to `dinner` are what the server answers.
    plan = dinner;
    await loadPlans();
    // A second look at the same plan must not add a second task; the match below also checks the
    // number of tasks.
    await loadPlans();
    // 600 minutes after 09:00 is 19:00, and a length of 5 is raised to 15.
    expect(S.tasks).toMatchObject([{ name: 'Dinner', day: '2026-07-03', at: '19:00', len: 15, fixed: true }]);
    Object.assign(dinner, { at: iso(24 * 60 + 630), title: 'Late dinner' });
    await loadPlans();
    expect(S.tasks).toMatchObject([{ name: 'Late dinner', day: '2026-07-04', at: '19:30' }]);
    online = false;
    // A failed request says nothing about the plan, so its task has to stay.
    await loadPlans();
    expect(S.tasks).toHaveLength(1);
    online = true;
    dinner.state = 'called_off';
    await loadPlans();
    expect(S.tasks).toEqual([]);
  });

  it.each([
    ['what is no list', { plans: 'soon' }],
    ['entries that are no plans', { plans: [null, 7, {}, { id: {} }] }],
  ])('%s changes nothing', async (_, answer) => {
    setState({ tasks: [{ id: 'a', name: 'Essay', status: 'queued' }] });
    vi.stubGlobal('fetch', async () => Response.json(answer));
    await loadPlans();
    // Neither is the person's own task lost nor one made from a broken entry.
    expect(S.tasks).toHaveLength(1);
  });
});
