/*
 * Pins the planning rules to exact minutes, ids and words: how much a day holds, what a task still
 * needs, when an appointment is due, and which work is offered in which order. The tests write
 * straight into the shared state S and then call the rule, so there is no page to draw. The clock
 * is faked and starts at 09:00 on 2026-11-17, and most expected numbers are counted from there.
 * The ranking engine is a global that single tests stub with a fixed answer, which shows what the
 * page itself adds to that answer.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { hasNews } from '../base/once.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { anchorFor } from '../day/cues.ts';
import { awakeSpanMin, dailyCapacityFor, windowFor } from '../day/day-window.ts';
import { unionMinutes } from '../day/timetable.ts';
import { commitmentsOn, edgeList, nextEdge } from './edges.ts';
import { errandOf } from './errands.ts';
import { owedMinutes, placeMinutes } from './measures.ts';
import { applyMyOrder } from './my-order.ts';
import { intentCtx } from './planning.ts';
import { allOpen, nextTask, queued, rankedQueue } from './queue.ts';
import { nearestDeadline } from './readiness.ts';
import { moveTaskTo, timedState } from './timed.ts';
import { dayWord, whenWord } from './when.ts';

/**
 * The text carries no zone, so it is read as local time and the minutes since midnight come out
 * alike on any machine.
 */
const at = (text: string) => vi.setSystemTime(new Date(text));
/**
 * The id is random, so a test that compares ids has to pass its own. With the defaults alone a
 * task has no hour, no deadline and no length.
 */
const task = (more: Partial<TaskRecord> = {}): TaskRecord => ({
  id: Math.random().toString(36),
  name: 'Read',
  status: 'queued',
  created: 1,
  ...more,
});

// The timers are faked before the time is set. S gets a clone of DEFAULTS because the tests change
// it in place, and a change to DEFAULTS itself would reach the tests after it.
beforeEach(() => {
  vi.useFakeTimers();
  at('2026-11-17T09:00');
  replaceState(clone(DEFAULTS));
  const flags = new Set(['schedule', 'intentEngine']);
  vi.stubGlobal('TOLVEK_FLAG', (f: string) => flags.has(f));
  vi.stubGlobal('TOLVEK_PLACE', {});
});
// The engine, the flags and I18N are stubbed as globals. Left in place, a ranking from one test
// would order the tasks of the next.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

