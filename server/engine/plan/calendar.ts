// Things attended on a rhythm, and time kept free, as entries of the week's timetable.

import type { Ready } from '../context.ts';
import { clockMinute, clockText, dayNumber, dayText, weekday } from '../days.ts';
import type { EntryOut, Intent, Recurrence } from '../types.ts';
import { daysOf, firstDay, SERIES_DAYS } from './rhythm.ts';
import { between, todayOf } from './task.ts';

interface Hours {
  later: number; // days after the one it belongs to
  start: string;
  end: string;
}

/** From when to when; a night is two entries, because an entry ends after it starts. */
function hoursOf(intent: Intent): Hours[] {
  const start = intent.at ?? '00:00';
  const from = clockMinute(start)!;
  const whole = intent.at === undefined && intent.endAt === undefined;
  const length = whole ? 1440 : intent.endAt ? between(start, intent.endAt) : (intent.estimateMin ?? 60);
  const to = from + Math.min(length, 1440);
  if (to <= 1440) return [{ later: 0, start, end: to === 1440 ? '24:00' : clockText(to) }];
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
  const hours = hoursOf(intent);
  const shared = {
    name: intent.title,
    kind: intent.protect ? ('protected' as const) : ('class' as const),
    ...(intent.travel && !intent.protect && { travel: intent.travel }),
  };
  const rhythm = intent.recurrence;

  if (!rhythm) {
    const last = intent.onDay ? begun : Math.min(begun + 60, dayNumber(intent.deadline) ?? begun);
    const days = Array.from({ length: Math.max(0, last - begun) + 1 }, (_, i) => begun + i);
    return days.flatMap((first) =>
      hours.map(({ later, start, end }) => {
        const day = first + later;
        return { id: context.uid(), ...shared, day: weekday(day), start, end, date: dayText(day) };
      }),
    );
  }

  const weekly = weekdaysOf(rhythm, begun);
  if (weekly) {
    return weekly.flatMap((name) =>
      hours.map(({ later, start, end }) => ({
        id: context.uid(),
        ...shared,
        day: (name + later) % 7,
        start,
        end,
        from: dayText(begun),
        ...(until !== null && { until: dayText(until + later) }),
      })),
    );
  }

  // Any other rhythm is written out day by day and rolled on later from its rule.
  const ahead = Math.min(until ?? Number.MAX_SAFE_INTEGER, today + SERIES_DAYS);
  // What comes once a year may lie further ahead: its next day is written all the same.
  const last = Math.max(ahead, firstDay(rhythm, begun));
  return hours.flatMap(({ later, start, end }) => {
    const series = context.uid();
    const rule = {
      ...rhythm,
      from: dayText(begun),
      ...(until !== null && { until: dayText(until) }),
    };
    return daysOf(rhythm, begun, begun, last).map((first) => {
      const date = dayText(first + later);
      const entry = { id: `${series}-${date}`, ...shared, day: weekday(first + later), start, end, date };
      return { ...entry, series, rule, thru: dayText(last) };
    });
  });
}
