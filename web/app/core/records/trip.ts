// Shopping: the list on an errand, and the trip it becomes when the errand is finished.

import { isRecord, own, type Plain } from '../../base/records.ts';
import type { Instant } from '../plain.ts';
import { S } from '../state.ts';
import { cut, id, instant, list, records } from './hold.ts';
import type { ListItem, TaskRecord } from './task.ts';

export interface ShopTrip {
  id: string;
  at: Instant;
  name: string;
  items: { name: string; done: boolean }[];
}

export const LIST_MAX = 60;
const ITEM_NAME_MAX = 80;
const GONE_MAX = 120;
const TRIPS_MAX = 30;

const text = (v: unknown) => (typeof v === 'string' || typeof v === 'number' ? String(v) : '');
const itemName = (v: unknown) => cut(text(v).trim(), ITEM_NAME_MAX).trimEnd();

/** Newest first, the first of each id. */
export function coerceTrips(value: unknown): ShopTrip[] {
  const seen = new Set<string>();
  const out: ShopTrip[] = [];
  for (const x of records(value)) {
    const is = id(x.id);
    const at = instant(x.at);
    // An id is marked as seen after these checks, so a broken entry doesn't shut out a sound one
    // with the same id.
    if (!is || !at || !Array.isArray(x.items) || seen.has(is)) continue;
    seen.add(is);
    const items = records(x.items)
      .map((i) => ({ name: itemName(i.name), done: !!i.done }))
      .filter((i) => i.name);
    out.push({ id: is, at, name: cut(text(x.name), 120), items: items.slice(0, LIST_MAX) });
  }
  // Sorting comes before the cut, so the oldest trips are the ones dropped.
  return out.sort((a, b) => b.at - a.at).slice(0, TRIPS_MAX);
}

/**
 * Gives undefined when no readable removal is left, so that coerceTask drops the field instead of
 * keeping an empty record.
 */
function gone(value: unknown): Record<string, Instant> | undefined {
  if (!isRecord(value)) return undefined;
  const out: Record<string, Instant> = {};
  for (const [key, at] of Object.entries(value).slice(-GONE_MAX)) {
    const when = instant(at);
    if (when) out[cut(key, ITEM_NAME_MAX)] = when;
  }
  return Object.keys(out).length ? out : undefined;
}

/** An item stands when it was added after it was last removed. */
export function itemStands(item: ListItem, itemsGone: Record<string, Instant> | undefined): boolean {
  const removed = own(itemsGone, item.id);
  // A tie counts as removed. shelveList relies on this when it stamps a removal with the item's
  // own instant.
  return removed === undefined || item.at > removed;
}

/**
 * Takes bare names as well as records. Without an id the lowercased name serves as one, so "Milk"
 * and "milk" are one item and the first stays.
 */
function items(value: unknown, itemsGone: Record<string, Instant> | undefined): ListItem[] {
  const seen = new Set<string>();
  const out: ListItem[] = [];
  for (const x of list(value)) {
    const from: Plain = isRecord(x) ? x : { name: x };
    const name = itemName(from.name);
    if (!name) continue;
    const item = {
      id: cut(id(from.id) || name.toLowerCase(), ITEM_NAME_MAX),
      name,
      done: !!from.done,
      at: instant(from.at),
    };
    if (seen.has(item.id) || !itemStands(item, itemsGone)) continue;
    seen.add(item.id);
    out.push(item);
    // Counts the items kept, so blank, repeated and removed ones don't use up the limit.
    if (out.length === LIST_MAX) break;
  }
  return out;
}

/** Holds a task's shopping fields to their limits. */
export function coerceTask<T extends Plain | TaskRecord | null | undefined>(given: T): T {
  // Changes the given object in place and returns that same object; null and undefined pass
  // through.
  if (!given) return given;
  const task = given as Plain;
  // Removals are cleaned before the items, because the items are filtered against them below.
  if (task.itemsGone !== undefined) {
    const left = gone(task.itemsGone);
    if (left) task.itemsGone = left;
    else delete task.itemsGone;
  }
  if (task.shopped !== undefined) {
    const at = instant(task.shopped);
    if (at) task.shopped = at;
    else delete task.shopped;
  }
  if (task.items !== undefined) {
    const left = items(task.items, task.itemsGone as Record<string, Instant> | undefined);
    if (left.length) task.items = left;
    else delete task.items;
  }
  return given;
}

/** Moves a finished errand's list into a trip of its own. At most once: `shopped` stays. */
export function shelveList(
  task: TaskRecord | null | undefined,
  state: { shopTrips?: ShopTrip[] } = S,
  when?: Instant,
): void {
  // A list with nothing but removals still passes: it makes no trip, but is marked as shopped.
  if (!task || task.shopped || !(task.items?.length || task.itemsGone)) return;
  const at = when || Date.now();
  if (task.items?.length) {
    // The id joins task and instant, so shelving the same finish twice gives the same id, and
    // coerceTrips keeps one trip.
    const trip = { id: `${task.id}@${at}`, at, name: task.name, items: task.items };
    state.shopTrips = coerceTrips([trip, ...list(state.shopTrips)]);
    const removed: Record<string, Instant> = { ...task.itemsGone };
    // An item may be stamped later than the finish. With a finish at 100 and an item at 130, a
    // removal at 100 would let it stand again; at 130 it stays gone.
    for (const item of task.items) removed[item.id] = Math.max(at, item.at);
    task.itemsGone = gone(removed);
  }
  delete task.items;
  // Besides barring a second shelving, this makes joinList in task.ts drop items that another copy
  // still holds, unless the task was reopened later.
  task.shopped = at;
}

/** Errands that were finished on a device which did not shelve them. */
export function shelveFinished(state: { tasks: TaskRecord[]; shopTrips?: ShopTrip[] }): void {
  for (const task of state.tasks) {
    // Passing doneAt dates the trip by the finish, not by the moment this runs; without it
    // shelveList takes the present.
    if (task.status === 'done' && !task.shopped && (task.items || task.itemsGone))
      shelveList(task, state, task.doneAt);
  }
}