describe('how much a day holds', () => {
  // Day 2 is Tuesday, the weekday of 2026-11-17. An entry on another weekday would leave the
  // expected numbers untouched.
  const entry = (start: string, end: string) => ({ id: start, name: 'Lecture', day: 2, start, end });
  // Set hours from 09:00 to 17:00 are 480 minutes, and 312 is 65 percent of them. One hour of
  // lecture lowers that by 69 and two hours by 138, also when they lie after 17:00. The protected
  // night reaches only 30 minutes into a day that begins at 08:00: 546 less 34.5 is 511.5, rounded
  // to 512. Hours past midnight count up to midnight, 65 percent of 240. A fixed number stops at
  // 16 hours, and a fixed 0 gives 600 instead of an empty day.
  test.each<[string, () => void, number]>([
    ['set hours', () => Object.assign(S, { hours: { start: '09:00', end: '17:00' } }), 312],
    [
      'a lecture costs its length and the way there',
      () =>
        Object.assign(S, { hours: { start: '09:00', end: '17:00' }, timetable: [entry('10:00', '11:00')] }),
      243,
    ],
    [
      'wherever it lies',
      () =>
        Object.assign(S, { hours: { start: '09:00', end: '17:00' }, timetable: [entry('18:00', '20:00')] }),
      174,
    ],
    [
      'nights that are kept free take nothing of the day',
      () => Object.assign(S, { timetable: [{ ...entry('00:00', '08:30'), kind: 'protected' }] }),
      512,
    ],
    ['hours past midnight', () => Object.assign(S, { hours: { start: '20:00', end: '08:00' } }), 156],
    ['hours until midnight', () => Object.assign(S, { hours: { start: '20:00', end: '00:00' } }), 156],
    ['any time', () => Object.assign(S, { window: 'free' }), 936],
    ['a fixed number has its limit', () => Object.assign(S, { capMode: 'fixed', capHours: 20 }), 960],
    ['a fixed number of nothing', () => Object.assign(S, { capMode: 'fixed', capHours: 0 }), 600],
    ['a day off', () => Object.assign(S, { workDays: [1, 3] }), 0],
    [
      'a day full of lectures still holds a little',
      () => Object.assign(S, { timetable: [entry('08:00', '22:00')] }),
      30,
    ],
  ])('%s', (_, set, minutes) => {
    // Each case sets only the fields it is about. The rest are the defaults from beforeEach.
    set();
    expect(dailyCapacityFor('2026-11-17')).toBe(minutes);
  });

  // Waking at 07:00 gives 420 to 1380, a span of 960 minutes. At 15:00 there are 480 left until
  // 23:00, and 65 percent of those is 312. Tomorrow has no wake-up yet and gets the plain window,
  // 08:00 to 22:00.
  test('awake: the day runs from the wake-up, and only what lies ahead counts', () => {
    S.window = 'awake';
    S.day = { date: '2026-11-17', wokeAt: new Date('2026-11-17T07:00').getTime(), sleptAt: null };
    expect(windowFor('2026-11-17')).toEqual({ start: 420, end: 1380 });
    at('2026-11-17T15:00');
    expect(dailyCapacityFor('2026-11-17')).toBe(312);
    expect(windowFor('2026-11-18')).toEqual({ start: 480, end: 1320 });
  });

  // The start is held at midnight and the full 960 minutes run from there. Counted from 23:40 the
  // day would end at 940.
  test('a wake-up before midnight leaves a whole day', () => {
    at('2026-11-17T00:10');
    S.window = 'awake';
    S.day = { date: '2026-11-17', wokeAt: new Date('2026-11-16T23:40').getTime(), sleptAt: null };
    expect(windowFor('2026-11-17')).toEqual({ start: 0, end: 960 });
  });

  // The 18th is a Wednesday and workDays holds only Tuesday, so its said end of 12:00 gives no
  // window. An end of 01:00 lies before the start at 07:00 and is taken as past midnight, which
  // cuts the day at 1440.
  test('said starts and ends move one day and open no day off', () => {
    S.dayEnds = { '2026-11-17': '18:30', '2026-11-18': '12:00' };
    S.dayStarts = { '2026-11-17': '07:00' };
    S.workDays = [2];
    expect(windowFor('2026-11-17')).toEqual({ start: 420, end: 1110 });
    expect(windowFor('2026-11-18')).toEqual({ start: 0, end: 0 });
    S.dayEnds = { '2026-11-17': '01:00' };
    expect(windowFor('2026-11-17')).toEqual({ start: 420, end: 1440 });
  });

  // The mean of 15 and 17 hours is 16, or 960 minutes. With the 3 and the 23 counted in, it would
  // be 14.5 hours, or 870.
  test('nights of three hours and days of twenty-three teach nothing', () => {
    S.days = [3, 23, 15, 17].map((h) => ({ date: '2026-11-01', wokeAt: 1, sleptAt: 1 + h * 3_600_000 }));
    expect(awakeSpanMin()).toBe(960);
  });
});

