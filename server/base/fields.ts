// What a request says, checked field by field. Whatever doesn't fit is refused as a whole.
import { badInput } from './refusal.ts';

export type Fields = Record<string, unknown>;

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A client's file may be years old: what is not of the expected shape reads as empty. */
export const listIn = (data: Fields, name: string): Fields[] => {
  const list = data[name];
  return Array.isArray(list) ? list.filter(isRecord) : [];
};

/** Nothing here is nested like that, and what is cannot be written out again. */
const DEEPEST = 100;
export function isDeep(value: unknown, left = DEEPEST): boolean {
  if (typeof value !== 'object' || value === null) return false;
  if (!left) return true;
  for (const key in value) if (isDeep((value as Fields)[key], left - 1)) return true;
  return false;
}

/** Text of a length in characters, exactly as it was sent. */
export function text(fields: Fields, name: string, min: number, max: number): string {
  const value = fields[name];
  if (typeof value !== 'string' || value.length < min || value.length > max) throw badInput();
  return value;
}

/** The same where it may be left out or null. */
export const maybeText = (fields: Fields, name: string, max: number): string =>
  fields[name] === undefined || fields[name] === null ? '' : text(fields, name, 0, max);

export function number(fields: Fields, name: string, min: number, max: number): number {
  const value = fields[name];
  if (typeof value !== 'number' || !(value >= min && value <= max)) throw badInput();
  return value;
}

const isId = (value: unknown): boolean => Number.isSafeInteger(value) && (value as number) > 0;
const idFrom = (value: unknown): number => {
  const given = typeof value === 'string' && /^\d{1,15}$/.test(value) ? Number(value) : value;
  if (!isId(given)) throw badInput();
  return given as number;
};

/** An id that the server gave out: a number, or the same in digits. */
export const id = (fields: Fields, name: string): number => idFrom(fields[name]);

/** One to `max` of them, each once. */
export function ids(fields: Fields, name: string, max: number): number[] {
  const value = fields[name];
  if (!Array.isArray(value) || !value.length || value.length > max) throw badInput();
  return [...new Set(value.map(idFrom))];
}

/** A moment written as date and time, in ms. */
export function instant(fields: Fields, name: string): number {
  const value = Date.parse(text(fields, name, 10, 40));
  if (Number.isNaN(value)) throw badInput();
  return value;
}

export function flag(fields: Fields, name: string): boolean {
  const value = fields[name];
  if (typeof value !== 'boolean') throw badInput();
  return value;
}

export function record(fields: Fields, name: string): Fields {
  const value = fields[name];
  if (!isRecord(value)) throw badInput();
  return value;
}

const DAY = /^(\d{4})-(\d{2})-(\d{2})$/;

/** A day that stands in the calendar. */
export function day(fields: Fields, name: string): string {
  const value = text(fields, name, 10, 10);
  const [, y, m, d] = DAY.exec(value) ?? [];
  const date = new Date(Date.UTC(Number(y), Number(m) - 1, Number(d)));
  if (!y || Number.isNaN(date.getTime()) || date.toISOString().slice(0, 10) !== value) throw badInput();
  return value;
}
