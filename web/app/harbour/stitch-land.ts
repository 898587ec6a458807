// The inlet of the stitched harbour: its colours in each sky, its hills, island, water and quay. None of it
// depends on what the person did, so each sky's land is drawn once a visit.
import type { Sky } from '../../lib/globals.d.ts';
import {
  stitchEl as el,
  glitter,
  kept,
  line,
  packed,
  path,
  points,
  randomFrom,
  rect,
  ridge,
  spruce,
  streak,
  tone,
  under,
  wood,
} from './ink.ts';

/**
 * The flat inks of one sky. `stars` also serves as the night switch: stitchHills uses it to choose
 * stars or gulls, and the tower's beam and the boat's dark parts read it too.
 */
interface StitchPalette {
  sky: string;
  far: string;
  mid: string;
  water: string;
  ripple: string;
  stars: 0 | 1;
}

/**
 * Day, dawn and dusk share this colour for the near hills, and ROCK is mixed from it as well, so a
 * change here also moves the island.
 */
const MID = 'oklch(0.769 0.037 237.7)';
const RIPPLE = 'oklch(0.689 0.035 235.5)';
export const STITCH_SKY: Record<Sky, StitchPalette> = {
  day: {
    sky: 'oklch(0.918 0.021 241.4)',
    far: 'oklch(0.863 0.027 239.1)',
    mid: MID,
    water: 'oklch(0.601 0.040 233.4)',
    ripple: RIPPLE,
    stars: 0,
  },
  dawn: {
    sky: 'oklch(0.900 0.034 58.8)',
    far: 'oklch(0.869 0.020 240.8)',
    mid: MID,
    water: 'oklch(0.601 0.040 233.4)',
    ripple: RIPPLE,
    stars: 0,
  },
  dusk: {
    sky: 'oklch(0.876 0.032 330.7)',
    far: 'oklch(0.863 0.027 239.1)',
    mid: MID,
    water: 'oklch(0.600 0.037 237.4)',
    ripple: RIPPLE,
    stars: 0,
  },
  night: {
    sky: 'oklch(0.282 0.035 247.6)',
    far: 'oklch(0.348 0.036 245.9)',
    mid: 'oklch(0.318 0.036 247.5)',
    water: 'oklch(0.310 0.033 237.0)',
    ripple: 'oklch(0.415 0.042 232.5)',
    stars: 1,
  },
};

/**
 * Inks that hold for every sky. Light is applied later, through dimmed or shadedBy, so these stay
 * at their daytime value.
 */
export const STITCH_INK = {
  wall: 'oklch(0.306 0.027 244.3)',
  navy: 'oklch(0.318 0.041 232.7)',
  roof: 'oklch(0.395 0.041 234.5)',
  house: 'oklch(0.888 0.023 246.1)',
  house2: 'oklch(0.931 0.024 248.1)',
  tower: 'oklch(0.966 0.017 248.0)',
  lamp: 'oklch(0.763 0.139 75.3)',
  knoll: 'oklch(0.541 0.040 169.0)',
  beam: 'oklch(1 0 0)',
} as const;

interface Light {
  /** The sky overhead. */
  high: string;
  /** What is left of the sun, low over the water at x. */
  low: string;
  /**
   * Centre of the low light in the sky and of the glitter on the water. Both read this one number,
   * so the glitter stays beneath its source.
   */
  x: number;
  /** The colour things darken towards, and how far. */
  shade: string;
  /**
   * 0 leaves inks as they are; 0.6 at night is the strongest. It is the mixing share in dimmed and
   * the opacity of the overlay in shadedBy.
   */
  dark: number;
  /** How much a lamp shows. */
  glow: number;
}

/**
 * `dark` and `glow` rise together from day to night: as things lose their colour, lamps gain, from
 * 0.14 by day to 0.8 at night.
 */
export const STITCH_LIGHT: Record<Sky, Light> = {
  day: {
    high: 'oklch(0.850 0.038 240)',
    low: 'oklch(0.985 0.008 220)',
    x: 214,
    shade: 'oklch(0.400 0.050 250)',
    dark: 0,
    glow: 0.14,
  },
  dawn: {
    high: 'oklch(0.815 0.040 275)',
    low: 'oklch(0.965 0.062 78)',
    x: 268,
    shade: 'oklch(0.420 0.060 300)',
    dark: 0.12,
    glow: 0.3,
  },
  dusk: {
    high: 'oklch(0.760 0.055 300)',
    low: 'oklch(0.915 0.085 48)',
    x: 204,
    shade: 'oklch(0.340 0.070 290)',
    dark: 0.28,
    glow: 0.55,
  },
  night: {
    high: 'oklch(0.222 0.038 262)',
    low: 'oklch(0.450 0.055 238)',
    x: 226,
    shade: 'oklch(0.235 0.040 252)',
    dark: 0.6,
    glow: 0.8,
  },
};

