/*
 * Calls the rank functions by name on one shared engine and compares the answers with values
 * worked out by hand. Helpers fill in a complete task, moment or piece of owed work, so that a
 * test names only what matters to it; the usual moment is nine o'clock on a fixed day. The tests
 * go from the order of tasks to session length, putting off, friction and learned lengths, then to
 * the spread of deadline work. Two of them draw random input from a fixed seed and check rules
 * instead of exact answers.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { createEngine } from '../index.ts';
import type { Edge, Moment, Queue, RankItem, Spread, SpreadTask } from '../types.ts';

// Tuesday 17 November 2026, 09:00 in Berlin.
const NINE = Date.parse('2026-11-17T08:00:00Z');
const MIN = 60_000;
/**
 * The zone makes NINE minute 540 of the local day; appointment and edge times below are counted
 * from that.
 */
const engine = createEngine({ zone: 'Europe/Berlin', uid: () => 'id' });

/**
 * An error answer is thrown, so that a failed call can't pass for a null result. T is only
 * asserted: nothing checks that the value has that type.
 */
function ask<T>(fn: string, ...args: unknown[]): T {
  const result = engine.call(fn, args);
  if ('error' in result) throw new Error(result.error);
  return result.value as T;
}

/**
 * A length given alone sets the size too, and the other way round; a test that needs them to
 * differ gives both. The default age is not 0, because a priority 3 task created at 0 goes to the
 * front group.
 */
const item = (id: string, more: Partial<RankItem> = {}): RankItem => ({
  id,
  name: id,
  status: 'queued',
  priority: 2,
  created: NINE - 1e9,
  deferAt: null,
  deferMin: null,
  deferrals: 0,
  deadline: null,
  dueAt: null,
  anchor: null,
  len: more.size ?? 50,
  blockMin: null,
  todayMinRaw: 0,
  size: more.len ?? 50,
  timed: false,
  timedAt: null,
  dueNow: false,
  whole: false,
  ...more,
});

/**
 * With wellbeing off, meal and bed edges are dropped on reading, so a test about them must turn it
 * on.
 */
const moment = (more: Partial<Moment> = {}): Moment => ({
  nowMs: NINE,
  today: '2026-11-17',
  prefLen: 50,
  anchorNow: 'morning',
  anchors: ['breakfast', 'morning', 'midday', 'afternoon', 'dinner', 'evening'],
  edges: [],
  energy: null,
  wbOn: false,
  others: [],
  ...more,
});

/**
 * The offset is written out because it is Berlin's in November; a summer date would need another.
 */
const at = (clock: string): number => Date.parse(`2026-11-17T${clock}:00+01:00`);
/**
 * The clock time is right only for a moment at 09:00. Without a buffer a fixed thing keeps 5
 * minutes for getting ready, so one in 40 minutes leaves room for 35.
 */
const fixed = (mins: number, name = 'Lecture', more: Partial<Edge> = {}): Edge => ({
  at: 540 + mins,
  mins,
  kind: 'fixed',
  name,
  ...more,
});

