// What the drawings of "Your life" share: their colours, and the shapes that return. A thing is drawn around its foot:
// 0,0 is the middle of its base, and up is negative.
import type { LIFE_FINISHES } from '../core/records/life.ts';
import { disc, oval, path, points, rect, stroke } from '../harbour/ink.ts';

export type Finish = (typeof LIFE_FINISHES)[number];

/** Draws a thing in a finish: its main colour, and a deeper one for trims and legs. */
export type Art = (c: string, d: string) => string;

export const LIFE_FIN: Readonly<Record<Finish, { c: string; d: string }>> = {
  coral: { c: 'oklch(0.66 0.14 32)', d: 'oklch(0.50 0.13 30)' },
  navy: { c: 'oklch(0.40 0.08 255)', d: 'oklch(0.30 0.07 255)' },
  teal: { c: 'oklch(0.62 0.10 195)', d: 'oklch(0.47 0.09 195)' },
  sage: { c: 'oklch(0.68 0.08 145)', d: 'oklch(0.52 0.08 145)' },
  ochre: { c: 'oklch(0.76 0.13 82)', d: 'oklch(0.60 0.12 76)' },
  violet: { c: 'oklch(0.58 0.14 300)', d: 'oklch(0.44 0.13 300)' },
  rose: { c: 'oklch(0.72 0.11 355)', d: 'oklch(0.56 0.12 355)' },
  slate: { c: 'oklch(0.58 0.02 250)', d: 'oklch(0.42 0.02 250)' },
};

export const LK = {
  ink: 'oklch(0.28 0.03 245)',
  wood: 'oklch(0.50 0.07 60)',
  dark: 'oklch(0.36 0.05 55)',
  leaf: 'oklch(0.60 0.12 146)',
  leaf2: 'oklch(0.50 0.11 150)',
  stone: 'oklch(0.74 0.01 250)',
  glass: 'oklch(0.88 0.04 215)',
  water: 'oklch(0.64 0.08 228)',
  white: 'oklch(0.97 0.005 250)',
  metal: 'oklch(0.64 0.01 250)',
  tyre: 'oklch(0.24 0.01 250)',
  soil: 'oklch(0.44 0.05 55)',
  bloom: 'oklch(0.80 0.13 82)',
  fruit: 'oklch(0.62 0.17 28)',
  lamp: 'oklch(0.88 0.12 90)',
} as const;

/** Round spots of one size, at "x y x y". */
export const dots = (at: string, colour: string, size: number): string =>
  stroke(
    points(at)
      .map(([x, y]) => `M${x} ${y}h0`)
      .join(''),
    colour,
    size,
  );

/** Light on a surface, and the side that lies away from it. */
export const lit = (d: string, opacity = 0.25): string => path(d, LK.white, { opacity });
export const shaded = (d: string, opacity = 0.18): string => path(d, LK.ink, { opacity });

/** What holds a thing to the ground it stands on. */
export const shadow = (half: number, x = 0): string => oval(x, 0, half, 1.8, LK.ink, { opacity: 0.2 });

/** The line of light where a hull lies in the water. */
export const wash = (half: number): string =>
  stroke(`M${-half} .8q${half / 2} 1.6 ${half} 0t${half} 0`, LK.white, 1.2, { opacity: 0.6 });

/** The light around a lamp. */
export const glow = (x: number, y: number, r: number): string => disc(x, y, r, LK.lamp, { opacity: 0.28 });

export const lWheel = (x: number, y: number, r = 5): string =>
  disc(x, y, r, LK.tyre) + disc(x, y, Number((r * 0.42).toFixed(2)), LK.metal);

export const lTree = (s = 1, f: string = LK.leaf): string =>
  rect(-2 * s, -22 * s, 4 * s, 22 * s, LK.dark) +
  disc(0, -30 * s, 13 * s, f) +
  disc(-8 * s, -24 * s, 8 * s, LK.leaf2) +
  disc(8 * s, -25 * s, 8 * s, f);

/** The runs of windscreen and rear window, and how high it stands. */
export type Roof = readonly [a: number, b: number, k: number];

/** Seen from the side, with its bonnet to the left. */
export function lCar(
  c: string,
  d: string,
  L: number,
  H: number,
  r0: number,
  r1: number,
  [a, b, k]: Roof,
  w = 5,
): string {
  const left = -L / 2;
  return (
    path(
      `M${left} ${-(w + 2)}v${4 - H}q0-4 4-4h${r0}l${a} ${-k}h${r1}l${b} ${k}h${L - r0 - r1 - a - b - 8}q4 0 4 4v${H - 4}z`,
      c,
    ) +
    path(`M${left + r0 + 5} ${-(w + H - 2)}l${a - 1} ${2 - k}h${r1 - 2}l${b - 1} ${k - 2}z`, LK.glass) +
    rect(left, -w - 4, L, 3, d) +
    lWheel(left + 10, 1 - w, w) +
    lWheel(L / 2 - 10, 1 - w, w)
  );
}

export const lHull = (c: string, d: string, L: number, H: number): string =>
  path(`M${-L / 2} ${-H}h${L}L${Number((0.38 * L).toFixed(2))} 0h${-Number((0.76 * L).toFixed(2))}z`, c) +
  rect(-L / 2, -H, L, 2.5, d);
