// What the person built, bought and found, as the stitched harbour draws it.
import type { Sky } from '../../lib/globals.d.ts';
import {
  disc,
  stitchEl as el,
  glitter,
  kept,
  line,
  packed,
  path,
  rect,
  streak,
  tenth,
  tone,
  wholeWithin,
} from './ink.ts';
import { paintOf, STITCH_INK, STITCH_LIGHT, STITCH_SKY, shadedBy, wallOf } from './stitch-land.ts';

/**
 * The keys are the names a dress record carries: stitch.ts looks up `lamp` and `roof` with them,
 * and HULLS takes its two hull colours from here. A renamed key would leave its lookup without a
 * colour.
 */
export const STITCH_DRESS = {
  lamp: { rose: 'oklch(0.860 0.050 15)', green: 'oklch(0.880 0.090 145)' },
  roof: { red: 'oklch(0.470 0.120 28)', ochre: 'oklch(0.580 0.100 70)' },
  hull: { skiff: 'oklch(0.520 0.100 55)', ketch: 'oklch(0.420 0.110 25)' },
} as const;

const RED = 'oklch(0.600 0.150 28)';
/**
 * For the sail when it is rolled up on the boom, at momentum 0.
 */
const SAILCLOTH = 'oklch(0.560 0.014 250)';

/** The lighthouse at its own origin. The beam points west and reaches further and wider with each rank. */
export function stitchTower(sky: Sky, reach: number, lamp: string): string {
  const { shade, glow } = STITCH_LIGHT[sky];
  // Held within 0 to 8, so a higher reach cannot push the beam any further.
  const rank = wholeWithin(reach, 0, 8);
  // Rank 0 ends at -110 and rank 8 at -206. With the tower at 308, that is x 198 and x 102 in the
  // picture.
  const end = -110 - 12 * rank;
  // From 0.14 to 0.30 by rank, and 0.55 of that under stars, where white on a dark sky already
  // stands out.
  const strength = (0.14 + 0.02 * rank) * (STITCH_SKY[sky].stars ? 0.55 : 1);
  // Kept by name because it is used twice, once for the paint and once for the shade over it.
  const tower = 'M8 15h8l1 42H7z';
  // The beam comes first, so that the tower stands before it. The shade is laid before the lamp,
  // which therefore keeps its full colour at night. Beam, lamp and glow share the point 12, 11; in
  // the picture that is x 320, where stitch.ts also starts the lamp's light on the water.
  return el(
    'g',
    { transform: 'translate(308 76)' },
    path(`M12 11L${end} ${45 + 2 * rank}V${-15 - 2 * rank}Z`, paintOf(sky, 'beam'), {
      'fill-opacity': strength.toFixed(2),
    }) +
      path(tower, STITCH_INK.tower) +
      path('M7.7 27h8.6l.2 8H7.5zM7.2 44h9.6l.2 7H7z', STITCH_INK.navy) +
      path('M12.6 15H16l1 42h-4.4z', shade, { 'fill-opacity': 0.18 }) +
      shadedBy(sky, tower) +
      rect(8.7, 7, 6.6, 7, lamp, { 'fill-opacity': 0.45 }) +
      path(
        'M5 14h14v1.6H5zM7 7.4L12 2.6l5 4.8zM11.6 0h.8v3h-.8zM8.4 7h.8v7h-.8zM14.8 7h.8v7h-.8zM6 11.4h12v.6H6zM6 12h.6v2H6zM17.4 12h.6v2h-.6z',
        STITCH_INK.navy,
      ) +
      disc(12, 11, 2.5, lamp) +
      disc(12, 11, 9 + 2 * rank, paintOf(sky, 'glow'), { 'fill-opacity': glow }),
  );
}

/**
 * Measures from the mast at x 0: `bow` to the left, `stern` to the right, `reach` the length of
 * the boom, `foot` half the width of the flat bottom and its depth. The ketch's short reach of 16
 * ends its mainsail at x 17, clear of the second mast near 19.
 */
