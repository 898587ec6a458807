// How far a commitment is, counted the way it was said, and what it costs in a week.

import type { Ready } from '../context.ts';
import { dayNumber, dayOf, dayParts, dayText, localNow, mondayOf, monthLength } from '../days.ts';
import type { Intent, Period, Progress, Requirement } from '../types.ts';
import { finite, idText, type Loose, positive, record, records, within } from '../values.ts';
import { readIntent, readRecurrence, readRequirement } from './intent.ts';
import { daysOf, namesDays } from './rhythm.ts';
import { todayOf } from './task.ts';
import { minutesOfOne } from './units.ts';

const WEEKS_A_YEAR = 52;

const targetMinutes = (task: Loose): number =>
  positive(task.blockMin) ??
  positive(task.estMin) ??
  Math.max(1, finite(task.sessionsTotal) ?? 1) * (positive(task.len) ?? 50);

/** Minutes a finished task counts; an open one counts none. */
export function doneMinutes(task: unknown): number {
  const t = record(task);
  return t?.status === 'done' ? (positive(t.spentMin) ?? targetMinutes(t)) : 0;
}

/** The day a finished task counts for. */
export function doneDay(task: Loose, context: Ready): number | null {
  const at = positive(task.doneAt);
  return (at === null ? null : (localNow(at, context.timezone)?.day ?? null)) ?? dayNumber(task.day);
}

function periodOf(period: Period, today: number): { from: number; to: number } {
  if (period === 'day') return { from: today, to: today };
  if (period === 'week') return { from: mondayOf(today), to: mondayOf(today) + 6 };
  const { year, month } = dayParts(today);
  const [first, last] = period === 'year' ? [1, 12] : [month, month];
  return { from: dayOf(year, first, 1)!, to: dayOf(year, last, monthLength(year, last))! };
}

/** The requirement is the record's own, else its intent's; work counted in sittings has no figures. */
export function requirementOf(owner: Loose | null): Requirement | null {
  const own = readRequirement(owner?.requirement) ?? readRequirement(record(owner?.intent)?.requirement);
  return own && own.shape !== 'sessions' ? own : null;
}

const percent = (done: number, total: number): number =>
  total > 0 ? within(Math.round((done / total) * 100), 0, 100) : 0;

const tidy = (n: number): number => Math.round(n * 100) / 100;

export function progress(owner: unknown, about: unknown, context: Ready): Progress | null {
  const g = record(owner);
  const r = requirementOf(g);
  if (!g || !r) return null;
  const tasks = records(record(about)?.tasks);
  const done = tasks.filter((t) => t.status === 'done');
  if (r.shape === 'limit') return limitProgress(g, r, records(record(about)?.usage), context);
  if (r.shape === 'quantity') return quantityProgress(g, r, tasks, done, context);
  if (r.targetOccurrences) return runProgress(r.targetOccurrences, done, context);

  const period = r.period ?? 'day';
  const span = periodOf(period, todayOf(context));
  const inSpan = done.filter((t) => {
    const day = doneDay(t, context);
    return day !== null && span.from <= day && day <= span.to;
  });
  const times = r.occurrencesPerPeriod ?? 1;
  if (r.shape === 'frequency') {
    const count = inSpan.reduce((sum, t) => sum + (r.unit ? (positive(t.units) ?? 1) : 1), 0);
    const figures: Progress = {
      kind: 'frequency',
      done: tidy(count),
      total: times,
      period,
      pct: percent(count, times),
    };
    return r.unit ? { ...figures, unit: r.unit } : figures;
  }
  const each = r.minutesPerOccurrence ?? context.sessionLen;
  const sum = (rows: Loose[]): number => Math.round(rows.reduce((all, t) => all + doneMinutes(t), 0));
  const minutes = sum(inSpan);
  return {
    kind: 'time',
    done: minutes,
    total: times * each,
    period,
    today: {
      done: sum(done.filter((t) => doneDay(t, context) === todayOf(context))),
      total: askedToday(g, tasks, period === 'day' ? times * each : each, context),
    },
    pct: percent(minutes, times * each),
  };
}

/** Minutes asked for today: what is laid for it, else what the rhythm says. */
function askedToday(g: Loose, tasks: Loose[], each: number, context: Ready): number {
  const laid = tasks.filter((t) => t.day === context.today);
  if (laid.length > 0) return Math.round(laid.reduce((sum, t) => sum + targetMinutes(t), 0));
  const skipped = Array.isArray(g.skipDays) && g.skipDays.includes(context.today);
  const rhythm = readRecurrence(record(g.intent)?.recurrence);
  const today = todayOf(context);
  if (skipped || !rhythm || !namesDays(rhythm) || (rhythm.interval ?? 1) > 1) return 0;
  return daysOf(rhythm, today, today, today).length > 0 ? each : 0;
}

/** "For 30 days": days done, and how many in a row up to today or yesterday. */
function runProgress(target: number, done: Loose[], context: Ready): Progress {
  const days = new Set(done.map((t) => doneDay(t, context)));
  days.delete(null);
  let last = todayOf(context);
  if (!days.has(last)) last--;
  let streak = 0;
  while (days.has(last - streak)) streak++;
  const run = { done: days.size, total: target, streak };
  return {
    kind: 'streak',
    done: days.size,
    total: target,
    period: 'day',
    run,
    pct: percent(days.size, target),
  };
}

