// Days on which somebody wants less planned: everything that plans sees a shorter day.

import { cyclePlanDay } from '../core/cycle.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';

/** Minutes from midnight. A window that ends at 0 is a day without work. */
export interface DayWindow {
  start: number;
  end: number;
}

const LIGHT_SHARE = 0.6;

export const lightDay = (day: Day): boolean => S.lightDays?.[day] === true;

/** A light day begins as any other and ends earlier. So does a period day, for those who plan that way. */
export function lightClamp(w: DayWindow, day: Day): DayWindow {
  if (!w.end || !(lightDay(day) || cyclePlanDay(day))) return w;
  return { start: w.start, end: w.start + Math.round(Math.max(0, w.end - w.start) * LIGHT_SHARE) };
}
