import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { PushService, Receiver } from '../../test/push-service.ts';
import { TOLD } from '../../web/lib/told.fixture.ts';
import { type Person, Trial } from '../testing.ts';

vi.mock('node:dns', async (real) => {
  const dns = await real<typeof import('node:dns')>();
  const lookup = (host: string, _: object, done: (fault: null, found: object[]) => void) =>
    done(null, [
      {
        address: { 'inside.example': '10.0.0.1', localhost: '127.0.0.1' }[host] ?? '93.184.215.14',
        family: 4,
      },
    ]);
  return { ...dns, default: { ...dns, lookup }, lookup };
});

const MIN = 60_000;
const HOUR = 60 * MIN;
/** On a busy machine. */
const LONG = { timeout: 20_000 };
const NOON = Date.parse('2026-07-06T12:00:00Z');
let service: PushService;
let trial: Trial;

beforeAll(async () => {
  service = await new PushService().start();
});
afterAll(() => service.stop());
beforeEach(() => {
  trial = new Trial({ push: service.url });
  trial.services.clock.set(NOON, false);
  service.passed.length = 0;
});

const settle = (ms = 60) => new Promise((done) => setTimeout(done, ms));
const at = async (minutes: number): Promise<void> => {
  trial.services.clock.set(NOON + minutes * MIN, false);
  await settle();
};

async function hearing(person: Person): Promise<Receiver> {
  const receiver = new Receiver(service);
  const { status } = await person.ask('POST', '/api/push/subscribe', { subscription: receiver.subscription });
  expect(status).toBe(200);
  return receiver;
}
const item = (minutes: number, title: string, tag: string, more = {}) => ({
  at: NOON + minutes * MIN,
  title,
  body: 'Time for it.',
  tag,
  ...more,
});
const plan = (person: Person, { endpoint }: { endpoint: string }, items: object[], group = 'timed') =>
  person.ask('POST', '/api/reminders/plan', { endpoint, group, items });
const titles = (receiver: Receiver) => receiver.heard.map(({ title }) => title);

test('a reminder is said once, in time, unread on its way and by who signs for it', async () => {
  const noa = await trial.person();
  const phone = await hearing(noa);
  await plan(noa, phone, [item(15, 'Dentist', 'task|a|15'), item(3000, 'Too far', 'task|b|0')]);
  await at(14);
  await expect.poll(() => phone.heard, LONG).toEqual([]);
  await at(15);
  await at(16);
  await expect
    .poll(() => phone.heard, LONG)
    .toEqual([{ title: 'Dentist', body: 'Time for it.', tag: 'task|a|15' }]);
  const [passed] = service.passed;
  expect(passed?.body.includes('Dentist')).toBe(false);
  expect([passed?.isSigned(), passed?.headers['ttl'], passed?.headers['urgency']]).toEqual([
    true,
    '600',
    'high',
  ]);
});

test('the rule holds with every page closed, whatever runs elsewhere', async () => {
  const session = { taskId: 'x', taskName: '', plannedSec: 3000, startTs: NOON - HOUR, openEnded: false };
  const moments = new Set<number>();
  const phones: Receiver[] = [];
  for (const { what, tag, at: time = '12:05', state, minor } of TOLD) {
    const noa = await trial.person({ state, ...(minor && { dob: '2010-01-01' }) });
    const phone = await hearing(noa);
    await noa.ask('POST', '/api/session', { action: 'start', device: { id: 'laptop' }, session });
    const moment = (Date.parse(`2026-07-06T${time}Z`) - NOON) / MIN;
    expect((await plan(noa, phone, [item(moment, what, tag)])).status).toBe(200);
    moments.add(moment);
    phones.push(phone);
  }
  for (const moment of [...moments].sort((a, b) => a - b)) await at(moment);
  const said = () => phones.map((phone) => titles(phone).join());
  await expect.poll(said, LONG).toEqual(TOLD.map(({ what, told }) => (told ? what : '')));
  // A dose is worth bringing while it is asked about.
  const lives = new Set(service.passed.map(({ headers }) => headers['ttl']));
  expect(lives.has('600') && lives.has('7200')).toBe(true);
});

test('a server that was down catches up with ten minutes, and with a dose while it is asked about', async () => {
  const noa = await trial.person({ state: { medLog: {} } });
  const phone = await hearing(noa);
  const dose = (time: string) => `med|m|2026-07-06|${time}`;
  await plan(noa, phone, [
    item(29, 'Missed', 'task|a|0'),
    item(31, 'Just now', 'task|b|0'),
    item(10, 'Dose', dose('11:30')),
    item(5, 'Too late to ask about', dose('09:59')),
  ]);
  // Forty minutes later than all that is noon.
  trial.services.store.run('update planned set at = at - ?', 40 * MIN);
  await at(0);
  await expect.poll(() => titles(phone).sort(), LONG).toEqual(['Dose', 'Just now']);
});