// Many rows make the expected loser older, so that age alone would give the opposite order. For
// the big work, 900 minutes at 240 a day need three days before the last one, which then takes 180
// minutes: its last start is the 18th at 19:00, about a day and a half ahead. The other task can
// wait until the 20th at 21:10, more than three days, so it comes second although its deadline is
// earlier.
test.each<[string, RankItem[], Partial<Moment>, string]>([
  [
    'priority, then age',
    [item('a', { created: 3 }), item('b', { priority: 3, created: 4 }), item('c', { created: 1 })],
    {},
    'b c a',
  ],
  ['a nearer end', [item('a', { created: 1 }), item('b', { created: 2, deadline: '2026-11-18' })], {}, 'b a'],
  [
    'a passed deadline counts as near',
    [item('a', { created: 1, deadline: '2026-11-22' }), item('b', { created: 2, deadline: '2026-11-16' })],
    {},
    'b a',
  ],
  ['last call', [item('a', { priority: 3 }), item('b', { dueAt: '2026-11-17T10:40' })], {}, 'b a'],
  [
    'big work has an early last start',
    [item('a', { deadline: '2026-11-20' }), item('b', { size: 900, len: 50, deadline: '2026-11-21' })],
    {},
    'b a',
  ],
  [
    'what was put off stands behind',
    [
      item('a', { priority: 3, deferAt: NINE - 10 * MIN, deferMin: 25, deferrals: 1 }),
      item('b', { priority: 1 }),
    ],
    {},
    'b a',
  ],
  [
    'put off longest ago first',
    [
      item('a', { deferAt: NINE - MIN, deferrals: 1, priority: 3 }),
      item('b', { deferAt: NINE - 2 * MIN, deferrals: 2, priority: 1 }),
    ],
    {},
    'b a',
  ],
  [
    'made easier since: not cooling',
    [item('a', { deferAt: NINE - MIN, created: 1 }), item('b', { created: 2 })],
    {},
    'a b',
  ],
  [
    'what fits whole',
    [item('a', { len: 90, created: 1 }), item('b', { len: 25, created: 2 })],
    { edges: [fixed(40)] },
    'b a',
  ],
  [
    'a time of day to come',
    [item('a', { anchor: 'evening', created: 1 }), item('b', { created: 2 })],
    {},
    'b a',
  ],
  [
    'the cue of this hour',
    [item('a', { created: 1 }), item('b', { anchor: 'morning', created: 2 })],
    {},
    'b a',
  ],
  [
    'low energy',
    [
      item('a', { len: 90, created: 1 }),
      item('b', { len: 50, created: 2 }),
      item('c', { len: 20, created: 3 }),
    ],
    { energy: 'low' },
    'c b a',
  ],
  [
    'an appointment now, the asked-for start, the rest, an appointment later',
    [
      item('later', { timed: true, timedAt: 900, priority: 3, deadline: '2026-11-17' }),
      item('rest', { priority: 3 }),
      item('asked', { priority: 3, created: 0, len: 15 }),
      item('now', { timed: true, timedAt: 570, dueNow: true, priority: 1 }),
    ],
    {},
    'now asked rest later',
  ],
])('order: %s', (_why, items, more, ids) => {
  expect(ask<Queue>('rank.queue', items, moment(more)).ids.join(' ')).toBe(ids);
});

test('what fits, how long it runs and why', () => {
  const long = item('long', { len: 90 });
  const short = item('short', { len: 25 });
  const errand = item('errand', { len: 20, whole: true });
  const both = [
    { id: 'long', m: 90 },
    { id: 'short', m: 25 },
  ];
  // The room of 35 lies between the two lengths: the short task is offered because the long one
  // would not fit, and the long one is cut.
  const lecture = moment({ edges: [fixed(40)], others: both });
  expect(ask('rank.reason', short, lecture)).toEqual({
    key: 'v2.wb.fitFixed',
    time: 40,
    name: 'Lecture',
  });
  expect(ask('rank.fit', long, lecture)).toBe(35);
  expect(ask('rank.reason', long, lecture)).toEqual({
    key: 'v2.wb.fitFixedShort',
    time: 40,
    mins: 35,
    name: 'Lecture',
  });
  expect(ask('rank.fit', item('a'), moment({ edges: [fixed(30)] }))).toBe(25);
  // An errand cannot be begun in part, and seven minutes are no session for anything else.
  expect(ask('rank.queue', [item('a'), errand], moment({ edges: [fixed(12)] }))).toEqual({
    ids: ['a', 'errand'],
    fits: [],
    blocking: { name: 'Lecture', mins: 12 },
  });
  // A lecture in 20 minutes leaves 15, too little for an errand of 20 that must be done whole; one
  // in 25 leaves exactly enough.
  expect(ask('rank.fits', errand, moment({ edges: [fixed(20)] }))).toBe(false);
  expect(ask('rank.fits', errand, moment({ edges: [fixed(25)] }))).toBe(true);
  // Energy and a fixed thing together: the shorter of the two speaks.
  expect(ask('rank.reason', long, moment({ energy: 'low', edges: [fixed(40)] }))).toEqual({
    key: 'v2.wb.fitEnergyShort',
    mins: 25,
  });
  // The lecture now leaves 20 minutes, less than the 25 that low energy allows, so the lecture
  // decides the length.
  expect(ask('rank.reason', long, moment({ energy: 'low', edges: [fixed(25)] }))).toMatchObject({ mins: 20 });
  // Meals count only while wellbeing is on, and never make a task unfit.
  const meal = { edges: [fixed(30, '', { kind: 'meal' })] };
  expect(ask('rank.fit', long, moment(meal))).toBe(90);
  // Unlike a fixed thing, a meal keeps no minutes for getting ready, so all 30 can be used.
  expect(ask('rank.fit', long, moment({ ...meal, wbOn: true }))).toBe(30);
  // A session cut by a meal has no reason of its own; the meal is named only when the task fits
  // before it and another would not.
  expect(ask('rank.reason', long, moment({ ...meal, wbOn: true }))).toBeNull();
  // A meal nearer than 15 minutes is dropped on reading, and fits looks at fixed things only.
  expect(ask('rank.fits', long, moment({ edges: [fixed(3, '', { kind: 'meal' })], wbOn: true }))).toBe(true);
  // An appointment is not cut by itself.
  const dentist = item('Dentist', { timed: true, timedAt: 560, dueNow: true });
  // Both the time, minute 560, and the name must match for an edge to count as the task's own; the
  // name is compared exactly.
  expect(ask('rank.fit', dentist, moment({ edges: [fixed(20, 'Dentist')] }))).toBe(50);
  expect(ask('rank.reason', item('a'), moment({ energy: 'high', others: both }))).toEqual({
    key: 'v2.wb.fitEnergyHigh',
  });
});

