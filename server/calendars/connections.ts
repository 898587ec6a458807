// Connected calendar accounts: how they come and go, what is counted of them, and what Tolvek writes into them.
import { randomInt } from 'node:crypto';
import { join } from 'node:path';
import type { CalendarState, CalPushed } from '../../web/app/core/records/connected.ts';
import { day, type Fields, flag, instant, isRecord, text } from '../base/fields.ts';
import { Unasked } from '../base/outside.ts';
import { badInput, notFound, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { Threads } from '../base/thread.ts';
import { CalDav, type Login } from './caldav.ts';
import { Consents } from './consents.ts';
import { entriesFrom, isFailing, Keeper, nameless } from './keeper.ts';
import { Pretend } from './pretend.ts';
import { Denied, type Provider } from './provider.ts';
import type { Calendar, Connection } from './rows.ts';

/** So long somebody waits for what a provider says. What comes later is hinted at. */
const PATIENCE_MS = 2500;
/** A first reading, and what is taken out at the end, may take longer. */
const ONCE_MS = 8000;
const READ_MS = 20_000;
const MOST_CONNECTIONS = 10;
const MOST_EVENTS = 400;
const MOST_DONE = 1000;
const KEY = /^[\w.-]{1,160}$/;

const someLetters = (count: number) =>
  Array.from({ length: count }, () => String.fromCharCode(97 + randomInt(26))).join('');

/**
 * Waits for work, but no longer than ms, and never rejects: success, failure and the timer all end
 * it alike. The work isn't stopped by the timer; it goes on by itself, and a later failure is
 * caught by over. Callers therefore answer from the store, with whatever has got there by then.
 */
const atMost = (ms: number, work: Promise<unknown>) =>
  new Promise<void>((done) => {
    const timer = setTimeout(done, ms);
    const over = () => {
      clearTimeout(timer);
      done();
    };
    work.then(over, over);
  });

/** An event that a page wants to have in a calendar. */
function wishOf(given: unknown) {
  if (!isRecord(given)) throw badInput();
  const key = text(given, 'key', 1, 160);
  if (!KEY.test(key)) throw badInput();
  const more = {
    ...(given['location'] !== undefined && { location: text(given, 'location', 0, 200) }),
    ...(given['link'] !== undefined && { link: linkIn(given) }),
  };
  const title = text(given, 'title', 1, 120);
  // An event for a whole day ends here; start and end are not looked at, even if they were sent.
  if (given['day'] !== undefined) return { key, title, ...more, day: day(given, 'day') };
  // Calendars know no smaller piece than a second.
  const [start, end] = [instant(given, 'start'), instant(given, 'end')].map((ms) => ms - (ms % 1000));
  // Checked after the fractions are cut off: a start at 0.2 and an end at 0.9 of the same second
  // have become equal, and are refused.
  if (end! <= start!) throw badInput();
  return { key, title, ...more, start: start!, end: end! };
}

/** It stands on a line of its own in the calendar's file. */
function linkIn(given: Fields): string {
  const link = text(given, 'link', 0, 2000);
  if (/[\s\x00-\x1f]/.test(link)) throw badInput();
  return link;
}

function listIn(body: Fields, name: string, most: number): unknown[] {
  const list = body[name];
  if (!Array.isArray(list) || list.length > most) throw badInput();
  return list;
}

/**
 * Registers the routes for connected accounts and gives back the keeper that they share. The
 * routes change rows and let the keeper deal with the provider; answers that show the calendars
 * come from state(), which looks at the store and asks no provider.
 */
export function connectionRoutes(routes: Routes, services: Services): Keeper {
  const { store, clock, key, limits, settings, kept } = services;
  const reader = new Threads(services.threads, join(import.meta.dirname, 'event-worker.ts'), READ_MS);

  // What is in a login depends on the provider: CalDav is given id, password and home, practice
  // accounts a key. The type claims all of them, so look at the provider before using home or key.
  const loginOf = (connection: Connection) =>
    JSON.parse(key.open(connection.login)) as Login & { home: string; key: string };
  const zoneOf = (account: number) =>
    store.one<{ zone: string | null }>('select zone from account where id = ?', account)?.zone ?? null;

  // Makes a new provider object at each call, from the row that is handed in; a row read before
  // the login was replaced still opens with the old one.
  function open(connection: Connection): Provider {
    const login = loginOf(connection);
    if (connection.provider !== 'apple') return new Pretend(store, login.key);
    return new CalDav(settings.caldav, login, reader, zoneOf(connection.account), login.home, clock.now);
  }
  const keeper = new Keeper(services, open);

  const all = (account: number) =>
    store.all<Connection>('select * from connection where account = ? order by id', account);
  const calendarsOf = ({ id }: Connection) =>
    store.all<Calendar>(
      'select * from calendar where connection = ? and gone = 0 order by name collate nocase, id',
      id,
    );
  const providers = () => {
    const isOn = settings.calendars === 'pretend';
    return { google: isOn, microsoft: isOn, apple: settings.caldav !== '' };
  };
  const meets = () => providers().google && !settings.off.includes('meet');

  // The flags are 0 or 1 in the rows and true or false in the answer. changes is left out when
  // there are none, so a page finds no empty list.
  function state(account: number) {
    const now = clock.now();
    const { changes } = keeper.own.changes(account);
    return {
      providers: providers(),
      meet: meets(),
      accounts: all(account).map((connection) => ({
        id: connection.id,
        provider: connection.provider,
        account: connection.name,
        failing: isFailing(connection, now),
        writes: connection.writes === 1,
        meetGranted: connection.may_meet === 1,
        calendars: calendarsOf(connection).map(({ id, name, include, titles, entries }) => ({
          id,
          name,
          include: include === 1,
          titles: titles === 1,
          entries: entriesFrom(entries, now),
        })),
      })),
      ...(changes.length && { changes }),
    } satisfies CalendarState;
  }

  /** Connects an account, or brings a new key for one that was connected before. */
  async function connect(
    account: number,
    {
      provider,
      name,
      login,
      mayWrite,
      mayMeet,
    }: { provider: string; name: string; login: object; mayWrite: boolean; mayMeet: boolean },
  ) {
    // Searching, counting and inserting happen in one callback without a pause, so two requests at
    // once can't both become the tenth account or both add the same one.
    const id = await store.write(() => {
      const sealed = key.seal(JSON.stringify(login));
      const known = all(account).find(
        (each) => each.provider === provider && each.name.toLowerCase() === name.toLowerCase(),
      );
      // A known account keeps its id, its calendars and whether it is written to; just the login
      // and what it permits are new. read_at and failed_at are reset, so that the times of the old
      // login don't count against the new one.
      if (known) {
        store.run(
          'update connection set login = ?, may_write = ?, may_meet = ?, read_at = 0, failed_at = null where id = ?',
          sealed,
          mayWrite ? 1 : 0,
          mayMeet ? 1 : 0,
          known.id,
        );
        return known.id;
      }
      // Reached for new accounts alone: with ten connected an eleventh is refused, while a new
      // login for one of the ten still gets through above.
      if (all(account).length >= MOST_CONNECTIONS) throw full();
      return store.run(
        'insert into connection (account, provider, name, login, may_write, may_meet) values (?, ?, ?, ?, ?, ?)',
        account,
        provider,
        name,
        sealed,
        mayWrite ? 1 : 0,
        mayMeet ? 1 : 0,
      ).id;
    });
    await atMost(ONCE_MS, keeper.tend(id));
    return state(account);
  }
  const full = () => new Refusal(409, 'v2.server.calendarLimit', 'limit');
  const off = () => new Refusal(503, 'v2.server.off', 'off');

  const consents = new Consents(routes, services);

  // Without what opens them, and without what is read from there again at any time.
  kept.push({
    take: (account) => ({
      calendars: all(account).map((connection) => ({
        provider: connection.provider,
        account: connection.name,
        writes: connection.writes === 1,
        calendars: calendarsOf(connection).map(({ name, include, titles, entries }) => ({
          name,
          include: include === 1,
          titles: titles === 1,
          entries: entriesFrom(entries, clock.now()).map(({ same: _, ...entry }) => entry),
        })),
      })),
    }),
    // The rows are read now and kept for the function that is returned, which can then work
    // without finding them in the store. Leaving isn't waited for.
    part: (account) => {
      const connections = all(account);
      return () => {
        for (const connection of connections) void keeper.leave(connection);
      };
    },
  });

  routes.signed('GET', '/api/calendar', async ({ account }) => {
    await atMost(PATIENCE_MS, keeper.fresh(account));
    return state(account);
  });

  for (const provider of ['google', 'microsoft'] as const)
    routes.signed('POST', `/api/calendar/${provider}/start`, ({ account, body }) => {
      if (!providers()[provider]) throw off();
      limits.take('connect', account);
      // Meeting links are for Google alone and must be asked for with a plain true; for Microsoft,
      // or with meet switched off, the wish is dropped and the consent goes on without it.
      const mayMeet = provider === 'google' && body['meet'] === true && meets();
      return { url: consents.begin({ account, provider, mayWrite: body['write'] === true, mayMeet }) };
    });

  routes.signed('POST', '/api/calendar/complete', async ({ account, body }) => {
    const consent = consents.take(text(body, 'code', 1, 100), account);
    if (!consent) throw new Refusal(403, 'v2.server.expired', 'expired');
    const { provider, mayWrite, mayMeet, connection, login, name } = consent;
    // A consent with a connection widens one that exists; without one, a new account is connected
    // below. This branch comes first because a consent for links carries a connection too, and
    // would otherwise switch writing on.
    if (connection && mayMeet)
      await store.write(() =>
        store.run(
          'update connection set may_meet = 1, read_at = 0, failed_at = null where id = ? and account = ?',
          connection,
          account,
        ),
      );
    // They were asked because they had switched it on.
    else if (connection)
      await store.write(() =>
        store.run(
          'update connection set may_write = 1, writes = 1 where id = ? and account = ?',
          connection,
          account,
        ),
      );
    return connection ? state(account) : connect(account, { provider, name, login, mayWrite, mayMeet });
  });

  routes.signed('POST', '/api/calendar/apple/connect', async ({ account, body }) => {
    const login = {
      id: text(body, 'appleId', 1, 200).trim(),
      password: text(body, 'password', 1, 200).trim(),
    };
    if (!settings.caldav) throw off();
    limits.take('connect', account);
    const denied = () => new Refusal(403, 'v2.server.calendarDenied', 'denied');
    // A colon would end the name where it is sent.
    if (!login.id || !login.password || /[:\x00-\x1f]/.test(login.id)) throw denied();
    let home: string;
    try {
      // find() proves the login and gives home, which is kept with it and handed to CalDav at each
      // later opening.
      home = await new CalDav(settings.caldav, login, reader, null).find();
    } catch (fault) {
      if (fault instanceof Denied) throw denied();
      // Whatever else that server answered: nothing of it may be told with what was sent.
      console.error(
        'A calendar account could not be connected:',
        fault instanceof Unasked ? fault.why : 'unread',
      );
      throw new Refusal(502, 'v2.server.calendarUnreachable', 'unreachable');
    }
    // Given back after success, so that just failed tries count towards the limit.
    limits.giveBack('connect', account);
    return connect(account, {
      provider: 'apple',
      name: login.id,
      login: { ...login, home },
      mayWrite: true,
      mayMeet: false,
    });
  });

  routes.signed('POST', '/api/calendar/sources/:id', async ({ account, param, body }) => {
    const id = Number(param('id')) || 0;
    const what = (['include', 'titles'] as const).filter((name) => body[name] !== undefined);
    // Exactly one switch at a time: the update below sets one column, whose name comes from this
    // fixed pair and never from the request.
    if (what.length !== 1) throw badInput();
    const isOn = flag(body, what[0]!);
    const connection = await store.write(() => {
      const row = store.one<Calendar>(
        'select calendar.* from calendar join connection on connection.id = connection where calendar.id = ? and account = ?',
        id,
        account,
      );
      if (!row) throw notFound();
      // What is not wanted any more goes at once; what is wanted again is read anew.
      const entries = what[0] === 'titles' ? (isOn ? row.entries : nameless(row.entries)) : '[]';
      // Titles off: the hours stay and the names go. Titles on: the stored entries stay until the
      // new reading. include, on or off: the list starts empty. The tag is emptied each time along
      // with them, so that it doesn't speak for entries that were altered here.
      store.run(
        `update calendar set ${what[0] === 'titles' ? 'titles' : 'include'} = ?, entries = ?, tag = '' where id = ?`,
        isOn ? 1 : 0,
        entries,
        id,
      );
      if (isOn) store.run('update connection set read_at = 0 where id = ?', row.connection);
      return row.connection;
    });
    if (isOn) await atMost(ONCE_MS, keeper.tend(connection));
    return state(account);
  });

  const mine = (account: number, id: number): Connection => {
    const found = all(account).find((each) => each.id === id);
    if (!found) throw notFound();
    return found;
  };

  routes.signed('POST', '/api/calendar/accounts/:id', async ({ account, param, body }) => {
    const writes = flag(body, 'writes');
    const connection = mine(account, Number(param('id')));
    // Nothing is stored yet when the provider's permission is missing: the switch moves in
    // /complete, once the yes has come. Apple logins are stored with permission to write, so there
    // is no consent to begin for them.
    if (writes && !connection.may_write) {
      const { provider, id } = connection;
      if (provider === 'apple') throw badInput();
      return {
        needsGrant: consents.begin({ account, provider, mayWrite: true, mayMeet: false, connection: id }),
      };
    }
    await store.write(() => {
      store.run('update connection set writes = ? where id = ?', writes ? 1 : 0, connection.id);
      keeper.own.dropWishes();
    });
    void keeper.tend(connection.id);
    return state(account);
  });

  /** Made with the Google account that allows it. Nothing is kept of a link: it is the task's or the plan's. */
  routes.signed('POST', '/api/meet/link', ({ account }) => {
    if (!meets()) throw off();
    const now = clock.now();
    const google = all(account).filter(({ provider }) => provider === 'google');
    if (!google.length) return { notLinked: true };
    // One account that permits links and isn't failing is enough, even if it isn't the oldest.
    // Otherwise the first by id is asked about, with its present writing permission carried along.
    if (google.some((each) => each.may_meet && !isFailing(each, now)))
      return { link: `https://meet.example.org/${someLetters(10)}` };
    limits.take('connect', account);
    const { id, may_write } = google[0]!;
    const asked = {
      account,
      provider: 'google',
      mayWrite: may_write === 1,
      mayMeet: true,
      connection: id,
    } as const;
    return { needsGrant: consents.begin(asked) };
  });

  routes.signed('DELETE', '/api/calendar/accounts/:id', async ({ account, param }) => {
    const connection = mine(account, Number(param('id')));
    let left = false as boolean;
    const leaving = keeper.leave(connection).then((isClear) => {
      left = !isClear;
    });
    await atMost(ONCE_MS, leaving);
    // The rows go after the leaving, which still needs the login and, for a practice account, its
    // data in the store. loginOf works after the delete because it reads the row fetched at the
    // start.
    await store.write(() => {
      store.run('delete from connection where id = ? and account = ?', connection.id, account);
      keeper.own.dropWishes();
      if (connection.provider !== 'apple')
        store.run('delete from pretend_account where key = ?', loginOf(connection).key);
    });
    return { ...state(account), ...(left && { left }) } satisfies CalendarState;
  });

  routes.signed(
    'POST',
    '/api/calendar/push',
    async ({ account, body }) => {
      const events = listIn(body, 'events', MOST_EVENTS).map(wishOf);
      // Two events with one key are refused together with the whole push: keys a, b, a make a Set
      // of two for three events.
      if (new Set(events.map((event) => event.key)).size < events.length) throw badInput();
      const done = listIn(body, 'ack', MOST_DONE).filter((each) => typeof each === 'string');
      // Without an account that is written to, the push is checked but nothing of it is stored.
      if (!all(account).some(({ writes }) => writes)) return { changes: [], more: false } satisfies CalPushed;
      await store.write(() => keeper.own.take(account, events, done));
      // A calendar may take long over what is written; what its owner changed meanwhile is hinted at.
      for (const { id, writes } of all(account)) if (writes) void keeper.tend(id);
      return keeper.own.changes(account) satisfies CalPushed;
    },
    { kb: 512 },
  );
  return keeper;
}
