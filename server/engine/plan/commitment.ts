// A commitment lays its work out a fortnight ahead and is refilled as days pass. What was missed of a rate is gone: a day
// never carries more because another one was skipped. A total stays the same total, and the days that remain carry more.

import { HORIZON_DAYS, KINDS } from '../constants.ts';
import type { Ready } from '../context.ts';
import { clockMinute, clockText, dayNumber, daysFrom, dayText, localNow, mondayOf } from '../days.ts';
import type { Intent, TaskOut } from '../types.ts';
import {
  ceil,
  floor,
  idText,
  list,
  max,
  min,
  oneOf,
  positive,
  record,
  round,
  sumOf,
  within,
} from '../values.ts';
import { minutesEach } from './cost.ts';
import { dealtOver, minutesOver, workingDays } from './deal.ts';
import { readIntent } from './intent.ts';
import { namesIn } from './names.ts';
import { readOwner, readWork } from './progress.ts';
import { daysOf, namesDays } from './rhythm.ts';
import { isOver, sittingsOf, taskOf, todayOf, without } from './task.ts';

const MOST_A_DAY = 4;
const MOST_APART = 6; // every four hours, day and night
const MOST_SITTINGS = 5; // that a week's worth of small things is divided into
const LEAST_SITTING = 25;
const LONGEST_PACE = 366; // without an end, a total is paced over a year

interface Row {
  day: number;
  minutes: number;
  units?: number;
  name?: string;
  hour?: Pick<Intent, 'at' | 'windows'>;
}

type Commitment = NonNullable<ReturnType<typeof readCommitment>>;
const readCommitment = (given: unknown, tasks: unknown[], context: Ready) => {
  const owner = readOwner(given);
  const { status, kind: said, created } = record(given) ?? {};
  const name = owner?.name || owner?.intent?.title;
  const isRunning = [undefined, 'active', 'open'].includes(status as string);
  if (!owner?.id || !name || !isRunning || owner.requirement.shape === 'limit') return null;
  const { requirement, end } = owner;
  const kind = oneOf(said, KINDS) ?? 'recurring_frequency';
  const intent = owner.intent ?? readIntent({ title: name, kind, requirement })!;
  const work = list(tasks).map((t) => readWork(t, context));
  const today = todayOf(context);
  const held = work.flatMap((w) => w.day ?? w.on ?? []);
  const begun = dayNumber(intent.startDate) ?? localNow(positive(created), context.timezone)?.day;
  const horizon = today + HORIZON_DAYS - 1;
  return {
    ...owner,
    name,
    kind,
    intent,
    context,
    work,
    today,
    begun: begun ?? min(today, ...held),
    last: min(horizon, end ?? horizon),
    paced: end ?? today + LONGEST_PACE - 1, // up to where a total is paced
    each: minutesEach(intent, requirement, context), // minutes of one; null when nobody can know
    held: new Set<number | null>(held), // days that hold work
  };
};

const openDays = (c: Commitment, from: number, to: number): number[] =>
  daysFrom(max(from, c.today, c.begun), to).filter(
    (day) => !c.skipDays.has(day) && c.context.dailyCapacityMin(dayText(day)) !== 0,
  );

/** Working days that hold nothing of it yet. */
const freeDays = (c: Commitment, from: number, to: number): number[] =>
  openDays(c, from, to).filter((day) => !c.held.has(day));

/** When the first of a day is due that comes several times, and over how many minutes they are spread. */
const [FIRST, DAY] = [480, 780];

/** The hour of the nth of a day: so many minutes after the one before it, or over the day and not one after the other. */
const hourOf = ({ intent, requirement }: Commitment, n: number): Row['hour'] => {
  const { apart, occurrencesPerPeriod: times = 1 } = requirement;
  if (apart) return { at: clockText((clockMinute(intent.at) ?? FIRST) + n * apart) };
  if (times === 1 || intent.at || intent.windows) return { at: intent.at };
  const [from, to] = [n, n + 1].map((i) => clockText(FIRST + round((i * DAY) / times)));
  return { windows: [{ from: from!, to: to!, hard: true }] };
};

