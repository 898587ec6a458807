// Work with a deadline, spread over the days before it, so that a day that slipped doesn't fall on the last one. The
// engine spreads; here its question is put together and its answer kept.
import type { SpreadTask } from '../../../server/engine/types.ts';
import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { focusLeft } from '../day/day-window.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { daysOf } from './days.ts';
import { dueHour, findTask, lastDay, owedMinutes, taskDay } from './measures.ts';
import { isDue, roomOnTheDay, spreadable } from './risks.ts';

const MOST_DAYS = 400;
const SAID_AFTER = 900;

export interface Rebalance {
  /** How many tasks changed their day. */
  moved: number;
  risks: typeof S.risks;
  /** The engine has not answered yet: nothing changed. */
  pending?: true;
}

/** With a day's plan, what is overdue is placed as due today; without one it is left alone. */
function question(today: Day): SpreadTask[] {
  const tomorrow = addDayStr(today, 1);
  return S.tasks.filter(spreadable).flatMap((task) => {
    const last = lastDay(task) as Day;
    // What is late and was put on a later day waits for that.
    if (last < today && taskDay(task) > today) return [];
    const dl = last < today && scheduleOn() ? today : last;
    // What runs now stays, and so does what is due within hours: it has the day it is due on as well.
    if (dl < today || task.id === sess?.taskId || (dueHour(task) && dl <= tomorrow)) return [];
    const shares = [...daysOf(task).values()];
    return {
      id: String(task.id),
      dl,
      owed: owedMinutes(task),
      ...(shares.length > 1 && { share: Math.max(...shares) }),
      snoozeUntil: task.snoozeUntil || null,
      planDay: taskDay(task),
      // "Not now" is for hours. What was put off yesterday comes first today, with what was begun of it.
      created: task.deferAt && task.created === task.deferAt ? 0 : task.created || 0,
    };
  });
}

function capacities(today: Day, last: Day): Record<Day, number> {
  const caps: Record<Day, number> = {};
  let day = today;
  for (let n = 0; n < MOST_DAYS && day <= last; n++) {
    caps[day] = focusLeft(day);
    day = addDayStr(day, 1);
  }
  return caps;
}

/** Spreads the work, or `only` some of it, and keeps which deadlines there is no room left for. */
export function rebalance(only?: ReadonlySet<string>): Rebalance {
  const today = todayStr();
  const tasks = question(today);
  if (!tasks.length) {
    S.risks = [];
    return { moved: 0, risks: S.risks };
  }
  const last =
    tasks
      .map(({ dl }) => dl)
      .sort()
      .at(-1) ?? today;
  const answer = globalThis.TOLVEK_RANK?.spread({ today, tasks, caps: capacities(today, last) });
  if (!answer) return { moved: 0, risks: S.risks, pending: true };
  const assigned = Object.entries(answer.assign).filter(([id]) => !only || only.has(id));
  for (const [id, day] of assigned) {
    const task = findTask(id);
    if (task) task.snoozeUntil = day;
  }
  for (const id of only ? [] : answer.placed) {
    const task = findTask(id);
    if (!task || task.todayDay === today) continue;
    delete task.todayMin;
    delete task.todayDay;
  }
  S.risks = answer.risks.flatMap(({ ids, ...risk }) => {
    const shortfallMin = risk.shortfallMin - roomOnTheDay(risk.deadline);
    const tasks = ids.map((id) => findTask(id)).filter((task) => !task || isDue(task, today));
    return shortfallMin > 0 ? { ...risk, shortfallMin, names: tasks.map((task) => task?.name ?? '') } : [];
  });
  const moved = only ? assigned.length : answer.moved;
  if (moved) save({ edit: false });
  return { moved, risks: S.risks };
}

/** A day it was put on has passed, and its deadline has not. */
const slipped = (task: TaskRecord, today: Day): boolean =>
  spreadable(task) && (lastDay(task) as Day) >= today && !!task.snoozeUntil && task.snoozeUntil < today;

/** Once a day, and whenever something has slipped. */
export function rebalanceIfNeeded(): void {
  const today = todayStr();
  // A device whose clock is a day ahead may have spread it already.
  if ((S.flags.lastRebalance ?? '') >= today && !S.tasks.some((task) => slipped(task, today))) return;
  const engine = globalThis.TOLVEK_ENGINE;
  const mark = engine?.mark() ?? 0;
  const { moved, pending } = rebalance();
  if (pending) {
    engine?.again(mark, rebalanceIfNeeded);
    return;
  }
  S.flags.lastRebalance = today;
  save({ edit: false });
  if (!moved) return;
  render();
  // Nobody for whom it is too much hears about their plan.
  setTimeout(() => board.calmOn?.() || toast(t('success.planRebalanced')), SAID_AFTER);
}

/**
 * Work with a deadline is spread as it is written down, not the next morning. What stood there already stays, and so
 * does what was given a day.
 */
export async function spreadNew(tasks: readonly TaskRecord[]): Promise<void> {
  const fresh = new Set(
    tasks.filter((x) => spreadable(x) && !x.snoozeUntil && !x.day).map((x) => String(x.id)),
  );
  if (!fresh.size) return;
  let { pending, moved } = rebalance(fresh);
  if (pending) {
    await globalThis.TOLVEK_ENGINE?.settled?.();
    ({ pending, moved } = rebalance(fresh));
  }
  if (moved) render();
}
