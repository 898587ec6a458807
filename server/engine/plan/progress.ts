// How far a commitment is, counted the way it was said.

import type { Ready } from '../context.ts';
import { countOf, dayNumber, dayText, localNow } from '../days.ts';
import type { Intent, Progress, Requirement } from '../types.ts';
import {
  ceil,
  fieldsOf,
  finite,
  floor,
  idText,
  list,
  max,
  positive,
  type Readers,
  record,
  records,
  round,
  sumOf,
  text,
  within,
} from '../values.ts';
import { readIntent, readRequirement } from './intent.ts';
import { todayOf } from './task.ts';

/** A task as it is counted. */
export type Work = ReturnType<typeof readWork>;
/**
 * A value that is no record counts as an empty one: an open task with a target of 50 and no
 * minutes done.
 */
export const readWork = (value: unknown, context: Ready) => {
  const t = record(value) ?? {};
  const done = t.status === 'done';
  // The block's own length wins, then the estimate, then sittings times their length: 3 sittings
  // of 40 make 120.
  const target =
    positive(t.blockMin) ??
    positive(t.estMin) ??
    max(1, finite(t.sessionsTotal) ?? 1) * (positive(t.len) ?? 50);
  const day = dayNumber(t.day);
  return {
    id: idText(t.id),
    done,
    day,
    target,
    minutes: done ? (positive(t.spentMin) ?? target) : 0, // an open one counts none
    units: positive(t.units) ?? 0,
    unitDue: dayNumber(t.unitDue),
    /** The day it was finished on, else the one it stood on. */
    get on(): number | null {
      return localNow(positive(t.doneAt), context.timezone)?.day ?? day;
    },
  };
};

/**
 * A finished task with no time recorded counts its whole target.
 */
export const doneMinutes = (task: unknown, context: Ready): number => readWork(task, context).minutes;

/** A goal, or a step that has work of its own, as it is counted and refilled. */
interface Owner {
  id: string;
  name: string;
  intent?: Intent;
  requirement?: Requirement;
  endDate?: number;
  targetDate?: number;
  doneMinutes: number;
  doneQuantity: number;
  skipDays: Set<number | null>;
}
/**
 * A missing or negative figure counts as 0, so it can't pull a sum down.
 */
const soFar = (value: unknown): number => max(0, finite(value) ?? 0);
const OWNER: Readers<Owner> = {
  id: idText,
  name: (name) => text(name, 300).trim(),
  intent: readIntent,
  requirement: readRequirement,
  endDate: dayNumber,
  targetDate: dayNumber,
  doneMinutes: soFar,
  doneQuantity: soFar,
  skipDays: (days) => new Set(list(days).map(dayNumber)),
};
/** The requirement is its own, else its intent's; null for work counted in sittings, which has no figures. */
export const readOwner = (value: unknown) => {
  const owner = fieldsOf(value, OWNER);
  const requirement = owner?.requirement ?? owner?.intent?.requirement;
  if (!owner || !requirement || requirement.shape === 'sessions') return null;
  // The goal's own end comes before the one in its intent; the target date serves only when
  // neither is there.
  const end = owner.endDate ?? dayNumber(owner.intent?.endDate) ?? owner.targetDate ?? null;
  return { ...owner, requirement, end };
};

/**
 * The shape picks the count: limits read the usage, everything else the finished tasks. Limit and
 * quantity return before the streak test, so a target number of occurrences changes nothing for
 * them.
 */
