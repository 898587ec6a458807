/*
 * Drives the engine from outside, through `engine.call` and the names under "planner.", and checks
 * the records that come back. Small helpers build intents, ask for plans and shorten the laid
 * tasks to strings such as "11-17 150", so that a whole schedule can be read in one line. Most
 * cases start from one fixed moment; where time passes, `today` and `now` are moved together and
 * the goal and tasks of an earlier plan are handed to `planner.topUp`. The last tests use
 * generated intents and simulated days to check rules that must hold for more than the chosen
 * examples.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { createEngine } from '../index.ts';
import type { Context, FollowRule, Intent, Plan, Progress, TaskOut } from '../types.ts';

// Tuesday 17 November 2026, 07:30; sittings of 50 minutes, 1,200 minutes a week, nothing promised.
const context: Context = {
  today: '2026-11-17',
  now: Date.parse('2026-11-17T07:30:00Z'),
  sessionLen: 50,
  weeklyCapacityMin: 1200,
  committedMin: 0,
};
/**
 * One counter serves all tests that use this engine, so an id depends on what ran before.
 * Expectations therefore take ids from the answer instead of writing them out.
 */
let ids = 0;
const engine = createEngine({ zone: 'UTC', uid: () => `id${++ids}` });

/**
 * Turns an error answer into a thrown one, so that a test fails with the engine's own message. The
 * type argument is a cast that nothing checks at run time.
 */
function ask<T>(fn: string, ...args: unknown[]): T {
  const result = engine.call(fn, args);
  if ('error' in result) throw new Error(result.error);
  return result.value as T;
}

/**
 * Fills only the fields that these tests want in every intent; `more` comes last and can replace
 * any of them.
 */
const intent = (kind: Intent['kind'], title: string, more: Partial<Intent> = {}): Intent => ({
  kind,
  title,
  cat: 'Other',
  priority: 2,
  source: title.toLowerCase(),
  ...more,
});
/**
 * Names a day as the very day of the thing. `startDate` alone would leave out `onDay`, which
 * changes how a goal's start is chosen.
 */
const on = (day: string): Partial<Intent> => ({ startDate: `2026-${day}`, onDay: true });
const plan = (read: Intent, more: Partial<Context> = {}): Plan =>
  ask('planner.planned', read, { ...context, ...more });
/** "17 150" for 150 minutes on the 17th. */
const days = (tasks: TaskOut[]): string =>
  tasks.map((t) => `${t.day?.slice(5) ?? 'any'} ${t.blockMin ?? t.estMin}`).join(', ');
/**
 * Extra fields are added to the requirement, not to the intent around it.
 */
const weekly = (times: number, more: Partial<Intent['requirement']> = {}): Partial<Intent> => ({
  recurrence: { freq: 'weekly' },
  requirement: { shape: 'frequency', period: 'week', occurrencesPerPeriod: times, ...more },
});

test('a task without a day is one whole record', () => {
  const buy = intent('task', 'Buy milk');
  // The complete record is compared, so a field that is added with a value has to be added here as
  // well. Without an estimate the task is one sitting, and its 50 minutes come from `sessionLen`.
  expect(plan(buy)).toEqual({
    intent: buy,
    goal: null,
    timetable: [],
    capacity: null,
    notes: [],
    conflicts: [],
    tasks: [
      {
        id: expect.any(String),
        name: 'Buy milk',
        cat: 'Other',
        priority: 2,
        status: 'queued',
        created: context.now,
        fromAI: true,
        kind: 'task',
        intent: buy,
        len: 50,
        sessionsLeft: 1,
        sessionsTotal: 1,
        sessionsDone: 0,
        blockMin: null,
        estMode: 'sessions',
        estMin: 50,
        estSessions: 1,
        estAt: context.now,
        origMin: 50,
        day: null,
        snoozeUntil: null,
        deadline: null,
      },
    ],
  });
});

// Estimates are rounded up to whole sittings of 50 once work is split. The essay's 360 minutes
// become 8 sittings, 400 minutes, dealt as 3, 3 and 2 over the three days before Friday.
// Coursework of 480 becomes 10 sittings in 9 parts, so the first day takes two. The tax return's
// 120 become 3 sittings. The last two rows are not split and keep their exact estimate, 180 and 60
// minutes.
test.each<[string, Intent, string, string]>([
  [
    'an essay due Friday',
    intent('project', 'Essay', { deadline: '2026-11-20', estimateMin: 360 }),
    'Essay (1 of 3)',
    '11-17 150, 11-18 150, 11-19 100',
  ],
  [
    'coursework of 8 hours due next Friday',
    intent('project', 'Coursework', { deadline: '2026-11-27', estimateMin: 480 }),
    'Coursework (1 of 9)',
    '11-17 100, 11-18 50, 11-19 50, 11-20 50, 11-21 50, 11-22 50, 11-23 50, 11-24 50, 11-25 50',
  ],
  [
    'a tax return by the end of January',
    intent('task', 'Tax return', { deadline: '2027-01-31', estimateMin: 120 }),
    'Tax return (1 of 3)',
    '01-16 50, 01-20 50, 01-25 50',
  ],
  [
    'a lab report due tomorrow',
    intent('project', 'Lab report', { deadline: '2026-11-18', estimateMin: 180 }),
    'Lab report',
    'any 180',
  ],
  [
    'an hour, a fifth over a sitting',
    intent('task', 'Call', { estimateMin: 60, ...on('11-19') }),
    'Call',
    '11-19 60',
  ],
])('work with a deadline: %s', (_what, read, name, laid) => {
  const { tasks } = plan(read);
  // Only the first name is compared; it also shows into how many parts the work was divided.
  expect(tasks[0]!.name).toBe(name);
  expect(days(tasks)).toBe(laid);
  for (const t of tasks) {
    expect(t.deadline).toBe(read.deadline ?? null);
    // A task is put off until its day only when that day is still to come. Dates written this way
    // sort as text, so a plain comparison is enough.
    expect(t.snoozeUntil).toBe(t.day && t.day > context.today ? t.day : null);
  }
});

