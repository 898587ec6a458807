// The hand that draws both harbours: elements, mixed inks, and outlines grown from a fixed seed, so that the same
// hill carries the same trees on every device.
import { blendLch, lchText, readLch } from '../../lib/oklch.ts';

export type Attributes = Record<string, string | number | null | undefined>;

/** One element's markup. Values are the drawing's own numbers, colours and names: nothing typed comes here. */
export function stitchEl(tag: string, attrs: Attributes, content?: string | null): string {
  let out = `<${tag}`;
  for (const name in attrs) if (attrs[name] != null) out += ` ${name}="${attrs[name]}"`;
  return content == null ? `${out}/>` : `${out}>${content}</${tag}>`;
}

export const path = (d: string, fill: string, more?: Attributes): string =>
  stitchEl('path', { d, fill, ...more });
export const line = (d: string, stroke: string, width: number, more?: Attributes): string =>
  stitchEl('path', { d, stroke, 'stroke-width': width, fill: 'none', ...more });
export const rect = (
  x: number,
  y: number,
  width: number,
  height: number,
  fill: string,
  more?: Attributes,
): string => stitchEl('rect', { x, y, width, height, fill, ...more });
export const disc = (cx: number, cy: number, r: number, fill: string, more?: Attributes): string =>
  stitchEl('circle', { cx, cy, r, fill, ...more });

export const oval = (
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  fill: string,
  more?: Attributes,
): string => stitchEl('ellipse', { cx, cy, rx, ry, fill, ...more });
/** A line with round ends and joins. */
export const stroke = (d: string, colour: string, width = 2, more?: Attributes): string =>
  line(d, colour, width, { 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more });

/** An ink between two plain colours. */
export function tone(a: string, b: string, f: number): string {
  const [from, to] = [readLch(a), readLch(b)];
  return from && to ? lchText(blendLch(from, to, f)) : a;
}

/** Halves round up. */
export const tenth = (n: number): number => Math.round(n * 10) / 10;

/** A whole number held between two others; what is no number counts as 0. */
export const wholeWithin = (n: unknown, low: number, high: number): number =>
  Math.min(high, Math.max(low, Math.floor(Number(n) || 0)));

/** Drawn when it is first asked for, and kept. */
export function kept<T>(draw: () => T): () => T {
  let drawn: T | undefined;
  return () => (drawn ??= draw());
}

/** Numbers from 0 to 1, the same ones every time. */
export function randomFrom(seed: number): () => number {
  let s = seed;
  return () => {
    s = (s * 9301 + 49297) % 233280;
    return s / 233280;
  };
}

/** The same path in fewer letters. */
export const packed = (d: string): string =>
  d.replace(/(^|[^\d.])(-?)0\./g, '$1$2.').replace(/ (?=-)|(?<=[a-z]) /gi, '');

type InkPoint = readonly [x: number, y: number];

/** Points written one after another: "0 10 20 5" are two. */
export function points(text: string): InkPoint[] {
  const n = text.split(' ').map(Number);
  return n.flatMap((x, i): InkPoint[] => (i % 2 ? [] : [[x, n[i + 1] ?? 0]]));
}

/** A ridge through the given points, broken up the way rock is. */
export function ridge(through: readonly InkPoint[], rough: number, seed: number): InkPoint[] {
  const next = randomFrom(seed);
  let points = [...through];
  for (let pass = 0; pass < 3; pass++) {
    const finer: InkPoint[] = [];
    for (let i = 0; i < points.length - 1; i++) {
      const [a, b] = [points[i]!, points[i + 1]!];
      const lift = (next() - 0.5) * rough * (b[0] - a[0]);
      finer.push(a, [(a[0] + b[0]) / 2 + (next() - 0.5) * 0.3 * (b[0] - a[0]), (a[1] + b[1]) / 2 + lift]);
    }
    points = [...finer, points[points.length - 1]!];
  }
  return points;
}

