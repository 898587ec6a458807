// Keeps Tolvek and the calendar accounts of a person in step: reads when they are busy, puts Tolvek's own events into a
// calendar of their own there, and holds what was changed in it until a page has taken it over.
import { randomUUID } from 'node:crypto';
import type { CalChange, CalStretch } from '../../web/app/core/records/connected.ts';
import { inZone } from '../../web/lib/ics/wall.ts';
import type { Services } from '../base/services.ts';
import { nameIn } from './event-text.ts';
import {
  type Busy,
  Denied,
  type Found,
  type Listed,
  Missing,
  type Provider,
  type Standing,
  type Written,
} from './provider.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const AHEAD_DAYS = 180;
const MOST_CALENDARS = 60;
const AT_ONCE = 5;
const MOST_CHANGES = 50;

export type Connection = {
  id: number;
  account: number;
  provider: 'google' | 'microsoft' | 'apple';
  name: string;
  login: Buffer;
  may_write: number;
  may_meet: number;
  writes: number;
  read_at: number;
  failed_at: number | null;
  own: string | null;
  own_tag: string;
};
export type Calendar = {
  id: number;
  connection: number;
  ref: string;
  name: string;
  gone: number;
  include: number;
  titles: number;
  tag: string;
  read_at: number;
  entries: string;
};
type Line = {
  connection: number;
  key: string;
  name: string;
  was: string | null;
  change: string | null;
  now: string | null;
  seen_at: number | null;
};
type Wish = Written & { key: string };

/** Calendars and events that were made here are known by their names, in whichever account they stand. */
const OURS = 'tolvek-';
const isOurs = (name: string) => name.startsWith(OURS);

/** Several at once. After a fault nothing new is begun, and nothing is under way any more when it is told. */
async function each<T>(list: readonly T[], work: (item: T) => Promise<void>): Promise<void> {
  const left = [...list];
  const faults: unknown[] = [];
  const worker = async () => {
    while (left.length && !faults.length) await work(left.shift()!).catch((fault) => faults.push(fault));
  };
  await Promise.all(Array.from({ length: AT_ONCE }, worker));
  if (faults.length) throw faults[0];
}

const timesOf = (it: Written | Found) => ('day' in it ? { day: it.day } : { start: it.start, end: it.end });
const equal = (a: Written, b: Written): boolean => {
  const text = (it: Written) => JSON.stringify([it.title, timesOf(it), it.location ?? '', it.link ?? '']);
  return text(a) === text(b);
};
const tidy = (title: string) => title.replace(/\s+/g, ' ').trim();

/** What a person made of an event: another title, time or day. That a server writes it differently is no change. */
export function changeOf(was: Written, there: Found, zone: string | null): Omit<CalChange, 'key'> | null {
  const change: Omit<CalChange, 'key'> = {};
  if (there.title && there.title !== tidy(was.title)) change.title = there.title.slice(0, 120);
  if ('day' in was) {
    const day = 'day' in there ? there.day : inZone(there.start, zone).date;
    if (day !== was.day) change.day = day;
  } else if ('day' in there) change.day = there.day;
  else if (there.start !== was.start || there.end !== was.end) {
    change.start = new Date(there.start).toISOString();
    change.end = new Date(there.end).toISOString();
  }
  return Object.keys(change).length ? change : null;
}

type Turns = Map<number, Promise<void>>;

export class Keeper {
  /** The last thing that each connection waits for: one is done after another. */
  private readonly turns: Turns = new Map();
  /** What hasn't begun yet. Who asks for the same meanwhile waits with it. */
  private readonly toRead: Turns = new Map();
  private readonly toWrite: Turns = new Map();
  private readonly reading: Turns = new Map();
  /** They hold something that isn't written yet. */
  private readonly behind = new Set<number>();

  constructor(
    private readonly services: Services,
    private readonly open: (connection: Connection) => Provider,
  ) {
    const { clock, live } = services;
    let last = 0;
    // A clock that was put back has not been there before.
    const next = () => (last > clock.now() ? clock.now() : last + 2 * MINUTE);
    clock.on({
      at: () => (live.isAnyOpen() || this.behind.size ? next() : null),
      run: (now) => {
        last = now;
        for (const { id, account } of this.all<Connection>('select id, account from connection'))
          if (live.isOpen(account) || this.behind.has(id)) void this.tend(id);
      },
    });
  }

