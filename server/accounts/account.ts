// What a signed-in person does with their account: name, password, address, signing out, taking everything along, leaving
// for good.
import { asText } from '../../web/app/base/records.ts';
import { type Fields, maybeText, text } from '../base/fields.ts';
import { Refusal, signedOut } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import { recoveryHash } from '../base/secrets.ts';
import type { Services } from '../base/services.ts';
import { endToken, endTokens, makeToken, passOn } from '../base/tokens.ts';
import {
  type Account,
  accountOf,
  adultSince,
  checkName,
  isProtected,
  keepName,
  passwordSetter,
  removeAccount,
  userOf,
} from './accounts.ts';
import {
  confirmAddress,
  hintOf,
  isAddress,
  mailCode,
  mailConfirmation,
  spendCode,
  tidyAddress,
} from './address.ts';
import { wrappedIn } from './chat-identity.ts';
import { accountRecord, exportOf } from './export.ts';
import { page } from './pages.ts';
import { checkPassword, fits } from './passwords.ts';

/**
 * Registers the account routes: signed ones, and one open route for the link in a confirmation
 * mail. A new name, password or address and deletion first have to pass `prove`, which counts
 * tries per account under 'proof'. Then comes the change in a store write, and after it the word
 * to live connections, so a write that throws leaves those as they were. Checking and hashing a
 * password are awaited outside the write, so the name and password routes look again inside it for
 * what changed meanwhile.
 */
