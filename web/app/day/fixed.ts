// What stands fixed in the week: one day of an entry, or every one of its kind, and how it moves and goes. Nothing is
// saved here, so that several changes are saved once.
import { hhmmToMin, zhm } from '../base/clock.ts';
import { weekdayOf } from '../base/days.ts';
import { icsDateLabel, t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { eventKey, SOURCE_GONE_MAX, serverKept, type TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { arrivingName, editKey, editOf, fixedEdited, keepAlert } from './fixed-edits.ts';
import { classOnDate, keptEnd, type ShownEntry, wholeMin } from './shown.ts';
import { attKey, beginningOn, classesOnDay, comingOf, fixedSpan, keptFree } from './timetable.ts';

const SKIPS_MAX = 60;
const EDIT_SKIPS_MAX = 120;
const UNKNOWN_LENGTH = 60;

export const stored = (id: string): TimetableEntry | undefined => S.timetable.find((e) => e.id === id);

export const undashed = (day: Day): string => day.replaceAll('-', '');

/** An entry as its day shows it; as the week lists it, when that day doesn't hold it. */
export function fixedFind(id: string, day?: Day | ''): ShownEntry | null {
  const there = day ? classesOnDay(day).find((e) => e.id === id) : null;
  const kept = there ? undefined : stored(id);
  const coming = kept && comingOf(kept);
  return there ?? (coming ? (fixedEdited(coming) ?? coming) : null);
}

/** All of it, from its first day: what is opened, changed or taken out on a day that it only goes on into. */
export function fixedWhole(id: string, day?: Day | ''): ShownEntry | null {
  const e = fixedFind(id, day);
  return e?.since ? fixedFind(id, e.since) : e;
}

/** Every one of its kind: the same name from the same calendar. */
export function fixedSiblings(e: ShownEntry): TimetableEntry[] {
  const key = editKey(e);
  return S.timetable.filter((x) => x.name === arrivingName(e) && editKey(x) === key);
}

/** Whether "every one" means more than this one. Opened without a day, a weekly entry is all of its weeks. */
export const fixedHasMore = (e: ShownEntry, day?: Day | ''): boolean =>
  fixedSiblings(e).length > 1 || (!!day && (serverKept(e) || !e.kept.date));

/** What else it runs into on that day, in words. Both stay: that is for the person to sort out. */
export function fixedClash(e: ShownEntry, day?: Day | ''): string {
  const [from, to] = [hhmmToMin(e.start), hhmmToMin(e.end)];
  if (!day || from === null || to === null) return '';
  const other = classesOnDay(day).find((x) => {
    if (x.id === e.id || x.assumed || keptFree(x)) return false;
    const [a, b] = [hhmmToMin(x.start), hhmmToMin(x.end)];
    return a !== null && b !== null && a < to && b > from;
  });
  return other ? t('v2.fixed.overlaps', { name: other.name }) : '';
}

/** When it is, in words. */
export const fixedMeta = (e: ShownEntry, day?: Day | ''): string =>
  [day && icsDateLabel(day), fixedSpan(e)].filter(Boolean).join(' · ');

/** A weekly entry leaves out a day. Its days are those of its own zone. */
export function skipDay(series: TimetableEntry, e: ShownEntry): void {
  const days = new Set([...(series.skip ?? []), e.zoneDate]);
  series.skip = [...days].sort().slice(-SKIPS_MAX);
}

/** Hides one day of an entry that a server keeps. Others of its name on that day stay: two lessons are two. */
function hideDay(e: ShownEntry, day: Day): void {
  const edit = editOf(e);
  const more = beginningOn(day).some((x) => x.id !== e.id && editKey(x) === edit.key);
  const hide = <K extends string>(all: K[] | undefined, one: K) =>
    [...new Set([...(all ?? []), one])].slice(-EDIT_SKIPS_MAX);
  if (more) edit.ones = hide(edit.ones, attKey(e, day));
  else edit.skip = hide(edit.skip, day);
}

/** Of imported events their calendar knows what was taken out, until that is back. */
export function noteGone(entries: Iterable<TimetableEntry>, isBack = false): void {
  for (const e of entries) {
    const source = e.source === 'ics' && e.uid && S.calSources?.find(({ id }) => id === e.srcId);
    if (!source) continue;
    const rest = (source.gone ?? []).filter((key) => key !== eventKey(e));
    source.gone = isBack ? rest : [...rest, eventKey(e)].slice(-SOURCE_GONE_MAX);
  }
}

export const dropFixed = (gone: ReadonlySet<TimetableEntry>): void => {
  S.timetable = S.timetable.filter((e) => !gone.has(e));
  noteGone(gone);
};

/** Takes one day of it out. */
export function removeFixedDay(e: ShownEntry | null | undefined, day: Day | null | undefined): void {
  if (!e || !day) return;
  if (serverKept(e)) {
    hideDay(e, e.since ?? day);
    return;
  }
  const own = stored(e.id);
  if (!own) return;
  if (own.date) dropFixed(new Set([own]));
  else skipDay(own, e);
}

/** Takes every one out, and says how many entries went. */
export function dropEveryFixed(e: ShownEntry | null | undefined): number {
  if (!e) return 0;
  if (serverKept(e)) {
    editOf(e).off = true;
    return 1;
  }
  const gone = new Set(fixedSiblings(e));
  dropFixed(gone);
  return new Set([...gone].map((x) => x.id)).size;
}

/** Calls it something else, for good: an import doesn't bring the old name back. */
export function renameFixed(entry: TimetableEntry, name: string): void {
  if (entry.name === name) return;
  const was = editKey(entry);
  entry.name = name;
  entry.renamed = true;
  keepAlert(was, editKey(entry));
}

/** What only a series, a calendar's clock or a guessed end says about an entry. */
function freshDay(
  { zoneDate }: ShownEntry,
  own: TimetableEntry,
  date: Day,
  start: ClockTime,
  end: number,
): TimetableEntry {
  const { from, until, skip, zone, past, assumed, ...rest } = own;
  const wasOn = own.source === 'ics' && { wasOn: own.wasOn ?? zoneDate };
  return { ...rest, ...wasOn, date, day: weekdayOf(date), start, ...keptEnd(end) };
}

/** Whether that day still holds it: another device may have moved it already. */
function stands(e: ShownEntry): boolean {
  if (serverKept(e)) return fixedEdited(e, e.since ?? e.on) !== null;
  const own = stored(e.id);
  return !!own && (own.date ? true : classOnDate(own, e.zoneDate));
}

/** An id for a moved day. One that is taken belongs to something else that was moved there. */
export function freeId(wanted: string): string {
  let id = wanted;
  for (let n = 2; stored(id); n++) id = `${wanted}-${n}`;
  return id;
}

/**
 * Moves one day of it and keeps its length, or ends it at another minute of the new day; the rest of a series stays. The
 * new day and time are those of the clock here. Null when there is nothing to move.
 */
export function moveFixed(
  e: ShownEntry | null | undefined,
  day: Day | null | undefined,
  toDay?: Day | null,
  toStart?: ClockTime | null,
  toEnd?: number,
): TimetableEntry | null {
  if (!e || !day || !stands(e)) return null;
  const date = toDay || day;
  const at = hhmmToMin(toStart || e.start);
  if (at === null) return null;
  const start = zhm(at);
  const end = toEnd ?? at + (wholeMin(e) || UNKNOWN_LENGTH);

  if (serverKept(e)) {
    const movedFrom = { key: editKey(e), day };
    const name = e.id.replace(/[^\w-]/g, '').slice(-24);
    removeFixedDay(e, day);
    const moved: TimetableEntry = {
      id: freeId(`mv-${name}-${undashed(date)}`),
      name: e.name,
      day: weekdayOf(date),
      date,
      start,
      ...keptEnd(end),
      kind: e.kind ?? 'class',
      movedFrom,
    };
    if (e.location) moved.location = e.location;
    if (e.link) moved.link = e.link;
    keepAlert(movedFrom.key, editKey(moved));
    S.timetable.push(moved);
    return moved;
  }
  const own = stored(e.id);
  if (!own) return null;
  const moved = freshDay(e, own, date, start, end);
  if (own.date) {
    S.timetable[S.timetable.indexOf(own)] = moved;
    return moved;
  }
  skipDay(own, e);
  moved.id = freeId(`${own.id}-${undashed(date)}`);
  S.timetable.push(moved);
  return moved;
}

/** Gives it a joining link, or takes it off with an empty one. On a weekly entry that is every week of it. */
export function fixedLinkSet(e: ShownEntry, link: string): boolean {
  const safe = link ? globalThis.TOLVEK_ICS?.safeLink(link) : '';
  if (safe == null) return false;
  if (serverKept(e)) {
    editOf(e).link = safe;
    return true;
  }
  const own = stored(e.id);
  if (!own) return false;
  if (safe) own.link = safe;
  else delete own.link;
  return true;
}

/** Its joining link. Checked where it is used: what is stored came from other devices and older versions. */
export const fixedLink = (e: Pick<TimetableEntry, 'link'> | null | undefined): string | null =>
  e?.link ? (globalThis.TOLVEK_ICS?.safeLink(e.link) ?? null) : null;
