// What comes after a finished sitting: a break that its minutes have earned, unless the person has moved on.

import { board } from '../base/board.ts';
import { minutesWord } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { layers } from '../frame/history.ts';
import { quietly } from '../frame/quietly.ts';
import { TAB } from '../frame/tab.ts';
import { toast } from '../frame/toast.ts';
import { type EstimateComparison, estimateOf, learnEstimate, learnRolls } from '../progress/learn.ts';
import { blockProgress } from '../tasks/measures.ts';
import { takeFlow } from './flow.ts';
import { owedBreak, recommendBreak } from './owed.ts';

let endedOnTab: string | null = null;

export function noteEnd(): void {
  endedOnTab = TAB;
}

/** Another tab, or something opened since: nobody who is at something else is interrupted. */
const movedOnSinceEnd = (): boolean => (endedOnTab !== null && endedOnTab !== TAB) || layers().length > 0;

/** The person is at something else: a word is enough, and a session begun meanwhile offers the break. */
function breakWaits(mins: number): void {
  toast(t('v2.break.waiting', { minutes: minutesWord(mins) }));
  board.renderSession?.();
}

/** What the work on a task took, against what was said. A finished one teaches it. */
function learned(task: TaskRecord | undefined, done: boolean): EstimateComparison | null {
  // What is half done took less than guessed only so far.
  const soFar = estimateOf(task);
  if (!task || !done) return soFar?.over ? soFar : null;
  learnRolls(task);
  const final = learnEstimate(task);
  if (!final) return soFar;
  const { mode, estMin, actualMin, diffMin, ratio, estSessions, actualSessions } = final;
  const ratioPct = Math.round((ratio ?? 0) * 100);
  const told = { mode, estMin, actualMin, diffMin, ratioPct, estSessions, actualSessions };
  quietly(() => board.track?.('estimate_resolved', told));
  return final;
}

function finishRecovery(
  task: TaskRecord | undefined,
  mins: number,
  est: EstimateComparison | null,
): () => void {
  const rec = recommendBreak(mins, task);
  const owed = owedBreak(rec, 'after_task_completion', task?.id, mins);
  const told = { recMin: owed.mins, actualFocusMin: mins, origin: owed.origin };
  quietly(() => board.track?.('break_recommended', told));
  return () => {
    if (movedOnSinceEnd()) breakWaits(owed.mins);
    else
      board.askBreak?.(owed.mins, task?.id ?? '', owed.long, {
        focusMin: mins,
        earned: owed.earned,
        est,
        task,
        chain: false,
      });
  };
}

/**
 * After a sitting of a day's share: its break is owed. What comes back offers it, unless the person is in flow. The
 * caller saves.
 */
function continueBlock(task: TaskRecord, mins: number): (() => void) | null {
  const progress = blockProgress(task);
  const flow = takeFlow();
  if (!progress?.left) {
    S.block = null;
    return null;
  }
  const chain = S.block ?? { taskId: task.id, sinceLong: 0 };
  S.block = { ...chain, sinceLong: chain.sinceLong + mins };
  const rec = recommendBreak(mins, task);
  if (rec.long) S.block = { ...S.block, sinceLong: 0 };
  const owed = owedBreak(rec, 'after_task_completion', task.id, mins);
  return () => {
    if (movedOnSinceEnd()) breakWaits(owed.mins);
    else if (flow) {
      toast(
        owed.earned
          ? t('v2.brk.stillGoing', { mins: owed.mins, earned: owed.earned })
          : t('messages.stillGoingBreakThere'),
      );
      board.nextBlockChunk?.(task.id);
    } else
      board.askBreak?.(owed.mins, task.id, owed.long, {
        focusMin: mins,
        earned: owed.earned,
        task,
        chain: true,
      });
  };
}

/**
 * Books what follows a sitting: what it teaches, and the next stretch of a day's share of work or the break, unless that
 * has been had. The caller saves, and calls what it is given once the moments before have gone.
 */
export function afterSitting(
  task: TaskRecord | undefined,
  mins: number,
  done: boolean,
  rested: boolean,
): (() => void) | null {
  const est = learned(task, done);
  if (rested) {
    S.pendingBreak = null;
    return null;
  }
  const goesOn = task && blockProgress(task)?.left ? continueBlock(task, mins) : null;
  return goesOn ?? finishRecovery(task, mins, est);
}
