// What a day doesn't hold: said once, by name, with where it goes, and for today the way to lay the hours left anew.
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { nameList, plural, t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { findTask } from '../tasks/measures.ts';
import { offerUndo } from '../tasks/undo.ts';
import { dvBlocks } from './day-blocks.ts';
import { lockedToday, placeableOn, planFor, unplacedNames } from './placed.ts';
import { replanToday } from './replan.ts';

const NAMES_SHOWN = 5;

const some = (names: readonly string[]): string => {
  const more = names.length - NAMES_SHOWN;
  return nameList(more > 0 ? [...names.slice(0, NAMES_SHOWN), plural('v2.planDay.more', more)] : names);
};

/** Whether work that nobody began was placed at hours that have gone. */
function leftLying(): boolean {
  const now = nowMin();
  const gone = dvBlocks(todayStr()).filter((b) => b.kind === 'planned' && !b.done && b.to <= now);
  if (!gone.length) return false;
  const locked = new Set(lockedToday());
  return gone.some((b) => !locked.has(b.taskId ?? ''));
}

export function dayRestHTML(day: Day): Markup {
  if (!scheduleOn()) return NONE;
  const { window } = planFor(day);
  const today = day === todayStr();
  const over = today && window.end > 0 && window.end <= nowMin();
  const names = over ? placeableOn(day).map((task) => task.name) : unplacedNames(planFor(day));
  const key = !window.end ? 'restOff' : over ? 'restOver' : today ? 'restToday' : 'rest';
  const note =
    names.length > 0 && html`<p class="fnote">${esc(t(`v2.planDay.${key}`, { names: some(names) }))}</p>`;
  const again =
    today &&
    !over &&
    leftLying() &&
    html`<button type="button" class="btn btn--secondary" ${press('planHoursLeft')}>${esc(t('v2.planDay.replan'))}</button>`;
  return html`${note}${again}`;
}

export async function planHoursLeft(): Promise<void> {
  if (!guard()) return;
  const before = S.dayPlan;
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
    S.dayPlan = before;
    for (const id of pulled) {
      const task = findTask(id);
      if (!task) continue;
      task.snoozeUntil = days.get(task.id) ?? null;
    }
  });
}
