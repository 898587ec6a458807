// Two copies of the account state become one, so that work recorded on any device survives. Nearly everything an
// account records only ever grows: most conflicts are settled by the larger number or the union, and what people edit
// by which copy changed it last.

import { isRecord, own, type Plain } from '../base/records.ts';
import { clone, type Instant } from './plain.ts';
import { mergeBooks } from './records/book.ts';
import { joinAnswers, joinDays, joinDoses } from './records/care.ts';
import { joinConsent, withdrawnAt, withoutWithdrawn } from './records/consent.ts';
import { type DayPlanRecord, pickDayPlan } from './records/dayplan.ts';
import { mergeGoals } from './records/goal.ts';
import { brought, carriedOn, joinGone, mergeStamped } from './records/gone.ts';
import { ATTENDANCE_MAX, numbers, PAUSES_MAX, REFLECTIONS_MAX, USAGE_MAX } from './records/history.ts';
import { id, records, texts } from './records/hold.ts';
import { joinPieces, newestStamps, PARTS_IN_PIECES } from './records/pieces.ts';
import { mergeRoutines } from './records/routine.ts';
import { balance } from './records/shop.ts';
import { mergeTasks } from './records/task.ts';
import { coerceTrips } from './records/trip.ts';
import type { State } from './state.ts';
import { byMoment, joinWork } from './worked.ts';

/** What steers the synchronisation, and what runs on one device now: never stamped as a change, never merged. */
export const UNSTAMPED: ReadonlySet<string> = new Set(['rev', 'fieldAt', 'activeSess', 'activeBreak']);

const number = (v: unknown): number => (Number.isFinite(v) ? (v as number) : 0);
const larger = (x: unknown, y: unknown) => Math.max(number(x), number(y));
const union = (x: unknown, y: unknown) => [...new Set([...texts(x), ...texts(y)])];

/** The newest `max` entries of both lists, oldest first. */
const newest = (x: unknown, y: unknown, max: number): Plain[] => byMoment(x, y).slice(0, max).reverse();

/** How much work a learning record has seen. */
function weight(copy: Plain): number {
  const learn = isRecord(copy.learn) ? copy.learn : {};
  const est = isRecord(learn.est) && isRecord(learn.est.all) ? learn.est.all.n : 0;
  return number(est) + number(isRecord(learn.focus) ? learn.focus.n : 0);
}

/**
 * Joins this device's copy, the first, with another. Neither is changed; the result shares nothing with them. What runs
 * here now is not in it: callers put it back.
 */
