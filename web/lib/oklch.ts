// Colours of the scenery: OKLCH triples, blended and written the one way everybody uses.

export type Lch = readonly [lightness: number, chroma: number, hue: number];

/** Lightness and chroma in a straight line, hue the short way round; exactly opposite hues turn downwards. */
export function blendLch(a: Lch, b: Lch, f: number): Lch {
  const turn = ((b[2] - a[2] + 540) % 360) - 180;
  return [a[0] + (b[0] - a[0]) * f, a[1] + (b[1] - a[1]) * f, (a[2] + turn * f + 360) % 360];
}

export const lchText = ([l, c, h]: Lch): string => `oklch(${l.toFixed(3)} ${c.toFixed(3)} ${h.toFixed(1)})`;

/** A plain colour text, without alpha; anything else reads as nothing. */
export function readLch(text: string): Lch | null {
  const m = /^oklch\(\s*([\d.]+)\s+([\d.]+)\s+([\d.]+)\s*\)$/.exec(text);
  return m && [Number(m[1]), Number(m[2]), Number(m[3])];
}
