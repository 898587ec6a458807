/*
 * Tries the inbox from outside: lines go in through the key's doors or by mail, and the person
 * they belong to reads them back over the API. Each test builds its own Trial, and withKey and
 * withMail prepare a person with a key or an address. Reading changes what is read, since lines
 * that were handed out stay away from the next read until they are acknowledged or some minutes
 * have passed. The order and number of reads in a test are therefore part of it. The mail server
 * is the one thing shared between tests, and it is stopped after each.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { invitation, plainMail, sendMail } from '../../test/mail.ts';
import type { Fields } from '../base/fields.ts';
import { type Person, settle, Trial } from '../testing.ts';
import { type MailIn, startMailIn } from './mail-in.ts';

const MINUTE = 60_000;
/**
 * Not a harmless look: it takes the lines out for a while, so a second call straight after gives
 * an empty list. Keep the result when it is needed twice.
 */
const waiting = async (person: Person) => (await person.ask('GET', '/api/inbox')).body['items'] as Fields[];
const texts = async (person: Person) => (await waiting(person)).map(({ text }) => text);

async function withKey(trial: Trial) {
  const me = await trial.person();
  const { body } = await me.ask('POST', '/api/capture/key');
  return { me, key: String(body['key']), door: trial.as(String(body['key'])) };
}

test('the key adds and does nothing else', async () => {
  const trial = new Trial();
  const { me, key, door } = await withKey(trial);
  const other = await trial.person();
  expect(key).toMatch(/^tvk_[\w-]{32}$/);
  // Listening has to begin before the line is sent, or the news of it would be missed.
  const said = await trial.listen(me.token);
  expect((await door('POST', '/api/capture', { text: ' essay due Friday ' })).body).toEqual({ ok: true });
  await settle();
  expect(said.heard).toContain('state {}');
  said.close();
  // A long page is shared whole, and a shortcut shows nobody a refusal.
  expect((await door('POST', '/api/capture', { text: 'x'.repeat(9000) })).status).toBe(200);
  // One read gives both lines in the order they came, the first without its outer spaces.
  expect((await texts(me)).map((text) => String(text).slice(0, 16))).toEqual([
    'essay due Friday',
    'x'.repeat(16),
  ]);
  expect(await texts(other)).toEqual([]);

  // As a login the key is worth nothing, not even for making another key or ending itself.
  for (const [method, path] of [
    ['GET', '/api/inbox'],
    ['GET', '/api/state'],
    ['GET', '/api/capture/key'],
    ['POST', '/api/capture/key'],
    ['DELETE', '/api/capture/key'],
  ] as const)
    expect((await door(method, path)).status).toBe(401);
  expect((await me.ask('POST', '/api/capture', { text: 'a token is no key' })).status).toBe(401);
  expect((await door('POST', '/api/capture', { text: '  ' })).status).toBe(400);

  // The export and the stored hash are searched together: the person's own words must be there,
  // the key itself in neither.
  const kept = JSON.stringify([
    (await me.ask('GET', '/api/auth/export')).body,
    trial.services.store.all('select hex(hash) from capture_key'),
  ]);
  expect(kept).toContain('essay due Friday');
  expect(kept).not.toContain(key);

  // Making a key again replaces the one before, which stops working at once.
  const { body } = await me.ask('POST', '/api/capture/key');
  const old = await door('POST', '/api/capture', { text: 'x' });
  expect([old.status, old.body['error']]).toEqual([401, expect.stringMatching(/^That key/)]);
  const next = trial.as(String(body['key']));
  expect((await next('POST', '/api/capture', { text: 'x' })).status).toBe(200);
  await me.ask('DELETE', '/api/capture/key');
  expect((await next('POST', '/api/capture', { text: 'x' })).status).toBe(401);
  expect((await me.ask('GET', '/api/capture/key')).body).toEqual({ exists: false });
});

test('a line is with one page at a time, until it has been dealt with', async () => {
  const trial = new Trial();
  const { me, door } = await withKey(trial);
  await door('POST', '/api/v1/tasks', { tasks: [{ name: 'one' }, { name: 'two' }] });
  const [one, two] = await waiting(me);
  expect(one).toMatchObject({ text: 'one', tries: 1, via: 'shortcut', task: { name: 'one' } });
  expect(await waiting(me)).toEqual([]);
  // What comes after it waits for it.
  await door('POST', '/api/capture', { text: 'three' });
  expect(await waiting(me)).toEqual([]);
  const other = await trial.person();
  // Neither another person's acknowledgement nor an unknown id does anything: "two" must still
  // come back below.
  await other.ask('POST', '/api/inbox/ack', { ids: [two!['id']] });
  await me.ask('POST', '/api/inbox/ack', { ids: [one!['id'], 12345] });

  const said = await trial.listen(me.token);
  // Just past the five minutes for which a page has the lines to itself.
  trial.pass(5 * MINUTE + 1000);
  await settle();
  expect(said.heard).toEqual(['ready {}', 'state {}']);
  said.close();
  // "one" was dealt with and is gone. "two" comes a second time, still ahead of "three", which had
  // waited behind it.
  expect(await waiting(me)).toMatchObject([{ id: two!['id'], tries: 2 }, { text: 'three' }]);
});

