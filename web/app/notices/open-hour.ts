// One notice when the day has drifted: nothing was begun for a while, and there is time clear to begin something.
import { isAsleep } from '../../lib/told.ts';
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { windowFor } from '../day/day-window.ts';
import { routineDone, rtMinutes } from '../routines/records.ts';
import { commitmentsOn, goingOn } from '../tasks/edges.ts';
import { nextTask } from '../tasks/queue.ts';
import { canNotify, localNote } from './show.ts';

const MIN = 60_000;
const IDLE_MS = 90 * MIN;
const AGAIN_MS = 180 * MIN;
const CLEAR_MIN = 40;
/** Said when nothing lies ahead. */
const CLEAR_OPEN = 120;
/** Shortly before the day ends nothing is begun any more. */
const LAST_MIN = 30;
/** What has just become true may not last. */
const WAIT_MS = MIN;

/** Minutes until the next thing of today that has its own time. */
function clearMin(): number {
  const now = nowMin();
  const routines = S.routines.filter((r) => !routineDone(r)).map((r) => rtMinutes(r) ?? -1);
  const fixed = commitmentsOn().flatMap(({ from, over }) => (over ? [] : from));
  const ahead = [...routines, ...fixed].filter((at) => at >= now);
  return ahead.length ? Math.min(...ahead) - now : CLEAR_OPEN;
}

/** The last session, task or routine that came to an end. Of a routine only its day is known. */
const lastActive = (): Instant =>
  Math.max(S.lastSessionEnd, S.lastTaskDone, ...S.routines.map((r) => Date.parse(r.lastDone ?? '') || 0));

/** The minutes that are clear, where somebody has drifted. */
function drifted(now: Instant): number | null {
  if (S.idleNudge === false || sess || !canNotify()) return null;
  const { start, end } = windowFor(todayStr());
  if (nowMin() < start || nowMin() > end - LAST_MIN) return null;
  if (now - lastActive() < IDLE_MS || now - (S.lastFreeNudge ?? 0) < AGAIN_MS) return null;
  // Nobody chose its moment: it wakes nobody, and calls nobody out of what stands in their week.
  if (isAsleep(S.day?.sleptAt, now) || goingOn().length) return null;
  const clear = clearMin();
  return clear >= CLEAR_MIN && nextTask() ? clear : null;
}

let since: Instant | null = null;

export function openHour(now: Instant): void {
  const clear = drifted(now);
  since = clear === null ? null : Math.min(since ?? now, now);
  if (clear === null || since === null || now - since < WAIT_MS) return;
  const name = nextTask()?.name ?? '';
  since = null;
  S.lastFreeNudge = now;
  save({ edit: false });
  const time = fmtHm(Math.round(clear / 60) * 60);
  localNote(t('v2.notify.freeTitle', { time }), t('v2.notify.freeBody', { name }), 'free');
}
