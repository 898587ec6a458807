// The hours of the clock that focus lands in.
import { zhm } from '../base/clock.ts';
import { DAY_MS, dayStr } from '../base/days.ts';
import type { LogEntry } from '../core/records/history.ts';
import { S } from '../core/state.ts';

const MINUTE = 60_000;
/** A damaged entry of a million minutes must not walk round the clock for ever. */
const SLICES_MAX = 72;

/** When a sitting began. Older entries only know when they ended. */
export function logStart({ start, at, mins }: LogEntry): number | null {
  if (start && start > 0) return start;
  return at > 0 ? at - Math.max(0, Number(mins) || 0) * MINUTE : null;
}

interface HourProfile {
  /** Minutes in each hour of the day. */
  mins: number[];
  /** Sittings, their minutes, and the days they began on. */
  n: number;
  total: number;
  days: number;
}

/** Each sitting's minutes in the hours that it covered, over the last so many days. */
export function hourProfile(lastDays: number): HourProfile {
  const since = Date.now() - lastDays * DAY_MS;
  const mins = Array<number>(24).fill(0);
  const days = new Set<string>();
  let [n, total] = [0, 0];
  for (const entry of S.log) {
    const start = logStart(entry);
    let left = Math.round(Number(entry.mins) || 0);
    if (start === null || left <= 0 || start < since) continue;
    n += 1;
    total += left;
    days.add(dayStr(start));
    // By the clock that hung on the wall: on the night it changes, an hour counts as what it was called.
    for (let [at, slices] = [start, 0]; left > 0 && slices < SLICES_MAX; slices++) {
      const clock = new Date(at);
      const slice = Math.min(left, 60 - clock.getMinutes());
      mins[clock.getHours()]! += slice;
      left -= slice;
      at += slice * MINUTE;
    }
  }
  return { mins, n, total, days: days.size };
}

export interface HourWindow {
  from: number;
  /** The hour after its last one. */
  to: number;
  mins: number;
  /** Of all minutes, in per cent. */
  share: number;
}

/** The hours in a row that hold the most, also across midnight. */
export function bestWindow({ mins, total }: HourProfile, width = 2): HourWindow | null {
  const sums = mins.map((_, from) =>
    Array.from({ length: width }, (_, i) => mins[(from + i) % 24] as number).reduce((a, b) => a + b, 0),
  );
  const most = Math.max(...sums);
  if (!total || !most) return null;
  const from = sums.indexOf(most);
  return { from, to: (from + width) % 24, mins: most, share: Math.round((most / total) * 100) };
}

/** "09:00" */
export const hhLabel = (hour: number): string => zhm((((hour % 24) + 24) % 24) * 60);
