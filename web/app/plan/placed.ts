// A day's open work at clock times, around what is fixed. Today's places are kept and change only for a reason; any
// other day is laid afresh whenever somebody looks. Where the work fits is the planning engine's to say.
import type { Span } from '../../../server/engine/types.ts';
import { nowMin } from '../base/clock.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { oncePerNews, oncePerPaint } from '../base/once.ts';
import { persistLocal } from '../core/disk.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import type { PlacedBlock } from '../core/records/dayplan.ts';
import { pushSoon } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { type DayWindow, windowFor } from '../day/day-window.ts';
import { todayDay } from '../day/waking-day.ts';
import { quietly } from '../frame/quietly.ts';
import { inOrder, keepDayPlan, lockedToday, meets, planOfToday, withWays } from '../tasks/day-plan.ts';
import { minutesOn } from '../tasks/days.ts';
import { commitmentsOn, SHORTEST_MIN } from '../tasks/edges.ts';
import { findTask, howLong, taskDay, whenIs } from '../tasks/measures.ts';
import { orderGuessed } from '../tasks/queue.ts';
import { busyOn, liveBlock } from './busy.ts';
import { noteDayShape } from './day-shape.ts';
import { dueMin, type Minutes, onceBack, placeableOn, placeSpecs } from './placeable.ts';

/** Work that found no place, with the minutes still to place. */
export interface Unplaced {
  id: string;
  minutes: number;
}

export interface DayPlacement {
  day: Day;
  window: DayWindow;
  blocks: (PlacedBlock & { name: string })[];
  unplaced: Unplaced[];
  /** The engine hasn't answered yet: what has no place may still get one. */
  guessed: boolean;
}

/** The present minute on the grid that work is placed on. */
export const now5 = (): number => Math.min(1435, Math.ceil(nowMin() / 5) * 5);

/** The minute from which today was first laid, so that what stood at ten doesn't stand at five past ten later. */
export function dayAnchor(): number {
  const from = planOfToday()?.from ?? now5();
  if (!planOfToday()) {
    keepDayPlan({ from });
    persistLocal();
  }
  return from;
}

type Pair = [from: number, to: number];

/** What stands fixed on a day. */
export const fixedPairs = (day: Day): Pair[] =>
  commitmentsOn(day)
    .filter((c) => !c.over)
    .map(({ from, to }): Pair => [from, to])
    .sort((a, b) => a[0] - b[0] || a[1] - b[1]);

export const keptBlock = ({ id, from, to, part, pre, post, is }: PlacedBlock): PlacedBlock => ({
  ...{ id: String(id), from, to, part },
  ...(pre && { pre }),
  ...(post && { post }),
  ...(is && { is }),
});

/** Fewer minutes than this are no piece of their own. */
const CRUMB = 15;

/** What these pieces leave over of each task. */
export function lessPlaced(minutes: Minutes, pieces: readonly PlacedBlock[]): Map<string, number> {
  const rest = new Map(minutes);
  for (const { id, from, to } of pieces) rest.set(id, (rest.get(id) ?? 0) - (to - from));
  for (const { id } of pieces) if ((rest.get(id) ?? 0) < CRUMB) rest.set(id, 0);
  return rest;
}

/** Today being laid. */
interface Laying {
  window: DayWindow;
  /** What it places, in its order, and how much of each. */
  tasks: readonly TaskRecord[];
  minutes: Minutes;
  /** What has its own time, and the pieces whose time is a fact. */
  busy: Span[];
  locked: readonly PlacedBlock[];
}

