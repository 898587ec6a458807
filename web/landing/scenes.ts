// The scenes of the front page, each drawn the same way every time.
import {
  block,
  clockFace,
  figure,
  groundLine,
  originStyle,
  shipMark,
  startButton,
  textBar,
} from './figure.ts';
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
} from './furniture.ts';

/** Two short strokes that say: now. */
const alarm = (width: number, opacity: number, d: string) =>
  `<path class="flick" stroke-width="${width}" opacity="${opacity}" d="${d}"/>`;

function pile(): string {
  const cards = [
    [56, 132, 50, -6],
    [134, 134, 52, 5],
    [68, 116, 44, 10],
    [142, 118, 46, -9],
    [62, 98, 44, -8],
    [150, 96, 44, 7],
    [100, 60, 40, 4],
  ] as const;
  return cards
    .map(([x, y, w, by], i) => {
      const card = turned(by, x + w / 2, y + 8, block(x, y, w, 16, 4));
      return i === cards.length - 1 ? `<g class="wob" ${originStyle(x + w / 2, y + 8)}>${card}</g>` : card;
    })
    .join('');
}

function transition(): string {
  const piece = (x: number) => block(x, 50, 48, 26, 6, SOFT) + textBar(x + 10, 60, 28, 0.4);
  const middle = `<g class="swing" ${originStyle(128, 76)}>${turned(24, 128, 76, piece(80))}</g>`;
  return `${piece(26)}${middle}${piece(134)}<path stroke-width="2" opacity=".3" d="M20 84h170"/>`;
}

const week = () =>
  range(15)
    .map((i) => {
      const [column, row] = [i % 5, Math.floor(i / 5)];
      const kind = (column + row) % 3 ? 'soft' : 'fjord pop';
      const at = { x: 88 + 27 * column, y: 58 + 24 * row };
      return block(
        at.x,
        at.y,
        20,
        16,
        4,
        `class="${kind}" style="--i:${column + row};transform-origin:${at.x + 10}px ${at.y + 8}px"`,
      );
    })
    .join('');

const days = () =>
  range(21)
    .map((d) => {
      const kind = d >= 8 && d <= 11 ? 'warm pulse' : 'soft';
      const [x, y] = [96 + 19 * (d % 7), 66 + 24 * Math.floor(d / 7)];
      return `<circle class="${kind}" cx="${x}" cy="${y}" r="6" style="--i:${d - 8};transform-origin:${x}px ${y}px"/>`;
    })
    .join('');

const sleepers = () =>
  range(3)
    .map((k) => {
      const size = 6 + 2 * k;
      return `<path class="zz zz--${k}" stroke-width="2" d="M${70 + 10 * k} ${92 - 14 * k}h${size}l${-size} ${size}h${size}"/>`;
    })
    .join('');

