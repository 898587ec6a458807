// Whether there is a way to the server. Nearly everything works without: being offline is a state, not an error.

import { board } from '../../base/board.ts';
import { setLockedBy } from '../lease.ts';

let netDown = false;

/** Whatever needs the server asks this first. */
export const offline = (): boolean => netDown || globalThis.navigator?.onLine === false;

/** What the screen was last drawn for: the browser's own flag has changed before it tells. */
let drawn = offline();

export function setNet(down: boolean): void {
  netDown = down;
  if (offline() === drawn) return;
  drawn = offline();
  // Who else is in charge can't be known any more, so nobody is kept from working.
  if (drawn) setLockedBy(null);
  board.paintSync?.(offline() ? 'offline' : 'idle');
  board.render?.();
}

/** Why work stays on this device though there is a network: the copy has grown too large, or no save gets in. */
type Held = 'tooLarge' | 'refused' | null;
export let heldBack: Held = null;

export function setHeld(why: Held): void {
  if (why === heldBack) return;
  heldBack = why;
  board.render?.();
}
