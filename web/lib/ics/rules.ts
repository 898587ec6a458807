// Rules of repetition: read, and followed through a window of time.
import { utc } from '../zone-clock.ts';
import { DAY } from './when.ts';

export interface Rule {
  freq: string;
  interval: number;
  count: number | null;
  until: string | null;
  byday: string[] | null;
  /** The weekday that its weeks begin on, which decides what every second week is. Monday when it isn't said. */
  wkst?: string;
}

/** Starts that one event may have in the window. */
export const MAX_OCCURRENCES = 500;
const STEPS_MAX = 1200;
const WD = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];
const WEEK = 7 * DAY;

/** What is never guessed at. */
const EXOTIC = ['BYSETPOS', 'BYMONTHDAY', 'BYYEARDAY', 'BYWEEKNO', 'BYHOUR', 'BYMINUTE', 'BYSECOND'];

const whole = (text: string | undefined) => Math.max(1, Math.floor(Number(text)) || 1);

export function readRule(value: string): Rule & { exotic: boolean } {
  const parts = new Map<string, string>();
  for (const piece of value.split(';')) {
    const is = piece.indexOf('=');
    if (is > 0) parts.set(piece.slice(0, is).trim().toUpperCase(), piece.slice(is + 1).trim());
  }
  const byday = parts
    .get('BYDAY')
    ?.split(',')
    .map((day) => day.trim().toUpperCase())
    .filter(Boolean);
  let freq = parts.get('FREQ')?.toUpperCase() ?? '';
  const interval = whole(parts.get('INTERVAL'));
  let exotic = EXOTIC.some((name) => parts.has(name)) || !!byday?.some((day) => /\d/.test(day));
  if (byday?.length && freq !== 'WEEKLY') {
    // Every day that is one of these weekdays is the same as every week on them.
    if (freq === 'DAILY' && interval === 1) freq = 'WEEKLY';
    else exotic = true;
  }
  if (parts.has('BYMONTH') && freq !== 'YEARLY') exotic = true;
  return {
    freq,
    interval,
    count: parts.has('COUNT') ? whole(parts.get('COUNT')) : null,
    until: parts.get('UNTIL') ?? null,
    byday: byday?.length ? byday : null,
    ...(interval > 1 && WD.includes(parts.get('WKST') ?? '') && { wkst: parts.get('WKST') as string }),
    exotic,
  };
}

export const followed = (rule: ReturnType<typeof readRule>): boolean =>
  !rule.exotic && ['DAILY', 'WEEKLY', 'MONTHLY', 'YEARLY'].includes(rule.freq);

/** A start and how many came before it. Those long before `from` are counted and not walked through. */
type Start = readonly [wall: number, before: number];

function* daily(start: number, interval: number, from: number): Generator<Start> {
  const step = interval * DAY;
  for (let i = Math.max(0, Math.floor((from - start) / step)); ; i++) yield [start + i * step, i];
}

function* weekly(start: number, { interval, byday, wkst = 'MO' }: Rule, from: number): Generator<Start> {
  // Days from the one that weeks begin on.
  const into = (day: number) => (day - WD.indexOf(wkst) + 7) % 7;
  const weekday = new Date(start).getUTCDay();
  const days = byday ? byday.map((day) => WD.indexOf(day)).filter((day) => day >= 0) : [weekday];
  const listed = [...new Set(days)].map(into).sort();
  if (!listed.length) return;
  const week = start - into(weekday) * DAY;
  const first = listed.filter((day) => week + day * DAY >= start).length;
  const step = interval * WEEK;
  for (let i = Math.max(0, Math.floor((from - week) / step)); ; i++) {
    let before = i ? first + (i - 1) * listed.length : 0;
    for (const day of listed) {
      const wall = week + i * step + day * DAY;
      if (wall >= start) yield [wall, before++];
    }
  }
}

/** On the same day of the month. A month without that day is passed over. */
function* monthly(start: number, months: number): Generator<Start> {
  const d = new Date(start);
  const [year, month, day] = [d.getUTCFullYear(), d.getUTCMonth(), d.getUTCDate()];
  const clock = start - utc(year, month, day, 0, 0, 0);
  let before = 0;
  for (let i = 0; i < STEPS_MAX; i++) {
    const wall = utc(year, month + i * months, day, 0, 0, 0);
    if (new Date(wall).getUTCDate() === day) yield [wall + clock, before++];
  }
}

/**
 * The starts of a series as wall readings, in their order, from about `from` on. `instant` anchors one; nothing after
 * `last` is taken.
 */
export function expand(
  start: number,
  rule: Rule,
  { from, last, instant }: { from: number; last: number; instant: (wall: number) => number },
): number[] {
  // A day more, for wherever the clock of the reading is.
  const near = from - 2 * DAY;
  const series = {
    DAILY: () => daily(start, rule.interval, near),
    WEEKLY: () => weekly(start, rule, near),
    MONTHLY: () => monthly(start, rule.interval),
    YEARLY: () => monthly(start, rule.interval * 12),
  }[rule.freq as 'DAILY'];
  const out: number[] = [];
  for (const [wall, before] of series()) {
    if ((rule.count !== null && before >= rule.count) || instant(wall) > last) break;
    if (wall >= near) out.push(wall);
    if (out.length >= MAX_OCCURRENCES) break;
  }
  return out;
}
