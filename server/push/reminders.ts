// What browsers hand over to be said later, because a page can't speak once it is closed: the reminders of each browser,
// and the lines of the session or break that it runs.
import {
  type About,
  aboutOf,
  DOWN_MS,
  doseUntil,
  type Hearing,
  isTold,
  tagText,
} from '../../web/lib/told.ts';
import { standsOn } from '../base/busy.ts';
import { type Fields, flag, isRecord, listIn, maybeText, number, text } from '../base/fields.ts';
import { instantOf, shownBy } from '../base/local.ts';
import { badInput, notFound } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import type { WordKey } from '../base/words.ts';
import { clockMinute, dayNumber } from '../engine/days.ts';
import { browserAt, type Hearer, isNight, type Message, type Push, type Subscription } from './push.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
/**
 * Items further ahead than two days are dropped without an error, so they count only if they are
 * handed over again later.
 */
const AHEAD_MS = 48 * HOUR;
/** A line on the way fits for so long. */
const LINE_MS = 2 * MIN;
const MOST = 150;
const MOST_LINES = 61;
const GROUPS = ['timed', 'routine', 'leave', 'med', 'care', 'later', 'challenge', 'nudge'];
/** The lines of a session and of a break, and the tag of both page and server. */
const TAGS: Record<string, string> = { focus: 'tolvek-session', break: 'tolvek-break' };
/**
 * The key comes from the browser and goes to `words.say` as it is, so only these shapes may pass:
 * `v2.push.timeUp` does, `v2.push.chatT` does not.
 */
const LINE = /^v2\.(nudge\.[A-Za-z]+\.m\d+|push\.timeUp)$/;
/**
 * The furthest moment a JavaScript Date can hold, on either side of 1970.
 */
const MAX_MS = 8.64e15;
/**
 * Holds one placeholder of its own, so the account's id has to come last among the values.
 */
const OWN = 'subscription in (select id from subscription where account = ?)';

type Planned = {
  id: number;
  kind: string;
  at: number;
  title: string;
  body: string;
  tag: string;
  /** "r" stays until it is answered, "e" ends a session or a break. */
  how: string;
  schedule: string | null;
  /**
   * The `startTs` of the session the line was planned for; `lineStands` compares it with the one
   * that runs.
   */
  session: number | null;
};
/**
 * Here `id` is that of the planned row and `subscription` that of the browser.
 */
type Due = Planned & Omit<Subscription, 'id'> & { subscription: number };
type Running = { startTs: number; paused: boolean };

/**
 * Only a field of the object's own counts, because names made from a tag could otherwise reach
 * inherited ones. Anything that is no record reads as an empty one, so lookups can be chained.
 */
const within = (data: Fields, name: string): Fields => {
  const value = Object.hasOwn(data, name) && data[name];
  return isRecord(value) ? value : {};
};

const GONE = {
  fixed: 'timetableGone',
  task: 'tasksGone',
  routine: 'routinesGone',
  dose: 'medsGone',
  move: '',
};

/** Whether there is still something to say, as far as the account's devices have told. What is unknown is new. */
function stillDue({ account, data }: Hearer, { kind, id, day, time }: About, at: number): boolean {
  // Ids are compared in the form `tagText` gives them, since `id` was itself read out of a tag.
  const isIt = (item: Fields) => tagText(item['id']) === id;
  const known = (list: string) => listIn(data, list).find(isIt);
  const on = dayNumber(day) ?? 0;
  if (kind === 'move') return within(data, 'moveDone')[day] !== true;
  if (kind === 'fixed') {
    const went = listIn(data, 'attendance').some(
      ({ key, status }) => status === 'attended' && tagText(key) === `${day}|${id}`,
    );
    // Null means that the timetable can't tell. Then, unless it was attended, the list of removed
    // entries decides at the end. Having attended outweighs a lesson that stands.
    const stands = standsOn(data, isIt, on);
    if (went || stands !== null) return !went && stands === true;
  }
  const task = kind === 'task' && known('tasks');
  if (task) return (task['status'] ?? 'queued') === 'queued';
  const routine = kind === 'routine' && known('routines');
  // A routine done on the day of `at`, by the account's own calendar, is not due again that day.
  if (routine) return dayNumber(routine['lastDone']) !== shownBy(account, at).day;
  if (kind === 'dose') {
    const { s } = within(within(data, 'medLog'), `${id}|${day}|${time}`);
    if (s === 'taken' || s === 'skipped' || within(data, 'healthConsent')['granted'] === false) return false;
  }
  // An item the saved data does not know still counts as due, unless its id is listed among the
  // removed ones. A reminder may arrive before the device has saved what it is about.
  return !listIn(data, GONE[kind]).some(isIt);
}

