// Whether a goal's work still fits before its day, and what either remedy would take. Arithmetic, not a reproach.
import { canDo, USUAL_HOURS } from '../../lib/goal-news.ts';
import { dayAt, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { miles } from '../core/milestones.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { isOpen, placeMinutes } from '../tasks/measures.ts';
import { tasksOfGoal } from './worth.ts';

const DAY = 86_400_000;

export interface Pace {
  ok: boolean;
  days: number;
  leftMin: number;
  canDo: number;
  shortfall: number;
  /** Hours a week that would do, and days that would at the present hours. */
  needHours: number | null;
  needDays: number;
}

/** An exam takes place on its day. Whether the days before it hold the learning is said with the deadlines. */
const isExam = (goal: GoalRecord): boolean => goal.kind === 'event_prep';

/** Null for a goal without a day: it can't be late. */
export function goalPace(goal: GoalRecord): Pace | null {
  if (!validDay(goal.targetDate) || isExam(goal)) return null;
  const hours = goal.hoursPerWeek || USUAL_HOURS;
  const end = dayAt(goal.targetDate, 23, 59).getTime();
  const days = Math.max(0, Math.round((end - Date.now()) / DAY));
  const steps = new Set(miles(goal).map((step) => step.id));
  const leftMin = tasksOfGoal(goal)
    .filter((task) => task.milestoneId && steps.has(task.milestoneId))
    .filter((task) => task.status !== 'done' && !task.checkin)
    .reduce((sum, task) => sum + placeMinutes(task), 0);
  const can = canDo(goal.hoursPerWeek, days);
  return {
    // A revision is one sitting within two days: its hours a week say nothing.
    ok: leftMin <= can || !!goal.revisionOf,
    days,
    leftMin,
    canDo: can,
    shortfall: leftMin - can,
    needHours: days > 0 ? Math.ceil((leftMin / (days / 7) / 60) * 2) / 2 : null,
    needDays: Math.ceil(leftMin / ((hours * 60) / 7)),
  };
}

export interface Behind {
  /** Its day has gone. */
  past: boolean;
  minsLeft: number;
  needPerWeek: number;
  agreed: number;
}

/** A quarter more than agreed is within reach and says nothing. */
const TOLERATED = 1.25;

export function goalBehind(goal: GoalRecord): Behind | null {
  if (goal.status !== 'active' || !validDay(goal.targetDate) || isExam(goal)) return null;
  const work = tasksOfGoal(goal).filter((task) => isOpen(task) && !task.checkin);
  if (!work.length) return null;
  const minsLeft = work.reduce((sum, task) => sum + placeMinutes(task), 0);
  const daysLeft = dayDiffStr(todayStr(), goal.targetDate);
  const agreed = goal.hoursPerWeek || 0;
  if (daysLeft <= 0) return { past: true, minsLeft, needPerWeek: 0, agreed };
  const needPerWeek = Math.round((minsLeft / daysLeft) * 7) / 60;
  if (!agreed || goal.revisionOf || needPerWeek <= agreed * TOLERATED) return null;
  return { past: false, minsLeft, needPerWeek: Math.round(needPerWeek * 10) / 10, agreed };
}
