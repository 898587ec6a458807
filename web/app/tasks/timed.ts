// Appointments: tasks pinned to a clock time, and moving a task to another day or hour.
import { hhmmToMin, nowMin, zhm } from '../base/clock.ts';
import { addDayStr, dayDiffStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { examDay } from '../core/exams.ts';
import { miles } from '../core/milestones.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { dealOver, workDaysTo } from './deal.ts';
import {
  isAppointment,
  isOpen,
  isOver,
  isTimed,
  movesFreely,
  placeMinutes,
  taskDay,
  timedMin,
  whatIs,
  whenIs,
} from './measures.ts';

/** From this long before its time until `PAST_MIN` after it, an appointment is what happens now. */
const DUE_MIN = 45;
const PAST_MIN = 20;
const DAY_MIN = 1440;

export type TimedState = 'later' | 'upcoming' | 'due' | 'past';

export function timedState(task: TaskRecord | null | undefined): TimedState | null {
  const at = timedMin(task);
  if (!task || at === null) return null;
  if (isOver(task)) return 'past';
  if (taskDay(task) !== todayStr()) return 'later';
  const ahead = at - nowMin();
  if (ahead > DUE_MIN) return 'upcoming';
  return ahead > -PAST_MIN ? 'due' : 'past';
}

/** An appointment that has ended, today or before. It can be ticked off, and nobody is sent there any more. */
export function hasBeen(task: TaskRecord): boolean {
  if (isOver(task)) return true;
  const { day, at } = whenIs(task);
  return at !== null && isAppointment(task) && day === todayStr() && nowMin() >= at + placeMinutes(task);
}

/** The clock text a task is drawn with: its time, or from when to when if somebody fixed its end. */
export function taskSpan(task: TaskRecord): string {
  const at = timedMin(task);
  if (at === null) return '';
  const from = task.at as ClockTime;
  if (!task.fixedEnd || !((task.len ?? 0) > 0)) return from;
  const to = at + Math.round(task.len as number);
  return t('v2.cal.span', { from, to: zhm(to > DAY_MIN ? to % DAY_MIN : to) });
}

/** Minutes since today began. */
const minuteOf = (day: Day, at: number): number => dayDiffStr(todayStr(), day) * 1440 + at;

/** When to set out for an appointment, and the way back, keep their distance from it. */
function moveTrips(task: TaskRecord, by: number): void {
  if (!by) return;
  for (const trip of S.tasks) {
    const at = hhmmToMin(trip.at);
    if (trip.travelFor !== task.id || !isOpen(trip) || at === null || !trip.day) continue;
    const to = minuteOf(trip.day, at) + by;
    trip.day = addDayStr(todayStr(), Math.floor(to / 1440));
    trip.at = zhm(((to % 1440) + 1440) % 1440);
    trip.snoozeUntil = trip.day > todayStr() ? trip.day : null;
    if (trip.arriveBy) trip.arriveBy = task.at as ClockTime;
  }
}

/** What prepares for an exam is due on the exam's day, and lies before it in its own order. */
function movePreparation({ name }: TaskRecord, from: Day, to: Day): void {
  if (from === to) return;
  const own = S.tasks.filter((x) => isOpen(x) && examDay(x) === from && x.name.startsWith(name));
  if (!own.length) return;
  const goals = S.goals.filter(
    (goal) => goal.kind === 'event_prep' && goal.name === name && goal.targetDate === from,
  );
  for (const goal of goals) Object.assign(goal, { targetDate: to, at: Date.now() });
  for (const task of own) task.deadline = to;
  if (own.some((task) => taskDay(task) >= to)) {
    const today = todayStr();
    const days = workDaysTo(today, addDayStr(to, -1));
    dealOver(own.filter(movesFreely), days.length ? days : [today]);
    for (const step of goals.flatMap(miles)) {
      const last = own.flatMap((task) => (task.milestoneId === step.id ? taskDay(task) : [])).sort();
      step.due = last.at(-1) ?? step.due;
    }
  }
  S.flags.lastRebalance = null;
}

/**
 * What takes place on its day is due then, and takes its deadline along. Work that only has an hour on one of the days
 * before its deadline keeps that.
 */
export const dueThatDay = (task: TaskRecord): boolean =>
  task.kind === 'event' || (isTimed(task) && !!task.deadline && task.deadline <= taskDay(task));

/** The plan chooses its time again. */
export function giveBack(task: TaskRecord): void {
  for (const held of ['at', 'dragPinned', 'fixed', 'fixedEnd', 'pinned'] as const) delete task[held];
}

/** Work was put at an hour of a day that has gone. Nobody said that it is to be at that hour today. */
export function hourGone(task: TaskRecord): boolean {
  if (task.recur || whatIs(task) !== 'byHand' || (task.snoozeUntil ?? '') >= todayStr()) return false;
  // Put there this morning, before the day was begun on any device, it stays.
  return task.day ? task.day < todayStr() : !!task.dragPinned;
}

/** A new deadline, or none. An hour said with the old day went with it; one agreed with others isn't the task's to lose. */
export function setDeadline(task: TaskRecord, day: Day | null): void {
  if (task.deadline !== day && !task.planId) delete task.dueAt;
  task.deadline = day;
  if (!day) delete task.deadlineSoft;
}

/** Gives a task a new day, a new clock time or both. The caller saves and draws. */
export function moveTaskTo(task: TaskRecord, day?: Day | null, at?: ClockTime | null): TaskRecord {
  const stood = timedMin(task);
  const from = stood === null ? null : minuteOf(taskDay(task), stood);
  if (day) {
    if (task.kind === 'event') movePreparation(task, taskDay(task), day);
    const along = dueThatDay(task) || (isTimed(task) && !!task.deadline && task.deadline < day);
    task.snoozeUntil = day > todayStr() ? day : null;
    if (task.day) task.day = day;
    if (along) setDeadline(task, day);
  }
  if (at && hhmmToMin(at) !== null) task.at = at;
  const stands = timedMin(task);
  if (from !== null && stands !== null) moveTrips(task, minuteOf(taskDay(task), stands) - from);
  return task;
}
