// Events as calendar servers keep them: a small file each, read with the reader of all calendar files.
import { unfold } from '../../web/lib/ics/lines.ts';
import { parse } from '../../web/lib/ics/parse.ts';
import { DEFAULT_MIN } from '../../web/lib/ics/timetable.ts';
import type { Found, Window, Written } from './provider.ts';
import { rareStarts } from './rare-rules.ts';
import { answersIn, within } from './xml.ts';

const MINUTE = 60_000;
const ALWAYS: Window = { from: 0, to: Date.UTC(2200, 0) };
const TITLE_MAX = 200;

export type Reading = { window?: Window; zone: string | null };

/** All times in the window; without one the first, of the event itself and not of a day that was moved. */
export function eventsOf(text: string, name: string, { window, zone }: Reading): Found[] {
  const { events } = parse(text, { ...(window ?? ALWAYS), zone, rare: rareStarts });
  const found = events.flatMap(({ title, location, free, occurrences }) =>
    occurrences.map(
      ({ allDay, date, start = 0, end }): Found => ({
        name,
        title: title.replace(/\s+/g, ' ').trim().slice(0, TITLE_MAX),
        ...(location && { location }),
        ...(free && { free }),
        ...(allDay ? { day: date } : { start, end: end ?? start + DEFAULT_MIN * MINUTE }),
      }),
    ),
  );
  return window ? found : found.slice(0, 1);
}

/** The last piece of an address, which a server may write in another way than it was given. */
export const nameIn = (href: string): string => {
  const last = href.replace(/\/+$/, '').split('/').at(-1) ?? '';
  try {
    return decodeURIComponent(last).replace(/\.ics$/i, '');
  } catch {
    return last;
  }
};

/** More than this is nobody's half year. */
const MOST_FOUND = 100_000;

/** What a server answers when it is asked for the events of a calendar. */
export function eventsIn(answer: string, reading: Reading): Found[] {
  const found: Found[] = [];
  for (const { href, props } of answersIn(answer)) {
    const text = within(props, 'calendar-data')?.text;
    if (text) found.push(...eventsOf(text, nameIn(href), reading));
    if (found.length > MOST_FOUND) break;
  }
  return found;
}

const escaped = (text: string) => text.replace(/[\\;,]/g, (sign) => `\\${sign}`).replace(/\r\n?|\n/g, '\\n');

/** Lines hold 75 bytes, and go on after a blank. */
function folded(line: string): string {
  let out = '';
  let size = 0;
  for (const sign of line) {
    const bytes = Buffer.byteLength(sign);
    if (size + bytes > 74) {
      out += '\r\n ';
      size = 1;
    }
    out += sign;
    size += bytes;
  }
  return out;
}

const compact = (instant: number) => new Date(instant).toISOString().replace(/[-:]|\.\d+/g, '');
const dayAfter = (day: string) => new Date(Date.parse(day) + 86_400_000).toISOString().slice(0, 10);

function linesOf(event: Written, now: number): string[] {
  const when =
    'day' in event
      ? [`DTSTART;VALUE=DATE:${event.day}`, `DTEND;VALUE=DATE:${dayAfter(event.day)}`].map((line) =>
          line.replaceAll('-', ''),
        )
      : [`DTSTART:${compact(event.start)}`, `DTEND:${compact(event.end)}`];
  return [
    `DTSTAMP:${compact(now)}`,
    ...when,
    // A deadline is no appointment: whoever looks for a free hour finds that day free.
    ...('day' in event ? ['TRANSP:TRANSPARENT'] : []),
    `SUMMARY:${escaped(event.title)}`,
    ...(event.location ? [`LOCATION:${escaped(event.location)}`] : []),
    ...(event.link ? [`URL:${event.link}`] : []),
  ];
}

const OURS =
  /^(?:DTSTAMP|DTSTART|DTEND|DURATION|SUMMARY|TRANSP|RRULE|RDATE|EXDATE|RECURRENCE-ID|LAST-MODIFIED)\b/i;

/** `there` is the event's file as it stands. What the person added to it, such as an alarm or a note, stays. */
export function textOf(name: string, event: Written, now: number, there?: string): string {
  const lines = linesOf(event, now);
  const kept: string[] = [];
  let depth = 0;
  let isDone = false;
  for (const line of there ? unfold(there) : []) {
    const [, turn, block = ''] = /^(BEGIN|END):(.*)$/i.exec(line.trim()) ?? [];
    const isEvent = block.toUpperCase() === 'VEVENT';
    if (isEvent && turn?.toUpperCase() === 'END') {
      if (!isDone) kept.push(line);
      isDone = true;
      depth = 0;
      continue;
    }
    if (!depth && !isEvent) {
      if (line) kept.push(line);
      continue;
    }
    if (turn) depth += turn.toUpperCase() === 'BEGIN' ? 1 : -1;
    // Of a series that it was made into, the days that were moved.
    if (isDone) continue;
    const isOurs =
      (depth === 1 && !turn && OURS.test(line)) ||
      (event.location && /^LOCATION\b/i.test(line)) ||
      (event.link && /^URL\b/i.test(line));
    if (line && !isOurs) kept.push(line);
    if (isEvent) kept.push(...lines);
  }
  const all = isDone
    ? kept
    : [
        'BEGIN:VCALENDAR',
        'VERSION:2.0',
        'PRODID:-//Tolvek//Tolvek//EN',
        'BEGIN:VEVENT',
        `UID:${name}`,
        ...lines,
        'END:VEVENT',
        'END:VCALENDAR',
      ];
  return `${all.map(folded).join('\r\n')}\r\n`;
}
