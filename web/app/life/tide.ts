// The tide: a few coins for coming back, out of the momentum that was there already. It never asks for anything.
import { plural, t } from '../base/words.ts';
import { tideOn } from '../core/flags.ts';
import { lockedBy } from '../core/lease.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { focusBusy } from '../frame/busy.ts';
import { earn } from '../rewards/earn.ts';
import { showPaid } from '../rewards/reward.ts';
import { rhythmRate } from '../rewards/start-days.ts';

/** The most coins of one tide, after so many hours and with a start on each of fourteen days. */
const FLOOD_MAX = 10;
const FLOOD_HOURS = 48;
const FLOOD_DAYS = 14;

interface TideDue {
  coins: number;
  hours: number;
  momentum: number;
}

const leftAt = (): number => Math.max(Number(S.lastSessionEnd) || 0, Number(S.tideAt) || 0);

/** What coming back now pays. */
export function floodDue(): TideDue {
  const since = leftAt();
  if (!since) return { coins: 0, hours: 0, momentum: 0 };
  const hours = Math.min(FLOOD_HOURS, Math.max(0, (Date.now() - since) / 3_600_000));
  const momentum = Math.min(FLOOD_DAYS, Math.max(0, Math.floor(rhythmRate())));
  const coins = Math.round(FLOOD_MAX * (momentum / FLOOD_DAYS) * (hours / FLOOD_HOURS));
  return { coins, hours: Math.round(hours), momentum };
}

/**
 * Pays it, and answers how much. Work on another device is no absence, and a save would take the account out of the hand
 * that holds it there.
 */
export function floodCollect(): number {
  if (!tideOn() || document.hidden || focusBusy() || lockedBy()) return 0;
  const { coins, hours } = floodDue();
  if (coins < 1) return 0;
  // Two devices that open before they hear of one another pay for the same absence.
  earn({ coins }, { what: `tide ${leftAt()}` });
  S.tideAt = Date.now();
  save({ edit: false });
  showPaid({ coins, msg: t('v2.tide.msg'), sub: plural('v2.tide.sub', hours) });
  return coins;
}
