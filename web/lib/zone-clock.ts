// The wall clock of any zone, and the instants it names. Shared by the page libraries that keep or read time.

export const MINUTE = 60_000;
/** Every offset in use, and every change of one, falls on a quarter of an hour. */
const QUARTER = 900_000;
const KEPT_MOST = 4000;

/** The platform's own, whatever is installed over it later. */
const Device = Date;

/** Unlike the platform's reading of fields, the year 26 is the year 26. */
export function utc(
  year: number,
  month: number,
  day: number,
  h: number,
  min: number,
  s: number,
  ms = 0,
): number {
  const d = new Device(0);
  d.setUTCFullYear(year, month, day);
  return d.setUTCHours(h, min, s, ms);
}

/**
 * Wall readings of one zone. A wall reading is an instant's local clock written as the milliseconds that give
 * the same fields when they are read as UTC.
 */
export function zoneClock(zone: string) {
  const fields = new Intl.DateTimeFormat('en-US', {
    timeZone: zone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  });
  const offsets = new Map<number, number>();

  /** Minutes ahead of UTC at an instant. */
  function off(t: number): number {
    if (!Number.isFinite(t)) return 0;
    const quarter = Math.floor(t / QUARTER);
    const kept = offsets.get(quarter);
    if (kept !== undefined) return kept;
    const at: Record<string, string> = {};
    for (const { type, value } of fields.formatToParts(t)) at[type] = value;
    const read = (name: string) => Number(at[name]);
    const wall = utc(
      read('year'),
      read('month') - 1,
      read('day'),
      read('hour') % 24,
      read('minute'),
      read('second'),
    );
    const minutes = Math.round((wall - Math.floor(t / 1000) * 1000) / MINUTE);
    if (offsets.size >= KEPT_MOST) offsets.clear();
    offsets.set(quarter, minutes);
    return minutes;
  }

  return wallClock(off);
}

/** A clock by how many minutes it is ahead of UTC at an instant. */
export function wallClock(off: (t: number) => number) {
  /**
   * The instant that a wall reading names. One that the clocks skip is read with the offset before the change;
   * of two, the one whose offset is in force at the instant equal to the reading.
   */
  function fromWall(w: number): number {
    if (!Number.isFinite(w)) return Number.NaN;
    const a = off(w);
    const t = w - a * MINUTE;
    const b = off(t);
    if (b === a) return t;
    const u = w - b * MINUTE;
    return off(u) === b ? u : Math.max(t, u);
  }

  return { off, fromWall };
}
