// The scenery clock: which sky the harbour, the room's window and the page's edge stand under. One clock for
// all of them, so they can't disagree; the theme and everything that is read keep out of it.
import type { Sky, SkyLibrary, SkyMix, SkyPhase, SkyScene, SunTimes } from './globals.d.ts';
import { blendLch, type Lch, lchText } from './oklch.ts';

const MIN = 60_000;
const DAY = 86_400_000;
/** A kept weather reading places the sun for six hours. */
const FRESH = 21_600_000;

const SKIES: readonly Sky[] = ['night', 'dawn', 'day', 'dusk'];
const PHASES: readonly SkyPhase[] = ['midnight', 'dawn', 'morning', 'day', 'golden', 'dusk'];

/**
 * Each colour is lightness, chroma and hue; `light` is the daylight from 0 to 1 that `scene`
 * blends alongside them. The day's glow has no chroma, so its hue shows only in blends.
 */
const AMBIENT: Record<Sky, { sky: Lch; glow: Lch; light: number }> = {
  night: { sky: [0.3, 0.06, 275], glow: [0.86, 0.035, 265], light: 0 },
  dawn: { sky: [0.8, 0.09, 45], glow: [0.97, 0.04, 60], light: 0.55 },
  day: { sky: [0.86, 0.07, 230], glow: [1, 0, 90], light: 1 },
  dusk: { sky: [0.62, 0.12, 20], glow: [0.95, 0.05, 40], light: 0.4 },
};

/**
 * Null, zero, a negative number and NaN all mean the present, so `heldAt` can hand on its null as
 * it is.
 */
const moment = (now: unknown) => (typeof now === 'number' && now > 0 ? now : Date.now());

/**
 * Sun times for the day around `now`. A reading is used only if both instants are positive, sunset
 * follows sunrise and less than a day lies between them; otherwise sunrise is 6:00 and sunset
 * 19:00 on the local date, with `live` false.
 */
function times(now: number | null | undefined, rise?: number | null, set?: number | null): SunTimes {
  const at = moment(now);
  if (rise && set && rise > 0 && set > rise && set - rise < DAY) {
    // Whole days: a morning's reading places tonight, too.
    const days = Math.round((at - (rise + set) / 2) / DAY) * DAY;
    return { rise: rise + days, set: set + days, live: true };
  }
  const hour = (h: number) => new Date(at).setHours(h, 0, 0, 0);
  return { rise: hour(6), set: hour(19), live: false };
}

/**
 * Moments at which a sky is fully reached, in rising order, which `mixAt` relies on. Two
 * neighbours with the same sky hold it: by the fixed hours dawn stands from 6:00 to 7:00, day from
 * 8:00 to 16:00 and dusk from 18:30 to 19:30.
 */
function keyframes(t: { rise: number; set: number }): [number, Sky][] {
  const frames: [number, Sky][] = [
    [t.rise - 60 * MIN, 'night'],
    [t.rise, 'dawn'],
    [t.rise + 60 * MIN, 'dawn'],
    [t.rise + 120 * MIN, 'day'],
    [t.set - 180 * MIN, 'day'],
    [t.set - 30 * MIN, 'dusk'],
    [t.set + 30 * MIN, 'dusk'],
    [t.set + 120 * MIN, 'night'],
  ];
  // A short day squeezes them and keeps their order.
  let last = Number.NEGATIVE_INFINITY;
  // Each frame is moved up to the latest one before it. With the sun up from 10:00 to 12:00, the
  // day's end would fall at 9:00 and is moved to 12:00, where day begins.
  for (const frame of frames) last = frame[0] = Math.max(frame[0], last);
  return frames;
}

function mixAt(now: number, t: { rise: number; set: number }): SkyMix {
  const frames = keyframes(t);
  for (let i = 1; i < frames.length; i++) {
    const [from, a] = frames[i - 1]!;
    const [to, b] = frames[i]!;
    // Exactly on the first frame the answer is plain night, not a blend towards dawn with a share
    // of 0.
    if (i === 1 && now <= from) break;
    // A span includes its start but not its end, so one without length never matches and the
    // division below can't be by zero.
    if (now < from || now >= to) continue;
    // The share eases in and out: a quarter of the way gives 0.0625 × 2.5 = 0.156, halfway gives
    // 0.5.
    const x = (now - from) / (to - from);
    return { a, b, f: x * x * (3 - 2 * x) };
  }
  return { a: 'night', b: 'night', f: 0 };
}