// The cases show which field wins. A block of 240 beats nine sessions, an estimate in hours gives
// 100 - 30 = 70 whatever len says, and remainMin beats the sessions left. Otherwise it is sessions
// times length, 3 × 25 = 75, and 50 for a task that says nothing.
test('what a task still is', () => {
  const cases: [Partial<TaskRecord>, number][] = [
    [{ blockMin: 240, sessionsLeft: 9 }, 240],
    [{ estMode: 'hours', estMin: 100, spentMin: 30, len: 90 }, 70],
    [{ remainMin: 35, sessionsLeft: 4 }, 35],
    [{ sessionsLeft: 3, len: 25 }, 75],
    [{}, 50],
  ];
  for (const [more, minutes] of cases) expect(placeMinutes(task(more))).toBe(minutes);
  // 80 minutes done of a block of 60 leave 0, not -20. Minutes noted for yesterday take nothing
  // off today.
  expect(owedMinutes(task({ blockMin: 60, todayDay: '2026-11-17', todayMin: 80 }))).toBe(0);
  expect(owedMinutes(task({ blockMin: 60, todayDay: '2026-11-16', todayMin: 80 }))).toBe(60);
});

describe('appointments', () => {
  const gym = task({ at: '18:00' });
  // For 18:00 the state is due from 45 minutes before until 19 minutes after. Each border is tried
  // on both sides. A snooze until tomorrow outranks the clock at all four times.
  test.each([
    ['17:14', 'upcoming'],
    ['17:15', 'due'],
    ['18:19', 'due'],
    ['18:20', 'past'],
  ])('at %s it is %s', (time, state) => {
    at(`2026-11-17T${time}`);
    expect(timedState(gym)).toBe(state);
    expect(timedState({ ...gym, snoozeUntil: '2026-11-18' })).toBe('later');
  });

  // Once its day has gone, an event leaves queued but stays in allOpen. Moved to today it is
  // upcoming again, as 10:00 is still an hour away.
  test("yesterday's is over: it takes no time of today, is not offered, and can still be ticked off", () => {
    const dentist = task({ at: '10:00', day: '2026-11-16', kind: 'event' });
    S.tasks = [dentist, task({ id: 'read' })];
    expect([timedState(dentist), commitmentsOn()]).toEqual(['past', []]);
    expect([queued().map((x) => x.id), allOpen().length]).toEqual([['read'], 2]);
    expect(timedState(moveTaskTo(dentist, '2026-11-17'))).toBe('upcoming');
    // Work that was dragged to an hour is still to be done.
    S.tasks = [
      task({ at: '10:00', day: '2026-11-16', dragPinned: true }),
      task({ at: '10:00', day: '2026-11-16' }),
    ];
    expect(queued()).toHaveLength(2);
  });

  // 23:50 is minute 1430, and 50 minutes end at 1480. The first day keeps the run past 1440, the
  // second gets the 40 minutes over as 0 to 40. The clock moving on to the 18th must not lose that
  // remainder.
  test('a call before midnight keeps its minutes on both days, and after midnight as well', () => {
    S.tasks = [task({ at: '23:50', day: '2026-11-17', kind: 'event', len: 50 })];
    const minutes = () =>
      ['2026-11-17', '2026-11-18', '2026-11-19'].map((day) => commitmentsOn(day).map((c) => [c.from, c.to]));
    expect(minutes()).toEqual([[[1430, 1480]], [[0, 40]], []]);
    at('2026-11-18T00:10');
    expect(minutes()[1]).toEqual([[0, 40]]);
  });

  // The essay, put off to the 19th, stays due on the 20th. The exam is an event, so its deadline
  // follows it from the 18th to the 20th.
  test('moving one takes its deadline along; moving work does not', () => {
    const essay = moveTaskTo(task({ deadline: '2026-11-20' }), '2026-11-19');
    const exam = moveTaskTo(
      task({ kind: 'event', deadline: '2026-11-18', at: '10:00' }),
      '2026-11-20',
      '11:00',
    );
    expect([essay.snoozeUntil, essay.deadline]).toEqual(['2026-11-19', '2026-11-20']);
    expect([exam.snoozeUntil, exam.deadline, exam.at]).toEqual(['2026-11-20', '2026-11-20', '11:00']);
    // Work with an hour today is still due when it was, until it is put beyond that.
    const worked = task({ deadline: '2026-11-27', at: '17:00', sessionsLeft: 8 });
    const due = ['2026-11-18', '2026-11-30'].map((day) => moveTaskTo(worked, day).deadline);
    expect(due).toEqual(['2026-11-27', '2026-11-30']);
  });
});

