// The one place where the harbour's state is worked out. The picture reads it, and so does every sentence that says
// in words what the picture shows. Nothing of it is stored.
import type { Sky, SkyMix } from '../../lib/globals.d.ts';
import { oncePerPaint } from '../base/once.ts';
import { ghostOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { daysShownUp } from '../progress/series.ts';
import { rankIndex } from '../rewards/ranks.ts';
import { type SeasonId, seasonNow } from '../rewards/season.ts';
import { rhythmRate, sessionsToday } from '../rewards/start-days.ts';
import { homeIndex } from './homes.ts';
import { harbourSkyNow, type SunPosition } from './sky.ts';
import type { WeatherKind } from './weather.ts';
import { HARBOUR_PLOT_DAYS, HARBOUR_SLOTS } from './world.ts';

export interface HarbourStateRecord {
  sky: Sky;
  mix: SkyMix | null;
  weather: WeatherKind;
  sun: SunPosition;
  /** Plots that stand, 1 to 5. */
  built: number;
  /** Their windows. */
  capacity: number;
  /** Today's sittings, as many as there are windows. */
  lights: number;
  /** Today's sittings, all of them. */
  earned: number;
  /** The rank's place, from 0. */
  reach: number;
  /** Days with a start in the last fourteen. */
  momentum: number;
  /** Days shown up; 0 while they open no plots. */
  shown: number;
  /** The next plot, and the days it still needs. */
  next: { slot: string; need: number } | null;
  season: SeasonId;
}

type Moment = number | string | Date;

/** A reading that fails gives its floor: the record is always whole. */
const counted = (read: () => number, most = Number.MAX_SAFE_INTEGER): number =>
  Math.min(most, Math.max(0, Math.floor(Number(quietly(read)) || 0)));

function stateAt(at?: Moment | null, plain = false): HarbourStateRecord {
  const plots = HARBOUR_SLOTS.length;
  let built = 1 + counted(homeIndex, plots - 1);
  let shown = 0;
  let next: HarbourStateRecord['next'] = null;
  if (ghostOn()) {
    shown = counted(daysShownUp);
    // The larger reading wins, so a building never disappears.
    built = Math.max(built, HARBOUR_PLOT_DAYS.filter((days) => shown >= days).length);
    const slot = HARBOUR_SLOTS[built];
    if (slot) next = { slot: slot.id, need: Math.max(1, HARBOUR_PLOT_DAYS[built]! - shown) };
  }
  const capacity = HARBOUR_SLOTS.slice(0, built).reduce((sum, s) => sum + s.windows.length, 0);
  const earned = counted(sessionsToday);
  const sky = harbourSkyNow(at, plain);
  return {
    sky: sky.sky,
    mix: sky.mix ?? null,
    weather: sky.kind,
    sun: sky.sun,
    built,
    capacity,
    lights: Math.min(earned, capacity),
    earned,
    reach: counted(() => rankIndex(S.memory?.focusMin)),
    momentum: counted(rhythmRate, 14),
    shown,
    next,
    season: quietly(() => seasonNow().id) ?? 'steady',
  };
}

const stateNow = oncePerPaint(() => stateAt());

/** `at` and `plain` reach the sky alone. */
export const harbourState = (at?: Moment | null, plain = false): HarbourStateRecord =>
  at == null && !plain ? stateNow() : stateAt(at, plain);
