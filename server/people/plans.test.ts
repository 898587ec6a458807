/*
 * Plays several people against the plan routes and checks what each of them gets back and then
 * sees in their own list. Each test builds its own crew on a new `Trial`, so no plan or friendship
 * carries over from one test to the next. Time is moved by hand through `trial.pass`, which lets
 * the tests compare exact instants and step right up to a deadline. The tests on planning ahead go
 * through `diaries`, which takes a crew, sets the clock to a known Monday and saves two people's
 * weeks before anything is asked.
 */
import { describe, expect, test } from 'vitest';
import type { Fields } from '../base/fields.ts';
import { type Person, settle, Trial } from '../testing.ts';

const MIN = 60_000;

/** Ana knows Bo and Cy, who don't know each other. Dee knows nobody. */
async function crew() {
  // Ana comes after Bo and Cy because her `buddies` name them. That neither of those two names the
  // other matters: several tests need two people on one plan who aren't linked.
  const trial = new Trial();
  trial.pass(0);
  const bo = await trial.person({ username: 'bo_1' });
  const cy = await trial.person({ username: 'cy_1' });
  const ana = await trial.person({ username: 'ana', buddies: ['bo_1', 'cy_1'] });
  const dee = await trial.person({ username: 'dee' });
  const send = (who: Person, path: string, body: Fields) => who.ask('POST', `/api/plans${path}`, body);
  // Ana is the one who asks here. While such a question is open, the same call gives back the id
  // of the plan that is there, so two calls with the same people don't make two plans unless the
  // first has been settled or has run out.
  const sail = async (...others: Person[]) => {
    const { body } = await send(ana, '', {
      with: others.map(({ id }) => id),
      title: 'Sail now',
      mins: 25,
      sailNow: true,
    });
    return body['id'] as number;
  };
  const plansOf = async (who: Person) => (await who.ask('GET', '/api/plans')).body['plans'] as Fields[];
  // Read from the clock of the trial, not from the real one: the times in the answers are compared
  // with it to the millisecond.
  const now = () => new Date(trial.services.clock.now()).toISOString();
  return { trial, ana, bo, cy, dee, send, sail, plansOf, now };
}

