// The calendar called "Tolvek" that is kept in somebody's account: what a page wants there is written into it, and what its
// owner changed is held until a page has taken it over.
import { randomUUID } from 'node:crypto';
import type { CalChange } from '../../web/app/core/records/connected.ts';
import { inZone } from '../../web/lib/ics/wall.ts';
import type { Services } from '../base/services.ts';
import { each } from './at-once.ts';
import { nameIn } from './event-text.ts';
import { type Found, type Listed, Missing, type Provider, type Standing, type Written } from './provider.ts';
import type { Connection } from './rows.ts';

const MOST_CHANGES = 50;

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
export const isOurs = (name: string) => name.startsWith(OURS);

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

export class OwnCalendar {
  constructor(private readonly services: Services) {}

  private all<T>(sql: string, ...values: (string | number)[]): T[] {
    return this.services.store.all<T>(sql, ...values);
  }

  private set(what: string, ...values: (string | number | null)[]): Promise<unknown> {
    return this.services.store.write(() => this.services.store.run(`update ${what}`, ...values));
  }

  /** What its owner changed in Tolvek's own calendar since it was last looked at. */
  async read(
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
  async thrownAway(id: number, heard: () => void): Promise<void> {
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
  async match(connection: Connection, provider: Provider, heard: () => void): Promise<boolean> {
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
  async clear(connection: Connection, provider: Provider): Promise<void> {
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
    await this.forget(id);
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
