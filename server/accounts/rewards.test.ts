/*
 * Plays an account's rewards through the HTTP routes, from the mailed link to the coins a device
 * claims and acknowledges. Each test builds its own Trial, so rows, mails and clock are not
 * shared. The first follows one reward through claim, lapse, second claim and acknowledgement; the
 * second lets consent to updates wait for its link and then claims.
 */
import { expect, test } from 'vitest';
import { settle, Trial } from '../testing.ts';

test('a confirmed address is paid once, whoever asks for it', async () => {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana', email: 'ana@example.org' });
  const claim = async () => (await ana.ask('POST', '/api/rewards/claim', {})).body['claimed'] as object[];
  const page = await trial.listen(ana.token);
  // Reads the newest mail, so nothing else may be mailed between the resend and the match.
  const confirm = async () => {
    await ana.ask('POST', '/api/account/email/resend', {});
    const [link = ''] = trial.services.mails.sent.at(-1)!.text.match(/https?:\S+/) ?? [];
    const { pathname, search } = new URL(link);
    expect((await trial.ask('GET', pathname + search)).status).toBe(200);
  };
  await confirm();
  const owed = { kind: 'email_verified', coins: 150, title: 'ti_anchored' };
  // Two devices at one moment.
  expect((await Promise.all([claim(), claim()])).flat()).toEqual([owed]);
  // 30 seconds are short of the 60 that a claim may stay unacknowledged, so the row still counts
  // as claimed.
  trial.pass(30_000);
  expect(await claim()).toEqual([]);
  await settle();
  // Drops what was heard so far, so that the one hint expected below can only come from the lapse
  // at 61 seconds.
  page.heard.length = 0;
  // The one that had it closed before it counted anything.
  trial.pass(31_000);
  await settle();
  expect(page.heard).toEqual(['rewards {}']);
  expect(await claim()).toEqual([owed]);
  // A kind without a row updates nothing and does not fail the request.
  await ana.ask('POST', '/api/rewards/ack', { kinds: ['email_verified', 'unknown'] });
  // Acknowledged rows no longer lapse, so even after 61 seconds nothing is owed again.
  trial.pass(61_000);
  await confirm();
  expect(await claim()).toEqual([]);
  expect((await ana.ask('GET', '/api/rewards')).body).toMatchObject({
    offer: { emailCoins: 150, updatesCoins: 100, total: 250, title: 'ti_anchored' },
    rewards: [{ kind: 'email_verified', acked_at: expect.any(String) }],
  });
});

test('updates are on once their link was opened, and pay once', async () => {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana' });
  const say = (granted: boolean) => ana.ask('POST', '/api/consent', { kind: 'marketing', granted });
  const state = async () => {
    const { body } = await ana.ask('GET', '/api/auth/export?only=account');
    const { marketing, marketing_pending } = body['account'] as Record<string, unknown>;
    return [Object.keys(body), marketing, marketing_pending];
  };
  expect((await say(true)).body).toMatchObject({ code: 'noEmail' });
  await ana.ask('POST', '/api/account/email', { email: 'a@example.org', recoveryCode: ana.recoveryCode });
  expect((await say(true)).body).toEqual({ pending: true });
  expect(await state()).toEqual([['account'], false, true]);
  // Opening this single link earns both rewards, 100 for updates and 150 for the address.
  const [link = ''] = trial.services.mails.sent.at(-1)!.text.match(/https?:\S+/) ?? [];
  await trial.ask('GET', new URL(link).pathname + new URL(link).search);
  expect(await state()).toEqual([['account'], true, false]);
  const { claimed } = (await ana.ask('POST', '/api/rewards/claim', {})).body as {
    claimed: { coins: number }[];
  };
  expect(claimed.map(({ coins }) => coins)).toEqual([100, 150]);
  expect((await say(false)).body).toEqual({ pending: false });
  expect(await state()).toEqual([['account'], false, false]);
});