function limitProgress(g: Loose, r: Requirement, usage: Loose[], context: Ready): Progress {
  const period = r.period ?? 'day';
  const span = periodOf(period, todayOf(context));
  const used = usage
    .filter((u) => {
      const day = dayNumber(u.day);
      return idText(u.id) === idText(g.id) && day !== null && span.from <= day && day <= span.to;
    })
    .reduce((sum, u) => sum + Math.max(0, finite(u.amount) ?? 0), 0);
  const most = r.maxPerPeriod ?? 0;
  const figures: Progress = {
    kind: 'limit',
    done: tidy(used),
    total: most,
    period,
    over: used > most,
    pct: percent(used, most),
  };
  return r.unit ? { ...figures, unit: r.unit } : figures;
}

export const endOf = (g: Loose): number | null =>
  dayNumber(g.endDate) ?? dayNumber(record(g.intent)?.endDate) ?? dayNumber(g.targetDate);

function quantityProgress(g: Loose, r: Requirement, tasks: Loose[], done: Loose[], context: Ready): Progress {
  const inTime = r.totalMinutes !== undefined;
  const total = r.totalMinutes ?? r.quantity ?? 0;
  const counted = done.reduce((sum, t) => sum + (inTime ? doneMinutes(t) : (positive(t.units) ?? 0)), 0);
  const banked = Math.max(0, finite(inTime ? g.doneMinutes : g.doneQuantity) ?? 0);
  const reached = tidy(Math.max(counted, banked));
  const figures: Progress = {
    kind: 'quantity',
    done: reached,
    total,
    period: r.period ?? 'year',
    pct: percent(reached, total),
    ...(inTime ? { unit: 'minutes' } : r.unit ? { unit: r.unit } : {}),
  };
  const today = todayOf(context);
  const end = endOf(g);
  const left = end === null ? null : Math.max(1, end - today + 1);
  const toGo = total - reached;
  if (toGo <= 0) return figures;
  if (inTime) return left === null ? figures : { ...figures, perDayMin: Math.ceil(toGo / left) };
  const open = tasks
    .filter((t) => t.status !== 'done' && dayNumber(t.unitDue) !== null)
    .map((t) => t.unitDue as string)
    .sort();
  if (left === null) return open[0] ? { ...figures, nextDue: open[0] } : figures;
  const perItem = Math.ceil(toGo / left);
  if (perItem > 1) return { ...figures, perItem, nextDue: open[0] ?? context.today };
  const everyDays = Math.max(1, Math.floor(left / toGo));
  return { ...figures, everyDays, nextDue: open[0] ?? dayText(today + everyDays) };
}

/** How many of its periods a week holds. */
function occasionsAWeek(intent: Intent, period: Period): number {
  if (period === 'week') return 1;
  if (period === 'month') return 12 / WEEKS_A_YEAR;
  if (period === 'year') return 1 / WEEKS_A_YEAR;
  const days = intent.recurrence?.freq === 'weekdays' ? 5 : intent.recurrence?.days?.length;
  return days ?? 7 / (intent.recurrence?.interval ?? 1);
}

const SMALL_ACT_MIN = 10;

/** Minutes of one occasion, or of one counted thing; null when nobody can know. */
export function minutesEach(intent: Intent, r: Requirement | undefined, context: Ready): number | null {
  const said = r?.minutesPerOccurrence ?? intent.estimateMin;
  if (said !== undefined) return said;
  if (r?.unit) return minutesOfOne(r.unit, context);
  return intent.kind === 'habit' ? SMALL_ACT_MIN : context.sessionLen;
}

/** Minutes a week; null when it cannot be worked out. */
export function weeklyCost(intent: Intent, context: Ready): number | null {
  const r = intent.requirement;
  if (intent.kind === 'limit' || r?.shape === 'limit') return 0;
  const end = dayNumber(intent.endDate) ?? dayNumber(intent.deadline);
  const begins = Math.max(todayOf(context), dayNumber(intent.startDate) ?? 0);
  const weeks = end === null ? WEEKS_A_YEAR : Math.max(1, (end - begins + 1) / 7);
  if (r?.totalMinutes) return Math.round(r.totalMinutes / weeks);
  if (r?.shape === 'quantity') {
    const one = minutesEach(intent, r, context);
    return one === null ? null : Math.round(((r.quantity ?? 1) * one) / weeks);
  }
  if (r?.shape === 'time' || r?.shape === 'frequency') {
    const one = minutesEach(intent, r, context);
    if (one === null) return null;
    return Math.round((r.occurrencesPerPeriod ?? 1) * one * occasionsAWeek(intent, r.period ?? 'day'));
  }
  if (intent.kind === 'learning' && end === null) return 3 * context.sessionLen;
  if (intent.kind === 'learning' || intent.kind === 'outcome') return 3 * 60;
  const minutes = intent.estimateMin ?? context.sessionLen;
  return Math.round(end === null ? minutes : minutes / weeks);
}

export const weeklyCostMin = (value: unknown, context: Ready): number | null => {
  const intent = readIntent(value);
  return intent && weeklyCost(intent, context);
};
