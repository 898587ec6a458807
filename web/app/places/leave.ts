// When to leave, said ten minutes before so that there is time to find the keys: for trips that stand in the plan, and
// for appointments at a place, from where the person is.
import { hhmmToMin, isHhmm, zhm } from '../base/clock.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import type { Day, Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { locHere } from '../core/where.ts';
import { fixedIsDone } from '../day/attended.ts';
import { beginningOn, keptFree } from '../day/timetable.ts';
import { isOpen } from '../tasks/measures.ts';
import { geoLookup, geoOf, mappable, tripFromHere } from './geo.ts';

const MIN = 60_000;
const LEAVE_HEADS_UP = 10 * MIN;
const LEAVE_EARLY = 5 * MIN;
const LEAVE_AHEAD_MS = 36 * 60 * MIN;

/** As the notices take it. */
interface Leaving {
  at: Instant;
  /** So long one can still leave in time. */
  until: Instant;
  title: string;
  body: string;
  tag: string;
}

interface LeaveCandidate {
  key: string;
  place: string;
  time: string;
  at: Instant;
}

const timeOf = (day: Day, at: string | number): Instant => dayAt(day, 0, hhmmToMin(at) as number).getTime();

export function hhmmOf(at: Instant): string {
  const then = new Date(at);
  return zhm(then.getHours() * 60 + then.getMinutes());
}

const placeShort = (place: string): string => (place.split(',')[0] as string).trim();

const dayOf = (task: TaskRecord): Day => task.day || task.snoozeUntil || todayStr();

/** The way there stands in the plan by itself. */
export const hasJourney = (id: string | number): boolean =>
  S.tasks.some(
    (task) => isOpen(task) && task.kind === 'travel' && !task.back && String(task.travelFor) === String(id),
  );

/** When a task begins at its place, as far as it says so. */
export function startOfTask(task: TaskRecord): Instant | null {
  return isHhmm(task.at) ? timeOf(dayOf(task), task.at as string) : null;
}

/** Appointments at a place that is somewhere else, within the next day and a half. */
export function leaveCandidates(): LeaveCandidate[] {
  const now = Date.now();
  const today = todayStr();
  const tasks = S.tasks.flatMap((task): LeaveCandidate[] => {
    const { id, location: place = '', at: time = '' } = task;
    const at = startOfTask(task);
    if (!isOpen(task) || task.kind === 'travel' || !place || at === null || hasJourney(id)) return [];
    return [{ key: `lv|t|${id}|${dayOf(task)}`, place, time: String(time), at }];
  });
  const fixed = [today, addDayStr(today, 1)].flatMap((day) =>
    beginningOn(day).flatMap((e): LeaveCandidate[] => {
      if (!e.location || keptFree(e) || !isHhmm(e.start) || hasJourney(e.id) || fixedIsDone(e, day))
        return [];
      return [{ key: `lv|f|${e.id}|${day}`, place: e.location, time: e.start, at: timeOf(day, e.start) }];
    }),
  );
  return [...tasks, ...fixed].filter(
    ({ place, at }) => at >= now && at <= now + LEAVE_AHEAD_MS && mappable(place),
  );
}

/** Trips that stand in the plan as work of their own. */
function journeys(): (Leaving & { leave: Instant })[] {
  const today = todayStr();
  return S.tasks.flatMap((task) => {
    const { id, name, at, dueAt, arriveBy } = task;
    if (task.kind !== 'travel' || !isOpen(task) || dueAt || !isHhmm(at) || dayOf(task) < today) return [];
    const leave = timeOf(dayOf(task), at as string);
    return {
      leave,
      at: leave - LEAVE_HEADS_UP,
      until: leave,
      title: name,
      body: arriveBy
        ? t('v2.travel.nudge', { time: arriveBy, at: at as string })
        : t('v2.travel.leaveAt', { at: at as string }),
      tag: `task|${id}|leave`,
    };
  });
}

function appointments(): (Leaving & { leave: Instant })[] {
  if (demoOn() || !locHere()) return [];
  return leaveCandidates().flatMap(({ key, place, time, at }) => {
    if (!geoOf(place)) void geoLookup(place);
    const minutes = tripFromHere(place)?.minutes;
    if (!minutes) return [];
    const leave = at - minutes * MIN - LEAVE_EARLY;
    return {
      leave,
      at: leave - LEAVE_HEADS_UP,
      until: leave + LEAVE_EARLY,
      title: t('v2.travel.leaveFor', { place: placeShort(place) }),
      body: t('v2.leave.body', { leave: hhmmOf(leave), time, mins: fmtHm(minutes) }),
      tag: key,
    };
  });
}

/**
 * What was written down, or found, after its reminder would have come is told of at once while there is still time. That
 * moment is remembered, so that it is told once, however often the reminders are laid.
 */
export function leaveReminders(): Leaving[] {
  const now = Date.now();
  const before = dev().leaveTold ?? {};
  const told: typeof before = {};
  const all = [...journeys(), ...appointments()].map(({ leave, ...one }) => {
    const name = `${one.tag}|${one.until}`;
    const known = Object.hasOwn(before, name) ? before[name] : undefined;
    const late = leave > now ? Math.max(one.at, now + 1) : one.at;
    const at = known !== undefined && known <= now ? known : late;
    told[name] = at;
    return { ...one, at };
  });
  if (JSON.stringify(told) !== JSON.stringify(before)) setDev({ leaveTold: told });
  return all;
}
