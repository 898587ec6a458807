// The engine in a page of its own, as tests and benchmarks have it: the five globals and `TOLVEK_ENGINE_OPS`.

import { CHECKPOINT_STATES, HORIZON_DAYS, REPLAN_TEXT } from './constants.ts';
import type { Host } from './context.ts';
import { createEngine, FUNCTIONS } from './index.ts';

export const install = (target: object, host: Host): void => {
  const engine = createEngine(host);
  const ask = (fn: string, args: unknown[]): unknown => {
    const result = engine.call(fn, args);
    // A failed call becomes null here, so a caller cannot tell it from one that answered null. The
    // error itself is seen only by calling `TOLVEK_ENGINE_OPS` directly.
    return 'error' in result ? null : result.value;
  };
  // The wrappers come from the keys of `FUNCTIONS`, so a function added there shows up on its
  // global without a change here.
  const family = (name: keyof typeof FUNCTIONS): object =>
    Object.fromEntries(
      Object.keys(FUNCTIONS[name]).map((fn) => [fn, (...args: unknown[]) => ask(`${name}.${fn}`, args)]),
    );
  Object.assign(target, {
    TOLVEK_ENGINE_OPS: engine,
    TOLVEK_INTENT: { ...family('intent'), CHECKPOINT_STATES },
    TOLVEK_PLANNER: { ...family('planner'), HORIZON_DAYS },
    TOLVEK_MESSAGE: { ...family('message'), REPLAN_TEXT },
    TOLVEK_PLACE: family('place'),
    TOLVEK_RANK: family('rank'),
  });
};
