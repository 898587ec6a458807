// The way out of a paused session for somebody who isn't coming back to it now: what was done counts and is paid, and
// the rest goes back into the plan.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { minutesWord } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { ENDED } from '../core/records/counted.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isVoyage, type TaskRecord } from '../core/task.ts';
import { afterMoments } from '../frame/moments.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { earn } from '../rewards/earn.ts';
import { finishPay, type Pay } from '../rewards/pay.ts';
import { showPaid } from '../rewards/reward.ts';
import { findTask, sittingMin } from '../tasks/measures.ts';
import { removeTasks } from '../tasks/remove.ts';
import { endedAfter, satElsewhere, sessionMin } from './awake.ts';
import { closeSession, saveBooked } from './close.ts';
import { bookedElsewhere } from './elsewhere.ts';
import { fixedSessionDone, stillToCome } from './fixed-done.ts';
import { askHowLong } from './how-long.ts';
import { laterRest, restOf } from './rest.ts';
import { bookSitting } from './sitting.ts';
import { creditTask } from './spend.ts';
import { standDown } from './stand.ts';

/** A shorter rest of a fixed session is its end. */
const WORTH_PLANNING_MIN = 5;

/**
 * A fixed session stays where it is in the timetable: what is left of it becomes work of its own. Nothing is left of one
 * that hasn't begun.
 */
function restOfFixed(task: TaskRecord, mins: number, left: number): number {
  if (left < WORTH_PLANNING_MIN || stillToCome(task, mins)) return 0;
  const now = Date.now();
  S.tasks.push({
    id: uid(),
    name: task.name.slice(0, 200),
    ...(task.cat && { cat: task.cat }),
    priority: 2,
    status: 'queued',
    len: left,
    sessionsLeft: 1,
    sessionsTotal: 1,
    sessionsDone: 0,
    estMode: 'hours',
    estMin: left,
    estSessions: 1,
    estAt: now,
    bucket: 'now',
    created: now,
    ...(task.fixedKey && { laterOf: task.fixedKey }),
  });
  return left;
}

/** Back into the plan, in the next free time. */
function restOfPlanned(task: TaskRecord, mins: number, planned: number): number {
  // What a sitting was cut by, to end before something fixed, is still to be done.
  const left = sess?.fitLen ? Math.max(planned, sittingMin(task) - mins) : planned;
  creditTask(task, mins, true);
  // Finished on another device meanwhile.
  if (task.status === 'done') return 0;
  laterRest(task, mins, left);
  task.status = 'queued';
  task.snoozeUntil = null;
  if (task.day && task.day < todayStr()) task.day = null;
  return restOf(task, left);
}

interface Banked {
  mins: number;
  pay: Pay | null;
  /** What is left of the work. */
  rest: number;
}

/** Counts and pays what the running session came to, and puts the rest back into the plan. */
function bankForLater(task: TaskRecord | undefined): Banked {
  const mins = Math.floor(sessionMin());
  const left = Math.max(0, Math.round((sess?.plannedSec ?? 0) / 60) - Math.floor(elapsedSec() / 60));
  const again = satElsewhere(task);
  const pay = mins >= 1 && !again ? finishPay(mins) : null;
  if (mins >= 1) {
    bookSitting(task, mins, { partial: true, ...(again && { unfinished: true }) });
    if (pay) earn(pay, { what: `${ENDED} ${sess?.startTs}` });
    quietly(() => board.track?.('work_logged', { minutes: mins, how: 'later' }));
  }
  if (!task || isVoyage(task)) return { mins, pay, rest: 0 };
  if (mins >= 1) fixedSessionDone(task, mins);
  const rest = task.fixedKey ? restOfFixed(task, mins, left) : restOfPlanned(task, mins, left);
  return { mins, pay, rest };
}

export function continueLater(): void {
  const task = findTask(sess?.taskId);
  if (!sess || !task || bookedElsewhere() || askHowLong(continueLater)) return;
  endedAfter();
  quietly(() => board.stopWatchingVoyage?.());
  quietly(() => board.tellBuddiesFinished?.());
  standDown(true);
  S.block = null;
  const { mins, pay, rest } = bankForLater(task);
  saveBooked();
  quietly(() => board.paintWidgets?.());
  closeSession(() => {
    if (pay)
      showPaid({
        coins: pay.coins,
        msg: t('v2.later.paid'),
        sub: t('v2.reward.banked', { time: minutesWord(mins) }),
      });
    render();
    if (rest > 0) afterMoments(() => toast(t('v2.later.rest', { time: minutesWord(rest) })));
  });
  if (!task.fixedKey) return;
  removeTasks((x) => x.id === task.id);
  save();
}
