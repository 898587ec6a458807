// The reading list.

import { validDay } from '../../base/days.ts';
import { isRecord } from '../../base/records.ts';
import type { Day, Instant } from '../plain.ts';
import { cut, id, instant, number, records } from './hold.ts';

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
  revision?: { after: number; made?: boolean };
  doneOn?: Day;
  /** The last edit. */
  at?: Instant;
  backAt?: Instant;
}

const AFTER = [1, 3, 7, 14, 30];

export function coerceBooks(value: unknown): BookRecord[] {
  const out: BookRecord[] = [];
  for (const x of records(value)) {
    const is = id(x.id);
    const name = typeof x.name === 'string' ? cut(x.name.trim(), 120).trimEnd() : '';
    if (!is || !name) continue;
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
    if (typeof x.pace === 'number' && x.pace >= 1 && x.pace <= 500) book.pace = Math.round(x.pace);
    if (x.kind === 'coursebook') book.kind = 'coursebook';
    if (isRecord(x.revision) && AFTER.includes(x.revision.after as number)) {
      book.revision = { after: x.revision.after as number };
      if (x.revision.made === true) book.revision.made = true;
    }
    if (validDay(x.doneOn)) book.doneOn = x.doneOn;
    if (instant(x.at)) book.at = instant(x.at);
    if (instant(x.backAt)) book.backAt = instant(x.backAt);
    out.push(book);
  }
  return out;
}
