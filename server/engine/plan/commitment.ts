// A commitment lays its work out a fortnight ahead and is refilled as days pass. What was missed is gone: a day
// never carries more because another one was skipped.

import { HORIZON_DAYS, KINDS } from '../constants.ts';
import type { Ready } from '../context.ts';
import { clockMinute, clockText, dayNumber, daysFrom, dayText, localNow, mondayOf } from '../days.ts';
import type { TaskOut } from '../types.ts';
import {
  ceil,
  finite,
  floor,
  idText,
  list,
  max,
  min,
  oneOf,
  positive,
  record,
  round,
  text,
  within,
} from '../values.ts';
import { minutesEach } from './cost.ts';
import { dealtOver, workingDays } from './deal.ts';
import { readIntent } from './intent.ts';
import { namesIn } from './names.ts';
import { endOf, readWork, requirementOf, sumOf, type Work } from './progress.ts';
import { daysOf, namesDays } from './rhythm.ts';
import { sittingsOf, taskOf, todayOf, without } from './task.ts';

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
}

type Commitment = NonNullable<ReturnType<typeof readCommitment>>;
const readCommitment = (given: unknown, tasks: unknown[], context: Ready) => {
  const owner = record(given) ?? {};
  const requirement = requirementOf(owner);
  const id = idText(owner.id);
  const name = text(owner.name, 300).trim() || text(record(owner.intent)?.title, 300).trim();
  const running = [undefined, 'active', 'open'].includes(owner.status as string);
  if (!requirement || requirement.shape === 'limit' || !id || !name || !running) return null;
  const kind = oneOf(owner.kind, KINDS) ?? 'recurring_frequency';
  const intent = readIntent(owner.intent) ?? readIntent({ title: name, kind, requirement })!;
  const work = list(tasks).map((t) => readWork(t, context));
  const today = todayOf(context);
  const end = endOf(owner);
  const held = work.flatMap((w) => w.day ?? w.on ?? []);
  const begun = dayNumber(intent.startDate) ?? localNow(positive(owner.created), context.timezone)?.day;
  const horizon = today + HORIZON_DAYS - 1;
  return {
    owner,
    id,
    name,
    kind,
    intent,
    requirement,
    context,
    work,
    today,
    end,
    begun: begun ?? min(today, ...held),
    last: min(horizon, end ?? horizon),
    each: minutesEach(intent, requirement, context), // minutes of one; null when nobody can know
    skipped: new Set(list(owner.skipDays).map(dayNumber)),
    held: new Set<number | null>(held), // days that hold work
  };
};

const openDays = (c: Commitment, from: number, to: number): number[] =>
  daysFrom(max(from, c.today, c.begun), to).filter(
    (day) => !c.skipped.has(day) && c.context.dailyCapacityMin(dayText(day)) !== 0,
  );

/** Working days that hold nothing of it yet. */
const freeDays = (c: Commitment, from: number, to: number): number[] =>
  openDays(c, from, to).filter((day) => !c.held.has(day));

/** Work on the days that the rhythm names. */
const onNamedDays = (c: Commitment, days: number[]): Row[] => {
  const { unit, occurrencesPerPeriod: times = 1, period, apart } = c.requirement;
  const minutes = c.each ?? c.context.sessionLen;
  const { at = '24:00' } = c.intent;
  // What has a clock time that has gone by today begins tomorrow, unless another one follows in some hours.
  const first = apart || at >= (c.context.nowHhmm ?? '') ? c.today : c.today + 1;
  return days
    .filter((day) => day >= first && !c.held.has(day) && !c.skipped.has(day))
    .flatMap((day): Row[] => {
      if (unit && period === 'day')
        return [{ day, minutes: c.each ? minutes * times : minutes, units: times }];
      const rows = period === 'day' ? within(round(times), 1, apart ? MOST_APART : MOST_A_DAY) : 1;
      return Array.from({ length: rows }, () => ({ day, minutes }));
    });
};

/** More than somebody does in one go: hours a week, and not an occasion. */
const LONG_SITTINGS = 3;

