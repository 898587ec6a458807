// The nearest deadline and what is still owed for it.
import { nowMin } from '../base/clock.ts';
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { oncePerPaint } from '../base/once.ts';
import { plural, t } from '../base/words.ts';
import { examDay } from '../core/exams.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { focusFor, focusLeft } from '../day/day-window.ts';
import {
  hourPassed,
  isAppointment,
  isOpen,
  isTimed,
  lastHour,
  owedMinutes,
  sittingMin,
  taskDay,
} from './measures.ts';
import { inCount, wholeName } from './piece-names.ts';
import { planTasks, queued } from './queue.ts';
import { openRisks, roomOnTheDay } from './risks.ts';

export interface Readiness {
  day: Day;
  /** It takes place that day, and can't be put off. */
  exam: boolean;
  /** All that is due on the nearest day something is due. */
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
  /** More than that is due then. */
  several: boolean;
}

/** What has gone into a task already. */
function doneMinutes(task: TaskRecord): number {
  if (task.blockMin) return Math.max(0, task.blockMin - owedMinutes(task));
  return task.spentMin || (task.sessionsDone ?? 0) * sittingMin(task);
}

/** A total is laid out a fortnight ahead: what is still to be laid of it is owed as well. */
function stillToLay(group: readonly TaskRecord[]): number {
  const ids = new Set(group.map((task) => task.goalId));
  return S.goals.reduce((all, { id, requirement, doneMinutes = 0 }) => {
    if (!requirement?.totalMinutes || !ids.has(id)) return all;
    const work = S.tasks.filter((task) => task.goalId === id);
    const done = work.reduce((sum, task) => sum + (isOpen(task) ? 0 : (task.spentMin ?? 0)), 0);
    const laid = work.reduce((sum, task) => sum + owedMinutes(task), 0);
    return all + Math.max(0, requirement.totalMinutes - laid - Math.max(done, doneMinutes));
  }, 0);
}

const sameWork = (a: TaskRecord, b: TaskRecord): boolean =>
  a.goalId ? a.goalId === b.goalId : wholeName(a.name) === wholeName(b.name);

/**
 * How much of long work is done, in all its pieces: two half sittings leave the first of nine the first of nine. Nothing
 * before it was begun.
 */
export function doneOfIt(task: TaskRecord): string {
  if (task.recur || task.blockMin || isTimed(task)) return '';
  const whole = wholeName(task.name);
  const isPart = (x: TaskRecord) => x.goalId === task.goalId && wholeName(x.name) === whole;
  const parts = whole === task.name ? [task] : S.tasks.filter(isPart);
  const took = (x: TaskRecord) => (isOpen(x) ? doneMinutes(x) : x.spentMin || x.origMin || sittingMin(x));
  const done = parts.reduce((sum, x) => sum + took(x), 0);
  const left = parts.reduce((sum, x) => sum + owedMinutes(x), 0);
  return done && left ? t('v2.ready.doneOf', { done: fmtHm(done), total: fmtHm(done + left) }) : '';
}

/** What stands before a colon, or a hyphen between blanks, names the exam; what follows, the piece of work for it. */
export function shortName({ name }: TaskRecord): string {
  const whole = wholeName(name);
  return whole.split(/:| -+ /)[0]?.trim() || whole;
}

/** What the days before a deadline lack for so much work. On the day itself, today counts. */
function lackBefore(day: Day, owed: number): number {
  let left = owed - focusLeft(todayStr()) - roomOnTheDay(day);
  for (let d = addDayStr(todayStr(), 1); d < day && left > 0; d = addDayStr(d, 1)) left -= focusFor(d);
  return Math.max(0, left);
}

/** What today lacks for work that is to be done before an hour of it. */
function lackBeforeHours(group: readonly TaskRecord[]): number {
  const today = todayStr();
  const due = group.flatMap((task) => {
    const hour = lastHour(task);
    return hour?.day === today ? { min: hour.min, owed: owedMinutes(task) } : [];
  });
  const lacks = due.map(({ min }) => {
    const owed = due.reduce((sum, other) => sum + (other.min <= min ? other.owed : 0), 0);
    return owed - (min - nowMin());
  });
  return Math.max(0, ...lacks);
}

