// The timetable, the imported calendars behind it, and the person's changes to entries a server keeps.

import { validDay } from '../../base/days.ts';
import { isRecord } from '../../base/records.ts';
import type { ClockTime, Day, Instant } from '../plain.ts';
import {
  cut,
  days,
  fieldsOf,
  holdFields,
  id,
  instant,
  list,
  named,
  over,
  padClock,
  records,
  texts,
  whole,
} from './hold.ts';

/** As it is kept: its days and hours are those of its own clock. What a screen shows of it is another type. */
export interface TimetableEntry {
  id: string;
  name: string;
  /** 0 is Sunday. */
  day: number;
  start: ClockTime;
  /** May be "24:00". */
  end: ClockTime;
  /** Minutes that it goes on past that midnight. */
  past?: number;
  kind?: 'class' | 'protected';
  date?: Day;
  from?: Day;
  until?: Day;
  skip?: Day[];
  zone?: string;
  location?: string;
  link?: string;
  assumed?: boolean;
  source?: 'ics' | 'calendar' | 'feed' | 'mail';
  srcId?: string;
  uid?: string | null;
  calendar?: string;
  feed?: string;
  renamed?: boolean;
  /** Of an imported event that was put elsewhere by hand: the day of its own calendar that it was. */
  wasOn?: Day;
  /** Of one day of a series that came by itself: the start that the series had on it. */
  instead?: Instant;
  /** Set by readers: the name the entry arrived with. */
  origName?: string;
  movedFrom?: { key: string; day: Day };
  /** The way there, for which there are reminders to leave. */
  travel?: unknown;
  /** The work that comes before or after each of its days. */
  follow?: unknown[];
  series?: string;
  rule?: unknown;
  thru?: Day;
  editedAt?: Instant;
  backAt?: Instant;
  /** What this day of it is known by in the calendar that Tolvek writes, once it was changed there. */
  calKey?: string;
}

/** Handed out by a server at every load: changes to it are kept beside it. */
export const serverKept = (entry: { source?: unknown }): boolean =>
  entry.source === 'feed' || entry.source === 'calendar';

export interface Semester {
  start: Day | '';
  end: Day | '';
  examStart: Day | '';
  examEnd: Day | '';
  breaks: { from: Day; to: Day }[];
}

const NO_SEMESTER: Semester = { start: '', end: '', examStart: '', examEnd: '', breaks: [] };

export function coerceSemester(v: unknown): Semester | null {
  if (!isRecord(v)) return null;
  const semester = over(v, NO_SEMESTER);
  const breaks = records(semester.breaks).filter(({ from, to }) => validDay(from) && validDay(to));
  return { ...semester, breaks: breaks as unknown as Semester['breaks'] };
}

export interface CalSource {
  id: string;
  kind: 'ics';
  name: string | null;
  file: string | null;
  importedAt: Instant | null;
  /** 2 for an import whose events keep their own time zone. */
  v?: 2;
  /** Events that were taken out of it by hand: an import says when they would come back. */
  gone?: string[];
}

export interface FixedEdit {
  key: string;
  at: Instant;
  name?: string | null;
  place?: string | null;
  link?: string | null;
  off?: true;
  skip?: Day[];
  /** Of several of its name on one day, those that are hidden: the day, "|" and the entry's id. */
  ones?: string[];
}

export interface AttendanceEntry {
  at: Instant;
  /** The day, "|" and the entry's id. */
  key?: string;
  classId: string;
  name: string;
  start?: ClockTime | null;
  status: string;
  /** Done in it, when that is known. */
  mins?: number;
  via?: 'session';
}

/** The source of calendar entries that were imported before sources existed, the same on every device. */
const SRC_EARLIER = 'ics-earlier';

/** Where an entry came from. */
interface CalOrigin {
  kind: 'ics' | 'feed' | 'calendar' | 'mail' | 'typed';
  /** In that kind's own store. */
  id: string | null;
}

export function calSourceOf(
  entry: Pick<TimetableEntry, 'source' | 'srcId' | 'feed' | 'calendar' | 'uid'>,
): CalOrigin {
  switch (entry.source) {
    case 'ics':
      return { kind: 'ics', id: entry.srcId || SRC_EARLIER };
    case 'feed':
      return { kind: 'feed', id: entry.feed ?? '' };
    case 'calendar':
      return { kind: 'calendar', id: entry.calendar ?? '' };
    case 'mail':
      return { kind: 'mail', id: entry.uid ?? '' };
    default:
      return { kind: 'typed', id: null };
  }
}

/** What an imported event is known by when its file is read again, wherever it was put meanwhile. */
export const eventKey = (e: Pick<TimetableEntry, 'uid' | 'date' | 'wasOn'>): string =>
  `${e.uid}|${e.date ? (e.wasOn ?? e.date) : ''}`;

