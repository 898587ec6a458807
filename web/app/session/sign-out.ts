// Signing out in the middle of a session: what was worked is booked and paid, the rest goes back into the plan, and the
// person's other devices hear that it is over while this one may still say so.
import { signOut, signOutEverywhere, type Where } from '../account/sign-out.ts';
import { sess } from '../core/running.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { endedAfter } from './awake.ts';
import { completeSession } from './finish.ts';
import { continueLater } from './later.ts';
import { laterOffered } from './rest.ts';
import { allTold } from './shared.ts';

export async function endAndSignOut(where: Where): Promise<void> {
  closeOverlay('outsess');
  endedAfter();
  if (sess && !sess.overtime && laterOffered()) continueLater();
  else completeSession();
  await allTold();
  await (where === 'here' ? signOut() : signOutEverywhere());
}