/** An ink as this sky's light leaves it. */
function dimmed(sky: Sky, ink: string): string {
  // By day `dark` is 0 and the ink comes back untouched, without a call to tone.
  const { shade, dark } = STITCH_LIGHT[sky];
  return dark ? tone(ink, shade, dark) : ink;
}

/** The same for a thing of many inks: laid over it, and nothing by day. */
export function shadedBy(sky: Sky, d: string): string {
  // For shapes that are already painted in several colours: the same outline is laid over them
  // once more in the shade colour. It has to come after the inks it darkens and before any lamp
  // that should stay bright.
  const { shade, dark } = STITCH_LIGHT[sky];
  return dark ? path(d, shade, { 'fill-opacity': dark }) : '';
}

/** Ids of one sky, so that two pictures on a page never lend each other their light. */
export const paintOf = (sky: Sky, name: string): string => `url(#st-${sky}-${name})`;

/**
 * At night the usual wall, at lightness 0.306, would almost vanish into water at 0.310, so it
 * drops to 0.200.
 */
export const wallOf = (sky: Sky): string => (sky === 'night' ? 'oklch(0.200 0.025 244)' : STITCH_INK.wall);
/**
 * Mixed once from the daytime colours, whatever the sky. stitchHills dims it for the island
 * itself, while the reflection in stitchWater takes it as it is and relies on a low opacity.
 */
const ROCK = tone(MID, STITCH_INK.wall, 0.5);

/**
 * Pairs of x and y along the crest. They run from -8 to 388, past both sides of the 380 wide
 * picture, so no end of a range comes into view.
 */
const FAR = points('-8 116 22 104 58 84 84 98 112 92 150 112 188 106 214 94 246 110 290 114 330 98 388 110');
const NEAR = points('-8 118 40 114 88 130 140 143 186 149 224 142 262 136 310 142 352 130 388 122');
const mountains = kept(() => packed(under(ridge(FAR, 0.34, 11), 166)));
const woods = kept(() => packed(wood(ridge(NEAR, 0.1, 5), 166, 5.8, 31)));

/**
 * The base lies at 161, one unit below the water's upper edge at 160. The water is painted later
 * and covers that last unit, so no gap shows at the shore.
 */
const ISLAND =
  'M252 161L258 159.5 266 159.5 270 157 277 156 280 152 285 150 286 145.5 290 142.5 291 138.5 297 135 303 132.5 312 131.5 334 131 341 133 346 137 354 139 358 144 366 146.5 370 151.5 377 153.5 382 157.5 390 159V161Z';
/** Turf lies over the rock and runs down its gullies. */
const TURF =
  'M286 145.5L290 142.5 291 138.5 297 135 303 132.5 312 131.5 334 131 341 133 346 137 354 139 358 144 366 146.5 370 151.5 377 153.5 366 153.5 359 151 354 154 349 148.5 342 151 338 146 331 152 326 148.5 321 142 315 145.5 312 153 306 148.5 302 142.5 297 147.5 291 151.5 288 148.5Z';
/**
 * The sides turned away from the light, laid over rock and turf at 0.22 in the sky's shade colour.
 */
const LEE =
  'M334 131L341 133 346 137 354 139 358 144 366 146.5 370 151.5 377 153.5 382 157.5 390 159V161H338L342 154 337 149.5 341 142 335 138ZM303 142.5L307 148.5 304 154 310 161H298L300 153.5 297 147.5ZM276 156L281 157.5 279 161H271Z';

/** Trees on the quay, which houses take the place of one by one. */
const copse = kept(() => {
  // The seed is fixed, and all the trees draw from this one generator in turn. Adding a tree in
  // the middle of the list can therefore change the look of those after it.
  const next = randomFrom(12);
  const trees = points(
    '-3 33 6 25 13 36 56 22 64 34 74 41 83 31 92 37 101 24 112 21 119 28 127 20 143 18 151 25 159 15',
  );
  // Here the second number of a pair is the tree's height, not a y: each tree gets the same ground
  // line, 170.
  return packed(trees.map(([x, h]) => spruce(x, 170, h, next)).join(''));
});
/**
 * Reaches down to 190, behind the wall, which is painted later and begins at 172.
 */
const BANK = 'M-10 157C20 155 44 162 70 163 104 165 144 164 162 169L170 176V190H-10Z';