const HULLS = {
  standard: {
    hull: 'M-21 -2Q0 1.5 24 -4Q20 5 14 9H-14Q-19 5 -21 -2Z',
    colour: STITCH_INK.navy,
    mast: 44,
    reach: 24,
    bow: 21,
    stern: 24,
    strake: 0.5,
    foot: [14, 9],
  },
  skiff: {
    hull: 'M-16 -1.5Q0 1.5 18 -3Q15 4 11 7H-11Q-14 4 -16 -1.5Z',
    colour: STITCH_DRESS.hull.skiff,
    mast: 34,
    reach: 18,
    bow: 16,
    stern: 18,
    strake: 1.4,
    foot: [11, 7],
  },
  ketch: {
    hull: 'M-27 -2Q0 1.5 30 -4.5Q25 6 19 10H-19Q-25 6 -27 -2Z',
    colour: STITCH_DRESS.hull.ketch,
    mast: 50,
    reach: 16,
    bow: 27,
    stern: 30,
    strake: 1.4,
    foot: [19, 10],
  },
} as const;

/** The moored boat at the origin, its waterline at 0 and its mast at x 0. */
export function stitchBoat(
  kind: 'skiff' | 'ketch' | null,
  momentum: number,
  flip = false,
  sky: Sky = 'day',
): string {
  const m = wholeWithin(momentum, 0, 14);
  const { hull, colour, mast, reach, bow, stern, strake, foot } = HULLS[kind ?? 'standard'];
  // The top of the mainsail climbs with momentum. With a mast of 44, momentum 7 gives -22.0 and 14
  // gives -41.0, 3 short of the masthead. toFixed returns text, hence the Number(head) further
  // down.
  const head = (-3 - ((mast - 6) * m) / 14).toFixed(1);
  const main = `M1 ${head}Q${tenth(reach * 0.72)} ${tenth(Number(head) * 0.5)} ${1 + reach} -3H1Z`;
  // The ketch's second mast stands aft, with a sail of its own.
  const aft = kind === 'ketch';
  // Empty at momentum 0, when the boat shows no raised sail. At 14 it reaches -28, under the top
  // of its mast at -31.
  const mizzen =
    aft && m ? `M20 ${tenth(-4 - (24 * m) / 14)}Q26 ${tenth(-4 - (11 * m) / 14)} 29 -4.6L20 -4Z` : '';
  // Follows the mainsail at 0.86 of its height, so the two rise together and the jib stays the
  // lower one.
  const jib = `M-1 ${tenth(Number(head) * 0.86)}Q${tenth(-bow * 0.36)} ${tenth(Number(head) * 0.4)} ${4 - bow} -3Q${tenth(-bow * 0.36)} -5 -1 -5Z`;
  // By night what is dark by day catches the little light there is.
  const dark = STITCH_SKY[sky].stars ? tone(STITCH_INK.navy, STITCH_SKY.day.mid, 0.22) : STITCH_INK.navy;
  // Goes on the mainsail or, at momentum 0, on the rolled sail in its place, so exactly one
  // element of a boat carries these marks.
  const sail = { 'data-part': 'sail', 'data-momentum': m };
  // From back to front: stays, masts, sails, hull, the shade, then the light strake and the
  // ripples. A boat without a kind has its hull left out of the shade, because `dark` has already
  // been chosen for the sky.
  const out =
    line(`M0 ${-mast}L${3 - bow} -2M0 ${-mast}L${stern - 3} -3`, dark, 0.3, { 'stroke-opacity': 0.6 }) +
    path(
      `M-.9 0L-.5 ${-mast}H.5L.9 0ZM0 -3.6H${reach + 2}V-2.6H0Z${aft ? 'M18.7 0L19 -31H19.7L20 0ZM19 -4.4L29.5 -5V-4.2L19 -3.6Z' : ''}`,
      dark,
    ) +
    (m
      ? path(main + mizzen, STITCH_INK.house2, sail) + path(jib, STITCH_INK.house, { 'fill-opacity': 0.9 })
      : rect(1, -5, reach, 2.5, SAILCLOTH, { rx: 1.2, ...sail })) +
    path(hull, kind ? colour : dark) +
    path(streak(-foot[0] - 3, foot[1], 2 * foot[0] + 6, 1.2), STITCH_INK.wall, { 'fill-opacity': 0.6 }) +
    shadedBy(sky, (m ? main + mizzen + jib : '') + (kind ? hull : '')) +
    path(
      `M${1 - bow} .4Q0 3 ${stern - 1} -1.4V${tenth(strake - 1.4)}Q0 ${3 + strake} ${1.4 - bow} ${tenth(strake + 0.4)}Z`,
      kind ? 'oklch(0.860 0.030 80)' : STITCH_SKY.day.mid,
    ) +
    path(
      streak(-8, 12, 22, 1) + streak(-4, 15, 14, 1) + streak(-7, 18, 18, 1) + streak(-2, 21.5, 9, 1),
      STITCH_INK.house2,
      {
        'fill-opacity': sky === 'night' ? 0.12 : 0.35,
      },
    );
  // Mirrors around x 0, the mast, so a turned boat stays at its mooring.
  return flip ? el('g', { transform: 'scale(-1, 1)' }, out) : out;
}

