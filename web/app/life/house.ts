// What stands in the house, hangs on its walls and lies on its boards.
import { disc, oval, path, rect, stroke } from '../harbour/ink.ts';
import { type Art, dots, glow, LK, lit, shaded, shadow } from './kit.ts';

/** A small board for what needs something under it. Its brackets vanish behind a stove or a table that stands there. */
const board = (half: number): string =>
  stroke(`M${3 - half} .5v3l3-3M${half - 3} .5v3l-3-3`, LK.dark, 1.2) +
  rect(-half, -1.8, 2 * half, 2, LK.wood, { rx: 0.6 });

/** Leaves on their stems, out of a pot that stands on 0. */
const pot = (half: number, high: number, colour: string): string =>
  path(`M${-half} ${-high}h${2 * half}l-1.500 ${high}h${3 - 2 * half}z`, colour) +
  rect(-half - 0.8, -high - 1.5, 2 * half + 1.6, 2.6, colour, { rx: 0.8 }) +
  shaded(`M${half * 0.3} ${-high}h${half * 0.7}l-1.500 ${high}h${1.5 - half * 0.7}z`, 0.16);

/**
 * Draws books side by side, standing on y 0. at holds their widths, parted by single spaces, and x
 * is the left edge of the first. Widths of 3, 3.5, 3, 4 and 3 from x -10.5 put the left edges at
 * -10.5, -7.5, -4, -1 and 3. Nothing limits the row, so the caller picks widths that fit its
 * shelf.
 */
const spines = (at: string, x: number, high: number, inks: string[]): string =>
  at
    .split(' ')
    .map((w, i, all) => {
      // Sum of the widths to the left of this book; the first one has nothing before it and gets
      // 0.
      const before = all.slice(0, i).reduce((sum, n) => sum + Number(n), 0);
      // Heights repeat in threes so that the row looks uneven: for high 9 they are 9, 7.4, 5.8 and
      // then 9 again.
      const tall = high - (i % 3) * 1.6;
      // The rect starts at -tall because y grows downwards, and 0.4 is held back from the width as
      // a gap to the next book. Colours start over when they run out. inks must not be empty: the
      // index would be NaN, and the ! merely silences the type checker.
      return rect(x + before, -tall, Number(w) - 0.4, tall, inks[i % inks.length]!, { rx: 0.3 });
    })
    .join('');

/**
 * Shifts a row drawn around y 0 to the height of its shelf. foot is the top edge of the board, the
 * line on which the books stand.
 */
const shelfRow = (foot: number, svg: string): string => `<g transform="translate(0 ${foot})">${svg}</g>`;

/**
 * Five colours for the five books on the top shelf of the bookcase; the other rows pass their own
 * lists.
 */
const BOOKS = [LK.fruit, LK.water, LK.bloom, LK.leaf2, LK.white];

/**
 * As in the garden, y 0 is the base, up is negative and later strings cover earlier ones. Entries
 * that hang, lie flat or bring their own board, such as the poster, the rug and the kettle, call
 * no shadow. c and d come from the caller; entries that leave them out have fixed colours.
 */
