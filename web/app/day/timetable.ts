// Reading the timetable: which fixed entries meet on a day, and how much of it they take.
import { hhmmToMin, zhm } from '../base/clock.ts';
import { addDayStr, todayStr, validDay, weekdayOf } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { AttendanceEntry, TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { fixedEdited } from './fixed-edits.ts';

export interface Span {
  from: number;
  to: number;
}

export const byStart = (a: TimetableEntry, b: TimetableEntry): number =>
  (hhmmToMin(a.start) ?? 0) - (hhmmToMin(b.start) ?? 0);

/** Time kept free occupies the day like a class and counts as one nowhere else. */
export const keptFree = (e: TimetableEntry | null | undefined): boolean => e?.kind === 'protected';

export function classOnDate(e: TimetableEntry | null | undefined, day: Day): boolean {
  if (!e) return false;
  if (e.date) return e.date === day;
  if (Number(e.day) !== weekdayOf(day)) return false;
  return !(e.from && day < e.from) && !(e.until && day > e.until) && !e.skip?.includes(day);
}

/** The zone the application keeps time in, or null when the platform can't say. */
export const deviceZone = oncePerPaint((): string | null => {
  try {
    return new Intl.DateTimeFormat().resolvedOptions().timeZone || null;
  } catch {
    return null;
  }
});

/**
 * The zone an entry is written in, when its clock isn't the one on the wall here. One that nobody knows is none: the
 * entry then stands at the time it names, rather than nowhere.
 */
function foreignZone(e: TimetableEntry, here = deviceZone()): string | null {
  if (!e.zone || !here || e.zone === here) return null;
  return globalThis.TOLVEK_ICS?.wallToInstant('2026-01-01', '12:00', e.zone) ? e.zone : null;
}

/** An entry as it falls on a day of this clock, or null when it doesn't. One from another zone comes as a copy. */
export function zonedOn(e: TimetableEntry, day: Day, here = deviceZone()): TimetableEntry | null {
  const zone = foreignZone(e, here);
  const ics = globalThis.TOLVEK_ICS;
  if (!zone || !ics) return classOnDate(e, day) ? e : null;
  for (const zoneDate of [addDayStr(day, -1), day, addDayStr(day, 1)]) {
    if (!classOnDate(e, zoneDate)) continue;
    const from = ics.wallToInstant(zoneDate, e.start, zone);
    const start = from === null ? null : ics.inZone(from);
    if (start?.date !== day) continue;
    const to = ics.wallToInstant(zoneDate, e.end, zone);
    const end = to === null ? null : ics.inZone(to);
    return {
      ...e,
      start: zhm(start.min),
      end: !end ? e.end : end.date > day ? '24:00' : zhm(end.min),
      date: day,
      day: weekdayOf(day),
      zoneDate,
    };
  }
  return null;
}

/** A clock time typed here, as the entry's own zone writes it. */
export function toEntryZone(e: TimetableEntry | null | undefined, day: Day, clock: ClockTime): ClockTime {
  const zone = e && foreignZone(e);
  const ics = globalThis.TOLVEK_ICS;
  const at = zone && ics ? ics.wallToInstant(day, clock) : null;
  return at === null || !ics ? clock : zhm(ics.inZone(at, zone).min);
}

const shown = (e: TimetableEntry | null, day?: Day): TimetableEntry[] => {
  const out = e && fixedEdited(e, day);
  return out ? [out] : [];
};

/** Asked once for a whole list, and only when an entry needs it: the platform takes its time to answer. */
const zoneHere = (): string | null => (S.timetable.some((e) => e.zone) ? deviceZone() : null);

/** Everything fixed on a day, as the clock here shows it and as the person changed it. Never written through. */
export function classesOnDay(day: Day): TimetableEntry[] {
  const here = zoneHere();
  return S.timetable.flatMap((e) => shown(zonedOn(e, day, here), day)).sort(byStart);
}

/** The usual week: no one-off entries, and no series that has ended. */
export function classesOnWeekday(weekday: number): TimetableEntry[] {
  const today = todayStr();
  return S.timetable
    .filter((e) => Number(e.day) === weekday && !e.date && !(e.until && e.until < today))
    .sort(byStart);
}

/** Whether an entry falls on that weekday within the coming seven days. */
export function classInWeek(e: TimetableEntry, weekday: number): boolean {
  if (Number(e.day) !== Number(weekday)) return false;
  const today = todayStr();
  const last = addDayStr(today, 6);
  if (e.date) return e.date >= today && e.date <= last;
  return !(e.until && e.until < today) && !(e.from && e.from > last);
}

/** The rows of a weekday as the coming seven days hold them. A skipped day leaves a weekly row standing. */
export function classesInWeek(weekday: number): TimetableEntry[] {
  const today = todayStr();
  const day = addDayStr(today, (weekday - weekdayOf(today) + 7) % 7);
  const zone = zoneHere();
  return S.timetable
    .flatMap((e) => {
      if (!foreignZone(e, zone)) return classInWeek(e, weekday) ? shown(e, e.date) : [];
      const here = zonedOn(e, day, zone);
      if (here && !e.date) delete here.date;
      return shown(here, day);
    })
    .sort(byStart);
}

export function classSpans(day: Day, keep?: (e: TimetableEntry) => boolean): Span[] {
  const out: Span[] = [];
  for (const e of classesOnDay(day)) {
    if (keep && !keep(e)) continue;
    const from = hhmmToMin(e.start);
    const to = hhmmToMin(e.end);
    if (from !== null && to !== null && to > from) out.push({ from, to });
  }
  return out;
}

/** Minutes covered, overlaps counted once. */
export function unionMinutes(spans: readonly Span[]): number {
  let sum = 0;
  let end = Number.NEGATIVE_INFINITY;
  for (const s of spans.filter((x) => x.to > x.from).sort((a, b) => a.from - b.from)) {
    sum += Math.max(0, s.to - Math.max(s.from, end));
    end = Math.max(end, s.to);
  }
  return sum;
}

export const classMinutesOn = (day: Day): number => unionMinutes(classSpans(day));

export function fixedLabel(e: TimetableEntry | null | undefined): string {
  const place = e?.location?.trim();
  return !e ? '' : place ? t('v2.cal.withPlace', { name: e.name, place }) : e.name;
}

/** Its clock text. An end that no calendar gave is not shown. */
export function fixedSpan(e: TimetableEntry | null | undefined): string {
  if (!e) return '';
  return e.assumed || !e.end ? e.start : t('v2.cal.span', { from: e.start, to: e.end });
}

export const inRange = (day: Day, from: unknown, to: unknown): boolean =>
  validDay(from) && validDay(to) && from <= day && day <= to;

export type Phase = 'exams' | 'break' | 'term' | 'outside' | 'none';

export function semesterPhase(day: Day): Phase {
  const s = S.semester;
  if (!s) return 'none';
  if (inRange(day, s.examStart, s.examEnd)) return 'exams';
  if (s.breaks?.some((b) => inRange(day, b.from, b.to))) return 'break';
  return inRange(day, s.start, s.end) ? 'term' : 'outside';
}

const PHASE_FACTOR: Record<Phase, number> = { exams: 1.25, term: 1, break: 0.4, outside: 0.7, none: 1 };

/** How much more or less than usual a day of the semester is expected to carry. */
export const phaseFactor = (day: Day): number => PHASE_FACTOR[semesterPhase(day)];

export const attKey = (e: Pick<TimetableEntry, 'id'>, day: Day): string => `${day}|${e.id}`;

export const attendanceFor = (e: Pick<TimetableEntry, 'id'>, day: Day): AttendanceEntry | null =>
  S.attendance.find((a) => a.key === attKey(e, day)) ?? null;
