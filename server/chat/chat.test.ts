// The devices do the sealing here as they do in people's hands, so that what the server decides is tried on real keys.
import { beforeAll, describe, expect, test } from 'vitest';
import { PushService, Receiver } from '../../test/push-service.ts';
import type { ChatKeys, KeyBytes } from '../../web/lib/globals.d.ts';
import type { Fields } from '../base/fields.ts';
import type { Note } from '../base/notes.ts';
import { type Person, settle, Trial } from '../testing.ts';

/**
 * Filled in beforeAll, so it can be used inside tests and helpers but not while the file is being
 * loaded.
 */
let e2e: ChatKeys;
beforeAll(async () => {
  // Imported for its effect alone: the module puts its functions on globalThis, where the next
  // line takes them.
  await import('../../web/lib/e2e.ts');
  e2e = globalThis.TOLVEK_E2E!;
});

/**
 * The answer of GET /api/chat/:id. In "mine", the reader's sealed keys stand by epoch; "missing"
 * names who lacks the key of which epoch. A message has either "enc" with its epoch or, if it is
 * from before sealing, "text".
 */
type Thread = {
  chat: { id: number; kind: string; members: { id: number; name: string }[] };
  messages: { id: number; mine: boolean; enc?: string; epoch?: number; text?: string; from: Fields }[];
  e2e: {
    fp?: string;
    epoch: number;
    rotate: boolean;
    mine: Record<string, string>;
    missing: { epoch: number; holder: string }[];
    holders: { holder: string; pub: unknown; fp: string }[];
    escrow: { pub: unknown; fp: string };
  };
};

/** Somebody whose device has a key. */
async function armed(trial: Trial, given: Fields) {
  // The private key leaves the device only wrapped with the password. The result keeps it in the
  // open for read(), and "sent" so that tests can compare fingerprints or offer the old one again.
  const person = await trial.person(given);
  const { privateKey, pub, fp } = await e2e.genIdentity();
  const wrapped = await e2e.wrapPrivate(privateKey, person.password, 1000);
  const sent = { pub, fp, wrapped, password: person.password };
  expect(await person.ask('PUT', '/api/chat/identity', sent)).toMatchObject({ status: 200 });
  return { ...person, privateKey, sent };
}
type Armed = Awaited<ReturnType<typeof armed>>;

/**
 * Without "?peek=1" this counts as reading: it clears the unread count of the one who asks and may
 * send their devices a hint.
 */
const threadOf = async (who: Person, id: number, how = ''): Promise<Thread> =>
  (await who.ask('GET', `/api/chat/${id}${how}`)).body as unknown as Thread;

/** What a new key is sent with. */
async function newKey(thread: Thread, key: KeyBytes): Promise<Fields> {
  // The server takes only the epoch after the current one, so the thread must be fresh: one
  // fetched before another key was set leads to a refusal.
  const epoch = thread.e2e.epoch + 1;
  // The escrow is sealed to like any other holder; without its grant the server refuses the key.
  const all = [...thread.e2e.holders, { holder: 'escrow', ...thread.e2e.escrow }];
  // Chat, epoch and holder are bound into each grant. Whoever opens it must name the same three,
  // as read() does.
  const grants = all.map(async ({ holder, pub, fp }) => ({
    holder,
    fp,
    sealed: await e2e.sealGrant(key, pub, e2e.grantAad(thread.chat.id, epoch, holder)),
  }));
  return { epoch, grants: await Promise.all(grants) };
}

/**
 * Seals for the given epoch and hands back the raw answer, so that a test can also write with an
 * epoch that is out of date and look at the refusal.
 */
async function write(who: Person, id: number, epoch: number, key: KeyBytes, text: string) {
  const enc = await e2e.encryptText(key, text, e2e.msgAad(id, epoch, who.id));
  return who.ask('POST', `/api/chat/${id}/send`, { enc, epoch });
}

/**
 * Opens each message as the device would: first the grant of its epoch with the private key, then
 * the words with the key found in it. Whatever fails on the way, a missing grant or a wrong key,
 * gives null in that place, so the list keeps its length and order.
 */
