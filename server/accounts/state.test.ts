/*
 * Checks what the server does with a device's save of the whole account state: which saves get in,
 * which revision they receive, and which device may go on editing. The save helper sends a
 * complete, valid request, and each test overrides only the fields it is about. Refusals have an
 * order that the tests depend on: older code first, then a lease held elsewhere, then a copy that
 * would empty the account, then a wrong base. Most tests save first to set the stored revision and
 * the lease, then try a second save against them.
 */
import { describe, expect, test } from 'vitest';
import type { Fields } from '../base/fields.ts';
import { type Person, settle, Trial } from '../testing.ts';

const TASK = { id: 't1', name: 'Write the report' };
const FILLED = { schema: 1, tasks: [TASK], goals: [], books: [], log: [], memory: { starts: 0 } };

/** A save as the page sends it; what the test names goes over it. */
const save = (person: Person, given: Fields) =>
  person.ask('PUT', '/api/state', {
    data: FILLED,
    rev: Date.now() + 1000,
    base: null,
    deviceId: 'phone',
    deviceLabel: 'iPhone',
    tzMin: 120,
    ...given,
  });
const stateOf = async (person: Person) => (await person.ask('GET', '/api/state')).body;

/**
 * Builds arrays 500 levels deep, for the case that has to be refused as bad input.
 */
let nested: unknown[] = [];
for (let i = 0; i < 500; i++) nested = [nested];