/**
 * Hours a week, in sittings over the days of the week. A day takes its share of the whole week and no more: what was
 * missed is not piled onto the last day.
 */
const hoursAcross = (c: Commitment, wanted: number, held: Work[], from: number, to: number): Row[] => {
  const sitting = c.context.sessionLen;
  const done = held.reduce((sum, w) => sum + (w.done ? w.minutes : w.target), 0);
  const share = ceil(ceil(wanted / sitting) / workingDays(c.context, from, to).length);
  const free = freeDays(c, from, to);
  let left = wanted - done;
  const lacking = min(ceil(left / sitting), share * free.length);
  if (lacking <= 0) return [];
  return dealtOver(free, lacking).map(({ day, sittings }) => {
    const minutes = min(left, sittings * sitting);
    left -= minutes;
    return { day, minutes };
  });
};

/** So many times a week on no particular days: each week gets what it still lacks, never two on one day. */
const acrossWeeks = (c: Commitment): Row[] => {
  const { unit, occurrencesPerPeriod: times = 1 } = c.requirement;
  const sitting = c.context.sessionLen;
  const long = !unit && times === 1 && (c.each ?? 0) >= LONG_SITTINGS * sitting;
  const rows: Row[] = [];
  for (let monday = mondayOf(c.today); monday <= c.last; monday += 7) {
    const sunday = monday + 6;
    if (monday > c.today && sunday >= c.today + HORIZON_DAYS) break;
    const from = max(monday, c.begun);
    const to = min(sunday, c.end ?? sunday);
    // The week it was made in, and the one it ends in, count in proportion.
    const wanted = round((times * max(0, to - from + 1)) / 7);
    const held = c.work.filter((w) => {
      const day = w.day ?? w.on;
      return day !== null && monday <= day && day <= sunday;
    });
    if (long) {
      const share = max(0, to - from + 1) / 7;
      const asked = c.each as number;
      const minutes = share < 1 ? round((asked * share) / sitting) * sitting : asked;
      rows.push(...hoursAcross(c, minutes, held, from, to));
      continue;
    }
    const lacking = ceil(wanted - (unit ? sumOf(held, 'units') : held.length));
    if (lacking <= 0) continue;
    const free = freeDays(c, from, to);
    const minutes = c.each ?? sitting;
    const most = unit ? within(ceil((lacking * minutes) / sitting), 1, MOST_SITTINGS) : lacking;
    for (const { day, sittings: n } of dealtOver(free, lacking, most, 0.5)) {
      rows.push(unit ? { day, minutes: c.each ? n * c.each : sitting, units: n } : { day, minutes });
    }
  }
  return rows;
};

/** The days left for a total: those of the fortnight that may be laid, and how many there are up to its end. */
const daysLeft = (c: Commitment, from: number): { days: number[]; count: number } => {
  const end = c.end ?? c.today + LONGEST_PACE - 1;
  const days = freeDays(c, from, c.last);
  return { days, count: max(1, days.length + max(0, end - max(c.last, from - 1))) };
};

/** A total of small things: each laid whole, at the pace the rest needs after the last one laid. */
const wholeThings = (c: Commitment, each: number, toGo: number, reached: number): Row[] => {
  const latest = max(...c.work.flatMap((w) => w.day ?? []));
  const end = c.end ?? c.today + LONGEST_PACE - 1;
  const pace = ceil((end - max(latest, c.today - 1)) / toGo);
  const { days, count } = daysLeft(c, max(c.today, latest + max(1, pace)));
  const perDay = new Map<number, number>();
  for (let i = 0; i < toGo; i++) {
    const day = days[floor((i * count) / toGo)];
    if (day === undefined) break;
    perDay.set(day, (perDay.get(day) ?? 0) + 1);
  }
  const names = namesIn(c.context.locale);
  let n = reached;
  return [...perDay].map(([day, units]) => {
    n += units;
    const name = names.ofMany(c.name, n - units + 1, c.requirement.quantity ?? 0, n);
    return { day, minutes: units * each, units, name };
  });
};

