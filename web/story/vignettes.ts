// The story page's drawings. They have words in them, and what moves in one tells what happens: each plays for a moment
// when it comes into view and ends as it stands here.
import { block, clockFace, figure, groundLine, originStyle, shipMark } from '../landing/figure.ts';
import {
  arrow,
  bed,
  bell,
  blanket,
  bowl,
  chair,
  moon,
  range,
  SOFT,
  speech,
  steam,
  table,
  turned,
  wheel,
} from '../landing/furniture.ts';

/**
 * The extra attributes are joined straight onto the closing quote of y, so they must begin with a
 * space, as BOLD and CENTRE do.
 */
const say = (x: number, y: number, said: string, more = '') =>
  `<text x="${x}" y="${y}"${more}>${said}</text>`;
const BOLD = ' class="t"';
const CENTRE = ' text-anchor="middle"';
/**
 * Gives a whole style attribute, so the element may not have another one. More declarations go in
 * through the second argument and begin with a semicolon, as in the falling cards of pile.
 */
const later = (seconds: number, more = '') => ` style="animation-delay:${seconds}s${more}"`;

/** A pill with "Start" on it. */
const start = (x: number, y: number, width: number, height: number, look = '') =>
  `<g class="a-glow">${block(x, y, width, height, height / 2, 'class="warm"')}${say(x + width / 2, y + height / 2 + 4, 'Start', `${CENTRE} class="on-warm${look}"`)}</g>`;

/** Something puzzling over a head. */
const question = (x: number, y: number, size: number) =>
  say(x, y, '?', `${CENTRE} class="ask a-pulse" style="font-size:${size}px"`);

const clock = (x: number, y: number, radius: number, minute: number, hour: number) =>
  clockFace(x, y, radius, 0, [minute, hour]);

type Card = readonly [x: number, y: number, width: number, tilt: number];
const HEAP: readonly Card[] = [
  [56, 132, 50, -6],
  [134, 134, 52, 5],
  [68, 116, 44, 10],
  [142, 118, 46, -9],
];
const FALLING: readonly Card[] = [
  [62, 100, 44, -8],
  [150, 98, 44, 7],
  [100, 63, 40, 4],
];
/**
 * The cards in the heap are turned about their own centre: the first, 50 wide at 56, 132, turns
 * about 81, 140. The falling ones carry their tilt as --r for the stylesheet instead, and start
 * 0.7 s apart.
 */
const pile = () =>
  HEAP.map(([x, y, w, by]) => turned(by, x + w / 2, y + 8, block(x, y, w, 16, 4))).join('') +
  FALLING.map(([x, y, w, by], i) =>
    block(x, y, w, 15, 4, `class="card a-drop"${later(0.7 * i, `;--r:${by}deg`)}`),
  ).join('');

const hours = () => {
  const hour = (x: number, said: string) =>
    block(x, 50, 48, 26, 6, SOFT) + say(x + 24, 67, said, `${CENTRE} class="ink"`);
  // The topple turns about 128, 76, the lower right corner of the 11:00 block (80 + 48 and 50 +
  // 26). Move the block and this point has to move with it.
  return `${hour(26, '9:00')}<g class="a-topple" ${originStyle(128, 76)}>${hour(80, '11:00')}</g>${hour(134, '14:00')}`;
};

const away = () =>
  [
    [118, 96],
    [132, 112],
    [116, 128],
  ]
    .map(([x, y], i) => block(x as number, y as number, 40, 13, 4, `class="soft a-away"${later(0.6 * i)}`))
    .join('');

/**
 * Rows are 22 apart, so the tenth starts at 228, far below the window that them clips at 141. That
 * surplus gives the scroll something to bring in. The remainder varies the bars between 54 and 77
 * wide, which keeps them inside the window.
 */
const list = () =>
  range(10)
    .map(
      (i) =>
        `${block(116, 30 + 22 * i, 10, 10, 2, 'stroke-width="1.6"')}${block(134, 32 + 22 * i, 54 + ((13 * i) % 24), 6, 3, 'class="bar" opacity=".25"')}`,
    )
    .join('');