export const VIGNETTES = {
  freeze: () =>
    `${groundLine()}${figure(70, 150, 'stand')}${block(116, 64, 96, 60, 10)}${textBar(130, 82, 56, 0.55)}${textBar(130, 98, 38)}<g class="bob"><path class="warm-line" stroke-width="3.4" d="M58 52q0-10 9-10t9 9q0 5-8 9v6"/><circle class="warm" cx="68" cy="73" r="2.2"/></g>${clockFace(196, 34, 15)}`,
  time: () =>
    `${groundLine()}${figure(64, 150, 'stand', 'sad')}${clockFace(160, 78, 40, 20)}${alarm(2.4, 0.5, 'M196 30l10-8M124 30l-10-8')}`,
  hungry: () =>
    `${groundLine()}${chair()}${figure(88, 150, 'sit', 'sad')}${table()}<ellipse class="card" cx="166" cy="108" rx="22" ry="5"/>${clockFace(196, 40, 14, 60)}`,
  pile: () => `${groundLine()}${figure(120, 150, 'hands', 'sad')}${pile()}`,
  break: () => `${groundLine()}${figure(204, 150, 'hands', 'sad')}${transition()}`,
  gap: () =>
    `${groundLine()}${figure(72, 150, 'ground', 'sad')}${block(128, 38, 88, 88, 10)}${block(129, 39, 86, 22, 9, SOFT)}<path opacity=".25" d="M150 82h44M150 98h30"/><path class="warm-line draw" pathLength="1" d="M146 112l52-56"/>`,
  go: () =>
    `${groundLine()}${figure(60, 150, 'stand', 'happy')}${textBar(176, 96, 44)}${startButton(166, 110, 64)}${arrow(84, 140, 122, 8, 2.5)}`,
  talk: () =>
    `${groundLine()}${figure(46, 150, 'reach', 'happy')}${speech()}${arrow(146, 168, 92, 6, 2.5)}${[30, 24, 18].map((w, i) => block(176, 56 + 30 * i, 54, 22, 6, SOFT) + textBar(184, 64 + 30 * i, w, 0.35)).join('')}`,
  steer: () =>
    `${groundLine()}<path class="flow" stroke-width="2.5" stroke-dasharray="10 8" opacity=".4" d="M18 38q30-20 60 0t60 0M60 62q30-20 60 0t60 0"/>${figure(112, 150, 'wheel', 'happy')}${wheel()}`,
  light: () =>
    `${groundLine()}${figure(70, 150, 'ground', 'happy')}${block(82, 122, 11, 13, 2)}${block(118, 96, 40, 13, 4, SOFT)}${block(140, 112, 40, 13, 4, SOFT)}${block(116, 128, 40, 13, 4, SOFT)}${arrow(164, 188, 102, 6, 2.4)}${block(194, 88, 34, 30, 8)}${textBar(202, 100, 18, 0.35)}`,
  eat: () =>
    `${groundLine()}${chair()}${figure(88, 150, 'sit', 'happy')}${table()}${bowl()}${steam(24, 94, 154, 166, 178)}`,
  aboard: () =>
    `<circle class="moon" cx="206" cy="34" r="12"/><g transform="translate(110 140)"><g class="ride"><g transform="translate(-80 -127) scale(.18)">${shipMark()}</g>${figure(40, -44, 'wave', 'happy')}</g></g><path class="sea swell" stroke-width="2.5" stroke-dasharray="14 6" d="M10 150${'q10-6 20 0t20 0'.repeat(5)}q10-6 20 0"/>`,
  back: () =>
    `${groundLine()}${figure(70, 150, 'wave', 'happy')}${block(118, 118, 40, 13, 4, SOFT)}${startButton(168, 112)}${arrow(96, 112, 124, 5, 2.4)}`,
  focus: () =>
    `${groundLine()}${block(40, 104, 64, 8, 3)}<path d="M48 112v38M96 112v38"/>${figure(140, 150, 'reach')}${clockFace(190, 52, 22, -40)}${alarm(2.2, 0.4, 'M214 30l8-6M166 30l-8-6')}`,
  door: () =>
    `${groundLine()}${figure(80, 150, 'wave', 'happy')}${block(130, 40, 64, 110, 6)}${block(138, 48, 48, 102, 3, SOFT)}<g class="swing" ${originStyle(138, 99)}><path class="fjord" d="M138 48l26 8v86l-26 8z"/><circle class="warm" cx="158" cy="100" r="2.6"/></g>`,
  now: () =>
    `${groundLine()}${figure(52, 150, 'wave', 'happy')}${block(96, 44, 128, 84, 12)}${textBar(110, 60, 30)}${textBar(110, 76, 76, 0.6)}${startButton(110, 94, 58)}${textBar(186, 103, 26)}`,
  later: () =>
    `${groundLine()}${figure(52, 150, 'stand')}${block(96, 30, 128, 104, 12)}${block(108, 42, 104, 22, 6, SOFT)}${textBar(116, 50, 56, 0.45)}${[80, 104].map((y) => block(108, y, 104, 18, 6) + textBar(116, y + 6, 46)).join('')}<path class="nudge-y" stroke-width="2.4" opacity=".55" d="M218 54q16 20 0 40m1-8l-1 8l8-1"/>`,
  goal: () =>
    `${groundLine()}${figure(46, 150, 'reach', 'happy')}${[132, 116, 100, 84].map((y, i) => block(88 + 28 * i, y, 26, 150 - y, 4, `class="soft grow grow--${i}" ${originStyle(101 + 28 * i, 150)}`)).join('')}<path d="M196 40v110"/><path class="warm flag" ${originStyle(196, 50)} d="M196 40h30l-8 10l8 10h-30z"/>`,
  week: () =>
    `${groundLine()}${figure(40, 150, 'reach', 'happy')}${block(76, 26, 150, 112, 12)}${block(77, 27, 148, 20, 11, SOFT)}${week()}`,
  meds: () => `${groundLine()}${figure(84, 150, 'reach', 'happy')}${bell()}`,
  sleep: () => `${groundLine()}${bed()}${figure(108, 119, 'lie', 'sleep')}${blanket()}${moon()}${sleepers()}`,
  rest: () =>
    `${groundLine()}${chair()}${figure(88, 150, 'sit', 'happy')}<path d="M120 112h70M130 112v38M180 112v38"/><path class="soft edged" stroke-width="2.4" d="M144 98h20v14h-20zM164 102q8 0 8 6t-8 6"/>${steam(20, 94, 150, 158)}${clockFace(206, 40, 14, -30)}`,
  cycle: () =>
    `${groundLine()}${figure(40, 150, 'stand', 'happy')}${block(80, 26, 146, 112, 12)}${block(81, 27, 144, 20, 11, SOFT)}${days()}`,
} satisfies Record<string, () => string>;

export type Scene = keyof typeof VIGNETTES;

/** One picture. It says nothing that the words beside it don't say. */
export const vignette = (scene: Scene, more = ''): string =>
  `<svg class="vig${more && ` ${more}`}" viewBox="0 0 240 170" aria-hidden="true" focusable="false">${VIGNETTES[scene]()}</svg>`;
