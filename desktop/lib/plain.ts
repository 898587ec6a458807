// What came from a page or a file: taken as text, as a number within limits, and without what has no place in a line.
export { isRecord, own, type Plain } from '../../web/app/base/records.ts';

/** In one line, and no longer than `max`. */
export const clean = (value: unknown, max: number): string =>
  (value == null ? '' : String(value)).replace(/[\u0000-\u001f]/g, ' ').slice(0, max);

/** A whole number within limits; the lowest for what is no number. */
export const whole = (value: unknown, min: number, max: number): number =>
  Math.min(max, Math.max(min, Math.trunc(Number(value)) || 0));
