// The focus room: somebody at a desk, in a home that fills with focused time and with what was bought for it. Nothing
// is ever taken out again.
import { esc, html, type Markup } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { roomNext, roomTier } from '../progress/room.ts';
import { owns } from '../rewards/stock.ts';
import { DECOR_ART, type DecorId, type RoomFrame } from './decor.ts';
import { currentHome, homeComplete, homeIndex } from './homes.ts';
import { stitchEl as el, line, oval, path, rect, stroke } from './ink.ts';
import { harbourSkyNow } from './sky.ts';
import { harbourWindowMarks, harbourWindowSky } from './sky-marks.ts';

/** The shell of each home: width, left edge, ceiling, windows. */
const SHELLS = [
  [280, 30, 34, 1],
  [300, 20, 30, 1],
  [320, 10, 26, 2],
  [340, 0, 22, 2],
  [340, 0, 18, 3],
] as const;

/**
 * Wall and floor meet at y 176, and the picture is cut off at FOOT, 52 units lower. Decor receives
 * this height as `F`, but the desk, the plain seat and the person have it in their own numbers
 * (153 + 23 = 176), so they have to move along with it.
 */
const FLOOR = 176;
const FOOT = 228;

/** Given by the room itself from a tier on, and kept by everybody who has it. */
const TIER_GRANTS: Partial<Record<DecorId, number>> = {
  dc_plant: 1,
  dc_lamp: 2,
  dc_shelf: 2,
  dc_cat: 4,
  dc_rug: 4,
};

/**
 * A piece without a grant gets infinity as its tier, so only owning it brings it in. The rug, for
 * example, needs a purchase at tier 3 and none at tier 4.
 */
export const decorShown = (id: DecorId, tier: number): boolean =>
  owns(id) || tier >= (TIER_GRANTS[id] ?? Number.POSITIVE_INFINITY);

/** From the back wall to the front. */
const DEPTH: readonly DecorId[] = [
  'dc_library',
  'dc_art',
  'dc_clock',
  'dc_lights',
  'dc_piano',
  'dc_fire',
  'dc_shelf',
  'dc_studio',
  'dc_desk2',
  'dc_rug',
  'dc_cushion',
  'dc_plant',
  'dc_guitar',
  'dc_cat',
];

/** The stylesheet knows these three by their text, and turns them pale by day. */
const SIDE = 'oklch(0.17 0.018 235)';
const FRAME = 'oklch(0.30 0.02 232)';
const EDGE = 'oklch(0.34 0.02 60)';

const WOOD = 'oklch(0.560 0.070 62)';
const CLOTH = 'oklch(0.500 0.050 246)';
const CLOTH_LIT = 'oklch(0.580 0.050 244)';
const CLOTH_FAR = 'oklch(0.400 0.045 248)';
const LEGS = 'oklch(0.380 0.032 252)';
const LEGS_FAR = 'oklch(0.310 0.028 252)';
/**
 * Points to the gradient that renderRoom puts in its defs, so the person has to be drawn inside
 * that same picture.
 */
const SKIN = 'url(#rmSkin)';
const FEATURE = 'oklch(0.560 0.070 45)';
const HAIR = 'oklch(0.320 0.040 50)';

const gradient = (id: string, attrs: Record<string, string | number>, stops: [number, string, number?][]) =>
  el(
    'linearGradient',
    { id, ...attrs },
    stops
      .map(([offset, colour, opacity]) =>
        el('stop', { offset, 'stop-color': colour, 'stop-opacity': opacity }),
      )
      .join(''),
  );
/**
 * SVG lets a gradient run from left to right unless told otherwise. `x2: 0` takes that away and
 * `y2: 1` makes it run from the top of a shape to its bottom.
 */
const DOWN = { x2: 0, y2: 1 };

