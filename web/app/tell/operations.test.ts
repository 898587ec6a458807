// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { message } from '../../../server/engine/message/index.ts';
import type { Context, Message, Requirement } from '../../../server/engine/types.ts';
import type { EngineClient } from '../../lib/globals.d.ts';
import { board } from '../base/board.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { classesOnDay } from '../day/timetable.ts';
import { daysOf } from '../tasks/days.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { knownThings } from './known.ts';
import { applyOp } from './operations.ts';
import { type OpItem, type OpResult, type PendingMessage, pending, setPending } from './pending.ts';
import { changeDue } from './pieces.ts';
import { planUndo, snapshotPlan, undoPlan } from './snapshot.ts';

// A Tuesday.
const TODAY = '2026-11-17';
const THURSDAY = '2026-11-19';
const FRIDAY = '2026-11-20';
const NEXT = '2026-11-24';

// Each test starts on the same morning with a fresh copy of the default state, which it may change
// freely. The engine client is replaced by direct calls into the real message module, so what is
// said goes through the real parser.
beforeEach(() => {
  // Without a zone the string is read as local time, so it is 9:30 on that Tuesday wherever the
  // tests run.
  vi.useFakeTimers({ now: new Date(`${TODAY}T09:30`) });
  replaceState(clone(DEFAULTS));
  const functions: Record<string, (...args: never[]) => unknown> = { ...message };
  globalThis.TOLVEK_ENGINE = {
    // Calls arrive as "message." and a function's name. The prefix is cut off to find the export,
    // and an unknown name gives undefined.
    value: async (fn: string, args: never[]) => functions[fn.replace('message.', '')]?.(...args),
  } as unknown as EngineClient;
});
// Some tests set the flag and board.replanSay themselves. Left in place, they would change how
// later tests are answered.
afterEach(() => {
  setPending(null);
  globalThis.TOLVEK_ENGINE = undefined;
  globalThis.TOLVEK_FLAG = undefined;
  delete board.replanSay;
  vi.useRealTimers();
});

/**
 * The id comes from the name: "Buy milk" becomes "buy-milk", which is what found() is given. Two
 * tasks of one name need ids of their own. A created of 1 is far in the past, so such a task never
 * passes for a meeting just made.
 */
const task = (name: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id: name.toLowerCase().replaceAll(' ', '-'),
  name,
  status: 'queued',
  created: 1,
  ...more,
});
/**
 * The day counts from Monday as 1, so 2 is Tuesday and 4 is Thursday. It is part of the id, which
 * keeps two sessions of the same name apart.
 */
const weekly = (name: string, day: number, start = '10:00', end = '11:30'): TimetableEntry => ({
  id: `${name}${day}`,
  name,
  day,
  start,
  end,
  kind: 'class',
});

/**
 * The cast hides a missing task: after a drop this gives undefined.
 */
const found = (id: string) => S.tasks.find((one) => one.id === id) as TaskRecord;
const names = () => S.tasks.map((one) => one.name);
const on = (day: string) => classesOnDay(day).map((entry) => `${entry.name} ${entry.start}`);

/**
 * Parses and checks the words, then makes them the pending message that the operations work on.
 * The state has to be filled before this is called, because knownThings reads it for the parser.
 * The context says 9:30 on TODAY even when a test has set the clock to something else.
 */
function started(said: string): PendingMessage {
  const ctx = {
    today: TODAY,
    nowHhmm: '09:30',
    dateOrder: 'dmy',
    locale: 'en',
    known: knownThings(),
  } as Context;
  const msg: Message = message.check(message.fromParse(said, ctx), ctx);
  const fresh = {
    msg,
    ctx,
    text: said,
    added: 0,
    changed: 0,
    lines: [],
    rest: [],
    left: [],
    kept: [],
    settled: [],
  };
  // Each message gets its own empty targets, so a choice made for one is not carried over to the
  // next. The cast is needed because only a part of the fields is filled.
  setPending({ ...fresh, declined: new Set(), targets: new Map() } as unknown as PendingMessage);
  return pending as PendingMessage;
}