export function mergeState(mine: State, theirs: State, now?: Instant): State;
export function mergeState(mine: unknown, theirs: unknown, now?: Instant): State;
export function mergeState(mine: unknown, theirs: unknown, clock = Date.now()): State {
  if (!isRecord(theirs)) return mine as unknown as State;
  if (!isRecord(mine)) return theirs as unknown as State;
  const withdrawn = Math.max(withdrawnAt(mine.healthConsent), withdrawnAt(theirs.healthConsent));
  const [a, b] = [withoutWithdrawn(mine, withdrawn), withoutWithdrawn(theirs, withdrawn)];
  // A clock that is behind what it reads has fallen back.
  const now = Math.max(clock, number(a.rev), number(b.rev));
  const [older, newer] = number(b.rev) > number(a.rev) ? [a, b] : [b, a];
  const [atA, atB] = [numbers(a.fieldAt), numbers(b.fieldAt)];
  const changed = (part: string) => Math.max(own(atA, part) ?? 0, own(atB, part) ?? 0);

  // A device saves on opening, so the copy saved last is often the oldest in substance: each part comes from the copy
  // that changed it last.
  const out: Plain = {};
  const mineWon = new Set<string>();
  for (const part of new Set([...Object.keys(newer), ...Object.keys(older)])) {
    if (UNSTAMPED.has(part)) continue;
    const [x, y] = [own(atA, part) ?? 0, own(atB, part) ?? 0];
    // Where nobody ever changed it, a part that one copy lacks is "nothing yet", not a removal.
    const from = x !== y ? (x > y ? a : b) : x || Object.hasOwn(newer, part) ? newer : older;
    if (Object.hasOwn(from, part)) out[part] = from[part];
    if (from === a) mineWon.add(part);
  }

  // A rule that fails leaves its part as the copy that changed it last has it.
  const rule = (join: () => Plain | null) => {
    try {
      Object.assign(out, join());
    } catch (e) {
      console.warn('[tolvek] merge:', e);
    }
  };
  const joined = (part: string) => joinGone(brought(a[part], a.rev, now), brought(b[part], b.rev, now));
  const has = (part: string) => a[part] !== undefined || b[part] !== undefined;

  for (const part of PARTS_IN_PIECES) {
    rule(() => {
      if (!a[part] || !b[part]) return null;
      const joined = mineWon.has(part)
        ? joinPieces(part, a[part], b[part], atA, atB)
        : joinPieces(part, b[part], a[part], atB, atA);
      return { [part]: joined };
    });
  }
  // Doses go by the medicines that are left.
  for (const [part, goneIn] of [
    ['timetable', 'timetableGone'],
    ['meds', 'medsGone'],
  ] as const) {
    rule(() => {
      if (out[part] === undefined) return null;
      const gone = joined(goneIn);
      const list = mergeStamped(out[part], (mineWon.has(part) ? b : a)[part], gone);
      return has(goneIn) ? { [part]: list, [goneIn]: carriedOn(gone, now) } : { [part]: list };
    });
  }
  rule(() => (has('wbAsk') ? { wbAsk: joinAnswers(a.wbAsk, b.wbAsk) } : null));
  rule(() => {
    const told = (at: Record<string, number>) => Math.max(at.day ?? 0, at.days ?? 0);
    return told(atB) > told(atA) ? joinDays(b, a) : joinDays(a, b);
  });
  rule(() => {
    const said = [a.energy, b.energy].filter((e): e is Plain => isRecord(e) && !!e.at);
    const [x, y] = said;
    return x ? { energy: y && number(y.at) > number(x.at) ? y : x } : null;
  });
  rule(() => (has('medLog') ? { medLog: joinDoses(a.medLog, b.medLog, out.meds) } : null));
  rule(() =>
    has('healthConsent') ? { healthConsent: joinConsent(a.healthConsent, b.healthConsent) } : null,
  );

  rule(() => joinWork(a, b, out.memory));
  for (const part of ['owned', 'rewardsGot', 'titleAsked']) rule(() => ({ [part]: union(a[part], b[part]) }));
  rule(() => ({ emailOfferSeen: !!a.emailOfferSeen || !!b.emailOfferSeen }));
  rule(() => (a.loggedCounted || b.loggedCounted ? { loggedCounted: true } : null));
  for (const part of ['onboarded', 'obqDone'])
    rule(() => (a[part] === true || b[part] === true ? { [part]: true } : null));
  rule(() => {
    const met = new Map<string, Plain>();
    for (const m of [...records(b.milestones), ...records(a.milestones)]) if (id(m.id)) met.set(id(m.id), m);
    return { milestones: [...met.values()] };
  });

  rule(() => ({ pauses: newest(a.pauses, b.pauses, PAUSES_MAX) }));
  rule(() => ({ attendance: newest(a.attendance, b.attendance, ATTENDANCE_MAX) }));
  rule(() => ({ reflections: newest(a.reflections, b.reflections, REFLECTIONS_MAX) }));
  rule(() => ({ inboxTaken: union(b.inboxTaken, a.inboxTaken).slice(-100) }));
  rule(() => {
    const met = new Map<string, Plain>();
    for (const c of [...records(a.crossings), ...records(b.crossings)]) met.set(`${c.at} ${c.dest}`, c);
    return { crossings: [...met].sort(([x], [y]) => (x < y ? -1 : 1)).map(([, c]) => c) };
  });
  rule(() => ({ startDays: union(a.startDays, b.startDays).sort().reverse().slice(0, 30) }));
  rule(() => ({ shopTrips: coerceTrips([...records(a.shopTrips), ...records(b.shopTrips)]) }));
  rule(() => {
    const gone = joined('usageGone');
    const usage = newest(a.usage, b.usage, USAGE_MAX);
    return {
      usage: usage.filter((u) => number(u.at) > (gone.get(id(u.id))?.at ?? -1)),
      usageGone: carriedOn(gone, now),
    };
  });

  // The repair drops those that no entry needs.
  rule(() => {
    const met = new Set(records(out.calSources).map((s) => s.id));
    const others = [...records(a.calSources), ...records(b.calSources)].filter((s) => !met.has(s.id));
    return others.length ? { calSources: [...records(out.calSources), ...others] } : null;
  });

  rule(() => {
    const gone = joined('routinesGone');
    return {
      routines: mergeRoutines(older.routines, newer.routines, gone),
      routinesGone: carriedOn(gone, now),
    };
  });
  rule(() => {
    const gone = joined('booksGone');
    return { books: mergeBooks(older.books, newer.books, gone), booksGone: carriedOn(gone, now) };
  });
  rule(() => {
    const gone = joined('goalsGone');
    const steps = joined('milesGone');
    return {
      goals: mergeGoals(older.goals, newer.goals, gone, steps),
      goalsGone: carriedOn(gone, now),
      milesGone: carriedOn(steps, now),
    };
  });
  rule(() => {
    const gone = joined('tasksGone');
    return { tasks: mergeTasks(older.tasks, newer.tasks, gone, out.log), tasksGone: carriedOn(gone, now) };
  });

  // Neither balance is believed: a stale copy must not take earned coins away.
  rule(() => ({ coins: balance(number(out.earned), out.owned) }));
  // Whole from one copy: each of its ratios divides one of its sums by another.
  rule(() => {
    const from = weight(b) > weight(a) ? b : a;
    return isRecord(from.learn) ? { learn: from.learn } : null;
  });
  rule(() => {
    const plan = pickDayPlan(older.dayPlan as DayPlanRecord, newer.dayPlan as DayPlanRecord);
    return plan ? { dayPlan: plan } : null;
  });

  out.rev = larger(a.rev, b.rev);
  out.fieldAt = newestStamps(
    Object.fromEntries(Object.keys({ ...atA, ...atB }).map((part) => [part, changed(part)])),
    out.cycle,
  );
  out.activeSess = null;
  out.activeBreak = null;
  return clone(out) as unknown as State;
}
