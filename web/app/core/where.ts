// Where this device is, as far as its owner lets Tolvek know, and how far things are from there. The position stays in
// the device record; the room of places fills it in.
import { oncePerPaint } from '../base/once.ts';
import { demoOn } from './demo.ts';
import { type DeviceRecord, dev } from './device.ts';

export interface Point {
  lat: number;
  lon: number;
}
type Here = NonNullable<DeviceRecord['loc']>;

const EARTH_KM = 6371;
/** Streets lead around what a straight line crosses. */
const STREETS = 1.3;
const WALK_KM = 1.5;

export function isPoint(value: unknown): value is Point {
  const { lat, lon } = (value ?? {}) as Partial<Point>;
  return Number.isFinite(lat) && Number.isFinite(lon);
}

/** Every task of a repaint may ask. The demonstration knows nothing of whose browser it stands in. */
const record = oncePerPaint((): DeviceRecord => (demoOn() ? {} : dev()));

export function locHere(): Here | null {
  const { loc } = record();
  return isPoint(loc) ? loc : null;
}

export function kmBetween(a: Point, b: Point): number {
  const rad = (degrees: number) => (degrees * Math.PI) / 180;
  const half = (from: number, to: number) => Math.sin(rad(to - from) / 2) ** 2;
  const h = half(a.lat, b.lat) + Math.cos(rad(a.lat)) * Math.cos(rad(b.lat)) * half(a.lon, b.lon);
  return 2 * EARTH_KM * Math.asin(Math.min(1, Math.sqrt(h)));
}

/** Minutes on foot, or through a town by whatever goes there; farther out the road is faster. */
export function roadMinutes(km: number): number {
  const road = Math.max(0, km || 0) * STREETS;
  if (road <= WALK_KM) return (road / 4.8) * 60;
  return road <= 39 ? (road / 25) * 60 + 5 : (road / 70) * 60 + 15;
}

/** The way to an errand, in steps of five minutes. */
export const tripMinutes = (km: number): number =>
  km * STREETS > 39 ? 90 : Math.min(90, Math.max(5, Math.round(roadMinutes(km) / 5) * 5));

export function round(n: number, decimals: number): number {
  const by = 10 ** decimals;
  return Math.round(n * by) / by;
}

/** A spot of about a hundred metres. */
export const nearKey = ({ lat, lon }: Point): string => `${round(lat, 3)},${round(lon, 3)}`;

/** Minutes to the nearest place for a kind of errand, as it was found for the spot somebody is at. */
export function nearMinutes(kind: string): number | null {
  const here = locHere();
  const { near } = record();
  if (!here || !near?.mins || near.key !== nearKey(here)) return null;
  const min = Object.hasOwn(near.mins, kind) ? near.mins[kind] : null;
  return Number.isFinite(min) ? (min as number) : null;
}
