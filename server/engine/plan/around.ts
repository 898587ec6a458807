// What hangs off fixed times and off other work: reminders to leave, follow-up work, and what a task waits for.

import { CHECKPOINT_STATES, type CheckpointState } from '../constants.ts';
import type { Ready } from '../context.ts';
import { between, clockMinute, dayNumber, daysFrom, dayText, weekday } from '../days.ts';
import type { FollowRule, Intent, TaskOut } from '../types.ts';
import {
  fieldsOf,
  finite,
  idText,
  type Loose,
  list,
  max,
  min,
  oneOf,
  positive,
  type Readers,
  record,
  records,
  round,
  text,
} from '../values.ts';
import { INTENT, RELATION, readIntent, readRecurrence } from './intent.ts';
import { daysOf } from './rhythm.ts';
import { taskOf, todayOf, tripsOf } from './task.ts';

/**
 * Derives tasks from things with fixed times, and tells what holds a task or checkpoint up.
 * Requests for a span of days are first cut to a stretch that starts no earlier than today; the
 * occurrences within it are then turned into trips or follow-up work. Follow-up work for timetable
 * entries, goals and single tasks goes through one shared routine, so its ids and deadlines are
 * formed alike. The functions keep no state between calls and return what they derive.
 */
const MOST_ENTRIES = 200;
const MOST_DAYS = 120;
const MOST_RULES = 8;

interface Stretch {
  from: number;
  to: number;
}

/** The days asked for, none before today. */
const stretchOf = (first: unknown, last: unknown, context: Ready): Stretch => {
  // Without a last day the stretch is the first day alone, and a long request is cut at 120 days
  // after its start.
  const from = max(dayNumber(first) ?? todayOf(context), todayOf(context));
  return { from, to: min(dayNumber(last) ?? from, from + MOST_DAYS) };
};

/** The days on which a timetable entry runs. */
const runsOn = (entry: Loose, { from, to }: Stretch): number[] => {
  // An entry with a date runs on that day only, and its weekday and skip list are not consulted.
  // Without one it runs weekly, except on skipped days. The entry's own from and until narrow both
  // kinds.
  const date = dayNumber(entry.date);
  const skip = list(entry.skip);
  const begins = max(from, dayNumber(entry.from) ?? from);
  return daysFrom(begins, min(to, dayNumber(entry.until) ?? to)).filter((day) =>
    date === null ? weekday(day) === entry.day && !skip.includes(dayText(day)) : day === date,
  );
};

/** Reminders to leave for the timetable's entries, and the ways back. Kept-free time has none. */
export const travelFor = (timetable: unknown[], first: unknown, last: unknown, context: Ready): TaskOut[] => {
  const stretch = stretchOf(first, last, context);
  return records(timetable)
    .filter((e) => record(e.travel) && e.kind !== 'protected' && idText(e.id) !== '')
    .slice(0, MOST_ENTRIES)
    .flatMap((entry) => {
      const start = text(entry.start, 5);
      // The raw travel value is passed through readIntent, so that tripsOf gets it in the same
      // form as from any other intent.
      const intent = readIntent({ title: entry.name, kind: 'event', travel: entry.travel });
      if (!intent || clockMinute(start) === null) return [];
      const past = max(0, finite(entry.past) ?? 0);
      // An entry that goes on past midnight ends at 24:00 and keeps the rest in past: 22:00 to
      // 24:00 with 60 past is 180 minutes. Without a readable end an hour is assumed.
      const minutes = clockMinute(entry.end) === null ? 60 : between(start, text(entry.end, 5)) + past;
      const owner = idText(entry.id);
      const to = text(entry.location, 80) || intent.title;
      return runsOn(entry, stretch).flatMap((day) =>
        tripsOf({ id: `${owner}-${dayText(day)}`, owner, to, day, start, minutes }, intent, context),
      );
    });
};

const RULE: Readers<FollowRule> = {
  n: (n) => max(0, round(finite(n) ?? 0)),
  side: RELATION.side,
  days: RELATION.days,
  title: INTENT.title,
  cat: INTENT.cat,
  // Zero stands for no stated length; followAll puts the session length in its place.
  minutes: (minutes) => positive(minutes) ?? 0,
};
/**
 * A rule without a side or a title is dropped, since neither its day nor its task could be made.
 */
const readRule = (value: unknown): FollowRule | null => {
  const rule = fieldsOf(value, RULE);
  return rule?.side && rule.title ? rule : null;
};