describe('sailing now together', () => {
  test('sets off with the last yes, is paused and ended by anybody on it', async () => {
    const { trial, ana, bo, cy, send, sail, plansOf, now } = await crew();
    const id = await sail(bo, cy);
    // Bo's view leaves himself out of `people` and says by `waitingOnMe` that his answer is due.
    // `toEqual` also proves that nothing more is in it, such as a link or a pause.
    expect(await plansOf(bo)).toEqual([
      {
        id,
        state: 'open',
        title: 'Sail now',
        at: now(),
        mins: 25,
        people: [
          { name: 'ana', answer: 'yes' },
          { name: 'cy_1', answer: 'pending' },
        ],
        owner: 'ana',
        waitingOnMe: true,
        approveBy: new Date(Date.parse(now()) + 15 * MIN).toISOString(),
        sailNow: true,
      },
    ]);
    expect((await send(bo, '/answer', { id, answer: 'yes' })).body).toEqual({ state: 'open' });
    trial.pass(MIN);
    // He listens only after his own yes, so the hint of that one isn't in the count at the end.
    const { heard } = await trial.listen(bo.token);
    expect((await send(cy, '/answer', { id, answer: 'yes' })).body).toEqual({ state: 'sailing' });
    const startedAt = now();
    for (const who of [ana, bo, cy])
      expect(await plansOf(who)).toMatchObject([{ state: 'sailing', sailing: true, startedAt, pausedMs: 0 }]);

    await send(bo, '/pause', { id, paused: true });
    expect((await ana.ask('GET', `/api/plans/${id}`)).body['plan']).toMatchObject({
      pausedAt: startedAt,
      pausedBy: 'bo_1',
    });
    // Cy's second pause falls after these two minutes, at the same instant at which Ana ends it.
    // Had it begun the pause anew, `pausedMs` would come out as 0 and not as two minutes.
    trial.pass(2 * MIN);
    // Said twice it is one pause.
    await send(cy, '/pause', { id, paused: true });
    await send(ana, '/pause', { id, paused: false });
    const [going] = await plansOf(cy);
    expect(going).toMatchObject({ pausedMs: 2 * MIN });
    expect(going).not.toHaveProperty('pausedAt');

    await send(ana, '/name', { id, title: 'Tax return', cat: 'Admin' });
    await send(cy, '/finish', { id });
    const endedAt = now();
    // The minute sets the two finishes apart: if Ana's late one counted, `endedAt` and `endedBy`
    // would both differ from Cy's. It changes nothing, so it brings no hint either, just like the
    // repeated pause.
    trial.pass(MIN);
    await send(ana, '/finish', { id });
    expect(await plansOf(bo)).toMatchObject([
      { title: 'Tax return', cat: 'Admin', sailing: false, endedAt, endedBy: 'cy_1' },
    ]);
    await settle();
    // A yes, a pause, its end, a name, the finish.
    expect(heard.filter((hint) => hint === 'plans {}')).toHaveLength(5);
    // A finished voyage doesn't stay in the list for good: after 25 hours it is gone.
    trial.pass(25 * 60 * MIN);
    expect(await plansOf(ana)).toEqual([]);
  });

  test('nobody sails alone: a no, a late yes and a call off each keep it ashore', async () => {
    const { trial, ana, bo, send, sail, plansOf } = await crew();
    const refused = await sail(bo);
    expect((await send(bo, '/answer', { id: refused, answer: 'no' })).body).toEqual({ state: 'declined' });
    expect((await plansOf(ana))[0]).toMatchObject({ state: 'declined', declinedBy: 'bo_1' });

    // The refused plan is no longer open, so this makes a new one, which stands second in Bo's
    // list.
    const ignored = await sail(bo);
    // Exactly the quarter of an hour of `approveBy`, so the limit itself is already too late. The
    // state still reads `open`; that the question has run out shows in `waitingOnMe`, and the
    // route refuses the yes because it asks `isAsking` and not the state alone.
    trial.pass(15 * MIN);
    expect((await plansOf(bo))[1]).toMatchObject({ state: 'open', waitingOnMe: false });
    expect(await send(bo, '/answer', { id: ignored, answer: 'yes' })).toMatchObject({
      status: 409,
      body: { code: 'late' },
    });

    // The ignored plan is still `open` by its state but isn't taken up again: this is a third one.
    // `declinedBy` names whoever called it off, even though that is Ana, who asked.
    const calledOff = await sail(bo);
    await send(ana, '/cancel', { id: calledOff });
    expect((await send(bo, '/answer', { id: calledOff, answer: 'yes' })).status).toBe(409);
    expect((await plansOf(bo))[2]).toMatchObject({ state: 'called_off', declinedBy: 'ana' });
  });

  test('two who ask each other are on one voyage', async () => {
    const { ana, bo, send, sail, plansOf } = await crew();
    const id = await sail(bo);
    expect(await sail(bo)).toBe(id);
    // Bo's own question finds the plan that Ana made and counts as his yes to it. With both
    // answers there it sets off, and Ana's list holds one plan and not two.
    const back = { with: [ana.id], title: 'Sail now', mins: 25, sailNow: true };
    expect((await send(bo, '', back)).body).toEqual({ id });
    expect(await plansOf(ana)).toMatchObject([{ id, state: 'sailing' }]);
  });

  test('one that nobody finished ends by itself', async () => {
    const { trial, ana, bo, send, sail, plansOf } = await crew();
    await send(bo, '/answer', { id: await sail(bo), answer: 'yes' });
    // Eight hours without a finish. The end has a time but no `endedBy`, since nobody on the plan
    // did it.
    trial.pass(8 * 60 * MIN);
    const [plan] = await plansOf(ana);
    expect(plan).toMatchObject({ sailing: false });
    expect(plan).toHaveProperty('endedAt');
    expect(plan).not.toHaveProperty('endedBy');
  });
});

