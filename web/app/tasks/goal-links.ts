// A removal can cascade from a task to its step and its goal. What an undo needs to bring all of it back.

import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';

export interface GoalSnapshot {
  id: string;
  milestones: MilestoneRecord[];
  status: GoalRecord['status'];
  at: number;
}

/** Taken before something destructive. */
export function goalSnapshot(id: string | null | undefined): GoalSnapshot | null {
  const goal = id ? S.goals.find((g) => g.id === id) : undefined;
  return goal
    ? { id: goal.id, milestones: [...goal.milestones], status: goal.status, at: goal.at ?? 0 }
    : null;
}

/** Puts a goal's steps and standing back, as its newest edit. */
export function goalRestore(shot: GoalSnapshot | null): void {
  const goal = shot ? S.goals.find((g) => g.id === shot.id) : undefined;
  if (!shot || !goal) return;
  goal.milestones = shot.milestones;
  goal.status = shot.status;
  goal.at = Math.max(Date.now(), (goal.at ?? 0) + 1);
}