/**
 * The tests run in order, and each relies on the earlier ones having failed. On a day from 10:00
 * to 12:00, dawn lasts until 11:00, morning and day drop out, golden runs to 11:30 and dusk to
 * 14:00.
 */
function phaseAt(now: number, { rise, set }: { rise: number; set: number }): SkyPhase {
  if (now < rise - 60 * MIN || now >= set + 120 * MIN) return 'midnight';
  if (now < rise + 60 * MIN) return 'dawn';
  if (now < Math.min(rise + 300 * MIN, set - 180 * MIN)) return 'morning';
  if (now < set - 180 * MIN) return 'day';
  return now < set - 30 * MIN ? 'golden' : 'dusk';
}

function scene(now?: number | null, rise?: number | null, set?: number | null): SkyScene {
  // Settled once, so that the sun times, the blend and the phase all belong to the same instant
  // even when the clock is read.
  const at = moment(now);
  const t = times(at, rise, set);
  const mix = mixAt(at, t);
  const [a, b] = [AMBIENT[mix.a], AMBIENT[mix.b]];
  const clock = new Date(at);
  return {
    phase: phaseAt(at, t),
    sky: mix.f < 0.5 ? mix.a : mix.b,
    mix,
    daylight: Math.round((a.light + (b.light - a.light) * mix.f) * 1000) / 1000,
    skyColour: lchText(blendLch(a.sky, b.sky, mix.f)),
    glowColour: lchText(blendLch(a.glow, b.glow, mix.f)),
    localMinutes: clock.getHours() * 60 + clock.getMinutes(),
    ...t,
  };
}

/** A stored record; what can't be read holds nothing. */
function kept(key: string): Record<string, unknown> {
  try {
    const record: unknown = JSON.parse(localStorage.getItem(key) ?? '');
    // JSON can also hold null, a number or a string; those become an empty record, so callers can
    // look up fields without a check.
    return record && typeof record === 'object' ? (record as Record<string, unknown>) : {};
  } catch {
    return {};
  }
}

/**
 * The moment at which the scenery is held still, or null when it follows the clock. A stored
 * moment alone isn't enough: `sceneryStill` must be exactly true.
 */
function heldAt(): number | null {
  const device = kept('tolvek.device.v1');
  const at = device['sceneAt'];
  return device['sceneryStill'] === true && typeof at === 'number' && at > 0 ? at : null;
}

/**
 * A sunrise or sunset from the caller takes precedence over the stored reading, even if only one
 * is given; `times` then falls back to the fixed hours.
 */
function current(rise?: number | null, set?: number | null): SkyScene {
  if (rise == null && set == null && kept('tolvek.device.v1')['weatherOff'] !== true) {
    const weather = kept('tolvek.weather.v1');
    const at = weather['at'];
    // Age is measured against the real clock, not the held moment; `times` moves the reading to
    // the held day by whole days.
    if (typeof at === 'number' && Date.now() - at < FRESH) {
      const instant = (v: unknown) => (typeof v === 'number' ? v : null);
      return scene(heldAt(), instant(weather['rise']), instant(weather['set']));
    }
  }
  return scene(heldAt(), rise, set);
}

function paint(el?: HTMLElement | null, sc?: SkyScene | null): void {
  // Without an element or a scene nothing is written, and what was painted before stays.
  if (!el || !sc) return;
  el.setAttribute('data-scene', sc.phase);
  el.style.setProperty('--scene-sky', sc.skyColour);
  el.style.setProperty('--scene-glow', sc.glowColour);
  el.style.setProperty('--scene-light', String(sc.daylight));
}

export const sky: SkyLibrary = {
  SKIES,
  PHASES,
  scene,
  times,
  keyframes,
  mixAt,
  phaseAt,
  current,
  heldAt,
  paint,
};
// Importing the module also sets this global, so code that doesn't import it reaches the same
// object.
globalThis.TOLVEK_SKY = sky;
