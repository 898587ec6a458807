// @vitest-environment happy-dom

import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { movesFreely } from '../tasks/measures.ts';
import { replanSay } from './replan-told.ts';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { install } from '../../../server/engine/install.fixture.ts';
import type { Span } from '../../../server/engine/types.ts';
import { nowMin, zhm } from '../base/clock.ts';
import { hasNews } from '../base/once.ts';
import { setDev } from '../core/device.ts';
import { setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { noteServerClock } from '../core/sync/server-clock.ts';
import type { TaskRecord } from '../core/task.ts';
import { forgetRunning, freeDayPlan, noteSitting, planOfToday } from '../tasks/day-plan.ts';
import { moveIt } from '../tasks/put-off.ts';
import { nextTask } from '../tasks/queue.ts';
import { rebalanceIfNeeded } from '../tasks/rebalance.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { liveBlock } from './busy.ts';
import { dayField, dayFieldBlocks, dayFieldSpan } from './day-field.ts';
import { lanesOf } from './lanes.ts';
import { planFor, slotOf, todayPlan, unplacedNames } from './placed.ts';
import { pullableAfter, replanToday, rolloverDay } from './replan.ts';

/** Stands in for the client: here every answer is known, unless a test says that it is only guessed. */
const engine = { local: true, guesses: false, mark: () => 0, missed: () => engine.guesses, forgetDays() {} };

/**
 * Text without a zone is read as local time. The expected hours in these tests are local clock
 * times too.
 */
const at = (text: string) => vi.setSystemTime(new Date(text));
/**
 * The creation time is the code of the id's first letter, so placingOrder puts tasks of equal
 * priority in alphabetical order: a is 97, b is 98. Tasks whose ids share a first letter would
 * tie.
 */
const task = (id: string, len: number, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  name: id,
  status: 'queued',
  created: id.charCodeAt(0),
  len,
  ...more,
});
/**
 * This is the record in the state and no copy, so writing to the result changes what the next plan
 * is laid from. The cast hides undefined for an id that isn't there.
 */
const find = (id: string) => S.tasks.find((t) => t.id === id) as TaskRecord;
/**
 * The default is evaluated at each call, so drawn() asks for today's plan at that moment. Given
 * another plan it doesn't lay today at all.
 */
const drawn = (plan = todayPlan()) =>
  plan.blocks.map((b) => `${b.name} ${zhm(b.from)}-${zhm(b.to)}`).join(', ');

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  install(globalThis, { zone: 'UTC', uid: () => 'id' });
  // The operations are read only after install has put them on globalThis.
  const ops = globalThis.TOLVEK_ENGINE_OPS;
  // The flag lives on an object shared by all tests, so a test that left it true would make the
  // next one's plans guesses.
  engine.guesses = false;
  // Only the first block of an id is answered, which is enough for slotOf with a task of one
  // piece.
  Object.assign(globalThis.TOLVEK_PLACE as object, {
    spanOf: (blocks: { id: string; from: number; to: number }[], id: string) =>
      blocks.find((b) => b.id === id) ?? null,
  });
  // The spread copies the members, but missed looks at engine.guesses when it is called, so a test
  // can turn guessing on or off midway.
  vi.stubGlobal('TOLVEK_ENGINE', {
    ...engine,
    missed: () => engine.guesses,
    value: async (fn: string, args: unknown[]) => ops?.call(fn, args).value,
  });
  // The defaults are cloned so that what a test writes into the state doesn't reach the next test.
  replaceState(clone(DEFAULTS));
  // A plan of another date doesn't count as today's, so dayAnchor takes the present minute: 09:02
  // goes up to the next five, 09:05, which is minute 545.
  setDev({ dayPlan: { date: '2026-01-01', from: 0 } });
  at('2026-11-17T09:02');
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

