// Breaks: one owed, and the one that runs.

import type { Instant } from '../plain.ts';

export type BreakOrigin = 'after_task_completion' | 'during_active_task';

/** Why a break started decides what comes after it. */
export const BREAK_ORIGINS: readonly BreakOrigin[] = ['after_task_completion', 'during_active_task'];

export interface PendingBreak {
  mins: number;
  origin: BreakOrigin;
  taskId: string | null;
  long: boolean;
  earned: number;
  focusMin: number;
  at: Instant;
}

export interface BreakRecord {
  mins: number;
  startTs: Instant;
  endTs: Instant;
  origin: BreakOrigin;
  taskId: string | null;
  long: boolean;
  extended: number;
  ended: boolean;
}