  private all<T>(sql: string, ...values: (string | number)[]): T[] {
    return this.services.store.all<T>(sql, ...values);
  }

  private row(id: number): Connection | undefined {
    return this.services.store.one<Connection>('select * from connection where id = ?', id);
  }

  private set(what: string, ...values: (string | number | null)[]): Promise<unknown> {
    return this.services.store.write(() => this.services.store.run(`update ${what}`, ...values));
  }

  private turn(id: number, work: () => Promise<void>): Promise<void> {
    const turn = (this.turns.get(id) ?? Promise.resolve()).then(work).catch((fault) => {
      console.error('A calendar account could not be looked after:', fault);
    });
    return during(this.turns, id, turn);
  }

  private once(waiting: Turns, id: number, work: () => Promise<void>): Promise<void> {
    let turn = waiting.get(id);
    if (!turn) {
      turn = this.turn(id, () => {
        waiting.delete(id);
        return work();
      });
      waiting.set(id, turn);
    }
    return turn;
  }

  /** Reads a connection when that is due, and settles once it has been or couldn't be. Then writes what is wanted there. */
  tend(id: number): Promise<void> {
    const turn = this.once(this.toRead, id, () => this.look(id));
    void during(this.reading, id, turn);
    void this.once(this.toWrite, id, () => this.bring(id));
    return turn;
  }

  /** Settles when all of an account's connections are read that haven't been for a minute. */
  async fresh(account: number): Promise<void> {
    const now = this.services.clock.now();
    const all = this.all<Connection>('select * from connection where account = ?', account);
    await Promise.all(all.map((each) => (isDue(each, now) ? this.tend(each.id) : this.reading.get(each.id))));
  }

  private async look(id: number): Promise<void> {
    const now = this.services.clock.now();
    const connection = this.row(id);
    if (!connection || !isDue(connection, now)) return;
    await this.set('connection set read_at = ? where id = ?', now, id);
    await this.ask(connection, async (provider, heard) => {
      await this.read(connection, provider, heard);
      await this.set('connection set failed_at = null where id = ?', id);
    });
  }

  private async bring(id: number): Promise<void> {
    const connection = this.row(id);
    if (!connection) this.behind.delete(id);
    if (!connection || connection.failed_at === 0) return;
    await this.ask(connection, async (provider, heard) => {
      let waits = false;
      try {
        waits = await this.match(connection, provider, heard);
      } catch (fault) {
        if (!(fault instanceof Missing)) throw fault;
        await this.thrownAway(id, heard);
      }
      if (waits) this.behind.add(id);
      else this.behind.delete(id);
    });
  }

  /** Asks a provider something, remembers when it doesn't answer, and lets open pages know of what is new. */
  private async ask(
    connection: Connection,
    work: (provider: Provider, heard: () => void) => Promise<void>,
  ): Promise<void> {
    const { id, account, failed_at, writes, own } = connection;
    const { clock, live } = this.services;
    const now = clock.now();
    let news = false;
    const heard = () => {
      news = true;
    };
    try {
      await work(this.open(connection), heard);
    } catch (fault) {
      // Providers refuse a good password now and then: only a second no is believed.
      const isRefused = fault instanceof Denied && failed_at !== null;
      await this.set('connection set failed_at = ? where id = ?', isRefused ? 0 : (failed_at ?? now), id);
      if (writes || own) this.behind.add(id);
    }
    const after = this.row(id);
    if (after && (news || isFailing(after, now) !== isFailing(connection, now))) live.hint(account, 'state');
  }

