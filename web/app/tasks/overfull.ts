// Whether today still holds what is meant for it. Every standing on the screen asks here, so that no two disagree.
import { board } from '../base/board.ts';
import { nowMin } from '../base/clock.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { wbOn } from '../core/wellbeing.ts';
import { windowFor } from '../day/day-window.ts';
import { bedMin } from '../day/sleep-plan.ts';
import { daysOf, minutesOn } from './days.ts';
import { commitmentsOn } from './edges.ts';
import { movesFreely, mustBy } from './measures.ts';
import { workOn } from './queue.ts';
import { spreadable } from './risks.ts';

/** A fifth of the free time goes on breaks and on getting started. */
const WORK_SHARE = 0.8;
const OVER_MIN = 30;
const SOON_DAYS = 7;
/** For so long the day is not judged without the spreading. */
const LATE_MS = 30_000;

/** What today holds and nobody else waits for: it can move without asking anyone. */
export function flexibleToday(): TaskRecord[] {
  const today = todayStr();
  const held = (task: TaskRecord) => task.voyage || task.fixedKey || task.checkin;
  return workOn(today).filter((task) => !held(task) && canWaitUntil(task, today));
}

/** Whether work can be put on a day without reaching the one it is due on. */
export function canWaitUntil(task: TaskRecord, day: Day): boolean {
  const last = mustBy(task);
  return movesFreely(task) && (!last || last > day);
}

/** Meant for today. An undated backlog isn't. */
function todaysWork(task: TaskRecord): boolean {
  const today = todayStr();
  const { deadline } = task;
  const soon = !!deadline && deadline > today && deadline <= addDayStr(today, SOON_DAYS);
  return task.priority === 3 || task.day === today || soon;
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

export interface Overfull {
  work: readonly TaskRecord[];
  /** Minutes of that work, and those left for it. */
  planned: number;
  free: number;
}

let awaitedFrom: number | null = null;

/** Work with a deadline is yet to be spread over its days: until then today seems to hold all of it. */
function spreadAwaited(): boolean {
  if (S.flags.lastRebalance === todayStr()) awaitedFrom = null;
  else awaitedFrom ??= Date.now();
  return awaitedFrom !== null && Date.now() - awaitedFrom < LATE_MS;
}

/** How the day stood before the spreading that is awaited now. */
let wasOver = false;

/** What is meant for today, when it is clearly more than the rest of the day holds. */
export const overfull = oncePerPaint((): Overfull | null => {
  // What takes several days leaves to the next one by itself what today doesn't hold.
  const work = flexibleToday().filter((task) => todaysWork(task) && daysOf(task).size < 2);
  const free = work.length ? freeToday() : null;
  const minutes = (tasks: readonly TaskRecord[]) => tasks.reduce((sum, task) => sum + minutesOn(task), 0);
  const tooMuch = (planned: number) => free !== null && planned > free + OVER_MIN;
  const planned = minutes(work);
  const stays = work.filter((task) => !spreadable(task));
  if (!spreadAwaited() || tooMuch(minutes(stays))) wasOver = tooMuch(planned);
  // How an earlier day stood says nothing of this one.
  else if (S.flags.lastRebalance) wasOver = false;
  // Whatever the sum says, a plan that holds all of it is no day with too much in it.
  const holds = board.leavesOver?.() === false;
  return free !== null && tooMuch(planned) && wasOver && !holds ? { work, planned, free } : null;
});
