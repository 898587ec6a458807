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
  record,
  records,
  round,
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

const readSpan = (start: unknown, end: unknown): Span[] => {
  const [from, to] = [minuteOf(start), minuteOf(end)];
  return from === null || to === null || to <= from ? [] : [{ from, to }];
};

const readBlocks = (value: unknown): Block[] => {
  return records(value).flatMap((b) => {
    const id = idText(b.id);
    const [pre, post] = [positive(b.pre), positive(b.post)];
    const trips = { ...(pre && { pre }), ...(post && { post }) };
    return id === '' ? [] : readSpan(b.from, b.to).map((span) => ({ id, ...span, part: 0, ...trips }));
  });
};

const readTask = ({ id, minutes, chunk, travel, earliest, latest }: Loose): Required<PlaceTask> => {
  return {
    id: idText(id),
    minutes: ceil(positive(minutes) ?? 0),
    chunk: max(5, round(positive(chunk) ?? USUAL_SITTING)),
    travel: min(LATEST, round(positive(travel) ?? 0)),
    earliest: minuteOf(earliest) ?? 0,
    latest: minuteOf(latest) ?? LATEST,
  };
};

/** A block with its trips. */
const whole = (block: Block): Span => ({
  from: block.from - (block.pre ?? 0),
  to: block.to + (block.post ?? 0),
});

/** Free time before something, and how long before it a sitting must end: null for the break after the sitting. */
interface Gap extends Span {
  rest: number | null;
}

/** A day being laid. */
class Layer {
  readonly blocks: Block[] = [];
  /** What takes time already, by its start, and how long nothing may follow it. */
  private readonly taken: (Span & { rest: number; fixed: boolean })[] = [];
  private readonly window: Span;

  constructor(
    { window, busy }: Loose,
    from: number | null,
    private readonly gap: number | null,
  ) {
    const { start, end } = record(window) ?? {};
    const [day = { from: 0, to: 0 }] = readSpan(start, end);
    this.window = { from: max(day.from, from ?? 0), to: day.to };
    const spans = records(busy).flatMap((b) => readSpan(b.from, b.to));
    for (const span of spans.sort((a, b) => a.from - b.from)) {
      const last = this.taken.at(-1);
      if (last && span.from <= last.to) last.to = max(last.to, span.to);
      else this.taken.push({ ...span, rest: CHANGE_OVER, fixed: true });
    }
  }

  /** The break after a sitting. */
  private rest(minutes: number): number {
    return this.gap ?? (minutes <= 30 ? 5 : minutes <= 60 ? 10 : 15);
  }

  /** Puts a block down as it is. */
  keep(block: Block): void {
    this.blocks.push(block);
    const span = whole(block);
    const at = this.taken.findIndex((t) => t.from > span.from);
    const rest = this.rest(block.to - block.from);
    this.taken.splice(at < 0 ? this.taken.length : at, 0, { ...span, rest, fixed: false });
  }

  private *free(after = 0): Generator<Gap> {
    let from = max(this.window.from, after);
    for (const next of this.taken) {
      if (from >= this.window.to) return;
      if (next.from > from) yield { from, to: next.from, rest: next.fixed ? CHANGE_OVER : null };
      from = max(from, next.to + next.rest);
    }
    if (from < this.window.to) yield { from, to: this.window.to, rest: 0 };
  }

  /** Whether a sitting of so many minutes, its way back included, may end then. */
  private fits({ to, rest }: Gap, end: number, minutes: number): boolean {
    return end <= this.window.to && end + (rest ?? this.rest(minutes)) <= to;
  }

  /** Lays a task; gives the minutes that found no room. What is meant for later comes as late as there is room. */
  lay(task: Required<PlaceTask>): number {
    let left = task.minutes;
    for (let { earliest } = task; left === task.minutes; earliest = max(0, earliest - HOUR)) {
      left = task.travel > 0 ? this.layErrand(task, earliest) : this.laySittings(task, earliest);
      if (!earliest) break;
    }
    return left;
  }

