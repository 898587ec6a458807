// Goals with their steps.

import type { Day, Instant } from '../plain.ts';
import type { Intent, Requirement } from './task.ts';

export interface MilestoneRecord {
  id: string;
  name?: string;
  due?: Day | null;
  done?: boolean;
  plannedMin?: number;
  paid?: boolean;
  everHadTasks?: boolean;
  /** Set when somebody else owes the step. */
  owner?: string | null;
  kind?: string;
  status?: string;
  delivered?: boolean | null;
  checkedAt?: Instant;
  intent?: Intent | null;
  requirement?: Requirement | null;
  doneMinutes?: number;
  doneQuantity?: number;
  endDate?: Day;
  skipDays?: Day[];
  backAt?: Instant;
}

export type GoalStatus = 'active' | 'paused' | 'archived' | 'done';

export interface GoalRecord {
  id: string;
  name: string;
  why?: string;
  hoursPerWeek?: number;
  targetDate?: Day | null;
  status?: GoalStatus;
  created?: Instant;
  /** The last edit of the goal's own fields. */
  at?: Instant;
  milestones: MilestoneRecord[];
  overCapacity?: boolean;
  capNote?: string;
  origPlanned?: number;
  pot?: number;
  paid?: boolean;
  doneAt?: Instant;
  archivedAt?: Instant;
  pausedAt?: Instant;
  bucket?: string;
  intent?: Intent | null;
  kind?: string;
  requirement?: Requirement | null;
  doneMinutes?: number;
  doneQuantity?: number;
  endDate?: Day;
  follow?: unknown[];
  team?: boolean;
  members?: { id: string; name: string }[];
  revision?: unknown;
  revisionOf?: { kind?: string; id?: string; name?: string; study?: boolean } | null;
  revisionN?: number;
  skipDays?: Day[];
  backAt?: Instant;
}
