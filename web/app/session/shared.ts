// The account's one running session as the server knows it, and what the server is told of the one that runs here.

import { token } from '../core/device.ts';
import { deviceId, deviceLabel } from '../core/device-kind.ts';
import { type LiveSession, live, liveAt, othersOn, setLive } from '../core/live-session.ts';
import { persistSess, type RunningSession, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { clockAhead, serverAhead } from '../core/sync/server-clock.ts';
import { shownName, type TaskRecord } from '../core/task.ts';
import { isBooked } from '../progress/book.ts';
import { findTask } from '../tasks/measures.ts';

/** As it runs there, on this device's clock. */
export function asRunning(there: LiveSession): RunningSession {
  const { taskId, plannedSec, startTs, openEnded, paused, pausedMs, pausedAt } = there;
  const clockMs = clockAhead(there.ahead);
  return {
    taskId: String(taskId),
    plannedSec,
    startTs,
    clockMs,
    openEnded,
    paused,
    pausedMs: Math.max(0, pausedMs || 0),
    pauseStart: !paused ? null : pausedAt ? pausedAt - clockMs : Date.now(),
    cue: null,
    joined: true,
    // Whether anybody was awake with it until now, this device can't know.
    seen: startTs - clockMs,
  };
}

type Action = 'start' | 'pause' | 'join' | 'leave' | 'end';

const PATIENCE_MS = 15_000;
const JUST_BEGUN_MS = 30_000;
let before: Promise<unknown> = Promise.resolve();

/** Messages so far. What was asked before the last of them is answered with old news. */
export let messages = 0;

/** Another tab has told the server something: what this one asked before is answered with old news as well. */
export function noteToldElsewhere(): void {
  messages++;
}

/**
 * One message about the session; what the server answers is what the account runs from then on. They go one after the
 * other: an end that overtook the next start would end that one.
 */
export function sessionApi(action: Action, session?: Record<string, unknown>): Promise<void> {
  const device = { id: deviceId(), label: deviceLabel() };
  messages++;
  const send = async () => {
    if (!token()) throw new Error('Nobody is signed in');
    const signal = AbortSignal.timeout(PATIENCE_MS);
    const body = { action, device, session };
    const answer = await api<{ live?: unknown }>('/api/session', {
      method: 'POST',
      body,
      signal,
      keepalive: true,
    });
    setLive(answer.live);
  };
  const sent = before.then(send);
  before = sent.catch(() => undefined);
  return sent;
}

/** Every message so far has been answered, or lost. */
export const allTold = async (): Promise<void> => void (await before);

/** The session here is the one that the server holds. */
export const isLive = (): boolean => !!sess && live?.startTs === sess.startTs;

const LONG_OVER_MS = 3_600_000;
/** The same work, begun on two devices within one sitting: yesterday's was over when today's began. */
function isSameSitting(): boolean {
  if (!sess || !live || String(live.taskId) !== String(sess.taskId)) return false;
  const here = { ...sess, startTs: sess.startTs - (sess.clockMs ?? 0) };
  const there = { ...live, startTs: live.startTs - clockAhead(live.ahead) };
  const [first, second] = here.startTs < there.startTs ? [here, there] : [there, here];
  const lasts = first.openEnded ? 4 * LONG_OVER_MS : first.plannedSec * 1000 + first.pausedMs + LONG_OVER_MS;
  return second.startTs - first.startTs < lasts;
}

/** The server holds another session than the one here. */
const another = (): boolean => !!sess && !!live && live.startTs !== sess.startTs && !isSameSitting();

/** From here on a session that vanishes from the server was ended, and booked, on another device. */
export function noteShared(): void {
  if (!sess || !isLive() || sess.shared) return;
  sess.shared = true;
  persistSess();
}

/**
 * Another device began something else at the same time, and the server holds one session. The one here goes on by
 * itself: that the other ends is no word about it.
 */
export function noteReplaced(): void {
  if (!sess?.shared || sess.joined || !another()) return;
  sess.shared = false;
  persistSess();
}

export async function publishStart(task: TaskRecord): Promise<void> {
  if (!sess) return;
  const { startTs, plannedSec, openEnded, clockMs = 0 } = sess;
  const known = serverAhead();
  const ahead = known === undefined ? null : known - clockMs;
  try {
    await sessionApi('start', {
      taskId: task.id,
      taskName: task.name,
      plannedSec,
      startTs,
      ahead,
      openEnded,
    });
    // What people begin together begins on all devices of a person; one of them keeps its reminders.
    if (sess && isLive() && live?.ownerId && live.ownerId !== deviceId()) sess.joined = true;
    noteShared();
  } catch {
    // It runs here all the same.
  }
}

/** What was done here is newer than what the server says, until it has heard of it. */
export async function tellDevicesPaused(): Promise<void> {
  const told = sess;
  if (!told) return;
  told.untold = true;
  persistSess();
  if (!isLive()) return;
  const { startTs, paused, pausedMs, pauseStart, clockMs = 0 } = told;
  const pausedAt = paused && pauseStart ? pauseStart + clockMs : null;
  try {
    await sessionApi('pause', { startTs, paused, pausedMs, pausedAt });
  } catch {
    // Told again at the next look at the server.
    return;
  }
  if (told.paused !== paused || told.pausedMs !== pausedMs) return;
  told.untold = false;
  if (sess === told) persistSess();
}

/**
 * Ends the session for every device, unless the server holds another one by now. It says which: a device that was
 * asleep doesn't know what runs since. Called while it still runs here.
 */
export async function publishEnd(): Promise<void> {
  if (!sess || another()) return;
  const { startTs, taskId } = sess;
  // Nothing runs elsewhere any more, whenever the server hears of it.
  setLive(null);
  try {
    await sessionApi('end', { startTs, taskId });
  } catch {
    // Told again at the next look at the server.
  }
}

/** What the account's session is called. The server knows the name that its task began with, and voyages get theirs later. */
export const liveTitle = (): string => shownName(findTask(live?.taskId)?.name ?? live?.taskName ?? '');

/** The server is asked once a minute at least: what it said before that may be over. */
const FRESH_MS = 90_000;
export const isStale = (): boolean => Date.now() - liveAt >= FRESH_MS;

/** Other work goes on on another device, as far as is known. */
export const otherWorkRuns = (): boolean => another() && !live?.paused && othersOn().length > 0 && !isStale();

/** The same work was begun on two devices that couldn't see each other, and goes on on both. */
export const sameRuns = (): boolean =>
  !!sess && !!live && !isLive() && !sess.paused && !live.paused && isSameSitting();

/** It can go on elsewhere when this device leaves. */
export const canUnlockHere = (): boolean =>
  isLive() && !!live && live.devices.length > 1 && live.devices.some(({ id }) => id === deviceId());

/** What the server holds is over: this device began it and has lost it, or it is in the record. */
export const liveOver = (): boolean => !!live && (live.ownerId === deviceId() || isBooked(live.startTs));

/** The server may still hold a session that is over here: others go on with it, unless it was finished. */
export async function endOrphanLive(): Promise<void> {
  if (!token()) return;
  try {
    setLive((await api<{ live?: unknown }>('/api/session')).live);
    if (sess || S.activeSess || !live || !liveOver()) return;
    // Another tab has just begun it, and the server's word was faster than the browser's.
    if (!isBooked(live.startTs) && Date.now() - live.startTs < JUST_BEGUN_MS) return;
    const { startTs } = live;
    // This very one: the same work may have been begun again since.
    await (othersOn().length && !isBooked(startTs) ? sessionApi('leave') : sessionApi('end', { startTs }));
  } catch {
    // Asked again at the next start.
  }
}