  private laySittings({ id, minutes, chunk, latest }: Required<PlaceTask>, earliest: number): number {
    let left = minutes;
    let after = earliest;
    while (left > 0) {
      const sitting = this.sitting(left - chunk < CRUMB ? left : chunk, left, after, latest);
      if (!sitting) break;
      this.keep({ id, ...sitting, part: 0 });
      left -= sitting.to - sitting.from;
      after = sitting.to;
    }
    return left;
  }

  /** The errand and its trips are never parted. */
  private layErrand({ id, minutes, travel, latest }: Required<PlaceTask>, earliest: number): number {
    for (const gap of this.free(earliest - travel)) {
      const from = upTo5(gap.from + travel);
      const to = from + minutes;
      if (to > latest) break;
      if (!this.fits(gap, to + travel, minutes)) continue;
      this.keep({ id, from, to, part: 0, pre: travel, post: travel });
      return 0;
    }
    return minutes;
  }

  /** The first room for a sitting: all of it, or a part when both that and what stays over are worth beginning. */
  private sitting(wanted: number, left: number, after: number, latest: number): Span | null {
    for (const gap of this.free(after)) {
      const from = upTo5(gap.from);
      const last = min(latest, from + wanted);
      if (last === from + wanted && this.fits(gap, last, wanted)) return { from, to: last };
      let part = floor((min(gap.to, last) - from) / 5) * 5;
      while (part >= SHORT_SITTING && !this.fits(gap, from + part, part)) part -= 5;
      if (part >= SHORT_SITTING && left - part >= CRUMB) return { from, to: from + part };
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
  const gap = finite(day.gap);
  const stand = readBlocks(day.blocks);
  const tasks = records(day.tasks)
    .map(readTask)
    .filter(({ id, minutes }) => id !== '' && minutes > 0);
  const laid = (order: Required<PlaceTask>[]): Placed => {
    const layer = new Layer(day, minuteOf(day.from), gap === null || gap < 0 ? null : gap);
    for (const block of stand) layer.keep(block);
    const left = new Map(order.map((task) => [task, layer.lay(task)]));
    const unplaced = tasks.map((task) => ({ id: task.id, minutes: left.get(task)! }));
    return {
      blocks: counted(layer.blocks.slice(stand.length)),
      unplaced: unplaced.filter(({ minutes }) => minutes > 0),
    };
  };
  const first = laid(tasks);
  // What has to be done by an hour goes before what can still be done after it, when it would find no room otherwise.
  const lacks = new Set(first.unplaced.map(({ id }) => id));
  const due = tasks.filter(({ id, latest }) => latest < LATEST && lacks.has(id));
  if (!due.length) return first;
  const urgent = tasks.filter(({ latest }) => latest < LATEST).sort((a, b) => a.latest - b.latest);
  return laid([...urgent, ...tasks.filter(({ latest }) => latest === LATEST)]);
};

export const reflowDay = (day: Loose): { blocks: Block[] } => {
  const cut = minuteOf(day.cut) ?? 0;
  const layer = new Layer(day, max(cut, minuteOf(day.from) ?? 0), null);
  const locked = new Set(list(day.locked).map(idText));
  const again = new Map<string, number>();
  for (const block of counted(readBlocks(day.blocks))) {
    if (locked.has(block.id) || whole(block).to <= cut) layer.keep(block);
    else again.set(block.id, (again.get(block.id) ?? 0) + block.to - block.from);
  }
  const [chunk, travel, earliest, latest] = [day.chunks, day.travels, day.earliest, day.latest].map((by) => {
    const known = new Map(Object.entries(record(by) ?? {}));
    return (id: string) => known.get(id);
  });
  for (const [id, minutes] of again)
    layer.lay(
      readTask({
        id,
        minutes,
        chunk: chunk!(id),
        travel: travel!(id),
        earliest: earliest!(id),
        latest: latest!(id),
      }),
    );
  return { blocks: counted(layer.blocks) };
};

export const renumber = (blocks: unknown): Block[] => counted(readBlocks(blocks));