describe('what is offered', () => {
  // Left out are the parked task, the one put off until tomorrow, the finished one, the voyage
  // without a name of its own and the one with a fixedKey. A snooze until today has run out, so
  // 'named' is offered.
  test('only open work of today that is no placeholder', () => {
    S.tasks = [
      task({ id: 'a' }),
      task({ id: 'old', bucket: 'oneday' }),
      task({ id: 'tomorrow', snoozeUntil: '2026-11-18' }),
      task({ id: 'done', status: 'done' }),
      task({ id: 'voyage', voyage: true, name: 'Unnamed Voyage' }),
      task({ id: 'lecture', voyage: true, name: 'Lecture', fixedKey: '2026-11-17|a' }),
      task({ id: 'named', voyage: true, name: 'Call mum', snoozeUntil: '2026-11-17' }),
    ];
    expect(queued().map((t) => t.id)).toEqual(['a', 'named']);
  });

  // 'x' matches no task, the second 'c' is dropped and 'b' is appended. nextTask then gives 'a'
  // although 'c' leads the queue, because only 'a' and 'b' are in fits.
  test('the engine orders; what it forgot follows, what it invented is passed over', () => {
    S.tasks = [task({ id: 'a' }), task({ id: 'b' }), task({ id: 'c' })];
    vi.stubGlobal('TOLVEK_RANK', {
      queue: () => ({ ids: ['x', 'c', 'a', 'c'], fits: ['a', 'b'], blocking: null }),
    });
    expect(rankedQueue().map((t) => t.id)).toEqual(['c', 'a', 'b']);
    expect(nextTask()?.id).toBe('a');
  });

  // The three pieces of the paper share places 0, 3 and 4 and are sorted within those. Gym and the
  // essay keep theirs.
  test('a long piece of a paper doesn’t come before the one that leads up to it', () => {
    const parts = ['Paper (2 of 3)', 'Gym', 'Essay (1 of 2)', 'Paper (3 of 3)', 'Paper (1 of 3)'];
    S.tasks = parts.map((name) => task({ id: name, name }));
    vi.stubGlobal('TOLVEK_RANK', { queue: () => ({ ids: parts, fits: parts, blocking: null }) });
    const order = () => rankedQueue().map((t) => t.name);
    expect(order()).toEqual(['Paper (1 of 3)', 'Gym', 'Essay (1 of 2)', 'Paper (2 of 3)', 'Paper (3 of 3)']);
    // Put off, it lets the next one go first.
    Object.assign(S.tasks[4]!, { deferAt: Date.now(), deferMin: 25, deferrals: 1 });
    hasNews();
    expect(order()).toEqual(['Paper (2 of 3)', 'Gym', 'Essay (1 of 2)', 'Paper (3 of 3)', 'Paper (1 of 3)']);
  });

  // The engine still names 'off' first. The page moves it behind 'b' but not behind 'gym', which
  // has its own hour.
  test('what was put off makes room before the engine has answered', () => {
    const away = { deferAt: Date.now(), deferMin: 25, deferrals: 1 };
    S.tasks = [task({ id: 'off', ...away }), task({ id: 'b' }), task({ id: 'gym', at: '18:00' })];
    vi.stubGlobal('TOLVEK_RANK', {
      queue: () => ({ ids: ['off', 'b', 'gym'], fits: ['off', 'b'], blocking: null }),
    });
    expect(rankedQueue().map((t) => t.id)).toEqual(['b', 'off', 'gym']);
  });

  test("without an engine the page's own order serves: oldest first", () => {
    S.tasks = [task({ id: 'new', created: 9 }), task({ id: 'old', created: 2 })];
    expect(nextTask()?.id).toBe('old');
  });

  // The task at 10:00 holds its place. The others share the remaining three: myOrder 0, then 1,
  // then the one without a number. A task put off 30 minutes ago for 120 is still away, so its
  // number doesn't pull it forward. With no numbers at all the same array comes back, hence toBe.
  test("the person's own order fills the places of what can move", () => {
    const [a, b, c, d] = [{ at: '10:00' }, { myOrder: 1 }, {}, { myOrder: 0 }].map((m) => task(m)) as [
      TaskRecord,
      TaskRecord,
      TaskRecord,
      TaskRecord,
    ];
    expect(applyMyOrder([a, b, c, d])).toEqual([a, d, b, c]);
    const away = { ...d, deferAt: Date.now() - 30 * 60_000, deferMin: 120 };
    expect(applyMyOrder([a, b, c, away])).toEqual([a, b, c, away]);
    const plain = [a, c];
    expect(applyMyOrder(plain)).toBe(plain);
  });

  // Call is 10 minutes off and Bus 120. The task at 14:00, 300 minutes ahead, isn't in the list,
  // and neither is the one that only has dueAt.
  test('an appointment is an edge for everything but itself, an hour that work is due by for nothing', () => {
    const call = task({ id: 'call', name: 'Call', at: '09:10', len: 30 });
    const due = task({ dueAt: '2026-11-17 09:30', name: 'Send' });
    S.tasks = [call, task({ at: '14:00' }), task({ at: '11:00', name: 'Bus' }), due];
    expect(edgeList().map((e) => [e.name, e.mins])).toEqual([
      ['Call', 10],
      ['Bus', 120],
    ]);
    expect(nextEdge(null)?.name).toBe('Call');
    expect(nextEdge(call)?.name).toBe('Bus');
    // A session on something fixed, started before its time.
    expect(nextEdge(task({ name: 'Call', fixedStart: '09:10' }))?.name).toBe('Bus');
    // An hour without a day belongs to today and takes nothing of tomorrow.
    expect(commitmentsOn('2026-11-18')).toEqual([]);
  });
});

