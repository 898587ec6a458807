// Somebody was blocked who still owes something here: it is for this person to say whether they go on waiting for it.
import { esc, html, press } from '../base/markup.ts';
import { labelled, t } from '../base/words.ts';
import { askBefore } from '../buddies/ask-before.ts';
import { checkpointStatus } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { askCalmly } from '../frame/calmly.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { dropMilestone } from './remove.ts';
import { isTeamGoal, tgOwner, tgTheirs } from './team.ts';

const SETTLED = ['delivered', 'cancelled', 'not_needed'];

const owes = (goal: GoalRecord, who: string): MilestoneRecord[] =>
  tgTheirs(goal).filter(
    (step) =>
      tgOwner(goal, step).toLowerCase() === who.toLowerCase() && !SETTLED.includes(checkpointStatus(step)),
  );

export function askStillOwed(who: string): void {
  for (const goal of S.goals.filter(isTeamGoal))
    for (const { id, name } of owes(goal, who)) {
      const what = name || t('v2.goals.step');
      const ask = () =>
        askBefore(
          () => ({
            title: labelled(who, what),
            body: html`<p>${esc(t('v2.teamGoal.ready', { name: who, what }))} ${esc(t('v2.teamGoal.blockedSince', { name: who }))}</p>`,
            label: t('v2.teamGoal.stopTracking', { name: what }),
          }),
          press('stopTracking', goal.id, id),
        );
      askCalmly(`owed ${id}`, ask, { may: () => owes(goal, who).some((step) => step.id === id) });
    }
}

export function stopTracking(goalId: string, stepId: string): void {
  closeOverlay('rmp');
  dropMilestone(goalId, stepId);
}