test('days off are left free, and too much work is planned and said', () => {
  const essay = intent('project', 'Essay', { deadline: '2026-11-20', estimateMin: 360 });
  const off = (day: string) => (day === '2026-11-18' ? 0 : 240);
  // The same 8 sittings as without a day off now fall on two days, 4 on each.
  expect(days(plan(essay, { dailyCapacityMin: off }).tasks)).toBe('11-17 200, 11-19 200');
  const full = plan(essay, { dailyCapacityMin: () => 100 });
  // Three days of 100 minutes cannot hold 400. The work is still laid as 150, 150 and 100, so the
  // first two days are over their limit and the third just fits.
  expect(full.conflicts.map((c) => c.day)).toEqual(['2026-11-17', '2026-11-18']);
  expect(full.notes).toEqual([{ code: 'moreThanTheDaysHold' }]);
  // A thing with its own clock time takes none of the focus that a day has left.
  const call = intent('task', 'Call the bank', { ...on('11-17'), estimateMin: 15 });
  const none = { dailyCapacityMin: () => 30, committedMin: 600 };
  // The same 15 minutes are asked about twice, with and without a clock time, so the time is the
  // only difference between the two answers.
  expect(plan({ ...call, at: '15:00' }, none)).toMatchObject({ conflicts: [], notes: [] });
  expect(plan(call, none).conflicts).toHaveLength(1);
});

test('work for months is not crowded into its first fortnight', () => {
  // 3600 minutes are 72 sittings, but they are gathered into 14 tasks. The second falls a week
  // after the start and the last nine days before the deadline, which shows that the tasks cover
  // the whole span.
  const thesis = plan(intent('project', 'Thesis', { deadline: '2027-02-28', estimateMin: 3600 }));
  expect(thesis.tasks).toHaveLength(14);
  expect([thesis.tasks[1]!.day, thesis.tasks[13]!.day]).toEqual(['2026-11-24', '2027-02-19']);
});

test('an exam is the event and the preparation for it', () => {
  const exam = intent('event_prep', 'Control Systems exam', { deadline: '2026-11-28' });
  const { tasks, goal, notes } = plan(exam);
  // The event comes first in the list, which is why the preparation is read from index 1 on.
  expect(tasks[0]).toMatchObject({ kind: 'event', name: exam.title, day: '2026-11-28', fixed: true });
  // The eleven days from the 17th to the 27th take one sitting each; the day of the exam itself
  // stays free of preparation.
  expect(tasks.slice(1).map((t) => t.day?.slice(8))).toEqual(
    Array.from({ length: 11 }, (_, i) => String(17 + i)),
  );
  // Eleven sittings are more than the four phases, so a goal is made with one milestone for each
  // phase.
  expect(goal?.milestones.map((m) => m.name)).toEqual([
    'core concepts',
    'problem sets',
    'past papers and weak spots',
    'review and recall',
  ]);
  expect(tasks.slice(1).every((t) => t.goalId === goal!.id && t.milestoneId)).toBe(true);
  expect(notes).toContainEqual({ code: 'eventAndPrepAreSeparate' });

  // With one day left there are 3 sittings on it. That is not more than the number of phases, so
  // no goal is made, and the single part is named after the last phase.
  const tomorrow = plan(
    intent('event_prep', 'Exam', { ...on('11-18'), deadline: '2026-11-18', at: '09:00' }),
  );
  // Preparation has no clock time, so its text ends in a blank.
  expect(tomorrow.tasks.map((t) => `${t.name} ${t.day} ${t.at ?? ''}`)).toEqual([
    'Exam 2026-11-18 09:00',
    'Exam: review and recall 2026-11-17 ',
  ]);
  expect(tomorrow.tasks[1]!.sessionsTotal).toBe(3);
  expect(tomorrow.goal).toBeNull();
});

test('an appointment says when to leave', () => {
  const dentist = intent('event', 'Dentist', {
    ...on('11-20'),
    deadline: '2026-11-20',
    at: '15:00',
    estimateMin: 60,
    travel: { minutes: 20, buffer: 10 },
  });
  // The order is the event, the way there and the way back. The 20 minutes of travel and 10 of
  // buffer put the departure at 14:30, and the way back starts when the hour is over, at 16:00.
  const [event, there, back] = plan(dentist).tasks;
  expect(event).toMatchObject({
    at: '15:00',
    fixed: true,
    pinned: true,
    len: 60,
    sessionsTotal: 1,
    deadline: '2026-11-20',
  });
  // The intent gave a length but no `endAt`, and the record must not carry an end as if one had
  // been stated.
  expect(event).not.toHaveProperty('fixedEnd');
  // The ids of both journeys are built from the event's id, so they can be found again from the
  // event alone.
  expect(there).toMatchObject({
    id: `tv-${event!.id}`,
    kind: 'travel',
    at: '14:30',
    arriveBy: '15:00',
    travelFor: event!.id,
    travelTo: 'Dentist',
  });
  expect(back).toMatchObject({ id: `tb-${event!.id}`, at: '16:00', back: true, day: '2026-11-20' });
});