// The reminder is tied to the lab by travelFor, and with it the buffer disappears, so the way
// isn't counted twice. The list isn't in order of time: Lab at 11:00 stands before Leave at 10:30.
test('what is elsewhere is kept free of work for the way there, unless a reminder to leave stands before it', () => {
  const lab = { id: 'lab', name: 'Lab', day: 2, start: '11:00', end: '12:00', kind: 'class' } as const;
  S.timetable = [{ ...lab, travel: { minutes: 20, buffer: 10 } }];
  S.tasks = [];
  expect(edgeList()).toMatchObject([{ name: 'Lab', mins: 120, buffer: 35 }]);
  S.tasks = [task({ kind: 'travel', travelFor: 'lab', at: '10:30', name: 'Leave' })];
  expect(edgeList().map((e) => [e.name, e.buffer])).toEqual([
    ['Lab', undefined],
    ['Leave', undefined],
  ]);
});

// The goal sitting is said to be today although its deadline is weeks away. For other work, a
// deadline that has passed gives no word at all.
test('a goal sitting says its day, other work its deadline', () => {
  const goal = whenWord(task({ goalId: 'g', deadline: '2026-12-24' }));
  expect([goal?.scheduled, goal?.today]).toEqual([true, true]);
  expect(whenWord(task({ deadline: '2026-11-18' }))).toMatchObject({ scheduled: false, near: true });
  expect(whenWord(task({ deadline: '2026-11-16' }))).toBeNull();
});

// 03:10 already belongs to the new date and is not the end of the night before. No locale is
// loaded here, so the words come back as their keys.
test('today and tomorrow are called so at any hour', () => {
  const said = (time: string) => {
    at(time);
    return ['2026-11-17', '2026-11-18'].map(dayWord);
  };
  for (const time of ['2026-11-17T03:10', '2026-11-17T09:00'])
    expect(said(time)).toEqual(['v2.ch.today', 'v2.ch.tomorrow']);
});

