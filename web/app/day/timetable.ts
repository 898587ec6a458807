// Reading the timetable: which fixed entries meet on a day, and how much of it they take.
import { hhmmToMin } from '../base/clock.ts';
import { addDayStr, nextWeekday, todayStr, validDay, weekdayOf } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import type { AttendanceEntry, TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { calendarFarOn, farPast } from './far.ts';
import { fixedEdited } from './fixed-edits.ts';
import {
  classOnDate,
  deviceZone,
  endClock,
  foreignZone,
  type ShownEntry,
  shownFrom,
  shownThen,
  stretchOf,
} from './shown.ts';

export interface Span {
  from: number;
  to: number;
}

const byStart = (a: Pick<ShownEntry, 'start'>, b: Pick<ShownEntry, 'start'>): number =>
  (hhmmToMin(a.start) ?? 0) - (hhmmToMin(b.start) ?? 0);

/** Time kept free occupies the day like a class and counts as one nowhere else. */
export const keptFree = (e: Pick<TimetableEntry, 'kind'> | null | undefined): boolean =>
  e?.kind === 'protected';

/** Nothing fixed goes on for longer. */
const MOST_DAYS = 60;

/** The week laid out by the days that entries are kept under, so that a day looks up what is its own. */
interface LaidOut {
  here: string | null;
  /** Places in the timetable: by date, and by weekday for what comes every week. */
  dated: Map<Day, number[]>;
  weekly: number[][];
  /** How many days before and after a day here may hold something of it. */
  back: number;
  ahead: number;
  known: Map<Day, ShownEntry[]>;
}

const laidOut = oncePerPaint((): LaidOut => {
  const dated = new Map<Day, number[]>();
  const weekly: number[][] = [[], [], [], [], [], [], []];
  let past = farPast() ?? 0;
  let zoned = farPast() !== null;
  for (const [i, e] of S.timetable.entries()) {
    if (!e.date) weekly[Number(e.day)]?.push(i);
    else if (dated.has(e.date)) dated.get(e.date)?.push(i);
    else dated.set(e.date, [i]);
    past = Math.max(past, e.past ?? 0);
    zoned ||= !!e.zone;
  }
  // The platform takes its time to name the zone.
  const here = zoned ? deviceZone() : null;
  return { here, dated, weekly, back: reach(past) + (zoned ? 2 : 0), ahead: zoned ? 1 : 0, known: new Map() };
});

/** Places of what is kept under the days around one, in the order of the timetable. */
function keptAround({ dated, weekly }: LaidOut, day: Day, back: number, ahead: number): TimetableEntry[] {
  const places = new Set<number>();
  const far: TimetableEntry[] = [];
  for (let by = -back; by <= ahead; by++) {
    const date = by ? addDayStr(day, by) : day;
    for (const at of dated.get(date) ?? []) places.add(at);
    for (const at of weekly[weekdayOf(date)] ?? []) places.add(at);
    far.push(...calendarFarOn(date));
  }
  const kept = [...places].sort((a, b) => a - b).map((at) => S.timetable[at] as TimetableEntry);
  // Another device may have kept a day that was far away here.
  return far.length ? [...kept, ...far.filter((e) => !kept.some(({ id }) => id === e.id))] : kept;
}

/** How many days before one an entry may begin that still goes on into it. */
const reach = (past = 0): number => Math.min(MOST_DAYS, Math.ceil(past / 1440));

/** An entry as it falls on a day here, or null when it doesn't. */
function zonedOn(e: TimetableEntry, day: Day, here = deviceZone()): ShownEntry | null {
  const zone = foreignZone(e, here);
  if (!zone && !e.past) return classOnDate(e, day) ? shownFrom(e, day, here) : null;
  for (let by = zone ? 1 : 0; by >= -reach(e.past) - (zone ? 2 : 0); by--) {
    const date = e.date ?? addDayStr(day, by);
    if (classOnDate(e, date)) {
      const { on, to } = stretchOf(e, date, here);
      // Most of what is kept on the days around stands on those here too.
      const shown = on > day || (on < day && to <= 1440) ? null : shownThen(shownFrom(e, date, here), day);
      if (shown) return shown;
    }
    if (e.date) break;
  }
  return null;
}

/** Everything fixed on a day, as the clock here shows it and as the person changed it. Never written through. */
export function classesOnDay(day: Day): ShownEntry[] {
  const week = laidOut();
  const there = week.known.get(day);
  if (there) return [...there];
  const all = keptAround(week, day, week.back, week.ahead)
    .flatMap((e) => {
      const shown = zonedOn(e, day, week.here);
      return (shown && fixedEdited(shown, shown.since ?? day)) ?? [];
    })
    .sort(byStart);
  week.known.set(day, all);
  return [...all];
}

/** What begins on a day, without what only goes on into it. */
export const beginningOn = (day: Day): ShownEntry[] => classesOnDay(day).filter((e) => !e.since);

/** An entry on a day of the coming week, if it falls there. One that comes every week stands there also when that day is left out. */
function classInWeek(e: TimetableEntry, day: Day, here: string | null): ShownEntry | null {
  const today = todayStr();
  for (const by of foreignZone(e, here) ? [-1, 0, 1] : [0]) {
    const date = addDayStr(day, by);
    if (e.date) {
      if (e.date !== date) continue;
    } else if (
      Number(e.day) !== weekdayOf(date) ||
      (e.until && e.until < addDayStr(today, by)) ||
      (e.from && e.from > addDayStr(today, 6 + by))
    )
      continue;
    const shown = shownFrom(e, date, here);
    if (shown.on === day) return shown;
  }
  return null;
}

/** The rows of a weekday as the coming seven days hold them. */
export function classesInWeek(weekday: number): ShownEntry[] {
  const day = nextWeekday(weekday);
  const week = laidOut();
  return keptAround(week, day, week.ahead, week.ahead)
    .flatMap((e) => {
      const shown = classInWeek(e, day, week.here);
      return (shown && fixedEdited(shown, e.date && day)) ?? [];
    })
    .sort(byStart);
}

/** It has ended for good before today. */
export function entryOver(e: TimetableEntry): boolean {
  const last = e.date ?? e.until;
  if (!last || last > todayStr()) return false;
  const { on, to } = shownFrom(e, last);
  return addDayStr(on, Math.ceil(Math.max(1, to) / 1440) - 1) < todayStr();
}

/** An entry as "Your week" lists it. One that the coming week doesn't hold is shown on its first day, or its last. */
export function comingOf(e: TimetableEntry): ShownEntry {
  const today = todayStr();
  const here = deviceZone();
  if (e.date) return shownFrom(e, e.date, here);
  for (let n = 0; n < 7; n++) {
    const shown = classInWeek(e, addDayStr(today, n), here);
    if (shown) return shown;
  }
  const near = e.from && e.from > today ? e.from : addDayStr(e.until ?? today, -6);
  return shownFrom(e, addDayStr(near, (7 + Number(e.day) - weekdayOf(near)) % 7), here);
}

/** What a usual week has on a weekday, whether the coming one holds it or not. */
export const classesOnWeekday = (weekday: number): ShownEntry[] =>
  S.timetable
    .filter((e) => !e.date && !entryOver(e))
    .flatMap((e) => fixedEdited(comingOf(e)) ?? [])
    .filter((e) => weekdayOf(e.on) === weekday)
    .sort(byStart);

export function classSpans(day: Day, keep?: (e: ShownEntry) => boolean): Span[] {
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

/** All of the day is kept free. */
export const freeDay = (day: Day): boolean =>
  S.timetable.some(keptFree) && classSpans(day, keptFree).some(({ from, to }) => from === 0 && to === 1440);

export const classMinutesOn = (day: Day): number => unionMinutes(classSpans(day));

export function fixedLabel(e: Pick<TimetableEntry, 'name' | 'location'> | null | undefined): string {
  const place = e?.location?.trim();
  return !e ? '' : place ? t('v2.cal.withPlace', { name: e.name, place }) : e.name;
}

/** Its clock text. An end that no calendar gave is not shown; one of the next morning is, and none of a later day. */
export function fixedSpan(e: ShownEntry | null | undefined): string {
  if (!e) return '';
  const to = e.to - (hhmmToMin(e.start) ?? 0) < 1440 ? endClock(e) : e.end;
  return e.assumed || !e.end ? e.start : t('v2.cal.span', { from: e.start, to });
}

const inRange = (day: Day, from: unknown, to: unknown): boolean =>
  validDay(from) && validDay(to) && from <= day && day <= to;

type SemesterPhase = 'exams' | 'break' | 'term' | 'outside' | 'none';

export function semesterPhase(day: Day): SemesterPhase {
  const s = S.semester;
  if (!s) return 'none';
  if (inRange(day, s.examStart, s.examEnd)) return 'exams';
  if (s.breaks?.some((b) => inRange(day, b.from, b.to))) return 'break';
  return inRange(day, s.start, s.end) ? 'term' : 'outside';
}

const PHASE_FACTOR: Record<SemesterPhase, number> = {
  exams: 1.25,
  term: 1,
  break: 0.4,
  outside: 0.7,
  none: 1,
};

/** How much more or less than usual a day of the semester is expected to carry. */
export const phaseFactor = (day: Day): number => PHASE_FACTOR[semesterPhase(day)];

/** What a day of it is known by. What goes on past midnight is of the day it began. */
export const attKey = (e: Pick<ShownEntry, 'id' | 'since'>, day: Day): string => `${e.since ?? day}|${e.id}`;

export const attendanceFor = (e: Pick<ShownEntry, 'id' | 'since'>, day: Day): AttendanceEntry | null =>
  S.attendance.find((a) => a.key === attKey(e, day)) ?? null;
