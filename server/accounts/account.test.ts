/*
 * Plays through the account routes as a person's devices would: passwords, names, addresses,
 * deletion, signing out and consent. Each test builds its own Trial, with its own people, mails
 * and clock. A person's `ask` speaks with their first sign-in, `trial.as` with the token it is
 * given, and `trial.ask` with none. Time moves by `trial.pass`, and codes and links are read from
 * the mails that the Trial has kept.
 */
import { describe, expect, test } from 'vitest';
import { settle, Trial } from '../testing.ts';

const MIN = 60_000;
/**
 * Reads the six digits from the subject of the newest mail, so call it before anything else sends
 * one. It throws when there is no mail or no code in it.
 */
const codeIn = (trial: Trial) => trial.services.mails.sent.at(-1)!.subject.match(/\d{6}/)![0];

describe('a new password', () => {
  test('ends the other sign-ins at once and the asking one a moment later', async () => {
    const trial = new Trial();
    const ana = await trial.person({ username: 'ana' });
    const signIn = { username: 'ana', password: ana.password, turnstile: '' };
    const other = (await trial.ask('POST', '/api/auth/login', signIn)).body['token'] as string;
    const pages = [await trial.listen(ana.token), await trial.listen(other)];
    const change = (proof: object) =>
      ana.ask('POST', '/api/account/password', { newPassword: 'new password', ...proof });

    // Each proof is right but stands in the other's field: neither may pass for the other. No
    // proof at all is a bad request, not a refused one.
    expect((await change({ password: ana.recoveryCode })).status).toBe(403);
    expect((await change({ recoveryCode: ana.password })).status).toBe(403);
    expect((await change({})).status).toBe(400);
    const { token } = (await change({ password: ana.password })).body as { token: string };
    await settle();
    // In this order: the new token, the asking one, the other sign-in, then the open pages of the
    // asking one and of the other.
    const states = async () => [
      (await trial.as(token)('GET', '/api/auth/me')).status,
      (await ana.ask('GET', '/api/auth/me')).status,
      (await trial.as(other)('GET', '/api/auth/me')).status,
      ...pages.map(({ isOpen }) => isOpen()),
    ];
    expect(await states()).toEqual([200, 200, 401, true, false]);
    // Until here the asking device could still use its old token and keep its page open. After 31
    // seconds both are gone, and only the new token works.
    trial.pass(31_000);
    await settle();
    expect(await states()).toEqual([200, 401, 401, false, false]);
  });
});

test('a new name takes the password, and the old one stays reserved for its owner', async () => {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana' });
  await trial.person({ username: 'ben' });
  const rename = (username: string, password = ana.password) =>
    ana.ask('POST', '/api/account/username', { username, password });
  const isFree = async (name: string) =>
    (await trial.ask('GET', `/api/auth/available?u=${name}`)).body['available'];

  // The name is free here, so the refusal can only come from the password.
  expect((await rename('anna', 'guess guess')).status).toBe(403);
  expect((await rename('ben')).status).toBe(409);
  expect((await rename('admin')).body).toMatchObject({ code: 'notAllowed' });
  // The capital is dropped: the account is then called "anna".
  expect((await rename('Anna')).status).toBe(200);
  expect((await ana.ask('GET', '/api/auth/me')).body['user']).toMatchObject({ username: 'anna' });
  // "ana" is reserved and "anna" in use. "otto" shows that the route does say yes to a name nobody
  // has had.
  expect([await isFree('ana'), await isFree('anna'), await isFree('otto')]).toEqual([false, false, true]);
  // The reservation holds against others only, so its owner gets the name back. That makes "anna"
  // the past name, which is free again 91 days later.
  expect((await rename('ana')).status).toBe(200);
  trial.pass(91 * 24 * 60 * MIN);
  expect(await isFree('anna')).toBe(true);
});