/**
 * A pill is as wide as its words: 6 for each letter plus 14, so 9:00 Essay with 10 letters gets
 * 74. The text starts 7 in from the left edge, half of that 14.
 */
const answers = () =>
  ['9:00 Essay', '11:00 Videos', '13:00 Gym']
    .map((said, i) => {
      const y = 70 + 22 * i;
      return `<g class="a-pop"${later(0.35 * i)}>${block(78, y - 14, 6 * said.length + 14, 20, 6, SOFT)}${say(85, y, said, ' class="ink"')}</g>`;
    })
    .join('');

const steps = () =>
  [30, 24, 18]
    .map((w, i) => {
      const y = 56 + 30 * i;
      return `<g class="a-pop"${later(0.35 * i)}>${block(176, y, 54, 22, 6, SOFT)}${block(184, y + 8, w, 6, 3, 'class="bar" opacity=".35"')}</g>`;
    })
    .join('');

/**
 * Two curves of 60 each, one bending up and one down, so a gust from 18 ends at 138 at the same
 * height.
 */
const gust = (x: number, y: number) => `M${x} ${y}q30-10 60 0q30 10 60 0`;

/**
 * Each entry is a function, so a drawing is only built when asked for. The satisfies checks every
 * entry yet keeps the exact keys, which makes Drawing a list of names instead of any string.
 * Figures on the ground stand at y 150.
 */