async function read(who: Armed, thread: Thread): Promise<(string | null)[]> {
  const { id } = thread.chat;
  return Promise.all(
    thread.messages.map(async ({ enc = '', epoch = 0, from }) => {
      try {
        const key = await e2e.openGrant(
          thread.e2e.mine[epoch]!,
          who.privateKey,
          e2e.grantAad(id, epoch, who.id),
        );
        return await e2e.decryptText(key, enc, e2e.msgAad(id, epoch, from['id'] as number));
      } catch {
        return null;
      }
    }),
  );
}

async function friends(settings = {}) {
  // Each new person names buddies made before them, so the order matters. In the end all three are
  // linked to one another.
  const trial = new Trial(settings);
  const notes: [string, Note][] = [];
  const ana = await armed(trial, { username: 'ana' });
  const bo = await armed(trial, { username: 'bo_1', buddies: ['ana'] });
  const cy = await armed(trial, { username: 'cy_1', buddies: ['ana', 'bo_1'] });
  const names = new Map([ana, bo, cy].map(({ id, username }) => [id, username]));
  // Replaces the delivery of notes: they are collected as pairs of username and note, in the order
  // in which they are sent.
  trial.services.notes.bring = (account, note) => notes.push([names.get(account)!, note]);
  const dm = async (who: Person, other: Person) =>
    (await who.ask('POST', '/api/chat/dm', { with: other.id })).body['chatId'] as number;
  return { trial, ana, bo, cy, dm, notes };
}