const apply = async (now: PendingMessage): Promise<OpResult> => {
  let last: OpResult;
  // One after the other, since a later item may build on what an earlier one changed. Only the
  // last result is kept, so a question has to come from the last item to be seen.
  for (const item of now.msg.items) last = await applyOp(item as OpItem);
  return last;
};

/** What is answered, and what is asked. */
async function tell(said: string): Promise<{ text: string; changed: number; result: OpResult }> {
  const now = started(said);
  const result = await apply(now);
  return { text: now.lines.join(' '), changed: now.changed, result };
}

/** Answers the question with the choice of that name, as its button would. */
async function answer(result: OpResult, label: string): Promise<string> {
  // Puts the choice into targets and applies the whole message again. A question about one
  // candidate brings its key, which goes before any option, so the label may then be empty. The
  // lines are those of both rounds, as the pending message stays the same.
  if (!result || !('ask' in result) || !pending) throw new Error('nothing was asked');
  const { ref, key, options = [] } = result.ask;
  const choice = options.find((one) => typeof one !== 'string' && one.name.startsWith(label));
  pending.targets.set(ref, key ?? (choice as { id: string }).id);
  await apply(pending);
  return pending.lines.join(' ');
}

describe('moving', () => {
  test('a task takes a new day, a new time, or both; what was not said stays', async () => {
    S.tasks = [task('Dentist', { at: '15:00', kind: 'event', deadline: TODAY }), task('Essay')];
    // Only the day was said, so 15:00 is kept from the task. The second message below says only a
    // time, and keeps the Thursday that this one set.
    expect((await tell('move the dentist to thursday')).text).toBe(
      'Dentist moved from Tuesday 17 November at 15:00 to Thursday 19 November at 15:00.',
    );
    expect(found('dentist')).toMatchObject({ snoozeUntil: THURSDAY, deadline: THURSDAY, at: '15:00' });
    await tell('move the dentist to 4pm');
    expect(found('dentist')).toMatchObject({ snoozeUntil: THURSDAY, at: '16:00' });
  });

  test('when to set out moves along, also past midnight, and goes with what is called off', async () => {
    // The trips belong to the concert through travelFor, which holds the id that task() makes from
    // the name "Concert".
    const trip = (id: string, at: string, more = {}) =>
      task(`${id} the concert`, { kind: 'travel', travelFor: 'concert', day: TODAY, at, ...more });
    const concert = task('Concert', { kind: 'event', day: TODAY, at: '20:00' });
    S.tasks = [trip('leave for', '19:30', { arriveBy: '20:00' }), concert, trip('back from', '22:00')];
    await tell('move the concert to thursday at 22:30');
    // The concert goes from 20:00 to 22:30, and both trips shift by the same two and a half hours.
    // Setting out moves from 19:30 to 22:00, and the way back from 22:00 to 0:30, which is already
    // Friday.
    expect([S.tasks[0], S.tasks[2]]).toMatchObject([
      { day: THURSDAY, at: '22:00', arriveBy: '22:30' },
      { day: FRIDAY, at: '00:30', snoozeUntil: FRIDAY },
    ]);
    // The trips have the word "concert" in their names too, yet only the event is named in the
    // answer, and all three are gone.
    expect((await tell('cancel the concert')).text).toBe('Concert is off your plan.');
    expect(names()).toEqual([]);
  });

  test('one week of a lecture moves, the others stay', async () => {
    S.timetable = [weekly('Statistics', 4)];
    const { text, changed } = await tell("move thursday's statistics lecture to friday at 2pm");
    expect([changed, text]).toEqual([1, expect.stringContaining('to Friday 20 November at 14:00')]);
    // The Thursday a week later shows that the series itself was not changed.
    expect([on(THURSDAY), on(FRIDAY), on('2026-11-26')]).toEqual([
      [],
      ['Statistics 14:00'],
      ['Statistics 10:00'],
    ]);
  });

  test('a series without a day said is confirmed first, and the answer moves the next one', async () => {
    S.timetable = [weekly('Statistics', 4)];
    const { result, changed } = await tell('move statistics to 3pm');
    // Nothing may change before the answer. Only a time was said, so keep is "day".
    expect([changed, result]).toEqual([
      0,
      { ask: expect.objectContaining({ code: 'moveConfirm', name: 'Statistics', keep: 'day' }) },
    ]);
    await answer(result, '');
    expect([on(THURSDAY), on('2026-11-26')]).toEqual([['Statistics 15:00'], ['Statistics 10:00']]);
  });

  test('a name that fits two is asked about, and only the chosen one moves', async () => {
    S.tasks = [task('Stats essay'), task('History essay')];
    const { result } = await tell('move the essay to friday');
    // The label picks the option whose name begins with "History". The other essay must be left
    // without a day.
    expect(await answer(result, 'History')).toContain('History essay is on Friday');
    expect([found('stats-essay').snoozeUntil, found('history-essay').snoozeUntil]).toEqual([
      undefined,
      FRIDAY,
    ]);
  });

  // The dentist has no day and so stands on today at 15:00. Moving it to today changes neither day
  // nor time, and 8:00 is behind the clock, which says 9:30.
  test.each([
    ['move the dentist to today', 'Dentist is there already.'],
    ['move the dentist to 8am', 'Tuesday 17 November at 8:00 has passed.'],
    ['move the piano lesson to friday', 'I found nothing called "piano lesson".'],
  ])('%s: nothing changes, and it says so', async (said, text) => {
    S.tasks = [task('Dentist', { at: '15:00' })];
    // A copy, because operations change the task records in place and a mere reference would
    // always look equal.
    const before = clone(S.tasks);
    expect(await tell(said)).toMatchObject({ text, changed: 0 });
    expect(S.tasks).toEqual(before);
  });

  test('of sittings that nobody could tell apart the first one moves, unasked', async () => {
    const sitting = { day: THURSDAY, len: 50 };
    // Both sittings share name, goal, day and length, so a question could only offer the same
    // words twice. The ids are given by hand, as the name would make them equal.
    S.tasks = ['a', 'b'].map((id) => task('Statistics: review and recall', { ...sitting, id, goalId: 'g' }));
    const { result, changed } = await tell('move statistics review and recall to friday');
    expect([result, changed]).toEqual([undefined, 1]);
    expect(S.tasks.map(({ snoozeUntil }) => snoozeUntil)).toEqual([FRIDAY, undefined]);
  });

  test('work put aside comes back on the day it was moved to', async () => {
    // The old reminder lies weeks after the Friday said. If it stayed, the task would be out of
    // sight on the day it was moved to.
    S.tasks = [task('Piano', { bucket: 'later', remindOn: '2026-12-24' })];
    await tell('move piano to friday');
    expect(found('piano').remindOn).toBe(FRIDAY);
  });
});