describe('a save', () => {
  test('comes back whole on another device, and counts its revisions upwards', async () => {
    const trial = new Trial();
    const ana = await trial.person();
    expect(await stateOf(ana)).toEqual({ data: {}, rev: 0 });

    // The stored JSON text is put into the answer without being parsed, so quotes, U+2028, emoji
    // and nested nulls have to survive exactly as they were sent.
    const odd = { ...FILLED, name: 'Zoë 🌊 \u2028 "x"', nested: { deep: [null, 1.5, false] } };
    // The helper's base of null passes here because nothing is stored yet; over a stored copy it
    // would be refused.
    const first = await save(ana, { data: odd, rev: 5000 });
    expect(first.body).toEqual({ rev: 5000 });
    expect((await stateOf(ana))['data']).toEqual(odd);

    // A slow clock and a repeated revision still count up, so that every other device notices.
    expect((await save(ana, { rev: 10, base: 5000 })).body).toEqual({ rev: 5001 });
    // The new revision is the larger of the sent one and the stored one plus 1: max(10, 5001 + 1)
    // = 5002.
    expect((await save(ana, { rev: 10, base: 5001 })).body).toEqual({ rev: 5002 });
    // A sent revision is capped at 8.64e15. The next save still gets one more, and that sum is
    // below 2^53, so it is exact.
    expect((await save(ana, { rev: 1e300, base: 5002 })).body).toEqual({ rev: 8.64e15 });
    expect((await save(ana, { rev: 1e300, base: 8.64e15 })).body).toEqual({ rev: 8.64e15 + 1 });
    expect((await ana.ask('GET', '/api/state/rev')).body).toEqual({ rev: 8.64e15 + 1 });
  });

  // The columns are the name, what the first copy has over FILLED, what the second save has over
  // the defaults, the status, and part of the answer. The first copy is stored at revision 100, so
  // base 100 is the right one. A base of undefined vanishes from the JSON, and the server then
  // skips the comparison; null is sent and compared. Data without a schema counts as schema 0,
  // which is older than 2.
  test.each<[string, Fields, Fields, number, Fields]>([
    ['built on what is here', {}, { base: 100, rev: 200 }, 200, { rev: 200 }],
    ['built on an older copy', {}, { base: 99, rev: 200 }, 409, { server: { data: FILLED, rev: 100 } }],
    ['of a device that has seen nothing', {}, { base: null, rev: 200 }, 409, {}],
    ['taken over by force, which does not lift that', {}, { base: 99, rev: 200, force: true }, 409, {}],
    ['that takes over without a base', {}, { base: undefined, rev: 200, force: true }, 200, { rev: 200 }],
    ['by newer code', { schema: 1 }, { data: { ...FILLED, schema: 2 }, base: 100, rev: 200 }, 200, {}],
    ['by older code', { schema: 2 }, { base: 100, rev: 200 }, 426, {}],
    [
      'by code older than any number',
      { schema: 2 },
      { data: { tasks: [TASK] }, base: 100, rev: 200 },
      426,
      {},
    ],
    ['without a record', {}, { data: [], base: 100 }, 400, { code: 'badInput' }],
    ['nested without end', {}, { data: { ...FILLED, log: nested }, base: 100 }, 400, { code: 'badInput' }],
    ['without a revision', {}, { rev: '200', base: 100 }, 400, { code: 'badInput' }],
    ['by no device', {}, { deviceId: '', base: 100 }, 400, { code: 'badInput' }],
  ])('%s', async (_, before, given, status, body) => {
    const trial = new Trial();
    const ana = await trial.person();
    await save(ana, { data: { ...FILLED, ...before }, rev: 100 });
    const reply = await save(ana, given);
    expect(reply.status).toBe(status);
    expect(reply.body).toMatchObject(body);
    // A refused save must leave the stored revision as it was.
    if (status !== 200) expect((await stateOf(ana))['rev']).toBe(100);
  });

  // Makes the list in which a copy names what was removed by hand.
  const gone = (...ids: string[]) => ids.map((id) => ({ id, at: 1 }));
  // What a fresh device holds: it has meals, but no task, goal, book, log entry or start, so it
  // does not count as filled.
  const SEEDED = { schema: 1, meals: ['Oats'], memory: { starts: 0 }, log: [], tasks: [] };
  // Removal by hand excuses an empty copy only if each lost thing is named in the list of its own
  // kind: with t1 and t2 stored, naming t1 is not enough, and a goal named in tasksGone does not
  // count. Log entries or starts cannot be excused at all.
  test.each<[string, Fields, Fields, number]>([
    ['a fresh device over a task', FILLED, SEEDED, 409],
    ['a fresh device over nothing but a log', { log: [{ at: 1 }] }, SEEDED, 409],
    ['a fresh device over nothing but starts', { memory: { starts: 3 } }, SEEDED, 409],
    ['a fresh device over a fresh device', SEEDED, SEEDED, 200],
    ['the last task removed by hand', FILLED, { ...SEEDED, tasksGone: gone('t1') }, 200],
    [
      'one of two removed, the other missing',
      { tasks: [TASK, { id: 't2' }] },
      { ...SEEDED, tasksGone: gone('t1') },
      409,
    ],
    [
      'a goal removed as if it were a task',
      { goals: [{ id: 'g' }] },
      { ...SEEDED, tasksGone: gone('g') },
      409,
    ],
    [
      'everything removed after work was done',
      { ...FILLED, memory: { starts: 1 } },
      { ...SEEDED, tasksGone: gone('t1') },
      409,
    ],
    ['garbage over a task', FILLED, { tasks: 'x', memory: 7, log: { a: 1 }, tasksGone: [null, 'x'] }, 409],
  ])('that would empty the account: %s', async (_, before, after, status) => {
    const trial = new Trial();
    const ana = await trial.person({ state: before });
    const { rev } = await stateOf(ana);
    // Neither the right base nor force gets past it.
    const reply = await save(ana, { data: { schema: 1, ...after }, base: rev, force: true });
    expect(reply.status).toBe(status);
    if (status === 409) {
      // The refusal carries the stored copy and its revision, so the device can take that over
      // instead.
      expect(reply.body).toMatchObject({ code: 'would_empty', server: { data: before, rev } });
      // A base of null is wrong as well, but the emptying is reported first, so the code stays
      // would_empty.
      expect(await save(ana, { data: { schema: 1, ...after }, base: null })).toMatchObject({
        status: 409,
        body: { code: 'would_empty' },
      });
      expect((await stateOf(ana))['data']).toEqual(before);
    }
  });

  test('of two built on the same copy, one gets in', async () => {
    const trial = new Trial();
    const ana = await trial.person({ state: FILLED });
    const { rev } = await stateOf(ana);
    // force gets each of them past the lease, so that only the base decides. Writes run one after
    // another: the first raises the revision, and the other two no longer match it.
    const both = ['phone', 'laptop', 'tablet'].map((deviceId) =>
      save(ana, { base: rev, deviceId, force: true }),
    );
    expect((await Promise.all(both)).map(({ status }) => status).sort()).toEqual([200, 409, 409]);
  });

  test('too big is refused, whether or not it says how big it is', async () => {
    const trial = new Trial();
    const ana = await trial.person();
    // 1,100,000 characters exceed the 1,048,576 bytes allowed for the data, though the request as
    // a whole stays below the route's 1280 kb.
    const data = { ...FILLED, notes: 'x'.repeat(1_100_000) };
    expect((await save(ana, { data })).status).toBe(413);
    // A stream has no length to announce. With 300,000 characters more it also goes past the
    // route's 1280 kb.
    const stream = new Blob([JSON.stringify({ data, more: 'x'.repeat(300_000) })]).stream();
    const init = {
      method: 'PUT',
      body: stream,
      duplex: 'half',
      headers: { Authorization: `Bearer ${ana.token}` },
    };
    expect((await trial.app.request('/api/state', init as RequestInit)).status).toBe(413);
  });
});

