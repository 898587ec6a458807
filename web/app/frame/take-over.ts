// From the device that is in charge of the account to this one.
import { t } from '../base/words.ts';
import { setLockedBy } from '../core/lease.ts';
import { pushOnce } from '../core/sync/exchange.ts';
import { paintSync } from './net.ts';
import { render } from './render.ts';
import { closeOverlay } from './sheets.ts';
import { toast } from './toast.ts';

/** Makes this device the one in charge, with what the other one did: no laptop left open keeps anybody off their phone. */
export function takeCharge(): Promise<boolean> {
  if (setLockedBy(null)) render();
  paintSync('syncing');
  return pushOnce({ force: true });
}

export async function takeOver(): Promise<void> {
  closeOverlay('lock');
  const taken = await takeCharge();
  toast(t(taken ? 'success.deviceTakenOver' : 'errors.couldNotTakeOver'));
}
