// Controls for trying things: accounts in one step, a clock that can be moved, answers that fail. They are there
// only when the server was started with `test`, and then only on this machine.
import { randomBytes } from 'node:crypto';
import type { Context, Hono } from 'hono';
import { askAccess } from './accounts/access.ts';
import { accountNamed, accountOf, addAccount, type Closed, userOf } from './accounts/accounts.ts';
import { hashCheaply, hashPassword } from './accounts/passwords.ts';
import { isRewardKind, owe } from './accounts/rewards.ts';
import { keepState } from './accounts/state.ts';
import { type Fields, isRecord } from './base/fields.ts';
import type { Asked } from './base/route.ts';
import { hashOf } from './base/secrets.ts';
import type { Instead, Services } from './base/services.ts';
import { endTokens } from './base/tokens.ts';
import { sendNotice } from './chat/notices.ts';
import { hostControls } from './host.ts';
import { mapControls } from './map.ts';
import { setLink as linkPeople } from './people/buddies.ts';
import { endOf, METRICS, PACES, publish } from './people/challenges.ts';
import { practiceControls } from './practice.ts';
import { linksOf, setLink } from './site/links.ts';
import { modelControls } from './stand-in-model.ts';

const LOGGED = 2000;

type Logged = {
  at: number;
  method: string;
  path: string;
  status: number;
  username: string | null;
  body: Fields;
};
/**
 * `username` left out matches any sender, `times` left out counts as 1, and `headers` may replace
 * the JSON content type.
 */
type Failure = {
  method: string;
  path: string;
  username?: string;
  /** 0 cuts the connection. */
  status: number;
  body?: unknown;
  headers?: Record<string, string>;
  delayMs?: number;
  times?: number;
};

const wait = (ms = 0) => new Promise((done) => setTimeout(done, ms));

/**
 * The log and the failures live in this closure, so both start empty with each call and are shared
 * by the middleware and the `/test/` handlers. Hono runs handlers in the order they were
 * registered, so the returned function must be given the app before the `/api/` routes are added;
 * otherwise a route could answer without passing the middleware.
 */