describe("today's plan", () => {
  beforeEach(() => {
    // The task d has an hour, so it is not placed but stands fixed from 630 to 690. The other
    // three are laid around it.
    S.tasks = [task('a', 50), task('b', 50), task('c', 25), task('d', 60, { at: '10:30' })];
  });

  // After a, 35 minutes are left until 10:30, too few for the 50 of b. So b starts five minutes
  // after d, at 695, and c ten minutes after b ends. At 12:10 the piece of a is still drawn
  // although its time has gone by.
  test('lays work around what is fixed, and stands still while nothing changes', () => {
    const laid = 'a 09:05-09:55, b 11:35-12:25, c 12:35-13:00';
    expect(drawn()).toBe(laid);
    at('2026-11-17T12:10');
    expect(drawn()).toBe(laid);
    expect(S.dayPlan).toMatchObject({ date: '2026-11-17', from: 545, fixed: [[630, 690]] });
    expect(slotOf(find('b'))).toMatchObject({ day: '2026-11-17', from: 695, to: 745 });
  });

  // The first call keeps the plan with its fixed pair 630-690. After the move the pair is 720-780,
  // and reflow cuts at the smaller start of the two, 630. What begins before that stays, so a
  // keeps 09:05, while b and c are laid again from 10:30.
  test('an appointment that moves takes only along what comes after it', () => {
    todayPlan();
    moveTaskTo(find('d'), null, '12:00');
    expect(drawn()).toBe('a 09:05-09:55, b 10:30-11:20, c 11:30-11:55');
  });

  // The new appointment at 10:00 sets the cut to 600, so both pieces are laid again. They return
  // to the same hours because reflow passes on their earliest minutes, 900 and 1200.
  test('what is meant for a part of the day comes then, also when the day is laid anew', () => {
    S.tasks = [
      task('e', 15, { anchor: 'evening' }),
      task('f', 30, { win: { from: '15:00', to: null, hard: false } }),
    ];
    expect(drawn()).toBe('f 15:00-15:30, e 20:00-20:15');
    S.tasks.push(task('x', 60, { at: '10:00' }));
    expect(drawn()).toBe('f 15:00-15:30, e 20:00-20:15');
  });

  // The window is cut at midnight: it runs from 1200 to 1440, and the hours up to 08:00 are not
  // part of it.
  test('hours that run past midnight hold the work of the evening they begin on', () => {
    S.hours = { start: '20:00', end: '08:00' };
    expect(drawn()).toBe('a 20:00-20:50, b 21:00-21:50, c 22:00-22:25');
    expect(unplacedNames(todayPlan())).toEqual([]);
    expect(planFor('2026-11-18').window).toEqual({ start: 1200, end: 1440 });
  });

  // Without a, its minutes are missing from the map, so keep drops that piece. The pieces of b and
  // c use up their minutes, and placeSpecs asks for e alone, which takes the first free room.
  test('work that leaves keeps its gap, and new work goes where there is room', () => {
    todayPlan();
    S.tasks = [...S.tasks.filter((t) => t.id !== 'a'), task('e', 25)];
    expect(drawn()).toBe('e 09:05-09:30, b 11:35-12:25, c 12:35-13:00');
  });

  // Two sittings of a are 100 minutes. While one runs, lessPlaced takes its 50 off, and the 50
  // left hold the piece at 11:35. Once done, the sitting shrinks to the 42 minutes worked and is
  // no longer subtracted, since sessionsLeft has gone down instead.
  test('a sitting stands where it happened, and the next one keeps its place', () => {
    Object.assign(find('a'), { sessionsLeft: 2 });
    expect(drawn()).toBe('a 09:05-09:55, a 11:35-12:25, b 12:35-13:25, c 13:35-14:00');
    at('2026-11-17T14:10');
    noteSitting(find('a'), 'runs', Date.now(), Date.now() + 50 * 60_000);
    expect(drawn()).toBe('a 11:35-12:25, b 12:35-13:25, c 13:35-14:00, a 14:10-15:00');
    at('2026-11-17T14:52');
    noteSitting(find('a'), 'done', new Date('2026-11-17T14:10').getTime(), Date.now());
    Object.assign(find('a'), { sessionsLeft: 1 });
    expect(drawn()).toBe('a 11:35-12:25, b 12:35-13:25, c 13:35-14:00, a 14:10-14:52');
    // Stepping out before anything was done leaves nothing behind.
    noteSitting(find('b'), 'runs', Date.now(), Date.now() + 50 * 60_000);
    // The old place of b at 12:35 is not given back. Placing starts from now5, here 14:55, and
    // with ten minutes after the sitting that ended at 14:52 the next step of the grid is 15:05.
    forgetRunning('b');
    expect(drawn()).toBe('a 11:35-12:25, c 13:35-14:00, a 14:10-14:52, b 15:05-15:55');
  });

  // From 14:52:40 to 15:15:05 are 22 minutes and 25 seconds. Rounding both ends down by themselves
  // would give 14:52 to 15:15, which is 23, so the end has to follow from the start and the
  // length.
  test('a sitting of 22 minutes is drawn as 22, whatever the seconds were', () => {
    todayPlan();
    at('2026-11-17T14:52:40');
    const began = Date.now();
    at('2026-11-17T15:15:05');
    noteSitting(find('b'), 'done', began, Date.now());
    expect(drawn()).toContain('b 14:52-15:14');
  });

  // Ten more minutes are under CRUMB, so keep lets b grow, right up to the start of c at 12:35.
  // With a length of 80, 20 minutes are left over. That is enough for a piece of its own, and it
  // goes into the room that the shorter a has freed.
  test('a new length holds at once, and moves nothing', () => {
    todayPlan();
    find('b').len = 60;
    expect(drawn()).toBe('a 09:05-09:55, b 11:35-12:35, c 12:35-13:00');
    find('a').len = 15;
    find('b').len = 80;
    expect(drawn()).toBe('a 09:05-09:20, b 09:25-09:45, b 11:35-12:35, c 12:35-13:00');
  });

  // A guessed plan is not written by keepDayPlan, so the hours drawn here have to come out the
  // same without being stored again. The spy on navigator is undone in the test because afterEach
  // restores only timers and globals.
  test('put off without a network, the day keeps its hours', () => {
    const laid = drawn();
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    engine.guesses = true;
    freeDayPlan();
    hasNews();
    expect(drawn()).toBe(laid);
    vi.restoreAllMocks();
  });

  // With a, b and c kept, only five minutes are free before 10:00, so misses is true and the day
  // is placed again with nothing kept. At 10:00 itself dueMin already gives null, because the due
  // minute must be later than now, and rent stays in the plan without a latest minute.
  test('what is due by an hour is done before it, and once that has passed is work like any other', () => {
    todayPlan();
    S.tasks.push(task('rent', 25, { dueAt: '2026-11-17T10:00' }));
    expect(drawn()).toBe('rent 09:05-09:30, a 09:35-10:25, b 11:35-12:25, c 12:35-13:00');
    at('2026-11-17T10:00');
    expect(drawn()).toContain('rent');
  });

  // Three sittings were laid. At 09:40 the first has begun and stays at its full length, while the
  // two later ones go because finished work has no minutes left to place.
  test('work done early keeps what has begun, and gives its later hours back', () => {
    S.tasks = [task('a', 50, { sessionsLeft: 3 })];
    todayPlan();
    at('2026-11-17T09:40');
    Object.assign(find('a'), { status: 'done', doneAt: Date.now() });
    expect(drawn()).toBe('a 09:05-09:55');
  });

  // While the engine guesses, only the starting minute from dayAnchor is stored, without blocks.
  // Once a real answer has named z, a later guess doesn't take the name away.
  test('a guess is neither kept nor said', () => {
    engine.guesses = true;
    S.hours = { start: '08:00', end: '13:00' };
    S.tasks.push(task('z', 50));
    expect(unplacedNames(todayPlan())).toEqual([]);
    expect(S.dayPlan?.blocks).toBeUndefined();
    engine.guesses = false;
    expect(unplacedNames(todayPlan())).toEqual(['z']);
    engine.guesses = true;
    expect(unplacedNames(todayPlan())).toEqual(['z']);
  });

  // At first three sittings and b fit before 12:35. After the long sitting only 45 minutes remain
  // from 11:50, less than one sitting of 50, so essay has to be named as unplaced.
  test('what was begun today and has no room to go on is named, and Now still offers it', () => {
    S.hours = { start: '08:00', end: '12:35' };
    S.tasks = [task('essay', 50, { sessionsLeft: 3, created: 1 }), task('b', 25)];
    todayPlan();
    expect(unplacedNames(todayPlan())).toEqual([]);
    const began = Date.now();
    at('2026-11-17T11:50');
    noteSitting(find('essay'), 'done', began, Date.now());
    Object.assign(find('essay'), { sessionsLeft: 2 });
    expect([unplacedNames(todayPlan()), nextTask()?.id]).toEqual([['essay', 'b'], 'essay']);
  });

  // The kept pieces are settled before placeNew runs, so priority only orders the tasks that still
  // lack a place. That is why top comes after c.
  test('new work and a changed priority move nothing', () => {
    todayPlan();
    S.tasks.push(task('top', 25, { priority: 3 }));
    find('c').priority = 3;
    expect(drawn()).toBe('a 09:05-09:55, b 11:35-12:25, c 12:35-13:00, top 13:05-13:30');
  });

  // Both deadlines need room that a holds, so the day is laid again without kept pieces. The
  // earlier deadline goes first: tax ends at 09:30 and rent at 10:00, within its limit of 10:20.
  // Too little is then left before 10:30 for a, which goes behind d.
  test('work due by an hour finds room before it, and what can wait makes it', () => {
    todayPlan();
    S.tasks.push(
      task('rent', 25, { dueAt: '2026-11-17T10:20' }),
      task('tax', 25, { dueAt: '2026-11-17T10:00' }),
    );
    expect(drawn()).toBe('tax 09:05-09:30, rent 09:35-10:00, a 11:35-12:25, b 12:35-13:25, c 13:35-14:00');
  });

  test('after "Not now" and an own order, what Now offers is what the day has next', () => {
    S.tasks.push(task('e', 50), task('f', 50));
    todayPlan();
    // The first block that ends after now is compared with the task on offer, so a piece already
    // under way counts as next.
    const next = () => {
      hasNews();
      return [todayPlan().blocks.find((b) => b.to > nowMin())?.id, nextTask()?.id];
    };
    expect(next()).toEqual(['a', 'a']);
    at('2026-11-17T09:20');
    moveIt();
    expect(next()).toEqual(['b', 'b']);
    expect(drawn()).toBe('b 09:20-10:10, c 11:35-12:00, e 12:05-12:55, f 13:05-13:55, a 14:05-14:55');
    moveIt();
    expect(next()).toEqual(['c', 'c']);
    Object.assign(find('f'), { myOrder: 0 });
    freeDayPlan();
    expect(next()).toEqual(['f', 'f']);
    // Back only after the day has ended, it has no hour today.
    S.hours = { start: '08:00', end: '11:00' };
    freeDayPlan();
    expect(drawn()).not.toContain('a ');
  });

  // The piece at 09:05 lies before the waking time of 10:05, so keep returns nothing and the whole
  // day is laid from now on. Only 25 minutes remain before d, and a starts at 11:35.
  test('whoever gets up later than the plan began has one from then on', () => {
    todayPlan();
    at('2026-11-17T10:05');
    S.day = { date: '2026-11-17', wokeAt: Date.now(), sleptAt: null };
    hasNews();
    expect(drawn()).toBe('a 11:35-12:25, b 12:35-13:25, c 13:35-14:00');
  });

  // The plan is there for this device through planOfToday, but S.dayPlan stays undefined while the
  // two clocks disagree. It is filled once the server gives the same date.
  test('what a clock that is wrong lays stays on its device', () => {
    const serverIs = (date: string) =>
      noteServerClock({ headers: new Headers({ Date: new Date(date).toUTCString() }) } as Response);
    at('2027-04-02T09:00');
    serverIs('2026-11-17T09:00');
    expect([todayPlan().blocks[0]?.id, planOfToday()?.date, S.dayPlan]).toEqual([
      'a',
      '2027-04-02',
      undefined,
    ]);
    serverIs('2027-04-02T09:00');
    hasNews();
    todayPlan();
    expect(S.dayPlan?.date).toBe('2027-04-02');
  });

  // Another day is asked for with from null, so it begins with the window at 08:00 and not at the
  // present minute. d is moved along and still stands at 10:30, five minutes after c ends. planFor
  // doesn't go through dayAnchor here, so no plan is stored.
  test('another day is laid whole, and nothing of it is kept', () => {
    for (const t of S.tasks) t.snoozeUntil = '2026-11-18';
    expect(drawn(planFor('2026-11-18'))).toBe('a 08:00-08:50, b 09:00-09:50, c 10:00-10:25');
    expect(S.dayPlan).toBeUndefined();
  });
});

