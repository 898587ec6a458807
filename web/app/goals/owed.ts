// An amount that is owed by a day ("an essay of 2000 words by Friday"). A missed day of it takes nothing off what is
// owed: once its end is so near that all of it is laid out, what was missed is dealt over the days that are left.

import { addDayStr, todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { isMissed, type TaskRecord } from '../core/task.ts';
import { workDay } from '../day/day-window.ts';
import { dealOver } from '../tasks/deal.ts';
import { isOpen } from '../tasks/measures.ts';

/** So many days are laid out ahead. */
const LAID_DAYS = 14;

/** The days up to its end; none while more of it is still to be laid behind what is missed. */
function daysTo(owner: GoalRecord | MilestoneRecord): Day[] {
  const today = todayStr();
  const end = owner.endDate;
  if (!end || end < today || end >= addDayStr(today, LAID_DAYS)) return [];
  const days = Array.from({ length: LAID_DAYS }, (_, i) => addDayStr(today, i)).filter((day) => day <= end);
  const free = days.filter((day) => workDay(day) && !owner.skipDays?.includes(day));
  return free.length ? free : [today];
}

/** Deals missed work of a total anew, in its order, and says how many pieces changed their day. The caller saves. */
export function dealMissed(owner: GoalRecord | MilestoneRecord, tasks: readonly TaskRecord[]): number {
  if (owner.kind !== 'total_quantity') return 0;
  const today = todayStr();
  const open = tasks.filter((task) => isOpen(task) && !!task.day && !task.at && !isMissed(task));
  if (!open.some(({ day = '' }) => `${day}` < today)) return 0;
  const days = daysTo(owner);
  if (!days.length) return 0;
  return dealOver(open, days);
}
