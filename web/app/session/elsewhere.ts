// The session was ended on another device of the person. Where this one couldn't hear of it and was worked on, what was
// worked counts, once.
import { board } from '../base/board.ts';
import { minutesWord } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import type { LogEntry } from '../core/records/history.ts';
import { persistSess, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { isSharedVoyage } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { bookedAs, bookOn, MAX_SESSION_MIN } from '../progress/book.ts';
import { earnOn } from '../rewards/earn.ts';
import { finishPay } from '../rewards/pay.ts';
import { showPaid } from '../rewards/reward.ts';
import { noteSitting } from '../tasks/day-plan.ts';
import { findTask } from '../tasks/measures.ts';
import { awakeMin, saidLength } from './awake.ts';
import { letGo, saveBooked } from './close.ts';
import { askWorkedOn } from './how-long.ts';
import { otherWorkRuns } from './shared.ts';
import { creditOn } from './spend.ts';
import { standDown } from './stand.ts';

/** Less than this may be the difference of two clocks, or the way that the news took. */
export const WORTH_ASKING_MIN = 5;
/** So much more is taken for work until somebody says otherwise. */
const LIKELY_MIN = 60;

function over(): void {
  letGo(() => {
    toast(t('v2.session.endedElsewhere'));
    render();
  });
}

/** Who has done something else since was not at work here. */
const busySince = ({ at, start = 0 }: LogEntry): boolean =>
  otherWorkRuns() || S.log.some((other) => !other.late && other.at > at && (other.start ?? 0) > start);

/** The session in the record went on here: what is missing there is added and paid. */
function countOn(entry: LogEntry, mins: number): void {
  if (!sess) return;
  const until = (sess.paused && sess.pauseStart) || Date.now();
  const [all, before] = [finishPay(mins), finishPay(entry.mins)];
  const task = findTask(sess.taskId);
  standDown(true);
  if (task) creditOn(task, sess.startTs, mins - entry.mins, until);
  noteSitting(task, 'done', sess.startTs, until, mins);
  bookOn(entry, mins, until);
  const coins = all.coins - before.coins;
  earnOn({ coins, xp: all.xp - before.xp }, `end ${sess.startTs}`);
  S.lastSessionEnd = Math.max(S.lastSessionEnd, until);
  saveBooked();
  letGo(() => {
    const banked = t('v2.reward.banked', { time: minutesWord(mins) });
    if (coins > 0) showPaid({ coins, msg: t('v2.session.endedElsewhere'), sub: banked });
    else toast(banked);
    render();
  });
}

/** What somebody says of it counts; what they don't answer stays as it was booked. */
function said(minutes: number): void {
  if (!sess) return;
  const entry = bookedAs(sess.startTs);
  const mins = Math.min(MAX_SESSION_MIN, minutes);
  if (!entry) {
    saidLength(mins);
    board.countSitting?.();
  } else if (mins > entry.mins) countOn(entry, mins);
  else over();
}

/**
 * The one way in which a session ends here that was ended there. A voyage with others ends by their word, and nobody has
 * to say that they worked on meanwhile. Whoever ended their own is asked: this device may have lain about.
 */
export function endedElsewhere(): void {
  if (!sess) {
    over();
    return;
  }
  const entry = bookedAs(sess.startTs);
  const before = entry?.mins ?? 0;
  const mins = Math.min(MAX_SESSION_MIN, awakeMin());
  const more = entry && busySince(entry) ? 0 : mins - before;
  if (entry && more > 0 && isSharedVoyage(sess.taskId)) {
    countOn(entry, mins);
    return;
  }
  if (more < WORTH_ASKING_MIN) {
    over();
    return;
  }
  if (!sess.paused) {
    sess.paused = true;
    sess.pauseStart = Date.now();
    persistSess();
    standDown();
    board.renderSession?.();
  }
  askWorkedOn(before, more > LIKELY_MIN && before ? before : mins, said, over);
}

/** Another device recorded it before this one heard that it is over: here it only ends. */
export function bookedElsewhere(): boolean {
  if (!bookedAs(sess?.startTs)) return false;
  endedElsewhere();
  return true;
}
