// The line figure and the furniture of its scenes, for every page that is illustrated with them. A drawing is 240 wide
// and 170 high, stands on y = 150 and is drawn in the colour of the text around it.

type Point = readonly [x: number, y: number];

/**
 * `Pose` is derived from this list and `BODIES` is keyed by it, so a new name doesn't compile
 * until it has a body. The name also ends up in the classes `fig--` and `arm--`.
 */
const POSES = ['stand', 'hands', 'wave', 'reach', 'wheel', 'sit', 'ground', 'lie'] as const;
export type Pose = (typeof POSES)[number];
export type Mood = 'happy' | 'sad' | 'flat' | 'sleep';

/** A part that turns or grows does it about this point. */
export const originStyle = (x: number, y: number): string => `style="transform-origin:${x}px ${y}px"`;

/** A stroke through points. */
export const stroke = (points: readonly Point[], more = ''): string =>
  `<path d="M${points.map((point) => point.join(' ')).join('L')}"${more && ` ${more}`}/>`;

/**
 * What is passed as `more` replaces the default whole, so a caller that only adds an attribute
 * loses the class `card` unless it repeats it.
 */
export const block = (x: number, y: number, w: number, h: number, r: number, more = 'class="card"'): string =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" ${more}/>`;

export const groundLine = (): string =>
  stroke(
    [
      [10, 150],
      [230, 150],
    ],
    'class="gnd"',
  );

/** A line of text. */
export const textBar = (x: number, y: number, width: number, opacity = 0.3): string =>
  block(x, y, width, 6, 3, `class="bar" opacity="${opacity}"`);

export function startButton(x: number, y: number, width = 56): string {
  // The triangle is 8 wide and starts 3 left of the middle. In a button of 56 at x = 0 it runs
  // from 25 to 33, which puts its centre of mass close to the middle at 28.
  const left = x + width / 2 - 3;
  return `<g class="press" ${originStyle(x + width / 2, y + 12)}>${block(x, y, width, 24, 12, 'class="warm"')}<path class="warm-ink" d="M${left} ${y + 7}v10l8-5z"/></g>`;
}

/** The hands are as long as the face allows, unless said. */
export function clockFace(
  x: number,
  y: number,
  radius = 16,
  angle = -60,
  [long, short] = [0.62 * radius, 0.5 * radius],
): string {
  // Degrees from the three o'clock direction; y grows downwards, so negative angles point up. The
  // default of -60 is one o'clock: with a radius of 16 the hour hand ends 4 to the right of the
  // centre and 6.9 above it.
  const turn = (angle * Math.PI) / 180;
  const hour: Point = [
    Number((x + short * Math.cos(turn)).toFixed(1)),
    Number((y + short * Math.sin(turn)).toFixed(1)),
  ];
  const about = `stroke-width="2.4" ${originStyle(x, y)}`;
  // The minute hand stands straight up whatever the angle, so only a full hour reads as a proper
  // time.
  const minute: Point = [x, Number((y - long).toFixed(1))];
  return `<circle cx="${x}" cy="${y}" r="${radius}" class="card"/>${stroke([[x, y], minute], `class="hand" ${about}`)}${stroke([[x, y], hour], `class="hand hand--h" ${about}`)}`;
}

/** Strokes from the feet, which stand at 0, 0. The right arm is drawn by itself, for it moves. */
const LEGS: readonly Point[][] = [
  [
    [0, -53],
    [0, -25],
    [-9, 0],
  ],
  [
    [0, -25],
    [9, 0],
  ],
];
/**
 * The arms in `BODIES` leave this point out; `figure` puts it in front and also turns the right
 * arm about it.
 */
const SHOULDER: Point = [0, -46];
/**
 * Offsets from the feet, with negative y upwards. `sit`, `ground` and `lie` name no arms of their
 * own, so `figure` draws only their body strokes and nothing in them carries the class `arm`.
 */
