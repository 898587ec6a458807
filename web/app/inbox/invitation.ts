// Invitations that came by mail. They are the meetings themselves, so they go into the week: an update takes the place of
// what stands there, a cancellation takes it out. Read here and not on the server, in the zone of whoever attends.
import '../../lib/ics-files.ts';
import { t } from '../base/words.ts';
import { noteId } from '../core/ids.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { entryOver } from '../day/timetable.ts';
import { withoutDay } from '../week/import.ts';

const DAY_MS = 86_400_000;
const AHEAD_DAYS = 200;
/** Of the week: one hostile calendar could fill the account until nothing is synchronised any more. */
const MOST_ENTRIES = 100;
const MOST_OCCURRENCES = 500;
const SKIPS_MAX = 60;
/** Of one calendar. More than that is no invitation, and following its rules would hold the page up. */
const MOST_EVENTS = 100;
const END = 'END:VEVENT';

/** Answers of those who were invited. They say nothing of when it is. */
const ANSWERS = ['REPLY', 'REFRESH', 'COUNTER', 'DECLINECOUNTER'];

const mailed = (e: TimetableEntry): boolean => e.source === 'mail';

function firstEvents(text: string): string {
  let at = text.indexOf(END);
  for (let n = 1; n < MOST_EVENTS && at >= 0; n++) at = text.indexOf(END, at + 1);
  return at < 0 ? text : text.slice(0, at + END.length);
}

/** What a calendar is about, and what it wants. */
function headOf(text: string): { method: string; uids: Set<string> } {
  // Long lines are broken, and go on after a blank.
  const lines = text
    .replace(/\r\n?/g, '\n')
    .replace(/\n[ \t]/g, '')
    .split('\n');
  const uids = lines.flatMap((line) => /^UID(?:;[^:]*)?:(.*)$/i.exec(line)?.[1]?.trim() || []);
  const method = lines.map((line) => /^METHOD:\s*(\w+)/i.exec(line)?.[1]).find(Boolean);
  return { method: (method ?? '').toUpperCase(), uids: new Set(uids) };
}

type Group = ReturnType<NonNullable<typeof TOLVEK_ICS>['toTimetable']>['groups'][number];

/** The same on every device that is handed the same invitation: two of them make one meeting. */
function entriesOf({ entries, uid, instead }: Group): TimetableEntry[] {
  return entries.map((e) => {
    const { assumed: _, location: __, skip, ...rest } = e;
    return {
      ...rest,
      id: `mail${noteId([uid, e.date ?? e.day, e.start].join('|')).toString(36)}`,
      name: e.name || t('v2.calendars.busy'),
      source: 'mail',
      ...(skip?.length && { skip: skip.slice(0, SKIPS_MAX) }),
      ...(instead !== null && { instead }),
    };
  });
}

const firstDay = (e: TimetableEntry): string => e.date ?? e.from ?? '';

/** The week with one calendar taken in; the same list when it says nothing that can be followed. */
function takeIn(week: readonly TimetableEntry[], text: string): readonly TimetableEntry[] {
  const ics = globalThis.TOLVEK_ICS;
  const { method, uids } = headOf(text);
  if (!ics || ANSWERS.includes(method)) return week;
  const cancels = method === 'CANCEL';
  const from = Date.now() - DAY_MS;
  // Which day of a series is off is read like any other day.
  const said = cancels ? text.replace(/^STATUS:CANCELLED\s*$/gim, '') : text;
  const { events } = ics.parse(said, { from, to: from + (AHEAD_DAYS + 1) * DAY_MS, most: MOST_OCCURRENCES });
  const followed = events.filter((event) => !event.unsupported);
  const { groups } = ics.toTimetable(followed);

  const days = groups.filter(({ instead }) => instead !== null);
  const parts = new Set(days.map(({ uid }) => uid));
  // An update that can't be followed leaves the meeting as it was.
  const whole = new Set(
    cancels
      ? [...uids].filter((uid) => !parts.has(uid))
      : followed.flatMap(({ uid }) => (parts.has(uid) ? [] : (uid ?? []))),
  );
  let stays = week.filter((e) => !(mailed(e) && e.uid && whole.has(e.uid)));
  for (const { uid, instead } of days)
    stays = stays.flatMap((e) => (mailed(e) && e.uid === uid ? (withoutDay(e, instead as number) ?? []) : e));
  const fresh = cancels ? [] : groups.flatMap(entriesOf);
  const room = Math.max(0, MOST_ENTRIES - stays.filter(mailed).length);
  fresh.sort((a, b) => (firstDay(a) < firstDay(b) ? -1 : 1));
  if (!fresh.length && stays.length === week.length && stays.every((e, i) => e === week[i])) return week;
  return [...stays, ...fresh.slice(0, room)];
}

/** Whether the week changed. What was cleared away because it is over doesn't count: the words beside it still do. */
export function applyInboxCalendar(texts: readonly string[]): boolean {
  const before = S.timetable.filter((e) => !(mailed(e) && entryOver(e)));
  let week: readonly TimetableEntry[] = before;
  for (const text of texts) {
    try {
      week = takeIn(week, firstEvents(text));
    } catch (error) {
      console.debug(error);
    }
  }
  if (week === before && before.length === S.timetable.length) return false;
  S.timetable = [...week];
  save({ edit: false });
  return week !== before;
}
