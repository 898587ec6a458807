// What stands in the garden.
import { disc, stitchEl as el, oval, path, rect, stroke } from '../harbour/ink.ts';
import { type Art, dots, glow, LK, lit, lTree, shaded, shadow } from './kit.ts';

/** Five petals around a bright middle. */
const blossom = (x: number, y: number, colour: string): string =>
  dots(`${x - 2} ${y} ${x + 2} ${y} ${x} ${y - 2} ${x} ${y + 2}`, colour, 3.4) + disc(x, y, 1.4, LK.bloom);

/**
 * Moves a finished drawing without touching its numbers. The orchard passes a shadow and a tree
 * together, so both are drawn around their own 0 and land on the same spot.
 */
const at = (x: number, y: number, svg: string): string => el('g', { transform: `translate(${x} ${y})` }, svg);

/** A tree with the sun on it and fruit in it. */
const fruitTree = (s: number): string =>
  lTree(s) +
  disc(-2 * s, -35 * s, 6 * s, LK.white, { opacity: 0.13 }) +
  dots(
    [-7, -33, 3, -37, 7, -29, -1, -27, -11, -24, 10, -22].map((n) => Math.round(n * s * 10) / 10).join(' '),
    LK.fruit,
    3.4 * s,
  );

/**
 * Three ovals from bottom to top: a dark one 0.7 lower, the body, and a pale highlight shifted up
 * and left. The heights derive from rx: stone(0, -2.8, 7) has a body reaching 2.8 above and below
 * its centre, so its lower edge touches y 0.
 */
const stone = (x: number, y: number, rx: number): string =>
  oval(x, y + 0.7, rx, rx * 0.42, LK.ink, { opacity: 0.25 }) +
  oval(x, y, rx, rx * 0.4, LK.stone) +
  oval(x - 1, y - 0.5, rx * 0.6, rx * 0.18, LK.white, { opacity: 0.4 });

/**
 * Drawings stand on y 0 with x 0 as their middle, and up is negative. Later strings paint over
 * earlier ones, so reordering a sum changes what is hidden. c and d are the two colours an entry
 * takes from its caller; entries without them use fixed LK colours. With satisfies the keys keep
 * their exact names for the type checker while the values are checked against Art.
 */
