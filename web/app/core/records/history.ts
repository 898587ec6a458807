// What was done: sittings, pauses, readings against limits, evening lines, counters and achievements.

import { validDay } from '../../base/days.ts';
import { isRecord, type Plain } from '../../base/records.ts';
import type { Day, Instant, Tombstone } from '../plain.ts';
import { cut, fieldsOf, held, holdFields, id, instant, over, records } from './hold.ts';

export interface LogEntry {
  at: Instant;
  /** Missing on older rows: `at` less the minutes. */
  start?: Instant;
  mins: number;
  cat?: string;
  /** Told afterwards, not timed. */
  late?: boolean;
  /** Stepped out of, or timed beside the same work: its minutes count, but no sitting was finished. */
  unfinished?: boolean;
  /** Minutes that the device slept. They are no work where another device booked the same session. */
  away?: number;
  /** How far the server's clock was ahead of the one that it was timed by, where that was wrong. */
  off?: number;
}

export interface FeedEntry {
  nm: string;
  cat?: string;
  mins: number;
  at: Instant;
  start?: Instant;
  partial?: boolean;
  late?: boolean;
  away?: number;
  off?: number;
}

export interface PauseEntry {
  at: Instant;
  reason: string | null;
  /** True when the person kept going and no pause happened. */
  resumed: boolean;
  note?: string;
}

export interface UsageEntry {
  id: string;
  day: Day;
  amount: number;
  at: Instant;
}

export interface Reflection {
  day: Day;
  note: string | null;
  at: Instant;
}

export interface AchievementRecord {
  id: string;
  /** The day on which it was reached. */
  at?: Day;
  /** Its words as they read then, for a build that no longer knows it, and its icon. */
  t?: string;
  ic?: string;
  [more: string]: unknown;
}

export interface MemoryCounters {
  sessions: number;
  focusMin: number;
  done: number;
  starts: number;
  lapses: number;
  returns: number;
  byCat: Record<string, number>;
}

export interface Risk {
  deadline: Day;
  shortfallMin: number;
  days?: number;
  names?: string[];
}

export const LOG_MAX = 2000;
export const FEED_MAX = 40;
export const PAUSES_MAX = 100;
export const ATTENDANCE_MAX = 400;
export const USAGE_MAX = 2000;
export const REFLECTIONS_MAX = 120;

/** Entries with a moment; the minutes of those that have any are a number. */
export function moments<T extends { at: Instant }>(value: unknown): T[] {
  const out: Plain[] = [];
  for (const x of records(value)) {
    const at = instant(x.at);
    if (!at) continue;
    if (x.at !== at) x.at = at;
    if (x.mins !== undefined && !Number.isFinite(x.mins)) x.mins = held(x.mins, 0, 1e6);
    out.push(x);
  }
  return out as unknown as T[];
}

const LOGGED = fieldsOf<FeedEntry>({
  nm: 'text',
  cat: 'text',
  start: 'number',
  partial: 'yes',
  late: 'yes',
  away: 'number',
  off: 'number',
});

/** Sittings: each with its minutes, and what it was as text. */
export function sittings<T extends LogEntry>(value: unknown): T[] {
  const all = moments<T>(value);
  for (const x of all) {
    x.mins ??= 0;
    holdFields(x as unknown as Plain, LOGGED);
  }
  return all;
}

/** The newest ones by name: without one there is nothing to show. */
export const coerceFeed = (value: unknown): FeedEntry[] =>
  sittings<FeedEntry>(value)
    .filter(({ nm }) => nm !== undefined)
    .slice(0, FEED_MAX);

/** Readings against limits that still stand: a removed limit takes those up to its removal with it. */
export function coerceUsage(value: unknown, usageGone: readonly Tombstone[]): UsageEntry[] {
  const gone = new Map(usageGone.map((g) => [g.id, g.at]));
  const out: UsageEntry[] = [];
  for (const x of records(value)) {
    if (typeof x.id !== 'string' || !x.id || !validDay(x.day)) continue;
    const reading = {
      id: cut(x.id, 40),
      day: x.day,
      amount: held(x.amount, 0, 10_000_000),
      at: instant(x.at),
    };
    const removed = gone.get(reading.id);
    if (removed === undefined || reading.at > removed) out.push(reading);
  }
  return out.slice(-USAGE_MAX);
}

export function coerceMemory(value: unknown, standard: MemoryCounters): MemoryCounters {
  const memory = over(value, standard);
  memory.byCat = numbers(memory.byCat);
  return memory;
}

/** A record of numbers. */
export function numbers(value: unknown): Record<string, number> {
  const out: Record<string, number> = {};
  if (isRecord(value)) {
    for (const [key, n] of Object.entries(value)) if (Number.isFinite(n)) out[key] = n as number;
  }
  return out;
}

const REACHED = fieldsOf<AchievementRecord>({ t: 'text', ic: 'text' });

export function coerceAchievements(value: unknown): AchievementRecord[] {
  const all = records(value).filter((m) => id(m.id));
  for (const m of all) {
    holdFields(m, REACHED);
    if (m.at !== undefined && !validDay(m.at)) delete m.at;
  }
  return all as AchievementRecord[];
}