test('putting off never goes past the last start', () => {
  const context = (clock: string) => ({ today: '2026-11-17', nowMs: at(clock), prefLen: 50 });
  const due = item('a', { priority: 1, deadline: '2026-11-17' });
  // The day of a deadline ends at 22:00. From 20:00 that is 120 minutes, less 50 of work leaves
  // 70, below the usual 240 for priority 1.
  expect(ask('rank.defer', due, context('20:00'))).toBe(70);
  // 52 minutes are left and 50 are needed; the 2 to spare round down to 0, which means start now.
  expect(ask('rank.defer', due, context('21:08'))).toBe(0);
  // What is left of the block counts before the size: 52 less 20 is 32, rounded down to 30.
  expect(ask('rank.defer', { ...due, blockLeft: 20 }, context('21:08'))).toBe(30);
  // Its end has passed: there is nothing left to miss.
  expect(ask('rank.defer', due, context('22:30'))).toBe(240);
  // Priority 0 is not a known one and is read as 2, hence the second 120.
  expect(
    [3, 2, 1, 0].map((priority) => ask('rank.defer', item('a', { priority }), context('09:00'))),
  ).toEqual([25, 120, 240, 120]);
  const appointment = item('a', { timed: true, timedAt: 600, dueNow: true });
  // The start is 29 minutes off, which rounds down to 25. Once it has passed it sets no limit, and
  // the usual 120 returns.
  expect(ask('rank.defer', appointment, context('09:31'))).toBe(25);
  expect(ask('rank.defer', appointment, context('10:05'))).toBe(120);
});

test('friction adds up what can be seen of a task', () => {
  // Created a minute ago, since the default age of eleven full days would add 18 points to each
  // sum.
  const friction = (more: Partial<RankItem>) =>
    ask('rank.friction', item('Write the essay', { created: NINE - MIN, ...more }), { nowMs: NINE });
  expect(friction({})).toBe(0);
  // Six times 12 would be 72; this part stops at 48.
  expect(friction({ deferrals: 6 })).toBe(48);
  // The first two days are free, and each of the other three adds 2.
  expect(friction({ created: NINE - 5 * 1440 * MIN })).toBe(6);
  expect(friction({ size: 200 })).toBe(15);
  expect(friction({ name: 'Sort out papers' })).toBe(12);
  expect(friction({ name: 'Taxes' })).toBe(6);
  expect(friction({ name: 'Nothing planned' })).toBe(0);
  // Each part is at its limit: 48 + 20 + 20 + 12. The single word is also a vague one, and the 12
  // replaces the 6 instead of adding to it.
  expect(friction({ deferrals: 9, created: 1, size: 900, name: 'things' })).toBe(100);
  expect(friction({ deferrals: 6, status: 'done' })).toBe(0);
});

