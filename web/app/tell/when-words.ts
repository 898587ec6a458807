// Days and times as replies and questions name them.
import { hhmmToMin, zhm } from '../base/clock.ts';
import { dayAt } from '../base/days.ts';
import { t, uiLocale } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';

/** "Thursday 19 November". */
export function dayWords(day: Day): string {
  try {
    const look = { weekday: 'long', day: 'numeric', month: 'long' } as const;
    return dayAt(day, 12).toLocaleDateString(uiLocale(), look);
  } catch {
    return day;
  }
}

/** A minute of the day as the reader writes it. */
export function clockWords(min: number): string {
  try {
    const at = new Date(2026, 0, 5, Math.floor(min / 60), min % 60);
    return at.toLocaleTimeString(uiLocale(), { hour: 'numeric', minute: '2-digit' });
  } catch {
    return zhm(min);
  }
}

export function whenWords(day?: Day | null, at?: ClockTime | null): string {
  const min = hhmmToMin(at);
  const time = min === null ? '' : clockWords(min);
  if (day && time) return t('v2.buddy.dayAtTime', { day: dayWords(day), time });
  return day ? dayWords(day) : time;
}
