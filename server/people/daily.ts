// The daily check-in: a buddy hears that somebody has begun their day's work, or that by an agreed time they haven't.
import { accountOf } from '../accounts/accounts.ts';
import { id as idIn, text } from '../base/fields.ts';
import { instantOf, shownBy } from '../base/local.ts';
import { badInput, notFound, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { areLinked } from './buddies.ts';

type Daily = {
  id: number;
  account: number;
  buddy: number;
  /**
   * Minutes since midnight on the clock of the account, not of the buddy: 450 is 07:30.
   */
  by_minute: number;
  /** The first day on which it counts. */
  from_day: number;
  /**
   * The instant at which the clock handler next looks at this row. It is worked out from the day
   * and by_minute in the person's zone, and moved on at each look.
   */
  next_at: number;
};
type Told = { id: number; name: string; by_minute: number };

const clockText = (minute: number): string =>
  [Math.floor(minute / 60), minute % 60].map((part) => String(part).padStart(2, '0')).join(':');

/**
 * Takes '7:30' as well as '07:30' and gives 450 for both; the result lies between 0 and 1439. The
 * hour is tested as text, so '0' passes and half past midnight is a valid time.
 */
function minuteIn(by: string): number {
  const [, hour, minute] = /^([01]?\d|2[0-3]):([0-5]\d)$/.exec(by) ?? [];
  if (!hour) throw badInput();
  return Number(hour) * 60 + Number(minute);
}

const shown = ({ id, name, by_minute }: Told) => ({ id, name, by: clockText(by_minute) });

export function dailyRoutes(routes: Routes, services: Services): void {
  const { store, clock, live, kept, notes, sittings } = services;

  const mineOf = (account: number) =>
    store.one<Told>(
      `select daily_check.id, username as name, by_minute from daily_check
       join account on account.id = buddy where daily_check.account = ?`,
      account,
    );
  const withOf = (account: number) =>
    store.all<Told>(
      `select daily_check.id, username as name, by_minute from daily_check
       join account on account.id = daily_check.account where buddy = ? order by username`,
      account,
    );
  // One row where the account is the one checked on, and a list of those where it is the buddy.
  const both = (account: number) => {
    const mine = mineOf(account);
    return { mine: mine ? shown(mine) : null, withMe: withOf(account).map(shown) };
  };
  kept.push({ take: (account) => ({ checkins: both(account) }) });

  routes.signed('GET', '/api/checkin', ({ account }) => both(account));

  routes.signed('POST', '/api/checkin', async ({ account, body }) => {
    const buddy = idIn(body, 'buddy');
    const by = minuteIn(text(body, 'by', 4, 5));
    const told = await store.write(() => {
      if (!areLinked(services, account, [buddy])) throw new Refusal(403, 'v2.server.notLinked', 'notLinked');
      const person = accountOf(services, account);
      const { day, minute } = shownBy(person, clock.now());
      // At 08:00 a check-in for 09:00 counts from today. At 09:00 or later it counts from
      // tomorrow, or the buddy would hear at once of a time that had passed before it was agreed.
      const from = minute < by ? day : day + 1;
      // Read before the replace, which drops the old row: a former buddy has to get the hint too,
      // and is named nowhere else.
      const before = store.one<Daily>('select * from daily_check where account = ?', account);
      store.run(
        'insert or replace into daily_check (account, buddy, by_minute, from_day, next_at) values (?, ?, ?, ?, ?)',
        account,
        buddy,
        by,
        from,
        instantOf(person, from, by),
      );
      return before ? [account, buddy, before.buddy] : [account, buddy];
    });
    live.hint(told, 'buddies');
    return {};
  });

  // Nothing found is no failure, so stopping twice answers the same as stopping once. Both sides
  // get the hint, whichever of them ended it.
  const end = async (found: Daily | undefined) => {
    if (!found) return {};
    await store.write(() => store.run('delete from daily_check where id = ?', found.id));
    live.hint([found.account, found.buddy], 'buddies');
    return {};
  };
  routes.signed('POST', '/api/checkin/stop', ({ account }) =>
    end(store.one<Daily>('select * from daily_check where account = ?', account)),
  );
  routes.signed('POST', '/api/checkin/release', ({ account, body }) => {
    // The buddy is part of the condition, so somebody else's check-in answers as not found.
    const which = 'select * from daily_check where id = ? and buddy = ?';
    const found = store.one<Daily>(which, idIn(body, 'id'), account);
    if (!found) throw notFound();
    return end(found);
  });

  /** How many sessions somebody has begun since midnight on their own clock. */
  const begun = (account: number): { day: number; minute: number; count: number } => {
    const person = accountOf(services, account);
    const { day, minute } = shownBy(person, clock.now());
    // Counts from the instant of their own midnight, so a session begun late yesterday doesn't
    // pass for today's.
    const count = store.one<{ n: number }>(
      'select count(*) as n from sitting where account = ? and start_at >= ?',
      account,
      instantOf(person, day, 0),
    )!.n;
    return { day, minute, count };
  };
  const nameOf = (account: number) => accountOf(services, account).username;

  sittings.push((account) => {
    const daily = store.one<Daily>('select * from daily_check where account = ?', account);
    if (!daily || !store.one('select 1 from live_session where account = ?', account)) return;
    const { day, minute, count } = begun(account);
    // The new sitting has to be stored by now: a count of 1 means it is the first of the day, and
    // later ones stay silent. A check-in made after its hour starts tomorrow, so a session begun
    // today isn't told.
    if (count !== 1 || day < daily.from_day) return;
    notes.say(daily.buddy, {
      name: 'began',
      tag: 'tolvek-checkin',
      values: { name: nameOf(account), time: clockText(minute) },
      always: true,
    });
  });

  clock.on({
    // With no rows min gives null, and there is nothing to wake for.
    at: () => store.one<{ at: number | null }>('select min(next_at) as at from daily_check')?.at ?? null,
    run: (now) => {
      for (const daily of store.all<Daily>('select * from daily_check where next_at <= ?', now)) {
        const { id, account, buddy, by_minute } = daily;
        const { day, minute, count } = begun(account);
        // Whoever has travelled west since is not there yet.
        const isTime = minute >= by_minute;
        // Somebody due at 09:00 who is now where it is 08:00 has minute 480 against 540, so the
        // row waits for 09:00 today on the new clock. Otherwise the next look is tomorrow.
        const next = instantOf(accountOf(services, account), isTime ? day + 1 : day, by_minute);
        // Moved on before anything is said and also when nothing will be, or the row would stay
        // due and be found again on the next run.
        store.writeNow(() => store.run('update daily_check set next_at = ? where id = ?', next, id));
        if (!isTime || count) continue;
        const time = clockText(by_minute);
        // Gives the agreed time, not the present one, and each of the two reads the other's name.
        const say = (to: number, name: string) =>
          notes.say(to, { name: 'notYet', tag: 'tolvek-checkin', values: { name, time }, always: true });
        say(account, nameOf(buddy));
        say(buddy, nameOf(account));
      }
    },
  });
}
