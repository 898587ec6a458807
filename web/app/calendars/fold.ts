// Connected calendars in the week. Their busy times stand in the timetable like everything fixed, each on the clock of the
// device that folded them, so that devices in two zones hold one week.
import { minuteOf, zhm } from '../base/clock.ts';
import { DAY_MS, dayDiffStr, dayStr, weekdayOf } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { BusyStretch, CalendarRow, Connection } from '../core/calendar-info.ts';
import { lockedBy } from '../core/lease.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { cut } from '../core/records/hold.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { keepFar } from '../day/far.ts';
import { editKey } from '../day/fixed-edits.ts';
import { deviceZone, keptEnd } from '../day/shown.ts';

/** The account state is limited: half a year of a busy calendar would take most of it. */
const CAL_FOLD_DAYS = 28;
const CAL_FOLD_MOST = 300;
const NAME_MAX = 60;
const MINUTE_MS = 60_000;

/** Its id is made of its own times, so that it stays the same when others come and go. */
const entryId = (calendar: CalendarRow, { start, end }: BusyStretch): string =>
  `cal${calendar.id}-${start.toString(36)}-${Math.round((end - start) / MINUTE_MS).toString(36)}`;

/** What stands in the week without an event's name. */
export const busyName = (calendar = ''): string =>
  cut(calendar ? t('v2.calendars.busyOn', { calendar }) : t('v2.calendars.busy'), NAME_MAX);

/** One busy time as an entry of the week, on the clock here. Null when it has no minute on it. */
function calEntry(calendar: CalendarRow, stretch: BusyStretch, zone = deviceZone()): TimetableEntry | null {
  const [start, end] = [new Date(stretch.start), new Date(stretch.end)];
  const date = dayStr(start);
  const from = minuteOf(start);
  const ends = dayDiffStr(date, dayStr(end)) * 1440 + minuteOf(end);
  // In the hour that clocks go through twice.
  const to = ends > from ? ends : from + Math.floor((stretch.end - stretch.start) / MINUTE_MS);
  if (!(to > from)) return null;
  return {
    id: entryId(calendar, stretch),
    name: cut(stretch.title, NAME_MAX) || busyName(calendar.name),
    day: weekdayOf(date),
    start: zhm(from),
    ...keptEnd(to),
    date,
    kind: 'class',
    source: 'calendar',
    calendar: calendar.id,
    ...(stretch.same && { uid: stretch.same }),
    ...(zone && { zone }),
    ...(stretch.title && stretch.location && { location: stretch.location }),
  };
}

/** What two folds are compared by. Their clocks may differ. */
const signature = (entries: readonly TimetableEntry[]): string =>
  JSON.stringify(entries.map(({ id, name, location = '', uid }) => [id, name, location, uid]).sort());

/** What was moved by hand stands by itself. It lost its name when names were turned off, and has it back with the others. */
function nameMoved(entries: readonly TimetableEntry[], calendars: readonly CalendarRow[]): void {
  const nameless = new Set(calendars.map(({ name }) => busyName(name)));
  const named = new Map(entries.filter(({ name }) => !nameless.has(name)).map((e) => [editKey(e), e]));
  for (const moved of S.timetable) {
    const from = moved.movedFrom && named.get(moved.movedFrom.key);
    if (!from || !nameless.has(moved.name)) continue;
    moved.name = from.name;
    if (from.location) moved.location = from.location;
  }
}

/** The week here is behind, and the device in charge has to bring it up to date. */
export let foldOwed = false;

/**
 * Folds the busy times that lie near into the week, and keeps the others for whoever looks further ahead. True when the
 * week changed. The days are those of UTC: devices of two zones must not fold two weeks. While another device is in charge,
 * the week is left to it.
 */
export function applyCalendars(accounts: readonly Connection[]): boolean {
  const today = Math.floor(Date.now() / DAY_MS);
  const [since, until] = [(today - 1) * DAY_MS, (today + CAL_FOLD_DAYS + 1) * DAY_MS];
  // The platform takes its time to name it.
  const zone = deviceZone();
  const times = new Map<string, number>();
  const all: { at: number; entry: TimetableEntry }[] = [];
  const calendars = accounts.flatMap((account) => account.calendars);
  for (const calendar of calendars) {
    if (!calendar.include) continue;
    for (const stretch of calendar.entries) {
      const entry = stretch.end > since && calEntry(calendar, stretch, zone);
      if (!entry) continue;
      const count = (times.get(entry.id) ?? 0) + 1;
      times.set(entry.id, count);
      if (count > 1) entry.id += `-${count}`;
      all.push({ at: stretch.start, entry });
    }
  }
  all.sort((a, b) => a.at - b.at || (a.entry.id < b.entry.id ? -1 : 1));
  const near = all.slice(0, CAL_FOLD_MOST).filter(({ at }) => at < until);
  keepFar(all.slice(near.length).map(({ entry }) => entry));
  const next = near.map(({ entry }) => entry);
  const is = S.timetable.filter((e) => e.source === 'calendar');
  const differs = signature(is) !== signature(next);
  foldOwed = differs && !!lockedBy();
  if (!differs || foldOwed) return false;
  S.timetable = [...S.timetable.filter((e) => e.source !== 'calendar'), ...next];
  nameMoved(next, calendars);
  save({ edit: false });
  return true;
}
