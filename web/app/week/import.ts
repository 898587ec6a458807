// Calendar files on their way into the week: read on this device, proposed, and written when the person says so. A file
// adds to the week and renews what it holds; only one that is an earlier file again takes that one's place.

import '../../lib/ics-files.ts';
import type { IcsUnread } from '../../lib/ics/parse.ts';
import type { AllDayItem, ImportGroup } from '../../lib/ics/timetable.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { grouped } from '../base/records.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { type CalSource, eventKey, type TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { classOnDate, type ShownEntry, shownFrom } from '../day/shown.ts';
import { comingOf, entryOver } from '../day/timetable.ts';
import { calSources, noteSource, sourceForImport } from './sources.ts';

/** How far ahead a file is read. */
const ICS_AHEAD_DAYS = 200;
const SKIPS_MAX = 60;
/** What all imported files may put into the week: it travels with everything else there is of the account. */
export const MOST_ENTRIES = 1000;
const MOST_TEXT = 300_000;

/** One line of the preview: events that belong together, or one without hours, which never comes in. */
export type IcsRow = { on: boolean; cal: number } & ({ gs: ImportGroup[] } | { a: AllDayItem });

export interface IcsCalendar {
  name: string;
  file: string;
  rows: IcsRow[];
  events: number;
  /** Of events that it holds whole, not just one day of them. */
  uids: Set<string>;
  unread: IcsUnread[];
}

/** A file's text as a proposal. "bad": no calendar; "none": nothing from today on. */
export function icsCalOf(text: string, file: string): IcsCalendar | 'bad' | 'none' {
  const ics = globalThis.TOLVEK_ICS;
  if (!ics || !/BEGIN:VCALENDAR/i.test(text)) return 'bad';
  const today = todayStr();
  const window = { from: dayAt(today).getTime(), to: dayAt(addDayStr(today, ICS_AHEAD_DAYS)).getTime() };
  const { name, events, unread } = ics.parse(text, window);
  if (!events.length && !unread.length) return 'none';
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
  const whole = groups.filter((group) => group.instead === null);
  const uids = new Set([...whole, ...allDay].flatMap((x) => x.uid || []));
  return { name: name || file, file, rows, events: groups.length + allDay.length, uids, unread };
}

type Entry = ImportGroup['entries'][number];

/** What stands in the week from now on of one event of a file. */
function entryOf(e: Entry, srcId: string, instead: number | null, renamed?: string): TimetableEntry {
  const { assumed, skip, ...rest } = e;
  return {
    ...rest,
    // What has no name would not be kept.
    name: renamed ?? (e.name || t('v2.calendars.busy')),
    srcId,
    ...(assumed && { assumed }),
    ...(renamed !== undefined && { renamed: true }),
    ...(skip?.length && { skip: skip.slice(0, SKIPS_MAX) }),
    ...(instead !== null && { instead }),
  };
}

/** An event as its preview shows it, on the clock here. */
export const shownGroup = ({ entries, first }: Pick<ImportGroup, 'entries' | 'first'>): ShownEntry[] =>
  entries.map((e) => shownFrom(entryOf(e, '', null), e.date ?? first));

const imported = (e: TimetableEntry): boolean => e.source === 'ics';

/** A series without the one day that stands by itself now; null when that day was all of it. */
export function withoutDay(e: TimetableEntry, instead: number): TimetableEntry | null {
  if (e.instead === instead) return null;
  const day = globalThis.TOLVEK_ICS?.inZone(instead, e.zone).date;
  if (!day || !classOnDate(e, day)) return e;
  return e.date ? null : { ...e, skip: [...(e.skip ?? []), day].sort().slice(-SKIPS_MAX) };
}

interface Placed {
  cal: IcsCalendar;
  id: string;
}

/** Each file with its source. Two files of one import are two calendars, whatever they share. */
function placed(cals: readonly IcsCalendar[]): Placed[] {
  const taken = new Set<string>();
  return cals.map((cal) => {
    let id = sourceForImport(cal.uids);
    if (taken.has(id)) id = sourceForImport(new Set());
    taken.add(id);
    return { cal, id };
  });
}

const groupsOf = (cal: IcsCalendar, on: boolean): ImportGroup[] =>
  cal.rows.flatMap((row) => ('gs' in row && (row.on || !on) ? row.gs : []));

/** What stays of the entries there are when a file comes in. */
function beside(entries: readonly TimetableEntry[], { cal, id }: Placed): TimetableEntry[] {
  const again = calSources().some((source) => source.id === id);
  const ticked = groupsOf(cal, true);
  const renewed = again ? cal.uids : new Set(ticked.flatMap((g) => (g.instead === null && g.uid) || []));
  const days = grouped(
    ticked.filter((g) => g.instead !== null && g.uid),
    (g) => g.uid as string,
  );
  return entries.flatMap((e) => {
    if (!imported(e)) return e;
    if ((again && e.srcId === id) || (e.uid && renewed.has(e.uid))) return [];
    let left: TimetableEntry | null = e;
    for (const { instead } of (e.uid && days.get(e.uid)) || [])
      left = left && withoutDay(left, instead as number);
    return left ?? [];
  });
}

/** Leaves out of a proposal what the week has no room for, the latest first, and says how many times that is. */
export function holdImport(cals: readonly IcsCalendar[]): number {
  let stays = S.timetable.filter((e) => !entryOver(e));
  for (const one of placed(cals)) stays = beside(stays, one);
  stays = stays.filter(imported);
  let room = MOST_ENTRIES - stays.length;
  let text = MOST_TEXT - JSON.stringify(stays).length;
  const all = cals.flatMap((cal) => groupsOf(cal, false)).flatMap((group) => group.entries);
  const when = (e: Entry) => e.date ?? e.from ?? '';
  const fits = new Set<Entry>();
  for (const e of [...all].sort((a, b) => (when(a) < when(b) ? -1 : when(a) > when(b) ? 1 : 0))) {
    text -= JSON.stringify(e).length;
    if (room-- <= 0 || text < 0) break;
    fits.add(e);
  }
  if (fits.size === all.length) return 0;
  for (const cal of cals) {
    cal.rows = cal.rows.filter((row) => {
      if (!('gs' in row)) return true;
      for (const group of row.gs) {
        if (group.entries.every((e) => fits.has(e))) continue;
        group.entries = group.entries.filter((e) => fits.has(e));
        group.count = group.entries.length;
      }
      row.gs = row.gs.filter((group) => group.entries.length);
      return row.gs.length > 0;
    });
  }
  return all.length - fits.size;
}

/** What was changed here of an event that comes in again: where it was moved to, and days that were taken out. */
export interface ByHand {
  moved: ShownEntry[];
  removed: ShownEntry[];
}

/** Asked once for a whole preview. */
export function changedHere(): (group: ImportGroup) => ByHand {
  const known = grouped(
    S.timetable.filter((e) => imported(e) && e.uid),
    (e) => e.uid as string,
  );
  const gone = new Set(calSources().flatMap((source) => source.gone ?? []));
  const today = todayStr();
  return (group) => {
    const there = (group.uid && known.get(group.uid)) || [];
    const moved = there.filter((e) => e.wasOn && !entryOver(e));
    const [entry] = group.entries;
    const taken: ShownEntry[] = [];
    if (group.weekly && entry) {
      const left = there.flatMap((e) => (e.date ? [] : (e.skip ?? [])));
      const before = new Set([...(entry.skip ?? []), ...moved.map((e) => e.wasOn)]);
      for (const day of left)
        if (day >= today && classOnDate(entry, day) && !before.has(day))
          taken.push(shownFrom(entryOf(entry, '', null), day));
    }
    const out = group.entries.filter((e) => gone.has(eventKey(e)));
    taken.push(...shownGroup({ entries: out, first: group.first }));
    return { moved: moved.map(comingOf), removed: taken };
  };
}

/** Writes what is ticked, and says how many entries that are. The caller saves. `back` undoes all of it. */
export function takeIn(cals: readonly IcsCalendar[]): {
  replaced: boolean;
  added: number;
  back: () => void;
} {
  const was = { entries: S.timetable, sources: structuredClone(calSources()) };
  const named = new Map(
    S.timetable.filter((e) => imported(e) && e.uid && e.renamed).map((e) => [eventKey(e), e.name] as const),
  );
  let entries = S.timetable.filter((e) => !imported(e) || !entryOver(e));
  let replaced = false;
  let added = 0;
  for (const { cal, id } of placed(cals)) {
    const stays = beside(entries, { cal, id });
    replaced ||= stays.length < entries.length || stays.some((e, i) => e !== entries[i]);
    const fresh = groupsOf(cal, true).flatMap((group) =>
      group.entries.map((e) => entryOf(e, id, group.instead, e.uid ? named.get(eventKey(e)) : undefined)),
    );
    entries = [...stays, ...fresh];
    added += fresh.length;
    noteSource(id, cal.name, cal.file, new Set(fresh.map(eventKey)));
  }
  S.timetable = entries;
  return { replaced, added, back: wayBack(was, entries) };
}

/** By what came, went and changed: other devices may have changed the rest since. */
function wayBack(
  was: { entries: readonly TimetableEntry[]; sources: CalSource[] },
  now: readonly TimetableEntry[],
): () => void {
  const [before, after] = [was.entries, now].map((all) => new Map(all.map((e) => [e.id, e]))) as [
    Map<string, TimetableEntry>,
    Map<string, TimetableEntry>,
  ];
  const went = was.entries.filter((e) => after.get(e.id) !== e).map((e) => structuredClone(e));
  return () => {
    const back = new Set(went.map((e) => e.id));
    S.timetable = [
      ...S.timetable.filter((e) => !back.has(e.id) && (before.has(e.id) || !after.has(e.id))),
      ...went,
    ];
    S.calSources = was.sources;
  };
}
