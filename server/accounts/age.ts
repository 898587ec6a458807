// Extra protection: on for whoever is under 18, and for anybody who wants it.
import { day, flag } from '../base/fields.ts';
import { Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { type Account, ADULT, accountOf, ageOn, dayOf, isMinorByAge, isProtected } from './accounts.ts';
import { addConsent } from './address.ts';

/** The ages that each store's word means, the last one left out. */
const BANDS: Record<string, readonly [from: number, to: number]> = {
  under13: [0, 13],
  '13to15': [13, 16],
  '16to17': [16, 18],
};

const DAY = 86_400_000;
/** Every zone's midnight falls on a quarter of an hour. */
const LOOK_MS = 900_000;

/** Whoever is protected agrees to neither. Inside a write. */
function withdrawForSafety(services: Services, { id, marketing }: Account): void {
  const { store } = services;
  const analytics = store.one<{ granted: number }>(
    "select granted from consent where account = ? and kind = 'analytics' order by id desc limit 1",
    id,
  );
  if (analytics?.granted) addConsent(services, id, 'analytics', false);
  if (marketing) addConsent(services, id, 'marketing', false);
  store.run('update account set marketing = 0, marketing_pending = 0 where id = ?', id);
}

/**
 * What a phone's store says about somebody's age. Where it contradicts the date of birth the younger of the two counts: a
 * date that says too much is forgotten, so that the page can ask for it again.
 */
export async function hearBand(services: Services, id: number, band: string): Promise<void> {
  const { store, clock, live } = services;
  const account = accountOf(services, id);
  const now = clock.now();
  const under = BANDS[band]?.[1];
  if (account.dob !== null && (!under || ageOn(account.dob, dayOf(account, now)) < under)) return;
  if (account.band === band) return;
  await store.write(() => {
    store.run('update account set band = ?, dob = null where id = ?', band, id);
    if (under) withdrawForSafety(services, account);
  });
  live.hint(id, 'account');
}

export function ageRoutes(routes: Routes, services: Services): void {
  const { store, clock, live, limits } = services;

  routes.signed('POST', '/api/age/minor-safe', async ({ account: id, body }) => {
    const on = flag(body, 'on');
    const account = accountOf(services, id);
    if (!on && isMinorByAge(account, clock.now())) throw new Refusal(403, 'v2.server.under18', 'under18');
    await store.write(() => {
      store.run('update account set protected = ? where id = ?', on ? 1 : 0, id);
      if (on) withdrawForSafety(services, account);
    });
    live.hint(id, 'account');
    return { isMinor: isProtected(accountOf(services, id), clock.now()) };
  });

  // Only for whoever is under 18 by what a store said: the day on which protection ends by itself.
  routes.signed('POST', '/api/age/dob', async ({ account: id, body }) => {
    const dob = day(body, 'dob');
    limits.take('dob', id);
    const account = accountOf(services, id);
    const band = BANDS[account.band ?? ''];
    const age = ageOn(dob, dayOf(account, clock.now()));
    if (account.dob !== null || !band || age < band[0] || age >= band[1])
      throw new Refusal(409, 'v2.server.dob', 'doesNotMatch');
    await store.write(() => store.run('update account set dob = ? where id = ?', dob, id));
    live.hint(id, 'account');
    return {};
  });

  // A page that is open on somebody's 18th birthday hears of it.
  let seen = clock.now();
  const bornFor = (at: number, days: number) => {
    const then = new Date(at + days * DAY);
    then.setUTCFullYear(then.getUTCFullYear() - ADULT);
    return then.toISOString().slice(0, 10);
  };
  /** Whose birthday is about then, in whatever zone they are. */
  const near = (from: number, to: number) =>
    store.all<Account>('select * from account where dob between ? and ?', bornFor(from, -2), bornFor(to, 2));
  clock.on({
    at: () => seen + (near(seen, seen).length ? LOOK_MS : DAY),
    run: (now) => {
      const before = seen;
      seen = now;
      const adults = near(before, now).filter((one) => isMinorByAge(one, before) && !isMinorByAge(one, now));
      live.hint(
        adults.map(({ id }) => id),
        'account',
      );
    },
  });
}