// The session began at 09:02 and its sitting takes the place of the piece at 09:05. Only the
// second piece, at 10:05, remains as planned.
test('what runs now is not drawn beside the piece that was planned for it', () => {
  S.tasks = [task('essay', 50, { sessionsLeft: 2 })];
  todayPlan();
  const running = { taskId: 'essay', startTs: Date.now(), plannedSec: 3000, pausedMs: 0, paused: false };
  setSess({ ...running, pauseStart: null, openEnded: false, cue: null });
  noteSitting(find('essay'), 'runs', Date.now(), Date.now() + 3_000_000);
  const field = dayFieldBlocks({ from: 480, to: 1200 });
  // The session is cleared before the expectation, so that a failure doesn't leave it running for
  // the tests that follow.
  setSess(null);
  expect(field.map((b) => `${b.kind} ${zhm(b.from)}`)).toEqual(['live 09:02', 'planned 10:05']);
});

// The block of the whole day overlaps both others but takes no lane from them. Only visit and call
// share the width, since 630-640 lies within 600-660.
test('what is there on a day off has the whole width before it', () => {
  const [off, visit, call] = [
    [0, 1440],
    [600, 660],
    [630, 640],
  ].map(([from = 0, to = 0]) => ({ from, to }));
  const place = lanesOf([off, visit, call] as Span[]);
  expect([...place.values()].map(({ lane, of }) => `${lane + 1}/${of}`)).toEqual(['1/1', '1/2', '2/2']);
});

