// More planned than today holds: what stays and what moves, said before anything moves.

import { board } from '../base/board.ts';
import { nowMin } from '../base/clock.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { sentence, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { wbAnswer, wbAsk, wbOn } from '../core/wellbeing.ts';
import { type DayWindow, endByBed, nextWorkDay, windowFor } from '../day/day-window.ts';
import { bedMin } from '../day/sleep-plan.ts';
import { guard } from '../frame/lock.ts';
import { go, render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { minutesOn } from '../tasks/days.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { dueHour, findTask, movesFreely } from '../tasks/measures.ts';
import { workOn } from '../tasks/queue.ts';
import { wbBtn, wbCard, wbDay, wbNames, wbNote } from './card.ts';
import { noteHeavyDay } from './recovery.ts';

/** A fifth of the free time goes on breaks and on getting started. */
const WORK_SHARE = 0.8;
const OVER_MIN = 30;
const SOON_DAYS = 7;

/** Whether work can go to a day without reaching the one it is due on. */
const canWaitUntil = (task: TaskRecord, day: Day): boolean =>
  !task.deadline || task.deadlineSoft === true || task.deadline > day;

/** Today's work that can move without asking anybody else. */
export const flexibleToday = (): TaskRecord[] =>
  workOn().filter(
    (task) =>
      movesFreely(task) &&
      !dueHour(task) &&
      !(task.voyage || task.fixedKey || task.checkin) &&
      canWaitUntil(task, todayStr()),
  );

/** Meant for today. An undated backlog isn't. */
function todaysWork({ priority, day, deadline }: TaskRecord): boolean {
  const today = todayStr();
  return (
    priority === 3 ||
    day === today ||
    (!!deadline && deadline > today && deadline <= addDayStr(today, SOON_DAYS))
  );
}

/** Puts work on another day, where that isn't too late for it, and answers whether anything went there. */
export function moveTo(tasks: readonly TaskRecord[], to: Day): boolean {
  const moving = tasks.filter((task) => canWaitUntil(task, to));
  for (const task of moving) task.snoozeUntil = to;
  return moving.length > 0;
}

/** The hours of a day, which bedtime ends. Null for a day without any. */
function dayEndMin(day: Day): DayWindow | null {
  const w = windowFor(day);
  return w.end ? { start: w.start, end: wbOn() ? endByBed(w) : w.end } : null;
}

/** Minutes left today for work that has no time of its own; nothing on a day without hours. */
function freeToday(): number | null {
  const day = dayEndMin(todayStr());
  if (!day) return null;
  const { end } = day;
  const from = Math.max(day.start, nowMin());
  const taken = commitmentsOn().reduce(
    (sum, c) => sum + Math.max(0, Math.min(c.to, end) - Math.max(c.from, from)),
    0,
  );
  return Math.round(Math.max(0, end - from - taken) * WORK_SHARE);
}

interface Overload {
  planned: number;
  free: number;
  keep: TaskRecord[];
  move: TaskRecord[];
  to: Day;
}

/** The most important work stays, then what is due first. A smaller piece may still fit after a larger one moved. */
export const overloadNow = oncePerPaint((): Overload | null => {
  const today = todayStr();
  // Until work with a deadline is spread over its days, today seems to hold all of it.
  if (wbAsk().over === today || (S.flags.lastRebalance ?? '') < today) return null;
  const work = flexibleToday().filter(todaysWork);
  const planned = work.reduce((sum, task) => sum + minutesOn(task), 0);
  const free = work.length ? freeToday() : null;
  if (free === null || planned <= free + OVER_MIN) return null;
  const due = (task: TaskRecord) => task.deadline || '9';
  work.sort(
    (a, b) =>
      (b.priority || 2) - (a.priority || 2) ||
      due(a).localeCompare(due(b)) ||
      (a.created ?? 0) - (b.created ?? 0),
  );
  const to = nextWorkDay(today);
  const keep: TaskRecord[] = [];
  const move: TaskRecord[] = [];
  let held = 0;
  for (const task of work) {
    const fits = held + minutesOn(task) <= free;
    if (fits) held += minutesOn(task);
    (fits || !canWaitUntil(task, to) ? keep : move).push(task);
  }
  return move.length ? { planned, free, keep, move, to } : null;
});

export function overloadHTML(): Markup {
  const over = overloadNow();
  if (!over) return NONE;
  noteHeavyDay(todayStr());
  const { keep, move, to, free } = over;
  // Working hours may end before bedtime.
  const bed = wbOn() && bedMin() === dayEndMin(todayStr())?.end;
  const body = t(bed ? 'v2.wb.overBodyBed' : 'v2.wb.overBodyDay', {
    planned: fmtHm(over.planned),
    free: fmtHm(free),
  });
  const plan = [
    keep.length > 0 && t('v2.wb.triageToday', { names: wbNames(keep) }),
    sentence(t('v2.wb.triageLater', { day: wbDay(to), names: wbNames(move) })),
  ];
  return wbCard(
    'over',
    t('v2.wb.overTitle'),
    html`<p>${esc(body)}</p><ul class="wb-plan">${plan.map((line) => line && html`<li>${esc(line)}</li>`)}</ul>${wbNote(t('v2.wb.overStays'))}`,
    [
      wbBtn(t('v2.wb.triageApply'), press('overMove', to, move.map(({ id }) => id).join(' '))),
      wbBtn(t('v2.wb.overKeep'), press('overKeep')),
      wbBtn(t('v2.wb.openPlan'), press('overShow')),
    ],
  );
}

function settle(action: 'move' | 'keep'): void {
  wbAnswer({ over: todayStr() });
  board.track?.('wellbeing_replan', { action });
  save();
  render();
}

/** What the card named goes where it said. */
export function overMove(to: Day, ids: string): void {
  if (!guard()) return;
  const work = ids.split(' ').flatMap((id) => findTask(id) ?? []);
  moveTo(work, to);
  settle('move');
  board.rebalanceIfNeeded?.();
  toast(t('v2.wb.overMoved', { day: wbDay(to), names: wbNames(work) }));
}

export const overKeep = (): void => settle('keep');

export const overShow = (): void => go('plan');
