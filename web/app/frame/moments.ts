// What comes after a sitting comes one thing at a time: the lamp, the coins, a new rank, a line of text and the
// questions that end a day or a chapter. What follows waits until that has gone, in its turn.
import { quietly } from './quietly.ts';

const LOOK_MS = 150;
const MOMENTS = '#juice, .reward, #lightscrim, .toast.show, #restsheet, #pgssheet';

const waiting: (() => void)[] = [];

const showing = (): boolean => !!document.querySelector(MOMENTS);
export const momentsAhead = (): boolean => waiting.length > 0 || showing();

function next(): void {
  if (!showing()) {
    const run = waiting.shift();
    if (run) quietly(run);
  }
  if (waiting.length) setTimeout(next, LOOK_MS);
}

export function afterMoments(run: () => void): void {
  waiting.push(run);
  if (waiting.length === 1) next();
}
