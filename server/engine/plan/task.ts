// One complete task record, as the application stores it.

import type { Ready } from '../context.ts';
import { between, clockMinute, clockText, DAY_MIN, DAY_MS, dayNumber, dayText } from '../days.ts';
import type { Day, Intent, TaskOut } from '../types.ts';
import { ceil, floor, max, round } from '../values.ts';

/** How far one sitting may stretch before the work is divided. */
const STRETCH = 1.2;
const EVENT_MIN = 60;

export const todayOf = (context: Ready): number => dayNumber(context.today)!;

/** The instant of a new record. Without `now` it is the day's, never 0, which would mean "asked to the front". */
export const instantOf = (context: Ready): number => context.now ?? todayOf(context) * DAY_MS;

/** Whether an hour of a day has gone by. Without `now`, none of today's has. */
export const isOver = (day: Day | null, clock = '24:00', { today, nowHhmm = '' }: Ready): boolean =>
  `${day} ${clock}` < `${today} ${nowHhmm}`;

export const sittingsOf = (minutes: number, sitting: number): number => {
  return minutes <= sitting * STRETCH ? 1 : ceil(minutes / sitting);
};

/** A reading less some of what was said with it: preparing for an exam has not the exam's own hour. */
export const without = (intent: Intent, ...said: (keyof Intent)[]): Intent => {
  return Object.fromEntries(
    Object.entries(intent).filter(([key]) => !(said as string[]).includes(key)),
  ) as unknown as Intent;
};

export interface TaskFacts {
  id?: string;
  name?: string;
  kind?: TaskOut['kind'];
  minutes?: number;
  sittings?: number; // when it was dealt out: whole sittings, whatever was said
  day?: number | null;
  said?: Intent; // what it comes from, where only a part of that holds for it
}

export const taskOf = (intent: Intent, context: Ready, facts: TaskFacts = {}): TaskOut => {
  const today = todayOf(context);
  const timed = intent.at !== undefined;
  const sitting = context.sessionLen;
  const kind = facts.kind ?? intent.kind;
  const length = timed && intent.endAt ? between(intent.at!, intent.endAt) : intent.estimateMin;
  const usual = kind === 'event' ? EVENT_MIN : sitting;
  const dealt = facts.sittings && facts.sittings * sitting;
  const minutes = max(1, round(facts.minutes ?? dealt ?? length ?? usual));
  const sittings = timed ? 1 : (facts.sittings ?? sittingsOf(minutes, sitting));
  const day = facts.day === undefined ? saidDay(intent, today) : facts.day;
  const planned = day === null ? null : max(day, today);
  const created = instantOf(context);
  const attended = kind === 'event' && planned !== null;
  const window = intent.windows?.find((w) => w.from !== '' || w.to !== '');
  const { dueAt, dependsOn, travel, link, meeting, note } = intent;
  return {
    id: facts.id ?? context.uid(),
    name: facts.name ?? intent.title,
    cat: intent.cat,
    priority: intent.priority,
    status: 'queued',
    created,
    fromAI: true,
    kind,
    intent: facts.said ?? intent,
    len: sittings === 1 ? minutes : sitting,
    sessionsLeft: sittings,
    sessionsTotal: sittings,
    sessionsDone: 0,
    blockMin: null,
    estMode: sittings === 1 ? 'sessions' : 'hours',
    estMin: minutes,
    estSessions: sittings,
    estAt: created,
    origMin: minutes,
    day: planned === null ? null : dayText(planned),
    snoozeUntil: planned !== null && planned > today ? dayText(planned) : null,
    deadline: attended ? dayText(planned) : (intent.deadline ?? null),
    dueAt,
    ...(timed && { at: intent.at, fixed: true, pinned: true, ...(intent.endAt && { fixedEnd: true }) }),
    ...(attended && { fixed: true }),
    anchor: intent.windows?.find((w) => w.anchor)?.anchor,
    win: window && { from: window.from || null, to: window.to || null, hard: window.hard },
    dependsOn,
    travelMin: (!timed && travel?.minutes) || undefined,
    link,
    meeting,
    note,
  };
};

/** The first day that work on it may have: the one that was said, and none before today. */
export const startOf = (intent: Intent, context: Ready): number =>
  max(todayOf(context), dayNumber(intent.startDate) ?? 0);

/** The day a thing was said for; a clock time alone means today. */
export const saidDay = (intent: Intent, today: number): number | null => {
  return dayNumber(intent.startDate) ?? (intent.at ? (dayNumber(intent.deadline) ?? today) : null);
};

export interface Trip {
  id: string; // what it belongs to
  owner: string; // what must still be there for it to make sense
  to: string;
  day: number;
  start: string;
  minutes: number; // of the thing itself
}

/** The reminders around something attended: when to leave, and the way back. */
export const tripsOf = (trip: Trip, { travel, ...intent }: Intent, context: Ready): TaskOut[] => {
  if (!travel) return [];
  const { kind, title, cat, priority, source } = intent;
  const way = (id: string, at: number, minutes: number, more: Partial<TaskOut>): TaskOut => {
    const day = trip.day + floor(at / DAY_MIN);
    const plain: Intent = { kind, title, cat, priority, source, at: clockText(at) };
    const task = taskOf(plain, context, { id, name: '', kind: 'travel', minutes: max(5, minutes), day });
    return { ...task, day: dayText(day), travelFor: trip.owner, travelTo: trip.to, ...more };
  };
  const { minutes, buffer } = travel;
  const start = clockMinute(trip.start) ?? 0;
  const there = { arriveBy: trip.start, ...(minutes === 0 && { arriveOnly: true as const }) };
  const trips = [way(`tv-${trip.id}`, start - minutes - buffer, minutes + buffer, there)];
  if (minutes > 0) trips.push(way(`tb-${trip.id}`, start + trip.minutes, minutes, { back: true }));
  // A reminder whose minute has passed reminds of nothing.
  return trips.filter((t) => !isOver(t.day, t.arriveBy ?? t.at, context));
};