export const GARDEN = {
  // The stem at x -5 rises from -4 by 14 to -18, and its blossom sits at -19 and covers the tip.
  // Move a blossom and its stem together.
  flowers: (c, d) =>
    path('M-16 0Q-13-5 0-5T16 0Q0 2.500-16 0Z', LK.soil) +
    stroke('M-11-3v-9M-5-4v-14M1-4v-9M6-4v-14M12-3v-8', LK.leaf2, 1.3) +
    path(
      'M-11-5q-5 0-5-4q5 0 5 4M-5-6q5 0 5-5q-5 0-5 5M6-5q-5-1-5-5q5 1 5 5M12-4q4 0 4-4q-4 0-4 4',
      LK.leaf,
    ) +
    blossom(-11, -13, d) +
    blossom(-5, -19, c) +
    blossom(1, -13, c) +
    blossom(6, -19, d) +
    blossom(12, -12, c),
  shrub: () =>
    shadow(15) +
    path('M-13 0C-19-3-17-11-11-11C-11-18-2-22 3-17C10-20 15-13 13-9C18-7 17 0 12 0Z', LK.leaf2) +
    path('M-10-3C-14-7-9-12-6-10C-6-16 1-18 4-13C9-15 12-9 9-7C8-3-5-1-10-3Z', LK.leaf) +
    dots('-9 -5 -3 -12 3 -6 8 -11 -5 -7 11 -4', LK.fruit, 2),
  birdbath: () =>
    shadow(8) +
    path('M-7 0q1-3 4-3.500l1-13h4l1 13q3 .5 4 3.500z', LK.stone) +
    shaded('M0-16.500h2l1 13q3 .5 4 3.500H0z', 0.14) +
    path('M-13-22h26q-2 7-9 7h-8q-7 0-9-7z', LK.stone) +
    oval(0, -22, 13, 2.6, LK.white) +
    oval(0, -21.8, 11, 1.8, LK.water) +
    path('M3-24q0-5 5-5q2-3 4.500-1l1.500 1-2 .5q0 5-5 5.500l-6 2z', LK.wood) +
    disc(10.6, -29.2, 0.6, LK.ink) +
    path('M5-24q3 0 4-3l1 3q-2 2-5 0z', LK.fruit),
  // Back slats repeat every 4.2, 3 high with a gap of 1.2, and their highlights use the same three
  // heights. The seat widens from 31 to 35 towards the viewer, which gives it depth.
  bench: (c, d) =>
    shadow(18) +
    stroke('M-11-5v-17M11-5v-17', d, 2) +
    rect(-16, -23, 32, 3, c, { rx: 1.2 }) +
    rect(-16, -18.8, 32, 3, c, { rx: 1.2 }) +
    rect(-16, -14.6, 32, 3, c, { rx: 1.2 }) +
    stroke('M-13.500 0v-5M13.500 0v-5M-15 0h3M12 0h3', d, 2.2) +
    path('M-15.500-10.500h31l2 3.500h-35z', c) +
    lit('M-15.500-10.500h31l.6 1h-32.200z', 0.45) +
    rect(-17.5, -7, 35, 2.2, d, { rx: 0.8 }) +
    stroke('M-17-6v-7.500q0-1.500 1.500-1.500M17-6v-7.500q0-1.500-1.500-1.500', d, 2) +
    lit('M-15-23h30v.9h-30zM-15-18.800h30v.9h-30zM-15-14.600h30v.9h-30z', 0.35),
  sapling: () =>
    shadow(6) +
    stroke('M0 0v-20M0-14l-3.500-6M0-16l3.500-5', LK.dark, 2) +
    oval(0, -28, 6.5, 8.5, LK.leaf) +
    disc(-4.5, -22.5, 4.6, LK.leaf2) +
    disc(4.5, -23, 4.4, LK.leaf) +
    oval(-1.5, -31, 3, 4, LK.white, { opacity: 0.15 }) +
    stroke('M5 0v-14', LK.wood, 1.6) +
    stroke('M0-10.500l5-1.500', LK.bloom, 1.5),
  lantern: (c, d) =>
    shadow(6) +
    glow(0, -25, 10) +
    path('M-4 0l2-3h4l2 3z', d) +
    rect(-1.2, -19, 2.4, 17, d) +
    path('M-4.500-30h9l-1.500 11h-6z', LK.lamp) +
    stroke('M-4.500-30l1.500 11h6l1.500-11M0-30v11', c, 1.3) +
    path('M-6.500-30L0-35.500 6.500-30z', c) +
    disc(0, -36, 1.3, d),
  appletree: () => shadow(13) + fruitTree(1.14) + dots('-9 -.5 6 -.3', LK.fruit, 2.8),
  hedge: () =>
    shadow(21) +
    disc(-15, -19, 6, LK.leaf2) +
    disc(15, -19, 6, LK.leaf2) +
    disc(-15.8, -20, 4.4, LK.leaf) +
    disc(14.2, -20, 4.4, LK.leaf) +
    rect(-21, -15, 42, 15, LK.leaf2, { rx: 3 }) +
    rect(-21, -15, 42, 5.5, LK.leaf, { rx: 2.7 }) +
    dots('-16 -5 -9 -7 -3 -3 4 -6 10 -4 17 -7', LK.leaf, 2.6) +
    dots('-13 -12 -5 -13 3 -12 10 -13', LK.white, 1.3),
  vegpatch: () =>
    path('M-18 0L-15-14H15L18 0Z', LK.wood) +
    path('M-15.500-1.500L-13-12.500H13L15.500-1.500Z', LK.soil) +
    stroke('M-13-5H13M-12-9.500H12', LK.dark, 0.8) +
    dots('-10 -11 -5 -11.5 0 -11 5 -11.5 10 -11', LK.leaf2, 4.4) +
    dots('-10 -12 -5 -12.5 0 -12 5 -12.5 10 -12', LK.leaf, 2.2) +
    stroke('M-11-6v-4M-11-6l-2-3M-11-6l2-3M-5-6v-4M-5-6l-2-3M-5-6l2-3M1-6v-4M1-6l-2-3M1-6l2-3', LK.leaf, 1) +
    dots('-11 -5.5 -5 -5.5 1 -5.5', LK.fruit, 2.2) +
    oval(9, -4, 4.6, 3.4, LK.bloom) +
    stroke('M9-7.300q0-2 2-2.500', LK.leaf2, 1.3) +
    stroke('M9-7v6M6.500-6.500q-1 2.500 0 5M11.500-6.500q1 2.500 0 5', LK.fruit, 0.6, { opacity: 0.6 }),
  // Six of the edge stones are a metal-coloured dot with a smaller stone-coloured dot about 1
  // higher, so the lower one shows as an edge; the two at the back have no upper dot. The water
  // follows and trims them on the inside.
  pond: () =>
    oval(0, -6, 18, 7, LK.stone) +
    dots('-16 -4 -11 -.5 -3 .7 5 .6 12 -1 16.500 -5 -13 -10 13 -10', LK.metal, 4) +
    dots('-16 -5 -11 -1.5 -3 -.5 5 -.5 12 -2 16.500 -6', LK.stone, 3) +
    oval(0, -6.5, 14.5, 5, LK.water) +
    oval(-3, -8, 8, 1.4, LK.white, { opacity: 0.4 }) +
    oval(4, -4.8, 4, 1.4, LK.leaf) +
    oval(-6, -5, 3, 1.1, LK.leaf2) +
    dots('3 -6.500 5.500 -6.500 4.200 -7.600', LK.white, 2) +
    stroke('M11-9v-13M14-9q0-6 2-10M12.500-9q-2-5-4-8', LK.leaf2, 1.2) +
    stroke('M11-19v-4M16-18l.5-3', LK.dark, 2.4),
  swing: (c, d) =>
    shadow(14) +
    stroke('M-15 0l4.500-34L-6 0M15 0l-4.500-34L6 0', d, 2.2) +
    stroke('M-13-34H13', c, 3) +
    stroke('M-5-33v24M5-33v24', LK.ink, 0.8) +
    rect(-7, -10, 14, 3, c, { rx: 1 }) +
    lit('M-7-10h14v1H-7z', 0.4),
  // The second argument of shadow places it sideways, one under either post. The cloth hangs 3
  // clear of the ground, so it gets a separate faint oval. The pillow turns about its own centre;
  // moving it means changing the numbers in rotate as well.
  hammock: (c, d) =>
    shadow(3, -21) +
    shadow(3, 21) +
    oval(0, 0.5, 14, 1.4, LK.ink, { opacity: 0.12 }) +
    stroke('M-21 0l1-17M21 0l-1-17', LK.wood, 2.4) +
    stroke('M-20-15.500l4 2M20-15.500l-4 2', LK.white, 0.9) +
    path('M-17-14Q0-6 17-14Q12-3 0-3T-17-14Z', c) +
    stroke('M-11-11.500q1 5 4 7M-4-10q0 4 1 6.700M4-10q0 4-1 6.700M11-11.500q-1 5-4 7', d, 1.6) +
    oval(-11, -12, 4.5, 2, LK.white, { transform: 'rotate(24 -11 -12)' }),
  birdhouse: (c, d) =>
    shadow(4) +
    rect(-1.1, -18, 2.2, 18, LK.wood) +
    path('M-6-17v-10l6-6 6 6v10z', c) +
    shaded('M0-33l6 6v10H0z', 0.12) +
    stroke('M-8-25.500l8-8 8 8', d, 2.4) +
    disc(0, -24, 2.2, LK.ink) +
    stroke('M0-20h0M0-20v.1', d, 1.6),
  // Stones shrink from 7 to 4 and their spacing from 7.2 to 5.5 as they go up, which reads as
  // distance. The key makes no variable, so path(...) elsewhere in this object still means the
  // imported helper.
  path: () =>
    stone(0, -2.8, 7) +
    stone(2.5, -10, 6) +
    stone(-1.5, -16.5, 5.3) +
    stone(2, -22.5, 4.6) +
    stone(-1, -28, 4),
  greenhouse: () =>
    shadow(24) +
    path('M-23 0v-19L-12-31H12L23-19V0Z', LK.glass) +
    path('M-20-4q0-9 4-9t4 9zM-9-4q1-13 5-13t4 13zM5-4q0-8 4-8t4 8zM13-4q1-12 4-12t3 12z', LK.leaf, {
      opacity: 0.75,
    }) +
    dots('-16 -10 -5 -13 -3 -9 9 -9 17 -12', LK.fruit, 2) +
    rect(-23, -4, 46, 4, LK.stone) +
    stroke(
      'M-23 0v-19L-12-31H12L23-19V0M-23-19H23M-12-31l-2.500 12V-4M12-31l2.500 12V-4M0-31v12',
      LK.white,
      1.5,
    ) +
    rect(-5.5, -19, 11, 19, LK.glass, { stroke: LK.white, 'stroke-width': 1.5 }) +
    lit('M-20-17l7-10h3l-7 10zM8-20l5-9h2.500l-5 9z', 0.6) +
    disc(3, -9, 0.9, LK.ink),
  // Walls and door bracing take c, roof and door take d, so the door stands out only while the two
  // colours differ. The roof starts 1 below the top of the walls and covers the joint.
  shed: (c, d) =>
    shadow(15) +
    rect(-14, -19, 28, 19, c) +
    stroke('M-9.500-18V0M-5-18V0M9.500-18V0', d, 0.6) +
    path('M-17-18L-10-29H10L17-18Z', d) +
    lit('M-17-18l1-1.600h32l1 1.600z', 0.25) +
    stroke('M-12.500-22h25M-11-25.500h22', LK.ink, 0.5, { opacity: 0.4 }) +
    rect(-2, -15, 9, 15, d) +
    stroke('M-1-14l7 13M-1-1.500l7-12.500', c, 0.9) +
    rect(-11.5, -14, 7, 6, LK.glass, { stroke: LK.white, 'stroke-width': 1 }) +
    stroke('M-8-14v6', LK.white, 0.8),
  // The water is tied to the bowls: the jets fall from -31 to -21, just above the upper bowl's
  // surface at -20, and the overflow runs from -19 to -7, the level of the lower basin. Moving a
  // bowl means redrawing both.
  fountain: () =>
    shadow(18) +
    path('M-18-7h36q-1 7-7 7h-22q-6 0-7-7z', LK.stone) +
    shaded('M4-7h14q-1 7-7 7H2z', 0.12) +
    oval(0, -7, 18, 3, LK.white) +
    oval(0, -6.8, 15.5, 2.1, LK.water) +
    path('M-2.500-6l1-11h3l1 11z', LK.stone) +
    path('M-9-20h18q-2 5-9 5t-9-5z', LK.stone) +
    oval(0, -20, 9, 1.6, LK.water) +
    stroke('M0-20v-12M0-31q-7-2-7.500 10M0-31q7-2 7.500 10', LK.white, 1.5) +
    stroke('M-8.500-19q-4 3-4.500 12M8.500-19q4 3 4.500 12', LK.white, 1.3, { opacity: 0.85 }) +
    dots('-3 -34 3 -34 0 -36', LK.white, 1.5),
  // Three lists draw three bees, one point per bee in the same order: the dark dot is 0.8 to the
  // left, the white one 0.5 right and 1.6 up. In the entrance arc, 016 0 means the flags 0 and 1
  // and then the end point 6 0, which gives a round top over a door 6 wide.
  beehive: () =>
    shadow(9) +
    stroke('M-7 0l1-5M7 0l-1-5', LK.dark, 2) +
    rect(-10, -7, 20, 2.4, LK.wood, { rx: 1 }) +
    path('M-9-7q-1-5 1-9 3-8 8-8t8 8q2 4 1 9z', LK.bloom) +
    stroke('M-9-11H9M-8.500-15H8.500M-6.500-19H6.500', LK.wood, 1.1, { opacity: 0.75 }) +
    path('M-3-7v-2.500a3 3 0 016 0V-7z', LK.dark) +
    dots('-11 -20 11 -24 12 -13', LK.bloom, 2.4) +
    dots('-11.800 -20 10.200 -24 11.200 -13', LK.ink, 1.1) +
    dots('-10.500 -21.600 11.500 -25.600 12.500 -14.600', LK.white, 1.3),
  treehouse: () =>
    shadow(10) +
    path('M-4 0q2-10 1-25h7q-1 15 1 25z', LK.dark) +
    disc(-11, -34, 8, LK.leaf2) +
    disc(11, -35, 8, LK.leaf) +
    disc(0, -41, 9, LK.leaf) +
    disc(-6, -40, 7, LK.leaf2) +
    stroke('M1-15l-11-8M2-15l10-8', LK.dark, 2) +
    rect(-10, -37, 20, 14, LK.wood) +
    stroke('M-10-32.500H10M-10-28H10', LK.dark, 0.6) +
    path('M-12.500-36.500L0-46 12.500-36.500z', LK.fruit) +
    rect(-7, -33, 6, 6, LK.lamp, { stroke: LK.white, 'stroke-width': 0.9 }) +
    rect(2, -34, 5.5, 11, LK.dark) +
    rect(-15, -24, 30, 2.8, LK.wood, { rx: 0.8 }) +
    stroke('M9 0v-22M14 0v-22M9-4h5M9-8.500h5M9-13h5M9-17.500h5', LK.bloom, 1.2),
  trampoline: (c, d) =>
    shadow(17) +
    stroke('M-17-9V0M-7-6V1M7-6V1M17-9V0', d, 2) +
    rect(-18, -31, 36, 21, LK.white, { opacity: 0.28 }) +
    stroke('M-18-10v-21M-7-8v-23M7-8v-23M18-10v-21', LK.metal, 1.2) +
    stroke('M-18-31q18 3 36 0', d, 1.4) +
    oval(0, -9, 19, 4.6, c) +
    oval(0, -9.4, 14.5, 3, LK.ink) +
    oval(-3, -10, 7, 0.9, LK.white, { opacity: 0.2 }),
  // The trim runs back from x 21 to -21 in eight scallops, four of 5.2 and four of 5.3, which add
  // up to 42. A control point 5 lower gives a quadratic curve that hangs 2.5.
  gazebo: (c, d) =>
    shadow(20) +
    rect(-19, -3, 38, 3, LK.stone, { rx: 1 }) +
    rect(-14, -11, 28, 2.4, LK.wood) +
    stroke('M-12-10v7M12-10v7', LK.wood, 1.6) +
    stroke('M-16-3v-25M-6-3v-25M6-3v-25M16-3v-25', LK.white, 2.2) +
    stroke('M-16-11h10M6-11h10M-14-11v8M-11-11v8M-8.500-11v8M8.500-11v8M11-11v8M14-11v8', LK.white, 1) +
    path('M-21-27Q-7-31 0-44Q7-31 21-27Z', c) +
    shaded('M0-44Q7-31 21-27H8Q4-33 0-44Z', 0.14) +
    lit('M0-44Q-4-33-9-27h-4Q-4-34 0-44Z', 0.25) +
    path(
      'M-21-27.500H21q-2.600 5-5.200 0-2.600 5-5.300 0-2.600 5-5.200 0-2.600 5-5.300 0-2.600 5-5.200 0-2.600 5-5.300 0-2.600 5-5.200 0-2.600 5-5.300 0z',
      d,
    ) +
    disc(0, -45, 1.8, d),
  // The faint strip at the back follows the slanting sides of the water: 2.2 down and 0.7 out,
  // close to the 12 down and 4 out of the whole. It gives the basin depth. The ring has no fill,
  // so the water shows through it.
  pool: () =>
    path('M-27 0L-22-17H22L27 0Z', LK.white) +
    rect(-27, -0.5, 54, 1.8, LK.stone) +
    path('M-23-2.500L-19-14.500H19L23-2.500Z', LK.water) +
    path('M-19-14.500H19l.7 2.200h-39.400z', LK.ink, { opacity: 0.18 }) +
    stroke('M-14-9q3-1.500 6 0t6 0M0-5.500q3-1.500 6 0t6 0M4-11q3-1.200 6 0', LK.white, 1, {
      opacity: 0.65,
    }) +
    oval(-11, -5.5, 4.6, 1.9, 'none', { stroke: LK.fruit, 'stroke-width': 2 }) +
    stroke('M17-8v-10q0-2 2-2M21-7v-11q0-2 2-2M17-13h4', LK.metal, 1.3) +
    path('M-25-1.500l1.500-5h5l-1.500 5z', LK.bloom),
  // The back row at -8 and -9 is painted before the front row at 0, so near trees overlap far
  // ones. The crate goes last and stands in front of them all.
  orchard: () =>
    at(-15, -8, shadow(7) + fruitTree(0.66)) +
    at(1, -9, shadow(7) + fruitTree(0.72)) +
    at(15, -8, shadow(7) + fruitTree(0.64)) +
    at(-8, 0, shadow(7) + fruitTree(0.72)) +
    at(11, 0, shadow(7) + fruitTree(0.76)) +
    rect(-2, -4.5, 8, 5, LK.wood, { rx: 0.6 }) +
    dots('-.5 -5 2 -5.500 4.500 -5', LK.fruit, 2.8),
  // The second shade retraces the figure's right side. In q2.500.5 the second dot begins a new
  // number, so it reads 2.5 and .5. The raised arm ends at 7.5 -37, just under the lamp, whose
  // glow is painted before it.
  statue: () =>
    shadow(9) +
    path('M-8 0l1-3h14l1 3z', LK.metal) +
    rect(-6, -13, 12, 10, LK.stone) +
    rect(-7.5, -15, 15, 2.5, LK.stone) +
    shaded('M1-13h5v10H1z', 0.13) +
    path('M-5-15q1-8 1.500-14 0-4 3.500-4t3.500 4q0 6 2 14z', LK.white) +
    shaded('M1-33q2.500.5 2.500 4 0 6 2 14H1z', 0.15) +
    disc(0, -36, 3, LK.white) +
    stroke('M2.500-30l5-7', LK.white, 2.2) +
    glow(8, -41, 4.5) +
    rect(6.4, -43, 3.2, 4.5, LK.lamp, { rx: 0.6 }) +
    stroke('M-3-29l-2 7', LK.stone, 1.6),
  // The right chair is the left one with every x negated, so a change to one belongs in both.
  // Where a minus sign falls away a space is needed: -9.500-3 becomes -9.500 3.
  deckchairs: (c, d) =>
    shadow(15) +
    stroke('M0 0v-36', LK.wood, 1.8) +
    path('M-15-29Q-12-39 0-39T15-29Q0-32-15-29Z', c) +
    path('M-6-30.300Q-5-38 0-39 5-38 6-30.300 0-31-6-30.300z', LK.white) +
    disc(0, -39.4, 1.2, d) +
    stroke('M-12.500-14L-4.500 0M-13 0l8-8M12.500-14L4.500 0M13 0L5-8', LK.wood, 1.5) +
    path('M-16.500-18l2.500-1.200L-8.500-9.500-3-10.500v2.800L-10-6.200z', c) +
    path('M16.500-18l-2.500-1.200L8.500-9.500 3-10.500v2.800L10-6.200z', d) +
    stroke('M-14.700-17.500L-9-8-3.500-9M14.700-17.500L9-8 3.500-9', LK.white, 0.9, { opacity: 0.8 }),
} satisfies Record<string, Art>;