/** The water's own lines, close together towards the horizon. */
const ripples = kept(() => {
  const next = randomFrom(77);
  let d = '';
  // The gap grows with the distance from the horizon: 0.95 after the first line at 163, about 3.8
  // near 220. Length and thickness grow too: at 163 a line is at most about 22 long, near 220
  // about 73.
  for (let y = 163; y < 222; y += 0.8 + (y - 160) * 0.05)
    d += streak(
      Math.round(next() * 390 - 10),
      y + next() * 2,
      Math.round(10 + next() * (y - 150) * 0.9),
      0.5 + (y - 160) * 0.012,
    );
  return packed(d);
});
/**
 * Each triple is x, y and length. All lie below the wall's lower edge at 196, and stitchWall
 * paints them last, over the wall's dark foot.
 */
const BEFORE_WALL = packed(
  [
    [4, 200, 34],
    [60, 203, 26],
    [112, 199, 30],
    [126, 208, 40],
    [-6, 211, 44],
    [44, 217, 52],
    [104, 221, 46],
  ]
    .map(([x, y, long]) => streak(x!, y!, long!, 1))
    .join(''),
);

const stop = (offset: number, colour: string, alpha: number) =>
  el('stop', { offset, 'stop-color': colour, 'stop-opacity': alpha });

/** The sky's gradients; `lamp` is the colour of every light. */
export function stitchPaints(sky: Sky, lamp: string, more = ''): string {
  const p = STITCH_SKY[sky];
  const { high, low, x } = STITCH_LIGHT[sky];
  const night = sky === 'night';
  // Halfway between the flat sky and its low light, so haze on the hills and the pale edge of the
  // sea belong to the same hour.
  const mist = tone(p.sky, low, 0.5);
  // Must build the same id as paintOf, or the shapes that use these gradients lose their paint.
  const id = (name: string) => `st-${sky}-${name}`;
  // An SVG gradient runs from left to right unless told otherwise; x2 0 and y2 1 turn it
  // downwards. It stretches over whatever shape it fills, so one 'mist' serves hills, island and
  // chimney smoke.
  const down = (name: string, stops: string) => el('linearGradient', { id: id(name), x2: 0, y2: 1 }, stops);
  const across = (name: string, stops: string) => el('linearGradient', { id: id(name) }, stops);
  const wall = wallOf(sky);
  // 'low' is a circle of radius 230 squeezed to 0.45 of its height, about 104, with its centre
  // staying near 151, just above the waterline. 'beam' is strongest at its right end, where the
  // lamp stands. `--depth` is a custom property that the page's styles supply. `more` goes into
  // the same defs, which is how the window wakes get in.
  return el(
    'defs',
    {},
    down('high', stop(0, high, 1) + stop(1, high, 0)) +
      el(
        'radialGradient',
        {
          id: id('low'),
          gradientUnits: 'userSpaceOnUse',
          cx: x,
          cy: 152,
          r: 230,
          gradientTransform: 'matrix(1 0 0 .45 0 83)',
        },
        stop(0, low, 1) + stop(1, low, 0),
      ) +
      down('mist', stop(0, mist, 0) + stop(1, mist, night ? 0.3 : 0.8)) +
      down(
        'sea',
        stop(0, mist, night ? 0.25 : 0.6) +
          stop(0.45, p.water, 0) +
          stop(1, 'var(--depth)', night ? 0.5 : 0.4),
      ) +
      across('foot', stop(0.8, wall, 0.85) + stop(1, wall, 0)) +
      across(
        'beam',
        stop(0, STITCH_INK.beam, 0) + stop(0.55, STITCH_INK.beam, 0.7) + stop(1, STITCH_INK.beam, 1),
      ) +
      el(
        'radialGradient',
        { id: id('glow') },
        stop(0, lamp, 0.9) + stop(0.35, lamp, 0.35) + stop(1, lamp, 0),
      ) +
      more,
  );
}

/**
 * Stars are strokes of no length, `h0`, and SVG paints those only with a round or square cap.
 * Without this they would disappear.
 */
const ROUND = { 'stroke-linecap': 'round' };
const STARS =
  line('M34 22h0M80 40h0M130 16h0M176 34h0M222 20h0M262 44h0M350 26h0', STITCH_INK.beam, 1.8, {
    ...ROUND,
    'stroke-opacity': 0.7,
  }) +
  line(
    'M12 58h0M52 12h0M66 66h0M104 30h0M112 58h0M152 52h0M160 12h0M198 60h0M206 8h0M244 66h0M246 30h0M286 12h0M296 58h0M334 50h0M368 8h0M372 62h0',
    STITCH_INK.beam,
    1,
    { ...ROUND, 'stroke-opacity': 0.4 },
  );

const GULLS =
  'M236 66q3.4-3.6 6.4-.4 3-3.4 6.8-.6M254 77q2.4-2.6 4.6-.3 2.2-2.5 4.9-.4M221 80q1.8-2 3.4-.2 1.6-1.8 3.6-.3';