describe('the address', () => {
  test('changes with the recovery code, and once confirmed also with a mailed one', async () => {
    const trial = new Trial();
    const ana = await trial.person({ username: 'ana' });
    const change = (given: object) => ana.ask('POST', '/api/account/email', given);
    const account = async () => (await ana.ask('GET', '/api/auth/export')).body['account'];

    expect((await ana.ask('POST', '/api/account/email/resend', {})).body).toMatchObject({ code: 'noEmail' });
    expect((await change({ email: 'a@example.org', recoveryCode: 'AAAAA' })).body).toMatchObject({
      code: 'proof',
    });
    // Agreeing to marketing along with a new address only counts once the address is confirmed, so
    // it is pending until the link is opened.
    const first = await change({ email: 'A@example.org', recoveryCode: ana.recoveryCode, marketing: true });
    expect(first.body).toEqual({ sent: true, marketingPending: true });
    // A code may only go to a confirmed address, or a mistyped one could prove who the owner is.
    expect((await ana.ask('POST', '/api/account/email/otp', {})).body).toMatchObject({ code: 'unconfirmed' });

    // Each new link replaces the one before.
    const links = () => trial.services.mails.sent.map(({ text }) => text.match(/https?:\/\/\S+/)?.[0]);
    expect((await ana.ask('POST', '/api/account/email/resend', {})).body).toEqual({
      sent: true,
      to: 'a@example.org',
    });
    // The first link is dead since the second was sent. The refused request for a code sent no
    // mail, so the second link stands at index 1.
    await trial.ask('GET', links()[0]!);
    expect(await account()).toMatchObject({ email_verified: false });
    await trial.ask('GET', links()[1]!);
    expect(await account()).toMatchObject({ email_verified: true, marketing: true });

    const sent = await ana.ask('POST', '/api/account/email/otp', {});
    expect(sent.body).toEqual({ sent: true, hint: 'a•••@example.org' });
    // Kept now, because `codeIn` reads the newest mail and the change below may send another.
    const otp = codeIn(trial);
    // Picks a code that is surely wrong, even if the real one is 000000. One wrong try doesn't use
    // up the real code, which works next.
    expect((await change({ email: 'b@example.org', otp: otp === '000000' ? '1' : '000000' })).status).toBe(
      403,
    );
    expect((await change({ email: 'b@example.org', otp })).status).toBe(200);
    // Neither the confirmation nor the agreement to marketing carries over to the new address.
    expect(await account()).toMatchObject({
      email: 'b@example.org',
      email_verified: false,
      marketing: false,
    });
    expect((await change({ email: 'c@example.org', otp })).status).toBe(403);
    // An empty address removes the one on the account, and there is nothing to send.
    expect((await change({ email: '', recoveryCode: ana.recoveryCode })).body).toEqual({
      sent: false,
      marketingPending: false,
    });
    expect(await account()).toMatchObject({ email: null });
  });

  test('a mailed code dies after five wrong tries and after ten minutes', async () => {
    const trial = new Trial();
    const ana = await trial.person({ email: 'a@example.org', confirmed: true });
    const change = (otp: string) => ana.ask('POST', '/api/account/email', { email: 'b@example.org', otp });
    await ana.ask('POST', '/api/account/email/otp', {});
    const code = codeIn(trial);
    // Five codes that can't be the right one, wrapped at a million and padded to six digits:
    // 999998 gives 999999, 000000, 000001, 000002 and 000003.
    for (let i = 0; i < 5; i++)
      expect((await change(`${(Number(code) + 1 + i) % 1e6}`.padStart(6, '0'))).status).toBe(403);
    expect((await change(code)).status).toBe(403);
    // Needs a fresh code, as the first is already dead from the tries. This one has seen no wrong
    // try, so only its age can be the reason for the 403.
    await ana.ask('POST', '/api/account/email/otp', {});
    trial.pass(11 * MIN);
    expect((await change(codeIn(trial))).status).toBe(403);
  });

  test('is confirmed on one account only', async () => {
    const trial = new Trial();
    const ana = await trial.person({ email: 'a@example.org' });
    // Ana's link is mailed while nobody has confirmed the address. It loses its worth when the
    // other account, made next, holds the same address as confirmed.
    await ana.ask('POST', '/api/account/email/resend', {});
    await trial.person({ email: 'a@example.org', confirmed: true });
    const opened = await trial.ask('GET', trial.services.mails.sent[0]!.text.match(/https?:\/\/\S+/)![0]);
    expect(opened.body['text']).toContain('This link has expired');
    expect((await ana.ask('GET', '/api/auth/export')).body['account']).toMatchObject({
      email_verified: false,
    });
  });
});