test('what is attended on a rhythm stands in the timetable', () => {
  const lectures = intent('event', 'Lectures', {
    at: '10:00',
    endAt: '13:00',
    recurrence: { freq: 'weekly', days: [1, 3] },
    travel: { minutes: 15, buffer: 5 },
  });
  // Days 1 and 3 are Monday and Wednesday, and the timetable holds one entry for each weekday, not
  // one for each date.
  const { timetable, tasks } = plan(lectures);
  expect(timetable.map((e) => `${e.day} ${e.start}-${e.end} ${e.kind}`)).toEqual([
    '1 10:00-13:00 class',
    '3 10:00-13:00 class',
  ]);
  // Journeys are dated even though the lectures are not. Today is a Tuesday, so the first Monday
  // is the 23rd and the first Wednesday the 18th; they are listed entry by entry, not by date.
  // Twenty minutes before 10:00 is 09:40.
  expect(tasks.filter((t) => !t.back).map((t) => `${t.day} ${t.at}`)).toEqual([
    '2026-11-23 09:40',
    '2026-11-30 09:40',
    '2026-11-18 09:40',
    '2026-11-25 09:40',
  ]);

  const club = plan(
    intent('event', 'Book club', { at: '19:00', recurrence: { freq: 'monthly', days: [1], nth: 1 } }),
  ).timetable;
  // A rhythm that a weekday cannot express is written out as dates. November's first Monday, the
  // 2nd, has already passed, so the series starts in December.
  expect(club.map((e) => e.date)).toEqual(['2026-12-07', '2027-01-04', '2027-02-01', '2027-03-01']);
  const [first] = club;
  // Neither an end nor an estimate was given, and the entry lasts an hour. `thru` tells how far
  // the dates have been written out.
  expect(first).toMatchObject({ id: `${first!.series}-2026-12-07`, end: '20:00', thru: '2027-03-17' });
  // The rule kept on an entry is enough to work out later dates, here starting the day after
  // `thru`.
  expect(ask('planner.seriesDates', first!.rule, '2027-03-18', '2027-05-10')).toEqual([
    '2027-04-05',
    '2027-05-03',
  ]);

  // "Yoga every Tuesday except next week" names its days, and leaves one out.
  const yoga = plan(
    intent('event', 'Yoga', {
      at: '18:00',
      recurrence: { freq: 'weekly', days: [2], except: ['2026-11-24'] },
    }),
  ).timetable;
  // The 24th is missing and the dates after it do not move: the next one is still a fortnight
  // after the first.
  expect(yoga.slice(0, 2).map((e) => e.date)).toEqual(['2026-11-17', '2026-12-01']);

  const free = intent('event', 'Family', { ...on('11-18'), at: '17:00', endAt: '22:00', protect: true });
  // A single day carries both its date and its weekday; the 18th is a Wednesday, day 3.
  expect(plan(free).timetable).toMatchObject([{ kind: 'protected', date: '2026-11-18', day: 3 }]);
  // A night ends on the next day.
  const shift = intent('event', 'Shift', {
    at: '22:00',
    endAt: '06:00',
    recurrence: { freq: 'weekly', days: [6] },
  });
  // The entry is cut at midnight, and `past` holds the minutes that run on into the next day: six
  // hours are 360.
  expect(plan(shift).timetable).toMatchObject([{ day: 6, start: '22:00', end: '24:00', past: 360 }]);
});

// Each row gives the tasks laid in the 14 days from today, and the cost in minutes a week. Twelve
// videos of 45 minutes are 540, spread over the 28 days to 14 December, so 135 a week. Five
// weekdays of 120 make 600. Writing 500 words a day is one sitting of 50, not 500 of them, so 350.
// Twice a month at 20 minutes comes to about 9 a week, and the next date of that row, 1 December,
// is already outside the 14 days.
test.each<[string, Intent, string, number]>([
  [
    'three times a week',
    intent('recurring_frequency', 'Gym', { ...weekly(3), estimateMin: 60 }),
    '11-18 60, 11-20 60, 11-22 60, 11-24 60, 11-26 60, 11-28 60',
    180,
  ],
  [
    'two hours every weekday',
    intent('recurring_time', 'Maths', {
      recurrence: { freq: 'weekdays' },
      requirement: { shape: 'time', period: 'day', occurrencesPerPeriod: 1, minutesPerOccurrence: 120 },
    }),
    ['17', '18', '19', '20', '23', '24', '25', '26', '27', '30'].map((d) => `11-${d} 120`).join(', '),
    600,
  ],
  [
    'a dozen videos before an exam',
    intent('total_quantity', '12 lecture videos', {
      requirement: { shape: 'quantity', quantity: 12, unit: 'lecture videos' },
      estimateMin: 45,
      endDate: '2026-12-14',
    }),
    '11-17 45, 11-19 45, 11-21 45, 11-24 45, 11-26 45, 11-28 45',
    135,
  ],
  [
    'three books',
    intent('total_quantity', 'Read 3 books', {
      requirement: { shape: 'quantity', quantity: 3, unit: 'books' },
      endDate: '2027-01-31',
    }),
    Array.from({ length: 14 }, (_, i) => `11-${17 + i} 25`).join(', '),
    99,
  ],
  [
    'ten hours a week',
    intent('recurring_time', 'Study', {
      recurrence: { freq: 'weekly' },
      requirement: { shape: 'time', period: 'week', occurrencesPerPeriod: 1, minutesPerOccurrence: 600 },
    }),
    [
      ...[17, 18, 19, 20].map((d) => `11-${d} 100`),
      ...[21, 22].map((d) => `11-${d} 50`),
      ...[23, 24, 25, 26, 27].map((d) => `11-${d} 100`),
      ...[28, 29].map((d) => `11-${d} 50`),
    ].join(', '),
    600,
  ],
  [
    'learning',
    intent('learning', 'Learn Spanish'),
    '11-18 50, 11-20 50, 11-22 50, 11-24 50, 11-26 50, 11-28 50',
    150,
  ],
  [
    'words a day',
    intent('recurring_frequency', 'Write 500 words', {
      recurrence: { freq: 'daily' },
      requirement: { shape: 'frequency', period: 'day', occurrencesPerPeriod: 500, unit: 'words' },
    }),
    Array.from({ length: 14 }, (_, i) => `11-${17 + i} 50`).join(', '),
    350,
  ],
  [
    'every other week',
    intent('recurring_frequency', 'Sheets', {
      recurrence: { freq: 'weekly', interval: 2 },
      requirement: { shape: 'frequency', period: 'month', occurrencesPerPeriod: 2 },
      estimateMin: 20,
    }),
    '11-17 20',
    9,
  ],
])('a commitment: %s', (_what, read, laid, cost) => {
  const { goal, tasks, capacity } = plan(read);
  expect(days(tasks)).toBe(laid);
  // Nothing is promised in the context, so the load with this commitment equals its own cost.
  expect(capacity).toMatchObject({ requiredPerWeekMin: cost, wouldBeMin: cost, conflict: false });
  // Repeats the engine's rounding to half hours: 135 minutes are 4.5 half hours, rounded to 5,
  // which gives 2.5.
  expect(goal!.hoursPerWeek).toBe(Math.round(cost / 30) / 2);
  for (const t of tasks) {
    // Only a total passes its end on to the tasks; sittings of an open rhythm have no deadline.
    const deadline = read.kind === 'total_quantity' ? read.endDate : null;
    expect(t).toMatchObject({ occurrence: true, goalId: goal!.id, milestoneId: null, deadline });
    // Goal and day together make the id, so a goal can have one task on a day, and laying that day
    // again would give the same id.
    expect(t.id).toBe(`${goal!.id}-${t.day!.replaceAll('-', '')}`);
  }
  // Asked again, nothing new comes.
  expect(ask('planner.topUp', goal, tasks, context)).toEqual([]);
});

