// Reading values that came from outside: whatever has the wrong form reads as missing, and nothing is read without end.

/** Half of the engine counts. */
export const { ceil, floor, max, min, round } = Math;

export type Loose = Record<string, unknown>;

const MOST_ROWS = 5000;
const MOST_TEXT = 4000;

export const record = (value: unknown): Loose | null => {
  return value !== null && typeof value === 'object' && !Array.isArray(value) ? (value as Loose) : null;
};

export const list = (value: unknown, most = MOST_ROWS): unknown[] => {
  if (!Array.isArray(value)) return [];
  return value.length > most ? value.slice(0, most) : value;
};

/** The records of a list; everything else in it is passed over. */
export const records = (value: unknown, most?: number): Loose[] => {
  return list(value, most).filter((each): each is Loose => record(each) !== null);
};

/** What is kept under words that people choose: "constructor" is a word like any other. */
export const tableOf = (value: unknown): Map<string, unknown> => new Map(Object.entries(record(value) ?? {}));

export const text = (value: unknown, most = MOST_TEXT): string => {
  return typeof value === 'string' ? value.slice(0, most) : '';
};

/** Ids are texts, but numbers are compared as text. */
export const idText = (value: unknown): string => {
  return typeof value === 'number' ? String(value) : text(value);
};

export const finite = (value: unknown): number | null => {
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
};

/** A finite number above 0. */
export const positive = (value: unknown): number | null => {
  const n = finite(value);
  return n !== null && n > 0 ? n : null;
};

export const within = (value: number, least: number, most: number): number => {
  return min(most, max(least, value));
};

export const sumOf = <K extends string>(rows: readonly { [key in K]: number }[], key: K): number =>
  rows.reduce((sum, row) => sum + row[key], 0);

export const oneOf = <T extends string>(value: unknown, known: readonly T[]): T | null => {
  return known.find((each) => each === value) ?? null;
};

/** How each field of a record is read. Null is what isn't there. */
export type Readers<T> = { [K in keyof T]-?: (value: unknown) => T[K] | null };

/** A record with the fields that are there, and no others; null for what is no record. */
export const fieldsOf = <T>(value: unknown, readers: Readers<T>): T | null => {
  const given = record(value);
  if (!given) return null;
  const read = {} as T;
  for (const name in readers) {
    const field = readers[name](given[name]);
    if (field !== null) read[name] = field;
  }
  return read;
};

/** The records of a list, each read so. */
export const rowsOf = <T>(value: unknown, readers: Readers<T>, most?: number): T[] =>
  records(value, most).map((row) => fieldsOf(row, readers)!);