test('what programs and assistants may send', async () => {
  const trial = new Trial();
  const { me, door } = await withKey(trial);
  const add = async (sent: unknown) => {
    const { status, body } = await door('POST', '/api/v1/tasks', sent);
    return [status, body['added']];
  };
  const whole = { name: ' Review PR #42,\nfix it ', due: '2026-10-14', at: '9:30', minutes: 45 };
  expect(await add({ tasks: [whole, { name: 'b', due: null, at: '' }] })).toEqual([200, 2]);
  expect(await add({ text: 'call mum tomorrow' })).toEqual([200, 1]);
  // Each is wrong in one way only. The 30th of February has the right form but is no day, and 51
  // tasks are one too many.
  for (const wrong of [
    {},
    { tasks: [] },
    { tasks: [{ name: ' ' }] },
    { tasks: [{ name: 'a', due: '2026-02-30' }] },
    { tasks: [{ name: 'a', at: '25:00' }] },
    { tasks: [{ name: 'a', minutes: 0 }] },
    { tasks: Array.from({ length: 51 }, () => ({ name: 'a' })) },
  ])
    expect(await add(wrong)).toEqual([400, undefined]);
  const sent = await waiting(me);
  // Acknowledged so that the last read of this test finds only what the assistant added.
  await me.ask('POST', '/api/inbox/ack', { ids: sent.map(({ id }) => id) });
  expect(sent.map(({ task }) => task)).toEqual([
    { name: 'Review PR #42, fix it', due: '2026-10-14', at: '09:30', minutes: 45 },
    { name: 'b' },
    undefined,
  ]);

  // Passing undefined as the id would bring back the default of 1, so the message without an id is
  // sent through the door directly.
  const say = async (method: string, params?: object, id: number | undefined = 1) =>
    (await door('POST', '/api/mcp', { jsonrpc: '2.0', id, method, params })).body;
  expect(await say('initialize', { protocolVersion: '2025-06-18' })).toMatchObject({
    id: 1,
    result: { protocolVersion: '2025-06-18', capabilities: { tools: {} } },
  });
  const told = await door('POST', '/api/mcp', { jsonrpc: '2.0', method: 'notifications/initialized' });
  expect([told.status, (await door('GET', '/api/mcp')).status]).toEqual([202, 405]);
  const { tools } = (await say('tools/list'))['result'] as { tools: Fields[] };
  expect(tools.map(({ name }) => name)).toEqual(['add_tasks']);
  const call = (args: object) => say('tools/call', { name: 'add_tasks', arguments: args });
  expect(await call({ tasks: [{ name: 'from the assistant' }] })).toMatchObject({
    result: { isError: false },
  });
  // Wrong arguments are a result that the assistant can read, whereas an unknown method is an
  // error of the protocol.
  expect(await call({ tasks: 'milk' })).toMatchObject({ result: { isError: true } });
  expect(await say('resources/list')).toMatchObject({ error: { code: -32601 } });
  expect(await texts(me)).toEqual(['from the assistant']);
  expect((await trial.ask('POST', '/api/mcp', { jsonrpc: '2.0', id: 1, method: 'ping' })).status).toBe(401);
});

test('nobody fills an account without end', async () => {
  const trial = new Trial({ limits: false });
  const { door } = await withKey(trial);
  const fifty = { tasks: Array.from({ length: 50 }, () => ({ name: 'a' })) };
  // Ten times fifty makes 500 lines, and the single one after them is refused.
  for (let n = 0; n < 10; n++) expect((await door('POST', '/api/v1/tasks', fifty)).status).toBe(200);
  expect((await door('POST', '/api/capture', { text: 'a' })).body['code']).toBe('limit');
  const limited = new Trial();
  const fast = (await withKey(limited)).door;
  // Sent at once, so which of them is refused is left open; only the count is checked. Sixty pass
  // and one doesn't.
  const answers = await Promise.all(
    Array.from({ length: 61 }, () => fast('POST', '/api/capture', { text: 'a' })),
  );
  expect(answers.filter(({ status }) => status === 429)).toHaveLength(1);
});

