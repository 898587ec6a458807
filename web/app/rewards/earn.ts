// Coins, points and the rare surprise.
import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { recountCoins } from '../core/coins.ts';
import { discoveryOn } from '../core/flags.ts';
import { uid } from '../core/ids.ts';
import type { Day } from '../core/plain.ts';
import { PAYS_MAX } from '../core/records/counted.ts';
import { present, S } from '../core/state.ts';
import type { Pay } from './pay.ts';

/** What a pay is for. */
export interface For {
  /** Says it, where another device could pay for the same: it is paid once. */
  what?: string;
  /** It counts among the sittings of that day. */
  day?: Day;
}

/** Pays. The caller saves. */
export function earn(pay: Partial<Pay>, { what = uid(), day }: For = {}): void {
  const pays = S.pays ?? [];
  if (pays.some(({ id }) => id === what)) return;
  const coins = Math.max(0, Math.round(pay.coins ?? 0));
  const xp = Math.max(0, Math.round(pay.xp ?? 0));
  S.pays = [...pays, { id: what, at: present(), coins, xp, ...(day && { day }) }].slice(-PAYS_MAX);
  S.earned += coins;
  S.xp += xp;
  recountCoins();
}

/**
 * What was paid already came to more in the end, and pays `all` in all: another device may have paid some of that. Gives
 * the coins that were still due.
 */
export function earnOn(all: Pay, what: string): number {
  const paid = S.pays?.find(({ id }) => id === what);
  if (!paid) return 0;
  const [coins, xp] = [Math.max(0, all.coins - paid.coins), Math.max(0, all.xp - paid.xp)];
  const now = { ...paid, coins: paid.coins + coins, xp: paid.xp + xp };
  S.pays = S.pays?.map((one) => (one === paid ? now : one)) ?? [];
  S.earned += coins;
  S.xp += xp;
  recountCoins();
  return coins;
}

/** It was not for anything after all. */
export function unearn(what: string): void {
  const paid = S.pays?.find(({ id }) => id === what);
  if (!paid || paid.back) return;
  const back = { id: what, at: paid.at, coins: 0, xp: 0, back: true };
  S.pays = S.pays?.map((one) => (one === paid ? back : one)) ?? [];
  const { dayCount } = S;
  if (paid.day && dayCount?.date === paid.day) S.dayCount = { ...dayCount, n: Math.max(0, dayCount.n - 1) };
  S.earned = Math.max(0, S.earned - paid.coins);
  S.xp = Math.max(0, S.xp - paid.xp);
  recountCoins();
}

/** The level that so many points make. Each spans a third more than the one before. */
export function levelFor(xp: number): { lv: number; into: number; need: number; floor: number } {
  let [lv, floor, need] = [1, 0, 100];
  while (xp >= floor + need) {
    floor += need;
    lv++;
    need = Math.round(need * 1.35);
  }
  return { lv, into: xp - floor, need, floor };
}

/** The harbour shows for the rest of the day that something turned up. */
function noteDiscovery(bonus: number): void {
  if (!discoveryOn()) return;
  S.discovery = { date: todayStr() };
  board.track?.('discovery_shown', { bonus });
}

const SURPRISE_CHANCE = 0.16;

/** About one roll in six pays something on top. */
export function rollSurprise(base: number): number {
  if (Math.random() >= SURPRISE_CHANCE) return 0;
  const bonus = base + 5 + 5 * Math.floor(Math.random() * 4);
  noteDiscovery(bonus);
  return bonus;
}

/**
 * Counts a day in the day streak: by the calendar, since a day can have 23 or 25 hours. What was begun before midnight
 * holds the streak of the day it was begun on.
 */
export function rollStreak(day = todayStr(), begun = day): void {
  const { count, last } = S.streak;
  if (last && last >= day) return;
  const before = addDayStr(day, -1);
  const held = last === before || (begun === before && last === addDayStr(begun, -1));
  S.streak = { count: held ? count + 1 : 1, last: day };
}
