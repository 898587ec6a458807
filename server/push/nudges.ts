// What the server says of a day by itself: what it holds, at the hour somebody chose, and a word to who has not begun.
import { asNumber, asText } from '../../web/app/base/records.ts';
import { isAsleep } from '../../web/lib/told.ts';
import { accountOf } from '../accounts/accounts.ts';
import { busyIn } from '../base/busy.ts';
import { flag, isRecord, number, record } from '../base/fields.ts';
import { instantOf, shownBy } from '../base/local.ts';
import { badInput, notFound } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { weekday } from '../engine/days.ts';
import { browserAt, type Hearer, type Message, type Push } from './push.ts';
import { dayLine, todayOf } from './today.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
const DAY = 24 * HOUR;
/** Later in the day it is no plan any more. */
const DAY_MS = 2 * HOUR;
/** Who has not looked in for so long is left in peace. */
const AWAY_MS = 3 * DAY;
/** Nobody waits for a nudge to the minute. */
const LOOK_MS = 5 * MIN;
/** A session without an end is taken to last so long. */
const OPEN_MS = 4 * HOUR;
/** Who has just been here has not drifted. */
const DRIFT_MS = 90 * MIN;
/** The hours somebody has for their things begin quietly. */
const QUIET_MIN = 120;
const EVERY = [0, 15, 30, 60, 120];
const MAX_MS = 8.64e15;

type Running = {
  startTs: number;
  ahead?: number;
  plannedSec: number;
  openEnded: boolean;
  pausedMs: number;
};

type Nudge = {
  account: number;
  day_at: number;
  day_said: number;
  from_hour: number;
  to_hour: number;
  every: number;
  idle_said: number;
};

/** Who has said good night is not woken for what nobody chose a moment for. */
const sleeps = ({ data: { day } }: Hearer, now: number): boolean =>
  isRecord(day) && isAsleep(day['sleptAt'], now);

/** In the middle of a shift nobody has time to begin something. */
const isTaken = ({ account, data }: Hearer, now: number): boolean =>
  busyIn(data, account, shownBy(account, now).day).some(([from, to]) => from <= now && now < to);

