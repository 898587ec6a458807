// Every buzz goes through here: the phone's own touch where an app lends it, else the browser's.
import { ask, can } from '../core/host.ts';
import { quietly } from './quietly.ts';

/** Browsers let a page buzz only once somebody has touched it, and complain of one that tries before. */
const touched = (): boolean => navigator.userActivation?.hasBeenActive !== false;

const vibrate = (how: number | number[]): void => {
  quietly(() => touched() && navigator.vibrate?.(how));
};

function buzz(ms: number): void {
  if (!(ms > 0)) return;
  if (!can('Haptics', 'impact')) {
    vibrate(ms);
    return;
  }
  const style = ms <= 15 ? 'LIGHT' : ms <= 40 ? 'MEDIUM' : 'HEAVY';
  void ask('Haptics', 'impact', { style }).then((answer) => answer === null && vibrate(ms));
}

/** Milliseconds, or a pattern of buzz and rest. 0 ends one. */
export const haptic = (ms: number | number[]): void =>
  typeof ms === 'number' && ms > 0 ? buzz(ms) : vibrate(ms);
