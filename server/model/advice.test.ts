/*
 * Checks the advice given by plain rules, first through `advise` alone and then through
 * `planByRules` with a real engine behind it. The tests hand over a queue of open work and a fixed
 * `today`, and compare the moves and the English reply. Texts come from the real word list, so a
 * changed wording breaks these tests as well as a changed rule. Tuesday 17 November 2026 is today
 * nearly throughout, which makes Monday the 23rd the day that work is put off to.
 */
import { expect, test } from 'vitest';
import { Words } from '../base/words.ts';
import { createEngine } from '../engine/index.ts';
import { advise } from './advice.ts';
import { planByRules } from './ai-rules.ts';

const words = new Words(null);
const sayings: Parameters<typeof advise>[2] = {
  language: 'en',
  say: (key, values) => words.say('en', `v2.advice.${key}`, values),
};

test('advice without a language model', () => {
  // Two sittings left and no hours count as 100 minutes; without a `day` the work counts as
  // today's.
  const open = (id: string, more: object = {}) => ({ id, name: id, priority: 2, sessionsLeft: 2, ...more });
  const queue = [
    open('Essay', { deadline: '2026-11-19' }),
    open('Garage'),
    open('Email', { sessionsLeft: 1 }),
    open('Rent', { priority: 3 }),
    open('Blog'),
  ];
  const said = (text: string) => advise(text, { today: '2026-11-17', queue }, sayings);
  // Essay stays for its deadline before the 30th, Rent for its priority, and Email as the shortest
  // work of today, 50 minutes against 100.
  expect(said('I am burnt out. Cut this week back to the minimum.')).toEqual({
    edits: ['Garage', 'Blog'].map((id) => ({ id, action: 'move', day: '2026-11-23' })),
    reply: 'This stays: Essay, Email, and Rent. This can wait until Monday 23 November: Garage and Blog.',
  });
  // Essay has a deadline and is left out. Sorted by priority the rest is Rent, Garage, Email,
  // Blog, two a day: the first pair stays on the 17th and so isn't among the edits, the second
  // goes to the 18th.
  expect(said('Plan the coming week around what I already have on.')).toMatchObject({
    edits: [
      { id: 'Email', day: '2026-11-18' },
      { id: 'Blog', day: '2026-11-18' },
    ],
  });
  // The first work of today is named. Essay has 100 minutes left, but one sitting is 50, and the
  // time somebody says they have takes the place of that 50.
  expect(said('what should I do now?')).toMatchObject({ reply: 'Start with Essay, for 50 minutes.' });
  expect(said('i have 15 minutes')).toMatchObject({ reply: 'Start with Essay, for 15 minutes.' });
  expect(said('Help me plan this whole semester.')).toMatchObject({ edits: [] });
  // Null hands the words on to the message layer, so ordinary tasks must not match a rule.
  expect(said('buy milk')).toBeNull();
});

