// Time that was agreed with others is spoken for, like a class.
import { dayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { type PlanRecord, plans } from '../core/plans.ts';
import { S } from '../core/state.ts';
import { shownName } from '../core/task.ts';

const STANDS = ['', 'agreed', 'sailing'];
const SHORTEST = 15;
const USUAL = 60;

/** Only what stands here because of a plan, and isn't done: work that a voyage left behind is the person's own. */
export const isMirror = ({ planId, dueAt, status }: (typeof S.tasks)[number]): boolean =>
  !!planId && !!dueAt && status !== 'done';

const spanOf = (at: number, mins: number): { from: number; to: number } => {
  const start = new Date(at);
  const from = start.getHours() * 60 + start.getMinutes();
  return { from, to: from + Math.max(SHORTEST, mins || USUAL) };
};

/**
 * The plans with others that take time of a day, in minutes from its midnight. What stands there as a task is one. A voyage
 * is the session it became, for as long as that took.
 */
export function agreedPlansOn(day: Day = todayStr()): { from: number; to: number; name: string }[] {
  const inDay = (plan: PlanRecord): boolean =>
    S.tasks.some((task) => task.planId === plan.id && (plan.sailNow || isMirror(task)));
  return plans.flatMap((plan) => {
    const { at, state, mins, title, endedAt } = plan;
    if (!at || endedAt || !STANDS.includes(state) || dayStr(at) !== day || inDay(plan)) return [];
    return [{ ...spanOf(at, mins), name: shownName(title) || t('v2.buddy.withSomeone') }];
  });
}
