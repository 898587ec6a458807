// The order of work: each task gets a group, then a list of values; lower comes first, the first difference
// decides. Nothing is learned, drawn or weighted, so that every place can be explained in one sentence.

import type { Queue } from '../types.ts';
import {
  endPassed,
  type Item,
  lengthOf,
  nearestEdge,
  nearestFixed,
  type ReadMoment,
  slack,
} from './measures.ts';

const NOW = 1;
const FRONT = 2;
const LAST_CALL = 3;
const READY = 4;
const TO_COME = 5;
const PUT_OFF = 6;
const LATER = 7;

const DAY_MIN = 1440;

/** Put off, and its time away has not passed. A count of 0 means that the task was made easier since. */
function cooling(item: Item, moment: ReadMoment): boolean {
  if (item.deferAt === null || item.deferrals <= 0) return false;
  return moment.nowMs - item.deferAt < item.deferMin * 60_000;
}

/** An appointment whose time is still to come. */
function isLater(item: Item, moment: ReadMoment): boolean {
  if (!item.timed || item.dueNow || item.timedAt === null) return false;
  return item.timedAt > moment.now % DAY_MIN;
}

function groupOf(item: Item, moment: ReadMoment, left: number | null): number {
  if (cooling(item, moment)) return PUT_OFF;
  if (item.timed && item.dueNow) return NOW;
  if (isLater(item, moment)) return LATER;
  if (item.priority === 3 && item.created === 0) return FRONT;
  if (item.priority > 1 && left !== null && left <= 60) return LAST_CALL;
  if (moment.anchorNow >= 0 && item.anchor && moment.cues.indexOf(item.anchor) > moment.anchorNow) {
    return TO_COME;
  }
  return READY;
}

function nearness(item: Item, moment: ReadMoment, left: number | null): number {
  if (left === null) return endPassed(item, moment) ? 0 : 3;
  return left < DAY_MIN ? 0 : left < 3 * DAY_MIN ? 1 : left < 7 * DAY_MIN ? 2 : 3;
}

function energyOrder(minutes: number, energy: ReadMoment['energy']): number {
  if (energy === 'low') return minutes <= 25 ? 0 : minutes <= 50 ? 1 : 2;
  return energy === 'high' && minutes < 50 ? 1 : 0;
}

function orderOf(item: Item, moment: ReadMoment): number[] {
  const left = slack(item, moment);
  const group = groupOf(item, moment, left);
  if (group === NOW || group === LATER) return [group, item.timedAt ?? 0];
  if (group === PUT_OFF) return [group, item.deferAt ?? 0];
  if (group === LAST_CALL) return [group, -item.priority, left ?? 0, item.created];
  const length = lengthOf(item, moment);
  const edge = nearestEdge(item, moment);
  const fitsWhole = edge === null || (item.whole ? (item.size ?? length) : length) <= edge.room;
  return [
    group,
    -item.priority,
    nearness(item, moment, left),
    fitsWhole ? 0 : 1,
    energyOrder(length, moment.energy),
    item.anchor !== null && moment.cues.indexOf(item.anchor) === moment.anchorNow ? 0 : 1,
    left ?? Number.MAX_VALUE,
    item.created,
  ];
}

/** Whether it can be done, or for work that may be done in parts begun, before the next fixed thing. */
export function fits(item: Item, moment: ReadMoment): boolean {
  if (item.timed && item.dueNow) return true;
  if (isLater(item, moment)) return false;
  const edge = nearestFixed(item, moment);
  if (edge === null) return true;
  return edge.room >= (item.whole ? (item.size ?? lengthOf(item, moment)) : 10);
}

export function queue(items: Item[], moment: ReadMoment): Queue {
  const placed = items.map((item, given) => ({ item, order: [...orderOf(item, moment), given] }));
  placed.sort((a, b) => {
    for (let i = 0; i < a.order.length; i++) {
      const difference = a.order[i]! - b.order[i]!;
      if (difference !== 0) return difference;
    }
    return 0;
  });
  const fitting = placed.filter(({ item }) => fits(item, moment)).map(({ item }) => item.id);
  const next =
    fitting.length === 0 && items.some((item) => !isLater(item, moment))
      ? moment.edges
          .filter((e) => e.kind === 'fixed')
          .reduce<{ name: string; mins: number } | null>(
            (best, e) => (best === null || e.mins < best.mins ? { name: e.name, mins: e.mins } : best),
            null,
          )
      : null;
  return { ids: placed.map(({ item }) => item.id), fits: fitting, blocking: next };
}
