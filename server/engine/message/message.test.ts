/*
 * Runs the message engine on short English sentences and compares what comes out, mostly as the
 * one-line text that `written` makes of a message. A sentence is parsed, then checked; `decide`
 * says whether a question is due, `answer` puts a choice into the message, and `operations` turns
 * the result into steps for the plan. The remaining tests feed in a model's reply, match a named
 * target against candidates, and try many wordings of one change. A fixed `context` lies under
 * them all, so expected dates are plain constants.
 */
import { expect, test } from 'vitest';
import { written } from '../reading.fixture.ts';
import type { Context, Message } from '../types.ts';
import { message } from './index.ts';

/**
 * These names serve as known events and as the words put into the sentences further down. An
 * article or "my" belongs to the key here: "cancel my haircut on friday" has to come back with the
 * key "my haircut".
 */
const things = ['dentist', 'the essay', 'meeting with sam', 'yoga', 'my haircut', 'gym'];
const known = things.map((name) => ({ key: name, name, sort: 'event' as const }));
/**
 * 2026-11-17 is a Tuesday, so "Friday" must give 11-20 and "tomorrow" 11-18. At 07:30 the times in
 * most sentences are still ahead; a test that needs a passed time sets `nowHhmm` itself.
 */
const context = { today: '2026-11-17', nowHhmm: '07:30', dateOrder: 'dmy', locale: 'en' } as Context;
/**
 * Parsing and checking get the same moment, so an override such as a later clock counts in both
 * steps.
 */
const told = (said: string, more: Partial<Context> = {}): Message => {
  const moment = { ...context, ...more };
  return message.check(message.fromParse(said, moment), moment);
};

test.each([
  ['dentist on Friday', 'missingTime', '15:00', 'event "Dentist", on 11-20, at 15:00, 60m'],
  ['dentist on Friday', 'missingTime', 'later', 'event "Dentist", on 11-20, 60m ?missingTime'],
  ['buy cream for sun', 'dayOrWord', '__word', 'task "Buy cream for sun"'],
  ['buy cream for sun', 'dayOrWord', '2026-11-22', 'task "Buy cream", on 11-22'],
  ['choir Friday 3 December at 7pm', 'weekdayClash', '2026-12-04', 'event "Choir", on 12-04, at 19:00, 60m'],
  ['postpone the dentist', 'when', '2026-11-18', 'put {keys dentist, date 11-18}'],
  ['gym at ate on Friday', 'soundsLike', '08:00', 'event "Gym", on 11-20, at 08:00, 60m'],
  [
    'dinner at 6pm then gym at 5pm',
    'chronology',
    '20:00',
    'event "Dinner", on 11-17, at 18:00, 120m ; event "Gym", on 11-17, at 20:00, 60m',
  ],
  ['finish it tomorrow', 'unresolvedReference', 'keep', 'task "Finish it", on 11-18'],
])('%s: asked %s and answered %s', (said, code, choice, read) => {
  // Only the "postpone" row gets known things. Its expected text names the dentist by `keys`,
  // which needs an entry to point at.
  const before = told(said, { known: said.startsWith('postpone') ? known : [] });
  const { decision, question } = message.decide(before, {});
  expect([decision, question?.code]).toEqual(['ask', code]);
  // The answered message goes through `check` again before it is compared, so the expected text
  // also covers what the new value sets off. With "later" the `missingTime` mark stays in the
  // text, yet the last line wants no second question.
  const after = message.check(message.answer(before, question, choice), context);
  expect(written(after)).toBe(read);
  expect(message.decide(after, {}).decision).not.toBe('ask');
});

test('a time that has gone by is asked about, and "tomorrow" moves it a day', () => {
  const late = told('gym at 8am', { nowHhmm: '15:00' });
  const { question } = message.decide(late, {});
  expect(question).toMatchObject({ code: 'pastTime', provided: '08:00', options: ['tomorrow', 'keep'] });
  // No `check` runs in between: the answer by itself must move the day from 11-17 to 11-18 and
  // leave 08:00 alone.
  expect(written(message.answer(late, question, 'tomorrow'))).toBe('event "Gym", on 11-18, at 08:00, 60m');
});

