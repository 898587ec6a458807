// Which break a stretch of work has earned, and owing it. When it is taken, and whether, is the person's choice.
import { BREAK_ORIGINS, type BreakOrigin, type PendingBreak } from '../core/records/break.ts';
import { among } from '../core/records/kinds.ts';
import { DEFAULTS, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { learnBreak } from '../progress/learn.ts';

/** The break for so many focused minutes. A bound belongs to the longer one. */
export function tierBreakMin(focusMin: number): number {
  const focus = Math.max(0, Math.round(focusMin));
  const own = Array.isArray(S.breakCfg?.tiers) && S.breakCfg.tiers.length ? S.breakCfg.tiers : null;
  const tiers = (own ?? DEFAULTS.breakCfg.tiers)
    .map(({ upTo, mins }) => ({ upTo: upTo ?? Number.POSITIVE_INFINITY, mins: Math.round(mins) }))
    .filter(({ mins }) => mins > 0)
    .sort((a, b) => a.upTo - b.upTo);
  return (tiers.find(({ upTo }) => upTo > focus) ?? tiers.at(-1))?.mins ?? 10;
}

interface Recommendation {
  mins: number;
  long: boolean;
  /** Minutes beyond the rhythm that was set. */
  earned: number;
}

/** From the minutes that were worked, never from those that were planned. */
export function recommendBreak(focusMin: number, task: TaskRecord | null | undefined): Recommendation {
  const { longEvery, longBreak, shortBreak } = { ...DEFAULTS.blockCfg, ...S.blockCfg };
  const longDue = !!task?.blockMin && (S.block?.sinceLong ?? 0) >= longEvery;
  const floor = task?.blockMin ? (longDue ? longBreak : shortBreak) : 0;
  const mins = Math.min(120, Math.max(1, tierBreakMin(focusMin), floor));
  return { mins, long: longDue || mins >= longBreak, earned: floor ? Math.max(0, mins - floor) : 0 };
}

/** After so long nobody is owed the break of an earlier sitting. */
export const RESTED_MS = 6 * 3_600_000;

/** A night, or three weeks, was rest enough. */
export function forgetOldBreak(): void {
  const at = S.pendingBreak?.at ?? 0;
  if (at && Date.now() - at > RESTED_MS) S.pendingBreak = null;
}

/** Owes a break; what was owed before never shrinks. The caller saves. */
export function owedBreak(
  { mins, long, earned }: Recommendation,
  origin: BreakOrigin,
  taskId: string | null | undefined,
  focusMin: number,
): PendingBreak {
  const before = S.pendingBreak;
  if (!before) learnBreak('offered', mins);
  S.pendingBreak = {
    mins: Math.max(mins, before?.mins ?? 0),
    long,
    earned,
    origin: among(BREAK_ORIGINS, origin) ? origin : 'after_task_completion',
    taskId: taskId || null,
    focusMin: Math.round(focusMin),
    at: Date.now(),
  };
  return S.pendingBreak;
}
