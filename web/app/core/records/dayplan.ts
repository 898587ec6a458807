// Today's placed plan.

import type { Day } from '../plain.ts';

/** A piece of a task's work, in minutes of the day. */
export interface PlacedBlock {
  id: string;
  from: number;
  to: number;
  part: number;
  pre?: number;
  post?: number;
}

export interface DayPlanRecord {
  date: Day;
  from: number;
  fixed?: [number, number][];
  blocks?: PlacedBlock[];
}

type Maybe = DayPlanRecord | null | undefined;

const valid = (plan: Maybe): plan is DayPlanRecord =>
  !!plan && typeof plan.date === 'string' && Number.isFinite(plan.from);

/**
 * One of two copies of today's plan: the later day, then the one with pieces, then the one that begins earlier, for
 * that is the day somebody has already been shown.
 */
export function pickDayPlan(mine: Maybe, theirs: Maybe): Maybe {
  if (!valid(mine)) return valid(theirs) ? theirs : (theirs ?? mine);
  if (!valid(theirs)) return mine;
  if (mine.date !== theirs.date) return mine.date > theirs.date ? mine : theirs;
  const placed = Array.isArray(mine.blocks);
  if (placed !== Array.isArray(theirs.blocks)) return placed ? mine : theirs;
  return mine.from < theirs.from ? mine : theirs;
}
