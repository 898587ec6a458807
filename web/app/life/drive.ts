// What stands on the drive. Everything on wheels faces left.
import { disc, path, rect, stroke } from '../harbour/ink.ts';
import { type Art, dots, glow, LK, lCar, lit, lWheel, type Roof, shaded, shadow } from './kit.ts';

/**
 * A car with its glass up to the roof, and what belongs to one: doors with their handles, a light at each end. `doors` and
 * `posts` are where its lines stand.
 */
function car(
  [c, d]: readonly [c: string, d: string],
  [L, H, r0, r1, roof, w]: readonly [L: number, H: number, r0: number, r1: number, roof: Roof, w: number],
  doors: readonly number[],
  posts: readonly number[],
): string {
  const [a, b, k] = roof;
  const belt = -(w + 2 + H);
  const front = 4 + r0 - L / 2;
  const glass = `M${front + 2.8} ${belt - 0.4}l${a - 1.6} ${2.6 - k}h${r1 - 2.4}l${b - 1.6} ${k - 2.6}z`;
  return (
    shadow(L / 2) +
    lCar(c, d, L, H, r0, r1, roof, w) +
    rect(front, belt + 0.4, a + r1 + b, 4.2, c) +
    path(glass, LK.glass) +
    lit(`M${front + a + 2} ${belt - 0.4}l3 ${2.6 - k}h2.500l-3 ${k - 2.6}z`, 0.55) +
    stroke(posts.map((x) => `M${x} ${belt}v${2.4 - k}`).join(''), c, 1.8) +
    stroke(doors.map((x) => `M${x} ${belt + 1}v${H - 4}`).join(''), LK.ink, 0.7, { opacity: 0.4 }) +
    dots(doors.map((x) => `${x - 3.2} ${belt + 3.6}`).join(' '), LK.white, 1.2) +
    lit(`M${3 - L / 2} ${belt + 0.4}h${L - 6}l1.200 1.300h${3.6 - L}z`, 0.35) +
    rect(-L / 2 - 0.4, belt + 3.5, 3.4, 3, LK.lamp, { rx: 1 }) +
    rect(L / 2 - 2.2, belt + 3.5, 2.6, 3.4, LK.fruit, { rx: 0.8 })
  );
}

const bike = (x: number): string =>
  disc(x, -7, 6.4, 'none', { stroke: LK.tyre, 'stroke-width': 1.5 }) +
  stroke(`M${x - 5.5} -7h11M${x} -12.500v11M${x - 4} -11l8 8M${x + 4} -11l-8 8`, LK.metal, 0.35) +
  disc(x, -7, 1, LK.metal);

