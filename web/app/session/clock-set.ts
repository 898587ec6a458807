// What a clock that is set, or put right, does to a running session: its start goes along.
import { board } from '../base/board.ts';
import { token } from '../core/device.ts';
import { elapsedSec, persistSess, type RunningSession, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { api } from '../core/sync/api.ts';
import { serverAhead } from '../core/sync/server-clock.ts';
import { isSharedVoyage } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { findTask } from '../tasks/measures.ts';
import { publishStart, tellDevicesPaused } from './shared.ts';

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
