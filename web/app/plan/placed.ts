// A day's open work at clock times, around what is fixed. Today's places are kept and change only for a reason; any
// other day is laid afresh whenever somebody looks. Where the work fits is the planning engine's to say.

import type { Block, PlaceTask, Span } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { dev, setDev } from '../core/device.ts';
import { persistLocal } from '../core/disk.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import type { DayPlanRecord, PlacedBlock } from '../core/records/dayplan.ts';
import { sess } from '../core/running.ts';
import { canonJSON } from '../core/stamps.ts';
import { S } from '../core/state.ts';
import { pushSoon } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { anchorFrom, isAnchor } from '../day/cues.ts';
import { type DayWindow, windowFor } from '../day/day-window.ts';
import { quietly } from '../frame/quietly.ts';
import { notePlanShape } from '../progress/research.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { findTask, howLong, isTimed, planDay, taskMin, whenIs } from '../tasks/measures.ts';
import { orderGuessed, planTasks, rankedQueue, taskBlocked } from '../tasks/queue.ts';
import { busyOn } from './busy.ts';

/** Work that found no place, with the minutes still to place. */
export interface Unplaced {
  id: string;
  minutes: number;
}

export interface NamedBlock extends Block {
  name: string;
}

export interface DayPlacement {
  day: Day;
  window: DayWindow;
  blocks: NamedBlock[];
  unplaced: Unplaced[];
  /** The engine hasn't answered yet: what has no place may still get one. */
  guessed?: boolean;
}

type Pair = [from: number, to: number];

/** No day holds more pieces: what stands behind so many has no place, and nobody need be asked about it. */
const MOST_ASKED = 150;

const LAST_STEP = 1435;
/** The present minute on the grid that work is placed on. */
export const now5 = (): number => Math.min(LAST_STEP, Math.ceil(nowMin() / 5) * 5);

export const byPriority = (a: TaskRecord, b: TaskRecord): number =>
  (b.priority ?? 0) - (a.priority ?? 0) || (a.created ?? 0) - (b.created ?? 0);

/** The work a day places, in the order it should be done. Whatever has its own time is placed around. */
export function placeableOn(day: Day): TaskRecord[] {
  const today = todayStr();
  const list = planTasks().filter((task) => {
    if (isTimed(task) || task.id === sess?.taskId) return false;
    return planDay(task) === day && !taskBlocked(task);
  });
  list.sort(byPriority);
  if (day !== today) return list;
  const places = new Map(rankedQueue().map((task, i) => [task, i]));
  const place = (task: TaskRecord) => places.get(task) ?? Number.MAX_SAFE_INTEGER;
  return list.sort((a, b) => place(a) - place(b));
}

/** "tonight", "after lunch", "after 3": from when on somebody wants it. */
const earliestMin = ({ anchor, win }: TaskRecord): number | null =>
  hhmmToMin(win?.from) ?? (isAnchor(anchor) ? anchorFrom(anchor) : null);

/** Fields in alphabetical order: equal questions are then known again at the speed of the platform's own JSON. */
export function placeSpec(task: TaskRecord): PlaceTask {
  const earliest = earliestMin(task);
  const { left, sitting, trip } = howLong(task);
  return {
    chunk: sitting,
    id: String(task.id),
    minutes: left,
    travel: trip,
    ...(earliest && { earliest }),
  };
}

export function keptBlock({ id, from, to, part, pre, post }: Block): PlacedBlock {
  const kept: PlacedBlock = { id: String(id), from, to, part };
  if (pre && pre > 0) kept.pre = pre;
  if (post && post > 0) kept.post = post;
  return kept;
}

/** With the names of the work, finished work included: a morning's piece is still drawn where it happened. */
export const named = (
  day: Day,
  window: DayWindow,
  blocks: readonly Block[],
  unplaced: Unplaced[],
): DayPlacement => {
  const names = new Map(S.tasks.map((task) => [String(task.id), task.name]));
  return {
    day,
    window,
    blocks: blocks.map((b) => ({ ...b, name: names.get(String(b.id)) ?? '' })),
    unplaced,
  };
};

