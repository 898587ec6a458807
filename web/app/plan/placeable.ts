// What a day has to place, in which order, and how the planning engine is told of it.
import type { PlaceTask } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';
import { anchorFrom, isAnchor } from '../day/cues.ts';
import { todayDay } from '../day/waking-day.ts';
import { dueHour, howLong, isTimed } from '../tasks/measures.ts';
import { backMin } from '../tasks/my-order.ts';
import { rankedQueue, taskBlocked, workOn } from '../tasks/queue.ts';

/** No day holds more pieces: of what stands behind so many the engine need not hear. */
const MOST_ASKED = 150;

export const placingOrder = (a: TaskRecord, b: TaskRecord): number =>
  (b.priority ?? 0) - (a.priority ?? 0) || (a.created ?? 0) - (b.created ?? 0);

/** The work a day places, in the order it should be done. For whoever has turned in, today places nothing more. */
export function placeableOn(day: Day): TaskRecord[] {
  const today = day === todayStr();
  if (today && todayDay()?.sleptAt) return [];
  const list = workOn(day).filter((task) => !isTimed(task) && task.kind !== 'event' && !taskBlocked(task));
  list.sort(placingOrder);
  if (!today) return list;
  const places = new Map(rankedQueue().map((task, i) => [task, i]));
  const place = (task: TaskRecord) => places.get(task) ?? Number.MAX_SAFE_INTEGER;
  return list.sort((a, b) => place(a) - place(b));
}

/** "tonight", "after 3": from when on somebody wants it. */
const wantedFrom = ({ anchor, win }: TaskRecord): number =>
  hhmmToMin(win?.from) ?? (isAnchor(anchor) ? anchorFrom(anchor) : 0);

/** The minute of a day by which work has to be done. Once that has passed it is work like any other. */
export function dueMin(task: TaskRecord, day: Day): number | null {
  const due = dueHour(task);
  return due?.day === day && (day > todayStr() || due.min > nowMin()) ? due.min : null;
}

/** Minutes by task. */
export type Minutes = ReadonlyMap<string, number>;

/** How the engine is asked to place so much of a task. */
function placeSpec(task: TaskRecord, minutes: number, day: Day): PlaceTask {
  const { sitting, trip } = howLong(task);
  const back = day === todayStr() ? backMin(task) : null;
  const earliest = Math.max(wantedFrom(task), back ?? 0);
  const latest = dueMin(task, day);
  return {
    chunk: sitting,
    id: String(task.id),
    minutes,
    travel: trip,
    ...(earliest && { earliest }),
    ...(latest !== null && { latest }),
  };
}

export const placeSpecs = (tasks: readonly TaskRecord[], minutes: Minutes, day: Day): PlaceTask[] =>
  tasks
    .filter((task) => minutes.get(String(task.id)))
    .slice(0, MOST_ASKED)
    .map((task) => placeSpec(task, minutes.get(String(task.id)) as number, day));

/** The engine gives up a wish for an hour where there is no room for it. What was put off isn't back any sooner. */
export function onceBack<B extends { id: string; from: number }>(
  blocks: readonly B[],
  tasks: readonly TaskRecord[],
): B[] {
  const back = new Map(tasks.map((task) => [String(task.id), backMin(task) ?? 0]));
  return blocks.filter((b) => b.from >= (back.get(b.id) ?? 0));
}
