// The person's own order, laid over the engine's.

import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isTimed } from './measures.ts';

/** How long a task put off stays away when nobody said. */
const ORDER_COOL_MIN = 120;

export function cooling(t: TaskRecord): boolean {
  const min = Number.isFinite(t.deferMin) ? (t.deferMin as number) : ORDER_COOL_MIN;
  return !!t.deferAt && min > 0 && Date.now() - t.deferAt < min * 60_000;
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
