// How far a commitment is, counted the way it was said.

import type { Ready } from '../context.ts';
import { dayNumber, dayOf, dayParts, dayText, localNow, mondayOf, monthLength } from '../days.ts';
import type { Period, Progress, Requirement } from '../types.ts';
import {
  ceil,
  finite,
  floor,
  idText,
  type Loose,
  list,
  max,
  positive,
  record,
  records,
  round,
  within,
} from '../values.ts';
import { readRecurrence, readRequirement } from './intent.ts';
import { daysOf, namesDays } from './rhythm.ts';
import { todayOf } from './task.ts';

/** A task as it is counted. */
export type Work = ReturnType<typeof readWork>;
export const readWork = (value: unknown, context: Ready) => {
  const t = record(value) ?? {};
  const done = t.status === 'done';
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

export const doneMinutes = (task: unknown, context: Ready): number => readWork(task, context).minutes;

export const sumOf = (work: Work[], of: 'minutes' | 'units' | 'target'): number =>
  work.reduce((sum, w) => sum + w[of], 0);

const periodOf = (period: Period, today: number): { from: number; to: number } => {
  if (period === 'day') return { from: today, to: today };
  if (period === 'week') return { from: mondayOf(today), to: mondayOf(today) + 6 };
  const { year, month } = dayParts(today);
  const [first, last] = period === 'year' ? [1, 12] : [month, month];
  return { from: dayOf(year, first, 1)!, to: dayOf(year, last, monthLength(year, last))! };
};

/** The requirement is the record's own, else its intent's; work counted in sittings has no figures. */
export const requirementOf = (owner: Loose): Requirement | null => {
  const own = readRequirement(owner.requirement) ?? readRequirement(record(owner.intent)?.requirement);
  return own && own.shape !== 'sessions' ? own : null;
};

export const endOf = (g: Loose): number | null =>
  dayNumber(g.endDate) ?? dayNumber(record(g.intent)?.endDate) ?? dayNumber(g.targetDate);

const tidy = (n: number): number => round(n * 100) / 100;

export const progress = (owner: unknown, about: unknown, context: Ready): Progress | null => {
  const g = record(owner) ?? {};
  const r = requirementOf(g);
  if (!r) return null;
  const { tasks, usage } = record(about) ?? {};
  const work = list(tasks).map((t) => readWork(t, context));
  const done = work.filter((w) => w.done);
  const today = todayOf(context);
  const { shape, period = shape === 'quantity' ? 'year' : 'day', unit } = r;
  const span = periodOf(period, today);
  const inSpan = (day: number | null): boolean => day !== null && span.from <= day && day <= span.to;
  const figures = (
    kind: Progress['kind'],
    reached: number,
    total: number,
    more: Partial<Progress>,
  ): Progress => ({
    kind,
    done: tidy(reached),
    total,
    period,
    pct: total > 0 ? within(round((reached / total) * 100), 0, 100) : 0,
    ...more,
  });

  const things = unit ? { unit } : {};

  if (shape === 'limit') {
    const rows = records(usage).filter((u) => idText(u.id) === idText(g.id) && inSpan(dayNumber(u.day)));
    const used = rows.reduce((sum, u) => sum + (positive(u.amount) ?? 0), 0);
    const most = r.maxPerPeriod ?? 0;
    return figures('limit', used, most, { over: used > most, ...things });
  }
  if (shape === 'quantity') {
    const inTime = r.totalMinutes !== undefined;
    const banked = finite(inTime ? g.doneMinutes : g.doneQuantity) ?? 0;
    const reached = max(0, banked, sumOf(done, inTime ? 'minutes' : 'units'));
    const total = r.totalMinutes ?? r.quantity ?? 0;
    const ahead = paceOf(total - tidy(reached), inTime, endOf(g), work, today);
    return figures('quantity', reached, total, { ...(inTime ? { unit: 'minutes' } : things), ...ahead });
  }
  if (r.targetOccurrences) {
    const run = runOf(done, r.targetOccurrences, today);
    return figures('streak', run.done, run.total, { run, period: 'day' });
  }
  const times = r.occurrencesPerPeriod ?? 1;
  const counted = done.filter((w) => inSpan(w.on));
  if (shape === 'frequency') {
    const count = unit ? counted.reduce((sum, w) => sum + (w.units || 1), 0) : counted.length;
    return figures('frequency', count, times, things);
  }
  const each = r.minutesPerOccurrence ?? context.sessionLen;
  return figures('time', round(sumOf(counted, 'minutes')), times * each, {
    today: {
      done: round(
        sumOf(
          done.filter((w) => w.on === today),
          'minutes',
        ),
      ),
      total: askedToday(g, work, period === 'day' ? times * each : each, today),
    },
  });
};

/** What the rest of a total asks of the days that are left. */
const paceOf = (
  toGo: number,
  inTime: boolean,
  end: number | null,
  work: Work[],
  today: number,
): Partial<Progress> => {
  if (toGo <= 0) return {};
  const left = end === null ? null : max(1, end - today + 1);
  if (inTime) return left === null ? {} : { perDayMin: ceil(toGo / left) };
  const [next] = work.flatMap((w) => (w.done ? [] : (w.unitDue ?? []))).sort((a, b) => a - b);
  if (left === null) return next === undefined ? {} : { nextDue: dayText(next) };
  const perItem = ceil(toGo / left);
  if (perItem > 1) return { perItem, nextDue: dayText(next ?? today) };
  const everyDays = max(1, floor(left / toGo));
  return { everyDays, nextDue: dayText(next ?? today + everyDays) };
};

/** "For 30 days": days done, and how many in a row up to today or yesterday. */
const runOf = (done: Work[], total: number, today: number): NonNullable<Progress['run']> => {
  const days = new Set(done.flatMap((w) => w.on ?? []));
  const last = days.has(today) ? today : today - 1;
  let streak = 0;
  while (days.has(last - streak)) streak++;
  return { done: days.size, total, streak };
};

/** Minutes asked for today: what is laid for it, else what the rhythm says. */
const askedToday = (g: Loose, work: Work[], each: number, today: number): number => {
  const laid = work.filter((w) => w.day === today);
  if (laid.length > 0) return round(sumOf(laid, 'target'));
  const rhythm = readRecurrence(record(g.intent)?.recurrence);
  if (
    list(g.skipDays).includes(dayText(today)) ||
    !rhythm ||
    !namesDays(rhythm) ||
    (rhythm.interval ?? 1) > 1
  )
    return 0;
  return daysOf(rhythm, today, today, today).length > 0 ? each : 0;
};