test('the lines of a session reach the browser that asked, in its language, and end with the session', async () => {
  const noa = await trial.person();
  const [phone, laptop] = [await hearing(noa), new Receiver(service)];
  const login = await trial.ask('POST', '/api/auth/login', {
    username: noa.username,
    password: noa.password,
  });
  const there = trial.as(String(login.body['token']));
  await there('POST', '/api/push/subscribe', { subscription: laptop.subscription });
  const session = { taskId: 'x', taskName: 'Essay', plannedSec: 1500, startTs: NOON, openEnded: false };
  const act = (action: string) =>
    noa.ask('POST', '/api/session', { action, device: { id: 'phone' }, session });
  await act('start');
  const lines = [
    { m: 3, key: 'v2.nudge.settle.m1' },
    { m: 6, key: 'v2.push.timeUp' },
    { m: 20, key: 'v2.nudge.steady.m1' },
  ];
  const rest = {
    key: 'k1',
    minutes: 25,
    startTs: NOON,
    task: 'Essay',
    every: 3,
    openEnded: false,
    plan: lines,
  };
  const handed = await noa.ask('POST', '/api/session/reminders', { ...rest, kind: 'focus', showTask: false });
  expect(handed.body).toEqual({ ok: true });
  await at(3);
  await at(6);
  const tag = 'tolvek-session';
  await expect
    .poll(() => phone.heard, LONG)
    .toEqual([
      { title: expect.any(String), body: '', tag, silent: true },
      { title: 'Time is up', body: '', tag, again: true },
    ]);
  await there('POST', '/api/session', { action: 'end', device: { id: 'laptop' } });
  await at(20);
  expect([phone.heard.length, laptop.heard.length]).toEqual([2, 0]);
});

test('addresses that lead inside are refused, and so are those of others', async () => {
  const [noa, eve] = [await trial.person(), await trial.person()];
  const { keys } = new Receiver(service).subscription;
  for (const endpoint of [
    'http://push.example/1',
    'https://localhost/1',
    'https://inside.example/1',
    'https://10.0.0.1/1',
    'x',
  ])
    expect(
      (await noa.ask('POST', '/api/push/subscribe', { subscription: { endpoint, keys } })).status,
      endpoint,
    ).toBe(400);
  const fine = { endpoint: 'https://push.example/1', keys };
  expect((await noa.ask('POST', '/api/push/subscribe', { subscription: fine })).status).toBe(200);
  const broken = { ...fine, keys: { ...keys, p256dh: `B${'A'.repeat(86)}` } };
  expect((await noa.ask('POST', '/api/push/subscribe', { subscription: broken })).status).toBe(400);
  expect((await plan(eve, fine, [])).status).toBe(404);
  expect((await eve.ask('POST', '/api/push/test', { endpoint: fine.endpoint, delaySec: 0 })).status).toBe(
    404,
  );
});

test('a browser that is gone is forgotten, and one that hangs keeps nobody waiting', async () => {
  const [noa, ben, eve] = [await trial.person(), await trial.person(), await trial.person()];
  const [gone, slow, good] = [await hearing(noa), await hearing(ben), await hearing(eve)];
  service.answers.set(gone.endpoint, 410);
  service.answers.set(slow.endpoint, 0);
  await plan(noa, gone, [item(1, 'Gone', 'a')]);
  await plan(ben, slow, [item(1, 'Slow', 'a')]);
  await plan(eve, good, [item(1, 'Good', 'a')]);
  await at(1);
  await expect.poll(() => titles(good), LONG).toEqual(['Good']);
  expect((await plan(noa, gone, [])).status).toBe(404);
  expect((await plan(ben, slow, [])).status).toBe(200);
});

