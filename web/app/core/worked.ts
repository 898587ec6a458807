// What was worked and what it paid, from two copies: each sitting and each pay counts once, however long the devices had
// not met.

import { addDayStr, validDay } from '../base/days.ts';
import { isRecord, own, type Plain } from '../base/records.ts';
import {
  ENDED,
  joinBooked,
  joinPays,
  minutesPay,
  PAYS_MAX,
  type PayEntry,
  STARTED,
  type Timed,
  TOLD,
  timedBeside,
  totals,
} from './records/counted.ts';
import { FEED_MAX, LOG_MAX, numbers } from './records/history.ts';
import { instant, number, records } from './records/hold.ts';

const larger = (x: unknown, y: unknown) => Math.max(number(x) || 0, number(y) || 0);

/** Entries of both lists, one for each moment, the newest first. */
export function byMoment(x: unknown, y: unknown): Plain[] {
  const met = new Map<string, Plain>();
  for (const entry of [...records(x), ...records(y)]) {
    const key = `${entry.at} ${entry.start ?? ''}`;
    if (entry.at && !met.has(key)) met.set(key, entry);
  }
  return [...met.values()].sort((a, b) => instant(b.at) - instant(a.at));
}

/** The same, and each session once. */
function sittings(x: unknown, y: unknown): Plain[] {
  const met = new Map<string, Plain>();
  for (const entry of [...records(x), ...records(y)]) {
    const { at, start } = entry;
    if (!at) continue;
    const key = start ? `from ${start}` : `${at}`;
    const other = met.get(key);
    met.set(key, other && start ? joinBooked(other, entry) : (other ?? entry));
  }
  return [...met.values()].sort((a, b) => instant(b.at) - instant(a.at));
}

/** Further apart no two sessions have had the same minutes. */
const APART_MS = 86_400_000;

/** What is left of a session that others ran beside, and what it was before. */
interface Beside {
  mins: number;
  before: number;
  /** The same work ran there for most of its time: that is one sitting. */
  again: boolean;
}

/** The session in a list, with the minutes that nothing else had. */
function alone(entry: Plain, beside: Beside | undefined, left: string): Plain {
  if (!beside) return entry;
  const { away, ...out }: Plain = { ...entry, mins: beside.mins };
  const asleep = instant(away) - (beside.before - beside.mins);
  return { ...out, ...(asleep > 0 && { away: asleep }), ...(beside.again && { [left]: true }) };
}

/** Devices that had not met have timed the same minutes: they count in the session that ended first. */
function ranBeside(log: readonly Plain[], tasks: readonly Plain[]): Map<unknown, Beside> {
  const out = new Map<unknown, Beside>();
  const works = new Map(tasks.flatMap(({ id, worked }) => records(worked).map((one) => [one.at, id])));
  let near: Timed[] = [];
  for (const one of [...log].reverse() as unknown as Timed[]) {
    if (!one.start || one.late) continue;
    near = near.filter(({ at }) => at > one.at - APART_MS);
    const work = works.get(one.start);
    const beside = timedBeside(one, near);
    const long = (one.at - one.start) / 60_000;
    const mins = beside ? Math.min(one.mins, Math.max(0, Math.round(long - beside))) : one.mins;
    const same = beside && work ? near.filter(({ start }) => works.get(start) === work) : [];
    if (beside) out.set(one.start, { mins, before: one.mins, again: 2 * timedBeside(one, same) > long });
    near.push(alone(one as unknown as Plain, out.get(one.start), 'unfinished') as unknown as Timed);
  }
  return out;
}

/** The same of what it paid. A sitting is paid once. */
function payAlone(pay: PayEntry, beside: Beside | undefined): PayEntry[] {
  if (!beside) return [pay];
  if (beside.again) return [];
  const [all, rest] = [minutesPay(beside.before), minutesPay(beside.mins)];
  const { coins, xp } = pay;
  return [
    { ...pay, coins: Math.max(0, coins - all.coins + rest.coins), xp: Math.max(0, xp - all.xp + rest.xp) },
  ];
}

interface Streak {
  count: number;
  last: string;
}

const streakOf = ({ streak }: Plain): Streak | null =>
  isRecord(streak) && validDay(streak.last) ? (streak as unknown as Streak) : null;

