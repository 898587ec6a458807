// The reading of a sentence on what it became: a goal, a step of one, or a task. The engine writes it, and nothing
// goes back to the sentence.
import { isHhmm } from '../base/clock.ts';
import { isRecord } from '../base/records.ts';
import type { GoalRecord } from './records/goal.ts';
import { records } from './records/hold.ts';
import { among, INTENT_OWNED, INTENT_ROLLING } from './records/kinds.ts';
import type { AnchorId, Dependency, Intent, Requirement, TaskRecord } from './records/task.ts';

type Kinded = { kind?: unknown } | null | undefined;

/** Kinds that the engine plans against what they require, instead of by steps and sittings. */
export const intentOwns = (it: Kinded): boolean => among(INTENT_OWNED, it?.kind);
/** Makes its work day by day: nobody rearranges its days. */
export const isCommitment = (goal: Kinded): boolean => among(INTENT_ROLLING, goal?.kind);
/** A ceiling: it lays out no work at all. */
export const isLimit = (goal: Kinded): boolean => goal?.kind === 'limit';

const text = (v: unknown): string => (typeof v === 'string' ? v : '');

function onTask(task: TaskRecord, it: Intent): void {
  const windows = records(it.windows);
  const open = windows.find((w) => w.from || w.to);
  const part = windows.find((w) => w.anchor);
  if (Array.isArray(it.dependsOn))
    task.dependsOn ??= records(it.dependsOn).map(
      (d): Dependency => ({ ref: text(d.ref) || null, label: text(d.label), kind: text(d.kind) || 'task' }),
    );
  if (open) task.win ??= { from: text(open.from) || null, to: text(open.to) || null, hard: !!open.hard };
  if (part) task.anchor ??= part.anchor as AnchorId;
  if (isHhmm(it.at)) task.at ??= it.at;
  if (it.condition) task.optional ??= true;
}

/** Writes the facts of a reading onto something that was built without it. What is there already stays. */
export function attachIntent(target: TaskRecord, it: Intent | null | undefined, kind: 'task'): TaskRecord;
export function attachIntent(target: GoalRecord, it: Intent | null | undefined, kind: 'goal'): GoalRecord;
export function attachIntent(
  target: TaskRecord | GoalRecord,
  it: Intent | null | undefined,
  kind: 'task' | 'goal',
): TaskRecord | GoalRecord {
  if (!target || !it) return target;
  target.intent = it;
  if (!target.kind && it.kind) target.kind = text(it.kind);
  if (kind === 'task') onTask(target as TaskRecord, it);
  else {
    const goal = target as GoalRecord;
    if (it.endDate) goal.endDate ??= text(it.endDate);
    if (isRecord(it.requirement)) goal.requirement ??= it.requirement as unknown as Requirement;
  }
  return target;
}
