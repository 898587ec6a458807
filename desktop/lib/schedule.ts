// Which reminders and alarms are kept, and which are due.
import { clean, isRecord } from './plain.ts';

/** So late a thing may still be said. After that it is noise. */
export const GRACE = 10 * 60_000;
const MAX_NOTES = 500;
const MAX_ALARMS = 100;
/** What a system's timers can carry. */
const LONGEST_WAIT = 6 * 3_600_000;
/** Asked for so shortly after it passed, an alarm is meant for now. */
const JUST_PASSED = 30_000;

export interface Note {
  /** The application's own, by which it takes the note back. */
  id: number;
  title: string;
  body: string;
  at: number;
}

export interface Alarm {
  /** What makes two requests the same alarm. */
  key: string;
  at: number;
  message: string;
}

const soonest = (a: { at: number }, b: { at: number }) => a.at - b.at;

/** A moment that has crossed from one process to another: a date, its number or its text. */
function momentOf(value: unknown, now: number): number {
  if (value === undefined || value === null) return now;
  return value instanceof Date || typeof value === 'string' || typeof value === 'number'
    ? new Date(value).getTime()
    : Number.NaN;
}

export function noteFrom(given: unknown, now: number): Note | null {
  if (!isRecord(given)) return null;
  const id = typeof given['id'] === 'number' || typeof given['id'] === 'string' ? Number(given['id']) : NaN;
  const at = momentOf(isRecord(given['schedule']) ? given['schedule']['at'] : undefined, now);
  if (!Number.isFinite(id) || !Number.isFinite(at)) return null;
  return { id: Math.trunc(id), title: clean(given['title'], 200), body: clean(given['body'], 500), at };
}

const listed = (given: unknown): unknown[] => (Array.isArray(given) ? given : []);

export function scheduleNotes(notes: readonly Note[], given: unknown, now: number): Note[] {
  const kept = new Map(notes.map((note) => [note.id, note]));
  for (const one of listed(given)) {
    const note = noteFrom(one, now);
    if (note) kept.set(note.id, note);
  }
  return [...kept.values()].sort(soonest).slice(0, MAX_NOTES);
}

export function cancelNotes(notes: readonly Note[], given: unknown): Note[] {
  const gone = new Set(listed(given).map((one) => (isRecord(one) ? Number(one['id']) : NaN)));
  return notes.filter(({ id }) => !gone.has(id));
}

const isWhole = (n: number, max: number) => Number.isInteger(n) && n >= 0 && n <= max;

/** When the clock next reads that time: on the calendar, so that a night of 23 hours is one night. */
export function nextAt(hour: unknown, minutes: unknown, now: number): number | null {
  const given = [hour, minutes].map((x) =>
    typeof x === 'number' || typeof x === 'string' ? Number(x) : NaN,
  );
  const [h = NaN, m = NaN] = given;
  if (!isWhole(h, 23) || !isWhole(m, 59)) return null;
  const today = new Date(now);
  const on = (days: number) =>
    new Date(today.getFullYear(), today.getMonth(), today.getDate() + days, h, m).getTime();
  return now - on(0) >= JUST_PASSED ? on(1) : on(0);
}

/** Of too many the soonest stay: the others are asked for again before their time. */
export const keepAlarms = (alarms: readonly Alarm[]): Alarm[] =>
  [...alarms].sort(soonest).slice(0, MAX_ALARMS);

export function addAlarm(
  alarms: readonly Alarm[],
  given: unknown,
  now: number,
): { alarms: Alarm[]; made: Alarm | null } {
  const asked = isRecord(given) ? given : {};
  const at = nextAt(asked['hour'], asked['minutes'], now);
  if (at === null) return { alarms: [...alarms], made: null };
  const message = clean(asked['message'], 120);
  const made = { key: `${at}|${message}`, at, message };
  return { alarms: keepAlarms([...alarms.filter(({ key }) => key !== made.key), made]), made };
}

export const SNOOZE = 5 * 60_000;

export const snoozed = (message: string, now: number): Alarm => ({
  key: `snooze|${now}`,
  at: now + SNOOZE,
  message,
});

/** What is neither ringing nor ahead was missed too long ago. */
export const due = <T extends { at: number }>(
  list: readonly T[],
  now: number,
): { rings: T[]; ahead: T[] } => ({
  rings: list.filter(({ at }) => at <= now && now - at <= GRACE).sort(soonest),
  ahead: list.filter(({ at }) => at > now),
});

export function nextWait(list: readonly { at: number }[], now: number): number | null {
  if (!list.length) return null;
  return Math.min(LONGEST_WAIT, Math.max(0, Math.min(...list.map(({ at }) => at)) - now));
}

/** Of what a file holds, the records that fit. */
export const notesIn = (file: unknown): Note[] =>
  scheduleNotes(
    [],
    listed(file)
      .filter(isRecord)
      .filter(({ at }) => typeof at === 'number')
      .map((note) => ({ ...note, schedule: { at: note['at'] } })),
    0,
  );

export const alarmsIn = (file: unknown): Alarm[] =>
  keepAlarms(
    listed(file)
      .filter(isRecord)
      .filter(({ key, at }) => typeof key === 'string' && Number.isFinite(at))
      .map(({ key, at, message }) => ({ key: String(key), at: at as number, message: clean(message, 120) })),
  );
