// The things that can stand in the room. Each has a place of its own, given by the room's edges and lines, so that it
// keeps it in every home; the shop draws its small pictures with the same hand.
import { disc, stitchEl as el, oval, path, rect, stroke, tenth } from './ink.ts';

/**
 * Turns a room's measurements into SVG markup, one string for each piece of decor. DECOR_ART finds
 * the drawing by the piece's id, and the drawing places its shapes by adding to or subtracting
 * from the frame's edges and lines. Since y grows downwards, F minus something is above the floor.
 * Nothing is kept between calls. Shapes are painted in the order in which they are joined, so
 * moving one within a sum changes what covers what.
 */
export interface RoomFrame {
  /** Left and right edge, centre and width. */
  L: number;
  R: number;
  C: number;
  w: number;
  /** Where wall and floor meet, and the ceiling. */
  F: number;
  ceil: number;
}

/** The glass of a window. */
interface WindowBox {
  x: number;
  y: number;
  w: number;
  h: number;
}

const WOOD = 'oklch(0.560 0.070 62)';
const WOOD_DARK = 'oklch(0.440 0.060 58)';
const WOOD_DEEP = 'oklch(0.360 0.050 55)';
const IRON = 'oklch(0.340 0.020 245)';
const PALE = 'oklch(0.930 0.012 85)';
const AMBER = 'oklch(0.780 0.120 75)';
const GREEN = 'oklch(0.580 0.080 150)';
/**
 * These two are read from the page's CSS wherever the markup ends up, so they follow its theme,
 * while the colours above are fixed.
 */
const TIDE = 'var(--tide)';
const ACCENT = 'var(--accent)';

/**
 * Joins with an empty string, since the commas of a plain array conversion would land in the
 * markup. A count of 0 gives an empty string.
 */
const each = (n: number, draw: (i: number) => string): string =>
  Array.from({ length: n }, (_, i) => draw(i)).join('');

function lights({ L, R, w, ceil }: RoomFrame): string {
  const mid = (L + R) / 2;
  // T mirrors the control point of the first curve, so the wire sags in its left half and rises in
  // its right half.
  const wire = `M${L + 6} ${ceil + 10}Q${tenth((L + mid) / 2)} ${ceil + 30} ${mid} ${ceil + 14}T${R - 6} ${ceil + 18}`;
  return (
    stroke(wire, IRON, 0.8) +
    each(9, (k) => {
      // Runs from 0.1 to 0.9, which keeps the bulbs off both ends of the wire. The sine below
      // follows the wire's sag and rise: the fifth bulb has f = 0.5 and sits at ceil + 14, the
      // wire's own middle.
      const f = (k + 1) / 10;
      const x = (L + 6 + (w - 18) * f).toFixed(1);
      const y = (ceil + 14 + 7 * Math.sin(2 * Math.PI * f)).toFixed(1);
      const colour = `oklch(0.860 0.120 ${70 + 12 * (k % 3)})`;
      return (
        el('circle', { cx: x, cy: y, r: 6, fill: colour, opacity: 0.14 }) +
        el('circle', { cx: x, cy: y, r: 2.6, fill: colour, opacity: 0.9 })
      );
    })
  );
}

/**
 * Both hands are one path: after the upright one, m0 6 goes back to the centre before the second
 * is drawn.
 */
const clock = ({ L, ceil }: RoomFrame): string =>
  disc(L + 25, ceil + 34, 11, PALE, { stroke: WOOD_DARK, 'stroke-width': 2 }) +
  stroke(`M${L + 25} ${ceil + 34}v-6m0 6l5 2`, IRON, 1.4) +
  disc(L + 25, ceil + 34, 1.4, IRON);

/**
 * The handle comes first so that the body hides the inner half of its line. In the steam, m3 4
 * undoes the rise of the first wisp and steps 3 aside, so both start at F - 42.
 */
const mug = ({ C, F }: RoomFrame): string =>
  stroke(`M${C + 31} ${F - 39}q4 .5 0 4`, ACCENT, 1.3) +
  path(`M${C + 22} ${F - 40}h9v4q0 2-2 2h-5q-2 0-2-2z`, ACCENT) +
  stroke(`M${C + 25} ${F - 42}q-1.5-2 0-4m3 4q-1.5-2 0-4`, PALE, 0.9, { opacity: 0.5 });

const cushion = ({ C, F }: RoomFrame): string =>
  oval(C - 74, F + 12, 17, 8, 'oklch(0.560 0.090 10)') +
  oval(C - 74, F + 9, 17, 8, 'oklch(0.680 0.090 12)') +
  oval(C - 74, F + 8, 8, 3, 'oklch(0.600 0.090 11)');

