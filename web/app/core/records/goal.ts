// Goals with their steps.

import { validDay } from '../../base/days.ts';
import type { Plain } from '../../base/records.ts';
import type { Day, Instant } from '../plain.ts';
import { type Gone, keepLater, stands } from './gone.ts';
import { days, id, list, named, number, records, texts } from './hold.ts';
import { holdCommitment } from './intent.ts';
import { among, CHECKPOINT_STATES, KIND_LIST } from './kinds.ts';
import { holdRevision, joinRevision, type Revision, type RevisionRoot } from './revision.ts';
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

type GoalStatus = 'active' | 'paused' | 'archived' | 'done';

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
  revision?: Revision;
  /** What it revises, however often it has come back. */
  revisionOf?: RevisionRoot;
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
    holdRevision(goal);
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

type Copy<T> = T & Plain;

/** Days skipped on either copy, each as often as on the copy that skipped it more: a day can be skipped twice. */
function skipUnion(x: unknown, y: unknown): Day[] | null {
  const times = (v: unknown) => {
    const out = new Map<string, number>();
    for (const day of texts(v)) out.set(day, (out.get(day) ?? 0) + 1);
    return out;
  };
  const [a, b] = [times(x), times(y)];
  const out = [...new Set([...a.keys(), ...b.keys()])].sort();
  if (!out.length) return null;
  return out.flatMap((day) => Array<string>(Math.max(a.get(day) ?? 0, b.get(day) ?? 0)).fill(day));
}

/** Marks that stay once they are true on either copy: what was paid is never paid again. */
const STICKS = ['paid', 'everHadTasks'] as const;

type Either = Copy<GoalRecord> | Copy<MilestoneRecord>;

function stick(out: Either, x: Either, y: Either): void {
  for (const key of STICKS) if (x[key] || y[key]) out[key] = true;
  const skipped = skipUnion(x.skipDays, y.skipDays);
  if (skipped) out.skipDays = skipped;
  keepLater(out, 'backAt', x, y);
}

const at = (v: unknown) => (Number.isFinite(v) ? (v as number) : 0);

/** The latest answer about a step wins; without one, the step of the goal that was edited last. */
function joinSteps(held: Copy<GoalRecord>, later: Copy<GoalRecord>, base: Copy<GoalRecord>) {
  const met = new Map<string, Copy<MilestoneRecord>>();
  const laterIsBase = base === later;
  const steps = (goal: Copy<GoalRecord>) => records(goal.milestones) as Copy<MilestoneRecord>[];
  for (const step of steps(held)) if (id(step.id) && !met.has(id(step.id))) met.set(id(step.id), step);
  for (const step of steps(later)) {
    const is = id(step.id);
    if (!is) continue;
    const first = met.get(is);
    if (!first) {
      met.set(is, step);
      continue;
    }
    const [a, b] = [at(first.checkedAt), at(step.checkedAt)];
    const laterWins = a === b ? laterIsBase : b > a;
    const out = laterWins ? { ...first, ...step } : { ...step, ...first };
    out.done = !!first.done || !!step.done;
    stick(out, first, step);
    met.set(is, out);
  }
  return [...met.values()];
}

function joinGoal(held: Copy<GoalRecord>, later: Copy<GoalRecord>): Copy<GoalRecord> {
  const base = at(held.at) > at(later.at) ? held : later;
  const out = { ...base, milestones: joinSteps(held, later, base) };
  stick(out, held, later);
  joinRevision(out, held, later);
  return out;
}

export function mergeGoals(older: unknown, newer: unknown, gone: Gone, stepsGone: Gone): GoalRecord[] {
  const met = new Map<string, Copy<GoalRecord>>();
  for (const goal of [...records(older), ...records(newer)] as Copy<GoalRecord>[]) {
    const is = id(goal.id);
    if (!is) continue;
    const held = met.get(is);
    met.set(is, held ? joinGoal(held, goal) : goal);
  }
  const out: GoalRecord[] = [];
  for (const [is, goal] of met) {
    if (!stands(gone, is, goal)) continue;
    // The device that removed a step need not be the newer one, nor hold the goal.
    const steps = stepsGone.size
      ? (records(goal.milestones) as Copy<MilestoneRecord>[]).filter((s) => stands(stepsGone, id(s.id), s))
      : goal.milestones;
    out.push({ ...goal, milestones: steps });
  }
  return out;
}
