// Moments pass by themselves: the lamp, the coins, a new rank. What follows one waits until it has gone, in its turn.
import { quietly } from './quietly.ts';

const LOOK_MS = 150;
const MOMENTS = '#juice, .reward, #lightscrim';

const waiting: (() => void)[] = [];

function next(): void {
  if (!document.querySelector(MOMENTS)) {
    const run = waiting.shift();
    if (run) quietly(run);
  }
  if (waiting.length) setTimeout(next, LOOK_MS);
}

export function afterMoments(run: () => void): void {
  waiting.push(run);
  if (waiting.length === 1) next();
}
