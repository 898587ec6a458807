// One session on several devices of a person: what one of them does holds for all.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { token } from '../core/device.ts';
import { deviceId } from '../core/device-kind.ts';
import { type LiveSession, live, othersOn, setLive } from '../core/live-session.ts';
import { persistSess, sess, setSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { syncNow } from '../core/sync/exchange.ts';
import { liveOn, sweepReady } from '../core/sync/live.ts';
import { clockAhead, serverAhead } from '../core/sync/server-clock.ts';
import { isSharedVoyage, type TaskRecord, VOYAGE_NAME } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { isBooked } from '../progress/book.ts';
import { refreshLockCard, startCardHolder } from '../sound/lock-card.ts';
import { findTask } from '../tasks/measures.ts';
import { awakeMin } from './awake.ts';
import { armTimer, minutesLeft, tick } from './clock.ts';
import { letGo } from './close.ts';
import { endedElsewhere } from './elsewhere.ts';
import { followDevicePause } from './pause.ts';
import { renderSession } from './screen.ts';
import {
  asRunning,
  endOrphanLive,
  isLive,
  isStale,
  liveOver,
  messages,
  noteReplaced,
  noteShared,
  publishStart,
  sameRuns,
  sessionApi,
  tellDevicesPaused,
} from './shared.ts';
import { soundFor, standDown } from './stand.ts';
import { forgetHere } from './unmarked.ts';
import { acquireWake } from './wake.ts';
import { WORTH_ASKING_MIN } from './went-on.ts';

const POLL_MS = 10_000;
/** While the server tells of changes by itself. */
const SWEEP_MS = 60_000;
/** By then the server lets go of a session that nobody ended. That is no ending. */
const DROPPED_MS = 14 * 3_600_000;
/** How far the server's clock was ahead when the session was last seen there: it may have been set on since. */
let ahead = 0;
const isDropped = (startTs: number): boolean =>
  Date.now() + Math.max(0, (serverAhead() ?? 0) - ahead) - startTs >= DROPPED_MS;

/** Both ways: what the server says holds here, unless it has yet to hear of something. */
function agree(): void {
  if (sess?.untold && isLive()) void tellDevicesPaused();
  else followDevicePause(live);
}

/**
 * A session is known by its start. The device that began it may have put its clock right; and the same work, begun on two
 * devices, is one session since the first of them began.
 */
function followStart(): void {
  if (!sess || !live || isLive() || String(live.taskId) !== String(sess.taskId)) return;
  if (!sess.joined && !(sameRuns() && live.startTs < sess.startTs)) return;
  if (S.flags.breakFor === sess.startTs) S.flags.breakFor = live.startTs;
  sess.startTs = live.startTs;
  sess.clockMs = clockAhead(live.ahead);
  sess.joined = true;
  persistSess();
  void sessionApi('join').catch(() => undefined);
}

/** Begun without a network, it is told now: the other devices are offered to take part. */
async function tellLate(): Promise<void> {
  if (!sess || sess.shared || sess.joined || Date.now() - sess.startTs >= DROPPED_MS) return;
  // What this device slept through, the other one was not at work here either.
  if (live && !(sameRuns() && !sess.awayMs)) return;
  await publishStart({ name: '', ...findTask(sess.taskId), id: sess.taskId });
  if (sess?.paused || sess?.pausedMs) await tellDevicesPaused();
}

/** So long the record of what was ended elsewhere may take to get here. Nobody may have written one. */
const RECORD_MS = 30_000;
const LOOK_AGAIN_MS = 3000;
let gone = { startTs: 0, at: 0 };

/** Until then what was worked here may be all there is of it. */
function recordArrived(startTs: number): boolean {
  if (isBooked(startTs) || awakeMin() < WORTH_ASKING_MIN) return true;
  // Its own watch hears of the end.
  if (isSharedVoyage(String(sess?.taskId))) return false;
  if (gone.startTs !== startTs) gone = { startTs, at: Date.now() };
  if (Math.abs(Date.now() - gone.at) > RECORD_MS) return true;
  void syncNow();
  setTimeout(() => runs(startTs) && void pollLive(), LOOK_AGAIN_MS);
  return false;
}

/** Whoever began to work on another device since has had the break that this one still counts. */
function followToWork(): void {
  if (sess || !live || live.paused || !othersOn().length || !S.activeBreak) return;
  if (live.startTs - clockAhead(live.ahead) > S.activeBreak.startTs) quietly(() => board.leaveBreak?.());
}

export async function pollLive(): Promise<void> {
  if (!token()) return;
  const [before, asked] = [live, messages];
  try {
    const answer = await api<{ live?: unknown }>('/api/session');
    if (asked !== messages) return;
    setLive(answer.live);
  } catch {
    // Nobody can say any more that it still runs, and it is not to keep somebody from working here.
    if (!sess && live && isStale()) {
      setLive(null);
      render();
    }
    return;
  }
  if (isLive()) ahead = serverAhead() ?? 0;
  // It ended here while the server was out of reach.
  if (!sess && !S.activeSess && liveOver()) await endOrphanLive();
  followStart();
  noteShared();
  noteReplaced();
  if (!live && sess?.shared && (!isDropped(sess.startTs) || isBooked(sess.startTs))) {
    if (recordArrived(sess.startTs)) endedElsewhere();
    return;
  }
  await tellLate();
  agree();
  // Whoever began it has left it to this device, and its reminders with it.
  if (sess?.joined && isLive() && live?.ownerId === deviceId()) {
    sess.joined = false;
    persistSess();
    const task = findTask(sess.taskId);
    if (task && !sess.paused) quietly(() => board.armSessionPings?.(task, minutesLeft(), 'back'));
  }
  if (live?.startTs !== before?.startTs) {
    followToWork();
    render();
  } else if (sess && live?.devices.length !== before?.devices.length) renderSession();
}

let looking = false;

/** One look every few seconds. A device that runs a session looks even when it is out of sight. */
export function startLiveLoop(): void {
  if (looking) return;
  looking = true;
  setInterval(() => {
    if (document.hidden && !sess) return;
    if (liveOn && !sweepReady('session', SWEEP_MS)) return;
    void pollLive();
  }, POLL_MS);
}

/** Asked after a wait: it may have ended meanwhile. */
const runs = (startTs: number): boolean => sess?.startTs === startTs;

/** The session's task, for a device that hasn't got it yet. The task itself arrives with the next exchange. */
const mirrorTask = ({ taskId, taskName, plannedSec }: LiveSession): TaskRecord => ({
  id: String(taskId),
  name: taskName,
  cat: 'Study',
  priority: 2,
  status: 'queued',
  sessionsLeft: 1,
  len: Math.round(plannedSec / 60),
  created: Date.now(),
  ...(taskName === VOYAGE_NAME && { voyage: true }),
});

/** From here on it runs on this device. Gives the task that had to be made for it. */
function takeUpThere(there: LiveSession): TaskRecord | null {
  const mirror = findTask(String(there.taskId)) ? null : mirrorTask(there);
  if (mirror) S.tasks.push(mirror);
  setSess(asRunning(there));
  return mirror;
}

/** Runs the account's session on this device too. */
export async function joinLive(): Promise<void> {
  if (!live || sess) return;
  const { taskId, startTs, paused } = live;
  const mirror = takeUpThere(live);
  persistSess();
  // Everything starts inside the press: a phone allows sound only there.
  renderSession();
  void acquireWake();
  tick();
  armTimer();
  if (!paused) soundFor(findTask(String(taskId)));
  quietly(startCardHolder);
  quietly(refreshLockCard);
  try {
    await sessionApi('join');
    if (runs(startTs) && !isLive()) throw new Error('Another one runs by now');
  } catch {
    if (!runs(startTs)) return;
    // The server may have heard, and only its answer was lost.
    void sessionApi('leave').catch(() => undefined);
    standDown(true);
    letGo(render);
    if (mirror) forgetHere((x) => x.id === mirror.id);
    toast(t('errors.couldNotJoin'));
    return;
  }
  noteShared();
  agree();
  if (!runs(startTs)) return;
  renderSession();
  if (!live?.paused) quietly(() => board.focusOn?.(minutesLeft()));
  quietly(() => board.watchSharedVoyage?.());
  board.haptic?.(14);
}

/** Takes only this device out of the session; it runs on at the others. */
export async function unlockHere(): Promise<void> {
  if (!sess) return;
  const left = sessionApi('leave').catch(() => undefined);
  standDown(true);
  letGo();
  await left;
  await pollLive();
  render();
  toast(t('success.unlockedHere'));
}
