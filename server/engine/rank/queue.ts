// The order of work: each task gets a group, then a list of values; lower comes first, the first difference
// decides. Nothing is learned, drawn or weighted, so that every place can be explained in one sentence.

import { DAY_MIN } from '../days.ts';
import type { Queue } from '../types.ts';
import { type Item, lengthOf, type Now, nearestEdge, sizeOf, slack } from './measures.ts';

const NOW = 1;
const FRONT = 2;
const LAST_CALL = 3;
const READY = 4;
const TO_COME = 5;
const PUT_OFF = 6;
const LATER = 7;

/** Put off, and its time away has not passed. A count of 0 means that the task was made easier since. */
const cooling = (item: Item, moment: Now): boolean =>
  item.deferAt !== null && item.deferrals > 0 && moment.nowMs - item.deferAt < item.deferMin * 60_000;

/** An appointment whose time is still to come. */
const isLater = (item: Item, moment: Now): boolean =>
  item.timed && !item.dueNow && item.timedAt !== null && item.timedAt > moment.minute;

const groupOf = (item: Item, moment: Now, left: number | null): number => {
  if (cooling(item, moment)) return PUT_OFF;
  if (item.dueNow) return NOW;
  if (isLater(item, moment)) return LATER;
  if (item.priority === 3 && item.created === 0) return FRONT;
  if (item.priority > 1 && left !== null && left <= 60) return LAST_CALL;
  return moment.cue >= 0 && item.cue > moment.cue ? TO_COME : READY;
};

/** A deadline that has passed counts as near: the work is wanted. */
const nearness = (item: Item, left: number | null): number => {
  if (left === null) return item.cutoff === null && item.deadline === null ? 3 : 0;
  return left < DAY_MIN ? 0 : left < 3 * DAY_MIN ? 1 : left < 7 * DAY_MIN ? 2 : 3;
};

const energyOrder = (minutes: number, energy: Now['energy']): number => {
  if (energy === 'low') return minutes <= 25 ? 0 : minutes <= 50 ? 1 : 2;
  return energy === 'high' && minutes < 50 ? 1 : 0;
};

const orderOf = (item: Item, moment: Now): number[] => {
  const left = slack(item, moment);
  const group = groupOf(item, moment, left);
  if (group === NOW || group === LATER) return [group, item.timedAt ?? 0];
  if (group === PUT_OFF) return [group, item.deferAt ?? 0];
  if (group === LAST_CALL) return [group, -item.priority, left ?? 0, item.created];
  const length = lengthOf(item, moment);
  const room = nearestEdge(item, moment)?.room ?? Number.MAX_VALUE;
  return [
    group,
    -item.priority,
    nearness(item, left),
    (item.whole ? sizeOf(item, moment) : length) <= room ? 0 : 1,
    energyOrder(length, moment.energy),
    item.cue >= 0 && item.cue === moment.cue ? 0 : 1,
    left ?? Number.MAX_VALUE,
    item.created,
  ];
};

/** Whether it can be done, or for work that may be done in parts begun, before the next fixed thing. */
export const fits = (item: Item, moment: Now): boolean => {
  if (item.dueNow) return true;
  if (isLater(item, moment)) return false;
  const edge = nearestEdge(item, moment, true);
  return !edge || edge.room >= (item.whole ? sizeOf(item, moment) : 10);
};

export const queue = (items: Item[], moment: Now): Queue => {
  const placed = items.map((item, given) => ({ item, order: [...orderOf(item, moment), given] }));
  placed.sort((a, b) => {
    for (let i = 0; i < a.order.length; i++) {
      const difference = a.order[i]! - b.order[i]!;
      if (difference !== 0) return difference;
    }
    return 0;
  });
  const ids = placed.map(({ item }) => item.id);
  const fitting = placed.filter(({ item }) => fits(item, moment)).map(({ item }) => item.id);
  const held = fitting.length === 0 && items.some((item) => !isLater(item, moment));
  const [next] = held ? moment.edges.filter((e) => e.kind === 'fixed').sort((a, b) => a.mins - b.mins) : [];
  return { ids, fits: fitting, blocking: next ? { name: next.name, mins: next.mins } : null };
};

export const order = (items: Item[], moment: Now): string[] => queue(items, moment).ids;
export const blocking = (items: Item[], moment: Now): Queue['blocking'] => queue(items, moment).blocking;