const VIG = {
  freeze: () =>
    `${figure(70, 150, 'stand')}${block(116, 64, 96, 60, 10)}${say(164, 92, 'Essay', `${CENTRE}${BOLD}`)}${say(164, 110, 'due Friday', CENTRE)}${question(64, 70, 26)}${clock(196, 34, 15, 10, 6)}`,
  pile: () => `${figure(120, 150, 'hands', 'sad')}${pile()}`,
  break: () =>
    `${figure(204, 150, 'hands', 'sad')}<path stroke-width="2" opacity=".3" d="M20 84h170"/>${hours()}`,
  // The three numbers lie on the same spot and take turns, 1.2 s apart. The last has a class of
  // its own, so that the stylesheet can treat it differently.
  gap: () =>
    `${figure(72, 150, 'ground', 'sad')}${block(128, 38, 88, 88, 10)}${block(129, 39, 86, 22, 9, SOFT)}${say(172, 54, 'days since', CENTRE)}${['1', '4', '9'].map((n, i) => say(172, 106, n, `${CENTRE} class="days a-flip${i === 2 ? ' a-flip--last' : ''}"${later(1.2 * i)}`)).join('')}`,
  talk: () => `${figure(46, 150, 'reach', 'happy')}${speech()}${arrow(146, 168, 92, 6, 2.5, 1)}${steps()}`,
  go: () =>
    `${say(198, 102, 'next step', CENTRE)}${start(166, 110, 64, 30, ' big')}<g class="a-walk">${figure(60, 150, 'stand', 'happy')}</g>`,
  steer: () =>
    `<path class="a-gust" d="${gust(18, 38)}"/><path class="a-gust"${later(0.4)} d="${gust(60, 62)}"/>${figure(112, 150, 'wheel', 'happy')}${wheel()}`,
  eat: () =>
    `${chair()}<path d="M74 130v-30"/>${figure(88, 150, 'sit', 'happy')}${table()}${bowl()}${steam(24, 98, 154, 166, 178)}`,
  meds: () => `${figure(84, 150, 'reach', 'happy')}${bell()}${say(178, 98, '08:00', CENTRE)}`,
  // The style is written out here because later cannot put a font size in front of its delay, and
  // a second style attribute would be ignored. Each letter is 12 further right, 12 higher and 3 px
  // larger.
  sleep: () =>
    `${bed()}${figure(108, 119, 'lie', 'sleep')}${blanket()}${moon()}${['z', 'z', 'Z'].map((z, k) => say(98 + 12 * k, 92 - 12 * k, z, ` class="t a-zz" style="font-size:${13 + 3 * k}px;animation-delay:${0.8 * k}s"`)).join('')}`,
  light: () =>
    `${figure(70, 150, 'ground', 'happy')}${block(82, 122, 11, 13, 2)}${block(184, 38, 44, 24, 12)}${say(206, 54, 'Thu', CENTRE)}${away()}`,
  // The clip sits on the outer group and the scroll on the inner one, so the window stays still
  // while the list moves. Its id counts for the whole page, so this drawing should appear there
  // once.
  them: () =>
    `${figure(56, 150, 'hands', 'sad')}${block(104, 18, 118, 124, 10)}<clipPath id="them-list"><rect x="105" y="19" width="116" height="122" rx="9"/></clipPath><g clip-path="url(#them-list)"><g class="a-scroll">${list()}</g></g>`,
  us: () =>
    `${figure(60, 150, 'wave', 'happy')}${block(106, 52, 116, 74, 12)}${say(120, 72, 'Now')}${say(120, 91, 'Stats essay', BOLD)}${start(120, 100, 54, 18)}${say(210, 113, '35 min', ' text-anchor="end"')}`,
  aiask: () =>
    `${figure(42, 150, 'reach')}${block(66, 16, 164, 126, 12)}${block(150, 26, 70, 20, 10, 'class="dark"')}${say(185, 40, 'Plan my day', `${CENTRE} class="on-dark"`)}${answers()}`,
  // As in hours, the topple turns about the block's lower right corner: 22 + 88 and 68 + 20.
  aimove: () =>
    `${figure(186, 150, 'hands', 'sad')}${block(14, 30, 128, 104, 12)}${say(26, 58, '9:00 Essay')}<g class="a-topple a-topple--far" ${originStyle(110, 88)}>${block(22, 68, 88, 20, 6, SOFT)}${say(28, 82, '11:00 Videos', ' class="ink"')}</g>${say(26, 112, '13:00 Gym')}<g class="a-pulse">${block(66, 18, 70, 20, 10, 'class="late"')}${say(101, 32, 'Out of date', `${CENTRE} class="on-warm"`)}</g><g class="fast">${clock(180, 40, 17, 11, 7)}</g>`,
  aiwait: () =>
    `${figure(46, 150, 'stand', 'sad')}${block(76, 22, 154, 116, 12)}${say(153, 70, 'Ask me anything', CENTRE)}${block(86, 104, 134, 24, 12, 'stroke-width="1.5" opacity=".35"')}${say(96, 120, 'Explain it all again…')}<path class="a-type" stroke-width="2" d="M211 109v14"/>${question(40, 70, 24)}`,
  aisail: () =>
    `${figure(46, 150, 'wave', 'happy')}${block(78, 20, 150, 112, 12)}${say(90, 40, 'Replanned 11:40')}${say(90, 60, 'Now: Stats essay', BOLD)}${start(90, 68, 54, 20)}${say(216, 82, '35 min', ' text-anchor="end"')}<circle class="calm" cx="94" cy="104" r="4"/>${say(104, 108, '12:30 Lunch')}<circle class="dark" cx="94" cy="122" r="4"/>${say(104, 126, 'Videos after')}`,
  // The figure is inside the bobbing group with the ship, so both rise and fall together while the
  // waves stay put.
  aboard: () =>
    `<g transform="translate(110 140)"><g class="a-bob"><g transform="translate(-80 -127) scale(.18)">${shipMark()}</g>${figure(40, -44, 'wave', 'happy')}</g></g><path class="waves" d="M10 150${'q20-6 40 0q20 6 40 0'.repeat(3)}"/>`,
} satisfies Record<string, () => string>;
export type Drawing = keyof typeof VIG;

/**
 * Hidden from screen readers, words and all, so what a drawing says must also stand in the text
 * beside it. Only aboard goes without the ground line, as it has waves.
 */
export const drawing = (name: Drawing): string =>
  `<svg class="vig" viewBox="0 0 240 170" aria-hidden="true" focusable="false">${name === 'aboard' ? '' : groundLine()}${VIG[name]()}</svg>`;
