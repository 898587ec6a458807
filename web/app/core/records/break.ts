// Breaks: one owed, and the one that runs.

import { isRecord, type Plain } from '../../base/records.ts';
import type { Instant } from '../plain.ts';
import { instant, number, whole } from './hold.ts';
import { among } from './kinds.ts';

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

// A malformed break is dropped, not mended: the worst that losing one does is that it is offered again.

function common(v: unknown) {
  if (!isRecord(v)) return null;
  const mins = Math.round(number(v.mins));
  if (!(mins >= 1 && mins <= 240)) return null;
  return {
    mins,
    origin: among(BREAK_ORIGINS, v.origin) ? v.origin : 'after_task_completion',
    taskId: typeof v.taskId === 'string' ? v.taskId : null,
    long: !!v.long,
  } as const;
}

export function coercePendingBreak(v: unknown): PendingBreak | null {
  const base = common(v);
  if (!base) return null;
  const { earned, focusMin, at } = v as Plain;
  return { ...base, earned: whole(earned, 0, 1e9), focusMin: whole(focusMin, 0, 1e9), at: instant(at) };
}

export function coerceActiveBreak(v: unknown): BreakRecord | null {
  const base = common(v);
  const endTs = base ? instant((v as Plain).endTs) : 0;
  if (!base || !endTs) return null;
  const { startTs, extended, ended } = v as Plain;
  return {
    ...base,
    startTs: instant(startTs) || endTs - base.mins * 60_000,
    endTs,
    extended: whole(extended, 0, 1e9),
    ended: !!ended,
  };
}
