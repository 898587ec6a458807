// Routines: the daily things a person ticks off, meals among them.

import { isHhmm } from '../../base/clock.ts';
import { validDay } from '../../base/days.ts';
import type { Plain } from '../../base/records.ts';
import type { ClockTime, Day, Instant } from '../plain.ts';
import { type Gone, keepLater, stands } from './gone.ts';
import { held, id, instant, list, named, number, padClock, records, texts } from './hold.ts';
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
  /** The last change of what a person sets. */
  editedAt?: Instant;
  backAt?: Instant;
}

/** The most that finishing an own list of steps pays. */
export const COINS_MAX = 20;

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
    if (r.stepAt !== undefined) r.stepAt = held(r.stepAt, 0, 1000);
    if (r.coins !== undefined) r.coins = held(r.coins, 0, COINS_MAX);
    return r as unknown as RoutineRecord;
  });
}

type Copy = RoutineRecord & Plain;

/** Every device seeds its meals under ids of its own, so a meal is known by its name. */
export const mealKey = (name: string): string => `core:${name.trim().toLowerCase()}`;

export const routineKey = (r: { id: string; name: string; core?: boolean }): string =>
  r.core ? mealKey(r.name) : r.id;

/** What a person set is taken from the copy that set it last, what was ticked from the one that ticked last. */
function joinRoutine(held: Copy, later: Copy): Copy {
  const ticked = (later.lastDone ?? '') > (held.lastDone ?? '') ? later : held;
  const [a, b] = [instant(held.editedAt), instant(later.editedAt)];
  const set = a === b ? ticked : a > b ? held : later;
  const out = { ...set };
  if (ticked.lastDone !== undefined) out.lastDone = ticked.lastDone;
  const further = (x: Copy, y: Copy) =>
    (x.stepDay ?? '') === (y.stepDay ?? '')
      ? (x.stepAt ?? 0) >= (y.stepAt ?? 0)
      : (x.stepDay ?? '') > (y.stepDay ?? '');
  const stepped = further(held, later) ? held : later;
  if (stepped.stepDay) {
    out.stepDay = stepped.stepDay;
    out.stepAt = stepped.stepAt;
  }
  out.count = Math.max(number(held.count) || 0, number(later.count) || 0);
  keepLater(out, 'backAt', held, later);
  return out;
}

export function mergeRoutines(older: unknown, newer: unknown, gone: Gone): RoutineRecord[] {
  const met = new Map<string, Copy>();
  for (const r of [...records(older), ...records(newer)] as Copy[]) {
    if (!id(r.id) || typeof r.name !== 'string') continue;
    const key = routineKey(r);
    // Before joining: one of two breakfasts may have been removed as the other's double.
    if (!stands(gone, id(r.id), r) || !stands(gone, key, r)) continue;
    const held = met.get(key);
    met.set(key, held ? joinRoutine(held, r) : { ...r, count: number(r.count) || 0 });
  }
  return [...met.values()];
}