/* Mail */

let mailIn: MailIn | null = null;
// Runs after a failed test too, so no port stays open. Tests without mail leave null here, and
// nothing is stopped.
afterEach(async () => {
  await mailIn?.stop();
  mailIn = null;
});

/**
 * Compared letter by letter with what arrives, so indenting these lines would change the value.
 */
const CALENDAR = `BEGIN:VCALENDAR
METHOD:REQUEST
BEGIN:VEVENT
UID:m1
SUMMARY:Planning
DTSTART:20261014T080000Z
DTEND:20261014T090000Z
END:VEVENT
END:VCALENDAR`;

async function withMail() {
  // Port 0 lets the system choose a free one, which is why send asks mailIn for the real number.
  const trial = new Trial({ mailInDomain: 'in.example', mailInPort: 0 });
  mailIn = await startMailIn(trial.services);
  const me = await trial.person();
  const { address } = (await me.ask('POST', '/api/inbox/address')).body['address'] as { address: string };
  const send = (mail: string | Buffer, to = address) => sendMail(mailIn!.port, to, mail);
  return { trial, me, address, send };
}

test('mail arrives at its address and at no other', async () => {
  const { me, address, send } = await withMail();
  expect(address).toMatch(/^[a-z2-9]{16}@in\.example$/);
  // The "Fwd:" of the subject and the signature from "--" on are both missing from the line that
  // is kept.
  expect(await send(plainMail('Fwd: Dentist', 'Tomorrow at 10.\n--\nSam'))).toMatch(/^250/);
  expect(await send(plainMail('x', 'y'), address.toUpperCase())).toMatch(/^250/);
  expect(await send(plainMail('x', 'y'), 'someone@in.example')).toMatch(/^550/);
  expect(await send(plainMail('x', 'y'), address.replace('in.', 'out.'))).toMatch(/^550/);
  expect(await send(invitation('Invitation: Planning', 'See you', CALENDAR))).toMatch(/^250/);
  expect(await waiting(me)).toMatchObject([
    { via: 'email', text: 'Dentist\nTomorrow at 10.' },
    { text: 'x\ny' },
    { text: 'Invitation: Planning\nSee you', cal: [CALENDAR] },
  ]);

  const said = await me.ask('GET', '/api/inbox/address');
  expect(said.body).toMatchObject({ on: true, address: { address } });
  await me.ask('POST', '/api/inbox/address');
  // By default send still writes to the first address, which the second request has just replaced.
  expect(await send(plainMail('x', 'y'))).toMatch(/^550/);
  await me.ask('DELETE', '/api/inbox/address');
  expect((await me.ask('GET', '/api/inbox/address')).body['address']).toBeNull();
  const without = await new Trial().person();
  expect((await without.ask('GET', '/api/inbox/address')).body).toEqual({ on: false, address: null });
  expect((await without.ask('POST', '/api/inbox/address')).body['code']).toBe('off');
});

test('a hostile mail hangs nothing', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { me, send } = await withMail();
  // Each level opens a multipart inside the one before and closes none; depth 0 ends the headers
  // and says "hi".
  const parts = (depth: number): string =>
    depth ? `Content-Type: multipart/mixed; boundary=b${depth}\n\n--b${depth}\n${parts(depth - 1)}` : '\nhi';
  const all = await Promise.all([
    send(Buffer.concat([Buffer.from('Subject: big\n\n'), Buffer.alloc(30 * 1024 * 1024, 'spam and more\n')])),
    send(`Subject: deep\nMIME-Version: 1.0\n${parts(5000)}`),
    send(
      `Subject: markup\nContent-Type: text/html\n\n<script>alert(1)</script><p onclick=x>Call <b>Ana</b></p>`,
    ),
    send(plainMail('an attachment', `Look.\n${'A'.repeat(76)}\n`.repeat(40_000))),
    send('\u0000\u0001'),
  ]);
  // The answers stand in the order of sending, whichever mail was done first: too large, too
  // deeply nested, and three accepted.
  expect(all.map((answer) => answer.slice(0, 3))).toEqual(['552', '554', '250', '250', '250']);
  const items = await waiting(me);
  // Three were accepted but two lines are here: the mail of two control characters leaves none.
  // Sorted, because mails sent together may arrive in any order.
  expect(items.map(({ text }) => String(text).slice(0, 20)).sort()).toEqual([
    'an attachment\nLook.\n',
    'markup\nCall Ana',
  ]);
  // The long mail has about 3.3 million characters, of which 4000 are kept.
  expect(Math.max(...items.map(({ text }) => String(text).length))).toBe(4000);
}, 30_000);
