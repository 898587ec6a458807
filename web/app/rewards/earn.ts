// Coins, points and the rare surprise.
import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { discoveryOn } from '../core/flags.ts';
import { balance } from '../core/records/shop.ts';
import { S } from '../core/state.ts';
import type { Pay } from './pay.ts';

/** The balance is always worked out: what was ever earned, less the price of what is owned. */
export function recountCoins(): number {
  S.coins = balance(S.earned, S.owned);
  return S.coins;
}

/** Pays. The caller saves. */
export function earn({ coins, xp }: Partial<Pay>): void {
  S.earned += Math.max(0, Math.round(coins ?? 0));
  S.xp += Math.max(0, Math.round(xp ?? 0));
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
export function noteDiscovery(bonus: number): void {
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

/** Counts today in the day streak: by the calendar, since a day can have 23 or 25 hours. */
export function rollStreak(): void {
  const today = todayStr();
  if (S.streak.last === today) return;
  S.streak = { count: S.streak.last === addDayStr(today, -1) ? S.streak.count + 1 : 1, last: today };
}