/** Work on the days that the rhythm names. */
const onNamedDays = (c: Commitment, days: number[]): Row[] => {
  const { unit, occurrencesPerPeriod: times = 1, period, apart } = c.requirement;
  const minutes = c.each ?? c.context.sessionLen;
  const free = days.filter((day) => day >= c.today && !c.held.has(day) && !c.skipDays.has(day));
  if (period !== 'day') return free.map((day) => ({ day, minutes }));
  if (unit) return free.map((day) => ({ day, minutes: c.each ? minutes * times : minutes, units: times }));
  const rows = within(round(times), 1, apart ? MOST_APART : MOST_A_DAY);
  return free.flatMap((day) =>
    Array.from({ length: rows }, (_, n) => ({ day, minutes, hour: hourOf(c, n) })),
  );
};

/** More than somebody does in one go: hours a week, and not an occasion. */
const LONG_SITTINGS = 3;

/**
 * So many times a week on no particular days: this week and the next get what they still lack, never two on one day.
 * Hours a week are dealt over its days. A day takes its share of the whole week and no more: what was missed is not piled
 * onto the last day.
 */
const acrossWeeks = (c: Commitment): Row[] => {
  const { unit, occurrencesPerPeriod: times = 1 } = c.requirement;
  const sitting = c.context.sessionLen;
  const each = c.each ?? sitting;
  return [0, 7].flatMap((ahead): Row[] => {
    const monday = mondayOf(c.today) + ahead;
    const from = max(monday, c.begun);
    const to = min(monday + 6, c.end ?? monday + 6);
    if (to < from) return [];
    // The week it was made in, and the one it ends in, count in proportion.
    const share = (to - from + 1) / 7;
    const held = c.work.filter((w) => mondayOf(w.day ?? w.on ?? 0) === monday);
    const free = freeDays(c, from, to);
    if (!unit && times === 1 && each >= LONG_SITTINGS * sitting) {
      const wanted = share < 1 ? round((each * share) / sitting) * sitting : each;
      const done = held.reduce((sum, w) => sum + (w.done ? w.minutes : w.target), 0);
      const aDay = ceil(ceil(wanted / sitting) / workingDays(c.context, from, to).length) * sitting;
      return minutesOver(free, min(wanted - done, aDay * free.length), sitting);
    }
    const lacking = ceil(round(times * share) - (unit ? sumOf(held, 'units') : held.length));
    const most = unit ? within(ceil((lacking * each) / sitting), 1, MOST_SITTINGS) : lacking;
    return dealtOver(free, lacking, most, 0.5).map(({ day, sittings: n }) =>
      unit ? { day, minutes: c.each ? n * c.each : sitting, units: n } : { day, minutes: each },
    );
  });
};

/**
 * The days left for a total: those of the fortnight that may be laid, and how many there are up to its end. Once every day
 * up to its end holds some of it, they carry what is still missing as well, in whole sittings.
 */
const daysLeft = (c: Commitment, from: number): { days: number[]; count: number; again?: true } => {
  const days = freeDays(c, from, c.last);
  const all = days.length || c.end !== c.last ? [] : openDays(c, c.today, c.end);
  if (all.length) return { days: all, count: all.length, again: true };
  return { days, count: max(1, days.length + max(0, c.paced - max(c.last, from - 1))) };
};

/** A total of small things: each laid whole, at the pace the rest needs after the last one laid. */
const wholeThings = (c: Commitment, each: number, toGo: number, reached: number): Row[] => {
  const latest = max(...c.work.flatMap((w) => w.day ?? []));
  const pace = ceil((c.paced - max(latest, c.today - 1)) / toGo);
  const next = c.end === c.last ? c.today : max(c.today, latest + max(1, pace));
  const left = daysLeft(c, next);
  const days = left.again ? left.days.slice(0, ceil((toGo * each) / c.context.sessionLen)) : left.days;
  const count = left.again ? days.length : left.count;
  const names = namesIn(c.context.locale);
  return days.flatMap((day, i): Row[] => {
    const [before, after] = [i, i + 1].map((n) => ceil((n * toGo) / count)) as [number, number];
    const units = after - before;
    if (units <= 0) return [];
    const row = { day, minutes: units * each, units };
    if (day <= latest) return [row];
    return [
      {
        ...row,
        name: names.ofMany(c.name, reached + before + 1, c.requirement.quantity ?? 0, reached + after),
      },
    ];
  });
};

