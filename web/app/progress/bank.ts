// Work that no session timed: entered, counted and paid afterwards as if one had.
import { board } from '../base/board.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { plural } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { TOLD } from '../core/records/counted.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { afterMoments } from '../frame/moments.ts';
import { quietly } from '../frame/quietly.ts';
import { paintCoins, render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { earn, rollStreak, unearn } from '../rewards/earn.ts';
import { noteSessionToday, noteStartDay, workPay } from '../rewards/pay.ts';
import { endRound } from '../tasks/rounds.ts';
import { bookWork, unbookWork } from './book.ts';
import { rankMoment } from './light.ts';
import { recordTaskDone } from './research.ts';

const RANK_MS = 900;
const START_DAYS_KEPT = 30;

/** What counts besides the entry itself: the day, the return after a gap, and perhaps a new rank. */
function countLogged(mins: number, how = 'done'): void {
  quietly(() => board.track?.('work_logged', { minutes: Math.round(mins), how }));
  noteStartDay();
  noteSessionToday();
  S.flags.lapsePending = false;
  setTimeout(() => afterMoments(rankMoment), RANK_MS);
  quietly(() => board.paintWidgets?.());
}

/**
 * `task`: finished with it. `payAs`: the length of a sitting, where there is no task to say it. `say`: shows what it came
 * to. `ended`: when it was said to be done. Gives the moment by which the record knows it.
 */
export function bankMinutes(
  name: string,
  cat: string,
  minutes: number,
  task?: TaskRecord | null,
  payAs?: { len?: number } | null,
  say: (text: string) => void = toast,
  ended?: Instant,
): Instant {
  countLoggedBefore();
  const mins = Math.min(600, Math.max(1, Math.round(Number(minutes)) || 1));
  if (task) {
    task.spentMin = (task.spentMin ?? 0) + mins;
    if (!endRound(task)) {
      task.status = 'done';
      task.sessionsLeft = 0;
      task.doneAt = Date.now();
      quietly(() => recordTaskDone(task, 'marked'));
    }
  }
  rollStreak();
  // Before it is counted: the day's rate is that of the moment.
  const pay = workPay(mins, task ?? payAs ?? null);
  const at = bookWork({ name, cat: cat || 'Other', mins, late: true, ...(ended && { at: ended }) });
  earn(pay, { what: `${TOLD} ${at}`, day: todayStr() });
  countLogged(mins);
  save();
  const goalId = task?.goalId;
  if (goalId) quietly(() => board.syncMilestones?.(goalId));
  paintCoins(true);
  render();
  say(plural('success.workCounted', pay.coins, { mins }));
  return at;
}

/** It was no work after all. What it paid goes back as well. The caller saves. */
export function uncount(moments: readonly Instant[]): void {
  for (const at of moments) {
    const entry = S.log.find((one) => one.late && one.at === at);
    if (!entry) continue;
    unbookWork(entry);
    unearn(`${TOLD} ${at}`);
  }
}

/** Counts, once for each account, what was entered before entries were counted. */
export function countLoggedBefore(): boolean {
  if (S.loggedCounted) return false;
  const late = S.log.filter((entry) => entry.late);
  S.memory.focusMin += Math.round(late.reduce((sum, { mins }) => sum + mins, 0));
  const days = new Set([...S.startDays, ...late.map(({ at }) => dayStr(at))]);
  S.startDays = [...days].sort().reverse().slice(0, START_DAYS_KEPT);
  S.loggedCounted = true;
  save();
  return true;
}