export function accountRoutes(routes: Routes, services: Services): void {
  const { store, clock, limits, live, mails } = services;

  /** Takes a try, and gives it back when what was shown is right. */
  async function prove(
    account: number,
    isRight: () => boolean | Promise<boolean>,
    wrong: Refusal,
  ): Promise<void> {
    // Taken before anything is awaited, so guesses sent side by side are each counted. A wrong
    // answer, or an error thrown while checking, leaves the try spent.
    limits.take('proof', account);
    if (!(await isRight())) throw wrong;
    limits.giveBack('proof', account);
  }
  const provePassword = ({ id, password }: Account, body: Fields) =>
    prove(
      id,
      () => checkPassword(text(body, 'password', 0, 10_000), password),
      new Refusal(403, 'v2.server.wrongPassword', 'wrong'),
    );
  /** Nobody is told to look for a mail that was never on its way. */
  const mailed = (sent: boolean, more: Fields) =>
    sent && mails.posted ? { sent, ...more } : { sent: false, why: sent ? 'written' : 'refused' };
  // The account holds a hash of the recovery code, so what was typed is hashed the same way and
  // the two buffers are compared.
  const isRecovery = ({ recovery }: Account, body: Fields) =>
    recovery.equals(recoveryHash(text(body, 'recoveryCode', 0, 1000)));

  // `adult_since` is left out when `adultSince` gives null. Somebody who joined at 17 and is now
  // 18 gets the day they turned 18; somebody who joined at 20 gets no such field.
  routes.signed('GET', '/api/auth/me', ({ account: id }) => {
    const account = accountOf(services, id);
    const since = adultSince(account, clock.now());
    return { user: userOf(services, account), ...(since && { adult_since: since }) };
  });

  routes.signed('POST', '/api/auth/signout', async ({ account, token, body }) => {
    await store.write(() => {
      endToken(services, token);
      // The browser may have asked to hear from here with an earlier sign-in.
      store.run(
        'delete from subscription where account = ? and endpoint = ?',
        account,
        asText(body['endpoint']),
      );
    });
    live.closeToken(account, token.hash);
    return {};
  });

  routes.signed('POST', '/api/auth/signout-all', async ({ account }) => {
    // No token is passed along to be treated differently, unlike in a change of password.
    await store.write(() => endTokens(services, account));
    live.closeAccount(account);
    return {};
  });

  routes.signed('GET', '/api/auth/export', ({ account: id, query }) => {
    const account = accountOf(services, id);
    return query('only') === 'account'
      ? { account: accountRecord(services, account) }
      : exportOf(services, account);
  });

  routes.signed('POST', '/api/auth/delete', async ({ account: id, body }) => {
    const account = accountOf(services, id);
    await provePassword(account, body);
    await removeAccount(services, account);
    return {};
  });

  routes.signed('POST', '/api/account/username', async ({ account: id, body }) => {
    const account = accountOf(services, id);
    // The length is measured before trimming, so a name of spaces gets through here as '' and is
    // left to `checkName`.
    const username = text(body, 'username', 1, 100).trim().toLowerCase();
    // Comes before the proof, so a name that can't be had costs no try.
    checkName(services, username, id);
    await provePassword(account, body);
    // Without this stop the write would go on to reserve the name the person still has as a past
    // one.
    if (username === account.username) return {};
    await store.write(() => {
      // Somebody else may have taken the name while the password was being checked.
      checkName(services, username, id);
      store.run('update account set username = ? where id = ?', username, id);
      // After `checkName` a row for this name can only be the person's own or one whose time is
      // over. The name left behind is then kept for 90 days: others are refused it until then, but
      // its owner may go back to it.
      store.run('delete from past_name where username = ?', username);
      keepName(services, id, account.username);
    });
    live.hint(id, 'account');
    for (const { renamed } of services.kept) renamed?.(id);
    return {};
  });

  routes.signed('POST', '/api/account/password', async ({ account: id, body, token: asking }) => {
    const account = accountOf(services, id);
    const password = text(body, 'newPassword', 0, 10_000);
    const chatWrapped = body['chatWrapped'] === undefined ? undefined : wrappedIn(body, 'chatWrapped');
    if (!fits(password)) throw new Refusal(400, 'v2.server.password', 'password');
    // Whether the field is there decides the kind of proof, not what is in it: an empty password
    // is checked as a password and doesn't fall back to the recovery code.
    if (body['password'] !== undefined) await provePassword(account, body);
    else await prove(id, () => isRecovery(account, body), new Refusal(403, 'v2.server.wrongProof', 'wrong'));
    const setPassword = await passwordSetter(services, password);
    const token = await store.write(() => {
      // Somebody was faster, perhaps with a reset mail: what was proved no longer holds.
      if (accountOf(services, id).password !== account.password) throw signedOut();
      // Whoever came by their recovery code can't have opened the old key.
      const proved = body['password'] !== undefined;
      setPassword(id, asking, proved ? chatWrapped : undefined);
      // Made after `setPassword`, which ends the account's sign-ins; a token made earlier could go
      // with them.
      const made = makeToken(services, id);
      if (proved) passOn(services, asking, made);
      return made;
    });
    live.closeAccount(id, asking.hash);
    return { token };
  });

  routes.signed('POST', '/api/account/email', async ({ account: id, body }) => {
    const account = accountOf(services, id);
    // An address that is empty once trimmed passes the next check and takes the stored address
    // away: no mail is counted or sent, and null is written.
    const email = tidyAddress(maybeText(body, 'email', 1000));
    if (email && !isAddress(email)) throw new Refusal(400, 'v2.server.email', 'email');
    // Taken before the proof, which a mailed code can give only once.
    if (email) limits.take('mail', id);
    try {
      // Without `otp` the recovery code has to be right. A mailed code is used up by being right,
      // and it also counts its own wrong tries, besides those of `prove`.
      const isRight = () =>
        body['otp'] === undefined
          ? isRecovery(account, body)
          : spendCode(services, id, text(body, 'otp', 0, 20));
      await prove(id, isRight, new Refusal(403, 'v2.server.wrongProof', 'proof'));
    } catch (refusal) {
      if (email) limits.giveBack('mail', id);
      throw refusal;
    }
    const isSame = email === account.email;
    // This only notes the wish. `confirmAddress` turns the updates on once the link is opened, and
    // looks at the protection again then.
    const marketing = body['marketing'] === true && email !== '' && !isProtected(account, clock.now());
    await store.write(() => {
      // Every kind goes, so links and codes sent to the earlier address stop working. Giving the
      // same address again keeps its confirmation and `marketing`; another one, or none, clears
      // both.
      store.run('delete from mail_key where account = ?', id);
      store.run(
        `update account set email = ?, marketing_pending = ?,
           email_at = iif(?, email_at, null), marketing = iif(?, marketing, 0) where id = ?`,
        email || null,
        marketing ? 1 : 0,
        isSame ? 1 : 0,
        isSame ? 1 : 0,
        id,
      );
    });
    live.hint(id, 'account');
    // Has to follow the write, because `mailConfirmation` reads the address and the pending wish
    // from the account again.
    const answer = email ? mailed(await mailConfirmation(services, id), {}) : { sent: false };
    return { ...answer, marketingPending: marketing };
  });

  routes.signed('POST', '/api/account/email/otp', async ({ account: id }) => {
    const account = accountOf(services, id);
    // A code proves who somebody is, so it goes to a confirmed address only. Refusing comes before
    // the limit and costs no mail.
    if (!account.email || account.email_at === null)
      throw new Refusal(409, 'v2.server.unconfirmed', 'unconfirmed');
    limits.take('mail', id);
    return mailed(await mailCode(services, account), { hint: hintOf(account.email) });
  });

  routes.signed('POST', '/api/account/email/resend', async ({ account: id }) => {
    const { email } = accountOf(services, id);
    if (!email) throw new Refusal(409, 'v2.server.noEmail', 'noEmail');
    limits.take('mail', id);
    // The new link replaces the earlier one, which no longer confirms anything.
    return mailed(await mailConfirmation(services, id), { to: email });
  });

  // Opened from a mail, in whatever browser that happens to be.
  routes.open('GET', '/api/mail/confirm', async ({ query, language }) =>
    page(services, language, (await confirmAddress(services, query('t'))) ? 'confirmed' : 'expired'),
  );
}
