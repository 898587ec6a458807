// What somebody asked to be told is told at its moment, by itself: whoever works, rests or sleeps, here or on another
// device. The page asks this when it lays reminders and when one comes, the server when it sends one.

const MIN = 60_000;

/** What a reminder is about, as its tag says. */
export interface About {
  kind: 'fixed' | 'task' | 'routine' | 'dose' | 'move';
  id: string;
  day: string;
  time: string;
}

const TAGS: readonly (readonly [About['kind'], RegExp])[] = [
  ['dose', /^med\|(?<id>.+)\|(?<day>[\d-]{10})\|(?<time>\d\d:\d\d)(?:\|f)?$/],
  ['fixed', /^(?:fx|lv\|f)\|(?<id>.+?)\|(?<day>\d{4}-\d\d-\d\d)(?:\|\d+)?$/],
  ['routine', /^(?:rt\|(?<id>.+)\|\d\|\d+|care\|meal\|(?<meal>.+)\|(?<day>[\d-]{10}))$/],
  ['task', /^(?:(?:task|later|lv\|t)\|(?<id>.+)\|[\w-]+|tolvek-ch-(?<of>.+))$/],
  ['move', /^care\|move\|(?<day>[\d-]{10})$/],
];

/** Nothing: it stands for itself. */
export function aboutOf(tag: string): About | null {
  for (const [kind, tags] of TAGS) {
    const found = tags.exec(tag)?.groups;
    if (found) {
      const { id, meal, of, day = '', time = '' } = found;
      return { kind, id: id ?? meal ?? of ?? '', day, time };
    }
  }
  return null;
}

/** Tags travel, so they are written with few characters. What they name is, too, where the two are compared. */
export const tagText = (text: unknown): string => String(text).replace(/[^\w|:.-]/g, '_');

/** What page and server each know of somebody. */
export interface Hearing {
  /** They want notices, and may have them. */
  on: boolean;
  /** Whether a moment lies in the quiet hours of somebody with extra protection. */
  quietAt(at: number): boolean;
  /** Whether what it is about is still open at that moment. */
  stillDue(about: About, at: number): boolean;
}

export interface Reminder {
  at: number;
  tag: string;
  /** It is said late up to then: a dose while it is asked about, when to leave while one can. */
  until?: number;
}

/** A browser lets a page in the background look at the clock once a minute: so long after its moment nothing is missed. */
export const ON_TIME_MS = 2 * MIN;
/** A program or a server that was down catches up with so much. */
export const DOWN_MS = 10 * MIN;
/** After that nobody is asked about a dose any more: taking it then is for a leaflet or a doctor to say. */
export const DOSE_MS = 120 * MIN;

/** Until when a dose is asked about. `at`: when it is asked about first, or again after a snooze. */
export const doseUntil = (dose: number, at: number): number => Math.max(dose + DOSE_MS, at + DOWN_MS);

/** `late`: how long after its moment a reminder may still be said by who asks. */
export function isTold({ at, tag, until = 0 }: Reminder, now: number, late: number, who: Hearing): boolean {
  const about = aboutOf(tag);
  if (!who.on || (about && !who.stillDue(about, at))) return false;
  // What the body needs comes at any hour.
  if (about?.kind !== 'dose' && who.quietAt(at)) return false;
  return now - at <= late || now < until;
}

/** Many never say that they are up, so it ends by itself. */
const SLEEP_MS = 12 * 60 * MIN;

/** Whether somebody has said good night and not yet that they are up. It holds back only what nobody chose a moment for. */
export const isAsleep = (sleptAt: unknown, now: number): boolean =>
  typeof sleptAt === 'number' && sleptAt <= now && now - sleptAt < SLEEP_MS;
