/*
 * Drives the account routes from outside, through requests to a Trial, and checks the replies
 * together with what they leave behind: mails, stored accounts, open connections and sign-ins.
 * Each test builds its own Trial, so accounts, the clock and spent tries don't carry over. Time
 * moves only when a test sets the clock or lets time pass, which is how birthdays, limits and
 * expiries are reached without waiting. Tokens and links are taken from earlier replies and mails
 * and used in later requests, so the order of steps within a test matters.
 */
import { describe, expect, test, vi } from 'vitest';
import type { Fields } from '../base/fields.ts';
import { type Person, settle, Trial } from '../testing.ts';
import { isAllowedName } from './names.ts';

/**
 * A body that registers an adult successfully. Tests spread it and override single fields, so a
 * refusal can be put down to the field that was changed.
 */
const NEW = {
  username: 'ana_k',
  password: 'correct horse',
  dob: '1990-02-28',
  terms: true,
  email: null,
  marketing: false,
  turnstile: '',
  via: null,
};
const MIN = 60_000;
/**
 * Takes the newest mail to that address and the first web address in its text, up to the next
 * white space. It throws when no such mail was sent, so call it only after the mail has gone out.
 */
const linkIn = (trial: Trial, to: string) =>
  trial.services.mails.sent
    .filter((mail) => mail.to === to)
    .at(-1)!
    .text.match(/https?:\/\/\S+/)![0];

describe('registering', () => {
  test('signs in, gives a recovery code once, and mails a link that confirms the address', async () => {
    const trial = new Trial();
    const { status, body } = await trial.ask('POST', '/api/auth/register', {
      ...NEW,
      username: ' Ana_K ',
      email: ' Ana@Example.org',
      marketing: true,
    });
    expect(status).toBe(200);
    // toEqual also rejects extra fields, so this proves that `written` is left out when mails are
    // really posted. The recovery code is three groups of five, without 0, 1, I, L, O and U.
    expect(body).toEqual({
      token: expect.any(String),
      user: { id: 1, username: 'ana_k', isMinor: false, minorByAge: false },
      recoveryCode: expect.stringMatching(/^([2-9A-HJKMNP-TV-Z]{5}-){2}[2-9A-HJKMNP-TV-Z]{5}$/),
      emailSent: true,
    });
    const ask = trial.as(body['token'] as string);
    const account = async () => (await ask('GET', '/api/auth/export')).body['account'];
    // The wish for marketing is only pending here; opening the link below turns both it and the
    // address to confirmed.
    expect(await account()).toMatchObject({
      email: 'ana@example.org',
      email_verified: false,
      marketing_pending: true,
    });

    const link = linkIn(trial, 'ana@example.org');
    const opened = await trial.ask('GET', link);
    expect(opened.body['text']).toContain('Your email address is confirmed');
    expect(await account()).toMatchObject({
      email_verified: true,
      marketing: true,
      marketing_pending: false,
    });
    // The first opening spent the link, so the second one gets the page for expired links.
    expect((await trial.ask('GET', link)).body['text']).toContain('This link has expired');
  });

  test('where mails are only written down, nobody is told to look for one', async () => {
    // With this option mails.posted is false: a mail counts as made, but emailSent must stay false
    // and `written` says why.
    const trial = new Trial({ test: false });
    const email = 'ana@example.org';
    const { body } = await trial.ask('POST', '/api/auth/register', { ...NEW, email });
    expect(body).toMatchObject({ emailSent: false, written: true });
    const { body: resent } = await trial.as(body['token'] as string)('POST', '/api/account/email/resend', {});
    expect(resent).toEqual({ sent: false, why: 'written' });
    // This answer carries `written` whether or not the address is known, so it gives nothing away
    // about the account.
    expect((await trial.ask('POST', '/api/auth/reset/request', { email })).body).toEqual({ written: true });
  });

  // Each row gives a title, the fields that replace those of NEW, the expected status and the part
  // of the reply that must match. With the clock at 1 January 2027, somebody born on 2 January
  // 2014 is still twelve, by one day. The terms row sends the text 'true', which is not the
  // boolean the route asks for.
  test.each<[string, Fields, number, Fields]>([
    ['a name of the wrong form', { username: 'ana k' }, 400, { code: 'notAllowed' }],
    ['a name that passes for the staff', { username: 't0lvek_help' }, 400, { code: 'notAllowed' }],
    ['a name taken meanwhile', { username: 'Taken' }, 409, { code: 'taken' }],
    ['twelve years old', { dob: '2014-01-02' }, 403, { tooYoung: true }],
    ['no such day', { dob: '1990-02-30' }, 400, { code: 'badInput' }],
    ['a day to come', { dob: '2030-01-01' }, 400, { code: 'badInput' }],
    ['terms not accepted', { terms: 'true' }, 400, { code: 'terms' }],
    ['an address without a dot', { email: 'ana@example' }, 400, { code: 'email' }],
    ['a short password', { password: '1234567' }, 400, { code: 'password' }],
    ['a field of another type', { username: 7 }, 400, { code: 'badInput' }],
  ])('refuses %s in one clear sentence', async (_, given, status, body) => {
    const trial = new Trial();
    await trial.person({ username: 'taken' });
    // Noon UTC keeps the calendar day the same in nearly every time zone, so the ages don't depend
    // on where the tests run.
    trial.services.clock.set(Date.parse('2027-01-01T12:00:00Z'), false);
    const reply = await trial.ask('POST', '/api/auth/register', { ...NEW, ...given });
    expect(reply.status).toBe(status);
    expect(reply.body).toMatchObject({ error: expect.stringMatching(/^[A-Z].*\.$/), ...body });
    // Only the account made at the start may exist: a refusal must leave no row behind.
    expect(trial.services.store.one('select count(*) as n from account')).toMatchObject({ n: 1 });
  });

  // Born on 10 March 2009, the teenager is 17 on 1 March 2027 and turns 18 nine days later.
  test('protects who is under 18 until their birthday', async () => {
    const trial = new Trial();
    trial.services.clock.set(Date.parse('2027-03-01T12:00:00Z'), false);
    const teen = await trial.ask('POST', '/api/auth/register', {
      ...NEW,
      dob: '2009-03-10',
      email: 'teen@example.org',
      marketing: true,
    });
    expect(teen.body['user']).toMatchObject({ isMinor: true, minorByAge: true });
    await trial.ask('GET', linkIn(trial, 'teen@example.org'));
    const account = async () =>
      (await trial.as(teen.body['token'] as string)('GET', '/api/auth/export')).body['account'];
    // Marketing was asked for and the address is confirmed, yet it stays off, because registration
    // drops the wish below 18.
    expect(await account()).toMatchObject({ marketing: false, is_minor: true, adult_on: '2027-03-10' });
    expect(await account()).not.toHaveProperty('adult_since');
    trial.pass(9 * 24 * 60 * MIN);
    expect(await account()).toMatchObject({ is_minor: false, adult_since: '2027-03-10' });
  });

  test('names: harmless words stay free', () => {
    // Reserved words count only as the whole name once digits and underscores are dealt with, so
    // modest passes though it begins with mod. In admin_42 the 4 would read as a letter, so it is
    // caught by dropping digits and underscores instead, which leaves admin.
    const allowed = ['ana', 'modest', 'helper_bee', 'spicy_noodle', 'grass_hopper', 'ada1815'];
    const refused = ['admin', 'adm1n', 'admin_42', 'xx_tolvek_xx', 'support', 'official_', 'sy5tem'];
    expect(allowed.filter((name) => !isAllowedName(name))).toEqual([]);
    expect(refused.filter(isAllowedName)).toEqual([]);
  });
});

