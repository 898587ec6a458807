// "Undo", said after the bar that offers it has gone.
import { offerUndo, runUndo } from '../tasks/undo.ts';

/** The changes of the last messages, the newest at the end. */
const changes: (() => void)[] = [];
const MOST = 10;

/** What a message changed can be taken back, and then what the one before it did, until it has been paid for. */
export const mayTakeBack = (undo: (() => void) | null): void => {
  if (!undo) changes.length = 0;
  else if (changes.push(undo) > MOST) changes.shift();
};

export function takeBack(): boolean {
  const last = changes.pop();
  if (!last) return false;
  offerUndo('', last);
  runUndo();
  return true;
}