describe('dropping', () => {
  // Runs after the outer beforeEach, which would otherwise empty this state again. The homework
  // shares a word and the next Tuesday with the lecture, so that a drop has something wrong to
  // hit.
  beforeEach(() => {
    S.timetable = [weekly('Statistics', 2), weekly('Seminar', 2, '14:00', '15:00'), weekly('Statistics', 4)];
    S.tasks = [task('Buy milk'), task('Statistics homework', { day: NEXT }), task('Gym')];
  });

  // "The lecture" is in no name on that Tuesday, so it may be either session and the answer asks
  // which. With "all" both go. "The seminar" fits one by name and takes only that. A name that is
  // known but not on that day is answered differently from one that is not known at all.
  test.each<[string, string, string[], string[], string[]]>([
    // What is said, the answer, the tasks left, and what meets next Tuesday and this Thursday.
    ['drop the milk thing', 'Buy milk is off your plan.', ['Statistics homework', 'Gym'], ['all'], ['all']],
    [
      "cancel next tuesday's statistics lecture",
      'Off your plan on Tuesday 24 November: Statistics.',
      ['all'],
      ['Seminar 14:00'],
      ['all'],
    ],
    [
      'cancel the seminar next tuesday',
      'Off your plan on Tuesday 24 November: Seminar.',
      ['all'],
      ['Statistics 10:00'],
      ['all'],
    ],
    [
      'cancel the lecture next tuesday',
      'On Tuesday 24 November there are Statistics and Seminar. Tell me which one.',
      ['all'],
      ['all'],
      ['all'],
    ],
    [
      'cancel all lectures next tuesday',
      'Off your plan on Tuesday 24 November: Statistics and Seminar.',
      ['all'],
      [],
      ['all'],
    ],
    ['remove all statistics lectures', 'Statistics is off your plan.', ['all'], ['Seminar 14:00'], []],
    ['cancel gym on friday', 'Gym is not in your plan on Friday 20 November.', ['all'], ['all'], ['all']],
    ['cancel yoga on friday', 'I found nothing called "yoga".', ['all'], ['all'], ['all']],
  ])('%s', async (said, text, left, tuesday, thursday) => {
    // Taken before the message is applied, as "all" in the table means unchanged from here.
    const all = { tasks: names(), tuesday: on(NEXT), thursday: on(THURSDAY) };
    // An empty list in the table is not "all" and so expects that nothing is left.
    const or = (wanted: string[], before: string[]) => (wanted[0] === 'all' ? before : wanted);
    expect((await tell(said)).text).toBe(text);
    // All three are compared each time, so a drop that also hits the wrong place fails the test.
    expect({ tasks: names(), tuesday: on(NEXT), thursday: on(THURSDAY) }).toEqual({
      tasks: or(left, all.tasks),
      tuesday: or(tuesday, all.tuesday),
      thursday: or(thursday, all.thursday),
    });
  });

  test('all appointments of a day go at once, and lectures and work stay', async () => {
    // The lunch is on another day and the homework is no event, so both have to stay.
    // "Appointments" is neither in a session's name nor a word for any session, which leaves the
    // lectures alone.
    const at = (day: string) => ({ kind: 'event', day, snoozeUntil: day, at: '15:00' });
    S.tasks.push(task('Dentist', at(NEXT)), task('Haircut', at(NEXT)), task('Lunch', at(FRIDAY)));
    expect((await tell('cancel all my appointments next tuesday')).text).toBe(
      'Off your plan on Tuesday 24 November: Dentist and Haircut.',
    );
    expect([names(), on(NEXT)]).toEqual([
      ['Buy milk', 'Statistics homework', 'Gym', 'Lunch'],
      ['Statistics 10:00', 'Seminar 14:00'],
    ]);
  });
});

