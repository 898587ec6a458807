// Into a session: with the task that Now suggests, or with one picked by hand.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { numberText, t } from '../base/words.ts';
import { deviceKind } from '../core/device-kind.ts';
import type { Instant } from '../core/plain.ts';
import { STARTED } from '../core/records/counted.ts';
import { persistSess, sess, setSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { sessionElsewhere } from '../frame/busy.ts';
import { guardRun } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, closeTop } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { rollSurprise } from '../rewards/earn.ts';
import { activeMultipliers, noteSessionToday, noteStartDay, startPay } from '../rewards/pay.ts';
import { reward } from '../rewards/reward.ts';
import { refreshLockCard, startCardHolder } from '../sound/lock-card.ts';
import { noteSitting } from '../tasks/day-plan.ts';
import { findTask, howLong, taskCue } from '../tasks/measures.ts';
import { nextTask } from '../tasks/queue.ts';
import { webSessionCardSoon } from './card.ts';
import { armTimer, tick } from './clock.ts';
import { sessionMinutes } from './length.ts';
import { forgetOldBreak } from './owed.ts';
import { renderSession } from './screen.ts';
import { publishStart } from './shared.ts';
import { soundFor } from './stand.ts';
import { acquireWake } from './wake.ts';

/** After the reward has been seen: on a phone this can switch to another app for a moment. */
const FOCUS_ON_MS = 900;

/** Starting is what is paid, before any work. What applies is that of the moment of deciding. */
function payStart(task: TaskRecord, minutes: number, returning: boolean): void {
  const { list, mul } = activeMultipliers(minutes, task);
  const bonus = rollSurprise(5);
  const surprise = bonus > 0;
  const [msg, sub] = returning
    ? [t('v2.reward.backMsg'), t('v2.reward.backSub')]
    : surprise
      ? [t('v2.reward.surpriseMsg'), t('v2.reward.surpriseSub')]
      : [t('v2.reward.startedMsg'), t('v2.reward.startedSub')];
  const why = list.length ? `${list.map((m) => m.label).join(', ')} ×${numberText(mul)}` : sub;
  reward({
    ...startPay(minutes, task, returning, bonus),
    what: `${STARTED} ${sess?.startTs}`,
    day: todayStr(),
    msg,
    sub: why,
    surprise,
  });
}

function tellStart(task: TaskRecord, minutes: number): void {
  const { cue, startTs } = sess ?? {};
  quietly(startCardHolder);
  quietly(refreshLockCard);
  webSessionCardSoon();
  setTimeout(() => {
    if (sess?.startTs === startTs && !sess?.paused) quietly(() => board.focusOn?.(minutes));
  }, FOCUS_ON_MS);
  // The server sends no reminders for a session it has not heard of.
  void publishStart(task).then(() => {
    if (sess?.startTs === startTs) quietly(() => board.armSessionPings?.(task, minutes, 'start'));
  });
  const told = {
    minutes: Math.round(minutes),
    platform: deviceKind(),
    chained: !!S.block,
    ...(cue && { cue }),
  };
  quietly(() => board.track?.('session_started', told));
  quietly(() => board.demoSessionStarted?.(minutes));
  soundFor(task);
  quietly(() => window.dispatchEvent(new Event('tolvek:session')));
}

interface StartOptions {
  /** The minutes were cut to these, to end before a fixed thing: only what runs is spent of the sitting. */
  fitLen?: number | null;
  /** It really began then, by a clock that is so far ahead of this device's. */
  since?: Instant;
  clockMs?: number;
}

/** Starts a session on a task. The caller makes sure that none runs. */
export function startSession(
  task: TaskRecord,
  minutes: number,
  { fitLen = null, since, clockMs = 0 }: StartOptions = {},
): void {
  // Who starts to work has had their break, or keeps it for later.
  quietly(() => board.leaveBreak?.());
  closeOverlay('brkask');
  forgetOldBreak();
  const returning = S.flags.lapsePending;
  S.flags.lapsePending = false;
  S.memory.starts += 1;
  if (returning) S.memory.returns += 1;
  setSess({
    taskId: task.id,
    plannedSec: Math.round(minutes * 60),
    startTs: since ?? Date.now(),
    clockMs,
    pausedMs: 0,
    paused: false,
    pauseStart: null,
    openEnded: !!task.openEnded,
    cue: taskCue(task),
    fitLen,
  });
  if (!task.openEnded)
    quietly(() => noteSitting(task, 'runs', sess?.startTs ?? 0, (sess?.startTs ?? 0) + minutes * 60_000));
  persistSess();
  renderSession();
  void acquireWake();
  if (!S.onboarded) quietly(() => board.hadFirstRun?.());
  quietly(() => payStart(task, minutes, returning));
  quietly(() => board.explainFirst?.(returning));
  noteStartDay();
  noteSessionToday();
  save();
  tick();
  armTimer();
  tellStart(task, minutes);
}

/** A session runs already, here or on another device: says so, and shows where. */
export function alreadyRunning(): boolean {
  const elsewhere = sessionElsewhere();
  if (!sess && !elsewhere) return false;
  quietly(closeTop);
  board.go?.('now');
  window.scrollTo(0, 0);
  toast(t('errors.sessionAlreadyRunning'));
  return true;
}

/** A check of a goal that several share is a question, not work with a length. */
export function askedInstead({ checkin, goalId, milestoneId }: TaskRecord): boolean {
  if (!checkin || !goalId || !milestoneId) return false;
  board.askDelivered?.(goalId, milestoneId);
  return true;
}

function startOn(task: TaskRecord): void {
  const minutes = sessionMinutes(task);
  const cut = !task.blockMin && minutes < howLong(task).sitting;
  startSession(task, minutes, { fitLen: cut ? minutes : null });
}

/** Starts what Now suggests. */
export function beginNow(): void {
  // A second tap finds what the first began.
  if (sess || alreadyRunning() || !guardRun()) return;
  const task = nextTask();
  if (!task || askedInstead(task)) return;
  if (task.blockMin) S.block = { taskId: task.id, sinceLong: 0 };
  startOn(task);
}

/** Starts a task picked by hand, from its sheet. */
export function startThis(id: string): void {
  if (sess || alreadyRunning() || !guardRun()) return;
  const task = findTask(id);
  if (!task || task.status === 'done' || task.status === 'paused' || askedInstead(task)) return;
  quietly(closeTop);
  startOn(task);
}
