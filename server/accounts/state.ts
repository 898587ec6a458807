// The account's state: one copy, the newest. Every device saves the whole of it, so a save is let in only when
// it was built on the copy that is here.
import { asNumber, asText } from '../../web/app/base/records.ts';
import { type Fields, isRecord, listIn, maybeText, number, record, text } from '../base/fields.ts';
import type { Lease } from '../base/lease.ts';
import { badInput, Refusal } from '../base/refusal.ts';
import { Ready, type Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import type { Store } from '../base/store.ts';
import { isLanguage, isLocale } from '../base/words.ts';

/** A save takes at most this much; the page stays below half of it. */
const MAX_DATA = 1024 * 1024;
const LARGE_DATA = 512 * 1024;
/** The last instant there is: no clock is ahead of it, and one more still counts exactly. */
const MAX_REV = 8.64e15;

type Stored = { rev: number; sent_rev: number; schema: number; filled: number; data: string };

const schemaOf = ({ schema }: Fields): number =>
  typeof schema === 'number' && Number.isSafeInteger(schema) ? schema : 0;
const startsOf = ({ memory }: Fields): number => (isRecord(memory) ? asNumber(memory['starts']) || 0 : 0);

const REMOVED = { tasks: 'tasksGone', goals: 'goalsGone', books: 'booksGone' };
const KINDS = Object.keys(REMOVED) as (keyof typeof REMOVED)[];

/** Whether there is anything in it that somebody made. */
export const isFilled = (data: Fields): boolean =>
  KINDS.some((kind) => listIn(data, kind).length > 0) || listIn(data, 'log').length > 0 || startsOf(data) > 0;

/** An empty copy over a filled one is a fresh device, unless somebody removed each thing by hand. */
export function wouldEmpty(before: Fields, after: Fields): boolean {
  if (!isFilled(before) || isFilled(after)) return false;
  if (listIn(before, 'log').length > 0 || startsOf(before) > 0) return true;
  return KINDS.some((kind) => {
    const removed = new Set(listIn(after, REMOVED[kind]).map(({ id }) => asText(id)));
    return listIn(before, kind).some(({ id }) => !removed.has(asText(id)));
  });
}

type Save = {
  account: number;
  data: Fields;
  json: string;
  sentRev: number;
  /** Undefined only in a take-over; null when the device has seen nothing yet. */
  base: unknown;
  device: Lease;
  force: boolean;
  leaving: boolean;
};

/** Inside a write. */
export function keepState(
  store: Store,
  account: number,
  { data, json, rev, sentRev }: { data: Fields; json: string; rev: number; sentRev: number },
): void {
  store.run(
    `insert into state (account, rev, sent_rev, schema, filled, data) values (?, ?, ?, ?, ?, ?)
     on conflict (account) do update set rev = excluded.rev, sent_rev = excluded.sent_rev,
       schema = excluded.schema, filled = excluded.filled, data = excluded.data`,
    account,
    rev,
    sentRev,
    schemaOf(data),
    isFilled(data) ? 1 : 0,
    json,
  );
}

/** The checks of a save in their order, then the save. Inside a write. Gives the new revision. */
function save({ store, leases }: Services, { account, data, json, sentRev, base, ...save }: Save): number {
  const stored = store.one<Omit<Stored, 'data'>>(
    'select rev, sent_rev, schema, filled from state where account = ?',
    account,
  );
  // Half a megabyte, read only for who needs it.
  const storedData = () =>
    JSON.parse(store.one<Stored>('select data from state where account = ?', account)!.data) as Fields;
  const { device, force, leaving } = save;
  if (stored && stored.schema > schemaOf(data)) throw new Refusal(426, 'v2.server.newerCode');

  // A device that only worked out today's plan anew sends its old revision again. It may, and takes nothing over.
  const isEdit = !stored || sentRev > stored.sent_rev;
  const holder = leases.holder(account);
  const isHeld = holder !== null && holder.device !== device.device;
  if (isHeld && isEdit && !force)
    throw new Refusal(423, 'v2.server.heldElsewhere', undefined, { holder: holder.label });

  if (stored) {
    const empties = stored.filled === 1 && !isFilled(data) && wouldEmpty(storedData(), data);
    if (empties || (base !== undefined && base !== stored.rev))
      throw new Refusal(
        409,
        empties ? 'v2.server.wouldEmpty' : 'v2.server.newerCopy',
        empties ? 'would_empty' : undefined,
        { server: { data: storedData(), rev: stored.rev } },
      );
  }

  const rev = Math.max(sentRev, (stored?.rev ?? 0) + 1);
  keepState(store, account, { data, json, rev, sentRev });
  if (leaving) {
    if (!isHeld) leases.forget(account);
  } else if (isEdit || force) leases.give(account, device);
  return rev;
}

export function stateRoutes(routes: Routes, services: Services): void {
  const { store, clock, limits, live, leases, saved: hearers } = services;

  routes.signed('GET', '/api/state', ({ account }) => {
    const stored = store.one<Stored>('select rev, data from state where account = ?', account);
    const chosen = store.one<{ locale: string | null; locale_at: number }>(
      'select locale, locale_at from account where id = ?',
      account,
    );
    const lease = leases.holder(account);
    const rest = {
      rev: stored?.rev ?? 0,
      ...(chosen?.locale && { chosenLocale: { locale: chosen.locale, at: chosen.locale_at } }),
      ...(lease && { lease }),
    };
    return new Ready(`{"data":${stored?.data ?? '{}'},${JSON.stringify(rest).slice(1)}`);
  });

  routes.signed('GET', '/api/state/rev', ({ account }) => ({
    rev: store.one<Stored>('select rev from state where account = ?', account)?.rev ?? 0,
  }));

  routes.signed(
    'PUT',
    '/api/state',
    async ({ account, body }) => {
      const data = record(body, 'data');
      const sentRev = Math.trunc(Math.min(number(body, 'rev', Number.MIN_VALUE, Number.MAX_VALUE), MAX_REV));
      const device = text(body, 'deviceId', 1, 64);
      const label = maybeText(body, 'deviceLabel', 40) || 'computer';
      limits.take('save', account);
      const json = JSON.stringify(data);
      const size = Buffer.byteLength(json);
      if (size > MAX_DATA) throw new Refusal(413, 'v2.server.tooBig', 'tooBig');
      if (size > LARGE_DATA) console.warn(`The state of account ${account} has grown to ${size} bytes.`);
      const tzMin = body['tzMin'];
      let told: ((() => void) | undefined)[] = [];
      const rev = await store.write(() => {
        const saved = save(services, {
          account,
          data,
          json,
          sentRev,
          base: body['base'],
          device: { device, label },
          force: body['force'] === true,
          leaving: body['leaving'] === true,
        });
        if (Number.isInteger(tzMin) && Math.abs(tzMin as number) <= 14 * 60)
          store.run('update account set tz_min = ? where id = ?', tzMin as number, account);
        told = hearers.map((hear) => hear(account, data));
        return saved;
      });
      live.hint(account, 'state', { deviceId: device });
      for (const tell of told) tell?.();
      return { rev };
    },
    { kb: 1280 },
  );

  // A beacon of a page that is going away: it carries no token and nobody reads the answer.
  routes.open(
    'POST',
    '/api/state/release',
    ({ body, token }) => {
      const device = body['deviceId'];
      if (typeof device === 'string' && device) leases.release(device, token?.account);
      return {};
    },
    { lenient: true },
  );

  routes.signed('POST', '/api/user/locale', async ({ account, body }) => {
    const language = body['language'];
    const locale = text(body, 'locale', 2, 35);
    if (!isLanguage(language) || !isLocale(locale)) throw badInput();
    const at = await store.write(() => {
      const before = store.one<{ locale_at: number | null }>(
        'select locale_at from account where id = ?',
        account,
      );
      const stamp = Math.max(clock.now(), (before?.locale_at ?? 0) + 1);
      store.run(
        'update account set language = ?, locale = ?, locale_at = ? where id = ?',
        language,
        locale,
        stamp,
        account,
      );
      return stamp;
    });
    live.hint(account, 'state');
    return { at };
  });
}
