// What runs on this device now, and its clock. The session room starts, changes and ends it.

import { hasNews } from '../base/once.ts';
import { persistLocal } from './disk.ts';
import type { Instant } from './plain.ts';
import type { Gap, SessionSnapshot } from './records/session.ts';
import type { AnchorId } from './records/task.ts';
import { S } from './state.ts';

export interface RunningSession {
  taskId: string;
  plannedSec: number;
  startTs: Instant;
  /** How far the clock that its start was read from is ahead of this device's. */
  clockMs?: number;
  /** Spent in pauses that have ended. */
  pausedMs: number;
  paused: boolean;
  pauseStart: Instant | null;
  /** Counts up, with no planned end. */
  openEnded: boolean;
  /** The part of the day the task was started from. */
  cue: AnchorId | null;
  /** The planned minutes, when they were cut to fit before a fixed thing. */
  fitLen?: number | null;
  /** When the first five minutes are over, of one begun for five. */
  five?: Instant;
  /** Its planned end has passed. */
  overtime?: boolean;
  /** Shrunk to a strip while other screens are used. */
  min?: boolean;
  /** The server knows of it, so what it no longer has was ended on another device. */
  shared?: boolean;
  /** The server hasn't heard yet that it was paused here, or goes on. */
  untold?: boolean;
  /** Another device of the person began it and keeps its reminders. */
  joined?: boolean;
  /** When this device was last seen awake with it. */
  seen?: Instant;
  /** How long the device slept past its planned end. */
  asleepMs?: number;
  /** How long it slept in all while the clock went on. */
  awayMs?: number;
  /** When nobody worked on it here: each pause and each sleep, from and to. */
  gaps?: Gap[];
  /** Somebody has said how long it was. */
  said?: boolean;
  /** When the work really ended, where it was over before the press that says so. */
  until?: Instant;
}

export let sess: RunningSession | null = null;

export function setSess(next: RunningSession | null): void {
  sess = next;
  hasNews();
}

/** Worked seconds. From instants, not from ticks: right after the page was asleep, too. */
export function elapsedSec(now = Date.now(), of = sess): number {
  if (!of) return 0;
  const pause = of.paused && of.pauseStart ? now - of.pauseStart : 0;
  return Math.max(0, Math.floor((now + (of.clockMs ?? 0) - of.startTs - of.pausedMs - pause) / 1000));
}

/** The running session as it is kept, so that a killed page loses nothing. */
export function snapSess(): SessionSnapshot | null {
  if (!sess) return null;
  const { taskId, plannedSec, startTs, openEnded, cue, pausedMs, paused, pauseStart } = sess;
  // Another device may remove the task: what was worked on keeps its name.
  const last = S.activeSess?.taskId === taskId ? S.activeSess : undefined;
  const { name, cat } = S.tasks.find(({ id }) => String(id) === taskId) ?? last ?? {};
  const snap: SessionSnapshot = {
    taskId,
    ...(name && { name }),
    ...(cat && { cat }),
    plannedSec,
    startTs,
    openEnded,
    cue,
    pausedMs,
    paused,
    pausedAt: pauseStart,
    seen: sess.seen ?? Date.now(),
  };
  if (sess.fitLen) snap.fitLen = sess.fitLen;
  if (sess.five) snap.five = sess.five;
  if (sess.shared) snap.shared = true;
  if (sess.joined) snap.joined = true;
  if (sess.untold) snap.untold = true;
  if (sess.asleepMs) snap.asleepMs = sess.asleepMs;
  if (sess.awayMs) snap.awayMs = sess.awayMs;
  if (sess.gaps) snap.gaps = sess.gaps;
  if (sess.clockMs) snap.clockMs = sess.clockMs;
  return snap;
}

/** It concerns this device alone, so it is kept without counting as an edit. */
export function persistSess(): void {
  S.activeSess = snapSess();
  persistLocal();
}