test('what finished work says about a length', () => {
  const learned = (n: number, est: number, act: number, typed: number) =>
    ask('rank.learned', { n, est, act }, typed, 'Study');
  expect(learned(3, 100, 150, 60)).toEqual({ minutes: 90, longer: true, pct: 50, n: 3, cat: 'Study' });
  // Ten times the estimate is held to three times, so both the minutes and the percentage stop
  // there.
  expect(learned(3, 100, 1000, 60)).toMatchObject({ minutes: 180, pct: 200 });
  // Exactly nine tenths already counts as a difference; only what lies strictly between 90 and 110
  // percent says nothing new.
  expect(learned(5, 100, 90, 100)).toMatchObject({ minutes: 90, longer: false, pct: 10 });
  expect(learned(2, 100, 150, 60)).toBeNull();
  expect(learned(3, 0, 150, 60)).toBeNull();
  expect(learned(3, 100, 109, 60)).toBeNull();
  // A fifth more than 5 is 6, which rounds back to the 5 that was typed, so there is nothing to
  // suggest.
  expect(learned(3, 100, 120, 5)).toBeNull();
});

/**
 * The planned day follows the snooze date unless a test sets it, else it is today.
 */
const owed = (id: string, dl: string, more: Partial<SpreadTask> = {}): SpreadTask => ({
  id,
  dl,
  owed: 50,
  snoozeUntil: null,
  planDay: more.snoozeUntil ?? '2026-11-17',
  created: 1,
  ...more,
});
/**
 * Dates are built and printed in UTC, so the machine's zone can't shift a key. Months count from
 * 0, so 10 is November, and days past 30 run on into December.
 */
const days = (cap: number, n = 14): Record<string, number> =>
  Object.fromEntries(
    Array.from({ length: n }, (_, i) => [
      new Date(Date.UTC(2026, 10, 17 + i)).toISOString().slice(0, 10),
      cap,
    ]),
  );
const spread = (tasks: SpreadTask[], caps: Record<string, number>): Spread =>
  ask('rank.spread', { today: '2026-11-17', tasks, caps });

test('deadline work is dealt out over the days before it', () => {
  const ids = (n: number) => Array.from({ length: n }, (_, i) => `t${i}`);
  const friday = (n: number) => ids(n).map((id, i) => owed(id, '2026-11-20', { created: i + 1 }));
  // Friday itself gets no work, which leaves three days for three tasks. The first stays today and
  // is therefore missing from assign, though it is among the placed.
  expect(spread(friday(3), days(300))).toEqual({
    assign: { t1: '2026-11-18', t2: '2026-11-19' },
    minutes: {},
    placed: ids(3),
    moved: 2,
    risks: [],
  });
  expect(spread(friday(6), days(300)).assign).toEqual({
    t2: '2026-11-18',
    t3: '2026-11-18',
    t4: '2026-11-19',
    t5: '2026-11-19',
  });
  // One that slipped comes to today; one that is planned in time stays.
  expect(spread([owed('a', '2026-11-20', { snoozeUntil: '2026-11-16' })], days(300)).assign).toEqual({
    a: null,
  });
  expect(spread([owed('a', '2026-11-27', { snoozeUntil: '2026-11-24' })], days(300)).moved).toBe(0);
  // So does one that somebody left to the day it is due.
  expect(spread([owed('a', '2026-11-19', { snoozeUntil: '2026-11-19' })], days(300)).moved).toBe(0);
  // A day off has no room.
  const off = { ...days(300), '2026-11-17': 0 };
  expect(spread([owed('a', '2026-11-20')], off).assign).toEqual({ a: '2026-11-18' });
  expect(ask('rank.spread', { today: '2026-11-17', tasks: [], caps: {} })).toBeNull();
  // What is due much later doesn't fill the first days.
  const far = ids(3).map((id, i) => owed(id, '2026-11-29', { created: i + 1 }));
  // Twelve days lie before the deadline, so three tasks stand four days apart: the 17th, 21st and
  // 25th.
  expect(spread(far, days(300)).assign).toEqual({ t1: '2026-11-21', t2: '2026-11-25' });
  // Four a day until then: today's four stay today's, whatever their ids.
  const dealt = Array.from({ length: 24 }, (_, i) => {
    const day = 17 + Math.floor(i / 4);
    // The ids count down while the days go up, so an order by id would shuffle the days and show
    // up as moves.
    return owed(`t${50 - i}`, '2026-11-23', day > 17 ? { snoozeUntil: `2026-11-${day}` } : {});
  });
  expect(spread(dealt, days(300)).moved).toBe(0);
  // Beside a job no day holds a whole sitting: each has one all the same.
  const evenings = spread(friday(3), days(30));
  expect(evenings.assign).toEqual({ t1: '2026-11-18', t2: '2026-11-19' });
  // Three days of 30 minutes hold 90 of the 150 owed, so 60 are short.
  expect(evenings.risks).toMatchObject([{ shortfallMin: 60 }]);
});

