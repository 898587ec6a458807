// Which open work and which fixed sessions the words of a change name.
import { todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { editKey, fixedEdited } from '../day/fixed-edits.ts';
import type { ShownEntry } from '../day/shown.ts';
import { beginningOn, comingOf, entryOver, keptFree } from '../day/timetable.ts';
import { isOpen } from '../tasks/measures.ts';

/** What a change says of the thing it means. */
export interface Naming {
  target?: string;
  targetDate?: Day;
}

const LEFT_OUT = new Set(['my', 'the', 'an', 'to', 'on', 'at', 'session', 'appointment']);

/** The words that tell one name from another. */
export const norm = (text: string | undefined): string[] =>
  (text ?? '')
    .toLowerCase()
    .split(/[^\p{L}\p{N}]+/u)
    .filter((word) => word.length > 1 && !LEFT_OUT.has(word));

/** Where a task stands. One whose day has gone is on today. */
export function standsOn(task: TaskRecord): Day {
  const today = todayStr();
  const day = task.day || task.snoozeUntil || task.deadline;
  return day && day > today ? day : today;
}

const LEAST = 0.5;

/** The open tasks that the words fit best; several when they fit equally. */
export function findTargets({ target, targetDate }: Naming): TaskRecord[] {
  const said = norm(target);
  const scored = S.tasks.filter(isOpen).map((task) => {
    const name = norm(task.name);
    const share = said.filter((word) => name.includes(word)).length / said.length;
    // A day alone names nothing: it only tells apart what the words name.
    const day = share > 0 && targetDate !== undefined && standsOn(task) === targetDate;
    return { task, score: share + (day ? 0.5 : 0) };
  });
  const best = Math.max(LEAST, ...scored.map(({ score }) => score || 0));
  const named = scored.filter(({ score }) => score === best).map(({ task }) => task);
  // "Leave for the dentist" has the words of the dentist too, and goes where it goes.
  const things = named.filter((task) => task.kind !== 'travel');
  return things.length ? things : named;
}

const plurals = (...words: string[]) =>
  new Set(words.flatMap((word) => [word, word.endsWith('s') ? `${word}es` : `${word}s`]));

/** "Lectures" and "lecture", "classes" and "class". */
const stem = (word: string): string => word.replace(/(ss)es$|(?<!s)s$/, '$1');

/** Words for a session of any name. */
const ANY_SERIES = new Set([
  ...plurals('lecture', 'class', 'seminar', 'session', 'meeting', 'event'),
  'all',
  'every',
  'each',
]);
const ANY_SESSION = new Set([
  ...plurals('lecture', 'class', 'seminar', 'session', 'meeting', 'event', 'tutorial', 'lab', 'lesson'),
  ...plurals('practical', 'workshop'),
  'school',
  'uni',
]);

export const saysSession = ({ target }: Naming): boolean => norm(target).some((w) => ANY_SESSION.has(w));

/** Whether the words hold one of a name's own, and not only what any session is called. */
export function isNamed(name: string, words: string): boolean {
  const said = norm(words)
    .filter((word) => !ANY_SERIES.has(word))
    .map(stem);
  return norm(name).some((word) => said.includes(stem(word)));
}

/** One entry for each calendar and name that the words name. What has ended for good is not meant. */
export function findFixedTargets({ target }: Naming): ShownEntry[] {
  const said = norm(target).filter((word) => !ANY_SERIES.has(word));
  if (!said.length) return [];
  const found = new Map<string, ShownEntry>();
  for (const stored of S.timetable) {
    const entry = entryOver(stored) ? null : fixedEdited(comingOf(stored));
    if (!entry) continue;
    const name = norm(entry.name);
    const key = editKey(entry);
    if (!found.has(key) && said.every((word) => name.includes(word))) found.set(key, entry);
  }
  return [...found.values()];
}

/** The sessions of the day said that the words name. "The lecture" may be one of any name. */
export function fixedOnDay({ target, targetDate }: Naming): ShownEntry[] {
  if (!targetDate) return [];
  const all = beginningOn(targetDate).filter((entry) => !keptFree(entry));
  const said = norm(target);
  const own = said.filter((word) => !ANY_SESSION.has(word));
  if (own.length) {
    return all.filter((entry) => {
      const name = norm(entry.name);
      return own.every((word) => name.includes(word));
    });
  }
  // A seminar by that name rather than the lecture of the same day.
  const stems = new Set(said.map(stem));
  const called = all.filter((entry) => norm(entry.name).some((word) => stems.has(stem(word))));
  return called.length ? called : all;
}

/** Words for whatever is fixed on a day. */
const ANY_EVENT = new Set(['event', 'appointment', 'all', 'every', 'each']);

/** The appointments of the day said that the words name, or all of them: "cancel my appointments tomorrow". */
export function eventsOnDay({ target, targetDate }: Naming): TaskRecord[] {
  if (!target || !targetDate) return [];
  const said = norm(target).map(stem);
  const all = S.tasks.filter(
    (task) => isOpen(task) && task.kind === 'event' && standsOn(task) === targetDate,
  );
  if (said.every((word) => ANY_EVENT.has(word))) return all;
  return all.filter((task) => {
    const name = norm(task.name).map(stem);
    return said.every((word) => name.includes(word));
  });
}