// Six hours are drawn in each case, held within the hours of the day: early they begin at 08:00,
// and late they end at 22:00.
test.each([
  ['07:10', '08:00-14:00'],
  ['12:30', '11:00-17:00'],
  ['23:30', '16:00-22:00'],
])('at %s the hours drawn of today are %s', (now, hours) => {
  S.hours = { start: '08:00', end: '22:00' };
  at(`2026-11-17T${now}:00Z`);
  const span = dayFieldSpan();
  expect(span && `${zhm(span.from)}-${zhm(span.to)}`).toBe(hours);
});

// The 17th is a Tuesday and only Monday is a work day. From 09:02 to 14:00, where the drawn hours
// end, are 4 hours and 58 minutes.
test('a day without work says what is clear, too, and one that is kept free is called by its name', () => {
  S.workDays = [1];
  expect(dayField()).toContain('4h 58m clear');
  const day = '2026-11-17';
  S.timetable = [
    { id: 'k', name: 'Holiday', date: day, day: 2, start: '00:00', end: '24:00', kind: 'protected' },
  ];
  expect(dayField()).toMatch(/Today.*Holiday/s);
  expect(dayField()).not.toContain('0m');
});

// The session began 750 minutes ago, at 20:32 the evening before. With 730 minutes of pause 20
// were worked, so the block starts 20 minutes before 09:02, at 522, and ends after the planned 50,
// at 572.
test.each<[string, object, ReturnType<typeof liveBlock>]>([
  ['left in a pause, is not in today', { paused: true, pauseStart: -720 }, null],
  ['gone on with in the morning, has what was worked', { pausedMs: 730 * 60_000 }, { from: 522, to: 572 }],
])('a session from the evening before, %s', (_, more: { pauseStart?: number }, block) => {
  const now = Date.now();
  const pauseStart = more.pauseStart ? now + more.pauseStart * 60_000 : null;
  const running = {
    taskId: 'essay',
    startTs: now - 750 * 60_000,
    plannedSec: 3000,
    pausedMs: 0,
    paused: false,
  };
  // The timestamp comes after the spread on purpose: more holds pauseStart in minutes relative to
  // now, and that number must not reach the session.
  setSess({ ...running, openEnded: false, cue: null, ...more, pauseStart });
  const found = liveBlock();
  setSess(null);
  expect(found).toEqual(block);
});