describe('a plan is only for those on it', () => {
  test.each<[string, Fields]>([
    ['/answer', { answer: 'no' }],
    ['/cancel', {}],
    ['/pause', { paused: true }],
    ['/finish', {}],
    ['/name', { title: 'Mine now' }],
  ])('%s', async (path, body) => {
    const { ana, bo, cy, dee, send, sail, plansOf } = await crew();
    const id = await sail(bo);
    // A pause or a finish does something only while the plan is sailing, so Bo says yes first;
    // otherwise an unchanged plan would prove nothing. An answer or a cancel needs it still open.
    if (path !== '/answer' && path !== '/cancel') await send(bo, '/answer', { id, answer: 'yes' });
    const before = await plansOf(ana);
    // Cy is linked with Ana and Dee with nobody, and both get the same 404: being a buddy of
    // somebody on the plan is not enough, and the answer doesn't give away that there is such a
    // plan.
    for (const stranger of [cy, dee]) {
      expect((await send(stranger, path, { id, ...body })).status).toBe(404);
      expect((await stranger.ask('GET', `/api/plans/${id}`)).status).toBe(404);
      expect(await plansOf(stranger)).toEqual([]);
    }
    expect(await plansOf(ana)).toEqual(before);
  });

  test('only buddies can be asked', async () => {
    const { ana, bo, cy, dee, send } = await crew();
    const ask = (who: Person, ...others: unknown[]) =>
      send(who, '', { with: others, title: 'Sail now', mins: 25, sailNow: true });
    // In turn: no link at all, two who merely share a buddy, one stranger among buddies, oneself,
    // and an id that no account has. The last gets the same code as a stranger, so it can't be
    // used to find out which accounts exist.
    for (const [who, ...others] of [
      [dee, ana.id],
      [bo, cy.id],
      [ana, bo.id, dee.id],
      [ana, ana.id],
      [ana, 99_999],
    ] as const)
      expect(await ask(who, ...others)).toMatchObject({ status: 403, body: { code: 'notLinked' } });
    // These fail while the list is read, before links are looked at, hence 400 and not 403. Eleven
    // is one more than `MOST_PEOPLE`, and repeating one id doesn't get round that.
    for (const others of [[], ['bo_1'], [{}], [-1], Array(11).fill(bo.id)])
      expect((await ask(ana, ...others)).status).toBe(400);
  });
});

describe('when people part', () => {
  test('a plan of two is called off; from a larger one the guest goes', async () => {
    const { ana, bo, cy, send, sail, plansOf } = await crew();
    await sail(bo);
    // Other people than in the first plan, so it is a plan of its own. Cy and Ana have said yes
    // and Bo hasn't: when Bo goes, his missing answer no longer holds it back and it sets off.
    const all = await sail(bo, cy);
    await send(cy, '/answer', { id: all, answer: 'yes' });
    await bo.ask('POST', '/api/buddies/remove', { id: ana.id });
    expect(await plansOf(bo)).toMatchObject([{ state: 'called_off', declinedBy: 'bo_1' }]);
    // Everybody who is left has said yes.
    expect(await plansOf(ana)).toMatchObject([{ state: 'called_off' }, { id: all, state: 'sailing' }]);
  });

  test('who deletes their account is gone from every plan, and whoever sailed along sails on', async () => {
    const { ana, bo, cy, send, sail, plansOf } = await crew();
    await send(bo, '/answer', { id: await sail(bo), answer: 'yes' });
    // This one is still unanswered when Ana goes. It is called off, while the voyage that Bo has
    // already joined keeps sailing, with an empty `owner` and nobody else in `people`.
    await sail(cy);
    expect((await ana.ask('POST', '/api/auth/delete', { password: ana.password })).status).toBe(200);
    expect(await plansOf(bo)).toMatchObject([{ state: 'sailing', sailing: true, owner: '', people: [] }]);
    expect(await plansOf(cy)).toMatchObject([{ state: 'called_off', people: [] }]);
    expect((await bo.ask('GET', '/api/buddies')).body).toEqual({ buddies: [] });
  });
});