test('hours of a week that were missed are not laid on its last day', () => {
  const { goal } = plan(
    intent('recurring_time', 'Study', {
      requirement: { shape: 'time', period: 'week', occurrencesPerPeriod: 1, minutesPerOccurrence: 600 },
    }),
  );
  // `today` and `now` describe the same moment and have to move together, here by five days to the
  // Sunday of that week.
  const sunday: Context = { ...context, today: '2026-11-22', now: context.now! + 5 * 86_400_000 };
  const [first] = ask('planner.topUp', goal, [], sunday) as TaskOut[];
  // With no task handed in, all 600 minutes of the week are open, yet Sunday gets 100 and not the
  // whole rest.
  expect([first?.day, first?.estMin]).toEqual(['2026-11-22', 100]);
});

test('the days before its end carry all that is missing of a total', () => {
  const total = { shape: 'quantity', totalMinutes: 720 } as const;
  const { goal, tasks } = plan(
    intent('total_quantity', 'Essay', { requirement: total, endDate: '2026-12-20' }),
  );
  // Nothing was done of it for weeks, and what was laid was dealt over the days that are left.
  const late: Context = { ...context, today: '2026-12-16', now: context.now! + 29 * 86_400_000 };
  // Moves the laid tasks onto the five days from the 16th to the 20th by turns, and leaves their
  // ids and minutes as they were.
  const dealt = tasks.map((t, i) => ({ ...t, day: `2026-12-${16 + (i % 5)}` }));
  const more = ask<TaskOut[]>('planner.topUp', goal, dealt, late);
  const sum = [...dealt, ...more].reduce((all, t) => all + t.estMin, 0);
  // Old and new minutes together give exactly the 720 asked for, and the new ones are shared over
  // all five days.
  expect([sum, new Set(more.map((t) => t.day)).size]).toEqual([720, 5]);
  // Once the total is covered, asking again must add nothing.
  expect(ask('planner.topUp', goal, [...dealt, ...more], late)).toEqual([]);
});

test('a commitment is refilled as days pass, and what was missed is not doubled', () => {
  const maths = intent('recurring_time', 'Maths', {
    recurrence: { freq: 'daily' },
    requirement: { shape: 'time', period: 'day', minutesPerOccurrence: 30 },
  });
  const { goal, tasks } = plan(maths);
  const next: Context = { ...context, today: '2026-11-18', now: context.now! + 86_400_000 };
  // Yesterday's was not done and its row is gone.
  const more = ask<TaskOut[]>('planner.topUp', goal, tasks.slice(1), next);
  // From the 18th the 14 days reach to 1 December, so just that day is new. It gets its usual 30
  // minutes, not 60 to make up for the missed ones.
  expect(days(more)).toBe('12-01 30');
  const skipping = { ...goal, skipDays: ['2026-12-01'] };
  // A skipped day stays empty, and its work is not moved to another day.
  expect(ask('planner.topUp', skipping, tasks.slice(1), next)).toEqual([]);

  // A time that has gone by today begins tomorrow.
  const dog = intent('habit', 'Walk the dog', {
    at: '07:00',
    recurrence: { freq: 'daily' },
    requirement: { shape: 'frequency', period: 'day' },
  });
  // It is 07:30 in the context, so today's 07:00 is over. A habit with a clock time and no
  // estimate is given 10 minutes.
  expect(plan(dog).tasks[0]).toMatchObject({ day: '2026-11-18', at: '07:00', len: 10 });

  // The next of a total come at its own pace after the last one laid.
  const videos = plan(
    intent('total_quantity', 'Videos', {
      requirement: { shape: 'quantity', quantity: 12, unit: 'videos' },
      estimateMin: 45,
      endDate: '2026-12-14',
    }),
  );
  const later = ask<TaskOut[]>('planner.topUp', videos.goal, videos.tasks, next);
  // Six videos are laid up to the 28th, so the numbering goes on with the seventh. Its date falls
  // on 1 December, the last of the 14 days seen from the 18th.
  expect(later.map((t) => `${t.name} ${t.day}`)).toEqual(['Videos (7 of 12) 2026-12-01']);
  expect(later[0]).toMatchObject({ units: 1, unit: 'videos', unitDue: '2026-12-01' });

  // The sitting that ends a book counts it.
  const books = plan(
    intent('total_quantity', 'Read 3 books', {
      requirement: { shape: 'quantity', quantity: 3, unit: 'books' },
      endDate: '2027-01-31',
    }),
  );
  const week: Context = { ...context, today: '2026-11-24', now: context.now! + 7 * 86_400_000 };
  // Marks the first seven sittings as done and leaves the other seven waiting, as they would stand
  // a week later.
  const read = books.tasks.map((t, i) => (i < 7 ? { ...t, status: 'done' } : t));
  const rest = ask<TaskOut[]>('planner.topUp', books.goal, read, week);
  // The seven new sittings follow the fourteen already laid. The first of them, the fifteenth in
  // all, finishes a book and carries the unit; the others are only partway through the next one.
  expect(rest.map((t) => t.units ?? 0)).toEqual([1, 0, 0, 0, 0, 0, 0]);
});

