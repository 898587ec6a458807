// The story page's own drawings, with a few words in them. The others are those of the front page.
import { block, clockFace, figure, groundLine } from '../landing/figure.ts';

const say = (x: number, y: number, said: string, more = '') =>
  `<text x="${x}" y="${y}"${more}>${said}</text>`;
const BOLD = ' class="t"';
const CENTRE = ' text-anchor="middle"';
const SOFT = 'class="soft"';
const start = (x: number, y: number) =>
  `${block(x, y, 54, 20, 10, 'class="warm"')}${say(x + 27, y + 14, 'Start', `${CENTRE} class="on-warm"`)}`;

const list = () =>
  [0, 1, 2, 3, 4]
    .map(
      (i) =>
        `${block(116, 30 + 22 * i, 10, 10, 2, 'stroke-width="1.6"')}${block(134, 32 + 22 * i, 54 + ((13 * i) % 24), 6, 3, 'class="bar" opacity=".25"')}`,
    )
    .join('');

export const DRAWINGS = {
  them: () => `${groundLine()}${figure(56, 150, 'hands', 'sad')}${block(104, 18, 118, 124, 10)}${list()}`,
  us: () =>
    `${groundLine()}${figure(60, 150, 'wave', 'happy')}${block(106, 52, 116, 74, 12)}${say(120, 72, 'Now')}${say(120, 91, 'Stats essay', BOLD)}${start(120, 99)}${say(210, 113, '35 min', ' text-anchor="end"')}`,
  aiask: () =>
    `${groundLine()}${figure(42, 150, 'reach')}${block(66, 16, 164, 126, 12)}${block(140, 26, 82, 20, 10, 'class="fjord"')}${say(181, 40, 'Plan my day', `${CENTRE} class="on-dark"`)}${['9:00 Essay', '11:00 Videos', '13:00 Gym'].map((said, i) => block(78, 56 + 26 * i, 88, 20, 6, SOFT) + say(85, 70 + 26 * i, said)).join('')}`,
  aimove: () =>
    `${groundLine()}${figure(186, 150, 'hands', 'sad')}${block(14, 30, 128, 104, 12)}${say(26, 58, '9:00 Essay')}<g transform="rotate(14 66 78)">${block(22, 68, 88, 20, 6, SOFT)}${say(28, 82, '11:00 Videos')}</g>${say(26, 118, '13:00 Gym')}${block(66, 18, 76, 20, 10, 'class="warm"')}${say(104, 32, 'Out of date', `${CENTRE} class="on-warm"`)}${clockFace(180, 40, 17, 0)}`,
  aiwait: () =>
    `${groundLine()}${figure(46, 150, 'stand', 'sad')}${block(76, 22, 154, 116, 12)}${say(153, 70, 'Ask me anything', CENTRE)}${block(86, 104, 134, 24, 12, 'stroke-width="1.5" opacity=".35"')}${say(96, 120, 'Explain it all again…')}`,
  aisail: () =>
    `${groundLine()}${figure(46, 150, 'wave', 'happy')}${block(78, 20, 150, 112, 12)}${say(90, 40, 'Replanned 11:40')}${say(90, 60, 'Now: Stats essay', BOLD)}${start(90, 68)}${say(216, 82, '35 min', ' text-anchor="end"')}${say(90, 108, '12:30 Lunch')}${say(90, 124, 'Videos after')}`,
} satisfies Record<string, () => string>;

export const drawing = (name: keyof typeof DRAWINGS): string =>
  `<svg class="vig" viewBox="0 0 240 170" aria-hidden="true" focusable="false">${DRAWINGS[name]()}</svg>`;