export const HOUSE = {
  stove: () =>
    shadow(14) +
    rect(-13, -30, 26, 29.5, LK.white, { rx: 1.5 }) +
    rect(-13.5, -30, 27, 2.6, LK.ink, { rx: 0.8 }) +
    shaded('M8-27.400h5v25.400q0 1.500-1.500 1.500H8z', 0.08) +
    dots('-9 -24.500 -4 -24.500 4 -24.500 9 -24.500', LK.ink, 2.4) +
    rect(-9.5, -20, 19, 12, LK.ink, { rx: 1.5 }) +
    rect(-7.5, -18, 15, 8, LK.lamp, { rx: 1, opacity: 0.75 }) +
    path('M-5-10q0-4 5-4t5 4z', LK.wood) +
    stroke('M-8-21.800H8', LK.metal, 1.4) +
    stroke('M-10-4.500h20', LK.stone, 1.2),
  // The note is a 6 by 6 square from -1 -43, so its centre is 2 -40, and rotate uses that point.
  // Move one and the other must follow.
  fridge: (c, d) =>
    shadow(12) +
    rect(-11, -47, 22, 46.5, c, { rx: 3 }) +
    shaded('M6-47h2q3 0 3 3v40.500q0 3-3 3H6z', 0.12) +
    stroke('M-11-31h22', d, 1.4) +
    stroke('M-7.500-37v-5M-7.500-27v8', LK.white, 1.7) +
    rect(-1, -43, 6, 6, LK.white, { transform: 'rotate(5 2 -40)' }) +
    disc(2, -43, 1, LK.fruit) +
    rect(-2, -26, 5, 4, LK.bloom) +
    dots('7 -23 4 -18', LK.white, 1.8) +
    rect(-8, -1.2, 16, 1.2, d),
  table: (c, d) =>
    shadow(24) +
    stroke('M-13 0v-11M-5 0v-11M5 0v-11M13 0v-11', LK.wood, 1.5) +
    stroke('M-13-12h8M5-12h8', LK.wood, 3) +
    stroke('M-21 0l1-20M21 0l-1-20', d, 2.6) +
    rect(-22, -21, 44, 4, d) +
    rect(-25, -24, 50, 3.6, c, { rx: 1.2 }) +
    lit('M-24-24h48v1h-48z', 0.4),
  // board(10) has its top at -1.8, and the body's base at -2 rests on it. In the steam, t mirrors
  // the control point, so the second half bends the other way.
  kettle: () =>
    board(10) +
    path('M-7-2q-1.500-9 2-11.500h9q3.500 2.500 2 11.500z', LK.fruit) +
    path('M5.500-6q4-1 5-6l2.500.8q-1 6.500-7 8.200z', LK.fruit) +
    lit('M-5-4q-.5-6 1.500-8h1.500q-2 3-1.500 8z', 0.4) +
    stroke('M-5-13q0-7 5-7t5 7', LK.ink, 1.6) +
    stroke('M-4-13.500h8', LK.white, 1.2) +
    disc(0, -14.8, 1.2, LK.ink) +
    stroke('M13-14q-2-2 0-4t0-4', LK.white, 1.3, { opacity: 0.8 }),
  // Plants and pots share the centres -9, 0 and 9. The pots reach down to -1.5, and the sill,
  // painted last from -2, hides their bottoms.
  sill: () =>
    rect(-15, -37, 30, 35, LK.white, { rx: 1 }) +
    rect(-13, -35, 26, 33, LK.glass) +
    path('M-13-12q7-6 14-3t12-2v15h-26z', LK.leaf, { opacity: 0.35 }) +
    disc(7, -29, 3, LK.lamp) +
    stroke('M0-35v33M-13-20h26', LK.white, 1.5) +
    stroke(
      'M-9-8q-4-2-3-6M-9-8q0-4 1-7M-9-8q3-1 4-5M0-8v-8M0-10q-3 0-3-3M0-11q3 0 3-3M9-8q-2-4-4-4M9-8q0-5 1-6M9-8q3-1 3-4',
      LK.leaf2,
      1.8,
    ) +
    path('M-12-8h6l-1 6.500h-4zM-3-8h6L2-1.500h-4zM6-8h6l-1 6.500H7z', LK.fruit) +
    stroke('M-12-7.500h6M-3-7.500h6M6-7.500h6', LK.white, 1, { opacity: 0.5 }) +
    rect(-17, -2, 34, 3, LK.wood, { rx: 0.8 }),
  fruitbowl: () =>
    board(10) +
    disc(-4, -9, 3.2, LK.fruit) +
    disc(4, -9, 3.2, LK.bloom) +
    disc(0, -10.5, 3.4, LK.leaf) +
    stroke('M-6-12q4-4 9-2', LK.bloom, 2.2) +
    stroke('M0-13.500l.5-1.500', LK.dark, 0.9) +
    path('M-9-8.500H9q-1 6.500-6.500 6.500h-5Q-8-2-9-8.500z', LK.white) +
    stroke('M-7.500-5.500q7.500 1.500 15 0', LK.water, 1.1),
  sofa: (c, d) =>
    shadow(24) +
    stroke('M-19 0v-3M19 0v-3', LK.dark, 2.4) +
    path('M-20-6v-13q0-5 5-5h30q5 0 5 5v13z', c) +
    stroke('M0-23v11', d, 0.9) +
    lit('M-18-20.500q.5-2 3-2h30q2.500 0 3 2z', 0.3) +
    rect(-19, -12, 18.7, 6, c, { rx: 2, stroke: d, 'stroke-width': 0.8 }) +
    rect(0.3, -12, 18.7, 6, c, { rx: 2, stroke: d, 'stroke-width': 0.8 }) +
    rect(-20, -6.5, 40, 4.5, d, { rx: 1 }) +
    rect(-25, -16, 7, 14, c, { rx: 3 }) +
    rect(18, -16, 7, 14, c, { rx: 3 }) +
    shaded('M21-16q4 0 4 3v8q0 3-4 3z', 0.14) +
    rect(-15, -18.5, 8, 7.5, LK.bloom, { rx: 1.5, transform: 'rotate(-8 -11 -15)' }) +
    rect(9, -18, 7, 7, LK.white, { rx: 1.5, transform: 'rotate(9 12 -14)' }),
  // Shelves are 11 apart and a board is 1.8 thick. A book of height 9 on the shelf at -26 reaches
  // -35 and clears the board above, which ends at -35.2, by 0.2. The boards are painted after the
  // rows, so a taller book would lose its top behind one.
  bookcase: () =>
    shadow(14) +
    rect(-13, -49, 26, 49, LK.wood, { rx: 1 }) +
    rect(-11, -47, 22, 44, LK.dark) +
    shelfRow(-37, spines('3 3.500 3 4 3', -10.5, 9, BOOKS)) +
    shelfRow(-26, spines('4 3 3.500', -10.5, 9, [LK.leaf2, LK.white, LK.fruit])) +
    shelfRow(-26, disc(6, -3, 3, LK.water) + path('M3-1.500h6v1.500H3z', LK.bloom)) +
    shelfRow(-15, spines('3 3 4 3 3.500 3.500', -10.5, 9, [LK.water, LK.bloom, LK.fruit, LK.white])) +
    shelfRow(
      -4,
      spines('4 4', -10.5, 8.5, [LK.bloom, LK.leaf2]) +
        rect(0, -6, 10, 6, LK.stone, { rx: 0.6 }) +
        stroke('M4-3h2', LK.ink, 1),
    ) +
    rect(-11, -37, 22, 1.8, LK.wood) +
    rect(-11, -26, 22, 1.8, LK.wood) +
    rect(-11, -15, 22, 1.8, LK.wood) +
    rect(-11, -4, 22, 1.8, LK.wood),
  armchair: (c, d) =>
    shadow(15) +
    stroke('M-10 0l1-4M10 0l-1-4', LK.dark, 2.2) +
    path('M-10-7v-15q0-6 6-6h8q6 0 6 6v15z', c) +
    dots('-4 -22 4 -22 0 -17.500', d, 1.5) +
    lit('M-8-24q1-3 4-3h8q3 0 4 3z', 0.3) +
    rect(-9, -12, 18, 6, c, { rx: 2, stroke: d, 'stroke-width': 0.8 }) +
    rect(-10, -7, 20, 4, d, { rx: 1 }) +
    rect(-15, -17, 6.5, 14, c, { rx: 3 }) +
    rect(8.5, -17, 6.5, 14, c, { rx: 3 }) +
    shaded('M12-17q3 0 3 3v8q0 3-3 3z', 0.14),
  // Nothing clips the picture, so both hills are drawn to end exactly at the screen's sides, -19
  // and 19, and at its lower edge, -6.5. The pale streak of light goes over them.
  tv: () =>
    rect(-21, -30, 42, 26, LK.ink, { rx: 1.8 }) +
    rect(-19, -28, 38, 21.5, LK.water) +
    disc(8, -20, 4, LK.lamp) +
    path('M-19-14l9-8 7 6 6-4 16 9v4.500h-38z', LK.leaf2) +
    path('M-19-10q10-3 19-.5t19-1v5h-38z', LK.leaf) +
    lit('M-19-28h14l-9 21.500h-5z', 0.14) +
    rect(-14, -2.5, 28, 3.5, LK.dark, { rx: 1 }) +
    dots('-10 -.8 -6 -.8 11 -.8', LK.metal, 1.3),
  // The rug is 58 wide in front and 52 at the back, so it looks flat on the floor. The fringe
  // steps inwards along that slant, from 29.5 to 28.3 to 27.2.
  rug: (c, d) =>
    path('M-29-2.600L-26-8.500H26L29-2.600Z', c) +
    stroke('M-26.500-4H26.500M-24.500-7.200H24.500', d, 0.9) +
    path(
      'M-14-5.600l4-1.200 4 1.200-4 1.200zM-4-5.600l4-1.200 4 1.200-4 1.200zM6-5.600l4-1.200 4 1.200-4 1.200z',
      LK.white,
    ) +
    dots('-19 -5.600 19 -5.600', LK.white, 1.3) +
    stroke('M-29.500-3h-1M-28.300-5h-1M-27.200-7h-1M29.500-3h1M28.300-5h1M27.200-7h1', LK.white, 0.8),
  floorlamp: (c, d) =>
    shadow(6) +
    path('M-7-34L-14-2h28L7-34z', LK.lamp, { opacity: 0.2 }) +
    stroke('M-5-.800H5', d, 2) +
    stroke('M0-1v-33', d, 1.8) +
    path('M-5.500-47h11l4.500 13h-20z', c) +
    lit('M-4.500-46h3l-2 11.500h-4.500z', 0.35) +
    stroke('M-9.500-34h19', LK.lamp, 1.6) +
    stroke('M4-34v6', LK.metal, 0.7),
  // The piece in d retraces the blanket's left edge and turns it into a folded end. The blanket
  // lies over the mattress and stops at 26, where the footboard begins.
  bed: (c, d) =>
    shadow(29) +
    stroke('M-26 0v-4M27 0v-4', LK.dark, 2.4) +
    rect(-30, -26, 4.5, 25, LK.wood, { rx: 1.6 }) +
    rect(26, -15, 3.5, 14, LK.wood, { rx: 1.4 }) +
    rect(-27, -7, 54, 4.5, LK.wood) +
    rect(-26, -13, 52, 6.5, LK.white, { rx: 1.5 }) +
    path('M-25-12q-1-6 4-6.500h7q4 1 3 6.500z', LK.white) +
    stroke('M-24-13q6 2 12 0', LK.stone, 0.8) +
    path('M-13-5v-8q0-4 4-4h29q6 0 6 5v7z', c) +
    path('M-13-5v-8q0-4 4-4h3q-3 5-1 12z', d) +
    stroke('M3-16.500q-1 6 0 11M14-16.500q1 6 0 11', d, 0.9) +
    lit('M-3-16.300h23q3 0 4.500 2-14-1.500-27.500-.5z', 0.35),
  wardrobe: (c, d) =>
    shadow(15) +
    stroke('M-11 0v-3M11 0v-3', LK.dark, 2.2) +
    rect(-14, -46, 28, 44, c, { rx: 1.2 }) +
    rect(-15.5, -48, 31, 3.4, d, { rx: 1 }) +
    rect(-14, -11, 28, 1.2, d) +
    stroke('M0-44.500V-11', d, 1.2) +
    rect(-11.5, -42, 9, 28, 'none', { stroke: d, 'stroke-width': 0.8, rx: 0.8 }) +
    rect(2.5, -42, 9, 28, LK.glass, { rx: 0.8 }) +
    lit('M4-16l6-22h1.500v7L8-16z', 0.6) +
    dots('-1.800 -27 1.800 -27 -6 -6.500 6 -6.500', LK.bloom, 1.7) +
    lit('M-14-45h2v34h-2z', 0.2),
  nightlamp: () =>
    shadow(9) +
    glow(0, -28, 12) +
    rect(-8, -16, 16, 14, LK.wood, { rx: 0.8 }) +
    rect(-9, -17.5, 18, 2.6, LK.dark, { rx: 0.8 }) +
    rect(-6, -13, 12, 5, LK.dark, { opacity: 0.35, rx: 0.6 }) +
    dots('0 -10.500', LK.bloom, 1.6) +
    stroke('M-6 0v-2M6 0v-2', LK.dark, 1.8) +
    path('M-2.500-17.500q-1.500-4 2.500-6 4 2 2.500 6z', LK.water) +
    path('M-3.500-32h7l3 8.500h-13z', LK.lamp) +
    stroke('M4.500-18.500h3.500', LK.fruit, 1.6),
  poster: (c, d) =>
    rect(-14, -35, 28, 36, LK.white, { rx: 0.6 }) +
    rect(-12, -33, 24, 32, c) +
    disc(4, -22, 5.5, LK.lamp) +
    path('M-12-12q6-6 12-3t12-3V-1h-24z', d) +
    path('M-7-13L-2-27l.5 14z', LK.white) +
    path('M-9-12H3l-2 3.500h-8z', LK.white) +
    stroke('M-8-5.500h6M1-4h7', LK.white, 0.9, { opacity: 0.6 }) +
    dots('0 -36', LK.ink, 1.6),
  // pot(7, 11, ...) is 14 wide at the top and 11 at the foot, since both sides lean in by 1.5. It
  // comes after the stems, and its rim hides the start of those that begin at -11 and -12.
  plant: () =>
    shadow(8) +
    stroke('M0-11q-1-14 0-24M0-12q-6-9-9-15M0-12q6-8 9-17M0-14q-9-2-12-6M0-14q9-1 12-5', LK.leaf2, 1.3) +
    path('M0-48q6 7 0 17-6-10 0-17z', LK.leaf) +
    path('M-11-38q8 3 6 14-9-3-6-14zM11-40q-8 4-5 15 8-5 5-15z', LK.leaf2) +
    path('M-15-27q9-1 11 9-10 1-11-9zM15-27q-9 0-10 9 10 0 10-9z', LK.leaf) +
    stroke('M0-45v13M-9.500-35l3.500 9M9.800-37l-3 10', LK.white, 0.6, { opacity: 0.45 }) +
    pot(7, 11, LK.bloom),
  // Foam comes before the tub, so the rim hides its lower part. In the band, q0 0 50 0 has its
  // control point on the start and is just a straight line.
  bath: (c, d) =>
    shadow(25) +
    stroke('M-17 0q-3-1-2-5M17 0q3-1 2-5', LK.bloom, 2.4) +
    dots('-17 -24 -12 -26 -6 -24.500 0 -26.500 6 -24.500 -9 -22.500 3 -22.500', LK.white, 6.4) +
    dots('-14 -27 2 -28 -3 -23', LK.glass, 3.6) +
    path('M-26-21H26q0 17-11 17h-30q-11 0-11-17z', c) +
    shaded('M12-21h14q0 17-11 17H9q4-6 3-17z', 0.12) +
    rect(-28, -22.5, 56, 3.4, LK.white, { rx: 1.7 }) +
    path('M-25-14q0 0 50 0l-1 2.500h-48z', d) +
    stroke('M21-22v-8q0-3-3-3t-3 3', LK.metal, 1.8) +
    stroke('M18.500-27h5', LK.metal, 1.6) +
    path('M-22-23q0-3.500 3.500-3.500l1.500-2 2 1.500-1 4z', LK.bloom),
  mirror: () =>
    glow(0, -42, 8) +
    oval(0, -22, 14, 18, LK.bloom) +
    oval(0, -22, 12, 16, LK.glass) +
    path('M-9-16L3-36q4 1 6.500 5L-4-8q-3-2-5-8z', LK.white, { opacity: 0.6 }) +
    stroke('M-5-42h10', LK.lamp, 3) +
    rect(-11, -2.5, 22, 2.2, LK.wood, { rx: 0.6 }) +
    rect(-7, -8, 4, 5.5, LK.water, { rx: 1 }) +
    stroke('M4-3v-5M6.500-3l1-6', LK.fruit, 1.3) +
    path('M2.500-6h6l-.8 3.500h-4.400z', LK.white),
  towels: (c, d) =>
    stroke('M-11-26H11', LK.metal, 1.8) +
    dots('-11 -26 11 -26', LK.ink, 2.8) +
    path('M-9.500-27h9.500v25h-9.500z', c) +
    path('M1.500-27h8v19h-8z', LK.white) +
    stroke('M-9-7h8.500M-9-4.800h8.500', d, 1) +
    stroke('M2-12h7', c, 1.4) +
    lit('M-9.500-27h9.500v1.500h-9.500z', 0.4) +
    stroke('M-8.500-2v1.500M-6.500-2v1.500M-4.500-2v1.500M-2.500-2v1.500M-.8-2v1.500', c, 0.8),
  bathplant: () =>
    shadow(7) +
    stroke('M0-13q-1-9-7-13M0-13q0-10 1-18M0-13q2-8 8-11M0-14q-6-3-10-2M0-14q5-3 9-1', LK.leaf2, 2.6) +
    stroke('M0-14q-3-9-4-15M0-14q4-7 5-14', LK.leaf, 2.4) +
    pot(6, 10, LK.white) +
    stroke('M-5-6H5', LK.water, 1.4),
  telescope: () =>
    shadow(13) +
    stroke('M0-23L-11 0M0-23L11 0M0-23V-1', LK.wood, 2) +
    stroke('M-5.500-11h11', LK.dark, 1) +
    disc(0, -24, 3, LK.ink) +
    path('M-17-41l5-4.500L14-22l-4 4.500z', LK.water) +
    path('M-19-41.500l6-6 3.500 3.200-6 6z', LK.bloom) +
    path('M-4-33.500l4.500-4.200 2.500 2.300-4.500 4.200z', LK.bloom) +
    path('M11-21.500l2.500-2.500 5 4.500-2.500 2.500z', LK.ink) +
    lit('M-12-44L12-23l-1 1-24-21z', 0.35),
  // The six widths add up to 13.5, so the row runs from -12 to 1.5 and stays inside the panel that
  // ends at 3. The sixth record takes the first of the five colours again. The lid goes over the
  // turntable and lets it show through at an opacity of 0.4.
  records: (c, d) =>
    shadow(15) +
    stroke('M-11 0l1-4M11 0l-1-4', LK.dark, 2) +
    rect(-15, -22, 30, 18.5, c, { rx: 1.2 }) +
    rect(-13, -20, 16, 14.5, d, { rx: 0.8 }) +
    shelfRow(
      -5.5,
      spines('2.500 2 2.500 2 2 2.500', -12, 12.5, [LK.fruit, LK.white, LK.bloom, LK.leaf, LK.water]),
    ) +
    disc(9, -13, 4.2, d) +
    disc(9, -13, 1.8, c) +
    rect(-13, -26, 26, 4, LK.wood, { rx: 0.8 }) +
    oval(-3, -26.6, 8, 1.5, LK.ink) +
    oval(-3, -26.8, 2.4, 0.6, LK.fruit) +
    stroke('M9-26.500v-3l-7 1.500', LK.metal, 1.1) +
    path('M-13-26l-3-15h26l3 15z', LK.glass, { opacity: 0.4 }) +
    stroke('M8-33q0-4 3-4M15-31q0-4 3-4', LK.ink, 1) +
    dots('7 -32.500 14 -30.500', LK.ink, 2.6),
  easel: () =>
    shadow(14) +
    stroke('M-2-47L-13 0M2-47L13 0M0-46V-3', LK.wood, 2.2) +
    rect(-14, -41, 28, 24, LK.white, { rx: 0.6 }) +
    rect(-12.5, -39.5, 25, 21, LK.glass) +
    disc(5, -33, 3.2, LK.bloom) +
    path('M-12.500-27q6-5 12-1t13-2v11.500h-25z', LK.leaf) +
    path('M-12.500-23q8-2 13 1t12-1v4.500h-25z', LK.water) +
    stroke('M-5-25l2-7 2 7z', LK.white, 1.2) +
    rect(-16, -17, 32, 2.6, LK.wood, { rx: 0.6 }) +
    dots('-10 -18 -6 -18 -2 -18', LK.fruit, 2) +
    stroke('M4-18l7-2', LK.dark, 1.1),
  // What stands on a surface has its foot at that surface's top edge: both boxes end at -9 on the
  // lower shelf, and the dark block on the right ends at -23 on the bench top. Raising a surface
  // means raising what rests on it.
  workbench: () =>
    shadow(26) +
    rect(-24, -46, 48, 19, LK.wood, { rx: 1, opacity: 0.55 }) +
    stroke('M-18-43v9M-10-43v8M-2-42l4 8M10-43v10', LK.dark, 1.5) +
    stroke('M-20.500-42.500h5M10-34q-2 0-2 2', LK.metal, 2.6) +
    path('M-12-36h4l-.5 5h-3zM14-43h7l-5 12-2-1z', LK.metal) +
    dots('2 -33.500', LK.fruit, 3) +
    stroke('M-22 0v-19M22 0v-19', LK.dark, 3.2) +
    rect(-22, -9, 44, 2.4, LK.dark) +
    rect(-26, -23, 52, 4.5, LK.wood, { rx: 1 }) +
    lit('M-26-23h52v1.200h-52z', 0.35) +
    rect(-17, -16, 13, 7, LK.fruit, { rx: 1 }) +
    stroke('M-13-16q0-2.500 2.500-2.500t2.500 2.500', LK.ink, 1) +
    rect(5, -14.5, 11, 5.5, LK.stone, { rx: 0.6 }) +
    path('M-3-23l2-4h10l3 4z', LK.bloom) +
    rect(14, -27, 8, 4, LK.ink, { rx: 0.8 }) +
    stroke('M18-28.500v2M15-28.500h6', LK.metal, 1.2),
  // The piece in d shares the bag's lower outline from -17 -4 to 13 0, so the two must change
  // together. Its upper curve uses T, which mirrors the last control point around 0 -2.5.
  beanbag: (c, d) =>
    shadow(17) +
    path(
      'M-17-4C-19-12-15-23-8-24.500C-2-25.500 2-21 3-15.500C6-13 11-14 14.500-11C18.500-7.500 18 0 13 0H-12Q-16 0-17-4Z',
      c,
    ) +
    path('M-17-4Q-16 0-12 0H13q3.500 0 4.200-5Q10-1.500 0-2.500T-17-4Z', d) +
    stroke('M3-15.500q-4 2-11 0M-8-24Q-13-14-8.500-3.500M9-13q2 4 0 10', d, 1) +
    lit(
      'M-12.500-19q1.500-3.800 4.500-4.300-2 4-2.500 8-2.500-1-2-3.700zM5-13.700q4-.500 7 1.200-4 .300-7-.200z',
      0.4,
    ) +
    dots('-8 -24.500', d, 2.6),
} satisfies Record<string, Art>;
