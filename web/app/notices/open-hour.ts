// One notice when the day has drifted: nothing was begun for a while, and there is time clear to begin something.
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { windowFor } from '../day/day-window.ts';
import { edgeList, goingOn } from '../tasks/edges.ts';
import { nextTask } from '../tasks/queue.ts';
import { sleepsTill } from './asleep.ts';
import { routineItems } from './items.ts';
import { heldBack } from './lay.ts';
import { canNotify, inView, localNote, quietAt } from './show.ts';

const MIN = 60_000;
const IDLE_MS = 90 * MIN;
const AGAIN_MS = 180 * MIN;
const CLEAR_MIN = 40;
/** Said when nothing lies ahead. */
const CLEAR_MAX = 120;
/** Shortly before the day ends nothing is begun any more. */
const LAST_MIN = 30;

/** When somebody last looked at Tolvek here, slept, or was at something that has its hour. */
let seenAt = 0;

/** Who has just opened the computer has not drifted. */
export function cameBack(now: Instant): void {
  seenAt = now;
}

/** Minutes until the next thing of today that has its own time. */
function clearMin(now: Instant): number {
  const routines = routineItems().map((r) => (r.at - now) / MIN);
  return Math.min(CLEAR_MAX, ...[...routines, ...edgeList().map((e) => e.mins)].filter((mins) => mins >= 0));
}

export function openHour(now: Instant): void {
  if (S.idleNudge === false) return;
  // In the middle of a shift nobody has time clear, whatever comes after it.
  if (inView() || sleepsTill(now) !== null || goingOn().length) seenAt = now;
  const active = Math.max(seenAt, S.lastSessionEnd, S.lastTaskDone);
  if (now - active < IDLE_MS || now - (S.lastFreeNudge ?? 0) < AGAIN_MS) return;
  if (!canNotify() || quietAt(now) || heldBack()) return;
  const { start, end } = windowFor(todayStr());
  if (nowMin() < start || nowMin() > end - LAST_MIN) return;
  const clear = clearMin(now);
  const task = clear >= CLEAR_MIN && nextTask();
  if (!task) return;
  S.lastFreeNudge = now;
  save({ edit: false });
  const time = fmtHm(Math.round(clear / 60) * 60);
  localNote(t('v2.notify.freeTitle', { time }), t('v2.notify.freeBody', { name: task.name }), 'free');
}