describe('chat', () => {
  test('two who are linked write to each other, and reading clears the count', async () => {
    const { trial, ana, bo, cy, dm, notes } = await friends();
    const first = (await bo.ask('GET', '/api/chat')).body;
    // Bo is linked to ana and cy and has a chat with neither, hence two. Further down, once ana
    // has written, one is left.
    expect(first).toMatchObject({ fresh: 2, unread: 0, groups: [] });
    const id = await dm(ana, bo);
    // The chat of two is the same, whichever of them opens it.
    expect(await dm(bo, ana)).toBe(id);
    const key = e2e.newChatKey();
    const thread = await threadOf(ana, id);
    // The chat is at epoch 0 and has no key yet, so even the matching number is refused.
    expect(await write(ana, id, 0, key, 'too early')).toMatchObject({ status: 409, body: { code: 'rekey' } });
    const started = await newKey(thread, key);
    expect((await ana.ask('POST', `/api/chat/${id}/key`, started)).status).toBe(200);
    // The second of two that start the same one.
    expect(await bo.ask('POST', `/api/chat/${id}/key`, started)).toMatchObject({ status: 409 });
    const { heard } = await trial.listen(bo.token);
    expect((await write(ana, id, 1, key, 'See you at seven')).status).toBe(200);
    await write(ana, id, 1, key, 'or eight');
    await settle();
    // One hint for each message, but below only one note for both: they fall within the same
    // minute.
    expect(heard).toEqual(['ready {}', 'mail {}', 'mail {}']);
    expect(notes.map(([to, { name, values }]) => [to, name, values['name']])).toEqual([
      ['bo_1', 'chat', 'ana'],
    ]);
    expect((await bo.ask('GET', '/api/chat')).body).toMatchObject({ fresh: 1, unread: 2 });
    // Looking with "peek" leaves the two unread; the plain reading two lines on clears them.
    await threadOf(bo, id, '?peek=1');
    expect((await bo.ask('GET', '/api/chat')).body).toMatchObject({ unread: 2 });
    expect(await read(bo, await threadOf(bo, id))).toEqual(['See you at seven', 'or eight']);
    await threadOf(bo, id);
    // The first reading gave one more hint, which makes four with the three from before. The
    // second found nothing to clear.
    await settle();
    // Reading what was read already is no news.
    expect(heard).toHaveLength(4);
    expect((await bo.ask('GET', '/api/chat')).body).toMatchObject({ unread: 0 });
    // Cy is linked to both but no member, and gets the same 404 as for a chat that doesn't exist.
    // The sealed text "m1.a.b" has a valid shape, so the refusal does come from the membership.
    for (const [method, path, body] of [
      ['GET', `/api/chat/${id}`],
      ['GET', '/api/chat/9999'],
      ['GET', '/api/chat/x'],
      ['POST', `/api/chat/${id}/leave`, {}],
      ['POST', `/api/chat/${id}/send`, { enc: 'm1.a.b', epoch: 1 }],
      ['POST', `/api/chat/${id}/grants`, { grants: [] }],
    ] as const)
      expect(await cy.ask(method, path, body)).toMatchObject({ status: 404 });
    // Unlinked, it is gone; linked again, it is back.
    await ana.ask('POST', '/api/buddies/remove', { id: bo.id });
    expect(await write(ana, id, 1, key, 'still?')).toMatchObject({
      status: 403,
      body: { code: 'notLinked' },
    });
    // The chat stays in the list although neither can write in it until they are linked again.
    expect((await ana.ask('GET', '/api/chat')).body['dms']).toHaveLength(1);
    await ana.ask('POST', '/api/buddies/invite', { username: 'bo_1' });
    await bo.ask('POST', '/api/buddies/accept', { id: ana.id });
    // Still two: what was refused while they were unlinked was not stored.
    expect((await threadOf(ana, id)).messages).toHaveLength(2);
  });

  test('what is sent again because no answer came is one message, and one group', async () => {
    const { ana, bo, cy } = await friends();
    const group = { title: 'Lab', with: [bo.id, cy.id] };
    const made = async () => (await ana.ask('POST', '/api/chat/group', group)).body['chatId'] as number;
    const id = await made();
    expect(await made()).toBe(id);
    const key = e2e.newChatKey();
    await ana.ask('POST', `/api/chat/${id}/key`, await newKey(await threadOf(ana, id), key));
    // Sealed once and sent twice, as a device does that got no answer. The write below seals the
    // same words anew, which gives another text and so a message of its own.
    const enc = await e2e.encryptText(key, 'See you', e2e.msgAad(id, 1, ana.id));
    const send = async () => (await ana.ask('POST', `/api/chat/${id}/send`, { enc, epoch: 1 })).body['id'];
    expect(await send()).toBe(await send());
    await write(ana, id, 1, key, 'See you');
    // Three requests, two messages: the repeated one was recognised, the one sealed anew was not
    // held back.
    expect(await read(bo, await threadOf(bo, id))).toEqual(['See you', 'See you']);
  });

  test('who left a group reads nothing that is written afterwards; the set key reads everything', async () => {
    // The test holds both halves of the escrow key; the server is given the public one only.
    const keeper = await e2e.genIdentity();
    const { trial, ana, bo, cy } = await friends({ escrow: keeper.pub });
    const made = await ana.ask('POST', '/api/chat/group', { title: ' Study ', with: [bo.id, cy.id] });
    const id = made.body['chatId'] as number;
    const [one, two] = [e2e.newChatKey(), e2e.newChatKey()];
    await ana.ask('POST', `/api/chat/${id}/key`, await newKey(await threadOf(ana, id), one));
    await write(ana, id, 1, one, 'all three');
    // Taken before cy leaves, as afterwards the chat answers cy with 404. It holds the grant for
    // epoch 1 that cy's device would have kept.
    const old = await threadOf(cy, id);
    expect((await cy.ask('POST', `/api/chat/${id}/leave`, {})).status).toBe(200);
    expect((await cy.ask('GET', `/api/chat/${id}`)).status).toBe(404);
    // Epoch 1 is still the current one, but cy's leaving demands a new key before anybody writes
    // again.
    expect(await write(bo, id, 1, one, 'too soon')).toMatchObject({ body: { code: 'rekey' } });
    // The thread is read again after the leaving, so the new key, epoch 2, is sealed to those who
    // are left.
    await bo.ask('POST', `/api/chat/${id}/key`, await newKey(await threadOf(bo, id), two));
    await write(bo, id, 2, two, 'the two of us');
    const now = await threadOf(ana, id);
    expect(await read(ana, now)).toEqual(['all three', 'the two of us']);
    // With all that the leaver ever received.
    expect(await read(cy, { ...now, e2e: old.e2e })).toEqual(['all three', null]);
    // Whoever holds the private half of the set key opens every message.
    const { store } = trial.services;
    // In the table, the escrow's grants are the ones without a holder. They were sealed under the
    // name "escrow", which must be given again to open them.
    const grants = store.all<{ epoch: number; sealed: string }>(
      'select epoch, sealed from chat_grant where holder is null order by epoch',
    );
    const keys = grants.map(({ epoch, sealed }) =>
      e2e.openGrant(sealed, keeper.privateKey, e2e.grantAad(id, epoch, 'escrow')),
    );
    expect(await Promise.all(keys)).toEqual([one, two]);
  });

  test('a new key of somebody gets the old ones from the others, whose device hears who lacks them', async () => {
    const { trial, ana, bo, dm } = await friends();
    const id = await dm(ana, bo);
    const key = e2e.newChatKey();
    await ana.ask('POST', `/api/chat/${id}/key`, await newKey(await threadOf(ana, id), key));
    await write(ana, id, 1, key, 'before');
    // Recovery sets a new password without knowing the old one. The private key was wrapped with
    // the old one, so the server has no identity for bo afterwards, as the empty answer below
    // shows.
    const { body } = await trial.ask('POST', '/api/auth/recover', {
      username: 'bo_1',
      code: bo.recoveryCode,
      password: 'another harbour',
      turnstile: '',
    });
    const back = trial.as(body['token'] as string);
    expect((await back('GET', '/api/chat/identity')).body).toEqual({});
    const fresh = await e2e.genIdentity();
    const wrapped = await e2e.wrapPrivate(fresh.privateKey, 'another harbour', 1000);
    const sent = { pub: fresh.pub, fp: fresh.fp, wrapped };
    // In order: a password that isn't the current one, a fingerprint of another key, a public key
    // with a private part, and a point that isn't on the curve. Then the proper key is taken, and
    // a second one is refused because one is set now.
    for (const [more, status] of [
      [{ password: 'calm harbour' }, 403],
      [{ password: 'another harbour', fp: ana.sent.fp }, 400],
      [{ password: 'another harbour', pub: { ...fresh.pub, d: 'x' } }, 400],
      [{ password: 'another harbour', pub: { ...fresh.pub, x: fresh.pub.y } }, 400],
      [{ password: 'another harbour' }, 200],
      [{ password: 'another harbour' }, 409],
    ] as const)
      expect((await back('PUT', '/api/chat/identity', { ...sent, ...more })).status).toBe(status);
    // The same account with its new session and its new key.
    const again = { ...bo, ask: back, privateKey: fresh.privateKey };
    // The message is there, but its key was sealed to the old identity, so the new one can't open
    // it.
    expect(await read(again, await threadOf(again, id))).toEqual([null]);
    const { heard } = await trial.listen(body['token'] as string);
    const seen = await threadOf(ana, id);
    // This is how ana's device learns whom to help: the epoch, and the holder who has no grant for
    // it.
    expect(seen.e2e.missing).toEqual([{ epoch: 1, holder: String(bo.id) }]);
    const sealed = await e2e.sealGrant(key, fresh.pub, e2e.grantAad(id, 1, bo.id));
    const grant = { epoch: 1, holder: String(bo.id), sealed };
    // To the key that is gone: dropped.
    await ana.ask('POST', `/api/chat/${id}/grants`, { grants: [{ ...grant, fp: bo.sent.fp }] });
    await ana.ask('POST', `/api/chat/${id}/grants`, { grants: [{ ...grant, fp: fresh.fp }] });
    await settle();
    // Two requests but one hint: the grant with the old fingerprint was dropped and told nobody.
    expect(heard).toEqual(['ready {}', 'mail {}']);
    expect(await read(again, await threadOf(again, id))).toEqual(['before']);
  });

  test('a new password takes the key along when its page seals it anew', async () => {
    const { trial, bo } = await friends();
    // The same private key, wrapped by the device with the password that is about to be set.
    const chatWrapped = await e2e.wrapPrivate(bo.privateKey, 'second harbour', 1000);
    const change = (ask: Person['ask'], password: string, newPassword: string, more = {}) =>
      ask('POST', '/api/account/password', { password, newPassword, ...more });
    const { body } = await change(bo.ask, bo.password, 'second harbour', { chatWrapped });
    const ask = trial.as(body['token'] as string);
    // The fingerprint is unchanged, so grants made for this key still open.
    expect((await ask('GET', '/api/chat/identity')).body).toEqual({ wrapped: chatWrapped, fp: bo.sent.fp });
    // Without a new wrapping the stored one would open only with the old password, so the identity
    // is dropped.
    const after = await change(ask, 'second harbour', 'third harbour');
    const last = trial.as(after.body['token'] as string);
    expect((await last('GET', '/api/chat/identity')).body).toEqual({});
  });

  test('words from before messages were sealed go once their writer has sealed them', async () => {
    const { trial, ana, bo, dm } = await friends();
    const { store } = trial.services;
    const id = await dm(ana, bo);
    // Written straight into the table, since no route takes plain text.
    const put = 'insert into chat_message (chat, sender, at, text) values (?, ?, 1, ?)';
    const [own, other] = store.writeNow(() => [
      store.run(put, id, ana.id, 'mine').id,
      store.run(put, id, bo.id, 'theirs').id,
    ]);
    expect((await threadOf(ana, id)).messages.map(({ text }) => text)).toEqual(['mine', 'theirs']);
    const key = e2e.newChatKey();
    await ana.ask('POST', `/api/chat/${id}/key`, await newKey(await threadOf(ana, id), key));
    const enc = await e2e.encryptText(key, 'mine', e2e.msgAad(id, 1, ana.id));
    // Ana sends an item for bo's message as well. The request succeeds, but below only her own
    // message has changed.
    const items = [own, other].map((each) => ({ id: each, enc }));
    expect((await ana.ask('POST', `/api/chat/${id}/reseal`, { epoch: 1, items })).status).toBe(200);
    const { messages } = await threadOf(ana, id);
    expect(messages.map(({ text, epoch }) => [text, epoch])).toEqual([
      [undefined, 1],
      ['theirs', undefined],
    ]);
    // The answer leaving out the text isn't enough: it must be gone from the table, too.
    expect(store.all('select id from chat_message where text = ?', 'mine')).toEqual([]);
  });

  test('a group is refused where somebody would meet a stranger or whom they blocked', async () => {
    const { trial, ana, bo, cy } = await friends();
    // The first of January makes kim 15 on whatever day of the year the test runs, which is young
    // enough for extra protection.
    const dob = `${new Date().getUTCFullYear() - 15}-01-01`;
    const kim = await trial.person({ username: 'kim', dob, buddies: ['ana'] });
    const group = (title: string, ...others: { id: number }[]) =>
      ana.ask('POST', '/api/chat/group', { title, with: others.map(({ id }) => id) });
    expect(await group(' ', bo)).toMatchObject({ status: 400, body: { code: 'title' } });
    expect(await group('x')).toMatchObject({ status: 400, body: { code: 'size' } });
    // Ana names only herself. The list isn't empty, so it passes the size check and fails at the
    // link.
    expect(await group('x', ana)).toMatchObject({ status: 403, body: { code: 'notLinked' } });
    // Ana is linked to both, but kim and bo are strangers to each other. With ana alone, as in the
    // next line, kim may be in a group.
    expect(await group('x', kim, bo)).toMatchObject({ status: 403, body: { code: 'minorSafe' } });
    expect((await group('x', kim)).status).toBe(200);
    // A report also blocks. Ana is still linked to both, so the refusal comes from the block
    // between bo and cy and not from a missing link.
    const why = { username: 'cy_1', reason: 'spam', surface: 'chat' };
    expect((await bo.ask('POST', '/api/report', why)).status).toBe(200);
    expect(await group('x', bo, cy)).toMatchObject({ status: 403, body: { code: 'blocked' } });
  });

  test('in a group nobody hears or is rung by somebody who blocked them', async () => {
    const { trial, ana, bo, cy, notes } = await friends();
    const made = await ana.ask('POST', '/api/chat/group', { title: 'Four', with: [bo.id, cy.id] });
    const id = made.body['chatId'] as number;
    const key = e2e.newChatKey();
    await ana.ask('POST', `/api/chat/${id}/key`, await newKey(await threadOf(ana, id), key));
    await write(ana, id, 1, key, 'before');
    // Puts the block clearly after the first message and lets the minute between two notes run
    // out, so that the next message may ring.
    trial.pass(3_600_000);
    await ana.ask('POST', '/api/report', { username: 'cy_1', reason: 'harassment', surface: 'chat' });
    // Emptied in place, because the collector set up in friends() keeps writing to this same
    // array.
    notes.length = 0;
    await write(ana, id, 1, key, 'I blocked him');
    await write(cy, id, 1, key, 'hello?');
    await settle();
    const said = async (who: Armed) => read(who, await threadOf(who, id));
    // Bo sees everything. Ana and cy each miss what the other wrote after the block, but keep what
    // was there before it.
    expect([await said(ana), await said(bo), await said(cy)]).toEqual([
      ['before', 'I blocked him'],
      ['before', 'I blocked him', 'hello?'],
      ['before', 'hello?'],
    ]);
    // Of these two messages, none may ring ana or cy. The note to bo is the one for ana's message.
    expect(notes.filter(([to]) => to !== 'bo_1')).toEqual([]);
    expect(notes[0]?.[1]).toMatchObject({ name: 'group', values: { name: 'ana', group: 'Four' } });

    // Lifting it restores nothing, and linking again nothing of that time, to neither of them.
    trial.pass(3_600_000);
    await ana.ask('POST', '/api/blocks/remove', { username: 'cy_1' });
    await write(cy, id, 1, key, 'I see you again');
    // The block is gone but the link isn't back: cy's new message reaches bo and cy, not ana. Cy
    // counts three: "before", "hello?" and this one.
    expect([await said(ana), (await said(cy)).length]).toEqual([['before', 'I blocked him'], 3]);
    trial.pass(3_600_000);
    await cy.ask('POST', '/api/buddies/invite', { username: 'ana' });
    await ana.ask('POST', '/api/buddies/accept', { id: cy.id });
    await write(cy, id, 1, key, 'sorry');
    await write(ana, id, 1, key, 'all right');
    // From the new link on, both see each other again. What either wrote in between stays hidden
    // from the other for good.
    expect([await said(ana), await said(cy)]).toEqual([
      ['before', 'I blocked him', 'sorry', 'all right'],
      ['before', 'hello?', 'I see you again', 'sorry', 'all right'],
    ]);
  });

  test('switched off, it says so, and a new password still keeps the key', async () => {
    // The three can still set up their keys, as the identity routes don't hang on the switch.
    const { ana } = await friends({ off: ['chat'] });
    expect(await ana.ask('GET', '/api/chat')).toMatchObject({ status: 503, body: { code: 'off' } });
    expect((await ana.ask('GET', '/api/chat/identity')).body).toMatchObject({ fp: ana.sent.fp });
  });
});