  /** Which calendars there are, when they keep somebody busy, and what was changed in Tolvek's own. */
  private async read(connection: Connection, provider: Provider, heard: () => void): Promise<void> {
    const { store, clock, key } = this.services;
    const { id } = connection;
    const listed = await provider.list();
    const theirs = listed.filter(({ ref }) => !isOurs(nameIn(ref))).slice(0, MOST_CALENDARS);
    await store.write(() => {
      const known = new Map(
        store.all<Calendar>('select * from calendar where connection = ?', id).map((row) => [row.ref, row]),
      );
      for (const { ref, name } of theirs) {
        const row = known.get(ref);
        known.delete(ref);
        if (row?.name === name && !row.gone) continue;
        heard();
        store.run(
          `insert into calendar (connection, ref, name) values (?, ?, ?)
           on conflict (connection, ref) do update set name = excluded.name, gone = 0`,
          id,
          ref,
          name,
        );
      }
      // No account is without any calendar: an empty list is a provider's bad moment.
      for (const row of theirs.length ? known.values() : [])
        if (!row.gone) {
          heard();
          store.run("update calendar set gone = 1, tag = '', entries = '[]' where id = ?", row.id);
        }
    });

    const now = clock.now();
    const today = Math.floor(now / DAY) * DAY;
    const tags = new Map(theirs.map(({ ref, tag }) => [ref, tag]));
    const wanted = store
      .all<Calendar>('select * from calendar where connection = ? and include = 1 and gone = 0', id)
      .filter(({ ref, tag, read_at }) => !tag || tag !== tags.get(ref) || read_at < today);
    let failed: unknown;
    await each(wanted, async ({ id: calendar, ref }) => {
      try {
        const busy = await provider.busy(ref, { from: today - 2 * DAY, to: today + (AHEAD_DAYS + 2) * DAY });
        const changed = await store.write(() => {
          // What was chosen while this was read holds.
          const row = store.one<Calendar>('select * from calendar where id = ?', calendar);
          if (!row?.include) return false;
          const entries = kept(busy, row.titles === 1, (title) =>
            key.sign(`named ${calendar} ${title}`).toString('base64url').slice(0, 11),
          );
          store.run(
            'update calendar set entries = ?, tag = ?, read_at = ? where id = ?',
            entries,
            tags.get(ref) ?? '',
            now,
            calendar,
          );
          return entries !== row.entries;
        });
        if (changed) heard();
      } catch (fault) {
        // The others are read all the same. What was read of this one before stays. One that may not be read is no fault.
        if (!(fault instanceof Missing)) failed = fault;
      }
    });
    await this.readOwn(connection, provider, listed, heard);
    if (failed) throw failed;
  }

  /** What its owner changed in Tolvek's own calendar since it was last looked at. */
  private async readOwn(
    connection: Connection,
    provider: Provider,
    listed: readonly Listed[],
    heard: () => void,
  ): Promise<void> {
    const { id, own, own_tag, writes } = connection;
    if (!own || !writes) return;
    const tag = listed.find(({ ref }) => nameIn(ref) === nameIn(own))?.tag ?? '';
    if (tag && tag === own_tag) return;
    let found: Found[];
    try {
      found = await provider.read(own);
    } catch (fault) {
      if (!(fault instanceof Missing)) throw fault;
      return this.thrownAway(id, heard);
    }
    const there = new Map(found.map((event) => [event.name, event]));
    const wanted = new Set(this.wishes(connection.account)?.map(({ key }) => key));
    const lines = this.all<Line>('select * from calendar_line where connection = ?', id);
    await each(lines, async (line) => {
      const event = there.get(line.name);
      there.delete(line.name);
      if (!line.was || line.change || (!event && !wanted.has(line.key))) return;
      const now = event ?? (await this.standing(provider, own, line.name))?.found ?? null;
      if (await this.noteChange(line, now)) heard();
    });
    // Written just before this server was stopped, and not remembered.
    await each([...there.keys()].filter(isOurs), async (name) => void (await provider.remove(own, name)));
    await this.set('connection set own_tag = ? where id = ?', tag, id);
  }

  /**
   * One event, asked for by itself: a task goes with it when it is gone. When the calendar has gone, too, that says
   * nothing about the event.
   */
  private async standing(provider: Provider, own: string, name: string): Promise<Standing | null> {
    const there = await provider.one(own, name);
    if (!there && !(await provider.list()).some(({ ref }) => nameIn(ref) === nameIn(own)))
      throw new Missing();
    return there;
  }

  /** Somebody who throws away the whole calendar doesn't want one. */
  private async thrownAway(id: number, heard: () => void): Promise<void> {
    await this.forget(id);
    heard();
  }

