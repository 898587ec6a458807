// What the sky reading lays over the plate: sun, moon and stars, clouds behind the land, and what falls in front
// of it. The room's window shows the same sky at its own size.
import { motionStill } from '../frame/still.ts';
import { disc, stitchEl as el, line, path, randomFrom, rect, tenth } from './ink.ts';
import { HARBOUR_AIR, HARBOUR_SKY_STOPS, type HarbourSkyReading, harbourSkyOf } from './sky.ts';
import type { WeatherKind } from './weather.ts';
import { type HarbourShapeRecord, harbourShape } from './world.ts';

type Marks = Pick<HarbourSkyReading, 'sky' | 'kind' | 'sun'>;

/** How much of the sun or the moon comes through. */
export const harbourVeil = (kind: string): number => (kind === 'clear' ? 1 : kind === 'cloudy' ? 0.45 : 0.15);

/** x, y, radius, opacity: below the header and above the ridge. */
const HARBOUR_STARS = [
  [34, 128, 0.9, 0.7],
  [71, 164, 0.7, 0.5],
  [102, 121, 1.1, 0.8],
  [139, 188, 0.7, 0.45],
  [168, 142, 0.9, 0.6],
  [203, 117, 0.7, 0.5],
  [231, 171, 1, 0.7],
  [259, 133, 0.7, 0.5],
  [288, 196, 0.8, 0.5],
  [317, 150, 1.1, 0.75],
  [346, 119, 0.7, 0.55],
  [372, 178, 0.9, 0.6],
  [52, 204, 0.6, 0.4],
  [190, 207, 0.6, 0.4],
] as const;

/** A cloud's left foot and its scale, away from the lamp, the mast and the header. */
const HARBOUR_CLOUDS = [
  [26, 152, 1.1],
  [150, 126, 0.8],
  [318, 138, 0.9],
  [190, 178, 1],
  [80, 198, 1.3],
] as const;

const HARBOUR_CLOUD_COUNT: Record<WeatherKind, number> = {
  clear: 0,
  cloudy: 4,
  fog: 2,
  rain: 4,
  storm: 5,
  snow: 3,
};

/** How grey the sky turns: in the harbour, and in a window. */
const OVERCAST: Record<WeatherKind, readonly [harbour: number, window: number]> = {
  clear: [0, 0],
  cloudy: [0.16, 0.18],
  fog: [0.26, 0.34],
  rain: [0.28, 0.3],
  storm: [0.4, 0.44],
  snow: [0.2, 0.22],
};

const MOON = 'oklch(0.930 0.020 95)';
const STAR = 'oklch(0.930 0.020 250)';
const FLASH = 'oklch(0.960 0.010 250)';
const SNOW = 'oklch(0.970 0.005 250)';

const sunCore = (sky: string) => (sky === 'day' ? 'oklch(0.920 0.110 90)' : 'oklch(0.800 0.130 55)');
const grey = (sky: string) => (sky === 'night' ? 'oklch(0.180 0.010 260)' : 'oklch(0.470 0.012 250)');
const fogGrey = (sky: string) => (sky === 'night' ? 'oklch(0.460 0.010 255)' : 'oklch(0.820 0.010 250)');
const wet = (kind: string) => kind === 'rain' || kind === 'storm';

function cloudGrey(sky: string, kind: string, warm: boolean): string {
  if (sky === 'night') return 'oklch(0.300 0.018 260)';
  if (wet(kind)) return 'oklch(0.440 0.014 255)';
  return warm && (sky === 'dawn' || sky === 'dusk') ? 'oklch(0.540 0.040 35)' : 'oklch(0.740 0.012 250)';
}

export function harbourSun({ sky, kind, sun }: Marks): HarbourShapeRecord[] {
  const veil = harbourVeil(kind);
  const at = { cx: sun.x, cy: sun.y };
  const shape = (part: string, attrs: Record<string, string | number>) =>
    harbourShape('sky', 'circle', { 'data-part': part, ...attrs });
  if (sun.up) {
    const fill = sunCore(sky);
    return [
      shape('sun-glow', { ...at, r: 24, fill, opacity: (0.16 * veil).toFixed(3) }),
      shape('sun-glow', { ...at, r: 40, fill, opacity: (0.07 * veil).toFixed(3) }),
      shape('sun', { ...at, r: 10, fill, opacity: veil.toFixed(3) }),
    ];
  }
  const stars =
    sky === 'night' && kind === 'clear'
      ? HARBOUR_STARS.map(([cx, cy, r, opacity]) => shape('star', { cx, cy, r, fill: STAR, opacity }))
      : [];
  // The shade takes the colour of the band behind it: a crescent without a mask.
  const band = HARBOUR_SKY_STOPS.findIndex((stop) => sun.y < stop);
  const behind = harbourSkyOf(sky).bands[band < 0 ? 3 : band]!;
  return [
    ...stars,
    shape('moon', { ...at, r: 8, fill: MOON, opacity: veil.toFixed(3) }),
    shape('moon-shade', { cx: sun.x + 3.5, cy: sun.y - 2, r: 7, fill: behind }),
  ];
}

