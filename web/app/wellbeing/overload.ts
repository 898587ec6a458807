// More planned than today holds: what stays and what moves, said before anything moves.

import { board } from '../base/board.ts';
import { fmtHm, nowMin } from '../base/clock.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { save } from '../core/store.ts';
import { type TaskRecord, touchTask } from '../core/task.ts';
import { wbAnswer, wbAsk, wbOn } from '../core/wellbeing.ts';
import { guard } from '../frame/lock.ts';
import { go, render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { nextWorkDay, windowFor } from '../tasks/day-window.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { isTimed, owedMinutes, planDay } from '../tasks/measures.ts';
import { planTasks } from '../tasks/queue.ts';
import { bedMin } from '../tasks/sleep-plan.ts';
import { wbBtn, wbCard, wbDay, wbNames, wbNote } from './card.ts';
import { noteHeavyDay } from './recovery.ts';

/** A fifth of the free time goes on breaks and on getting started. */
const WORK_SHARE = 0.8;
const OVER_MIN = 30;
const SOON_DAYS = 7;

/** What today holds and nobody else waits for: it can move without asking anyone. */
export function flexibleToday(): TaskRecord[] {
  const today = todayStr();
  const due = (task: TaskRecord) => task.deadline && task.deadline <= today && !task.deadlineSoft;
  const held = (task: TaskRecord) => task.dueAt || task.recur || task.voyage || task.fixedKey || task.checkin;
  return planTasks().filter((task) => planDay(task) === today && !isTimed(task) && !held(task) && !due(task));
}

/** Meant for today. An undated backlog isn't. */
function todaysWork(task: TaskRecord): boolean {
  const today = todayStr();
  const { deadline } = task;
  const soon = !!deadline && deadline > today && deadline <= addDayStr(today, SOON_DAYS);
  return task.priority === 3 || task.day === today || soon;
}

/** Puts work on the next working day, which it gives. */
export function moveToNext(tasks: readonly TaskRecord[]): Day {
  const to = nextWorkDay(todayStr());
  for (const task of tasks) {
    task.snoozeUntil = to;
    touchTask(task);
  }
  return to;
}

/** Minutes left today for work that has no time of its own; nothing on a day without hours. */
function freeToday(): number | null {
  const day = windowFor(todayStr());
  if (!day.end) return null;
  const bed = wbOn() ? bedMin() : null;
  const end = bed !== null && bed > day.start ? Math.min(day.end, bed) : day.end;
  const from = Math.max(day.start, nowMin());
  const taken = commitmentsOn().reduce(
    (sum, c) => sum + Math.max(0, Math.min(c.to, end) - Math.max(c.from, from)),
    0,
  );
  return Math.round(Math.max(0, end - from - taken) * WORK_SHARE);
}

export interface Overload {
  planned: number;
  free: number;
  keep: TaskRecord[];
  move: TaskRecord[];
  to: Day;
}

/** The most important work stays, then what is due first. A smaller piece may still fit after a larger one moved. */
export const overloadNow = oncePerPaint((): Overload | null => {
  if (wbAsk().over === todayStr()) return null;
  const work = flexibleToday().filter(todaysWork);
  const free = work.length ? freeToday() : null;
  const planned = work.reduce((sum, task) => sum + owedMinutes(task), 0);
  if (free === null || planned <= free + OVER_MIN) return null;
  const due = (task: TaskRecord) => task.deadline || '9';
  work.sort(
    (a, b) =>
      (b.priority || 2) - (a.priority || 2) ||
      due(a).localeCompare(due(b)) ||
      (a.created ?? 0) - (b.created ?? 0),
  );
  const to = nextWorkDay(todayStr());
  // Begun only on its last day, a large piece would come too late. How its hours fit is the rescue's to say.
  const pressing = (task: TaskRecord) => task.deadline && task.deadline <= to && !task.deadlineSoft;
  const keep: TaskRecord[] = [];
  const move: TaskRecord[] = [];
  let held = 0;
  for (const task of work) {
    const stays = pressing(task) || held + owedMinutes(task) <= free;
    if (stays) held += owedMinutes(task);
    (stays ? keep : move).push(task);
  }
  return move.length ? { planned, free, keep, move, to } : null;
});

export function overloadHTML(): Markup {
  const over = overloadNow();
  if (!over) return NONE;
  noteHeavyDay(todayStr());
  // An estimate: to the minute it would claim too much.
  const room = { planned: fmtHm(over.planned), free: fmtHm(over.free - (over.free % 5)) };
  const bed = wbOn() && bedMin() !== null;
  const plan = [
    over.keep.length > 0 && t('v2.wb.triageToday', { names: wbNames(over.keep) }),
    t('v2.wb.triageLater', { day: wbDay(over.to), names: wbNames(over.move) }),
  ];
  return wbCard(
    'over',
    t('v2.wb.overTitle'),
    html`<p>${esc(bed ? t('v2.wb.overBodyBed', room) : t('v2.wb.overBodyDay', room))}</p><ul class="wb-plan">${plan.map((line) => line && html`<li>${esc(line)}</li>`)}</ul>${wbNote(t('v2.wb.overStays'))}`,
    [
      wbBtn(t('v2.wb.triageApply'), press('overMove')),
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

export function overMove(): void {
  if (!guard()) return;
  const over = overloadNow();
  if (!over) return;
  const day = wbDay(moveToNext(over.move));
  settle('move');
  toast(t('v2.wb.overMoved', { day, names: wbNames(over.move) }));
}

export const overKeep = (): void => settle('keep');

export const overShow = (): void => go('plan');