export function nudgeRoutes(routes: Routes, services: Services, push: Push): void {
  const { store, clock, words, live } = services;
  const upsert = (account: number, what: string, ...values: (number | null)[]) =>
    store.write(() => {
      store.run('insert into nudge (account) values (?) on conflict (account) do nothing', account);
      store.run(`update nudge set ${what} where account = ?`, ...values, account);
    });

  routes.signed('POST', '/api/push/test', ({ account, body }) => {
    const browser = browserAt(services, account, asText(body['endpoint']));
    if (!browser) throw notFound();
    const delay = Math.min(60, Math.max(0, asNumber(body['delaySec'] ?? 10) || 0));
    const language = accountOf(services, account).language ?? 'en';
    const message = { title: 'Tolvek', body: words.say(language, 'v2.push.testB'), tag: 'tolvek-test' };
    setTimeout(() => push.send(browser, message, 10 * MIN), delay * 1000).unref();
    return {};
  });

  routes.signed('POST', '/api/nudge/schedule', async ({ account, body }) => {
    const at = body['at'] ? number(body, 'at', 1, MAX_MS) : null;
    await upsert(account, 'day_at = ?', at && Math.round(at));
    return {};
  });

  routes.signed('POST', '/api/nudge/idle', async ({ account, body }) => {
    const on = flag(body, 'on');
    const hours = record(body, 'hours');
    const from = number(hours, 'from', 0, 23);
    const to = number(hours, 'to', 1, 24);
    const every = number(body, 'every', 0, 120);
    if (!EVERY.includes(every)) throw badInput();
    await upsert(
      account,
      'from_hour = ?, to_hour = ?, every = ?, look_at = ?',
      Math.floor(from),
      Math.ceil(to),
      every,
      on ? clock.now() : null,
    );
    return {};
  });

  /** When a sign-in of theirs was last used. */
  const isAway = (account: number, now: number): boolean =>
    (store.one<{ at: number | null }>('select max(used_at) as at from token where account = ?', account)
      ?.at ?? 0) <
    now - AWAY_MS;
  /** Up to its planned end: one that was forgotten on another device isn't work. */
  function isRunning(account: number, now: number): boolean {
    const row = store.one<{ record: string }>('select record from live_session where account = ?', account);
    if (!row) return false;
    const { startTs, ahead = 0, plannedSec, openEnded, pausedMs } = JSON.parse(row.record) as Running;
    return now < startTs + ahead + pausedMs + (openEnded ? OPEN_MS : plannedSec * 1000);
  }
  const say = (account: number, message: Message, trueMs: number) => {
    for (const browser of push.browsers(account)) push.send(browser, message, trueMs);
  };

  function tellDay({ account }: Nudge, now: number): void {
    const hearer = push.hearer(account, now);
    if (!hearer || hearer.night) return;
    const today = todayOf(hearer, now);
    if (!today.open.length) return;
    store.writeNow(() => store.run('update nudge set day_said = ? where account = ?', now, account));
    const title = words.say(hearer.account.language ?? 'en', 'notifications.yourPlanForTheDay');
    say(account, { title, body: dayLine(words, hearer, today), tag: 'tolvek-day' }, DAY_MS);
  }

  clock.on({
    at: () =>
      store.one<{ at: number | null }>('select min(day_at) as at from nudge where day_at is not null')?.at ??
      null,
    run: (now) => {
      const due = store.all<Nudge>('select * from nudge where day_at <= ?', now);
      store.writeNow(() => {
        for (const { account, day_at } of due) {
          // The same hour on their clock, however often it was missed.
          const person = accountOf(services, account);
          const { minute } = shownBy(person, day_at);
          const { day } = shownBy(person, now);
          const today = instantOf(person, day, minute);
          const next = today > now ? today : instantOf(person, day + 1, minute);
          store.run('update nudge set day_at = ? where account = ?', next, account);
        }
      });
      for (const each of due)
        if (now - each.day_at < DAY_MS && push.on && !isAway(each.account, now))
          push.soon(() => tellDay(each, now));
    },
  });

  /** When somebody was last seen with a page open. */
  const seen = new Map<number, number>();
  const lastHere = (account: number): number =>
    Math.max(
      seen.get(account) ?? 0,
      store.one<{ rev: number }>('select rev from state where account = ?', account)?.rev ?? 0,
    );

  /** What is known without reading all that the account holds. */
  function mayNudge({ account, from_hour, to_hour, day_said }: Nudge, now: number): boolean {
    if (live.isOpen(account)) seen.set(account, now);
    if (
      !push.on ||
      now - lastHere(account) < DRIFT_MS ||
      now - day_said < HOUR ||
      isRunning(account, now) ||
      isAway(account, now)
    )
      return false;
    const person = accountOf(services, account);
    const { day, minute } = shownBy(person, now);
    if (minute < from_hour * 60 + QUIET_MIN || minute >= to_hour * 60 || !push.browsers(account).length)
      return false;
    const midnight = instantOf(person, day, 0);
    return !store.one('select 1 from sitting where account = ? and start_at >= ?', account, midnight);
  }

  function look(account: number, now: number): void {
    const row = store.one<Nudge>('select * from nudge where account = ?', account);
    if (!row || !mayNudge(row, now)) return;
    const { every, idle_said } = row;
    const hearer = push.hearer(account, now);
    if (!hearer || hearer.night || sleeps(hearer, now) || isTaken(hearer, now)) return;
    // An open page has a nudge of its own, and one of the two is enough.
    const last = Math.max(idle_said, asNumber(hearer.data['lastFreeNudge']) || 0);
    const sameDay = shownBy(hearer.account, last).day === shownBy(hearer.account, now).day;
    if (every ? now - last < every * MIN : sameDay) return;
    const { workDays } = hearer.data;
    const today = weekday(shownBy(hearer.account, now).day);
    if (Array.isArray(workDays) && workDays.length && !workDays.map(Number).includes(today)) return;
    const { open, next } = todayOf(hearer, now);
    if (!next) return;
    store.writeNow(() => store.run('update nudge set idle_said = ? where account = ?', now, account));
    const language = hearer.account.language ?? 'en';
    const title = words.say(language, 'v2.push.idleT');
    const body = words.count(language, 'v2.push.idleB', open.length, { name: next });
    say(account, { title, body, tag: 'free' }, HOUR);
  }

  clock.on({
    at: () =>
      store.one<{ at: number | null }>('select min(look_at) as at from nudge where look_at is not null')
        ?.at ?? null,
    run: (now) => {
      const due = store.all<Nudge>('select * from nudge where look_at <= ?', now);
      store.writeNow(() => store.run('update nudge set look_at = ? where look_at <= ?', now + LOOK_MS, now));
      for (const { account } of due) push.soon(() => look(account, now));
    },
  });
}
