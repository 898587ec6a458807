// Stands in for Google and Outlook: an account with calendars of its own, kept here, so that connecting and what is
// changed on the other side can be tried by one person alone.
import type { Store } from '../base/store.ts';
import {
  type Busy,
  busyOf,
  type Found,
  type Listed,
  Missing,
  type Provider,
  type Standing,
  type Times,
  type Window,
  type Written,
} from './provider.ts';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

export type Kept = Times & { name: string; title: string; location?: string; free?: true; tag: number };
export type PretendCalendar = { ref: string; name: string; tag: number; events: Kept[] };

export class Pretend implements Provider {
  constructor(
    private readonly store: Store,
    readonly key: string,
  ) {}

  /**
   * Parsed anew from the stored row on each call, so a caller may alter what it gets, and nothing
   * of that lasts until it goes through `keep`. An account without a row is `Missing`, as a
   * calendar that isn't there is.
   */
  calendars(): PretendCalendar[] {
    const row = this.store.one<{ calendars: string }>(
      'select calendars from pretend_account where key = ?',
      this.key,
    );
    if (!row) throw new Missing();
    return JSON.parse(row.calendars) as PretendCalendar[];
  }

  /** Changes one calendar, which has another tag afterwards. */
  change<T>(ref: string, work: (calendar: PretendCalendar) => T): Promise<T> {
    // Reading, changing and keeping happen inside one store write. When `work` throws, `keep` is
    // not reached and the row stays as it was.
    return this.store.write(() => {
      const all = this.calendars();
      const found = all.find((each) => each.ref === ref);
      if (!found) throw new Missing();
      const value = work(found);
      found.tag++;
      this.keep(all);
      return value;
    });
  }

  private keep(all: PretendCalendar[]): void {
    this.store.run('update pretend_account set calendars = ? where key = ?', JSON.stringify(all), this.key);
  }

  private calendar(ref: string): PretendCalendar {
    const found = this.calendars().find((each) => each.ref === ref);
    if (!found) throw new Missing();
    return found;
  }

  async list(): Promise<Listed[]> {
    return this.calendars().map(({ ref, name, tag }) => ({ ref, name, tag: String(tag) }));
  }

  async busy(calendar: string, { from, to }: Window): Promise<Busy[]> {
    // Whatever overlaps the window counts, even in part: an event that ends exactly at `from` or
    // starts exactly at `to` is left out.
    return busyOf(await this.read(calendar)).filter((it) => it.end > from && it.start < to);
  }

  async read(calendar: string): Promise<Found[]> {
    return this.calendar(calendar).events.map(({ tag: _, ...event }) => event);
  }

  async one(calendar: string, name: string): Promise<Standing | null> {
    const event = this.calendar(calendar).events.find((each) => each.name === name);
    if (!event) return null;
    const { tag, ...found } = event;
    // This is the tag of the event, not of its calendar. `write` and `remove` compare it to tell
    // whether the event was changed in between.
    return { found, tag: String(tag), text: '' };
  }

  write(calendar: string, name: string, event: Written, there: Standing | null): Promise<boolean> {
    return this.change(calendar, ({ events }) => {
      const at = events.findIndex((each) => each.name === name);
      const tag = events[at]?.tag ?? 0;
      // With `there`, the event must still have that tag; one that is gone counts as 0, which
      // matches no kept event, as their tags begin at 1. Without `there`, the name must still be
      // unused.
      if (there ? String(tag) !== there.tag : at >= 0) return false;
      const { link: _, ...said } = event;
      // A new event is appended with tag 1; one that stands at tag 3 is replaced in its place and
      // gets 4. The link is not kept.
      events.splice(at < 0 ? events.length : at, 1, { ...said, name, tag: tag + 1 });
      return true;
    });
  }

  remove(calendar: string, name: string, there?: Standing): Promise<boolean> {
    return this.change(calendar, ({ events }) => {
      const at = events.findIndex((each) => each.name === name);
      // Only an event that is there with another tag is refused. One that is already gone counts
      // as removed, so asking twice does no harm.
      if (at >= 0 && there && String(events[at]!.tag) !== there.tag) return false;
      if (at >= 0) events.splice(at, 1);
      return true;
    });
  }

  async make(name: string): Promise<string> {
    return this.store.write(() => {
      const all = this.calendars();
      // The name serves as the ref, so making the same calendar again gives the one that is there,
      // with its events.
      if (!all.some(({ ref }) => ref === name))
        this.keep([...all, { ref: name, name: 'Tolvek', tag: 1, events: [] }]);
      return name;
    });
  }

  async drop(calendar: string): Promise<void> {
    await this.store.write(() => this.keep(this.calendars().filter(({ ref }) => ref !== calendar)));
  }
}

/** Two calendars with a few events of the week that `now` lies in. */
export function someCalendars(now: number): PretendCalendar[] {
  const today = Math.floor(now / DAY) * DAY;
  // `getUTCDay` counts from Sunday as 0, and the shift makes Monday 0: a Wednesday (3) goes back 2
  // days, a Sunday (0) goes back 6.
  const monday = today - ((new Date(today).getUTCDay() + 6) % 7) * DAY;
  let made = 0;
  // Days count from that Monday, so 7 is the Monday after, and hours are in UTC: 13 with 1.5 hours
  // lasts from 13:00 to 14:30. The counter is shared by both calendars, so no name occurs twice.
  const event = (day: number, hour: number, hours: number, title: string, location?: string): Kept => {
    const start = monday + day * DAY + hour * HOUR;
    const name = `event-${++made}`;
    return { name, title, start, end: start + hours * HOUR, tag: 1, ...(location && { location }) };
  };
  const work = [
    event(0, 9, 1, 'Team meeting', 'Room 2'),
    event(2, 13, 1.5, 'Project review'),
    event(3, 9, 1, 'Talk with Sam'),
    event(7, 9, 1, 'Team meeting', 'Room 2'),
  ];
  const home = [event(1, 17, 1, 'Dentist'), event(4, 18, 2, 'Dinner with Ana')];
  return [
    { ref: 'work', name: 'Work', tag: 1, events: work },
    { ref: 'home', name: 'Home', tag: 1, events: home },
  ];
}
