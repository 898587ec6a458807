// The nearest deadline and what is still owed for it.
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { oncePerPaint } from '../base/once.ts';
import { plural, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { capacityLeft } from '../day/day-window.ts';
import { isAppointment, owedMinutes, sittingMin } from './measures.ts';
import { wholeName } from './piece-names.ts';
import { planTasks, queued } from './queue.ts';

export interface Readiness {
  day: Day;
  /** All that can be started today and is due on the nearest day something is due. */
  group: TaskRecord[];
  /** Minutes. */
  owed: number;
  done: number;
  total: number;
  daysLeft: number;
  /** How much of it is done, in whole per cent. */
  pct: number;
  /** Whether the days before the deadline hold what is owed, and the minutes that they lack. */
  fits: boolean;
  shortMin: number;
  name: string;
}

/** What has gone into a task already. */
function doneMinutes(task: TaskRecord): number {
  if (task.blockMin) return Math.max(0, task.blockMin - owedMinutes(task));
  return task.spentMin || (task.sessionsDone ?? 0) * sittingMin(task);
}

/** What stands before a colon, or a hyphen between blanks, names the exam; what follows, the piece of work for it. */
export function shortName({ name }: TaskRecord): string {
  const whole = wholeName(name);
  return whole.split(/:| -+ /)[0]?.trim() || whole;
}

/** What the days before a deadline lack for so much work. Due today, today counts. */
function lackBefore(day: Day, owed: number): number {
  let left = owed - capacityLeft(todayStr());
  for (let d = addDayStr(todayStr(), 1); d < day && left > 0; d = addDayStr(d, 1)) left -= capacityLeft(d);
  return Math.max(0, left);
}

/** An appointment takes place: nothing is owed for it. */
const isOwed = (task: TaskRecord): boolean => !isAppointment(task) && task.kind !== 'event';

/** Minutes owed on all that is due within so many days. */
const owedWithin = (days: number): number =>
  planTasks()
    .filter((task) => isOwed(task) && validDay(task.deadline) && task.deadline <= addDayStr(todayStr(), days))
    .reduce((sum, task) => sum + owedMinutes(task), 0);

const WELL_ON = 70;

/** Whether the days until then hold the work, in a sentence. */
export function fitLine(ready: Pick<Readiness, 'fits' | 'shortMin' | 'daysLeft' | 'pct' | 'owed'>): string {
  const { fits, shortMin, daysLeft, pct, owed } = ready;
  const days = plural('v2.insights.daysN', daysLeft);
  if (!fits) return t('v2.ready.short', { time: fmtHm(shortMin), days });
  if (!daysLeft) return t('v2.ready.today');
  return t(pct >= WELL_ON ? 'v2.ready.onTrack' : 'v2.ready.fits', { time: fmtHm(owed), days });
}

/** The same of any work with a deadline: what is due before it needs those days too. */
export function fitsBy(day: Day, work: readonly TaskRecord[]): string {
  const daysLeft = dayDiffStr(todayStr(), day);
  const owed = work.reduce((sum, task) => sum + owedMinutes(task), 0);
  const shortMin = lackBefore(day, Math.max(owed, owedWithin(daysLeft)));
  return fitLine({ fits: !shortMin, shortMin, daysLeft, pct: 0, owed });
}

export const nearestDeadline = oncePerPaint((): Readiness | null => {
  const today = todayStr();
  const due = (task: TaskRecord): Day =>
    isOwed(task) && validDay(task.deadline) && task.deadline >= today ? task.deadline : '';
  const work = queued().filter(due);
  const [day] = work.map(due).sort();
  if (!day) return null;
  const group = work.filter((task) => due(task) === day);
  // Also what waits for the first piece has to be done by then.
  const all = planTasks().filter((task) => due(task) === day);
  const owed = all.reduce((sum, task) => sum + owedMinutes(task), 0);
  const done = all.reduce((sum, task) => sum + doneMinutes(task), 0);
  const total = owed + done;
  const shortMin = lackBefore(day, owed);
  return {
    day,
    group,
    owed,
    done,
    total,
    daysLeft: dayDiffStr(today, day),
    pct: total ? Math.round((done / total) * 100) : 0,
    fits: !shortMin,
    shortMin,
    name: shortName(group[0] as TaskRecord),
  };
});