test('deleting leaves nothing of the person in any table', async () => {
  const trial = new Trial();
  const ana = await trial.person({
    username: 'ana',
    email: 'a@example.org',
    state: { tasks: [{ id: 'secret' }] },
  });
  // From here on each step leaves something of ana's behind, so that the empty tables at the end
  // prove something.
  const device = { id: 'phone', label: 'iPhone' };
  await ana.ask('POST', '/api/session', {
    action: 'start',
    device,
    session: { startTs: Date.now(), taskName: 'x' },
  });
  await ana.ask('POST', '/api/account/email/resend', {});
  await trial.ask('POST', '/test/account/ana', { owe: ['email_verified'] });
  await trial.ask('POST', '/test/access', { username: 'ana', admin_email: 'h@example.org', reason: 'x' });
  await ana.ask('POST', '/api/challenges/join', { id: 1, tzMin: 0 });
  // A wrong password must delete nothing: the next request still needs the account.
  expect((await ana.ask('POST', '/api/auth/delete', { password: 'guess guess' })).status).toBe(403);
  expect((await ana.ask('POST', '/api/auth/delete', { password: ana.password })).status).toBe(200);
  expect((await ana.ask('GET', '/api/auth/me')).status).toBe(401);
  const { store } = trial.services;
  // Asks SQLite for the tables instead of naming them, so a table added later is checked too.
  const tables = store.all<{ name: string }>(
    "select name from sqlite_schema where type = 'table' and name not like 'sqlite%'",
  );
  // Ana is the only person in this Trial, so a single row is enough to give a table away. A
  // table's name can't be a bound parameter, hence the template.
  const left = tables.map(({ name }) => name).filter((name) => store.one(`select 1 from ${name} limit 1`));
  // Only these two may still hold rows. The order counts as well, and it is the one in which
  // SQLite lists its tables.
  expect(left).toEqual(['past_name', 'challenge']);
});

test('signing out ends this device, signing out everywhere each of them', async () => {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana' });
  const signIn = async () =>
    trial.as((await trial.ask('POST', '/api/auth/login', { ...ana, turnstile: '' })).body['token'] as string);
  const [second, third] = [await signIn(), await signIn()];
  await second('POST', '/api/auth/signout', { endpoint: 'https://push.example.org/1' });
  const states = () =>
    Promise.all([ana.ask, second, third].map(async (ask) => (await ask('GET', '/api/auth/me')).status));
  // Only the second sign-in has ended. Below, the third ends all of them, itself included.
  expect(await states()).toEqual([200, 401, 200]);
  await third('POST', '/api/auth/signout-all', {});
  expect(await states()).toEqual([401, 401, 401]);
});

test('an agreement is kept with the wording it was given to, and the newest counts', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  const said = (granted: unknown, kind = 'health') => ana.ask('POST', '/api/consent', { kind, granted });
  expect([(await said('yes')).status, (await said(true, 'soul')).status]).toEqual([400, 400]);
  await said(true);
  await said(false);
  const { body } = await ana.ask('GET', '/api/auth/export');
  // `toMatchObject` wants arrays of the same length, so the two refused requests left no entry.
  // The yes stays on record, while the account shows the later no.
  expect(body).toMatchObject({
    account: { health: false },
    consents: [
      { kind: 'health', granted: true, version: '2026-11-02' },
      { kind: 'health', granted: false },
    ],
  });
});
