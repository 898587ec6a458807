// The reading list.

import { validDay } from '../../base/days.ts';
import type { Day, Instant } from '../plain.ts';
import { type Gone, keepLater, stands } from './gone.ts';
import { cut, id, instant, number, records } from './hold.ts';
import { joinRevision, type Revision, readRevision } from './revision.ts';

export interface BookRecord {
  id: string;
  name: string;
  /** Null for a book tracked in sittings. */
  pages: number | null;
  added: Instant;
  planned: boolean;
  paused: boolean;
  finishBy: Day | null;
  /** Pages an hour. */
  pace?: number;
  kind?: 'coursebook';
  revision?: Revision;
  doneOn?: Day;
  /** The last edit. */
  at?: Instant;
  backAt?: Instant;
}

export function coerceBooks(value: unknown): BookRecord[] {
  const out: BookRecord[] = [];
  for (const x of records(value)) {
    const is = id(x.id);
    // Trimmed again after the cut, which can land just behind a space.
    const name = typeof x.name === 'string' ? cut(x.name.trim(), 120).trimEnd() : '';
    if (!is || !name) continue;
    // Zero or less becomes null; 0.4 rounds to 0 and is raised to 1, and 7000 comes down to 5000.
    const pages = number(x.pages);
    const book: BookRecord = {
      id: is,
      name,
      pages: pages > 0 ? Math.min(5000, Math.max(1, Math.round(pages))) : null,
      added: instant(x.added),
      planned: x.planned === true,
      paused: x.paused === true,
      finishBy: validDay(x.finishBy) ? x.finishBy : null,
    };
    // The range is tested before rounding, so 0.6 is dropped and doesn't become 1.
    if (typeof x.pace === 'number' && x.pace >= 1 && x.pace <= 500) book.pace = Math.round(x.pace);
    if (x.kind === 'coursebook') book.kind = 'coursebook';
    const revision = readRevision(x.revision);
    if (revision) book.revision = revision;
    if (validDay(x.doneOn)) book.doneOn = x.doneOn;
    if (instant(x.at)) book.at = instant(x.at);
    if (instant(x.backAt)) book.backAt = instant(x.backAt);
    out.push(book);
  }
  return out;
}

function joinBook(held: BookRecord, later: BookRecord): BookRecord {
  const [a, b] = [instant(held.at), instant(later.at)];
  // On a tie, fields that only the held copy has survive; otherwise the later edit wins whole, and
  // what only the other had is lost, save what is joined below. Either way it is a fresh object,
  // so the writes below leave both copies' own fields alone.
  const out = a === b ? { ...held, ...later } : { ...(a > b ? held : later) };
  // Planned in either copy stays planned, even against a later edit.
  out.planned = !!held.planned || !!later.planned;
  keepLater(out, 'backAt', held, later);
  joinRevision(out, held, later);
  return out;
}

/** The book as it was changed last; where neither says when, the newer copy's fields over the older's. */
export function mergeBooks(older: unknown, newer: unknown, gone: Gone): BookRecord[] {
  const met = new Map<string, BookRecord>();
  for (const x of [...records(older), ...records(newer)]) {
    const is = id(x.id);
    if (!is) continue;
    // Only the id has been checked here, not the other fields, which is why joinBook reads both
    // times through instant.
    const book = x as unknown as BookRecord;
    const held = met.get(is);
    met.set(is, held ? joinBook(held, book) : book);
  }
  // Removals are judged after joining, so stands sees the joined record and not one copy's.
  return [...met].filter(([is, book]) => stands(gone, is, book)).map(([, book]) => book);
}