const MIN = 60_000;
const device = { id: 'd1', label: 'computer' };
/**
 * The task's name is there to be looked for later: it must not turn up in anything a friend is
 * sent. The start time also names the session when it is paused or ended.
 */
const session = (startTs: number) => ({ taskId: 't', taskName: 'Tax return', plannedSec: 5400, startTs });

describe('a check-in on a session', () => {
  test('says how long it has been going, pauses left out, never on what', async () => {
    const { trial, ana, bo, cy, notes } = await friends();
    const { clock } = trial.services;
    const ask = (body: object) => ana.ask('POST', '/api/checkin/session/ask', body);
    expect(await ask({ people: [bo.id] })).toMatchObject({ status: 409, body: { code: 'noSession' } });
    const startTs = clock.now();
    await ana.ask('POST', '/api/session', { action: 'start', device, session: session(startTs) });
    const made = await ana.ask('POST', '/api/chat/group', { title: 'Study', with: [bo.id, cy.id] });
    // Bo is asked twice over, by name and through the group, yet gets a single note, as the list
    // further down shows.
    expect((await ask({ people: [bo.id], groups: [made.body['chatId']] })).status).toBe(200);
    const forMe = async (who: Person) =>
      ((await who.ask('GET', '/api/checkin/session')).body['forMe'] as Fields[])[0]!;
    expect(await forMe(cy)).toMatchObject({ group: true, groupTitle: 'Study', user: { name: 'ana' } });
    const { id } = await forMe(bo);
    const answer = (who: Person, yes: boolean) =>
      who.ask('POST', `/api/checkin/session/${id}/answer`, { yes });
    // The id belongs to bo's request, so for cy it doesn't exist, though cy was asked about the
    // same session.
    expect((await answer(cy, true)).status).toBe(404);
    expect((await answer(bo, true)).body).toEqual({ status: 'yes' });
    trial.pass(20 * MIN);
    // "pausedMs" is the sum of the pauses that are over. It is 0 when the first one begins and 15
    // minutes when it ends.
    const pause = (paused: boolean, pausedMs: number) =>
      ana.ask('POST', '/api/session', {
        action: 'pause',
        device,
        session: { startTs, paused, pausedMs, pausedAt: paused ? clock.now() : null },
      });
    await pause(true, 0);
    trial.pass(15 * MIN);
    await pause(false, 15 * MIN);
    trial.pass(9 * MIN);
    // 20 minutes before the pause and 9 after it make 29, though 44 have gone by on the clock. Two
    // more make 31, and the ping due at 30 comes.
    expect(await forMe(bo)).toMatchObject({ pings: 0 });
    trial.pass(2 * MIN);
    expect(await forMe(bo)).toMatchObject({ pings: 1, seenPing: 0 });
    // Only bo said yes, so only bo gets the check. Its 30 is the time worked, without the pause.
    expect(notes.map(([to, { name, values }]) => `${to} ${name} ${values['min'] ?? ''}`)).toEqual([
      'bo_1 ask ',
      'cy_1 ask ',
      'bo_1 check 30',
    ]);
    // Searches all notes and bo's whole view at once, so the name is found in whichever field it
    // might stand.
    const told = JSON.stringify([notes, await bo.ask('GET', '/api/checkin/session')]);
    expect(told).not.toContain('Tax');
    await bo.ask('POST', `/api/checkin/session/${id}/seen`, { ping: 1 });
    expect(await forMe(bo)).toMatchObject({ seenPing: 1 });
    await ana.ask('POST', '/api/session', { action: 'end', device, session: { startTs } });
    // An answer that comes after the end is no error: it is told that the session is over.
    expect((await answer(bo, true)).body).toEqual({ status: 'over' });
    expect((await bo.ask('GET', '/api/checkin/session')).body).toMatchObject({ forMe: [], running: false });
  });
});

