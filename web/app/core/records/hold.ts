// Holding values from outside to their types. Nothing here throws, and holding a held value changes nothing.

import { validDay } from '../../base/days.ts';
import { isRecord, type Plain } from '../../base/records.ts';
import type { Tombstone } from '../plain.ts';

/** A number, also one that arrived as text; NaN for everything else. */
export function number(v: unknown): number {
  if (typeof v === 'number') return Number.isFinite(v) ? v : Number.NaN;
  return typeof v === 'string' && v.trim() !== '' && Number.isFinite(+v) ? +v : Number.NaN;
}

/** A number held to a range, or what stands in for one that is none. */
export function held(v: unknown, min: number, max: number, none = 0): number {
  const n = number(v);
  return Number.isNaN(n) ? none : Math.min(max, Math.max(min, n));
}

export const whole = (v: unknown, min: number, max: number, none = 0): number =>
  Math.round(held(v, min, max, none));

/** An instant, or 0. */
export const instant = (v: unknown): number => held(v, 0, 8.64e15);

export const list = (v: unknown): unknown[] => (Array.isArray(v) ? v : []);

export const records = (v: unknown): Plain[] => list(v).filter(isRecord);

export const texts = (v: unknown): string[] => list(v).filter((x): x is string => typeof x === 'string');

export const days = (v: unknown): string[] => list(v).filter(validDay);

/** Cuts a text without leaving half a character at its end. */
export function cut(text: string, max: number): string {
  if (text.length <= max) return text;
  const last = text.charCodeAt(max - 1);
  return text.slice(0, last >= 0xd800 && last <= 0xdbff ? max - 1 : max);
}

/** Ids are texts. Old copies hold some as numbers. */
export function id(v: unknown): string {
  return typeof v === 'string' ? v : typeof v === 'number' && Number.isFinite(v) ? String(v) : '';
}

/** Clock times are stored with two digits for the hour. */
export const padClock = <T>(v: T): T | string =>
  typeof v === 'string' && /^\d:[0-5]\d$/.test(v) ? `0${v}` : v;

/** Records with an id and a name: the least that a screen can draw. */
export function named(v: unknown): Plain[] {
  const out: Plain[] = [];
  for (const x of records(v)) {
    const is = id(x.id);
    if (!is || typeof x.name !== 'string' || !x.name) continue;
    if (x.id !== is) x.id = is;
    out.push(x);
  }
  return out;
}

/** The last `max` removals, each with an id. */
export function tombstones(v: unknown, max: number, idMax = Number.POSITIVE_INFINITY): Tombstone[] {
  const out: Tombstone[] = [];
  for (const x of records(v)) {
    const is = cut(id(x.id), idMax);
    if (!is) continue;
    const heard = instant(x.heard);
    out.push({
      id: is,
      at: instant(x.at),
      ...(heard && { heard }),
      ...(Number.isFinite(x.cleared) && { cleared: instant(x.cleared) }),
    });
  }
  return out.length > max ? out.slice(-max) : out;
}

/**
 * A record laid over its default: members of the default are there, each of its type; others pass. A member whose
 * default is null may hold a text or a number.
 */
export function over<T extends object>(v: unknown, standard: T): T {
  const out: Plain = { ...(standard as Plain) };
  if (!isRecord(v)) return out as T;
  for (const key of Object.keys(v)) {
    const value = v[key];
    if (!Object.hasOwn(standard, key)) out[key] = value;
    else if (alike((standard as Plain)[key], value)) out[key] = value;
  }
  return out as T;
}

export function alike(standard: unknown, value: unknown): boolean {
  if (standard === null)
    return (
      value === null || typeof value === 'string' || (typeof value === 'number' && Number.isFinite(value))
    );
  if (Array.isArray(standard)) return Array.isArray(value);
  if (typeof standard === 'number') return Number.isFinite(value);
  if (typeof standard === 'object') return isRecord(value);
  return typeof value === typeof standard;
}

/** What a field must be to stay; a question mark lets null stay too. */
type Hold = 'number' | 'number?' | 'yes' | 'text' | 'text?' | 'day' | 'id';
type Fields = ReadonlyMap<string, Hold>;

/** Fields that aren't named pass. */
export const fieldsOf = <T>(fields: { [K in keyof T]?: Hold }): Fields =>
  new Map(Object.entries(fields as Record<string, Hold>));

function holdField(record: Plain, key: string, hold: Hold, value: unknown): void {
  let fits: boolean;
  switch (hold) {
    case 'number':
    case 'number?':
      if (typeof value === 'number' && Number.isFinite(value)) return;
      if (value === null && hold === 'number?') return;
      record[key] = number(value);
      fits = !Number.isNaN(record[key]);
      break;
    case 'yes':
      if (typeof value === 'boolean') return;
      record[key] = value === 1;
      fits = value === 1 || value === 0;
      break;
    case 'text':
    case 'text?':
      fits = typeof value === 'string' || (value === null && hold === 'text?');
      break;
    case 'day':
      if (value === null || validDay(value)) return;
      record[key] = null;
      fits = typeof value === 'string';
      break;
    case 'id':
      if (typeof value === 'string' || value === null) return;
      record[key] = id(value);
      fits = record[key] !== '';
  }
  if (!fits) delete record[key];
}

/** Holds the named fields of a record to their types, in place. One that cannot be read goes. */
export function holdFields(record: Plain, fields: Fields): void {
  for (const key of Object.keys(record)) {
    const hold = fields.get(key);
    if (hold) holdField(record, key, hold, record[key]);
  }
}
