// Out of a session: finishing it, and stepping out of it. Whatever was worked is recorded and paid before anything is
// shown, so that a page closed in the middle of the moment loses nothing.

import { board } from '../base/board.ts';
import { dayStr } from '../base/days.ts';
import { minutesWord } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { deviceKind } from '../core/device-kind.ts';
import { ghostOn } from '../core/flags.ts';
import { ENDED } from '../core/records/counted.ts';
import { elapsedSec, type RunningSession, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isVoyage, type TaskRecord } from '../core/task.ts';
import { afterMoments } from '../frame/moments.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { harbourState } from '../harbour/state.ts';
import { crossingSettle, crossingWouldArrive } from '../progress/crossing.ts';
import { rankMoment } from '../progress/light.ts';
import { noteWeekProgress, weekNow } from '../progress/week.ts';
import { earn, rollStreak, rollSurprise } from '../rewards/earn.ts';
import { finishPay } from '../rewards/pay.ts';
import { showPaid } from '../rewards/reward.ts';
import { primeCues } from '../sound/cues.ts';
import { creditBlock, findTask } from '../tasks/measures.ts';
import { removeTasks } from '../tasks/remove.ts';
import { checkMiles, checkStopping } from './after.ts';
import { endedAfter, satElsewhere, sessionMin } from './awake.ts';
import { closeSession, saveBooked } from './close.ts';
import { bookedElsewhere } from './elsewhere.ts';
import { fixedSessionDone } from './fixed-done.ts';
import { noteWhetherInFlow } from './flow.ts';
import { sessionEndSequence } from './lamp.ts';
import { RESTED_MS } from './owed.ts';
import { afterSitting, noteEnd } from './recovery.ts';
import { bookSitting } from './sitting.ts';
import { creditTask, spendAll, spendSitting } from './spend.ts';
import { standDown } from './stand.ts';

const AFTER_COINS_MS = 1400;

/** The people of a shared voyage hear of it while it can still be found. */
function leaveVoyage(): void {
  quietly(() => board.stopWatchingVoyage?.());
  quietly(() => board.tellBuddiesFinished?.());
}

/**
 * A voyage that nobody named leaves with its session: all that is worth keeping of it is in the record. One with a name is
 * the person's own work from then on, also where others were on it.
 */
function leaveTask(task: TaskRecord | undefined): void {
  if (!task?.voyage || task.fixedKey) return;
  if (isVoyage(task)) removeTasks((x) => x.id === task.id);
  else {
    delete task.voyage;
    for (const ofAll of ['openEnded', 'planId', 'planWith', 'fixed', 'pinned'] as const) delete task[ofAll];
  }
  save();
}

function tellFinished({ plannedSec, startTs, cue, overtime, openEnded }: RunningSession): void {
  const target = Math.round(plannedSec / 60);
  const actual = Math.round(elapsedSec() / 60);
  const told = { overtime: !!overtime, platform: deviceKind(), ...(cue && { cue }) };
  quietly(() => board.track?.('session_finished', { minutes: actual, ...told }));
  quietly(() =>
    board.trackProduct?.('focus_completed', {
      targetMin: target,
      actualMin: actual,
      overtime: !!overtime,
      overtimeMin: Math.max(0, actual - target),
      openEnded,
      hourOfDay: new Date(startTs).getHours(),
      chained: !!S.block,
    }),
  );
}

/** Plots of the harbour that stand, while it shows what comes next. */
const built = (): number => (ghostOn() ? (quietly(() => harbourState().built) ?? 0) : 0);

/** What a finished session came to. */
interface Finished {
  task: TaskRecord | undefined;
  mins: number;
  /** It was one sitting with what ran on another device, which has been paid. */
  again: boolean;
  coins: number;
  surprise: boolean;
  streak: number;
  /** A crossing arrives with it. */
  arrives: boolean;
  arrived: string | undefined;
  mile: string | null;
  /** What follows the moments: a break on offer, or the next stretch. */
  rest: (() => void) | null;
}