/** Four arcs on a flat base, starting at the left foot. */
function harbourCloudPath(x: number, y: number, k: number): string {
  const arcs = [
    [9, 8, -11],
    [13, 22, -6],
    [10, 17, 5],
    [8, 3, 12],
  ] as const;
  const by = (n: number) => tenth(n * k);
  return `M${x} ${y}${arcs.map(([r, dx, dy]) => `a${by(r)} ${by(r)} 0 0 1 ${by(dx)} ${by(dy)}`).join('')}Z`;
}

export function harbourWeatherSky({ sky, kind }: Marks): HarbourShapeRecord[] {
  if (kind === 'clear') return [];
  const overcast = harbourShape('sky', 'path', {
    'data-part': 'overcast',
    d: HARBOUR_AIR,
    fill: grey(sky),
    opacity: OVERCAST[kind][0],
  });
  // Long and low, as clouds lie over a horizon: the same outline laid flat, its paler body over a longer foot.
  const clouds = HARBOUR_CLOUDS.slice(0, HARBOUR_CLOUD_COUNT[kind]).flatMap(([x, y, k], i) =>
    [
      [3.1, 0.34, 0.5],
      [2, 0.6, 1],
    ].map(([wide, tall, strength], n) =>
      harbourShape('sky', 'path', {
        'data-part': 'cloud',
        d: harbourCloudPath(0, 0, k),
        transform: `matrix(${i % 2 ? -wide! : wide} 0 0 ${tall} ${x + (n ? 0 : -18) + (i % 2 ? 90 * k : -14)} ${y})`,
        fill: cloudGrey(sky, kind, true),
        opacity: tenth((wet(kind) ? 0.9 : 0.72) * strength! * 5) / 10,
      }),
    ),
  );
  return [overcast, ...clouds];
}

/** n marks in a tile, repeated downwards from one tile above the top, so that a move by one tile has no seam. */
function harbourFall(
  n: number,
  tile: number,
  w: number,
  top: number,
  bottom: number,
  flake: boolean,
  seed = 7,
): string {
  const next = randomFrom(seed);
  const marks = Array.from({ length: n }, () => {
    const x = Math.round(next() * w);
    const y = Math.round(next() * tile);
    return { x, y, r: Math.round((0.8 + next() * 0.9) * 10) / 10 };
  });
  let d = '';
  for (let from = top - tile; from < bottom; from += tile)
    for (const { x, y, r } of marks)
      d += flake
        ? `M${tenth(x - r)} ${from + y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`
        : `M${x} ${from + y}l-3 9`;
  return d;
}

/** What falls further off fills the gaps that the nearer marks leave. */
const FAR_SEED = 167246;

/** A move that starts again and again. Part of the drawing, so that a picture taken of it keeps its first frame. */
const harbourMove = (still: boolean, to: string, dur: string): string =>
  still
    ? ''
    : el('animateTransform', {
        attributeName: 'transform',
        type: 'translate',
        from: '0 0',
        to,
        dur,
        repeatCount: 'indefinite',
      });

/** Twice in quick succession, every seven seconds. */
const harbourFlash = (peak: number): string =>
  el('animate', {
    attributeName: 'opacity',
    values: `0;0;${peak};0;${(0.7 * peak).toFixed(2)};0;0`,
    keyTimes: '0;0.62;0.64;0.67;0.7;0.73;1',
    dur: '7s',
    repeatCount: 'indefinite',
  });

