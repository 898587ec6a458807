// What other people wrote comes in here: one line of plain text, held to a length, and never more than text.
import { cut } from './records/hold.ts';

/** Signs that would break a line, or turn the direction of the words around them. */
const UNSEEN = /[\p{Cc}\u2028\u2029\u200e\u200f\u202a-\u202e\u2066-\u2069]+/gu;

export const said = (value: unknown, max: number): string =>
  typeof value === 'string' ? cut(value.replace(UNSEEN, ' ').trim(), max) : '';

const NAME_MAX = 40;
export const nameOf = (value: unknown): string => said(value, NAME_MAX);

/** An instant written as a date and time; null when it is none. */
export function instantOf(value: unknown): number | null {
  const at = typeof value === 'string' ? Date.parse(value) : Number.NaN;
  return Number.isNaN(at) ? null : at;
}
