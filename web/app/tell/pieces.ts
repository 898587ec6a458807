// Large work is laid out as several tasks, "Essay (1 of 4)". Whoever says "the essay" means all of them.
import type { Intent } from '../../../server/engine/types.ts';
import { todayStr } from '../base/days.ts';
import { miles } from '../core/milestones.ts';
import type { Day } from '../core/plain.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { dealOver, workDaysTo } from '../tasks/deal.ts';
import { isOpen, movesFreely, placeMinutes } from '../tasks/measures.ts';
import { PIECE } from '../tasks/piece-names.ts';
import { type Removed, removeTasks } from '../tasks/remove.ts';
import { resizeTask } from '../tasks/resize.ts';
import { setDeadline } from '../tasks/timed.ts';
import { commitIntent } from './commit.ts';

const splitName = (name: string) => {
  const [, whole = name, mark = '', of = ''] = PIECE.exec(name) ?? [];
  return { whole, mark, of };
};

/** An amount of work until a day: its sittings have its name, and there is no more to it. */
const amountOf = ({ goalId, name }: TaskRecord): GoalRecord | undefined =>
  goalId
    ? S.goals.find(
        (goal) => goal.id === goalId && goal.kind === 'total_quantity' && goal.name === splitName(name).whole,
      )
    : undefined;

const partOf = (task: TaskRecord) => {
  const { whole, mark, of } = splitName(task.name);
  if (amountOf(task)) return { whole, mark, key: `g:${task.goalId}` };
  // The same name twice is two things, unless both are numbered.
  return { whole, mark, key: of ? `${whole}|${of}|${task.goalId ?? ''}` : `${task.id}` };
};

/** What is left of them all. */
export const minutesOfAll = (pieces: readonly TaskRecord[]): number =>
  pieces.reduce((all, task) => all + placeMinutes(task), 0);

export const thingKey = (task: TaskRecord): string => partOf(task).key;
export const thingName = (task: TaskRecord): string => partOf(task).whole;

export function renameThing(pieces: readonly TaskRecord[], name: string): void {
  const goal = pieces[0] && amountOf(pieces[0]);
  for (const task of pieces) Object.assign(task, { name: `${name} ${partOf(task).mark}`.trim() });
  if (goal) Object.assign(goal, { name, at: Date.now() });
}

/** The goal that such work is all there is to: it is due when the goal is. */
export const dueWith = ({ goalId, name, deadline }: TaskRecord): GoalRecord | undefined =>
  S.goals.find(
    (goal) =>
      goal.id === goalId &&
      goal.kind === 'outcome' &&
      !!goal.targetDate &&
      (deadline ?? goal.targetDate) === goal.targetDate &&
      name.startsWith(goal.name),
  );

/** A goal has another last day, and so have its last step and its work. Only what would come too late is laid anew. */
export function changeGoalDue(goal: GoalRecord, deadline: Day): void {
  const work = S.tasks.filter((task) => isOpen(task) && dueWith(task) === goal);
  for (const task of work) if (task.deadline) setDeadline(task, deadline);
  for (const step of miles(goal))
    if (!step.owner && step.due && (step.due === goal.targetDate || step.due > deadline)) step.due = deadline;
  Object.assign(goal, { targetDate: deadline, at: Date.now() });
  if (work.some(({ day }) => day && day > deadline))
    dealOver(work.filter(movesFreely), workDaysTo(todayStr(), deadline));
}

export function changeDue(pieces: readonly TaskRecord[], deadline: Day): void {
  const goal = pieces[0] && amountOf(pieces[0]);
  for (const task of pieces) setDeadline(task, deadline);
  if (!goal) return;
  Object.assign(goal, { endDate: deadline, at: Date.now() });
  // More time is more room, and less time no pile on the last day. A long amount is laid a fortnight at a time: then what
  // is laid keeps its pace.
  const first = pieces.flatMap(({ day }) => day ?? []).sort()[0];
  const from = first && first > todayStr() ? first : todayStr();
  if (first && from <= deadline && isAllLaid(goal, pieces)) dealOver(pieces, workDaysTo(from, deadline));
}

function isAllLaid({ requirement, doneQuantity, id }: GoalRecord, pieces: readonly TaskRecord[]): boolean {
  const units = (tasks: readonly TaskRecord[]) => tasks.reduce((sum, task) => sum + (task.units ?? 0), 0);
  const done = S.tasks.filter((task) => task.goalId === id && task.status === 'done');
  const { quantity = 0 } = (requirement ?? {}) as { quantity?: number };
  return quantity > 0 && Math.max(doneQuantity ?? 0, units(done)) + units(pieces) >= quantity;
}