describe('the hours left', () => {
  // From 14:01 the grid gives 14:05, and 175 minutes remain until 17:00. That holds b and later,
  // but not the 600 of long in one piece. The task own was given its day explicitly and keeps it.
  test('are laid from now on, and later work comes forward into them', async () => {
    S.hours = { start: '08:00', end: '17:00' };
    S.tasks = [
      task('a', 50),
      task('b', 50),
      task('later', 30, { snoozeUntil: '2026-11-19' }),
      task('own', 30, { snoozeUntil: '2026-11-19', day: '2026-11-19' }),
      task('long', 600, { snoozeUntil: '2026-11-19', whole: true }),
    ];
    todayPlan();
    at('2026-11-17T14:01');
    Object.assign(find('a'), { status: 'done', doneAt: Date.now() });
    const { pulled, unplaced } = await replanToday();
    expect(drawn()).toMatch(/^a 09:05-09:55, b 14:05-14:55, later 15:05-15:35/);
    expect(pulled).toContain('later');
    expect(unplaced).toEqual([]);
    expect([find('later').snoozeUntil, find('own').snoozeUntil]).toEqual([null, '2026-11-19']);
  });

  test('are told of with when the work runs and what has no room', async () => {
    S.hours = { start: '08:00', end: '11:30' };
    S.tasks = [task('Essay', 50), task('Gym', 50), task('Report', 50)];
    // The reply is written into the object handed over, so its lines and the count of changes are
    // read back from there. The count is the last figure in the expected text.
    const told = async (text: string) => {
      const now = { text, lines: [], changed: 0 };
      await replanSay(now);
      return [...now.lines, now.changed].join(' ');
    };
    expect(await told('plan the hours left')).toBe(
      '2 pieces of work are planned, from 9:05 to 10:55, with 10 minutes between them. Not all of it fits today: Gym. 1',
    );
    // The sentence of the rescue sheet keeps its word.
    await told('Plan the hours I have left, with Gym first.');
    // Naming Gym puts it ahead through an own order of -1, and the other two get no order at all.
    expect(S.tasks.map((one) => one.myOrder)).toEqual([undefined, -1, undefined]);
    S.tasks = [];
    expect(await told('plan the hours left')).toBe('Nothing is left to plan today. 0');
  });

  // The morning's two sittings stay where they happened and count for nothing towards the two
  // still to do. Those start at 11:15, the first step of the grid after 11:12.
  test('hold the next sittings of what was begun this morning', async () => {
    S.tasks = [task('essay', 50, { sessionsLeft: 4 })];
    todayPlan();
    for (const hour of ['09:05', '10:05']) {
      const began = new Date(`2026-11-17T${hour}`).getTime();
      noteSitting(find('essay'), 'done', began, began + 50 * 60_000);
    }
    Object.assign(find('essay'), { sessionsLeft: 2 });
    at('2026-11-17T11:12');
    await replanToday();
    expect(drawn()).toBe('essay 09:05-09:55, essay 10:05-10:55, essay 11:15-12:05, essay 12:15-13:05');
  });

  // The ids run from a to n. Only j has a deadline, so it passes the nine created before it, and
  // the rest follow in order of creation.
  test('the soonest deadline comes forward first, twelve at most', () => {
    S.tasks = Array.from({ length: 14 }, (_, i) =>
      task(String.fromCharCode(97 + i), 25, {
        snoozeUntil: '2026-11-20',
        ...(i === 9 && { deadline: '2026-11-21' }),
      }),
    );
    const ids = pullableAfter('2026-11-17').map((t) => t.id);
    expect([ids.length, ids[0], ids[1]]).toEqual([12, 'j', 'a']);
  });
});

