// Things attended on a rhythm, and time kept free, as entries of the week's timetable.

import type { Ready } from '../context.ts';
import { between, clockMinute, clockText, DAY_MIN, dayNumber, daysFrom, dayText, weekday } from '../days.ts';
import type { EntryOut, Intent } from '../types.ts';
import { max, min } from '../values.ts';
import { daysOf, firstDay, SERIES_DAYS, weekdaysOf } from './rhythm.ts';
import { startOf, todayOf } from './task.ts';

const LONGEST_STRETCH = 60;

type Hours = Pick<EntryOut, 'start' | 'end' | 'past'>;

/** From when to when. A night ends its first day at midnight, and says how long it goes on. */
const hoursOf = ({ at, endAt, estimateMin = 60 }: Intent): Hours => {
  const start = at ?? '00:00';
  const length = endAt ? between(start, endAt) : at ? estimateMin : DAY_MIN;
  const to = clockMinute(start)! + min(length, DAY_MIN);
  if (to < DAY_MIN) return { start, end: clockText(to) };
  return { start, end: '24:00', ...(to > DAY_MIN && { past: to - DAY_MIN }) };
};

export const entriesOf = (intent: Intent, context: Ready): EntryOut[] => {
  const today = todayOf(context);
  const begun = startOf(intent, context);
  const until = dayNumber(intent.endDate);
  const { recurrence: rhythm, protect, travel } = intent;
  const hours = hoursOf(intent);
  const entry = (day: number, more: Partial<EntryOut>): EntryOut => ({
    id: context.uid(),
    name: intent.title,
    kind: protect ? 'protected' : 'class',
    day: weekday(day),
    ...hours,
    ...(travel && !protect && { travel }),
    ...more,
  });

  if (!rhythm) {
    const last = intent.onDay ? begun : min(begun + LONGEST_STRETCH, dayNumber(intent.deadline) ?? begun);
    return daysFrom(begun, max(begun, last)).map((day) => entry(day, { date: dayText(day) }));
  }

  const from = dayText(begun);
  const ends = until !== null && { until: dayText(until) };
  const weekly = (rhythm.interval ?? 1) > 1 || rhythm.except ? null : weekdaysOf(rhythm, begun);
  if (weekly) {
    return weekly.map((day) => entry(begun, { day, from, ...ends }));
  }

  // Any other rhythm is written out day by day and rolled on later from its rule.
  const ahead = min(until ?? Number.MAX_SAFE_INTEGER, today + SERIES_DAYS);
  // What comes once a year may lie further ahead: its next day is written all the same.
  const last = max(ahead, firstDay(rhythm, begun));
  const rule = { ...rhythm, from, ...ends };
  const series = context.uid();
  return daysOf(rhythm, begun, begun, last).map((day) => {
    const date = dayText(day);
    return entry(day, { id: `${series}-${date}`, date, series, rule, thru: dayText(last) });
  });
};
