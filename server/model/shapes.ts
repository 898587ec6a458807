// What an answer may be made of. A shape says it three ways at once: as the schema that goes along with a question, as the
// check on the way back, and as the type that the page reads.
import { isRecord } from '../../web/app/base/records.ts';
import { clockMinute, cutoffMinute, dayNumber } from '../engine/days.ts';

export interface Shape<T> {
  schema: Record<string, unknown>;
  /** Cut to its limits; throws when the value is none. */
  read(value: unknown): T;
}
export type Of<S> = S extends Shape<infer T> ? T : never;

/** An answer that is of another shape than was asked for. */
export class Misshapen extends Error {}

const wrong = (): never => {
  throw new Misshapen();
};

export const text = (most: number): Shape<string> => ({
  schema: { type: 'string', description: `At most ${most} characters` },
  read: (value) => (typeof value === 'string' ? value.trim().slice(0, most).trimEnd() : wrong()),
});

export const flag: Shape<boolean> = {
  schema: { type: 'boolean' },
  read: (value) => value === true,
};

/** Held to its range. Small models write numbers as text. */
export const number = (least: number, most: number): Shape<number> => ({
  schema: { type: 'number', description: `${least} to ${most}` },
  read(value) {
    const is = typeof value === 'string' && value.trim() ? Number(value) : value;
    return typeof is === 'number' && Number.isFinite(is) ? Math.min(most, Math.max(least, is)) : wrong();
  },
});

/** One of these words, or for any other the one that stands for "none of them". */
export const oneOf = <W extends string | number, E extends W | null>(
  words: readonly W[],
  else_: E,
): Shape<W | E> => ({
  schema: { type: typeof words[0], enum: words },
  read: (value) => words.find((word) => word === value) ?? else_,
});

/** What is no day or no time is refused, not left out: a deadline would be lost without a word. */
const written = (form: string, isOne: (value: string) => boolean): Shape<string> => ({
  schema: { type: 'string', description: form },
  read: (value) => (typeof value === 'string' && isOne(value) ? value : wrong()),
});
export const day = written('YYYY-MM-DD', (value) => dayNumber(value) !== null);
export const clock = written('HH:MM, 24 hours', (value) => clockMinute(value) !== null);
export const moment = written('YYYY-MM-DDTHH:MM', (value) => cutoffMinute(value) !== null);

/** Null for what was left out. */
export const maybe = <T>(shape: Shape<T>): Shape<T | null> => ({
  schema: { anyOf: [shape.schema, { type: 'null' }] },
  read: (value) => (value === undefined || value === null || value === '' ? null : shape.read(value)),
});

/** A few too many are cut. An answer that ran away is none. */
export const list = <T>(shape: Shape<T>, most: number): Shape<T[]> => ({
  schema: { type: 'array', items: shape.schema, description: `At most ${most}` },
  read: (value) =>
    Array.isArray(value) && value.length <= 2 * most ? value.slice(0, most).map(shape.read) : wrong(),
});

export const record = <F extends Record<string, Shape<unknown>>>(
  fields: F,
): Shape<{ [K in keyof F]: Of<F[K]> }> => ({
  schema: {
    type: 'object',
    properties: Object.fromEntries(Object.entries(fields).map(([name, { schema }]) => [name, schema])),
    required: Object.keys(fields),
    additionalProperties: false,
  },
  read: (value) =>
    isRecord(value)
      ? (Object.fromEntries(
          Object.entries(fields).map(([name, { read }]) => [
            name,
            read(Object.hasOwn(value, name) ? value[name] : undefined),
          ]),
        ) as { [K in keyof F]: Of<F[K]> })
      : wrong(),
});
