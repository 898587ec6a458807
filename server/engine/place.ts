// Laying a day: first fit, in the order given, until the day is full. Times are minutes of the day.

import { DAY_MIN } from './days.ts';
import type { Block, PlaceTask, Span } from './types.ts';
import {
  ceil,
  finite,
  floor,
  idText,
  type Loose,
  list,
  max,
  min,
  positive,
  type Readers,
  record,
  round,
  rowsOf,
  tableOf,
  within,
} from './values.ts';

const CHANGE_OVER = 5; // before and after a fixed thing
const CRUMB = 15; // less than this joins the sitting before it
const SHORT_SITTING = 25; // the least a shorter stretch must hold
const USUAL_SITTING = 50;
const HOUR = 60;
const LATEST = 2 * DAY_MIN; // a day may run on past midnight

export interface Placed {
  blocks: Block[];
  unplaced: { id: string; minutes: number }[];
}

const upTo5 = (minute: number): number => ceil(minute / 5) * 5;

const minuteOf = (value: unknown): number | null => {
  const n = finite(value);
  return n === null ? null : within(n, 0, LATEST);
};

const SPAN: Readers<Span> = { from: minuteOf, to: minuteOf };
const BLOCK: Readers<Block> = { id: idText, ...SPAN, part: () => 0, pre: positive, post: positive };
const readSpans = <T extends Span>(value: unknown, readers: Readers<T>): T[] =>
  rowsOf(value, readers).filter(({ from, to }) => from < to);
const readBlocks = (value: unknown): Block[] => readSpans(value, BLOCK).filter(({ id }) => id !== '');

type Task = Required<PlaceTask>;
const TASK: Readers<Task> = {
  id: idText,
  minutes: (minutes) => ceil(positive(minutes) ?? 0),
  chunk: (minutes) => max(5, round(positive(minutes) ?? USUAL_SITTING)),
  travel: (minutes) => min(LATEST, round(positive(minutes) ?? 0)),
  earliest: (minute) => minuteOf(minute) ?? 0,
  latest: (minute) => minuteOf(minute) ?? LATEST,
};

/** A block with its trips. */
const whole = (block: Block): Span => ({
  from: block.from - (block.pre ?? 0),
  to: block.to + (block.post ?? 0),
});

/** A stretch of the day, and whether what stands there is a fixed thing or a sitting, which has its breaks. */
interface Stretch extends Span {
  fixed: boolean;
}

/** A day being laid. */
class Layer {
  readonly blocks: Block[] = [];
  /** What takes time already, by its start, with the change-over or the break after it. */
  private readonly taken: Stretch[];
  private readonly window: Span;
  private readonly gap: number | null;

  constructor({ window, busy, gap }: Loose, from: number | null) {
    const { start, end } = record(window) ?? {};
    this.window = { from: max(minuteOf(start) ?? 0, from ?? 0), to: minuteOf(end) ?? 0 };
    this.gap = positive(gap) ?? (gap === 0 ? 0 : null);
    this.taken = readSpans(busy, SPAN)
      .map(({ from, to }) => ({ from: from - CHANGE_OVER, to: to + CHANGE_OVER, fixed: true }))
      .sort((a, b) => a.from - b.from);
  }

  /** The break after a sitting. */
  private rest(minutes: number): number {
    return this.gap ?? (minutes <= 30 ? 5 : minutes <= 60 ? 10 : 15);
  }

  /** Puts a block down as it is. */
  keep(block: Block): void {
    this.blocks.push(block);
    const { from, to } = whole(block);
    const at = this.taken.findIndex((t) => t.from > from);
    const taken = { from, to: to + this.rest(block.to - block.from), fixed: false };
    this.taken.splice(at < 0 ? this.taken.length : at, 0, taken);
  }

  /** Free time, each up to what comes next. */
  private *free(after: number): Generator<Stretch> {
    let from = max(this.window.from, after);
    for (const next of [...this.taken, { ...this.window, from: this.window.to, fixed: true }]) {
      if (from >= this.window.to) return;
      if (next.from > from) yield { from, to: next.from, fixed: next.fixed };
      from = max(from, next.to);
    }
  }

