// What connected calendars hold further ahead than the week is kept for. It is read beside the timetable and never
// stored: every answer of the server brings it anew.
import type { Day } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';

let calFar = new Map<Day, TimetableEntry[]>();
/** The most minutes that one of them goes on past its midnight; nothing when there is none. */
let past: number | null = null;

export function keepFar(entries: readonly TimetableEntry[]): void {
  calFar = new Map();
  past = entries.length ? 0 : null;
  for (const e of entries) {
    const day = e.date as Day;
    const there = calFar.get(day);
    if (there) there.push(e);
    else calFar.set(day, [e]);
    past = Math.max(past ?? 0, e.past ?? 0);
  }
}

export const calendarFarOn = (day: Day): readonly TimetableEntry[] => calFar.get(day) ?? [];

export const farPast = (): number | null => past;
