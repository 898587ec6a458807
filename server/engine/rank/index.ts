// What to do now: the functions the engine offers under "rank.".

export { defer, fit, friction, learned, reason } from './fit.ts';
export { blocking, fits, order, queue } from './queue.ts';
export { spread } from './spread.ts';
