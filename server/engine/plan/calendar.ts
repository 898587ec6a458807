// Things attended on a rhythm, and time kept free, as entries of the week's timetable.

import type { Ready } from '../context.ts';
import { between, clockMinute, clockText, DAY_MIN, dayNumber, daysFrom, dayText, weekday } from '../days.ts';
import type { EntryOut, Intent, Recurrence } from '../types.ts';
import { daysOf, firstDay, SERIES_DAYS } from './rhythm.ts';
import { todayOf } from './task.ts';

const LONGEST_STRETCH = 60;

interface Hours {
  later: number; // days after the one it belongs to
  start: string;
  end: string;
}

/** From when to when; a night is two entries, because an entry ends after it starts. */
function hoursOf({ at, endAt, estimateMin = 60 }: Intent): Hours[] {
  const start = at ?? '00:00';
  const length = endAt ? between(start, endAt) : at ? estimateMin : DAY_MIN;
  const to = clockMinute(start)! + Math.min(length, DAY_MIN);
  if (to <= DAY_MIN) return [{ later: 0, start, end: to === DAY_MIN ? '24:00' : clockText(to) }];
  return [
    { later: 0, start, end: '24:00' },
    { later: 1, start: '00:00', end: clockText(to) },
  ];
}

/** The weekdays of a rhythm that is the same every week; null for any other. */
function weekdaysOf(r: Recurrence, begun: number): number[] | null {
  if ((r.interval ?? 1) > 1 || r.except) return null;
  if (r.freq === 'weekdays') return [1, 2, 3, 4, 5];
  if (r.freq === 'daily') return r.days ?? [1, 2, 3, 4, 5, 6, 0];
  return r.freq === 'weekly' ? (r.days ?? [weekday(begun)]) : null;
}

export function entriesOf(intent: Intent, context: Ready): EntryOut[] {
  const today = todayOf(context);
  const begun = Math.max(today, dayNumber(intent.startDate) ?? today);
  const until = dayNumber(intent.endDate);
  const { recurrence: rhythm, protect, travel } = intent;
  const hours = hoursOf(intent);
  const entry = (day: number, { later, start, end }: Hours, more: Partial<EntryOut>): EntryOut => ({
    id: context.uid(),
    name: intent.title,
    kind: protect ? 'protected' : 'class',
    day: weekday(day + later),
    start,
    end,
    ...(travel && !protect && { travel }),
    ...more,
  });

  if (!rhythm) {
    const last = intent.onDay
      ? begun
      : Math.min(begun + LONGEST_STRETCH, dayNumber(intent.deadline) ?? begun);
    return daysFrom(begun, Math.max(begun, last)).flatMap((day) =>
      hours.map((h) => entry(day, h, { date: dayText(day + h.later) })),
    );
  }

  const from = dayText(begun);
  const weekly = weekdaysOf(rhythm, begun);
  if (weekly) {
    const ends = (later: number) => (until === null ? {} : { until: dayText(until + later) });
    return weekly.flatMap((name) =>
      hours.map((h) => entry(begun, h, { day: (name + h.later) % 7, from, ...ends(h.later) })),
    );
  }

  // Any other rhythm is written out day by day and rolled on later from its rule.
  const ahead = Math.min(until ?? Number.MAX_SAFE_INTEGER, today + SERIES_DAYS);
  // What comes once a year may lie further ahead: its next day is written all the same.
  const last = Math.max(ahead, firstDay(rhythm, begun));
  const rule = { ...rhythm, from, ...(until !== null && { until: dayText(until) }) };
  return hours.flatMap((h) => {
    const series = context.uid();
    return daysOf(rhythm, begun, begun, last).map((day) => {
      const date = dayText(day + h.later);
      return entry(day, h, { id: `${series}-${date}`, date, series, rule, thru: dayText(last) });
    });
  });
}
