// Today's placed plan.

import { addDayStr, dayStr, validDay } from '../../base/days.ts';
import { isRecord } from '../../base/records.ts';
import type { Day } from '../plain.ts';
import { serverAhead } from '../sync/server-clock.ts';
import { id, records } from './hold.ts';

/** A piece of a task's work, in minutes of the day. */
export interface PlacedBlock {
  id: string;
  from: number;
  to: number;
  part: number;
  pre?: number;
  post?: number;
  /** A sitting that runs or was done stands at its true time. Without it the piece is still to come. */
  is?: 'runs' | 'done';
}

export interface DayPlanRecord {
  date: Day;
  /** Whose day it is: the zone of the clock it was laid on. */
  zone?: string;
  from: number;
  fixed?: [number, number][];
  blocks?: PlacedBlock[];
}

const isSpan = (v: unknown): v is [number, number] =>
  Array.isArray(v) && v.length === 2 && v.every((minute) => Number.isFinite(minute));

const BLOCK = ['from', 'to', 'part'] as const;

/** One that cannot be read is worked out again. */
export function coerceDayPlan(v: unknown): DayPlanRecord | undefined {
  if (!isRecord(v) || !validDay(v.date) || !Number.isFinite(v.from)) return undefined;
  const { fixed, blocks, ...plan } = v;
  if (Array.isArray(fixed)) plan.fixed = fixed.filter(isSpan);
  if (Array.isArray(blocks))
    plan.blocks = records(blocks)
      .filter((b) => id(b.id) && BLOCK.every((name) => Number.isFinite(b[name])))
      .map(({ is, ...block }) => (is === 'runs' || is === 'done' ? { ...block, is } : block));
  if (typeof plan.zone !== 'string') delete plan.zone;
  return plan as unknown as DayPlanRecord;
}

type Maybe = DayPlanRecord | null | undefined;

/** The day it is where a plan was laid. Without a zone that may be ahead of ours. */
function dayThere(zone: string | undefined): Day {
  const now = Date.now() + (serverAhead() ?? 0);
  const there = zone && globalThis.TOLVEK_ICS?.inZone(now, zone).date;
  return there || addDayStr(dayStr(now), 1);
}

/** One for a day that hasn't begun was laid by a clock that was wrong, and counts as none. */
export const countsAsPlan = (plan: Maybe): plan is DayPlanRecord =>
  !!plan && validDay(plan.date) && Number.isFinite(plan.from) && plan.date <= dayThere(plan.zone);

/**
 * One of two copies of today's plan: the later day, then the one with pieces, then the one that begins earlier, for
 * that is the day somebody has already been shown.
 */
export function pickDayPlan(mine: Maybe, theirs: Maybe): Maybe {
  if (!countsAsPlan(mine)) return countsAsPlan(theirs) ? theirs : (theirs ?? mine);
  if (!countsAsPlan(theirs)) return mine;
  if (mine.date !== theirs.date) return mine.date > theirs.date ? mine : theirs;
  const placed = Array.isArray(mine.blocks);
  if (placed !== Array.isArray(theirs.blocks)) return placed ? mine : theirs;
  return mine.from < theirs.from ? mine : theirs;
}