/**
 * Keeps one finished string per sky. `draw` may depend on nothing but the sky, since a second call
 * with the same sky returns the first result. An empty string would be kept too, as `??=` replaces
 * only null and undefined.
 */
const once = (draw: (sky: Sky) => string) => {
  const drawn: Partial<Record<Sky, string>> = {};
  return (sky: Sky) => (drawn[sky] ??= draw(sky));
};

/** Sky, hills and the island, up to the lighthouse's foot. */
export const stitchHills = once((sky) => {
  // Order is depth here: sky, stars, far range, mist, gulls, near range, mist again, then the
  // island under a thin veil of its own. The rects overhang the 380 by 224 picture by 4 on each
  // side.
  const p = STITCH_SKY[sky];
  const mist = paintOf(sky, 'mist');
  return (
    rect(-4, -4, 388, 232, p.sky) +
    rect(-4, -4, 388, 114, paintOf(sky, 'high')) +
    rect(-4, -4, 388, 170, paintOf(sky, 'low')) +
    (p.stars ? STARS : '') +
    path(mountains(), p.far) +
    rect(-4, 84, 388, 78, mist) +
    (p.stars ? '' : line(GULLS, STITCH_INK.navy, 0.9, { ...ROUND, 'stroke-opacity': 0.6 })) +
    path(woods(), p.mid) +
    rect(-4, 128, 388, 33, mist) +
    path(ISLAND, dimmed(sky, ROCK)) +
    path(TURF, dimmed(sky, STITCH_INK.knoll)) +
    path(LEE, STITCH_LIGHT[sky].shade, { 'fill-opacity': 0.22 }) +
    path(ISLAND, mist, { 'fill-opacity': 0.45 })
  );
});

/**
 * Has to follow the hills, as it covers their lower edge. The island's reflection is the same path
 * turned over by y' = 249 - 0.55y: its base at 161 lands at 160.45 and its top at 131 at about
 * 177, so it hangs from the shore at roughly half the height.
 */
export const stitchWater = once((sky) => {
  const p = STITCH_SKY[sky];
  const { low, x } = STITCH_LIGHT[sky];
  return (
    rect(-4, 160, 388, 68, p.water) +
    rect(-4, 160, 388, 68, paintOf(sky, 'sea')) +
    path(ISLAND, ROCK, {
      transform: 'matrix(1 0 0 -.55 0 249)',
      'fill-opacity': sky === 'night' ? 0.12 : 0.3,
    }) +
    path(ripples(), p.ripple, { 'fill-opacity': 0.7 }) +
    path(packed(glitter(x, 162, 222, 14, 44, 9)), low, { 'fill-opacity': sky === 'night' ? 0.25 : 0.6 })
  );
});

export const stitchBank = once((sky) => {
  // First towards navy, then towards the sky's shade. The trees take the larger share, 0.55
  // against 0.3, and so stand out from the bank.
  const green = (dark: number) => dimmed(sky, tone(STITCH_INK.knoll, STITCH_INK.navy, dark));
  return path(BANK, green(0.3)) + path(copse(), green(0.55));
});

/** The sea wall with its coping, joints and ladder, and its own darkness on the water before it. */
export const stitchWall = once((sky) => {
  const p = STITCH_SKY[sky];
  const wall = wallOf(sky);
  // The wall's colour drawn 0.42 of the way to the near hills, so coping and joints remain visible
  // against the very dark wall of the night.
  const edge = tone(wall, p.mid, 0.42);
  // The 'foot' gradient spans x -10 to 182 and starts to fade at 0.8 of that, about x 144, so the
  // darkness on the water ends softly beyond the wall's rounded corner at 172.
  return (
    rect(-10, 195, 192, 29, paintOf(sky, 'foot')) +
    path('M-10 172H155C165 172 172 178 172 188V196H-10Z', wall) +
    path('M-10 172H155C165 172 172 178 172 188V191C172 181 165 176 155 176H-10Z', edge) +
    line(
      'M-10 184H171M22 176v8M61 176v8M97 176v8M134 176v8M3 184v12M43 184v12M79 184v12M118 184v12M152 184v12',
      edge,
      0.6,
      { 'stroke-opacity': 0.45 },
    ) +
    path(
      'M160 173h.9v23h-.9zM165.5 174h.9v22h-.9zM160 179h6v.7h-6zM160 183.5h6v.7h-6zM160 188h6v.7h-6zM160 192.5h6v.7h-6z',
      tone(wall, p.mid, 0.5),
    ) +
    path(BEFORE_WALL, p.ripple, { 'fill-opacity': 0.35 })
  );
});