// A dash separates only with spaces around it, otherwise 'E-mail' would be cut to 'E'.
test('a deadline is named by its work, up to a colon or a dash', () => {
  for (const [name, said] of [
    ['E-mail the tax office', 'E-mail the tax office'],
    ['Statistics: mock paper', 'Statistics'],
    ['Statistics - mock paper', 'Statistics'],
  ]) {
    S.tasks = [task({ name, deadline: '2026-11-20' })];
    expect(nearestDeadline()?.name).toBe(said);
  }
});

// 50 for 'a', 50 for 'b' and 2 × 50 for 'c' make 200. 'b' waits until tomorrow: it is missing from
// the group, but its minutes are still owed.
test('what is left until a deadline counts all of its pieces', () => {
  const piece = { deadline: '2026-11-20', len: 50 };
  S.tasks = [
    task({ id: 'a', name: 'Essay', ...piece }),
    task({ id: 'b', name: 'Essay 2', snoozeUntil: '2026-11-18', ...piece }),
    task({ id: 'c', name: 'Slides', at: '14:00', sessionsLeft: 2, ...piece }),
  ];
  expect(nearestDeadline()).toMatchObject({ group: [{ id: 'a' }, { id: 'c' }], owed: 200 });
});

// 'Bankruptcy' must not be read as a bank. 'Courses' alone is French shopping, while 'Choose
// courses' is not. Where errandOf finds nothing, ?.kind turns its null into undefined.
test('errands are read from their words, whole ones', () => {
  const kinds = [
    'Buy milk',
    'Einkaufen gehen',
    'Order groceries online',
    'Paint the barn',
    'Bankruptcy law',
    'gym',
    'Choose courses',
    'Faire les courses',
    'Courses',
    'Shopping',
  ];
  expect(kinds.map((name) => errandOf(task({ name }))?.kind)).toEqual([
    'groceries',
    'groceries',
    undefined,
    undefined,
    undefined,
    'gym',
    undefined,
    'groceries',
    'groceries',
    'groceries',
  ]);
  // With an hour of its own it is an appointment and no longer an errand.
  expect(errandOf(task({ name: 'gym', at: '18:00' }))).toBeNull();
});

// The place is named in each language, but the word for calling outranks it. A travelMin says that
// somebody does go there, and that outranks the call.
test.each([
  'Call the pharmacy',
  'Apotheke anrufen',
  'Appeler la pharmacie',
  'Llamar a la farmacia',
  'Chiamare la farmacia',
  'Apotheek bellen',
  'Zadzwonić do apteki',
])('nobody walks anywhere for a call: %s', (name) => {
  expect(errandOf(task({ name }))).toBeNull();
  expect(errandOf(task({ name, travelMin: 10 }))?.kind).toBe('place');
});

// 600 to 840 is covered once, 240 minutes, where the lengths added up would be 300. A span that
// ends where it starts adds nothing.
test('overlapping time counts once', () => {
  const spans = [
    { from: 600, to: 780 },
    { from: 720, to: 840 },
    { from: 900, to: 900 },
  ];
  expect(unionMinutes(spans)).toBe(240);
});

// A border belongs to the part it opens: 09:00 is morning, 14:00 afternoon. An empty time falls
// back to midday.
test('the parts of the day have exact borders', () => {
  const times = ['08:59', '09:00', '13:59', '14:00', '19:00', '20:00', ''];
  expect(times.map(anchorFor)).toEqual([
    'breakfast',
    'morning',
    'midday',
    'afternoon',
    'dinner',
    'evening',
    'midday',
  ]);
});

// With S.locale null the page's locale decides, and its region is cut off: 'it-IT' becomes 'it'.
test('what is told is read in the language of the page, whether somebody chose it or not', () => {
  vi.stubGlobal('I18N', { getLocale: () => 'it-IT' });
  expect(S.locale).toBeNull();
  expect(intentCtx().locale).toBe('it');
});
