// When people have time. Only that somebody is busy is read from their state, and never with what.

import { busyIn, DAYS_AHEAD, type Span } from '../base/busy.ts';
import { type Fields, isRecord } from '../base/fields.ts';
import { shownBy, type Zone } from '../base/local.ts';
import type { Services } from '../base/services.ts';
import { clockMinute } from '../engine/days.ts';
import { plansOf } from './plans.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
const DAY_MIN = 1440;

/** Somebody's time: their clock, when they are busy, and the hours in which they do things. */
export type Week = {
  username: string;
  clock: Zone;
  busy: Span[];
  window: { start: number; end: number };
};
type Owner = Zone & { username: string; data: string | null };

/** In an older copy, or one that says nothing, all day is fine. */
function windowOf(data: Fields): Week['window'] {
  const hours = isRecord(data['hours']) ? data['hours'] : {};
  const [start, end] = [clockMinute(hours['start']), clockMinute(hours['end'])];
  return data['window'] === 'free' || start === null || end === null || end <= start
    ? { start: 0, end: DAY_MIN }
    : { start, end };
}

/** The fortnight of each of them, from now. */
export function weeksOf(services: Services, accounts: readonly number[]): Week[] {
  const { store } = services;
  const now = services.clock.now();
  return accounts.flatMap((account) => {
    const owner = store.one<Owner>(
      'select username, zone, tz_min, data from account left join state on state.account = account.id where id = ?',
      account,
    );
    if (!owner) return [];
    const data = JSON.parse(owner.data ?? '{}') as Fields;
    const agreed = plansOf(services, account).filter(({ state }) => state === 'agreed');
    return {
      username: owner.username,
      clock: owner,
      window: windowOf(data),
      busy: [
        ...busyIn(data, owner, shownBy(owner, now).day),
        ...agreed.map(({ at, mins }): Span => [at, at + mins * MIN]),
      ],
    };
  });
}

export const isFree = ({ busy }: Week, start: number, end: number): boolean =>
  !busy.some(([from, to]) => from < end && to > start);

function isIn({ clock, window }: Pick<Week, 'clock' | 'window'>, start: number, mins: number): boolean {
  const { minute } = shownBy(clock, start);
  return minute >= window.start && minute + mins <= window.end;
}

const SLOTS = 8;
const APART_MS = 3 * HOUR;
/** Nobody is asked out at night, by the clock of whoever asks. */
const WAKING = { start: 8 * 60, end: 22 * 60 };
/** People meet in the late morning or in the evening: of each half of a day, the time nearest to that is offered. */
const HALVES = [
  { until: 15 * 60, best: 11 * 60 },
  { until: DAY_MIN, best: 18.5 * 60 },
] as const;

/** Times of the next fortnight at which all of them have time: at most two a day. */
export function slotsFor(weeks: readonly Week[], now: number, mins: number, tzMin: number): number[] {
  const asker = { clock: { zone: null, tz_min: tzMin }, window: WAKING };
  const half = 30 * MIN;
  const shift = tzMin * MIN;
  const first = Math.ceil((now + HOUR + shift) / half) * half - shift;
  /** By day and half of it. */
  const best = new Map<string, { at: number; off: number }>();
  for (let at = first; at < now + DAYS_AHEAD * 24 * HOUR; at += half) {
    if (!isIn(asker, at, mins)) continue;
    if (!weeks.every((week) => isIn(week, at, mins) && isFree(week, at, at + mins * MIN))) continue;
    const { day, minute } = shownBy(asker.clock, at);
    const part = HALVES.findIndex(({ until }) => minute < until);
    const off = Math.abs(minute - HALVES[part]!.best);
    const known = best.get(`${day} ${part}`);
    if (!known || off < known.off) best.set(`${day} ${part}`, { at, off });
  }
  const found: number[] = [];
  for (const { at } of best.values()) if (at - (found.at(-1) ?? 0) >= APART_MS) found.push(at);
  return found.slice(0, SLOTS);
}
