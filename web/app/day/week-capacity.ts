// How many focused minutes a week holds, learned from what weeks have held, against what the goals ask of it.
import { addDayStr, dayStr, mondayOf, todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { phaseFactor } from './timetable.ts';

/** Thirty focused hours a week are exceptional already: no week is planned above them. */
const WEEK_FOCUS_CEILING = 1800;
const WEEK_FOCUS_FLOOR = 240;
/** For somebody without history: modest, not flattering. */
const WEEK_NO_HISTORY = 1200;

const focusedIn = (monday: Day): number => {
  const next = addDayStr(monday, 7);
  return S.log.reduce((sum, entry) => {
    const day = dayStr(entry.at);
    return day >= monday && day < next ? sum + (entry.mins || 0) : sum;
  }, 0);
};

/** Learned from last week, else from this one so far. */
export function weeklyCapacityMin(): number {
  const monday = mondayOf(todayStr());
  const seen = focusedIn(addDayStr(monday, -7)) || focusedIn(monday);
  const base = seen ? Math.min(WEEK_FOCUS_CEILING, Math.max(WEEK_FOCUS_FLOOR, seen * 1.2)) : WEEK_NO_HISTORY;
  return Math.round(Math.min(WEEK_FOCUS_CEILING, base * phaseFactor(todayStr())));
}

/** The person's own figure replaces the learned one, which goes on being learned. */
export const effectiveWeeklyCapacityMin = (): number =>
  S.capacityMode === 'manual'
    ? Math.max(0, Math.round(Number(S.manualCapacityMin)) || 0)
    : weeklyCapacityMin();

/** What active goals ask of a week. */
export const committedMin = (): number =>
  S.goals
    .filter((goal) => goal.status === 'active')
    .reduce((sum, goal) => sum + (Math.round(Number(goal.hoursPerWeek) * 60) || 0), 0);

export interface CapacityState {
  cap: number;
  used: number;
  pct: number;
  over: boolean;
  tight: boolean;
}

export function capacityState(): CapacityState {
  const cap = effectiveWeeklyCapacityMin();
  const used = committedMin();
  const over = used > cap;
  return {
    cap,
    used,
    pct: cap ? Math.round((used / cap) * 100) : 0,
    over,
    tight: !over && used > 0.85 * cap,
  };
}
