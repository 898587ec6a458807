// How much somebody has in them: what they said of it lately, and a night that was too short.

import { S } from '../core/state.ts';
import { wbOn } from '../core/wellbeing.ts';
import { shortNight } from './sleep-plan.ts';

const HOUR_MS = 3_600_000;
/** An answer holds this long: what was said this morning says little about the evening. */
const LOW_H = 2;
const HIGH_H = 3;

const since = (): number => Date.now() - (S.energy?.at ?? 0);

const said = (level: string, hours: number): boolean =>
  S.energy?.level === level && since() < hours * HOUR_MS;

/** Said so, or a short night that nobody contradicted. */
export function energyLow(): boolean {
  if (!wbOn()) return false;
  if (S.energy && since() < LOW_H * HOUR_MS) return said('low', LOW_H);
  return shortNight();
}

export const energyHigh = (): boolean => wbOn() && said('high', HIGH_H);

/** Low because of the night, not because somebody said so. */
export const lowByNight = (): boolean => !said('low', LOW_H) && shortNight();