test('who signs in after somebody hears nothing of them, and one switch silences it all', async () => {
  const [noa, ben] = [await trial.person(), await trial.person()];
  const browser = await hearing(noa);
  await plan(noa, browser, [item(5, 'Of the first', 'a')]);
  await ben.ask('POST', '/api/push/subscribe', { subscription: browser.subscription });
  await plan(ben, browser, [item(5, 'Of the second', 'a')]);
  await at(5);
  await expect.poll(() => titles(browser), LONG).toEqual(['Of the second']);
  await plan(ben, browser, [item(9, 'Signed out', 'a')]);
  // It was made with an earlier sign-in of theirs.
  const sent = { username: ben.username, password: ben.password, turnstile: '' };
  const { token } = (await trial.ask('POST', '/api/auth/login', sent)).body;
  await trial.as(token as string)('POST', '/api/auth/signout', { endpoint: browser.endpoint });
  const eve = await trial.person({ state: { notifOn: false } });
  const quiet = await hearing(eve);
  await plan(eve, quiet, [item(9, 'Unwanted', 'a')]);
  await at(9);
  expect([titles(browser).length, titles(quiet)]).toEqual([1, []]);
});

test('the day is told at its hour each day, and who has not begun hears a word, until they stay away', async () => {
  const tasks = [
    { id: 'a', name: 'Tax', status: 'queued', created: 2, len: 30, sessionsLeft: 1, deadline: '2026-07-06' },
    { id: 'b', name: 'Bank', status: 'queued', created: 1, len: 30, sessionsLeft: 1 },
  ];
  const noa = await trial.person({ state: { tasks } });
  const phone = await hearing(noa);
  await noa.ask('POST', '/api/nudge/schedule', { at: NOON + 60 * MIN });
  await noa.ask('POST', '/api/nudge/idle', { on: true, hours: { from: 9, to: 21 }, every: 0 });
  await at(60);
  const day = {
    title: 'Your plan for the day',
    body: '2 things left, about 1h. Due today: Tax. Worth starting with: Tax.',
    tag: 'tolvek-day',
  };
  await expect.poll(() => phone.heard, LONG).toEqual([day]);
  await at(150);
  const body = '2 things are there for today. Tax would be a start.';
  await expect.poll(() => phone.heard[1], LONG).toMatchObject({ tag: 'free', body });
  await at(60 + 24 * 60);
  await expect
    .poll(
      () =>
        phone.heard
          .map(({ tag }) => tag)
          .slice(2)
          .sort(),
      LONG,
    )
    .toEqual(['free', 'tolvek-day']);
  await at(60 + 4 * 24 * 60);
  await expect.poll(() => phone.heard.length, LONG).toBe(7);
  await at(60 + 6 * 24 * 60);
  expect(phone.heard.length).toBe(7);
});

test('who has said good night, or is at work, hears of the day alone', async () => {
  const tasks = [{ id: 'a', name: 'Tax', status: 'queued', created: 2, len: 30, sessionsLeft: 1 }];
  const day = { date: '2026-07-06', wokeAt: NOON - 600 * MIN, sleptAt: NOON - 60 * MIN };
  const shift = { id: 's', name: 'Shift', date: '2026-07-06', start: '08:00', end: '23:59' };
  const heard: Awaited<ReturnType<typeof hearing>>[] = [];
  for (const more of [{ day }, { timetable: [shift] }, {}]) {
    const noa = await trial.person({ state: { tasks, ...more } });
    heard.push(await hearing(noa));
    await noa.ask('POST', '/api/nudge/schedule', { at: NOON + 60 * MIN });
    await noa.ask('POST', '/api/nudge/idle', { on: true, hours: { from: 9, to: 21 }, every: 0 });
  }
  await at(60);
  await at(150);
  const tags = () => heard.map((phone) => phone.heard.map(({ tag }) => tag));
  await expect.poll(tags, LONG).toEqual([['tolvek-day'], ['tolvek-day'], ['tolvek-day', 'free']]);
});

test('what happens among people reaches who has no page open, in words and hours of their own', async () => {
  const noa = await trial.person();
  const ben = await trial.person({ buddies: [noa.username] });
  const phone = await hearing(noa);
  const eve = await trial.person();
  await eve.ask('POST', '/api/buddies/invite', { username: noa.username });
  await expect.poll(() => phone.heard, LONG).toMatchObject([{ tag: `b${eve.id}` }]);
  const at = '2026-07-07T14:30:00.000Z';
  const made = await ben.ask('POST', '/api/plans', { with: [noa.id], title: 'Essay', mins: 30, at });
  const tag = `p${made.body['id']}@${Date.parse(at)}`;
  const body = 'Essay, Tue 14:30. Does that suit you?';
  await expect.poll(() => phone.heard[1], LONG).toEqual({ title: expect.any(String), body, tag });
  const page = await trial.listen(noa.token);
  await ben.ask('POST', '/api/plans/cancel', { id: made.body['id'] });
  // No page says that a plan is off, so this is told whatever is open.
  await expect.poll(() => phone.heard.length, LONG).toBe(3);
  page.close();
});