const BODIES: Record<Pose, { head: Point; body: readonly Point[][]; left?: Point[]; right?: Point[] }> = {
  stand: { head: [0, -62], body: LEGS, left: [[-13, -31]], right: [[13, -31]] },
  hands: {
    head: [0, -62],
    body: LEGS,
    left: [
      [-14, -56],
      [-8, -66],
    ],
    right: [
      [14, -56],
      [8, -66],
    ],
  },
  wave: {
    head: [0, -62],
    body: LEGS,
    left: [[-13, -31]],
    right: [
      [12, -60],
      [15, -72],
    ],
  },
  reach: { head: [0, -62], body: LEGS, left: [[-12, -31]], right: [[19, -44]] },
  wheel: { head: [0, -62], body: LEGS, left: [[17, -48]], right: [[17, -38]] },
  sit: {
    head: [-2, -58],
    body: [
      [
        [-2, -49],
        [0, -22],
        [16, -22],
        [16, 0],
      ],
      [
        [-1, -42],
        [15, -34],
      ],
    ],
  },
  ground: {
    head: [-4, -40],
    body: [
      [
        [-3, -31],
        [0, -4],
        [16, -14],
        [24, 0],
      ],
      [
        [-2, -24],
        [13, -15],
      ],
    ],
  },
  lie: {
    head: [-34, -9],
    body: [
      [
        [-25, -8],
        [6, -8],
        [30, -5],
      ],
      [
        [6, -8],
        [30, -11],
      ],
    ],
  },
};

function face(x: number, y: number, mood: Mood): string {
  // Closed eyes are two dashes, with no mouth and nothing to blink. Returning here also leaves
  // just the three moods that the table of mouths has to cover.
  if (mood === 'sleep') return `<path stroke-width="1.8" d="M${x - 5} ${y - 2}h3M${x + 2} ${y - 2}h3"/>`;
  const eyes = [-3.5, 3.5].map((by) => `<circle cx="${x + by}" cy="${y - 2}" r="1.4"/>`).join('');
  // As y grows downwards, a positive bend hangs down and smiles. The sad mouth starts 3 lower and
  // bends up, so both take up about the same place.
  const mouth = {
    happy: `M${x - 4} ${y + 2.5}q4 4 8 0`,
    sad: `M${x - 4} ${y + 5.5}q4 -4 8 0`,
    flat: `M${x - 3.5} ${y + 4}h7`,
  }[mood];
  // Two nested groups let the gaze and the blink move independently. The blink is centred on the
  // height of the eyes, so they close where they are.
  return `<g class="look eyes"><g class="blink" ${originStyle(x, y - 2)}>${eyes}</g></g><path stroke-width="2" d="${mouth}"/>`;
}

export function figure(x: number, y: number, pose: Pose, mood: Mood = 'flat'): string {
  const { head, body, left, right } = BODIES[pose];
  // The pose is moved so that its feet stand at x, y: at 100, 150 the head of `stand` lies at 100,
  // 88.
  const moved = ([dx, dy]: Point): Point => [x + dx, y + dy];
  const limb = (points: readonly Point[], more: string) => stroke(points.map(moved), more);
  const [hx, hy] = moved(head);
  // SVG paints in this order, so the head covers the ends of raised arms. It turns about its
  // lowest point, 9 below its centre, where the neck would be. `pathLength="1"` lets a style treat
  // each limb as one unit long, whatever its real length.
  return [
    `<g class="fig fig--${pose} fig--${mood}" ${originStyle(x, y)}>`,
    ...body.map((points) => limb(points, 'class="limbs" pathLength="1"')),
    left ? limb([SHOULDER, ...left], 'class="arm-l"') : '',
    right ? limb([SHOULDER, ...right], `class="arm arm--${pose}" ${originStyle(...moved(SHOULDER))}`) : '',
    `<g class="head" ${originStyle(hx, hy + 9)}><circle cx="${hx}" cy="${hy}" r="9"/>${face(hx, hy, mood)}</g></g>`,
  ].join('');
}

/** Six sails, 888 wide and 708 high. */
export function shipMark(): string {
  const sails = [
    'M431 0v352L150 458z',
    'M457 0v352l281 106z',
    'M431 388 205 473Q322 528 431 708z',
    'M205 473 0 550Q295 570 431 708 322 528 205 473z',
    'M457 388l226 85Q566 528 457 708z',
    'M683 473l205 77Q593 570 457 708 566 528 683 473z',
  ];
  // The class goes by place in the list, so moving or inserting a sail changes the look of those
  // after it.
  return sails.map((d, i) => `<path class="${i % 2 ? 'sail2' : 'sail'}" d="${d}"/>`).join('');
}
