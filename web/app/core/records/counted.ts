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
}

/** More than anybody is paid between two meetings of their devices. */
export const PAYS_MAX = 300;

export const STARTED = 'start';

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
    });
  }
  return out.slice(-PAYS_MAX);
}

/** Every pay of both copies, oldest first. Of two for the same thing, the first one stands. */
export function joinPays(x: unknown, y: unknown): PayEntry[] {
  const met = new Map<string, PayEntry>();
  for (const pay of [...records(x), ...records(y)] as unknown as PayEntry[]) {
    const first = met.get(pay.id);
    const sooner = !first || pay.at < first.at || (pay.at === first.at && pay.coins > first.coins);
    if (sooner) met.set(pay.id, pay);
  }
  return [...met.values()].sort((a, b) => a.at - b.at || (a.id < b.id ? -1 : 1));
}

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
