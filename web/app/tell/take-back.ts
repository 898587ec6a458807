// "Undo", said after the bar that offers it has gone.
import { offerUndo, runUndo } from '../tasks/undo.ts';

let last: (() => void) | null = null;

/** What the last message changed can be taken back until the next, or until it has been paid for. */
export const mayTakeBack = (undo: (() => void) | null): void => {
  last = undo;
};

export function takeBack(): boolean {
  if (!last) return false;
  offerUndo('', last);
  last = null;
  runUndo();
  return true;
}
