// An intent as it comes back from outside: only what has the right form is kept, so that every plan can rely on it.

import { CATS, CUES, KINDS, PERIODS, RHYTHMS, SHAPES } from '../constants.ts';
import { clockMinute, cutoffMinute, dayNumber } from '../days.ts';
import type { Intent, Recurrence, Relation, Requirement } from '../types.ts';
import {
  fieldsOf,
  finite,
  idText,
  type Loose,
  list,
  min,
  oneOf,
  positive,
  type Readers,
  record,
  records,
  round,
  text,
  within,
} from '../values.ts';

const MOST_MINUTES = 1_000_000;
const MOST_THINGS = 10_000_000;
const MOST_ROWS = 8;
const MOST_STEPS = 6;
const MOST_EXCEPTIONS = 31;

const day = (value: unknown): string | null => (dayNumber(value) === null ? null : (value as string));
const clock = (value: unknown): string | null => (clockMinute(value) === null ? null : (value as string));
/**
 * Gives a plain boolean, for fields that must hold one; `flag` below gives null instead of false.
 */
const isSet = (value: unknown): boolean => value === true;
const flag = (value: unknown): true | null => (value === true ? true : null);
const among =
  <T extends string>(known: readonly T[]) =>
  (value: unknown): T | null =>
    oneOf(value, known);
const words = (most?: number) => (value: unknown) => text(value, most) || null;
/**
 * Larger numbers are cut to the ceiling, not refused; what `positive` turns down is passed on as
 * it came back.
 */
const upTo = (most: number) => (value: unknown) => {
  const n = positive(value);
  return n && min(n, most);
};
/**
 * Anything that is no finite number becomes `missing`; the rest is rounded and clamped, so -3
 * gives 0 and 2.6 gives 3.
 */
const whole = (missing: number, most: number) => (value: unknown) =>
  within(round(finite(value) ?? missing), 0, most);
/** A whole number from -1, which counts from the end, to the last there is; never 0. */
const nth = (least: number, most: number) => (value: unknown) =>
  Number.isInteger(value) && value !== 0 && within(value as number, least, most) === value ? value : null;
/**
 * An empty list becomes null, so readers of an intent have one form of "nothing" to test for.
 */
const some = <T>(all: T[]): T[] | null => (all.length > 0 ? all : null);
/** The sound rows of a list. */
const rows =
  <T>(read: (row: Loose) => T | null, most = MOST_ROWS) =>
  (value: unknown): T[] | null =>
    some(
      records(value, 100)
        .flatMap((row) => read(row) ?? [])
        .slice(0, most),
    );

const REQUIREMENT: Readers<Requirement> = {
  // An unknown shape is read as sessions, so the other figures of the requirement are still kept.
  shape: (shape) => oneOf(shape, SHAPES) ?? 'sessions',
  period: among(PERIODS),
  minutesPerOccurrence: upTo(1440),
  occurrencesPerPeriod: upTo(MOST_THINGS),
  apart: upTo(1440),
  targetOccurrences: upTo(10_000),
  quantity: upTo(MOST_THINGS),
  unit: words(60),
  totalMinutes: upTo(MOST_MINUTES),
  maxPerPeriod: upTo(MOST_THINGS),
};
export const readRequirement = (value: unknown) => fieldsOf(value, REQUIREMENT);

const RECURRENCE: Readers<Recurrence> = {
  freq: among(RHYTHMS),
  interval: nth(1, 1000),
  // Duplicates go, and so does whatever is not a whole number from 0 to 6: [1, 1, 8] leaves [1].
  days: (days) =>
    some([...new Set(list(days).filter((d): d is number => Number.isInteger(d) && 0 <= +d! && +d! <= 6))]),
  nth: nth(-1, 4),
  monthDay: nth(-1, 31),
  // Dates that do not exist are dropped one by one, and the others stay.
  except: (days) => some(list(days, MOST_EXCEPTIONS).flatMap((d) => day(d) ?? [])),
};
/**
 * Without a known frequency the other fields mean nothing, so the whole recurrence is dropped.
 */
export const readRecurrence = (value: unknown): Recurrence | null => {
  const recurrence = fieldsOf(value, RECURRENCE);
  return recurrence?.freq ? recurrence : null;
};

export const RELATION: Readers<Relation> = {
  side: among(['before', 'after']),
  days: whole(1, 60),
  each: isSet,
};
/**
 * The side decides whether work goes before or after, so a relation without it is refused.
 */
export const readRelation = (value: unknown): Relation | null => {
  const relation = fieldsOf(value, RELATION);
  return relation?.side ? relation : null;
};

export const INTENT: Readers<Intent> = {
  kind: (kind) => oneOf(kind, KINDS) ?? 'task',
  title: (title) => text(title, 300).trim(),
  cat: (cat) => oneOf(cat, CATS) ?? 'Other',
  // Only the numbers 1 and 3 themselves are kept; a text such as "1" falls back to 2.
  priority: (priority) => (priority === 1 || priority === 3 ? priority : 2),
  source: (source) => text(source),
  // At least one: anything less would end before it began.
  estimateMin: (minutes) => positive(minutes) && within(round(minutes as number), 1, MOST_MINUTES),
  requirement: readRequirement,
  recurrence: readRecurrence,
  startDate: day,
  onDay: flag,
  deadline: day,
  endDate: day,
  dueAt: (due) => (cutoffMinute(due) === null ? null : text(due, 16)),
  // Midnight at the end of a day cannot be a start, so it is refused here, while `endAt` has no
  // such exception.
  at: (at) => (at === '24:00' ? null : clock(at)),
  endAt: clock,
  windows: rows((w) =>
    fieldsOf(w, {
      from: (from) => clock(from) ?? '',
      to: (to) => clock(to) ?? '',
      hard: isSet,
      anchor: among(CUES),
    }),
  ),
  dependsOn: rows((d) => {
    // One of the two is enough: a label alone names something that has no record yet. A row with
    // neither is dropped.
    const [ref, label] = [idText(d.ref).slice(0, 40), text(d.label, 90)];
    return ref || label ? { ref, label, kind: text(d.kind, 24) || 'task' } : null;
  }),
  condition: words(400),
  travel: (value) => {
    // The two parts are clamped separately, and a journey of 0 minutes in all is treated as none.
    const travel = fieldsOf(value, { minutes: whole(0, 1440), buffer: whole(0, 240) });
    return travel && travel.minutes + travel.buffer > 0 ? travel : null;
  },
  protect: flag,
  link: words(2000),
  meeting: words(2000),
  note: words(),
  steps: rows((s) => {
    // The text is cut to 90 characters before it is trimmed; a step without a name is left out
    // together with its date.
    const name = text(s.name, 90).trim();
    return name ? { name, due: day(s.due) } : null;
  }, MOST_STEPS),
  decompose: flag,
  follow: rows((f) => {
    const rel = readRelation(f.rel);
    // Clearing `follow` here stops the recursion after one level: follow-up work cannot bring
    // follow-up work of its own. `readIntent` is declared further down, which is fine because this
    // runs only when an intent is read.
    const intent = readIntent({ ...record(f.intent), follow: null });
    return rel && intent && { rel, intent };
  }),
};
/** Null without a title. */
export const readIntent = (value: unknown): Intent | null => {
  const intent = fieldsOf(value, INTENT);
  // The title was trimmed by its reader, so one made of blanks counts as missing too.
  return intent?.title ? intent : null;
};
