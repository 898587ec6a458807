// Calendar links: the server keeps them sealed, reads each once a day, and hands out what stands in it as entries of the
// timetable. A link opens somebody's whole calendar, so it is never answered, logged or exported.
import { join } from 'node:path';
import { text } from '../base/fields.ts';
import { linkOf, textAt, Unasked } from '../base/outside.ts';
import { notFound, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { Threads } from '../base/thread.ts';
import type { Reading } from './read.ts';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const MOST_FEEDS = 5;
const MOST_BYTES = 5 * 1024 * 1024;
/** So long the reading of one file may take. */
const MOST_MS = 10_000;
/** Days without an answer after which the person is told. */
const FAILING = 3;

type Row = {
  id: number;
  account: number;
  link: Buffer;
  name: string;
  checked_at: number;
  next_at: number;
  failed: number;
  entries: string;
};

/** Equal calendars give equal entries, ids included: changes that a person made here are found by them. */
const entriesOf = (feed: number, { entries }: Reading) =>
  entries.map(({ id, ...e }) => ({ ...e, id: `fd${feed}-${id}`, source: 'feed', feed: String(feed) }));

export function feedRoutes(routes: Routes, services: Services): void {
  const { store, clock, key, limits, instead, kept } = services;
  const signed = routes.while('feeds');

  // Without the link, which would open the calendar itself.
  kept.push({
    take: (account) => ({
      feeds: store
        .all<Row>('select name, checked_at from feed where account = ? order by id', account)
        .map(({ name, checked_at }) => ({ name, checkedAt: new Date(checked_at).toISOString() })),
    }),
  });

  const all = (account: number) => ({
    feeds: store
      .all<Row>('select * from feed where account = ? order by id', account)
      .map(({ id, name, checked_at, failed, entries }) => ({
        id,
        name,
        checkedAt: checked_at,
        failing: failed >= FAILING,
        entries: JSON.parse(entries) as object[],
      })),
  });

  const reader = new Threads(services.threads, join(import.meta.dirname, 'read-worker.ts'), MOST_MS);

  async function read(account: number, link: string): Promise<Reading> {
    const said = instead.feeds ? (instead.feeds[link] ?? '') : await textAt(link, MOST_BYTES);
    if (!/BEGIN:VCALENDAR/i.test(said)) throw new Refusal(422, 'v2.server.notCalendar', 'not_calendar');
    const answer = await reader.answer(account, { calls: [{ text: said, now: clock.now() }] });
    const [reading] = (JSON.parse(answer) as { results: (Reading | { error: string })[] }).results;
    if (!reading || 'error' in reading) throw new Unasked('too_large');
    return reading;
  }

  const refused = (fault: unknown): unknown => {
    if (!(fault instanceof Unasked)) return fault;
    const { why } = fault;
    if (why === 'too_large') return new Refusal(413, 'v2.server.tooBig', why);
    if (why === 'unreachable') return new Refusal(422, 'v2.server.unreachable', why);
    return new Refusal(400, 'v2.server.badLink', why);
  };

  const isFull = (account: number) =>
    store.one<{ n: number }>('select count(*) as n from feed where account = ?', account)!.n >= MOST_FEEDS;
  const limit = () => new Refusal(409, 'v2.server.feedLimit', 'limit');

  signed('GET', '/api/feeds', ({ account }) => all(account));

  signed('POST', '/api/feeds', async ({ account, body }) => {
    const sent = text(body, 'url', 1, 2000);
    if (isFull(account)) throw limit();
    limits.take('feed', account);
    try {
      const link = linkOf(sent).href;
      const found = await read(account, link);
      const id = await store.write(() => {
        // Another one may have come in while this was read.
        if (isFull(account)) throw limit();
        const { id: made } = store.run(
          "insert into feed (account, link, name, checked_at, next_at, entries) values (?, ?, ?, ?, ?, '[]')",
          account,
          key.seal(link),
          found.name.slice(0, 80),
          clock.now(),
          clock.now() + DAY,
        );
        store.run('update feed set entries = ? where id = ?', JSON.stringify(entriesOf(made, found)), made);
        return made;
      });
      return { id, ...all(account) };
    } catch (fault) {
      throw refused(fault);
    }
  });

  signed('DELETE', '/api/feeds/:id', async ({ account, param }) => {
    const id = Number(param('id')) || 0;
    const gone = await store.write(() =>
      store.run('delete from feed where id = ? and account = ?', id, account),
    );
    if (!gone.changes) throw notFound();
    return all(account);
  });

  async function readAgain({ id, account, link, name }: Row): Promise<void> {
    try {
      const found = await read(account, key.open(link));
      const entries = JSON.stringify(entriesOf(id, found));
      await store.write(() =>
        store.run(
          'update feed set entries = ?, name = ?, checked_at = ?, failed = 0 where id = ?',
          entries,
          found.name.slice(0, 80) || name,
          clock.now(),
          id,
        ),
      );
    } catch {
      // The last good entries stay.
      await store.write(() => store.run('update feed set failed = failed + 1 where id = ?', id));
    }
  }

  // One after another, so that a morning on which all are due asks no more of the network than any other.
  let reading = Promise.resolve();
  let next = clock.now();
  clock.on({
    at: () => next,
    run: (now) => {
      next = now + HOUR;
      const due = store.all<Row>('select * from feed where next_at <= ?', now);
      store.writeNow(() => store.run('update feed set next_at = ? where next_at <= ?', now + DAY, now));
      for (const row of due) reading = reading.then(() => readAgain(row)).catch(() => undefined);
    },
  });
}