describe('the daily check-in', () => {
  test('says that the day has begun, or at its time that it has not, and ends with the link', async () => {
    const { trial, ana, bo, cy, notes } = await friends();
    const { clock } = trial.services;
    // Takes the notes out as it reads them, so each check sees just what came since the one
    // before.
    const said = () => notes.splice(0).map(([to, { name, values }]) => `${to} ${name} ${values['name']}`);
    clock.set(Date.parse('2027-03-01T08:00:00Z'), true);
    expect((await ana.ask('POST', '/api/checkin', { buddy: bo.id, by: '25:00' })).status).toBe(400);
    // The hour may be given with one digit and is kept with two; "25:00" is no time and was
    // refused.
    expect((await ana.ask('POST', '/api/checkin', { buddy: bo.id, by: '9:30' })).status).toBe(200);
    expect((await bo.ask('GET', '/api/checkin')).body).toMatchObject({
      mine: null,
      withMe: [{ name: 'ana', by: '09:30' }],
    });
    const start = () =>
      ana.ask('POST', '/api/session', { action: 'start', device, session: session(clock.now()) });
    // Started twice on the same day: the buddy hears of the first only.
    await start();
    await start();
    expect(said()).toEqual(['bo_1 began ana']);
    // From 08:00 to 10:00, past the agreed 9:30. Nobody is told, as the day has begun.
    trial.pass(120 * MIN);
    expect(said()).toEqual([]);
    // A day later at 10:00, with no start since: now both sides are told. Starting after that
    // still counts and is announced.
    trial.pass(24 * 60 * MIN);
    expect(said()).toEqual(['ana notYet bo_1', 'bo_1 notYet ana']);
    await start();
    expect(said()).toEqual(['bo_1 began ana']);
    const { id } = ((await bo.ask('GET', '/api/checkin')).body['withMe'] as Fields[])[0]!;
    expect((await cy.ask('POST', '/api/checkin/release', { id })).status).toBe(404);
    await bo.ask('POST', '/api/report', { username: 'ana', reason: 'spam', surface: 'buddy' });
    expect((await ana.ask('GET', '/api/checkin')).body).toEqual({ mine: null, withMe: [] });
    // The report ended the link and the check-in with it, so two more deadlines pass in silence.
    trial.pass(48 * 60 * MIN);
    expect(said()).toEqual([]);
  });
});