  private async noteChange(line: Line, there: Found | null): Promise<boolean> {
    const was = JSON.parse(line.was!) as Written;
    const change = there ? changeOf(was, there, this.zoneOf(line.connection)) : { gone: true as const };
    if (!change) return false;
    const now = there && { ...was, title: there.title || was.title };
    const text =
      now && JSON.stringify({ title: now.title, location: now.location, link: now.link, ...timesOf(there) });
    await this.set(
      'calendar_line set change = ?, now = ?, seen_at = ? where connection = ? and key = ?',
      JSON.stringify(change),
      text,
      this.services.clock.now(),
      line.connection,
      line.key,
    );
    return true;
  }

  private zoneOf(connection: number): string | null {
    const row = this.services.store.one<{ zone: string | null }>(
      'select zone from account join connection on account = account.id where connection.id = ?',
      connection,
    );
    return row?.zone ?? null;
  }

  /** Makes Tolvek's own calendar hold what a page wants there. True when some of it has to wait. */
  private async match(connection: Connection, provider: Provider, heard: () => void): Promise<boolean> {
    const { store } = this.services;
    const { id } = connection;
    if (!connection.writes) {
      if (connection.own) await this.clear(connection, provider);
      return false;
    }
    const wishes = this.wishes(connection.account);
    const lines = new Map(
      this.all<Line>('select * from calendar_line where connection = ?', id).map((line) => [line.key, line]),
    );
    if (!wishes || (!wishes.length && !lines.size)) return false;
    let own = connection.own ?? '';
    if (!own) {
      own = await provider.make(this.nameFor(connection));
      await this.set("connection set own = ?, own_tag = '' where id = ?", own, id);
    }

    let waits = false;
    const over = [...lines.values()].filter(({ key }) => !wishes.some((wish) => wish.key === key));
    await each(over, async (line) => {
      if (line.change) return;
      const there = await provider.one(own, line.name);
      if (there && line.was && (await this.noteChange(line, there.found))) heard();
      else if (there && !(await provider.remove(own, line.name, there))) waits = true;
      else await this.drop(line);
    });

    await each(wishes, async ({ key, ...event }) => {
      const line = lines.get(key);
      if (line && (line.change || (line.was && equal(JSON.parse(line.was) as Written, event)))) return;
      const name = line?.name ?? `${OURS}${randomUUID()}`;
      let there: Standing | null = null;
      if (line?.was) {
        there = await this.standing(provider, own, name);
        // Its owner was faster, and is heard first.
        if (await this.noteChange(line, there?.found ?? null)) {
          heard();
          return;
        }
      } else if (line) there = await provider.one(own, name);
      // Remembered first: what is written and not known of would stay for ever.
      else
        await store.write(() =>
          store.run('insert into calendar_line (connection, key, name) values (?, ?, ?)', id, key, name),
        );
      if (await provider.write(own, name, event, there))
        await this.set(
          'calendar_line set was = ? where connection = ? and key = ?',
          JSON.stringify(event),
          id,
          key,
        );
      else waits = true;
    });
    return waits;
  }

  private drop({ connection, key }: Line): Promise<unknown> {
    const { store } = this.services;
    return store.write(() =>
      store.run('delete from calendar_line where connection = ? and key = ?', connection, key),
    );
  }

  /** The same for the same account, so that one left behind is taken up again. */
  private nameFor({ account }: Connection): string {
    return `${OURS}${this.services.key.sign(`calendar ${account}`).toString('hex').slice(0, 16)}`;
  }

  private async forget(id: number): Promise<void> {
    const { store } = this.services;
    await store.write(() => {
      store.run('delete from calendar_line where connection = ?', id);
      store.run("update connection set own = null, own_tag = '', writes = 0 where id = ?", id);
      this.dropWishes();
    });
  }

  /** What is written nowhere any more need not be known here. Inside a write. */
  dropWishes(): void {
    this.services.store.run(
      `delete from calendar_wish where not exists (
         select 1 from connection where connection.account = calendar_wish.account and writes = 1)`,
    );
  }

  /** Takes out what was written. What its owner added there stays, and with it the calendar. */
  private async clear(connection: Connection, provider: Provider): Promise<void> {
    const { id, own } = connection;
    if (!own) return;
    try {
      const found = await provider.read(own);
      if (found.every(({ name }) => isOurs(name))) await provider.drop(own);
      else
        await each(
          found.filter(({ name }) => isOurs(name)),
          async ({ name }) => void (await provider.remove(own, name)),
        );
    } catch (fault) {
      if (!(fault instanceof Missing)) throw fault;
    }
    if (this.row(id)) await this.forget(id);
  }

