// Getting in: registering, signing in, and the two ways back after a forgotten password.

import { day, type Fields, flag, maybeText, text } from '../base/fields.ts';
import { badInput, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import { newRecoveryCode, recoveryHash } from '../base/secrets.ts';
import type { Services } from '../base/services.ts';
import { makeToken } from '../base/tokens.ts';
import { isLanguage } from '../base/words.ts';
import {
  accountNamed,
  accountOf,
  addAccount,
  ageOn,
  checkName,
  checkOpen,
  dayOf,
  nameFault,
  passwordSetter,
  userOf,
} from './accounts.ts';
import { findLink, isAddress, mailConfirmation, mailReset, spendLink, tidyAddress } from './address.ts';
import { checkPerson } from './bot-check.ts';
import { checkPassword, fits, hashPassword, isOld } from './passwords.ts';

/**
 * The youngest age that may register: twelve is refused, thirteen is let in.
 */
const MIN_AGE = 13;
/**
 * From this age on, the wish for marketing is taken at registration.
 */
const MINOR = 18;

/**
 * The bounds for reading are wide so that a password of the wrong length reaches `fits`, which
 * sets the real range of 8 to 200, and gets the refusal about passwords.
 */
const newPassword = (body: Fields): string => {
  const password = text(body, 'password', 0, 10_000);
  if (!fits(password)) throw new Refusal(400, 'v2.server.password', 'password');
  return password;
};
/**
 * Trimmed and in lower case, so ' ANA ' and 'ana' find the same account and share the same limits.
 */
const nameIn = (body: Fields): string => text(body, 'username', 1, 100).trim().toLowerCase();

/**
 * Slow work, such as hashing and the bot check, is awaited before store.write. Whatever may have
 * changed meanwhile is therefore checked again inside the write, as sign-in, recovery and reset
 * do.
 */
export function authRoutes(routes: Routes, services: Services): void {
  const { store, clock, limits, live, words, mails } = services;
  /** Nobody is told to look for a mail that was never on its way. */
  const written = mails.posted ? {} : { written: true };

  routes.open('GET', '/api/auth/available', ({ query, language }) => {
    const fault = nameFault(services, query('u').trim().toLowerCase());
    if (!fault) return { available: true };
    const reason = words.say(language, `v2.server.${fault}`);
    return { available: false, reason, ...(fault === 'notAllowed' && { code: 'notAllowed' }) };
  });

  routes.open('POST', '/api/auth/register', async ({ body, address, language }) => {
    // Taken before the body is read, so malformed registrations count too.
    limits.take('register', address);
    const username = nameIn(body);
    const dob = day(body, 'dob');
    // getTimezoneOffset counts from local time to UTC, hence the minus: two hours ahead of UTC it
    // gives -120, which becomes 120.
    const today = dayOf({ zone: null, tz_min: -new Date(clock.now()).getTimezoneOffset() }, clock.now());
    const age = ageOn(dob, today);
    checkName(services, username);
    const email = tidyAddress(maybeText(body, 'email', 1000)) || null;
    // A birth date in the future gives a negative age.
    if (age < 0 || age > 130) throw badInput();
    if (age < MIN_AGE) throw new Refusal(403, 'v2.server.tooYoung', undefined, { tooYoung: true });
    if (body['terms'] !== true) throw new Refusal(400, 'v2.server.terms', 'terms');
    if (email && !isAddress(email)) throw new Refusal(400, 'v2.server.email', 'email');
    const password = newPassword(body);
    // Without an address or below 18 the wish is dropped silently, not refused.
    const marketing = flag(body, 'marketing') && email !== null && age >= MINOR;
    await checkPerson(services, maybeText(body, 'turnstile', 4096), address);
    const hash = await hashPassword(password);
    // Takes the name from a value such as 'spring-sale.1700000000', here 'spring-sale'. Anything
    // of another form is ignored, since it mustn't stop a registration.
    const via = /^([a-z\d-]{2,40})\.\d{9,11}$/.exec(maybeText(body, 'via', 60) || '')?.[1];
    const { account, token, recoveryCode } = await store.write(() => {
      const added = addAccount(services, {
        username,
        password: hash,
        dob,
        email,
        marketing,
        language: isLanguage(body['language']) ? body['language'] : language,
      });
      // Kept when it is the name of a short link.
      if (via)
        store.run(
          'update account set via = (select name from link where name = ?) where id = ?',
          via,
          added.account.id,
        );
      return added;
    });
    // Comes after the write, so the account exists even when no mail could be made.
    const mailed = email !== null && (await mailConfirmation(services, account.id));
    return {
      token,
      user: userOf(services, account),
      recoveryCode,
      emailSent: mailed && mails.posted,
      ...(mailed && written),
    };
  });

  routes.open('POST', '/api/auth/login', async ({ body, address, language }) => {
    const username = nameIn(body);
    const password = text(body, 'password', 0, 10_000);
    // Taken first and given back for a right one, so that guesses sent all at once count too.
    const pair = `${username} ${address}`;
    // The second limit counts name and address together, so guesses from one address don't use up
    // the tries for that name from another.
    limits.take('loginAddress', address);
    limits.take('loginName', pair);
    await checkPerson(services, maybeText(body, 'turnstile', 4096), address);
    const account = accountNamed(services, username);
    const wrong = () => new Refusal(403, 'v2.server.wrongSignIn', 'wrong');
    // checkPassword is called even without an account, so that an unknown name takes as long as a
    // wrong password.
    if (!(await checkPassword(password, account?.password)) || !account) throw wrong();
    limits.giveBack('loginAddress', address);
    limits.giveBack('loginName', pair);
    // Comes after the password check, so only somebody who knows the password learns that the
    // account is closed.
    checkOpen(services, account);
    // Null leaves the stored hash as it is, through the coalesce in the update.
    const renewed = isOld(account.password) ? await hashPassword(password) : null;
    const token = await store.write(() => {
      const { changes } = store.run(
        'update account set closed = null, password = coalesce(?, password), language = coalesce(language, ?) where id = ? and password = ?',
        renewed,
        language,
        account.id,
        account.password,
      );
      // The password was changed while this one was being checked.
      if (!changes) throw wrong();
      // Made in the same write that matched the old hash, so a password changed meanwhile yields
      // no token.
      return makeToken(services, account.id);
    });
    return { token, user: userOf(services, account) };
  });

  routes.open('POST', '/api/auth/recover', async ({ body, address }) => {
    const username = nameIn(body);
    const code = text(body, 'code', 0, 1000);
    const password = newPassword(body);
    // The new password was checked above, so one of the wrong length costs no try. The second
    // limit goes by name alone, whatever address the guesses come from.
    limits.take('recoverAddress', address);
    limits.take('recoverName', username);
    await checkPerson(services, maybeText(body, 'turnstile', 4096), address);
    const wrong = () => new Refusal(403, 'v2.server.wrongRecovery', 'wrong');
    const found = accountNamed(services, username);
    const hash = recoveryHash(code);
    // An unknown name and a wrong code end in the same refusal.
    if (!found?.recovery.equals(hash)) throw wrong();
    limits.giveBack('recoverAddress', address);
    limits.giveBack('recoverName', username);
    checkOpen(services, found);
    // Prepared ahead, because the write below can't wait for it; the function it returns is called
    // inside the write.
    const setPassword = await passwordSetter(services, password);
    const recoveryCode = newRecoveryCode();
    const token = await store.write(() => {
      // Two at once: the code is spent by the first.
      const spent = store.run(
        'update account set recovery = ?, closed = null where id = ? and recovery = ?',
        recoveryHash(recoveryCode),
        found.id,
        hash,
      );
      if (!spent.changes) throw wrong();
      setPassword(found.id);
      return makeToken(services, found.id);
    });
    // Only once the new password is stored are the connections from before closed.
    live.closeAccount(found.id);
    // Read again, since `found` dates from before the write.
    return { token, user: userOf(services, accountOf(services, found.id)), recoveryCode };
  });

  // Known or not, the answer is the same and takes the same time.
  routes.open('POST', '/api/auth/reset/request', ({ body, address }) => {
    const email = tidyAddress(text(body, 'email', 0, 1000));
    limits.take('resetAddress', address);
    // `may` answers yes or no where `take` refuses, so a used-up limit for one mailbox doesn't
    // show in the reply.
    if (isAddress(email) && limits.may('resetMail', email))
      setImmediate(() =>
        mailReset(services, email).catch((fault) => console.error('A reset mail failed:', fault)),
      );
    return written;
  });

  routes.open('POST', '/api/auth/reset/confirm', async ({ body }) => {
    const link = text(body, 'token', 1, 200);
    const password = newPassword(body);
    const expired = () => new Refusal(403, 'v2.server.expired', 'expired');
    // Turns away dead links before the costly work on the password. The look inside the write is
    // the one that decides when two requests race.
    if (!findLink(services, 'reset', link)) throw expired();
    const setPassword = await passwordSetter(services, password);
    const id = await store.write(() => {
      const found = findLink(services, 'reset', link);
      if (!found) throw expired();
      spendLink(services, link);
      setPassword(found.account);
      return found.account;
    });
    live.closeAccount(id);
    return {};
  });
}
