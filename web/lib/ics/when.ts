// Dates and times of a calendar file. A wall reading is a clock's fields written as the milliseconds that give the same
// fields when they are read as UTC: days are then whole steps, whatever the clocks do.
import { utc } from '../zone-clock.ts';
import type { ContentLine } from './lines.ts';
import { type Clock, clockOf } from './wall.ts';

export const DAY = 86_400_000;

export interface Zone {
  /** A name that the platform knows, "UTC", or null for the clock on the wall wherever it is read. */
  zone: string | null;
  /** The one it was written by, where that has no such name. */
  clock?: Clock;
}

export interface When extends Zone {
  wall: number;
  allDay: boolean;
  /** It names a zone that neither the platform nor the file explains. */
  adrift?: true;
}

/** The names that some calendar programs write. */
const WINDOWS_TZ: Readonly<Record<string, string>> = {
  'GMT Standard Time': 'Europe/London',
  'Greenwich Standard Time': 'Atlantic/Reykjavik',
  'W. Europe Standard Time': 'Europe/Berlin',
  'Romance Standard Time': 'Europe/Paris',
  'Central Europe Standard Time': 'Europe/Budapest',
  'Central European Standard Time': 'Europe/Warsaw',
  'E. Europe Standard Time': 'Europe/Chisinau',
  'FLE Standard Time': 'Europe/Helsinki',
  'GTB Standard Time': 'Europe/Bucharest',
  'Russian Standard Time': 'Europe/Moscow',
  'Eastern Standard Time': 'America/New_York',
  'Central Standard Time': 'America/Chicago',
  'Mountain Standard Time': 'America/Denver',
  'Pacific Standard Time': 'America/Los_Angeles',
  'India Standard Time': 'Asia/Kolkata',
  'China Standard Time': 'Asia/Shanghai',
  'Tokyo Standard Time': 'Asia/Tokyo',
  'Singapore Standard Time': 'Asia/Singapore',
  'AUS Eastern Standard Time': 'Australia/Sydney',
  'New Zealand Standard Time': 'Pacific/Auckland',
  'Coordinated Universal Time': 'UTC',
};

export const KNOWN_ZONES: readonly string[] = ['UTC', ...Object.values(WINDOWS_TZ)];

/** The platform's name of a zone, or null for one that it doesn't know. */
export function ianaOf(name: unknown): string | null {
  const text = String(name ?? '')
    .trim()
    .replace(/^\/+/, '')
    .trim();
  const zone = Object.hasOwn(WINDOWS_TZ, text) ? (WINDOWS_TZ[text] as string) : text;
  if (!zone || clockOf(zone)) return zone || null;
  // Some programs write whose list of zones it is before the name.
  const pieces = zone.split('/');
  return [3, 2].map((n) => pieces.slice(-n).join('/')).find((name) => clockOf(name)) ?? null;
}

const WHEN = /^(\d{4})(\d{2})(\d{2})(?:T(\d{2})(\d{2})(\d{2})?(Z)?)?$/;

export function readWhen(
  line: Pick<ContentLine, 'params' | 'value'> | undefined,
  fallback: string | null,
  told?: (name: string) => Zone | undefined,
): When | null {
  const m = WHEN.exec(line?.value.trim() ?? '');
  if (!line || !m) return null;
  const [y, mo, d, h, mi, s] = m.slice(1, 7).map((n) => Number(n ?? 0)) as [
    number,
    number,
    number,
    number,
    number,
    number,
  ];
  const allDay = line.params['VALUE'] === 'DATE' || m[4] === undefined;
  if (allDay) return { wall: utc(y, mo - 1, d, 0, 0, 0), allDay, zone: null };
  const named = line.params['TZID'];
  const zone = m[7] ? 'UTC' : ianaOf(named ?? fallback);
  const own = !zone && named ? (told?.(named) ?? { adrift: true as const }) : {};
  return { wall: utc(y, mo - 1, d, h, mi, s), allDay, zone, ...own };
}

/** The instant that a wall reading names. A whole day's is its midnight in UTC: it belongs to no clock. */
export function instantOf({ wall, allDay, zone, clock }: When): number {
  if (clock) return clock.fromWall(wall);
  if (allDay || zone === 'UTC') return wall;
  if (zone) return clockOf(zone)?.fromWall(wall) ?? wall;
  const d = new Date(wall);
  return new Date(
    d.getUTCFullYear(),
    d.getUTCMonth(),
    d.getUTCDate(),
    d.getUTCHours(),
    d.getUTCMinutes(),
    d.getUTCSeconds(),
  ).getTime();
}

export const dayOf = (wall: number): string => new Date(wall).toISOString().slice(0, 10);
