// The steps of goals: reading them safely, and saying that one was removed or is back.

import { isRecord } from '../base/records.ts';
import type { GoalRecord, MilestoneRecord } from './records/goal.ts';
import { among, CHECKPOINT_STATES } from './records/kinds.ts';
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

/** The people of a shared goal, as far as they can be read. */
export const teamMembers = ({ members }: GoalRecord): { id: string; name: string }[] =>
  Array.isArray(members)
    ? members.filter((each) => isRecord(each) && typeof each.id === 'string' && typeof each.name === 'string')
    : [];

export const ownerName = (goal: GoalRecord, owner: string | null | undefined): string =>
  teamMembers(goal).find(({ id }) => id === owner)?.name ?? '';

/** How a step stands that somebody else owes. Older ones hold only whether it came. */
export const checkpointStatus = ({
  status,
  delivered,
}: MilestoneRecord): (typeof CHECKPOINT_STATES)[number] =>
  among(CHECKPOINT_STATES, status) ? status : delivered === true ? 'delivered' : 'pending';

/** Everything that somebody else owes, as the planner reads it. */
export const checkpointsAll = () =>
  S.goals.flatMap((goal) =>
    miles(goal)
      .filter((step) => !!step.owner)
      .map((step) => ({
        id: step.id,
        goalId: goal.id,
        person: ownerName(goal, step.owner),
        deliverable: step.name ?? '',
        expectedDate: step.due ?? null,
        status: checkpointStatus(step),
        askedAt: step.checkedAt ?? null,
      })),
  );
