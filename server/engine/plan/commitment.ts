// A commitment lays its work out a fortnight ahead and is refilled as days pass. What was missed is gone: a day
// never carries more because another one was skipped.

import { HORIZON_DAYS, KINDS } from '../constants.ts';
import type { Ready } from '../context.ts';
import { dayNumber, dayText, localNow, mondayOf } from '../days.ts';
import type { Intent, Kind, Requirement, TaskOut } from '../types.ts';
import {
  finite,
  idText,
  type Loose,
  list,
  oneOf,
  positive,
  record,
  records,
  text,
  within,
} from '../values.ts';
import { readIntent } from './intent.ts';
import { names } from './names.ts';
import { doneDay, doneMinutes, endOf, minutesEach, requirementOf } from './progress.ts';
import { daysOf, namesDays } from './rhythm.ts';
import { sittingsOf, taskOf, todayOf } from './task.ts';

const MOST_A_DAY = 4;
const LEAST_SITTING = 25;
const LONGEST_PACE = 366; // without an end, a total is paced over a year

interface Row {
  day: number;
  minutes: number;
  units?: number;
  name?: string;
}

interface Commitment {
  owner: Loose;
  id: string;
  name: string;
  kind: Kind;
  intent: Intent;
  requirement: Requirement;
  context: Ready;
  today: number;
  last: number; // the last day that may be laid
  end: number | null;
  begun: number;
  tasks: Loose[];
  taken: Set<number>; // days that hold one of its tasks, or were skipped
}

function readCommitment(owner: Loose, tasks: Loose[], context: Ready): Commitment | null {
  const requirement = requirementOf(owner);
  const id = idText(owner.id);
  const name = text(owner.name, 300).trim() || text(record(owner.intent)?.title, 300).trim();
  if (!requirement || requirement.shape === 'limit' || id === '' || name === '') return null;
  if (owner.status !== undefined && owner.status !== 'active' && owner.status !== 'open') return null;
  const kind = oneOf(owner.kind, KINDS) ?? 'recurring_frequency';
  const intent = readIntent(owner.intent) ?? readIntent({ title: name, kind, requirement })!;
  const today = todayOf(context);
  const end = endOf(owner);
  const held = tasks.flatMap((t) => dayNumber(t.day) ?? doneDay(t, context) ?? []);
  const skipped = list(owner.skipDays).flatMap((d) => dayNumber(d) ?? []);
  const created = positive(owner.created);
  const made = created === null ? null : (localNow(created, context.timezone)?.day ?? null);
  return {
    owner,
    id,
    name,
    kind,
    intent,
    requirement,
    context,
    today,
    last: Math.min(today + HORIZON_DAYS - 1, end ?? Number.MAX_SAFE_INTEGER),
    end,
    begun: dayNumber(intent.startDate) ?? made ?? Math.min(today, ...held),
    tasks,
    taken: new Set([...held, ...skipped]),
  };
}

const isFree = (c: Commitment, day: number): boolean =>
  day >= c.today && day >= c.begun && !c.taken.has(day) && c.context.dailyCapacityMin(dayText(day)) !== 0;

function freeDays(c: Commitment, from: number, to: number): number[] {
  const days: number[] = [];
  for (let day = from; day <= to; day++) if (isFree(c, day)) days.push(day);
  return days;
}

/** So many of the days, as evenly as they go. */
function evenly(days: number[], count: number): number[] {
  const n = Math.min(count, days.length);
  return Array.from({ length: n }, (_, i) => days[Math.floor(((i + 0.5) * days.length) / n)]!);
}

const eachMinutes = (c: Commitment): number | null => minutesEach(c.intent, c.requirement, c.context);
const rounded = (minutes: number): number => Math.max(5, Math.round(minutes));

/** Work on the days that the rhythm names. */
function onNamedDays(c: Commitment, days: number[]): Row[] {
  const { unit, occurrencesPerPeriod: times = 1, period } = c.requirement;
  const each = eachMinutes(c);
  const { at = '24:00' } = c.intent;
  const { nowHhmm = '' } = c.context;
  return (
    days
      .filter((day) => day >= c.today && !c.taken.has(day))
      // What has a clock time that has gone by today begins tomorrow.
      .filter((day) => day > c.today || at >= nowHhmm)
      .flatMap((day) => {
        if (unit && period === 'day') {
          return [
            { day, minutes: rounded(each === null ? c.context.sessionLen : each * times), units: times },
          ];
        }
        const rows = period === 'day' ? within(Math.round(times), 1, MOST_A_DAY) : 1;
        return Array.from({ length: rows }, () => ({ day, minutes: rounded(each ?? c.context.sessionLen) }));
      })
  );
}