test('a goal has dated steps and begins small', () => {
  const pass = plan(intent('outcome', 'Pass Engineering Mathematics', { deadline: '2026-12-15' }));
  // No steps were given, so the first sitting is replaced by a short one of 15 minutes.
  expect(pass.tasks[0]).toMatchObject({
    name: 'Pass Engineering Mathematics: write down the first three steps',
    day: '2026-11-17',
    len: 15,
  });
  // The 28 days are cut into four stages of a week. The last would end on the 14th, where the work
  // stops, but it is due on the deadline itself.
  expect(pass.goal!.milestones.map((m) => m.due)).toEqual([
    '2026-11-23',
    '2026-11-30',
    '2026-12-07',
    '2026-12-15',
  ]);
  // Four weeks at 180 minutes are 720, which rounds up to 15 sittings of 50.
  expect(pass.tasks).toHaveLength(15);
  // "In April" is when it happens, not when the work begins.
  const run = intent('outcome', 'Run a half marathon', { startDate: '2027-04-01', deadline: '2027-04-30' });
  // A deadline makes the work start today, although `startDate` says April.
  expect([plan(run).tasks[0]?.day, plan(run).goal?.targetDate]).toEqual(['2026-11-17', '2027-04-30']);

  const steps = [
    { name: 'Outline', due: '2026-11-18' },
    { name: 'Draft', due: null },
  ];
  const essay = plan(
    intent('project', 'Essay', {
      steps,
      deadline: '2026-11-25',
      requirement: { shape: 'sessions', totalMinutes: 200 },
    }),
  );
  // 200 minutes are 4 sittings, two for each step. The outline must fit into the 17th and 18th.
  // The draft has no date, so it takes what is left up to the 24th, and its two sittings are
  // spaced out to the 19th and 22nd. With given steps, parts are counted within each step.
  expect(essay.tasks.map((t) => `${t.name} ${t.day!.slice(8)}`)).toEqual([
    'Outline (1 of 2) 17',
    'Outline (2 of 2) 18',
    'Draft (1 of 2) 19',
    'Draft (2 of 2) 22',
  ]);
  // The work for a marathon comes before its day.
  const marathon = plan(intent('outcome', 'Run a marathon', on('12-12')));
  // No deadline is set here, so the day of the event itself becomes the target.
  expect(marathon.goal!.targetDate).toBe('2026-12-12');
  expect(marathon.tasks.every((t) => t.day! < '2026-12-12')).toBe(true);
  const endless = plan(intent('outcome', 'Get fit', { deadline: '2027-06-01' }));
  // The assumed work stops growing at 12 weeks of 180 minutes, 2160 in all. That would take 44
  // sittings; 24 are laid, and the note tells that the rest was cut.
  expect(endless.tasks).toHaveLength(24);
  expect(endless.notes).toContainEqual({ code: 'cappedAtMaxOccurrences' });
});

test('what waits for somebody has a row to tick', () => {
  const label = 'Sam has confirmed the hours';
  const { tasks } = plan(
    intent('task', 'Send the invoice', { dependsOn: [{ ref: '', label, kind: 'task' }] }),
  );
  const [send, wait] = tasks;
  // The dependency came without a reference, so a row of its own is made for it, with a day and a
  // length of 5 minutes.
  expect(wait).toMatchObject({ name: `Waiting: ${label}`, kind: 'waiting', day: '2026-11-20', len: 5 });
  // The empty reference is filled with the new row's id, and that link is what `planner.blockedBy`
  // follows below.
  expect(send!.dependsOn).toEqual([{ ref: wait!.id, label, kind: 'task' }]);
  // Asks about the same task each time; only the rows and checkpoints around it differ.
  const blocked = (rows: unknown[], points: unknown[] = []) => ask('planner.blockedBy', send, rows, points);
  expect(blocked(tasks)).toEqual({ code: 'task', person: '', label });
  expect(blocked([send, { ...wait, status: 'done' }])).toBeNull();
  // A row that is gone holds nothing back: nobody could ever tick it.
  expect(blocked([send])).toBeNull();
  // The reference can also point to a checkpoint. Using the same id here lets the task be held
  // back by one without any row in the list.
  const point = { id: wait!.id, person: 'Sam', deliverable: 'hours', status: 'delayed' };
  expect(blocked([], [point])).toEqual({ code: 'checkpoint', person: 'Sam', label: 'hours' });
  // A checkpoint that is no longer needed lets the work go on, though nothing was delivered.
  expect(blocked([], [{ ...point, status: 'not_needed' }])).toBeNull();
});

