// The opening of the story page: what lies on the scene and when each part moves. The build draws every part as it
// stands at the end, so that the page is whole without scripts; the script plays the way there.

export const LENGTH = 16_300;

/**
 * Times are milliseconds from the start of the opening and must rise within a list, as the browser
 * rejects keyframe offsets that go back. The easing shapes the way from this stop to the next, not
 * the way into it.
 */
export interface Stop {
  at: number;
  opacity?: number;
  transform?: string;
  backgroundColor?: string;
  easing?: string;
}

type Card = readonly [label: string, x: number, y: number, width: number, tilt: number];
export const CARDS: readonly Card[] = [
  ['Essay, due Friday', 596, 438, 168, -4],
  ['12 lecture videos', 840, 440, 158, 5],
  ['Exam on 15 Dec', 610, 398, 146, 7],
  ['Reply to tutor', 850, 402, 138, -7],
  ['Group project', 600, 360, 138, -10],
  ['Laundry', 902, 364, 104, 9],
  ['Gym', 680, 324, 76, 6],
  ['Call mum back', 846, 326, 140, -5],
];
/**
 * The first member is an index into CARDS, so reordering the cards moves the badges to other ones.
 * The keys in STOPS use the badge's own place instead: badge3 belongs to card 7.
 */
export const BADGES: readonly (readonly [card: number, text: string, colour: string])[] = [
  [0, 'Overdue', '#E5A43B'],
  [2, 'Delayed', '#E3B341'],
  [3, 'Missed', '#E5706B'],
  [7, 'Not started', '#AEB9C6'],
];
export const CHIPS: readonly (readonly [text: string, x: number, y: number, width: number])[] = [
  ['Skipped lunch', 548, 300, 118],
  ['Slept 4 hours', 950, 282, 114],
  ['Meds?', 640, 250, 66],
  ['4th coffee', 858, 240, 98],
];
/**
 * The point on the ship where the cards shrink away, in the same units as the cards' x and y.
 */
const DOCK = { x: 580, y: 470 };

/**
 * The shift comes first in the transform, so a rotation or scale after it does not bend the
 * direction of the move.
 */
const move = (x: number, y: number, more = '') => `translate(${x}px, ${y}px)${more && ` ${more}`}`;
const fade = (...stops: readonly (readonly [at: number, opacity: number])[]): Stop[] =>
  stops.map(([at, opacity]) => ({ at, opacity }));
const pop = (from: number): Stop[] => [
  { at: from, transform: 'scale(0)', opacity: 0 },
  { at: from + 220, transform: 'scale(1.2)', opacity: 1 },
  { at: from + 380, transform: 'scale(1)', opacity: 1 },
];
/**
 * With an until, the caption takes 400 ms more to go. The captions are spaced for that: cap1
 * starts to leave at 4400 and capai comes at 4800, when it is gone. Without one it stays, as cap3
 * does.
 */
const caption = (from: number, until?: number): Stop[] => [
  { at: from, opacity: 0, transform: move(0, 10) },
  { at: from + 500, opacity: 1, transform: move(0, 0) },
  ...(until
    ? [
        { at: until, opacity: 1, transform: move(0, 0) },
        { at: until + 400, opacity: 0, transform: move(0, -8) },
      ]
    : []),
];

const FALL = 'cubic-bezier(.5,0,.9,.5)';
const SAIL = 'cubic-bezier(.45,0,.4,1)';

/**
 * The keys are the names parts carry in data-tl, and startOpening looks them up there. Some
 * entries must change together: from 12,700 to 15,800 the ship moves 380 to the right, and person
 * goes from -170 to 210, also 380, with the same easing, so the two sail as one.
 */
