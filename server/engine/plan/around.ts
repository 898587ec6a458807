// What hangs off fixed times and off other work: reminders to leave, follow-up work, and what a task waits for.

import { CATS, CHECKPOINT_STATES, type CheckpointState } from '../constants.ts';
import type { Ready } from '../context.ts';
import { clockMinute, dayNumber, dayText, weekday } from '../days.ts';
import type { FollowRule, Intent, TaskOut } from '../types.ts';
import { finite, idText, type Loose, list, oneOf, positive, record, records, text } from '../values.ts';
import { readIntent, readRecurrence, readRelation } from './intent.ts';
import { daysOf } from './rhythm.ts';
import { between, taskOf, todayOf, tripsOf } from './task.ts';

const MOST_ENTRIES = 200;
const MOST_DAYS = 120;

interface Stretch {
  from: number;
  to: number;
}

/** The days asked for, none before today. */
function stretchOf(first: unknown, last: unknown, context: Ready): Stretch {
  const from = Math.max(dayNumber(first) ?? todayOf(context), todayOf(context));
  return { from, to: Math.min(dayNumber(last) ?? from, from + MOST_DAYS) };
}

/** The days on which a timetable entry runs. */
function runsOn(entry: Loose, { from, to }: Stretch): number[] {
  const date = dayNumber(entry.date);
  if (date !== null) return from <= date && date <= to ? [date] : [];
  const skip = new Set(list(entry.skip));
  const begins = dayNumber(entry.from) ?? from;
  const ends = dayNumber(entry.until) ?? to;
  const days: number[] = [];
  for (let day = Math.max(from, begins); day <= Math.min(to, ends); day++) {
    if (weekday(day) === entry.day && !skip.has(dayText(day))) days.push(day);
  }
  return days;
}

/** Reminders to leave for the timetable's entries, and the ways back. Kept-free time has none. */
export function travelFor(timetable: unknown[], first: unknown, last: unknown, context: Ready): TaskOut[] {
  const stretch = stretchOf(first, last, context);
  return records(timetable)
    .filter((e) => record(e.travel) && e.kind !== 'protected' && idText(e.id) !== '')
    .slice(0, MOST_ENTRIES)
    .flatMap((entry) => {
      const start = text(entry.start, 5);
      const intent = readIntent({ title: entry.name, kind: 'event', travel: entry.travel });
      const { travel } = intent ?? {};
      if (!intent || !travel || clockMinute(start) === null) return [];
      const minutes = clockMinute(entry.end) === null ? 60 : between(start, text(entry.end, 5));
      const owner = idText(entry.id);
      const to = text(entry.location, 80) || intent.title;
      return runsOn(entry, stretch).flatMap((day) =>
        tripsOf({ id: `${owner}-${dayText(day)}`, owner, to, day, start, minutes }, travel, intent, context),
      );
    });
}

/** "Read the paper, the day before each one" as a rule that its occurrences carry. */
export function followRule(relation: unknown, reading: unknown, hanging: unknown): FollowRule | null {
  const rel = readRelation(relation);
  const intent = readIntent(reading);
  if (!rel || !intent) return null;
  const { side, days } = rel;
  return {
    n: Math.max(0, Math.round(finite(hanging) ?? 0)),
    side,
    days,
    title: intent.title,
    cat: intent.cat,
    minutes: intent.estimateMin ?? 0,
  };
}

function readRule(value: unknown): FollowRule | null {
  const r = record(value);
  const rel = readRelation(r);
  const title = text(r?.title, 300).trim();
  if (!r || !rel || title === '') return null;
  const { side, days } = rel;
  const cat = oneOf(r.cat, CATS) ?? 'Other';
  return { n: finite(r.n) ?? 0, side, days, title, cat, minutes: positive(r.minutes) ?? 0 };
}

/** The work of one rule for one occurrence; null when its day has gone. */
function follow(owner: string, occurrence: number, rule: FollowRule, context: Ready): TaskOut | null {
  const day = rule.side === 'before' ? occurrence - rule.days : occurrence + rule.days;
  if (day < todayOf(context)) return null;
  const intent: Intent = {
    kind: 'task',
    title: rule.title,
    cat: rule.cat,
    priority: 2,
    source: '',
    ...(rule.side === 'before' && rule.days > 0 && { deadline: dayText(occurrence) }),
  };
  const id = `fo-${owner}-${dayText(occurrence)}-${rule.n}`;
  const minutes = rule.minutes || context.sessionLen;
  return { ...taskOf(intent, context, { id, day, minutes }), followOf: owner };
}

function followAll(owner: unknown, rules: unknown, days: number[], context: Ready): TaskOut[] {
  const id = idText(owner);
  if (id === '') return [];
  const read = records(rules).flatMap((r) => readRule(r) ?? []);
  return days.flatMap((day) => read.flatMap((rule) => follow(id, day, rule, context) ?? []));
}

export function followFor(entries: unknown[], first: unknown, last: unknown, context: Ready): TaskOut[] {
  const stretch = stretchOf(first, last, context);
  return records(entries)
    .filter((e) => list(e.follow).length > 0)
    .slice(0, MOST_ENTRIES)
    .flatMap((e) => followAll(e.id, e.follow, runsOn(e, stretch), context));
}

export function followGoal(goal: unknown, first: unknown, last: unknown, context: Ready): TaskOut[] {
  const g = record(goal);
  const rhythm = readRecurrence(record(g?.intent)?.recurrence);
  if (!g || !rhythm) return [];
  const { from, to } = stretchOf(first, last, context);
  const begun = dayNumber(record(g.intent)?.startDate) ?? from;
  const until = dayNumber(g.endDate) ?? to;
  return followAll(g.id, g.follow, daysOf(rhythm, begun, from, Math.min(to, until)), context);
}

export function followTask(id: unknown, day: unknown, rule: unknown, context: Ready): TaskOut | null {
  const occurrence = dayNumber(day);
  const read = readRule(rule);
  const owner = idText(id);
  return occurrence === null || !read || owner === '' ? null : follow(owner, occurrence, read, context);
}

export interface Blocker {
  code: 'task' | 'checkpoint';
  person: string;
  label: string;
}

/**
 * The first thing a task waits for that still holds it back. What names nothing holds nothing back: nobody could
 * ever lift it.
 */
export function blockedBy(task: unknown, tasks: unknown[], checkpoints: unknown[]): Blocker | null {
  for (const wait of records(record(task)?.dependsOn)) {
    const ref = idText(wait.ref);
    if (ref === '') continue;
    const other = records(tasks).find((t) => idText(t.id) === ref);
    if (other && other.status !== 'done') {
      return { code: 'task', person: '', label: text(wait.label, 90) || text(other.name, 300) };
    }
    const point = records(checkpoints).find((c) => idText(c.id) === ref);
    if (point && (point.status === 'pending' || point.status === 'delayed')) {
      return { code: 'checkpoint', person: text(point.person, 90), label: text(point.deliverable, 90) };
    }
  }
  return null;
}

export function checkpointState(checkpoint: unknown, today: unknown): CheckpointState {
  const c = record(checkpoint);
  const status = oneOf(c?.status, CHECKPOINT_STATES) ?? 'pending';
  const expected = dayNumber(c?.expectedDate);
  const now = dayNumber(today);
  return status === 'pending' && expected !== null && now !== null && expected < now ? 'delayed' : status;
}