const signIn = (trial: Trial, username: string, password: string) =>
  trial.ask('POST', '/api/auth/login', { username, password, turnstile: '' });
/**
 * Needs nothing but `ask`, so a bare token wrapped by trial.as can be tested as well as a whole
 * person.
 */
const isIn = async ({ ask }: Pick<Person, 'ask'>) => (await ask('GET', '/api/auth/me')).status === 200;

describe('signing in', () => {
  test('takes the password exactly as typed, and says the same for a wrong one and an unknown name', async () => {
    const trial = new Trial();
    await trial.person({ username: 'ana', password: ' pass word ' });
    const right = await signIn(trial, ' ANA ', ' pass word ');
    expect(right.body).toEqual({
      token: expect.any(String),
      user: expect.objectContaining({ username: 'ana' }),
    });
    const wrong = await signIn(trial, 'ana', 'pass word');
    expect(wrong).toMatchObject({ status: 403, body: { code: 'wrong' } });
    // The bodies must be identical, or the reply would tell which usernames exist.
    expect((await signIn(trial, 'nobody', 'pass word')).body).toEqual(wrong.body);
  });

  test('runs out of tries, also when they come all at once, and right ones cost none', async () => {
    const trial = new Trial();
    await trial.person({ username: 'ana', password: 'correct horse' });
    trial.pass(0);
    // Twelve is more than the ten tries allowed, so this passes only if a right password gives its
    // try back.
    for (let i = 0; i < 12; i++) expect((await signIn(trial, 'ana', 'correct horse')).status).toBe(200);
    // Sent together, so all are under way before the first is answered. Ten of the fourteen get as
    // far as a wrong password and the rest meet the limit.
    const guesses = await Promise.all(
      Array.from({ length: 14 }, (_, i) => signIn(trial, 'ana', `guess ${i}`)),
    );
    expect(guesses.filter(({ status }) => status === 403)).toHaveLength(10);
    const last = guesses.find(({ status }) => status === 429)!;
    expect(last.body).toMatchObject({ code: 'rateLimited', retryAfterSec: 60 });
    expect(last.headers.get('retry-after')).toBe('60');
    trial.pass(60_000);
    expect((await signIn(trial, 'ana', 'correct horse')).status).toBe(200);
  });

  test('to a closed account says so, but only after the right password, and its other doors are shut', async () => {
    const trial = new Trial();
    const ana = await trial.person({ username: 'ana' });
    const { heard, isOpen } = await trial.listen(ana.token);
    const until = new Date(Date.now() + 3_600_000).toISOString();
    await trial.ask('POST', '/test/account/ana', { closed: { state: 'suspended', until } });
    await settle();
    // The open connection hears one message and is then shut, and the token from before no longer
    // works.
    expect([heard.length, isOpen(), await isIn(ana)]).toEqual([1, false, false]);
    expect((await signIn(trial, 'ana', 'guess guess')).body).toMatchObject({ code: 'wrong' });
    const closed = { status: 403, body: { error: 'account-disabled', state: 'suspended', until } };
    expect(await signIn(trial, 'ana', ana.password)).toMatchObject(closed);
    const recover = { username: 'ana', code: ana.recoveryCode, password: 'new password', turnstile: '' };
    // Even the right recovery code doesn't get round a closed account.
    expect(await trial.ask('POST', '/api/auth/recover', recover)).toMatchObject(closed);
    // Two hours go by and the suspension lasted one, so signing in works again without anybody
    // lifting it.
    trial.pass(2 * 3_600_000);
    const again = await signIn(trial, 'ana', ana.password);
    expect(await isIn({ ask: trial.as(again.body['token'] as string) })).toBe(true);
  });

  test('lasts 180 days after its last use', async () => {
    const trial = new Trial();
    const ana = await trial.person();
    const day = 24 * 60 * MIN;
    // Twice 170 days is 340 since the sign-in, which passes only because the use in between starts
    // the 180 days afresh. The last gap of 181 is one day too long.
    trial.pass(170 * day);
    expect(await isIn(ana)).toBe(true);
    await settle();
    trial.pass(170 * day);
    expect(await isIn(ana)).toBe(true);
    await settle();
    trial.pass(181 * day);
    expect(await isIn(ana)).toBe(false);
  });
});