/**
 * All parts are drawn upright around x and then tilted together by the group, so a new part needs
 * no slant of its own. The strings run 71 down from F - 67 and end at F + 4, inside the bridge
 * that is painted over them.
 */
function guitar({ R, F }: RoomFrame): string {
  const x = R - 30;
  const body = `M${x} ${F - 34}c7 0 8 6 6 11-1 3-1 5 1 8 5 9 2 25-7 25s-12-16-7-25c2-3 2-5 1-8-2-5-1-11 6-11z`;
  return el(
    'g',
    { transform: `rotate(-14 ${x} ${F - 6})` },
    path(body, 'oklch(0.640 0.110 62)', { stroke: WOOD_DEEP, 'stroke-width': 0.8 }) +
      rect(R - 32, F - 68, 4, 34, WOOD_DEEP) +
      rect(R - 34, F - 74, 8, 7, WOOD_DARK, { rx: 1.5 }) +
      disc(x, F - 2, 4, WOOD_DEEP) +
      stroke(`M${x - 0.8} ${F - 67}v71m1.6-71v71`, PALE, 0.3, { opacity: 0.7 }) +
      rect(x - 4, F + 3, 8, 1.6, WOOD_DEEP),
  );
}

/**
 * The height is a fixed 212 and does not follow F; only the radii grow with the room. A width of
 * 200 gives 68, 52 and 34. The ovals overlap, so their opacities build up to about 0.3 in the
 * middle.
 */
const rug = ({ C, w }: RoomFrame): string =>
  (
    [
      [0.34, 15, 0.15],
      [0.26, 11, 0.1],
      [0.17, 7, 0.08],
    ] as const
  )
    .map(([part, ry, opacity]) => oval(C, 212, Math.round(w * part), ry, ACCENT, { opacity }))
    .join('');

/**
 * Each row holds a stem's direction, its rise and its sideways reach. For the left one, x = -9
 * starts the stem at L + 58 and ends it near L + 49, 16 higher, where the leaf is turned about its
 * own centre. The pot is painted last to cover the feet of the stems.
 */
const plant = ({ L, F }: RoomFrame): string =>
  (
    [
      [-1, -16, -9],
      [0, -25, 0],
      [1, -17, 9],
    ] as const
  )
    .map(([d, h, x]) => {
      const [sx, sy] = [L + 61 + x / 3, F - 13];
      const [ex, ey] = [sx + 3 * d + x * 0.66, sy + h];
      return (
        stroke(`M${tenth(sx)} ${sy}q${11 * d} ${Math.round(0.55 * h)} ${tenth(ex - sx)} ${h}`, GREEN, 1.4) +
        oval(tenth(ex), ey, 6, 4, 'oklch(0.640 0.090 148)', {
          transform: `rotate(${28 * d} ${tenth(ex)} ${ey})`,
        })
      );
    })
    .join('') +
  path(`M${L + 56} ${F - 13}h10l4 13h-18z`, 'oklch(0.620 0.090 40)') +
  rect(L + 54, F - 15, 14, 3, 'oklch(0.680 0.090 42)', { rx: 1 });

/** Books side by side; every line of them ends on its board. */
const books = (
  n: number,
  x: number,
  step: number,
  foot: number,
  tall: (b: number) => number,
  inks: string[],
) =>
  each(n, (b) =>
    rect(tenth(x + step * b), foot - tall(b), 5, tall(b), inks[b % inks.length] as string, {
      opacity: 0.8,
      rx: 0.6,
    }),
  );

/**
 * The boards lie at F - 52, F - 28 and F - 4, and each row of books has its board's top as its
 * foot. The top row has 19 of free height below the case's edge, so books taller than 18 would
 * soon run into it.
 */
const shelf = ({ L, F }: RoomFrame): string =>
  rect(L + 8, F - 74, 34, 74, WOOD_DARK, { rx: 1.5 }) +
  rect(L + 11, F - 71, 28, 68, WOOD_DEEP) +
  each(
    3,
    (r) =>
      books(4, L + 12, 6.5, F - 52 + 24 * r, (b) => (b % 2 ? 18 : 15), [TIDE, ACCENT, AMBER, GREEN]) +
      rect(L + 11, F - 52 + 24 * r, 28, 3, WOOD),
  );

/**
 * The light goes first, behind the lamp, and starts at F - 47, the lower edge of the shade. Its
 * fill is looked up by the id rmLamp in the document that holds the markup, so that id must exist
 * there.
 */
const lamp = ({ C, F }: RoomFrame): string =>
  path(`M${C + 12} ${F - 47}H${C + 58}L${C + 74} ${F - 27}H${C - 4}Z`, 'url(#rmLamp)') +
  rect(C + 38, F - 35.5, 12, 2, IRON, { rx: 1 }) +
  stroke(`M${C + 44} ${F - 34}q3-14-9-22`, IRON, 1.8) +
  path(`M${C + 30} ${F - 56}h10l4 9h-18z`, ACCENT);

