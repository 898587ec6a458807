// Too much right now: for a while this device keeps still.
import { oncePerPaint } from '../base/once.ts';
import { demoOn } from './demo.ts';
import { dev, setDev } from './device.ts';
import type { Instant } from './plain.ts';

export const CALM_MS = 2 * 3_600_000;

type Calm = { until: Instant } | null;

/** The demonstration writes nothing on the device. */
let calmMem: Calm = null;

export const calmEnds = (): Instant => {
  const until = (demoOn() ? calmMem : dev().calm)?.until;
  // A clock that was set back since must not hold the screen for days.
  return typeof until === 'number' && until - Date.now() <= CALM_MS ? until : 0;
};

/** Asked by everything that shows a reward, sounds or moves. */
export const calmOn = oncePerPaint((): boolean => calmEnds() > Date.now());

export function setCalm(calm: Calm): void {
  if (demoOn()) calmMem = calm;
  else setDev({ calm });
}
