// Accounts: what is kept of a person, who they are to the page, and how an account begins and ends.

import { Refusal, signedOut } from '../base/refusal.ts';
import { newRecoveryCode, recoveryHash } from '../base/secrets.ts';
import type { Services } from '../base/services.ts';
import { endTokens, makeToken, type Token } from '../base/tokens.ts';
import type { Language } from '../base/words.ts';
import { rewrapChatKey } from './chat-identity.ts';
import { hasNameForm, isAllowedName } from './names.ts';
import { hashPassword } from './passwords.ts';

const DAY = 86_400_000;
const NAME_MS = 90 * DAY;
export const ADULT = 18;

export type Account = {
  id: number;
  username: string;
  password: string;
  recovery: Buffer;
  created_at: number;
  dob: string | null;
  /** What a phone's store says about their age. */
  band: string | null;
  protected: number;
  email: string | null;
  email_at: number | null;
  marketing: number;
  marketing_pending: number;
  language: Language | null;
  locale: string | null;
  locale_at: number | null;
  tz_min: number;
  zone: string | null;
  closed: string | null;
};

export type User = { id: number; username: string; isMinor: boolean; minorByAge: boolean };

/** The account of who asks. It can only be missing when it was deleted a moment ago. */
export function accountOf({ store }: Services, id: number): Account {
  const account = store.one<Account>('select * from account where id = ?', id);
  if (!account) throw signedOut();
  return account;
}

export const accountNamed = ({ store }: Services, username: string): Account | undefined =>
  store.one<Account>('select * from account where username = ?', username);

/** The calendar day it is for the person: their zone's, or by the offset their device last gave. */
export function dayOf({ zone, tz_min }: Pick<Account, 'zone' | 'tz_min'>, now: number): string {
  if (zone)
    try {
      return new Intl.DateTimeFormat('en-CA', { timeZone: zone, dateStyle: 'short' }).format(now);
    } catch {
      // A zone this machine doesn't know.
    }
  return new Date(now + tz_min * 60_000).toISOString().slice(0, 10);
}

/** Whole years on a day, both as "YYYY-MM-DD". */
export const ageOn = (dob: string, day: string): number =>
  Number(day.slice(0, 4)) - Number(dob.slice(0, 4)) - (day.slice(5) < dob.slice(5) ? 1 : 0);

/** By the date of birth, or without one by what the phone's store says. */
export const isMinorByAge = (account: Account, now: number): boolean =>
  account.dob === null
    ? account.band !== null && account.band !== '18plus'
    : ageOn(account.dob, dayOf(account, now)) < ADULT;

/** The day somebody turns 18; who was born on 29 February does so on 1 March. */
export function adultOn(dob: string): string {
  const [y, m, d] = dob.split('-').map(Number);
  return new Date(Date.UTC(y! + ADULT, m! - 1, d!)).toISOString().slice(0, 10);
}

/** Since when somebody who was protected by age when they came no longer is. */
export function adultSince(account: Account, now: number): string | null {
  const { dob, created_at } = account;
  if (!dob || isMinorByAge(account, now)) return null;
  return ageOn(dob, dayOf(account, created_at)) < ADULT ? adultOn(dob) : null;
}

export const isProtected = (account: Account, now: number): boolean =>
  account.protected === 1 || isMinorByAge(account, now);

export function userOf({ clock }: Services, account: Account): User {
  const now = clock.now();
  return {
    id: account.id,
    username: account.username,
    isMinor: isProtected(account, now),
    minorByAge: isMinorByAge(account, now),
  };
}

/** Why a name cannot be had, or nothing. `account` may have its own earlier name back. */
export function nameFault(
  { store, clock }: Services,
  name: string,
  account = 0,
): 'nameForm' | 'notAllowed' | 'taken' | null {
  if (!hasNameForm(name)) return 'nameForm';
  if (!isAllowedName(name)) return 'notAllowed';
  const taken =
    store.one('select 1 from account where username = ? and id <> ?', name, account) ??
    store.one(
      'select 1 from past_name where username = ? and account <> ? and free_at > ?',
      name,
      account,
      clock.now(),
    );
  return taken ? 'taken' : null;
}

export function checkName(services: Services, name: string, account = 0): void {
  const fault = nameFault(services, name, account);
  if (fault === 'taken') throw new Refusal(409, 'v2.server.taken', 'taken');
  if (fault) throw new Refusal(400, `v2.server.${fault}`, 'notAllowed');
}

export type NewAccount = {
  username: string;
  /** As `hashPassword` made it. */
  password: string;
  dob: string | null;
  email: string | null;
  marketing: boolean;
  /** What they read while they signed up: mails and notices come in it until they choose one. */
  language?: Language;
};

/** Inside a write. A new account has no state: its first save brings it. */
export function addAccount(
  services: Services,
  { username, password, dob, email, marketing, language }: NewAccount,
): { account: Account; recoveryCode: string; token: string } {
  checkName(services, username);
  const recoveryCode = newRecoveryCode();
  const { id } = services.store.run(
    `insert into account (username, password, recovery, created_at, dob, email, marketing_pending, language)
     values (?, ?, ?, ?, ?, ?, ?, ?)`,
    username,
    password,
    recoveryHash(recoveryCode),
    services.clock.now(),
    dob,
    email,
    marketing ? 1 : 0,
    language ?? null,
  );
  return { account: accountOf(services, id), recoveryCode, token: makeToken(services, id) };
}

/** So that nobody slips into the memory that others have of this name. Inside a write. */
export function keepName({ store, clock }: Services, account: number, username: string): void {
  store.run(
    'insert or replace into past_name (username, account, free_at) values (?, ?, ?)',
    username,
    account,
    clock.now() + NAME_MS,
  );
}

/**
 * A new password ends the sign-ins and what was mailed to get in by. It takes a while to hash, so this gives what
 * is then to be done inside a write. `chatWrapped` is the person's chat key, sealed with the new password: without it
 * nothing could open the old one again, and it goes.
 */
export async function passwordSetter(
  services: Services,
  password: string,
): Promise<(account: number, asking?: Token, chatWrapped?: string) => void> {
  const hash = await hashPassword(password);
  return (account, asking, chatWrapped) => {
    services.store.run('update account set password = ? where id = ?', hash, account);
    services.store.run("delete from mail_key where account = ? and kind <> 'confirm'", account);
    rewrapChatKey(services, account, chatWrapped);
    endTokens(services, account, asking);
  };
}

/** Everything of the account goes, at once and for good. */
export async function removeAccount(services: Services, { id, username }: Account): Promise<void> {
  const { store, leases, live, kept } = services;
  const tell = await store.write(() => {
    const parted = kept.map(({ part }) => part?.(id));
    store.run('delete from account where id = ?', id);
    keepName(services, id, username);
    return parted;
  });
  leases.forget(id);
  live.closeAccount(id);
  for (const others of tell) others?.();
}

export type Closed = {
  state: 'suspended' | 'deletion' | 'closed';
  until?: string;
  at?: string;
  note?: string;
};

/** Refuses a closed account, once the password or code was right. */
export function checkOpen({ clock }: Services, { closed }: Account): void {
  if (!closed) return;
  const why = JSON.parse(closed) as Closed;
  if (why.state === 'suspended' && why.until && Date.parse(why.until) <= clock.now()) return;
  throw new Refusal(403, 'v2.server.closed', undefined, { error: 'account-disabled', ...why });
}
