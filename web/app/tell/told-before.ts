// "Dentist on Thursday at 3", told once more: one appointment, not two.
import type { Intent } from '../../../server/engine/types.ts';
import { hhmmToMin } from '../base/clock.ts';
import { foldText, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { classesOnDay } from '../day/timetable.ts';
import { openListTask } from '../tasks/lists.ts';
import { isOpen, placeMinutes, whenIs } from '../tasks/measures.ts';

/** The errand that things to buy join: the one with a list, or "Shopping" that has none yet. */
export const openErrand = (): TaskRecord | null =>
  openListTask() ??
  S.tasks.find((task) => isOpen(task) && foldText(task.name) === foldText(t('v2.message.shopping'))) ??
  null;

/** What it says besides its name and its hour would be lost. */
const saysMore = ({ travel, link, meeting, note, steps, follow, protect }: Intent): boolean =>
  !!(travel || link || meeting || note || steps?.length || follow?.length || protect);

/** The name under which something stands at its hour already. */
export function standsAs(intent: Intent): string | undefined {
  const { title, startDate, at, endAt, recurrence } = intent;
  if (!startDate || !at || recurrence) return;
  const same = (name: string) => foldText(name) === foldText(title);
  if (saysMore(intent)) return;
  const entry = classesOnDay(startDate as Day).find(
    (one) => one.start === at && same(one.name) && (!endAt || one.end === endAt),
  );
  if (entry) return entry.name;
  const from = hhmmToMin(at);
  const length = endAt ? (hhmmToMin(endAt) ?? 0) - (from ?? 0) : null;
  return S.tasks.find((task) => {
    if (!isOpen(task) || !same(task.name) || (length !== null && placeMinutes(task) !== length)) return false;
    const when = whenIs(task);
    return when.day === startDate && when.at === from;
  })?.name;
}