/** Between the houses, so that none stands before a window. */
const QUAY_LANTERNS = [56, 106.5, 134.5];

/** One piece for the quay by its name; nothing for any other. */
export function stitchJetty(give: string, lamp: string, sky: Sky = 'day'): string {
  const post = 'oklch(0.250 0.020 244)';
  // The glow never falls below 0.3. By day it would otherwise be 0.14 and hardly visible.
  if (give === 'lanterns')
    return QUAY_LANTERNS.map(
      (x) =>
        disc(x, 159, 13, paintOf(sky, 'glow'), { 'fill-opacity': Math.max(0.3, STITCH_LIGHT[sky].glow) }) +
        path(`M${x - 0.8} 160h1.6v12h-1.6zM${x - 3.2} 156L${x} 153.5l3.2 2.5z`, post) +
        rect(x - 2.5, 156, 5, 6, lamp, { rx: 1 }),
    ).join('');
  if (give === 'flag') {
    // Only the cloth gets the shade; the pole is near black as it is.
    const pennant = 'M169 109.5Q173.4 108 177.4 111T186.4 113.5Q181.4 116 177.4 116.5T169 120Z';
    return rect(167.4, 108, 1.6, 68, post, { rx: 0.8 }) + path(pennant, RED) + shadedBy(sky, pennant);
  }
  // The shade is one outline around all three crates. Three separate overlays would darken twice
  // wherever they met.
  if (give === 'crates')
    return (
      path('M85 161.5h11v11H85z', 'oklch(0.480 0.060 60)') +
      path('M97 164.5h9v8h-9z', 'oklch(0.420 0.055 60)') +
      path('M87 152.5h9v9h-9z', 'oklch(0.440 0.058 60)') +
      line(
        'M85 165h11M85 169h11M97 168.5h9M87 157h9M87 161.5v11M94 161.5v11M99 164.5v8M104 164.5v8M89 152.5v9M94 152.5v9',
        post,
        0.5,
        { 'stroke-opacity': 0.6 },
      ) +
      shadedBy(sky, 'M87 152.5h9v9h1v3h9v8H85v-11h2z')
    );
  return '';
}

/** The buoy of one crossing. */
export function stitchBuoy(sky: Sky, i: number): string {
  // The first lies at 360 and each further one 14 to the left. The caller draws at most eight, so
  // the last is at 262.
  const x = 360 - 14 * i;
  // Above where a phone's screen slides over the picture.
  const y = i % 2 ? 192 : 198;
  const body = `M${x - 4} ${y}L${x - 2.5} ${y - 5}H${x + 2.5}L${x + 4} ${y}Q${x} ${y + 1.6} ${x - 4} ${y}Z`;
  return (
    path(`M${x - 0.6} ${y - 10}h1.2v6h-1.2z`, STITCH_INK.navy) +
    path(body, RED) +
    shadedBy(sky, body) +
    path(streak(x - 5, y + 2.5, 10, 0.8) + streak(x - 3, y + 5, 7, 0.8), RED, { 'fill-opacity': 0.3 })
  );
}

