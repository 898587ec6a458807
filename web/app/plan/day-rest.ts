// What a day doesn't hold: said once, by name, with where it goes, and for today the way to lay the hours left anew.
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { nameList, plural, t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { keepDayPlan, planOfToday } from '../tasks/day-plan.ts';
import { isLastChance } from '../tasks/last-chance.ts';
import { findTask, lastDay } from '../tasks/measures.ts';
import { offerUndo } from '../tasks/undo.ts';
import { dvBlocks } from './day-blocks.ts';
import { placeableOn, planFor, unplacedTasks } from './placed.ts';
import { replanToday } from './replan.ts';

const NAMES_SHOWN = 5;

const some = (all: readonly string[]): string => {
  const names = [...new Set(all)];
  const more = names.length - NAMES_SHOWN;
  return nameList(more > 0 ? [...names.slice(0, NAMES_SHOWN), plural('v2.planDay.more', more)] : names);
};

/** Whether work that nobody began was placed at hours that have gone. */
const leftLying = (): boolean =>
  dvBlocks(todayStr()).some((b) => b.kind === 'planned' && !b.done && b.to <= nowMin());

/**
 * What must be done today can't wait for tomorrow: there is only no room for it. Without a key it is a day off. What
 * somebody wants to do then stands on it without an hour, and all else has another day already.
 */
function notesOf(
  day: Day,
  tasks: readonly TaskRecord[],
  key: 'restOver' | 'restToday' | 'rest' | null,
): Markup {
  const pressing = (task: TaskRecord) =>
    key !== 'rest' && (isLastChance(task, day) || (lastDay(task) === day && !task.deadlineSoft));
  const names = (which: readonly TaskRecord[]) => some(which.map((task) => task.name));
  const [must, can] = [tasks.filter(pressing), tasks.filter((task) => !pressing(task))];
  return html`${must.length > 0 && html`<p class="fnote">${esc(t('v2.planDay.rest', { names: names(must) }))}</p>`}${
    key && can.length > 0 && html`<p class="fnote">${esc(t(`v2.planDay.${key}`, { names: names(can) }))}</p>`
  }`;
}

export function dayRestHTML(day: Day): Markup {
  if (!scheduleOn()) return NONE;
  const plan = planFor(day);
  const { window } = plan;
  const today = day === todayStr();
  const over = today && window.end > 0 && window.end <= nowMin();
  const rest = over ? placeableOn(day) : unplacedTasks(plan);
  const key = !window.end ? null : over ? 'restOver' : today ? 'restToday' : 'rest';
  const again =
    today &&
    !over &&
    leftLying() &&
    html`<div><button type="button" class="btn btn--secondary" ${press('planHoursLeft')}>${esc(t('v2.planDay.replan'))}</button></div>`;
  return html`${notesOf(day, rest, key)}${again}`;
}

export async function planHoursLeft(): Promise<void> {
  if (!guard()) return;
  const before = planOfToday();
  const days = new Map(S.tasks.map((task) => [task.id, task.snoozeUntil]));
  let pulled: string[];
  try {
    ({ pulled } = await replanToday());
  } catch {
    toast(t('errors.couldNotReachPlanner'));
    return;
  }
  save();
  render();
  offerUndo(t('v2.planDay.replanned'), () => {
    if (before) keepDayPlan(before);
    for (const id of pulled) {
      const task = findTask(id);
      if (!task) continue;
      task.snoozeUntil = days.get(task.id) ?? null;
    }
  });
}
