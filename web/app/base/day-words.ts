// Days as the reader says them.
import { dayDiffStr, dayStr, todayStr, WD_SHORT, WEEKDAYS } from './days.ts';
import { t, uiLocale } from './words.ts';

/** The name of a weekday; 0 is Sunday. */
export function weekdayName(index: number, style: 'long' | 'short' = 'long'): string {
  try {
    // The fourth of January 2026 was a Sunday.
    return new Date(2026, 0, 4 + index, 12).toLocaleDateString(uiLocale(), { weekday: style });
  } catch {
    return (style === 'short' ? WD_SHORT : WEEKDAYS)[index] ?? '';
  }
}

/** A short "when" for a moment that has passed. */
export function relTime(at: number): string {
  const days = dayDiffStr(dayStr(at), todayStr());
  if (days < 1) return t('v2.when.today');
  if (days === 1) return t('v2.when.yesterday');
  return new Date(at).toLocaleDateString(uiLocale(), { month: 'short', day: 'numeric' });
}