describe('the lease', () => {
  test('keeps a second device from editing until the first has been quiet for a minute', async () => {
    const trial = new Trial();
    const ana = await trial.person();
    trial.pass(0);
    const now = trial.services.clock.now();
    await save(ana, { rev: now });
    expect((await stateOf(ana))['lease']).toEqual({ device: 'phone', label: 'iPhone' });
    const laptop = { deviceId: 'laptop', deviceLabel: 'computer' };

    // now + 5 is above the last sent revision, which makes this an edit, and the phone holds the
    // lease.
    const refused = await save(ana, { ...laptop, rev: now + 5, base: now });
    expect(refused).toMatchObject({ status: 423, body: { holder: 'iPhone' } });

    // Today's plan worked out anew carries the old revision: let in, and the phone stays in charge.
    expect((await save(ana, { ...laptop, rev: now, base: now })).body).toEqual({ rev: now + 1 });
    expect((await stateOf(ana))['lease']).toMatchObject({ device: 'phone' });

    // Listening starts after the saves, so their hints are not in the list.
    const { heard, close } = await trial.listen(ana.token);
    trial.pass(59_000);
    await settle();
    expect(heard).toEqual(['ready {}']);
    // 61 seconds after the phone's save its lease has run out, and the hint names the device that
    // lost it.
    trial.pass(2000);
    await settle();
    expect(heard).toEqual(['ready {}', 'state {"deviceId":"phone"}']);
    close();
    // The same edit as the refused one, with the base moved on to now + 1, gets in and takes the
    // lease.
    expect((await save(ana, { ...laptop, rev: now + 5, base: now + 1 })).status).toBe(200);
    expect((await stateOf(ana))['lease']).toMatchObject({ device: 'laptop' });
  });

  test('can be taken over, given back by a beacon, and is not kept by a page on its way out', async () => {
    const trial = new Trial();
    const [ana, ben] = [await trial.person(), await trial.person()];
    const leaseOf = async (person: Person) => (await stateOf(person))['lease'];
    await save(ana, { rev: 100 });
    // The base is right, so force has only the phone's lease to overcome.
    await save(ana, { rev: 200, base: 100, deviceId: 'laptop', force: true });
    expect(await leaseOf(ana)).toMatchObject({ device: 'laptop' });

    await save(ben, { rev: 100, deviceId: 'his' });
    // A beacon: no token, and nothing about it is ever refused.
    for (const [body, type] of [
      ['{"deviceId":"phone"}', 'application/json'],
      ['{"deviceId"', 'application/json'],
      ['hello', 'text/plain'],
    ])
      expect((await trial.ask('POST', '/api/state/release', body, { 'Content-Type': type! })).body).toEqual(
        {},
      );
    expect(await leaseOf(ana)).toMatchObject({ device: 'laptop' });
    // Without a token the device id alone finds the lease, whichever account it belongs to.
    await trial.ask('POST', '/api/state/release', { deviceId: 'laptop' });
    expect(await leaseOf(ana)).toBeUndefined();
    expect(await leaseOf(ben)).toMatchObject({ device: 'his' });
    // With a token it reaches that account alone.
    await ana.ask('POST', '/api/state/release', { deviceId: 'his' });
    expect(await leaseOf(ben)).toMatchObject({ device: 'his' });

    // A leaving page still gets its save in, but gives up the lease instead of renewing it.
    await save(ana, { rev: 300, base: 200, leaving: true });
    expect(await leaseOf(ana)).toBeUndefined();
  });
});

test('the chosen language reaches the other devices, with a stamp that never repeats', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  trial.pass(0);
  const { heard, close } = await trial.listen(ana.token);
  const choose = (language: string, locale: string) =>
    ana.ask('POST', '/api/user/locale', { language, locale });
  const first = (await choose('de', 'de-AT')).body['at'] as number;
  const second = (await choose('en', 'en-GB')).body['at'] as number;
  // Holds even if the clock has not moved between the two, since a stamp is at least the previous
  // one plus 1.
  expect(second).toBeGreaterThan(first);
  for (const [language, locale] of [
    ['xx', 'xx-XX'],
    ['en', 'sync'],
  ] as const)
    expect((await choose(language, locale)).status).toBe(400);
  // The refused choices left the stored locale and its stamp alone, and they add no hint below.
  expect((await stateOf(ana))['chosenLocale']).toEqual({ locale: 'en-GB', at: second });
  await settle();
  // Without a device, or the device that chose would not look.
  expect(heard).toEqual(['ready {}', 'state {}', 'state {}']);
  close();
});
