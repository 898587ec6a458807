// What comes after a finished sitting: a break that its minutes have earned, unless the person has moved on.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { layers } from '../frame/history.ts';
import { quietly } from '../frame/quietly.ts';
import { TAB } from '../frame/tab.ts';
import { toast } from '../frame/toast.ts';
import { estimateOf, learnEstimate, learnRolls } from '../progress/learn.ts';
import { blockProgress } from '../tasks/measures.ts';
import { minutesWord } from './clock.ts';
import { owedBreak, recommendBreak } from './owed.ts';

let endedOnTab: string | null = null;

export function noteEnd(): void {
  endedOnTab = TAB;
}

/** Another tab, or something opened since: nobody who is at something else is interrupted. */
export const movedOnSinceEnd = (): boolean =>
  (endedOnTab !== null && endedOnTab !== TAB) || layers().length > 0;

/** The person is at something else: a word is enough, and a session begun meanwhile offers the break. */
export function breakWaits(mins: number): void {
  toast(t('v2.break.waiting', { minutes: minutesWord(mins) }));
  board.renderSession?.();
}

function finishRecovery(task: TaskRecord | undefined, mins: number, done: boolean): () => void {
  const rec = recommendBreak(mins, task);
  const owed = owedBreak(rec, 'after_task_completion', task?.id, mins);
  // What is half done took less than guessed only so far.
  const soFar = estimateOf(task);
  let est = done || soFar?.over ? soFar : null;
  if (task && done) {
    learnRolls(task);
    const learned = learnEstimate(task);
    if (learned) {
      est = learned;
      const { mode, estMin, actualMin, diffMin, ratio, estSessions, actualSessions } = learned;
      const ratioPct = Math.round((ratio ?? 0) * 100);
      quietly(() =>
        board.track?.('estimate_resolved', {
          mode,
          estMin,
          actualMin,
          diffMin,
          ratioPct,
          estSessions,
          actualSessions,
        }),
      );
    }
  }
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
 * Books what follows a sitting: the next stretch of a day's share of work, or the break. The caller saves, and calls what
 * it is given once the moments before have gone.
 */
export function afterSitting(task: TaskRecord | undefined, mins: number, done: boolean): () => void {
  const goesOn = task && blockProgress(task)?.left ? board.continueBlock?.(task, mins) : null;
  return goesOn ?? finishRecovery(task, mins, done);
}
