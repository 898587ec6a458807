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