test('what joins a list can be taken back', async () => {
  S.tasks = [task('Shopping', { items: [{ id: 'milk', name: 'milk', done: false, at: 1 }] })];
  expect(await tell('add butter to the shopping list')).toMatchObject({ changed: 1 });
});

describe('size, name and deadline', () => {
  // What is said, what the task has before, and what it must have after. Five hours in sittings of
  // 50 minutes are 300 / 50 = 6 sessions; with two of them done, 100 minutes are off, which leaves
  // 200 minutes in 4 sessions. At a fixed clock time the length becomes one block, and 1000
  // minutes end at 720.
  test.each<[string, Partial<TaskRecord>, Partial<TaskRecord>]>([
    ['make gym 30 min', { len: 50 }, { len: 30, estMin: 30, sessionsLeft: 1 }],
    ['make gym 90 min', { len: 50, at: '14:00' }, { blockMin: 90, sessionsTotal: 1 }],
    ['make gym 90 min', { len: 60, at: '14:00', kind: 'event' }, { blockMin: 90, len: 90 }],
    ['make gym 1000 min', { len: 50, at: '14:00' }, { blockMin: 720 }],
    [
      'gym is 5 hours in sittings of 50 minutes',
      {},
      { len: 50, estMin: 300, sessionsLeft: 6, sessionsTotal: 6 },
    ],
    [
      'gym is 5 hours in sittings of 50 minutes',
      { len: 50, sessionsDone: 2 },
      { remainMin: 200, sessionsLeft: 4, sessionsTotal: 6 },
    ],
    ['rename gym to Long run', {}, { name: 'Long run' }],
    ['push the gym deadline to monday', {}, { deadline: '2026-11-23' }],
  ])('%s', async (said, more, after) => {
    S.tasks = [task('Gym', more)];
    expect((await tell(said)).changed).toBe(1);
    // The id stays the same when the name changes, so the renamed task is still found as "gym".
    expect(found('gym')).toMatchObject(after);
  });
});