/** A line through points, in steps of tenths: half the letters of the same in places. */
function trail(through: readonly InkPoint[]): string {
  let [x, y] = [0, 0];
  let d = '';
  for (const [px, py] of through) {
    const [dx, dy] = [Math.round(px * 10) - x, Math.round(py * 10) - y];
    [x, y] = [x + dx, y + dy];
    d += d ? ` ${dx / 10} ${dy / 10}` : `M${dx / 10} ${dy / 10}l`;
  }
  return d.replace('l ', 'l');
}

/** The ground below a line, down to `foot`. */
export const under = (top: readonly InkPoint[], foot: number): string =>
  `${trail(top)}V${foot}H${top[0]![0]}Z`;

/** How high a line stands, asked from left to right: it is walked along once. */
export function heights(line: readonly InkPoint[]): (x: number) => number {
  let i = 1;
  return (x) => {
    while (i < line.length && x > line[i]![0]) i++;
    const [a, b] = [line[i - 1]!, line[i]];
    return b ? a[1] + ((b[1] - a[1]) * (x - a[0])) / (b[0] - a[0] || 1) : a[1];
  };
}

/** The same with a wood on it: thick on the slopes, open in the saddles. */
export function wood(top: readonly InkPoint[], foot: number, tall: number, seed: number): string {
  const next = randomFrom(seed);
  const last = top[top.length - 1]!;
  const height = heights(top);
  const edge: InkPoint[] = [];
  for (let x = top[0]![0]; x < last[0]; ) {
    const thick = 0.5 + 0.5 * Math.sin(x / 31 + 1.2) + 0.25 * Math.sin(x / 7);
    const h = thick < 0.12 ? 0 : tall * (0.4 + next() * 0.6) * Math.min(1, 0.45 + thick * 0.6);
    const w = tall * (0.28 + next() * 0.3);
    const y = height(x);
    edge.push([x, y - h * 0.25]);
    if (h) edge.push([x + w / 2, y - h]);
    x += w;
  }
  return under([...edge, last], foot);
}

/** A spruce as part of a path: ragged tiers that widen downwards. */
export function spruce(x: number, foot: number, height: number, next: () => number): string {
  const tiers = height > 14 ? 5 : height > 7 ? 4 : 3;
  const half = height * (0.2 + next() * 0.06);
  const left: InkPoint[] = [];
  const right: InkPoint[] = [];
  for (let i = 1; i <= tiers; i++) {
    const y = foot - height + (height * 0.94 * i) / tiers;
    const w = (half * i) / tiers;
    const tuck = y - height * 0.04;
    left.unshift([x - w * 0.52, tuck], [x - w * (0.85 + next() * 0.3), y]);
    right.push([x + w * (0.85 + next() * 0.3), y], [x + w * 0.52, tuck]);
  }
  return `${trail([[x, foot - height], ...right, [x, foot], ...left])}Z`;
}

/** A streak on water, thin at both ends. */
export const streak = (x: number, y: number, long: number, thick: number): string =>
  `M${tenth(x)} ${tenth(y)}q${tenth(long / 2)} ${tenth(-thick)} ${tenth(long)} 0 ${tenth(-long / 2)} ${tenth(thick)} ${tenth(-long)} 0`;

/** Broken light on water: streaks around x that spread towards the viewer. */
export function glitter(
  x: number,
  top: number,
  foot: number,
  narrow: number,
  wide: number,
  seed: number,
): string {
  const next = randomFrom(seed);
  let d = '';
  for (let y = top; y < foot; ) {
    const f = (y - top) / (foot - top);
    const half = narrow + (wide - narrow) * f;
    const long = half * (0.6 + next() * 1.3);
    d += streak(x - long / 2 + (next() - 0.5) * half * 1.3, y, long, 0.7 + f * 0.5);
    y += 0.9 + f * 1.2 + next() * 0.9;
  }
  return d;
}
