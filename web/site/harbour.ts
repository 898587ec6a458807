// The harbour and the end of a session for public pages: the application's own, drawn from a showcase account. No page
// loads it by itself.
import { harbourOn } from '../app/core/flags.ts';
import { replaceState } from '../app/core/state.ts';
import { type HarbourSceneOptions, harbourScene } from '../app/harbour/scene.ts';
import { harbourSkyId } from '../app/harbour/sky.ts';
import { harbourState } from '../app/harbour/state.ts';
import { HARBOUR_CROPS } from '../app/harbour/world.ts';
import {
  isMilestoneDay,
  JUICE_MS,
  JUICE_STILL_MS,
  MILE_MS,
  sessionEndHold,
  sessionEndSequence,
} from '../app/session/lamp.ts';
import { FULL, type Shown, showcase } from './showcase.ts';

let shown: Shown = { ...FULL };

/** The showcase of this very day: the page may have been open since yesterday. */
const today = (): void => replaceState(showcase(shown));
today();

export const TOLVEK_HARBOUR = {
  /** Never with the weather of where somebody is. */
  harbourScene(opts: HarbourSceneOptions = {}) {
    today();
    return harbourScene({ ...opts, plainSky: true });
  },
  harbourState() {
    today();
    return harbourState(null, true);
  },
  harbourOn,
  harbourSkyId,
  sessionEndSequence,
  sessionEndHold,
  isMilestoneDay,
  HARBOUR_CROPS,
  JUICE_MS,
  JUICE_STILL_MS,
  MILE_MS,
  setState(to?: Shown): void {
    if (to) shown = { built: to.built, lights: to.lights, reach: to.reach };
  },
  state: (): Shown => ({ ...shown }),
};
Object.assign(globalThis, { TOLVEK_HARBOUR });