test('limits, backlog, what others owe', () => {
  const games = intent('limit', 'Games', {
    requirement: { shape: 'limit', maxPerPeriod: 120, unit: 'minutes', period: 'day' },
  });
  // A limit is something to stay under, so it lays no work and takes up no hours.
  expect(plan(games)).toMatchObject({ tasks: [], goal: { kind: 'limit', hoursPerWeek: 0 } });
  // The intent asks for priority 2, but backlog work is put at 1 and gets no day.
  expect(plan(intent('backlog', 'Build a bookshelf')).tasks).toMatchObject([{ priority: 1, day: null }]);
  // A checkpoint on its own gives no plan at all, not an empty one.
  expect(plan(intent('checkpoint', 'Slides'))).toBeNull();
  // A title of blanks is trimmed away, and an intent without a title is refused.
  expect(ask('planner.planned', { kind: 'task', title: '  ' }, context)).toBeNull();
  const state = (status: string, expectedDate: string | null) =>
    ask('planner.checkpointState', { status, expectedDate }, context.today);
  // The expected day itself still counts as in time; the delay begins the day after. What has been
  // delivered stays so, however old its date.
  expect(state('pending', '2026-11-16')).toBe('delayed');
  expect(state('pending', '2026-11-17')).toBe('pending');
  expect(state('delivered', '2026-11-16')).toBe('delivered');
});

test('follow-up work hangs off each occurrence', () => {
  const { timetable } = plan(
    intent('event', 'Seminar', {
      at: '14:00',
      endAt: '16:00',
      recurrence: { freq: 'weekly', days: [4] },
    }),
  );
  const rel = { side: 'before', days: 1, each: true };
  const rule = ask<FollowRule>('planner.followRule', rel, intent('task', 'Read the paper'), 0);
  // The same rule is hung on each entry, so one description of the work serves the whole series.
  const week = timetable.map((entry) => ({ ...entry, follow: [rule] }));
  const tasks = ask<TaskOut[]>('planner.followFor', week, '2026-11-17', '2026-12-08', context);
  // The seminars are on Thursdays, the 19th, the 26th and 3 December, and each reading falls one
  // day earlier. The reading for 10 December would be on the 9th, just outside the window asked
  // for.
  expect(tasks.map((t) => `${t.name} ${t.day}`)).toEqual([
    'Read the paper 2026-11-18',
    'Read the paper 2026-11-25',
    'Read the paper 2026-12-02',
  ]);
  // Each task remembers its occurrence, and must be finished by the day of that seminar rather
  // than its own day.
  expect(tasks[0]).toMatchObject({ followOf: timetable[0]!.id, deadline: '2026-11-19' });
});

test('several readings know of each other', () => {
  const gym = intent('recurring_frequency', 'Gym', { ...weekly(10), estimateMin: 100 });
  // Both intents go in with one call, so the second is weighed with the first already counted.
  const plans = ask<Plan[]>('planner.plan', [gym, gym], context);
  // Ten times 100 minutes are 1000, which fit into 1200; the same again makes 2000, which do not.
  expect(plans.map((p) => p.capacity?.conflict)).toEqual([false, true]);
  expect(plans[1]!.capacity).toMatchObject({ requiredPerWeekMin: 1000, wouldBeMin: 2000 });
});

/**
 * The moment of completion is set to noon, well inside the day in UTC. Fields in `more` can add
 * what was really spent or how many units were done.
 */
const done = (day: string, more: object = {}) => ({
  status: 'done',
  day,
  doneAt: Date.parse(`${day}T12:00:00Z`),
  estMin: 50,
  ...more,
});

// The week begins on Monday the 16th, so the row of the 15th is not counted. Spent minutes go
// before the estimate: 40 and 50 make 90 of 180. The month in the same way leaves out 31 October.
// In the run of days the 10th stands alone and the 14th to 16th make a streak of 3, which is not
// broken by today being still open; 4 of 30 is 13 percent.
test.each<[string, object, object[], Partial<Progress> | null]>([
  [
    'minutes this week',
    { shape: 'time', period: 'week', occurrencesPerPeriod: 3, minutesPerOccurrence: 60 },
    [done('2026-11-16', { spentMin: 40 }), done('2026-11-17'), done('2026-11-15'), { day: '2026-11-18' }],
    { kind: 'time', done: 90, total: 180, period: 'week', today: { done: 50, total: 50 }, pct: 50 },
  ],
  [
    'times this month',
    { shape: 'frequency', period: 'month', occurrencesPerPeriod: 2 },
    [done('2026-11-01'), done('2026-10-31')],
    { kind: 'frequency', done: 1, total: 2, pct: 50 },
  ],
  [
    'words today',
    { shape: 'frequency', period: 'day', occurrencesPerPeriod: 500, unit: 'words' },
    [done('2026-11-17', { units: 200 })],
    { done: 200, total: 500, unit: 'words' },
  ],
  [
    'a run of days',
    { shape: 'frequency', period: 'day', targetOccurrences: 30 },
    ['10', '14', '15', '16'].map((d) => done(`2026-11-${d}`)),
    { kind: 'streak', run: { done: 4, total: 30, streak: 3 }, pct: 13 },
  ],
  ['sittings have no figures', { shape: 'sessions' }, [], null],
])('counting: %s', (_what, requirement, tasks, figures) => {
  const answer = ask('planner.progress', { id: 'g', requirement }, { tasks, usage: [] }, context);
  // A row of null expects no answer at all, which is different from an answer full of zeros.
  if (figures) expect(answer).toMatchObject(figures);
  else expect(answer).toBeNull();
});