// The first plan holds 120 minutes, the second 200. Merely keeping the old pieces would leave the
// third at 20, since 80 more minutes are too many for keep to add to it. Four full sittings show
// that the day was laid from scratch.
test('a day that was laid before long work was dealt is laid anew for its part', () => {
  S.tasks = [task('e', 50, { estMode: 'hours', estMin: 480, deadline: '2026-11-20' })];
  const sittings = () => todayPlan().blocks.flatMap((b) => (b.id === 'e' ? [b.to - b.from] : []));
  expect(sittings()).toEqual([50, 50, 20]);
  rebalanceIfNeeded();
  hasNews();
  expect(sittings()).toEqual([50, 50, 50, 50]);
});

// Three things bring work over: a piece in the gone day's plan, a passed snooze date and a passed
// deadline. The second call finds nothing left, and today itself is not a gone day. The snooze
// date is cleared but the deadline stays, as it is still a fact.
test('what a gone day leaves behind is on today, once', () => {
  S.dayPlan = { date: '2026-11-16', from: 540, blocks: [{ id: 'planned', from: 540, to: 590, part: 0 }] };
  S.tasks = [
    task('planned', 50),
    task('stale', 50, { snoozeUntil: '2026-11-15' }),
    task('due', 50, { deadline: '2026-11-16' }),
    task('free', 50),
    task('parked', 50, { snoozeUntil: '2026-11-15', bucket: 'later' }),
    task('appointment', 50, { at: '10:00', snoozeUntil: '2026-11-15' }),
  ];
  expect([rolloverDay('2026-11-16'), rolloverDay('2026-11-16'), rolloverDay('2026-11-17')]).toEqual([
    3, 0, 0,
  ]);
  expect(S.tasks.filter((t) => t.rolledOver).map((t) => t.id)).toEqual(['planned', 'stale', 'due']);
  expect([find('stale').snoozeUntil, find('due').deadline]).toEqual([null, '2026-11-16']);
});