/** First, what is still to do keeps its places. Where it has become less the last pieces are cut, where more the last grows. */
function keep({ window, minutes, busy, locked }: Laying, blocks: readonly PlacedBlock[]): PlacedBlock[] {
  // A plan from before somebody was up is laid again from then on.
  const up = todayDay()?.wokeAt ?? 0;
  if (blocks.some((b) => dayAt(todayStr(), 0, b.from).getTime() < up)) return [];
  const left = new Map(minutes);
  const kept = inOrder(blocks).flatMap((b) => {
    const has = withWays(b).to > window.end ? 0 : Math.min(left.get(b.id) ?? 0, b.to - b.from);
    left.set(b.id, (left.get(b.id) ?? 0) - has);
    return has ? [{ ...b, to: b.from + has }] : [];
  });
  for (const b of [...kept].reverse()) {
    const more = left.get(b.id) ?? 0;
    const next = [...busy, ...locked, ...kept]
      .map((x) => withWays(x).from)
      .filter((from) => from >= withWays(b).to);
    if (more < CRUMB) b.to += Math.min(more, Math.min(window.end, ...next) - withWays(b).to);
    left.set(b.id, 0);
  }
  return kept;
}

/** Second, the day is laid anew from the first fixed thing that came or went, and from where a session lies on others. */
function reflow(now: Laying, kept: PlacedBlock[], was: readonly Pair[]): PlacedBlock[] {
  const place = globalThis.TOLVEK_PLACE;
  const is = fixedPairs(todayStr());
  const only = (these: readonly Pair[], those: readonly Pair[]) =>
    these.filter((pair) => pair[1] > nowMin() && !those.some((other) => `${other}` === `${pair}`));
  const live = liveBlock();
  const facts = [...now.locked.map(withWays), ...(live ? [live] : [])];
  const cut = Math.min(
    ...[...only(was, is), ...only(is, was)].map(([from]) => from),
    ...kept.filter((b) => facts.some((fact) => meets(withWays(b), fact))).map((b) => b.from),
  );
  if (!place || !kept.length || cut === Number.POSITIVE_INFINITY) return kept;
  const specs = placeSpecs(now.tasks, new Map(kept.map((b) => [b.id, b.to - b.from])), todayStr());
  const by = (field: 'chunk' | 'earliest' | 'latest' | 'travel') =>
    Object.fromEntries(specs.flatMap((spec) => (spec[field] === undefined ? [] : [[spec.id, spec[field]]])));
  const { blocks } = place.reflowDay({
    blocks: kept,
    busy: [...now.busy, ...facts],
    chunks: by('chunk'),
    cut,
    earliest: by('earliest'),
    from: Math.max(cut, now5()),
    latest: by('latest'),
    locked: [],
    travels: by('travel'),
    window: now.window,
  });
  return onceBack(blocks, now.tasks);
}

/** Third, what has no piece yet goes into what is free, and moves nothing. */
function placeNew(now: Laying, from: number, kept: readonly PlacedBlock[]): PlacedBlock[] {
  const { busy, locked, minutes, tasks, window } = now;
  const specs = placeSpecs(tasks, lessPlaced(minutes, kept), todayStr());
  const question = { blocks: [...locked, ...kept].map(keptBlock), busy, from, tasks: specs, window };
  const answer = specs.length ? globalThis.TOLVEK_PLACE?.placeDay(question) : undefined;
  return [...kept, ...onceBack(answer?.blocks ?? [], tasks)];
}

/** Whether something is due by an hour and has no room before it. */
function misses({ minutes, tasks }: Laying, placed: readonly PlacedBlock[]): boolean {
  const rest = lessPlaced(minutes, placed);
  return tasks.some((task) => dueMin(task, todayStr()) !== null && rest.get(String(task.id)));
}

/** With the names of the work, finished work included: a morning's piece is still drawn where it happened. */
const named = (blocks: readonly PlacedBlock[]): DayPlacement['blocks'] =>
  blocks.map((b) => ({ ...b, name: findTask(b.id)?.name ?? '' }));

/** What each task has on a day: the one it is on, unless said. */
export const minutesOf = (tasks: readonly TaskRecord[], day?: Day): Minutes =>
  new Map(tasks.map((task) => [String(task.id), minutesOn(task, day ?? taskDay(task))]));