describe('planning ahead', () => {
  /** Monday, 9:00 in Berlin. */
  const NOW = Date.parse('2026-07-06T07:00:00Z');
  // The fixed offset is right for Berlin in July: 19:00 becomes 17:00 UTC.
  const inBerlin = (local: string) => new Date(`${local}:00+02:00`).toISOString();

  async function diaries() {
    const all = await crew();
    const { trial, ana, bo } = all;
    trial.services.clock.set(NOW, false);
    const { store } = trial.services;
    // It has no `where`, so the whole crew gets Berlin's clock. Somebody added to the trial later
    // would not have it.
    store.run("update account set zone = 'Europe/Berlin', tz_min = 120");
    const save = (who: Person, data: Fields) =>
      who.ask('PUT', '/api/state', { data, rev: 1, base: null, deviceId: 'd', deviceLabel: 'computer' });
    const hours = { start: '08:00', end: '22:00' };
    // The two entries with `source` would each fill an evening from 17:00 to 21:00. If the edits
    // that take them out were ignored, the times expected on Monday and on Thursday, July 9, would
    // not be offered.
    await save(ana, {
      hours,
      timetable: [
        { id: 'c', name: 'Therapy', day: 2, start: '18:00', end: '20:00' },
        // Taken out of a linked calendar: one for good, one on that day.
        { id: 'f', name: 'Standup', day: 1, start: '17:00', end: '21:00', source: 'feed', feed: '3' },
        { id: 'g', name: 'Class', day: 4, start: '17:00', end: '21:00', source: 'feed', feed: '3' },
      ],
      fixedEdits: [
        { key: 'feed:3:Standup', at: 1, off: true },
        { key: 'feed:3:Class', at: 1, skip: ['2026-07-09'] },
      ],
      tasks: [{ id: 't', name: 'Dentist', status: 'queued', day: '2026-07-08', at: '09:00', len: 60 }],
    });
    // His hours leave two-hour plans a start between 17:00 and 19:00, so there is one offer a day
    // at most. The retreat's `past` counts minutes after its 24:00: 2160 are 36 hours, from Friday
    // midnight to Sunday noon.
    await save(bo, {
      hours: { start: '17:00', end: '21:00' },
      timetable: [
        // Written on another clock: 19:00 to 20:00 in Berlin.
        {
          id: 'd',
          name: 'Call',
          day: 1,
          date: '2026-07-06',
          start: '18:00',
          end: '19:00',
          zone: 'Europe/London',
        },
        { id: 'e', name: 'Choir', day: 3, start: '17:00', end: '21:00', skip: ['2026-07-08'] },
        // From Friday evening until Sunday at noon.
        { id: 'r', name: 'Retreat', day: 5, date: '2026-07-10', start: '18:00', end: '24:00', past: 2160 },
      ],
    });
    const check = async (body: Fields) =>
      (await ana.ask('POST', '/api/plans/check', { with: [bo.id], mins: 120, tzMin: 120, ...body })).body;
    return { ...all, check };
  }

  test('says who is busy and when all have time, and never with what', async () => {
    const { check, dee, ana } = await diaries();
    expect(await check({ at: inBerlin('2026-07-07T19:00') })).toMatchObject({ free: false, busy: ['ana'] });
    expect(await check({ at: inBerlin('2026-07-06T18:00') })).toMatchObject({ free: false, busy: ['bo_1'] });
    // The call ends at 20:00 just as this begins, and spans that only touch don't clash. It also
    // runs until 22:00, past Bo's hours: those narrow the offered slots, not the answer about a
    // given time.
    expect(await check({ at: inBerlin('2026-07-06T20:00') })).toMatchObject({ free: true, busy: [] });
    expect(await check({ at: inBerlin('2026-07-11T18:00') })).toMatchObject({ free: false, busy: ['bo_1'] });
    // Without a time nobody is listed as busy and `free` is false; the slots are what is asked
    // for. The best evening time is 18:30. On Monday only 17:00 to 19:00 fits before the call, and
    // on Tuesday each start from 17:00 to 19:00 runs into therapy.
    const found = await check({ at: null });
    expect(JSON.stringify(found)).not.toMatch(/Retreat|Therapy|Dentist|Call|Choir/);
    // Monday: a call in the middle. Tuesday: therapy. Wednesday: no choir.
    expect((found['slots'] as string[]).slice(0, 3)).toEqual(
      ['2026-07-06T17:00', '2026-07-08T18:30', '2026-07-09T18:30'].map(inBerlin),
    );
    // `slotsFor` cuts its list at eight.
    expect(found['slots']).toHaveLength(8);
    expect(Object.keys(found).sort()).toEqual(['busy', 'free', 'slots']);
    expect(await dee.ask('POST', '/api/plans/check', { with: [ana.id], mins: 60, tzMin: 0 })).toMatchObject({
      status: 403,
    });
  });

  test('is agreed once all say yes, and asked again when anybody moves it', async () => {
    const { ana, bo, cy, send, plansOf, check } = await diaries();
    const at = inBerlin('2026-07-08T19:00');
    const dinner = { with: [bo.id, cy.id], title: ' Dinner ', at, mins: 90 };
    // The title is stored trimmed, and the repeat is trimmed before it is compared. Owner, title,
    // time and length all match, so the same id comes back.
    const { id } = (await send(ana, '', dinner)).body;
    // The first answer was lost on its way.
    expect((await send(ana, '', dinner)).body).toEqual({ id });
    await send(bo, '/answer', { id, answer: 'yes' });
    expect((await send(cy, '/answer', { id, answer: 'yes' })).body).toEqual({ state: 'agreed' });
    expect(await plansOf(cy)).toMatchObject([{ title: 'Dinner', at, mins: 90, state: 'agreed' }]);
    // What was agreed is time that is taken.
    expect(await check({ at })).toMatchObject({ free: false, busy: ['ana', 'bo_1'] });

    const later = inBerlin('2026-07-09T19:00');
    // Cy doesn't know Bo and may still move it, because links are checked from the owner, Ana, to
    // the rest. Moving counts as Cy's yes, and the others are asked again.
    expect((await send(cy, '/reschedule', { id, at: later, mins: 60 })).body).toEqual({ state: 'open' });
    expect(await plansOf(ana)).toMatchObject([
      {
        at: later,
        mins: 60,
        rescheduledBy: 'cy_1',
        waitingOnMe: true,
        people: [{ answer: 'pending' }, { answer: 'yes' }],
      },
    ]);
    // A yes from a page that still shows the time before.
    expect(await send(ana, '/answer', { id, answer: 'yes', at })).toMatchObject({ status: 409 });
    expect(await send(ana, '/answer', { id, answer: 'yes', at: later })).toMatchObject({ status: 200 });
    await send(ana, '/cancel', { id });
    expect((await send(bo, '/reschedule', { id, at: later, mins: 60 })).status).toBe(409);
  });

  test('can be proposed anew without whoever proposed it, by who is linked with all that are left', async () => {
    const { trial, ana, bo, cy, send, plansOf } = await crew();
    const eve = await trial.person({ username: 'eve', buddies: ['ana', 'bo_1', 'cy_1'] });
    const at = new Date(trial.services.clock.now() + 24 * 60 * MIN).toISOString();
    const asked = { with: [ana.id, bo.id, cy.id], title: 'Cinema', mins: 60, at };
    const { id } = (await send(eve, '', asked)).body;
    // The report takes Eve off the plan, which leaves it `cancelled` with no owner. Unlike one
    // that was called off, such a plan can be proposed anew.
    await ana.ask('POST', '/api/report', { username: 'eve', reason: 'other', surface: 'plan' });
    expect(await plansOf(ana)).toMatchObject([{ state: 'cancelled', owner: '' }]);
    // Whoever proposes it now takes Eve's place as owner and must be linked with all who are left.
    // Bo isn't linked with Cy; Ana is linked with both.
    expect((await send(bo, '/reschedule', { id, at, mins: 60 })).status).toBe(403);
    expect((await send(ana, '/reschedule', { id, at, mins: 60 })).body).toEqual({ state: 'open' });
    expect(await plansOf(cy)).toMatchObject([{ state: 'open', owner: 'ana', waitingOnMe: true }]);
    expect(await plansOf(eve)).toEqual([]);
  });

  test.each<[string, Fields]>([
    ['a time that has passed', { at: '2026-07-06T06:00:00Z' }],
    ['a time in two years', { at: '2028-07-06T06:00:00Z' }],
    ['no time', {}],
    ['a minute', { at: '2026-07-07T06:00:00Z', mins: 1 }],
    ['no title', { at: '2026-07-07T06:00:00Z', title: '  ' }],
  ])('refuses %s', async (_, body) => {
    // The clock of `diaries` gives the dates in the table their meaning: 06:00 UTC is an hour ago.
    // The fields of the case are spread last, so each one spoils a request that would otherwise
    // pass.
    const { ana, bo, send, plansOf } = await diaries();
    expect((await send(ana, '', { with: [bo.id], title: 'Dinner', mins: 60, ...body })).status).toBe(400);
    expect(await plansOf(ana)).toEqual([]);
  });
});

