// When somebody is busy, read from their state: only that they are, and never with what.
import { asNumber, asText } from '../../web/app/base/records.ts';
import { clockMinute, dayNumber, dayText, knownZone, weekday } from '../engine/days.ts';
import { type Fields, listIn } from './fields.ts';
import { instantOf, type Zone } from './local.ts';
import { servedKey } from './served.ts';

const DAY_MIN = 1440;
export const DAYS_AHEAD = 14;
/** Nothing fixed goes on for longer. */
const MOST_DAYS = 60;

export type Span = readonly [start: number, end: number];

/** Whether an entry of the timetable is on that day: one of its own, or each week. */
function isOn(entry: Fields, day: number): boolean {
  if (entry['date']) return dayNumber(entry['date']) === day;
  const [from, until] = [dayNumber(entry['from']), dayNumber(entry['until'])];
  const { skip } = entry;
  return (
    asNumber(entry['day']) === weekday(day) &&
    !(from !== null && day < from) &&
    !(until !== null && day > until) &&
    !(Array.isArray(skip) && skip.some((off) => dayNumber(off) === day))
  );
}

/** Whether somebody took an entry of a linked calendar out of their week: that day of it, or all of it. */
function takenOut(edits: readonly Fields[], entry: Fields, day: number): boolean {
  const { source } = entry;
  if (source !== 'feed' && source !== 'calendar') return false;
  const key = servedKey(source, asText(entry[source]), asText(entry['name']), entry['uid']);
  return edits.some(
    (edit) =>
      edit['key'] === key &&
      (edit['off'] === true ||
        (Array.isArray(edit['skip']) && edit['skip'].some((off) => dayNumber(off) === day)) ||
        (Array.isArray(edit['ones']) && edit['ones'].includes(`${dayText(day)}|${asText(entry['id'])}`))),
  );
}

/** Whether something fixed still stands on a day as the clock here shows it; null when nothing of it is known. */
export function standsOn(data: Fields, isIt: (entry: Fields) => boolean, day: number): boolean | null {
  const entries = listIn(data, 'timetable').filter(isIt);
  if (!entries.length) return null;
  const edits = listIn(data, 'fixedEdits');
  return entries.some((entry) => {
    // On a clock elsewhere it may be the day before or after.
    const days = entry['zone'] ? [day - 1, day, day + 1] : [day];
    return days.some((on) => isOn(entry, on) && !takenOut(edits, entry, on));
  });
}

/** From yesterday on. */
export function busyIn(data: Fields, clock: Zone, today: number): Span[] {
  const spans: Span[] = [];
  const add = (on: Zone, day: number, start: number | null, end: number | null) => {
    if (start !== null && end !== null && end > start)
      spans.push([instantOf(on, day, start), instantOf(on, day, end)]);
  };
  const edits = listIn(data, 'fixedEdits');
  for (const entry of listIn(data, 'timetable')) {
    // One in a zone that nobody knows stands at the time it names.
    const zone = knownZone(entry['zone']);
    const own = zone === 'UTC' && entry['zone'] !== 'UTC' ? clock : { ...clock, zone };
    const end = clockMinute(entry['end']);
    // What goes on past its midnight may have begun days ago.
    const past = Math.max(0, Number(entry['past']) || 0);
    for (
      let day = today - 1 - Math.min(MOST_DAYS, Math.ceil(past / DAY_MIN));
      day <= today + DAYS_AHEAD;
      day++
    )
      if (isOn(entry, day) && !takenOut(edits, entry, day))
        add(own, day, clockMinute(entry['start']), end === null ? null : end + past);
  }
  for (const task of listIn(data, 'tasks')) {
    const day = dayNumber(task['day']);
    const start = clockMinute(task['at']);
    if (task['status'] === 'done' || day === null || start === null) continue;
    add(clock, day, start, start + (Number(task['len']) || 0));
  }
  return spans;
}
