// More planned than today holds: what stays and what moves, said before anything moves.

import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { oncePerNews } from '../base/once.ts';
import { grouped } from '../base/records.ts';
import { sentence, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { wbAnswer, wbAsk, wbOn } from '../core/wellbeing.ts';
import { nextWorkDay, windowFor } from '../day/day-window.ts';
import { bedMin } from '../day/sleep-plan.ts';
import { guard } from '../frame/lock.ts';
import { go, render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { minutesOn } from '../tasks/days.ts';
import { canWaitUntil, overfull } from '../tasks/overfull.ts';
import { daysWithRoom, holdsFrom } from '../tasks/room.ts';
import { wbBtn, wbCard, wbDay, wbNames, wbNote } from './card.ts';
import { noteHeavyDay } from './recovery.ts';

/** Work by the day it goes to. */
export type Moves = ReadonlyMap<Day, TaskRecord[]>;

/** The next working days that have room for work which leaves today. What is due by then goes nowhere. */
function nextDaysFor(tasks: readonly TaskRecord[]): Moves {
  const days = daysWithRoom(tasks, nextWorkDay(todayStr()), canWaitUntil);
  const moves = grouped([...days.keys()], (task) => days.get(task) as Day);
  return new Map([...moves].sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** Puts work on them, and says which. */
export function moveToNext(tasks: readonly TaskRecord[]): Moves {
  const moves = nextDaysFor(tasks);
  for (const [day, work] of moves) for (const task of work) task.snoozeUntil = day;
  return moves;
}

interface Overload {
  planned: number;
  free: number;
  keep: TaskRecord[];
  move: Moves;
}

/** The most important work stays, then what is due first. A smaller piece may still fit after a larger one moved. */
export const overloadNow = oncePerNews(
  (): Overload | null => {
    const over = wbAsk().over === todayStr() ? null : overfull();
    if (!over) return null;
    const { planned, free } = over;
    const work = [...over.work];
    const due = (task: TaskRecord) => task.deadline || '9';
    work.sort(
      (a, b) =>
        (b.priority || 2) - (a.priority || 2) ||
        due(a).localeCompare(due(b)) ||
        (a.created ?? 0) - (b.created ?? 0),
    );
    const to = nextWorkDay(todayStr());
    // Begun only on its last day, a large piece would come too late, and so would one that needs today as well. How its
    // hours fit is the rescue's to say.
    const pressing = (task: TaskRecord) => !canWaitUntil(task, to) || !holdsFrom(task, to);
    const keep: TaskRecord[] = [];
    const move: TaskRecord[] = [];
    let held = 0;
    for (const task of work) {
      const fits = held + minutesOn(task) <= free;
      if (fits) held += minutesOn(task);
      if (fits || !pressing(task)) (fits ? keep : move).push(task);
    }
    return move.length ? { planned, free, keep, move: nextDaysFor(move) } : null;
  },
  () => true,
);

export function overloadHTML(): Markup {
  const over = overloadNow();
  if (!over) return NONE;
  noteHeavyDay(todayStr());
  // An estimate: to the minute it would claim too much.
  const free = over.free - (over.free % 5);
  const room = { planned: fmtHm(over.planned), free: fmtHm(free) };
  // Working hours may end before.
  const bed = wbOn() && bedMin() === windowFor(todayStr()).end;
  const body = t(free <= 0 ? 'v2.wb.overBodyNone' : bed ? 'v2.wb.overBodyBed' : 'v2.wb.overBodyDay', room);
  const plan = [
    over.keep.length > 0 && t('v2.wb.triageToday', { names: wbNames(over.keep) }),
    ...[...over.move].map(([day, work]) =>
      sentence(t('v2.wb.triageLater', { day: wbDay(day), names: wbNames(work) })),
    ),
  ];
  return wbCard(
    'over',
    t('v2.wb.overTitle'),
    html`<p>${esc(body)}</p><ul class="wb-plan">${plan.map((line) => line && html`<li>${esc(line)}</li>`)}</ul>${wbNote(t('v2.wb.overStays'))}`,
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
  const moves = [...moveToNext([...over.move.values()].flat())];
  wbAnswer({ eased: todayStr() });
  settle('move');
  toast(
    moves.map(([day, work]) => t('v2.wb.overMoved', { day: wbDay(day), names: wbNames(work) })).join(' '),
  );
}

export const overKeep = (): void => settle('keep');

export const overShow = (): void => go('plan');
