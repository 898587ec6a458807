// What lies at the marina: on the water, and on its pier.
import { disc, stitchEl as el, oval, path, rect, stroke } from '../harbour/ink.ts';
import { type Art, dots, glow, LK, lHull, lit, shaded, shadow, wash } from './kit.ts';

/** One bird on the wing: white, with dark tips. */
const gull = (x: number, y: number, s: number): string =>
  el(
    'g',
    { transform: `translate(${x} ${y}) scale(${s})` },
    path('M-11-6Q-5-8 0-1.500Q5-8 11-6Q6-4.500 2 1.500Q0 3.500-2 1.500Q-6-4.500-11-6Z', LK.white) +
      path('M-11-6Q-8-7.200-6-6.200L-7-4.800ZM11-6Q8-7.200 6-6.200L7-4.800Z', LK.ink) +
      stroke('M-8-5Q-3-4-1 1M8-5Q3-4 1 1', LK.metal, 1),
  );

/** A square sail in the wind, its yard above it. */
const sail = (x: number, y: number, half: number, high: number): string =>
  path(
    `M${x - half} ${y}h${2 * half}q${-2.5} ${high / 2} 1 ${high}h${-2 * half - 2}q3.500 ${-high / 2} 1 ${-high}z`,
    LK.white,
  ) + stroke(`M${x - half - 0.5} ${y}h${2 * half + 1}`, LK.dark, 1);

/**
 * Later strings paint over earlier ones, so the order within an entry is its depth. What floats
 * ends with wash(), what stands on the pier mostly begins with shadow(). An entry without c and d
 * looks the same in every finish. The shop's thumbnail shows x from -31 to 31 and y from -50 to 4,
 * so a drawing has to stay within that.
 */