  /** For a connection that ends: its row may be gone by the time its turn comes. False when something stays there. */
  async leave(connection: Connection): Promise<boolean> {
    let isClear = true;
    await this.turn(connection.id, async () => {
      const latest = this.row(connection.id) ?? connection;
      // Nothing can be done about an account that doesn't answer; what opened it isn't kept for another try.
      await this.clear(latest, this.open(latest)).catch(() => {
        isClear = false;
      });
      this.behind.delete(connection.id);
    });
    return isClear;
  }

  private wishes(account: number): Wish[] | null {
    const row = this.services.store.one<{ events: string }>(
      'select events from calendar_wish where account = ?',
      account,
    );
    return row ? (JSON.parse(row.events) as Wish[]) : null;
  }

  /** What a page wants there now, and the changes that are done in it. Inside a write. */
  take(account: number, events: Wish[], done: readonly string[]): void {
    const { store } = this.services;
    for (const key of done) {
      // Of the same thing in two accounts, the change that was handed out.
      const [line] = this.changed(account).filter((each) => each.key === key);
      if (!line) continue;
      const { connection } = line;
      if (line.now === null)
        store.run('delete from calendar_line where connection = ? and key = ?', connection, key);
      else
        store.run(
          'update calendar_line set was = now, change = null, now = null, seen_at = null where connection = ? and key = ?',
          connection,
          key,
        );
    }
    store.run(
      'insert into calendar_wish (account, events) values (?, ?) on conflict (account) do update set events = excluded.events',
      account,
      JSON.stringify(events),
    );
  }

  private changed(account: number): Line[] {
    return this.all<Line>(
      `select calendar_line.* from calendar_line join connection on connection = id
       where account = ? and writes = 1 and change is not null order by seen_at, connection, key`,
      account,
    );
  }

  /** What its owner changed and nobody has acknowledged yet. */
  changes(account: number): { changes: CalChange[]; more: boolean } {
    const all = new Map<string, CalChange>();
    for (const { key, change, was } of this.changed(account)) {
      if (all.has(key)) continue;
      const before = JSON.parse(was!) as Written;
      const stood = 'start' in before && { stood: new Date(before.start).toISOString() };
      all.set(key, { key, ...(JSON.parse(change!) as Omit<CalChange, 'key'>), ...stood });
    }
    return { changes: [...all.values()].slice(0, MOST_CHANGES), more: all.size > MOST_CHANGES };
  }
}

/** Holds it there until it is over, unless another one has taken its place. */
function during(all: Turns, id: number, turn: Promise<void>): Promise<void> {
  all.set(id, turn);
  void turn.then(() => all.get(id) === turn && all.delete(id));
  return turn;
}

/** One that was refused is asked again once an hour. */
const isDue = ({ read_at, failed_at }: Connection, now: number): boolean =>
  now - read_at >= (failed_at === 0 ? HOUR : MINUTE) || read_at > now;

/** A train through a tunnel is no reason to connect again. */
export const isFailing = ({ failed_at }: Connection, now: number): boolean =>
  failed_at !== null && now - failed_at > DAY;

/** As it is kept and answered; by name only where that is wanted. */
const kept = (busy: readonly Busy[], titles: boolean, same: (title: string) => string): string =>
  JSON.stringify(
    busy.map(
      ({ start, end, ...named }): CalStretch => ({
        start: new Date(start).toISOString(),
        end: new Date(end).toISOString(),
        ...(titles && named),
        ...(named.title && { same: same(named.title) }),
      }),
    ),
  );

const readEntries = (entries: string) => JSON.parse(entries) as CalStretch[];

/** What is shown of a calendar's entries now: from yesterday on, in UTC. */
export function entriesFrom(entries: string, now: number): CalStretch[] {
  const today = Math.floor(now / DAY) * DAY;
  const from = new Date(today - DAY).toISOString();
  const to = new Date(today + (AHEAD_DAYS + 1) * DAY).toISOString();
  return readEntries(entries).filter(({ start, end }) => end > from && start < to);
}

/** For somebody who has just turned the names off. */
export const nameless = (entries: string): string =>
  JSON.stringify(readEntries(entries).map(({ start, end, same }) => ({ start, end, same })));
