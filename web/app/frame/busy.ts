// Whether somebody is in the middle of a session: then nothing reloads, interrupts or offers more work.
import { othersOn } from '../core/live-session.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { anyOverlayOpen } from './sheets.ts';

/** A session runs on another device of the account, and none here. */
export const sessionElsewhere = (): boolean => !S.activeSess && othersOn().length > 0;

export const focusBusy = (): boolean => Boolean(S.activeSess) || sessionElsewhere();

function writing(): boolean {
  const at = document.activeElement;
  return at instanceof HTMLElement && at.matches('input, textarea, select, [contenteditable]');
}

/** Nothing lies over the screen, a session neither, and nobody is writing. */
export const handsFree = (): boolean => (!sess || !!sess.min) && !anyOverlayOpen() && !writing();

/** The page may be loaded again: nobody is in a session either. */
export const quiet = (): boolean => !sess && !focusBusy() && handsFree();
