// Reading the timetable: which fixed entries meet on a day, and how much of it they take.
import { hhmmToMin } from '../base/clock.ts';
import { addDayStr, todayStr, validDay, weekdayOf } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import type { AttendanceEntry, TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';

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

export const classesOnDay = (day: Day): TimetableEntry[] =>
  S.timetable.filter((e) => classOnDate(e, day)).sort(byStart);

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
  S.attendance.find((a) => (a as AttendanceEntry & { key?: string }).key === attKey(e, day)) ?? null;