/** "Read the paper, the day before each one" as a rule that its occurrences carry. */
export const followRule = (relation: unknown, reading: unknown, hanging: unknown): FollowRule | null => {
  const intent = readIntent(reading);
  // Later spreads win, so the reading's title and category replace any in the relation. The number
  // n becomes part of each task's id, so rules of one owner need different ones.
  return intent && readRule({ ...record(relation), ...intent, minutes: intent.estimateMin, n: hanging });
};

/** The work that each occurrence brings with it; none whose day has gone. */
const followAll = ({ id, follow }: Loose, occurrences: number[], context: Ready): TaskOut[] => {
  const owner = idText(id);
  const rules = owner === '' ? [] : records(follow, MOST_RULES).flatMap((r) => readRule(r) ?? []);
  return occurrences.flatMap((occurrence) =>
    rules.flatMap(({ n, side, days, title, cat, minutes }) => {
      // For an occurrence on 10 March, "before" with 1 day gives work on 9 March, due on the 10th.
      // Work on the day itself or after it gets no deadline.
      const day = side === 'before' ? occurrence - days : occurrence + days;
      if (day < todayOf(context)) return [];
      const due = day < occurrence && { deadline: dayText(occurrence) };
      const intent: Intent = { kind: 'task', title, cat, priority: 2, source: '', ...due };
      // The id is built from owner, occurrence and rule number alone, so working it out again
      // gives the same id for the same work.
      const facts = {
        id: `fo-${owner}-${dayText(occurrence)}-${n}`,
        day,
        minutes: minutes || context.sessionLen,
      };
      return { ...taskOf(intent, context, facts), followOf: owner };
    }),
  );
};

export const followFor = (entries: unknown[], first: unknown, last: unknown, context: Ready): TaskOut[] => {
  // The stretch limits the occurrences and not the work: what follows the last occurrence may fall
  // after the stretch ends.
  const stretch = stretchOf(first, last, context);
  return records(entries)
    .filter((e) => list(e.follow).length > 0)
    .slice(0, MOST_ENTRIES)
    .flatMap((e) => followAll(e, runsOn(e, stretch), context));
};

export const followGoal = (goal: unknown, first: unknown, last: unknown, context: Ready): TaskOut[] => {
  const g = record(goal) ?? {};
  const intent = record(g.intent);
  const rhythm = readRecurrence(intent?.recurrence);
  if (!rhythm) return [];
  const { from, to } = stretchOf(first, last, context);
  // The goal's start is handed to daysOf apart from the stretch, so the rhythm has its own
  // beginning even when only later days are asked for.
  const begun = dayNumber(intent?.startDate) ?? from;
  return followAll(g, daysOf(rhythm, begun, from, min(to, dayNumber(g.endDate) ?? to)), context);
};

export const followTask = (
  id: unknown,
  day: unknown,
  _at: unknown,
  _end: unknown,
  rule: unknown,
  context: Ready,
): TaskOut | null => {
  const occurrence = dayNumber(day);
  // One rule and one occurrence give at most one task; an unreadable day, a dropped rule or work
  // whose day has gone all end as null.
  return (occurrence !== null && followAll({ id, follow: [rule] }, [occurrence], context)[0]) || null;
};

export interface Blocker {
  code: 'task' | 'checkpoint';
  person: string;
  label: string;
}

/**
 * The first thing a task waits for that still holds it back. What names nothing holds nothing back: nobody could
 * ever lift it.
 */
export const blockedBy = (task: unknown, tasks: unknown[], checkpoints: unknown[]): Blocker | null => {
  for (const wait of records(record(task)?.dependsOn)) {
    const ref = idText(wait.ref);
    // The check for an empty ref keeps a wait that names nothing from matching a row that has no
    // id.
    const named = (rows: unknown[]) => records(rows).find(({ id }) => ref !== '' && idText(id) === ref);
    const other = named(tasks);
    // A finished task does not end the search: the same ref is still looked up among the
    // checkpoints, then the next wait is tried.
    if (other && other.status !== 'done')
      return { code: 'task', person: '', label: text(wait.label, 90) || text(other.name, 300) };
    const point = named(checkpoints);
    if (point?.status === 'pending' || point?.status === 'delayed')
      return { code: 'checkpoint', person: text(point.person, 90), label: text(point.deliverable, 90) };
  }
  return null;
};

export const checkpointState = (checkpoint: unknown, today: unknown): CheckpointState => {
  const { status, expectedDate } = record(checkpoint) ?? {};
  const state = oneOf(status, CHECKPOINT_STATES) ?? 'pending';
  const expected = dayNumber(expectedDate) ?? Infinity;
  // Only a pending checkpoint turns into a delayed one, and only from the day after its expected
  // date. Without a readable date it is expected at Infinity and so is never late.
  return state === 'pending' && expected < (dayNumber(today) ?? 0) ? 'delayed' : state;
};
