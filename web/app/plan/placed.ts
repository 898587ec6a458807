// A day's open work at clock times, around what is fixed. Today's places are kept and change only for a reason; any
// other day is laid afresh whenever somebody looks. Where the work fits is the planning engine's to say.

import type { Block, PlaceTask, Span } from '../../../server/engine/types.ts';
import { nowMin } from '../base/clock.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { oncePerNews, oncePerPaint } from '../base/once.ts';
import { dev, setDev } from '../core/device.ts';
import { persistLocal } from '../core/disk.ts';
import { examDay, examMinute } from '../core/exams.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import type { DayPlanRecord, PlacedBlock } from '../core/records/dayplan.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { pushSoon } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { type DayWindow, windowFor } from '../day/day-window.ts';
import { unionMinutes } from '../day/timetable.ts';
import { quietly } from '../frame/quietly.ts';
import { notePlanShape } from '../progress/research.ts';
import { inOrder, keepDayPlan, planOfToday, whole, withSitting } from '../tasks/day-plan.ts';
import { minutesOn } from '../tasks/days.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { isLastChance } from '../tasks/last-chance.ts';
import {
  dueHour,
  findTask,
  howLong,
  isTimed,
  lastDay,
  saidToMatter,
  taskDay,
  whenIs,
} from '../tasks/measures.ts';
import { backMin } from '../tasks/my-order.ts';
import { needsOffice, openHours, wantedFrom } from '../tasks/open-hours.ts';
import { orderGuessed, planTasks, rankedQueue, taskBlocked, workOn } from '../tasks/queue.ts';
import { busyOn, liveBlock } from './busy.ts';
import { CRUMB, type Standing, whatStands } from './standing.ts';

/** Work that found no place, with the minutes still to place. */
export interface Unplaced {
  id: string;
  minutes: number;
}

