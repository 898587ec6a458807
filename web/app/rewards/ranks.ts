// Ranks are reached by focused hours alone. Nothing lowers them and coins can't buy them.
import { type TextKey, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';

export const RANKS = [
  { id: 'r1', hours: 0, name: 'ranks.firstLight' },
  { id: 'r2', hours: 10, name: 'ranks.steady' },
  { id: 'r3', hours: 30, name: 'ranks.carrying' },
  { id: 'r4', hours: 75, name: 'ranks.farReaching' },
  { id: 'r5', hours: 150, name: 'ranks.landmark' },
  { id: 'r6', hours: 300, name: 'ranks.guiding' },
] as const satisfies readonly { id: string; hours: number; name: TextKey }[];

interface RankRecord {
  id: string;
  name: string;
  index: number;
  /** Focused hours. */
  hours: number;
  next: string | null;
  nextId: string | null;
  /** Hours to the next rank; 0 at the top. */
  toNext: number;
  /** Through this rank, 0 to 100. */
  pct: number;
  top: boolean;
}

/** The rank's place for so many focused minutes, without its words. */
export function rankIndex(focusMin: unknown): number {
  const hours = Math.max(0, Number(focusMin) || 0) / 60;
  return RANKS.filter((r) => r.hours <= hours).length - 1;
}

export function rankFor(focusMin: unknown): RankRecord {
  const hours = Math.max(0, Number(focusMin) || 0) / 60;
  const index = rankIndex(focusMin);
  const rank = RANKS[index]!;
  const next = RANKS[index + 1];
  const span = next ? next.hours - rank.hours : 1;
  return {
    id: rank.id,
    name: t(rank.name),
    index,
    hours,
    next: next ? t(next.name) : null,
    nextId: next?.id ?? null,
    toNext: next ? Math.max(0, next.hours - hours) : 0,
    pct: next ? Math.min(100, Math.round(((hours - rank.hours) / span) * 100)) : 100,
    top: !next,
  };
}

/** The rank that was crossed since somebody was last told of one; said once. */
export function rankCheck(): { from: string; to: string } | null {
  const now = rankFor(S.memory.focusMin);
  const seen = RANKS.findIndex((r) => r.id === S.rankSeen);
  if (seen === now.index) return null;
  S.rankSeen = now.id;
  save();
  // An account that was never told of any isn't told now of one that it passed long ago.
  const before = RANKS[seen];
  return before && seen < now.index ? { from: t(before.name), to: now.name } : null;
}