/** Work whose time today is a fact: it runs, was begun today or is done. */
export function lockedToday(): string[] {
  const today = todayStr();
  const ids = sess ? [String(sess.taskId)] : [];
  for (const task of S.tasks) {
    const done = task.status === 'done' && !!task.doneAt && dayStr(task.doneAt) === today;
    if (done || task.startedOn?.includes(today)) ids.push(String(task.id));
  }
  return ids;
}

/** The stored plan, if it is today's. */
export const planOfToday = (): DayPlanRecord | null => (S.dayPlan?.date === todayStr() ? S.dayPlan : null);

/** The minute from which today was first laid, so that what stood at ten doesn't stand at five past ten later. */
export function dayAnchor(): number {
  const from = planOfToday()?.from;
  if (Number.isFinite(from)) return from as number;
  S.dayPlan = { date: todayStr(), from: now5() };
  persistLocal();
  return S.dayPlan.from;
}

export const fixedPairs = (day: Day): Pair[] =>
  commitmentsOn(day)
    .map(({ from, to }): Pair => [from, to])
    .sort((a, b) => a[0] - b[0] || a[1] - b[1]);

/** Where the first commitment starts that came or went since the plan was laid. */
function firstChange(was: readonly Pair[], is: readonly Pair[]): number | null {
  const left = is.map(String);
  const starts: number[] = [];
  for (const pair of was) {
    const at = left.indexOf(String(pair));
    if (at < 0) starts.push(pair[0]);
    else left.splice(at, 1);
  }
  starts.push(...left.map((pair) => Number(pair.split(',')[0])));
  return starts.length ? Math.min(...starts) : null;
}

/** What of this work has no place yet. */
function restOf(tasks: readonly TaskRecord[], blocks: readonly Block[]): Unplaced[] {
  const placed = new Map<string, number>();
  for (const b of blocks) placed.set(String(b.id), (placed.get(String(b.id)) ?? 0) + b.to - b.from);
  return tasks.flatMap((task) => {
    const id = String(task.id);
    const minutes = taskMin(task) - (placed.get(id) ?? 0);
    return minutes > 0 ? [{ id, minutes }] : [];
  });
}

const laid = (window: DayWindow, busy: Span[], from: number | null, tasks: readonly TaskRecord[]): Block[] =>
  tasks.length
    ? (globalThis.TOLVEK_PLACE?.placeDay({
        busy,
        from,
        tasks: tasks.slice(0, MOST_ASKED).map(placeSpec),
        window,
      }).blocks ?? [])
    : [];

/** Brings the kept pieces up to what is true now. */
function upToDate(plan: Required<DayPlanRecord>, window: DayWindow, tasks: readonly TaskRecord[]): Block[] {
  const place = globalThis.TOLVEK_PLACE;
  const locked = lockedToday();
  const stays = new Set([...tasks.map((task) => String(task.id)), ...locked]);
  // What is done keeps the hours that have begun, and gives back those to come.
  const givenBack = (b: Block) => b.from >= nowMin() && findTask(b.id)?.status === 'done';
  // The time of work that left stays empty: nothing slides forward.
  let blocks: Block[] = plan.blocks.filter((b) => stays.has(String(b.id)) && !givenBack(b));
  const busy = busyOn(plan.date);

  const cut = firstChange(plan.fixed, fixedPairs(plan.date));
  if (cut !== null && place) {
    const has = new Set(blocks.map((b) => String(b.id)));
    const moved = tasks.filter((task) => has.has(String(task.id)));
    const chunks = Object.fromEntries(moved.map((task) => [String(task.id), howLong(task).sitting]));
    const travels = Object.fromEntries(moved.map((task) => [String(task.id), howLong(task).trip]));
    const earliest = Object.fromEntries(moved.map((task) => [String(task.id), earliestMin(task)]));
    const from = Math.max(cut, now5());
    blocks = place.reflowDay({ blocks, busy, chunks, cut, earliest, from, locked, travels, window }).blocks;
  }

  const there = new Set(blocks.map((b) => String(b.id)));
  const fresh = tasks.filter((task) => !there.has(String(task.id)));
  const from = Math.max(now5(), plan.from);
  if (from >= window.end) return blocks;
  const taken = blocks.map((b) => ({ from: b.from - (b.pre ?? 0), to: b.to + (b.post ?? 0) }));
  const added = laid(window, [...busy, ...taken], from, fresh);
  return place && added.length ? place.renumber([...blocks, ...added]) : blocks;
}

