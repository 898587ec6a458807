// What stands in a calendar file, as entries of the timetable.
import { createHash } from 'node:crypto';
import { parse } from '../../web/lib/ics/parse.ts';
import { type IcsEntry, toTimetable } from '../../web/lib/ics/timetable.ts';

const DAY = 86_400_000;
const AHEAD_DAYS = 200;
/** The nearest ones: they all travel with the account's state. */
const MOST_ENTRIES = 300;
const MOST_OCCURRENCES = 10_000;

/** `id` is the same for the same entry at every reading, and its feed is not yet in it. */
export type ReadEntry = Omit<IcsEntry, 'source' | 'assumed'> & { id: string; assumed?: true };
export type Reading = { name: string; entries: ReadEntry[] };

export function readCalendar(text: string, now: number): Reading {
  const from = now - DAY;
  const { name, events } = parse(text, { from, to: from + AHEAD_DAYS * DAY, most: MOST_OCCURRENCES });
  const seen = new Map<string, number>();
  const { groups } = toTimetable(events);
  const entries = groups
    .flatMap((group) => group.entries)
    .filter((e) => e.name)
    .sort((a, b) => ((a.date ?? a.from ?? '') < (b.date ?? b.from ?? '') ? -1 : 1))
    .slice(0, MOST_ENTRIES)
    .map(({ assumed, skip, source: _, ...e }) => {
      const is = [e.uid ?? e.name, e.date ?? `w${e.day}`, e.start].join('|');
      const key = createHash('sha256').update(is).digest('base64url').slice(0, 12);
      const n = (seen.get(key) ?? 0) + 1;
      seen.set(key, n);
      return {
        ...e,
        id: n > 1 ? `${key}-${n}` : key,
        ...(skip?.length && { skip }),
        ...(assumed && { assumed }),
      };
    });
  return { name, entries };
}
