// Whether there is a way to the server. Nearly everything works without: being offline is a state, not an error.

import { board } from '../../base/board.ts';

let netDown = false;

/** Whatever needs the server asks this first. */
export const offline = (): boolean => netDown || globalThis.navigator?.onLine === false;

export function setNet(down: boolean): void {
  const was = offline();
  netDown = down;
  if (offline() === was) return;
  board.paintSync?.(offline() ? 'offline' : 'idle');
  board.render?.();
}