/** So many times a week on no particular days: each week gets what it still lacks, never two on one day. */
function acrossWeeks(c: Commitment): Row[] {
  const { unit, occurrencesPerPeriod: times = 1 } = c.requirement;
  const each = eachMinutes(c);
  const sitting = c.context.sessionLen;
  const rows: Row[] = [];
  const horizon = c.today + HORIZON_DAYS - 1;
  for (let monday = mondayOf(c.today); monday <= c.last; monday += 7) {
    const running = monday <= c.today;
    if (!running && monday + 6 > horizon) break;
    const from = Math.max(monday, c.begun);
    const to = Math.min(monday + 6, c.end ?? monday + 6);
    // The week it was made in, and the one it ends in, count in proportion.
    const wanted = (times * Math.max(0, to - from + 1)) / 7;
    const held = c.tasks.filter((t) => {
      const day = dayNumber(t.day) ?? doneDay(t, c.context);
      return day !== null && monday <= day && day <= monday + 6;
    });
    const free = freeDays(c, Math.max(from, c.today), to);
    if (unit) {
      const lacking = Math.round(wanted) - held.reduce((sum, t) => sum + (positive(t.units) ?? 0), 0);
      if (lacking <= 0) continue;
      const sittings = within(Math.ceil((lacking * (each ?? sitting)) / sitting), 1, 5);
      const days = evenly(free, Math.min(sittings, Math.ceil(lacking)));
      dealt(Math.ceil(lacking), days.length).forEach((units, i) => {
        rows.push({ day: days[i]!, minutes: rounded(each === null ? sitting : units * each), units });
      });
    } else {
      const days = evenly(free, Math.max(0, Math.round(wanted) - held.length));
      for (const day of days) rows.push({ day, minutes: rounded(each ?? sitting) });
    }
  }
  return rows;
}

/** A whole number dealt evenly, the earlier ones taking what is over. */
export function dealt(total: number, over: number): number[] {
  return Array.from({ length: over }, (_, i) => Math.floor(total / over) + (i < total % over ? 1 : 0));
}

/** The days left for a total: those of the fortnight that may be laid, and how many there are up to its end. */
function daysLeft(c: Commitment, from: number): { days: number[]; count: number } {
  const end = c.end ?? c.today + LONGEST_PACE - 1;
  const ahead = Math.min(end, c.today + HORIZON_DAYS - 1);
  const days = freeDays(c, Math.max(from, c.begun), ahead);
  return { days, count: days.length + Math.max(0, end - Math.max(ahead, from - 1)) };
}

/** A total of small things: each laid whole, at the pace the rest needs after the last one laid. */
function wholeThings(c: Commitment, each: number, toGo: number, reached: number): Row[] {
  const total = c.requirement.quantity ?? 0;
  const held = c.tasks.flatMap((t) => dayNumber(t.day) ?? []);
  const latest = Math.max(c.today - 1, ...held);
  const end = c.end ?? c.today + LONGEST_PACE - 1;
  const pace = Math.max(0, end - latest) / toGo;
  const from = held.length > 0 && latest >= c.today - pace ? latest + Math.max(1, Math.ceil(pace)) : c.today;
  const { days, count } = daysLeft(c, Math.max(c.today, from));
  const perDay = new Map<number, number>();
  for (let i = 0; i < toGo; i++) {
    const at = Math.floor((i * Math.max(1, count)) / toGo);
    if (at >= days.length) break;
    perDay.set(days[at]!, (perDay.get(days[at]!) ?? 0) + 1);
  }
  let n = reached;
  return [...perDay].map(([day, units]) => {
    n += units;
    const name = names.ofMany(c.name, n - units + 1, total, n);
    return { day, minutes: rounded(units * each), units, name };
  });
}

