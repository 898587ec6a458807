// How far things usually are: the plan leaves time for the way.
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';

const USUAL_TRIP = 15;

/** Minutes each way when nobody said anything of a trip. */
export function usualTrip(): number {
  const min = Math.round(S.errandTravel ?? USUAL_TRIP);
  return min >= 0 && min <= 120 ? min : USUAL_TRIP;
}

export function setUsualTrip(value: string): void {
  const min = Math.round(Number(value));
  if (!value.trim() || !(min >= 0 && min <= 120)) return;
  S.errandTravel = min;
  save();
}
