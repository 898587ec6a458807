// The running session as it is kept between two openings of the page. It never leaves this device.

import { isRecord } from '../../base/records.ts';
import type { Instant } from '../plain.ts';
import { instant, list } from './hold.ts';
import type { AnchorId } from './task.ts';

export type Gap = readonly [from: Instant, to: Instant];

export interface SessionSnapshot {
  taskId: string;
  /** What the task was called, and its kind. */
  name?: string;
  cat?: string;
  plannedSec: number;
  startTs: Instant;
  openEnded: boolean;
  cue: AnchorId | null;
  pausedMs: number;
  paused: boolean;
  pausedAt: Instant | null;
  /** Its planned minutes were cut to these, to end before a fixed thing. */
  fitLen?: number;
  /** Begun for five minutes, which end then. */
  five?: Instant;
  /** The server knows of it: one that it no longer has was ended and booked on another device. */
  shared?: boolean;
  /** Another device of the person began it. */
  joined?: boolean;
  /** The server hasn't heard yet that it was paused here, or goes on. */
  untold?: boolean;
  /** When this device was last seen awake with it, how long it slept past the planned end, and how long in all. */
  seen?: Instant;
  asleepMs?: number;
  awayMs?: number;
  gaps?: Gap[];
  /** Where its start was read from another clock: how far that one is ahead. */
  clockMs?: number;
}

/** A running session needs its task and its start. The rest is checked where it is taken up again. */
export function coerceSession(v: unknown): SessionSnapshot | null {
  if (!isRecord(v) || typeof v.taskId !== 'string' || !instant(v.startTs)) return null;
  for (const key of ['name', 'cat']) if (typeof v[key] !== 'string') delete v[key];
  if (v.gaps !== undefined)
    v.gaps = list(v.gaps).filter(
      (gap) => Array.isArray(gap) && gap.length === 2 && gap.every(Number.isFinite),
    );
  return v as never;
}
