// What came in from outside and waits for a page of the account: only there is it known what a sentence means for
// somebody's day. It is handed to one page at a time and goes once that page says that it has been dealt with.
import { type Fields, ids } from '../base/fields.ts';
import { Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

/** A page that was handed something keeps it for so long, should it not say what became of it. */
const HELD_MS = 5 * 60_000;
/** At one time. */
const MOST_HANDED = 50;
const MOST_HANDED_CHARS = 2_000_000;
const MOST_WAITING = 500;
const MOST_WAITING_CHARS = 10_000_000;
const MOST_TEXT = 4000;

/** A task as a program gives it. */
export type GivenTask = { name: string; due?: string; at?: string; minutes?: number };

export type Line = {
  via: 'email' | 'shortcut';
  text: string;
  /** Calendar texts that came with a mail. */
  cal?: string[];
  task?: GivenTask;
};

type Row = { id: number; at: number; via: string; text: string; more: string; tries: number };

/** Cuts between two characters, never through one. */
const held = (text: string): string => text.slice(0, MOST_TEXT).replace(/[\uD800-\uDBFF]$/, '');

const full = () => new Refusal(409, 'v2.server.inboxFull', 'limit');

/** Keeps all of them or none. */
export async function keepLines(services: Services, account: number, lines: readonly Line[]): Promise<void> {
  const { store, clock, live } = services;
  await store.write(() => {
    const now = clock.now();
    const there = store.one<{ n: number; size: number; last: number }>(
      `select count(*) as n, ifnull(sum(length(more)), 0) as size, (select ifnull(max(id), 0) from inbox) as last
       from inbox where account = ?`,
      account,
    )!;
    let size = there.size;
    // Devices remember what they have dealt with. A number that comes again, because an older copy of this store was put
    // back, would pass for one of those.
    let id = Math.max(now, there.last + 1);
    for (const { via, text, cal, task } of lines) {
      const more = JSON.stringify({ ...(cal?.length && { cal }), ...(task && { task }) });
      size += more.length;
      store.run(
        'insert into inbox (id, account, at, via, text, more) values (?, ?, ?, ?, ?, ?)',
        id++,
        account,
        now,
        via,
        held(text),
        more,
      );
    }
    if (there.n + lines.length > MOST_WAITING || size > MOST_WAITING_CHARS) throw full();
  });
  live.hint(account, 'state');
}

export function waitingRoutes(routes: Routes, { store, clock, live, kept }: Services): void {
  kept.push({
    take: (account) => ({
      inbox: store
        .all<Row>('select * from inbox where account = ? order by id', account)
        .map(({ at, via, text, more }) => ({
          at: new Date(at).toISOString(),
          via,
          text,
          ...(JSON.parse(more) as Fields),
        })),
    }),
  });

  /** Until when something of the account is with a page; nothing when nothing waits. */
  const heldUntil = (account: number) =>
    store.one<{ at: number | null }>('select max(free_at) as at from inbox where account = ?', account)?.at;

  routes.signed('GET', '/api/inbox', async ({ account }) => {
    // Every page asks at its start, and mostly there is nothing: that writes nothing. What is with another page comes
    // first: an invitation must not be called off before it has been taken in.
    const isFree = () => {
      const until = heldUntil(account) ?? null;
      return until !== null && !clock.isAhead(until, HELD_MS);
    };
    if (!isFree()) return { items: [] };
    const rows = await store.write(() => {
      if (!isFree()) return [];
      const now = clock.now();
      let size = 0;
      const handed: Row[] = [];
      const waiting = store.all<{ id: number; size: number }>(
        `select id, length(text) + length(more) as size from inbox where account = ? order by id limit ${MOST_HANDED}`,
        account,
      );
      for (const line of waiting) {
        size += line.size;
        if (handed.length && size > MOST_HANDED_CHARS) break;
        store.run('update inbox set free_at = ?, tries = tries + 1 where id = ?', now + HELD_MS, line.id);
        handed.push(store.one<Row>('select * from inbox where id = ?', line.id)!);
      }
      return handed;
    });
    const items = rows.map(({ id, at, via, text, more, tries }) => ({
      id,
      via,
      text,
      at,
      tries,
      ...(JSON.parse(more) as Fields),
    }));
    return { items };
  });

  routes.signed('POST', '/api/inbox/ack', async ({ account, body }) => {
    const done = ids(body, 'ids', 2 * MOST_HANDED);
    await store.write(() => {
      for (const id of done) store.run('delete from inbox where id = ? and account = ?', id, account);
    });
    return {};
  });

  // The page that had it was closed too soon, or could not read it then: whoever is open may try.
  clock.on({
    at: () =>
      store.one<{ at: number | null }>('select min(free_at) as at from inbox where free_at > 0')?.at ?? null,
    run: (now) => {
      const free = 'free_at > 0 and free_at <= ?';
      const accounts = store.all<{ account: number }>(
        `select distinct account from inbox where ${free}`,
        now,
      );
      store.writeNow(() => store.run(`update inbox set free_at = 0 where ${free}`, now));
      live.hint(
        accounts.map(({ account }) => account),
        'state',
      );
    },
  });
}
