// Random days, lived through: whatever comes in between, the plan can be done and says what it leaves out.
import fc from 'fast-check';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { install } from '../../../server/engine/install.fixture.ts';
import { nowMin, zhm } from '../base/clock.ts';
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { hasNews, painting } from '../base/once.ts';
import { setDev } from '../core/device.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { freeDayPlan, meets, noteSitting, withWays } from '../tasks/day-plan.ts';
import { daysOf, minutesOn, takesDays } from '../tasks/days.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { dueHour, howLong, isTimed, lastDay, taskDay } from '../tasks/measures.ts';
import { backMin } from '../tasks/my-order.ts';
import { partSitting, resizeSitting } from '../tasks/resize.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { dayBusyMin } from './busy.ts';
import { dvBlocks } from './day-blocks.ts';
import { placeableOn } from './placeable.ts';
import { planFor, todayPlan } from './placed.ts';
import { replanToday, rolloverDay } from './replan.ts';

const TODAY = '2026-11-17';
/**
 * Minutes count from local midnight, so `at(500)` is 08:20. Without a day it goes back to TODAY,
 * which is a Tuesday.
 */
const at = (min: number, day = TODAY) => vi.setSystemTime(new Date(`${day}T00:00`).getTime() + min * 60_000);

// Each test gets its own clock and globals. The engine's `value` looks up the operations when it
// is called and runs them in this process, so a plan that is awaited needs no server.
beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  install(globalThis, { zone: 'UTC', uid: () => 'id' });
  const value = async (fn: string, args: unknown[]) => globalThis.TOLVEK_ENGINE_OPS?.call(fn, args).value;
  vi.stubGlobal('TOLVEK_ENGINE', { local: true, mark: () => 0, missed: () => false, forgetDays() {}, value });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Draws multiples of five: for 10 to 90 it picks 2 to 18 and multiplies. Both bounds must be
 * multiples of five themselves, as `fc.integer` takes whole numbers only.
 */
const minutes = (least: number, most: number) =>
  fc.integer({ min: least / 5, max: most / 5 }).map((n) => n * 5);

/**
 * A value listed twice is drawn twice as often: half of the tasks have one session left, and three
 * in five need no travel. `add` settles what happens when an hour and a due time are both drawn.
 */
const task = fc.record({
  name: fc.constantFrom('Essay', 'Rent', 'Buy milk', 'Gym', 'Call mum'),
  len: minutes(10, 90),
  sessionsLeft: fc.constantFrom(1, 1, 2, 4),
  due: fc.option(minutes(480, 1300), { freq: 3 }),
  at: fc.option(minutes(420, 1260), { freq: 5 }),
  kind: fc.constantFrom(undefined, 'event'),
  // By which day: long work with days before it is dealt over them.
  inDays: fc.constantFrom(null, null, 0, 1, 4),
  travelMin: fc.constantFrom(0, 0, 0, 15, 40),
  anchor: fc.constantFrom(null, null, null, 'evening' as const),
});
/**
 * Where `past` isn't 0, `addLecture` lets the lecture run to midnight and `length` has no effect.
 */
const lecture = fc.record({
  from: minutes(480, 1430),
  length: minutes(30, 180),
  past: fc.constantFrom(0, 0, 120, 420),
});
/**
 * Apart from `meals`, these keys are laid over the state as they are, so their names must match
 * the settings. The list 1, 3, 5 leaves out Tuesday, the day on which each run begins.
 */
const habits = fc.record({
  meals: fc.boolean(),
  hours: fc.constantFrom(
    { start: '08:00', end: '22:00' },
    { start: '08:00', end: '13:00' },
    { start: '14:00', end: '24:00' },
  ),
  workDays: fc.constantFrom([], [], [], [1, 3, 5]),
  window: fc.constantFrom('hours' as const, 'hours' as const, 'free' as const),
});

/**
 * `which` is any natural number, because how many tasks will be open isn't known when the steps
 * are drawn. `live` brings it into range, and also tells by this key which steps need a task.
 */
