// What a sleeping device and a clock that is put right do to a running session. Its clock is the wall's: somebody may read
// on paper while the laptop sleeps, but nobody works through the night.
import { board } from '../base/board.ts';
import { token } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import type { Instant } from '../core/plain.ts';
import { timedBeside } from '../core/records/counted.ts';
import { elapsedSec, persistSess, type RunningSession, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { clockAhead, serverAhead } from '../core/sync/server-clock.ts';
import { isSharedVoyage, type TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { MAX_SESSION_MIN } from '../progress/book.ts';
import { findTask } from '../tasks/measures.ts';
import { live, otherWorkRuns, publishStart, tellDevicesPaused } from './shared.ts';

/** Out of sight a page is woken once a minute, and browsers take up to another one, unless the device sleeps. */
export const HIDDEN_BEAT_MS = 60_000;
const AWAY_MS = 3 * HIDDEN_BEAT_MS;
/** Whoever works on paper may let the device sleep for a while. */
const SLEPT_MS = 15 * 60_000;
const LONG_MS = 3_600_000;

const GAPS_MAX = 40;

export const plannedEnd = ({ startTs, clockMs = 0, pausedMs, plannedSec }: RunningSession): number =>
  startTs - clockMs + pausedMs + plannedSec * 1000;

/** At each beat, and before a pause begins or ends. True when the device has just slept past the planned end. */
export function noteAwake(): boolean {
  if (!sess) return false;
  const now = Date.now();
  const { seen = now, paused } = sess;
  const past = now - Math.max(seen, plannedEnd(sess));
  const slept = !paused && now - seen > SLEPT_MS && past > 0;
  if (slept) sess.asleepMs = (sess.asleepMs ?? 0) + past;
  const away = now - seen > AWAY_MS;
  if (!paused && away) sess.awayMs = (sess.awayMs ?? 0) + now - seen;
  if (paused || away) sess.gaps = [...(sess.gaps ?? []), [seen, now] as const].slice(-GAPS_MAX);
  sess.seen = now;
  return slept;
}

/** The device slept for long after the work should have been over: how long it really was is the person's to say. */
export const sleptLong = (): boolean =>
  !!sess && (sess.asleepMs ?? 0) > LONG_MS && (elapsedSec() - sess.plannedSec) * 1000 > LONG_MS;

const FORGOTTEN_MS = 3 * LONG_MS;
/** Where there is no planned end. */
const OPEN_MS = 2 * LONG_MS;

/** Somebody said at this second of the session that they are still at it. */
let stillAt = { start: 0 as Instant, sec: 0 };
const stillAtSec = (): number => (sess?.startTs === stillAt.start ? stillAt.sec : 0);

/** Whoever fell asleep beside it, or went out, presses nothing for hours after the planned end. */
export const ranOn = (): boolean =>
  !!sess &&
  !sess.said &&
  elapsedSec() * 1000 - Math.max(sess.openEnded ? OPEN_MS : sess.plannedSec * 1000, stillAtSec() * 1000) >
    FORGOTTEN_MS;

let told: Instant = 0;

/** They work on: they are asked again only after as many hours more. */
export function sayStillAtIt(): void {
  if (!sess) return;
  stillAt = { start: sess.startTs, sec: elapsedSec() };
  told = 0;
}

/** The same, once until it is answered, and not into what somebody does beside it. */
export function hasRunOn(): boolean {
  if (!sess || told === sess.startTs || sess.min || sess.paused || S.activeBreak || !ranOn()) return false;
  told = sess.startTs;
  return true;
}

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
  const over = sess.openEnded ? 0 : elapsedSec() - Math.max(sess.plannedSec, stillAtSec());
  return Math.round(Math.max((sess.awayMs ?? 0) / 1000, over * 1000 > LONG_MS ? over : 0) / 60);
}

const FIVE_MIN = 5;

/** A computer that was shut before the planned end says when somebody left their desk. A phone lies dark beside the work. */
function leftDeskSec(): number {
  if (!sess || deviceKind() !== 'desktop') return Number.POSITIVE_INFINITY;
  const { startTs, clockMs = 0, gaps = [] } = sess;
  const end = plannedEnd(sess);
  const shut = gaps.find(([stopped, wentOn]) => stopped < end && wentOn - end > LONG_MS);
  return shut ? (shut[0] - (startTs - clockMs) - sess.pausedMs) / 1000 : Number.POSITIVE_INFINITY;
}

/** The answer that is ready: the planned end, or where there is none, what the device was awake for. */
export function likelyMin(): number {
  if (!sess) return 0;
  const awake = elapsedSec() - (sess.asleepMs ?? 0) / 1000;
  const seconds = sess.openEnded ? awake : Math.min(sess.plannedSec, leftDeskSec());
  const minutes = Math.max(1, Math.min(MAX_SESSION_MIN, Math.round(seconds / 60)));
  // Begun for five minutes, it was to go on for as long as it carried somebody.
  return sess.five ? Math.min(minutes, Math.max(FIVE_MIN, awakeMin())) : minutes;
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

let last: { session: RunningSession; wall: number; steady: number; ahead: number | undefined } | null = null;
/** Between two looks both clocks go on alike, but for what a busy page makes of it. */
const OFF_MS = 5000;
/** A clock that is set on by less changes nothing that matters, and the server says whole seconds. */
const ON_MS = 60_000;
const ANSWER_MS = 5000;

/** A jump of the clock that no answer has come after yet. */
let jumped: { session: RunningSession; jump: number; before: number } | null = null;

/** While it isn't known whether the clock was set, nothing is taken to be over. */
export let clockInDoubt = false;

/**
 * A clock that was put right takes the session's start along. One that has jumped on was set, or the device slept: the
 * server's clock went on through a sleep as well. Without an answer it is a sleep.
 */
export function followClock(): void {
  if (!sess) return;
  const [wall, steady, ahead] = [Date.now(), performance.now(), serverAhead()];
  const was = last?.session === sess ? last : null;
  const drift = was ? steady - was.steady - (wall - was.wall) : 0;
  // Whole seconds: two tabs find the same.
  const back = Math.round(drift / 1000) * 1000;
  last = { session: sess, wall, steady, ahead };
  judgeJump();
  if (back >= OFF_MS) {
    // What was set on and back again, without an answer between, has moved nothing.
    const undone = jumped?.session === sess && Math.abs(back - jumped.jump) < ON_MS;
    jumped = null;
    if (!undone) moveStart(-back);
  } else if (back <= -ON_MS && was?.ahead !== undefined && token()) void askServer(sess, -back, was.ahead);
}

async function askServer(session: RunningSession, jump: number, before: number): Promise<void> {
  clockInDoubt = true;
  try {
    await api('/api/session', { signal: AbortSignal.timeout(ANSWER_MS) });
  } catch {
    // As if it had slept, until there is an answer.
  } finally {
    clockInDoubt = false;
  }
  jumped = { session, jump, before };
  judgeJump();
}

function judgeJump(): void {
  const ahead = serverAhead();
  if (!jumped || ahead === undefined || ahead === jumped.before) return;
  const { session, jump, before } = jumped;
  jumped = null;
  const set = Math.round((before - ahead) / 1000) * 1000;
  if (sess !== session || set < ON_MS) return;
  moveStart(Math.min(set, jump));
  sess.asleepMs = 0;
  sess.awayMs = Math.max(0, (sess.awayMs ?? 0) - jump);
  sess.overtime = elapsedSec() >= sess.plannedSec && !sess.openEnded;
  quietly(() => board.renderSession?.());
}

function moveStart(by: number): void {
  if (!sess) return;
  const before = sess.startTs;
  if (sess.pauseStart) sess.pauseStart += by;
  if (sess.gaps)
    sess.gaps = sess.gaps.map(([a, b]) => [a + by, b + by] as const).filter(([, b]) => b <= Date.now());
  sess.seen = Date.now();
  // Read from another clock, which has stayed as it was.
  if (sess.joined || isSharedVoyage(sess.taskId)) {
    sess.clockMs = (sess.clockMs ?? 0) - by;
    persistSess();
    return;
  }
  sess.startTs = before + by;
  if (S.flags.breakFor === before) S.flags.breakFor = sess.startTs;
  persistSess();
  // Its start is what it is known by.
  const task = findTask(sess.taskId);
  if (task)
    void publishStart(task).then(() => (sess?.paused || sess?.pausedMs ? tellDevicesPaused() : undefined));
}
