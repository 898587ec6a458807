// Blocks of a day that meet stand side by side.
import type { Span } from '../../../server/engine/types.ts';

export interface Lane {
  lane: number;
  /** How many share the width. */
  of: number;
}

/** A block is never drawn lower than its name. */
const LOWEST_MIN = 15;
/** One line is all that fits, beside another block earlier. */
export const isShort = (length: number, { of }: Lane): boolean => length < (of > 1 ? 40 : 25);

/** A day off lies behind what is there all the same. */
export const fillsDay = ({ from, to }: Span): boolean => to - from >= 1440;

/** For blocks in the order of their start. */
export function lanesOf<B extends Span>(blocks: readonly B[]): Map<B, Lane> {
  const out = new Map<B, Lane>();
  let group: Lane[] = [];
  let ends: number[] = [];
  for (const b of blocks) {
    if (fillsDay(b)) {
      out.set(b, { lane: 0, of: 1 });
      continue;
    }
    if (ends.every((end) => end <= b.from)) {
      group = [];
      ends = [];
    }
    const free = ends.findIndex((end) => end <= b.from);
    const own = { lane: free < 0 ? ends.length : free, of: 1 };
    ends[own.lane] = Math.max(b.to, b.from + LOWEST_MIN);
    group.push(own);
    out.set(b, own);
    for (const each of group) each.of = ends.length;
  }
  return out;
}