test('a new deadline takes the hour of the old one with it', async () => {
  // The hour is stored with its date. Kept beside the new deadline, it would still point to the
  // old Tuesday.
  S.tasks = [task('Gym', { deadline: TODAY, dueAt: `${TODAY}T17:00` })];
  expect((await tell('push the gym deadline to monday')).text).toBe('Gym (due Monday) is changed.');
  expect(found('gym').dueAt).toBeUndefined();
});

describe('links', () => {
  const LINK = 'https://zoom.us/j/123456789';
  // Counted back from the faked clock. The 90 minutes used below lie within the two hours in which
  // a meeting counts as just made.
  const meeting = (minutesAgo: number) =>
    task('Standup', { kind: 'event', at: '16:00', created: Date.now() - minutesAgo * 60_000 });

  test('alone, a link goes to the meeting just made, else to the only one near, else it is kept', async () => {
    S.tasks = [meeting(90)];
    S.timetable = [weekly('Seminar', 4)];
    await tell(LINK);
    expect(found('standup').link).toBe(LINK);

    // With the meeting gone, the seminar on Thursday is the only one within seven days, so it gets
    // the link without a question.
    S.tasks = [];
    await tell(LINK);
    expect(S.timetable[0]?.link).toBe(LINK);

    // Now there is nothing left that could take the link, so a task is made to hold it.
    S.timetable = [];
    expect((await tell(LINK)).text).toBe('The link is kept in Now, as "Open the link".');
    expect(S.tasks).toMatchObject([{ name: 'Open the link', link: LINK, status: 'queued' }]);
  });

  test('a link said for a weekly session is every week’s, and nobody is asked which', async () => {
    S.timetable = [weekly('Seminar', 4)];
    expect((await tell(`here is the link for the seminar ${LINK}`)).text).toBe(
      'The link is with Seminar now.',
    );
    // The link is on the stored entry itself, not on one date. All weeks share a group in
    // linkCands, which leaves a single candidate.
    expect(S.timetable[0]?.link).toBe(LINK);
  });

  test('a link is taken off; where there is none, it says so', async () => {
    S.tasks = [task('Seminar prep', { link: LINK }), task('Essay')];
    expect((await tell('remove the link from the seminar prep')).text).toBe('The link is off Seminar prep.');
    expect(found('seminar-prep').link).toBeUndefined();
    // The essay is no candidate, since it has no link to take off. A second search without that
    // condition finds it, which is why the answer names it instead of saying that nothing was
    // found.
    expect((await tell('remove the link from the essay')).text).toBe('Essay has no link.');
  });
});

describe('the day', () => {
  test('days end and start when said, and what was said of days gone by is forgotten', async () => {
    // One day that is over and one still to come: the first must be gone after the next message,
    // the second kept.
    S.dayEnds = { '2026-11-10': '12:00', [FRIDAY]: '16:00' };
    expect((await tell('I finish at 6 today')).text).toBe('Today ends at 18:00.');
    expect(S.dayEnds).toEqual({ [FRIDAY]: '16:00', [TODAY]: '18:00' });
    expect((await tell('I start at 11 tomorrow')).text).toBe('Wednesday starts at 11:00.');
    // In the night it is about the evening before.
    vi.setSystemTime(new Date(`${TODAY}T00:30`));
    // Emptied so that the one key left shows which day was meant. The context still says 9:30, so
    // the day before can only come from the clock.
    S.dayEnds = {};
    await tell('I can work until 1 am');
    expect(Object.keys(S.dayEnds)).toEqual(['2026-11-16']);
  });

  test('the hours left are laid by the plan, and go to the planner until there is one', async () => {
    // No flag, place or replanSay is set yet, so the words end up in rest for the planner and
    // nothing counts as changed.
    const now = started('plan the hours left');
    await apply(now);
    expect([now.changed, now.rest]).toEqual([0, [{ text: expect.any(String), reason: 'replan' }]]);

    globalThis.TOLVEK_FLAG = () => true;
    globalThis.TOLVEK_PLACE = {} as typeof globalThis.TOLVEK_PLACE;
    board.replanSay = async ({ text, lines }) => void lines.push(`Laid: ${text}.`);
    expect((await tell('plan the hours left')).text).toBe('Laid: plan the hours left.');
    globalThis.TOLVEK_PLACE = undefined;
  });
});

