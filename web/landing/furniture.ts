// What stands around the figure in more than one drawing.
import { block, originStyle, stroke } from './figure.ts';

export const range = (length: number): number[] => Array.from({ length }, (_, i) => i);

export const SOFT = 'class="soft"';

export const turned = (by: number, x: number, y: number, inner: string): string =>
  `<g transform="rotate(${by} ${x} ${y})">${inner}</g>`;

/** A straight arrow to the right, in the colour of the text. */
export const arrow = (
  from: number,
  to: number,
  y: number,
  head: number,
  width: number,
  opacity = 0.5,
): string =>
  `<path class="nudge" stroke-width="${width}" opacity="${opacity}" d="M${from} ${y}H${to}m${-head} ${-head}l${head} ${head}l${-head} ${head}"/>`;

export const chair = (): string =>
  stroke([
    [76, 150],
    [76, 130],
    [104, 130],
  ]);
export const table = (): string => '<path d="M118 112h96M128 112v38M204 112v38"/>';
export const bowl = (): string =>
  '<path class="soft edged" stroke-width="2.5" d="M148 100h36q-2 12-18 12t-18-12z"/>';

/** What is said, with the place where it is still being thought of. */
export const speech = (): string =>
  `${block(62, 34, 76, 36, 14)}<path class="card" d="M76 69l-6 13l20-13"/>${[84, 100, 116].map((x, i) => `<circle class="bar dot dot--${i}" cx="${x}" cy="52" r="4"/>`).join('')}`;

export function wheel(): string {
  const spokes = [0, 60, 120].map((by) => turned(by, 158, 96, '<path d="M124 96h68"/>')).join('');
  return `<path d="M158 122v28"/><g class="wheel" ${originStyle(158, 96)}><circle cx="158" cy="96" r="24"/><circle cx="158" cy="96" r="5"/>${spokes}</g>`;
}

export const bell = (): string =>
  `${block(102, 100, 20, 10, 5, 'class="warm"')}<g class="ring" ${originStyle(178, 36)}><path d="M178 34v6M166 68q0-28 12-28t12 28M162 68h32"/><circle class="bar" cx="178" cy="74" r="3"/></g>`;

export const bed = (): string =>
  `${block(42, 96, 10, 40, 4)}${block(46, 124, 160, 12, 4)}<path d="M52 136v14M200 136v14"/><ellipse class="card" cx="74" cy="118" rx="16" ry="7"/>`;
export const blanket = (): string => block(88, 106, 110, 20, 8, SOFT);
export const moon = (): string =>
  '<path class="moon glow" d="M206 26a16 16 0 1 0 10 26a13 13 0 0 1-10-26z"/>';

export const steam = (height: number, y: number, ...across: number[]): string =>
  across
    .map((x, i) => {
      const half = height / 2;
      return `<path class="steam steam--${i}" stroke-width="2" opacity=".5" d="M${x} ${y}q4 ${-half / 2} 0 ${-half}q-4 ${-half / 2} 0 ${-half}"/>`;
    })
    .join('');