test('a plan’s link is everybody’s, and nobody young gives one', async () => {
  const { trial, ana, bo, dee, send, plansOf } = await crew();
  const at = new Date(trial.services.clock.now() + 24 * 60 * MIN).toISOString();
  const { body } = await send(ana, '', { with: [bo.id], title: 'Call', mins: 60, at });
  const id = body['id'] as number;
  const link = 'https://meet.example.org/abc';
  // One for each rule: a scheme other than http, a space, a quote, and a length of 510 where 500
  // is the most.
  for (const bad of [
    'javascript:alert(1)',
    'https://a b',
    'https://a"onclick=',
    `https://a/${'a'.repeat(500)}`,
  ])
    expect(await send(bo, '/link', { id, link: bad })).toMatchObject({ status: 400, body: { code: 'link' } });
  expect((await send(dee, '/link', { id, link })).status).toBe(404);
  expect((await send(bo, '/link', { id, link })).status).toBe(200);
  expect(await plansOf(ana)).toMatchObject([{ link }]);

  const young = await trial.person({ username: 'young', buddies: ['ana'], dob: '2011-01-01' });
  const theirs = (await send(ana, '', { with: [young.id], title: 'Maths', mins: 60, at })).body[
    'id'
  ] as number;
  // The link is the one that was fine from Bo, so the refusal comes from the age of whoever gives
  // it.
  expect(await send(young, '/link', { id: theirs, link })).toMatchObject({ status: 403 });
  // An empty link takes it away, and Ana may do that although Bo gave it.
  expect((await send(ana, '/link', { id, link: '' })).status).toBe(200);
  expect((await plansOf(bo))[0]).not.toHaveProperty('link');
});

