// Plain data that came from outside: what is it, and is this member its own?

export type Plain = Record<string, unknown>;

export const isRecord = (v: unknown): v is Plain => typeof v === 'object' && v !== null && !Array.isArray(v);

/** Text, or a number in digits. `String` falls over a record that holds something called "toString". */
export const asText = (value: unknown): string =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : '';

/** The same with `Number`, of what may be a number written as text. */
export const asNumber = (value: unknown): number => (typeof value === 'object' ? Number.NaN : Number(value));

/** A member of a record keyed by text that people or servers choose: never one of its prototype's. */
export function own<T>(record: Readonly<Record<string, T>> | null | undefined, key: string): T | undefined {
  return record && Object.hasOwn(record, key) ? record[key] : undefined;
}

/** A list by what its members have in common, in the order in which each kind first comes. */
export function grouped<T>(list: readonly T[], key: (item: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>();
  for (const item of list) {
    const of = key(item);
    const group = groups.get(of);
    if (group) group.push(item);
    else groups.set(of, [item]);
  }
  return groups;
}