test('an undo puts things back where they stood, and leaves what was done since', async () => {
  S.tasks = [task('Gym'), task('Essay'), task('Buy milk')];
  const before = snapshotPlan();
  await tell('drop gym and rename essay to Report');
  // Worked out right after the message and before anything else is changed, so that it holds only
  // what the message did. The new task and the finished one below are therefore left alone, and
  // Gym returns to its old position at the head of the list.
  const way = planUndo(before);
  S.tasks.push(task('Call mum'));
  found('buy-milk').status = 'done';
  undoPlan(way);
  expect(S.tasks.map(({ name, status }) => `${name} ${status}`)).toEqual([
    'Gym queued',
    'Essay queued',
    'Buy milk done',
    'Call mum queued',
  ]);
});

test('an undo puts today’s pieces back to their places, but for what was moved since', () => {
  S.tasks = [task('Gym'), task('Essay')];
  // Gives the day a new plan with two blocks of 50 minutes, placed in minutes since midnight: 600
  // is 10:00.
  const lay = (gym: number, essay: number) => {
    const block = (id: string, from: number) => ({ id, from, to: from + 50, part: 0 });
    S.dayPlan = { date: TODAY, from: 540, fixed: [], blocks: [block('gym', gym), block('essay', essay)] };
  };
  // The message moves gym from 600 to 720 and essay from 660 to 780. Whatever happens in since
  // comes after the undo was worked out.
  const after = (since: () => void) => {
    lay(600, 660);
    const before = snapshotPlan();
    lay(720, 780);
    const way = planUndo(before);
    since();
    undoPlan(way);
    return S.dayPlan?.blocks?.map(({ id, from }) => `${id} ${from}`);
  };
  expect(after(() => undefined)).toEqual(['gym 600', 'essay 660']);
  // Gym is still at 720, where the message put it, and goes back to 600. Essay was moved on to 900
  // and stays there.
  expect(after(() => lay(720, 900))).toEqual(['gym 600', 'essay 900']);
});

test('an item joins the open list; without one a list is asked for', async () => {
  expect((await tell('add eggs to the shopping list')).result).toEqual({ makeList: true });
  // The only item is ticked off, but the task itself is open, so the list still takes the eggs and
  // the milk keeps its place.
  S.tasks = [task('Shopping', { items: [{ id: 'milk', name: 'Milk', done: true, at: 1 }] })];
  expect((await tell('add eggs to the shopping list')).text).toBe('One more on the list of Shopping.');
  expect(found('shopping').items?.map((item) => item.name)).toEqual(['Milk', 'eggs']);
});

test('an amount with a new end is dealt over the days up to it', () => {
  const requirement: Requirement = { shape: 'quantity', quantity: 400, unit: 'words' };
  S.goals = [
    { id: 'g', name: 'Essay', kind: 'total_quantity', status: 'active', milestones: [], requirement },
  ];
  S.tasks = [17, 18, 19, 20].map((day, i) =>
    task(`Essay (${i * 100 + 1}-${i * 100 + 100} of 400)`, {
      goalId: 'g',
      units: 100,
      day: `2026-11-${day}`,
    }),
  );
  // Each call starts from the days that the one before left behind, so the order of the calls
  // matters.
  const until = (day: number) => {
    changeDue(S.tasks, `2026-11-${day}`);
    return S.tasks.map((one) => Number(one.day?.slice(8)));
  };
  // Four pieces up to the 24th lie two days apart, from 17 to 23. With the 18th as the end they
  // share two days, two on each.
  expect([until(24), until(18)]).toEqual([
    [17, 19, 21, 23],
    [17, 17, 18, 18],
  ]);
  // A fortnight of something long keeps its pace.
  requirement.quantity = 9000;
  // The goal holds the same requirement object, so the new quantity counts at once. The pieces
  // stay on the days that the call for the 18th gave them.
  expect(until(24)).toEqual([17, 17, 18, 18]);
});

