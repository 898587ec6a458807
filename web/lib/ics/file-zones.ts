// The clocks that a calendar file explains itself, for zones whose names nobody else knows.
import { MINUTE, utc, wallClock } from '../zone-clock.ts';
import type { ContentLine } from './lines.ts';
import { type Clock, clockOf } from './wall.ts';
import { DAY, ianaOf, KNOWN_ZONES, readWhen, type Zone } from './when.ts';

/** From when on clocks stand how far ahead of UTC, in minutes. */
interface Change {
  /** On the clock before the change. */
  start: number;
  rule: string;
  also: number[];
  before: number;
  after: number;
}

interface Told {
  place: string;
  changes: Change[];
}

/** So many names of one file are looked for among the known zones. */
const MOST_SOUGHT = 20;
const WD = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];
const OFFSET = /^([+-])(\d{2})(\d{2})/;

const offsetOf = (text: string): number => {
  const [, sign, h, m] = OFFSET.exec(text.trim()) ?? [];
  return (sign === '-' ? -1 : 1) * (Number(h ?? 0) * 60 + Number(m ?? 0));
};
const wallOf = (value: string) => readWhen({ params: {}, value }, null)?.wall;

/** What stands between BEGIN and END of each zone. */
function readZones(lines: readonly ContentLine[]): Map<string, Told> {
  const zones = new Map<string, Told>();
  let zone: Told = { place: '', changes: [] };
  let change: Change | undefined;
  for (const { name, value } of lines) {
    const block = value.trim().toUpperCase();
    if (name === 'BEGIN') {
      if (block === 'VTIMEZONE') zone = { place: '', changes: [] };
      else zone.changes.push((change = { start: 0, rule: '', also: [], before: 0, after: 0 }));
    } else if (name === 'TZID') zones.set(value.trim(), zone);
    else if (name === 'X-LIC-LOCATION') zone.place = value.trim();
    else if (!change) continue;
    else if (name === 'DTSTART') change.start = wallOf(value) ?? 0;
    else if (name === 'RRULE') change.rule = value.toUpperCase();
    else if (name === 'RDATE') change.also.push(...value.split(',').flatMap((one) => wallOf(one) ?? []));
    else if (name === 'TZOFFSETFROM') change.before = offsetOf(value);
    else if (name === 'TZOFFSETTO') change.after = offsetOf(value);
  }
  return zones;
}

/** The day of a year on which its rule has the clocks change: "the last Sunday of October". */
function dayIn(year: number, { start, rule }: Change): number | undefined {
  const said = (part: string) => new RegExp(`(?:^|;)${part}=([^;]+)`).exec(rule)?.[1]?.split(',');
  const month = Number(said('BYMONTH')?.[0] ?? new Date(start).getUTCMonth() + 1) - 1;
  const byday = /^([+-]?\d)?(\w\w)$/.exec(said('BYDAY')?.[0] ?? '');
  const dates = said('BYMONTHDAY')?.map(Number);
  const own = [new Date(start).getUTCDate()];
  const days: number[] = [];
  for (let at = utc(year, month, 1, 0, 0, 0); new Date(at).getUTCMonth() === month; at += DAY) {
    const d = new Date(at);
    const listed = !dates && byday ? true : (dates ?? own).includes(d.getUTCDate());
    if (listed && (!byday || WD[d.getUTCDay()] === byday[2])) days.push(at);
  }
  const nth = Number(byday?.[1] ?? 1);
  return days.at(nth < 0 ? nth : nth - 1);
}

/** The clock of a zone as its file tells it, right for the years from one to another. */
function clockTold(
  changes: readonly Change[],
  from: number,
  to: number,
): { clock: Clock; moments: number[] } {
  const moments = changes.flatMap((change) => {
    const { start, rule, also, before, after } = change;
    const walls = [start, ...also];
    const until = wallOf(/UNTIL=([^;]+)/.exec(rule)?.[1] ?? '') ?? Number.POSITIVE_INFINITY;
    const first = Math.max(from, new Date(start).getUTCFullYear());
    for (let year = first; rule && year <= to; year++) {
      const day = dayIn(year, change);
      const wall = day === undefined ? start : day + (((start % DAY) + DAY) % DAY);
      if (wall > start && wall <= until) walls.push(wall);
    }
    return walls.map((wall) => ({ at: wall - before * MINUTE, before, after }));
  });
  moments.sort((a, b) => a.at - b.at);
  const off = (t: number) => {
    const passed = moments.filter(({ at }) => at <= t);
    return passed.at(-1)?.after ?? moments[0]?.before ?? 0;
  };
  return { clock: wallClock(off), moments: moments.map(({ at }) => at) };
}

const here = () => new Intl.DateTimeFormat().resolvedOptions().timeZone;

/**
 * Gives the zone behind a name that only the file knows: a known one whose clocks say the same all that time, so that it
 * can be kept by its name. There may be none; the file's own clock then says which instants are meant.
 */
export function zonesOf(
  lines: readonly ContentLine[],
  from: number,
  to: number,
): (name: string) => Zone | undefined {
  let told: Map<string, Told> | undefined;
  const found = new Map<string, Zone | undefined>();
  const seek = (name: string): Zone | undefined => {
    told ??= readZones(lines);
    const { place, changes } = told.get(name) ?? { place: '', changes: [] };
    if (!changes.length) return undefined;
    const year = (t: number) => new Date(t).getUTCFullYear();
    const { clock, moments } = clockTold(changes, year(from) - 1, year(to) + 1);
    const weeks = Array.from({ length: Math.ceil((to - from) / (7 * DAY)) }, (_, i) => from + i * 7 * DAY);
    const turns = moments.filter((t) => t > from && t < to).flatMap((t) => [t - MINUTE, t]);
    const same = (zone: string) =>
      [...weeks.filter((_, i) => !(i % 26)), ...turns, ...weeks].every(
        (t) => clockOf(zone)?.off(t) === clock.off(t),
      );
    const all =
      found.size < MOST_SOUGHT ? [here(), ...KNOWN_ZONES, ...Intl.supportedValuesOf('timeZone')] : [];
    const zone = [ianaOf(place), ...all].find((known) => known && same(known));
    return zone ? { zone } : { zone: 'UTC', clock };
  };
  return (name) => {
    if (!found.has(name)) found.set(name, seek(name));
    return found.get(name);
  };
}
