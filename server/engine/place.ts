// Laying a day: first fit, in the order given, until the day is full. Times are minutes of the day.

import type { Block, PlaceTask, Span } from './types.ts';
import { finite, idText, list, positive, record, records, within } from './values.ts';

const CHANGE_OVER = 5; // before and after a fixed thing
const CRUMB = 15; // less than this joins the sitting before it
const SHORT_SITTING = 25; // the least a shorter stretch must hold
const USUAL_SITTING = 50;
const LATEST = 2 * 1440; // a day may run on past midnight

export interface Placed {
  blocks: Block[];
  unplaced: { id: string; minutes: number }[];
}

/** Something that takes time already. After a block comes a break, around a fixed thing the change-over. */
interface Taken extends Span {
  after: number;
  block: boolean;
}

const upTo5 = (minute: number): number => Math.ceil(minute / 5) * 5;

/** The break after a sitting. */
const restAfter = (minutes: number, gap: number | null): number =>
  gap ?? (minutes <= 30 ? 5 : minutes <= 60 ? 10 : 15);

const minuteOf = (value: unknown): number | null => {
  const n = finite(value);
  return n === null ? null : within(n, 0, LATEST);
};

function readSpan(value: unknown, from = 'from', to = 'to'): Span | null {
  const span = record(value);
  const start = minuteOf(span?.[from]);
  const end = minuteOf(span?.[to]);
  return start === null || end === null || end <= start ? null : { from: start, to: end };
}

function readBlocks(value: unknown): Block[] {
  return records(value).flatMap((b) => {
    const span = readSpan(b);
    const id = idText(b.id);
    if (!span || id === '') return [];
    const pre = positive(b.pre);
    const post = positive(b.post);
    return [{ id, ...span, part: 0, ...(pre && { pre }), ...(post && { post }) }];
  });
}

function readTasks(value: unknown): PlaceTask[] {
  return records(value).flatMap((t) => {
    const id = idText(t.id);
    const minutes = Math.ceil(positive(t.minutes) ?? 0);
    if (id === '' || minutes === 0) return [];
    const travel = within(Math.round(positive(t.travel) ?? 0), 0, LATEST);
    return [{ id, minutes, chunk: sitting(t.chunk), travel }];
  });
}

const sitting = (value: unknown): number => Math.max(5, Math.round(positive(value) ?? USUAL_SITTING));

/** A day being laid. */
class Layer {
  readonly blocks: Block[] = [];
  private readonly taken: Taken[] = [];
  private readonly window: Span | null;
  private readonly gap: number | null;

  constructor(window: unknown, busy: unknown, from: number | null, gap: number | null) {
    this.gap = gap;
    const whole = readSpan(window, 'start', 'end');
    this.window = whole && { from: Math.max(whole.from, from ?? 0), to: whole.to };
    for (const each of list(busy)) {
      const span = readSpan(each);
      if (span) this.taken.push({ ...span, after: CHANGE_OVER, block: false });
    }
    this.sort();
  }

  private sort(): void {
    this.taken.sort((a, b) => a.from - b.from);
  }

  /** Puts a block down as it is. */
  keep(block: Block): void {
    this.blocks.push(block);
    this.taken.push({
      from: block.from - (block.pre ?? 0),
      to: block.to + (block.post ?? 0),
      after: restAfter(block.to - block.from, this.gap),
      block: true,
    });
    this.sort();
  }

  /** The last minute at which something of this length may end before what comes next. */
  private latestEnd(next: Taken, minutes: number): number {
    return next.from - (next.block ? restAfter(minutes, this.gap) : CHANGE_OVER);
  }

  /** The free stretches from a minute on, each with the end it allows to a sitting of some length. */
  private *stretches(after: number): Generator<{ from: number; end: (minutes: number) => number }> {
    if (!this.window) return;
    const last = this.window.to;
    let from = Math.max(this.window.from, after);
    for (const next of this.taken) {
      if (from >= last) return;
      if (next.from > from) {
        yield { from, end: (minutes) => Math.min(last, this.latestEnd(next, minutes)) };
      }
      from = Math.max(from, next.to + next.after);
    }
    if (from < last) yield { from, end: () => last };
  }