test('nobody is asked more than twice, and never where nobody looks', () => {
  let now = told('dentist on Friday, haircut on Saturday, doctor on Monday');
  expect(message.decide(now, { quiet: true })).toMatchObject({ decision: 'commitWithNote', question: null });
  // Three events lack a time and two get one. The third is then still pending, but the decision
  // must be to commit with a note instead of asking a third time.
  for (let i = 0; i < 2; i++) now = message.answer(now, message.decide(now, {}).question, '10:00');
  expect(message.decide(now, {})).toMatchObject({
    decision: 'commitWithNote',
    pending: [{ code: 'missingTime' }],
  });
  expect(message.decide(told('buy milk'), {}).decision).toBe('commit');
});

test('checking twice changes nothing, and the checked message comes back on the first argument', () => {
  const parsed = message.fromParse('3 interviews at 14:00 on Friday, dentist Friday 3 December', context);
  // The copy is needed because `check` writes into its argument. Without it `once` could be the
  // very object that is checked again, and the last comparison would hold an object against
  // itself.
  const once = structuredClone(message.check(parsed, context));
  expect(parsed).toEqual(once);
  expect(message.check(parsed, context)).toEqual(once);
});

test('operations: copies one after the other, follow-up work on its series, goals where they are wanted', () => {
  const three = told('3 interviews at 14:00 on Friday');
  // Three copies that all start at 14:00 become a chain, each starting an hour after the one
  // before, with its number in the title.
  const apart = message.answer(three, three.issues[0], 'sequential');
  expect(message.operations(apart, context, {}).map((x) => [x.intent?.title, x.intent?.at])).toEqual([
    ['Interviews (1 of 3)', '14:00'],
    ['Interviews (2 of 3)', '15:00'],
    ['Interviews (3 of 3)', '16:00'],
  ]);
  // The reading must not become a second operation. It hangs on the seminar as `follow`, one day
  // before each occurrence, and the array match also fails if a further element appears.
  const series = told('seminar every Thursday 2 to 4pm, read the paper the day before each one');
  expect(message.operations(series, context, {})).toMatchObject([
    {
      type: 'add',
      intent: {
        follow: [{ rel: { side: 'before', days: 1, each: true }, intent: { title: 'Read the paper' } }],
      },
    },
  ]);
  const mixed = told('learn Spanish, call mum at 5, move gym to 7pm, help me plan my week', { known });
  // The steps keep the order of the sentence. Moving the known gym gives an `op`, while the new
  // call gives an `add`.
  expect(message.operations(mixed, context, { goals: true }).map((x) => x.type)).toEqual([
    'goal',
    'add',
    'op',
    'planner',
  ]);
});

test('what a change could mean', () => {
  // Two occurrences of one series share the group `f:5`, and the later one stands first. A matcher
  // that simply took the first entry would therefore fail below.
  const candidates = [
    { key: 't:1', group: 't:1', kind: 'task', name: 'Dentist', date: '2026-11-17', at: null },
    { key: 't:2', group: 't:2', kind: 'task', name: 'Book dentist for Mia', date: '2026-11-17', at: null },
    { key: 't:3', group: 't:3', kind: 'task', name: 'Stats essay', date: '2026-11-17', at: null },
    { key: 't:4', group: 't:4', kind: 'task', name: 'History essay', date: '2026-11-17', at: null },
    {
      key: 'f:5|2026-11-25',
      group: 'f:5',
      kind: 'fixed',
      name: 'Statistics',
      date: '2026-11-25',
      at: '10:00',
    },
    {
      key: 'f:5|2026-11-18',
      group: 'f:5',
      kind: 'fixed',
      name: 'Statistics',
      date: '2026-11-18',
      at: '10:00',
    },
  ];
  // Folds a result into one string: every option key when there is a choice, otherwise the
  // decision and its best key. The trim removes the blank that "none" would leave behind.
  const match = (target: string, targetDate?: string) => {
    const { decision, best, options } = message.matchTarget({ target, targetDate }, candidates, context);
    return decision === 'choose'
      ? `choose ${options.map((x) => x.key).join(' ')}`
      : `${decision} ${best?.key ?? ''}`.trim();
  };
  expect(match('stats essay')).toBe('sure t:3');
  expect(match('essay')).toBe('choose t:3 t:4');
  expect(match('essey')).toBe('choose t:3 t:4');
  // The full name "Dentist" wins over "Book dentist for Mia", which merely contains the word, so
  // there is nothing to choose.
  expect(match('dentist')).toBe('sure t:1');
  // No candidate is called "lecture". With a date the one fixed entry on that day is sure; without
  // a date the nearer occurrence is offered for confirmation.
  expect(match('lecture', '2026-11-18')).toBe('sure f:5|2026-11-18');
  expect(match('lecture')).toBe('confirm f:5|2026-11-18');
  expect(match('yoga')).toBe('none');
});

