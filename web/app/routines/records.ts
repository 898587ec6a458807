// The daily things a person ticks off: making one, setting its time and its reminder, taking it out.

import { board } from '../base/board.ts';
import { hhmmToMin, isHhmm } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import type { ClockTime } from '../core/plain.ts';
import { mealKey, type RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { AnchorId } from '../core/task.ts';
import { anchorFor } from '../day/cues.ts';
import { routineLabel } from '../day/meals.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { offerUndo } from '../tasks/undo.ts';

export const findRoutine = (id: string): RoutineRecord | undefined =>
  S.routines.find((r) => String(r.id) === String(id));

/** Minutes since midnight of its clock time; null for one that only has its part of the day. */
export const rtMinutes = (r: Pick<RoutineRecord, 'at'>): number | null => hhmmToMin(r.at);

export const routineDone = (r: Pick<RoutineRecord, 'lastDone'>): boolean => r.lastDone === todayStr();

/** Adds a routine and gives its id. The caller saves. */
export function addRoutine(
  name: string,
  cat = 'Nutrition',
  anchor: AnchorId = 'midday',
  order = 0,
  core = false,
  at: ClockTime | null = null,
): string {
  const id = uid();
  S.routines.push({ id, name, cat, anchor, order, lastDone: null, count: 0, core, at, remind: false });
  return id;
}

/** Reminders are laid again after a change of what they are laid by. */
export const remindAgain = (): void => void quietly(() => board.remindAll?.());

/** Gives a routine a clock time, and the part of the day it falls in; anything else takes the time away. */
export function setRoutineTime(id: string, value: string): void {
  if (!guard()) return;
  const r = findRoutine(id);
  if (!r) return;
  r.at = isHhmm(value) ? value : null;
  if (r.at) r.anchor = anchorFor(r.at);
  else r.remind = false;
  save();
  render();
  remindAgain();
}

/** A phone's time picker reports each turn of its wheel, and some fields each digit. */
const TYPING_MS = 1500;
let routineTimeT: ReturnType<typeof setTimeout> | undefined;

/** A change of a row's time field: kept once the person has left it, or nothing more comes. */
export function routineTimeTyped(id: string, field: HTMLElement): void {
  clearTimeout(routineTimeT);
  routineTimeT = setTimeout(() => {
    if (document.activeElement !== field) routineTimeDone(id, field);
  }, TYPING_MS);
}

export function routineTimeDone(id: string, field: HTMLElement): void {
  clearTimeout(routineTimeT);
  const r = findRoutine(id);
  if (!r) return;
  const { value, validity } = field as HTMLInputElement;
  const at = r.at ?? '';
  // An hour without its minutes reads as nothing: that is no wish to go without a time.
  if (validity?.badInput) (field as HTMLInputElement).value = at;
  else if (value !== at) setRoutineTime(id, value);
}

export function toggleRoutineRemind(id: string): void {
  if (!guard()) return;
  const r = findRoutine(id);
  if (!r) return;
  r.remind = !r.remind;
  save();
  render();
  remindAgain();
  // A reminder that could not come would be a promise nobody keeps.
  if (r.remind) board.wantNotices?.();
}

/** Takes a routine out and offers it back. */
export function delRoutine(id: string): void {
  if (!guard()) return;
  const r = findRoutine(id);
  if (!r) return;
  const at = S.routines.indexOf(r);
  S.routines.splice(at, 1);
  if (r.core) {
    // Every device seeds its meals under ids of its own: the name keeps them all away.
    S.routinesGone.push({ id: mealKey(r.name), at: Date.now() });
    toast(t('success.removedMeals'));
  }
  save();
  render();
  remindAgain();
  offerUndo(t('v2.tasks.removed', { name: routineLabel(r) }), () => {
    // Whatever came or went meanwhile, it stands where it stood.
    if (!findRoutine(id)) S.routines.splice(Math.min(at, S.routines.length), 0, r);
    remindAgain();
  });
}