test('long work is dealt over its days in whole sittings', () => {
  const essay = owed('essay', '2026-11-20', { owed: 480 });
  // Gives rows of day of the month and minutes, then the risks. The task must have been split, as
  // minutes has no entry for it otherwise.
  const laid = (task: SpreadTask, cap: number) => {
    const { minutes, risks } = spread([task], days(cap));
    return [Object.entries(minutes[task.id]!).map(([day, min]) => `${day.slice(-2)}: ${min}`), risks];
  };
  expect(laid(essay, 300)).toEqual([['17: 200', '18: 150', '19: 130'], []]);
  // Two hours a day do while there is time.
  const far = owed('far', '2026-11-27', { owed: 480 });
  expect(laid(far, 300)[0]).toEqual(['17: 100', '18: 100', '19: 100', '20: 100', '21: 80']);
  expect(laid({ ...far, sitting: 90, snoozeUntil: '2026-11-19' }, 300)[0]?.[0]).toBe('19: 90');
  // No day gets more than it holds while others can still take it.
  const full = { ...days(300), '2026-11-18': 40 };
  // The 18th is filled with its 40 minutes, and the other two days take up the rest of the 480.
  expect(spread([essay], full).minutes['essay']).toEqual({
    '2026-11-17': 250,
    '2026-11-18': 40,
    '2026-11-19': 190,
  });
  // Without room it has its days all the same.
  expect(laid(essay, 100)).toEqual([
    ['17: 200', '18: 150', '19: 130'],
    [{ deadline: '2026-11-20', shortfallMin: 180, days: 3, ids: ['essay'] }],
  ]);
  // What is due sooner has its room first, and the rest goes beside it.
  const beside = spread([essay, owed('a', '2026-11-20', { owed: 90, created: 5 })], days(300));
  // The short task fits on the 19th beside the essay's 130 minutes, so nothing is at risk.
  expect([beside.assign, beside.risks]).toEqual([{ a: '2026-11-19' }, []]);
});

test('what has no room is said, not dropped', () => {
  const one = spread([owed('a', '2026-11-19', { owed: 300 })], days(100));
  // Only the 17th and 18th lie before the deadline: they hold 200 of the 300 minutes.
  expect(one.risks).toEqual([{ deadline: '2026-11-19', shortfallMin: 100, days: 2, ids: ['a'] }]);
  const six = spread(
    Array.from({ length: 6 }, (_, i) => owed(`t${i}`, '2026-11-19', { created: i + 1 })),
    days(100),
  );
  // Two days of 100 minutes hold four tasks of 50. The two created last are named as at risk, yet
  // all six are placed.
  expect(six.risks).toMatchObject([{ shortfallMin: 100, days: 2, ids: ['t4', 't5'] }]);
  expect(six.placed).toHaveLength(6);
});

test('a spread that was carried out is left alone', () => {
  // Deadlines run from two days ago to twenty days ahead, so work that is overdue or due today is
  // tried too.
  const tasks = fc.array(
    fc.record({ in: fc.integer({ min: -2, max: 20 }), owed: fc.integer({ min: 5, max: 120 }) }),
    { maxLength: 30 },
  );
  const roomy = days(900, 30);
  fc.assert(
    fc.property(tasks, (made) => {
      const given = made.map((t, i) =>
        owed(`t${i}`, new Date(Date.UTC(2026, 10, 17 + t.in)).toISOString().slice(0, 10), {
          owed: t.owed,
          created: i,
        }),
      );
      const first = spread(given, roomy);
      // Carries the plan out: a moved task gets its new day, the others keep null. The first
      // answer is null when the list is empty.
      const after = given.map((t) => ({ ...t, snoozeUntil: first?.assign[t.id] ?? null }));
      expect(spread(after, roomy)?.moved ?? 0).toBe(0);
    }),
    { seed: 1 },
  );
});