export function harbourWeatherFront({ sky, kind }: Marks): HarbourShapeRecord[] {
  const still = motionStill();
  const storm = kind === 'storm';
  const shape = (tag: string, part: string, attrs: Record<string, string | number>, inside?: string) =>
    harbourShape('lit', tag, { 'data-part': part, ...attrs }, inside || undefined);
  const fall = (part: string, attrs: Record<string, string | number>, to: string, dur: string) =>
    shape('path', part, attrs, harbourMove(still, to, dur));
  if (wet(kind)) {
    const ink = { stroke: 'oklch(0.830 0.030 240)', 'stroke-linecap': 'round', fill: 'none' };
    const near = harbourFall(storm ? 16 : 11, 120, 393, 96, 384, false);
    const far = harbourFall(storm ? 34 : 26, 90, 393, 96, 384, false, FAR_SEED);
    const rain = [
      fall(
        'rain-far',
        { d: far, ...ink, 'stroke-width': 0.5, opacity: storm ? 0.34 : 0.26 },
        '-9 90',
        storm ? '0.7s' : '1s',
      ),
      fall(
        'rain',
        { d: near, ...ink, 'stroke-width': 1, opacity: storm ? 0.62 : 0.48 },
        '-12 120',
        storm ? '0.5s' : '0.75s',
      ),
    ];
    if (!storm || still) return rain;
    const bolt = {
      d: 'M250 150 l-10 27 h9 l-12 31 l23 -36 h-9 l8 -22 Z',
      fill: 'oklch(0.950 0.060 95)',
      opacity: 0,
    };
    return [
      ...rain,
      shape('path', 'flash', { d: HARBOUR_AIR, fill: FLASH, opacity: 0 }, harbourFlash(0.2)),
      shape('path', 'bolt', bolt, harbourFlash(0.95)),
    ];
  }
  if (kind === 'snow') {
    const near = harbourFall(10, 96, 393, 96, 384, true);
    const far = harbourFall(30, 84, 393, 96, 384, true, FAR_SEED);
    return [
      fall('snow-far', { d: far, fill: SNOW, opacity: 0.35 }, '-4 84', '8s'),
      fall('snow', { d: near, fill: SNOW, opacity: 0.85 }, '6 96', '5s'),
    ];
  }
  if (kind !== 'fog') return [];
  const stop = (offset: number, opacity: number) =>
    el('stop', { offset, 'stop-color': fogGrey(sky), 'stop-opacity': opacity });
  const soft = el('linearGradient', { id: 'hb-fog', x2: 0, y2: 1 }, stop(0, 0) + stop(0.5, 1) + stop(1, 0));
  const banks = [
    [172, 96, 0.28],
    [208, 92, 0.34],
    [244, 96, 0.3],
  ] as const;
  return banks.map(([y, height, opacity], i) => {
    const bank = shape('rect', 'fog', { x: 0, y, width: 393, height, fill: 'url(#hb-fog)', opacity });
    return { band: 'lit', svg: (i ? '' : soft) + bank.svg };
  });
}

/** Top, middle and bottom of a window's sky. */
const HARBOUR_WINDOW_SKIES = {
  night: ['oklch(0.200 0.040 262)', 'oklch(0.240 0.045 258)', 'oklch(0.300 0.050 250)'],
  dawn: ['oklch(0.340 0.060 256)', 'oklch(0.520 0.060 250)', 'oklch(0.700 0.080 50)'],
  day: ['oklch(0.520 0.080 245)', 'oklch(0.640 0.070 238)', 'oklch(0.780 0.050 225)'],
  dusk: ['oklch(0.440 0.100 245)', 'oklch(0.580 0.090 235)', 'oklch(0.720 0.080 70)'],
} as const;

export const harbourWindowSky = (sky: string): readonly [string, string, string] =>
  Object.hasOwn(HARBOUR_WINDOW_SKIES, sky)
    ? HARBOUR_WINDOW_SKIES[sky as keyof typeof HARBOUR_WINDOW_SKIES]
    : HARBOUR_WINDOW_SKIES.dusk;

/** The same sky in one window of the room; the caller clips it and paints the window's colours beneath. */
export function harbourWindowMarks(
  box: { x: number; y: number; w: number; h: number },
  { sky, kind, sun }: Marks,
): string {
  const still = motionStill();
  const { x, y, w, h } = box;
  const cx = Math.round(x + w * (0.12 + 0.76 * (1 - sun.f)));
  const cy = Math.round(y + 0.7 * h - Math.sin(Math.PI * sun.f) * 0.45 * h);
  const opacity = harbourVeil(kind).toFixed(3);
  let out = sun.up ? disc(cx, cy, 4, sunCore(sky), { opacity }) : disc(cx, cy, 3.2, MOON, { opacity });
  if (kind === 'clear') return out;
  out += rect(x, y, w, h, grey(sky), { opacity: OVERCAST[kind][1] });
  out += path(harbourCloudPath(x + 4, y + 14, 0.42), cloudGrey(sky, kind, false), { opacity: 0.85 });
  const falling = (svg: string) => el('g', { transform: `translate(${x} ${y})` }, svg);
  const moving = (svg: string, move: string) => (move ? svg.replace('/>', `>${move}</path>`) : svg);
  if (wet(kind))
    out += falling(
      moving(
        line(harbourFall(5, 24, w, 0, h, false), 'oklch(0.860 0.030 240)', 0.8, { opacity: 0.6 }),
        harbourMove(still, '-3 24', '0.6s'),
      ),
    );
  if (kind === 'snow')
    out += falling(
      moving(
        path(harbourFall(4, 20, w, 0, h, true), SNOW, { opacity: 0.9 }),
        harbourMove(still, '2 20', '4s'),
      ),
    );
  if (kind === 'storm' && !still)
    out += el('rect', { x, y, width: w, height: h, fill: FLASH, opacity: 0 }, harbourFlash(0.35));
  if (kind === 'fog')
    out += rect(x, Math.round(y + 0.55 * h), w, Math.round(0.3 * h), fogGrey(sky), { opacity: 0.4 });
  return out;
}
