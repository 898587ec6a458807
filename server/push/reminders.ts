// What browsers hand over to be said later, because a page can't speak once it is closed: the reminders of each browser,
// and the lines of the session or break that it runs.
import { asText } from '../../web/app/base/records.ts';
import { type Fields, flag, isRecord, listIn, maybeText, number, text } from '../base/fields.ts';
import { shownBy } from '../base/local.ts';
import { badInput, notFound } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import type { WordKey } from '../base/words.ts';
import { dayNumber } from '../engine/days.ts';
import { browserAt, type Hearer, type Message, type Push, type Subscription } from './push.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
const AHEAD_MS = 48 * HOUR;
/** Later than this a reminder is left out: the server was down. */
const LATE_MS = 10 * MIN;
/** A line on the way fits for so long. */
const LINE_MS = 2 * MIN;
const MOST = 150;
const MOST_LINES = 61;
/** More than this one notice doesn't tell of. */
const MOST_JOINED = 8;
const GROUPS = ['timed', 'routine', 'leave', 'med', 'care', 'later', 'challenge', 'nudge'];
/** The lines of a session and of a break, and the tag of both page and server. */
const TAGS: Record<string, string> = { focus: 'tolvek-session', break: 'tolvek-break' };
const LINE = /^v2\.(nudge\.[A-Za-z]+\.m\d+|push\.timeUp)$/;
const MAX_MS = 8.64e15;
const OWN = 'subscription in (select id from subscription where account = ?)';

type Planned = {
  id: number;
  kind: string;
  at: number;
  until: number;
  title: string;
  body: string;
  tag: string;
  /** Letters; see the table. */
  how: string;
  schedule: string | null;
  session: number | null;
};
type Due = Planned & Omit<Subscription, 'id'> & { subscription: number };
type Running = { startTs: number; paused: boolean };

/** Whether what a tag speaks of is done, as far as the account's devices have told. */
function isDone(tag: string, { account, data }: Hearer, now: number): boolean {
  const [kind, id] = tag.split('|');
  // Tags are written with few characters.
  const isIt = (item: Fields) => asText(item['id']).replace(/[^\w|:.-]/g, '_') === id;
  if (kind === 'task' || kind === 'later') {
    const task = listIn(data, 'tasks').find(isIt);
    return task ? (task['status'] ?? 'queued') !== 'queued' : listIn(data, 'tasksGone').some(isIt);
  }
  if (kind !== 'rt') return false;
  const routine = listIn(data, 'routines').find(isIt);
  return !!routine && dayNumber(routine['lastDone']) === shownBy(account, now).day;
}

/** What says the same at the same moment is said once: "Tablets, Stretching and Water. Time for it." */
function joined(all: readonly Planned[], locale: string): (Message & { until: number })[] {
  const same = new Map<string, Planned[]>();
  for (const each of all) {
    const key = each.how.includes('a') || each.kind in TAGS ? String(each.id) : `${each.at} ${each.body}`;
    const found = same.get(key) ?? [];
    if (found.length < MOST_JOINED) same.set(key, [...found, each]);
  }
  return [...same.values()].map((group) => {
    const [first, ...others] = group as [Planned, ...Planned[]];
    const { kind, body, tag, how } = first;
    const title = new Intl.ListFormat(locale, { type: 'conjunction' }).format(
      group.map((each) => each.title),
    );
    return {
      title: title.slice(0, 400),
      body,
      tag,
      until: Math.max(...group.map(({ until }) => until)),
      ...(others.length && { with: others.map((each) => each.tag) }),
      ...(kind in TAGS && (how.includes('e') ? { again: true } : { silent: true })),
      ...(how.includes('r') && { again: true, stays: true }),
    };
  });
}

