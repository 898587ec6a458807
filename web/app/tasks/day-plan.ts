// Today as it was laid, and what happened in it. A plan belongs to its day on one clock: devices in one zone share it, one
// in another zone keeps its own.
import type { Span } from '../../../server/engine/types.ts';
import { minuteOf, nowMin } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { dev, setDev } from '../core/device.ts';
import type { Instant } from '../core/plain.ts';
import { countsAsPlan, type DayPlanRecord, type PlacedBlock } from '../core/records/dayplan.ts';
import { canonJSON } from '../core/stamps.ts';
import { S } from '../core/state.ts';
import { offline } from '../core/sync/network.ts';
import { carriesSession, type TaskRecord } from '../core/task.ts';
import { deviceZone } from '../day/shown.ts';

type Maybe = DayPlanRecord | null | undefined;

const ofHere = (plan: Maybe): boolean => !plan?.zone || plan.zone === (deviceZone() ?? plan.zone);

const ofToday = (plan: Maybe): plan is DayPlanRecord => plan?.date === todayStr() && ofHere(plan);

/** Today's plan, if there is one. */
export const planOfToday = (): DayPlanRecord | null => {
  const own = dev().dayPlan;
  return ofToday(S.dayPlan) ? S.dayPlan : ofToday(own) ? own : null;
};

/** The sitting of a task that today's plan has next, or now. */
export const nextPiece = (id: string): PlacedBlock | undefined =>
  inOrder(planOfToday()?.blocks ?? []).find((b) => !b.is && b.id === String(id) && b.to > nowMin());

/** Whether the account's plan is that of a later day, or of one which still goes on where it was laid. */
function elsewhere(): boolean {
  const plan = S.dayPlan;
  if (!countsAsPlan(plan)) return false;
  if (ofHere(plan)) return plan.date > todayStr();
  const there = globalThis.TOLVEK_ICS?.inZone(Date.now(), plan.zone).date;
  return !!there && there <= plan.date;
}

/** Keeps today's plan, and says whether the other devices have to hear of it. */
export function keepDayPlan(plan: Omit<DayPlanRecord, 'date'>): boolean {
  const zone = deviceZone();
  const next: DayPlanRecord = { ...plan, date: todayStr(), ...(zone && { zone }) };
  const text = canonJSON(next);
  const same = (was: Maybe) => canonJSON(was ?? null) === text;
  if (same(S.dayPlan)) return false;
  // What a wrong clock lays is nobody else's.
  const shared = countsAsPlan(next) && !elsewhere();
  // Another clock's plan may take its place at any meeting with the server.
  if (!same(dev().dayPlan)) setDev({ dayPlan: next });
  if (shared) S.dayPlan = next;
  return shared;
}

/**
 * The pieces of today whose time is a fact: what runs or was done, and work that was ticked off, where it was planned by
 * then. All others may be placed anew.
 */
export function lockedToday(): PlacedBlock[] {
  const blocks = planOfToday()?.blocks ?? [];
  const tasks = new Map(S.tasks.map((task) => [String(task.id), task]));
  const sat = new Set(blocks.flatMap((b) => (b.is ? [b.id] : [])));
  const tickedOff = (b: PlacedBlock) =>
    tasks.get(b.id)?.status === 'done' && b.from < nowMin() && !sat.has(b.id);
  return blocks.filter((b) => (b.is ? tasks.has(b.id) : tickedOff(b)));
}

/** Whatever hasn't begun today is placed anew, as after somebody said what comes first; or only these tasks. */
export function freeDayPlan(only?: ReadonlySet<string>): void {
  const plan = planOfToday();
  // Without a network nobody could lay it anew, and the day would stand empty.
  if (!plan?.blocks || offline()) return;
  const locked = lockedToday();
  const stays = (b: PlacedBlock) => locked.includes(b) || (only && !only.has(b.id));
  keepDayPlan({ ...plan, blocks: plan.blocks.filter(stays) });
}

/** A piece with its ways. */
export const withWays = ({ from, to, pre = 0, post = 0 }: Span & { pre?: number; post?: number }): Span => ({
  from: from - pre,
  to: to + post,
});

export const meets = (a: Span, b: Span): boolean => a.from < b.to && b.from < a.to;

/** Pieces in the order of time, each task's counted from 0. */
export function inOrder(blocks: readonly PlacedBlock[]): PlacedBlock[] {
  const counts = new Map<string, number>();
  return [...blocks]
    .sort((a, b) => a.from - b.from || a.to - b.to)
    .map((block) => {
      const part = counts.get(block.id) ?? 0;
      counts.set(block.id, part + 1);
      return { ...block, part };
    });
}

/** When a sitting ended, and what was worked of it. */
type Sitting = Required<Pick<PlacedBlock, 'id' | 'from' | 'to' | 'is'>>;

/**
 * A sitting stands where it happens, in place of the piece that was planned for it: the one it lies on, else the first
 * that is still to come. The others keep their places.
 */
export function withSitting(blocks: readonly PlacedBlock[], sitting: Sitting): PlacedBlock[] {
  const { id, from, to } = sitting;
  const own = blocks.filter((b) => b.id === id);
  const planned = own.filter((b) => !b.is);
  const gone =
    own.find((b) => b.is === 'runs' || (b.is && b.from === from)) ??
    planned.find((b) => b.from < to && b.to > from) ??
    planned[0];
  return inOrder([...blocks.filter((b) => b !== gone), { ...sitting, part: 0 }]);
}

/** The session has gone. What wasn't booked of it didn't happen. */
export function forgetRunning(id: string): void {
  const plan = planOfToday();
  const blocks = plan?.blocks?.filter((b) => b.id !== id || b.is !== 'runs');
  if (plan && blocks && blocks.length < (plan.blocks ?? []).length) keepDayPlan({ ...plan, blocks });
}

/** Where a sitting that ended today begins in its day. */
const fromMinute = (began: Instant, ends: Instant, mins: number): number =>
  dayStr(began) < todayStr() ? Math.max(0, minuteOf(ends) - mins) : minuteOf(began);

/**
 * Writes a sitting into today's plan. One that went on past midnight stands in the day it ended on, and one that was over
 * before today in none that is kept. `mins`: what was worked of it, where a night lay between.
 */
export function noteSitting(
  task: TaskRecord | undefined,
  is: 'runs' | 'done',
  began: Instant,
  ends: Instant,
  mins = 1440,
): void {
  const today = todayStr();
  if (!task || carriesSession(task) || dayStr(ends) < today) return;
  const from = fromMinute(began, ends, mins);
  const plan = planOfToday() ?? { date: today, from: from - (from % 5) };
  // As long as it is said to have been: between its first and its last minute can lie one more.
  const long = dayStr(began) < today ? minuteOf(ends) - from : Math.round((ends - began) / 60_000);
  const to = dayStr(ends) > today ? 1440 : from + long;
  const sitting = { id: String(task.id), from, to: Math.max(from + 1, to), is };
  keepDayPlan({ fixed: [], ...plan, blocks: withSitting(plan.blocks ?? [], sitting) });
}
