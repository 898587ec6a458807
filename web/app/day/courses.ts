// What the timetable, the answers about classes and the log say of each course.
import { dayDiffStr, dayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { classesInWeek, classesOnDay, entryOver, keptFree } from './timetable.ts';

export interface CourseLine {
  course: string;
  /** In the coming seven days. */
  perWeek: number;
  ranToday: boolean;
  lastAttendance: string | null;
  missedOfLast6: number;
  lastStudied: Day | null;
  daysSinceStudied: number | null;
}

/** A session counts for a course when its name holds the course's first letters. */
const NAME_PART = 14;

function lastStudied(course: string): Day | null {
  const logged = new Set(S.log.map((entry) => entry.at));
  const part = course.slice(0, NAME_PART).toLowerCase();
  const at = S.feed
    .filter((entry) => logged.has(entry.at) && entry.nm.toLowerCase().includes(part))
    .reduce((latest, entry) => Math.max(latest, entry.at), 0);
  return at ? dayStr(at) : null;
}

export const courseIntel = oncePerPaint((): CourseLine[] => {
  const today = todayStr();
  const current = S.timetable.filter((e) => !keptFree(e) && e.source !== 'calendar' && !entryOver(e));
  const week = [0, 1, 2, 3, 4, 5, 6].flatMap(classesInWeek);
  const on = classesOnDay(today).filter((e) => !keptFree(e));
  return [...new Set(current.map((e) => e.name))].flatMap((course) => {
    const perWeek = week.filter((e) => e.name === course).length;
    if (!perWeek && !current.some((e) => e.name === course && !e.date)) return [];
    const answers = S.attendance.filter((a) => a.name === course).slice(-6);
    const studied = lastStudied(course);
    return {
      course,
      perWeek,
      ranToday: on.some((e) => e.name === course),
      lastAttendance: answers.at(-1)?.status ?? null,
      missedOfLast6: answers.filter((a) => a.status === 'missed').length,
      lastStudied: studied,
      daysSinceStudied: studied ? dayDiffStr(studied, today) : null,
    };
  });
});

/** Long enough ago to be a reason. */
const GAP_DAYS = 7;

/** Days since a course was last studied, once they are a reason to. */
export function courseGap(course: string | undefined): number | null {
  const days = course ? courseIntel().find((line) => line.course === course)?.daysSinceStudied : null;
  return days != null && days >= GAP_DAYS ? days : null;
}