export function reminderRoutes(routes: Routes, services: Services, push: Push): void {
  const { store, clock, words } = services;

  /** Inside a write. */
  const plan = (subscription: number, each: Omit<Planned, 'id'>) =>
    store.run(
      `insert into planned (subscription, kind, at, until, title, body, tag, how, schedule, session)
       values (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
      subscription,
      each.kind,
      Math.round(each.at),
      Math.round(each.until),
      each.title,
      each.body,
      each.tag,
      each.how,
      each.schedule,
      each.session,
    );

  routes.signed('POST', '/api/reminders/plan', async ({ account, body }) => {
    const kind = text(body, 'group', 1, 20);
    const { items } = body;
    if (!GROUPS.includes(kind) || !Array.isArray(items) || items.length > MOST || !items.every(isRecord))
      throw badInput();
    const now = clock.now();
    const all = items.map((item: Fields) => {
      const at = number(item, 'at', 0, MAX_MS);
      return {
        kind,
        at,
        until: item['until'] === undefined ? at + LATE_MS : number(item, 'until', 0, MAX_MS),
        title: text(item, 'title', 1, 120),
        body: text(item, 'body', 0, 240),
        tag: text(item, 'tag', 1, 100),
        how: `${item['anyway'] === true ? 'a' : ''}${item['stays'] === true ? 'r' : ''}`,
        schedule: null,
        session: null,
      };
    });
    await store.write(() => {
      const browser = browserAt(services, account, text(body, 'endpoint', 1, 2000));
      // The page then subscribes again and hands everything over.
      if (!browser) throw notFound();
      store.run('delete from planned where subscription = ? and kind = ?', browser.id, kind);
      for (const each of all) if (each.at > now && each.at <= now + AHEAD_MS) plan(browser.id, each);
    });
    return {};
  });

  // The lines of what runs go to the browser that asked. A new schedule takes the place of the account's last one.
  routes.signed('POST', '/api/session/reminders', async ({ account, token, body }) => {
    const kind = text(body, 'kind', 1, 10);
    const schedule = text(body, 'key', 1, 60);
    const { plan: lines, startTs } = body;
    if (!(kind in TAGS) || !Array.isArray(lines) || lines.length > MOST_LINES || !lines.every(isRecord))
      throw badInput();
    const session = startTs === null || startTs === undefined ? null : number(body, 'startTs', 0, MAX_MS);
    const about = flag(body, 'showTask') ? maybeText(body, 'task', 60) : '';
    const now = clock.now();
    const hearer = push.on ? push.hearer(account, now) : null;
    const language = hearer?.account.language ?? 'en';
    const all = lines.map((line: Fields) => {
      const key = text(line, 'key', 1, 60);
      if (!LINE.test(key)) throw badInput();
      const at = now + number(line, 'm', 0, 24 * 60) * MIN;
      const ends = /timeUp|brkEnd/.test(key);
      return {
        kind,
        at,
        until: at + (ends ? HOUR : LINE_MS),
        title: words.say(language, key as WordKey),
        body: about,
        tag: TAGS[kind]!,
        how: ends ? 'e' : '',
        schedule,
        session,
      };
    });
    const ok = await store.write(() => {
      store.run(`delete from planned where kind = ? and ${OWN}`, kind, account);
      const [browser] = hearer ? push.browsers(account, token.hash) : [];
      if (browser) for (const each of all) plan(browser.id, each);
      return browser !== undefined;
    });
    return { ok };
  });

  const runningOf = (account: number): Running | null => {
    const row = store.one<{ record: string }>('select record from live_session where account = ?', account);
    const live = row && (JSON.parse(row.record) as Running);
    return live && !live.paused ? live : null;
  };

  routes.signed('POST', '/api/session/reminders/clear', async ({ account, body }) => {
    const schedule = maybeText(body, 'key', 60);
    await store.write(() => {
      if (schedule) store.run(`delete from planned where schedule = ? and ${OWN}`, schedule, account);
      // A device that forgot its key must not silence the one that goes on.
      else if (!runningOf(account)) store.run(`delete from planned where kind = 'focus' and ${OWN}`, account);
    });
    return {};
  });

  /** What of it still has something to say, now that its moment has come. */
  function stands(each: Planned, hearer: Hearer, running: Running | null, now: number): boolean {
    const { kind, at, tag, how, session } = each;
    if (now - at > LATE_MS) return false;
    if (kind in TAGS) {
      const ends = how.includes('e');
      if (kind === 'focus' && (running?.startTs !== session || hearer.data['sessPing'] === 'off'))
        return false;
      return ends || !hearer.night;
    }
    if (kind === 'nudge') return running !== null;
    // Into a session comes only what can't wait. The page that runs it says one late word of the rest.
    return (how.includes('a') || (!running && !hearer.night)) && !isDone(tag, hearer, now);
  }

  function tell(account: number, due: readonly Due[], now: number): void {
    const hearer = push.hearer(account, now);
    if (!hearer) return;
    const running = runningOf(account);
    const left = due.filter((each) => stands(each, hearer, running, now));
    const { locale, language } = hearer.account;
    for (const browser of new Map(left.map((each) => [each.subscription, each])).values()) {
      const own = left.filter(({ subscription }) => subscription === browser.subscription);
      for (const { until, ...message } of joined(own, locale ?? language ?? 'en'))
        push.send({ ...browser, id: browser.subscription }, message, until - now);
    }
  }

  clock.on({
    at: () => store.one<{ at: number | null }>('select min(at) as at from planned')?.at ?? null,
    run: (now) => {
      const due = store.all<Due>(
        `select planned.*, account, endpoint, p256dh, auth from planned
         join subscription on subscription.id = planned.subscription where at <= ? order by at, planned.id`,
        now,
      );
      store.writeNow(() => store.run('delete from planned where at <= ?', now));
      const people = new Map<number, Due[]>();
      for (const each of due) people.set(each.account, [...(people.get(each.account) ?? []), each]);
      for (const [account, own] of people) push.soon(() => tell(account, own, now));
    },
  });
}
