// Clock times of calendars: a day and clock in some zone as an instant, and an instant on a zone's clock.
import { MINUTE, utc, zoneClock } from '../zone-clock.ts';

export type Clock = ReturnType<typeof zoneClock>;

const clocks = new Map<string, Clock | null>();

/** Null for a name that the platform doesn't know: what is stored came from files and other devices. */
export function clockOf(zone: string): Clock | null {
  let clock = clocks.get(zone);
  if (clock === undefined) {
    try {
      clock = zoneClock(zone);
    } catch {
      clock = null;
    }
    clocks.set(zone, clock);
  }
  return clock;
}

export interface WallReading {
  /** "YYYY-MM-DD". */
  date: string;
  /** Minute of the day. */
  min: number;
}

const two = (n: number) => String(n).padStart(2, '0');

/** An instant on a zone's clock; on the application's own without a zone, or with one that nobody knows. */
export function inZone(instant: number, zone?: string | null): WallReading {
  const clock = zone ? clockOf(zone) : null;
  const d = new Date(instant);
  const off = clock ? clock.off(instant) : -d.getTimezoneOffset();
  const wall = new Date(instant + off * MINUTE);
  return {
    date: `${String(wall.getUTCFullYear()).padStart(4, '0')}-${two(wall.getUTCMonth() + 1)}-${two(wall.getUTCDate())}`,
    min: wall.getUTCHours() * 60 + wall.getUTCMinutes(),
  };
}

/** The instant that a day and clock name in a zone, or null when they can't be read. "24:00" is the next midnight. */
export function wallToInstant(day: unknown, clock: unknown, zone?: string | null): number | null {
  const d = typeof day === 'string' ? /^(\d{4})-(\d{2})-(\d{2})$/.exec(day) : null;
  const c = typeof clock === 'string' ? /^(\d{1,2}):(\d{2})$/.exec(clock) : null;
  if (!d || !c) return null;
  const [year, month, date] = [Number(d[1]), Number(d[2]) - 1, Number(d[3])];
  const [hour, minute] = [Number(c[1]), Number(c[2])];
  if (!zone) return new Date(year, month, date, hour, minute).getTime();
  return clockOf(zone)?.fromWall(utc(year, month, date, hour, minute, 0)) ?? null;
}
