/*
 * Tests extra protection, requests for access to an account, and the keeping of usage events, by
 * sending requests to a `Trial` as one person, another or nobody. Time moves on with `trial.pass`,
 * so birthdays and the end of an access come without waiting. Most checks read the answers; those
 * on events look straight into the store, since a dropped event is still answered with 200. Steps
 * within a test build on each other, so their order matters.
 */
import { describe, expect, test } from 'vitest';
import { settle, Trial } from '../testing.ts';

/**
 * An average year, so a birthday worked out from it can be a day off. The ages used below stay
 * weeks or months away from the limits they test.
 */
const YEAR = 365.25 * 86_400_000;
const bornYearsAgo = (trial: Trial, years: number) =>
  new Date(trial.services.clock.now() - years * YEAR).toISOString().slice(0, 10);

describe('extra protection', () => {
  test('is anybody’s choice, takes two consents back, and refuses them', async () => {
    const trial = new Trial();
    const ana = await trial.person({ email: 'a@example.org', confirmed: true });
    const consent = (kind: string) => ana.ask('POST', '/api/consent', { kind, granted: true });
    const safe = (on: boolean) => ana.ask('POST', '/api/age/minor-safe', { on });
    const account = async () => (await ana.ask('GET', '/api/auth/export?only=account')).body['account'];
    await consent('analytics');
    expect(await account()).toMatchObject({ ga_consent: true, ga_at: expect.any(String) });
    expect((await safe(true)).body).toEqual({ isMinor: true });
    // `minor_by_age` stays false because the protection was chosen: neither a date of birth nor a
    // store's word makes this person a minor.
    expect(await account()).toMatchObject({ ga_consent: false, is_minor: true, minor_by_age: false });
    for (const kind of ['analytics', 'marketing'])
      expect((await consent(kind)).body).toMatchObject({ code: 'minorSafe' });
    expect((await safe(false)).body).toEqual({ isMinor: false });
  });

  test('by age ends on the 18th birthday, which an open page hears of', async () => {
    const trial = new Trial();
    // 17.9 years leaves about 37 days to the birthday. The 73 days that pass below end about as
    // long after it.
    const teen = await trial.person({ dob: bornYearsAgo(trial, 17.9) });
    expect((await teen.ask('POST', '/api/age/minor-safe', { on: false })).body).toMatchObject({
      code: 'under18',
    });
    const page = await trial.listen(teen.token);
    await settle();
    // Forgets what the page heard on connecting, so that what is left comes from the time that
    // passes.
    page.heard.length = 0;
    trial.pass(0.2 * YEAR);
    await settle();
    // Exactly one hint is expected: each look covers the time since the one before, and picks
    // whoever was a minor at its start and isn't at its end.
    expect(page.heard.filter((hint) => !hint.startsWith('challenges'))).toEqual(['account {}']);
    expect((await teen.ask('GET', '/api/auth/me')).body).toMatchObject({
      user: { isMinor: false, minorByAge: false },
      adult_since: expect.any(String),
    });
  });

  test('by what a store says takes a date of birth that fits it, once', async () => {
    const trial = new Trial();
    const teen = await trial.person({ username: 'teen' });
    const say = async (years: number) =>
      (await teen.ask('POST', '/api/age/dob', { dob: bornYearsAgo(trial, years) })).status;
    // The age would fit, but no store has said anything yet, so there is no band to hold it
    // against.
    expect(await say(16.5)).toBe(409);
    const signal = async (band: string) =>
      (await teen.ask('POST', '/api/age/signal', { source: 'play', band })).body['minorByAge'];
    expect([await signal('18plus'), await signal('16to17')]).toEqual([false, true]);
    expect((await teen.ask('GET', '/api/auth/me')).body['user']).toMatchObject({ minorByAge: true });
    // '16to17' takes ages from 16 up to but not including 18, so 19 is refused and 16.5 is stored.
    expect([await say(19), await say(16.5)]).toEqual([409, 200]);
    expect((await teen.ask('GET', '/api/auth/export')).body['account']).toHaveProperty('adult_on');
    trial.pass(2 * 86_400_000);
    // 16.6 fits the band too; it is refused because a date of birth is already there.
    expect(await say(16.6)).toBe(409);
  });
});

test('an account is open to somebody who helps for a day after a yes, or until it is stopped', async () => {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana' });
  const ben = await trial.person();
  const ask = async () =>
    (await trial.ask('POST', '/test/access', { username: 'ana', admin_email: 'h@example.org', reason: 'x' }))
      .body['id'];
  const send = (what: string, body: object, as = ana) => as.ask('POST', `/api/access-requests/${what}`, body);
  // Counts as [granted, pending], seen by the account's owner.
  const open = async () => {
    const { granted, pending } = (await ana.ask('GET', '/api/access-requests')).body;
    return [(granted as object[]).length, (pending as object[]).length];
  };
  const first = await ask();
  const second = await ask();
  // To somebody else the request might as well not exist: the answer is 404, and it stays pending.
  expect((await send('answer', { id: first, approve: true }, ben)).status).toBe(404);
  await send('answer', { id: first, approve: true });
  expect(await open()).toEqual([1, 1]);
  await send('answer', { id: second, approve: false });
  // The status isn't looked at here; the count that follows shows that the access still stands.
  await send('revoke', { id: first }, ben);
  expect(await open()).toEqual([1, 0]);
  await send('revoke', { id: first });
  expect(await open()).toEqual([0, 0]);
  await send('answer', { id: await ask(), approve: true });
  // One millisecond more than a day, counted from the yes.
  trial.pass(24 * 3_600_000 + 1);
  expect(await open()).toEqual([0, 0]);
});

test('of usage events only known names are kept, with counts, flags and words beside them', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  const send = (events: unknown, as = ana) =>
    as.ask('POST', '/api/events', { events, ctx: { session: 's1', platform: 'web', tz: 'call my mother' } });
  const kept = () => trial.services.store.all('select name, props, session, tz from event');
  const at = { h: 9, d: 1 };
  // Just the third event survives. 'hello' is no known name, 'toString' is one that every plain
  // object inherits, and the last has an hour that is no number. Of the third, the free text under
  // `name` and the list are dropped.
  await send([
    { name: 'hello', props: {}, ...at },
    { name: 'toString', props: {}, ...at },
    {
      name: 'task_added',
      props: { count: 2, manual: true, cat: 'Study', name: 'Call my mother', list: ['x'] },
      ...at,
    },
    { name: 'task_added', props: {}, h: 'x', d: 1 },
  ]);
  const row = {
    name: 'task_added',
    props: '{"count":2,"manual":true,"cat":"Study"}',
    session: 's1',
    tz: null,
  };
  expect(kept()).toEqual([row]);
  // From here on the same person's events are answered as before, but no longer kept.
  await ana.ask('POST', '/api/age/minor-safe', { on: true });
  await send([{ name: 'task_completed', props: {}, ...at }]);
  expect((await send('nonsense')).status).toBe(200);
  expect(kept()).toEqual([row]);
  // A visit to the demonstration, by nobody: one event at a time, and only its own.
  const seen = { name: 'demo_tab_viewed', props: { tab: 'plan' }, ...at };
  // Two events sent at once leave one row; a name from outside the demonstration and a body that
  // is no list leave none.
  for (const events of [[seen, seen], [{ name: 'task_added', props: {}, ...at }], 'nonsense'])
    expect((await trial.ask('POST', '/api/demo/events', { events })).status).toBe(200);
  expect(kept().slice(1)).toEqual([
    { name: 'demo_tab_viewed', props: '{"tab":"plan"}', session: null, tz: null },
  ]);
});
