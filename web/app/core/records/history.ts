// What was done: sittings, pauses, readings against limits, evening lines, counters and achievements.

import type { Day, Instant } from '../plain.ts';

export interface LogEntry {
  at: Instant;
  /** Missing on older rows: `at` less the minutes. */
  start?: Instant;
  mins: number;
  cat?: string;
}

export interface FeedEntry {
  nm: string;
  cat?: string;
  mins: number;
  at: Instant;
  partial?: boolean;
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
  at?: Instant;
  /** The words of one earned under an older build. */
  title?: string;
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