export const progress = (given: unknown, about: unknown, context: Ready): Progress | null => {
  const owner = readOwner(given);
  if (!owner) return null;
  const { tasks, usage } = record(about) ?? {};
  const work = list(tasks).map((t) => readWork(t, context));
  const done = work.filter((w) => w.done);
  const today = todayOf(context);
  const { requirement: r, end } = owner;
  const { shape, period = shape === 'quantity' ? 'year' : 'day', unit, occurrencesPerPeriod: times = 1 } = r;
  const isNow = (day: number | null): boolean =>
    day !== null && countOf(period, day) === countOf(period, today);
  // Passing `more` replaces the default that carries the unit. The percentage stays within 0 and
  // 100, and a total of 0 gives 0 instead of a division by zero.
  const figures = (
    kind: Progress['kind'],
    reached: number,
    total: number,
    more: Partial<Progress> = unit ? { unit } : {},
  ): Progress => ({
    kind,
    done: round(reached * 100) / 100,
    total,
    period,
    pct: total > 0 ? within(round((reached / total) * 100), 0, 100) : 0,
    ...more,
  });

  if (shape === 'limit') {
    const used = records(usage)
      .filter((u) => idText(u.id) === owner.id && isNow(dayNumber(u.day)))
      .reduce((sum, u) => sum + soFar(u.amount), 0);
    const most = r.maxPerPeriod ?? 0;
    // Reaching the limit exactly is not over it. At 90 of 60 the percentage stops at 100, so only
    // `over` tells.
    return { ...figures('limit', used, most), over: used > most };
  }
  if (shape === 'quantity') {
    // The larger of the stored total and the tasks' sum, never both added, since the same work may
    // be in each: 300 stored and 240 in tasks give 300.
    const counted = r.totalMinutes
      ? figures('quantity', max(owner.doneMinutes, sumOf(done, 'minutes')), r.totalMinutes, {
          unit: 'minutes',
        })
      : figures('quantity', max(owner.doneQuantity, sumOf(done, 'units')), r.quantity ?? 0);
    const toGo = counted.total - counted.done;
    // Today and the last day both count: an end 4 days off leaves 5. After the end it stays 1, so
    // the whole rest falls on one day.
    const left = end === null ? null : max(1, end - today + 1);
    // Must come before the pace, which divides by what is still to go.
    if (toGo <= 0) return counted;
    if (r.totalMinutes) return left ? { ...counted, perDayMin: ceil(toGo / left) } : counted;
    return { ...counted, ...paceOf(toGo, left, work, today) };
  }
  if (r.targetOccurrences) {
    const run = runOf(done, r.targetOccurrences, today);
    return figures('streak', run.done, run.total, { run, period: 'day' });
  }
  const counted = done.filter((w) => isNow(w.on));
  // With a unit, a finished task that names no amount counts as one.
  if (shape === 'frequency')
    return figures(
      'frequency',
      unit ? counted.reduce((sum, w) => sum + (w.units || 1), 0) : counted.length,
      times,
    );
  // Finished today, whatever day it stood on; the total below goes by the day it was laid on. Late
  // work done today raises only the first.
  const now = done.filter((w) => w.on === today);
  const laid = work.filter((w) => w.day === today);
  return figures(
    'time',
    round(sumOf(counted, 'minutes')),
    times * (r.minutesPerOccurrence ?? context.sessionLen),
    { today: { done: round(sumOf(now, 'minutes')), total: round(sumOf(laid, 'target')) } },
  );
};

/** What the rest of a total of things asks of the days that are left. */
const paceOf = (toGo: number, left: number | null, work: Work[], today: number): Partial<Progress> => {
  // The earliest due day among open tasks, undefined when none has one.
  const [next] = work.flatMap((w) => (w.done ? [] : (w.unitDue ?? []))).sort((a, b) => a - b);
  if (!left) return next === undefined ? {} : { nextDue: dayText(next) };
  const perItem = ceil(toGo / left);
  if (perItem > 1) return { perItem, nextDue: dayText(next ?? today) };
  // Reached only when there are at least as many days as things, so never 0: 3 things in 10 days
  // make one every 3 days.
  const everyDays = floor(left / toGo);
  return { everyDays, nextDue: dayText(next ?? today + everyDays) };
};

/** "For 30 days": days done, and how many in a row up to today or yesterday. */
const runOf = (done: Work[], total: number, today: number): NonNullable<Progress['run']> => {
  // Several tasks finished on one day count as one day.
  const days = new Set(done.flatMap((w) => w.on ?? []));
  // A today with nothing done yet doesn't break the run: days 8 and 9 done still give 2 on day 10.
  const last = days.has(today) ? today : today - 1;
  let streak = 0;
  while (days.has(last - streak)) streak++;
  return { done: days.size, total, streak };
};
