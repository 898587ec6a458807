// A break from its start to the person's own end of it. Where that leads depends on what came before it: after a
// finished sitting to whatever comes next, in the middle of one to the same session, still paused.
import { board } from '../base/board.ts';
import { BREAK_ORIGINS, type BreakOrigin, type BreakRecord } from '../core/records/break.ts';
import { among } from '../core/records/kinds.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { persistLocal, save } from '../core/store.ts';
import { quietly } from '../frame/quietly.ts';
import { go, render } from '../frame/render.ts';
import { learnBreak } from '../progress/learn.ts';
import { abandon, completeSession } from '../session/finish.ts';
import { askHowLong } from '../session/how-long.ts';
import { togglePause } from '../session/pause.ts';
import { followSession } from '../session/restore.ts';
import { beginNow } from '../session/start.ts';
import { expandSession } from '../session/strip.ts';
import { acquireWake, releaseWake } from '../session/wake.ts';
import { findTask } from '../tasks/measures.ts';
import { endBlock, nextBlockChunk } from './chain.ts';
import { armBreak, breakRuns, stopBreakTimer } from './clock.ts';
import { breakExtendMin, dropBreakScreen, paintBreak } from './screen.ts';

const MIN = 60_000;

const tellNudges = (fresh: boolean) => quietly(() => board.armBreakNudges?.(fresh));

export function startBreakMode(
  minutes: number,
  origin: BreakOrigin,
  taskId: string | null | undefined,
  long: boolean,
): void {
  const mins = Math.min(240, Math.max(1, Math.round(Number(minutes)) || 10));
  const now = Date.now();
  S.activeBreak = {
    mins,
    startTs: now,
    endTs: now + mins * MIN,
    origin: among(BREAK_ORIGINS, origin) ? origin : 'after_task_completion',
    taskId: taskId || null,
    long: long === true,
    extended: 0,
    ended: false,
  };
  if (S.pendingBreak) learnBreak('taken');
  S.pendingBreak = null;
  save();
  quietly(() => board.track?.('break_taken', { minutes: mins, chained: !!S.block }));
  quietly(() => board.trackProduct?.('break_started', { recMin: mins, origin, long: long === true }));
  paintBreak();
  armBreak();
  void acquireWake();
  tellNudges(true);
}

/** From the session's screen. A session is only paused by it: its clock and all it has on it stay as they are. */
export function takeOwedBreak(): void {
  const owed = S.pendingBreak;
  if (!owed || S.activeBreak) return;
  const mins = owed.mins || S.blockCfg.shortBreak || 10;
  const taskId = sess?.taskId ?? owed.taskId;
  if (sess && !sess.paused) togglePause();
  startBreakMode(mins, sess ? 'during_active_task' : 'after_task_completion', taskId, owed.long);
}

export function extendBreak(): void {
  const b = S.activeBreak;
  if (!b) return;
  const more = breakExtendMin();
  // From now on, however long ago it ended.
  b.endTs = Date.now() + more * MIN;
  b.extended += more;
  b.ended = false;
  save();
  paintBreak();
  armBreak();
  tellNudges(false);
}

function tellCompleted(b: BreakRecord, actualMin: number): void {
  const { mins, extended, origin } = b;
  quietly(() =>
    board.trackProduct?.('break_completed', { recMin: mins, actualMin, extendedMin: extended, origin }),
  );
}

const takenMin = (b: BreakRecord) => Math.max(0, Math.round((Date.now() - b.startTs) / MIN));

function clearBreak(): void {
  S.activeBreak = null;
  save();
  quietly(() => board.clearBreakNudges?.());
  stopBreakTimer();
  if (!sess) releaseWake();
  dropBreakScreen();
}

/** The break is over because the person works again. */
export function leaveBreak(): void {
  const b = S.activeBreak;
  if (!b) return;
  const taken = takenMin(b);
  learnBreak('back', 0, taken);
  tellCompleted(b, taken);
  clearBreak();
  if (sess) expandSession();
}

export function endBreakNow(): void {
  const b = S.activeBreak;
  if (!b) return;
  leaveBreak();
  board.haptic?.(14);
  if (sess) return;
  if (S.block && findTask(b.taskId)?.blockMin) nextBlockChunk(b.taskId);
  else {
    render();
    go('now');
  }
}

export function endBreakAndNext(): void {
  endBreakNow();
  if (!sess) quietly(beginNow);
}

/** Skipping the rest of a break is ending it now. */
export function skipToNext(): void {
  if (S.activeBreak) endBreakNow();
  else {
    dropBreakScreen();
    go('now');
  }
}

/** Stops the work with the break: no session is left paused behind it. */
export function stopBreakAndWork(): void {
  const b = S.activeBreak;
  const worked = b?.origin === 'during_active_task' && !!sess;
  if (worked && askHowLong(stopBreakAndWork)) return;
  if (b) tellCompleted(b, takenMin(b));
  if (!worked) {
    endBlock();
    return;
  }
  clearBreak();
  // Its time was over before the break: the sitting is finished, not left.
  if (sess?.overtime) completeSession(false, true);
  else abandon();
}

/** After so long nobody is in the middle of it any more. */
const FORGOTTEN_MS = 6 * 3_600_000;

function takeUp(b: BreakRecord): void {
  if (Date.now() >= b.endTs) b.ended = true;
  paintBreak();
  armBreak();
  void acquireWake();
}

/** The break as it is kept: after a reload, and when another tab took or ended it. */
function followBreak(): void {
  if (Date.now() - (S.activeBreak?.endTs ?? Number.POSITIVE_INFINITY) > FORGOTTEN_MS) {
    S.activeBreak = null;
    persistLocal();
  }
  const b = S.activeBreak;
  if (b) takeUp(b);
  else if (breakRuns()) {
    stopBreakTimer();
    if (!sess) releaseWake();
    dropBreakScreen();
    board.renderSession?.();
  }
}

/** Over its session. The minutes went on while the page was away. */
export function restoreBreak(): void {
  followBreak();
  if (S.activeBreak) tellNudges(false);
}

/** What runs here belongs to this: whatever another tab or device said of it is taken in, and nobody who draws asks. */
export function followRunning(): void {
  quietly(followSession);
  quietly(followBreak);
  board.followOffer?.();
}