export const STOPS: Readonly<Record<string, readonly Stop[]>> = {
  ...Object.fromEntries(
    CARDS.map(([, x, y, width, tilt], i) => {
      // Cards fall 330 ms apart: the first starts at 300, the last at 2610 and rests at 3310. Its
      // badge pops at 4040, after it has landed.
      const from = 300 + 330 * i;
      const rest = { transform: move(0, 0, `rotate(${tilt}deg)`), opacity: 1 };
      // Takes the card's centre to DOCK. The first card is 168 wide at 596, 438, so its centre is
      // 680, 455 and the shift is -100, 15. The 17 is the distance from a card's y to its centre.
      const hold = move(DOCK.x - (x + width / 2), DOCK.y - (y + 17), 'rotate(0deg) scale(.12)');
      return [
        `card${i}`,
        [
          { at: from, transform: move(0, -720, `rotate(${-3 * tilt}deg)`), opacity: 1, easing: FALL },
          { at: from + 520, transform: move(0, 10, `rotate(${tilt}deg)`), opacity: 1, easing: 'ease-out' },
          { at: from + 700, ...rest },
          { at: 10_800 + 60 * i, ...rest, easing: 'cubic-bezier(.6,0,.4,1)' },
          { at: 11_600 + 60 * i, transform: hold, opacity: 0 },
        ],
      ];
    }),
  ),
  ...Object.fromEntries(
    BADGES.map((_, k) => [
      `badge${k}`,
      [
        ...pop(3200 + 280 * k),
        { at: 10_700, transform: 'scale(1)', opacity: 1 },
        { at: 11_100, transform: 'scale(.6)', opacity: 0 },
      ],
    ]),
  ),
  ...Object.fromEntries(
    CHIPS.map((_, k) => [
      `chip${k}`,
      [
        { at: 1800 + 450 * k, transform: move(0, 12), opacity: 0 },
        { at: 2200 + 450 * k, transform: move(0, 0), opacity: 1 },
        { at: 4400, transform: move(0, 0), opacity: 1 },
        { at: 4800, transform: move(0, -24), opacity: 0 },
      ],
    ]),
  ),
  story: [
    { at: 7600, backgroundColor: '#2A333F' },
    { at: 10_000, backgroundColor: '#13283A' },
  ],
  night: fade([7600, 0], [10_000, 1]),
  nightsea: fade([7600, 0], [10_000, 1]),
  storm: fade([7400, 1], [9600, 0]),
  stars: fade([8600, 0], [10_600, 1]),
  ship: [
    { at: 7400, transform: move(-900, 0) },
    { at: 10_400, transform: move(0, 0), easing: 'cubic-bezier(.45,0,.2,1)' },
    { at: 12_700, transform: move(0, 0), easing: SAIL },
    { at: 15_800, transform: move(380, 0) },
  ],
  wake: fade([7500, 0], [8000, 1], [10_100, 1], [10_500, 0], [12_700, 0], [13_200, 1]),
  person: [
    { at: 11_500, transform: move(0, 0), easing: 'ease-out' },
    { at: 11_950, transform: move(-90, -46), easing: 'ease-in' },
    { at: 12_400, transform: move(-170, -18) },
    { at: 12_700, transform: move(-170, -18), easing: SAIL },
    { at: 15_800, transform: move(210, -18) },
  ],
  sad: fade([11_500, 1], [11_900, 0]),
  happy: fade([11_500, 0], [11_900, 1]),
  today: [
    { at: 13_000, transform: move(0, 20), opacity: 0 },
    { at: 13_700, transform: move(0, 0), opacity: 1 },
  ],
  cap1: caption(200, 4400),
  chat: [
    { at: 4800, transform: move(0, 20), opacity: 0 },
    { at: 5300, transform: move(0, 0), opacity: 1 },
    { at: 7200, transform: move(0, 0, 'rotate(0deg)'), opacity: 1, easing: 'ease-in' },
    { at: 8000, transform: move(0, 160, 'rotate(10deg)'), opacity: 0 },
  ],
  ...Object.fromEntries([0, 1, 2].map((i) => [`row${i}`, fade([5400 + 220 * i, 0], [5650 + 220 * i, 1])])),
  strike: fade([6300, 0], [6500, 1]),
  old: pop(6400),
  capai: caption(4800, 7200),
  cap2: caption(7600, 11_100),
  cap3: caption(11_500),
};

/** How a part stands when the story is over. */
export function lastStyle(name: string): string {
  // An unknown name gives an empty style. Opacity is compared with undefined because 0 counts: the
  // cards end at opacity 0, and a plain truth test would leave them visible on the page without
  // scripts.
  const { opacity, transform, backgroundColor } = STOPS[name]?.at(-1) ?? { at: 0 };
  return [
    opacity !== undefined && `opacity:${opacity}`,
    transform && `transform:${transform}`,
    backgroundColor && `background-color:${backgroundColor}`,
  ]
    .filter(Boolean)
    .join(';');
}
