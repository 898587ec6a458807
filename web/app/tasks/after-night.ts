// The hours in which somebody sleeps: after a night of work, and once they have said good night.
import { sleepsTill } from '../../lib/good-night.ts';
import { nowMin } from '../base/clock.ts';
import { addDayStr, dayAt, dayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import type { Day, Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { standsAside } from '../core/task.ts';
import { wb } from '../core/wellbeing.ts';
import { wokeMin } from '../day/day-window.ts';
import { type ShownEntry, wholeMin } from '../day/shown.ts';
import { attendanceFor, classesOnDay, keptFree, type Span } from '../day/timetable.ts';
import { commitmentsOn } from './edges.ts';
import { sittingMin, taskDay, timedMin } from './measures.ts';

const DAY_MIN = 1440;
/** Whoever is on until then has worked through the night. */
const NIGHT_MIN = 180;
const NIGHT_MOST = 960;

/** Appointments that go on through the night, ticked off or not, with the minute of the next day at which they end. */
const nightTasks = oncePerPaint(() =>
  S.tasks.flatMap((task) => {
    const from = standsAside(task) ? null : timedMin(task);
    const to = (from ?? 0) + sittingMin(task) - DAY_MIN;
    return from !== null && to >= NIGHT_MIN ? [{ from, to, day: taskDay(task) }] : [];
  }),
);

/** After a night of work comes sleep, as long as somebody wants to sleep, or until they said that they were up. */
export function sleepOn(day: Day): Span[] {
  const before = addDayStr(day, -1);
  const went = (e: ShownEntry) => (attendanceFor(e, day)?.status ?? 'attended') === 'attended';
  const shifts = classesOnDay(day).filter((e) => e.since === before && !keptFree(e) && went(e));
  const nights = [
    ...shifts.map((e) => ({ to: e.to, length: wholeMin(e) })),
    ...nightTasks().flatMap(({ from, to, day: on }) =>
      on === before ? [{ to, length: to + DAY_MIN - from }] : [],
    ),
  ].filter(({ to, length }) => to >= NIGHT_MIN && length <= NIGHT_MOST);
  const up = day === todayStr() ? wokeMin() : null;
  return nights.map(({ to }) => {
    const rested = Math.min(DAY_MIN, to + wb().sleepH * 60);
    return { from: to, to: up !== null && up > to ? Math.min(up, rested) : rested };
  });
}

/** To get ready for what has its hour. */
const UP_MIN = 45;

/** Until when nothing is planned because somebody sleeps now; null when they don't, or have to be up for something. */
export const sleepsUntil = oncePerPaint((): number | null => {
  const now = nowMin();
  const rest = sleepOn(todayStr()).find(({ from, to }) => from <= now && now < to);
  if (!rest) return null;
  const ahead = commitmentsOn().filter((c) => c.kind === 'commitment' && !c.over && c.to > now);
  const until = Math.min(rest.to, ...ahead.map((c) => c.from));
  return until === rest.to || until - now > UP_MIN ? until : null;
});

/** The minute of today until which somebody works or worked through the night. */
export const nightWorkEnd = (): number | null => sleepOn(todayStr()).at(-1)?.from ?? null;

/** Until when what can wait does for somebody who has said good night by that moment; null when it doesn't. */
export function goodNightEnd(at: Instant): Instant | null {
  const slept = S.day?.sleptAt;
  const end = sleepsTill(slept, wb().irregular);
  return slept && slept <= at && at < end ? end : null;
}

/** Who looks at Tolvek so long after saying good night has got up, whether they say so or not. */
export const UP_MS = 4 * 3_600_000;

/** Who has said good night was told that nothing more is planned. */
export function turnedIn(now = Date.now()): boolean {
  const slept = S.day?.sleptAt ?? 0;
  return slept <= now && now - slept < UP_MS;
}

/** Until when somebody sleeps at that moment who has worked through the night; null when they don't. */
export function restEnd(at: Instant): Instant | null {
  const day = dayStr(at);
  const rest = sleepOn(day).find(
    ({ from, to }) => dayAt(day, 0, from).getTime() <= at && at < dayAt(day, 0, to).getTime(),
  );
  return rest ? dayAt(day, 0, rest.to).getTime() : null;
}
