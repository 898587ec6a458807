// What sky the harbour stands under at a moment: one reading for the picture and for the room's window, so they
// never show different weather. It follows the scenery clock; a page without it goes by the local hour.
import type { Sky, SkyMix } from '../../lib/globals.d.ts';
import { blendLch, lchText, readLch } from '../../lib/oklch.ts';
import { harbourWeather, type WeatherKind } from './weather.ts';

interface HarbourSky {
  /** How strongly the lighthouse's wash shows. */
  glow: number;
  /** The band over the horizon, at dawn and dusk. */
  sunset: string | null;
  /** Top to bottom. The top one is the page's darkest in every sky, so that a header on it always reads. */
  bands: readonly [string, string, string, string];
}

const HARBOUR_SKIES: Record<Sky, HarbourSky> = {
  night: {
    glow: 1,
    sunset: null,
    bands: ['var(--depth)', 'oklch(0.195 0.040 262)', 'oklch(0.205 0.042 258)', 'oklch(0.215 0.040 252)'],
  },
  dawn: {
    glow: 0.7,
    sunset: 'oklch(0.600 0.075 45)',
    bands: ['var(--depth)', 'oklch(0.245 0.050 260)', 'oklch(0.330 0.055 256)', 'oklch(0.430 0.052 248)'],
  },
  day: {
    glow: 0.45,
    sunset: null,
    bands: ['var(--depth)', 'oklch(0.300 0.055 252)', 'oklch(0.420 0.060 245)', 'oklch(0.520 0.058 240)'],
  },
  dusk: {
    glow: 0.85,
    sunset: 'oklch(0.570 0.090 30)',
    bands: ['var(--depth)', 'oklch(0.230 0.048 268)', 'oklch(0.290 0.062 282)', 'oklch(0.360 0.070 288)'],
  },
};

/** Where each band of sky ends; the last at the waterline. */
export const HARBOUR_SKY_STOPS = [108, 176, 224, 267] as const;

/** Cut like paper: each band's upper edge is a bank of distant air, and the next one overlaps it. */
export const HARBOUR_BAND_EDGES = [
  'M-4 -4H397V120',
  'M-4 113H0Q38 106 74 108T138 111Q176 113 206 107T274 103Q312 101 340 106T393 109H397V188',
  'M-4 174H0Q26 168 58 172T112 179Q150 183 186 178T246 171Q290 166 326 172T393 178H397V236',
  'M-4 228H0Q34 222 70 224T130 221Q168 217 204 221T280 226Q330 229 393 222H397V268',
] as const;
/** All the sky below the top band. */
export const HARBOUR_AIR = `${HARBOUR_BAND_EDGES[1].slice(0, -4)}V268H-4Z`;

const skyNamed = (name: unknown): name is Sky =>
  typeof name === 'string' && Object.hasOwn(HARBOUR_SKIES, name);

/** A sky by its name; anything else is drawn as dusk. */
export const harbourSkyOf = (name: unknown): HarbourSky => HARBOUR_SKIES[skyNamed(name) ? name : 'dusk'];

const HARBOUR_DAY_MS = 86_400_000;
const MIN = 60_000;

interface HarbourSunTimes {
  rise: number;
  set: number;
}

export interface SunPosition {
  /** The sun; otherwise it is the moon. */
  up: boolean;
  /** How far across the day, or the night. */
  f: number;
  x: number;
  y: number;
}

export interface HarbourSkyReading {
  sky: Sky;
  /** Only while the scenery clock is on the page. */
  mix?: SkyMix;
  kind: WeatherKind;
  sun: SunPosition;
  /** A weather reading was used. */
  live: boolean;
}

type Moment = number | string | Date;

/** The sky by the local hour alone. */
export function harbourSkyId(at?: Moment | null): Sky {
  const hour = (at == null ? new Date() : new Date(at)).getHours();
  const h = Number.isNaN(hour) ? 20 : hour;
  if (h < 5 || h >= 21) return 'night';
  if (h < 8) return 'dawn';
  return h < 17 ? 'day' : 'dusk';
}

