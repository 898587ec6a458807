// "After class": new work that follows the next fixed session of a kind.
import type { Intent, Operation } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin, zhmHeld } from '../base/clock.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { ShownEntry } from '../day/shown.ts';
import { classesOnDay, keptFree } from '../day/timetable.ts';

const DAYS_AHEAD = 7;
const ANY_CLASS = /^(?:class|lecture|lesson|seminar|tutorial|lab|school|uni)$/;

const endOf = (entry: ShownEntry): number =>
  hhmmToMin(entry.end) ?? Math.min(1439, (hhmmToMin(entry.start) ?? 0) + 60);

/** The next session that a noun such as "lecture" or "shift" means, within a week. */
export function afterFixedSlot(noun: string): { day: Day; end: ClockTime; name: string } | null {
  const said = noun.trim().toLowerCase();
  if (!said) return null;
  const named = (entry: ShownEntry) =>
    entry.name
      .toLowerCase()
      .split(/[^\p{L}\p{N}]+/u)
      .some((word) => word.startsWith(said));
  for (let ahead = 0; ahead < DAYS_AHEAD; ahead++) {
    const day = addDayStr(todayStr(), ahead);
    const open = classesOnDay(day).filter(
      (entry) =>
        !keptFree(entry) && hhmmToMin(entry.start) !== null && (ahead > 0 || endOf(entry) > nowMin()),
    );
    const found =
      open.find(named) ??
      (ANY_CLASS.test(said) ? open.find((entry) => !/\b(?:work|shift)\b/i.test(entry.name)) : undefined);
    if (found) return { day, end: zhmHeld(endOf(found)), name: found.name };
  }
  return null;
}

/** Before a reading is planned: its time begins when that session ends. */
export function placeAfterFixed({ afterFixed }: Pick<Operation, 'afterFixed'>, intent: Intent): void {
  const slot = afterFixed ? afterFixedSlot(afterFixed) : null;
  if (!slot) return;
  intent.windows = [
    ...(intent.windows ?? []).filter((window) => !window.from),
    { from: slot.end, to: '', hard: false },
  ];
  if (!intent.deadline || intent.deadline < slot.day) intent.deadline = slot.day;
  intent.startDate = slot.day;
  intent.onDay = true;
}
