// The balance is never kept for its own sake: it is what was ever earned, less the price of everything owned. Both
// only grow, so two devices cannot disagree about it.

import { balance } from './records/shop.ts';
import { S } from './state.ts';

/** After every change of `earned` or `owned`. The caller saves. */
export const recountCoins = (): number => (S.coins = balance(S.earned, S.owned));