const desk2 = ({ R, F }: RoomFrame): string =>
  oval(R - 43, F + 2, 34, 4, 'oklch(0 0 0)', { opacity: 0.2 }) +
  rect(R - 71, F - 21, 4, 21, WOOD_DEEP) +
  rect(R - 18, F - 21, 4, 21, WOOD_DEEP) +
  rect(R - 74, F - 30, 62, 6, WOOD, { rx: 1.5 }) +
  rect(R - 74, F - 24, 62, 3, WOOD_DARK) +
  rect(R - 62, F - 41, 24, 11, IRON, { rx: 1.5 }) +
  rect(R - 60, F - 39, 20, 7, TIDE, { opacity: 0.4 });

/**
 * The four slopes rise and fall by -10, +6, -8 and +12, which adds up to 0, so the hills close
 * along a level base 3 inside the frame on both sides.
 */
const art = ({ L, ceil }: RoomFrame): string =>
  rect(L + 12, ceil + 52, 30, 24, PALE, { stroke: WOOD_DARK, 'stroke-width': 2, rx: 1 }) +
  disc(L + 34, ceil + 59, 3, AMBER) +
  path(`M${L + 15} ${ceil + 71}l7-10 6 6 5-8 6 12z`, TIDE, { opacity: 0.6 });

const chair = ({ C, F }: RoomFrame): string =>
  stroke(`M${C - 27} ${F - 28}q-3-10-4.5-20`, 'oklch(0.440 0.070 300)', 3) +
  rect(C - 36, F - 54, 7, 20, 'oklch(0.580 0.090 302)', {
    rx: 3,
    transform: `rotate(-9 ${C - 32} ${F - 44})`,
  }) +
  stroke(`M${C - 28} ${F - 1}v-21q0-6 6-6h26q6 0 6 6v21z`, 'oklch(0.440 0.070 300)', 4) +
  rect(C - 28, F - 30, 38, 7, 'oklch(0.580 0.090 302)', { rx: 3 }) +
  stroke(`M${C - 20} ${F}l-5 8m29-8l5 8`, 'oklch(0.400 0.060 300)', 2.5);

/**
 * The numbers inside the group are counted from the translated origin, not from the room, so the
 * translate alone moves the whole animal. The tail is painted before the body, which covers where
 * it begins.
 */
const cat = ({ R, F }: RoomFrame): string =>
  el(
    'g',
    { transform: `translate(${R - 62} ${F - 12})` },
    stroke('M-14 5q-11-1-10-14', 'oklch(0.620 0.080 60)', 3.4) +
      oval(0, 6, 17, 9, 'oklch(0.680 0.085 62)') +
      path('M6.5 -7l1-8 5 4.600zM19.500 -7l-1-8-5 4.600z', 'oklch(0.620 0.080 60)') +
      disc(13, -3, 8, 'oklch(0.720 0.085 64)') +
      disc(11, -4, 1.2, IRON) +
      disc(16, -4, 1.2, IRON) +
      stroke('M11.800 -.600q1.200 1.400 1.700 0q.500 1.400 1.700 0', IRON, 0.7) +
      oval(9, 13, 6, 2.4, 'oklch(0.760 0.070 66)'),
  );

const piano = ({ L, F }: RoomFrame): string =>
  rect(L + 6, F - 56, 56, 42, 'oklch(0.330 0.030 40)') +
  rect(L + 6, F - 14, 56, 14, 'oklch(0.290 0.028 40)') +
  rect(L + 6, F - 58, 56, 5, 'oklch(0.400 0.035 42)', { rx: 1 }) +
  rect(L + 10, F - 40, 48, 9, PALE) +
  each(11, (k) => rect(tenth(L + 13 + 4.2 * k), F - 40, 1.7, 6, IRON)) +
  each(2, (k) => rect(L + 24 + 16 * k, F - 4, 6, 4, WOOD_DEEP));

/**
 * Both flames grow from the same foot at R - 34, the small bright one over the large one, and the
 * logs cross in front of them.
 */