test('who has not opened a page since everybody agreed is told a quarter of an hour before', async () => {
  const { trial, ana, bo, send } = await crew();
  const { clock, notes } = trial.services;
  const at = clock.now() + 60 * MIN;
  const plan = { with: [bo.id], title: 'Call', mins: 60, at: new Date(at).toISOString() };
  const id = (await send(ana, '', plan)).body['id'] as number;
  const told: unknown[] = [];
  // Catches the notes on their way out, so that the test can look at them.
  notes.bring = (account, { name, tag, values }) => void told.push([account, name, tag, values]);
  await send(bo, '/answer', { id, answer: 'yes' });
  // The question and the agreement have brought notes of their own; from here on only the reminder
  // counts.
  told.length = 0;
  // It stands in the day of one of them.
  const data = { tasks: [{ id: `plan-${id}`, planId: String(id) }] };
  expect((await bo.ask('PUT', '/api/state', { data, rev: 1, deviceId: 'b' })).status).toBe(200);
  // The reminder is due 45 minutes from now. At 44 it is too early, at 46 it has gone out, and at
  // 66 the plan has begun and nothing more may follow. Bo's saved task carries the plan's id, so
  // just Ana is told.
  for (const minutes of [44, 2, 20]) trial.pass(minutes * MIN);
  expect(told).toEqual([[ana.id, 'soon', `p${id}soon`, { title: 'Call', names: bo.username }]]);
});
