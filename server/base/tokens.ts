// Sign-ins: a long random key for each device, of which only the hash is kept.
import { hashOf, newKey } from './secrets.ts';
import type { Services } from './services.ts';
import type { Language } from './words.ts';

const DAY = 86_400_000;
export const UNUSED_MS = 180 * DAY;
const TOUCH_MS = 3_600_000;
/** So long a replaced sign-in still answers: a poll already on its way must not sign its page out. */
const LAST_MS = 30_000;

/** `hash` is the key in the table, as hexadecimal text. */
export type Token = { hash: string; account: number; usedAt: number; language: Language | null };

const key = (hash: string) => Buffer.from(hash, 'hex');

/** Inside a write. */
export function makeToken({ store, clock }: Services, account: number): string {
  const token = newKey();
  const now = clock.now();
  store.run(
    'insert into token (hash, account, made_at, used_at) values (?, ?, ?, ?)',
    hashOf(token),
    account,
    now,
    now,
  );
  return token;
}

/** Nothing for a token that is unknown, over, or of a closed account. */
export function findToken({ store, clock }: Services, sent: string): Token | null {
  const hash = hashOf(sent);
  const now = clock.now();
  const row = store.one<{ account: number; used_at: number; language: Language | null }>(
    `select account, used_at, language from token join account on account.id = token.account
     where hash = ? and used_at > ? and (ends_at is null or ends_at > ?) and closed is null`,
    hash,
    now - UNUSED_MS,
    now,
  );
  if (!row) return null;
  return { hash: hash.toString('hex'), account: row.account, usedAt: row.used_at, language: row.language };
}

/** Using a sign-in keeps it alive. Written at most hourly, and nobody waits for it. */
export function touchToken({ store, clock }: Services, { hash, usedAt }: Token): void {
  const now = clock.now();
  if (now - usedAt < TOUCH_MS) return;
  store
    .write(() => store.run('update token set used_at = ? where hash = ?', now, key(hash)))
    .catch((fault) => console.error('A sign-in could not be renewed:', fault));
}

export function endToken({ store }: Services, { hash }: Token): void {
  store.run('delete from token where hash = ?', key(hash));
}

/** Ends an account's sign-ins: all of them, or all others at once and the asking one a moment later. */
export function endTokens({ store, clock }: Services, account: number, asking?: Token): void {
  if (!asking) store.run('delete from token where account = ?', account);
  else {
    store.run('delete from token where account = ? and hash <> ?', account, key(asking.hash));
    store.run('update token set ends_at = ? where hash = ?', clock.now() + LAST_MS, key(asking.hash));
  }
}

/** The browser of a sign-in goes on hearing from here with the one that takes its place. Inside a write. */
export function passOn({ store }: Services, from: Token, token: string): void {
  store.run('update subscription set token = ? where token = ?', hashOf(token), key(from.hash));
}

export function watchTokens({ store, clock, live }: Services): void {
  clock.on({
    at: () =>
      store.one<{ at: number | null }>('select min(ends_at) as at from token where ends_at is not null')
        ?.at ?? null,
    run: (now) => {
      const over = store.all<{ account: number; hash: Buffer }>(
        'select account, hash from token where ends_at <= ?',
        now,
      );
      store.writeNow(() => store.run('delete from token where ends_at <= ?', now));
      for (const { account, hash } of over) live.closeToken(account, hash.toString('hex'));
    },
  });
}
