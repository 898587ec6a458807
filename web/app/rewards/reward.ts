// Paying somebody, and showing that it happened.
import { board } from '../base/board.ts';
import { save } from '../core/store.ts';
import { paintCoins } from '../frame/render.ts';
import { earn, type For } from './earn.ts';
import type { Pay } from './pay.ts';
import { type Rewarded, seasonCoins } from './season.ts';

export interface Reward extends Partial<Pay> {
  msg: string;
  sub?: string;
  surprise?: boolean;
}

/** The moment alone, for what has been paid already. */
export function showPaid({ coins = 0, msg, sub = '', surprise = false }: Reward): void {
  paintCoins(true);
  board.showReward?.(coins, msg, sub, surprise);
  board.haptic?.(surprise ? [12, 40, 18] : 14);
}

type Given = Reward & For & { kind?: Rewarded };

/** Pays at once, for a moment that is shown later. A `kind` pays what the season makes of it. */
export function payNow({ kind, what, day, ...given }: Given): Reward {
  const { coins = 0, xp = 0 } = given;
  const paid = kind ? seasonCoins(coins, kind) : coins;
  earn({ coins: paid, xp }, { ...(what && { what }), ...(day && { day }) });
  save();
  return { ...given, coins: paid };
}

/** Pays at once and shows it. */
export const reward = (given: Given): void => showPaid(payNow(given));