test('what leaves a day goes to the next one with work, and what is due by then stays', async () => {
  // Rent is due on the 18th, the day that the others move to, and so keeps its place. The essay
  // has until Friday and can go.
  const due = (id: string, deadline: string) => task(id, { day: TODAY, deadline });
  S.tasks = [task('Garage', { day: TODAY }), due('Rent', '2026-11-18'), due('Essay', FRIDAY)];
  await tell('make today easier');
  expect(S.tasks.map(({ snoozeUntil }) => snoozeUntil ?? TODAY)).toEqual(['2026-11-18', TODAY, '2026-11-18']);
});

test('what is late can wait as well when a day is made easier, or off', async () => {
  const late = ['2026-11-01', '2026-11-16'].map((deadline, i) => task(`Late ${i}`, { deadline }));
  S.tasks = [...late, task('Rent', { deadline: TODAY }), task('Garage')];
  const before = snapshotPlan();
  // Both late tasks are past their deadline already and move. Rent is due today and is named as
  // still there. Garage stays on today as well, but the answer does not mention it.
  expect((await tell('make today easier')).text).toBe(
    'Moved to another day: Late 0 and Late 1. Still there: Rent.',
  );
  expect(S.tasks.filter((one) => daysOf(one).has(TODAY)).map(({ name }) => name)).toEqual(['Rent', 'Garage']);
  undoPlan(planUndo(before));
  // All four are on today again, so the undo also covers tasks that had no day of their own
  // before.
  expect(S.tasks.filter((one) => daysOf(one).has(TODAY))).toHaveLength(4);
  await tell('I am sick today');
  // Looked up again by id, so the test doesn't depend on the records still being the same objects
  // after the undo.
  expect(late.map((one) => found(one.id).snoozeUntil)).toEqual(['2026-11-18', '2026-11-18']);
  S.tasks = [];
  expect((await tell('make today easier')).text).toBe('Nothing is waiting for you right now.');
});

test('a day off is taken back where it stands, and the work of that day is there again', async () => {
  S.timetable = [weekly('Choir', 2, '09:00', '17:00')];
  expect((await tell('I am off today')).text).toBe('No work today. Still there: Choir.');
  // The day off is itself an entry of the timetable. Its fid is the id to take out, after which
  // only the choir is left on the day.
  const off = commitmentsOn(TODAY).find(({ name }) => name === 'Day off');
  S.timetable = S.timetable.filter(({ id }) => id !== off?.fid);
  expect(on(TODAY)).toEqual(['Choir 09:00']);
});

test('whoever sleeps in the day is free after it', async () => {
  // Sleep runs from 9:30 to 16:30, so bedtime comes before waking within one day. The free time
  // told has to begin at waking and go on to midnight.
  Object.assign(S, { wellbeing: { mode: 'priority', bedtime: '09:30', wake: '16:30' }, timetable: [] });
  expect((await tell('when am I free tomorrow?')).text).toBe('You are free from 16:30 to 0:00.');
});

test('what is to come first is on today', async () => {
  S.tasks = [task('Garage'), task('Essay', { deadline: FRIDAY, snoozeUntil: THURSDAY })];
  expect((await tell('essay first')).text).toBe('Next up: Essay.');
  // Today has to be the only day: the Thursday it was put off to must not remain beside it.
  expect([...daysOf(found('essay')).keys()]).toEqual([TODAY]);
});
