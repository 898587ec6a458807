// Calendar files that are written here, to go the same way into the week as any other.
import { addDayStr } from '../base/days.ts';
import type { ClockTime, Day } from '../core/plain.ts';

export interface Written {
  uid: string;
  name: string;
  /** The first day, on the reader's own clock wherever they are. */
  day: Day;
  start: ClockTime;
  end?: ClockTime | null;
  location?: string | null;
  /** How it comes round each week. */
  weekly?: string;
}

/** With nothing in it that could begin another line. */
export const oneLine = (text: string): string => text.replace(/[\p{Cc}\p{Zl}\p{Zp}]+/gu, ' ').trim();
const safe = (text: string): string => oneLine(text).replace(/[\\;,]/g, '\\$&');

const at = (day: Day, time: ClockTime): string => `${day}T${time}00`.replace(/[-:]/g, '');

const lines = ({ uid, name, day, start, end, location, weekly }: Written): (string | false)[] => [
  'BEGIN:VEVENT',
  `UID:${uid}`,
  `SUMMARY:${safe(name)}`,
  `DTSTART:${at(day, start)}`,
  !!end && `DTEND:${at(end > start ? day : addDayStr(day, 1), end)}`,
  !!location && `LOCATION:${safe(location)}`,
  !!weekly && `RRULE:FREQ=WEEKLY;${weekly}`,
  'END:VEVENT',
];

export const icsText = (name: string, events: readonly Written[]): string =>
  [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    `X-WR-CALNAME:${safe(name)}`,
    ...events.flatMap(lines).filter((line) => line !== false),
    'END:VCALENDAR',
  ].join('\r\n');