export interface NamedBlock extends PlacedBlock {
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

const DAY_MIN = 1440;
const LAST_STEP = 1435;
/** The present minute on the grid that work is placed on. */
export const now5 = (): number => Math.min(LAST_STEP, Math.ceil(nowMin() / 5) * 5);

export const byPriority = (a: TaskRecord, b: TaskRecord): number =>
  (b.priority ?? 0) - (a.priority ?? 0) || (a.created ?? 0) - (b.created ?? 0);

/**
 * The work a day places, in the order it should be done. Whatever has its own time is placed around. Of an exam whose hour
 * nobody said no hour is made up.
 */
export function placeableOn(day: Day): TaskRecord[] {
  const list = workOn(day).filter((task) => !isTimed(task) && task.kind !== 'event' && !taskBlocked(task));
  list.sort(byPriority);
  if (day !== todayStr()) return list;
  const places = new Map(rankedQueue().map((task, i) => [task, i]));
  const place = (task: TaskRecord) => places.get(task) ?? Number.MAX_SAFE_INTEGER;
  return list.sort((a, b) => place(a) - place(b));
}

/** The minute of a day before which it can't be begun: nobody answers yet, or it was put off and isn't back. */
const opensMin = (task: TaskRecord, day: Day): number =>
  Math.max(openHours(task, day)?.from ?? 0, (day === todayStr() && backMin(task)) || 0);

/** "tonight", "after lunch", "after 3": from when on somebody wants it. */
const earliestMin = (task: TaskRecord, day: Day): number =>
  Math.max(opensMin(task, day), wantedFrom(task) ?? 0);

/** The minute of a day by which it has to be done. Once that has passed it is work like any other. */
function dueMin(task: TaskRecord, day: Day): number | null {
  const due = dueHour(task);
  if (!due && examDay(task) === day) return examMinute(task);
  if (!due) return isLastChance(task, day) ? DAY_MIN : null;
  return due.day !== day || (day === todayStr() && due.min <= nowMin()) ? null : due.min;
}

/** The same, or by which nobody answers any more. Other work doesn't make way for a shop. */
function latestMin(task: TaskRecord, day: Day): number | null {
  const [due, open] = [dueMin(task, day), needsOffice(task) ? openHours(task, day) : null];
  const closes = open && open.to + howLong(task).left;
  return due === null || closes === null ? (due ?? closes) : Math.min(due, closes);
}

/** Work to place, and what differs from the task itself. */
interface Piece extends Partial<Pick<PlaceTask, 'minutes'>> {
  task: TaskRecord;
  /** Where it stood before it had to make room. */
  from?: number | undefined;
}

/** Fields in alphabetical order: equal questions are then known again at the speed of the platform's own JSON. */
export function placeSpec({ task, minutes, from }: Piece, day: Day = todayStr()): PlaceTask {
  const earliest = from === undefined ? earliestMin(task, day) : Math.max(from, opensMin(task, day));
  const latest = latestMin(task, day);
  const { sitting, trip } = howLong(task);
  return {
    chunk: sitting,
    id: String(task.id),
    minutes: minutes ?? minutesOn(task, day),
    travel: trip,
    ...(earliest && { earliest }),
    ...(latest !== null && { latest }),
  };
}

/** With the names of the work, finished work included: a morning's piece is still drawn where it happened. */
export const named = (
  day: Day,
  window: DayWindow,
  blocks: readonly PlacedBlock[],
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

export function keptBlock({ id, from, to, part, pre, post, is }: PlacedBlock): PlacedBlock {
  const kept: PlacedBlock = { id: String(id), from, to, part };
  if (pre && pre > 0) kept.pre = pre;
  if (post && post > 0) kept.post = post;
  if (is) kept.is = is;
  return kept;
}

/** The minute from which today was first laid, so that what stood at ten doesn't stand at five past ten later. */
function dayAnchor(): number {
  const from = planOfToday()?.from;
  if (Number.isFinite(from)) return from as number;
  const now = now5();
  keepDayPlan({ from: now });
  persistLocal();
  return now;
}

export const fixedPairs = (day: Day): Pair[] =>
  commitmentsOn(day)
    .filter((c) => !c.over)
    .map(({ from, to }): Pair => [from, to])
    .sort((a, b) => a[0] - b[0] || a[1] - b[1]);

/** Where the first commitment starts that came or went since the plan was laid. What has begun frees no time. */
function firstChange(was: readonly Pair[], is: readonly Pair[]): number | null {
  const now = nowMin();
  const left = is.map(String);
  const starts: number[] = [];
  for (const pair of was) {
    const at = left.indexOf(String(pair));
    if (at >= 0) left.splice(at, 1);
    else if (pair[0] > now) starts.push(pair[0]);
  }
  for (const pair of left) {
    const [from, to] = pair.split(',').map(Number) as Pair;
    if (to > now) starts.push(from);
  }
  return starts.length ? Math.min(...starts) : null;
}

type Laid = { blocks: Block[]; unplaced: Unplaced[] };

/**
 * A wish for an hour gives way where there is no room for it. What was put off isn't back any sooner, and nobody opens
 * earlier or closes later.
 */
export function onceBack({ blocks, unplaced }: Laid, day: Day = todayStr()): Laid {
  const placed = new Set(blocks.map((b) => String(b.id)));
  const may = new Map(
    S.tasks.flatMap((task) => {
      const span = { from: opensMin(task, day), to: openHours(task, day)?.to ?? DAY_MIN };
      return placed.has(String(task.id)) ? [[String(task.id), span]] : [];
    }),
  );
  const shut = blocks.filter((b) => {
    const span = may.get(String(b.id));
    return !!span && (b.from < span.from || b.from > span.to);
  });
  return {
    blocks: blocks.filter((b) => !shut.includes(b)),
    unplaced: [...unplaced, ...shut.map((b) => ({ id: b.id, minutes: b.to - b.from }))],
  };
}

/** Lays work on a day where there is room. `stand`: pieces that have their place. */
function laid(
  day: Day,
  from: number | null,
  pieces: readonly Piece[],
  stand: readonly PlacedBlock[] = [],
): Laid {
  const asked = pieces.slice(0, MOST_ASKED);
  const tasks = asked.map((piece) => placeSpec(piece, day));
  const blocks = stand.map(({ from, id, pre = 0, post = 0, to }) => ({ from, id, part: 0, post, pre, to }));
  const question = {
    ...(blocks.length && { blocks }),
    busy: busyOn(day),
    from,
    window: windowFor(day),
  };
  const place = (order: PlaceTask[]): Laid | undefined => {
    const placed = order.length && globalThis.TOLVEK_PLACE?.placeDay({ ...question, tasks: order });
    return placed ? onceBack(placed, day) : undefined;
  };
  const first = place(tasks) ?? { blocks: [], unplaced: tasks.map(({ id, minutes }) => ({ id, minutes })) };
  // Other work has taken the hours in which somebody answers: it can do with others.
  const lacks = new Set(first.unplaced.map(({ id }) => id));
  const offices = new Set(
    asked.flatMap(({ task }) => (needsOffice(task) && openHours(task, day) ? [String(task.id)] : [])),
  );
  if (!first.blocks.length || ![...offices].some((id) => lacks.has(id))) return first;
  return (
    place([...tasks.filter(({ id }) => offices.has(id)), ...tasks.filter(({ id }) => !offices.has(id))]) ??
    first
  );
}

/** What of this work has no place, in its own order. */
function restOf(tasks: readonly TaskRecord[], blocks: readonly PlacedBlock[], day: Day): Unplaced[] {
  const placed = new Map<string, number>();
  for (const b of blocks)
    if (b.is !== 'done') placed.set(String(b.id), (placed.get(String(b.id)) ?? 0) + b.to - b.from);
  return tasks.flatMap((task) => {
    const id = String(task.id);
    const minutes = minutesOn(task, day) - (placed.get(id) ?? 0);
    return minutes > 0 ? [{ id, minutes }] : [];
  });
}

/** The session that runs here stands where it really began. */
export function withRunning(blocks: readonly PlacedBlock[]): readonly PlacedBlock[] {
  const live = liveBlock();
  const id = String(sess?.taskId);
  const task = live && planTasks().find((x) => String(x.id) === id);
  return task ? withSitting(blocks, { id, ...live, is: 'runs' }) : blocks;
}

/** What is done keeps the hours that have begun, and gives back those to come. */
export const doneEarlier = (blocks: readonly PlacedBlock[]): PlacedBlock[] => {
  const facts = new Set(blocks.flatMap((b) => (b.is ? [b.id] : [])));
  return blocks.filter(
    (b) => !b.is && !facts.has(b.id) && b.from < nowMin() && findTask(b.id)?.status === 'done',
  );
};

/** What the laying of work that lacks a place turns on, but for the time of day. */
function questionOf(
  { start, end }: DayWindow,
  fixed: readonly Span[],
  stand: readonly PlacedBlock[],
  lacks: Standing['lacks'],
): string {
  const spans = (all: readonly Span[]) => all.map(({ from, to }) => `${from}-${to}`).sort();
  const rest = [...lacks].map(([id, { minutes }]) => `${id} ${minutes}`).sort();
  return lacks.size ? [`${start}-${end}`, ...spans(fixed), '', ...spans(stand), '', ...rest].join() : '';
}

interface UpToDate {
  blocks: PlacedBlock[];
  asked: string;
}

/** Brings the kept pieces up to what is true now. */
function upToDate(plan: DayPlanRecord, window: DayWindow, tasks: readonly TaskRecord[]): UpToDate {
  const day = plan.date;
  const place = globalThis.TOLVEK_PLACE;
  const known = withRunning(plan.blocks ?? []);
  const facts = known.filter((b) => b.is && findTask(b.id));
  const finished = doneEarlier(known);
  const fixed = busyOn(day);
  const byId = new Map(tasks.map((task) => [String(task.id), task]));
  // The time of work that left stays empty: nothing slides forward.
  // But what is due by an hour and was left lying is laid again before it.
  const lies = (b: PlacedBlock) => {
    const task = byId.get(b.id) as TaskRecord;
    // It may have become shorter meanwhile.
    return Math.min(b.to, b.from + minutesOn(task, day)) <= nowMin() && !!latestMin(task, day);
  };
  let ahead: PlacedBlock[] = known.filter((b) => !b.is && byId.has(b.id) && !lies(b));

  const cut = firstChange(plan.fixed ?? [], fixedPairs(day));
  if (cut !== null && place && ahead.length) {
    const has = new Set(ahead.map((b) => b.id));
    const specs = tasks.filter((task) => has.has(String(task.id))).map((task) => placeSpec({ task }));
    const of = (field: Exclude<keyof PlaceTask, 'id'>) =>
      Object.fromEntries(
        specs.flatMap((spec) => (spec[field] === undefined ? [] : [[spec.id, spec[field]]])),
      );
    ahead = place.reflowDay({
      blocks: ahead,
      busy: [...fixed, ...facts.map(whole), ...finished.map(whole)],
      chunks: of('chunk'),
      cut,
      earliest: of('earliest'),
      from: Math.max(cut, now5()),
      latest: of('latest'),
      locked: [],
      travels: of('travel'),
      window,
    }).blocks;
  }

  const running = facts.filter((b) => b.is === 'runs');
  const needs = tasks.map((task) => {
    const id = String(task.id);
    const { sitting, trip } = howLong(task);
    const runs = running.reduce((sum, b) => sum + (b.id === id ? b.to - b.from : 0), 0);
    const latest = latestMin(task, day);
    const none = (backMin(task) ?? 0) >= window.end;
    return { id, minutes: none ? 0 : Math.max(0, minutesOn(task, day) - runs), sitting, trip, latest };
  });
  const over = new Set(plan.asked?.split(','));
  const noRoom = (id: string, minutes: number) => over.has(`${id} ${minutes}`);
  const { stays, lacks } = whatStands([...facts, ...ahead], needs, fixed, noRoom, window.end);
  const stand = [...stays, ...finished];
  const asked = questionOf(window, fixed, stand, lacks);
  const from = Math.max(now5(), plan.from);
  if (from >= window.end || !lacks.size || asked === plan.asked) return { blocks: stand, asked };

  const fresh = tasks.flatMap((task): Piece[] => {
    const lack = lacks.get(String(task.id));
    return lack ? [{ task, ...lack }] : [];
  });
  const done = (blocks: PlacedBlock[], { unplaced }: Laid): UpToDate => {
    const still: Standing['lacks'] = new Map();
    for (const { id, minutes } of unplaced)
      still.set(String(id), { minutes: minutes + (still.get(String(id))?.minutes ?? 0) });
    return { blocks, asked: questionOf(window, fixed, blocks, still) };
  };
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  const first = laid(day, from, fresh, stand);
  // Until the engine has said what finds no room, nothing else makes any.
  if (engine?.missed(since)) return done([...stand, ...first.blocks], first);
  // What has to be done by an hour and found no room before it takes that of work that can still wait. What is new, and
  // matters most to somebody or is due today, takes the place of all that matters less.
  const there = new Set(stand.map((b) => b.id));
  const isTop = (task?: TaskRecord) =>
    !!task && !there.has(String(task.id)) && (saidToMatter(task) || !!dueMin(task, day));
  const short = first.unplaced.flatMap(({ id }) => latestMin(byId.get(String(id)) as TaskRecord, day) || []);
  const last = Math.max(0, ...short);
  const behind = Math.max(0, ...first.blocks.flatMap((b) => (isTop(byId.get(String(b.id))) ? b.from : [])));
  const waits = (b: PlacedBlock) => {
    const task = b.is || b.to <= from ? undefined : byId.get(b.id);
    if (!task || latestMin(task, day)) return false;
    return (b.from >= from && b.from < last) || (b.from < behind && !saidToMatter(task));
  };
  const gives = new Set(stand.flatMap((b) => (waits(b) ? [b.id] : [])));
  if (!gives.size) return done([...stand, ...first.blocks], first);
  // A sitting that had been parted before comes together again: nobody pays one bill in three pieces.
  const isPart = (b: PlacedBlock) => b.to - b.from < howLong(byId.get(b.id) as TaskRecord).sitting;
  const goes = (b: PlacedBlock) => waits(b) || (gives.has(b.id) && !b.is && b.from >= from && isPart(b));
  const firm = stand.filter((b) => !goes(b));
  const moved = new Map<unknown, Piece>();
  for (const b of inOrder(stand.filter(goes))) {
    const sitting = isPart(b) ? b.id : b;
    const { minutes = 0, ...piece } = moved.get(sitting) ?? {
      task: byId.get(b.id) as TaskRecord,
      from: b.from,
    };
    moved.set(sitting, { ...piece, minutes: minutes + b.to - b.from });
  }
  const presses = ({ task }: Piece) => isTop(task) || !!latestMin(task, day);
  const rest = fresh.filter((piece) => !presses(piece));
  const again = laid(day, from, [...fresh.filter(presses), ...moved.values(), ...rest], firm);
  return done([...firm, ...again.blocks], again);
}

/** Stores the plan for every device. Nothing was edited, so no revision is made and no reminder laid. */
function keepPlan(plan: Omit<DayPlanRecord, 'date'>): void {
  if (!keepDayPlan(plan)) return;
  quietly(persistLocal);
  quietly(pushSoon);
}

export const todayPlan = oncePerNews(
  (): DayPlacement => {
    const engine = globalThis.TOLVEK_ENGINE;
    const since = engine?.mark() ?? 0;
    const day = todayStr();
    const window = windowFor(day);
    const tasks = placeableOn(day);
    const from = dayAnchor();
    const plan = planOfToday() ?? { date: day, from };
    // Nothing was laid yet: what is fixed now is what it is laid around.
    const fixed = plan.fixed ?? fixedPairs(day);
    const now = upToDate({ ...plan, fixed }, window, tasks);
    const blocks = inOrder(now.blocks);

    const guessed = !!engine?.missed(since) || orderGuessed();
    const { asked } = now;
    if (!guessed)
      keepPlan({ from, fixed: fixedPairs(day), blocks: blocks.map(keptBlock), ...(asked && { asked }) });

    const unplaced = restOf(tasks, blocks, day);
    quietly(() => noteDayShape(window, blocks, unplaced, tasks.length));
    return { ...named(day, window, blocks, unplaced), guessed };
  },
  (plan) => !plan.guessed,
);

/** What Now asks for what comes next. */
export const piecesOfToday = (): readonly PlacedBlock[] | undefined =>
  scheduleOn() ? todayPlan().blocks : undefined;

/** What the day before found no room for and is still in time goes on on this one. */
function goingOn(day: Day): Piece[] {
  const before = addDayStr(day, -1);
  if (before < todayStr()) return [];
  const inTime = (task: TaskRecord) => taskDay(task) < day && (lastDay(task) ?? '') >= day;
  const work = new Map(planTasks().flatMap((task) => (inTime(task) ? [[String(task.id), task]] : [])));
  if (!work.size) return [];
  // Until that day's answer is there, this one asks for its own work: else each would wait for all before it.
  const { unplaced, guessed } = planFor(before);
  return (guessed ? [] : unplaced).flatMap(({ id, minutes }) => {
    const task = work.get(id);
    return task ? [{ task, minutes }] : [];
  });
}

const otherDays = oncePerPaint(() => new Map<Day, DayPlacement>());

export function planFor(day: Day): DayPlacement {
  if (day === todayStr()) return todayPlan();
  const known = otherDays().get(day);
  if (known) return known;
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  const window = windowFor(day);
  const left = new Map(goingOn(day).map((piece) => [piece.task, piece]));
  const own = placeableOn(day).map((task): Piece => {
    const minutes = (left.get(task)?.minutes ?? 0) + minutesOn(task, day);
    left.delete(task);
    return { task, minutes };
  });
  const pieces = [...left.values(), ...own];
  const { blocks, unplaced } = laid(day, null, pieces);
  const plan = { ...named(day, window, blocks, unplaced), guessed: !!engine?.missed(since) };
  otherDays().set(day, plan);
  return plan;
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
  if (at !== null) return { day, from: at, to: at + howLong(task).left };
  const span = globalThis.TOLVEK_PLACE?.spanOf(planFor(day).blocks, task.id);
  return span ? { day, ...span } : null;
}

const sum = (spans: readonly { from: number; to: number }[]): number =>
  spans.reduce((all, s) => all + Math.max(0, s.to - s.from), 0);

/** Once a day: how full the first plan of the day was. */
function noteDayShape(
  window: DayWindow,
  blocks: readonly Span[],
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

let leftOver: boolean | undefined;

/** Whether today's plan leaves something over, as far as that is known. */
export function leavesOver(): boolean | undefined {
  if (!scheduleOn()) return undefined;
  const { unplaced, guessed, blocks, window } = todayPlan();
  // What nobody began at its hours needs others, and the day may have none.
  const now = nowMin();
  const queued = new Set(planTasks().map((task) => String(task.id)));
  const open = blocks.filter((b) => !b.is && queued.has(b.id));
  const taken = [...busyOn(todayStr()), ...open.filter((b) => b.to > now).map(whole)].map(({ from, to }) => ({
    from: Math.max(from, now),
    to: Math.min(to, window.end),
  }));
  const free = Math.max(0, window.end - now) - unionMinutes(taken);
  // Opened without a network: around the places that were kept, the rest may be more than any answer could place.
  const rest = unplaced.reduce((all, { minutes }) => all + minutes, 0);
  const lay = sum(open.filter((b) => b.to <= now));
  if (guessed) return blocks.length > 0 ? rest + lay > free || !!leftOver : leftOver;
  leftOver = unplaced.length > 0 || lay > free;
  return leftOver;
}

/** What found no place when the engine last said so, by day: an answer on its way makes nothing flicker. */
const settled = new Map<Day, Set<string>>();

/** Work of which nothing more found a place, and what was begun today and can't all go on, as far as that is known. */
export function unplacedTasks({ day, blocks, unplaced, guessed }: DayPlacement): TaskRecord[] {
  if (!guessed) {
    const begun = new Set(blocks.flatMap((b) => (b.is ? [String(b.id)] : [])));
    const placed = new Set(blocks.flatMap((b) => (b.is ? [] : [String(b.id)])));
    const lacks = ({ id, minutes }: Unplaced) => !placed.has(id) || (begun.has(id) && minutes >= CRUMB);
    settled.set(day, new Set(unplaced.filter(lacks).map(({ id }) => id)));
  }
  const known = settled.get(day);
  return unplaced.flatMap(({ id }) => (known?.has(String(id)) && findTask(id)) || []);
}

export const unplacedNames = (plan: DayPlacement): string[] => unplacedTasks(plan).map((task) => task.name);
