/*
 * Holds the reading of sentences to known answers, all for one fixed morning. Tables and single
 * cases come first: a text goes in, and its days, clauses or intent are compared with what is
 * written beside it. Then sentences are thrown together at random and checked only for soundness,
 * since nobody can say what they mean. Last, the same thing, day and hour are put in different
 * orders and must read alike. The cases share nothing but the constant context, so they can run in
 * any order.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { clockMinute, dayNumber } from '../days.ts';
import { message } from '../message/index.ts';
import type { Intent } from '../types.ts';
import { intent } from './index.ts';

/**
 * A Tuesday: "Friday" is the 20th and "tomorrow" the 18th. Another day here moves nearly all the
 * expected dates below.
 */
const context = { today: '2026-11-17', nowHhmm: '07:30', dateOrder: 'dmy' };

// "Oct 20" is already past on 17 November, so it means next year's. "From 10 to 1" has to end
// after it begins, hence 13:00. A Friday that is over gives no day at all.
test.each([
  ['', [], null, null],
  ['Oct 20', ['2027-10-20'], null, null],
  ['tomorrow at half past 3', ['2026-11-18'], '15:30', null],
  ['from 10 to 1 on Friday', ['2026-11-20'], '10:00', '13:00'],
  ['by the end of next week', ['2026-11-27'], null, null],
  ['the report from last Friday', [], null, null],
])('days and times of "%s"', (text, days, at, end) => {
  expect(intent.read(text, context)).toEqual({ dates: days.map((day) => ({ day })), clock: { at, end } });
});

test('clauses, with the day a sentence is about', () => {
  // Lunch names no day and carries the seminar's, 18 November. The reading is tied to the seminar
  // by `rel` instead, one day before, and those words leave its `clean`. `text` keeps the comma
  // and the "and", so the pieces still cover the whole sentence.
  expect(
    intent.split(
      'Tomorrow I have a seminar at 10, lunch with Ida at 1 and read the paper the day before',
      context,
    ),
  ).toEqual([
    { text: 'Tomorrow I have a seminar at 10', clean: 'Tomorrow I have a seminar at 10' },
    { text: ', lunch with Ida at 1', clean: 'lunch with Ida at 1', carryDay: '2026-11-18' },
    {
      text: 'and read the paper the day before',
      clean: 'read the paper',
      rel: { side: 'before', days: 1, each: false },
    },
  ]);
});

test('what is said of several days or hours is one thing on each of them', () => {
  const days = (said: string) =>
    intent.split(said, context).map((one) => `${one.clean} ${one.carryDay ?? ''}`.trim());
  // Two days make two clauses, and both get the hours that were said once. Their day moves from
  // the words into `carryDay`; the essay, with a single day, keeps its own in the words.
  expect(days('essay by friday, bar thursday and saturday 6pm to midnight')).toEqual([
    'essay by friday',
    'bar 6pm to midnight 2026-11-19',
    'bar 6pm to midnight 2026-11-21',
  ]);
  // The heading "exams" is handed to each entry behind it, in the singular, until a clause comes
  // that is no exam.
  expect(days('exams 5 feb stats 10am, 9 feb law, essay by friday')).toEqual([
    'stats exam 5 feb at 10am',
    'law exam 9 feb',
    'essay by friday',
  ]);
});

test('the words may be a model’s, the facts are the sentence’s', () => {
  const model = {
    intent: {
      title: 'Statistics essay',
      cat: 'Study',
      deadline: '2026-12-01',
      estimateMin: 300,
      steps: [{ name: 'Outline' }],
    },
  };
  const { intent: read, overrides } = intent.reconcile(model, 'stats essay due Friday', context);
  // Friday, the 20th, beats the model's 1 December. Length and steps, on which the sentence is
  // silent, stay the model's, and a step without a day gets null.
  expect(read).toMatchObject({
    title: 'Statistics essay',
    deadline: '2026-11-20',
    estimateMin: 300,
    steps: [{ name: 'Outline', due: null }],
  });
  // Only the deadline is reported: a title in other words is no contradiction.
  expect(overrides).toEqual([{ field: 'deadline', said: '2026-11-20', model: '2026-12-01' }]);
  expect(intent.reconcile(null, 'stats essay due Friday', context)).toMatchObject({
    intent: { title: 'Stats essay' },
    overrides: [],
  });
});

// Hours become minutes: 4 give 240. For a counted total they are shared out, so 60 hours over 12
// books are 300 minutes a book, while 5000 words stay one project of 360. `due` ends a repeated or
// counted thing as `endDate` and is a `deadline` otherwise.
test.each([
  [
    { what: 'write the intro', due: '2026-12-01', hours: 4, mine: true },
    { kind: 'project', estimateMin: 240, deadline: '2026-12-01' },
  ],
  [
    { what: 'send the slides', hours: 0.5, mine: true },
    { kind: 'task', estimateMin: 30 },
  ],
  [
    { what: 'gym three times a week', due: '2026-12-31', mine: true },
    { kind: 'recurring_frequency', endDate: '2026-12-31' },
  ],
  [
    { what: 'read 12 books', due: '2026-12-31', hours: 60, mine: true },
    { kind: 'total_quantity', endDate: '2026-12-31', requirement: { quantity: 12 }, estimateMin: 300 },
  ],
  [
    { what: 'write 5000 words', due: '2026-12-31', hours: 6, mine: true },
    { kind: 'project', deadline: '2026-12-31', estimateMin: 360 },
  ],
  [
    { what: 'the data', due: '2026-12-01', mine: false },
    { kind: 'checkpoint', title: 'Data', deadline: '2026-12-01' },
  ],
])('a row of a shared goal: %j', (row, read) => {
  expect(intent.fromRow(row, context)).toMatchObject(read);
});
test('a row without work is none', () => expect(intent.fromRow({ what: ' ' }, context)).toBeNull());