describe('a forgotten password', () => {
  test('the recovery code works once, however it is typed, and ends every sign-in', async () => {
    const trial = new Trial();
    const ana = await trial.person({ username: 'ana' });
    const recover = (code: string) =>
      trial.ask('POST', '/api/auth/recover', {
        username: 'ana',
        code,
        password: 'new password',
        turnstile: '',
      });
    expect(await recover(ana.password)).toMatchObject({ status: 403, body: { code: 'wrong' } });
    // Lower case, spaces for hyphens and a leading space must all lead to the same code.
    const { body } = await recover(` ${ana.recoveryCode.toLowerCase().replaceAll('-', ' ')}`);
    expect(body['recoveryCode']).not.toBe(ana.recoveryCode);
    expect(await isIn(ana)).toBe(false);
    expect(await isIn({ ask: trial.as(body['token'] as string) })).toBe(true);
    // The old code is spent and the one from the reply has taken its place.
    expect((await recover(ana.recoveryCode)).status).toBe(403);
    expect((await recover(body['recoveryCode'] as string)).status).toBe(200);
    expect((await signIn(trial, 'ana', 'new password')).status).toBe(200);
  });

  test('a mailed link works once, for an hour, and only through a confirmed address', async () => {
    const trial = new Trial();
    const ana = await trial.person({ username: 'ana', email: 'ana@example.org', confirmed: true });
    await trial.person({ username: 'eve', email: 'eve@example.org' });
    const request = (email: string) => trial.ask('POST', '/api/auth/reset/request', { email });
    // An unconfirmed, an unknown, a malformed and a confirmed address all get the same answer;
    // only the last gets a mail.
    for (const email of ['eve@example.org', 'nobody@example.org', 'nonsense', 'ana@example.org'])
      expect(await request(email)).toMatchObject({ status: 200, body: {} });
    const sentTo = () => trial.services.mails.sent.map(({ to }) => to);
    // The mail is made after the answer has gone out, so it has to be waited for.
    await vi.waitFor(() => expect(sentTo()).toEqual(['ana@example.org']));

    const link = new URL(linkIn(trial, 'ana@example.org'));
    expect(link.pathname).toBe('/login.html');
    const token = link.searchParams.get('reset')!;
    expect(token).toMatch(/^[\w-]+$/);
    const confirm = (given: Fields) =>
      trial.ask('POST', '/api/auth/reset/confirm', { token, password: 'new password', ...given });
    // Neither a password that is too short nor a wrong token may use up the real link, which is
    // still needed below.
    expect((await confirm({ password: 'short' })).body).toMatchObject({ code: 'password' });
    expect((await confirm({ token: 'x' })).body).toMatchObject({ code: 'expired' });
    // Both requests may find the link valid at first; the second look inside the write lets only
    // one of them spend it.
    const both = await Promise.all([confirm({}), confirm({})]);
    expect(both.map(({ status }) => status).sort()).toEqual([200, 403]);
    expect(await isIn(ana)).toBe(false);
    expect((await signIn(trial, 'ana', 'new password')).status).toBe(200);

    await request('ana@example.org');
    await vi.waitFor(() => expect(sentTo()).toHaveLength(2));
    const late = new URL(linkIn(trial, 'ana@example.org')).searchParams.get('reset')!;
    // One minute more than the hour a link lasts.
    trial.pass(61 * MIN);
    expect((await confirm({ token: late })).status).toBe(403);
  });
});