  /** Whether a sitting of so many minutes, its way back included, may end then. */
  private fits({ to, fixed }: Stretch, end: number, minutes: number): boolean {
    return end <= this.window.to && end + (fixed ? 0 : this.rest(minutes)) <= to;
  }

  /**
   * Lays a task, each sitting after the one before while there is room, and gives the minutes that found none. What is
   * meant for later comes as late as there is room.
   */
  lay(task: Task): number {
    let { minutes: left, earliest } = task;
    let after = earliest;
    while (left > 0) {
      const next = this.next(task, left, after);
      if (next) {
        this.keep(next);
        left -= next.to - next.from;
        after = next.to;
      } else if (after > earliest) after = earliest;
      else if (earliest) after = earliest = max(0, earliest - HOUR);
      else break;
    }
    return left;
  }

  /**
   * The next sitting: all of it where there is room first, or a part when both that and what stays over are worth
   * beginning. An errand is done in one, and its trips are never parted from it.
   */
  private next({ id, chunk, travel, latest }: Task, left: number, after: number): Block | null {
    const wanted = travel || left - chunk < CRUMB ? left : chunk;
    const trips = travel ? { pre: travel, post: travel } : {};
    for (const gap of this.free(after - travel)) {
      const from = upTo5(gap.from + travel);
      const last = min(latest, from + wanted);
      if (last === from + wanted && this.fits(gap, last + travel, wanted))
        return { id, from, to: last, part: 0, ...trips };
      let part = floor((min(gap.to, last) - from) / 5) * 5;
      while (part >= SHORT_SITTING && !this.fits(gap, from + part, part)) part -= 5;
      if (!travel && part >= SHORT_SITTING && left - part >= CRUMB)
        return { id, from, to: from + part, part: 0 };
    }
    return null;
  }
}

/** Blocks by their start, each task's counted from 0. */
const counted = (blocks: Block[]): Block[] => {
  const counts = new Map<string, number>();
  return blocks
    .toSorted((a, b) => a.from - b.from)
    .map((block) => {
      const part = counts.get(block.id) ?? 0;
      counts.set(block.id, part + 1);
      return { ...block, part };
    });
};

/** `blocks`: pieces that stand already. They are worked around, and aren't part of the answer. */
export const placeDay = (day: Loose): Placed => {
  const stand = readBlocks(day.blocks);
  const tasks = rowsOf(day.tasks, TASK).filter(({ id, minutes }) => id !== '' && minutes > 0);
  const laid = (order: Task[]): Placed => {
    const layer = new Layer(day, minuteOf(day.from));
    for (const block of stand) layer.keep(block);
    const unplaced = order.map((task) => ({ id: task.id, minutes: layer.lay(task) }));
    return {
      blocks: counted(layer.blocks.slice(stand.length)),
      unplaced: unplaced.filter(({ minutes }) => minutes > 0),
    };
  };
  const first = laid(tasks);
  // What has to be done by an hour goes before what can still be done after it, when it would find no room otherwise.
  const lacks = new Set(first.unplaced.map(({ id }) => id));
  return tasks.some(({ id, latest }) => latest < LATEST && lacks.has(id))
    ? laid(tasks.toSorted((a, b) => a.latest - b.latest))
    : first;
};

export const reflowDay = (day: Loose): { blocks: Block[] } => {
  const cut = minuteOf(day.cut) ?? 0;
  const layer = new Layer(day, max(cut, minuteOf(day.from) ?? 0));
  const locked = new Set(list(day.locked).map(idText));
  const again = new Map<string, number>();
  for (const block of counted(readBlocks(day.blocks))) {
    if (locked.has(block.id) || whole(block).to <= cut) layer.keep(block);
    else again.set(block.id, (again.get(block.id) ?? 0) + block.to - block.from);
  }
  const [chunks, travels, earliest, latest] = [day.chunks, day.travels, day.earliest, day.latest].map(
    tableOf,
  );
  const rest = [...again].map(([id, minutes]) => ({
    id,
    minutes,
    chunk: chunks!.get(id),
    travel: travels!.get(id),
    earliest: earliest!.get(id),
    latest: latest!.get(id),
  }));
  for (const task of rowsOf(rest, TASK)) layer.lay(task);
  return { blocks: counted(layer.blocks) };
};

export const renumber = (blocks: unknown): Block[] => counted(readBlocks(blocks));
