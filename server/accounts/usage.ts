// How the application is used: which things happen, with counts and flags beside them. Never by whom, and never a word
// that somebody typed.
import { isDemoEvent, isUsageEvent } from '../../web/lib/usage-events.ts';
import { type Fields, isRecord } from '../base/fields.ts';
import type { Ask, Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { countryOf } from '../base/where.ts';
import { accountOf, isProtected } from './accounts.ts';

const MOST = 20;
const PROPS = 20;
const PLATFORMS = ['web', 'android', 'extension'];

/** What the application itself calls something: letters and signs without a blank. */
const isWord = (value: unknown, max = 40): value is string =>
  typeof value === 'string' && value.length <= max && /^[\w.:/+-]+$/.test(value);
const word = (value: unknown): string | null => (isWord(value) ? value : null);

const isPlain = (value: unknown) => typeof value === 'boolean' || Number.isFinite(value) || isWord(value);

const plainProps = (props: unknown): string =>
  JSON.stringify(
    Object.fromEntries(
      Object.entries(isRecord(props) ? props : {})
        .filter(([name, value]) => isWord(name) && isPlain(value))
        .slice(0, PROPS),
    ),
  );

const isWithin = (value: unknown, max: number): value is number =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) <= max;

export function usageRoutes(routes: Routes, services: Services): void {
  const { store, clock } = services;

  /** Of the events that came, those with one of the names. */
  async function keep({ body, header }: Ask, most: number, isName: (name: unknown) => boolean) {
    const events = (Array.isArray(body['events']) ? body['events'] : []).slice(0, most).filter(isRecord);
    const ctx: Fields = isRecord(body['ctx']) ? body['ctx'] : {};
    const known = events.filter(({ name, h, d }) => isName(name) && isWithin(h, 23) && isWithin(d, 6));
    if (!known.length) return;
    // The day alone: the moment would say too much.
    const at = Math.floor(clock.now() / 86_400_000) * 86_400_000;
    const { platform } = ctx;
    await store.write(() => {
      for (const { name, props, h, d } of known)
        store.run(
          `insert into event (at, name, props, hour, weekday, country, session, tz, locale, platform, version)
           values (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
          at,
          name as string,
          plainProps(props),
          h as number,
          d as number,
          countryOf(services, header),
          word(ctx['session']),
          word(ctx['tz']),
          word(ctx['locale']),
          PLATFORMS.includes(platform as string) ? (platform as string) : null,
          word(ctx['version']),
        );
    });
  }

  routes.signed(
    'POST',
    '/api/events',
    async (ask) => {
      if (!isProtected(accountOf(services, ask.account), clock.now())) await keep(ask, MOST, isUsageEvent);
      return {};
    },
    { lenient: true },
  );

  // A visit to the demonstration has no account.
  routes.open(
    'POST',
    '/api/demo/events',
    async (ask) => {
      await keep(ask, 1, isDemoEvent);
      return {};
    },
    { lenient: true },
  );
}
