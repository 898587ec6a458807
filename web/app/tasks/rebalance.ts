// Work with a deadline, spread over the days before it, so that a day that slipped doesn't fall on the last one. The
// engine spreads; here its question is put together and its answer kept.

import type { Spread, SpreadTask } from '../../../server/engine/types.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { grouped } from '../base/records.ts';
import { t } from '../base/words.ts';
import { examDay } from '../core/exams.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { dealtBy } from '../core/records/task.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { capacityLeft } from '../day/day-window.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { freeDayPlan } from './day-plan.ts';
import { isToDeal, takesDays } from './days.ts';
import { dueHour, findTask, lastDay, owedMinutes, sittingMin, taskDay } from './measures.ts';
import { spreadable } from './risks.ts';

const MOST_DAYS = 400;
const SAID_AFTER = 900;

export interface Rebalance {
  /** How many tasks changed their day. */
  moved: number;
  risks: typeof S.risks;
  /** The engine has not answered yet: nothing changed. */
  pending?: true;
}

/**
 * With a day's plan, what is overdue is placed as due today; without one it is left alone. What is due by an hour has its
 * day, unless it is too long for one.
 */
function question(today: Day): SpreadTask[] {
  return S.tasks.filter(spreadable).flatMap((task) => {
    const last = lastDay(task) as Day;
    const long = takesDays(task);
    // What is late has no days left to be dealt over, and waits for a later day that it was put on.
    if (last < today && (long || taskDay(task) > today || !scheduleOn())) return [];
    // What runs now stays.
    if ((dueHour(task) && !long) || task.id === sess?.taskId) return [];
    return {
      id: String(task.id),
      dl: last < today ? today : last,
      owed: owedMinutes(task),
      sitting: sittingMin(task),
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
    caps[day] = capacityLeft(day);
    day = addDayStr(day, 1);
  }
  return caps;
}

/** What prepares for an exam stays in its order: whichever of its days had room, the first piece has the first. */
function inOrder({ assign, minutes, placed }: Spread): Spread['assign'] {
  const laid = placed.flatMap((id) => {
    const task = findTask(id);
    return task && examDay(task) && !minutes[id] ? task : [];
  });
  const kept = { ...assign };
  for (const pieces of grouped(laid, (task) => task.goalId ?? task.id).values()) {
    const days = pieces.map(({ id, snoozeUntil }) => (id in assign ? assign[id] : snoozeUntil) ?? '').sort();
    pieces.sort((a, b) => taskDay(a).localeCompare(taskDay(b)));
    for (const [i, { id, snoozeUntil }] of pieces.entries()) {
      if (days[i] === (snoozeUntil ?? '')) delete kept[id];
      else kept[id] = days[i] || null;
    }
  }
  return kept;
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
  let moved = 0;
  let dealt = false;
  const first = new Set<string>();
  const assign = only ? answer.assign : inOrder(answer);
  for (const id of answer.placed) {
    const task = findTask(id);
    const days = answer.minutes[id];
    // What was dealt this morning has had its part of today.
    const stays = days && task?.dealt?.on === today && !isToDeal(task);
    if (!task || stays || (only && !only.has(id))) continue;
    const day = assign[id];
    if (day !== undefined) {
      task.snoozeUntil = day;
      moved++;
    }
    if (days && !task.dealt) first.add(id);
    delete task.dealt;
    if (days) {
      task.dealt = { on: today, of: dealtBy(task), days };
      dealt = true;
    }
    if (only || task.todayDay === today) continue;
    delete task.todayMin;
    delete task.todayDay;
  }
  S.risks = answer.risks.map(({ ids, ...risk }) => ({
    ...risk,
    names: ids.map((id) => findTask(id)?.name ?? ''),
  }));
  // Today may have been laid before anybody knew its part of them.
  if (first.size) freeDayPlan(first);
  if (moved || dealt) save({ edit: false });
  return { moved, risks: S.risks };
}

/** A day it was put on has passed, and its deadline has not. */
const slipped = (task: TaskRecord, today: Day): boolean =>
  spreadable(task) && (lastDay(task) as Day) >= today && !!task.snoozeUntil && task.snoozeUntil < today;

/** Once a day, and whenever something has slipped. Long work that has no days yet is dealt at any time. */
export function rebalanceIfNeeded(): void {
  const today = todayStr();
  // A device whose clock is a day ahead may have spread it already.
  const done = (S.flags.lastRebalance ?? '') >= today && !S.tasks.some((task) => slipped(task, today));
  const long = new Set(done ? S.tasks.filter(isToDeal).map(({ id }) => String(id)) : []);
  if (done && !long.size) return;
  const engine = globalThis.TOLVEK_ENGINE;
  const mark = engine?.mark() ?? 0;
  const { moved, pending } = rebalance(done ? long : undefined);
  if (pending) {
    engine?.again(mark, rebalanceIfNeeded);
    return;
  }
  if (!done) {
    S.flags.lastRebalance = today;
    save({ edit: false });
  }
  render();
  if (moved && !done) setTimeout(() => toast(t('success.planRebalanced')), SAID_AFTER);
}

/** Somebody gave it a day in time, and it is no more than a day holds. */
const hasDay = (task: TaskRecord): boolean =>
  (task.snoozeUntil ? task.snoozeUntil <= (lastDay(task) as Day) : !!task.day) && !isToDeal(task);

/**
 * Work with a deadline gets its day as it is written down or changed, not the next morning. What stood there already
 * stays.
 */
export async function spreadNew(tasks: readonly TaskRecord[]): Promise<void> {
  const fresh = new Set(tasks.filter((x) => spreadable(x) && !hasDay(x)).map((x) => String(x.id)));
  if (!fresh.size) return;
  if (rebalance(fresh).pending) {
    await globalThis.TOLVEK_ENGINE?.settled?.();
    rebalance(fresh);
  }
  render();
}