test('what friends do reaches pages that are closed, and the daily check-in open ones, too', async () => {
  // Here the notes take the real way out, to a push service that the test runs itself, in place of
  // the collector that friends() sets up.
  const service = await new PushService().start();
  try {
    const trial = new Trial({ push: service.url });
    trial.services.clock.set(Date.parse('2027-03-01T08:00:00Z'), true);
    const ana = await trial.person({ username: 'ana' });
    const bo = await trial.person({ username: 'bo_1', buddies: ['ana'] });
    const phones = [ana, bo].map((person) => ({ person, phone: new Receiver(service) }));
    for (const { person, phone } of phones)
      await person.ask('POST', '/api/push/subscribe', { subscription: phone.subscription });
    await ana.ask('POST', '/api/checkin', { buddy: bo.id, by: '10:00' });
    // Ana has a page open while bo has none. The daily check-in must reach both phones
    // nonetheless.
    const open = await trial.listen(ana.token);
    // One minute past the agreed 10:00, counted from 08:00.
    trial.pass(121 * MIN);
    const titles = () => phones.map(({ phone }) => phone.heard.map(({ title }) => title));
    // The pushes arrive in their own time, so the titles are asked for until they fit.
    await expect.poll(titles).toEqual([['Your daily check-in with bo_1'], ['Your daily check-in with ana']]);
    open.close();
    await ana.ask('POST', '/api/session', {
      action: 'start',
      device,
      session: session(trial.services.clock.now()),
    });
    await ana.ask('POST', '/api/checkin/session/ask', { people: [bo.id] });
    await expect
      .poll(() => titles()[1])
      .toEqual([
        'Your daily check-in with ana',
        'ana has begun',
        'ana asks you to check in on their session',
      ]);
  } finally {
    // In "finally", so that a failed expectation doesn't leave the service running.
    service.stop();
  }
});

test('a notice stays until it is cleared, and comes up once', async () => {
  const { trial, ana, bo } = await friends();
  const send = (more: object) =>
    trial.ask('POST', '/test/notice', { to: 'ana', title: 'T', body: 'B', ...more });
  const { id } = (await send({ popup: true, kind: 'maintenance' })).body;
  // Sent without "popup": it counts as unread mail, while the announcement that comes up is still
  // the first one.
  await send({});
  const box = async () => (await ana.ask('GET', '/api/announcements')).body;
  expect(await box()).toMatchObject({ unread: 2, announcement: { id, kind: 'maintenance' } });
  // A notice belongs to the one it was sent to; for anybody else its id doesn't exist.
  expect((await bo.ask('POST', '/api/announcements/delete', { id })).status).toBe(404);
  await ana.ask('POST', '/api/announcements/seen', { id });
  const now = await box();
  // The newest stands first, so the one just seen is second. It no longer comes up, but stays in
  // the mail until it is deleted.
  expect(now).toMatchObject({ unread: 1, mail: [{ read: false }, { read: true }] });
  expect(now['announcement']).toBeUndefined();
  await ana.ask('POST', '/api/announcements/delete', { id });
  expect((await box())['mail']).toHaveLength(1);
});
