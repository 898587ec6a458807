// The weekly rhythm: a small target of days with a sitting, in place of a streak. A short week costs nothing, and
// shelter days earned by weeks that were met cover small misses without being asked.
import { board } from '../base/board.ts';
import { addDayStr, dayDiffStr, dayStr, mondayOf, todayStr } from '../base/days.ts';
import { weeklyOn } from '../core/flags.ts';
import type { WeekTarget } from '../core/records/reward.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { activeDays } from './series.ts';

/** The targets to choose from. */
export const WEEK_TARGETS = [3, 4, 5] as const;
/** Every week's target before the first choice, and that of somebody who returns. */
export const WEEK_FLOOR = 3;
const SHELTER_CAP = 3;
const KEPT_TARGETS = 40;
/** How far back the walk goes: one ancient entry must not push this week out of it. */
const WEEKS_BACK = 599;

/** A week is named by its Monday. */
export const weekKeyOf = (at: number): string => mondayOf(dayStr(at));
export const weekKeyNow = (): string => weekKeyOf(Date.now());

const isTarget = (n: unknown): n is (typeof WEEK_TARGETS)[number] =>
  (WEEK_TARGETS as readonly unknown[]).includes(n);

const changes = (): WeekTarget[] => (Array.isArray(S.weekTargets) ? S.weekTargets.filter(Boolean) : []);

/** The last choice made in that week or before it. */
export function weekTargetFor(key: string): number {
  return (
    changes()
      .filter((c) => c.from <= key && isTarget(c.n))
      .at(-1)?.n ?? WEEK_FLOOR
  );
}

export const weekTarget = (): number => weekTargetFor(weekKeyNow());

/** Holds from this week on; weeks that are over keep theirs. */
export function setWeekTarget(value: number | string): void {
  const n = value === '' ? Number.NaN : Number(value);
  if (!isTarget(n)) return;
  const from = weekKeyNow();
  S.weekTargets = [...changes().filter((c) => c.from !== from), { from, n }]
    .sort((a, b) => (a.from < b.from ? -1 : 1))
    .slice(-KEPT_TARGETS);
  save();
}

interface WeekRecord {
  key: string;
  /** Days with a sitting. */
  days: number;
  target: number;
  met: boolean;
  /** Shelter days spent on it. */
  sheltered: number;
  current: boolean;
}

interface WeekHistory {
  /** Oldest first, those without a sitting included. */
  weeks: WeekRecord[];
  /** Shelter days left after the last week that is over. */
  bank: number;
  current: WeekRecord | undefined;
}

export function weekHistory(): WeekHistory {
  const counts = new Map<string, number>();
  for (const day of activeDays()) {
    const key = mondayOf(day);
    counts.set(key, (counts.get(key) ?? 0) + 1);
  }
  const now = weekKeyNow();
  const first = [...counts.keys()].sort()[0] ?? now;
  const [, from = now] = [first, addDayStr(now, -7 * WEEKS_BACK)].sort();
  const weeks: WeekRecord[] = [];
  let bank = 0;
  for (let key = from; key <= now; key = addDayStr(key, 7)) {
    const [days, target, current] = [counts.get(key) ?? 0, weekTargetFor(key), key === now];
    const short = Math.max(0, target - days);
    // This week isn't over: it may not need the bank, and earns nothing yet.
    const sheltered = !current && short > 0 && short <= bank ? short : 0;
    if (!current) bank = short ? bank - sheltered : Math.min(SHELTER_CAP, bank + 1);
    weeks.push({ key, days, target, met: !short || sheltered > 0, sheltered, current });
  }
  return { weeks, bank, current: weeks.at(-1) };
}

export function weekNow(): { days: number; target: number; met: boolean; bank: number } {
  const { current, bank } = weekHistory();
  const { days, target, met } = current ?? { days: 0, target: weekTarget(), met: false };
  return { days, target, met, bank };
}

/** Weeks met from that one on, this one and sheltered ones included. */
export const weeksMetSince = (key: string): number =>
  weekHistory().weeks.filter((w) => w.key >= key && w.met).length;

/** Days in each of the last n weeks, oldest first. */
export function weekDaysSeries(n: number): number[] {
  const days = weekHistory().weeks.map((w) => w.days);
  return [...Array<number>(n).fill(0), ...days].slice(-n);
}

/** After a sitting is logged: tells once a week that its target was reached. */
export function noteWeekProgress(daysBefore: number): void {
  if (!weeklyOn()) return;
  const { days, target } = weekNow();
  if (daysBefore < target && days >= target) board.track?.('week_target_met', { target, days });
}

/** Somebody who returns is held to the least. */
export function weekToFloor(): void {
  if (weeklyOn() && weekTarget() > WEEK_FLOOR) setWeekTarget(WEEK_FLOOR);
}

/** This week's days from Monday on: which are lit, and which one is today. */
export function weekWindows(): { day: string; lit: boolean; today: boolean }[] {
  const lit = activeDays();
  const [monday, today] = [weekKeyNow(), todayStr()];
  const at = dayDiffStr(monday, today);
  return Array.from({ length: 7 }, (_, i) => {
    const day = addDayStr(monday, i);
    return { day, lit: lit.has(day), today: i === at };
  });
}