/** Seated, turned towards the desk. `C`: the room's centre. */
function person(C: number): string {
  // Only numbers marked with X are counted from the centre; heights stay as written. With C at
  // 170, `MX-4 152` becomes `M166 152`. A new horizontal coordinate without its X would stay
  // behind if the centre moved.
  const at = (d: string) => d.replace(/X(-?[\d.]+)/g, (_, x) => String(C + Number(x)));
  // Later shapes cover earlier ones: the far arm and leg come first, then the near leg, body and
  // head, with the hair over the head and the near arm over everything.
  return [
    stroke(at('MX12 126LX20 137LX32 139'), CLOTH_FAR, 7),
    stroke(at('MX-4 152LX21 153LX20 172'), LEGS_FAR, 8.5),
    oval(C + 23, 175, 7, 3, LEGS_FAR),
    path(at('MX-17 144QX-19 157 X-8 157HX12QX17 156 X15 150LX4 144Z'), LEGS),
    stroke(at('MX-6 152LX13 153LX10 172'), LEGS, 8),
    oval(C + 11, 175, 7, 3, 'oklch(0.300 0.030 50)'),
    path(
      at(
        'MX-15 153CX-18 144 X-20 133 X-17 126CX-15 120 X-8 118.5 X-1 118HX7CX14 119 X19 123 X19 129CX18 138 X13 145 X12 153QX-2 157 X-15 153Z',
      ),
      CLOTH,
    ),
    path(at('MX-14 151CX-17 143 X-18 133 X-15 127CX-13 133 X-13 143 X-10 153Z'), CLOTH_LIT),
    path(at('MX-2 110LX7 112LX8 120QX3 123 X-3 119Z'), 'oklch(0.690 0.070 52)'),
    path(at('MX-5 118.5QX2 124 X9 119LX10 121.5QX2 126.5 X-6 121Z'), CLOTH_LIT),
    oval(C + 3, 108, 10, 11, SKIN),
    path(at('MX12 106QX15 109.500 X14.500 110.500QX13.500 111.500 X12 111Z'), SKIN),
    oval(C - 3.5, 109.5, 2, 3, 'oklch(0.720 0.070 52)'),
    stroke(at('MX6.500 103.600QX8.500 102.600 X10.500 103.600'), FEATURE, 0.9),
    oval(C + 8.8, 106.6, 0.9, 1.2, 'oklch(0.330 0.040 50)'),
    stroke(at('MX7.500 113.400QX9.500 114.600 X11 113.200'), FEATURE, 0.9),
    path(
      at(
        'MX-5 115CX-11 109 X-10 98 X-2 95.500CX6 93 X14 97 X13 104CX9 101 X4 101.500 X1 103CX0 105 X-1.500 106 X-3.500 106.300CX-6 108 X-5.500 112 X-5 115Z',
      ),
      HAIR,
    ),
    stroke(at('MX-9 127LX13 144.5'), CLOTH_LIT, 8),
    stroke(at('MX13 144.5LX33 142.5'), CLOTH_LIT, 7),
    oval(C + 38, 142, 5, 3.5, SKIN),
  ].join('');
}

