// The reading list.

import type { Day, Instant } from '../plain.ts';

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