const SOURCES_MAX = 40;
const EDITS_MAX = 200;
const SKIPS_MAX = 120;
export const SOURCE_GONE_MAX = 60;

const GONE_KEY_MAX = 250;
const ONE_MAX = 120;

const ENTRY = fieldsOf<TimetableEntry>({
  start: 'text',
  end: 'text',
  past: 'number',
  kind: 'text',
  date: 'text?',
  from: 'text?',
  until: 'text?',
  zone: 'text',
  location: 'text',
  link: 'text',
  assumed: 'yes',
  source: 'text',
  srcId: 'id',
  uid: 'id',
  calendar: 'id',
  feed: 'id',
  renamed: 'yes',
  wasOn: 'text?',
  instead: 'number',
  series: 'text',
  thru: 'text?',
  editedAt: 'number',
  backAt: 'number',
  calKey: 'text',
});

export function coerceTimetable(value: unknown): TimetableEntry[] {
  return named(list(value)).map((c) => {
    holdFields(c, ENTRY);
    c.start = padClock(c.start);
    c.end = padClock(c.end);
    if (!Number.isInteger(c.day)) c.day = whole(c.day, 0, 6);
    if (c.skip !== undefined) c.skip = days(c.skip);
    return c as unknown as TimetableEntry;
  });
}

const label = (v: unknown, max: number) => (typeof v === 'string' && cut(v.trim(), max).trimEnd()) || null;

function coerceEdits(value: unknown): FixedEdit[] {
  const out: FixedEdit[] = [];
  for (const x of records(value)) {
    if (typeof x.key !== 'string' || x.key.length > 200) continue;
    const edit: FixedEdit = { key: x.key, at: instant(x.at) };
    const name = label(x.name, 60);
    if (name) edit.name = name;
    // An empty place takes the arriving one off.
    if (typeof x.place === 'string') edit.place = label(x.place, 80) ?? '';
    if (typeof x.link === 'string') edit.link = x.link;
    if (x.off === true) edit.off = true;
    const skip = days(x.skip).slice(-SKIPS_MAX);
    if (skip.length) edit.skip = skip;
    const ones = texts(x.ones).filter((one) => one.length <= ONE_MAX && validDay(one.split('|')[0]));
    if (ones.length) edit.ones = ones.slice(-SKIPS_MAX);
    out.push(edit);
  }
  return out.slice(-EDITS_MAX);
}

/** Gives every imported entry a known source, and keeps the sources that have entries. */
export function coerceSources(state: {
  timetable: TimetableEntry[];
  calSources?: unknown;
  fixedEdits?: unknown;
}): void {
  const sources = new Map<string, CalSource>();
  for (const x of records(state.calSources)) {
    const is = cut(id(x.id), 40);
    if (x.kind !== 'ics' || !is || sources.has(is)) continue;
    const source: CalSource = {
      id: is,
      kind: 'ics',
      name: label(x.name, 80),
      file: label(x.file, 80),
      importedAt: instant(x.importedAt) || null,
    };
    if (x.v === 2) source.v = 2;
    const gone = list(x.gone).filter((key) => typeof key === 'string' && key.length <= GONE_KEY_MAX);
    if (gone.length) source.gone = (gone as string[]).slice(-SOURCE_GONE_MAX);
    sources.set(is, source);
  }
  const used = new Set<string>();
  for (const entry of state.timetable) {
    if (entry.source !== 'ics') continue;
    const is = id(entry.srcId);
    entry.srcId = sources.has(is) ? is : SRC_EARLIER;
    used.add(entry.srcId);
  }
  if (used.has(SRC_EARLIER) && !sources.has(SRC_EARLIER))
    sources.set(SRC_EARLIER, { id: SRC_EARLIER, kind: 'ics', name: null, file: null, importedAt: null });
  const kept = [...sources.values()].filter((s) => used.has(s.id));
  // Entries whose source would leave go under the common one at once: a second repair finds nothing to do.
  if (kept.length > SOURCES_MAX) {
    let common = kept.find((s) => s.id === SRC_EARLIER);
    common ??= { id: SRC_EARLIER, kind: 'ics', name: null, file: null, importedAt: null };
    const rest = kept.filter((s) => s !== common).slice(1 - SOURCES_MAX);
    const stay = new Set(rest.map((s) => s.id));
    for (const entry of state.timetable)
      if (entry.source === 'ics' && !stay.has(entry.srcId as string)) entry.srcId = SRC_EARLIER;
    state.calSources = [common, ...rest];
  } else state.calSources = kept;
  state.fixedEdits = coerceEdits(state.fixedEdits);
}