export const MARINA = {
  // The dark inside comes first and the hull covers its lower part, which leaves only the far side
  // in view. The rim repeats the hull's upper curve, half a unit in at the ends. The oar comes
  // after both, to hang over the side.
  rowboat: (c, d) =>
    path('M-17-8q17-5 34 0z', LK.dark) +
    stroke('M-6-9.500v2M5-9.500v2', LK.wood, 2.6) +
    path('M-20-10.500Q-10-6.500 0-6.500T20-10.500Q18 0 12 0H-12Q-18 0-20-10.500Z', c) +
    stroke('M-19.500-10Q-10-6.500 0-6.500T19.500-10', d, 1.8) +
    stroke('M-16.500-4.500q16.500 2.500 33 0', d, 0.9) +
    lit('M-15-2.500q15 1.500 30 0-1 2-3 2.500h-24q-2-.5-3-2.500z', 0.25) +
    stroke('M2-12L-13-2.500', LK.wood, 1.5) +
    path('M-12-4.500l-6 3.500q-1 1.500 1 2l6.500-3.500z', LK.wood) +
    wash(16),
  // The rim follows the hull's top edge half a unit higher along the flat middle, so a change to
  // one curve needs the same in the other. The paddle lies across the finished hull.
  canoe: (c, d) =>
    path('M-25-10Q-17-6-8-5H8Q17-6 25-10Q22-1 13 0H-13Q-22-1-25-10Z', c) +
    stroke('M-24.500-9.500Q-17-6-8-5.500H8Q17-6 24.500-9.500', d, 1.8) +
    lit('M-18-3.500q18 2 36 0-2 1.500-4 1.800h-28q-2-.3-4-1.800z', 0.35) +
    stroke('M-9-14L9-3', LK.wood, 1.3) +
    path('M-13-17.500q3-.5 5.500 4l-2 1q-4-2-3.500-5z', LK.wood) +
    wash(21),
  // The white band has to follow the slanting sides: the body narrows from 6 to 2 over 14 units,
  // which gives half widths of about 4.6 at y -8 and 3.4 at y -12. The glow goes under the lamp,
  // which keeps its full colour.
  buoy: (c, d) =>
    oval(0, 0, 8, 2, LK.ink, { opacity: 0.2 }) +
    path('M-7-3h14l-1 3H-6z', d) +
    path('M-6-3L-2-17h4L6-3z', c) +
    path('M-4.600-8l1.200-4h6.800l1.200 4z', LK.white) +
    lit('M-5-3l3.500-13h1.200L-2-3z') +
    stroke('M0-17v-3', LK.ink, 1.4) +
    glow(0, -21.5, 5) +
    disc(0, -21.5, 2, LK.lamp) +
    wash(8),
  // The rope is drawn before the posts, so they hide where it is tied. Each span is 15 wide, the
  // distance between posts, and sags 4.5, half the height of its control point.
  bollards: () =>
    shadow(4, -15) +
    shadow(4, 0) +
    shadow(4, 15) +
    stroke('M-15-9.500q7.500 9 15 0q7.500 9 15 0', LK.bloom, 1.8) +
    path(
      'M-18.500 0l1.500-12h4l1.500 12zM-3.500 0l1.500-12h4l1.500 12zM11.500 0l1.500-12h4l1.500 12z',
      LK.ink,
    ) +
    stroke('M-17.500-13.500h5M-2.500-13.500h5M12.500-13.500h5', LK.ink, 3.8) +
    stroke('M-17-14.200h2.500M-2-14.200h2.500M13-14.200h2.500', LK.metal, 1.1),
  // The mast starts at y -7, which is the deck of a hull 7 high; a different height for lHull
  // would leave a gap or bury the mast. The coloured stripe and the shade lie over the white sail,
  // so they come after it.
  dinghy: (c, d) =>
    stroke('M-1-7v-37', LK.wood, 1.6) +
    path('M.5-43Q13-24 13-11L.5-10Z', LK.white) +
    path('M.5-25.500Q6-24 11-21.500L12.700-15.500Q6-18 .5-18Z', c) +
    path('M-2.500-38L-13-10.500-2.500-11Z', LK.white) +
    shaded('M.5-43Q4-26 3-10.200L.5-10Z', 0.08) +
    path('M-1-46l6 1.500-6 1.500z', d) +
    lHull(c, d, 31, 7) +
    stroke('M0-9.500h13', LK.wood, 1.2) +
    wash(15),
  // The see-through green patch hangs from 22,-19, where the boom that starts at 8,-33 ends, so
  // the two move together. The cabin reaches down to y -10, where the hull's flat deck meets it.
  fishingboat: (c, d) =>
    stroke('M8-10v-27M8-33l14 14M8-35L-9-24', LK.ink, 1.3) +
    path('M22-19q-4 4-8 8h9z', LK.leaf2, { opacity: 0.55 }) +
    rect(-10, -24, 15, 14, LK.white) +
    rect(-12, -26.5, 19, 3, d, { rx: 0.8 }) +
    rect(-8, -21.5, 5, 5, LK.glass) +
    rect(-1.5, -21.5, 5, 5, LK.glass) +
    path('M-24-14L-19-10H23v-2h1L18 0H-17z', c) +
    path('M-24-14l5 4H23l-1 2.500h-42z', d) +
    lit('M-20-6h41l-.7 1.500h-39.500z', 0.3) +
    dots('-13 -5 -5 -5 3 -5', LK.white, 2) +
    disc(14, -9, 2.6, LK.fruit) +
    path('M8-41l6 2-6 2z', LK.fruit) +
    stroke('M8-37v-4', LK.ink, 1.2) +
    wash(20),
  // The scale acts inside the shift, so x and y are plain picture units whatever the size. A bird
  // is 22 wide before scaling, so the one at 1.5 spans 33. They fly, hence neither shadow nor
  // wash.
  gulls: () => gull(-15, -9, 1.15) + gull(6, -23, 1.5) + gull(20, -4, 0.9) + gull(-10, -36, 0.8),
  // All three halos come first, so no halo tints a neighbouring post. Each is centred at y -28,
  // inside a lamp that runs from -32 to -26.
  posts: () =>
    glow(-22, -28, 7) +
    glow(0, -28, 7) +
    glow(22, -28, 7) +
    stroke('M-22 0v-25M0 0v-25M22 0v-25', LK.ink, 2) +
    stroke('M-24 0h4M-2 0h4M20 0h4M-24.500-25h5M-2.500-25h5M19.500-25h5', LK.ink, 1.6) +
    path('M-24.500-32h5l-.8 6h-3.400zM-2.500-32h5l-.8 6h-3.400zM19.500-32h5l-.8 6h-3.400z', LK.lamp) +
    path('M-26-31.500l4-4 4 4zM-4-31.500l4-4 4 4zM18-31.500l4-4 4 4z', LK.ink),
  lifering: () =>
    shadow(6) +
    stroke('M-5 0v-22M5 0v-22', LK.wood, 2) +
    rect(-8.5, -25, 17, 15, LK.wood, { rx: 1 }) +
    path('M-10.500-24L0-30 10.500-24z', LK.fruit) +
    disc(0, -17, 4.6, 'none', { stroke: LK.white, 'stroke-width': 3.2 }) +
    stroke('M-4.600-18v2M4.600-18v2M-1-21.600h2M-1-12.400h2', LK.fruit, 3),
  // The hull is drawn white and its lower part is then covered in the finish from y -7.5 down. The
  // stripe on that seam ends at 21.7 because the stern slants from 23 at the deck to 19 near the
  // water.
  yacht: (c, d) =>
    stroke('M-1-9v-39', LK.metal, 1.5) +
    path('M.5-47Q15-28 17-13L.5-12Z', LK.white) +
    path('M-2.500-44Q-6-26-20-11.500L-2.500-13Z', c) +
    lit('M-2.500-44Q-6-28-15-15l-3 2.700Q-6-26-2.500-44Z', 0.35) +
    stroke('M1-33q4 0 7.500 1M1-23q7 0 12.500 1.500', LK.stone, 0.7) +
    path('M-10-9l3-4.500h14L12-9z', LK.white) +
    stroke('M-5-11h3M1-11h3M6.500-11h1', LK.ink, 1.6) +
    path('M-25-10H23L19-2q-1 2-4 2H-12Q-20-2-25-10Z', LK.white) +
    path('M-23-7.500Q-19-1.500-12 0h27q3 0 4-2l2.700-5.500z', c) +
    stroke('M-23-7.500H21.700', d, 1.2) +
    stroke('M23-10v-5M14-10v-4M23-14h-9', LK.metal, 0.8) +
    wash(20),
  // Both hulls are one closed path, joined by a bar from y -5 to -4. Below the bar the gap between
  // x -10 and 9 stays open, so the water shows through.
  catamaran: (c, d) =>
    stroke('M0-10v-38', LK.metal, 1.5) +
    path('M1.500-47Q14-44 17-13L1.500-12Z', LK.white) +
    path('M1.500-37q9 1 13 4l1.300 7q-6-3-14.300-3z', d) +
    path('M-1.500-42L-19-12l17.500 1z', c) +
    path('M-12-8l3-7h18l6 7z', LK.white) +
    rect(-7, -13.3, 15, 3.4, LK.ink, { rx: 1 }) +
    rect(-18, -8.5, 36, 2.5, LK.stone) +
    path('M-25-9h9l3 4h21l2-4H24l-2 6q-1 3-4 3H9L8-4H-9l-1 4h-8q-5-2-7-9z', c) +
    path('M-25-9h9l1.500 2h-9.700zM10-9H24l-.7 2H9z', d) +
    wash(21),
  // The hull comes late and starts at y -8.5, half a unit above the foot of wall and door, so no
  // gap shows between them. The roof likewise covers the foot of the chimney. At x -30 the hull
  // nearly fills the thumbnail.
  houseboat: (c, d) =>
    rect(12, -33, 4, 8, LK.ink) +
    rect(-22, -25, 42, 17, c) +
    stroke('M-22-20.500H20M-22-16H20M-22-11.500H20', d, 0.6, { opacity: 0.6 }) +
    path('M-25-24.500q22-5 48 0v-2.500q-26-5-48 0z', d) +
    rect(-18, -21.5, 8, 7, LK.lamp, { stroke: LK.white, 'stroke-width': 1.2 }) +
    rect(-6, -21.5, 8, 7, LK.lamp, { stroke: LK.white, 'stroke-width': 1.2 }) +
    stroke('M-14-21.500v7M-2-21.500v7', LK.white, 0.9) +
    rect(7, -21.5, 7, 13.5, d, { rx: 0.6 }) +
    dots('-17 -12.500 -14 -13 -11 -12.500 -5 -12.500 -2 -13 1 -12.500', LK.fruit, 2.4) +
    stroke('M-18-11.300h8M-6-11.300h8', LK.leaf2, 1.7) +
    stroke('M21-8v-6M26-8v-6M20-14h7', LK.white, 1) +
    path('M-30-8.500H29l-2 6q-1 2.500-4 2.500h-47q-4 0-6-8.500z', LK.wood) +
    rect(-30, -8.5, 59, 2, LK.dark) +
    wash(26),
  // The doorway's outline is drawn twice: filled dark before the boat, and as a white frame after
  // it. The frame's path is left open at the foot, so no line crosses the way out.
  boathouse: (c, d) =>
    shadow(16) +
    rect(-15, -21, 30, 21, c) +
    stroke('M-15-16H15M-15-11H15M-15-6H15', d, 0.6, { opacity: 0.6 }) +
    path('M-15-21L0-34 15-21z', c) +
    stroke('M-17.500-20L0-35 17.500-20', d, 3) +
    path('M-9 0v-13q0-4 4-4H5q4 0 4 4V0z', LK.ink) +
    path('M-6-1q1-6 6-9 5 3 6 9z', LK.wood) +
    stroke('M0-9.500V-1', LK.bloom, 0.9) +
    stroke('M-9 0v-13q0-4 4-4H5q4 0 4 4V0', LK.white, 1.4) +
    disc(0, -24, 3, LK.lamp, { stroke: LK.white, 'stroke-width': 1 }),
  // The zigzag moves 5 sideways at each step, the width of the mast, so its corners land on the
  // edges. Cable, slings and crate share the middle x -22: the cable ends at y -29 and the slings
  // open to the crate's top at -25.
  crane: () =>
    shadow(11) +
    stroke('M-8 0l2-12M8 0L6-12M-8 0L6-12M8 0L-6-12', LK.ink, 1.6) +
    rect(-9, -15, 18, 3.4, LK.ink, { rx: 0.8 }) +
    path('M-2-15v-31h5v31z', LK.bloom) +
    stroke('M-2-17l5-5-5-5 5-5-5-5 5-5', LK.ink, 0.8) +
    rect(-6, -25, 7, 9, LK.fruit, { rx: 1 }) +
    rect(-5, -23.5, 4, 4.5, LK.glass) +
    path('M-26-44L3-47v4l-29 1z', LK.bloom) +
    path('M2-46h12v3H2z', LK.bloom) +
    rect(9, -45, 6, 7, LK.metal, { rx: 0.8 }) +
    stroke('M.5-49L-20-44.500M.5-49L12-46', LK.ink, 0.8) +
    stroke('M-22-42v13M-22-29l-4 4M-22-29l4 4', LK.ink, 0.9) +
    rect(-27, -25, 10, 8, LK.wood) +
    stroke('M-27-21h10M-22-25v8', LK.dark, 0.7),
  // The sails take the x of their mast: -14, 2 or 17. Each yard sits 1.5 below the foot of the
  // sail above: on the middle mast the top one runs from -46 to -38, and the next begins at -36.5.
  tallship: () =>
    stroke('M-14-10v-36M2-10v-39M17-10v-33', LK.dark, 1.6) +
    stroke('M-21-12l-9-6', LK.dark, 1.6) +
    path('M-29-17L-15-42-17-16z', LK.white, { opacity: 0.85 }) +
    sail(-14, -43, 4, 7) +
    sail(-14, -34.5, 5.5, 9) +
    sail(-14, -24, 6.5, 10) +
    sail(2, -46, 4.5, 8) +
    sail(2, -36.5, 6, 10) +
    sail(2, -25, 7, 11) +
    sail(17, -40, 4, 7) +
    sail(17, -31.5, 5, 8) +
    path('M18.500-21.500l9 2v8h-9z', LK.white) +
    path('M2-50l7 1.700-7 1.700zM-14-47l6 1.500-6 1.500zM17-44l6 1.500-6 1.500z', LK.fruit) +
    path('M-25-13l5 3.500H20l2-4h6L24-3q-1 3-5 3h-31q-8-2-13-13z', LK.wood) +
    path('M-22.500-8.500H26l-1 2.500h-46z', LK.bloom) +
    dots('-14 -4 -8 -4 -2 -4 4 -4 10 -4 16 -4', LK.ink, 2) +
    stroke('M22.500-11h3', LK.lamp, 2) +
    wash(22),
  // The bow points left, so the spray trails off to the right, behind everything else. The trim
  // repeats the hull's upper edge point for point; change the two together or the hull will show
  // above the trim. That edge also hides the feet of the seats.
  speedboat: (c, d) =>
    stroke('M20-1q6 0 9-3M20 1q6 1 10-1', LK.white, 1.8, { opacity: 0.7 }) +
    path('M-2-11l5-6.500h2.500L4-11z', LK.glass) +
    stroke('M3-17.500l-5 6.500', LK.ink, 1) +
    rect(6, -14, 5, 4, LK.white, { rx: 1 }) +
    rect(13, -14, 5, 4, LK.white, { rx: 1 }) +
    path('M-28-11Q-14-13-2-11.500L22-10.500 20-2q-.5 2-3 2H-9Q-21-2-28-11Z', c) +
    path('M-24.500-7.500Q0-5 21.300-7l-.8 2.500Q0-2.500-20-4.500z', LK.white) +
    path('M-28-11Q-14-13-2-11.500L22-10.500l-.3 1.500Q-5-9.500-26.500-9.500z', d) +
    rect(20.5, -13, 4, 9, LK.ink, { rx: 1.3 }) +
    wash(19),
  // It is built from the top down, so each deck hides the foot of what stands on it: the funnel
  // ends at y -27, below the upper deck's top at -29.5. The lit windows are short lines whose
  // round ends make them longer than 4.
  ferry: () =>
    rect(6, -36, 7, 9, LK.fruit) +
    rect(6, -36, 7, 2.6, LK.ink) +
    stroke('M-10-27v-8M-14-33h8', LK.ink, 1.1) +
    rect(-15, -29.5, 33, 8, LK.white, { rx: 1 }) +
    rect(-13, -33, 9, 5, LK.white, { rx: 1 }) +
    rect(-12, -31.8, 7, 2.6, LK.ink) +
    rect(-21, -21.5, 43, 10, LK.white) +
    rect(-22, -22.5, 45, 1.5, LK.stone) +
    rect(-16, -30.3, 35, 1.3, LK.stone) +
    dots(
      '-11 -25.500 -6.500 -25.500 -2 -25.500 2.500 -25.500 7 -25.500 11.500 -25.500 15 -25.500',
      LK.water,
      2.7,
    ) +
    stroke('M-18-17h4M-11-17h4M-4-17h4M3-17h4M10-17h4M17-17h1.500', LK.lamp, 3) +
    path('M-28-12H27L24-2q-.5 2-3 2h-41q-5-2-8-12z', LK.water) +
    path('M-26-7.500H25.700L24.500-3.500q-24 1.500-48.700 0z', LK.ink, { opacity: 0.55 }) +
    stroke('M-28-12H27', LK.white, 1.6) +
    disc(-18, -9, 1.6, 'none', { stroke: LK.fruit, 'stroke-width': 1.1 }) +
    wash(24),
  // The awning widens by 2.5 on each side as it falls, and its white stripes fan out with it: the
  // left one leans left, the right one leans right. Parasol and table share the pole's x of 16.5.
  cafe: (c, d) =>
    shadow(22) +
    rect(-21, -26, 32, 26, LK.white) +
    shaded('M6-26h5V0H6z', 0.08) +
    path('M-23-26l3-7H9l4 7z', d) +
    lit('M-20-33H9l.7 1.300h-30.300z', 0.35) +
    rect(-18, -14, 14, 9, LK.lamp, { stroke: LK.dark, 'stroke-width': 1 }) +
    stroke('M-11-14v9', LK.dark, 0.8) +
    rect(-1, -15, 8, 15, d, { rx: 0.5 }) +
    rect(0.5, -13.5, 5, 6, LK.glass) +
    path('M-22-22H12l2.500 7h-39z', c) +
    path('M-17-22h5l-1 7h-5.500zM-7-22h5v7h-5.500zM3-22h5l1.200 7H3.500z', LK.white) +
    stroke('M16.500 0v-18', LK.wood, 1.3) +
    path('M9-17q7.500-9 15 0z', c) +
    path('M14.500-17q.5-4 2-4.600 1.500.6 2 4.600z', LK.white) +
    stroke('M12-6.500h9M16.500-6.500V0M11 0v-4h-1.500M22 0v-4h1.500', LK.dark, 1.2) +
    path('M-8-32h5v2.500q0 1.500-2.500 1.500T-8-29.500z', LK.white) +
    stroke('M-3-31.300q1.500.3 0 1.800', LK.white, 0.8),
} satisfies Record<string, Art>;
