// The steps of goals: reading them safely, and saying that one was removed or is back.

import type { GoalRecord, MilestoneRecord } from './records/goal.ts';
import { present, S } from './state.ts';

/** A goal's steps. Of a damaged goal none, in a list that is stored nowhere: to add, write the goal's own. */
export const miles = (goal: GoalRecord | null | undefined): MilestoneRecord[] =>
  Array.isArray(goal?.milestones) ? goal.milestones : [];

/** Says that a step was removed, so that no other copy brings it back. The caller saves. */
export function forgetMile(id: string | null | undefined): void {
  if (!id) return;
  S.milesGone = [...(Array.isArray(S.milesGone) ? S.milesGone : []), { id: String(id), at: present() }].slice(
    -400,
  );
}

/** Takes back the removal of every step that the goal holds now. */
export function liftMileTombstones(goal: GoalRecord | null | undefined): void {
  const back = new Set(miles(goal).map((step) => step.id));
  if (Array.isArray(S.milesGone)) S.milesGone = S.milesGone.filter((gone) => !back.has(gone.id));
}
