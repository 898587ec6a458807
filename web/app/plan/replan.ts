// Putting work onto today: the hours left laid anew when somebody asks, and what a gone day leaves taken along.

import type { Block, Span } from '../../../server/engine/types.ts';
import { todayStr, validDay } from '../base/days.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { windowFor } from '../day/day-window.ts';
import { tierBreakMin } from '../session/owed.ts';
import { inOrder, keepDayPlan, lockedToday, planOfToday, withWays } from '../tasks/day-plan.ts';
import { isOpen, isTimed, movesFreely, taskDay } from '../tasks/measures.ts';
import { planTasks, taskBlocked } from '../tasks/queue.ts';
import { giveBack, hourGone } from '../tasks/timed.ts';
import { busyOn } from './busy.ts';
import { onceBack, placeableOn, placeSpecs, placingOrder } from './placeable.ts';
import { fixedPairs, keptBlock, lessPlaced, minutesOf, now5, type Unplaced } from './placed.ts';

/** At most so many later tasks are offered a free hour. */
const PULL_MAX = 12;

/** A day of its own, an hour, or something it waits for: such work stays where it is. */
const staysPut = (task: TaskRecord): boolean => !movesFreely(task) || !!task.followOf || validDay(task.day);

/** Later work that may come forward into free hours, best first. */
export function pullableAfter(today: Day): TaskRecord[] {
  const due = (task: TaskRecord) => task.deadline || '9999';
  const order = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);
  return planTasks()
    .filter((task) => taskDay(task) > today && !staysPut(task) && !taskBlocked(task))
    .sort(
      (a, b) =>
        order(due(a), due(b)) ||
        (b.priority ?? 0) - (a.priority ?? 0) ||
        order(taskDay(a), taskDay(b)) ||
        placingOrder(a, b),
    )
    .slice(0, PULL_MAX);
}

/** Today, laid anew from now. */
interface Replanned {
  blocks: Span[];
  /** What found no room. */
  unplaced: { id: string }[];
  /** Later work that came forward. */
  pulled: string[];
  /** Minutes between two pieces. */
  gap: number;
}

const ask = async <T>(fn: string, question: unknown): Promise<T> => {
  const engine = globalThis.TOLVEK_ENGINE;
  if (!engine) throw new Error('offline');
  return (await engine.value(fn, [question])) as T;
};

/**
 * Lays the rest of today anew. What happened stays where it did, later work comes forward into free hours, and nothing
 * leaves today. The caller saves. Fails, with nothing changed, when the engine can't be asked.
 */
export async function replanToday(): Promise<Replanned> {
  const day = todayStr();
  const from = now5();
  const locked = lockedToday();
  const runs = locked.filter((b) => b.is === 'runs');
  const later = pullableAfter(day);
  const wasLater = new Set(later.map((task) => String(task.id)));
  const tasks = [...placeableOn(day), ...later];
  const gap = Math.min(30, Math.max(5, tierBreakMin(S.prefLen || 50)));
  const answer = await ask<{ blocks: Block[]; unplaced: Unplaced[] }>('place.placeDay', {
    busy: [...busyOn(day), ...locked.map(withWays)],
    from,
    gap,
    tasks: placeSpecs(tasks, lessPlaced(minutesOf(tasks), runs), day),
    window: windowFor(day),
  });
  const laid = onceBack(answer.blocks, tasks);
  const pulled = [...new Set(laid.map((b) => String(b.id)))].filter((id) => wasLater.has(id));
  for (const task of later) if (pulled.includes(String(task.id))) task.snoozeUntil = null;
  const blocks = inOrder([...locked, ...laid]).map(keptBlock);
  keepDayPlan({ from: Math.min(planOfToday()?.from ?? from, from), fixed: fixedPairs(day), blocks });
  const unplaced = answer.unplaced.filter((rest) => !wasLater.has(String(rest.id)));
  return { blocks: laid, unplaced, pulled, gap };
}

/** Unfinished work whose day has gone is on today now. No screen ever says that it was late. */
export function rolloverDay(last: Day | null | undefined): number {
  const today = todayStr();
  if (!scheduleOn() || !last || last >= today) return 0;
  const plan = S.dayPlan && S.dayPlan.date < today ? S.dayPlan : null;
  const planned = new Set(plan?.blocks?.map((b) => String(b.id)));
  let rolled = 0;
  for (const task of S.tasks) {
    if (!isOpen(task) || task.voyage || bucketOf(task) !== 'now') continue;
    const gone = hourGone(task);
    if (gone) giveBack(task);
    if (isTimed(task) || task.rolledOn === today) continue;
    const stale = !!task.snoozeUntil && task.snoozeUntil < today;
    const due = validDay(task.deadline) && task.deadline < today;
    if (!gone && !stale && !due && !planned.has(String(task.id))) continue;
    if (stale) task.snoozeUntil = null;
    task.rolledOver = (task.rolledOver ?? 0) + 1;
    task.rolledOn = today;
    rolled++;
  }
  return rolled;
}
