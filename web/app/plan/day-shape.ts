// Once a day: how full the first plan of the day was.
import { todayStr } from '../base/days.ts';
import { dev, setDev } from '../core/device.ts';
import { notePlanShape } from '../progress/research.ts';
import { busyOn } from './busy.ts';
import type { DayPlacement } from './placed.ts';

/**
 * Overlapping spans count twice, and one that ends before it starts counts as nothing.
 */
const sum = (spans: readonly { from: number; to: number }[]): number =>
  spans.reduce((all, s) => all + Math.max(0, s.to - s.from), 0);

export function noteDayShape({ day, window, blocks, unplaced }: DayPlacement, tasks: number): void {
  if (!blocks.length || dev().planShapeDay === todayStr()) return;
  // A day without blocks leaves this mark unset, so a later plan can still be noted.
  setDev({ planShapeDay: todayStr() });
  const mins = sum(blocks);
  // A window of 840 minutes with 120 busy and 200 placed leaves 520.
  const spare = Math.max(0, window.end - window.start - sum(busyOn(day)) - mins);
  notePlanShape('person', { tasks, mins, spare, fits: !unplaced.length, horizonDays: 0 });
}