/** Days in a row go on from one device to the other. */
function joinStreak(a: Plain, b: Plain): Plain | null {
  const [x, y] = [streakOf(a), streakOf(b)];
  if (!x || !y) return x || y ? { streak: x ?? y } : null;
  const [last, before] = x.last > y.last || (x.last === y.last && x.count >= y.count) ? [x, y] : [y, x];
  const followed = addDayStr(last.last, -last.count) === before.last;
  return { streak: followed ? { ...last, count: last.count + before.count } : last };
}

/** The day's count belongs to one day: the later one. */
function joinDayCount(a: Plain, b: Plain, paid: ReturnType<typeof totals>): Plain | null {
  const [x, y] = [a.dayCount, b.dayCount].map((v) => (isRecord(v) && validDay(v.date) ? v : null));
  if (!x || !y) return x || y ? { dayCount: x ?? y } : null;
  if (x.date !== y.date) return { dayCount: (x.date as string) > (y.date as string) ? x : y };
  return { dayCount: { date: x.date, n: paid(x.n, y.n, ({ day }) => (day === x.date ? 1 : 0)) } };
}

/** The parts that tell of work and pay. `base` is the counters' record of the copy that changed it last. */
export function joinWork(a: Plain, b: Plain, base: unknown): Plain {
  const paidFor = joinPays(a.pays, b.pays);
  const back = new Set(paidFor.flatMap((pay) => (pay.back ? [pay.id] : [])));
  const stands = ({ late, at }: Plain) => !late || !back.has(`${TOLD} ${at}`);
  const all = sittings(a.log, b.log).filter(stands);
  const beside = ranBeside(all, [...records(a.tasks), ...records(b.tasks)]);
  const log = all.map((entry) => alone(entry, beside.get(entry.start), 'unfinished'));
  const pays = paidFor.flatMap((pay) =>
    payAlone(
      pay,
      pay.id.startsWith(`${ENDED} `) ? beside.get(Number(pay.id.slice(ENDED.length))) : undefined,
    ),
  );
  const did = totals([a.log, b.log], log, LOG_MAX);
  const paid = totals([a.pays, b.pays], pays, PAYS_MAX);

  const [m, n]: Plain[] = [a.memory, b.memory].map((v) => (isRecord(v) ? v : {})) as [Plain, Plain];
  const [ca, cb] = [numbers(m?.byCat), numbers(n?.byCat)];
  const cats = new Set([...Object.keys({ ...ca, ...cb }), ...log.map(({ cat }) => String(cat ?? 'Other'))]);
  const finished = (entry: Plain, n: unknown) => (entry.unfinished ? 0 : n);
  const inCat = (cat: string) =>
    did(own(ca, cat), own(cb, cat), (e) => (String(e.cat ?? 'Other') === cat ? finished(e, e.mins) : 0));
  const memory: Plain = {
    ...(isRecord(base) ? base : {}),
    ...Object.fromEntries(['done', 'lapses', 'returns'].map((key) => [key, larger(m?.[key], n?.[key])])),
    sessions: did(m?.sessions, n?.sessions, (e) => finished(e, 1)),
    focusMin: did(m?.focusMin, n?.focusMin, (e) => e.mins),
    starts: paid(m?.starts, n?.starts, (e) => (String(e.id).startsWith(`${STARTED} `) ? 1 : 0)),
    byCat: Object.fromEntries([...cats].map((cat) => [cat, inCat(cat)]).filter(([, mins]) => mins)),
  };
  return {
    memory,
    log: log.slice(0, LOG_MAX).reverse(),
    feed: sittings(a.feed, b.feed)
      .filter(stands)
      .map((entry) => alone(entry, beside.get(entry.start), 'partial'))
      .filter(({ start, mins }) => mins || !beside.has(start))
      .slice(0, FEED_MAX),
    ...(pays.length ? { pays: pays.slice(-PAYS_MAX) } : {}),
    xp: paid(a.xp, b.xp, (e) => e.xp),
    earned: paid(a.earned, b.earned, (e) => e.coins),
    ...joinDayCount(a, b, paid),
    ...joinStreak(a, b),
    lastSessionEnd: larger(a.lastSessionEnd, b.lastSessionEnd),
    lastTaskDone: larger(a.lastTaskDone, b.lastTaskDone),
    ...(a.tideAt || b.tideAt ? { tideAt: larger(a.tideAt, b.tideAt) } : {}),
  };
}