/** Takes work out, and what would lay it anew once none of it is left. One day of it can go alone. */
export function removeThing(pieces: readonly TaskRecord[], whole?: GoalRecord): Removed[] {
  const old = new Set(pieces);
  const goals = new Set([
    whole,
    ...pieces.filter((task) => allPiecesOf(task).every((one) => old.has(one))).map(amountOf),
  ]);
  const gone = removeTasks((task) => old.has(task));
  const at = Date.now();
  for (const goal of S.goals)
    if (goals.has(goal)) S.goalsGone.push({ id: goal.id, at: Math.max(at, (goal.backAt ?? 0) + 1) });
  S.goals = S.goals.filter((goal) => !goals.has(goal));
  return gone;
}

/** All open pieces of what a task belongs to; the task alone when it is whole. */
export const allPiecesOf = (task: TaskRecord): TaskRecord[] =>
  S.tasks.filter((one) => isOpen(one) && thingKey(one) === thingKey(task));

const minutesOf = (task: TaskRecord): number =>
  task.spentMin || (task.sessionsTotal ?? 1) * (task.len || S.prefLen || 50);

/** What a thing is changed to. */
export interface Amount {
  minutes?: number;
  deadline?: Day;
}

function changed(read: Intent, { minutes, deadline }: Amount, spent: number, least: number): Intent {
  const intent = { ...read };
  const left = (whole: number) => Math.max(least, whole - spent);
  if (read.requirement?.totalMinutes) {
    const totalMinutes = left(minutes ?? read.requirement.totalMinutes);
    intent.requirement = { ...read.requirement, totalMinutes };
    if (deadline) intent.endDate = deadline;
    return intent;
  }
  if (minutes ?? read.estimateMin) intent.estimateMin = left(minutes ?? read.estimateMin ?? 0);
  if (deadline) {
    intent.deadline = deadline;
    delete intent.dueAt;
  }
  return intent;
}

/**
 * Lays a thing out anew, larger, smaller or until another day. What is finished of it counts. False when the sentence it
 * came from is not known any more, or the engine gave no plan: then nothing has changed.
 */
export async function layAnew(pieces: readonly TaskRecord[], to: Amount): Promise<boolean> {
  const [first] = pieces;
  const read = first?.intent as Intent | null | undefined;
  // Pages are counted on from where somebody is: laid anew, they would begin at the first.
  const counts = read?.requirement?.quantity && !read.requirement.totalMinutes;
  // A goal with steps would stand there twice.
  if (!first || !read?.kind || counts || (first.goalId && !amountOf(first))) return false;
  const key = thingKey(first);
  const done = S.tasks.filter((task) => task.status === 'done' && thingKey(task) === key);
  const spent = amountOf(first)?.doneMinutes ?? done.reduce((sum, task) => sum + minutesOf(task), 0);
  const intent = { ...changed(read, to, spent, first.len || 25), title: thingName(first) };
  const { bucket } = first;
  const planned = await commitIntent(intent, bucket ? { bucket } : {}).catch(() => null);
  if (planned) removeThing(pieces);
  return !!planned;
}

/** What stays laid out as it is, pages or the days before an exam: each piece takes its share of so much work. */
export function shareWork(pieces: readonly TaskRecord[], minutes: number, sitting?: number): void {
  const goal = S.goals.find(({ id }) => id === pieces[0]?.goalId);
  const done = S.tasks.filter((task) => task.status === 'done' && goal && task.goalId === goal.id);
  const spent = done.reduce((sum, task) => sum + minutesOf(task), 0);
  const laid = pieces.reduce((sum, task) => sum + (task.units || 1), 0);
  // A long amount is laid a fortnight at a time: what is still to come takes as long.
  const { quantity = 0 } = (goal?.requirement ?? {}) as { quantity?: number };
  const left = Math.max(laid, quantity - (goal?.doneQuantity ?? 0));
  const each = Math.max(1, Math.round((minutes - spent) / left));
  for (const task of pieces) {
    const size = each * (task.units || 1);
    resizeTask(task, size + (task.spentMin ?? 0), sitting ?? Math.min(size, S.prefLen || 50));
  }
  if (goal && quantity)
    Object.assign(goal, { intent: { ...goal.intent, estimateMin: each }, at: Date.now() });
}