/** A total of long things, or of time: daily sittings, and the one that ends a thing counts it. */
const dailySittings = (c: Commitment, toGo: number, each = Number.POSITIVE_INFINITY, begun = 0): Row[] => {
  const free = daysLeft(c, c.today);
  // Once every day up to its end holds some of it, they carry what is still missing as well.
  const all = free.days.length || c.end === null || c.end > c.last ? [] : openDays(c, c.today, c.end);
  const { days, count } = all.length ? { days: all, count: all.length } : free;
  const pace = max(LEAST_SITTING, ceil(toGo / count / 5) * 5);
  const rows: Row[] = [];
  let left = toGo;
  let into = begun;
  for (const day of days) {
    if (left <= 0) break;
    const minutes = min(pace, max(5, ceil(left)));
    left -= minutes;
    into += minutes;
    const units = floor(into / each);
    if (units > 0) into -= units * each;
    rows.push({ day, minutes, units });
  }
  return rows;
};

const towardsTotal = (c: Commitment): Row[] => {
  const { quantity = 0, totalMinutes } = c.requirement;
  const done = c.work.filter((w) => w.done);
  const open = c.work.filter((w) => !w.done);
  // What was finished may have gone since; the count of it was kept.
  const minutes = max(finite(c.owner.doneMinutes) ?? 0, sumOf(done, 'minutes')) + sumOf(open, 'target');
  if (totalMinutes) return dailySittings(c, totalMinutes - minutes);

  const reached = max(finite(c.owner.doneQuantity) ?? 0, sumOf(done, 'units')) + sumOf(open, 'units');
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

/** When the first of a day is due that comes several times, and over how many minutes they are spread. */
const [FIRST, DAY] = [480, 780];

/** New work of a commitment for the fortnight ahead. */
export const topUp = (owner: unknown, tasks: unknown[], context: Ready): TaskOut[] => {
  const c = readCommitment(owner, tasks, context);
  if (!c) return [];
  const known = new Set(c.work.map((w) => w.id));
  const counts = new Map<number, number>();
  for (const { day, done } of c.work) if (day !== null && !done) counts.set(day, (counts.get(day) ?? 0) + 1);
  const intent = without(c.intent, 'startDate', 'onDay', 'deadline', 'dueAt');
  const { shape, unit } = c.requirement;
  return rowsOf(c).flatMap(({ day, name = c.name, units, ...row }) => {
    const n = (counts.get(day) ?? 0) + 1;
    counts.set(day, n);
    const id = `${c.id}-${dayText(day).replaceAll('-', '')}${n > 1 ? `-${n}` : ''}`;
    if (known.has(id)) return [];
    const minutes = max(5, round(row.minutes));
    const { apart, occurrencesPerPeriod: times = 1, period } = c.requirement;
    const now = day === c.today ? (context.nowHhmm ?? '') : '';
    const said = { ...intent };
    if (apart) said.at = clockText(((clockMinute(intent.at) ?? FIRST) + (n - 1) * apart) % 1440);
    // "Three times a day": over the day, and not one after the other
    else if (period === 'day' && times > 1 && !unit && !intent.at && !intent.windows) {
      const [from, to] = [n - 1, n].map((i) => clockText(FIRST + round((i * DAY) / times)));
      said.windows = [{ from: from!, to: to!, hard: true }];
    }
    if ((apart && said.at! < now) || (said.windows !== intent.windows && said.windows![0]!.to <= now))
      return [];
    const task = taskOf(said, context, { id, name, kind: c.kind, minutes, day });
    const long = task.at === undefined && sittingsOf(minutes, context.sessionLen) > 1;
    return [
      {
        ...task,
        intent: c.intent,
        // A total is owed by its end, and so is each piece of it; a rhythm owes nothing.
        ...(shape === 'quantity' && c.end !== null && { deadline: dayText(c.end) }),
        occurrence: true as const,
        goalId: idText(c.owner.goalId) || c.id,
        milestoneId: idText(c.owner.milestoneId) || null,
        ...(long && { blockMin: minutes }),
        ...(units && { units, ...(unit && { unit }), unitDue: dayText(day) }),
      },
    ];
  });
};
