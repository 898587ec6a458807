// The running session as it is kept between two openings of the page. It never leaves this device.

import type { Instant } from '../plain.ts';
import type { AnchorId } from './task.ts';

export interface SessionSnapshot {
  taskId: string;
  plannedSec: number;
  startTs: Instant;
  openEnded: boolean;
  cue: AnchorId | null;
  pausedMs: number;
  paused: boolean;
  pausedAt: Instant | null;
}
