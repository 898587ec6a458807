// Whether somebody is in the middle of a session: then nothing reloads, interrupts or offers more work.
import { board } from '../base/board.ts';
import { S } from '../core/state.ts';
import { quietly } from './quietly.ts';

/** A session runs on another device of the account, and none here. */
export const sessionElsewhere = (): boolean =>
  !S.activeSess && Boolean(quietly(() => board.othersOn?.().length));

export const focusBusy = (): boolean => Boolean(S.activeSess) || sessionElsewhere();
