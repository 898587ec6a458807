// The clock that a person lives by: their zone's, or before one is known the offset that their device last gave.
import { localNow } from '../engine/days.ts';

const MIN = 60_000;
const DAY_MIN = 1440;

export type Zone = { zone: string | null; tz_min: number };

/** Day and minute that a clock shows. */
export const shownBy = ({ zone, tz_min }: Zone, at: number): { day: number; minute: number } => {
  const local = zone ? localNow(at, zone) : localNow(at + tz_min * MIN, 'UTC');
  return local ?? { day: 0, minute: 0 };
};

/** In minutes, east of Greenwich being more. */
export function offsetOf(clock: Zone, at: number): number {
  const { day, minute } = shownBy(clock, at);
  return day * DAY_MIN + minute - Math.floor(at / MIN);
}

/** The instant at which a clock shows a minute of a day. One that its hands skip is the next there is. */
export function instantOf(clock: Zone, day: number, minute: number): number {
  const wanted = (day * DAY_MIN + minute) * MIN;
  let at = wanted - clock.tz_min * MIN;
  for (let turn = 0; turn < 2; turn++) {
    const shown = shownBy(clock, at);
    at += wanted - (shown.day * DAY_MIN + shown.minute) * MIN;
  }
  return at;
}