const step = fc.oneof(
  fc.record({ do: fc.constant('wait' as const), by: fc.integer({ min: 1, max: 150 }) }),
  fc.record({ do: fc.constant('add' as const), task }),
  fc.record({ do: fc.constant('lecture' as const), lecture }),
  fc.record({ do: fc.constant('cancel' as const) }),
  fc.record({ do: fc.constant('resize' as const), which: fc.nat(), to: minutes(10, 240) }),
  fc.record({ do: fc.constant('work' as const), which: fc.nat(), for: fc.integer({ min: 5, max: 80 }) }),
  fc.record({ do: fc.constant('finish' as const), which: fc.nat() }),
  fc.record({ do: fc.constant('later' as const), which: fc.nat(), by: fc.constantFrom(25, 120, 240) }),
  fc.record({ do: fc.constant('replan' as const) }),
  fc.record({ do: fc.constant('sleep' as const) }),
  fc.record({ do: fc.constant('drag' as const), which: fc.nat(), to: minutes(480, 1260) }),
);
type Step = typeof step extends fc.Arbitrary<infer T> ? T : never;

/**
 * Goes on counting from run to run, so that no two tasks or lectures share an id. It also gives
 * tasks a rising `created`.
 */
let made = 0;

type Told = typeof task extends fc.Arbitrary<infer T> ? T : never;

/**
 * An hour wins over a due time: such a task gets today as its day, one session, and neither
 * `deadline` nor `dueAt`. Without an hour, `due` 600 and `inDays` 1 on 17 November give the
 * deadline 2026-11-18 and `dueAt` 2026-11-18T10:00. With `inDays` null, the due time falls on
 * today and the deadline is null.
 */
function add({ due, at: hour, name, inDays, ...more }: Told): void {
  const today = todayStr();
  const own = hour !== null && { at: zhm(hour), day: today, sessionsLeft: 1 };
  const last = inDays === null ? null : addDayStr(today, inDays);
  const record = {
    ...more,
    ...(own || { deadline: last }),
    ...(due !== null && !own && { dueAt: `${last ?? today}T${zhm(due)}` }),
  };
  S.tasks.push({ id: `t${++made}`, name, status: 'queued', created: made, ...record } as TaskRecord);
}

/**
 * The end is held at 23:55 so that it can't wrap past midnight: from 1400 with a length of 60
 * would be 1460 and becomes 1435. Only a lecture with `past` ends at 24:00.
 */
function addLecture({ from, length, past }: typeof lecture extends fc.Arbitrary<infer T> ? T : never): void {
  const [start, end] = [zhm(from), past ? '24:00' : zhm(Math.min(1435, from + length))];
  const day = weekdayOf(todayStr());
  S.timetable.push({
    id: `c${++made}`,
    name: 'Lecture',
    day,
    start,
    end,
    kind: 'class',
    ...(past && { past }),
  });
}

async function live(x: Step): Promise<void> {
  // Waiting stops at 23:55. Only `sleep` goes on to the next day, so no day passes without its
  // rollover.
  if (x.do === 'wait') at(Math.min(1435, nowMin() + x.by), todayStr());
  if (x.do === 'add') add(x.task);
  if (x.do === 'lecture') addLecture(x.lecture);
  if (x.do === 'cancel') S.timetable.pop();
  if (x.do === 'replan') await replanToday();
  if (x.do === 'sleep') {
    // Read before the clock moves, since the rollover has to be told which day has ended.
    const before = todayStr();
    vi.setSystemTime(new Date(`${addDayStr(before, 1)}T08:20`));
    rolloverDay(before);
  }
  if (!('which' in x)) return;
  const open = S.tasks.filter((t) => t.status === 'queued');
  // With three tasks open, 7 picks the second. With none, the index is 0, nothing is found and the
  // step does nothing.
  const one = open[x.which % (open.length || 1)];
  if (!one) return;
  if (x.do === 'resize') resizeSitting(one, x.to);
  if (x.do === 'finish') Object.assign(one, { status: 'done', doneAt: Date.now() });
  // `look` then checks through `backMin` that no planned block of this task starts too early.
  if (x.do === 'later' && !isTimed(one)) {
    Object.assign(one, { deferAt: Date.now(), deferMin: x.by });
    freeDayPlan();
  }
  if (x.do === 'drag') {
    const day = todayStr();
    const sitting = howLong(one).sitting;
    // Work that is longer than one sitting is split first, and only the part goes to the new hour:
    // of 100 minutes left with a sitting of 50, the rest stays for the plan to place. A timed task
    // moves whole.
    const part = !isTimed(one) && howLong(one).left > sitting ? partSitting(one, sitting) : one;
    moveTaskTo(part, day, zhm(x.to));
    Object.assign(part, { day, dragPinned: true });
  }
  // Skipped where the sitting would reach 23:55, so that it begins and ends on the same day.
  if (x.do === 'work' && !isTimed(one) && nowMin() + x.for < 1435) {
    const began = Date.now();
    // The sitting is noted with an end 50 minutes ahead, while the step really works 5 to 80. So
    // it may stop early or run over.
    noteSitting(one, 'runs', began, began + 50 * 60_000);
    // The plan is asked for while the sitting runs, so that later checks meet a plan which was
    // made around it.
    todayPlan();
    at(nowMin() + x.for, todayStr());
    noteSitting(one, 'done', began, Date.now());
    // With two sessions left, the task stays queued with one. The next sitting finishes it.
    if ((one.sessionsLeft ?? 1) > 1) one.sessionsLeft = (one.sessionsLeft as number) - 1;
    else Object.assign(one, { status: 'done', doneAt: Date.now() });
  }
}

