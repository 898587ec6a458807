// Removals between copies. A removal is final, whatever was edited since; only an undo is stronger: the record it
// brings back carries the instant, `backAt`.

import type { Plain } from '../../base/records.ts';
import type { Instant, Tombstone } from '../plain.ts';
import { id, instant, records } from './hold.ts';

/** A removal is carried on for 30 days. */
export const GONE_MS = 30 * 86_400_000;

/** Removals by id. */
export type Gone = Map<string, Tombstone>;

/**
 * The removals that a copy brings to a merge. One from a device that was away for long, or whose clock is years behind,
 * is carried on from today: by its own date it would be forgotten before the other devices heard of it.
 */
export function brought(gone: unknown, rev: unknown, now: Instant): Plain[] {
  const saved = instant(rev);
  if (saved >= now - GONE_MS) return records(gone);
  const fresh = (at: Instant) => at <= saved && at > saved - GONE_MS;
  return records(gone).map((mark) => (fresh(instant(mark.at)) ? { ...mark, heard: now } : mark));
}

/** One mark for each id, with its later dates. */
export function joinGone(x: unknown, y: unknown): Gone {
  const gone: Gone = new Map();
  for (const mark of [...records(x), ...records(y)]) {
    const is = id(mark.id);
    if (!is) continue;
    const held = gone.get(is);
    const out: Tombstone = { id: is, at: Math.max(instant(mark.at), held?.at ?? 0) };
    // A person's removal is final, whoever else cleared it away.
    if (mark.cleared !== undefined && (!held || held.cleared !== undefined))
      out.cleared = Math.max(instant(mark.cleared), held?.cleared ?? 0);
    keepLater(out, 'heard', mark, held ?? {});
    gone.set(is, out);
  }
  return gone;
}

/** Whether a record stands against the removals. One that came back since takes its removal out. */
export function stands(gone: Gone, key: string, record: { backAt?: unknown; editedAt?: unknown }): boolean {
  const mark = gone.get(key);
  if (!mark) return true;
  const later = mark.cleared !== undefined && instant(record.editedAt) > mark.cleared;
  if (!later && instant(record.backAt) <= mark.at) return false;
  gone.delete(key);
  return true;
}

export const carriedOn = (gone: Gone, now: Instant): Tombstone[] =>
  [...gone.values()].filter((mark) => Math.max(mark.at, mark.heard ?? 0) > now - GONE_MS);

/**
 * A list that goes by the copy which changed it last, without losing what the other copy alone has: a record whose stamp
 * proves that it was made or edited there, and that nobody removed.
 */
export function mergeStamped(winner: unknown, loser: unknown, gone: Gone): Plain[] {
  const others = new Map(records(loser).map((record) => [id(record.id), record]));
  const out: Plain[] = [];
  for (const record of records(winner)) {
    const other = others.get(id(record.id));
    others.delete(id(record.id));
    const both = { ...(other && instant(other.editedAt) > instant(record.editedAt) ? other : record) };
    if (other) keepLater(both, 'backAt', record, other);
    out.push(both);
  }
  for (const record of others.values()) if (instant(record.editedAt)) out.push(record);
  return out.filter((record) => stands(gone, id(record.id), record));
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