/**
 * Times of putting off reach back 300 minutes, past the usual wait of 120, so some tasks are still
 * held back and others are not. An appointment is due now from 45 minutes before its start until
 * just under 20 after it.
 */
const anyItem = fc
  .record({
    priority: fc.constantFrom(0, 1, 2, 3),
    created: fc.integer({ min: 0, max: NINE }),
    deferAt: fc.option(fc.integer({ min: NINE - 300 * MIN, max: NINE })),
    deferrals: fc.integer({ min: 0, max: 5 }),
    deadline: fc.constantFrom(null, '2026-11-10', '2026-11-17', '2026-11-18', '2026-11-30'),
    dueAt: fc.constantFrom(null, '2026-11-17T10:00', '2026-11-19 12:00'),
    anchor: fc.constantFrom(null, 'breakfast' as const, 'evening' as const),
    len: fc.integer({ min: 5, max: 240 }),
    timedAt: fc.option(fc.integer({ min: 0, max: 1439 })),
    whole: fc.boolean(),
  })
  .map((t) => ({
    ...t,
    timed: t.timedAt !== null,
    dueNow: t.timedAt !== null && t.timedAt - 540 <= 45 && t.timedAt - 540 > -20,
  }));
const anyMoment = fc.record({
  energy: fc.constantFrom(null, 'low' as const, 'high' as const),
  wbOn: fc.boolean(),
  edges: fc.array(
    fc.record({
      mins: fc.integer({ min: 0, max: 240 }),
      kind: fc.constantFrom('fixed' as const, 'meal' as const, 'bed' as const),
    }),
    { maxLength: 4 },
  ),
});

test('random queues: all there, what fits really fits, an appointment now comes first', () => {
  fc.assert(
    fc.property(fc.array(anyItem, { maxLength: 12 }), anyMoment, (made, when) => {
      // Size and length must agree here: fits measures whole work by its size, while fit answers
      // with its length, and the bound below compares the two.
      const items = made.map((t, i) => item(`t${i}`, { ...t, size: t.len }));
      // No task is called Edge, so no edge is passed over as the task's own.
      const now = moment({
        ...when,
        edges: when.edges.map((e) => fixed(e.mins, 'Edge', { kind: e.kind })),
      });
      const answer = ask<Queue>('rank.queue', items, now);
      expect(answer.ids.toSorted()).toEqual(items.map((t) => t.id).toSorted());
      // Without a fixed thing this is Infinity, and the bound below is skipped.
      const nearest = Math.min(...now.edges.filter((e) => e.kind === 'fixed').map((e) => e.mins));
      for (const t of items) {
        // An appointment that is due now fits whatever the room, so the bound doesn't hold for it.
        if (!answer.fits.includes(t.id) || t.dueNow) continue;
        expect(t.timedAt !== null && t.timedAt > 540).toBe(false);
        const minutes = ask<number>('rank.fit', t, now);
        // The start of a session may use the five minutes kept for getting ready, never more than there is.
        if (Number.isFinite(nearest)) expect(minutes).toBeLessThanOrEqual(nearest - 5);
      }
      const cooling = (t: RankItem) => t.deferAt !== null && t.deferrals > 0 && NINE - t.deferAt < 120 * MIN;
      const due = items.filter((t) => t.dueNow && !cooling(t)).sort((a, b) => a.timedAt! - b.timedAt!);
      // Times are compared, not ids, because two appointments may share a minute.
      if (due.length > 0) expect(due[0]!.timedAt).toBe(items.find((t) => t.id === answer.ids[0])!.timedAt);
      // "Not now" brings another task as long as one fits that wasn't put off itself a moment ago.
      const next = answer.ids.find((id) => answer.fits.includes(id));
      const others = items.filter((t) => t.id !== next && answer.fits.includes(t.id) && !cooling(t));
      if (next && others.length > 0) {
        // Put off at this very moment with a count of 1, the task is held back for two hours and
        // falls behind those that are not.
        const after = items.map((t) => (t.id === next ? { ...t, deferAt: NINE, deferrals: 1 } : t));
        const again = ask<Queue>('rank.queue', after, now);
        expect(again.ids.find((id) => again.fits.includes(id))).not.toBe(next);
      }
    }),
    { numRuns: 300, seed: 1 },
  );
});
