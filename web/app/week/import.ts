// Calendar files on their way into the week: read on this device, proposed, and written when the person says so.

import type { AllDayItem, ImportGroup } from '../../lib/ics/timetable.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { noteSource, sourceForImport } from './sources.ts';

/** How far ahead a file is read. */
const ICS_AHEAD_DAYS = 200;
const SKIPS_MAX = 60;

/** One line of the preview: events that belong together, or a whole day, which is no block of time. */
export type IcsRow = { on: boolean; cal: number } & ({ gs: ImportGroup[] } | { a: AllDayItem });

export interface IcsCalendar {
  name: string;
  file: string;
  rows: IcsRow[];
  events: number;
  uids: Set<string>;
}

/** A file's text as a proposal. "bad": no calendar; "none": nothing from today on. */
export function icsCalOf(text: string, file: string): IcsCalendar | 'bad' | 'none' {
  const ics = globalThis.TOLVEK_ICS;
  if (!ics || !/BEGIN:VCALENDAR/i.test(text)) return 'bad';
  const today = todayStr();
  const window = { from: dayAt(today).getTime(), to: dayAt(addDayStr(today, ICS_AHEAD_DAYS)).getTime() };
  const { name, events } = ics.parse(text, window);
  if (!events.length) return 'none';
  const { groups, allDay } = ics.toTimetable(events, { uid });

  const rows: IcsRow[] = [];
  const dated = new Map<string, ImportGroup[]>();
  for (const group of groups) {
    if (group.weekly || group.unsupported) {
      rows.push({ gs: [group], on: !group.unsupported, cal: 0 });
      continue;
    }
    // Thirty dates of one seminar in one room are one line.
    const key = `${group.name}\n${group.location ?? ''}`.toLowerCase();
    const same = dated.get(key);
    if (same) same.push(group);
    else {
      const gs = [group];
      dated.set(key, gs);
      rows.push({ gs, on: true, cal: 0 });
    }
  }
  for (const a of allDay) rows.push({ a, on: false, cal: 0 });
  const uids = new Set([...groups, ...allDay].flatMap((x) => x.uid || []));
  return { name: name || file, file, rows, events: groups.length + allDay.length, uids };
}

/** What stands in the week from now on of one event of a file. */
function entryOf(e: ImportGroup['entries'][number], srcId: string, renamed?: string): TimetableEntry {
  const { assumed, skip, ...rest } = e;
  return {
    ...rest,
    // What has no name would not be kept.
    name: renamed ?? (e.name || t('v2.calendars.busy')),
    srcId,
    ...(assumed && { assumed }),
    ...(renamed !== undefined && { renamed: true }),
    ...(skip?.length && { skip: skip.slice(0, SKIPS_MAX) }),
  };
}

const nameKey = (e: { uid?: string | null; date?: string }) => `${e.uid}|${e.date ?? ''}`;

/** Writes what is ticked, in place of what the same files brought before. The caller saves. */
export function takeIn(cals: readonly IcsCalendar[]): { replaced: boolean } {
  const today = todayStr();
  const named = new Map(
    S.timetable
      .filter((e) => e.source === 'ics' && e.uid && e.renamed)
      .map((e) => [nameKey(e), e.name] as const),
  );
  let entries = S.timetable.filter(
    (e) => e.source !== 'ics' || !((e.date && e.date < today) || (e.until && e.until < today)),
  );
  const taken = new Set<string>();
  let replaced = false;
  for (const cal of cals) {
    let id = sourceForImport(cal.uids);
    // Two files of one import are two calendars, whatever they share.
    if (taken.has(id)) id = sourceForImport(new Set());
    taken.add(id);
    const stays = entries.filter(
      (e) => e.source !== 'ics' || !(e.srcId === id || (e.uid && cal.uids.has(e.uid))),
    );
    replaced ||= stays.length < entries.length;
    const fresh = cal.rows
      .flatMap((row) => (row.on && 'gs' in row ? row.gs : []))
      .flatMap((group) => group.entries)
      .map((e) => entryOf(e, id, e.uid ? named.get(nameKey(e)) : undefined));
    entries = [...stays, ...fresh];
    noteSource(id, cal.name, cal.file);
  }
  S.timetable = entries;
  return { replaced };
}
