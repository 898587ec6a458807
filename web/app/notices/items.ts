// What there is to be reminded of: what stands fixed, tasks at a clock time, routines. Worked out anew each time.
import { type About, tagText } from '../../lib/told.ts';
import { hhmmToMin, isHhmm, zhm } from '../base/clock.ts';
import { addDayStr, dayAt, dayStr, todayStr } from '../base/days.ts';
import { own } from '../base/records.ts';
import type { ClockTime, Day, Instant } from '../core/plain.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { isVoyage, type TaskRecord } from '../core/task.ts';
import { fixedIsDone } from '../day/attended.ts';
import { ANCHOR_AT, isAnchor } from '../day/cues.ts';
import { isMealRoutine, routineLabel, wbMealRoutine } from '../day/meals.ts';
import { beginningOn, fixedLabel, keptFree } from '../day/timetable.ts';
import { routineDone } from '../routines/records.ts';
import { isOpen } from '../tasks/measures.ts';
import { mealRemindAt } from '../wellbeing/meals.ts';
import { type RemindStyle, styleOf } from './prefs.ts';

export interface ReminderItem {
  kind: 'fixed' | 'task' | 'due' | 'routine';
  /** The same each time it is worked out. */
  key: string;
  id: string;
  /** Of something fixed: which day of it. */
  day?: Day;
  name: string;
  time: ClockTime;
  /** When it starts. */
  at: Instant;
  style: RemindStyle;
  /** Agreed with other people. */
  agreed?: boolean;
}

/** Two days from now end on the third. */
const daysAhead = (): Day[] => [0, 1, 2].map((n) => addDayStr(todayStr(), n));

const startOf = (day: Day, minute: number): Instant =>
  dayAt(day, Math.floor(minute / 60), minute % 60).getTime();

export function fixedItems(): ReminderItem[] {
  return daysAhead().flatMap((day) =>
    beginningOn(day)
      .filter((e) => !keptFree(e) && isHhmm(e.start) && !fixedIsDone(e, day))
      .map((e) => ({
        kind: 'fixed',
        key: `fx|${e.id}|${day}`,
        id: e.id,
        day,
        name: fixedLabel(e),
        time: e.start,
        at: startOf(day, hhmmToMin(e.start) as number),
        style: styleOf({ c: e }),
      })),
  );
}

/** When a task begins: at the instant agreed for it, or at its clock time on its day. A day that has passed has none. */
function taskStart(task: TaskRecord): { kind: 'task' | 'due'; at: Instant } | null {
  if (task.dueAt) {
    const at = new Date(task.dueAt.replace(' ', 'T')).getTime();
    return Number.isNaN(at) ? null : { kind: 'due', at };
  }
  const day = task.day || task.snoozeUntil || todayStr();
  if (!isHhmm(task.at) || day < todayStr()) return null;
  return { kind: 'task', at: startOf(day, hhmmToMin(task.at) as number) };
}

export const taskItems = (): ReminderItem[] =>
  S.tasks.flatMap((task) => {
    const start = isOpen(task) && !isVoyage(task) && task.kind !== 'travel' && taskStart(task);
    if (!start) return [];
    const begins = new Date(start.at);
    return {
      ...start,
      key: `task|${task.id}`,
      id: String(task.id),
      name: task.name,
      time: zhm(begins.getHours() * 60 + begins.getMinutes()),
      style: styleOf({ task }),
      ...(task.planId && { agreed: true }),
    };
  });

/** Its minute of that day. */
function routineMinute(r: RoutineRecord, day: Day): number | null {
  if (!isMealRoutine(r)) return hhmmToMin(r.at ?? (isAnchor(r.anchor) ? ANCHOR_AT[r.anchor] : null));
  return wbMealRoutine(r) ? mealRemindAt(r, day) : null;
}

export function routineItems(): ReminderItem[] {
  return S.routines
    .filter((r) => r.remind)
    .flatMap((r) =>
      daysAhead().flatMap((day, i) => {
        const minute = i === 0 && routineDone(r) ? null : routineMinute(r, day);
        if (minute === null) return [];
        return {
          kind: 'routine' as const,
          key: `rt|${r.id}|${i}`,
          id: String(r.id),
          name: routineLabel(r),
          time: zhm(minute),
          at: startOf(day, minute),
          style: 'note' as const,
        };
      }),
    );
}

/** What a tag names. Most tags hold an id as it is. */
const named = <T extends { id?: unknown }>(list: readonly T[], id: string): T | undefined =>
  list.find((x) => String(x.id) === id) ?? list.find((x) => tagText(x.id) === id);

/** Whether there is still something to say: it may have been done or taken out since. */
export function stillDue({ kind, id, day, time }: About, at: Instant): boolean {
  if (kind === 'fixed') {
    const e = named(beginningOn(day), id);
    return !!e && !fixedIsDone(e, day);
  }
  if (kind === 'routine') {
    const r = named(S.routines, id);
    return !!r && r.lastDone !== dayStr(at);
  }
  if (kind === 'dose') return !/taken|skipped/.test(own(S.medLog, `${id}|${day}|${time}`)?.s ?? '');
  if (kind === 'move') return S.moveDone?.[day] !== true;
  const task = named(S.tasks, id);
  return !!task && isOpen(task);
}
