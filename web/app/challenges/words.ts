// Days and times of challenges in words. From tomorrow on they count days of the calendar, never steps of 24 hours.

import { dayDiffStr, dayStr, todayStr } from '../base/days.ts';
import { hoursText } from '../base/lengths.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import type { ChallengeMoment, ChallengeRecord, TogetherTotal } from './records.ts';

/**
 * Puts moments and totals into phrases, measuring time against the clock at the moment of the
 * call, so a phrase ages until it is asked for again. A missing moment gives an empty text. The
 * order of the tests matters throughout: past or nearly due comes first, and the larger units only
 * after it.
 */
const MIN = 60_000;
const HOUR = 60 * MIN;
const DAY = 24 * HOUR;

export function challengeDays(end: ChallengeMoment | null): string {
  if (!end) return '';
  const left = end.at - Date.now();
  if (left <= DAY) return t('v2.ch.lastDay');
  // Rounded up: 25 hours left are 2 days. A day or less has already returned above, so the count
  // here starts at 2.
  return t('v2.ch.daysLeft', { days: plural('v2.insights.daysN', Math.ceil(left / DAY)) });
}

const minutesLong = (n: number): string => {
  try {
    return new Intl.NumberFormat(uiLocale(), { style: 'unit', unit: 'minute', unitDisplay: 'long' }).format(
      n,
    );
  } catch {
    // Intl throws on a locale or unit it doesn't accept; the bare number is still readable.
    return String(n);
  }
};

export function opensWord(when: ChallengeMoment | null): string {
  if (!when) return '';
  const left = when.at - Date.now();
  if (left <= 0) return t('v2.ch.now');
  if (left < HOUR) {
    // With 20 seconds left this rounds to 0, so it is raised to 1.
    const minutes = Math.max(1, Math.round(left / MIN));
    return t('v2.ch.in', { time: minutesLong(minutes) });
  }
  // Asked only after the hour test: at 23:50 something that opens at 00:20 is 30 minutes away, not
  // tomorrow. A difference of 0 falls through to hours, where 90 minutes round to 2.
  const days = dayDiffStr(todayStr(), dayStr(when.at));
  if (days === 1) return t('v2.ch.tomorrow');
  if (days > 1) return t('v2.ch.in', { time: plural('v2.insights.daysN', days) });
  return t('v2.ch.in', { time: plural('v2.unit.hours', Math.round(left / HOUR)) });
}

export function dueWord(at: Instant): string {
  const left = at - Date.now();
  if (left <= 0) return t('v2.ch.pastTime');
  // The rounded hours decide the wording: 29 minutes give 0 and so "within the hour", 30 give 1
  // hour, and 23.5 hours give 24, which is said as 1 day.
  const hours = Math.round(left / HOUR);
  if (hours < 1) return t('v2.ch.withinHour');
  const time =
    hours < 24 ? plural('v2.unit.hours', hours) : plural('v2.insights.daysN', Math.round(hours / 24));
  return t('v2.ch.in', { time });
}

/** Days of a daily challenge, weeks of a weekly one. */
export const spans = ({ pace }: ChallengeRecord, n: number): string =>
  plural(pace === 'weekly' ? 'v2.unit.weeks' : 'v2.insights.daysN', n);

const TOGETHER = { focus_min: 'focus', sessions: 'sessions', days_started: 'days' } as const;

/** What everybody has done, as one sum. */
export function togetherLine({ metric }: ChallengeRecord, { people, total }: TogetherTotal): string {
  // Minutes become hours, whole ones from 600 minutes on: 90 is passed on as 1.5, but 630 as 11.
  const amount =
    metric === 'focus_min'
      ? hoursText(total >= 600 ? Math.round(total / 60) : total / 60)
      : total.toLocaleString(uiLocale());
  return plural(`v2.together.${TOGETHER[metric]}`, people, { amount });
}
