// A person's e-mail address: confirming it, and the links and codes that are mailed to it.

import { hashOf, newKey, newMailCode } from '../base/secrets.ts';
import type { Services } from '../base/services.ts';
import { isLanguage, type WordKey } from '../base/words.ts';
import { type Account, accountOf, isProtected } from './accounts.ts';
import { owe } from './rewards.ts';

const MIN = 60_000;
const LASTS = { confirm: 7 * 24 * 60 * MIN, reset: 60 * MIN, code: 10 * MIN };
const CODE_TRIES = 5;

type Kind = keyof typeof LASTS;
type MailKey = { account: number; kind: Kind; email: string };

export const isAddress = (email: string): boolean =>
  email.length <= 254 && /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(email);

export const tidyAddress = (email: string): string => email.trim().toLowerCase();

/** Replaces the earlier one of its kind. Inside a write. */
function keep({ store, clock }: Services, hash: Buffer, { account, kind, email }: MailKey): void {
  store.run('delete from mail_key where account = ? and kind = ?', account, kind);
  store.run(
    'insert into mail_key (hash, account, kind, email, ends_at) values (?, ?, ?, ?, ?)',
    hash,
    account,
    kind,
    email,
    clock.now() + LASTS[kind],
  );
}

/** What a link stands for, while it lasts. */
export const findLink = ({ store, clock }: Services, kind: Kind, link: string): MailKey | undefined =>
  store.one<MailKey>(
    'select account, kind, email from mail_key where hash = ? and kind = ? and ends_at > ?',
    hashOf(link),
    kind,
    clock.now(),
  );

export function spendLink({ store }: Services, link: string): void {
  store.run('delete from mail_key where hash = ?', hashOf(link));
}

async function mailTo(
  { words, mails }: Services,
  { username, language }: Account,
  to: string,
  [subject, text]: [WordKey, WordKey],
  values: Record<string, string>,
): Promise<boolean> {
  const say = (key: WordKey) =>
    words.say(isLanguage(language) ? language : 'en', key, { name: username, ...values });
  return mails.send({ to, subject: say(subject), text: `${say(text)}\n\n${say('v2.server.mail.foot')}` });
}

/** Sends the link that confirms the account's address, and turns the updates on if they were asked for. */
export async function mailConfirmation(services: Services, id: number): Promise<boolean> {
  const account = accountOf(services, id);
  const { email, marketing_pending } = account;
  if (!email) return false;
  const link = newKey();
  await services.store.write(() => keep(services, hashOf(link), { account: id, kind: 'confirm', email }));
  return mailTo(
    services,
    account,
    email,
    ['v2.server.mail.confirmT', marketing_pending ? 'v2.server.mail.updatesB' : 'v2.server.mail.confirmB'],
    { link: `${services.site}/api/mail/confirm?t=${link}` },
  );
}

/** Opened from the mail. False when the link is over or the address was confirmed elsewhere meanwhile. */
export function confirmAddress(services: Services, link: string): Promise<boolean> {
  const { store, clock, live } = services;
  return store
    .write(() => {
      const found = findLink(services, 'confirm', link);
      if (!found) return 0;
      const account = accountOf(services, found.account);
      const elsewhere = store.one(
        'select 1 from account where email = ? and email_at is not null and id <> ?',
        found.email,
        account.id,
      );
      if (elsewhere || account.email !== found.email) return 0;
      const updates = account.marketing_pending && !isProtected(account, clock.now()) ? 1 : account.marketing;
      store.run(
        'update account set email_at = coalesce(email_at, ?), marketing = ?, marketing_pending = 0 where id = ?',
        clock.now(),
        updates,
        account.id,
      );
      owe(services, account.id, 'email_verified');
      if (updates && !account.marketing) addConsent(services, account.id, 'marketing', true);
      if (updates) owe(services, account.id, 'email_updates');
      spendLink(services, link);
      return account.id;
    })
    .then((id) => {
      if (id) live.hint(id, 'rewards');
      return id !== 0;
    });
}

/** Each answer is kept; the newest counts. Inside a write. */
export function addConsent(
  { store, clock }: Services,
  account: number,
  kind: string,
  granted: boolean,
  version: string | null = null,
): void {
  store.run(
    'insert into consent (account, kind, granted, at, version) values (?, ?, ?, ?, ?)',
    account,
    kind,
    granted ? 1 : 0,
    clock.now(),
    version,
  );
}

/** Mails a link to set a new password, if the address is confirmed on an account. */
export async function mailReset(services: Services, email: string): Promise<void> {
  const { store } = services;
  const account = store.one<Account>('select * from account where email = ? and email_at is not null', email);
  if (!account) return;
  const link = newKey();
  await store.write(() => keep(services, hashOf(link), { account: account.id, kind: 'reset', email }));
  await mailTo(services, account, email, ['v2.server.mail.resetT', 'v2.server.mail.resetB'], {
    link: `${services.site}/login.html?reset=${link}`,
  });
}

/** Codes are short, so they are kept signed with the server's key. */
const codeHash = ({ key }: Services, account: number, code: string) => key.sign(`code ${account} ${code}`);

export async function mailCode(services: Services, account: Account): Promise<boolean> {
  const { id, email } = account;
  const code = newMailCode();
  await services.store.write(() =>
    keep(services, codeHash(services, id, code), { account: id, kind: 'code', email: email! }),
  );
  return mailTo(services, account, email!, ['v2.server.mail.codeT', 'v2.server.mail.codeB'], { code });
}

/** A right code is spent, and after five wrong ones no code is right any more. */
export function spendCode(services: Services, account: number, typed: string): Promise<boolean> {
  const { store, clock } = services;
  return store.write(() => {
    const kept = store.one<{ hash: Buffer; tries: number }>(
      "select hash, tries from mail_key where account = ? and kind = 'code' and ends_at > ?",
      account,
      clock.now(),
    );
    if (!kept) return false;
    const right = kept.hash.equals(codeHash(services, account, typed.replace(/\D/g, '')));
    if (right || kept.tries + 1 >= CODE_TRIES) store.run('delete from mail_key where hash = ?', kept.hash);
    else store.run('update mail_key set tries = tries + 1 where hash = ?', kept.hash);
    return right;
  });
}

/** "s•••@example.org": enough to know which inbox to open. */
export const hintOf = (email: string): string => email.replace(/^(.).*(?=@)/su, '$1•••');
