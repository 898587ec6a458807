// What comes off the list, read from the tasks that were finished on a known day.
import { addDayStr, DAY_MS, dayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { S } from '../core/state.ts';
import { logStart } from './hours.ts';
import { completions, weekStartTs } from './series.ts';

interface CompletionStats {
  /** Those with a day. */
  dated: number;
  /** Every one there ever was. */
  lifetime: number;
  thisWeek: number;
  lastWeek: number;
  /** Last week, up to the same point as now. */
  lastWeekSoFar: number;
  /** One morning against another is no comparison. */
  trendReady: boolean;
  /** Days from the first one to today, both counted. */
  span: number;
  perDay: number;
  /** Sunday first. */
  byWeekday: number[];
}

export const completionStats = oncePerPaint((): CompletionStats => {
  const all = completions().map(({ at }) => at);
  const dated = all.length;
  const now = Date.now();
  const [week, last] = [weekStartTs(0), weekStartTs(1)];
  const between = (from: number, to: number) => all.filter((at) => at >= from && at < to).length;
  const span = dated ? Math.max(1, Math.round((now - (all[0] as number)) / DAY_MS) + 1) : 0;
  const byWeekday = Array<number>(7).fill(0);
  for (const at of all) byWeekday[new Date(at).getDay()]! += 1;
  return {
    dated,
    lifetime: Math.max(S.memory.done || 0, dated),
    thisWeek: between(week, Number.POSITIVE_INFINITY),
    lastWeek: between(last, week),
    lastWeekSoFar: between(last, Math.min(week, last + now - week)),
    trendReady: now - week >= DAY_MS,
    span,
    perDay: span ? dated / span : 0,
    byWeekday,
  };
});

/** The weekday that stands out, once there is enough to tell. */
export function bestWeekday({ dated, span, byWeekday }: CompletionStats): { day: number; n: number } | null {
  if (dated < 8 || span < 14) return null;
  const n = Math.max(...byWeekday);
  const others = (dated - n) / 6;
  return n >= 2 && n > 1.4 * others ? { day: byWeekday.indexOf(n), n } : null;
}

interface FocusEffect {
  days: number;
  /** Tasks finished a day, on days with a sitting and on those without. */
  withRate: number;
  withoutRate: number;
}

/** Whether more comes off the list on days somebody sits down. */
export function focusEffect(window = 28): FocusEffect | null {
  const done = completions().map(({ at }) => at);
  if (done.length < 5) return null;
  const first = dayStr(done[0]);
  const today = todayStr();
  const days = Array.from({ length: window }, (_, i) => addDayStr(today, -i)).filter((day) => day >= first);
  if (days.length < 8) return null;
  const sat = new Set<string>();
  for (const entry of S.log) {
    const start = entry.mins > 0 ? logStart(entry) : null;
    if (start !== null) sat.add(dayStr(start));
  }
  const finished = new Map<string, number>();
  for (const at of done) finished.set(dayStr(at), (finished.get(dayStr(at)) ?? 0) + 1);
  const rate = (some: string[]) => some.reduce((sum, day) => sum + (finished.get(day) ?? 0), 0) / some.length;
  const [on, off] = [days.filter((day) => sat.has(day)), days.filter((day) => !sat.has(day))];
  if (on.length < 3 || off.length < 3) return null;
  return { days: days.length, withRate: rate(on), withoutRate: rate(off) };
}