/** A total of long things, or of time: daily sittings, and the one that ends a thing counts it. */
function dailySittings(
  c: Commitment,
  minutesToGo: number,
  thing: { each: number; into: number } | null,
): Row[] {
  const { days, count } = daysLeft(c, c.today);
  const pace = Math.max(LEAST_SITTING, Math.ceil(minutesToGo / Math.max(1, count) / 5) * 5);
  const rows: Row[] = [];
  let left = minutesToGo;
  let into = thing?.into ?? 0;
  for (const day of days) {
    if (left <= 0) break;
    const minutes = Math.min(pace, Math.max(5, Math.ceil(left)));
    left -= minutes;
    into += minutes;
    const units = thing ? Math.floor(into / thing.each) : 0;
    if (thing) into -= units * thing.each;
    rows.push(units > 0 ? { day, minutes, units } : { day, minutes });
  }
  return rows;
}

function towardsTotal(c: Commitment): Row[] {
  const { quantity = 0, totalMinutes } = c.requirement;
  const done = c.tasks.filter((t) => t.status === 'done');
  const open = c.tasks.filter((t) => t.status !== 'done');
  const banked = (of: unknown, counted: number): number => Math.max(counted, finite(of) ?? 0);
  const minutesDone = banked(
    c.owner.doneMinutes,
    done.reduce((sum, t) => sum + doneMinutes(t), 0),
  );
  const minutesLaid = open.reduce((sum, t) => sum + doneMinutes({ ...t, status: 'done', spentMin: 0 }), 0);
  if (totalMinutes) return dailySittings(c, totalMinutes - minutesDone - minutesLaid, null);

  const units = (rows: Loose[]): number => rows.reduce((sum, t) => sum + (positive(t.units) ?? 0), 0);
  const reached = banked(c.owner.doneQuantity, units(done)) + units(open);
  const toGo = Math.min(100_000, Math.ceil(quantity - reached));
  if (toGo <= 0) return [];
  const each = eachMinutes(c) ?? c.context.sessionLen;
  if (each <= 2 * c.context.sessionLen) return wholeThings(c, each, toGo, Math.floor(reached));
  const into = within(minutesDone + minutesLaid - reached * each, 0, each - 1);
  return dailySittings(c, toGo * each - into, { each, into });
}

function rowsOf(c: Commitment): Row[] {
  const { shape, period = 'day', occurrencesPerPeriod: times = 1 } = c.requirement;
  if (shape === 'quantity') return towardsTotal(c);
  const rhythm = c.intent.recurrence;
  const from = Math.max(c.today, c.begun);
  if (rhythm && namesDays(rhythm)) return onNamedDays(c, daysOf(rhythm, c.begun, from, c.last));
  if (period === 'week') return acrossWeeks(c);
  const interval = period === 'day' ? 1 : Math.max(1, Math.round((period === 'month' ? 30.4 : 365) / times));
  return onNamedDays(c, daysOf({ freq: 'interval', interval }, c.begun, from, c.last));
}

/** New work of a commitment for the fortnight ahead. */
export function topUp(owner: unknown, given: unknown[], context: Ready): TaskOut[] {
  const tasks = records(given);
  const c = readCommitment(record(owner) ?? {}, tasks, context);
  if (!c) return [];
  const known = new Set(tasks.map((t) => idText(t.id)));
  const counts = new Map<number, number>();
  const { startDate: _start, onDay: _on, deadline: _deadline, dueAt: _due, ...intent } = c.intent;
  return rowsOf(c).flatMap((row) => {
    const n = (counts.get(row.day) ?? 0) + 1;
    counts.set(row.day, n);
    const id = `${c.id}-${dayText(row.day).replaceAll('-', '')}${n > 1 ? `-${n}` : ''}`;
    if (known.has(id)) return [];
    const name = row.name ?? c.name;
    const task = taskOf(intent, context, { id, name, kind: c.kind, minutes: row.minutes, day: row.day });
    const long = task.at === undefined && sittingsOf(row.minutes, context.sessionLen) > 1;
    return [
      {
        ...task,
        intent: c.intent,
        // A total is owed by its end, and so is each piece of it; a rhythm owes nothing.
        ...(c.requirement.shape === 'quantity' && c.end !== null && { deadline: dayText(c.end) }),
        occurrence: true as const,
        goalId: idText(c.owner.goalId) || c.id,
        milestoneId: idText(c.owner.milestoneId) || null,
        ...(long && { blockMin: row.minutes }),
        ...(row.units && { units: row.units }),
        ...(row.units && c.requirement.unit && { unit: c.requirement.unit }),
        ...(row.units && { unitDue: dayText(row.day) }),
      },
    ];
  });
}
