// What stands on the drive. Everything on wheels faces left.
import { disc, path, rect, stroke } from '../harbour/ink.ts';
import { type Art, dots, glow, LK, lCar, lit, lWheel, type Roof, shaded, shadow } from './kit.ts';

/** Two wheels of one size under their arches, which are cut out of the body above them. */
const axles = (front: number, back: number, r: number): string =>
  [front, back]
    .map(
      (x) =>
        path(`M${x - r - 1.5} -3V${1 - r}a${r + 1.5} ${r + 1.5} 0 0 1 ${2 * r + 3} 0V-3z`, LK.ink) +
        lWheel(x, 1 - r, r),
    )
    .join('');

/**
 * A car with its body down to the sills and its glass up to the roof, and what belongs to one: doors with their handles, a
 * light at each end. `doors` and `posts` are where its lines stand.
 */
function car(
  [c, d]: readonly [c: string, d: string],
  [L, H, r0, r1, roof, w]: readonly [L: number, H: number, r0: number, r1: number, roof: Roof, w: number],
  doors: readonly number[],
  posts: readonly number[],
): string {
  // The roof is given as its front slope, its back slope and its rise above the belt.
  const [a, b, k] = roof;
  // The car is centred on x = 0, so its nose is half the length to the left. Heights are negative,
  // with the ground at 0.
  const left = -L / 2;
  // The line where body and glass meet. For the small car, with H 12 and w 5, it lies at -19.
  const belt = -(w + 2 + H);
  // Where the windscreen begins: 4 and the length r0 behind the nose. For the small car that is
  // -22 + 4 + 7 = -11, and the cabin's foot is 6 + 10 + 6 = 22 wide, so it ends at 11.
  const front = left + 4 + r0;
  // Set in by 2.8 at both ends of the cabin's foot, which is why the slopes lose 1.6 each and the
  // top 2.4. On the small car the glass runs from -8.2 to 8.2 and rises 6.4. What follows is
  // painted in order, later shapes over earlier ones: the posts have to come after the glass, and
  // the wheels last, so that their arches cut into the finished body.
  const glass = `M${front + 2.8} ${belt - 0.4}l${a - 1.6} ${2.6 - k}h${r1 - 2.4}l${b - 1.6} ${k - 2.6}z`;
  return (
    shadow(L / 2) +
    lCar(c, d, L, H, r0, r1, roof, w) +
    rect(front, belt + 0.4, a + r1 + b, 4.2, c) +
    rect(left, -w - 6, L, w + 3, c, { rx: 1.4 }) +
    path(glass, LK.glass) +
    lit(`M${front + a + 2} ${belt - 0.4}l3 ${2.6 - k}h2.500l-3 ${k - 2.6}z`, 0.55) +
    stroke(posts.map((x) => `M${x} ${belt}v${2.4 - k}`).join(''), c, 1.8) +
    stroke(doors.map((x) => `M${x} ${belt + 1}v${H + w - 5}`).join(''), LK.ink, 0.7, { opacity: 0.35 }) +
    dots(doors.map((x) => `${x - 3.2} ${belt + 4}`).join(' '), LK.white, 1.2) +
    lit(`M${left + 3} ${belt + 0.4}h${L - 6}l1.200 1.300h${3.6 - L}z`, 0.35) +
    rect(left, -5.6, L, 2.6, d, { rx: 1.2 }) +
    rect(left - 0.8, -8, 4, 2.2, LK.metal, { rx: 1 }) +
    rect(L / 2 - 3.2, -8, 4, 2.2, LK.metal, { rx: 1 }) +
    rect(left - 0.4, belt + 3.5, 3.4, 3.2, LK.lamp, { rx: 1.2 }) +
    rect(L / 2 - 2.2, belt + 3.5, 2.6, 3.4, LK.fruit, { rx: 0.8 }) +
    axles(left + 10, L / 2 - 10, w)
  );
}

/**
 * One spoked wheel, not the whole bicycle. The hub is 7 above the ground, and 6.4 plus half the
 * line's width brings the tyre down to it.
 */
const bike = (x: number): string =>
  disc(x, -7, 6.4, 'none', { stroke: LK.tyre, 'stroke-width': 1.5 }) +
  stroke(`M${x - 5.5} -7h11M${x} -12.500v11M${x - 4} -11l8 8M${x + 4} -11l-8 8`, LK.metal, 0.35) +
  disc(x, -7, 1, LK.metal);

/**
 * Each drawing stands on y = 0 around x = 0 and gets the two colours of a finish; those that take
 * none look the same in every finish. The keys are the ids that lifeArt looks up, and satisfies
 * keeps them as literal names for LifeId. A renamed key would leave its old id without a drawing,
 * and a key that the marina or the house has too would be overridden there.
 */
