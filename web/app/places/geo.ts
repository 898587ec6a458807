// Finding the places that people write beside an appointment: one question at a time, as the map's hosts ask of
// everybody, and each answer remembered on this device.
import { board } from '../base/board.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import { isPoint, kmBetween, locHere, type Point, roadMinutes } from '../core/where.ts';
import { quietly } from '../frame/quietly.ts';
import { askMap, mapLanguage, recordOf } from './map.ts';

const DAY_MS = 24 * 3_600_000;
const GEO_MISS_MS = 7 * DAY_MS;
const GEO_KEEP_MS = 30 * DAY_MS;
const GEO_MAX = 60;
const BETWEEN_MS = 1100;
/** Nearer than this somebody is there. */
const THERE_KM = 0.15;

const ONLINE = /^https?:|\b(?:online|zoom|teams)\b|\bmeet\.google/i;
const ROOM = /^(?:room|raum|hörsaal|sala|salle|aula)\s|^[a-z]?\d+[.-][a-z\d.-]*$/i;
/** What tells the way inside a house. */
const INSIDE = /(?<![\p{L}\d])(?:floor|etage|stock|og|room|raum|level|suite|apt|flat)(?![\p{L}\d])/iu;

/** Whether a map could know it. */
export function mappable(place: string): boolean {
  const text = place.trim();
  return text.length >= 3 && !ONLINE.test(text) && !ROOM.test(text);
}

const geoKey = (place: string): string => place.toLowerCase().replace(/\s+/g, ' ').trim().slice(0, 120);

/** Where a place is, "none" when the map doesn't know it, null when it has to be asked. */
export function geoOf(place: string): Point | 'none' | null {
  const { geo = {} } = dev();
  const key = geoKey(place);
  const known = Object.hasOwn(geo, key) ? geo[key] : undefined;
  if (!known) return null;
  const age = Date.now() - known.at;
  if (known['none']) return age < GEO_MISS_MS ? 'none' : null;
  return age < GEO_KEEP_MS && isPoint(known) ? known : null;
}

export function geoKeep(place: string, found: Point | 'none'): void {
  const entry = {
    at: Date.now(),
    ...(found === 'none' ? { none: true } : { lat: found.lat, lon: found.lon }),
  };
  const all = Object.entries({ ...dev().geo, [geoKey(place)]: entry });
  all.sort(([, a], [, b]) => b.at - a.at);
  setDev({ geo: Object.fromEntries(all.slice(0, GEO_MAX)) });
}

/** What is looked for, the most exact first. */
export function geoQueries(place: string): string[] {
  const parts = place
    .split(',')
    .map((part) => part.trim())
    .filter((part) => part && !INSIDE.test(part));
  const street = parts.filter((part) => /\d/.test(part));
  return [...new Set([parts.join(', '), street.join(', '), parts[0] ?? ''])].filter(Boolean);
}

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

async function search(text: string): Promise<Point | null> {
  const here = locHere();
  const box = here && [here.lon - 0.6, here.lat + 0.4, here.lon + 0.6, here.lat - 0.4];
  const answer = await askMap(globalThis.TOLVEK_MAP_NAMES, '/search', {
    format: 'jsonv2',
    limit: 1,
    q: text,
    ...(box && { viewbox: box.map((n) => n.toFixed(2)).join(',') }),
    'accept-language': mapLanguage(),
  });
  const { lat, lon } = recordOf(Array.isArray(answer) ? answer[0] : null);
  const number = (value: unknown) => (value === '' || value === null ? Number.NaN : Number(value));
  const at = { lat: number(lat), lon: number(lon) };
  return isPoint(at) ? at : null;
}

let geoQueue: Promise<void> = Promise.resolve();
const geoAsking = new Set<string>();

export function geoLookup(place: string): Promise<void> {
  const key = geoKey(place);
  if (!mappable(place) || geoOf(place) || geoAsking.has(key) || demoOn() || !globalThis.TOLVEK_MAP_NAMES)
    return geoQueue;
  geoAsking.add(key);
  const look = async () => {
    let found: Point | null = null;
    for (const text of geoQueries(place)) {
      found = await search(text);
      await wait(BETWEEN_MS);
      if (found) break;
    }
    geoKeep(place, found ?? 'none');
  };
  geoQueue = geoQueue
    .then(look)
    .catch(() => undefined)
    .then(() => {
      geoAsking.delete(key);
      // Whoever has the task open sees it, and the reminder is laid.
      quietly(() => board.repaintPlace?.());
      quietly(() => board.remindAll?.());
    });
  return geoQueue;
}

/** Rounded up, for a late reminder is worse than an early one. */
export const leaveMinutes = (km: number): number =>
  Math.min(720, Math.max(5, Math.ceil(roadMinutes(km) / 5) * 5));

/** Null while it can't be told. No minutes: the person is there. */
export function tripFromHere(place: string): { km: number; minutes: number } | null {
  const here = locHere();
  const there = geoOf(place);
  if (!here || !there || there === 'none') return null;
  const km = kmBetween(here, there);
  return { km, minutes: km < THERE_KM ? 0 : leaveMinutes(km) };
}
