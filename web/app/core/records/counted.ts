// Counters beside the lists of what they count. A list forgets its oldest entries and its counter doesn't, so neither
// can stand for the other: two copies that had not met are joined by what each of them counted before its list, and by
// every entry once.

import { validDay } from '../../base/days.ts';
import type { Plain } from '../../base/records.ts';
import type { Day, Instant } from '../plain.ts';
import { cut, held, id, instant, records } from './hold.ts';

/** What was paid for one thing. Its id says for which, so that two devices that paid for the same have paid once. */
export interface PayEntry {
  id: string;
  at: Instant;
  coins: number;
  xp: number;
  /** It counts among the sittings of that day. */
  day?: Day;
  /** It was not for anything after all. The entry stays, for the devices that still have the work and its pay. */
  back?: boolean;
}

/** More than anybody is paid between two meetings of their devices. */
export const PAYS_MAX = 300;

/** What a session pays goes by these, and its start. */
export const STARTED = 'start';
export const ENDED = 'end';
/** And what work pays that was only told, by this and its moment in the record. */
export const TOLD = 'told';

export function coercePays(value: unknown): PayEntry[] {
  const out: PayEntry[] = [];
  for (const pay of records(value)) {
    const is = cut(id(pay.id), 80);
    if (!is || !instant(pay.at)) continue;
    const { day } = pay;
    out.push({
      id: is,
      at: instant(pay.at),
      coins: held(pay.coins, 0, 1e6),
      xp: held(pay.xp, 0, 1e6),
      ...(validDay(day) && { day }),
      ...(pay.back === true && { back: true }),
    });
  }
  return out.slice(-PAYS_MAX);
}

/**
 * Every pay of both copies, oldest first. Of two for the same thing the larger one stands, for somebody has seen it,
 * unless it was taken back.
 */
export function joinPays(x: unknown, y: unknown): PayEntry[] {
  const met = new Map<string, PayEntry>();
  for (const pay of [...records(x), ...records(y)] as unknown as PayEntry[]) {
    const other = met.get(pay.id);
    const more = !other || pay.coins > other.coins || (pay.coins === other.coins && pay.at < other.at);
    if (pay.back || (more && !other?.back)) met.set(pay.id, pay);
  }
  return [...met.values()].sort((a, b) => a.at - b.at || (a.id < b.id ? -1 : 1));
}

/** What a device has booked of a session. */
interface Booked {
  at: Instant;
  mins: number;
  /** Minutes of it that the device slept: where another one booked the same session, they are no work. */
  away?: number;
}

/** A session as the log has it. */
export interface Timed extends Booked {
  start?: Instant;
  /** Only told. */
  late?: boolean;
  off?: number;
}

const MIN_MS = 60_000;

const awake = ({ mins, away = 0 }: Booked): number => Math.max(0, mins - away);

/** Said of a session that was not finished, by the device that booked it. */
const LEFT = ['part', 'partial', 'unfinished'] as const;

/**
 * A session that two devices have booked was worked once, and until the last of them ended it: what somebody worked on
 * where nobody could tell the device that it was over is theirs. What one device alone has of it and slept through isn't;
 * what both have counts, as with a single device.
 */
export function joinBooked<T extends object>(one: T, other: T): T {
  const [x, y] = [one, other] as unknown as [Booked & Plain, Booked & Plain];
  if (x.at === y.at && x.mins === y.mins && x.away === y.away) return one;
  const more = awake(y) - awake(x) || (x.away ?? 0) - (y.away ?? 0) || x.at - y.at;
  const [from, less] = more > 0 ? [y, x] : [x, y];
  const { away, ...out } = from;
  if (away) {
    out.mins = Math.max(awake(from), Math.min(x.mins, y.mins));
    if (out.mins > awake(from)) out.away = out.mins - awake(from);
  }
  for (const mark of LEFT) if (!less[mark]) delete out[mark];
  return out as unknown as T;
}

/** How much of a session's time went into others that are in the record, in minutes. Nobody works twice at once. */
export function timedBeside(one: Pick<Timed, 'at' | 'start' | 'off'>, others: readonly Timed[]): number {
  const { at, start = at, off = 0 } = one;
  let ms = 0;
  for (const other of others) {
    if (other.late || !other.start || other.start === start) continue;
    const by = (other.off ?? 0) - off;
    const both = Math.min(at, other.at + by) - Math.max(start, other.start + by);
    // It may have been paused meanwhile.
    if (both > 0) ms += Math.min(both, (other.mins || 0) * MIN_MS);
  }
  // Less is the way that the news took.
  return ms < MIN_MS ? 0 : ms / MIN_MS;
}

/** What the minutes of a session pay. */
export const minutesPay = (mins: number) => ({ coins: Math.min(20, mins), xp: Math.min(15, mins) });

type Two<T> = readonly [T, T];
type Of = (entry: Plain) => unknown;

/**
 * Joins counters of what stands in `lists`. `joined` has every entry of both, `max` is how many a list keeps: what a full
 * one has forgotten is in its counter all the same.
 */
export function totals(lists: Two<unknown>, joined: readonly object[], max: number) {
  const [a, b] = [records(lists[0]), records(lists[1])];
  const oldest = (list: Plain[]) =>
    list.length < max ? 0 : list.reduce((at, entry) => Math.min(at, instant(entry.at)), Number.MAX_VALUE);
  const from = Math.max(oldest(a), oldest(b));
  const sum = (list: readonly object[], of: Of): number =>
    (list as Plain[]).reduce(
      (all, entry) => (instant(entry.at) < from ? all : all + held(of(entry), 0, 1e9)),
      0,
    );
  return (x: unknown, y: unknown, of: Of): number =>
    Math.max(0, Math.max(held(x, 0, 1e15) - sum(a, of), held(y, 0, 1e15) - sum(b, of)) + sum(joined, of));
}
