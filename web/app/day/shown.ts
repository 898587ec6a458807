// An entry of the week as it is kept, on its own clock, and as it is shown, on the one here. Screens read what is shown,
// and people change that; `toEntryZone` takes a change back.
import { hhmmToMin, zhm } from '../base/clock.ts';
import { addDayStr, dayDiffStr, weekdayOf } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';

/** What is written on an entry's own clock, or only makes sense beside it. */
type Kept = 'day' | 'date' | 'from' | 'until' | 'skip' | 'zone' | 'past' | 'series' | 'rule' | 'thru';

/** One day of an entry. Every day and hour in it is one of the clock here. */
export interface ShownEntry extends Omit<TimetableEntry, Kept> {
  /** The day it stands on. */
  on: Day;
  /** On the days after its first: that first one. It then stands from midnight on. */
  since?: Day;
  /** The minute of its day at which all of it ends. More than a day's for what goes on past midnight. */
  to: number;
  /** The day of its own calendar that it is. */
  zoneDate: Day;
  /** What is kept. */
  kept: TimetableEntry;
}

/** Whether its own calendar puts it on a day. */
export function classOnDate(e: TimetableEntry | null | undefined, day: Day): boolean {
  if (!e) return false;
  if (e.date) return e.date === day;
  if (Number(e.day) !== weekdayOf(day)) return false;
  return !(e.from && day < e.from) && !(e.until && day > e.until) && !e.skip?.includes(day);
}

/** The zone the application keeps time in, or null when the platform can't say. */
export const deviceZone = oncePerPaint((): string | null => {
  try {
    return new Intl.DateTimeFormat().resolvedOptions().timeZone || null;
  } catch {
    return null;
  }
});

/** Whether the platform knows them. */
const zones = new Map<string, boolean>();

/**
 * The zone an entry is written in, when its clock isn't the one on the wall here. One that nobody knows is none: the
 * entry then stands at the time it names, rather than nowhere.
 */
export function foreignZone(e: TimetableEntry, here = deviceZone()): string | null {
  if (!e.zone || !here || e.zone === here) return null;
  let is = zones.get(e.zone);
  if (is === undefined) {
    is = !!globalThis.TOLVEK_ICS?.wallToInstant('2026-01-01', '12:00', e.zone);
    if (globalThis.TOLVEK_ICS) zones.set(e.zone, is);
  }
  return is ? e.zone : null;
}

const DAY_MIN = 1440;

/** Where a day of an entry lies here: its first day, and its minutes from that day's midnight. */
interface Stretch {
  on: Day;
  from: number | null;
  to: number;
}

/** Every paint asks for the same ones, and zones take their time to answer. */
const known = new Map<string, Stretch>();
const KNOWN_MOST = 5000;

function stretchIn(zone: string, date: Day, from: number, length: number): Stretch {
  const ics = globalThis.TOLVEK_ICS as NonNullable<typeof TOLVEK_ICS>;
  const instant = (min: number) =>
    ics.wallToInstant(addDayStr(date, Math.floor(min / DAY_MIN)), zhm(min % DAY_MIN), zone) as number;
  const [begins, ends] = [instant(from), instant(from + length)];
  const first = ics.inZone(begins);
  const last = ics.inZone(ends);
  const to = dayDiffStr(first.date, last.date) * DAY_MIN + last.min;
  // In the hour that clocks go through twice.
  const end = to <= first.min ? first.min + Math.round((ends - begins) / 60_000) : to;
  return { on: first.date, from: first.min, to: end };
}

/** Where the day `date` of its own calendar lies on the clock here. */
export function stretchOf(kept: TimetableEntry, date: Day, here: string | null): Stretch {
  const from = hhmmToMin(kept.start);
  const end = hhmmToMin(kept.end);
  const to = end === null ? (from ?? 0) : end + (kept.past ?? 0);
  const zone = from === null ? null : foreignZone(kept, here);
  if (!zone || from === null) return { on: date, from, to };
  const key = `${here}|${zone}|${date}|${from}|${to}`;
  let stretch = known.get(key);
  if (!stretch) {
    if (known.size >= KNOWN_MOST) known.clear();
    stretch = stretchIn(zone, date, from, Math.max(0, to - from));
    known.set(key, stretch);
  }
  return stretch;
}

/** The day of its own calendar `date`, from its first minute here on. */
export function shownFrom(kept: TimetableEntry, date: Day, here = deviceZone()): ShownEntry {
  const { day, date: _, from: __, until, skip, zone, past, series, rule, thru, ...rest } = kept;
  const { on, from, to } = stretchOf(kept, date, here);
  return {
    ...rest,
    start: from === null ? kept.start : zhm(from),
    end: hhmmToMin(kept.end) === null ? kept.end : zhm(Math.min(DAY_MIN, to)),
    on,
    to,
    zoneDate: date,
    kept,
  };
}

/** The same on a day here: its first, or one that it goes on into. Null when it has nothing of it. */
export function shownThen(e: ShownEntry, day: Day): ShownEntry | null {
  if (e.on === day) return e;
  const to = e.to - dayDiffStr(e.on, day) * DAY_MIN;
  if (day < e.on || to <= 0) return null;
  return { ...e, on: day, since: e.on, start: '00:00', end: zhm(Math.min(DAY_MIN, to)), to };
}

/** The clock time here at which all of it ends. */
export const endClock = (e: ShownEntry): ClockTime =>
  hhmmToMin(e.end) === null ? e.end : zhm(e.to % DAY_MIN || DAY_MIN);

/** How long all of it is, from its first day. */
export const wholeMin = (e: ShownEntry): number => e.to - (hhmmToMin(e.start) ?? e.to);

/** A day and clock time here, on the clock that the entry is kept on. */
export function toEntryZone(e: TimetableEntry, day: Day, clock: ClockTime): { day: Day; clock: ClockTime } {
  const zone = foreignZone(e);
  const ics = globalThis.TOLVEK_ICS;
  const at = zone && ics ? ics.wallToInstant(day, clock) : null;
  if (at === null || !ics) return { day, clock };
  const there = ics.inZone(at, zone);
  return { day: there.date, clock: zhm(there.min) };
}

/**
 * The end of something that starts at `start`, in minutes of that day. Who types an end before the start means the next
 * morning, when that makes half a day at most: an end in the wrong half of the day always makes more.
 */
export function endAfter(start: ClockTime, end: ClockTime): number | null {
  const [from, to] = [hhmmToMin(start), hhmmToMin(end)];
  if (from === null || to === null || to === from) return null;
  if (to > from) return to;
  return to === 0 || to + DAY_MIN - from <= DAY_MIN / 2 ? to + DAY_MIN : null;
}

/** An end, in minutes of the first day, as it is kept. */
export const keptEnd = (to: number): Pick<TimetableEntry, 'end' | 'past'> => ({
  end: zhm(Math.min(DAY_MIN, to)),
  ...(to > DAY_MIN && { past: to - DAY_MIN }),
});