/** Records and pays the session that runs. */
function book(ended: RunningSession, whole: boolean, rested: boolean): Finished {
  // A night is never booked unasked.
  endedAfter();
  noteEnd();
  leaveVoyage();
  const { startTs, until = Date.now() } = ended;
  S.lastSessionEnd = Math.max(S.lastSessionEnd, until);
  rollStreak(dayStr(until), dayStr(startTs));
  const arrives = quietly(crossingWouldArrive) === true;
  quietly(() => tellFinished(ended));
  standDown(true);
  noteWhetherInFlow();

  const task = findTask(ended.taskId);
  const again = satElsewhere(task);
  const mins = Math.max(again ? 0 : 1, Math.round(sessionMin()));
  if (task) {
    fixedSessionDone(task, mins);
    if (!again) task.sessionsDone = (task.sessionsDone ?? 0) + 1;
    creditTask(task, mins, again);
    // Nothing is left to spend of one that was finished on another device meanwhile.
    if (task.status !== 'done') {
      if (whole) spendAll(task);
      else if (!again) spendSitting(task, mins, !!ended.fitLen);
    }
  }
  const before = { days: weekNow().days, built: built() };
  bookSitting(task, mins, again ? { partial: true, unfinished: true } : {});
  quietly(() => noteWeekProgress(before.days));
  if (built() > before.built) quietly(() => board.track?.('object_unlocked', { plot: built() }));
  const arrived = quietly(crossingSettle)?.name;
  const bonus = again ? 0 : rollSurprise(10);
  const pay = again ? { coins: 0, xp: 0 } : finishPay(mins, bonus);
  if (!again) earn(pay, { what: `${ENDED} ${startTs}` });
  const mile = checkMiles();
  const long = Date.now() - until > RESTED_MS;
  const rest = isVoyage(task) ? null : afterSitting(task, mins, task?.status === 'done', rested || long);
  saveBooked();
  const { coins } = pay;
  return {
    task,
    mins,
    again,
    coins,
    surprise: bonus > 0,
    streak: S.streak.count,
    arrives,
    arrived,
    mile,
    rest,
  };
}

/** The coins, and then one thing at a time, each when the one before it has gone. */
function show({ task, mins, again, coins, surprise, arrived, mile, rest }: Finished): void {
  const banked = t('v2.reward.banked', { time: minutesWord(mins) });
  const msg = t(task?.status === 'done' ? 'v2.reward.taskComplete' : 'v2.reward.sessionDone');
  if (again) toast(banked);
  else showPaid({ coins, msg, sub: banked, surprise });
  render();
  setTimeout(() => {
    afterMoments(rankMoment);
    if (mile) afterMoments(() => toast(t('messages.milestone', { title: mile })));
    if (arrived) afterMoments(() => toast(t('v2.crossing.arrived', { dest: arrived })));
    const book = task?.book;
    if (book) afterMoments(() => board.askPages?.(task.id, book, mins));
    afterMoments(checkStopping);
    if (rest) afterMoments(rest);
  }, AFTER_COINS_MS);
}

/**
 * Every real ending passes here, that of a shared voyage by another person too. `whole`: the task is done with it, not
 * this sitting alone. `rested`: its break has been taken.
 */
export function completeSession(whole = false, rested = false): void {
  if (!sess || bookedElsewhere()) return;
  // Sound starts only from a press, and the tone comes later.
  quietly(primeCues);
  const finished = book(sess, whole, rested);
  quietly(() => board.paintWidgets?.());
  setTimeout(() => quietly(() => board.remindAll?.()), 3000);
  const { task, mins, streak, arrives } = finished;
  closeSession(() => {
    render();
    sessionEndSequence(mins, streak, () => show(finished), arrives);
  });
  leaveTask(task);
}

/** The neutral way out in the middle. What was worked counts, and the next start is paid as a return. */
export function abandon(): void {
  if (!sess || bookedElsewhere()) return;
  endedAfter();
  const { taskId, cue } = sess;
  const mins = Math.floor(sessionMin());
  leaveVoyage();
  quietly(() => board.track?.('session_abandoned', { minutes: mins, ...(cue && { cue }) }));
  standDown(true);
  const task = findTask(taskId);
  const voyage = isVoyage(task);
  if (mins >= 1) {
    if (task) creditBlock(task, mins);
    bookSitting(task, mins, { partial: true, unfinished: true });
  }
  S.flags.lapsePending = true;
  S.block = null;
  saveBooked();
  const said = voyage
    ? mins
      ? t('messages.voyageStopped', { mins })
      : t('messages.voyageStoppedNoTime')
    : mins
      ? t('messages.taskPaused', { mins })
      : t('messages.taskMovedBack');
  closeSession(() => {
    toast(said);
    render();
  });
  leaveTask(task);
}
