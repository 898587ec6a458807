// Routines: the daily things a person ticks off, meals among them.

import type { ClockTime, Day, Instant } from '../plain.ts';
import type { AnchorId } from './task.ts';

export interface RoutineRecord {
  id: string;
  name: string;
  cat?: string;
  anchor?: AnchorId;
  order?: number;
  lastDone?: Day | null;
  count?: number;
  /** A seeded meal. */
  core?: boolean;
  at?: ClockTime | null;
  remind?: boolean;
  steps?: string[];
  stepAt?: number;
  stepDay?: Day;
  tpl?: string;
  coins?: number;
  custom?: boolean;
  backAt?: Instant;
}