/** The day's discovery: a paper lantern afloat on open water, above where a phone's screen slides over the picture. */
export function stitchDiscovery(sky: Sky, lamp: string): string {
  // Glow and reflection go beneath the lantern. The glow is at least 0.35, which lifts day (0.14)
  // and dawn (0.3) and leaves dusk and night as they are.
  return (
    disc(190, 191, 13, paintOf(sky, 'glow'), { 'fill-opacity': Math.max(0.35, STITCH_LIGHT[sky].glow) }) +
    path(streak(181, 198, 18, 1.4) + streak(184, 201, 13, 1.2) + streak(186, 204, 8, 1), lamp, {
      'fill-opacity': 0.5,
    }) +
    path('M187.5 187h5Q195 191.5 192.5 196h-5Q185 191.5 187.5 187Z', lamp) +
    path('M187.3 186h5.4v1.2h-5.4zM186.5 195.6h7l-1.2 1.6h-4.6zM189.8 187.2h.4v8.4h-.4z', STITCH_INK.navy)
  );
}

interface Cottage {
  x: number;
  /**
   * The height of the roof's peak in the picture. Everything else in the cottage is measured down
   * from it.
   */
  y: number;
  w: number;
  id: string;
  /** The second cottage built is the brightest. */
  main: boolean;
  flip: boolean;
  /**
   * Null keeps the usual roof. A colour also goes to the window frames and to the unlit panes.
   */
  paint: string | null;
  lamp: string;
  /** Lit windows, 0 to 2. */
  lit: number;
}

/** Where a light is on, a fire is, too. The wind comes from the land. */
const SMOKE =
  'M-1.2 0C-2.6 -4 2.4 -6.4 1 -11 -.2 -15.4 5.6 -17.6 6 -23.5 6.6 -28 11 -29.5 14 -32 12.6 -27.6 10.6 -26.6 10.4 -22 10.2 -15.6 4.6 -14.6 5.2 -10 5.8 -5.6 1 -4.4 1.4 0Z';