const fire = ({ R, F }: RoomFrame): string =>
  rect(R - 60, F - 62, 52, 62, 'oklch(0.620 0.020 60)') +
  rect(R - 64, F - 66, 60, 6, WOOD, { rx: 1 }) +
  path(`M${R - 50} ${F}v-34q0-6 6-6h20q6 0 6 6v34z`, 'oklch(0.220 0.015 40)') +
  oval(R - 34, F - 2, 30, 10, 'oklch(0.780 0.140 65)', { opacity: 0.1 }) +
  path(
    `M${R - 34} ${F - 4}c-10 0-12-9-7-15 1 3 3 4 4 3-1-6 1-11 5-16 0 7 9 10 9 19 0 6-4 9-11 9z`,
    'oklch(0.700 0.160 50)',
  ) +
  path(
    `M${R - 34} ${F - 4}c-5 0-6-5-3-9 1 2 2 2 3 1 0-3 1-5 2-7 1 4 4 6 4 10 0 3-2 5-6 5z`,
    'oklch(0.860 0.140 85)',
  ) +
  stroke(`M${R - 44} ${F - 3}l20-2m-20 0l20 2`, WOOD_DEEP, 2.6);

/** Seen through a window, so it needs one. */
function garden(_: RoomFrame, box?: WindowBox): string {
  // Without glass there is nothing to draw, and the empty string lets a caller join the result as
  // it is. Posts and bushes are spread by quarters of the glass: a width of 40 puts the posts at
  // 5, 15, 25 and 35. Nothing is clipped here.
  if (!box) return '';
  const { x, y, w, h } = box;
  return (
    rect(x, y + h - 22, w, 22, 'oklch(0.520 0.080 148)') +
    each(
      4,
      (k) =>
        rect(tenth(x + 5 + (k * w) / 4), y + h - 22, 2, 8, 'oklch(0.420 0.050 90)') +
        disc(tenth(x + 6 + (k * w) / 4), y + h - 24, k % 2 ? 7 : 5, 'oklch(0.600 0.090 145)'),
    ) +
    disc(tenth(x + 0.3 * w), y + h - 12, 2, 'oklch(0.680 0.170 40)') +
    disc(tenth(x + 0.7 * w), y + h - 9, 2, 'oklch(0.760 0.110 350)')
  );
}

/**
 * Case and back stretch with the room's height, but the rows keep a fixed step of 24. Each row of
 * books stands on the board of the row below it. The fifth has its foot at ceil + 132, which meets
 * the bottom board at F - 6 when the room is 138 high.
 */
const library = ({ L, F, ceil }: RoomFrame): string =>
  rect(L + 4, ceil + 6, 46, F - ceil - 6, WOOD_DARK) +
  rect(L + 7, ceil + 9, 40, F - ceil - 15, WOOD_DEEP) +
  each(
    5,
    (r) =>
      rect(L + 7, ceil + 12 + 24 * r, 40, 3, WOOD) +
      books(6, L + 8, 6.4, ceil + 36 + 24 * r, (b) => (b % 3 ? 18 : 15), [
        TIDE,
        ACCENT,
        AMBER,
        GREEN,
        'oklch(0.580 0.090 300)',
        'oklch(0.580 0.130 28)',
      ]),
  ) +
  rect(L + 6, F - 6, 42, 6, WOOD);

/**
 * The six tools share the top line F - 61 and differ in length: 9, 13, 17 and again. The longest
 * ends at F - 44, still on the board behind them.
 */
const studio = ({ R, F }: RoomFrame): string =>
  rect(R - 76, F - 64, 66, 28, 'oklch(0.700 0.040 75)', { rx: 1.5 }) +
  each(6, (k) =>
    rect(R - 72 + 10 * k, F - 61, 3, 9 + 4 * (k % 3), `oklch(0.520 0.090 ${40 + 30 * k})`, { rx: 1 }),
  ) +
  rect(R - 74, F - 27, 5, 27, WOOD_DEEP) +
  rect(R - 18, F - 27, 5, 27, WOOD_DEEP) +
  rect(R - 74, F - 16, 61, 3, WOOD_DARK) +
  rect(R - 78, F - 34, 70, 7, WOOD, { rx: 1.5 }) +
  rect(R - 30, F - 42, 8, 6, AMBER, { rx: 1 }) +
  disc(R - 50, F - 39, 4, 'oklch(0.640 0.060 230)');

/**
 * The keys are the ids under which pieces are owned. Using satisfies checks every drawing's
 * signature and still keeps the exact keys, which the type below is made from.
 */
export const DECOR_ART = {
  dc_lights: lights,
  dc_clock: clock,
  dc_mug: mug,
  dc_cushion: cushion,
  dc_guitar: guitar,
  dc_rug: rug,
  dc_plant: plant,
  dc_shelf: shelf,
  dc_lamp: lamp,
  dc_desk2: desk2,
  dc_art: art,
  dc_chair: chair,
  dc_cat: cat,
  dc_piano: piano,
  dc_fire: fire,
  dc_garden: garden,
  dc_library: library,
  dc_studio: studio,
} as const satisfies Record<string, (frame: RoomFrame, box?: WindowBox) => string>;

/**
 * Taken from the table, so a piece added there is a valid id at once.
 */
export type DecorId = keyof typeof DECOR_ART;
