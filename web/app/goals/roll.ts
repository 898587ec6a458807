// Commitments ("three times a week", "twenty books this year") lay out their work for a fortnight and are refilled as
// days pass. A missed day of a rate is let go, never doubled up, unless somebody is asked about it; a total is still the
// same total, and the days that remain carry more.

import { todayStr } from '../base/days.ts';
import { intentOn } from '../core/flags.ts';
import { isCommitment } from '../core/intent.ts';
import { miles } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isMissed, type TaskRecord } from '../core/task.ts';
import { isOpen } from '../tasks/measures.ts';
import { intentCtx } from '../tasks/planning.ts';
import { removeTasks } from '../tasks/remove.ts';
import { clearPlanned, countReq, type Owner, plannedOf } from './counted.ts';
import { missingOf } from './worth.ts';

interface Commitment {
  /** The counts are written on it. */
  owner: Owner;
  record: object;
  holds(task: TaskRecord): boolean;
}

/** A step as the engine reads a commitment. */
export const stepRecord = (goal: GoalRecord, step: MilestoneRecord) => ({
  id: step.id,
  goalId: goal.id,
  milestoneId: step.id,
  name: step.name,
  kind: step.kind,
  status: 'active',
  requirement: step.requirement,
  intent: step.intent,
  endDate: step.endDate ?? step.due ?? null,
  targetDate: step.due ?? null,
  doneMinutes: step.doneMinutes ?? 0,
  doneQuantity: step.doneQuantity ?? 0,
  skipDays: step.skipDays ?? [],
});

const commitmentsOf = (goal: GoalRecord): Commitment[] => [
  ...(isCommitment(goal)
    ? [
        {
          owner: goal,
          record: goal,
          holds: (task: TaskRecord) => task.goalId === goal.id && !task.milestoneId,
        },
      ]
    : []),
  ...miles(goal)
    .filter(isCommitment)
    .map((step) => ({
      owner: step,
      record: stepRecord(goal, step),
      holds: (task: TaskRecord) => task.milestoneId === step.id,
    })),
];

const commitmentRecords = (): Commitment[] =>
  S.goals.filter((goal) => goal.status === 'active').flatMap(commitmentsOf);

const round2 = (n: number): number => Math.round(n * 100) / 100;

/** What was done towards a total is kept when the work that showed it has gone. */
function bank({ owner, holds }: Commitment): boolean {
  const done = S.tasks.filter((task) => task.status === 'done' && holds(task));
  const context = intentCtx();
  const units = done.reduce((sum, task) => sum + (task.units ?? 0), 0);
  const minutes = done.reduce(
    (sum, task) => sum + (Number(globalThis.TOLVEK_PLANNER?.doneMinutes(task, context)) || 0),
    0,
  );
  const [hadUnits, hadMinutes] = [owner.doneQuantity ?? 0, owner.doneMinutes ?? 0];
  if (units > hadUnits) owner.doneQuantity = round2(units);
  if (minutes > hadMinutes) owner.doneMinutes = round2(minutes);
  return units > hadUnits || minutes > hadMinutes;
}

/** How much more of a total is planned than it still lacks: everything, once it is reached. */
function surplus({ owner, holds }: Commitment): number {
  const missing = missingOf(owner, S.tasks.filter(holds)) ?? Infinity;
  if (missing <= 0) return Infinity;
  const units = countReq(owner) ? plannedOf(holds).reduce((sum, task) => sum + (task.units ?? 0), 0) : 0;
  return Math.max(0, Math.floor(units - missing));
}

/** What was finished beside the plan, here or on another device, is not done once more. Says how many rows left. */
export function clearSurplus(goal: GoalRecord): number {
  if (!intentOn()) return 0;
  const totals = commitmentsOf(goal).filter(({ owner }) => owner.kind === 'total_quantity');
  return totals.reduce((sum, total) => sum + clearPlanned(total.holds, surplus(total)), 0);
}

/** Says what it is for: devices that open apart lay the same work. What is gone keeps its id. */
function occurrenceId(owner: string, { day }: TaskRecord): string {
  const taken = new Set([...S.tasks, ...S.tasksGone].map((task) => task.id));
  for (let n = 1; ; n++) {
    const id = `${owner}-${day}-${n}`;
    if (!taken.has(id)) return id;
  }
}

function rollCommitmentsNow(): number {
  const today = todayStr();
  let changes = 0;
  for (const each of commitmentRecords()) {
    if (each.owner.kind === 'total_quantity' && bank(each)) changes++;
    changes += removeTasks(
      (task) => isOpen(task) && !!task.day && task.day < today && !isMissed(task) && each.holds(task),
    ).length;
    const added =
      globalThis.TOLVEK_PLANNER?.topUp(each.record, S.tasks.filter(each.holds), intentCtx()) ?? [];
    for (const task of added as unknown as TaskRecord[])
      S.tasks.push({ ...task, id: occurrenceId(each.owner.id, task) });
    changes += added.length;
  }
  if (changes) save({ edit: false });
  return changes;
}

/** Runs once more when the engine has answered what had to be guessed. */
export function rollCommitments(): number {
  if (!intentOn()) return 0;
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  try {
    return rollCommitmentsNow();
  } finally {
    engine?.again(since, rollCommitments);
  }
}
