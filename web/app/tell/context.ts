// What the planner is told beside the sentence: the day, the week and the open work. Facts and names only, in English
// where they are words, for the planner reads no other.
import { nowMin, zhm } from '../base/clock.ts';
import { addDayStr, dayStr, todayStr, WEEKDAYS, weekdayOf } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { buddyFree, sharedFree } from '../buddies/free.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { courseIntel } from '../day/courses.ts';
import { awakeSpanMin, wokeMin } from '../day/day-window.ts';
import { type ShownEntry, shownFrom } from '../day/shown.ts';
import { classesOnWeekday, keptFree, semesterPhase } from '../day/timetable.ts';
import { placeCountry, zoneCountry } from '../frame/help-lines.ts';
import { tzName } from '../frame/zone.ts';
import { profileCard } from '../progress/learn.ts';
import { weekReview } from '../progress/review.ts';
import { listItems } from '../tasks/lists.ts';
import { cognitiveLoad } from '../tasks/load.ts';
import { isTimed, placeMinutes, taskDay } from '../tasks/measures.ts';
import { nextTask, planTasks, rankedQueue } from '../tasks/queue.ts';

const DAYS_BACK = 14;
const DATED_AHEAD = 13;
const DATED_MOST = 40;
const SHORTEST_SITTING = 25;

const sum = (all: readonly number[]): number => all.reduce((a, b) => a + b, 0);

/** Planned against done over the last two weeks; null when nothing was done. */
function recentReality() {
  const today = todayStr();
  const first = addDayStr(today, 1 - DAYS_BACK);
  const done = new Map<string, number>();
  for (const { at, mins } of S.log) {
    const day = dayStr(at);
    if (mins && day >= first && day <= today) done.set(day, (done.get(day) ?? 0) + mins);
  }
  if (!done.size) return null;
  const planned = new Map<string, number>();
  for (const { todayDay, blockMin } of S.tasks)
    if (todayDay && blockMin && todayDay >= first && todayDay <= today)
      planned.set(todayDay, (planned.get(todayDay) ?? 0) + blockMin);
  const mean = (all: readonly number[]) => (all.length ? Math.round(sum(all) / all.length) : null);
  const minutes = [...done.values()];
  return {
    activeDays: done.size,
    avgMinPerActiveDay: mean(minutes),
    bestDayMin: Math.max(...minutes),
    avgPlannedMinPerDay: mean([...planned.values()]),
  };
}

function timetable() {
  const entry = ({ name, start, end }: ShownEntry) => ({ name, start, end });
  const weekly = [0, 1, 2, 3, 4, 5, 6].flatMap((day) => classesOnWeekday(day).map((e) => ({ e, day })));
  const of = (kept: boolean) =>
    weekly.flatMap(({ e, day }) => (keptFree(e) === kept ? { ...entry(e), day } : []));
  const [today, last] = [todayStr(), addDayStr(todayStr(), DATED_AHEAD)];
  const when = (e: { date: string; start: string }) => `${e.date} ${e.start}`;
  const dated = S.timetable
    .flatMap((e) => (e.date ? shownFrom(e, e.date) : []))
    .filter((e) => e.on >= today && e.on <= last)
    .map((e) => ({ ...entry(e), date: e.on }))
    .sort((a, b) => (when(a) < when(b) ? -1 : 1))
    .slice(0, DATED_MOST);
  return { weekly: of(false), kept: of(true), dated };
}

/** A block, or an errand shorter than any sitting, which would be told as a whole one. */
function hoursOf(task: TaskRecord): number | null {
  if (task.blockMin) return Math.round(task.blockMin / 6) / 10;
  const min = placeMinutes(task);
  return min < SHORTEST_SITTING ? Math.round(min / 0.6) / 100 : null;
}

/** What Now shows comes first: "what should I do" has one answer wherever it is asked. What stands on later days follows. */
function inOrder(): TaskRecord[] {
  const first = nextTask();
  const today = todayStr();
  const later = planTasks().filter((task) => taskDay(task) > today);
  later.sort((a, b) => (taskDay(a) < taskDay(b) ? -1 : 1));
  return [...new Set([...(first ? [first] : []), ...rankedQueue(), ...later])];
}

/** Of a list the names, never what is ticked. */
const queueRow = (task: TaskRecord) => ({
  id: String(task.id),
  name: task.name,
  cat: task.cat,
  priority: task.priority,
  deadline: task.deadline ?? null,
  day: taskDay(task),
  ...(isTimed(task) && { at: task.at }),
  hours: hoursOf(task),
  sessionsLeft: task.sessionsLeft,
  // What a commitment lays comes again as well
  recur: task.recur ?? (task.occurrence ? 'weekly' : null),
  ...(task.items?.length && { items: listItems(task).map((item) => item.name) }),
});

/** Where somebody is, as far as they said. */
export const placeLine = (): string =>
  [S.place, tzName() && `timezone ${tzName()}`].filter(Boolean).join(', ') ||
  '(unknown, do not assume a country)';

/** Where shops are shut on Sundays. */
const SHUT_ON_SUNDAYS = ['de', 'at', 'ch', 'no', 'pl'];

/** An errand can't be done on a day on which every shop is shut. */
export function closedDayHint(): string {
  const today = weekdayOf(todayStr());
  if ((today !== 0 && today !== 6) || !SHUT_ON_SUNDAYS.includes(placeCountry() || zoneCountry(tzName())))
    return '';
  return today === 0
    ? 'TODAY IS SUNDAY. Shops here are shut all day, so no errand or shopping task can be scheduled today. Put it on Monday.'
    : 'Today is Saturday. Shops here shut for the whole of Sunday, so any shopping errand has a hard cutoff this evening and must not roll to tomorrow.';
}

/** When everybody they are linked with is free as well, by weekday. */
function freeTogether() {
  if (!buddyFree.length) return null;
  return [0, 1, 2, 3, 4, 5, 6].flatMap((day) => {
    const spans = sharedFree(day).map((span) => span.map(zhm));
    return spans.length ? { day, spans } : [];
  });
}

export function plannerContext() {
  const today = todayStr();
  const awake = S.window === 'awake';
  const woke = awake ? wokeMin() : null;
  const { load, band, tasks } = cognitiveLoad();
  const { mins, activeDays, comebacks, slipped } = weekReview();
  return {
    today,
    weekday: WEEKDAYS[weekdayOf(today)],
    time: zhm(nowMin()),
    place: placeLine(),
    closedDay: closedDayHint(),
    window: {
      mode: S.window,
      start: S.hours.start,
      end: S.hours.end,
      woke: woke === null ? null : zhm(woke),
      awakeHours: awake ? Math.round(awakeSpanMin() / 60) : null,
    },
    capHours: S.capMode === 'fixed' ? S.capHours : null,
    timetable: timetable(),
    courses: courseIntel().map(({ lastAttendance, lastStudied: _, ...course }) => ({
      ...course,
      lastMissed: lastAttendance === 'missed',
    })),
    semester: semesterPhase(today),
    memory: S.aiContext,
    queue: inOrder().map(queueRow),
    buddyFree: freeTogether(),
    routines: S.routines.filter((r) => !r.core).map(({ name, anchor }) => ({ name, anchor })),
    week: { focused: fmtHm(mins), activeDays, comebacks, slipped },
    load: tasks ? { load, over: band === 'over' } : null,
    reality: recentReality(),
    profile: profileCard() ?? '',
  };
}