test('counting a total and a ceiling', () => {
  const requirement = { shape: 'quantity', quantity: 20, unit: 'books' };
  // 153 days are left.
  const books = { id: 'g', requirement, endDate: '2027-04-18', doneQuantity: 3 };
  // 17 books are left for 153 days, so one is due every 9 days, and the next on the 26th.
  expect(ask('planner.progress', books, { tasks: [], usage: [] }, context)).toMatchObject({
    kind: 'quantity',
    done: 3,
    total: 20,
    unit: 'books',
    everyDays: 9,
    nextDue: '2026-11-26',
    pct: 15,
  });
  const hours = { id: 'g', requirement: { shape: 'quantity', totalMinutes: 600 }, endDate: '2026-11-21' };
  // 550 minutes are left for the five days from the 17th to the 21st, both counted, which makes
  // 110 a day.
  expect(ask('planner.progress', hours, { tasks: [done('2026-11-16')] }, context)).toMatchObject({
    unit: 'minutes',
    done: 50,
    perDayMin: 110,
  });
  const games = {
    id: 'g',
    requirement: { shape: 'limit', period: 'day', maxPerPeriod: 120, unit: 'minutes' },
  };
  const usage = [
    { id: 'g', day: '2026-11-17', amount: 90 },
    { id: 'g', day: '2026-11-17', amount: 40 },
    { id: 'g', day: '2026-11-16', amount: 500 },
    { id: 'other', day: '2026-11-17', amount: 500 },
  ];
  // Only today's amounts for this goal count: 90 and 40 are 130, over the 120 allowed. Yesterday's
  // row and the other goal's would each change the sum.
  expect(ask('planner.progress', games, { usage }, context)).toMatchObject({
    done: 130,
    total: 120,
    over: true,
  });
});

/**
 * Arbitrary values, including objects without a prototype, stand in for fields of the wrong form.
 */
const junk = fc.anything({ maxDepth: 3, withNullPrototype: true });
/**
 * The list mixes a day gone by, today, days to come and 30 February, which does not exist.
 */
const date = fc.constantFrom(
  '2026-11-10',
  '2026-11-17',
  '2026-11-20',
  '2026-12-24',
  '2027-08-01',
  '2026-02-30',
);
/**
 * Besides kind and title, fields may be absent, so combinations appear that nobody would write by
 * hand. Some values are wrong on purpose: 7 as a kind, "noon" as a time, weekdays from -1 to 8.
 * The unit "constructor" is a name that plain objects inherit, so it would show a lookup by unit
 * that finds more than its own entries.
 */
const anyIntent = fc.record(
  {
    kind: fc.constantFrom<unknown>(
      'event',
      'task',
      'project',
      'recurring_time',
      'recurring_frequency',
      'total_quantity',
      'habit',
      'limit',
      'outcome',
      'learning',
      'event_prep',
      'waiting',
      'backlog',
      7,
    ),
    title: fc.constantFrom('Thing', 'Read'),
    estimateMin: fc.oneof(fc.integer({ min: -5, max: 5000 }), junk),
    startDate: date,
    onDay: fc.boolean(),
    deadline: date,
    endDate: date,
    at: fc.constantFrom('09:00', '23:30', '24:00', 'noon'),
    endAt: fc.constantFrom('10:00', '01:00', '24:00'),
    protect: fc.boolean(),
    recurrence: fc.oneof(
      fc.record(
        {
          freq: fc.constantFrom('daily', 'weekdays', 'weekly', 'monthly', 'yearly', 'interval'),
          interval: fc.integer({ min: -1, max: 5 }),
          days: fc.array(fc.integer({ min: -1, max: 8 }), { maxLength: 3 }),
          nth: fc.integer({ min: -2, max: 6 }),
          monthDay: fc.integer({ min: -2, max: 33 }),
        },
        { requiredKeys: ['freq'] },
      ),
      junk,
    ),
    requirement: fc.oneof(
      fc.record(
        {
          shape: fc.constantFrom('sessions', 'time', 'frequency', 'quantity', 'limit'),
          period: fc.constantFrom('day', 'week', 'month', 'year'),
          minutesPerOccurrence: fc.integer({ min: 0, max: 2000 }),
          occurrencesPerPeriod: fc.integer({ min: 0, max: 600 }),
          quantity: fc.integer({ min: 0, max: 1e7 }),
          totalMinutes: fc.integer({ min: 1, max: 1e6 }),
          unit: fc.constantFrom('books', 'km', 'constructor', 'words'),
        },
        { requiredKeys: ['shape'] },
      ),
      junk,
    ),
    dependsOn: fc.oneof(fc.constant([{ ref: '', label: 'Sam' }]), junk),
    steps: fc.oneof(fc.constant([{ name: 'One' }, { name: 'Two', due: '2026-11-18' }]), junk),
    travel: fc.oneof(fc.constant({ minutes: 20, buffer: 10 }), junk),
  },
  { requiredKeys: ['kind', 'title'] },
);

test('less than a minute counts as one', () => {
  const moment = {
    ...intent('event', 'Blink', { at: '09:00', recurrence: { freq: 'daily' } }),
    estimateMin: 1e-9,
  };
  const answer = createEngine({ zone: 'UTC', uid: () => 'a' }).call('planner.planned', [moment, context]);
  // The estimate is above zero but rounds to 0, and the lower bound lifts it to 1, so the entry
  // ends a minute after it starts.
  expect('value' in answer && (answer.value as Plan).timetable[0]).toMatchObject({
    start: '09:00',
    end: '09:01',
  });
});

