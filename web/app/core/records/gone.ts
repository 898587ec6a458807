// Removals between copies. A removal is final, whatever was edited since; only an undo is stronger: the record it
// brings back carries the instant, `backAt`.

import type { Instant, Tombstone } from '../plain.ts';
import { id, instant, records } from './hold.ts';

/** A removal is carried on for 30 days. */
export const GONE_MS = 30 * 86_400_000;

/** Id to the latest instant it was removed. */
export type Gone = Map<string, Instant>;

export function joinGone(x: unknown, y: unknown): Gone {
  const gone: Gone = new Map();
  for (const entry of [...records(x), ...records(y)]) {
    const is = id(entry.id);
    if (is) gone.set(is, Math.max(instant(entry.at), gone.get(is) ?? 0));
  }
  return gone;
}

/** Whether a record stands against the removals. One that came back since takes its removal out. */
export function stands(gone: Gone, key: string, record: { backAt?: unknown }): boolean {
  const at = gone.get(key);
  if (at === undefined) return true;
  if (instant(record.backAt) <= at) return false;
  gone.delete(key);
  return true;
}

export function carriedOn(gone: Gone, now: Instant): Tombstone[] {
  const out: Tombstone[] = [];
  for (const [key, at] of gone) if (at > now - GONE_MS) out.push({ id: key, at });
  return out;
}

/** The later of two marks, put on the joined record when there is one. */
export function keepLater<K extends string>(
  out: { [P in K]?: Instant },
  key: K,
  x: { [P in K]?: unknown },
  y: { [P in K]?: unknown },
): void {
  const at = Math.max(instant(x[key]), instant(y[key]));
  if (at) out[key] = at as never;
}