/**
 * Blocks become plain strings, so that two drawings compare by what they show and a failure can be
 * read.
 */
const drawn = (day = todayStr()) =>
  dvBlocks(day).map((b) => `${b.taskId ?? b.fid} ${b.kind} ${b.from}-${b.to}`);

/** As screens ask: within one painting, and the next one finds the same. */
function check(): void {
  const afresh = <T>(ask: () => T): T => {
    hasNews();
    return painting(ask);
  };
  // `look` asks for today's and tomorrow's plan before the first drawing. The second painting only
  // draws, and must find the same: asking twice may not move a block.
  const now = afresh(() => {
    look();
    return drawn();
  });
  expect(afresh(drawn)).toEqual(now);
}

/** All of a task's work is on some day, unless it is long and nobody dealt it; and what is due isn't dealt past it. */
function dealt(): void {
  // Work that takes days may have minutes which no day holds, so its shares may add up to less
  // than what is left, never to more. For the rest the sum must be exact. The name stands in the
  // comparison only so that a failure tells which task it was.
  for (const t of S.tasks.filter((x) => x.status === 'queued')) {
    const shares = [...daysOf(t)];
    const all = shares.reduce((sum, [, minutes]) => sum + minutes, 0);
    if (takesDays(t)) expect(all).toBeLessThanOrEqual(howLong(t).left);
    else expect([t.name, all]).toEqual([t.name, howLong(t).left]);
    const last = lastDay(t);
    // Days are written as year, month, day, so comparing them as text gives their order. A task
    // whose last day has gone by is let off, as no share could keep to it.
    if (last && last >= todayStr() && !isTimed(t)) for (const [day] of shares) expect(day <= last).toBe(true);
  }
}

/**
 * For today it calls itself once for tomorrow. That call ends after the checks on overlap and due
 * times, since the later ones hold for today only.
 */
function look(day = todayStr()): void {
  const { blocks, unplaced } = planFor(day);
  const planned = blocks.filter((b) => !b.is && S.tasks.some((t) => t.id === b.id && t.status === 'queued'));
  const facts = blocks.filter((b) => b.is);
  // What is over already makes nobody move.
  const fixed = commitmentsOn(day).filter((c) => !c.over && (day > todayStr() || c.to > nowMin()));
  for (const [i, b] of planned.entries()) {
    // Each planned block is held against those after it, so a pair is tried once and no block
    // meets itself. Facts and commitments are only obstacles here: two of them may overlap. The
    // way there and back counts for blocks of the plan.
    const others = [...planned.slice(i + 1).map(withWays), ...facts.map(withWays), ...fixed];
    expect(others.filter((other) => meets(withWays(b), other))).toEqual([]);
    const due = dueHour(S.tasks.find((t) => t.id === b.id));
    // A due time that has passed, or lies on another day, sets no limit. The block then only has
    // to end by midnight.
    const ahead = due?.day === day && (day > todayStr() || due.min > nowMin());
    expect(b.to).toBeLessThanOrEqual(ahead ? due.min : 1440);
  }
  if (day !== todayStr()) return;
  dealt();
  look(addDayStr(day, 1));
  for (const b of planned) {
    const away = S.tasks.find((t) => t.id === b.id);
    expect(b.from).toBeGreaterThanOrEqual((away && backMin(away)) ?? 0);
  }
  // What is placed and what is named as left over must together make up the day's share. With 100
  // minutes due today, 60 placed and 30 left over differ by 10 and pass; 15 would fail. Pieces
  // that are done stay out of the sum.
  for (const t of placeableOn(day)) {
    const placed = blocks
      .filter((b) => b.id === t.id && b.is !== 'done')
      .reduce((sum, b) => sum + b.to - b.from, 0);
    const over = unplaced.find((x) => x.id === t.id)?.minutes ?? 0;
    // A few minutes more or less are no piece of their own.
    expect(Math.abs(placed + over - minutesOn(t))).toBeLessThan(15);
  }
  // What was put at an hour stands there.
  for (const t of S.tasks.filter((x) => x.status === 'queued' && isTimed(x) && taskDay(x) === day))
    expect(drawn().join()).toContain(
      `${t.id} commitment ${Number(String(t.at).slice(0, 2)) * 60 + Number(String(t.at).slice(3))}-`,
    );
}

