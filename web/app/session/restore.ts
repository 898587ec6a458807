// A session that goes on: after a reload, and when another tab of this browser changed it.
import { board } from '../base/board.ts';
import type { SessionSnapshot } from '../core/records/session.ts';
import { sess, setSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { isBooked } from '../progress/book.ts';
import { findTask, sittingMin } from '../tasks/measures.ts';
import { armTimer, tick } from './clock.ts';
import { letGo } from './close.ts';
import { endedElsewhere } from './elsewhere.ts';
import { renderSession } from './screen.ts';
import { endOrphanLive, noteToldElsewhere } from './shared.ts';
import { acquireWake } from './wake.ts';
import { askWentOn } from './went-on.ts';

const positive = (n: unknown): number => (Number.isFinite(n) && (n as number) > 0 ? (n as number) : 0);

/** Takes a kept session up again. Its clock is the wall's, so the time the page was gone counts. */
function takeUp(kept: SessionSnapshot): void {
  const task = findTask(kept.taskId);
  const paused = kept.paused === true;
  setSess({
    taskId: kept.taskId,
    plannedSec: positive(kept.plannedSec) || sittingMin(task) * 60,
    startTs: kept.startTs,
    pausedMs: positive(kept.pausedMs),
    paused,
    pauseStart: paused ? positive(kept.pausedAt) || Date.now() : null,
    openEnded: kept.openEnded === true,
    cue: kept.cue ?? null,
    fitLen: positive(kept.fitLen) || null,
    ...(positive(kept.five) && { five: kept.five }),
    shared: kept.shared === true,
    joined: kept.joined === true,
    untold: kept.untold === true,
    ...(positive(kept.seen) && { seen: kept.seen }),
    asleepMs: positive(kept.asleepMs),
    awayMs: positive(kept.awayMs),
    ...(kept.gaps && { gaps: kept.gaps }),
    clockMs: Number(kept.clockMs) || 0,
    min: sess?.min ?? false,
    overtime: sess?.startTs === kept.startTs && !!sess.overtime,
  });
  renderSession();
  tick();
  armTimer();
  void acquireWake();
  quietly(() => board.followHold?.());
}

/** Once at the start of the page. Nothing is paid, told or laid again: the server still has it all. */
export function restoreSession(): void {
  const kept = S.activeSess;
  // Its task may have been removed on another device: the minutes are worked all the same.
  if (kept) {
    takeUp(kept);
    if (isBooked(kept.startTs)) {
      endedElsewhere();
      return;
    }
    // Plans made with others arrive a moment later.
    setTimeout(() => quietly(() => sess && board.watchSharedVoyage?.()), 1500);
    return;
  }
  void endOrphanLive();
}

/** Another tab of this browser runs the same session, and the record may say by now that it is over. */
export function followSession(): void {
  askWentOn();
  const kept = S.activeSess;
  const same =
    kept?.startTs === sess?.startTs && kept?.paused === sess?.paused && kept?.pausedMs === sess?.pausedMs;
  if (!same) noteToldElsewhere();
  if (!kept) {
    if (sess) letGo();
  } else if (isBooked(kept.startTs)) endedElsewhere();
  else if (same) {
    if (sess) sess.untold = kept.untold === true;
    renderSession();
    quietly(() => board.followHold?.());
  } else takeUp(kept);
}

/** The page is shown again: the clock, the screen's light and the strip are brought up to now. */
export function catchUpSession(): boolean {
  if (!sess) return false;
  void acquireWake();
  tick();
  armTimer();
  return true;
}