/** Minutes owed on all that is due within so many days. */
export const owedWithin = (days: number): number =>
  planTasks()
    .filter(
      (task) =>
        !isAppointment(task) && validDay(task.deadline) && task.deadline <= addDayStr(todayStr(), days),
    )
    .reduce((sum, task) => sum + owedMinutes(task), 0);

/** What the days until then lack. The spreading knows what else they hold. */
const shortBy = (day: Day, owed: number, work: readonly TaskRecord[]): number =>
  Math.max(
    lackBefore(day, owed),
    lackBeforeHours(work),
    openRisks().find(({ deadline }) => deadline === day)?.shortfallMin ?? 0,
  );

const WELL_ON = 70;

/** Whether the days until then hold the work, in a sentence. */
export function fitLine(
  ready: Pick<Readiness, 'exam' | 'fits' | 'shortMin' | 'daysLeft' | 'pct' | 'owed'>,
): string {
  const { exam, fits, shortMin, daysLeft, pct, owed } = ready;
  const days = plural('v2.insights.daysN', daysLeft);
  if (!fits) return t(exam ? 'v2.ready.shortExam' : 'v2.ready.short', { time: fmtHm(shortMin), days });
  if (!daysLeft) return t('v2.ready.today');
  return t(pct >= WELL_ON ? 'v2.ready.onTrack' : 'v2.ready.fits', { time: fmtHm(owed), days });
}

/** The same of any work with a deadline: what is due before it needs those days too. */
export function fitsBy(day: Day, work: readonly TaskRecord[]): string {
  const daysLeft = dayDiffStr(todayStr(), day);
  const owed = work.reduce((sum, task) => sum + owedMinutes(task), stillToLay(work));
  const shortMin = shortBy(day, Math.max(owed, owedWithin(daysLeft)), work);
  const exam = work.some((task) => examDay(task) === day);
  return fitLine({ exam, fits: !shortMin, shortMin, daysLeft, pct: 0, owed });
}

function readinessOf(withLater: boolean): Readiness | null {
  const today = todayStr();
  // An appointment takes place anyway, and a challenge's day may go by: neither hides work that is due after it. On the
  // morning of an exam nobody is told what they haven't learned.
  const counts = (task: TaskRecord): boolean =>
    !isAppointment(task) && !task.chId && !hourPassed(task) && examDay(task) !== today;
  const work = queued().filter(counts);
  // Pieces put on later days are owed by then as well.
  const ahead = planTasks().filter((task) => taskDay(task) > today && counts(task) && !work.includes(task));
  const day = (withLater ? [...work, ...ahead] : work)
    .flatMap(({ deadline }) => (validDay(deadline) && deadline >= today ? deadline : []))
    .sort()[0];
  if (!day) return null;
  const due = [...work, ...ahead].filter((task) => task.deadline === day);
  const group = inCount(due, () => false);
  const name = shortName(group[0] as TaskRecord);
  // An exam takes its time on its own day.
  const owed = group.reduce(
    (sum, task) => sum + (task.kind === 'event' ? 0 : owedMinutes(task)),
    stillToLay(group),
  );
  // Pieces that are finished have left the list, and their work went into it all the same.
  const finished = S.tasks.filter(
    (task) => task.status === 'done' && task.deadline === day && group.some((other) => sameWork(task, other)),
  );
  const done =
    group.reduce((sum, task) => sum + doneMinutes(task), 0) +
    finished.reduce((sum, task) => sum + (task.spentMin ?? 0), 0);
  const total = owed + done;
  const shortMin = shortBy(day, owed, group);
  return {
    day,
    exam: group.some((task) => examDay(task) === day),
    group,
    owed,
    done,
    total,
    daysLeft: dayDiffStr(today, day),
    pct: total ? Math.round((done / total) * 100) : 0,
    fits: !shortMin,
    shortMin,
    name,
    several: group.some((task) => shortName(task) !== name),
  };
}

/** Of what can be worked on today. */
export const nearestDeadline = oncePerPaint(() => readinessOf(false));

/** The next one at all, also when all of its work waits for later days. */
export const nextDeadline = oncePerPaint(() => readinessOf(true));

/** What all deadlines together lack. Of the nearest every screen says the same. */
export function shortInAll(): number {
  const nearest = nearestDeadline();
  const others = openRisks().filter(({ deadline }) => deadline !== nearest?.day);
  return others.reduce((sum, risk) => sum + risk.shortfallMin, nearest?.shortMin ?? 0);
}
