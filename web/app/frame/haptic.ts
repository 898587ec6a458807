// Every buzz goes through here: the device bridge decides what it becomes, and without one it is the browser's own.
import { board } from '../base/board.ts';
import { quietly } from './quietly.ts';

/** Milliseconds, or a pattern of buzz and rest. */
export function haptic(ms: number | number[]): void {
  quietly(() => (board.buzz ? board.buzz(ms) : navigator.vibrate?.(ms)));
}
