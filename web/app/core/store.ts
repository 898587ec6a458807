// Recording a change. Write in place on S, then choose: `save` for an edit, `persistLocal` for what was worked out or
// concerns this device alone, and after that `pushSoon` when other devices must see it.

import { board } from '../base/board.ts';
import { coerce } from './coerce.ts';
import { token } from './device.ts';
import { persistLocal, stillMine } from './disk.ts';
import { unsent } from './known.ts';
import { cancelPush, pushIn } from './push.ts';
import { markClean, stampEdits } from './stamps.ts';
import { replaceState, S, type State } from './state.ts';

export { persistLocal } from './disk.ts';

/** A burst of saves is gathered this long. Short: a change has to be out before the device is put away. */
const PUSH_WAIT_MS = 600;

/** Sends the state soon, as it is: no new revision, no reminders. */
export function pushSoon(): void {
  if (token()) pushIn(PUSH_WAIT_MS, () => stillMine() && board.pushCloud?.());
}

function schedulePush(): void {
  try {
    board.remindAll?.();
  } catch {
    // Reminders never hold a push back.
  }
  pushSoon();
}

/**
 * Records an edit: stamps what changed, stores it, lays reminders again and pushes. With `edit` false the change was
 * worked out by the application: other devices get it, and nobody's edit of the same record loses to it. When nothing
 * changed, nothing is pending afterwards either.
 */
export function save({ edit = true } = {}): void {
  stampEdits(edit);
  persistLocal();
  // A class just added must not be planned over.
  globalThis.TOLVEK_ENGINE?.forgetDays();
  if (unsent()) schedulePush();
  else board.remindAll?.();
}

/** Sends what is pending at once: a phone suspends the page moments after it leaves the screen. */
export function flushPending(): void {
  if (!token() || !unsent() || !stillMine()) return;
  cancelPush();
  board.pushCloud?.({ leaving: true });
}

/** Replaces the whole state at once: one seeded part by part could be drawn half made. */
export function setState(next: unknown): State {
  replaceState(coerce(next));
  markClean();
  return S;
}
