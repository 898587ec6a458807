// Reads the calendar accounts that people have connected: which calendars there are, and when they keep somebody busy. One
// thing after another is done in each account, and Tolvek's own calendar in it comes last.
import type { CalStretch } from '../../web/app/core/records/connected.ts';
import type { Services } from '../base/services.ts';
import { each } from './at-once.ts';
import { nameIn } from './event-text.ts';
import { isOurs, OwnCalendar } from './own-calendar.ts';
import { type Busy, Denied, Missing, type Provider } from './provider.ts';
import type { Calendar, Connection } from './rows.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const AHEAD_DAYS = 180;
const MOST_CALENDARS = 60;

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
  readonly own: OwnCalendar;

  constructor(
    private readonly services: Services,
    private readonly open: (connection: Connection) => Provider,
  ) {
    this.own = new OwnCalendar(services);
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
        waits = await this.own.match(connection, provider, heard);
      } catch (fault) {
        if (!(fault instanceof Missing)) throw fault;
        await this.own.thrownAway(id, heard);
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
    const { id, account, provider: by, name: login } = connection;
    // Connected again, a calendar is known by what it was: what its owner changed of it holds.
    const idOf = (ref: string) =>
      key.sign(`calendar ${account} ${by} ${login.toLowerCase()} ${ref}`).readUIntBE(0, 6);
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
          `insert into calendar (id, connection, ref, name) values (?, ?, ?, ?)
           on conflict do update set name = excluded.name, gone = 0`,
          idOf(ref),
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
    await this.own.read(connection, provider, listed, heard);
    if (failed) throw failed;
  }

  /** For a connection that ends: its row may be gone by the time its turn comes. False when something stays there. */
  async leave(connection: Connection): Promise<boolean> {
    let isClear = true;
    await this.turn(connection.id, async () => {
      const latest = this.row(connection.id) ?? connection;
      // Nothing can be done about an account that doesn't answer; what opened it isn't kept for another try.
      await this.own.clear(latest, this.open(latest)).catch(() => {
        isClear = false;
      });
      this.behind.delete(connection.id);
    });
    return isClear;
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
