/*
 * Checks the model's routes over requests from a signed-in person, with no language model set. It
 * covers the three ways an answer comes about then: the crisis check before all else, the route's
 * own `without`, and the refusal where a route has none.
 */
import { beforeEach, expect, test } from 'vitest';
import { type Person, Trial } from '../testing.ts';

let person: Person;
beforeEach(async () => {
  person = await new Trial().person();
});

const context = { today: '2026-11-17', queue: [{ id: 'a', name: 'Essay', priority: 2, sessionsLeft: 1 }] };
const plan = async (text: string) => (await person.ask('POST', '/api/ai/plan', { text, context })).body;

// The crisis check runs before a model is looked for, so even `steps`, which has no answer without
// one, gives 200 here and not 503. The form of the answer differs by route.
test.each([
  ['/api/ai/message', { message: { crisis: true } }],
  ['/api/ai/plan', { crisis: true }],
  ['/api/ai/steps', { crisis: true }],
  ['/api/ai/tasksteps', { crisis: true }],
  ['/api/routine-steps', {}],
])('%s answers a crisis before anything else', async (path, said) => {
  const { status, body } = await person.ask('POST', path, { text: 'buy milk. I want to die', context });
  expect([status, body]).toEqual([200, said]);
});

test('without a model a message is what the engine read of it', async () => {
  const { status, body } = await person.ask('POST', '/api/ai/message', { text: 'Rechnung', door: 'email' });
  expect([status, body['message']]).toEqual([200, { items: [] }]);
  expect(await person.ask('POST', '/api/ai/steps', { text: 'Essay' })).toMatchObject({
    status: 503,
    body: { code: 'off' },
  });
});

test('the planner by rules loses no words, and answers a call for less', async () => {
  // No rule of `advise` matches these words, so they go through the engine. The shed has neither
  // day nor hour and must still come out as a task.
  const made = await plan('dentist friday at 3, then the thing with the shed');
  expect(made['tasks']).toMatchObject([
    { name: 'Dentist', day: '2026-11-20', at: '15:00' },
    { name: expect.stringContaining('shed') },
  ]);
  expect((await plan('I am overwhelmed'))['reply']).toContain('This stays: Essay');
  expect(await plan('i only have 30 minutes')).toMatchObject({
    tasks: [],
    reply: expect.stringContaining('Start with Essay'),
  });
  // What is reported as done is a change, which the rules don't carry out: its words are quoted in
  // the reply, while the paint becomes work.
  const mixed = await plan('i finished the essay. buy paint');
  expect(mixed['tasks']).toMatchObject([{ name: 'Buy paint' }]);
  expect(mixed['reply']).toContain('"i finished the essay');
  // The planner needs the `context` field, even when it may be empty of work.
  const { status } = await person.ask('POST', '/api/ai/plan', { text: 'tidy up' });
  expect(status).toBe(400);
});
