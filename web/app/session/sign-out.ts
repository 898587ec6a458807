// Signing out in the middle of a session: what was worked is booked and paid, the rest goes back into the plan, and the
// person's other devices hear that it is over while this one may still say so.
import { signOut, signOutEverywhere, type Where } from '../account/sign-out.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { endedAfter } from './awake.ts';
import { countSitting } from './finish-ask.ts';
import { allTold } from './shared.ts';

export async function endAndSignOut(where: Where): Promise<void> {
  closeOverlay('outsess');
  endedAfter();
  countSitting();
  await allTold();
  await (where === 'here' ? signOut() : signOutEverywhere());
}
