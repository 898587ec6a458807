// Calendars of somebody's practice account, for trying things: looked at and changed as their owner would, without the
// provider's pages.
import type { Hono } from 'hono';
import { accountNamed } from './accounts/accounts.ts';
import { type Fields, isRecord } from './base/fields.ts';
import { newKey } from './base/secrets.ts';
import type { Services } from './base/services.ts';
import { type Kept, Pretend, someCalendars } from './calendars/pretend.ts';

/**
 * Both routes go through `practice`, which opens the account's connection or makes one, so even a
 * GET may write. A POST then changes the events of one calendar and marks the connections through
 * `readSoon`.
 */
export function practiceControls(app: Hono, services: Services): void {
  const { store, key, clock } = services;
  const idOf = (username: string) => {
    const account = accountNamed(services, username);
    if (!account) throw new Error(`There is no account ${username}`);
    return account.id;
  };

  /** The newest one; connected at once where there is none. */
  async function practice(username: string): Promise<Pretend> {
    const account = idOf(username);
    const row = store.one<{ login: Buffer }>(
      "select login from connection where account = ? and provider <> 'apple' order by id desc",
      account,
    );
    if (row) return new Pretend(store, (JSON.parse(key.open(row.login)) as { key: string }).key);
    // This key ties the two rows together: it is stored plainly with the practice calendars and
    // sealed in the connection's login, from where later calls take it. One write makes both, so
    // neither is left without the other.
    const login = { key: newKey(24) };
    await store.write(() => {
      store.run(
        "insert into pretend_account (key, account, provider, calendars) values (?, ?, 'google', ?)",
        login.key,
        account,
        JSON.stringify(someCalendars(clock.now())),
      );
      store.run(
        "insert into connection (account, provider, name, login, may_write) values (?, 'google', 'practice@example.org', ?, 1)",
        account,
        key.seal(JSON.stringify(login)),
      );
    });
    return new Pretend(store, login.key);
  }

  /** The next page that asks sees it, without waiting for the minute. */
  const readSoon = (username: string, failing: boolean) =>
    store.write(() =>
      store.run(
        'update connection set read_at = ?, failed_at = ? where account = ?',
        failing ? clock.now() : 0,
        failing ? 0 : null,
        idOf(username),
      ),
    );

  app.get('/test/calendar/:username', async (c) =>
    c.json({ calendars: (await practice(c.req.param('username'))).calendars() }),
  );

  /** `id` says which event; one that isn't there is made, and `gone` takes it away. Or several of them, as `events`. */
  app.post('/test/calendar/:username', async (c) => {
    const username = c.req.param('username');
    const sent: unknown = await c.req.json().catch(() => null);
    // A body that isn't a JSON object counts as an empty one: no event changes, yet the
    // connections are still marked.
    const given: Fields = isRecord(sent) ? sent : {};
    const account = await practice(username);
    const wanted = String(given['calendar'] ?? 'Work');
    const calendar = account.calendars().find(({ ref, name }) => ref === wanted || name === wanted);
    if (!calendar) throw new Error(`There is no calendar ${wanted}`);
    // With `events`, each entry brings its own fields, while `calendar` and `failing` are still
    // read from the outer object.
    const all = Array.isArray(given['events']) ? given['events'].filter(isRecord) : [given];
    const isEvent = (each: Fields) => each['title'] !== undefined || each['id'] !== undefined;
    // Entries are put one after another into the same list, so a second one with the same `id`
    // changes what the first has made.
    const ids = await account.change(calendar.ref, ({ events }) =>
      all.filter(isEvent).map((each) => put(events, each)),
    );
    // Comes after the change, so that a reading it brings about finds the new events. Only a
    // literal true counts as failing.
    await readSoon(username, given['failing'] === true);
    return c.json({ ids });
  });
}

function put(events: Kept[], { id, title, start, end, day, gone }: Fields): string {
  const name = String(id ?? `event-${newKey(6)}`);
  const at = events.findIndex((each) => each.name === name);
  // Where nothing was found, `at` is -1 and this is undefined, which marks the event as new from
  // here on.
  const old = events[at];
  if (gone) {
    if (old) events.splice(at, 1);
    return name;
  }
  const times =
    typeof day === 'string' ? { day } : { start: Date.parse(String(start)), end: Date.parse(String(end)) };
  // With neither `day` nor `start`, an old event keeps its times: sending just a title renames it,
  // and an `end` alone doesn't move it. Otherwise nothing of the old times is carried over, so an
  // event of a whole day can become one with hours. The tag goes from 3 to 4 on a change and
  // starts at 1.
  const event = {
    ...(old && !day && !start ? old : times),
    name,
    title: String(title ?? old?.title ?? ''),
    tag: (old?.tag ?? 0) + 1,
  } as Kept;
  // An old event is replaced where it stands. At the end of the list there is nothing to remove,
  // so a new one is appended.
  events.splice(old ? at : events.length, 1, event);
  return name;
}