// Only review and dragged lose their hour. The daily task was neither pinned nor dragged to 13:00,
// so the hour is its own, and the last one was put on today, which isn't over.
test('an hour that work was put at goes with its day; what takes place, comes round or is put on a later day keeps it', () => {
  const then = { at: '13:00', day: '2026-11-16', snoozeUntil: '2026-11-16' } as const;
  S.tasks = [
    task('review', 50, { ...then, fixed: true, pinned: true }),
    task('dragged', 50, { at: '13:00', dragPinned: true }),
    task('dentist', 50, { ...then, kind: 'event' }),
    task('plants', 50, { ...then, recur: { every: 'day' } as never }),
    task('thursday', 50, { at: '13:00', dragPinned: true, snoozeUntil: '2026-11-19' }),
    task('daily', 50, { at: '13:00' }),
    task('just now', 50, { at: '13:00', dragPinned: true, day: '2026-11-17' }),
  ];
  expect(rolloverDay('2026-11-16')).toBe(2);
  expect(S.tasks.filter((t) => !t.at).map((t) => t.id)).toEqual(['review', 'dragged']);
  expect(S.tasks.filter(movesFreely).map((t) => t.id)).toEqual(['review', 'dragged']);
});

describe('days and hours without work', () => {
  const kept = {
    id: 'off',
    name: 'Day off',
    day: 4,
    start: '00:00',
    end: '24:00',
    kind: 'protected',
  } as const;

  test('a day that is kept free holds no work', () => {
    S.timetable = [{ ...kept, date: '2026-11-19' }];
    expect(planFor('2026-11-19')).toMatchObject({ window: { start: 0, end: 0 }, blocks: [], unplaced: [] });
  });

  // Once sleptAt is set, placeableOn returns an empty list. The piece already laid then has no
  // minutes behind it, so keep drops it too.
  test('who has turned in has nothing more planned that day', () => {
    at('2026-11-18T21:00');
    S.tasks = [task('a', 50)];
    expect(todayPlan().blocks).toHaveLength(1);
    S.day = { date: '2026-11-18', wokeAt: Date.now() - 14 * 3_600_000, sleptAt: Date.now() - 60_000 };
    hasNews();
    expect(todayPlan().blocks).toEqual([]);
  });
});