// Whatever is said, what comes out can be planned: real days, real times, a title that fits a button.
const PARTS = (
  'buy milk|essay|gym|dentist|the report for Sam|call mum|read 12 books|tomorrow|on Friday|next week|the 31st|by June|due Monday|' +
  'every Monday|every 3 days|twice a week|a day|daily|at 3|from 10 to 1|at half past 6|before noon|tonight|for an hour|1h30|and|then|,|;|\n|' +
  'once Sam has confirmed|at most 2 hours|urgent|someday|cancel|move|to|until Christmas|before the exam on 15 December|30 February|25:00|' +
  'https://meet.example.org/a|the day before each one|(|"|)|12/13|100000|keep|free|constructor|明日|🙂|a very long name of something nobody could ever keep in mind'
).split('|');
const isDay = (day: string | undefined): boolean => day === undefined || dayNumber(day) !== null;
/**
 * An empty time passes, because a window open on one side, as in "before noon", has '' there.
 */
const isClock = (time: string | undefined): boolean => !time || clockMinute(time) !== null;

test('every reading is sound', () => {
  const sentence = fc
    .array(fc.constantFrom(...PARTS), { minLength: 1, maxLength: 12 })
    .map((x) => x.join(' '));
  // The fixed seed gives the same 2000 runs each time, so a failure can be repeated. The days
  // include the last of a year and a leap day, where counting on crosses a border.
  fc.assert(
    fc.property(sentence, fc.constantFrom('2026-11-17', '2026-12-31', '2028-02-29'), (said, today) => {
      const read = message.fromParse(said, { ...context, today });
      for (const item of read.items) {
        if (item.op || item.planner) continue;
        const i = item.intent as Intent;
        expect(i.title.trim()).not.toBe('');
        expect(i.title.length).toBeLessThanOrEqual(60);
        expect(i.title.split(' ').length).toBeLessThanOrEqual(8);
        // `dueAt` is a day, a "T" and a time: the first ten characters are the day, and the time
        // starts at the eleventh index.
        expect([i.startDate, i.deadline, i.endDate, i.dueAt?.slice(0, 10)].every(isDay)).toBe(true);
        expect(
          [i.at, i.endAt, i.dueAt?.slice(11), ...(i.windows ?? []).flatMap((w) => [w.from, w.to])].every(
            isClock,
          ),
        ).toBe(true);
        expect(i.estimateMin ?? 1).toBeGreaterThan(0);
        // Days written year first compare as text in calendar order. A missing one counts as today
        // and passes.
        expect((i.startDate ?? today) >= today && (i.deadline ?? today) >= today).toBe(true);
      }
    }),
    { numRuns: 2000, seed: 1 },
  );
});

// Nobody keeps to an order: the thing, its day, its hour and its length stand where they came to mind.
test('a day, an hour and a length are found wherever they stand', () => {
  const things = ['dentist', 'call mum', 'lunch with Sam', 'send invoice', 'babysitting'];
  const days = [
    ['tomorrow', '2026-11-18'],
    ['fri', '2026-11-20'],
    ['3 dec', '2026-12-03'],
    ['the 25th', '2026-11-25'],
    ['next monday', '2026-11-23'],
  ] as const;
  // Without am or pm, 2:30 is in the afternoon but 10.30 in the morning. Of "from 1 to 3" only the
  // start is compared.
  const hours = [
    ['at 3', '15:00'],
    ['2:30', '14:30'],
    ['10.30', '10:30'],
    ['at half past 2', '14:30'],
    ['from 1 to 3', '13:00'],
  ] as const;
  const orders = ['T D H', 'T H D', 'D T H', 'D H T', 'H T D'];
  const wrong: string[] = [];
  for (const title of things)
    for (const [day, startDate] of days)
      for (const [hour, at] of hours)
        for (const order of orders) {
          // Each `replace` takes the first such letter it meets, also inside what was just put in.
          // So titles may hold no capital D or H, and days no capital H.
          const said = order.replace('T', title).replace('D', day).replace('H', hour);
          const read = intent.interpret(said, context);
          // A clause that could not be read gives null, whose missing title already differs, so
          // the later fields are not touched.
          if (
            read?.title.toLowerCase() !== title.toLowerCase() ||
            read.startDate !== startDate ||
            read.at !== at
          )
            wrong.push(said);
        }
  for (const title of things)
    for (const [day, startDate] of days)
      for (const said of [`${title} 45 mins ${day}`, `${day} ${title} 45 mins`, `${title} ${day} 45 mins`]) {
        const read = intent.interpret(said, context);
        if (read?.estimateMin !== 45 || read.startDate !== startDate) wrong.push(said);
      }
  // Misread sentences are gathered first, so that one failure lists them all.
  expect(wrong).toEqual([]);
});
