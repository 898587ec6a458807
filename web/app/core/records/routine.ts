// Routines: the daily things a person ticks off, meals among them.

import { isHhmm } from '../../base/clock.ts';
import { validDay } from '../../base/days.ts';
import type { ClockTime, Day, Instant } from '../plain.ts';
import { held, list, named, padClock, texts } from './hold.ts';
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

export function coerceRoutines(value: unknown): RoutineRecord[] {
  return named(list(value)).map((r) => {
    if (r.at !== undefined) {
      const at = padClock(r.at);
      r.at = isHhmm(at) ? at : null;
    }
    if (r.lastDone !== undefined && !validDay(r.lastDone)) r.lastDone = null;
    if (r.count !== undefined) r.count = held(r.count, 0, 1e9);
    if (r.order !== undefined) r.order = held(r.order, -1e9, 1e9);
    if (r.steps !== undefined) r.steps = texts(r.steps);
    return r as unknown as RoutineRecord;
  });
}