/** A total of long things, or of time: daily sittings, and the one that ends a thing counts it. */
const dailySittings = (c: Commitment, toGo: number, each = Number.POSITIVE_INFINITY, begun = 0): Row[] => {
  const { days, count, again } = daysLeft(c, c.today);
  const pace = max(again ? c.context.sessionLen : LEAST_SITTING, ceil(toGo / count / 5) * 5);
  return days.slice(0, max(0, ceil(toGo / pace))).map((day, i) => {
    const minutes = min(pace, max(5, ceil(toGo - i * pace)));
    const into = begun + i * pace;
    return { day, minutes, units: floor((into + minutes) / each) - floor(into / each) };
  });
};

const towardsTotal = (c: Commitment): Row[] => {
  const { quantity = 0, totalMinutes } = c.requirement;
  const done = c.work.filter((w) => w.done);
  const open = c.work.filter((w) => !w.done);
  // What was finished may have gone since; the count of it was kept.
  const minutes = max(c.doneMinutes, sumOf(done, 'minutes')) + sumOf(open, 'target');
  if (totalMinutes) return dailySittings(c, totalMinutes - minutes);

  const reached = max(c.doneQuantity, sumOf(done, 'units')) + sumOf(open, 'units');
  const toGo = min(100_000, ceil(quantity - reached));
  if (toGo <= 0) return [];
  const each = c.each ?? c.context.sessionLen;
  if (each <= 2 * c.context.sessionLen) return wholeThings(c, each, toGo, floor(reached));
  const into = within(minutes - reached * each, 0, each - 1);
  return dailySittings(c, toGo * each - into, each, into);
};

const rowsOf = (c: Commitment): Row[] => {
  const { shape, period = 'day', occurrencesPerPeriod: times = 1 } = c.requirement;
  if (shape === 'quantity') return towardsTotal(c);
  const said = c.intent.recurrence;
  const named = said && namesDays(said) ? said : null;
  if (period === 'week' && !named) return acrossWeeks(c);
  const apart = period === 'day' ? 1 : max(1, round((period === 'month' ? 30.4 : 365) / times));
  const rhythm = named ?? { freq: 'interval', interval: apart };
  return onNamedDays(c, daysOf(rhythm, c.begun, max(c.today, c.begun), c.last));
};

/** New work of a commitment for the fortnight ahead. */
export const topUp = (owner: unknown, tasks: unknown[], context: Ready): TaskOut[] => {
  const c = readCommitment(owner, tasks, context);
  if (!c) return [];
  const { goalId, milestoneId } = record(owner)!;
  const known = new Set(c.work.map((w) => w.id));
  const intent = without(c.intent, 'startDate', 'onDay', 'deadline', 'dueAt');
  const { shape, unit } = c.requirement;
  return rowsOf(c).flatMap(({ day, name = c.name, units, hour, ...row }) => {
    const first = `${c.id}-${dayText(day).replaceAll('-', '')}`;
    let id = first;
    for (let n = 2; known.has(id); n++) id = `${first}-${n}`;
    known.add(id);
    // What has an hour that has gone by today isn't laid any more.
    const over = hour?.windows?.[0]?.to ?? hour?.at ?? intent.at;
    if (isOver(dayText(day), over, context)) return [];
    const minutes = max(5, round(row.minutes));
    const task = taskOf({ ...intent, ...hour }, context, { id, name, kind: c.kind, minutes, day });
    const long = task.at === undefined && sittingsOf(minutes, context.sessionLen) > 1;
    return [
      {
        ...task,
        intent: c.intent,
        // A total is owed by its end, and so is each piece of it; a rhythm owes nothing.
        ...(shape === 'quantity' && c.end !== null && { deadline: dayText(c.end) }),
        occurrence: true as const,
        goalId: idText(goalId) || c.id,
        milestoneId: idText(milestoneId) || null,
        ...(long && { blockMin: minutes }),
        ...(units && { units, ...(unit && { unit }), unitDue: dayText(day) }),
      },
    ];
  });
};