export function renderRoom(): Markup {
  const tier = roomTier();
  // Full of hours is not full of furniture, which the home below it counts.
  const next = tier < 5 || homeComplete(currentHome().id) ? roomNext() : '';
  // A home beyond the last shell is drawn in the last one, which is also why the row below can be
  // taken as present.
  const home = Math.min(SHELLS.length - 1, homeIndex());
  const [w, L, ceil, windows] = SHELLS[home]!;
  const R = L + w;
  const frame: RoomFrame = { L, R, C: L + w / 2, w, F: FLOOR, ceil };
  const { C } = frame;
  const sky = harbourSkyNow();
  const shown = (id: DecorId) => decorShown(id, tier);
  // Keeps the order of the ids it is given, and that is the order of painting. It is called once
  // for what stands behind the person and once for what stands on the desk.
  const decor = (ids: readonly DecorId[]) =>
    ids
      .filter(shown)
      .map((id) => DECOR_ART[id](frame))
      .join('');

  // Panes share the width evenly and grow taller with each home. In the third home (w 320, L 10,
  // two windows) the step is 250 / 2 = 125, so they start at x 62 and 187, each 76 wide and 66
  // high.
  const glass = Array.from({ length: windows }, (_, k) => ({
    x: L + 52 + k * Math.round((w - 70) / windows),
    y: ceil + 18,
    w: Math.round(w / (windows + 2.2)),
    h: 56 + 5 * home,
  }));
  const [top, middle, bottom] = harbourWindowSky(sky.sky);
  // The middle of the lamp's light grows with the tier, from 0.050 at tier 0 to 0.350 at tier 5.
  const warmth = (0.05 + 0.06 * tier).toFixed(3);
  const defs = [
    gradient('rmWall', DOWN, [
      [0, 'oklch(0.235 0.024 242)'],
      [1, 'oklch(0.285 0.026 238)'],
    ]),
    gradient('rmFloor', DOWN, [
      [0, 'oklch(0.330 0.034 62)'],
      [1, 'oklch(0.260 0.030 58)'],
    ]),
    gradient('rmSky', DOWN, [
      [0, top],
      [0.55, middle],
      [1, bottom],
    ]),
    gradient('rmShaft', { x2: 0.4, y2: 1 }, [
      [0, 'oklch(0.920 0.030 230)', 0.16],
      [1, 'oklch(0.920 0.030 230)', 0],
    ]),
    gradient('rmSkin', DOWN, [
      [0, 'oklch(0.800 0.062 58)'],
      [1, 'oklch(0.730 0.072 52)'],
    ]),
    el(
      'radialGradient',
      { id: 'rmLamp', cx: 0.5, cy: 0, r: 1 },
      el('stop', { offset: 0, 'stop-color': 'oklch(0.86 0.13 75)', 'stop-opacity': warmth }) +
        el('stop', { offset: 1, 'stop-color': 'oklch(0.86 0.13 75)', 'stop-opacity': 0 }),
    ),
    el('clipPath', { id: 'rmClip' }, rect(L, ceil, w, FOOT - ceil, '#000', { rx: 6 })),
    ...glass.map((g, k) => el('clipPath', { id: `rmWin${k}` }, rect(g.x, g.y, g.w, g.h, '#000'))),
  ].join('');

  // The second floor shape spreads 20 units past both walls for perspective; the room's clip path
  // cuts off what sticks out.
  const wall = [
    rect(L, ceil, w, FLOOR - ceil, 'url(#rmWall)'),
    path(`M${L} ${ceil}L${L + 34} ${ceil + 16}V166L${L} ${FLOOR}Z`, SIDE),
    rect(L, FLOOR, w, FOOT - FLOOR, 'url(#rmFloor)'),
    path(`M${L} ${FLOOR}H${R}L${R + 20} ${FOOT}H${L - 20}Z`, 'url(#rmFloor)', { opacity: 0.5 }),
    line(`M${L} ${FLOOR}H${R}`, EDGE, 1),
  ].join('');

  const seen = glass
    .map((g, k) => {
      const [right, foot] = [g.x + g.w, g.y + g.h];
      // `T` mirrors the control point of the curve before it, so the crest in the left half is
      // followed by a trough in the right. In the first home this gives `M82 94Q104 91 126 94T170
      // 94`.
      const wave = `M${g.x} ${foot - 14}Q${g.x + g.w / 4} ${foot - 17} ${g.x + g.w / 2} ${foot - 14}T${right} ${foot - 14}`;
      const sea =
        tier >= 3
          ? rect(g.x, foot - 16, g.w, 16, 'var(--tide)', { opacity: 0.55 }) +
            line(wave, 'oklch(0.950 0.015 230)', 1, { opacity: 0.35 })
          : '';
      // Painted from the outside in: the frame is 3 units larger all round, and its bars come
      // after sky and sea so that they cross both. The garden is drawn here, once for each window,
      // because it needs the pane's place; that is why DEPTH leaves it out.
      return [
        rect(g.x - 3, g.y - 3, g.w + 6, g.h + 6, FRAME, { rx: 3 }),
        rect(g.x, g.y, g.w, g.h, 'url(#rmSky)'),
        el('g', { 'clip-path': `url(#rmWin${k})` }, harbourWindowMarks(g, sky)),
        sea,
        line(`M${g.x + g.w / 2} ${g.y}V${foot}M${g.x} ${g.y + g.h / 2}H${right}`, FRAME, 2),
        shown('dc_garden') ? DECOR_ART.dc_garden(frame, g) : '',
        path(`M${g.x} ${foot}H${right}L${right + 26} ${FOOT}H${g.x - 14}Z`, 'url(#rmShaft)'),
      ].join('');
    })
    .join('');

  const desk = [
    oval(C + 4, 178, 70, 5, 'oklch(0 0 0)', { opacity: 0.22 }),
    rect(C - 58, 153, 5, 23, 'oklch(0.400 0.050 56)'),
    rect(C + 61, 153, 5, 23, 'oklch(0.400 0.050 56)'),
    rect(C - 62, 142, 132, 7, WOOD, { rx: 2 }),
    rect(C - 62, 149, 132, 4, 'oklch(0.460 0.060 58)'),
  ].join('');
  // A chair takes the place of the plain seat. It is missing from DEPTH because it must come after
  // the desk and before whoever sits on it.
  const seat = shown('dc_chair')
    ? DECOR_ART.dc_chair(frame)
    : stroke(
        `M${C - 30} 176V146Q${C - 30} 141 ${C - 25} 141H${C - 3}Q${C + 2} 141 ${C + 2} 146V176`,
        'oklch(0.380 0.030 245)',
        3,
      );
  const laptop =
    rect(C - 44, 130, 30, 12, 'oklch(0.400 0.018 245)', { rx: 1.5 }) +
    rect(C - 42, 132, 26, 8, 'var(--tide)', { opacity: 0.5 }) +
    rect(C - 46, 142, 34, 3, 'oklch(0.640 0.014 245)', { rx: 1 });

  // The order is the depth of the room. Lamp and mug stand on the desk, so they come last; listed
  // in DEPTH, they would be painted over by the desk top.
  const inside = wall + seen + decor(DEPTH) + desk + seat + person(C) + laptop + decor(['dc_lamp', 'dc_mug']);
  // Stays outside the clipped group: a stroke lies half on either side of its edge, and the clip
  // would cut away the outer half.
  const outline = rect(L, ceil, w, FOOT - ceil, 'none', { rx: 6, stroke: 'var(--line)', 'stroke-width': 1 });
  const picture =
    `<defs>${defs}</defs>${el('g', { 'clip-path': 'url(#rmClip)' }, inside)}${outline}` as Markup;
  return html`<figure class="room"><svg viewBox="0 0 340 240" role="img" aria-label="${esc(t('v2.room.label', { tier }))}">${picture}</svg><figcaption><b>${esc(t('session.yourFocusRoom'))}</b>${next && html`<span class="fnote">${esc(next)}</span>`}</figcaption></figure>`;
}
