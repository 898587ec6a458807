// The one door that every ending goes out through, whoever ends the session.
import { board } from '../base/board.ts';
import { persistSess, sess, setSess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, closeTakeover } from '../frame/sheets.ts';
import { forgetRunning } from '../tasks/day-plan.ts';
import { webSessionCardSoon } from './card.ts';
import { stopTimer } from './clock.ts';
import { cancelHold } from './hold.ts';
import { publishEnd } from './shared.ts';
import { quietSound } from './stand.ts';
import { releaseWake } from './wake.ts';

/** After the reward has landed: on a phone this can switch to another app for a moment. */
const FOCUS_OFF_MS = 1500;

/** Questions that were about the session. */
const ABOUT_IT = ['pause', 'finish', 'howlong', 'vn', 'sesscheck', 'sessask'] as const;

/** Takes the session off this device; `after` runs once its screen has gone. Nobody else is told. */
export function letGo(after?: () => void): void {
  stopTimer();
  cancelHold();
  quietSound(true);
  quietly(() => window.dispatchEvent(new Event('tolvek:session')));
  quietly(() => forgetRunning(String(sess?.taskId)));
  setSess(null);
  persistSess();
  releaseWake();
  webSessionCardSoon();
  setTimeout(() => {
    if (!sess) quietly(() => board.focusOff?.());
  }, FOCUS_OFF_MS);
  for (const key of ABOUT_IT) closeOverlay(key);
  closeTakeover('sessroot', after);
  quietly(() => board.paintSessMini?.());
}

/** From here on the session is in the record, and must not be found running by the next start of the page. */
export function saveBooked(): void {
  S.activeSess = null;
  save();
  quietly(() => board.reconcileScores?.());
}

/** Ends the session on every device of the person. What it came to is recorded by now. */
export function closeSession(after?: () => void): void {
  if (!sess) return;
  void publishEnd();
  letGo(after);
  save();
}
