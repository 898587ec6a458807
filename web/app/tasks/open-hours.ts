// When somebody answers, and when shops are open. An office, a practice or an authority is reached on a weekday, by day;
// whoever is called at home, at any time.
import type { Span } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, dayAt, todayStr, weekdayOf } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { anchorFrom, isAnchor } from '../day/cues.ts';
import { workDay } from '../day/day-window.ts';
import { classSpans } from '../day/timetable.ts';
import { choreOf } from './chores.ts';
import { errandOf } from './errands.ts';
import { lastDay } from './measures.ts';
import { isTimed, movesFreely } from './what.ts';

/** From when to when one begins with it: at five it is over. */
const OPEN: Span = { from: 9 * 60, to: 16 * 60 + 45 };
/** Whoever is at work all that time reaches those who begin early or stay longer. */
const WIDE: Span = { from: 8 * 60, to: 17 * 60 + 45 };
/** A call, and getting to it. */
const ROOM_MIN = 25;
/** On every day: where shops are closed on Sundays, everybody knows it. */
const SHOPS: Readonly<Record<string, Span | undefined>> = {
  shop: { from: 9 * 60, to: 19 * 60 },
  pharmacy: { from: 9 * 60, to: 19 * 60 },
  groceries: { from: 7 * 60 + 30, to: 20 * 60 + 30 },
};
const COUNTERS = ['bank', 'post', 'hair'];

/** From when on somebody wants to do it: "tonight", "after 3". */
export function wantedFrom({ anchor, win }: TaskRecord): number | null {
  return hhmmToMin(win?.from) ?? (isAnchor(anchor) ? anchorFrom(anchor) : null);
}

type Place = 'office' | keyof typeof SHOPS;

/** Who has to answer or serve somebody for it. */
function placeOf(task: TaskRecord): Place | null {
  if (isTimed(task) || task.kind === 'event' || task.kind === 'travel') return null;
  const errand = errandOf(task)?.kind ?? '';
  const when = choreOf(task.name ?? '').when;
  if (when === 'office' || COUNTERS.includes(errand)) return 'office';
  return Object.hasOwn(SHOPS, errand) ? errand : when === 'shop' ? 'shop' : null;
}

/** Somebody has to answer for it. A shop is open long enough for other work to come first. */
export const needsOffice = (task: TaskRecord): boolean => placeOf(task) === 'office';

function officeOn(day: Day): Span {
  let free = OPEN.from;
  for (const { from, to } of classSpans(day).sort((a, b) => a.from - b.from)) {
    if (from - free >= ROOM_MIN) return OPEN;
    free = Math.max(free, to);
  }
  return OPEN.to - free >= 0 ? OPEN : WIDE;
}

const offices = oncePerPaint(() => new Map<Day, Span>());

/** The minutes of a day between which it can be begun. Null where that doesn't matter. */
function hoursOn(day: Day, task: TaskRecord): Span | null {
  const place = placeOf(task);
  let hours = place === 'office' ? offices().get(day) : place && SHOPS[place];
  if (!hours && place) offices().set(day, (hours = officeOn(day)));
  return hours && (wantedFrom(task) ?? 0) < hours.to ? hours : null;
}

const isOver = (hours: Span, day: Day): boolean => day === todayStr() && nowMin() > hours.to;

/** The same, and null as well once it can't be helped any more. */
export function openHours(task: TaskRecord, day: Day = todayStr()): Span | null {
  const hours = hoursOn(day, task);
  return hours && !isOver(hours, day) ? hours : null;
}

/** Somebody gave it this day, and still meant it once all was closed. */
function wasPut(task: TaskRecord, day: Day, hours: Span): boolean {
  const touched = Math.max(task.created ?? 0, task.editedAt ?? 0);
  return task.day === day && (!isOver(hours, day) || touched >= dayAt(day, 0, hours.to).getTime());
}

/** The first day from one on that it can be done on, if that is still in time. */
export function openDay(task: TaskRecord, day: Day): Day {
  const hours = hoursOn(day, task);
  const isOpen = (on: Day) => !needsOffice(task) || weekdayOf(on) % 6 !== 0;
  if (!hours || !movesFreely(task) || (isOpen(day) && !isOver(hours, day)) || wasPut(task, day, hours))
    return day;
  const week = Array.from({ length: 7 }, (_, i) => addDayStr(day, i + 1));
  const next = week.find((on) => isOpen(on) && workDay(on));
  const last = lastDay(task);
  return next && (!last || next <= last || last < day) ? next : day;
}