test('a language model points at words; what it adds of its own is left out', () => {
  // Friday, 3 o'clock and the dentist are in this text, and a bank is not. Replies below that go
  // beyond these words must lose what they add.
  const text = 'pls sort the thing with Ravi on friday at 3 and lose the dentist';
  const parse = message.fromParse(text, context);
  const read = (items: unknown[]) => message.fromModel({ items }, text, context, parse) as Message;
  const [sound] = [
    read([
      {
        quote: 'the thing with Ravi on friday at 3',
        what: 'event',
        title: 'Thing with Ravi',
        day: '2026-11-21',
        at: '15:00',
        due: '2026-12-01',
      },
      { quote: 'lose the dentist', what: 'drop', target: 'dentist' },
      { quote: 'call the bank', what: 'task' },
    ]),
  ];
  // The model said 11-21, but the quote says Friday, so 11-20 stands. The bank item is missing
  // because its quote is nowhere in the text.
  expect(written(sound!)).toBe('event "Thing with Ravi", on 11-20, at 15:00, 60m ; drop {target dentist}');
  expect(sound!.issues.map((x) => [x.code, x.field])).toEqual([
    ['overridden', 'date'],
    ['overridden', 'deadline'],
  ]);
  expect(message.summary(sound)).toMatchObject({ items: 2, overridden: 2, invented: 0 });
  // When no quote can be found, no item is left and the engine's own parse is returned in place of
  // an empty message.
  expect(written(read([{ quote: 'call the bank', what: 'task' }]))).toBe(written(parse));
  expect(read([{ quote: 'the thing with Ravi', what: 'task', at: '09:00' }]).issues).toMatchObject([
    { code: 'invented', field: 'start' },
  ]);
  // The day is the sentence's own, whether the model calls it the day or the deadline.
  const friday = {
    quote: 'the thing with Ravi on friday',
    what: 'task',
    day: '2026-11-20',
    due: '2026-11-20',
  };
  expect(read([friday]).issues).toEqual([]);
  expect(message.fromModel({ crisis: true }, text, context, parse)).toEqual({ crisis: true });
});

// Whoever says it this way or that way means the same change.
test('a thing is moved and taken off in whatever words that is said', () => {
  const moves = [
    'move T to friday at 3',
    'T got moved to friday at 3',
    'they moved T to friday at 3',
    'T is now friday at 3',
    'can we do T friday at 3 instead',
    'postpone T until friday at 3',
  ];
  const drops = [
    'cancel T on friday',
    "can't make T on friday",
    'T is cancelled on friday',
    'remove T from friday',
  ];
  // Failures are collected, so one run lists every bad sentence among the 60 (six things in ten
  // wordings) and doesn't stop at the first.
  const wrong: string[] = [];
  for (const thing of things)
    for (const way of [...moves, ...drops]) {
      const said = way.replace('T', thing);
      const op = message.fromParse(said, { ...context, known }).items[0]?.op;
      const keys = [thing];
      const wanted = moves.includes(way)
        ? { action: 'put', keys, date: '2026-11-20', start: '15:00' }
        : { action: 'miss', keys, day: '2026-11-20' };
      // Comparing as JSON makes the order of the properties count too: `action`, `keys`, then the
      // day and the time.
      if (JSON.stringify(op) !== JSON.stringify(wanted)) wrong.push(`${said}: ${JSON.stringify(op)}`);
    }
  expect(wrong).toEqual([]);
});

test('no sentence marks a medicine as taken', () => {
  // The routine is known and due today at 08:00, so the sentences have something they could be
  // matched to. Even the tick must not lead to "done".
  const known = [{ key: 'meds', name: 'Medication', sort: 'routine', day: context.today, at: '08:00' }];
  const read = (said: string) => written(message.fromParse(said, { ...context, known }));
  for (const said of [
    'took my pills',
    'meds ✅',
    'had my meds at 8',
    'took all my pills',
    'took too many pills',
    'i took a whole packet of pills',
  ])
    expect(read(said)).not.toContain('done');
});