/** A cottage, and where its lit windows stand in the picture. */
export function stitchCottage(sky: Sky, c: Cottage): { svg: string; lit: number[] } {
  const { shade, glow } = STITCH_LIGHT[sky];
  const { w, flip } = c;
  // Sizes follow from the width. For w 44 the eaves come at 17, the wall is 32 high and the foot
  // lies at 17 + 32 + 4 = 53.
  const eaves = Math.round(0.38 * w);
  const h = Math.round(0.72 * w);
  const foot = eaves + h + 4;
  // At least 5, or the narrowest cottage, 18 wide, would get windows of 4.
  const wide = Math.max(5, Math.round(0.22 * w));
  const tall = Math.round(1.15 * wide);
  const doorWide = Math.max(5, Math.round(0.16 * w));
  const doorTall = Math.round(0.38 * h);
  const roof = c.paint ?? (c.main ? STITCH_INK.navy : STITCH_INK.roof);
  const front = c.main ? STITCH_INK.house2 : STITCH_INK.house;
  // Takes a left edge and a width and gives the left edge after mirroring. For w 44, a window 10
  // wide at 9.68 moves to 44 - 9.68 - 10 = 24.3. Only positions are turned, so the smoke shifts
  // with its chimney and still drifts the same way.
  const turned = (x: number, width: number) => tenth(flip ? w - x - width : x);
  const mid = (w / 2).toFixed(1);
  const barge = 0.13 * w;
  let boards = '';
  // Eight lines divide the front, which is 8 narrower than the roof, into nine boards.
  for (let n = 1; n < 9; n++) boards += `M${tenth(4 + ((w - 8) * n) / 9)} ${eaves}V${foot}`;
  const windows = [turned(0.22 * w, wide), turned(0.6 * w, wide)];
  const bars = windows
    .map((x) => `M${tenth(x + wide / 2)} ${eaves + 5}v${tall}M${x} ${tenth(eaves + 5 + tall * 0.42)}h${wide}`)
    .join('');
  const frame = { rx: 1, stroke: c.paint ?? STITCH_INK.roof, 'stroke-width': 0.8 };
  const pane = (x: number, fill: string) => rect(x, eaves + 5, wide, tall, fill, frame);
  // Centres of the lit windows, counted in the order of `windows`. In a flipped cottage the first
  // one is on the right.
  const lit = windows.slice(0, c.lit).map((x) => tenth(x + wide / 2));
  // Distance from the roof's peak to 173 in the picture, one below the top of the sea wall. It
  // tells how far down steps and foundation must go.
  const quay = 173 - c.y;
  const stone = tone(wallOf(sky), STITCH_SKY[sky].mid, 0.3);
  // On higher ground a few steps lead up to the door.
  const doorX = turned(0.42 * w, doorWide);
  let steps = '';
  // Each step begins 2.4 lower and is 1.3 wider on either side, and each runs down to the quay. A
  // cottage with its foot at 35 and the quay at 39 gets two, at 35 and 37.4; with both at 53 it
  // gets none.
  for (let y = foot, out = 0.8; y < quay - 1; y += 2.4, out += 1.3)
    steps += `M${tenth(doorX - out)} ${tenth(y)}h${tenth(doorWide + 2 * out)}V${quay}h${-tenth(doorWide + 2 * out)}Z`;
  // Dark panes are painted before the shade and lit ones after it, so night dims the first and
  // leaves the second bright. The chimney comes before the roof, which hides its lower part.
  const svg =
    (c.lit ? path(SMOKE, paintOf(sky, 'mist'), { transform: `translate(${turned(0.73 * w, 0)} 0)` }) : '') +
    rect(turned(0.68 * w, 0.1 * w), 0, tenth(0.1 * w), eaves, STITCH_INK.wall) +
    rect(4, eaves, w - 8, h + 4, front) +
    line(boards, shade, 0.4, { 'stroke-opacity': 0.16 }) +
    el('polygon', { points: `0,${eaves} ${mid},0 ${w},${eaves}`, fill: roof }) +
    path(
      `M${tenth(barge * 1.4)} ${eaves}L${mid} ${tenth(barge * 1.05)} ${tenth(w - barge * 1.4)} ${eaves}Z`,
      front,
    ) +
    path(`M4 ${eaves}h${w - 8}v1H4z`, shade, { 'fill-opacity': 0.35 }) +
    rect(3.5, foot - 0.5, w - 7, quay - foot + 0.5, stone) +
    windows
      .slice(c.lit)
      .map((x) => pane(x, c.paint ?? STITCH_INK.roof))
      .join('') +
    shadedBy(sky, `M0 ${eaves}L${mid} 0 ${w} ${eaves}H${w - 4}V${foot}H4V${eaves}z`) +
    windows
      .slice(0, c.lit)
      .map((x) => pane(x, c.lamp))
      .join('') +
    line(bars, STITCH_INK.house2, 0.7, { 'stroke-opacity': c.lit ? 0.75 : 0.35 }) +
    rect(doorX, foot - doorTall, doorWide, doorTall, STITCH_INK.navy) +
    (steps && path(steps, tone(stone, STITCH_SKY[sky].mid, 0.3), { stroke: stone, 'stroke-width': 0.5 })) +
    lit
      .map((x) =>
        disc(x, tenth(eaves + 5 + tall / 2), wide * 2, paintOf(sky, 'glow'), { 'fill-opacity': glow }),
      )
      .join('');
  // The windows are returned in the picture's own x, with the cottage's place added, because
  // stitchSpill draws outside this group. Only x is needed, as the spill lies at fixed heights.
  return {
    svg: el('g', { transform: `translate(${c.x} ${c.y})`, 'data-home': c.id }, svg),
    lit: lit.map((x) => c.x + x),
  };
}

/** The light of one window on the water before the wall, around x 0: three, so that neighbours differ. */
export const stitchWakes = kept(() =>
  [5, 23, 40]
    .map((seed, i) => `<path id="st-wake-${i}" d="${packed(glitter(0, 197, 223, 5, 5.5, seed))}"/>`)
    .join(''),
);

/** What lit windows lay on the quay and on the water before it. */
export function stitchSpill(sky: Sky, lit: readonly number[], lamp: string): string {
  const { glow } = STITCH_LIGHT[sky];
  const fill = paintOf(sky, 'glow');
  // The `use` elements point at the paths from stitchWakes, which must be in the same picture's
  // defs. Those are drawn around x 0, so `x` alone moves each under its window. Counting modulo 3
  // gives windows next to each other in the list different wakes, also across two cottages.
  return lit
    .map(
      (x, i) =>
        el('ellipse', { cx: x, cy: 174, rx: 11, ry: 3, fill, 'fill-opacity': glow }) +
        el('use', {
          href: `#st-wake-${i % 3}`,
          x,
          fill: lamp,
          'fill-opacity': tenth(glow * 0.9 + 0.1),
        }),
    )
    .join('');
}