export function reminderRoutes(routes: Routes, services: Services, push: Push): void {
  const { store, clock, words } = services;

  /** Inside a write. */
  const plan = (subscription: number, each: Omit<Planned, 'id'>) =>
    store.run(
      `insert into planned (subscription, kind, at, title, body, tag, how, schedule, session)
       values (?, ?, ?, ?, ?, ?, ?, ?, ?)`,
      subscription,
      each.kind,
      Math.round(each.at),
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
    // All items are read before the write begins, so one bad item refuses the request while the
    // earlier plan still stands.
    const all = items.map((item: Fields) => ({
      kind,
      at: number(item, 'at', 0, MAX_MS),
      title: text(item, 'title', 1, 120),
      body: text(item, 'body', 0, 240),
      tag: text(item, 'tag', 1, 100),
      how: item['stays'] === true ? 'r' : '',
      schedule: null,
      session: null,
    }));
    await store.write(() => {
      const browser = browserAt(services, account, text(body, 'endpoint', 1, 2000));
      // The page then subscribes again and hands everything over.
      if (!browser) throw notFound();
      // The new list replaces this browser's whole group, so an empty list cancels it. Other
      // groups and other browsers keep theirs.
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
    // Stays null when push is off or the account wants to hear nothing. Then no browser is picked
    // below, and the answer is `ok: false`.
    const hearer = push.on ? push.hearer(account, now) : null;
    const language = hearer?.account.language ?? 'en';
    const all = lines.map((line: Fields) => {
      const key = text(line, 'key', 1, 60);
      if (!LINE.test(key)) throw badInput();
      // Minutes count from the server's now, so a wrong clock in the browser does no harm: `m` 25
      // gives now + 1,500,000 ms.
      const at = now + number(line, 'm', 0, 24 * 60) * MIN;
      const ends = /timeUp|brkEnd/.test(key);
      return {
        kind,
        at,
        title: words.say(language, key as WordKey),
        body: about,
        tag: TAGS[kind]!,
        how: ends ? 'e' : '',
        schedule,
        session,
      };
    });
    const ok = await store.write(() => {
      // This runs even if nothing new can be planned, and for all browsers of the account, so
      // lines of an earlier schedule don't go on beside the new one.
      store.run(`delete from planned where kind = ? and ${OWN}`, kind, account);
      const [browser] = hearer ? push.browsers(account, token.hash) : [];
      if (browser) for (const each of all) plan(browser.id, each);
      return browser !== undefined;
    });
    return { ok };
  });

  // A paused session counts as none, so its lines and nudges are not sent.
  const runningOf = (account: number): Running | null => {
    const row = store.one<{ record: string }>('select record from live_session where account = ?', account);
    const live = row && (JSON.parse(row.record) as Running);
    return live && !live.paused ? live : null;
  };

  routes.signed('POST', '/api/session/reminders/clear', async ({ account, body }) => {
    const schedule = maybeText(body, 'key', 60);
    await store.write(() => {
      // With a key, the rows of that schedule go, whichever browser of the account holds them.
      // Rows from the groups have a null schedule and never match.
      if (schedule) store.run(`delete from planned where schedule = ? and ${OWN}`, schedule, account);
      // A device that forgot its key must not silence the one that goes on.
      else if (!runningOf(account)) store.run(`delete from planned where kind = 'focus' and ${OWN}`, account);
    });
    return {};
  });

  /** Until when it is worth bringing. */
  function until({ kind, at, tag, how }: Planned, { account }: Hearer): number {
    // A line planned for 14:00 is worth bringing until 14:02, one that ends a session or break
    // until 15:00.
    if (kind in TAGS) return at + (how.includes('e') ? HOUR : LINE_MS);
    const about = aboutOf(tag);
    if (about?.kind !== 'dose') return at + DOWN_MS;
    // The dose's own moment comes from the day and time in its tag, read in the account's zone; it
    // can differ from `at`, when the reminder was planned to sound.
    const dose = instantOf(account, dayNumber(about.day) ?? 0, clockMinute(about.time) ?? 0);
    return doseUntil(dose, at);
  }

  /** The lines and warnings of what runs belong to it, and end with it. */
  function lineStands(each: Planned, { data, night }: Hearer, running: Running | null, now: number): boolean {
    const { kind, at, how, session } = each;
    // At night just the line that ends something gets through; whatever is later than `DOWN_MS` is
    // dropped.
    if (now - at > DOWN_MS || (night && !how.includes('e'))) return false;
    if (kind === 'nudge') return running !== null;
    // Break lines need no running session. A focus line must match the start of the one that runs,
    // so lines left from an earlier session stay silent.
    return kind !== 'focus' || (running?.startTs === session && data['sessPing'] !== 'off');
  }

  // The rows are already deleted when this runs, so what is skipped here is not tried again.
  // Settings and the running session are read once for all rows of the account.
  function tell(account: number, due: readonly Due[], now: number): void {
    const hearer = push.hearer(account, now);
    if (!hearer) return;
    const running = runningOf(account);
    const who: Hearing = {
      on: true,
      quietAt: (at) => isNight(hearer.account, at),
      stillDue: (about, at) => stillDue(hearer, about, at),
    };
    for (const each of due) {
      const { kind, at, title, body, tag, how } = each;
      const ends = until(each, hearer);
      const isLine = kind in TAGS;
      const stands =
        isLine || kind === 'nudge'
          ? lineStands(each, hearer, running, now)
          : isTold({ at, tag, until: ends }, now, DOWN_MS, who);
      if (!stands) continue;
      const message: Message = {
        title,
        body,
        tag,
        ...(isLine && (how.includes('e') ? { again: true } : { silent: true })),
        ...(how.includes('r') && { again: true, stays: true }),
      };
      // `send` deletes the subscription with this id when the browser is gone, so the planned
      // row's id must be replaced by the browser's. A line for 14:00 told at 14:00:30 has 90
      // seconds left.
      push.send({ ...each, id: each.subscription }, message, ends - now);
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
      // Deleting comes before sending: a stop in between loses a reminder instead of repeating it.
      // The same `now` in both statements keeps rows that were not read from being deleted.
      store.writeNow(() => store.run('delete from planned where at <= ?', now));
      const people = new Map<number, Due[]>();
      for (const each of due) people.set(each.account, [...(people.get(each.account) ?? []), each]);
      // One job for each account, so requests get their turn between them.
      for (const [account, own] of people) push.soon(() => tell(account, own, now));
    },
  });
}