test('any reading gives sound records, and the same question the same answer', () => {
  // A day that does not exist either comes back from the Date as another day or makes
  // `toISOString` throw; both fail the test. Missing days are allowed.
  const realDay = (day: string | null | undefined) =>
    day == null || new Date(`${day}T00:00:00Z`).toISOString().startsWith(day);
  // The fixed seed makes each run try the same cases, so a failure can be repeated.
  fc.assert(
    fc.property(anyIntent, fc.constantFrom(0, 60, 240), (read, capacity) => {
      const when = { ...context, dailyCapacityMin: () => capacity };
      // Each call builds a new engine whose ids start again at 1; otherwise two equal plans would
      // differ in their ids.
      const answer = () => {
        let n = 0;
        return createEngine({ zone: 'UTC', uid: () => `n${++n}` }).call('planner.planned', [read, when]);
      };
      const first = answer();
      expect(answer()).toEqual(first);
      if ('error' in first) throw new Error(first.error);
      const { tasks, timetable, goal } = first.value as Plan;
      expect(new Set(tasks.map((t) => t.id)).size).toBe(tasks.length);
      // An accepted intent must lead to something: a task, an entry or at least a goal.
      expect(tasks.length + timetable.length + (goal ? 1 : 0)).toBeGreaterThan(0);
      for (const t of tasks) {
        expect(t.day === null || t.day >= context.today).toBe(true);
        expect([t.day, t.snoozeUntil, t.deadline, t.unitDue].every(realDay)).toBe(true);
        expect(t.len > 0 && t.estMin > 0 && t.sessionsTotal > 0).toBe(true);
        // The hours stop at 23, so "24:00" may not appear as the start of a task.
        if (t.at) expect(t.at).toMatch(/^([01]\d|2[0-3]):[0-5]\d$/);
      }
      for (const e of timetable) {
        // Times have two digits for hours and minutes, so text order is time order; a night passes
        // because its entry ends at "24:00".
        expect(e.end > e.start).toBe(true);
        expect(realDay(e.date)).toBe(true);
      }
    }),
    { numRuns: 1500, seed: 1 },
  );
});

test('months of a commitment: kept up it is finished in time, and nothing is ever laid twice', () => {
  const start = Date.parse('2026-11-17T07:30:00Z');
  // Day 0 is the start itself; adding whole days in UTC keeps the clock time the same.
  const dayAt = (n: number) => new Date(start + n * 86_400_000).toISOString().slice(0, 10);
  const total = fc.record({
    quantity: fc.integer({ min: 1, max: 60 }),
    unit: fc.constantFrom('books', 'videos', 'chapters', 'km'),
    days: fc.integer({ min: 3, max: 90 }),
  });
  const rate = fc.record({ times: fc.integer({ min: 1, max: 7 }), days: fc.constant(40) });
  fc.assert(
    fc.property(
      fc.oneof(total, rate),
      fc.array(fc.boolean(), { minLength: 100, maxLength: 100 }),
      fc.boolean(),
      (made, worked, diligent) => {
        // The end day is part of the span, so 3 days run from day 0 to day 2.
        const endDate = dayAt(made.days - 1);
        const read =
          'quantity' in made
            ? intent('total_quantity', 'Total', {
                endDate,
                requirement: { shape: 'quantity', quantity: made.quantity, unit: made.unit },
              })
            : intent('recurring_frequency', 'Rate', { ...weekly(made.times), endDate });
        const first = plan(read);
        // Only a run that is not diligent takes a day off, the third one.
        const skipped = diligent ? '' : dayAt(2);
        const goal = { ...first.goal!, skipDays: [skipped] };
        let tasks: (TaskOut | (TaskOut & { status: string; doneAt: number }))[] = first.tasks.filter(
          (t) => t.day !== skipped,
        );
        // Starts with the ids of the first plan, so that a later top-up cannot lay one of those
        // days again unnoticed.
        const seen = new Set(first.tasks.map((t) => t.id));
        for (let n = 0; n < made.days; n++) {
          const today = dayAt(n);
          const now = start + n * 86_400_000;
          // Unfinished rows of past days are removed before topping up, as if the day had been
          // missed. Done rows stay, because the engine counts them towards the total.
          tasks = tasks.filter((t) => (t.status as string) === 'done' || t.day! >= today);
          const more = ask<TaskOut[]>('planner.topUp', goal, tasks, { ...context, today, now });
          for (const t of more) {
            // An id holds goal and day, so a repeated one would mean that a day already dealt with
            // had been laid a second time.
            expect(seen.has(t.id), `${t.id} again`).toBe(false);
            expect(t.day! >= today && t.day! <= endDate && t.day !== skipped).toBe(true);
            seen.add(t.id);
          }
          tasks = [...tasks, ...more];
          const busy = new Set(tasks.map((t) => t.day));
          // For a rate, as many distinct days as tasks means that no day holds two of them.
          if ('times' in made) expect(busy.size).toBe(tasks.length);
          // A diligent run works every day; in the others the generated list decides. Its 100
          // entries are enough for the longest span of 90 days.
          if (diligent || worked[n]) {
            tasks = tasks.map((t) =>
              t.day === today ? { ...t, status: 'done', doneAt: now } : t,
            ) as typeof tasks;
          }
        }
        // Finishing in time is promised only to those who keep up, and only a total has a quantity
        // to compare with.
        if (!diligent || !('quantity' in made)) return;
        const units = tasks.reduce((sum, t) => sum + (t.units ?? 0), 0);
        // The units on the tasks must add up exactly: too few would mean an unfinished total, too
        // many that something was counted twice.
        expect(units).toBe(made.quantity);
      },
    ),
    { numRuns: 60, seed: 1 },
  );
});