test('a lighter week', () => {
  const open = (id: string, more: object = {}) => ({ id, name: id, priority: 2, sessionsLeft: 1, ...more });
  const lighter = (queue: object[], today = '2026-11-17') =>
    advise('I am worn out. Make this week lighter', { today, queue }, sayings)!;
  // Work of later days is seen as well, an appointment keeps its day, and no Monday gets all of it.
  const queue = [
    open('1', { name: 'Essay (1 of 2)', deadline: '2026-11-20' }),
    open('Dentist', { at: '16:00' }),
    open('2', { name: 'Essay (2 of 2)', deadline: '2026-11-20', day: '2026-11-19' }),
    ...['a', 'b', 'c', 'd'].map((id) => open(id, { day: '2026-11-18' })),
  ];
  // Monday takes three, so `d` falls on Tuesday. Both sittings of Essay are due before the 30th
  // and stay, named once; Dentist has an hour and isn't named at all.
  const { edits, reply } = lighter(queue);
  expect(edits.map(({ id, day }) => `${id} ${day}`)).toEqual([
    'a 2026-11-23',
    'b 2026-11-23',
    'c 2026-11-23',
    'd 2026-11-24',
  ]);
  expect(reply).toBe('This stays: Essay. This can wait until Monday 23 November: a, b, c, and d.');
  expect(lighter(queue.slice(0, 3))).toEqual({
    edits: [],
    reply: 'This stays: Essay. Nothing else can wait, so your plan stays as it is.',
  });
  // What is late isn't all that stays.
  const late = open('Post', { deadline: '2026-11-12' });
  // A deadline that has passed counts as none, so Post may wait. All three are equally short and
  // the sort is stable, so Essay, the first, is also the small one that stays.
  expect(lighter([open('Essay', { priority: 3 }), late, open('a')]).reply).toBe(
    'This stays: Essay. This can wait until Monday 23 November: Post and a.',
  );
  // One sitting a day of what goes on then, in their order.
  const essay = [18, 19, 23, 24, 27].map((day, i) =>
    open(`${i + 1}`, { name: `Essay (${i + 1} of 5)`, deadline: '2026-12-10', day: `2026-11-${day}` }),
  );
  // Sittings 1 and 2 first get the free 25th and 26th, beside 3, 4 and 5 on the 23rd, 24th and
  // 27th. Then the five days are sorted and dealt out in order, so 3 and 4 move too, while 5 keeps
  // the 27th and yields no edit.
  expect(lighter(essay).edits.map(({ id, day }) => `${id} ${day}`)).toEqual([
    '1 2026-11-23',
    '2 2026-11-24',
    '3 2026-11-25',
    '4 2026-11-26',
  ]);
  // On a Saturday the week that comes is meant.
  expect(lighter([open('a', { day: '2026-11-24' }), open('b')], '2026-11-21').edits[0]).toMatchObject({
    id: 'a',
    day: '2026-11-30',
  });
});

test('of the day that was said only that one gets lighter, and what can wait is named without being moved', () => {
  const open = (id: string, day: string) => ({ id, name: id, priority: 2, sessionsLeft: 1, day });
  const queue = [
    open('a', '2026-11-17'),
    open('b', '2026-11-17'),
    open('c', '2026-11-18'),
    open('d', '2026-11-18'),
  ];
  // All four are equally long, so the first one of the day in question is the small one that
  // stays: `a` for today or the week, `c` for Wednesday.
  const said = (text: string) => advise(text, { today: '2026-11-17', queue }, sayings);
  const moved = (text: string) => said(text)?.edits.map(({ id }) => id);
  expect(moved('Cut back today')).toEqual(['b']);
  expect(moved('Cut back wednesday')).toEqual(['d']);
  expect(moved('Cut back this week')).toEqual(['b', 'c', 'd']);
  expect(said('What can wait this week?')).toEqual({ edits: [], reply: said('Cut back this week')?.reply });
});

test('revision begins with the exams that stand in the plan', async () => {
  let ids = 0;
  const engine = createEngine({ zone: 'Europe/Berlin', uid: () => `${++ids}` });
  // Answers in the form that `AskEngine` asks for: one value for each call, in the same order,
  // null where the engine gave none.
  const ask = async (calls: { fn: string; args: unknown[] }[]) =>
    calls.map(({ fn, args }) => (engine.call(fn, args) as { value?: unknown }).value ?? null);
  const exam = { id: 'e', name: 'Statistics exam', day: '2026-11-24', at: '10:00' };
  const dentist = { id: 'd', name: 'Dentist', day: '2026-11-20', at: '09:00' };
  const planned = (queue: object[]) =>
    planByRules('Plan my exam revision', { today: '2026-11-17', queue }, ask, sayings);
  const laid = await planned([dentist, exam]);
  expect(laid['reply']).toBe('Your plan holds the revision for Statistics exam.');
  expect(laid['tasks']).not.toEqual([]);
  // What prepares for it stands there already
  const revision = { id: 'r', name: 'Statistics exam: review and recall', day: '2026-11-23' };
  // A second name that begins with the exam's counts as its preparation. Nothing is laid twice,
  // yet the reply is the same.
  expect(await planned([exam, revision])).toMatchObject({ tasks: [], reply: laid['reply'] });
  // A dentist isn't read as something to prepare for, so the answer falls back to the advice that
  // asks for the exams.
  expect((await planned([dentist]))['reply']).toMatch(/^Tell me each exam/);
});