export const todayPlan = oncePerNews(
  (): DayPlacement => {
    const since = globalThis.TOLVEK_ENGINE?.mark() ?? 0;
    const day = todayStr();
    const from = dayAnchor();
    const plan = planOfToday();
    const locked = lockedToday();
    const tasks = placeableOn(day);
    // What runs has its place.
    const minutes = lessPlaced(
      minutesOf(tasks, day),
      locked.filter((b) => b.is === 'runs'),
    );
    const now: Laying = { window: windowFor(day), tasks, minutes, busy: busyOn(day), locked };

    const open = plan?.blocks?.filter((b) => !locked.includes(b)) ?? [];
    const kept = reflow(now, keep(now, open), plan?.fixed ?? []);
    const ahead = Math.max(now5(), from);
    let placed = placeNew(now, ahead, kept);
    // What is due by an hour goes before what isn't: then the rest of the day is laid anew.
    const again = kept.length && misses(now, placed) ? placeNew(now, ahead, []) : placed;
    if (!misses(now, again)) placed = again;
    // Fourth, the pieces of each task are counted.
    const blocks = inOrder([...locked, ...placed]).map(keptBlock);

    const guessed = !!globalThis.TOLVEK_ENGINE?.missed(since) || orderGuessed();
    // Nothing was edited, so no revision is made and no reminder laid.
    if (!guessed && keepDayPlan({ from, fixed: fixedPairs(day), blocks })) {
      quietly(persistLocal);
      quietly(pushSoon);
    }
    const rest = [...lessPlaced(minutes, placed)].flatMap(([id, left]) =>
      left > 0 ? [{ id, minutes: left }] : [],
    );
    const laid = { day, window: now.window, blocks: named(blocks), unplaced: rest, guessed };
    quietly(() => noteDayShape(laid, tasks.length));
    return laid;
  },
  (plan) => !plan.guessed,
);

const otherDays = oncePerPaint(() => new Map<Day, DayPlacement>());

export function planFor(day: Day): DayPlacement {
  if (day === todayStr()) return todayPlan();
  const known = otherDays().get(day);
  if (known) return known;
  const since = globalThis.TOLVEK_ENGINE?.mark() ?? 0;
  const window = windowFor(day);
  const tasks = placeableOn(day);
  const question = {
    busy: busyOn(day),
    from: null,
    tasks: placeSpecs(tasks, minutesOf(tasks, day), day),
    window,
  };
  const { blocks = [], unplaced = [] } = globalThis.TOLVEK_PLACE?.placeDay(question) ?? {};
  const guessed = !!globalThis.TOLVEK_ENGINE?.missed(since);
  const plan = { day, window, blocks: named(blocks), unplaced, guessed };
  otherDays().set(day, plan);
  return plan;
}

export interface Slot extends Span {
  day: Day;
}

/** When a task runs, from its first piece to its last. Null for work that has no time. */
export function slotOf(task: TaskRecord | null | undefined): Slot | null {
  if (!task || !scheduleOn()) return null;
  const { day, at } = whenIs(task);
  if (at !== null) return { day, from: at, to: at + Math.max(SHORTEST_MIN, howLong(task).left) };
  const span = globalThis.TOLVEK_PLACE?.spanOf(planFor(day).blocks, task.id);
  return span ? { day, ...span } : null;
}

/** What found no place when the engine last said so, by day: an answer on its way makes nothing flicker. */
const settled = new Map<Day, Set<string>>();

export function unplacedTasks({ day, unplaced, guessed }: DayPlacement): TaskRecord[] {
  if (!guessed) settled.set(day, new Set(unplaced.map(({ id }) => id)));
  return unplaced.flatMap(({ id }) => (settled.get(day)?.has(id) && findTask(id)) || []);
}

export const unplacedNames = (plan: DayPlacement): string[] => unplacedTasks(plan).map((task) => task.name);