  /** Lays a task; gives the minutes that found no room. */
  lay(task: PlaceTask): number {
    return task.travel > 0 ? this.layErrand(task) : this.laySittings(task);
  }

  private layErrand({ id, minutes, travel }: PlaceTask): number {
    for (const free of this.stretches(0)) {
      const from = upTo5(free.from + travel);
      if (from + minutes + travel <= free.end(minutes)) {
        this.keep({ id, from, to: from + minutes, part: 0, pre: travel, post: travel });
        return 0;
      }
    }
    return minutes;
  }

  private laySittings({ id, minutes, chunk }: PlaceTask): number {
    let left = minutes;
    let after = 0;
    while (left > 0) {
      const wanted = left - chunk < CRUMB ? left : chunk;
      let block: Block | null = null;
      for (const free of this.stretches(after)) {
        const from = upTo5(free.from);
        const length = from + wanted <= free.end(wanted) ? wanted : this.shorter(free.end, from, left);
        if (length > 0) {
          block = { id, from, to: from + length, part: 0 };
          break;
        }
      }
      if (!block) return left;
      this.keep(block);
      left -= block.to - block.from;
      after = block.to;
    }
    return 0;
  }

  /** What a stretch holds of a sitting that is too long for it; 0 when that isn't worth beginning. */
  private shorter(end: (minutes: number) => number, from: number, left: number): number {
    let length = Math.floor((end(SHORT_SITTING) - from) / 5) * 5;
    while (length >= SHORT_SITTING && from + length > end(length)) length -= 5;
    return length >= SHORT_SITTING && left - length >= CRUMB ? length : 0;
  }
}

/** Blocks by their start, each task's counted from 0. */
function renumber(blocks: Block[]): Block[] {
  const counts = new Map<string, number>();
  return blocks
    .map((block, given) => ({ block, given }))
    .sort((a, b) => a.block.from - b.block.from || a.given - b.given)
    .map(({ block }) => {
      const part = counts.get(block.id) ?? 0;
      counts.set(block.id, part + 1);
      return { ...block, part };
    });
}

const breakOf = (value: unknown): number | null => {
  const gap = finite(value);
  return gap === null || gap < 0 ? null : gap;
};

export const place = {
  placeDay(request: unknown): Placed {
    const day = record(request) ?? {};
    const layer = new Layer(day.window, day.busy, minuteOf(day.from), breakOf(day.gap));
    const unplaced: Placed['unplaced'] = [];
    for (const task of readTasks(day.tasks)) {
      const minutes = layer.lay(task);
      if (minutes > 0) unplaced.push({ id: task.id, minutes });
    }
    return { blocks: renumber(layer.blocks), unplaced };
  },

  reflowDay(request: unknown): { blocks: Block[] } {
    const day = record(request) ?? {};
    const cut = minuteOf(day.cut) ?? 0;
    const layer = new Layer(day.window, day.busy, Math.max(cut, minuteOf(day.from) ?? 0), null);
    const locked = new Set(list(day.locked).map(idText));
    const again = new Map<string, number>();
    for (const block of renumber(readBlocks(day.blocks))) {
      if (locked.has(block.id) || block.to + (block.post ?? 0) <= cut) layer.keep(block);
      else again.set(block.id, (again.get(block.id) ?? 0) + block.to - block.from);
    }
    const chunks = record(day.chunks) ?? {};
    const travels = record(day.travels) ?? {};
    const own = (table: Record<string, unknown>, id: string): unknown =>
      Object.hasOwn(table, id) ? table[id] : undefined;
    for (const [id, minutes] of again) {
      const travel = Math.round(positive(own(travels, id)) ?? 0);
      layer.lay({ id, minutes, chunk: sitting(own(chunks, id)), travel });
    }
    return { blocks: renumber(layer.blocks) };
  },

  renumber: (blocks: unknown): Block[] => renumber(readBlocks(blocks)),
};