// The fixed seed gives the same 150 cases each time, so a failure can be repeated.
test('random days: nothing overlaps, nothing is late, all is placed or named, and what was laid by hand stays', async () => {
  await fc.assert(
    fc.asyncProperty(
      fc.array(task, { maxLength: 8 }),
      fc.array(lecture, { maxLength: 3 }),
      fc.array(step, { maxLength: 12 }),
      habits,
      async (tasks, lectures, steps, { meals, ...set }) => {
        // The order matters. The state is replaced before the habits are laid over it, and the
        // clock goes back before tasks are added, since `add` reads today and the last run may
        // have slept into later days. The plan dated January keeps the last run's plan from being
        // taken for today's.
        replaceState(clone(DEFAULTS));
        setDev({ dayPlan: { date: '2026-01-01', from: 0 } });
        at(500);
        Object.assign(S, set);
        if (meals) {
          S.wellbeing = { ...S.wellbeing, mode: 'priority', meals: true };
          S.routines = [{ id: 'l', name: 'Lunch', core: true, at: '13:00' } as never];
        }
        for (const one of tasks) add(one);
        for (const one of lectures) addLecture(one);
        // Checked before the first step as well, so that a bad first plan isn't blamed on a step.
        check();
        for (const one of steps) {
          await live(one);
          check();
        }
      },
    ),
    { numRuns: 150, seed: 1 },
  );
});

// From 20:00 to 22:00 the appointment stays within its day, so all 120 minutes belong to it.
test('an appointment takes its own minutes of its day, and none of the next', () => {
  at(480);
  replaceState(clone(DEFAULTS));
  S.tasks = [{ id: 'a', name: 'Cinema', status: 'queued', kind: 'event', at: '20:00', day: TODAY, len: 120 }];
  const busy = (day: string) => dayBusyMin(day, S.tasks);
  expect([busy(TODAY), busy(addDayStr(TODAY, 1))]).toEqual([120, 0]);
});

// Monday the 16th is seen from the 17th. The seminar stands in both the timetable and the feed,
// and must come out once, with the timetable's hours.
test('a day that has gone shows what was worked on it, once and when that was', () => {
  at(480);
  replaceState(clone(DEFAULTS));
  const moment = (text: string) => new Date(`2026-11-${text}`).getTime();
  const entry = (nm: string, start: string, end: string, mins: number, more = {}) => ({
    nm,
    mins,
    start: moment(start),
    at: moment(end),
    ...more,
  });
  S.timetable = [{ id: 's', name: 'Seminar', day: 1, start: '14:00', end: '15:00', kind: 'class' }];
  S.feed = [
    entry('Left over night', '15T17:00', '16T07:00', 20),
    entry('Essay', '16T09:00', '16T10:10', 50),
    entry('Seminar', '16T14:05', '16T15:00', 55),
    { ...entry('Told later', '16T09:00', '16T20:00', 25, { late: true }), start: 0 },
    entry('Late', '16T23:50', '17T00:20', 30),
  ];
  const on = (day: string) => dvBlocks(day).map((b) => `${b.name} ${b.from}-${b.to}`);
  expect(on('2026-11-16')).toEqual([
    'Left over night 400-420',
    'Essay 540-610',
    'Seminar 840-900',
    'Late 1430-1440',
  ]);
  // The sitting that began on the 15th shows only on the day it ended.
  expect(on('2026-11-15')).toEqual([]);
});