export function harbourSkyFrom(now: number, { rise, set }: HarbourSunTimes): Sky {
  if (now < rise - 40 * MIN || now > set + 45 * MIN) return 'night';
  if (now < rise + 60 * MIN) return 'dawn';
  return now > set - 75 * MIN ? 'dusk' : 'day';
}

/** Without the scenery clock: the weather's sun on the right day, or a notional day. */
export function harbourSunTimes(
  now: number,
  wx?: { rise: number | null; set: number | null } | null,
): HarbourSunTimes {
  const { rise, set } = wx ?? {};
  if (rise && set && rise > 0 && set > rise && set - rise < HARBOUR_DAY_MS) {
    const days = Math.round((now - (rise + set) / 2) / HARBOUR_DAY_MS) * HARBOUR_DAY_MS;
    return { rise: rise + days, set: set + days };
  }
  return { rise: new Date(now).setHours(6, 30, 0, 0), set: new Date(now).setHours(19, 0, 0, 0) };
}

/** Both bodies rise on the right, behind the headland, and go down into the sea on the left. */
export function harbourSunAt(now: number, { rise, set }: HarbourSunTimes): SunPosition {
  const up = now >= rise && now <= set;
  const from = up ? rise : now > set ? set : set - HARBOUR_DAY_MS;
  const to = up ? set : now > set ? rise + HARBOUR_DAY_MS : rise;
  const f = Math.min(1, Math.max(0, (now - from) / Math.max(1, to - from)));
  return { up, f, x: Math.round(372 - 351 * f), y: Math.round(250 - 104 * Math.sin(Math.PI * f)) };
}

/** `at` is the moment to show; `plain` shows no weather, for a card that must not tell where somebody is. */
export function harbourSkyNow(at?: Moment | null, plain = false): HarbourSkyReading {
  const given = at == null ? Number.NaN : new Date(at).getTime();
  let now = Number.isNaN(given) ? Date.now() : given;
  const wx = plain ? null : harbourWeather();
  const kind = wx?.kind ?? 'clear';
  const clock = globalThis.TOLVEK_SKY;
  if (clock) {
    if (at == null && !plain) now = clock.heldAt() ?? now;
    const scene = clock.scene(now, wx?.rise, wx?.set);
    return { sky: scene.sky, mix: scene.mix, kind, sun: harbourSunAt(now, scene), live: !!wx };
  }
  const sun = harbourSunTimes(now, wx);
  const sky = wx ? harbourSkyFrom(now, sun) : harbourSkyId(at);
  return { sky, kind, sun: harbourSunAt(now, sun), live: !!wx };
}

/** What is no plain colour, such as a property of the page, changes at half way. */
export function harbourMixColour(a: string, b: string, f: number): string {
  if (!(f > 0) || a === b) return a;
  if (f >= 1) return b;
  const [from, to] = [readLch(a), readLch(b)];
  if (!from || !to) return f < 0.5 ? a : b;
  return lchText(blendLch(from, to, f));
}

interface PlateColours {
  bands: string[];
  sunset: string | null;
  /** The sunset band's strength. */
  glow: number;
}

export function harbourPlateColours(sky: string, mix?: SkyMix | null): PlateColours {
  const a = harbourSkyOf(mix && skyNamed(mix.a) ? mix.a : sky);
  const b = mix && skyNamed(mix.b) ? HARBOUR_SKIES[mix.b] : a;
  const f = mix ? mix.f : 0;
  const bands = a.bands.map((band, i) => harbourMixColour(band, b.bands[i]!, f));
  if (a.sunset && b.sunset) return { bands, sunset: harbourMixColour(a.sunset, b.sunset, f), glow: 1 };
  if (a.sunset) return { bands, sunset: a.sunset, glow: 1 - f };
  return { bands, sunset: b.sunset, glow: b.sunset ? f : 0 };
}
