// Goals with their steps.

import { validDay } from '../../base/days.ts';
import type { Plain } from '../../base/records.ts';
import type { Day, Instant } from '../plain.ts';
import { days, id, list, named, number, records } from './hold.ts';
import { holdCommitment } from './intent.ts';
import { among, CHECKPOINT_STATES, KIND_LIST } from './kinds.ts';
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

const STEP_STATES: readonly string[] = [...CHECKPOINT_STATES, 'open'];
const STEP_KINDS: readonly string[] = [...KIND_LIST, 'step', 'checkpoint'];
const NUMBERS = ['hoursPerWeek', 'created', 'at', 'origPlanned', 'pot', 'doneAt', 'archivedAt', 'pausedAt'];
const STEP_NUMBERS = ['plannedMin', 'checkedAt'];

function holdNumbers(x: Plain, keys: readonly string[]): void {
  for (const key of keys) {
    if (x[key] === undefined || (typeof x[key] === 'number' && Number.isFinite(x[key]))) continue;
    x[key] = number(x[key]);
    if (Number.isNaN(x[key])) delete x[key];
  }
}

function holdStep(step: Plain): MilestoneRecord {
  holdCommitment(step);
  holdNumbers(step, STEP_NUMBERS);
  if (step.name !== undefined && typeof step.name !== 'string') delete step.name;
  if (step.status !== undefined && !among(STEP_STATES, step.status)) delete step.status;
  if (step.kind !== undefined && !among(STEP_KINDS, step.kind)) delete step.kind;
  if (step.endDate !== undefined && !validDay(step.endDate)) delete step.endDate;
  if (step.due !== undefined && !validDay(step.due)) step.due = null;
  if (step.skipDays !== undefined) step.skipDays = days(step.skipDays);
  return step as unknown as MilestoneRecord;
}

export function coerceGoals(value: unknown): GoalRecord[] {
  return named(list(value)).map((goal) => {
    holdCommitment(goal);
    holdNumbers(goal, NUMBERS);
    if (goal.kind !== undefined && !among(KIND_LIST, goal.kind)) delete goal.kind;
    if (goal.targetDate !== undefined && !validDay(goal.targetDate)) goal.targetDate = null;
    if (goal.skipDays !== undefined) goal.skipDays = days(goal.skipDays);
    const steps: MilestoneRecord[] = [];
    for (const step of records(goal.milestones)) {
      const is = id(step.id);
      if (!is) continue;
      step.id = is;
      steps.push(holdStep(step));
    }
    goal.milestones = steps;
    return goal as unknown as GoalRecord;
  });
}
