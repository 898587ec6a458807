// A day's share of work is done as a chain of sittings with a break after each.
import { board } from '../base/board.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { quietly } from '../frame/quietly.ts';
import { go } from '../frame/render.ts';
import { alreadyRunning, startSession } from '../session/start.ts';
import { releaseWake } from '../session/wake.ts';
import { blockProgress, findTask } from '../tasks/measures.ts';
import { stopBreakTimer } from './clock.ts';
import { dropBreakScreen } from './screen.ts';

const SHORTEST_MIN = 10;

/** The person stops, or nothing is left of today's share. */
export function endBlock(): void {
  stopBreakTimer();
  S.block = null;
  S.activeBreak = null;
  save();
  quietly(() => board.clearBreakNudges?.());
  releaseWake();
  dropBreakScreen();
  board.haptic?.(12);
  go('now');
}

/** The next sitting. It doesn't overshoot the share, but none is shorter than ten minutes. */
export function nextBlockChunk(taskId: string | null | undefined): void {
  const task = findTask(taskId);
  const left = blockProgress(task)?.left;
  if (alreadyRunning()) return;
  if (!task || !left) endBlock();
  else startSession(task, Math.min(S.blockCfg.len || 50, Math.max(SHORTEST_MIN, left)));
}
