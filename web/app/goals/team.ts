// A goal that several people work towards. Only one of them uses this: their own steps are work, and of the others it is
// known what they were asked.
import { dayDiffStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { plural, t } from '../base/words.ts';
import { intentOn } from '../core/flags.ts';
import { checkpointStatus, miles, ownerName } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { shortDay } from './words.ts';

export const isTeamGoal = (goal: GoalRecord): boolean => goal.team === true;
export const tgMine = (goal: GoalRecord): MilestoneRecord[] => miles(goal).filter((step) => !step.owner);
export const tgTheirs = (goal: GoalRecord): MilestoneRecord[] => miles(goal).filter((step) => !!step.owner);
export const tgOwner = (goal: GoalRecord, { owner }: MilestoneRecord): string =>
  ownerName(goal, owner) || t('v2.buddy.someone');

export const tgDay = (day: string | null | undefined): string => (validDay(day) ? shortDay(day) : '');

/** "API draft" stays as it is; "Design" stands in the middle of a sentence as "design". */
export const midSentence = (what: string): string =>
  /^\p{Lu}\p{Ll}/u.test(what) ? what.charAt(0).toLowerCase() + what.slice(1) : what;

interface DepState {
  k: 'in' | 'off' | 'late' | 'due' | 'wait';
  txt: string;
}

/** How it stands with what somebody else owes: by answers, never by a date that went past. */
export function tgDepState(step: MilestoneRecord): DepState {
  const status = checkpointStatus(step);
  const today = todayStr();
  const known = intentOn()
    ? (globalThis.TOLVEK_PLANNER?.checkpointState({ status, expectedDate: step.due ?? null }, today) ??
      status)
    : status;
  if (known === 'delivered') return { k: 'in', txt: t('v2.teamGoal.delivered') };
  if (known === 'cancelled') return { k: 'off', txt: t('v2.checkpoint.cancelled') };
  if (known === 'not_needed') return { k: 'off', txt: t('v2.checkpoint.notNeeded') };
  if (known === 'delayed') return { k: 'late', txt: t('v2.checkpoint.delayed') };
  if (step.checkedAt && step.delivered === false)
    return { k: 'wait', txt: t('v2.teamGoal.notYetAsked', { date: shortDay(dayStr(step.checkedAt)) }) };
  if (!validDay(step.due)) return { k: 'wait', txt: t('v2.teamGoal.noDate') };
  const days = dayDiffStr(today, step.due);
  if (days <= 0) return { k: 'due', txt: t('v2.teamGoal.dueToday') };
  if (days === 1) return { k: 'due', txt: t('v2.teamGoal.dueTomorrow') };
  return { k: 'wait', txt: plural('v2.teamGoal.inDays', days) };
}
