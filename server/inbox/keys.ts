// What opens the doors that only add: a key for shortcuts and programs, and an address for mail. Either can be made anew
// at any time, and then the one before opens nothing.
import { Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import { hashOf, newKey, newName } from '../base/secrets.ts';
import type { Services } from '../base/services.ts';

const KEY = 'tvk_';
const KEY_BYTES = 24;
const NAME_LENGTH = 16;

type Made = { made_at: number };

/** The account that a key opens; nothing for a dead one. */
export function accountOfKey({ store }: Services, authorization: string | undefined): number | undefined {
  // A missing header becomes an empty string and matches nothing. The scheme may be in any case,
  // but the key must be one unbroken word.
  const sent = /^Bearer\s+(\S+)\s*$/i.exec(authorization ?? '')?.[1];
  // Anything without the prefix is turned away before a hash is made or the store is asked.
  if (!sent?.startsWith(KEY)) return undefined;
  return store.one<{ account: number }>(
    'select account from capture_key join account on account.id = account where hash = ? and closed is null',
    hashOf(sent),
  )?.account;
}

/** The account that a mail is for. */
export function accountOfAddress({ store, settings }: Services, address: string): number | undefined {
  // Upper and lower case count the same in what was sent: "AbC@Host" gives "abc" and "host". The
  // domain in the settings is compared as it stands, so it must be in lower case to match.
  const [name = '', domain] = address.toLowerCase().split('@');
  if (domain !== settings.mailInDomain) return undefined;
  return store.one<{ account: number }>(
    'select account from mail_in join account on account.id = account where hash = ? and closed is null',
    hashOf(name),
  )?.account;
}

export function keyRoutes(routes: Routes, services: Services): void {
  const { store, clock, key, kept, settings } = services;
  const day = (at: number) => new Date(at).toISOString();

  // Neither of the two themselves: whoever finds the file could add to the account.
  kept.push({
    take: (account) => {
      // A placeholder cannot stand for a table, so the name goes into the statement itself. The
      // type admits two fixed words, and nothing from a request gets here.
      const madeAt = (table: 'capture_key' | 'mail_in') => {
        const made = store.one<Made>(`select made_at from ${table} where account = ?`, account);
        return made ? day(made.made_at) : null;
      };
      return { captureKeyMadeAt: madeAt('capture_key'), mailAddressMadeAt: madeAt('mail_in') };
    },
  });

  routes.signed('GET', '/api/capture/key', ({ account }) => {
    const made = store.one<Made>('select made_at from capture_key where account = ?', account);
    return { exists: !!made, ...(made && { createdAt: day(made.made_at) }) };
  });

  routes.signed('POST', '/api/capture/key', async ({ account }) => {
    // The answer below is the one place where the key is readable. The store gets its hash, so a
    // lost key cannot be shown again, just replaced.
    const made = KEY + newKey(KEY_BYTES);
    await store.write(() =>
      store.run(
        'insert or replace into capture_key (account, hash, made_at) values (?, ?, ?)',
        account,
        hashOf(made),
        clock.now(),
      ),
    );
    return { key: made };
  });

  routes.signed('DELETE', '/api/capture/key', async ({ account }) => {
    await store.write(() => store.run('delete from capture_key where account = ?', account));
    return {};
  });

  // A name is kept twice: hashed, to find the account when mail comes, and sealed, to show the
  // address again. The domain is added on reading, so a changed setting shows at once.
  const addressOf = (account: number) => {
    const row = store.one<Made & { name: Buffer }>(
      'select name, made_at from mail_in where account = ?',
      account,
    );
    return row
      ? { address: `${key.open(row.name)}@${settings.mailInDomain}`, createdAt: day(row.made_at) }
      : null;
  };

  // The address is null both when mail is off and when none was made; "on" tells the two apart.
  routes.signed('GET', '/api/inbox/address', ({ account }) => ({
    on: !!settings.mailInDomain,
    address: settings.mailInDomain ? addressOf(account) : null,
  }));

  routes.signed('POST', '/api/inbox/address', async ({ account }) => {
    // Refuses before a name is made, so an address that still works is not replaced.
    if (!settings.mailInDomain) throw new Refusal(503, 'v2.server.off', 'off');
    const name = newName(NAME_LENGTH);
    await store.write(() =>
      store.run(
        'insert or replace into mail_in (account, hash, name, made_at) values (?, ?, ?, ?)',
        account,
        hashOf(name),
        key.seal(name),
        clock.now(),
      ),
    );
    // Read back after the write, so it has the same form as in the GET answer.
    return { address: addressOf(account) };
  });

  routes.signed('DELETE', '/api/inbox/address', async ({ account }) => {
    await store.write(() => store.run('delete from mail_in where account = ?', account));
    return {};
  });
}
