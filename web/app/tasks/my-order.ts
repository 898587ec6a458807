// The person's own order, laid over the engine's.

import { dayStr, todayStr } from '../base/days.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isTimed } from './measures.ts';

/** How long a task put off stays away when nobody said. */
const ORDER_COOL_MIN = 120;
const DAY_MIN = 1440;

export function cooling(t: TaskRecord): boolean {
  const min = Number.isFinite(t.deferMin) ? (t.deferMin as number) : ORDER_COOL_MIN;
  return !!t.deferAt && min > 0 && Date.now() - t.deferAt < min * 60_000;
}

/** The minute of today at which a task put off is back: the day's last when that is later than today. */
export function backMin(t: TaskRecord): number | null {
  if (!cooling(t)) return null;
  const back = new Date((t.deferAt as number) + (t.deferMin ?? ORDER_COOL_MIN) * 60_000);
  const min = back.getHours() * 60 + back.getMinutes();
  // On the grid of the plan, where the work behind it stands.
  return dayStr(back.getTime()) > todayStr() ? DAY_MIN - 1 : min - (min % 5);
}

export const hasOrder = (t: TaskRecord): boolean => Number.isFinite(t.myOrder) && !isTimed(t) && !cooling(t);

/** Appointments and tasks put off keep their places; the others fill theirs, the ordered ones first. */
export function applyMyOrder(list: TaskRecord[]): TaskRecord[] {
  if (!list.some(hasOrder)) return list;
  const stays = (t: TaskRecord) => isTimed(t) || cooling(t);
  const movable = list.filter((t) => !stays(t));
  const next = [
    ...movable.filter(hasOrder).sort((a, b) => (a.myOrder as number) - (b.myOrder as number)),
    ...movable.filter((t) => !hasOrder(t)),
  ].values();
  return list.map((t) => (stays(t) ? t : (next.next().value as TaskRecord)));
}

/** These come before all others, whose order stays as it is. */
export function putFirst(tasks: readonly TaskRecord[]): void {
  const places = S.tasks.flatMap(({ myOrder }) => (Number.isFinite(myOrder) ? (myOrder as number) : []));
  const from = Math.min(0, ...places) - tasks.length;
  for (const [i, task] of tasks.entries()) Object.assign(task, { myOrder: from + i });
}