/** Stores the plan for every device. Nothing was edited, so no revision is made and no reminder laid. */
function keepPlan(plan: DayPlanRecord, was: string): void {
  S.dayPlan = plan;
  if (canonJSON(plan) === was) return;
  quietly(persistLocal);
  quietly(pushSoon);
}

export const todayPlan = oncePerPaint((): DayPlacement => {
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  const day = todayStr();
  const window = windowFor(day);
  const tasks = placeableOn(day);
  const stored = planOfToday();
  const was = canonJSON(S.dayPlan ?? null);
  const full = Array.isArray(stored?.blocks) && Array.isArray(stored.fixed);
  const from = dayAnchor();
  const blocks = full
    ? upToDate(stored as Required<DayPlanRecord>, window, tasks)
    : laid(window, busyOn(day), from, tasks);

  const guessed = !!engine?.missed(since) || orderGuessed();
  if (!guessed) keepPlan({ date: day, from, fixed: fixedPairs(day), blocks: blocks.map(keptBlock) }, was);

  const unplaced = restOf(tasks, blocks);
  quietly(() => noteDayShape(window, blocks, unplaced, tasks.length));
  return { ...named(day, window, blocks, unplaced), guessed };
});

export function planFor(day: Day): DayPlacement {
  if (day === todayStr()) return todayPlan();
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  const window = windowFor(day);
  const tasks = placeableOn(day);
  const blocks = laid(window, busyOn(day), null, tasks);
  return { ...named(day, window, blocks, restOf(tasks, blocks)), guessed: !!engine?.missed(since) };
}

export interface Slot {
  day: Day;
  from: number;
  to: number;
}

/** When a task runs, from its first piece to its last. Null for work that has no time. */
export function slotOf(task: TaskRecord | null | undefined): Slot | null {
  if (!task || !scheduleOn()) return null;
  const { day, at } = whenIs(task);
  if (at !== null) return { day, from: at, to: at + taskMin(task) };
  const span = globalThis.TOLVEK_PLACE?.spanOf(planFor(day).blocks, task.id);
  return span ? { day, ...span } : null;
}

const sum = (spans: readonly { from: number; to: number }[]): number =>
  spans.reduce((all, s) => all + Math.max(0, s.to - s.from), 0);

/** Once a day: how full the first plan of the day was. */
function noteDayShape(
  window: DayWindow,
  blocks: readonly Block[],
  unplaced: readonly Unplaced[],
  tasks: number,
): void {
  const today = todayStr();
  if (!blocks.length || dev().planShapeDay === today) return;
  setDev({ planShapeDay: today });
  const mins = sum(blocks);
  const spare = Math.max(0, window.end - window.start - sum(busyOn(today)) - mins);
  notePlanShape('person', { tasks, mins, spare, fits: !unplaced.length, horizonDays: 0 });
}

/** What found no place when the engine last said so, by day: an answer on its way makes nothing flicker. */
const settled = new Map<Day, Set<string>>();

/** The names of work of which nothing found a place, as far as that is known. */
export function unplacedNames({ day, blocks, unplaced, guessed }: DayPlacement): string[] {
  if (!guessed) {
    const begun = new Set(blocks.map((b) => String(b.id)));
    settled.set(day, new Set(unplaced.map((rest) => String(rest.id)).filter((id) => !begun.has(id))));
  }
  const known = settled.get(day);
  const names = new Map(S.tasks.map((task) => [String(task.id), task.name]));
  return unplaced.flatMap(({ id }) => (known?.has(id) && names.get(id)) || []);
}
