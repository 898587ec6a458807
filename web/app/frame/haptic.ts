// Every buzz goes through here: the device bridge decides what it becomes, and without one it is the browser's own.
import { board } from '../base/board.ts';
import { quietly } from './quietly.ts';

/** Browsers let a page buzz only once somebody has touched it, and complain of one that tries before. */
const touched = (): boolean => navigator.userActivation?.hasBeenActive !== false;

/** Milliseconds, or a pattern of buzz and rest. */
export function haptic(ms: number | number[]): void {
  quietly(() => (board.buzz ? board.buzz(ms) : touched() && navigator.vibrate?.(ms)));
}
