// The day's routines: which, in which order, and done.

import { todayStr } from '../base/days.ts';
import { own } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { ANCHORS, type AnchorId } from '../core/task.ts';
import { wbOn } from '../core/wellbeing.ts';
import { isMealRoutine, routineLabel } from '../day/meals.ts';
import { haptic } from '../frame/haptic.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { reward } from '../rewards/reward.ts';
import { findRoutine, routineDone, rtMinutes } from './records.ts';

/** By part of the day; within one, what has a time before what has none. Meals are no routines. */
export function routinesToday(): RoutineRecord[] {
  const part = (r: RoutineRecord) => ANCHORS.indexOf(r.anchor as AnchorId);
  const minute = (r: RoutineRecord) => rtMinutes(r) ?? 1441;
  return S.routines
    .filter((r) => !isMealRoutine(r))
    .sort((a, b) => part(a) - part(b) || minute(a) - minute(b) || (a.order ?? 0) - (b.order ?? 0));
}

const COINS = 4;
const XP = 5;

/** Done for the day, which a tick can't take back. `day`: the one a guided routine was begun on. */
export function tickRoutine(id: string, day: Day = todayStr()): void {
  if (!guard()) return;
  const r = findRoutine(id);
  if (!r || routineDone(r) || r.lastDone === day) return;
  r.lastDone = day;
  r.count = (r.count ?? 0) + 1;
  const cat = r.cat || 'Other';
  S.memory.byCat[cat] = (own(S.memory.byCat, cat) ?? 0) + 10;
  save();
  haptic(12);
  // Eating pays nothing while wellbeing looks after it.
  if (!r.core || !wbOn())
    reward({
      coins: r.coins || COINS,
      xp: XP,
      // Of meals nothing is kept that a withdrawn consent would leave behind.
      ...(!r.core && { what: `routine ${r.id} ${day}` }),
      msg: routineLabel(r),
      sub: t('v2.routine.logged'),
    });
  render();
}
