// Events of a calendar file as entries of the timetable: a proposal, which the caller shows before anything is kept.
import { meetingLink } from './links.ts';
import type { IcsEvent, IcsOccurrence } from './parse.ts';
import { DAY } from './when.ts';

export interface IcsEntry {
  id: string;
  name: string;
  day: number;
  start: string;
  end: string;
  /** Minutes past the midnight at which it would end. */
  past?: number;
  kind: 'class';
  source: 'ics';
  uid: string | null;
  /**
   * True when the event gave no length, so that `end` rests on DEFAULT_MIN.
   */
  assumed: boolean;
  /**
   * An entry for a single occurrence carries `date`; a weekly one carries `from`, `until` and
   * `skip` instead.
   */
  date?: string;
  from?: string;
  until?: string;
  skip?: string[];
  location?: string;
  link?: string;
  zone?: string;
}

export interface ImportGroup {
  uid: string | null;
  name: string;
  location: string | null;
  /** It became one weekly entry. */
  weekly: boolean;
  unsupported: boolean;
  /** Nobody explains the zone that it names. */
  adrift?: true;
  assumed: boolean;
  /** The one day of a series that it stands for. */
  instead: number | null;
  /**
   * Occurrences, not entries: a weekly group of ten has a count of 10 and one entry.
   */
  count: number;
  first: string;
  last: string;
  day: number;
  start: string;
  end: string;
  entries: IcsEntry[];
}

export interface AllDayItem {
  uid: string | null;
  name: string;
  dates: string[];
  days: number;
}

/** How long something is taken to be that says no end. */
export const DEFAULT_MIN = 60;
const LEAST_MIN = 5;
const NAME_MAX = 60;
const PLACE_MAX = 80;

const two = (n: number) => String(n).padStart(2, '0');
/**
 * Minute 1440 comes out as "24:00" and doesn't wrap to "00:00"; slotOf needs that for an end at
 * midnight.
 */
const clock = (min: number) => `${two(Math.floor(min / 60))}:${two(min % 60)}`;
const atNoon = (day: string) => new Date(`${day}T12:00Z`);

const ownId = () =>
  `ics${Array.from({ length: 8 }, () => Math.floor(Math.random() * 36).toString(36)).join('')}`;

interface Slot {
  date: string;
  day: number;
  start: string;
  end: string;
  past: number;
}

/** It keeps its length, also past midnight on its own clock. */
function slotOf(o: IcsOccurrence, zoned: boolean, minutes: number | null): Slot {
  // The cast holds because toTimetable sets `zoned` only when every occurrence has a `zdate`.
  const [date, from] = zoned ? [o.zdate as string, o.zfrom] : [o.date, o.from];
  const start = from ?? 0;
  // From 23:30 (1410), 120 minutes reach 1530: the end reads "24:00" and `past` is 90. Without a
  // length the end stops at 1440, so an assumed hour never runs past midnight.
  const end = minutes === null ? Math.min(1440, start + DEFAULT_MIN) : start + Math.max(LEAST_MIN, minutes);
  return {
    date,
    day: atNoon(date).getUTCDay(),
    start: clock(start),
    end: clock(Math.min(1440, end)),
    past: Math.max(0, end - 1440),
  };
}

/** The weeks between the first date and the last that have none. */
function missing(dates: readonly string[]): string[] {
  const out: string[] = [];
  const last = dates.at(-1) as string;
  // Needs sorted dates, and at least one. The steps are whole weeks in UTC, where no clock change
  // shifts the day: the 4th and the 18th of a month give only the 11th.
  for (let at = atNoon(dates[0] as string).getTime(); ; at += 7 * DAY) {
    const day = new Date(at).toISOString().slice(0, 10);
    if (day > last) return out;
    if (!dates.includes(day)) out.push(day);
  }
}

export function toTimetable(
  events: readonly (IcsEvent | null | undefined)[],
  { uid: id = ownId }: { uid?: () => string } = {},
): { groups: ImportGroup[]; allDay: AllDayItem[] } {
  const groups: ImportGroup[] = [];
  const allDay: AllDayItem[] = [];
  for (const event of events) {
    if (!event?.occurrences.length) continue;
    const { uid, occurrences, rule, zone, unsupported, adrift, instead, minutes } = event;
    const name = event.title.slice(0, NAME_MAX);
    if (event.allDay) {
      allDay.push({ uid, name, dates: occurrences.map((o) => o.date), days: occurrences[0]?.days ?? 1 });
      continue;
    }
    const location = event.location.slice(0, PLACE_MAX);
    const link = event.link ? meetingLink(event.link) : null;
    const assumed = minutes === null;
    // One occurrence without a `zdate` puts the whole event on `date` and `from`, so that its
    // slots are all compared on the same clock.
    const zoned = !!zone && occurrences.every((o) => o.zdate !== undefined);
    const slots = occurrences.map((o) => slotOf(o, zoned, minutes));
    const first = slots[0] as Slot;
    // The rule alone isn't enough: one occurrence at another hour turns the series into dated
    // entries. `past` needs no check, since equal starts with the same `minutes` give equal ones.
    const weekly =
      rule?.freq === 'WEEKLY' &&
      rule.interval === 1 &&
      slots.length > 1 &&
      slots.every((s) => s.day === first.day && s.start === first.start && s.end === first.end);
    // Each call draws a new id. Empty values leave their key out, so `past` is absent rather than
    // 0.
    const entry = ({ day, start, end, past }: Slot): IcsEntry => ({
      id: id(),
      name,
      day,
      start,
      end,
      ...(past && { past }),
      kind: 'class',
      source: 'ics',
      uid,
      assumed,
      ...(location && { location }),
      ...(link && { link }),
      ...(zoned && zone && { zone }),
    });
    // ISO dates sort correctly as text, and `from`, `until` and missing() depend on that order.
    // The slots themselves keep theirs.
    const dates = slots.map((s) => s.date).sort();
    const entries = weekly
      ? [{ ...entry(first), from: dates[0] as string, until: dates.at(-1) as string, skip: missing(dates) }]
      : slots.map((s) => ({ ...entry(s), date: s.date }));
    groups.push({
      uid,
      name,
      location: location || null,
      weekly,
      unsupported,
      ...(adrift && { adrift }),
      assumed,
      instead,
      count: slots.length,
      first: first.date,
      last: (slots.at(-1) as Slot).date,
      day: first.day,
      start: first.start,
      end: first.end,
      entries,
    });
  }
  return { groups, allDay };
}
