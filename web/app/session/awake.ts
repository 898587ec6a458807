// What this device knows of how long a session was. Its clock is the wall's: somebody may read on paper while the laptop
// sleeps, but nobody works through the night.

import { live } from '../core/live-session.ts';
import type { Instant } from '../core/plain.ts';
import { timedBeside } from '../core/records/counted.ts';
import { elapsedSec, type RunningSession, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { clockAhead } from '../core/sync/server-clock.ts';
import type { TaskRecord } from '../core/task.ts';
import { MAX_SESSION_MIN } from '../progress/book.ts';
import { otherWorkRuns } from './shared.ts';

/** Out of sight a page is woken once a minute, and browsers take up to another one, unless the device sleeps. */
export const HIDDEN_BEAT_MS = 60_000;
const AWAY_MS = 3 * HIDDEN_BEAT_MS;
/** Whoever works on paper may let the device sleep for a while. */
const SLEPT_MS = 15 * 60_000;
const LONG_MS = 3_600_000;

const GAPS_MAX = 40;

export const plannedEnd = ({ startTs, clockMs = 0, pausedMs, plannedSec }: RunningSession): number =>
  startTs - clockMs + pausedMs + plannedSec * 1000;

/** At each beat, and before a pause begins or ends. */
export function noteAwake(): void {
  if (!sess) return;
  const now = Date.now();
  const { seen = now, paused } = sess;
  const past = now - Math.max(seen, plannedEnd(sess));
  if (!paused && now - seen > SLEPT_MS && past > 0) sess.asleepMs = (sess.asleepMs ?? 0) + past;
  const away = now - seen > AWAY_MS;
  if (!paused && away) sess.awayMs = (sess.awayMs ?? 0) + now - seen;
  if (paused || away) sess.gaps = [...(sess.gaps ?? []), [seen, now] as const].slice(-GAPS_MAX);
  sess.seen = now;
}

/** The device slept for long after the work should have been over: how long it really was is the person's to say. */
export const sleptLong = (): boolean =>
  !!sess && (sess.asleepMs ?? 0) > LONG_MS && (elapsedSec() - sess.plannedSec) * 1000 > LONG_MS;

const FORGOTTEN_MS = 3 * LONG_MS;
/** Where there is no planned end. */
const OPEN_MS = 2 * LONG_MS;

/** Whoever fell asleep beside it, or went out, presses nothing for hours after the planned end. */
export const ranOn = (): boolean =>
  !!sess &&
  !sess.said &&
  elapsedSec() * 1000 - (sess.openEnded ? OPEN_MS : sess.plannedSec * 1000) > FORGOTTEN_MS;

/** Minutes that this device was awake with the session. */
export const awakeMin = (): number =>
  Math.max(0, Math.round((elapsedSec() - (sess?.awayMs ?? 0) / 1000) / 60));

/** What other sessions in the record have had of a stretch of time on this device's clock. */
const besideMin = (start: Instant, at: Instant, log = S.log): number =>
  timedBeside({ start, at, off: clockAhead(0) }, log);

/** Minutes that were worked on it here after a moment, while nothing else was. */
export function workedSince(moment: Instant): number {
  if (!sess) return 0;
  const now = (sess.paused && sess.pauseStart) || Date.now();
  // Since then somebody works on something else.
  const until = live && otherWorkRuns() ? Math.min(now, live.startTs - clockAhead(live.ahead)) : now;
  let from = Math.max(moment, sess.startTs - (sess.clockMs ?? 0));
  let worked = 0;
  for (const [stopped, wentOn] of [...(sess.gaps ?? []), [until, until]] as const) {
    const to = Math.min(stopped, until);
    if (to > from) worked += (to - from) / 60_000 - besideMin(from, to);
    from = Math.max(from, wentOn);
  }
  return Math.max(0, Math.round(worked));
}

/** Minutes that the session comes to: those that somebody worked elsewhere meanwhile have been counted there. */
export function sessionMin(): number {
  if (!sess) return 0;
  const { startTs, clockMs = 0, until = Date.now() } = sess;
  const from = startTs - clockMs;
  const beside = besideMin(from, until);
  const left = beside ? (until - from) / 60_000 - beside : MAX_SESSION_MIN;
  return Math.max(0, Math.min(MAX_SESSION_MIN, elapsedSec() / 60, left));
}

/** The same work ran elsewhere for most of its time, and is in the record: that is one sitting. */
export function satElsewhere(task: TaskRecord | undefined): boolean {
  if (!sess || !task?.worked) return false;
  const { startTs, clockMs = 0, until = Date.now() } = sess;
  const from = startTs - clockMs;
  const starts = task.worked.map(({ at }) => at);
  const same = S.log.filter(({ start }) => start && starts.includes(start));
  return 2 * besideMin(from, until, same) > (until - from) / 60_000;
}

/**
 * Minutes of the session that this device can't answer for: those it slept, and where nobody was seen for more than an hour
 * past the planned end, all after it.
 */
export function awayMin(): number {
  if (!sess || sess.said) return 0;
  const over = sess.openEnded ? 0 : elapsedSec() - sess.plannedSec;
  return Math.round(Math.max((sess.awayMs ?? 0) / 1000, over * 1000 > LONG_MS ? over : 0) / 60);
}

/** The answer that is ready: the planned end, or where there is none, what the device was awake for. */
export function likelyMin(): number {
  if (!sess) return 0;
  const seconds = sess.openEnded ? elapsedSec() - (sess.asleepMs ?? 0) / 1000 : sess.plannedSec;
  return Math.max(1, Math.min(MAX_SESSION_MIN, Math.round(seconds / 60)));
}

/** It was over after so many minutes. The rest of its time counts as a pause; one that nobody came back from ended it. */
export function endedAfter(minutes = likelyMin()): void {
  if (sess?.paused && sess.pauseStart && Date.now() - sess.pauseStart > LONG_MS) sess.until = sess.pauseStart;
  if (sleptLong()) cutTo(minutes);
}

/** Somebody says that it was over after so many minutes. */
export function saidLength(minutes: number): void {
  if (!sess) return;
  sess.said = true;
  cutTo(minutes);
}

/** They say that nothing was worked at all. */
export const saidNone = (): boolean => !!sess?.said && !elapsedSec();

function cutTo(minutes: number): void {
  if (!sess) return;
  const now = sess.paused && sess.pauseStart ? sess.pauseStart : Date.now();
  const over = elapsedSec() * 1000 - minutes * 60_000;
  sess.asleepMs = 0;
  if (over <= 0) return;
  sess.until = now - over;
  sess.pausedMs += over;
}
