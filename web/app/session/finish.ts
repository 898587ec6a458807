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
import { noteFlow } from './flow.ts';
import { sessionEndSequence } from './lamp.ts';
import { afterSitting, noteEnd } from './recovery.ts';
import { bookSitting } from './sitting.ts';
import { creditTask, spendAll, spendSitting } from './spend.ts';
import { standDown } from './stand.ts';

const AFTER_COINS_MS = 1400;
const SLEPT_MS = 3_600_000;

/** The people of a shared voyage hear of it while it can still be found. */
function leaveVoyage(): void {
  quietly(() => board.stopWatchingVoyage?.());
  quietly(() => board.tellBuddiesFinished?.());
}

/** A voyage that nobody named leaves with its session. All that is worth keeping of it is in the record. */
function dropVoyage(task: TaskRecord): void {
  removeTasks((x) => x.id === task.id);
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

/**
 * Every real ending passes here, that of a shared voyage by another person too. `whole`: the task is done with it, not
 * this sitting alone. `rested`: its break has been taken.
 */
export function completeSession(whole = false, rested = false): void {
  if (!sess || bookedElsewhere()) return;
  const ended = sess;
  // A night is never booked unasked.
  endedAfter();
  noteEnd();
  // Sound starts only from a press, and the tone comes later.
  quietly(primeCues);
  leaveVoyage();
  const { startTs, until = Date.now() } = ended;
  S.lastSessionEnd = Math.max(S.lastSessionEnd, until);
  rollStreak(dayStr(until), dayStr(startTs));
  const streak = S.streak.count;
  const arrives = quietly(() => board.crossingWouldArrive?.()) === true;
  quietly(() => tellFinished(ended));
  standDown(true);
  noteFlow();

  const task = findTask(ended.taskId);
  const again = satElsewhere(task);
  const mins = Math.max(again ? 0 : 1, Math.round(sessionMin()));
  const voyage = isVoyage(task);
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
  const arrived = quietly(() => board.crossingSettle?.());
  const bonus = again ? 0 : rollSurprise(10);
  const pay = again ? { coins: 0, xp: 0 } : finishPay(mins, bonus);
  if (!again) earn(pay, { what: `${ENDED} ${ended.startTs}` });
  const mile = checkMiles();
  const done = task?.status === 'done';
  // Who slept on it has rested as well.
  const slept = Date.now() - until > SLEPT_MS;
  const rest = voyage ? null : afterSitting(task, mins, done, rested || slept);
  saveBooked();
  quietly(() => board.paintWidgets?.());

  setTimeout(() => {
    quietly(() => board.remindAll?.());
    quietly(() => board.maybeEmailOffer?.());
  }, 3000);
  const after = () => {
    const banked = t('v2.reward.banked', { time: minutesWord(mins) });
    if (again) toast(banked);
    else
      showPaid({
        coins: pay.coins,
        msg: t(done ? 'v2.reward.taskComplete' : 'v2.reward.sessionDone'),
        sub: banked,
        surprise: bonus > 0,
      });
    render();
    setTimeout(() => {
      // One thing at a time, each when the one before it has gone.
      afterMoments(rankMoment);
      if (mile) afterMoments(() => toast(t('messages.milestone', { title: mile })));
      if (arrived) afterMoments(() => toast(t('v2.crossing.arrived', { dest: arrived.name })));
      const book = task?.book;
      if (book) afterMoments(() => board.askPages?.(task.id, book, mins));
      afterMoments(checkStopping);
      if (rest) afterMoments(rest);
    }, AFTER_COINS_MS);
  };
  closeSession(() => {
    render();
    sessionEndSequence(mins, streak, after, arrives);
  });
  if (voyage && task) dropVoyage(task);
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
  if (voyage && task) dropVoyage(task);
}
