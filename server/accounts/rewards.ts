// Coins that only the server can owe: it alone knows that an address was confirmed. A device fetches what is owed, counts
// it, and says so once the account's saved copy holds it.
import { badInput } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

/** What each kind is worth. */
export const WORTH = {
  email_verified: { coins: 150, title: 'ti_anchored' },
  email_updates: { coins: 100, title: null },
} as const satisfies Record<string, { coins: number; title: string | null }>;
export type RewardKind = keyof typeof WORTH;
export const isRewardKind = (kind: unknown): kind is RewardKind =>
  typeof kind === 'string' && Object.hasOwn(WORTH, kind);

/** A device that said nothing for this long has closed before it counted anything. */
const ACK_MS = 60_000;

type Row = {
  kind: string;
  coins: number;
  title: string | null;
  claimed_at: number | null;
  acked_at: number | null;
};

/** Once for each account and kind, for ever: another address pays nothing again. Inside a write. Says whether it is new. */
const oweOnce = (
  { store }: Services,
  account: number,
  kind: string,
  coins: number,
  title: string | null,
): boolean =>
  store.run(
    'insert or ignore into reward (account, kind, coins, title) values (?, ?, ?, ?)',
    account,
    kind,
    coins,
    title,
  ).changes > 0;

export function owe(services: Services, account: number, kind: RewardKind): void {
  const { coins, title } = WORTH[kind];
  oweOnce(services, account, kind, coins, title);
}

/** A challenge says itself what it is worth. */
export const oweChallenge = (services: Services, account: number, id: number, coins: number): boolean =>
  oweOnce(services, account, `challenge:${id}`, coins, null);

const instant = (ms: number) => new Date(ms).toISOString();

export function rewardRoutes(routes: Routes, { store, clock, live, kept }: Services): void {
  const rows = (account: number) =>
    store
      .all<Row>('select * from reward where account = ? order by kind', account)
      .map(({ kind, claimed_at, acked_at }) => ({
        kind,
        ...(claimed_at !== null && { claimed_at: instant(claimed_at) }),
        ...(acked_at !== null && { acked_at: instant(acked_at) }),
      }));

  kept.push({ take: (account) => ({ rewards: rows(account) }) });

  const { email_verified, email_updates } = WORTH;
  const offer = {
    emailCoins: email_verified.coins,
    updatesCoins: email_updates.coins,
    total: email_verified.coins + email_updates.coins,
    title: email_verified.title,
  };
  routes.signed('GET', '/api/rewards', ({ account }) => ({ offer, rewards: rows(account) }));

  // Of two that ask at once, one gets the row.
  routes.signed('POST', '/api/rewards/claim', async ({ account }) => ({
    claimed: await store.write(() => {
      const owed = store.all<Row>(
        'select * from reward where account = ? and claimed_at is null and acked_at is null',
        account,
      );
      for (const { kind } of owed)
        store.run(
          'update reward set claimed_at = ? where account = ? and kind = ?',
          clock.now(),
          account,
          kind,
        );
      return owed.map(({ kind, coins, title }) => ({ kind, coins, ...(title && { title }) }));
    }),
  }));

  routes.signed('POST', '/api/rewards/ack', async ({ account, body }) => {
    const { kinds } = body;
    if (!Array.isArray(kinds) || kinds.length > 200 || kinds.some((kind) => typeof kind !== 'string'))
      throw badInput();
    await store.write(() => {
      for (const kind of kinds as string[])
        store.run(
          'update reward set acked_at = ? where account = ? and kind = ? and acked_at is null',
          clock.now(),
          account,
          kind,
        );
    });
    return {};
  });

  const waiting = 'claimed_at is not null and acked_at is null';
  clock.on({
    at: () => {
      const { at } = store.one<{ at: number | null }>(
        `select min(claimed_at) as at from reward where ${waiting}`,
      ) ?? { at: null };
      return at === null ? null : at + ACK_MS;
    },
    run: (now) => {
      const where = `${waiting} and claimed_at <= ?`;
      const over = store.all<{ account: number }>(
        `select distinct account from reward where ${where}`,
        now - ACK_MS,
      );
      store.writeNow(() => store.run(`update reward set claimed_at = null where ${where}`, now - ACK_MS));
      live.hint(
        over.map(({ account }) => account),
        'rewards',
      );
    },
  });
}