export const DRIVE = {
  bicycle: (c, d) =>
    shadow(15) +
    bike(-8.5) +
    bike(8.5) +
    stroke('M8.500-7L4-16-1-7.500 8.500-7M4-16L-5-17-1-7.500M-8.500-7L-5-19', c, 1.9) +
    stroke('M4-16l1-3.500M2-20h6', LK.ink, 2) +
    stroke('M-5-19l-.7-3.500q-3-.5-4 1.500', LK.metal, 1.3) +
    disc(-1, -7.3, 2, d) +
    path('M-13.500-19.500h7l-1 5.500h-5z', LK.wood) +
    dots('-12 -20.500 -9.500 -21 -7.500 -20.500', LK.bloom, 2),
  scooter: (c, d) =>
    shadow(13) +
    lWheel(-9, -4, 4) +
    lWheel(9, -4, 4) +
    path('M-13-5q0-5 5-5l2-12h3l-1.500 14q0 2 2 2h3q1-9 6-9h4q4 2 4 9h-3q-5-2-8 2h-13q-2-3-5.500-1z', c) +
    path('M-6-22h3l-1.500 14q0 2 2 2h-4q-1.500-3 0-6z', d) +
    lit('M5-12q1-2 3-2h2q2 1 2.500 3z') +
    rect(1.5, -17.8, 11.5, 3.2, LK.dark, { rx: 1.5 }) +
    stroke('M-4.500-22l.5-4M-7.500-26.500l7 1', LK.ink, 1.6) +
    disc(-6.5, -21, 2, LK.lamp) +
    stroke('M13-8h1.500', LK.fruit, 2),
  smallcar: (c, d) => car([c, d], [44, 12, 7, 10, [6, 6, 9], 5], [-8, 6.5], [0.5]),
  mailbox: (c, d) =>
    shadow(5) +
    rect(-1.4, -19, 2.8, 19, LK.wood) +
    path('M-8-18v-6q0-5 5-5h7q5 0 5 5v6z', c) +
    path('M-8-18v-6q0-5 4-5t4 5v6z', d) +
    stroke('M-6-22h4', LK.white, 1.3) +
    stroke('M4-22v-11', LK.white, 1.3) +
    path('M4-34h5v4H4z', LK.bloom) +
    lit('M1-28.500h3q3.500 0 4 3h-7z', 0.35),
  hatchback: (c, d) =>
    car([c, d], [47, 13, 9, 15, [8, 4, 10], 5], [-7, 7], [3]) + stroke('M12.500-30.500l4.500 1', d, 2),
  estate: (c, d) =>
    car([c, d], [54, 12, 10, 22, [7, 4, 10], 5], [-8, 4, 15], [-0.5, 9]) +
    stroke('M-6-30.500h16M-4-30.500v1.500M8-30.500v1.500', LK.ink, 1.1) +
    rect(-4, -35, 12, 4.2, LK.wood, { rx: 1 }) +
    stroke('M-1-35v4M5-35v4', LK.bloom, 1),
  motorbike: (c, d) =>
    shadow(17) +
    lWheel(-10.5, -6, 6) +
    lWheel(10.5, -6, 6) +
    stroke('M-10.500-6l5-13M10.500-6L2-8', LK.metal, 2) +
    rect(-5, -11, 9, 7, LK.metal, { rx: 1.5 }) +
    stroke('M-4-8.500h7M-4-6.500h7', LK.ink, 0.7) +
    stroke('M2-4h13', LK.metal, 2) +
    path('M-7-17q2-4 7-3.500 4 .5 4 4l-1 3h-7q-3-1-3-3.500z', c) +
    lit('M-5-18q2-2 6-1.500l2 1.500z', 0.4) +
    path('M3-16q6 2 10-1l3 .500q-1 5-7 5H3z', LK.dark) +
    path('M5-12h9l2 3q-5-1.500-9 0z', d) +
    stroke('M-5.500-19l-1.500-4 5 .5', LK.ink, 1.7) +
    disc(-8, -18.5, 2.4, LK.lamp, { stroke: d, 'stroke-width': 1 }),
  charger: () =>
    shadow(7) +
    rect(-5, -27, 10, 27, LK.white, { rx: 2 }) +
    shaded('M2-27h1q2 0 2 2V0H2z', 0.12) +
    rect(-3, -24, 6, 5, LK.ink, { rx: 0.8 }) +
    stroke('M-1.500-21.500h3', LK.leaf, 1.2) +
    path('M.8-17l-3.300 5H0l-.8 4 3.300-5H0z', LK.leaf) +
    stroke('M5-15q5 0 4 7t-5 5', LK.ink, 1.4) +
    rect(4, -18, 2.6, 5, LK.ink, { rx: 0.8 }),
  carport: () =>
    shadow(29) +
    rect(-24, -26, 48, 25, LK.dark, { opacity: 0.3 }) +
    stroke('M-24-20h48M-24-14h48M-24-8h48', LK.wood, 2) +
    stroke('M-26 0v-29M26 0v-29M-9 0v-29M9 0v-29', LK.wood, 2.6) +
    stroke('M-25-21l6-7M25-21l-6-7', LK.wood, 1.8) +
    path('M-31-29L-27-36H27L31-29Z', LK.ink) +
    rect(-31, -29.5, 62, 2.6, LK.wood) +
    lit('M-28.500-33.500l1.500-2.500h54l1.500 2.500z', 0.18) +
    glow(0, -24, 7) +
    disc(0, -25.5, 1.6, LK.lamp) +
    rect(13, -8, 9, 7, LK.bloom, { rx: 0.8 }) +
    stroke('M-19-1v-8h6v8', LK.metal, 1.3),
  hoop: () =>
    shadow(8) +
    rect(-5, -2.5, 12, 2.5, LK.ink, { rx: 1 }) +
    stroke('M3-2v-34', LK.metal, 2.4) +
    rect(-10, -48, 20, 14, LK.white, { rx: 1, stroke: LK.ink, 'stroke-width': 1 }) +
    rect(-4, -43.5, 8, 6, 'none', { stroke: LK.fruit, 'stroke-width': 1.2 }) +
    stroke('M-4.500-34h9', LK.fruit, 1.8) +
    stroke('M-4-33l1.500 7M4-33l-1.500 7M0-33v7M-4-30.500l6.500 4M4-30.500l-6.500 4', LK.white, 0.8) +
    disc(-8, -3.2, 3.4, LK.fruit) +
    stroke('M-11-3.200h6M-8-6.500v6.500', LK.ink, 0.6),
  garage: (c, d) =>
    shadow(28) +
    rect(-27, -28, 54, 28, c) +
    shaded('M20-28h7V0h-7z', 0.1) +
    path('M-30-27L-22-42H22L30-27Z', d) +
    stroke('M-25-36.500h50M-27.500-31.500h55', LK.ink, 0.5, { opacity: 0.35 }) +
    lit('M-22-42h44l.8 1.500h-45.600z', 0.35) +
    rect(-22, -22, 31, 22, LK.white, { rx: 0.8 }) +
    stroke('M-22-16.500H9M-22-11H9M-22-5.500H9', LK.stone, 1) +
    rect(-19, -20.8, 6, 3, LK.glass) +
    rect(-9.5, -20.8, 6, 3, LK.glass) +
    rect(0, -20.8, 6, 3, LK.glass) +
    stroke('M-8.500-3h4', LK.ink, 1.1) +
    rect(13.5, -18, 9, 18, d, { rx: 0.5 }) +
    rect(15.5, -16, 5, 5, LK.lamp) +
    disc(20.5, -8, 0.8, LK.bloom) +
    glow(11.3, -23.5, 4) +
    disc(11.3, -23.5, 1.3, LK.lamp),
  suv: (c, d) =>
    rect(24.5, -21, 3.5, 10, LK.tyre, { rx: 1.5 }) +
    car([c, d], [50, 15, 8, 22, [6, 3, 11], 6], [-9, 3, 13], [-1.5, 8.5]) +
    stroke('M-8-35.800h18M-6-35.800v1.500M8-35.800v1.500', LK.ink, 1.2),
  pickup: (c, d) =>
    rect(9, -28, 8, 8, LK.wood, { rx: 0.6 }) +
    stroke('M9-24h8M13-28v8', LK.dark, 0.7) +
    disc(21, -22, 4, LK.leaf) +
    car([c, d], [54, 14, 9, 11, [7, 2, 11], 6], [-8, 3.5], [-1]) +
    stroke('M6.500-21.700H25.500', d, 1.8),
  camper: (c, d) =>
    shadow(24) +
    path('M-24-6v-12q0-3 2-6l3-8q1-4 5-4h34q4 0 4 4v26z', LK.white) +
    path('M-24-6v-12q0-2 1-3.500l6 2.500h41v13z', c) +
    rect(-24, -9, 48, 3, d) +
    path('M-20.500-21l3.500-9q.5-1.500 2.500-1.500h3.500v10.500z', LK.glass) +
    rect(-8, -31.5, 9, 9.5, LK.glass, { rx: 1.2 }) +
    rect(4, -31.5, 8, 9.5, LK.glass, { rx: 1.2 }) +
    rect(14.5, -31.5, 7, 9.5, LK.glass, { rx: 1.2 }) +
    path('M-8-31.500h3q0 6-3 8zM1-31.500h-3q0 6 3 8z', LK.bloom) +
    path('M-8-36l3-6h20l4 6z', d) +
    lit('M-5-42h20l.7 1.200h-21.300z', 0.4) +
    stroke('M2.500-21V-9.500M13-21V-9.500', LK.ink, 0.7, { opacity: 0.45 }) +
    dots('5.500 -16', LK.white, 1.4) +
    disc(-21.5, -14, 2.3, LK.lamp) +
    rect(22, -15, 2.2, 4, LK.fruit) +
    lWheel(-14, -5) +
    lWheel(14, -5),
  vintage: (c, d) =>
    shadow(25) +
    path('M-22-9v-8q0-2 2-2h16l2-1 3-10q1-2 3-2h9q3 0 4 3l2 10q4 1 4 5v5z', c) +
    path(
      'M-1.500-20l2.500-8q.5-1.500 2-1.500h1.500v9.500zM7-29.500h5.500q1.500 0 2 2l1.500 7.500H7z',
      LK.glass,
    ) +
    stroke('M1.500-32.500h12q3 0 4 3.500', d, 2) +
    rect(-24, -20, 3, 12, LK.metal, { rx: 1 }) +
    stroke('M-16-17v6M-13-17v6M-10-17v6', LK.ink, 0.7, { opacity: 0.5 }) +
    path('M-25-6q0-9 9-9 8 0 10 8h12q2-8 10-8 9 0 9 9h-4q-1-5-5.500-5t-5.500 5h-16q-1-5-6-5t-6 5z', d) +
    lit('M-22-11q2-3 6-3t6 2.500q-6-2-12 .5zM10-12q2-2 6-2t6 2.500q-6-2-12-.5z', 0.4) +
    disc(-20, -18.5, 2.8, LK.lamp, { stroke: LK.metal, 'stroke-width': 1 }) +
    lWheel(-16, -5) +
    lWheel(16, -5) +
    disc(-16, -5, 3, 'none', { stroke: LK.white, 'stroke-width': 0.9 }) +
    disc(16, -5, 3, 'none', { stroke: LK.white, 'stroke-width': 0.9 }) +
    dots('5 -16', LK.white, 1.3),
  sports: (c, d) =>
    shadow(25) +
    path('M-25-6q-.5-5 5-6.500L-7-15q5-6.500 11-6.500 8 0 13 5.500l6 .5q2 1 2 4v5.500z', c) +
    path('M-3.500-15q4-4.500 7.500-4.500h1V-15zM7-19.400q4 .4 7 4.400H7z', LK.glass) +
    path('M16-16l1.500-4.500h7.500l-1 2h-3l.5 3z', d) +
    rect(-25, -7.5, 50, 2.5, d, { rx: 1 }) +
    path('M-19-12.500L-8-14.800l-1 1.800-9 1.800z', LK.white, { opacity: 0.45 }) +
    path('M-24.500-10l5-1.500.5 2-5.500 1z', LK.lamp) +
    rect(22.5, -12.5, 2.4, 2.6, LK.fruit) +
    stroke('M-4-14.500q-1 4 1 7M9-14.500q1 4-1 7', LK.ink, 0.7, { opacity: 0.45 }) +
    path('M10-13l5 .5-1.500 3H9z', LK.ink, { opacity: 0.5 }) +
    lWheel(-15, -5) +
    lWheel(15, -5) +
    dots('-15 -5 15 -5', c, 1.6),
} satisfies Record<string, Art>;