export function controls(services: Services): (app: Hono) => void {
  const { store, clock, live, leases, mails, maintenance, instead } = services;
  hashCheaply();
  const log: Logged[] = [];
  let failures: Failure[] = [];

  const nameOf = (account: number | undefined) =>
    account
      ? (store.one<{ username: string }>('select username from account where id = ?', account)?.username ??
        null)
      : null;
  const named = (c: Context) => {
    const account = accountNamed(services, c.req.param('username') ?? '');
    if (!account) throw new Error(`There is no account ${c.req.param('username')}`);
    return account;
  };

  /** The scripted end of this request, if there is one. */
  function failureOf(c: Context): Failure | undefined {
    // The first match in order of arrival wins, so an older rule hides a newer one for the same
    // request until it is used up. `/api/session*` is compared as the prefix `/api/session`, which
    // also covers `/api/sessions/1`. The name comes last in the chain, so the token is looked up
    // just for rules that fit in method and path and ask for a name.
    const found = failures.find(
      ({ method, path, username }) =>
        method === c.req.method &&
        (path.endsWith('*') ? c.req.path.startsWith(path.slice(0, -1)) : c.req.path === path) &&
        (username === undefined || username === senderName(c)),
    );
    if (found) {
      // Counts down on the rule itself: 2 becomes 1 and it stays, 1 becomes 0 and it goes. A
      // `times` of 0 still works once, as the rule has matched before the count is looked at.
      found.times = (found.times ?? 1) - 1;
      if (found.times <= 0) failures = failures.filter((each) => each !== found);
    }
    return found;
  }
  // Finds the sender from the bearer token itself, because a failure is chosen before `next()` and
  // so before the route has run.
  const senderName = (c: Context) =>
    nameOf(
      store.one<{ account: number }>(
        'select account from token where hash = ?',
        hashOf((c.req.header('authorization') ?? '').replace('Bearer ', '')),
      )?.account,
    );

  return (app) => {
    app.use('/api/*', async (c, next) => {
      const failure = failureOf(c);
      await wait(failure?.delayMs);
      // A `Response` cannot be made with the status 0, so after the connection is cut an answer is
      // still built, with 500, and that is also the status the log shows.
      if (failure?.status === 0) (c.env as { incoming?: { destroy: () => void } }).incoming?.destroy();
      if (failure) {
        const { status, body, headers } = failure;
        // A string goes out as it stands, so a test can send JSON that is broken; anything else is
        // serialised, and a missing body becomes `{}`.
        const text = typeof body === 'string' ? body : JSON.stringify(body ?? {});
        c.res = new Response(text, {
          status: status || 500,
          headers: { 'Content-Type': 'application/json', ...headers },
        });
      } else await next();
      // Read after `next()` and possibly undefined; the entry then has the username null and an
      // empty body.
      const asked = (c as Context).get('asked') as Asked | undefined;
      log.push({
        at: clock.now(),
        method: c.req.method,
        path: c.req.path,
        status: c.res.status,
        username: nameOf(asked?.account),
        body: asked?.body ?? {},
      });
      if (log.length > LOGGED) log.shift();
    });

    hostControls(app);
    mapControls(app);
    practiceControls(app, services);
    modelControls(app, services);

    const get = (path: string, work: (c: Context) => object) =>
      app.get(`/test/${path}`, (c) => c.json(work(c)));
    const post = (
      path: string,
      work: (given: Fields, c: Context) => object | undefined | Promise<object | undefined>,
    ) =>
      app.post(`/test/${path}`, async (c) => {
        // A body that is missing, is not JSON or is no record becomes `{}`, so a handler can take
        // fields out of `given` at once, but has to expect each of them to be undefined.
        const given: unknown = await c.req.json().catch(() => null);
        return c.json((await work(isRecord(given) ? given : {}, c)) ?? {});
      });

    post('account', async (given) => {
      const {
        // In these sixteen letters no word comes about that a name may not hold.
        username = `p${randomBytes(6).toString('hex')}`,
        password = 'calm harbour',
        dob = '1990-05-05',
        email = null,
        confirmed = false,
        marketing = false,
        state,
        buddies = [],
      } = given as {
        username?: string;
        password?: string;
        dob?: string;
        email?: string;
        confirmed?: boolean;
        marketing?: boolean;
        state?: Fields;
        buddies?: string[];
      };
      // Hashing is asynchronous and the work given to `store.write` is not, so the hash has to be
      // ready first.
      const hash = await hashPassword(password);
      const made = await store.write(() => {
        // Entered without marketing; the update below turns it on, and only along with a confirmed
        // address. `marketing: true` without `confirmed` therefore has no effect.
        const added = addAccount(services, { username, password: hash, dob, email, marketing: false });
        const { id } = added.account;
        if (confirmed)
          store.run(
            'update account set email_at = ?, marketing = ? where id = ?',
            clock.now(),
            marketing ? 1 : 0,
            id,
          );
        for (const name of buddies)
          linkPeople(services, id, accountNamed(services, name)!.id, 'linked', 'linked');
        const rev = clock.now();
        if (state) keepState(store, id, { data: state, json: JSON.stringify(state), rev, sentRev: rev });
        return added;
      });
      const { account, token, recoveryCode } = made;
      // The account is read again, because `added.account` was made before the update of
      // `email_at` and `marketing`.
      return { token, user: userOf(services, accountOf(services, account.id)), password, recoveryCode };
    });

    // `closed` has three cases: left out it changes nothing, `null` clears the column, and an
    // object is stored as JSON and also ends the tokens. `endTokens` and `owe` get other names
    // here so that they do not hide the imported functions called below.
    post('account/:username', async ({ closed, endTokens: ends, owe: owed, band }, c) => {
      const { id } = named(c);
      await store.write(() => {
        if (Array.isArray(owed)) for (const kind of owed.filter(isRewardKind)) owe(services, id, kind);
        if (band !== undefined)
          store.run('update account set band = ?, dob = null where id = ?', band as string, id);
        if (closed !== undefined)
          store.run(
            'update account set closed = ? where id = ?',
            closed && JSON.stringify(closed as Closed),
            id,
          );
        if (closed || ends) endTokens(services, id);
      });
      // Closing connections and sending hints wait until the write has finished, so whoever reads
      // in response finds the new rows, and a client that is cut off comes back after its tokens
      // were ended.
      if (closed || ends) live.closeAccount(id);
      if (owed) live.hint(id, 'rewards');
      if (band !== undefined) live.hint(id, 'account');
      return {};
    });

    get('state/:username', (c) => {
      const { id } = named(c);
      const stored = store.one<{ rev: number; data: string }>(
        'select rev, data from state where account = ?',
        id,
      );
      const session = store.one<{ record: string }>('select record from live_session where account = ?', id);
      return {
        data: stored ? JSON.parse(stored.data) : {},
        rev: stored?.rev ?? 0,
        lease: leases.holder(id),
        live: session ? JSON.parse(session.record) : null,
      };
    });

    get('clock', () => ({ now: clock.now() }));
    post('clock', ({ now, add, run }) => {
      // `add` goes before `now`: with the clock at noon, `add: 3_600_000` gives one o'clock
      // whatever `now` says. `now` may be a date text or milliseconds, and with neither the clock
      // is reset.
      const to =
        typeof add === 'number' ? clock.now() + add : typeof now === 'string' ? Date.parse(now) : now;
      if (typeof to === 'number') clock.set(to, run !== false);
      else clock.reset();
      return { now: clock.now() };
    });

    get('mails', (c) => ({
      mails: mails.sent
        .filter(({ to }) => !c.req.query('to') || to === c.req.query('to'))
        .map((mail) => ({ ...mail, links: mail.text.match(/https?:\/\/\S+/g) ?? [] })),
    }));

    /** Where pushes go, and what is still to come for somebody. */
    post('push', ({ service }) => {
      services.settings.push = String(service);
      return {};
    });
    get('pushes/:username', (c) => ({
      planned: store.all(
        `select kind, planned.at, title, body, tag, how from planned
         join subscription on subscription.id = subscription where account = ? order by planned.at, planned.id`,
        named(c).id,
      ),
    }));

    /** As if the disk had no room for more than is there. */
    post('disk', ({ full }) => {
      // SQLite does not grow a database past `max_page_count`, so setting it to the present count
      // makes writes that need new pages fail, while pages already free can still be used. Without
      // `full` the limit goes up to 2 ** 30 = 1,073,741,824 pages.
      const { page_count } = store.one<{ page_count: number }>('pragma page_count')!;
      store.one(`pragma max_page_count = ${full ? page_count : 2 ** 30}`);
      return {};
    });
    post('maintenance', ({ pass, ...given }) => {
      maintenance.set(given);
      return pass ? { pass: maintenance.newPass() } : {};
    });
    post('country', ({ country = null }) => {
      instead.country = country as string | null;
      return {};
    });
    post('feeds', ({ feeds }) => {
      instead.feeds = feeds as Record<string, string>;
      return {};
    });
    /** The server of Apple's calendars. */
    post('caldav', ({ server }) => {
      services.settings.caldav = String(server);
      return {};
    });
    post('weather', ({ kind, rise = null, set = null, off }) => {
      instead.sky = off ? { ok: false } : { ok: true, kind, rise, set };
      return {};
    });
    post('locales', (given) => {
      instead.locales = given as NonNullable<Instead['locales']>;
      return {};
    });
    post('versions', (given) => {
      instead.versions = given;
      return {};
    });
    post('links', async ({ name, target }) => {
      await setLink(services, String(name).toLowerCase(), String(target));
      return {};
    });
    get('links', () => ({ links: linksOf(services) }));
    post('status', (given) => {
      instead.status = given;
      return {};
    });
    post('build', ({ build }) => {
      instead.build = String(build);
      return {};
    });

    post('access', async ({ username, admin_email, reason }) => {
      const account = accountNamed(services, String(username))?.id ?? 0;
      return {
        id: await askAccess(services, account, { email: String(admin_email), reason: String(reason) }),
      };
    });

    // Left out or `all`, `to` becomes null; a name without an account throws at `.id`, before
    // anything is sent.
    post('notice', async ({ to, title, body, popup, kind }) => ({
      id: await sendNotice(services, {
        to: to === 'all' || to === undefined ? null : accountNamed(services, String(to))!.id,
        title: String(title),
        body: String(body),
        popup: popup === true,
        kind: kind === 'maintenance' ? kind : 'news',
      }),
    }));

    post('challenges', async (given) => {
      const { title = 'A challenge', blurb = '', taskNames = [], startsAt, endsAt } = given;
      const pace = PACES.find((each) => each === given['pace']) ?? 'daily';
      // One window for each task name, and `need` falls back to that number: three names give
      // `windows` 3 and `need` 3. With no names `windows` is 0, and so is `need` if it is left
      // out.
      const windows = Array.isArray(taskNames) ? taskNames.length : 0;
      const starts_at = startsAt ? Date.parse(String(startsAt)) : clock.now();
      const id = await store.write(() =>
        publish(services, {
          own: null,
          title: String(title),
          blurb: String(blurb),
          names: JSON.stringify(taskNames),
          metric: METRICS.find((each) => each === given['metric']) ?? 'focus_min',
          pace,
          starts_at,
          ends_at: endsAt ? Date.parse(String(endsAt)) : endOf(starts_at, { pace, windows }),
          windows,
          need: Number(given['need'] ?? windows),
          quota: Number(given['quota'] ?? 0),
          session_min: Number(given['sessionMin'] ?? 25),
          reward: Number(given['reward'] ?? 0),
        }),
      );
      live.hintAll('challenges');
      return { id };
    });

    post('fail', (given) => {
      failures.push(given as Failure);
      return {};
    });
    post('stream', ({ username, close, event, data }) => {
      const account = accountNamed(services, String(username))?.id ?? 0;
      // `close` goes before `event`. `data` is passed on as text without being parsed, so broken
      // JSON can be sent to a listener.
      if (close) live.closeAccount(account);
      else live.say(account, String(event), String(data));
      return {};
    });
    get('log', (c) => {
      // `since` is inclusive and is compared with what `clock.now()` gave at the time of logging,
      // so after the clock was moved it has to be given in moved time. `path` is a prefix:
      // `/api/s` finds both `/api/state` and `/api/session`.
      const { since = '0', path } = c.req.query();
      return { log: log.filter((each) => each.at >= Number(since) && (!path || each.path.startsWith(path))) };
    });
  };
}
