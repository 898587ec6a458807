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

/** An appointment whose time is still to come. */
const isLater = (item: Item, moment: Now): boolean =>
  !item.dueNow && item.at !== null && item.at > moment.minute;

const groupOf = (item: Item, moment: Now, left: number): number => {
  if (moment.nowMs < item.backAt) return PUT_OFF;
  if (item.dueNow) return NOW;
  if (isLater(item, moment)) return LATER;
  if (item.priority === 3 && item.created === 0) return FRONT;
  if (item.priority > 1 && left <= 60) return LAST_CALL;
  return moment.cue >= 0 && item.cue > moment.cue ? TO_COME : READY;
};

/** A deadline that has passed counts as near: the work is wanted. */
const nearness = (item: Item, left: number): number => {
  if (left < DAY_MIN || (left === Infinity && item.ends.length > 0)) return 0;
  return left < 3 * DAY_MIN ? 1 : left < 7 * DAY_MIN ? 2 : 3;
};

const energyOrder = (minutes: number, energy: Now['energy']): number => {
  if (energy === 'low') return minutes <= 25 ? 0 : minutes <= 50 ? 1 : 2;
  return energy === 'high' && minutes < 50 ? 1 : 0;
};

const orderOf = (item: Item, moment: Now): number[] => {
  const left = slack(item, moment);
  const group = groupOf(item, moment, left);
  if (group === NOW || group === LATER) return [group, item.at ?? 0];
  if (group === PUT_OFF) return [group, item.deferAt];
  if (group === LAST_CALL) return [group, -item.priority, left, item.created];
  const length = lengthOf(item, moment);
  const room = nearestEdge(item, moment)?.room ?? Infinity;
  return [
    group,
    -item.priority,
    nearness(item, left),
    (item.whole ? sizeOf(item, moment) : length) <= room ? 0 : 1,
    energyOrder(length, moment.energy),
    item.cue >= 0 && item.cue === moment.cue ? 0 : 1,
    left,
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
  const placed = items
    .map((item) => ({ item, order: orderOf(item, moment) }))
    .sort(({ order: a }, { order: b }) => {
      const i = a.findIndex((value, i) => value !== b[i]);
      return i < 0 ? 0 : a[i]! < b[i]! ? -1 : 1;
    })
    .map(({ item }) => item);
  const fitting = placed.filter((item) => fits(item, moment));
  const held = fitting.length === 0 && items.some((item) => !isLater(item, moment));
  const [next] = held ? moment.edges.filter((e) => e.kind === 'fixed').sort((a, b) => a.mins - b.mins) : [];
  return {
    ids: placed.map(({ id }) => id),
    fits: fitting.map(({ id }) => id),
    blocking: next ? { name: next.name, mins: next.mins } : null,
  };
};

export const order = (items: Item[], moment: Now): string[] => queue(items, moment).ids;
export const blocking = (items: Item[], moment: Now): Queue['blocking'] => queue(items, moment).blocking;
