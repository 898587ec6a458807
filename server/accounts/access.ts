// Somebody who helps asks to look at an account. Only its owner says yes, inside the application, for 24 hours at most.
import { flag, id as idIn } from '../base/fields.ts';
import { notFound } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

const OPEN_MS = 24 * 3_600_000;

/**
 * The two nullable times hold the state: both null is still pending, an answer without an end is a
 * no, and an answer with an end is a yes that lasts until that end.
 */
type Row = {
  id: number;
  admin_email: string;
  reason: string;
  asked_at: number;
  answered_at: number | null;
  ends_at: number | null;
};

export async function askAccess(
  { store, clock, live }: Services,
  account: number,
  { email, reason }: { email: string; reason: string },
): Promise<number> {
  const { id } = await store.write(() =>
    store.run(
      'insert into access_request (account, admin_email, reason, asked_at) values (?, ?, ?, ?)',
      account,
      email,
      reason,
      clock.now(),
    ),
  );
  // Told only after the write is done, so that a page which asks again finds the new row.
  live.hint(account, 'account');
  return id;
}

export function accessRoutes(routes: Routes, { store, clock, live, kept }: Services): void {
  const all = (account: number) =>
    store.all<Row>('select * from access_request where account = ? order by id', account);
  // The end itself no longer counts as open. A withdrawal sets the end to now, so it closes at
  // once.
  const isOpen = ({ ends_at }: Row) => ends_at !== null && ends_at > clock.now();
  const told = ({ id, admin_email, reason }: Row) => ({ id, admin_email, reason });
  const instant = (ms: number | null) => (ms === null ? null : new Date(ms).toISOString());

  // Gives every request, refused and ended ones too, where the GET below leaves those out.
  kept.push({
    take: (account) => ({
      access: all(account).map((row) => ({
        ...told(row),
        asked: instant(row.asked_at),
        answered: instant(row.answered_at),
        until: instant(row.ends_at),
      })),
    }),
  });

  routes.signed('GET', '/api/access-requests', ({ account }) => {
    const rows = all(account);
    return {
      granted: rows.filter(isOpen).map(told),
      pending: rows.filter(({ answered_at }) => answered_at === null).map(told),
    };
  });

  routes.signed('POST', '/api/access-requests/answer', async ({ account, body }) => {
    const approve = flag(body, 'approve');
    const now = clock.now();
    // The conditions do the checking: a request of another account, an unknown id or one already
    // answered changes no row and ends as not found. So a no can't become a yes later.
    const { changes } = await store.write(() =>
      store.run(
        `update access_request set answered_at = ?, ends_at = ?
         where id = ? and account = ? and answered_at is null`,
        now,
        approve ? now + OPEN_MS : null,
        idIn(body, 'id'),
        account,
      ),
    );
    if (!changes) throw notFound();
    live.hint(account, 'account');
    return {};
  });

  routes.signed('POST', '/api/access-requests/revoke', async ({ account, body }) => {
    const now = clock.now();
    // In SQL a null end is never later than now, so pending and refused requests stay as they are.
    // Withdrawing twice changes nothing and is no error.
    const { changes } = await store.write(() =>
      store.run(
        'update access_request set ends_at = ? where id = ? and account = ? and ends_at > ?',
        now,
        idIn(body, 'id'),
        account,
        now,
      ),
    );
    if (changes) live.hint(account, 'account');
    return {};
  });

  // What ends by itself goes from open pages too.
  let seen = clock.now();
  // Wakes at the next end after `seen` and tells the accounts whose access ended since. With
  // `seen` at 100 and ends at 150 and 200, it runs for 150, moves `seen` there and then waits for
  // 200.
  clock.on({
    at: () =>
      store.one<{ at: number | null }>(
        'select min(ends_at) as at from access_request where ends_at > ?',
        seen,
      )?.at ?? null,
    run: (now) => {
      const over = store.all<{ account: number }>(
        'select account from access_request where ends_at > ? and ends_at <= ?',
        seen,
        now,
      );
      // Moved only after the query, which needs the old value as its lower bound.
      seen = now;
      live.hint(
        over.map(({ account }) => account),
        'account',
      );
    },
  });
}