export const DRIVE = {
  // The frame starts and ends on the hubs at -8.5 and 8.5, so moving a wheel means moving the
  // frame's path as well. Only the disc at the pedals takes the second colour.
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
  // The wheels come before the body, which covers their upper parts.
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
  // The box starts at -18 and the post reaches -19, so the joint is hidden. The second colour is
  // laid over the left half as the front.
  mailbox: (c, d) =>
    shadow(5) +
    rect(-1.4, -19, 2.8, 19, LK.wood) +
    path('M-8-18v-6q0-5 5-5h7q5 0 5 5v6z', c) +
    path('M-8-18v-6q0-5 4-5t4 5v6z', d) +
    stroke('M-6-22h4', LK.white, 1.3) +
    stroke('M4-22v-11', LK.white, 1.3) +
    path('M4-34h5v4H4z', LK.bloom) +
    lit('M1-28.500h3q3.500 0 4 3h-7z', 0.35),
  // The lip is placed by hand at the height of the roof: belt -18 less a rise of 11 gives -29.
  // Another body height or roof needs another number here.
  hatchback: (c, d) => car([c, d], [47, 11, 9, 18, [8, 4, 11], 5], [-7, 7.5], [3]) + stroke('M14-29h6', d, 2),
  // Belt -18 and a rise of 10 put the roof at -28. The rails lie at -29.8 on feet 1.5 long, and
  // the box ends at -30.2, just on top of them. All three have to move with the roof.
  estate: (c, d) =>
    car([c, d], [54, 11, 10, 24, [7, 4, 10], 5], [-9, 3, 14], [-1, 9]) +
    stroke('M-5-29.800H17M-3-29.800v1.500M15-29.800v1.500', LK.ink, 1.1) +
    rect(-1, -34.6, 13, 4.4, LK.wood, { rx: 1 }) +
    stroke('M2.500-34.600v4.400M8.500-34.600v4.400', LK.bloom, 1),
  // Both wheels have their centres 6 up with a radius of 6, so they touch the ground. The fork and
  // the frame run from those same centres and are drawn over the wheels, the engine over the
  // frame.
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
  // The cable leaves the right side and is painted after the housing, with the plug last over its
  // upper end.
  charger: () =>
    shadow(7) +
    rect(-5, -27, 10, 27, LK.white, { rx: 2 }) +
    shaded('M2-27h1q2 0 2 2V0H2z', 0.12) +
    rect(-3, -24, 6, 5, LK.ink, { rx: 0.8 }) +
    stroke('M-1.500-21.500h3', LK.leaf, 1.2) +
    path('M.8-17l-3.300 5H0l-.8 4 3.300-5H0z', LK.leaf) +
    stroke('M5-15q5 0 4 7t-5 5', LK.ink, 1.4) +
    rect(4, -18, 2.6, 5, LK.ink, { rx: 0.8 }),
  // The slats are the back wall: drawn first and at half strength, so that everything else stands
  // before them. Roof, wooden edge and highlight all rise by 4.5 from left to right, and the right
  // post is 2 taller to meet them. A change of slope concerns all of these.
  carport: () =>
    shadow(27) +
    stroke('M-21-26v25M-16-26v25M-11-26v25M-6-26v25M-1-26v25M4-26v25M9-26v25M14-26v25M19-26v25', LK.wood, 3, {
      opacity: 0.5,
    }) +
    stroke('M-22-1.500H22', LK.dark, 1.6) +
    stroke('M-25 0v-27M25 0v-29M-25-20l7-7M25-21l-7-7', LK.wood, 2.8) +
    path('M-30.500-30.500L30.500-35v5L-30.500-25.500z', LK.ink) +
    path('M-30.500-26.500L30.500-31v1.500L-30.500-25z', LK.wood) +
    lit('M-30.500-30.500L30.500-35v1L-30.500-29.500z', 0.3) +
    glow(0, -24, 6) +
    disc(0, -26, 1.6, LK.lamp) +
    rect(10, -9, 10, 8, LK.bloom, { rx: 0.8 }) +
    stroke('M10-6.500h10M15-6.500v2', LK.wood, 0.8) +
    disc(-14, -5.5, 4.6, LK.tyre) +
    disc(-14, -5.5, 2.2, LK.metal),
  // The pole goes up behind the board, so it is drawn before it. The ring hangs at -34, the
  // board's lower edge, and the net starts 1 below.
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
  // The spare wheel is drawn before the car and begins at 24.5, half a unit inside the body's end
  // at 25, so it seems fixed to the back. The rails follow the roof at -32, which is belt -21 less
  // 11.
  suv: (c, d) =>
    rect(24.5, -20, 3.5, 10, LK.tyre, { rx: 1.5 }) +
    car([c, d], [50, 13, 8, 22, [6, 3, 11], 6], [-9, 3, 13], [-1.5, 8.5]) +
    stroke('M-6-33.600H14M-4-33.600v1.500M12-33.600v1.500', LK.ink, 1.2),
  // The load comes first, so that the body hides its lower part: the crate reaches down to -19,
  // while the belt is at -20. The cabin ends at x = 6, and the crate, the plant and the rim of the
  // bed stay behind that.
  pickup: (c, d) =>
    rect(9.5, -27, 8, 8, LK.wood, { rx: 0.6 }) +
    stroke('M9.500-23h8M13.500-27v8', LK.dark, 0.7) +
    disc(21, -21, 3.8, LK.leaf) +
    car([c, d], [54, 12, 9, 11, [7, 2, 11], 6], [-8, 4.5], [-1]) +
    stroke('M7.500-20H25', d, 1.8),
  // Too boxy for car(), so it brings its own shadow, lights and bumper. The white shell is laid
  // down whole and the colour painted over its lower part; the curtains need the windows beneath
  // them. The axles stay last, since their arches are cut out by painting over the body.
  camper: (c, d) =>
    shadow(24) +
    path('M-24-4v-14q0-3 2-6l3-8q1-4 5-4h34q4 0 4 4v28z', LK.white) +
    path('M-24-5v-13q0-2 1-3.500l6 2.500h41v14q0 2-2 2h-44q-2 0-2-2z', c) +
    rect(-24, -5.6, 48, 2.6, d, { rx: 1.2 }) +
    path('M-20.500-21l3.500-9q.5-1.500 2.500-1.500h3.500v10.500z', LK.glass) +
    rect(-8, -31.5, 9, 9.5, LK.glass, { rx: 1.2 }) +
    rect(4, -31.5, 8, 9.5, LK.glass, { rx: 1.2 }) +
    rect(14.5, -31.5, 7, 9.5, LK.glass, { rx: 1.2 }) +
    path('M-8-31.500h3q0 6-3 8zM1-31.500h-3q0 6 3 8z', LK.bloom) +
    path('M-8-36l3-6h20l4 6z', d) +
    lit('M-5-42h20l.7 1.200h-21.300z', 0.4) +
    stroke('M2.500-21V-7M13-21V-7', LK.ink, 0.7, { opacity: 0.35 }) +
    dots('5.500 -15', LK.white, 1.4) +
    disc(-21.5, -13.5, 2.3, LK.lamp) +
    rect(22, -15, 2.2, 4, LK.fruit) +
    rect(-24.8, -8, 4, 2.2, LK.metal, { rx: 1 }) +
    axles(-13, 14, 5),
  // The wings are shapes of their own in the second colour, drawn before the wheels. These have no
  // arches from axles(), and their radius is left to lWheel. The white rings share the wheels'
  // centres at -16 and 16 and have to be moved with them.
  vintage: (c, d) =>
    shadow(25) +
    rect(-14, -9, 28, 4.5, LK.ink) +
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
  // The spoiler is drawn first, so that the body covers its foot. The crosses on the wheels come
  // after axles(), which would paint over them. They are centred on -15 and 15.5 at a height of
  // -4, which is where axles() puts the hub of a wheel with radius 5 (1 - 5).
  sports: (c, d) =>
    shadow(25) +
    path('M15.500-14l2-6h8l-1 2.200h-4l-1 4z', d) +
    path(
      'M-25-4.500q-.500-4 3.500-5Q-15-12.500-8.500-13.200Q-1.500-20 5.500-20Q12-20 18-14.400L23.500-13.800q1.500.300 1.500 2.300V-4.500q0 1.500-1.500 1.500h-47q-1.500 0-1.500-1.500z',
      c,
    ) +
    path(
      'M-5-13.400Q0-18.200 4.500-18.400V-13.400zM6.300-18.400Q10.800-18.200 14.800-14.100L6.300-13.400z',
      LK.glass,
    ) +
    lit('M-1-13.400l3.500-4.700 1.600-.300-3.300 5z', 0.6) +
    lit('M-19-10.600Q-14-12.300-8-12.800l-2 1.600q-5 .300-9 1.400z', 0.5) +
    rect(-25, -5.2, 50, 2.2, d, { rx: 1 }) +
    stroke('M-5-12.500q-1.500 4 1 6.500M8-12.500q.500 4-1.500 6.500', LK.ink, 0.7, { opacity: 0.4 }) +
    path('M10.500-11.500l5-.800-1.500 3.300h-4z', LK.ink, { opacity: 0.55 }) +
    path('M-24.500-8.300q3-2 5.500-1.900l-1.500 2.200z', LK.lamp) +
    rect(22.6, -11.6, 2.4, 2.2, LK.fruit, { rx: 0.8 }) +
    axles(-15, 15.5, 5) +
    stroke('M-17-4h4M-15-6v4M13.500-4h4M15.500-6v4', LK.white, 0.9),
} satisfies Record<string, Art>;
